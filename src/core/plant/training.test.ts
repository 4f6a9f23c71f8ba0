/*
 * Exercises plant treatments and node placement through real plants that the fixture sows and
 * ages, so the results depend on the growth model as well as on the treatment. Refusals are
 * checked by comparing a serialized snapshot from before and after the call; successes by flags,
 * node counts, messages and the pause. Where a test compares heights it lays the plant out first,
 * because a step places nodes before it lengthens them and the stored positions lag behind.
 * Treatments change plants in place, so the helpers build a new one per call.
 */
import { describe, expect, test } from 'vitest';
import type { Branch, Plant } from '../plant';
import { grow, setAll, sow } from '../plant.fixture';
import { vec } from '../rng';

/**
 * These are also the names of the methods on `Plant`, which lets the table tests call
 * `p[treatment]()`.
 */
type Treatment = 'topping' | 'fim' | 'lst' | 'defoliate' | 'lollipop';

const HISTORY: Record<Treatment, string> = {
  topping: 'Topping',
  fim: 'FIM',
  lst: 'LST',
  defoliate: 'Defoliacja',
  lollipop: 'Lollipopping',
};

/** A bushy plant with long nodes, and one whose stem has exactly so many nodes. */
const bush = () => grow(sow(2), 55);
/** Its side shoots have side shoots. */
const oldBush = () => grow(sow(2), 75);
/**
 * Stops at exactly `nodes`, because a tip gains at most one node per step. Until germination there
 * are no branches, so that is tested before the stem is read.
 */
function stemOf(nodes: number): Plant {
  const p = sow(2);
  while (!p.branches.length || p.branches[0].nodes.length < nodes) p.step(0.1);
  return p;
}

/**
 * Includes the random state `rs`, so a refusal that drew a number would show up. `top` is left
 * out: some refusals come only after `layout` has recomputed it.
 */
const shape = (p: Plant) =>
  JSON.stringify([p.branches.length, p.pause, p.trained, p.rs, p.toJSON().branches]);

describe('a refused treatment says why and changes nothing', () => {
  // Only the flower day is overwritten; the plant keeps the body it grew, so no other condition
  // causes the refusal.
  const late = (fDay: number) => Object.assign(bush(), { fDay });
  const all = (state: Partial<Branch>) => {
    const p = bush();
    setAll(p, state);
    return p;
  };
  // The values sit on the refusing side of each limit: flower day 10 or 21, and a stem one node
  // short. Checks run in the order day, stem length, available tips, so the cases without tips
  // need a bush that passes the first two. `sow()` covers a plant that has no branches yet.
  const cases: [Treatment, string, () => Plant][] = [
    ['topping', 'Za późno. Topping robi się w wegetacji, przed stretchem.', () => late(10)],
    ['topping', 'Za wcześnie. Łodyga główna potrzebuje co najmniej 5 węzłów.', () => stemOf(5)],
    ['topping', 'Za wcześnie. Łodyga główna potrzebuje co najmniej 5 węzłów.', () => sow()],
    ['topping', 'Brak wierzchołków do przycięcia.', () => all({ apex: false })],
    ['fim', 'Za późno. FIM robi się w wegetacji, przed stretchem.', () => late(10)],
    ['fim', 'Za wcześnie. Łodyga główna potrzebuje co najmniej 4 węzłów.', () => stemOf(4)],
    ['fim', 'Brak wierzchołków do uszczypnięcia.', () => all({ apex: false })],
    ['lst', 'Za późno. Łodygi już zdrewniały.', () => late(21)],
    ['lst', 'Za wcześnie. Łodyga jest za krótka, żeby ją przygiąć.', () => stemOf(3)],
    ['lst', 'Wszystkie główne pędy są już przygięte.', () => all({ lst: true })],
    ['defoliate', 'Za mało dużych liści wachlarzowych.', () => stemOf(3)],
    ['lollipop', 'Roślina jest za mała.', () => stemOf(3)],
    ['lollipop', 'Roślina jest za mała.', () => sow()],
  ];
  test.each(cases)('%s: %s', (treatment, message, plant) => {
    const p = plant();
    const before = shape(p);
    expect(p[treatment]()).toEqual([false, message]);
    expect(shape(p)).toBe(before);
  });
});

// The days for the first three lie just below their limits of 10, 10 and 21. Defoliating and
// lollipopping have no day limit, so 40 must work too.
test.each([
  ['topping', 9.9, 2],
  ['fim', 9.9, 1.2],
  ['lst', 20.9, 0.5],
  ['defoliate', 40, 1.5],
  ['lollipop', 40, 1],
] as const)('%s is noted with its day and slows growth', (treatment, fDay, pause) => {
  // `dirty` is cleared so that the later check proves the treatment itself set it.
  const p = Object.assign(bush(), { fDay, dirty: false });
  expect(p[treatment]()[0]).toBe(true);
  expect(p.trained).toEqual([[HISTORY[treatment], 55]]);
  expect([p.pause, p.dirty]).toEqual([pause, true]);
  p.pause = 5;
  Object.assign(p, { fDay: -1 });
  p[treatment]();
  // Pauses do not add up: the longer one stays, so topping during a pause of 5 gives max(5, 2) =
  // 5.
  expect(p.pause).toBe(5);
});

