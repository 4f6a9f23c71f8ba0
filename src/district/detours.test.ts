/*
 * Tries the ways round obstacles on a pavement between two nodes 20 m apart. The points returned
 * are walked as straight legs, in both directions and at several distances from the middle, and
 * sampled for collisions.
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
  // Points are given as seen by the walker, so on the way back both axes flip: an offset of 0.3 is
  // z 18.8 going and 18.2 returning.
  const way = Math.sign(b - a);
  for (const aside of [-0.55, -0.2, 0, 0.3, 0.55]) {
    let [x, z] = [nodes[a].x, nodes[a].z + way * aside];
    for (const [along, off] of detour(a, b, aside)) {
      const to = { x: nodes[a].x + way * along, z: 18.5 + way * off };
      // Samples each leg at steps of 2 %, since a leg may cut a corner though both its ends are
      // free.
      for (let k = 0; k <= 1; k += 0.02) {
        const [px, pz] = [x + (to.x - x) * k, z + (to.z - z) * k];
        expect(pz).toBeGreaterThan(17.2);
        const hit = colliders.some((c) => px > c.x0 && px < c.x1 && pz > c.z0 && pz < c.z1);
        expect(hit, `${aside}: ${px}, ${pz}`).toBe(false);
      }
      [x, z] = [to.x, to.z];
    }
    // After all detours people must be back at the offset at which they set out.
    expect([x, z]).toEqual([nodes[b].x, expect.closeTo(18.5 + way * aside)]);
  }
});

test('where nothing stands the way is one straight line', () => {
  expect(createDetours(nodes, [])(0, 1, 0.4)).toEqual([[20, 0.4]]);
});
