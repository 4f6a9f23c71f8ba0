/*
 * Tests the laptop's knowledge tab: how its data file is fetched, and how articles and the
 * glossary are shown and searched. The loading tests replace the global `fetch`, which is restored
 * after each test; the others put `DATA` straight into the laptop's state. `read` turns each run
 * of tags into one `|`, so the expected strings also fix the order of the texts. The last test
 * leaves the laptop out and compares the published files on disk.
 */
import { readFileSync } from 'node:fs';
import { afterEach, expect, test, vi } from 'vitest';
import type { Akademia } from './laptop/types';
import { openLaptop } from './laptop.fixture';

afterEach(() => vi.unstubAllGlobals());

const DATA: Akademia = {
  arts: [
    {
      id: 'all',
      dzial: 'treningi',
      ikona: '✂️',
      tytul: 'A <b>',
      jednym_zdaniem: 'Lead',
      trudnosc: 2,
      czas: { pl: 'tydzień', en: 'a week' },
      czas_min: 5,
      stres: 'niski',
      dla_automatow: false,
      obrazki: ['one.webp'],
      kroki: [
        { tytul: 'First', tekst: 'x' },
        { tytul: 'Second', tekst: 'y' },
      ],
      po_zabiegu: { 14: 'late', 3: 'early' },
    },
    { id: 'bare', dzial: 'inne', ikona: '🌱', tytul: 'Bare', jednym_zdaniem: 'Only this' },
  ],
  slownik: {
    kat: { a: 'Ładne', b: 'Zbiór' },
    hasla: [
      { id: '1', kat: 'a', t: 'Łodyga', d: 'Niesie liście' },
      { id: '2', kat: 'b', t: 'Suszenie', d: 'Aż łodyżki pękają' },
      { id: '3', kat: 'b', t: 'Leżakowanie', d: 'W słoiku' },
    ],
  },
};

/**
 * A body can be read only once, so each call makes its own `Response`.
 */
const answer = (body: string, ok = true) => vi.fn(async () => new Response(body, { status: ok ? 200 : 404 }));

test('the file is loaded once, in the player’s language, and the tab fills in by itself', async () => {
  const fetched = answer(JSON.stringify(DATA));
  vi.stubGlobal('fetch', fetched);
  const rerender = vi.fn();
  const { press, read } = openLaptop('kariera', { lang: 'de', rerender });
  press('lpTab', { t: 'ak' });
  expect(read('ak')).toContain('Wczytywanie Akademii…');
  await vi.waitFor(() => expect(rerender).toHaveBeenCalledOnce());
  // Sections follow the laptop's order, not the file's: `bare` is second in `DATA` but comes first
  // here.
  expect(read('ak')).toContain('|Pierwsze kroki|🌱 Bare|Only this|Treningi|✂️ A &lt;b&gt;|Lead|Słownik|');
  press('lpTab', { t: 'ak' });
  expect(fetched.mock.calls).toEqual([['data/akademia-de.json']]);
});

// The second row succeeds as a request and fails in parsing; `null` even parses, so only a look at
// the value can refuse it.
test.each([
  ['missing', '', false],
  ['not JSON', '<html>', true],
  ['no knowledge base', 'null', true],
])('a file that is %s is reported and not asked for again', async (_, body, ok) => {
  const fetched = answer(body, ok);
  vi.stubGlobal('fetch', fetched);
  const { laptop, read } = openLaptop();
  read('ak');
  await vi.waitFor(() => expect(laptop.st.loading).toBe(false));
  // This draws the tab a second time, which would send another request if the failure were not
  // remembered.
  expect(read('ak')).toContain('Nie udało się wczytać Akademii.');
  expect(fetched).toHaveBeenCalledOnce();
});

test('an article shows what its record has, and nothing else', () => {
  const { press, read, laptop } = openLaptop('ogrod', { lang: 'en' });
  laptop.st.data = DATA;
  press('lpAk', { k: 'all' });
  const page = read('ak');
  expect(page).toContain(
    '|★★ · ok. 5 min · a week · stres: niski · nie dla automatów|Lead|Krok po kroku|1. First|',
  );
  // Objects list integer keys in ascending order, so 3 precedes 14 although it is written later;
  // sorted as strings they would swap.
  expect(page.indexOf('3 dni|early')).toBeLessThan(page.indexOf('14 dni|late'));
  expect(laptop.html().match(/<img[^>]*>/g)).toEqual(['<img src="img/ak/one.webp" alt="" loading="lazy">']);
  press('lpAk', { k: 'bare' });
  // Without `trudnosc` one star is still shown. The exact match proves that the other absent
  // fields leave no heading or separator.
  expect(read('ak')).toBe('|⟵ Akademia|🌱|Bare|★|Only this|');
  press('lpAk', { k: 'gone' });
  expect(read('ak')).toContain('Baza wiedzy');
});

// Case is ignored and descriptions count too: "ŁODY" finds Suszenie through "łodyżki". With
// category b, Łodyga drops out.
test.each([
  ['', 'all', ['Łodyga', 'Suszenie', 'Leżakowanie']],
  ['ŁODY', 'all', ['Łodyga', 'Suszenie']],
  ['łody', 'b', ['Suszenie']],
  ['', 'b', ['Suszenie', 'Leżakowanie']],
  ['"x', 'all', []],
])('searching "%s" in the category %s finds %j', (akQ, akKat, found) => {
  const { laptop, read } = openLaptop();
  const page = read('ak', { data: DATA, ak: 'slownik', akQ, akKat });
  expect(laptop.html().match(/(?<=class="gloss"><b data-noi18n>)[^<]+/g) ?? []).toEqual(found);
  expect(page.includes('Nic nie znaleziono.')).toBe(found.length === 0);
  // The count is of the whole glossary, not of the hits.
  expect(page).toContain('|Słownik|3 haseł|');
});

test('the published files have the same articles, pictures and terms in all languages', () => {
  const read = (name: string): Akademia => JSON.parse(readFileSync(`public/data/${name}.json`, 'utf8'));
  // Everything but the words: they are replaced by whether they are there.
  const shape = (data: unknown): unknown =>
    JSON.parse(
      JSON.stringify(data, (key, value) =>
        typeof value === 'string' &&
        !['id', 'kat', 'dzial', 'ikona'].includes(key) &&
        !value.endsWith('.webp')
          ? value.trim().length > 1
          : value,
      ),
    );
  const pl = read('akademia');
  expect(pl.arts).toHaveLength(9);
  expect(pl.slownik.hasla).toHaveLength(112);
  expect(new Set(pl.slownik.hasla.map(({ id }) => id)).size).toBe(112);
  // Texts compare as true or false, so "tydzień" equals its translation, while a blank text, an
  // absent key or another order of articles fails.
  for (const other of ['akademia-en', 'akademia-de']) expect(shape(read(other))).toEqual(shape(pl));
  const pictures = new Set(JSON.stringify(pl).match(/[\w-]+\.webp/g));
  expect(pictures.size).toBeGreaterThan(60);
  for (const name of pictures) expect(readFileSync(`public/img/ak/${name}`).length).toBeGreaterThan(2000);
});
