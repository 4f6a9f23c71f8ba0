// Cuts a template into the texts that the game's translator meets on the page: text nodes and shown attributes.

/** Inserted values while a template is being cut: one private character each, so that no markup can look like one. */
const FIRST_VALUE = 0xe000;
const VALUES = /[\ue000-\uefff]/g;
const SHOWN = 'title|placeholder|aria-label|alt';
const TAG = /<(?:!--[\s\S]*?--|[!/]?[a-z](?:"[^"]*"|'[^']*'|[^>"'])*)(?:>|$)/gi;
const ATTRIBUTE = new RegExp(`(?<![\\w-])(?:${SHOWN})=(?:"([^"]*)"|'([^']*)')`, 'g');
/** An attribute of any name; what is left of a piece without its tags may begin or end inside one. */
const ANY_ATTRIBUTE = /(?<=^|\s)[a-z][\w-]*=(?:"[^"]*"|'[^']*')(?:\s*>)?/g;
const ENTITIES: Record<string, string> = { nbsp: ' ', amp: '&', lt: '<', gt: '>', quot: '"', apos: "'" };

export const valueMark = (n: number) => String.fromCharCode(FIRST_VALUE + n);
export const isMarkup = (source: string) => /<\/?[a-z][^<]*>/i.test(source);

/** The texts of a template in which every inserted value is a mark; `breaks` are values that bring markup of their own. */
export function cutMarkup(template: string, breaks: ReadonlySet<number>): string[] {
  const texts: string[] = [];
  const attributes = (source: string) => {
    for (const [, double, single] of source.matchAll(ATTRIBUTE)) texts.push(double ?? single);
  };
  let from = 0;
  const node = (text: string) => {
    attributes(text);
    texts.push(...text.replace(ANY_ATTRIBUTE, '\0').split('\0'));
  };
  for (const tag of template.matchAll(TAG)) {
    node(template.slice(from, tag.index));
    attributes(tag[0]);
    from = tag.index + tag[0].length;
  }
  node(template.slice(from));
  const split = (text: string) => {
    const pieces = [''];
    for (const sign of text)
      if (breaks.has(sign.charCodeAt(0) - FIRST_VALUE)) pieces.push('');
      else pieces[pieces.length - 1] += sign;
    return pieces;
  };
  return texts.flatMap(split).map(toKey).filter(Boolean);
}

/** Which inserted values stand between tags or in a shown attribute, where their own texts are seen. */
export function shownValues(template: string): Set<number> {
  const shown = new Set<number>();
  const take = (text: string) => {
    for (const mark of text.match(VALUES) ?? []) shown.add(mark.charCodeAt(0) - FIRST_VALUE);
  };
  take(template.replace(TAG, ' ').replace(ANY_ATTRIBUTE, ' '));
  for (const [, double, single] of template.matchAll(ATTRIBUTE)) take(double ?? single);
  return shown;
}

/** The text as the lookup compares it: single spaces, none at the ends, numbered placeholders. */
function toKey(text: string) {
  const plain = text
    .replace(/&(\w+);/g, (whole, name: string) => ENTITIES[name] ?? whole)
    .replace(/\s+/g, ' ')
    .trim();
  // The lookup takes "·" off the ends before it tries patterns.
  const key = VALUES.test(plain) ? plain.replace(/^[\s·]+|[\s·]+$/g, '') : plain;
  VALUES.lastIndex = 0;
  return key.replace(VALUES, (mark) => `{${mark.charCodeAt(0) - FIRST_VALUE}}`);
}
