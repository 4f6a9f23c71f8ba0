/*
 * Checks the wording that strains, seeds and plants get in panels, using real entries from STRAINS
 * and a plant grown by the fixture. Most markup is stripped first, so the tests pin down the text
 * and its order rather than the elements. The expected strings depend on the genes of particular
 * strains, and changing those strains breaks them.
 */
import { expect, test } from 'vitest';
import { grow, sow } from '../../core/plant.fixture';
import { STRAINS } from '../../core/strains';
import { geneRows, mutRows, seedLine, sexLine, tagsHTML } from './strainmarkup';

const strain = (id: number) => STRAINS.find((s) => s.id === id) ?? STRAINS[0];
/**
 * Removing tags adds no space, which is why a label and its value run together, as in Sativa43.
 */
const text = (markup: string) => markup.replace(/<[^>]*>/g, '');

test('a strain has its kind, its flowering and the mutations that show', () => {
  expect(text(tagsHTML(strain(41).g))).toBe('Hybryda 55% ind Foto 🧬 Kacza stopa');
  expect(text(tagsHTML(strain(41).g, false))).toBe('Hybryda 55% ind Foto');
  expect(text(tagsHTML(strain(14).g))).toBe('Hybryda 65% ind Auto');
});

test('a bred seed has no tags before it is sown, and shows no mutation after', () => {
  const { g } = strain(41);
  // An id of 1000 or more marks a seed as bred, so its tags omit the mutation that strain 41
  // otherwise shows.
  const bred = { id: 1200, name: 'A × B', gen: 'F1', fem: false, viab: 0.5 };
  expect(text(seedLine({ seed: { ...bred, parents: [g, g] } }))).toBe(
    'F1 · regularne ♀♂ kiełkowanie ok. 50%',
  );
  // Viability 0.5 times a vk of 0.8 gives the 40%; without vk above, it stayed at 50%.
  expect(text(seedLine({ seed: { ...bred, g }, vk: 0.8 }))).toBe(
    'Hybryda 55% ind Foto F1 · regularne ♀♂ kiełkowanie ok. 40%',
  );
  expect(text(seedLine({ seed: strain(41) }))).toContain(
    '🧬 Kacza stopa P · feminizowane ♀ kiełkowanie ok. 94%',
  );
});

test('the sex is told when the player knows it, and before that when it will show', () => {
  const plant = grow(sow(1), 10);
  expect(sexLine(plant)).toBe('płeć: przedkwiaty ok. 28. dnia');
  plant.day = 28;
  expect(sexLine(plant)).toBe('płeć: obejrzyj węzły (🔍)');
  // The plant is a hermaphrodite here, but hermKnown is not set, so the line must not mention it
  // yet.
  Object.assign(plant, { sexKnown: true, herm: true });
  expect(text(sexLine(plant))).toBe('♀ samica');
  plant.hermKnown = true;
  expect(text(sexLine(plant))).toBe('♀ samica 🍌 hermafrodyta');
});

test('genes are listed with the autoflowering locus last, mutations only when carried', () => {
  expect(text(geneRows(strain(3).g))).toMatch(/^Indica↔Sativa43.*Locus autoAa · nosiciel auto$/);
  expect(text(mutRows(strain(27).g))).toBe('Kacza stopa0/1 · nosiciel (ukryta)');
  expect(text(mutRows(strain(41).g))).toBe('Kacza stopa1/1 · widoczna');
  expect(text(mutRows(strain(11).g))).toMatch(/^Brak genów mutacji\./);
});