describe('topping', () => {
  test('takes every tip within 86 % of the highest; the buds below become the new tops', () => {
    const p = bush();
    // Without this the heights below would be those from the start of the last step, while
    // `topping` chooses by fresh ones.
    p.layout();
    const tips = p.branches.filter((b) => b.order <= 1 && b.nodes.length >= 4);
    const height = (b: (typeof tips)[0]) => b.nodes[b.nodes.length - 1].pos.y;
    const top = Math.max(...tips.map(height));
    const high = tips.filter((b) => height(b) >= 0.86 * top);
    // Worked out before the cut, as a tip node younger than three days is removed with the tip and
    // an older one stays as the new end.
    const nodes = high.map((b) => b.nodes.length - (b.nodes[b.nodes.length - 1].age < 3 ? 1 : 0));
    const word = high.length === 1 ? 'wierzchołek' : 'wierzchołki';
    expect(p.topping()).toEqual([
      true,
      `Przycięto ${high.length} ${word}. Dwa pąki pachwinowe pod cięciem stają się nowymi szczytami.`,
    ]);
    expect(p.branches.filter((b) => b.topped && !b.apex)).toEqual(high);
    expect(high.map((b) => b.nodes.length)).toEqual(nodes);

    // Read after the cut, so this is the node whose buds were woken.
    const last = p.branches[0].nodes[p.branches[0].nodes.length - 1];
    expect(last.buds.some((bud) => bud.lost)).toBe(false);
    // On a shoot without an apex the buds of the top two nodes break at rate 3 instead of 0.35, so
    // twelve days are enough even with the pause.
    grow(p, 12);
    expect(last.buds.every((bud) => bud.br)).toBe(true);
  });

  test('works from six nodes on and leaves at least four', () => {
    expect(stemOf(6).topping()[0]).toBe(true);
    const p = stemOf(6);
    const stem = p.branches[0];
    // A side shoot of four nodes with a fresh tip, as high as the stem's.
    const side = p.newBranch(stem, stem.nodes[5], vec(0, 1, 0), 0);
    // Both tips are young enough to be removed, but only shoots with more than four nodes lose
    // one: the stem goes from 6 to 5, the side shoot stays at 4.
    for (let i = 0; i < 4; i++) p.addNode(side);
    p.topping();
    expect([side.topped, side.nodes.length, stem.nodes.length]).toEqual([true, 4, 5]);
  });
});

test('pinching makes four to six new tops of a pair of buds, ahead of shoots from buds', () => {
  const counts = new Set<number>();
  for (let rs = 0; rs < 40; rs++) {
    const p = stemOf(5);
    // Set after growing, so only the draws made by the pinch differ between the runs.
    p.rs = rs;
    const before = p.branches.length;
    const [stem] = p.branches;
    // Read beforehand, because pinching multiplies the target length of a tip younger than two
    // days by 0.4.
    const target = stem.nodes[4].tLen;
    const [ok, message] = p.fim();
    const tops = Number(message.match(/ok\. (\d+) nowych/)?.[1]);
    expect(ok).toBe(true);
    expect(message).toBe(
      `FIM na 1 szczycie: z resztki wierzchołka wyrośnie ok. ${tops} nowych topów. Przerwa we wzroście krótsza niż po toppingu.`,
    );
    counts.add(tops);
    const shoots = p.branches.slice(before);
    // Only the extra shoots exist at once. With two buds and both draws successful, tops = 2 + 2 +
    // 1 + 1 = 6, of which 4 are new branches; the bud pair breaks later.
    expect(shoots).toHaveLength(tops - 2);
    expect([stem.apex, stem.topped, stem.fim]).toEqual([false, true, true]);
    expect(stem.nodes[4].tLen).toBeCloseTo(0.4 * target, 12);
    expect(stem.nodes[4].buds.slice(2).map((bud) => bud.br)).toEqual(shoots);
    for (const b of shoots) {
      // A node is added when `prog` reaches 1, so these shoots have 0.3 to 0.7 of their first node
      // behind them.
      expect(b.prog).toBeGreaterThanOrEqual(0.3);
      expect(b.prog).toBeLessThan(0.7);
      expect(Math.hypot(b.dir0.x, b.dir0.y, b.dir0.z)).toBeCloseTo(1, 9);
    }
  }
  // Neither, one or both of the two draws succeed, which gives 4, 5 or 6; forty states are enough
  // to meet all three.
  expect([...counts].sort()).toEqual([4, 5, 6]);
});

