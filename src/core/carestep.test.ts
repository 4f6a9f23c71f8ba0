/*
 * Steps one infested pot and looks at its neighbours, with both sources of chance fixed:
 * `Math.random` for new pests and `RNG` for their spread.
 */
import { expect, test, vi } from 'vitest';
import { careStep } from './carestep';
import { begin, put } from './garden.fixture';
import { sow } from './plant.fixture';
import { RNG } from './rng';
import { G } from './state';
import type { PestIssue } from './types';

vi.mock('./rng', async (original) => ({ ...(await original<object>()), RNG: vi.fn() }));

test('strong pests that nobody treats reach the other plants of the zone', () => {
  begin();
  const issue = (t: string, sev: number, treated = 0): PestIssue => ({ t, sev, found: true, treated });
  vi.spyOn(Math, 'random').mockReturnValue(0.999);
  for (const spot of [0, 1, 2, 4]) put(spot, sow()).day = 30;
  // Mites alone can spread: the aphids are under treatment and the thrips are below 0.55.
  G.spots[0].issues = [issue('mites', 0.56), issue('aphids', 0.9, 3), issue('thrips', 0.5)];
  G.spots[1].issues = [issue('mites', 0.1)];
  // As the quick start leaves it.
  delete G.spots[2].issues;
  // The chance in a step is 0.1 * 0.04 = 0.004, and a draw equal to it fails.
  vi.mocked(RNG).mockReturnValue(0.004);
  careStep(0, 0.1);
  expect(G.spots[2].issues ?? []).toEqual([]);
  vi.mocked(RNG).mockReturnValue(0.0039);
  careStep(0, 0.1);
  // Still at 0.03, since spreading comes after the pests of the stepped pot have grown.
  expect(G.spots[2].issues).toEqual([{ t: 'mites', sev: 0.03, found: false, treated: 0 }]);
  expect(G.spots[1].issues).toHaveLength(1);
  expect(G.spots[4].issues).toEqual([]);
});
