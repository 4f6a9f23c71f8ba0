// The two small signs on the shop's glass, the same for every shop: the licence sticker and the OPEN / CLOSED board.
import { TAU } from '../../core/rng';
import {
  castShadow,
  centred,
  gradient,
  leafIcon,
  noShadow,
  type Pen,
  ROUND_FONT,
  rounded,
  setFont,
  start,
} from './pen';

/** Repaints a square canvas. */
export function drawSticker(canvas: HTMLCanvasElement) {
  // From here on the canvas is 512 units wide whatever its pixels, so the numbers below hold at
  // any resolution.
  const g = start(canvas, 512);
  panel(g, 6, 6, 500, 500, 56, '#ffffff');
  // Lies 24 units inside the white panel, which leaves a white rim; the gradient runs exactly from
  // its top edge to its bottom.
  panel(g, 30, 30, 452, 452, 40, gradient(g, 30, 482, '#2aa04a', '#17733a'));
  border(g, 50, 50, 412, 412, 30, 6, 'rgba(255,255,255,0.85)');
  leafIcon(g, 256, 150, 120, '#ffffff');
  centred(g);
  g.fillStyle = '#ffffff';
  setFont(g, '800', 74, ROUND_FONT);
  g.fillText('COFFEE', 256, 268);
  g.fillText('SHOP', 256, 336);
  // A radius of half the height gives fully round ends. `panel` leaves its fill behind, so the
  // text needs its own colour again.
  panel(g, 150, 380, 212, 56, 28, '#ffd23f');
  g.fillStyle = '#17331f';
  setFont(g, '700', 34, ROUND_FONT);
  g.fillText('nr 0420 · 18+', 256, 409);
}

/** Repaints a canvas of two to one. */
export function drawOpenSign(canvas: HTMLCanvasElement, open: boolean) {
  const g = start(canvas, 512);
  const [light, dark] = open ? ['#2fb35a', '#1d7f3c'] : ['#e04848', '#a52424'];
  panel(g, 4, 4, 504, 248, 34, '#f8f4ea');
  panel(g, 20, 20, 472, 216, 26, gradient(g, 20, 236, light, dark));
  border(g, 34, 34, 444, 188, 18, 5, 'rgba(255,255,255,0.8)');
  g.fillStyle = '#3a3a3a';
  for (const x of [120, 392]) {
    g.beginPath();
    g.arc(x, 48, 7, 0, TAU);
    g.fill();
  }
  centred(g);
  g.fillStyle = '#ffffff';
  setFont(g, '800', 104, ROUND_FONT);
  // Set only now, so that the panels cast none, and taken off again before the small line. It must
  // follow `start`, whose scale it reads.
  castShadow(g, 'rgba(0,0,0,0.35)', 6, 0, 4);
  g.fillText(open ? 'OPEN' : 'CLOSED', 256, 128);
  noShadow(g);
  setFont(g, '600', 32, ROUND_FONT);
  g.fillText(open ? 'otwarte · zapraszamy' : 'zamknięte · do jutra', 256, 196);
}

type Fill = string | CanvasGradient;

/**
 * `rounded` begins a new path, so earlier shapes are not filled again.
 */
function panel(g: Pen, x: number, y: number, w: number, h: number, radius: number, fill: Fill) {
  rounded(g, x, y, w, h, radius);
  g.fillStyle = fill;
  g.fill();
}

function border(
  g: Pen,
  x: number,
  y: number,
  w: number,
  h: number,
  radius: number,
  width: number,
  color: string,
) {
  // Half of the stroke falls outside this rectangle: 6 wide at 50 covers 47 to 53.
  rounded(g, x, y, w, h, radius);
  g.lineWidth = width;
  g.strokeStyle = color;
  g.stroke();
}
