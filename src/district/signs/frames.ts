// What runs around the sign above the entrance.
import { TAU } from '../../core/rng';
import { SIGN_W } from './grounds';
import { type Pen, roundedInset } from './pen';

/**
 * The config stores a frame's key in the table below. Width is the same for all signs, so only the
 * height is passed in.
 */
export interface Frame {
  /** What the editor calls it. */
  n: string;
  /** On a sign `h` units high whose text has this colour. */
  draw: (g: Pen, h: number, color: string) => void;
}

export const FRAMES: Record<string, Frame> = {
  brak: { n: 'Bez ramki', draw: () => {} },
  cienka: { n: 'Cienka', draw: (g, h, color) => line(g, h, 14, 5, color) },
  zlota: {
    n: 'Złota podwójna',
    draw(g, h) {
      // Strokes lie centred on their rectangle: this one covers 5.5 to 14.5 units from the edge.
      // The dark line at 5 to 7 must come later, as it shades the gold's outer rim.
      line(g, h, 10, 9, '#c9a258');
      line(g, h, 24, 2, 'rgba(255,236,180,0.8)');
      line(g, h, 6, 2, 'rgba(80,55,20,0.6)');
    },
  },
  zarowki: { n: 'Żarówki', draw: bulbs },
  zaokr: {
    n: 'Zaokrąglona',
    draw(g, h, color) {
      roundedInset(g, SIGN_W, h, 16, 34);
      g.lineWidth = 7;
      g.strokeStyle = color;
      g.stroke();
    },
  },
};

function line(g: Pen, h: number, inset: number, width: number, color: string) {
  g.lineWidth = width;
  g.strokeStyle = color;
  g.strokeRect(inset, inset, SIGN_W - 2 * inset, h - 2 * inset);
}

const BULB = 14;
const PITCH = 42;

function bulbs(g: Pen, h: number) {
  // Runs from 24 to 990 in steps of 42, which makes 24 bulbs a row.
  for (let x = 24; x <= SIGN_W - 24; x += PITCH) {
    bulb(g, x, 20);
    bulb(g, x, h - 20);
  }
  // Starts one pitch below the top row at 20, so the upper corners get no second bulb.
  for (let y = 62; y < h - 20; y += PITCH) {
    bulb(g, 22, y);
    bulb(g, SIGN_W - 22, y);
  }
}

function bulb(g: Pen, x: number, y: number) {
  const light = g.createRadialGradient(x, y, 1, x, y, BULB);
  light.addColorStop(0, '#fffbe6');
  light.addColorStop(0.35, '#ffd27a');
  // Fully transparent at the arc's radius, so the glow ends without a visible rim.
  light.addColorStop(1, 'rgba(255,190,90,0)');
  g.fillStyle = light;
  g.beginPath();
  g.arc(x, y, BULB, 0, TAU);
  g.fill();
}
