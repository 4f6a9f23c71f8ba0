// The weapons as the player holds them. Metres; the grip lies along +y, the front looks along -z. The origin is the
// bat's knob end, and about the middle of the other grips.
import {
  Group,
  LatheGeometry,
  type Material,
  MeshBasicMaterial,
  SphereGeometry,
  TorusGeometry,
  Vector2,
  Vector3,
} from 'three';
import { between } from '../../core/chance';
import { add, M, own } from '../../room/models/kit';
import { band, cyl, roundBox } from '../../room/models/shapes';
import { canvasTex } from '../../room/plant/kit';

type Triple = readonly [x: number, y: number, z: number];

/** From the middle of the knob's end to the middle of the barrel's. */
const BAT: readonly (readonly [radius: number, height: number])[] = [
  [0, 0],
  [0.026, 0],
  [0.03, 0.006],
  [0.027, 0.016],
  [0.0135, 0.026],
  [0.0135, 0.29],
  [0.017, 0.38],
  [0.026, 0.5],
  [0.032, 0.62],
  [0.034, 0.76],
  [0.033, 0.815],
  [0.026, 0.834],
  [0, 0.838],
];

/** Each bat has a grain of its own. */
export function batMesh(): Group {
  const bat = new Group();
  const profile = BAT.map(([radius, height]) => new Vector2(radius, height));
  add(bat, new LatheGeometry(profile, 20), own({ map: grain(), roughness: 0.42 }));
  add(bat, cyl(0.0152, 0.0152, 0.22, 20, true), M('#1d1d1f', 0.85), 0, 0.15);
  add(bat, band(0.0322, 0.07, 0.5, 10, 0.0328), M('#2b1a10', 0.5), 0, 0.6, 0, 0, 0, 0, false);
  return bat;
}

const grain = () =>
  canvasTex(64, 256, (g) => {
    g.fillStyle = '#c79c63';
    g.fillRect(0, 0, 64, 256);
    for (let i = 0; i < 40; i++) {
      const x = between(0, 64);
      g.strokeStyle = `rgba(${between(90, 130)}, ${between(55, 80)}, 25, ${between(0.12, 0.3)})`;
      g.lineWidth = between(0.6, 2.2);
      g.beginPath();
      g.moveTo(x, 0);
      g.bezierCurveTo(x + between(-6, 6), 80, x + between(-6, 6), 170, x + between(-4, 4), 256);
      g.stroke();
    }
  });

/** A weapon whose electricity leaves it at two points. */
export interface Electric extends Group {
  userData: { tips: readonly [Vector3, Vector3] };
}

export function stunMesh(): Electric {
  const black = M('#141518', 0.55, 0.1);
  const metal = M('#d4d8de', 0.25, 0.9);
  const gun = new Group();
  block(gun, [0.032, 0.105, 0.042], M('#25272b', 0.95), [0, -0.005, 0.005], 0.12);
  block(gun, [0.04, 0.05, 0.13], black, [0, 0.07, -0.035]);
  block(gun, [0.044, 0.056, 0.02], M('#c9a227', 0.5), [0, 0.07, -0.105]);
  for (const x of [-0.013, 0.013]) rod(gun, 0.003, 0.03, metal, [x, 0.07, -0.128]);
  add(gun, new SphereGeometry(0.004, 10, 8), new MeshBasicMaterial({ color: '#4cff6a' }), 0, 0.097);
  const tips = [new Vector3(-0.013, 0.07, -0.143), new Vector3(0.013, 0.07, -0.143)] as const;
  return Object.assign(gun, { userData: { tips } });
}

export interface Taser extends Electric {
  /** The cartridge is `cart`. */
  userData: Electric['userData'] & { cart: Group['children'][number] };
}

export function taserMesh(): Taser {
  const yellow = M('#e7c22a', 0.45, 0.05);
  const black = M('#17181b', 0.7);
  const gun = new Group();
  block(gun, [0.03, 0.1, 0.045], black, [0, -0.005, 0.01], 0.22);
  block(gun, [0.036, 0.052, 0.15], yellow, [0, 0.07, -0.03]);
  const cart = block(gun, [0.04, 0.056, 0.045], black, [0, 0.07, -0.125]);
  const guard = new TorusGeometry(0.016, 0.004, 8, 14, Math.PI);
  add(gun, guard, black, 0, 0.035, -0.03, 0, Math.PI / 2, Math.PI);
  for (const z of [-0.046, -0.014]) add(gun, cyl(0.004, 0.004, 0.012, 8), black, 0, 0.041, z);
  rod(gun, 0.004, 0.01, new MeshBasicMaterial({ color: '#ff3030' }), [0, 0.045, -0.103]);
  const tips = [new Vector3(-0.01, 0.08, -0.15), new Vector3(0.01, 0.058, -0.15)] as const;
  return Object.assign(gun, { userData: { tips, cart } });
}

/** A part with edges that catch the light. */
function block(gun: Group, [w, h, d]: Triple, material: Material, [x, y, z]: Triple, tilt = 0) {
  return add(gun, roundBox(w, h, d, 0.004, 2), material, x, y, z, tilt);
}

/** A rod that points ahead. */
function rod(gun: Group, radius: number, long: number, material: Material, [x, y, z]: Triple) {
  add(gun, cyl(radius, radius, long, 10), material, x, y, z, Math.PI / 2);
}
