// The picture that all cacti and their pots share, so that each of them is one mesh of one material: grit, clay, and a
// white corner for what has no print.
import { DoubleSide } from 'three';
import { mulberry, TAU } from '../../core/rng';
import { once } from '../../room/lazy';
import { canvasTex, within } from '../../room/plant/textures';
import { finished } from '../../room/solid';

/** Left, bottom, right and top of a part of the picture, 0 to 1. */
export type Print = readonly [number, number, number, number];

const SIZE = 512;
const HALF = SIZE / 2;
/** Smaller copies of the picture blend neighbours: prints keep away from their edges. */
const EDGE = 4 / SIZE;

export const GRIT: Print = [EDGE, 0.5 + EDGE, 0.5 - EDGE, 1 - EDGE];
export const CLAY: Print = [0.5 + EDGE, 0.75 + EDGE, 1 - EDGE, 1 - EDGE];
export const NO_PRINT: Print = [0.5, 0.25, 0.5, 0.25];

/** Petals and leaves have no thickness, and pots are seen from within. */
export const plantMaterial = once(() =>
  finished({
    side: DoubleSide,
    map: canvasTex(SIZE, SIZE, (g) => {
      g.fillStyle = '#ffffff';
      g.fillRect(0, 0, SIZE, SIZE);
      within(g, 0, 0, HALF, HALF, drawGrit);
      within(g, HALF, 0, HALF, HALF / 2, drawClay);
    }),
  }),
);

function drawGrit(g: CanvasRenderingContext2D, w: number, h: number) {
  const random = mulberry(5);
  g.fillStyle = '#6f6a62';
  g.fillRect(0, 0, w, h);
  for (let i = 0; i < 3600; i++) {
    const [x, y, r] = [w * random(), h * random(), 0.8 + 2.2 * random()];
    const v = Math.floor(85 + 95 * random());
    g.fillStyle = `rgb(${v},${v - 6},${v - 14})`;
    g.beginPath();
    g.arc(x, y, r, 0, TAU);
    g.fill();
  }
}

/** Clay that has stood in water and light: stains from below, lime along the rim. */
function drawClay(g: CanvasRenderingContext2D, w: number, h: number) {
  const random = mulberry(9);
  g.fillStyle = '#bccbd2';
  g.fillRect(0, 0, w, h);
  const patch = (y: number, r: number, color: string) => {
    const x = w * random();
    for (const at of [x - w, x, x + w]) {
      const fade = g.createRadialGradient(at, y, 0, at, y, r);
      fade.addColorStop(0, color);
      fade.addColorStop(1, `${color.slice(0, 7)}00`);
      g.fillStyle = fade;
      g.fillRect(at - r, y - r, 2 * r, 2 * r);
    }
  };
  for (let i = 0; i < 26; i++) patch(h * (1 - 0.35 * random() ** 2), 10 + 26 * random(), '#6f757844');
  for (let i = 0; i < 22; i++) patch(h * (0.12 + 0.3 * random()), 8 + 18 * random(), '#f4fbff40');
  for (let i = 0; i < 700; i++) {
    g.fillStyle = random() < 0.5 ? '#6b5b5030' : '#fff4e630';
    g.fillRect(w * random(), h * random(), 1 + 2 * random(), 1);
  }
}
