// The park across the main street: a fountain among lawns, behind an iron fence with an open gate.
import { Matrix4, Mesh, MeshBasicMaterial, SphereGeometry } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { cyl, drum, lathe } from '../room/models/shapes';
import { Works } from './building/works';
import { BRICK_M } from './facade/batch';
import { CURB } from './frame';
import { masonry } from './houses/masonry';
import type { Kit } from './kit';
import { PARK } from './layout';
import { bench } from './park/bench';
import { createFountain } from './park/fountain';
import { brukM, cobbles, grassMat, lawn } from './park/lawns';
import type { Site } from './site';
import { placeTree } from './trees/slots';

const { gx, cz, x0, x1, z0, z1 } = PARK;
const IRON = { color: '#1f2320', roughness: 0.5, metalness: 0.5 };
const BIN = { color: '#2f3d33', roughness: 0.6 };
/**
 * Radius of the paved circle around the fountain.
 */
const PLAZA = 4.2;
/**
 * Half the width of the path. The gateposts in `fence` stand at -33.1 and -30.9 as plain numbers,
 * so a wider gate needs both changed.
 */
const GATE = 1.1;

/**
 * x, z and heading. Order matters: `bench` numbers seats by the length of the list, so the first
 * bench gets `park0` and `park1`, the second `park2` and `park3`.
 */
const BENCHES = [
  [-35.8, 27.4, Math.PI / 2],
  [-28.2, 27.4, -Math.PI / 2],
  [-32, 31.2, Math.PI],
  [-37.25, 31.4, Math.PI / 2],
  [-26.75, 31.4, -Math.PI / 2],
] as const;
const LAMPS = [[-35.2, 33], [-28.8, 33], [-33.8, 21]] as const; // biome-ignore format: points
const TREES = [
  { x: -35.6, z: 22.6, k: 0, s: 0.85 },
  { x: -28.4, z: 22.8, k: 1, s: 0.8 },
  { x: -36, z: 30, k: 2, s: 0.9 },
  { x: -28, z: 30, k: 0, s: 0.9 },
];

/** The light in the city depends on the trees: they come before the park. */
export function plantPark(site: Site) {
  for (const slot of TREES) placeTree(site, { ...slot, y: CURB, mr: 1.9 }, 0.25);
}

/**
 * Fountain and back wall both put their masonry into `walls`, so `build` comes after the two of
 * them; `works` likewise gathers fence, benches, lamps and bin before `done` turns them into one
 * object for the world.
 */
export function createPark(site: Site, kit: Kit) {
  const { colliders, world } = site;
  ground(site, kit);
  const walls = masonry(kit);
  createFountain(site, walls);
  backWall(walls, site, kit);
  walls.B.build(world);

  const works = new Works();
  fence(works, site);
  for (const [x, z, ry] of BENCHES) bench(site, works, x, z, ry);
  lamps(works, site);
  litterBin(works);
  // Keeps walkers off the litter bin, whose place is written again in `litterBin`: -30.2 and 21,
  // 0.2 to each side. Move both together.
  colliders.push({ x0: -30.4, x1: -30, z0: 20.8, z1: 21.2, y1: CURB + 0.7 });
  world.add(works.done(true));
}

/** Lawn, and what is paved of it: the plaza, the way to it from the gate, and one behind it. */
function ground({ world }: Site, kit: Kit) {
  // The lawn also runs beneath the paving, which lies 9 mm higher so that the two surfaces don't
  // flicker through each other.
  const grass = lawn().grid(x0, x1, z0, z1, CURB + 0.005, 2);
  const paving = cobbles();
  const y = CURB + 0.014;
  const step = (2 * Math.PI) / 36;
  const point = (r: number, a: number) => [gx + r * Math.cos(a), cz + r * Math.sin(a)] as const;
  for (let i = 0; i < 36; i++) {
    const [a, b] = [i * step, (i + 1) * step];
    // The rings begin at radius 2, not at the middle: the basin's foot reaches 2.52 and hides the
    // hole.
    for (const [inner, outer] of [[2, 3.1], [3.1, PLAZA]]) // biome-ignore format: rings
      paving.flat([point(inner, a), point(outer, a), point(outer, b), point(inner, b)], y);
  }
  /** Half the plaza's depth at so many metres beside its middle. */
  const reach = (x: number) => Math.sqrt(Math.max(0, PLAZA ** 2 - x ** 2));
  // From the gate to the plaza's round edge. `t` is 0 at the fence side and 1 at the circle, so
  // the far ends follow the curve: `reach` is 4.2 in the middle and about 4.05 at 1.1 beside it.
  strips(-GATE, GATE, (a, b) => {
    for (const [from, to] of [
      [0, 0.5],
      [0.5, 1],
    ]) {
      // biome-ignore format: halves
      const at = (x: number, t: number) => [gx + x, z0 + t * (cz - reach(x) - z0)] as const;
      paving.flat([at(a, from), at(b, from), at(b, to), at(a, to)], y);
    }
  });
  // Starts at the circle or at z 31, whichever is farther back. With the middle at z 27.4 that is
  // 31.6 behind the fountain; beyond 4.2 to the side `reach` is 0 and 31 holds.
  strips(-5.5, 5.5, (a, b) => {
    const from = (x: number) => [gx + x, Math.max(31, cz + reach(x))] as const;
    paving.flat([from(a), from(b), [gx + b, 33], [gx + a, 33]], y);
  });
  const stones = brukM(kit);
  world.add(grass.mesh(grassMat(91)), paving.mesh(stones));
}

/**
 * Cuts the span into equal strips of about 0.55: 2.2 gives 4, 11 gives 20. Neighbours compute
 * their shared edge alike, so no gap opens; a span under 0.275 rounds to no strips.
 */
