// The paper on the rolling table with the herb on it, from flat to rolled.
import { clamp } from '../../core/rng';
import { firstSegment, PAPER, type RollGame, SEGMENTS } from './hand';
import { apart, downwards, type Hues, lying, type Pen, shade, tip } from './pen';
import { herbPattern, paperPhoto, photos } from './photos';

const STEP = PAPER.w / SEGMENTS;
/** Papers of this colour look as they do in the photograph. */
const WHITE = '#f4f0e6';

/** `k` is how far it is rolled, from 0 to 1. */
export function paper(c: Pen, game: RollGame, k: number, hues: Hues) {
  const { x, y, w } = PAPER;
  const h = 110 - 70 * k;
  const top = y - h / 2;
  const round = k > 0 ? h / 2 : 3;
  const colour = hues.paper;
  const rolled = () => downwards(c, top, top + h, [0, colour], [0.5, '#ffffff'], [1, shade(colour, -40)]);
  c.beginPath();
  c.roundRect(x, top, w, h, round);
  lying(c, k > 0 ? rolled() : colour);
  apart(c, () => {
    c.clip();
    if (photos.pap && k < 1) {
      c.globalAlpha = 1 - 0.85 * k;
      c.drawImage(colour === WHITE ? photos.pap : paperPhoto(photos.pap, colour), x, top, w, h);
      c.globalAlpha = 1;
    }
    if (k < 0.5) {
      c.fillStyle = 'rgb(255 255 255 / 35%)';
      c.fillRect(x, top, w, 12);
    }
  });
  if (game.filt) filter(c, hues.tip);

  const band = Math.max(10, h - 26 * (1 - k));
  if (photos.herb) {
    herbStrip(c, game, band, k);
    return;
  }
  const mean = meanOf(game);
  apart(c, () => {
    c.beginPath();
    c.roundRect(x, top, w, h, round);
    c.clip();
    for (let i = firstSegment(game); i < SEGMENTS; i++) {
      const density = (game.fill[i] / mean) * (k > 0 ? 0.55 : 1);
      crumbs(c, game, i, x + STEP * i, y - band / 2 + 4, STEP, band - 8, density, hues.bud);
    }
  });
}

function filter(c: Pen, colour: string) {
  tip(c, 150, 278, 48, 44, 8, colour);
  c.lineWidth = 2;
  c.strokeStyle = 'rgb(255 255 255 / 30%)';
  c.beginPath();
  for (let j = 0; j < 4; j++) {
    c.moveTo(156 + 11 * j, 282);
    c.lineTo(156 + 11 * j, 318);
  }
  c.stroke();
}

/** Grams on each segment that takes herb, if all have the same. */
const meanOf = (game: RollGame) => game.g / (SEGMENTS - firstSegment(game));

/** Flat it is a pile with the outline of what was spread, rolled a band of one width. */
function herbStrip(c: Pen, game: RollGame, band: number, k: number) {
  const first = firstSegment(game);
  const mean = meanOf(game);
  const levels = game.fill.slice(first).map((grams) => clamp(grams / mean, 0, 1.6));
  if (!levels.some((v) => v > 0.02)) return;
  const { x, y } = PAPER;
  const x0 = x + STEP * first + 6;
  const x1 = 844;
  c.beginPath();
  if (k > 0) {
    const half = Math.max(4, band / 2 - 6);
    c.roundRect(x0, y - half, x1 - x0, 2 * half, half);
  } else {
    const half = (v: number) => (v > 0.02 ? (band - 8) * 0.5 * clamp(0.18 + 0.62 * v, 0, 1) : 0);
    const heights = levels.map(half);
    const xs = levels.map((_, i) => x + STEP * (first + i + 0.5));
    c.moveTo(x0, y);
    edge(c, [...heights.map((v, i): Point => [xs[i], y - v]), [x1, y]]);
    const below = heights.map((v, i): Point => [xs[i], y + v * (0.88 + 0.12 * Math.sin(2.3 * i))]);
    edge(c, [...below.reverse(), [x0, y]]);
    c.closePath();
  }
  apart(c, () => {
    c.shadowColor = 'rgb(0 0 0 / 45%)';
    c.shadowBlur = 6;
    c.fillStyle = 'rgb(92 108 48 / 55%)';
    c.fill();
  });
  apart(c, () => {
    c.clip();
    c.globalAlpha = k > 0 ? 0.4 * (1 - k) + 0.1 : 1;
    fillHerb(c, 0.3, x0, y - band / 2, x1 - x0, band);
  });
}

type Point = [x: number, y: number];

/** A smooth line that bends towards each point and ends in the last. */
function edge(c: Pen, points: Point[]) {
  const last = points.length - 1;
  for (let i = 0; i < last; i++) {
    const [x, y] = points[i];
    const [nx, ny] = points[i + 1];
    c.quadraticCurveTo(x, y, (x + nx) / 2, (y + ny) / 2);
  }
  c.lineTo(...points[last]);
}

/** Fills a box with the photograph of ground herb at this scale; false while there is none. */
export function fillHerb(c: Pen, scale: number, x: number, y: number, w: number, h: number): boolean {
  const herb = herbPattern(c);
  if (!herb) return false;
  apart(c, () => {
    c.scale(scale, scale);
    c.fillStyle = herb;
    c.fillRect(x / scale, y / scale, w / scale, h / scale);
  });
  return true;
}

/** Crumbs of the segment `i` in a box. */
export function crumbs(
  c: Pen,
  { dots }: RollGame,
  i: number,
  x: number,
  y: number,
  w: number,
  h: number,
  density: number,
  bud: string,
) {
  const list = dots[i];
  const n = Math.min(list.length, Math.round(26 * density));
  for (let k = 0; k < n; k++) {
    const [dx, dy, r, tone] = list[k];
    c.fillStyle = k % 3 ? bud : tone > 0.5 ? '#9db86a' : '#4d6a2a';
    c.beginPath();
    c.arc(x + dx * w, y + dy * h, r, 0, 2 * Math.PI);
    c.fill();
  }
}
