// The canal east of the quarter: its water between brick quays, two bridges, and the arches into which it runs on at
// both ends of the city.
import { Mesh, PlaneGeometry } from 'three';
import { cyl } from '../room/models/shapes';
import { bevelled, Works } from './building/works';
import { banksOf, darkness, ENDS, ends, roadBridge } from './canal/masonry';
import { planters } from './canal/planters';
import { fill } from './canal/water';
import { masonry } from './houses/masonry';
import type { Kit } from './kit';
import { BRIDGES, KX0, KX1 } from './layout';
import type { Site } from './site';
import { TUN } from './streets/tunnels';
import type { LeafSeason } from './trees/seasons';

/** The canal's ends, middle and water level. */
export const CANAL = { z0: -53, z1: 63, x: (KX0 + KX1) / 2, w: KX1 - KX0, water: -1.1 } as const;
const { road: ROAD, foot: FOOT } = BRIDGES;

const IRON = { color: '#1e2022', metalness: 0.6, roughness: 0.45 };
/**
 * The gaps in z, -23.4 to -20.6 and 7.9 to 20.1, are where the footbridge and the road bridge meet
 * the banks; `block` leaves nearly the same gaps for walkers.
 */
const RAILS = { z: [[-52, -23.4], [-20.6, 7.9], [20.1, 62]], x: [39.4, 48.1] } as const; // biome-ignore format: runs

export function createCanal(site: Site, kit: Kit, leaves?: LeafSeason) {
  const long = CANAL.z1 - CANAL.z0;
  const shape = new PlaneGeometry(CANAL.w, long).rotateX(-Math.PI / 2);
  // The place is baked into the vertices, so the mesh keeps its identity matrix and can do without
  // matrix updates.
  const water = new Mesh(shape.translate(CANAL.x, CANAL.water, (CANAL.z0 + CANAL.z1) / 2));
  fill(water, site, { banks: true, leaves, color: '#203a3e', roughness: 0.32, metalness: 0.2 });
  water.receiveShadow = true;
  water.matrixAutoUpdate = false;

  const walls = masonry(kit);
  // The quay walls run from the first range's start to the last one's end, under the road bridge
  // as well; the coping stops between the two ranges.
  banksOf(walls, [CANAL.z0, ROAD[0]], [ROAD[1], CANAL.z1]);
  roadBridge(walls);
  ends(walls);
  walls.B.build(site.world);

  const rails = new Works();
  for (const x of RAILS.x) for (const [from, to] of RAILS.z) railing(rails, x, from, x, to);
  for (const z of [-23.2, -20.8]) railing(rails, 39.5, z, 48, z);
  footbridge(rails);
  // `done` makes meshes of what has been collected, so railings and footbridge have to be added
  // before it.
  site.world.add(water, rails.done());
  planters(site);

  for (const end of ['south', 'north'] as const) {
    const arch = new Mesh(darkness(end), TUN());
    arch.matrixAutoUpdate = false;
    site.world.add(arch);
  }
  block(site);
}

/** Two rails on posts every 2 m, along one of the axes. */
function railing(works: Works, x0: number, z0: number, x1: number, z1: number) {
  const long = Math.hypot(x1 - x0, z1 - z0);
  const alongX = x1 !== x0;
  const rail = (size: number, y: number) =>
    works.box(
      alongX ? long : size,
      size,
      alongX ? size : long,
      (x0 + x1) / 2,
      y,
      (z0 + z1) / 2,
      IRON,
      size / 4,
    );
  rail(0.06, 1);
  rail(0.04, 0.5);
  const post = cyl(0.027, 0.027, 1, 8);
  // Counted from the start: on the footbridge's 8.5 m, posts stand at 0, 2, 4, 6 and 8, and the
  // last half metre of rail goes on without one.
  for (let s = 0; s <= long; s += 2) {
    const x = x0 + ((x1 - x0) * s) / long;
    const z = z0 + ((z1 - z0) * s) / long;
    works.add(post, IRON, x, 0.62, z);
  }
}

/** Steel planks between two girders, level with the pavements. */
function footbridge(works: Works) {
  const [z0, z1] = FOOT;
  const [from, long, plank] = [CANAL.x - 4.25, 8.5, 0.25];
  const middle = (z0 + z1) / 2;
  // The heights depend on each other: girders reach from -0.13 to 0.12, the dark sheet between
  // them from 0.02 to 0.08, and the planks lie on it up to 0.12, flush with the girders.
  for (const z of [z0 + 0.06, z1 - 0.06]) works.box(long, 0.25, 0.12, CANAL.x, -0.13, z, IRON, 0.01);
  works.box(long, 0.06, z1 - z0 - 0.24, CANAL.x, 0.02, middle, { ...IRON, color: '#141516' });
  // 8.5 m at a pitch of 0.25 make 34 planks, the first centred at 0.125. Each is 12 mm narrower
  // than the pitch, which leaves the joints.
  for (let s = plank / 2; s < long; s += plank)
    works.add(bevelled(plank - 0.012, 0.04, z1 - z0 - 0.24, 0.006), PLANK, from + s, 0.1, middle);
}
const PLANK = { color: '#3a3e41', metalness: 0.6, roughness: 0.5 };

/** Keeps walkers off the water and on the bridges. */
function block({ colliders }: Site) {
  // These reach 5 cm past the lines of the railings on both banks, and in z beyond the canal's
  // ends, so that no gap is left there.
  for (const [z0, z1] of [[-60, -23.3], [-20.7, 7.95], [20.05, 70]]) // biome-ignore format: runs
    colliders.push({ x0: 39.35, x1: 48.15, z0, z1 });
  for (const z of ROAD) colliders.push({ x0: KX0, x1: KX1, z0: z - 0.3, z1: z + 0.3 });
  // 0.6 is half the walls' thickness. The south wall is closed over its full width, its dark
  // passages included.
  for (const { z, x0, x1 } of Object.values(ENDS)) colliders.push({ x0, x1, z0: z - 0.6, z1: z + 0.6 });
}
