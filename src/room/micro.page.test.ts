/*
 * Checks what `buildMicro` leaves behind: the counts of clear, cloudy and amber heads, the
 * instanced parts, and what is kept from one call to the next. A test may choose `ms.sample`, then
 * builds from a plant and reads `ms.counts` and `ms.group`. Layouts are compared as lists of
 * matrices, so a mesh that was made anew with the same matrices still counts as equal.
 */
import { InstancedMesh, Matrix4 } from 'three';
import { beforeEach, expect, it } from 'vitest';
import { Plant } from '../core/plant';
import { STRAINS } from '../core/strains';
import { buildMicro, ms } from './micro';
import { epidermisTex } from './micro/epidermis';

function plant(day: number, fDay = -1, change?: (p: Plant) => void) {
  // A copy, so that a test that changes the seed leaves `STRAINS[0]` as it was for the others.
  const p = new Plant(structuredClone(STRAINS[0]));
  p.day = day;
  p.fDay = fDay;
  change?.(p);
  return p;
}
/** Where all parts of the sample stand. */
function layout() {
  const matrix = new Matrix4();
  return ms.group.children.flatMap((o) =>
    o instanceof InstancedMesh
      ? Array.from({ length: o.count }, (_, i) => {
          o.getMatrixAt(i, matrix);
          return matrix.toArray();
        })
      : [],
  );
}

beforeEach(() => {
  // The tests share `ms`, so what one has set must not reach the next.
  ms.sample = 'kielich';
  ms.key = '';
});

it.each([
  ['without a plant', null],
  ['of a seed', plant(2.9)],
])('a sample %s is bare skin', (_, p) => {
  buildMicro(p, 0);
  expect(ms.group.children).toHaveLength(1);
  expect([ms.counts.clear, ms.counts.cloudy, ms.counts.amber]).toEqual([0, 0, 0]);
});

it.each([
  ['kielich', 40 + 130],
  ['cukrowy', 50 + 110],
  ['wachlarz', 40 + 100],
] as const)('a %s in growth has only clear heads, none on stalks', (sample, heads) => {
  ms.sample = sample;
  buildMicro(plant(25), 3);
  expect(ms.counts).toMatchObject({ clear: heads, cloudy: 0, amber: 0 });
});

it('shows heads in the shares of the plant, and counts those that fell off', () => {
  buildMicro(
    plant(90, 55, (p) => (p.trich = { stalk: 1, clear: 0, cloudy: 0, amber: 1 })),
    0,
  );
  const { amber, clear, cloudy } = ms.counts;
  expect([clear, cloudy]).toEqual([0, 0]);
  // The first child is the skin, which has no part in the counts.
  const [stalks, discs, , heads] = ms.group.children.slice(1) as InstancedMesh[];
  expect(stalks.count).toBe(amber);
  expect(heads.count).toBe(discs.count);
  expect(heads.count).toBeLessThan(amber);
  // A fallen head is still counted as amber and keeps its stalk: of 100, between 86 and 99 heads
  // may be left.
  expect(heads.count).toBeGreaterThan(0.85 * amber);
});

it('looks anew when another plant of the same ripeness stands in the pot', () => {
  buildMicro(plant(80, 40), 1);
  const first = layout();
  buildMicro(
    plant(80, 40, (p) => {
      p.seed.id += 1;
    }),
    1,
  );
  expect(layout()).not.toEqual(first);
});

it.each(['kielich', 'wachlarz'] as const)('the skin of a %s has no seam', (kind) => {
  const canvas = epidermisTex(kind, 0).image as HTMLCanvasElement;
  const size = canvas.width;
  const { data } = (canvas.getContext('2d') as CanvasRenderingContext2D).getImageData(0, 0, size, size);
  /** How much a column differs from the next. */
  const steps = Array.from({ length: size }, (_, x) => {
    let sum = 0;
    for (let y = 0; y < size; y++)
      sum += Math.abs(data[4 * (y * size + x)] - data[4 * (y * size + ((x + 1) % size))]);
    return sum;
  });
  // The last step compares the last column with column 0, since x + 1 wraps around; it may hardly
  // exceed the largest step inside.
  const seam = steps.pop();
  expect(seam).toBeLessThan(1.2 * Math.max(...steps));
});

it('gives two plants of one strain the same layout, and builds nothing twice', () => {
  buildMicro(plant(80, 40), 1);
  const first = layout();
  const [ground] = ms.group.children;
  const [, stalks] = ms.group.children;
  buildMicro(plant(80, 40), 1);
  expect(ms.group.children[1]).toBe(stalks);
  // Another second argument replaces the stalks but neither the skin nor where things stand.
  buildMicro(plant(80, 40), 2);
  expect(ms.group.children[1]).not.toBe(stalks);
  expect(ms.group.children[0]).toBe(ground);
  expect(layout()).toEqual(first);
});
