// Pockets, prints, stripes, buttons and other small things on clothes.
import { cross, unit, type Vec } from '../../kit/numbers';
import type { Colour, Patch, Piece, Sheet } from '../sewing/sheet';
import { outline } from '../shape/curve';
import { type Field, frontOf } from '../shape/field';

type Corners = readonly (readonly [x: number, y: number])[];

interface Drawing {
  back?: boolean;
  /** Only where it is drawn, not on the other side too. */
  lopsided?: boolean;
}

/** Within an outline drawn on the front of the body, or on its back. */
export function drawn(corners: Corners, { back = false, lopsided = false }: Drawing = {}): Field {
  const within = outline(corners);
  return (x, y, z) => (z > 0 === back ? 0.05 : within(lopsided ? x : Math.abs(x), y));
}

/** A flat piece of cloth on other cloth. */
export function sewnOn(
  cloth: Sheet,
  corners: Corners,
  options: Drawing & Partial<Sheet> & { lift?: number } = {},
): Sheet {
  const { back = false, lift = 0.005, ...sheet } = options;
  const xs = corners.map(([x]) => x);
  const ys = corners.map(([, y]) => y);
  const room = 0.015;
  const [, , , , z0, z1] = cloth.box;
  return {
    colour: cloth.colour,
    volume: (x, y, z) => cloth.volume(x, y, z) - lift,
    box: [
      options.lopsided ? Math.min(...xs) - room : 0,
      Math.max(...xs) + room,
      Math.min(...ys) - room,
      Math.max(...ys) + room,
      back ? z0 : 0,
      back ? 0 : z1,
    ],
    cell: 0.0055,
    ends: [{ at: drawn(corners, options), hem: lift + 0.002 }],
    worth: 1.2,
    flat: true,
    hang: cloth.hang,
    ...sheet,
  };
}

type Look = Omit<Patch, 'within'>;

/** A stripe around the body, between two heights. */
export const band = (from: number, to: number, look: Look): Patch => ({
  within: (_, y) => Math.max(from - y, y - to),
  ...look,
});

/** Evenly spread stripes: so many, each as wide as its share of the room it has. */
export const stripes = (from: number, to: number, count: number, share: number, look: Look): Patch[] =>
  Array.from({ length: count }, (_, i) => {
    const room = (to - from) / count;
    return band(from + room * i, from + room * (i + share), look);
  });

interface Knob {
  colour: Colour;
  x?: number;
  y: number;
  radius?: number;
}
const SIDES = 5;
const HIGH = 0.004;

/** A low cone on the front of some cloth: button, stud or buckle. Off the middle there are two. */
export function knob(cloth: Sheet, { colour, x = 0, y, radius = 0.009 }: Knob): Piece {
  const at: Vec = [x, y, frontOf(cloth.volume, x, y, cloth.box[5])];
  const out = unit([x * 2, 0.1, 1]);
  const right = unit(cross([0, 1, 0], out));
  const up = cross(out, right);
  const points: number[] = [];
  const corners: number[] = [];
  for (let i = 0; i < SIDES; i++) {
    const angle = (i / SIDES) * Math.PI * 2;
    const [c, s] = [Math.cos(angle) * radius, Math.sin(angle) * radius];
    for (let axis = 0; axis < 3; axis++)
      points.push(at[axis] + right[axis] * c + up[axis] * s - out[axis] * 0.002);
    corners.push(i, (i + 1) % SIDES, SIDES);
  }
  for (let axis = 0; axis < 3; axis++) points.push(at[axis] + out[axis] * HIGH);
  return { colour, points, corners, mirrored: x > 0 };
}

export const buttons = (cloth: Sheet, colour: Colour, ys: readonly number[]): Piece[] =>
  ys.map((y) => knob(cloth, { colour, y }));
