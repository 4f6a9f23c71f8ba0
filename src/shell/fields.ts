// Text fields: selected text and a long press belong to them alone.

const field = ({ target }: Event) =>
  (target instanceof Element ? target : (target as Node).parentElement)?.closest(
    'input, textarea, [contenteditable]',
  );

/** No long-press menu and no text selection outside of fields: a phone's web view would show them all the time. */
export function guardPage() {
  for (const kind of ['contextmenu', 'selectstart'])
    document.addEventListener(kind, (e) => {
      if (!field(e)) e.preventDefault();
    });
}
