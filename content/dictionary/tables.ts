// The translations as they are kept: one table for each component, Polish text to [English, German].
import { execFileSync } from 'node:child_process';
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';

export type Table = Record<string, [en: string, de: string]>;

const FOLDER = join(import.meta.dirname, 'texts');
const BIOME = join(import.meta.dirname, '../../node_modules/@biomejs/biome/bin/biome');
const LANG = join(import.meta.dirname, '../../src/lang');
/** These come last: the page, and pieces of texts that no source holds as a whole. */
const LAST = ['index', 'pieces'];

export const readTable = (path: string): Table => JSON.parse(readFileSync(path, 'utf8'));

export function readTables(): Map<string, Table> {
  const names = readdirSync(FOLDER).map((file) => basename(file, '.json'));
  return new Map(names.sort(byComponent).map((name) => [name, readTable(join(FOLDER, `${name}.json`))]));
}

export function writeTables(tables: Map<string, Table>) {
  for (const [name, table] of tables)
    writeFileSync(join(FOLDER, `${name}.json`), JSON.stringify(table, null, 2));
  execFileSync(process.execPath, [BIOME, 'format', '--write', FOLDER], {
    stdio: ['ignore', 'ignore', 'inherit'],
  });
}

export function byComponent(a: string, b: string) {
  return LAST.indexOf(a) - LAST.indexOf(b) || (a < b ? -1 : 1);
}

/** Writes what the game loads. */
export function writeDictionaries(table: Table) {
  for (const [i, lang] of ['en', 'de'].entries()) {
    const name = ['English', 'German'][i];
    const lines = Object.entries(table).map(
      ([key, pair]) => `  ${JSON.stringify(key)}: ${JSON.stringify(pair[i])}`,
    );
    const head = [
      `// The game's ${name} texts, keyed by the Polish text as it is shown: made by "npm run content dictionary".`,
      '// biome-ignore-all format: one pair a line, in JSON',
      'export default {',
    ];
    const text = `${head.join('\n')}\n${lines.join(',\n')}\n}\n`;
    // Invisible in an editor, and lost easily.
    writeFileSync(join(LANG, `${lang}.ts`), text.replaceAll('\ufe0f', '\\uFE0F'));
  }
}

const PLACEHOLDERS = /\{\d+\}/g;
const placeholders = (text: string) => (text.match(PLACEHOLDERS) ?? []).sort().join();
/** The symbol that a text begins with; brackets and punctuation may change with the language. */
const symbol = (text: string) =>
  /^(?:[\p{S}\p{Extended_Pictographic}]|\ufe0f|\u200d)+/u.exec(text)?.[0] ?? '';
const amounts = (text: string) => text.match(/zł(?!\p{L})/giu)?.length ?? 0;

/** What is wrong with a translation, or nothing. */
export function faultOf(key: string, text: string): string | undefined {
  if (typeof text !== 'string' || !text.trim()) return 'is missing';
  if (text !== text.replace(/\s+/g, ' ').trim()) return 'has spaces at its ends, or several in a row';
  if (placeholders(text) !== placeholders(key)) return 'has not the same placeholders, each once';
  if (symbol(text) !== symbol(key)) return `does not begin with "${symbol(key)}"`;
  if (amounts(text) !== amounts(key)) return 'has not the same amounts in zł';
}
