// One large leaf with its trouble on it.
import { DOMMatrix, Path2D } from '@napi-rs/canvas';
import { type Dice, dice } from '../kit/random';
import { ellipse, smooth } from '../pictures/kit/curve';
import { finger } from '../pictures/kit/leaf';
import { blade } from './plant';
import { INK, mix, type Pen } from './plate';
import { line, paint } from './things';

/** A place on the leaf: finger −3 to 3, and how far along and across it, in parts of its length. */
export type OnLeaf = (finger: number, along: number, across?: number) => [x: number, y: number];

/**
 * Radians from the upright middle finger, looked up by the finger's number without its sign.
 * Angles and lengths repeat the first four entries of plant.ts, from which blade(7) makes the
 * outline; if one copy changes alone, veins and marks slide off the leaf.
 */
const ANGLES = [0, 0.6, 1.16, 1.75];
const LENGTHS = [1, 0.87, 0.64, 0.38];

export interface Sick {
  colour?: string;
  /** Of the ends of its fingers, and how much of them has it. */
  tips?: [colour: string, share: number];
  /** Of what lies between the veins. */
  between?: string;
  /** Fingers folded up along the middle. */
  folded?: boolean;
  mark?: (pen: Pen, at: OnLeaf, roll: Dice) => void;
  /** The mark stays within the leaf's edge. */
  within?: boolean;
}

/**
 * The joint of the fingers on the 640 by 400 sheet, and below it the length of the middle finger
 * in pixels: its tip lies at y = 275 − 222 = 53. Plates that shrink the leaf reckon with this
 * joint.
 */
const X = 320;
const Y = 275;
const SIZE = 222;

/**
 * Builds the outline first, lays stalk, fill, discoloured parts, veins and mark over one another,
 * and strokes the outline last. Without options it is a healthy leaf.
 */
export function sickLeaf(pen: Pen, { colour = INK.leaf, tips, between, folded, mark, within }: Sick = {}) {
  const shape = new Path2D();
  // Folded fingers are narrower and set 6% further apart. The middle one has no mirror image, so
  // side takes a single value for i = 0.
  if (folded)
    for (let i = 3; i >= 0; i--)
      for (const side of i ? [-1, 1] : [1])
        shape.addPath(
          finger(LENGTHS[i], 0.062, 0, side * ANGLES[i] * 1.06),
          new DOMMatrix([SIZE, 0, 0, SIZE, X, Y]),
        );
  else shape.addPath(blade(7), new DOMMatrix([SIZE, 0, 0, SIZE, X, Y]));
  // The angle runs clockwise from upright, and a positive across lies to the right of the finger.
  // at(0, 0.5) is (320, 164); at(1, 1) is 193 pixels out at 0.6 radians, about (429, 116).
  const at: OnLeaf = (i, along, across = 0) => {
    const a = ANGLES[Math.abs(i)] * Math.sign(i);
    const l = LENGTHS[Math.abs(i)] * SIZE;
    return [
      X + l * (along * Math.sin(a) + across * Math.cos(a)),
      Y - l * (along * Math.cos(a) - across * Math.sin(a)),
    ];
  };

  line(
    pen,
    [
      [X, Y],
      [X + 5, Y + 45],
      [X + 16, Y + 92],
    ],
    INK.line,
    10,
  );
  // Narrower than the ink below it, so 1.75 pixels of line show on either side.
  line(
    pen,
    [
      [X, Y],
      [X + 5, Y + 45],
      [X + 16, Y + 92],
    ],
    mix(colour, INK.young, 0.5),
    6.5,
  );
  paint(pen, shape, colour, 0);
  pen.save();
  // Patches and burnt ends reach past the edge and are cut to the leaf; the restore lifts this
  // before the veins.
  pen.clip(shape);
  if (between)
    for (let i = -3; i <= 3; i++)
      for (let k = 1; k < 8; k++)
        for (const side of [-1, 1]) {
          const l = LENGTHS[Math.abs(i)] * SIZE;
          const a = ANGLES[Math.abs(i)] * Math.sign(i);
          pen.fillStyle = between;
          pen.fill(
            ellipse(
              ...at(i, 0.1 + k * 0.105, side * 0.07),
              l * 0.062,
              l * 0.026,
              a - Math.PI / 2 + side * 0.7,
            ),
          );
        }
  if (tips)
    for (let i = -3; i <= 3; i++) {
      const l = LENGTHS[Math.abs(i)] * SIZE;
      const [x, y] = at(i, 1.02);
      // Solid to 0.55 of the radius, then fading: a share of 0.3 on the middle finger gives 66.6
      // pixels, 36.6 of them solid. The fade appends 00 as alpha, so the colour has to be written
      // as #rrggbb.
      const burnt = pen.createRadialGradient(x, y, l * tips[1] * 0.55, x, y, l * tips[1]);
      burnt.addColorStop(0, tips[0]);
      burnt.addColorStop(1, `${tips[0]}00`);
      pen.fillStyle = burnt;
      pen.fill(ellipse(x, y, l * tips[1], l * tips[1]));
    }
  pen.restore();
  for (let i = -3; i <= 3; i++) {
    line(pen, [at(i, 0), at(i, 0.9)], mix(colour, INK.white, 0.5), folded ? 4 : 2.4);
    if (!folded)
      for (let k = 1; k < 8; k++)
        for (const side of [-1, 1]) {
          // Side veins follow the swell of the finger: 0.054 long at k = 1, 0.085 at k = 4.
          const reach = 0.085 * Math.sin(Math.PI * (0.12 + k * 0.1));
          line(
            pen,
            [at(i, 0.06 + k * 0.105), at(i, 0.1 + k * 0.105, side * reach)],
            mix(colour, INK.white, 0.35),
            1.1,
          );
        }
  }
  // A mark may leave the pen in any state. The restore also ends the clip, which would cut off the
  // outer half of the closing outline.
  pen.save();
  if (within) pen.clip(shape);
  mark?.(pen, at, dice(11));
  pen.restore();
  pen.strokeStyle = INK.line;
  pen.lineWidth = 2;
  pen.stroke(shape);
}

