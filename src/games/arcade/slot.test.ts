/*
 * Checks the slot machine's rules and the way amounts are written, without any drawing. The pay
 * table is tried by hand-picked symbols and then summed over every combination of stops; whole
 * spins are played with a seeded generator, so a failure can be repeated. slotSpin fixes the
 * outcome and slotStep has to arrive at it.
 */
import { expect, it } from 'vitest';
import { parkMiller } from '../../core/rng';
import { fmtZ } from './money';
import { NS, newSlot, STRIP, slotPay, slotSpin, slotStep } from './slot';

it.each([
  ['cherries', [0, 0, 0], 5],
  ['two cherries and a plum', [0, 0, 2], 2],
  ['cherry, bell, cherry', [0, 3, 0], 2],
  ['two lemons and a plum', [1, 1, 2], 1.5],
  ['one cherry with other fruit', [0, 1, 2], 1.5],
  ['a bell among fruit', [1, 2, 3], 0],
  ['leaves', [6, 6, 6], 250],
])('pays %s', (_, [a, b, c], pay) => {
  expect(slotPay(a, b, c)).toBe(pay);
});

it('gives players 86.6 % back on a strip that is the same on every machine', () => {
  expect(STRIP.join()).toBe('3,1,3,4,6,1,0,2,2,3,3,0,5,2,1,0,2,4,1,0,2,0,0,5,4,1,1,0');
  let sum = 0;
  // Each stop is equally likely, so the mean over all 28³ = 21,952 combinations is the exact
  // return, not an estimate.
  for (const a of STRIP) for (const b of STRIP) for (const c of STRIP) sum += slotPay(a, b, c);
  expect(sum / NS ** 3).toBeCloseTo(0.8662, 4);
});

it('runs every reel to the symbol that was drawn, and reports the spin once', () => {
  const r = parkMiller(9);
  const S = newSlot();
  for (let i = 0; i < 40; i++) {
    const from = [...S.pos];
    const spin = slotSpin(S, 5, r);
    expect(spin.win).toBe(5 * slotPay(...spin.sym));
    spin.tgt.forEach((to, k) => {
      // What is left after the minimum run of 14, 20 or 26 stops. The target is rounded up to the
      // drawn stop, which costs less than one full turn of the strip.
      const run = to - from[k] - 14 - 6 * k;
      expect(run).toBeGreaterThanOrEqual(0);
      expect(run).toBeLessThan(NS);
    });
    const ends = [];
    // Two seconds outlast the slowest reel, which takes 1.8. Up to 1.7 it must still be running,
    // so no win may show yet.
    for (let t = 0; t < 2; t += 1 / 30) {
      if (t < 1.7) expect(S.win).toBe(0);
      const end = slotStep(S, 1 / 30);
      if (end) ends.push(end);
    }
    expect(ends).toEqual([spin]);
    expect(S.pos.map((stop) => STRIP[stop])).toEqual(spin.sym);
    expect(S.win).toBe(spin.win);
  }
});

it.each([
  [5, '5 zł'],
  [2.5, '2,50 zł'],
  [4.999, '5,00 zł'],
  [2500, '2500 zł'],
  [-3.5, '−3,50 zł'],
  [495_621, '495\u00a0621 zł'],
  [-0.001, '0,00 zł'],
])('writes %d as %s', (v, text) => {
  expect(fmtZ(v)).toBe(text);
});
