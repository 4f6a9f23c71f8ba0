// A plate of the manual: paper, a patch of colour, and what is drawn on it in a handful of inks.
import { createCanvas, Path2D, type SKRSContext2D } from '@napi-rs/canvas';
import { clouds, speck } from '../pictures/kit/noise';

export type Pen = SKRSContext2D;

export const INK = {
  paper: '#f0e6cd',
  line: '#2b3423',
  leaf: '#6f8f43',
  young: '#9db45a',
  deep: '#47622f',
  straw: '#d9b648',
  rust: '#c4512b',
  ochre: '#d99a3a',
  sky: '#a9c3bd',
  sage: '#bccaa0',
  rose: '#e3b79b',
  sand: '#e6cf97',
  plum: '#7b4a94',
  pot: '#4a4340',
  soil: '#3a2a20',
  steel: '#8d9893',
  white: '#fbf6e8',
} as const;

/** Pixels of one picture as it is published; everything is drawn in them. */
const WIDTH = 640;
const HEIGHT = 400;
const FINE = 2;

function patchOf(width: number): Path2D {
  const path = new Path2D();
  path.roundRect(22, 22, width - 44, HEIGHT - 44, 26);
  return path;
}
/** The coloured part of a plate of the usual width. */
export const PATCH = patchOf(WIDTH);

export interface Plate {
  /** Colour of the patch behind the subject. */
  patch: string;
  width?: number;
  draw(pen: Pen): void;
}

export function print({ patch, width = WIDTH, draw }: Plate): Buffer {
  const sheet = createCanvas(width * FINE, HEIGHT * FINE);
  const pen = sheet.getContext('2d');
  pen.scale(FINE, FINE);
  pen.lineCap = pen.lineJoin = 'round';
  pen.fillStyle = INK.paper;
  pen.fillRect(0, 0, width, HEIGHT);
  pen.fillStyle = patch;
  pen.fill(patchOf(width));
  pen.save();
  draw(pen);
  pen.restore();
  grain(pen, sheet.width, sheet.height);
  return sheet.toBuffer('image/png');
}

/** Ink never lies quite evenly on paper. */
function grain(pen: Pen, width: number, height: number) {
  const image = pen.getImageData(0, 0, width, height);
  const { data } = image;
  for (let i = 0, p = 0; i < data.length; i += 4, p++) {
    const x = p % width;
    const y = (p / width) | 0;
    const k = 0.965 + 0.05 * clouds(x / 40, y / 40, 3, 2) + 0.03 * (speck(x >> 1, y >> 1, 8) - 0.5);
    data[i] *= k;
    data[i + 1] *= k;
    data[i + 2] *= k;
  }
  pen.putImageData(image, 0, 0);
}

/** `#rrggbb` between two others. */
export function mix(a: string, b: string, t: number): string {
  const k = Math.min(1, Math.max(0, t));
  const part = (at: number) =>
    Math.round(
      Number.parseInt(a.slice(at, at + 2), 16) * (1 - k) + Number.parseInt(b.slice(at, at + 2), 16) * k,
    )
      .toString(16)
      .padStart(2, '0');
  return `#${part(1)}${part(3)}${part(5)}`;
}