test('pinching takes two tips at most, bending four', () => {
  // Topping and thirty more days give several shoots of similar height, enough to reach the caps
  // of two for pinching and four for bending.
  const manyTops = () => {
    const p = grow(sow(2), 60);
    p.topping();
    return grow(p, 30);
  };
  const pinched = manyTops();
  expect(pinched.fim()[1]).toMatch(/^FIM na 2 szczytach: /);
  expect(pinched.branches.filter((b) => b.fim)).toHaveLength(2);
  const bent = manyTops();
  expect(bent.lst()[1]).toMatch(/^Przygięto 4 pędy\. /);
  expect(bent.branches.filter((b) => b.lst)).toHaveLength(4);
});

test('bending lays the highest shoots down, until none is left', () => {
  const p = bush();
  p.layout();
  const before = p.top;
  expect(p.lst()).toEqual([
    true,
    'Przygięto 1 pęd. Hormon wzrostu (auksyna) rozkłada się równiej, boczne pędy dorównują szczytowi.',
  ]);
  // Bending only turns node directions; `top` changes with the next layout.
  p.layout();
  expect(p.top).toBeLessThan(0.7 * before);
  const [stem] = p.branches;
  const last = stem.nodes[stem.nodes.length - 1];
  const az = Math.atan2(last.dir.z, last.dir.x);
  // Comparing by cosine avoids trouble where the angle wraps around; 0.99 allows about 8 degrees.
  expect(Math.cos(az - (stem.az0 + 0.8))).toBeGreaterThan(0.99);
  // The stem is bent from its third node up, so the second still stands upright.
  expect(stem.nodes[1].dir.y).toBeGreaterThan(0.9);

  let calls = 0;
  // Each success marks at least one shoot as `lst` and marked ones are not chosen again, so the
  // loop ends.
  while (p.lst()[0]) calls++;
  expect(calls).toBeGreaterThan(0);
  expect(p.lst()).toEqual([false, 'Wszystkie główne pędy są już przygięte.']);
});

test('defoliation takes the largest third of the fan leaves', () => {
  const p = bush();
  const fans = () =>
    p.branches.flatMap((b) =>
      b.nodes.flatMap((n) => n.leaves.filter((l) => !l.gone && l.n >= 5 && l.size > 0.05)),
    );
  const all = fans();
  // Leaves ten fans, and 35 % of ten is 3.5, which rounds to the 4 expected below.
  for (const leaf of all.slice(10)) leaf.gone = true;
  const ten = fans().sort((a, b) => b.size - a.size);
  expect(p.defoliate()).toEqual([
    true,
    'Usunięto 4 liście wachlarzowe. Więcej światła dociera do niższych miejsc kwitnienia.',
  ]);
  expect(ten.map((leaf) => leaf.gone)).toEqual([true, true, true, true, ...Array(6).fill(false)]);

  // Below half of the peak area two days are added on top: max(0, 1.5) + 2 = 3.5. The six fans
  // left still meet the minimum of four.
  p.leafArea = 0.4 * p.peakArea;
  p.pause = 0;
  p.defoliate();
  expect(p.pause).toBe(3.5);
});

test('lollipopping clears the lower part with everything that grows from it', () => {
  const p = oldBush();
  p.layout();
  const limit = 0.38 * p.top;
  const low = p.branches.filter((b) => b.pNode && b.parent?.order === 0 && b.pNode.pos.y < limit);
  // These go whatever their own height, because their parent is cut earlier in the same pass.
  const twigs = p.branches.filter((b) => b.parent && low.includes(b.parent));
  expect(twigs.length).toBeGreaterThan(0);
  const [, message] = p.lollipop();
  const removed = p.branches.filter((b) => b.cut);
  // Not an exact match, since twigs attached below the limit to a shoot that stays are removed as
  // well.
  expect(removed).toEqual(expect.arrayContaining([...low, ...twigs]));
  expect(message).toBe(
    `Oczyszczono dolne 38% rośliny (${removed.length} pędów). Energia idzie do szczytów zamiast do drobnicy w cieniu.`,
  );
  const [first, second] = p.branches[0].nodes;
  // Only leaves with `n` of at least 1 are stripped, which spares those of the first node.
  expect(first.leaves.some((leaf) => leaf.gone)).toBe(false);
  expect(second.leaves.every((leaf) => leaf.gone)).toBe(true);
  // Shoots already cut are skipped, so a repeat counts none.
  expect(p.lollipop()[1]).toContain('(0 pędów)');
  expect(grow(p, 5).stats().br).toBeGreaterThan(1);
});

test('what grows from a removed shoot goes with it; positions are new points each time', () => {
  const p = oldBush();
  const side = p.branches.find((b) => p.branches.some((twig) => twig.parent === b && b.order === 1));
  if (!side) throw new Error('no side shoot with twigs');
  const [node] = p.branches[0].nodes;
  const { pos } = node;
  const kept = { ...pos };
  // Moves the node, so a layout that wrote into the old point would alter `pos` and fail the
  // comparison with the copy.
  node.len += 0.01;
  side.cut = true;
  p.layout();
  expect(p.branches.filter((b) => b.parent === side).every((b) => b.cut)).toBe(true);
  expect(node.pos).not.toBe(pos);
  expect(pos).toEqual(kept);
});
