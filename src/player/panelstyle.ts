/** What the game says of itself - that it pauses, what E does - would shine through an open screen, as thumbs' controls would. */
export const coversHints = (screen: string) => /* css */ `
body:has(${screen}) :is(#pause, #fpsHint, #tc) {
  visibility: hidden;
}
`;

/** Messages lie over the lower end of a screen whose buttons are at its top. */
export const messagesBelow = (screen: string) => /* css */ `
body.fps:has(${screen}) #toast {
  top: auto;
  bottom: 22px;
}
`;

/**
 * The looks that the screens of machines share: a dimmed page and a card with a title row that stays in sight. They lie
 * under the messages. `id` is the page element's, `width` the card's in pixels; the card's class is the page's "dialog".
 */
export const panelStyle = (id: string, width: number) => /* css */ `
${coversHints(`#${id}:not([hidden])`)}
${messagesBelow(`#${id}:not([hidden])`)}
#${id} {
  position: fixed;
  inset: 0;
  z-index: 45;
  display: grid;
  place-items: center;
  padding: calc(12px + var(--sat)) calc(12px + var(--sar)) calc(12px + var(--sab)) calc(12px + var(--sal));
  background: rgb(12 9 6 / 66%);
}
#${id} > div {
  width: min(${width}px, 100%);
  max-height: 100%;
  padding: 0 22px 20px;
}
#${id} header {
  position: sticky;
  top: 0;
  z-index: 1;
  display: flex;
  align-items: center;
  gap: 12px;
  margin: 0 -22px;
  padding: 12px 14px 10px 22px;
  background: linear-gradient(#26201a 82%, transparent);
}
#${id} h2 {
  flex: 1;
  font-size: 20px;
}
#${id} header .btn {
  flex: none;
}
`;
