/*
 * Builds shoots node by node, without letting time pass in most tests, and checks what each new
 * node gets: its length, direction, leaves and buds. `steady` replaces the plant's random stream,
 * so lengths can be compared exactly and draws can be counted. The number and order of draws are
 * tested because a plant must grow the same way from the same record, and one draw more or less
 * would shift all that follow.
 */
import { describe, expect, test } from 'vitest';
import type { Branch, Plant } from '../plant';
import { grow, sow } from '../plant.fixture';
import { vec } from '../rng';

/** Makes the plant's stream give the same number always, and counts the draws. */
function steady(p: Plant, value = 0.5) {
  // An object rather than a number, so that a test can read the count and reset it between nodes.
  const stream = { drawn: 0 };
  p.rng = () => {
    stream.drawn++;
    return value;
  };
  return stream;
}

/**
 * Has no parent and points straight up; the tests add its nodes themselves.
 */
function stem(p: Plant): Branch {
  return p.newBranch(null, null, vec(0, 1, 0), 1);
}

test('a node draws two numbers for its direction, one for a spiral, one for its length and two per leaf', () => {
  const p = sow(1);
  const stream = steady(p);
  const main = stem(p);
  const draws = Array.from({ length: 8 }, () => {
    stream.drawn = 0;
    p.addNode(main);
    return stream.drawn;
  });
  // A node with a pair of leaves takes 2 + 1 + 2 × 2 = 7 numbers. From the seventh node on there
  // is one leaf, but the spiral takes a number too: 2 + 1 + 1 + 2 = 6.
  expect(draws).toEqual([7, 7, 7, 7, 7, 7, 6, 6]);

  p.fDay = 3;
  stream.drawn = 0;
  p.addNode(p.newBranch(main, main.nodes[3], vec(1, 0, 0), 0));
  // The first node of a side shoot in flower has a single leaf and no spiral draw: 2 + 1 + 2.
  expect(stream.drawn).toBe(5);
});

test('the numbers are drawn in the order x, z, azimuth, length, then size and tilt of the leaf', () => {
  const p = sow(1);
  steady(p);
  const main = stem(p);
  for (let i = 0; i < 7; i++) p.addNode(main);
  const plain = p.addNode(main);
  // Takes the reference node off again, so that the next one grows in the same place and differs
  // only by its random numbers.
  main.nodes.pop();
  const numbers = [1, 0, 0.9, 0.7, 0.2, 0.8];
  // A seventh draw would give NaN instead of passing unnoticed as a plausible number.
  p.rng = () => numbers.shift() ?? Number.NaN;
  const n = p.addNode(main);
  expect(n.dir.x).toBeCloseTo(0.035, 3);
  expect(n.dir.z).toBeCloseTo(-0.035, 3);
  expect(n.az - plain.az).toBeCloseTo(0.2, 9);
  // A draw of 0.7 lengthens the node to 1.06 times what the neutral 0.5 gave; 0.2 shrinks the leaf
  // to 0.94 in the same manner.
  expect(n.tLen / plain.tLen).toBeCloseTo(1.06, 9);
  expect(n.leaves[0].tSize / plain.leaves[0].tSize).toBeCloseTo(0.94, 9);
  expect(n.leaves[0].tilt).toBeCloseTo(0.12, 9);
});

test('the first node carries two cotyledons without buds; the next pair stands at right angles', () => {
  const p = grow(sow(1), 14);
  const [first, second] = p.branches[0].nodes;
  expect(first.leaves.map((l) => l.n)).toEqual([0, 0]);
  expect(first.buds).toEqual([]);
  expect(first.tLen / 0.032).toBeGreaterThanOrEqual(0.85);
  expect(first.tLen / 0.032).toBeLessThan(1.15);
  for (const leaf of first.leaves) expect(Math.abs(leaf.tSize / 0.014 - 1)).toBeLessThanOrEqual(0.1);
  expect(second.az - first.az).toBeCloseTo(Math.PI / 2, 9);
  expect(second.leaves.map((l) => l.n)).toEqual([1, 1]);
  // Each bud sits at the azimuth of its leaf.
  expect(second.buds.map((b) => b.az)).toEqual(second.leaves.map((l) => l.az));
});

describe('leaflets of new leaves', () => {
  // The tests pass the same `main` to different plants, so a difference in the counts comes from
  // the plant that is asked and not from the shoot.
  const counts = (p: Plant, b: Branch, idx: number[]) => idx.map((i) => p.leafletsFor(b, i));
  test('by node, trait and mutation', () => {
    const indica = sow(1);
    const sativa = sow(2);
    const main = stem(indica);
    const side = indica.newBranch(main, null, vec(1, 0, 0), 0);
    expect(counts(indica, main, [1, 2, 3, 4, 5, 8, 20])).toEqual([1, 3, 5, 7, 7, 7, 7]);
    expect(counts(indica, side, [0, 1, 2, 8])).toEqual([3, 5, 7, 7]);
    expect(counts(sativa, main, [4, 7, 8])).toEqual([7, 7, 9]);
    expect(counts(sativa, side, [7, 8])).toEqual([7, 9]);
    expect(counts(sow(43), main, [3, 9])).toEqual([1, 1]);
  });
  test('fewer as flowering goes on', () => {
    const p = sow(1);
    const main = stem(p);
    const on = (fDay: number) => {
      p.fDay = fDay;
      return p.leafletsFor(main, 9);
    };
    // The pairs 7.9 and 8, 17.9 and 18 enclose the days on which the count drops, and show that
    // the new count holds from the full day on.
    expect([on(0), on(7.9), on(8), on(17.9), on(18), on(50)]).toEqual([5, 5, 3, 3, 1, 1]);
  });
});

