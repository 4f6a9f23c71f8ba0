// Turns a Polish text into the active language at the moment it is shown: the exact text first, then patterns whose
// placeholders stand for inserted values, then the pieces that a text is glued from. No DOM: runs in Node too.

export type Lang = 'pl' | 'en' | 'de';
/** Polish text to translation. A key may hold placeholders: "{0} szt.". */
export type Dictionary = Record<string, string>;

interface Pattern {
  /** The key's text before, between and after its placeholders; a piece may be empty. */
  pieces: string[];
  /** Placeholder numbers in the order in which they stand in the key. */
  ids: string[];
  value: string;
  /** Length of all pieces together: the longer, the earlier it is tried. */
  weight: number;
  /** Two placeholders touch. Such a pattern cuts at random places and is tried last. */
  adjacent: boolean;
}

const INDEX_LENGTH = 3;
const CACHE_LIMIT = 30_000;
/** Inserted values are translated down to this depth, pieces one deeper. */
const MAX_DEPTH = 3;

const PLACEHOLDER = /\{(\d+)\}/;
const PLACEHOLDERS = /\{(\d+)\}/g;
const WORD = /[A-Za-z\u00C0-\u017E]{2}/;
const POLISH_LETTERS = /[ąęśćżźółńĄĘŚĆŻŹÓŁŃ]/g;
/** What says nothing about the text around it: a key of nothing else would match everything. */
const FILLING = /[\s:·,.\-–—/()!?|×+]/g;

const SPACE_OR_DOT = /[\s·]/;
const JOINT = /[\s·:,]/;
const CLOSING = /[.!?…:]/;
const COARSE = /(\s+[·|•→—]\s+)/;
const COUNT_PREFIX = /^\d+× /;
const COUNT_SUFFIX = /^(.+?)(\s*×\s?\d+|\s*\(\d[^()]*\))$/;
const UNITS = 'zł|g|ml|m²|m|cm|mm|h|s|min|%|°C|szt\\.|szt|dni|dzień|tyg\\.|tyg|kg|W|l|L';
const EMOJI = '\\p{Extended_Pictographic}\\uFE0F\\u200D';
/** Punctuation, a number with its unit, emoji. */
const FINE = new RegExp(
  [
    '(\\s*(?:[·|•→←↑↓—–()[\\]„”"/]|\\s-\\s|:\\s|[,.!?]\\s)\\s*',
    `\\s*[+\\-−]?\\d[\\d\\s.,:%×x]*(?:\\s?(?:${UNITS})\\b(?!\\p{L}))?\\s*`,
    `^[\\s${EMOJI}]+`,
    `[${EMOJI}]+\\s*)`,
  ].join('|'),
  'u',
);

let active: Lang = 'pl';
const exact = new Map<string, string>();
const byStart = new Map<string, Pattern[]>();
const byEnd = new Map<string, Pattern[]>();
const others: Pattern[] = [];
const cache = new Map<string, string>();

/** Chooses the language that `tr` translates into. */
export function useLang(lang: Lang) {
  active = lang;
}

/** Enters a dictionary in place of the last one. */
export function compile(dictionary: Dictionary) {
  for (const table of [exact, byStart, byEnd, cache]) table.clear();
  others.length = 0;
  const pairs = new Map(Object.entries(dictionary));
  for (const [key, value] of pairs) {
    if (PLACEHOLDER.test(key)) {
      addPattern(key, value);
      continue;
    }
    exact.set(key, value);
    // Components glue lines from keys such as "chodzenie ·"; the word alone is then found as well.
    const word = trim(key, JOINT);
    if (word && word !== key && !pairs.get(word)) exact.set(word, trim(value, JOINT));
  }
  for (const list of [...byStart.values(), ...byEnd.values(), others])
    list.sort((a, b) => b.weight - a.weight);
}

/** The text in the active language, or as it came when nothing is known about it. */
export function tr(text: string, depth?: number): string;
export function tr(text: unknown, depth?: number): unknown;
export function tr(text: unknown, depth = 0): unknown {
  if (active === 'pl' || text === undefined || text === null) return text;
  const whole = String(text);
  if (!hasWord(whole)) return whole;
  const known = depth === 0 ? cache.get(whole) : undefined;
  if (known !== undefined) return known;

  const [start, end] = span(whole, SPACE_OR_DOT);
  const middle = whole.slice(start, end).replace(/\s+/g, ' ');
  const found = core(middle, depth);
  const result = found === middle ? whole : whole.slice(0, start) + found + whole.slice(end);
  if (depth === 0) {
    if (cache.size > CACHE_LIMIT) cache.clear();
    cache.set(whole, result);
  }
  return result;
}

/** Two letters in a row: without them there is nothing to translate. */
export const hasWord = (text: string) => WORD.test(text);

