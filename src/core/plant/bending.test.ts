/*
 * Bends shoots of a plant grown for 50 days through the methods of `Plant`, then checks the shape,
 * the flags and the treatment log. `awayFrom` makes targets at a known angle, and `dirs` copies
 * the directions so that shapes can be compared before and after. Between them the tests follow a
 * bend to each of its ends: released, tied, broken and taped, refused, or dropped without a
 * release.
 */
import { expect, test } from 'vitest';
import type { Branch, Plant } from '../plant';
import { grow, sow } from '../plant.fixture';
import { angle, normalize, type Vec3, vec } from '../rng';

const plant = () => grow(sow(2), 50);
const dirs = (b: Branch) => b.nodes.map((n) => ({ ...n.dir }));

/** A direction `th` radians away from another. */
function awayFrom(d: Vec3, th: number): Vec3 {
  // `side` is at right angles to `d`, so mixing the two by cosine and sine gives a unit vector
  // exactly `th` away from `d`. For an upright shoot, (0, 1, 0), it is (1, 0, 0). A direction
  // along z would leave no side to turn to.
  const side = normalize(vec(d.y, -d.x, 0));
  return vec(
    d.x * Math.cos(th) + side.x * Math.sin(th),
    d.y * Math.cos(th) + side.y * Math.sin(th),
    d.z * Math.cos(th) + side.z * Math.sin(th),
  );
}

test('a shoot follows the hand, its tip turning up again, and is measured from where it stood', () => {
  const p = plant();
  const [b] = p.branches;
  const before = dirs(b);
  const i0 = b.nodes.length - 6;
  const first = p.bend(b, i0, awayFrom(before[i0], 0.4));
  const target = awayFrom(before[i0], 0.9);
  const second = p.bend(b, i0, target);
  expect(first).toMatchObject({ ok: true });
  if (!second.ok) throw new Error('refused');
  // Measured from the shape before the drag; from the first bend it would be 0.5. As 0.9 is below
  // 1.3 × 0.7 = 0.91, even a node of the stiffest class takes it.
  expect(second.ang).toBeCloseTo(0.9, 6);
  expect(second.strain).toBeCloseTo(0.9 / second.max, 6);
  expect(b.holding).toBe(true);
  expect(dirs(b).slice(0, i0)).toEqual(before.slice(0, i0));
  expect(angle(b.nodes[i0].dir, target)).toBeCloseTo(0, 6);
  const rise = b.nodes.slice(i0).map((n) => n.dir.y);
  expect(rise).toEqual([...rise].sort((x, y) => x - y));

  grow(p, 1);
  expect(angle(b.nodes[i0].dir, target)).toBeCloseTo(0, 6);
  p.release(b, false);
  expect(dirs(b).slice(0, before.length)).toEqual(before);
  expect([b.holding, b.tied, p.trained]).toEqual([false, false, []]);
});

test('tied, it keeps its shape, also after it is untied', () => {
  const p = plant();
  const [b] = p.branches;
  p.bend(b, 4, awayFrom(b.nodes[4].dir, 0.5));
  const bent = dirs(b);
  p.release(b, true);
  expect([b.tied, b.lst, p.pause, p.trained]).toEqual([true, true, 0.3, [['LST ręczne', 50]]]);
  p.untie(b);
  grow(p, 3);
  // Tying cleared the stored rest directions, so growth has nothing to bring the shoot back to.
  expect([b.tied, dirs(b).slice(0, bent.length)]).toEqual([false, bent]);
});

test.each([
  [5, 1.7],
  [12, 1.25],
  [30, 0.7],
])('a node %i days old takes %f rad and breaks at 1.3 times that', (age, max) => {
  const p = plant();
  const [b] = p.branches;
  const n = b.nodes[5];
  n.age = age;
  expect(p.stiff(n)).toBe(max);
  expect(p.bend(b, 5, awayFrom(n.dir, 1.29 * max)).ok).toBe(true);
  const before = dirs(b);
  // Measured from `rest`, because the bend accepted above has already turned `dir`.
  const broke = p.bend(b, 5, awayFrom(n.rest ?? n.dir, 1.31 * max));
  expect(broke).toMatchObject({ ok: false, broke: true, max });
  // A break returns before any direction is rewritten, so the last held shape stays.
  expect(dirs(b)).toEqual(before);
  expect([b.broken, b.holding, p.pause, p.trained]).toEqual([true, false, 2, [['Złamana gałąź', 50]]]);
  expect([p.tape(b), b.broken, p.tape(b)]).toEqual([true, false, false]);
});

test('refuses what is not there and changes nothing', () => {
  const p = plant();
  const [stem, side] = p.branches;
  side.cut = true;
  const refused: [Plant, Branch | undefined, number][] = [
    [p, undefined, 0],
    [p, side, 0],
    [p, stem, 99],
    [Object.assign(plant(), { harvested: true }), plant().branches[0], 3],
  ];
  const before = JSON.stringify(p);
  for (const [on, b, i0] of refused) expect(on.bend(b, i0, vec(1, 0, 0))).toEqual({ ok: false });
  expect(JSON.stringify(p)).toBe(before);
});

test('a shoot that was let go without a word springs back within a day or two', () => {
  const p = plant();
  const [b] = p.branches;
  const n = b.nodes[5];
  const before = { ...n.dir };
  p.bend(b, 5, awayFrom(before, 0.8));
  // Without `release` the rest directions stay on the nodes, and the following steps lead the
  // shoot back to them gradually.
  b.holding = false;
  grow(p, 0.1);
  expect(angle(n.dir, before)).toBeLessThan(0.7);
  expect(angle(n.dir, before)).toBeGreaterThan(0.3);
  grow(p, 1.5);
  expect([n.dir, n.rest]).toEqual([before, null]);
});
