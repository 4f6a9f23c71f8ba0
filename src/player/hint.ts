// The markup of what shows under the crosshair. The touch controls make buttons of its keys.

/** What one turns instead of pressing it. */
export const WHEEL = 'kółko';

/** Title and lines are markup themselves. */
export const hintText = (title: string, ...lines: string[]) =>
  `<b>${title}</b>${lines.map((line) => `<span>${line}</span>`).join('')}`;

/**
 * A key that does more the longer it is down is `held`. It and the wheel are marked for the touch controls, to which
 * words say nothing: they may be translated.
 */
export function keyText(label: string, text: string, held = false) {
  const use = label === WHEEL ? 'wheel' : held && 'hold';
  return `<kbd${use ? ` data-use="${use}"` : ''}>${label}</kbd> ${text}`;
}

/** Several keys, each with what it does. */
export const keyLine = (offers: readonly (readonly [key: string, text: string, ...more: unknown[]])[]) =>
  offers.map(([key, text]) => keyText(key, text)).join(' · ');

/**
 * For the page: keys stay on one line with each other and with the first of their words, and no line begins with a dot,
 * but for those in titles, which are short.
 */
export const unbroken = (markup: string) =>
  markup
    .replace(/<\/kbd>([/–])<kbd/g, '</kbd>$1\u2060<kbd')
    .replace(/(<\/kbd>:?) /g, '$1\u00A0')
    .replace(/ · (?![^<]*<\/b>)/g, '\u00A0· ');
