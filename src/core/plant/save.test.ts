/*
 * Sends plants through text and back, then compares the result with the first plant, or two loaded
 * copies with each other, often after both have grown on. `saved` is the way out and
 * `Plant.fromJSON` the way in. The counter `ids` is shared by all plants and outlives a test, so
 * where new ids must match it is put back or set to a fixed number before the second run.
 */
import { expect, test } from 'vitest';
import { ids, Plant } from '../plant';
import { flowering, grow, sow } from '../plant.fixture';
import type { SavedPlant } from './save';

/**
 * `stringify` calls the plant's own `toJSON`, whose result still shares leaves with the plant;
 * parsing the text cuts that tie.
 */
const saved = (p: Plant): SavedPlant => JSON.parse(JSON.stringify(p));

/** Everything that a plant is, as plain numbers in a fixed order; positions and directions apart. */
function record(p: Plant) {
  const { branches, ...rest } = saved(p);
  // Saved directions are triples, so the last `flat` turns the list of triples into one list of
  // numbers for `worst`.
  const dirs = branches.flatMap((b) => [b.dir0, ...b.nodes.map((n) => n.dir)]).flat();
  const shape = branches.map((b) => [b.id, b.parent, b.pNode, b.nodes.map((n) => [n.id, n.leaves.length])]);
  const figures = branches.flatMap((b) =>
    b.nodes.flatMap((n) => [n.age, n.len, n.tLen, n.az, n.mass, n.flAge]),
  );
  return { rest, dirs, shape, figures };
}

test.each([
  [1, 30, 45],
  [2, 45, 20],
  [4, 41, 15],
])('strain %i saved on day %i goes on for %i days as if nothing had happened', (strain, day, more) => {
  const original = grow(sow(strain), day);
  if (day > 40) original.fim();
  const text = saved(original);
  const counter = ids.next;
  const conditions = { photo: 12, lampH: 1.4, lampDX: 0.3, lampDZ: -0.2 };

  grow(original, more, conditions);
  // The copy must number its new shoots and nodes as the original did: ids are compared in
  // `shape`, and node ids feed `hashN`. Loading leaves the counter alone, as it already stands
  // above every saved id.
  ids.next = counter;
  const copy = grow(Plant.fromJSON(text), more, conditions);

  const [a, b] = [record(original), record(copy)];
  expect(a.shape.length).toBeGreaterThan(8);
  expect(b.shape).toEqual(a.shape);
  expect(copy.rs).toBe(original.rs);
  // The 1 in the divisor keeps values near 0 from blowing up the error. A missing number in `y`
  // gives NaN, which fails the comparison as well.
  const worst = (x: number[], y: number[]) =>
    Math.max(...x.map((v, i) => Math.abs(v - y[i]) / (1 + Math.abs(v))));
  // Rounding puts a direction off by up to 0.5e-5 at the start, and growth carries that on into
  // later nodes, so the two plants can only be nearly equal.
  expect(worst(a.dirs, b.dirs)).toBeLessThan(1e-4);
  expect(worst(a.figures, b.figures)).toBeLessThan(1e-4);
});

test('only directions are rounded, and only once', () => {
  const p = flowering(12, 2);
  const copy = Plant.fromJSON(saved(p));
  // Rounding a rounded number changes nothing, so the second trip must give exactly the same
  // record.
  expect(saved(Plant.fromJSON(saved(copy)))).toEqual(saved(copy));
  for (const [i, b] of p.branches.entries()) {
    const c = copy.branches[i];
    expect(c.prog).toBe(b.prog);
    b.nodes.forEach((n, k) => {
      expect([c.nodes[k].age, c.nodes[k].len, c.nodes[k].leaves]).toEqual([n.age, n.len, n.leaves]);
      expect(Math.abs(c.nodes[k].dir.x - n.dir.x)).toBeLessThanOrEqual(0.5001e-5);
    });
  }
});