function core(text: string, depth: number): string {
  const same = exact.get(text);
  if (same !== undefined) return same;

  const best = new Best(text);
  const [times] = COUNT_PREFIX.exec(text) ?? [];
  if (times) best.offer(times + tr(text.slice(times.length), depth + 1));
  if (best.clean) return best.text;

  const candidates = [
    byStart.get(text.slice(0, INDEX_LENGTH)) ?? [],
    byEnd.get(text.slice(-INDEX_LENGTH)) ?? [],
    others,
  ];
  const tryPatterns = (adjacent: boolean) => {
    for (const list of candidates)
      for (const pattern of list) {
        const captures = pattern.adjacent === adjacent && match(pattern, text);
        if (!captures) continue;
        best.offer(fill(pattern, captures, depth));
        if (best.clean) return;
      }
  };

  tryPatterns(false);
  if (best.clean) return best.text;

  let stop = text.length;
  while (stop > 0 && CLOSING.test(text[stop - 1])) stop--;
  const head = exact.get(text.slice(0, stop));
  if (head !== undefined) return head + text.slice(stop);

  if (depth > MAX_DEPTH) return best.text;

  best.offer(translatePieces(text, COARSE, depth));
  const counted = COUNT_SUFFIX.exec(text);
  if (counted) best.offer(tr(counted[1], depth + 1) + counted[2]);
  if (best.clean) return best.text;

  tryPatterns(true);
  return best.found ? best.text : translatePieces(text, FINE, depth);
}

/** Of all results the one with the fewest Polish letters left, the first of equals; the text itself without any. */
class Best {
  text: string;
  found = false;
  private letters = Number.POSITIVE_INFINITY;

  constructor(private readonly source: string) {
    this.text = source;
  }

  /** Nothing Polish is left: the search may end. */
  get clean() {
    return this.letters === 0;
  }

  offer(result: string) {
    if (result === this.source) return;
    const letters = result.replaceAll('zł', '').match(POLISH_LETTERS)?.length ?? 0;
    if (letters >= this.letters) return;
    this.found = true;
    this.text = result;
    this.letters = letters;
  }
}

/** Cuts at the separators, which the expression captures, and translates what lies between them. */
function translatePieces(text: string, separators: RegExp, depth: number) {
  const parts = text.split(separators);
  if (parts.length === 1) return text;
  return parts.map((part, i) => (i % 2 === 0 ? tr(part, depth + 1) : part)).join('');
}

function addPattern(key: string, value: string) {
  // Splitting at a captured number gives text and numbers in turn.
  const parts = key.split(PLACEHOLDER);
  const pieces = parts.filter((_, i) => i % 2 === 0);
  const literal = pieces.join('');
  if (literal.replace(FILLING, '').length < 2) return;
  const pattern: Pattern = {
    pieces,
    ids: parts.filter((_, i) => i % 2 === 1),
    value,
    weight: literal.length,
    adjacent: pieces.slice(1, -1).includes(''),
  };
  const first = pieces[0];
  const last = pieces[pieces.length - 1];
  if (first.length >= INDEX_LENGTH) append(byStart, first.slice(0, INDEX_LENGTH), pattern);
  else if (last.length >= INDEX_LENGTH) append(byEnd, last.slice(-INDEX_LENGTH), pattern);
  else others.push(pattern);
}

function append(index: Map<string, Pattern[]>, key: string, pattern: Pattern) {
  const list = index.get(key);
  if (list) list.push(pattern);
  else index.set(key, [pattern]);
}

/**
 * What the placeholders stand for, or null. Each piece is taken at its leftmost place: this gives the first
 * placeholder the shortest text that lets the rest match, then the second, and so on.
 */
function match({ pieces }: Pattern, text: string): string[] | null {
  const last = pieces.length - 1;
  const end = text.length - pieces[last].length;
  if (!text.startsWith(pieces[0]) || !text.endsWith(pieces[last])) return null;
  const captures: string[] = [];
  let from = pieces[0].length;
  for (let i = 1; i < last; i++) {
    const at = text.indexOf(pieces[i], from);
    if (at < 0) return null;
    captures.push(text.slice(from, at));
    from = at + pieces[i].length;
  }
  if (from > end) return null;
  captures.push(text.slice(from, end));
  return captures;
}

function fill(pattern: Pattern, captures: string[], depth: number) {
  const values = depth < MAX_DEPTH ? captures.map((c) => tr(c, depth + 1)) : captures;
  return pattern.value.replace(PLACEHOLDERS, (_, id: string) => values[pattern.ids.indexOf(id)] ?? '');
}

/** Where the text begins and ends without the characters at its edges that the expression names. */
function span(text: string, edge: RegExp): [number, number] {
  let start = 0;
  let end = text.length;
  while (start < end && edge.test(text[start])) start++;
  while (end > start && edge.test(text[end - 1])) end--;
  return [start, end];
}

const trim = (text: string, edge: RegExp) => text.slice(...span(text, edge));
