/*
 * Puts three benches into bare lists and compares seats and colliders, rounded because sines and
 * cosines of quarter turns leave tiny remainders. The first two share the default list, so its
 * numbers run on; the third brings its own list and key and starts again at 0.
 */
import { expect, test } from 'vitest';
import type { Collider } from '../../player/types';
import { Works } from '../building/works';
import type { SeatSpot } from '../types';
import { bench } from './bench';

test('a bench keeps walkers off its whole length and offers two seats on it, numbered through its list', () => {
  const site = { colliders: [] as Collider[], PSEATS: [] as SeatSpot[] };
  const yard: SeatSpot[] = [];
  const works = new Works();
  bench(site, works, 10, 20, Math.PI / 2);
  bench(site, works, 0, 0, Math.PI);
  bench(site, works, 5, 5, 0, yard, 'yard');
  const rounded = (seats: SeatSpot[]) =>
    seats.map(({ k, x, z }) => [k, Number(x.toFixed(2)), Number(z.toFixed(2))]);
  // At a quarter turn the sine is 1 and the cosine 0: the seat at -0.4 lands on x 10 + 0.06 and z
  // 20 + 0.4.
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
  const blocks = (high: number) =>
    site.colliders
      .filter(({ y1 }) => y1 === high)
      .map(({ x0, x1, z0, z1 }) => [x0, x1, z0, z1].map((n) => Number(n.toFixed(2))));
  // The turned bench swaps its sides: 0.7 along x and 1.7 along z around (10, 20).
  expect(blocks(0.47)).toEqual([
    [9.65, 10.35, 19.15, 20.85],
    [-0.85, 0.85, -0.35, 0.35],
    [4.15, 5.85, 4.65, 5.35],
  ]);
  // Their backs are higher, and behind those who sit.
  expect(blocks(0.88)).toEqual([
    [9.65, 9.79, 19.15, 20.85],
    [-0.85, 0.85, 0.21, 0.35],
    [4.15, 5.85, 4.65, 4.79],
  ]);
});
