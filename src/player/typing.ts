/** A text field or choice has the focus: keys belong to it. */
export const typing = () =>
  document.activeElement instanceof HTMLElement &&
  (/^(INPUT|SELECT|TEXTAREA)$/.test(document.activeElement.tagName) ||
    document.activeElement.isContentEditable);

const SIGN = /^[^\w\s]$/;

/**
 * With Ctrl, Alt or Cmd a key is the browser's, unless it writes a sign: with AltGr, which may count as Ctrl and Alt, or
 * with a Mac's Alt.
 */
export const isShortcut = (e: KeyboardEvent) =>
  (e.ctrlKey || e.metaKey || (e.altKey && !SIGN.test(e.key))) && !e.getModifierState('AltGraph');