/** Any place where there is leaf below it. */
export function somewhere(at: OnLeaf, roll: Dice): [number, number] {
  // Rounding gives fingers −2 to 2, as 2.49 stays short of 3, so the small outermost pair is left
  // out.
  return at(Math.round(roll(-2.49, 2.49)), roll(0.15, 0.82), roll(-0.07, 0.07));
}

export function mite(pen: Pen, x: number, y: number, size: number) {
  for (const side of [-1, 1])
    for (let i = 0; i < 4; i++)
      line(
        pen,
        [
          [x, y],
          [x + side * size * 1.1, y + (i - 1.5) * size * 0.75],
        ],
        INK.line,
        size * 0.13,
      );
  paint(pen, ellipse(x, y, size * 0.6, size * 0.85), INK.rust, 1.3);
  for (const side of [-1, 1])
    paint(pen, ellipse(x + side * size * 0.25, y + size * 0.1, size * 0.16, size * 0.24), INK.line, 0);
}

/**
 * Drawn about its own centre with the head towards +x, then turned.
 */
export function aphid(pen: Pen, x: number, y: number, size: number, turn: number) {
  pen.save();
  pen.translate(x, y);
  pen.rotate(turn);
  for (const side of [-1, 1])
    for (let i = -1; i < 2; i++)
      line(
        pen,
        [
          [i * size * 0.3, 0],
          [i * size * 0.6, side * size * 0.8],
        ],
        INK.line,
        size * 0.09,
      );
  paint(pen, ellipse(0, 0, size * 0.8, size * 0.5), '#c8dc7c', 1.3);
  paint(pen, ellipse(size * 0.75, 0, size * 0.25, size * 0.28), '#b3ca64', 1.2);
  pen.restore();
}

export function fly(pen: Pen, x: number, y: number, size: number, turn: number) {
  pen.save();
  pen.translate(x, y);
  pen.rotate(turn);
  for (const side of [-1, 1]) {
    paint(
      pen,
      ellipse(-size * 0.35, side * size * 0.42, size * 0.85, size * 0.3, side * 0.45),
      'rgba(250,250,245,.85)',
      1.1,
    );
    line(
      pen,
      [
        [size * 0.6, 0],
        [size * 1.1, side * size * 0.3],
      ],
      INK.line,
      1,
    );
  }
  paint(pen, ellipse(0, 0, size * 0.7, size * 0.2), INK.line, 0);
  paint(pen, ellipse(size * 0.65, 0, size * 0.2, size * 0.2), INK.line, 0);
  pen.restore();
}

export function caterpillar(pen: Pen, x: number, y: number, size: number) {
  // From the tail forward, so each segment overlaps the one behind it and the head comes last. The
  // sine lifts the back most near i = 2 and lowers it near i = 6.
  for (let i = 7; i >= 0; i--) {
    const [cx, cy] = [x + i * size * 0.72, y - Math.sin(i * 0.75) * size * 0.55];
    line(
      pen,
      [
        [cx, cy],
        [cx, cy + size * 0.85],
      ],
      INK.line,
      2,
    );
    paint(pen, ellipse(cx, cy, size * 0.58, size * 0.6), i % 2 ? '#cfd96a' : '#b5c653', 1.6);
  }
  paint(pen, ellipse(x - size * 0.35, y - size * 0.1, size * 0.52, size * 0.55), INK.rust, 1.6);
  paint(pen, ellipse(x - size * 0.55, y - size * 0.2, size * 0.1, size * 0.12), INK.white, 1);
}

export const bite = (x: number, y: number, r: number, roll: Dice) =>
  smooth(
    Array.from({ length: 7 }, (_, i): [number, number] => {
      // Seven points a seventh of a turn apart, each at its own 0.7 to 1.2 of r, make the hole
      // ragged.
      const a = (i * 2 * Math.PI) / 7;
      const d = r * roll(0.7, 1.2);
      return [x + d * Math.cos(a), y + d * Math.sin(a)];
    }),
  );
