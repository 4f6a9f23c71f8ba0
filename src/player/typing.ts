/** A text field or choice has the focus: keys belong to it. */
export const typing = () =>
  document.activeElement instanceof HTMLElement &&
  (/^(INPUT|SELECT|TEXTAREA)$/.test(document.activeElement.tagName) ||
    document.activeElement.isContentEditable);