test('leaves stand in pairs on young nodes and alternate later and in flower', () => {
  const p = sow(1);
  const main = stem(p);
  const side = p.newBranch(main, null, vec(1, 0, 0), 0);
  for (let i = 0; i < 8; i++) p.addNode(main);
  for (let i = 0; i < 5; i++) p.addNode(side);
  expect(main.nodes.filter((n) => n.opp).map((n) => n.idx)).toEqual([0, 1, 2, 3, 4, 5]);
  expect(side.nodes.filter((n) => n.opp).map((n) => n.idx)).toEqual([0, 1, 2]);
  // Day 0 already counts as flowering, since the value before it is −1. A new side shoot then
  // skips its paired nodes and its first node is a flower site.
  p.fDay = 0;
  const first = p.addNode(p.newBranch(main, main.nodes[2], vec(1, 0, 0), 0));
  expect([first.opp, first.site, first.leaves.length]).toEqual([false, true, 1]);
});

test('internodes are longer in weak light, in heat and in the stretch, short in late flower and on dwarfs', () => {
  const length = (change: (p: Plant) => void, strain = 1) => {
    const p = sow(strain, { ppfd: 600, temp: 25 });
    steady(p);
    const main = stem(p);
    for (let i = 0; i < 6; i++) p.addNode(main);
    // Applied after six nodes were added in plain conditions, so that only the measured node feels
    // the change.
    change(p);
    return p.addNode(main).tLen;
  };
  const plain = length(() => {});
  const ratio = (change: (p: Plant) => void) => length(change) / plain;
  // Ochra Kush: sativa 0.22, vigour 0.63, stretch 0.33.
  expect(plain).toBeCloseTo((0.022 + 0.032 * 0.22) * (0.75 + 0.5 * 0.63), 9);
  expect(ratio((p) => (p.env.ppfd = 100))).toBeCloseTo(1.9, 9);
  expect(ratio((p) => (p.env.temp = 35))).toBeCloseTo(1.3, 9);
  expect(ratio((p) => (p.fDay = 5))).toBeCloseTo(1.43, 9);
  expect(ratio((p) => (p.fDay = 20))).toBeCloseTo(0.12, 9);
  expect(ratio((p) => (p.mut.dwarf = true))).toBeCloseTo(0.5, 9);
  // Strain 4 lengthens by 1.1 on the same day on which strain 1 reaches 1.43, so the stretch
  // depends on the strain.
  expect(length((p) => (p.fDay = 5), 4) / length(() => {}, 4)).toBeCloseTo(1.1, 9);
});

describe('apical dominance', () => {
  // The expected shares belong to shoots 0, 1, 2 and 9 nodes below the tip. Under a growing tip
  // the share starts at 0.28 and rises by 0.045 a node: 0.28 + 9 × 0.045 = 0.685. Bending adds
  // 0.35 and the net 0.3, with 1 as the upper limit, which the lowest shoot of the bent stem
  // reaches.
  const cases: [string, (parent: Branch) => void, number[]][] = [
    ['under a growing tip', () => {}, [0.28, 0.325, 0.37, 0.685]],
    ['after topping', (b) => Object.assign(b, { apex: false, topped: true }), [1, 1, 0.63, 0.9]],
    ['bent down', (b) => Object.assign(b, { lst: true }), [0.63, 0.675, 0.72, 1]],
    ['under the net', (b) => Object.assign(b, { scrog: true, fim: true }), [0.58, 0.625, 0.67, 0.985]],
    ['removed', (b) => Object.assign(b, { cut: true }), [0, 0, 0, 0]],
  ];
  test.each(cases)('%s', (_, change, expected) => {
    const p = sow(1);
    const main = stem(p);
    for (let i = 0; i < 12; i++) p.addNode(main);
    change(main);
    const shares = [11, 10, 9, 2].map((i) => p.dom(p.newBranch(main, main.nodes[i], vec(1, 0, 0), 0)));
    // Rounded, because the sums carry floating-point noise that `toEqual` would not forgive.
    expect(shares.map((d) => Number(d.toFixed(6)))).toEqual(expected);
    // The main stem itself keeps 1 in each case, even when it is topped or removed.
    expect(p.dom(main)).toBe(1);
  });

  test('is stronger on side shoots of side shoots', () => {
    const p = sow(1);
    const main = stem(p);
    p.addNode(main);
    const side = p.newBranch(main, main.nodes[0], vec(1, 0, 0), 0);
    // The new node is the tip of `side`, so the twig starts from the lowest share, 0.28, and the
    // second order lowers it to 0.21.
    const twig = p.newBranch(side, p.addNode(side), vec(0, 0, 1), 0);
    expect(twig.order).toBe(2);
    expect(p.dom(twig)).toBeCloseTo(0.28 * 0.75, 9);
  });
});