function strips(from: number, to: number, each: (a: number, b: number) => void) {
  const n = Math.round((to - from) / 0.55);
  for (let i = 0; i < n; i++) each(from + ((to - from) * i) / n, from + ((to - from) * (i + 1)) / n);
}

/** Two runs of pickets and the open gateway between their posts. */
function fence(works: Works, { colliders }: Site) {
  // Pickets are centred at 0.595 and end at 1.07, where the tips begin; those end at 1.15, the
  // height of the collider.
  const picket = cyl(0.0125, 0.0125, 0.95, 6, true);
  const tip = cyl(0.001, 0.022, 0.08, 6, true);
  for (const [from, to] of [
    [x0, -33.1],
    [-30.9, x1],
  ]) {
    // biome-ignore format: runs
    const [long, middle] = [to - from, (from + to) / 2];
    for (const y of [0.15, 0.95]) works.box(long, 0.05, 0.05, middle, y, 20.05, IRON, 0.01);
    for (let x = from + 0.06; x < to; x += 0.16) {
      works.add(picket, IRON, x, 0.595, 20.05);
      works.add(tip, IRON, x, 1.11, 20.05);
    }
    colliders.push({ x0: from, x1: to, z0: 19.95, z1: 20.15, y1: 1.15 });
  }
  for (const x of [-33.1, -30.9]) {
    works.box(0.14, 1.25, 0.14, x, 0, 20.05, IRON, 0.015);
    works.box(0.18, 0.04, 0.18, x, 1.25, 20.05, IRON, 0.01);
    works.add(new SphereGeometry(0.07, 14, 10), IRON, x, 1.35, 20.05);
    // The height is the top of the ball, 1.35 + 0.07.
    colliders.push({ x0: x - 0.07, x1: x + 0.07, z0: 19.98, z1: 20.12, y1: 1.42 });
  }
}

function backWall({ B, M }: ReturnType<typeof masonry>, { colliders }: Site, kit: Kit) {
  const z = 34.2;
  // Until `pop`, boxes are placed relative to the middle of the back wall, which is why the side
  // walls subtract `z`: (30.9 + 34.4) / 2 - 34.2 = -1.55. Colliders know nothing of this matrix
  // and take world coordinates.
  B.push(new Matrix4().makeTranslation(gx, 0, z));
  B.box(M.brick.czerwona, 12.6, 3, 0.4, 0, 0, 0);
  B.box(M.stone, 12.7, 0.1, 0.52, 0, 3, 0);
  // The houses at its sides do not reach so far back.
  const [from, to] = [30.9, z + 0.2];
  for (const side of [-1, 1]) {
    // With half its thickness of 0.15 the side wall ends at 6.3, flush with the end of the back
    // wall.
    const x = side * 6.15;
    B.box(M.brick.czerwona, 0.3, 3, to - from, x, 0, (from + to) / 2 - z);
    B.box(M.stone, 0.42, 0.1, to - from, x, 3, (from + to) / 2 - z);
    colliders.push({ x0: gx + x - 0.15, x1: gx + x + 0.15, z0: from, z1: to });
  }
  B.pop();
  colliders.push({ x0: gx - 6.3, x1: gx + 6.3, z0: z - 0.2, z1: z + 0.2 });
  // The picture hangs 3 cm before the wall's front at z 34, turned round to face the park.
  const { geometry, material } = kit.spray('g-420', 5, gx, 1.6, 33.97, Math.PI);
  const { width, height } = geometry.parameters;
  // Repeats the relief by the picture's size in metres, so its bricks keep their size however
  // large the picture is.
  material.normalMap?.repeat.set(width / BRICK_M, height / BRICK_M);
}

function lamps(works: Works, site: Site) {
  const bulbs = LAMPS.map(([x, z]) => {
    works.add(
      lathe([[0.13, 0], [0.13, 0.06], [0.07, 0.14], [0.06, 0.5], [0.045, 3.2]], 14, 0.01), // biome-ignore format: points
      IRON,
      x,
      CURB,
      z,
    );
    works.add(drum(0.16, 0.08, 0.28, 0.01, 16), IRON, x, 3.42, z);
    works.add(cyl(0.02, 0.17, 0.09, 16), IRON, x, 3.6, z);
    site.colliders.push({ x0: x - 0.08, x1: x + 0.08, z0: z - 0.08, z1: z + 0.08 });
    return new SphereGeometry(0.13, 14, 10).translate(x, 3.24, z);
  });
  // The time of day recolours them all at once.
  const mesh = new Mesh(mergeGeometries(bulbs), new MeshBasicMaterial({ color: '#555' }));
  // The bulbs' places are already in their merged geometry, so the mesh stays at the origin.
  mesh.matrixAutoUpdate = false;
  site.parkBulbs.push(mesh);
  site.world.add(mesh);
}

/**
 * The outline climbs the outside, crosses the rim at 0.7 and goes down inside to a floor at 0.3,
 * which leaves the bin open at the top.
 */
function litterBin(works: Works) {
  const [x, z] = [-30.2, 21];
  works.add(
    lathe([[0.18, 0], [0.2, 0.02], [0.22, 0.66], [0.24, 0.68], [0.24, 0.7], [0.2, 0.7], [0.18, 0.3], [0, 0.3]], 22, 0.005), // biome-ignore format: points
    BIN,
    x,
    CURB,
    z,
  );
  // The hoops are slightly wider than the body, about 0.216 at the upper one, so they stand out
  // from it.
  for (const y of [0.14, 0.52]) works.add(cyl(0.224, 0.222, 0.03, 22, true), IRON, x, CURB + y, z);
}
