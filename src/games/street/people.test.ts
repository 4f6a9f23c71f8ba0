/*
 * Gathers what passers-by say and checks that said leaves the shop's name alone while there is no
 * sign or the sign keeps its default name, and puts a general word in its place after a renaming.
 */
import { expect, test } from 'vitest';
import { PARK_HIGH, PARK_LINES, PERS } from '../../district/people/personalities';
import { said } from '../../district/people/shopname';
import { DEFAULT } from '../../district/signs/config';
import { SAYS } from './people';

test('nobody speaks of Valtrop once the shop has another name', () => {
  const lines = [
    ...PERS.flatMap(({ lines }) => lines),
    ...PARK_LINES,
    ...PARK_HIGH,
    ...Object.values(SAYS).flat(),
  ];
  const named = lines.filter((line) => line.includes('Valtrop'));
  // Keeps the loop from passing on an empty list. Two of the four stand in SAYS, so a new line
  // with the name has to be counted here.
  expect(named).toHaveLength(4);
  for (const line of named) {
    expect(said(line, () => undefined)).toBe(line);
    expect(said(line, () => ({ ...DEFAULT, bg: 'noc' }))).toBe(line);
    expect(said(line, () => ({ ...DEFAULT, name: 'Pod Lipą' }))).toMatch(/lokal|coffee shop/);
  }
});
