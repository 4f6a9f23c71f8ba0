/*
 * Builds the street fronts once, on a site with nothing but a bare scene, and then checks the
 * places of lamps, trees, doors, passages and cars. It asks the site's ground heights and
 * colliders rather than looking at geometry. All tests share that one site, so the containers come
 * only in the last test, once the counts above it are taken.
 */
import { InstancedMesh, Matrix4, Mesh, type MeshBasicMaterial, type Object3D, Scene, Vector3 } from 'three';
import { beforeAll, expect, test } from 'vitest';
import { CURB } from './frame';
import { createFrontages } from './frontages';
import { groundL } from './ground';
import { createKit } from './kit';
import { ROADS, TSTOPS } from './layout';
import { createSite } from './site';
import { car } from './streets/parkedcars';
import { loadTamrel } from './streets/props';

const site = createSite({ scene: new Scene() } as never);
// The promise is handed back to the test runner, which holds the tests until it resolves; building
// pauses between rows, so the site is half empty before that.
beforeAll(() => createFrontages(site, createKit(site), (...slot) => car(site, ...slot)));

const PLAYER = 0.26;
/**
 * Counts the colliders that cover a point once each is grown by r on all four sides. One from x 1
 * to 2 with r 0.26 covers 0.74 to 2.26, edges excluded.
 */
const obstacles = (x: number, z: number, r = 0) =>
  site.colliders.filter((c) => x > c.x0 - r && x < c.x1 + r && z > c.z0 - r && z < c.z1 + r).length;
const blocked = (x: number, z: number, r = 0) => obstacles(x, z, r) > 0;

test('a few meshes hold everything', () => {
  // Parked cars are left out by identity, so the limit below holds for the houses, lamps, trees
  // and the like.
  const cars = new Set<Object3D>(site.carSlots.map(({ g }) => g));
  const others = site.world.children.filter((o) => !cars.has(o));
  expect(others.every((o) => o instanceof Mesh)).toBe(true);
  expect(others.length).toBeLessThanOrEqual(15);
  expect(site.cityWin).toHaveLength(2);
});

test('lamps light streets and water from the pavements, and stand in nobody’s way', () => {
  const lamps = site.streetBulbs.find((o) => o instanceof InstancedMesh);
  expect(lamps?.count).toBe(48);
  const place = new Matrix4();
  for (let i = 0; i < 48; i++) {
    lamps?.getMatrixAt(i, place);
    const foot = new Vector3().setFromMatrixPosition(place);
    // The point lies 0.9 along the lamp's own z axis, so it turns with the instance and shows
    // which way the lamp reaches, not just where it stands.
    const head = new Vector3(0, 0, 0.9).applyMatrix4(place);
    const at = `${foot.x}, ${foot.z}`;
    expect(groundL(foot.x, foot.z), at).toBe(CURB);
    const overRoad = ROADS.some((r) => head.x > r.x0 && head.x < r.x1 && head.z > r.z0 && head.z < r.z1);
    expect(overRoad || (head.x > 39.6 && head.x < 47.9), at).toBe(true);
    expect(Math.abs(foot.x) < 3 && foot.z > 8 && foot.z < 11, at).toBe(false);
    for (const stop of TSTOPS) {
      // Being clear of a stop along one axis is enough; the stop's side decides which pavement, z
      // 18.5 or 9.5, is compared.
      const far = Math.abs(foot.x - stop.x) > 3 || Math.abs(foot.z - (stop.side ? 18.5 : 9.5)) > 2;
      expect(far, at).toBe(true);
    }
    // The one obstacle is the lamp's own. None would let people walk through it, and two would
    // mean that it stands in something else.
    expect(obstacles(foot.x, foot.z, 0.1), at).toBe(1);
  }
});

