/*
 * Checks the points that `createDetours` gives on a straight pavement along x, whose middle is at
 * z 18.5. They come as metres along the way and to its side, counted from the node where it
 * begins; the first test turns them back into x and z to compare them with the boxes.
 */
import { expect, test } from 'vitest';
import { createDetours } from './detours';

const nodes = [
  { x: 0, z: 18.5, adj: [] },
  { x: 20, z: 18.5, adj: [] },
];
/** The metro's entrance, over which the way's middle leads, stairs of a house, and a bicycle across from them. */
const colliders = [
  { x0: 8.45, x1: 11.75, z0: 18.25, z1: 19.95 },
  { x0: 2, x1: 6, z0: 18.7, z1: 31 },
  { x0: 3, x1: 4.7, z0: 17.3, z1: 17.9 },
];

test.each([
  [0, 1],
  [1, 0],
])('from node %i to %i people walk round what stands on the pavement, and stay on it', (a, b) => {
  const detour = createDetours(nodes, colliders);
  // Sides depend on the walking direction: from node 1 to 0 `way` is -1, and an `aside` of 0.3
  // lies at z 18.2 instead of 18.8.
  const way = Math.sign(b - a);
  for (const aside of [-0.55, -0.2, 0, 0.3, 0.55]) {
    let [x, z] = [nodes[a].x, nodes[a].z + way * aside];
    for (const [along, off] of detour(a, b, aside)) {
      const to = { x: nodes[a].x + way * along, z: 18.5 + way * off };
      for (let k = 0; k <= 1; k += 0.02) {
        const [px, pz] = [x + (to.x - x) * k, z + (to.z - z) * k];
        expect(pz).toBeGreaterThan(17.2);
        const hit = colliders.some((c) => px > c.x0 && px < c.x1 && pz > c.z0 && pz < c.z1);
        expect(hit, `${aside}: ${px}, ${pz}`).toBe(false);
      }
      [x, z] = [to.x, to.z];
    }
    expect([x, z]).toEqual([nodes[b].x, expect.closeTo(18.5 + way * aside)]);
  }
});

test('two ways that meet beside a bicycle pass it on the same side', () => {
  const line = [0, 10, 20].map((x) => ({ x, z: 18.5, adj: [] }));
  // With half a body added, the first box blocks -1.1 to 0.06 beside the middle and the second
  // everything from -0.06 on. Within reach only -1.1 is left, so both ways must meet there,
  // whichever side they wanted.
  const between = [
    { x0: 8.3, x1: 10, z0: 17.68, z1: 18.28 },
    { x0: 6, x1: 13, z0: 18.72, z1: 31 },
  ];
  const detour = createDetours(line, between);
  for (const [to, from] of [
    [-0.55, 0.5],
    [0.5, -0.55],
  ]) {
    const end = detour(0, 1, to).at(-1)?.[1];
    expect(detour(1, 2, from)[0]).toEqual([0, end]);
  }
});

test('where nothing stands the way is one straight line', () => {
  expect(createDetours(nodes, [])(0, 1, 0.4)).toEqual([[20, 0.4]]);
});

test('cartons that a courier has left are walked round while they stand there', () => {
  // Widened by half a body they reach 0.38 past the middle, which is the nearest free place.
  const cartons = [{ x0: 8, x1: 10, z0: 17.7, z1: 18.6 }];
  const detour = createDetours(nodes, [], () => cartons);
  expect(detour(0, 1, 0).some(([along, off]) => along > 8 && along < 12 && off > 0.3)).toBe(true);
  // Emptied in place: `setDown` is asked again on each call and its boxes are not cached, so the
  // way is straight at once.
  cartons.pop();
  expect(detour(0, 1, 0)).toEqual([[20, 0]]);
});
