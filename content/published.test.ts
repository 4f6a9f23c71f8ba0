import { existsSync, readdirSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import * as accessories from '../src/core/acc';
import * as items from '../src/core/items';
import { PUBLIC } from './kit/publish';

const MB = 1e6;

/** Every picture that any row of any catalogue names, as the path under which the game loads it. */
function named(value: unknown, found = new Set<string>()) {
  if (typeof value !== 'object' || value === null) return found;
  for (const [key, entry] of Object.entries(value)) {
    if (key === 'icon' && typeof entry === 'string') found.add(items.IMG + entry);
    else if (key === 'img' && typeof entry === 'string') found.add(entry);
    else named(entry, found);
  }
  return found;
}

const bytes = (folder: string, wanted = (_: string) => true): number =>
  readdirSync(join(PUBLIC, folder), { recursive: true, encoding: 'utf8' })
    .filter(wanted)
    .map((file) => statSync(join(PUBLIC, folder, file)))
    .reduce((sum, file) => sum + (file.isFile() ? file.size : 0), 0);

test('every picture named in the catalogues is there', () => {
  const pictures = named({ ...items, ...accessories });
  expect(pictures.size).toBeGreaterThan(40);
  const fixed = ['i-seeds', 'i-soil', 'logo-icon', 'cbs-paczka', 'cbs-display'].map((n) => `img/${n}.webp`);
  expect([...pictures, ...fixed].filter((path) => !existsSync(join(PUBLIC, path)))).toEqual([]);
});

test('the models of the city, all loaded before play, are at most 1.8 MB', () => {
  const city = /^(cars|city|tamrel)\/|^(ekspres|trees)\./;
  expect(bytes('models', (file) => city.test(file))).toBeLessThan(1.8 * MB);
});

test('all pictures together are at most 12 MB, the textures loaded before play at most 4 MB', () => {
  expect(bytes('img')).toBeLessThan(12 * MB);
  expect(bytes('img/tex', (file) => !file.endsWith('-s.jpg'))).toBeLessThan(4 * MB);
});
