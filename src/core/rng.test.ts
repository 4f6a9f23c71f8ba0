/*
 * Pins the random streams, the hash and the small curve functions to fixed results. The seeded
 * generators are compared with known values and the hash with a second calculation in big
 * integers, so a change in their arithmetic fails here. The shared stream starts from the clock,
 * so only its range can be checked.
 */
import { expect, test } from 'vitest';
import { clamp, hashN, mulberry, parkMiller, RNG, sstep } from './rng';

test('Mulberry32 gives its known sequence', () => {
  const next = mulberry(1);
  expect([next(), next(), next()]).toEqual([0.6270739405881613, 0.002735721180215478, 0.5274470399599522]);
});

test('the minimal standard generator passes its published check: 1043618065 after 10,000 draws from 1', () => {
  const next = parkMiller(1);
  // The loop makes 9,999 draws; the next line makes the last one and multiplies the divisor back
  // to recover the whole state.
  for (let i = 1; i < 10_000; i++) next();
  expect(Math.round(next() * 2147483647)).toBe(1043618065);
});

// A state of 0 would stay 0 under multiplication, so the seed 0 is replaced by 1.
test('a generator seeded with 0 does not stay there', () => {
  expect(parkMiller(0)()).toBe(parkMiller(1)());
});

test('the hash is the same in every run, as whole numbers of any size would give it', () => {
  // Keeps the low 32 bits, as `Math.imul` does, but unsigned, so that `>>` below shifts in zeros
  // like `>>>`.
  const low = (n: bigint) => BigInt.asUintN(32, n);
  const exact = (a: number, b: number, c: number) => {
    let n = low(BigInt(a) * 73856093n) ^ low(BigInt(b + 1) * 19349663n) ^ low(BigInt(c + 7) * 83492791n);
    n = low((n ^ 0x9e3779b9n) * 0x85ebca6bn);
    n = low((n ^ (n >> 13n)) * 0xc2b2ae35n);
    return Number(n ^ (n >> 16n)) / 2 ** 32;
  };
  for (const [a, b, c] of [
    [1, 0, 0],
    [73, 4, 5],
    [98765, 3, 41],
    [2147483, 640, 5],
  ]) {
    expect(hashN(a, b, c)).toBe(exact(a, b, c));
  }
  expect(hashN(12)).toBe(hashN(12, 0, 0));
  expect(hashN(12, 3)).not.toBe(hashN(12, 4));
});

test('the shared stream stays in [0, 1)', () => {
  for (let i = 0; i < 1000; i++) {
    const n = RNG();
    expect(n >= 0 && n < 1).toBe(true);
  }
});

test('limits and the smooth step', () => {
  expect([clamp(-1, 0, 2), clamp(1, 0, 2), clamp(3, 0, 2)]).toEqual([0, 1, 2]);
  // For 3.5 the share is 0.75, and 0.75² × (3 - 1.5) = 0.84375.
  expect([sstep(2, 4, 1), sstep(2, 4, 3), sstep(2, 4, 3.5), sstep(2, 4, 9)]).toEqual([0, 0.5, 0.84375, 1]);
});
