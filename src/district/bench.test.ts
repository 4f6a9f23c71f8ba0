import { expect, test } from 'vitest';
import { bench } from './bench';
import { Works } from './building-works';
import type { SeatSpot } from './types';

test('a bench keeps walkers off its whole length and offers two seats on it, numbered through its list', () => {
  const site = { colliders: [], PSEATS: [] as SeatSpot[] };
  const yard: SeatSpot[] = [];
  const works = new Works();
  bench(site, works, 10, 20, Math.PI / 2);
  bench(site, works, 0, 0, Math.PI);
  bench(site, works, 5, 5, 0, yard, 'yard');
  const rounded = (seats: SeatSpot[]) =>
    seats.map(({ k, x, z }) => [k, Number(x.toFixed(2)), Number(z.toFixed(2))]);
  expect(rounded(site.PSEATS)).toEqual([
    ['park0', 10.06, 20.4],
    ['park1', 10.06, 19.6],
    ['park2', 0.4, -0.06],
    ['park3', -0.4, -0.06],
  ]);
  expect(rounded(yard)).toEqual([
    ['yard0', 4.6, 5.06],
    ['yard1', 5.4, 5.06],
  ]);
  expect(site.colliders).toEqual([
    { x0: 9.65, x1: 10.35, z0: 19.15, z1: 20.85 },
    { x0: -0.85, x1: 0.85, z0: -0.35, z1: 0.35 },
    { x0: 4.15, x1: 5.85, z0: 4.65, z1: 5.35 },
  ]);
});
