// The yard behind the shop: lawn and cobbles among the backs of the houses, a playground, and the containers into which
// the shop's rubbish goes.
import { Mesh, MeshBasicMaterial, SphereGeometry } from 'three';
import { drum } from '../room/models/shapes';
import { bevelled, Works } from './building/works';
import type { Kit } from './kit';
import { YARD } from './layout';
import { bench } from './park/bench';
import { brukM, cobbles, grassMat, lawn } from './park/lawns';
import { createPlayground } from './park/playground';
import type { Site } from './site';
import { placeTree } from './trees/slots';

/** Where the player stands to use a container, and what its plate says. */
export interface Dumpster {
  x: number;
  z: number;
  kind: 'ODPADY' | 'PAPIER';
}
export const DUMPSTERS: readonly Dumpster[] = [
  { x: -1.25, z: -11.58, kind: 'ODPADY' },
  { x: -2.75, z: -11.58, kind: 'PAPIER' },
];

/** The shop's back wall, and the door in it. */
const WALL = -10.45;
const DOOR = 2.45;

const BENCHES = [[-5.5, -21.8, 0], [5.5, -21.8, 0], [-1.4, -17, -Math.PI / 2]] as const; // biome-ignore format: points
const TREES = [
  { x: -7.4, z: -22, k: 0, s: 0.75 },
  { x: 6, z: -18, k: 2, s: 0.8 },
  { x: 0, z: -21, k: 1, s: 0.7 },
  { x: 0.6, z: -14.6, k: 3, s: 0.9 },
  { x: 7.6, z: -14.4, k: 3, s: 0.8 },
];

/** The light in the city depends on the trees: they come before the yard. */
export function plantYard(site: Site) {
  for (const slot of TREES) placeTree(site, { ...slot, y: 0, mr: 2.4 });
}

export function createYard(site: Site, kit: Kit) {
  const { world } = site;
  const { x0, x1, z0, z1 } = YARD;
  const paving = cobbles()
    .grid(x0, x1, z0, WALL, 0, 2)
    .grid(x0, -6.2, WALL, z1, 0, 2)
    .grid(6.2, x1, WALL, z1, 0, 2);
  paving.grid(DOOR - 1, DOOR + 1, -14.5, -10.5, 0.045, 1);
  const grass = lawn().grid(-8, 8, -22.95, -11.45, 0.025, 2);
  world.add(paving.mesh(brukM(kit)), grass.mesh(grassMat(93)));

  const works = new Works();
  for (const [x, z, ry] of BENCHES) bench(site, works, x, z, ry, site.YSEATS, 'yard');
  createPlayground(site, kit, works);
  for (const place of DUMPSTERS) container(site, kit, works, place);
  doorLamp(site, works);
  world.add(works.done(true));

  kit.spray('g-zaba', 1.45, -5.25, 1.9, -10.49, Math.PI);
}

/** A globe below an iron hood, on an arm over the shop's back door. */
function doorLamp({ world, parkBulbs }: Site, works: Works) {
  const z = WALL - 0.16;
  works.box(0.04, 0.04, 0.16, DOOR, 2.74, WALL - 0.08, BLACK);
  works.add(drum(0.05, 0.15, 0.07, 0.004), BLACK, DOOR, 2.73, z);
  const bulb = new Mesh(new SphereGeometry(0.09, 14, 10), new MeshBasicMaterial({ color: '#555' }));
  bulb.position.set(DOOR, 2.65, z);
  parkBulbs.push(bulb);
  world.add(bulb);
}

const COLORS = { ODPADY: '#2f3b35', PAPIER: '#2a4f8f' };
const BLACK = { color: '#141414', roughness: 0.8 };

function container({ colliders }: Site, { label }: Kit, works: Works, { x, kind }: Dumpster) {
  const z = -10.98;
  const paint = { color: COLORS[kind], roughness: 0.55, metalness: 0.15 };
  works.box(1.32, 1.1, 1.05, x, 0.18, z, paint, 0.035);
  // Ribs below the plate, a rim and bars to push it by
  for (const at of [-0.48, -0.16, 0.16, 0.48])
    works.box(0.07, 0.52, 0.02, x + at, 0.27, z - 0.525, paint, 0.008);
  works.box(1.38, 0.06, 1.09, x, 1.2, z, paint, 0.015);
  for (const side of [-1, 1]) works.box(0.05, 0.05, 0.7, x + side * 0.69, 1.0, z, BLACK, 0.015);
  works.add(bevelled(1.38, 0.08, 1.12, 0.03), { ...paint, roughness: 0.5 }, x, 1.32, z, 0.04);
  for (const sx of [-0.5, 0.5]) {
    for (const sz of [-0.38, 0.38]) {
      works.add(drum(0.09, 0.09, 0.06, 0.012, 18).rotateZ(Math.PI / 2), BLACK, x + sx, 0.09, z + sz);
      works.box(0.1, 0.08, 0.08, x + sx, 0.14, z + sz, BLACK);
    }
  }
  label(kind, 1, 0.18, x, 0.95, -11.515, Math.PI, {
    bg: '#f1efe8',
    fg: '#1d1d1d',
    font: 'bold 26px sans-serif',
  });
  colliders.push({ x0: x - 0.7, x1: x + 0.7, z0: -11.54, z1: -10.42, y1: 1.4 });
}