test('a fallen leaf is saved without its numbers, and nobody misses them', () => {
  const p = grow(sow(1), 70, { ec: 0.4 });
  const nodes = (plant: Pick<SavedPlant, 'branches'>) => plant.branches.flatMap((b) => b.nodes);
  // Cloned before saving, so that the comparison after it shows that writing the short form leaves
  // the plant's own leaves whole.
  const leaves = p.branches.flatMap((b) => b.nodes.map((n) => structuredClone(n.leaves)));
  const text = saved(p);
  expect(p.branches.flatMap((b) => b.nodes.map((n) => n.leaves))).toEqual(leaves);
  expect(leaves.flat().filter(({ gone }) => gone).length).toBeGreaterThan(20);
  expect(nodes(text).map((n) => n.leaves)).toEqual(
    leaves.map((list) => list.map((leaf) => (leaf.gone ? { gone: true } : leaf))),
  );

  // As older saves have it.
  const whole = structuredClone(text);
  // `leaves` was gathered shoot by shoot and node by node, the same order as in `nodes`, so one
  // index fits both.
  nodes(whole).forEach((n, i) => {
    n.leaves = leaves[i];
  });
  const [a, b] = [text, whole].map((from) => {
    const copy = Plant.fromJSON(from);
    // Set after loading and before growing, so that both copies give the same ids to what they
    // grow.
    ids.next = 100_000;
    grow(copy, 20, { ec: 0.8 }).defoliate();
    grow(copy, 5).lollipop();
    return saved(grow(copy, 40, { ec: 1.5, photo: 12 }));
  });
  expect(a.fDay).toBeGreaterThan(20);
  expect(a).toEqual(b);
});

test('keeps links, marks and what others put on the plant; leaves out what only the moment needs', () => {
  const p = grow(sow(2), 60, { scrog: 0.4 });
  p.fim();
  const [stem, side] = p.branches;
  Object.assign(side, { tied: true, broken: true });
  // Bending a node to the direction it already has keeps the shape but fills `rest`, which is
  // looked for in the copy.
  p.bend(stem, 6, stem.nodes[6].dir);
  Object.assign(p, {
    rs: -5,
    sexKnown: true,
    mildew: 0.2,
    _readyTold: true,
    pollenG: p.g,
    onWater: () => {},
  });
  // `fromJSON` lays out the copy, so the original needs the same after the bend before their tops
  // are compared.
  p.layout();
  const text = saved(p);
  expect(text).not.toHaveProperty('light');
  expect(text).not.toHaveProperty('onWater');
  expect(text).not.toHaveProperty('dirty');
  expect(text.branches[0]).not.toHaveProperty('holding');
  expect(text.branches[0].nodes[0]).not.toHaveProperty('pos');

  const copy = Plant.fromJSON(text);
  expect(copy).toBeInstanceOf(Plant);
  expect(copy).toMatchObject({
    rs: -5,
    sexKnown: true,
    mildew: 0.2,
    _readyTold: true,
    pollenG: p.g,
    dirty: true,
  });
  expect(copy.trained).toEqual(p.trained);
  const [stem2, side2] = copy.branches;
  expect([stem2.fim, stem2.scrog, stem2.holding, side2.tied, side2.broken]).toEqual([
    true,
    true,
    false,
    true,
    true,
  ]);
  expect(stem2.nodes[6].rest).not.toBeNull();
  for (const b of copy.branches.slice(1)) {
    // The link has to hold from both ends: the parent contains the node, and one of that node's
    // buds points back to the shoot.
    expect(b.parent?.nodes).toContain(b.pNode);
    expect(b.pNode?.buds.map((bud) => bud.br)).toContain(b);
    expect(b.nodes.every((n) => n.b === b)).toBe(true);
  }
  expect(copy.top).toBeCloseTo(p.top, 3);
});

test('new shoots and nodes are numbered above every loaded one', () => {
  const text = saved(grow(sow(1), 40));
  const highest = Math.max(...text.branches.flatMap((b) => [b.id, ...b.nodes.map((n) => n.id)]));
  // As in a new session: loading has to lift the counter past the highest id, while a counter that
  // is already higher, as below, stays put.
  ids.next = 1;
  Plant.fromJSON(text);
  expect(ids.next).toBe(highest + 1);
  ids.next = 100_000;
  Plant.fromJSON(text);
  expect(ids.next).toBe(100_000);
});

test('an older save without some fields loads with their first values', () => {
  const text = saved(grow(sow(1), 40));
  const { hermS, trich, ...older } = text;
  // `older` shares its branches with `text`, so deleting the flags here removes them from both.
  for (const b of text.branches) {
    delete b.tied;
    delete b.broken;
    delete b.fim;
    delete b.scrog;
  }
  const p = Plant.fromJSON(older as SavedPlant);
  expect(p).toMatchObject({ hermS: 0, trich: { clear: 1, amber: 0 } });
  for (const b of p.branches)
    expect(b).toMatchObject({ tied: false, broken: false, fim: false, scrog: false });
});

test('a loaded plant shares nothing with the record it came from', () => {
  const text = saved(grow(sow(1), 40));
  const before = structuredClone(text);
  // Heat and `lollipop` change fields and leaves of the copy; anything still shared would show up
  // in `text`.
  grow(Plant.fromJSON(text), 10, { temp: 30 }).lollipop();
  expect(text).toEqual(before);
});
