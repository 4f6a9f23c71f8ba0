// The hall's light. How many lights there are is settled here once; expansion and time of day only dim and move them.
import { type Group, Mesh, PointLight, SphereGeometry } from 'three';
import { lazy } from '../../room/lazy';
import { drum, lathe } from '../../room/models/shapes';
import { BAYS, type BayKey } from '../building/bays';
import { BRASS, GLOW, H, Works } from '../building/works';
import type { Site } from '../site';

const SHADE = { color: '#1d1c1a', roughness: 0.4 };
const CORD = { color: '#2a2622', roughness: 0.9 };
const R = 0.2;
const RIM = H - 0.78;

/** Over the counter, the first table and near the front. */
const OWN = [
  [1.7, 1.0],
  [-1.3, 5.3],
  [1.0, 6.6],
] as const;
const BAY_Z = [2.6, 5.8];
const MAIN = { y: 2.8, z: 3.5 };

/** Lamps over a part that the shop may win: they hang there as long as it is the shop's. */
export type BayLamps = Record<BayKey, { g: Group; bulbs: Mesh[]; x: number }>;

/** Half a pendant's width, with some air around it. */
export const LAMP_ROOM = R + 0.03;
/** Pulled up so far, a pendant is gone behind the ceiling. */
const DRAWN_UP = H - RIM + 0.03;

/** Lets the lamps of a part down on their cords: 0 leaves them behind the ceiling, at 1 they hang as they should. */
export function letDown({ g }: BayLamps[BayKey], share: number) {
  g.position.y = DRAWN_UP * (1 - share);
}

/** The lamps that are always there join the hall's other fittings. */
export function createLamps(site: Site, fittings: Works, inner: Group) {
  const lights = (color: string, intensity: number, range: number, decay: number, at: readonly number[]) => {
    const light = new PointLight(color, intensity, range, decay);
    light.position.fromArray(at);
    site.world.add(light);
    return light;
  };
  for (const [x, z] of OWN) {
    pendant(fittings, x, z);
    lights('#ffc27a', 2.2, 5.5, 1.8, [x, H - 1.05, z]);
  }
  globe(fittings);

  const bayLamps = {} as BayLamps;
  for (const { k, x0, x1 } of BAYS) {
    const works = new Works();
    const x = (x0 + x1) / 2;
    for (const z of BAY_Z) pendant(works, x, z);
    const g = works.done();
    g.visible = false;
    inner.add(g);
    const bulbs = g.children.filter((o): o is Mesh => o instanceof Mesh && o.material === GLOW.on);
    bayLamps[k] = { g, bulbs, x };
  }

  const fill = () => lights('#ffcf8f', 0, 7, 1.6, [0, H - 1, 4]);
  const fillL = { L: fill(), R: fill() };
  site.shopLight = lights('#ffd9a0', 9, 11, 1.6, [0, MAIN.y, MAIN.z]);
  return { bayLamps, fillL };
}

/** The main lamp: opal glass under the ceiling. */
function globe(works: Works) {
  works.add(drum(0.07, 0.06, 0.03, 0.004, 20), BRASS, 0, H - 0.025, MAIN.z);
  works.add(drum(0.01, 0.01, 0.2, 0, 10), BRASS, 0, H - 0.13, MAIN.z);
  works.add(drum(0.06, 0.075, 0.04, 0.005, 20), BRASS, 0, MAIN.y + 0.155, MAIN.z);
  const glass = lathe(
    [
      [0, -0.13],
      [0.1, -0.115],
      [0.17, -0.05],
      [0.185, 0.02],
      [0.15, 0.09],
      [0.07, 0.14],
    ],
    32,
    0,
  );
  works.shine(glass, '#ffe6bd', 1.5, 0, MAIN.y, MAIN.z);
}

/** Parts of a pendant with their height; all pendants are alike, so each is shaped once. */
const parts = lazy({
  rose: () => drum(0.05, 0.05, 0.025, 0.004, 20),
  cord: () => drum(0.004, 0.004, 0.56, 0, 6),
  socket: () => drum(0.022, 0.028, 0.06, 0.004, 16),
  dome: () => {
    const dome = Array.from({ length: 11 }, (_, i): [number, number] => {
      const a = (i / 10) * (Math.PI / 2);
      return [R * Math.cos(a), R * Math.sin(a)];
    });
    return lathe([[R - 0.004, -0.006], [R + 0.003, -0.006], ...dome], 28, 0);
  },
  // Turned inside out.
  lining: () => new SphereGeometry(R - 0.012, 28, 8, 0, 2 * Math.PI, 0, Math.PI / 2).scale(-1, 1, 1),
  bulb: () => new SphereGeometry(0.055, 16, 10),
});

/** A lamp on its cord from the ceiling. */
function pendant(works: Works, x: number, z: number) {
  works.add(parts.rose, BRASS, x, H - 0.022, z);
  works.add(parts.cord, CORD, x, H - 0.29, z);
  works.add(parts.socket, BRASS, x, RIM + R + 0.02, z);
  works.add(parts.dome, SHADE, x, RIM, z);
  works.shine(parts.lining, '#e3a04e', 1.1, x, RIM, z);
  works.shine(parts.bulb, '#ffe2a8', 5, x, H - 0.8, z);
}
