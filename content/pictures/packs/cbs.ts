import { type Point, polygon, stroke } from '../kit/curve';
import { letters, typeface } from '../kit/letters';
import type { Pen } from '../kit/press';

/** What pack and display share: colours, lettering, and the accent on the S, which is a slim that has just been lit. */
export const NAVY = '#1d2233',
  CREAM = '#efe3c4',
  EMBER = '#ee6a34',
  OCHRE = '#dba64a';

export const heavy = typeface('bowlby-one-sc');
export const plain = typeface('league-gothic');

/** The three letters, `width` wide, on the base line `y`. */
export function name(pen: Pen, x: number, y: number, width: number) {
  pen.fill(letters('CBS', heavy, { x, y, width, height: width * 0.4, spacing: 0.01 }));
}

/** Where the accent of a name that stands at x, y ends: there it glows. */
const tip = (x: number, y: number, width: number): Point => [x + width * 0.93, y - width * 0.59];

export function accent(pen: Pen, x: number, y: number, width: number) {
  const [tx, ty] = tip(x, y, width);
  pen.fill(polygon(slim(tx, ty, width, 0.26, 0.052)));
}

export function ember(pen: Pen, x: number, y: number, width: number) {
  const [tx, ty] = tip(x, y, width);
  pen.fill(polygon(slim(tx, ty, width, 0.05, 0.075)));
}

/** A cone seen from the side; its wide end lies at the tip. */
function slim(tx: number, ty: number, width: number, length: number, narrow: number): Point[] {
  const [ax, ay] = [-0.77, 0.64];
  const wide = 0.083;
  const at = (along: number, across: number): Point => [
    tx + width * (ax * along - ay * across),
    ty + width * (ay * along + ax * across),
  ];
  return [at(0, wide / 2), at(0, -wide / 2), at(length, -narrow / 2), at(length, narrow / 2)];
}

/** Smoke from the accent, as a ribbon through points given from its tip in parts of the name's width. */
export function smoke(pen: Pen, x: number, y: number, width: number, points: [number, number, number][]) {
  const [tx, ty] = tip(x, y, width);
  pen.fill(stroke(points.map(([dx, dy, w]) => [tx + dx * width, ty + dy * width, w * width])));
}

/** A boat folded from one of the papers; x, y is the middle of its water line. */
export function boat(pen: Pen, x: number, y: number, size: number) {
  const at = (dx: number, dy: number): Point => [x + dx * size, y + dy * size];
  pen.fill(
    polygon([
      at(-1, -0.42),
      at(-0.36, -0.3),
      at(0, -0.86),
      at(0.36, -0.3),
      at(1, -0.42),
      at(0.62, 0.08),
      at(-0.62, 0.08),
    ]),
  );
}

export function folds(pen: Pen, x: number, y: number, size: number) {
  pen.lineWidth = size * 0.045;
  const line = (...points: Point[]) => {
    pen.beginPath();
    for (const [dx, dy] of points) pen.lineTo(x + dx * size, y + dy * size);
    pen.stroke();
  };
  line([-0.36, -0.3], [0, -0.2], [0.36, -0.3]);
  line([0, -0.8], [0, -0.2], [-0.5, 0.06]);
  line([0, -0.2], [0.5, 0.06]);
}

/** The canal: rows of low waves. */
export function water(pen: Pen, x: number, y: number, width: number, rows: number, pitch: number) {
  for (let row = 0; row < rows; row++) {
    const points: Point[] = [];
    for (let dx = -12; dx <= width + 12; dx += 6)
      points.push([x + dx, y + row * pitch + pitch * 0.32 * Math.sin((dx + row * 31) / 17)]);
    pen.lineWidth = pitch * (0.2 + (0.3 * row) / rows);
    pen.beginPath();
    for (const p of points) pen.lineTo(...p);
    pen.stroke();
  }
}
