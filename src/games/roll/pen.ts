// Strokes that the pictures of the rolling table have in common. All lengths are in the table's units.
import { clamp } from '../../core/rng';

export type Pen = CanvasRenderingContext2D;

/** Colours of what is being rolled. */
export interface Hues {
  paper: string;
  tip: string;
  bud: string;
}

export const INK = '#ebe3d0';
export const GOLD = '#f2c46d';
export const GREEN = '#8fae62';
/** The plain tip that goes in where there is no filter. */
export const TIP = '#d9c9a3';

/** Adds `d` to each channel of a '#rrggbb' colour. */
export function shade(colour: string, d: number): string {
  const rgb = Number.parseInt(colour.slice(1), 16);
  const channel = (shift: number) => Math.round(clamp(((rgb >> shift) & 255) + d, 0, 255));
  return `rgb(${channel(16)} ${channel(8)} ${channel(0)})`;
}

export function slab(c: Pen, x: number, y: number, w: number, h: number, r: number, fill: Pen['fillStyle']) {
  c.beginPath();
  c.roundRect(x, y, w, h, r);
  c.fillStyle = fill;
  c.fill();
}

/** The filter's end; a black one would be lost on the black mat without its edge. */
export function tip(c: Pen, x: number, y: number, w: number, h: number, r: number, colour: string) {
  slab(c, x, y, w, h, r, colour);
  c.lineWidth = 1.5;
  c.strokeStyle = 'rgb(255 244 224 / 24%)';
  c.stroke();
}

/** Fills the path, which lies a little above the mat. */
export function lying(c: Pen, fill: Pen['fillStyle']) {
  apart(c, () => {
    const { a } = c.getTransform();
    c.shadowColor = 'rgb(0 0 0 / 60%)';
    c.shadowBlur = 20 * a;
    c.shadowOffsetY = 9 * a;
    c.fillStyle = fill;
    c.fill();
  });
}

/** Shades from `y0` down to `y1`; stops are pairs of a place from 0 to 1 and a colour. */
export function downwards(c: Pen, y0: number, y1: number, ...stops: [number, string][]) {
  const shades = c.createLinearGradient(0, y0, 0, y1);
  for (const [at, colour] of stops) shades.addColorStop(at, colour);
  return shades;
}

/** Device pixels to one of the page. */
export const sharpness = () => Math.min(2, devicePixelRatio || 1);

/** Page pixels, below which a text on a small screen cannot be read. */
const READABLE = 11;

export function label(c: Pen, text: string, y: number, size: number, weight = 600, colour = INK) {
  const smallest = (READABLE * sharpness()) / c.getTransform().a;
  c.font = `${weight} ${Math.max(size, smallest)}px system-ui, sans-serif`;
  c.textAlign = 'center';
  c.textBaseline = 'alphabetic';
  c.fillStyle = colour;
  c.fillText(text, 500, y);
}

/** Sets what only the strokes in `draw` are to have. */
export function apart(c: Pen, draw: () => void) {
  c.save();
  draw();
  c.restore();
}
