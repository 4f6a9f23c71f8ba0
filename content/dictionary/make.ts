// The game's dictionaries, from the texts in its sources and the tables of translations in texts/.
import { execFileSync } from 'node:child_process';
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { nameForms } from './names';
import { findTexts } from './sources';
import {
  byComponent,
  faultOf,
  readTable,
  readTables,
  type Table,
  writeDictionaries,
  writeTables,
} from './tables';

/** A line of this kind in a file for translators says to which component the texts below it belong. */
const HEADING = '//';

/** `take FILE…` enters filled-in files first; `ask FOLDER [N]` writes what is missing into N files to be filled in. */
export default async function makeDictionaries([order, ...rest]: string[]) {
  if (order && order !== 'take' && order !== 'ask')
    throw new Error('npm run content dictionary [take FILE... | ask FOLDER [N]]');
  if (order === 'take') take(rest);

  const tables = readTables();
  const { wanted, known } = sort();
  const translated = new Map([...tables.values()].flatMap((table) => Object.entries(table)));
  const done = ([key, pair]: [string, Table[string]]) => !pair.some((text) => faultOf(key, text));

  const dictionary: Table = {};
  for (const name of [...new Set([...wanted.keys(), ...tables.keys()])].sort(byComponent)) {
    const keys = [...(wanted.get(name) ?? []), ...Object.keys(tables.get(name) ?? {})];
    for (const key of keys) {
      const pair = translated.get(key);
      if (pair && done([key, pair])) dictionary[key] ??= pair;
    }
  }
  writeDictionaries({ ...dictionary, ...nameForms(dictionary) });

  const missing = new Map<string, string[]>();
  for (const [name, keys] of wanted) {
    const open = keys.filter((key) => !dictionary[key]);
    if (open.length) missing.set(name, open);
  }
  const pieces = Object.keys(tables.get('pieces') ?? {});
  const open = pieces.filter((key) => !dictionary[key]);
  if (open.length) missing.set('pieces', open);
  const unused = [...translated.keys()].filter((key) => !known.has(key) && !pieces.includes(key));

  if (order === 'ask') ask(missing, rest[0] ?? '.', Number(rest[1] ?? 1));
  else for (const [name, keys] of missing) console.log(`No translation, ${name}:\n  ${keys.join('\n  ')}`);
  if (unused.length) console.log(`In no source any more:\n  ${unused.join('\n  ')}`);
  const count = [...missing.values()].flat().length;
  console.log(
    `${Object.keys(dictionary).length} texts translated, ${count} missing, ${unused.length} unused`,
  );
  execFileSync(process.execPath, ['--import', 'tsx', join(import.meta.dirname, 'shown/list.ts')], {
    stdio: 'inherit',
  });
}

/** The texts of each component in the order of its sources, every text once; and all that may be one. */
function sort() {
  const found = findTexts();
  const wanted = new Map<string, string[]>();
  const seen = new Set<string>();
  for (const component of [...new Set(found.map((text) => text.component))].sort(byComponent)) {
    const keys: string[] = [];
    for (const text of found) {
      if (text.component !== component || !text.sure || seen.has(text.text)) continue;
      seen.add(text.text);
      keys.push(text.text);
    }
    if (keys.length) wanted.set(component, keys);
  }
  return { wanted, known: new Set(found.map(({ text }) => text)) };
}

function ask(missing: Map<string, string[]>, folder: string, files: number) {
  mkdirSync(folder, { recursive: true });
  const total = [...missing.values()].flat().join('').length;
  const parts: string[][] = Array.from({ length: files }, () => []);
  const heading = parts.map(() => '');
  let length = 0;
  for (const [component, keys] of missing)
    for (const key of keys) {
      const i = Math.min(files - 1, Math.floor((length / total) * files));
      if (heading[i] !== component) parts[i].push(`  ${JSON.stringify(HEADING + component)}: []`);
      heading[i] = component;
      parts[i].push(`  ${JSON.stringify(key)}: ["", ""]`);
      length += key.length;
    }
  for (const [i, lines] of parts.entries())
    writeFileSync(join(folder, `${i + 1}.json`), `{\n${lines.join(',\n')}\n}\n`);
}

function take(files: string[]) {
  const tables = readTables();
  for (const file of files) {
    let component = 'pieces';
    for (const [key, pair] of Object.entries(readTable(file))) {
      if (key.startsWith(HEADING)) {
        component = key.slice(HEADING.length);
        continue;
      }
      const faults = [0, 1].map((i) => faultOf(key, pair[i])).filter(Boolean);
      if (faults.length) console.log(`${file}: left out "${key}": a translation ${faults.join(', ')}`);
      else tables.set(component, Object.assign(tables.get(component) ?? {}, { [key]: pair }));
    }
  }
  writeTables(tables);
}