test('the ground below the lamps is bright while their bulbs are', () => {
  const pools = site.world.children.filter((o) => o instanceof InstancedMesh && o.userData.noCollide);
  const bulbs = site.streetBulbs.find((o) => o instanceof InstancedMesh) as InstancedMesh<
    never,
    MeshBasicMaterial
  >;
  const drawn = (color: string, strength: number) => {
    bulbs.material.color.set(color).multiplyScalar(strength);
    let count = 0;
    for (const pool of pools as InstancedMesh[]) {
      // Nothing is rendered here, so the hook that sets the count of a pool is called by hand, and
      // without arguments.
      pool.onBeforeRender(...([] as unknown as Parameters<InstancedMesh['onBeforeRender']>));
      count += pool.count;
    }
    return count;
  };
  expect(drawn('#555', 1)).toBe(0);
  expect(drawn('#ffd38a', 4)).toBe(48);
});

test('trees stand on pavements, away from lamps, doors and houses', () => {
  expect(site.TREES).toHaveLength(30);
  expect(site.TREES.slice(0, 4).map(({ x, z, k }) => [x, z, k])).toEqual([
    [-38, 10.5, 0],
    [-32, 17.5, 1],
    [-26, 10.5, 2],
    [-20, 17.5, 1],
  ]);
  for (const { x, z, y } of site.TREES) {
    // On the very line between two walks the ground counts as neither.
    expect(groundL(x, z + 0.01), `${x}, ${z}`).toBe(y);
    // Only the tree's own collider may lie within 0.6 of its trunk.
    expect(obstacles(x, z, 0.6), `${x}, ${z}`).toBe(1);
  }
});

test('street doors open onto a pavement, from inside a house', () => {
  expect(site.HOUSE_DOORS.length).toBeGreaterThan(60);
  for (const { x, z, in: inside, stoop } of site.HOUSE_DOORS) {
    const at = `${x.toFixed(1)}, ${z.toFixed(1)}`;
    // One lies behind the stairs to the metro, which come up before it.
    if (at !== '11.6, 19.3') expect(groundL(x, z), at).toBe(CURB);
    if (!stoop) expect(blocked(x, z), at).toBe(false);
    // The inner point has to lie in a collider, which shows that the door belongs to a house and
    // faces away from it.
    expect(blocked(...inside), at).toBe(true);
  }
});

test('the passages under the houses are open, and lead nowhere but to the footbridge', () => {
  for (const [x0, x1] of [
    [26, 39],
    [48.5, 58],
  ]) {
    // With the player's margin on both sides, a passage passes only if it is at least 0.52 wide
    // around z -22.
    for (let x = x0; x < x1; x += 0.1) expect(blocked(x, -22, PLAYER), `${x}`).toBe(false);
  }
  expect(blocked(61.8, -22, PLAYER)).toBe(true);
  // Nor does the gap between the far bank's rows.
  for (let z = 8; z < 11; z += 0.1) expect(blocked(59.2, z, PLAYER)).toBe(true);
});

test('cars are parked at the kerbs of the loop', () => {
  expect(site.carSlots).toHaveLength(11);
  expect(site.carSlots[2]).toMatchObject({ x: -15, z: -42.05, kind: 'suv', ry: undefined });
  expect(site.carSlots[7]).toMatchObject({ x: 24.05, z: -12, kind: 'normalcar1', ry: Math.PI });
  for (const { x, z } of site.carSlots) {
    expect(groundL(x, z)).toBe(0);
    // A second obstacle within 0.5 of the middle would be a neighbour, a lamp or a house that the
    // car stands in.
    expect(obstacles(x, z, 0.5), `${x}, ${z}`).toBe(1);
  }
});

test('containers stand in front of no door', async () => {
  // Repeats the check of the doors' outer side with the containers in place; doors with a stoop
  // are exempt here too.
  await loadTamrel(site, []);
  for (const { x, z } of site.HOUSE_DOORS.filter(({ stoop }) => !stoop)) {
    expect(blocked(x, z), `${x.toFixed(1)}, ${z.toFixed(1)}`).toBe(false);
  }
});
