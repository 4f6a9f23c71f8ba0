// What is painted on a grow box: the block, drops on its walls, filters, label, mould. Drawn once, at first use.
import type { Texture } from 'three';
import { mulberry, TAU } from '../../core/rng';
import { once } from '../../room/lazy';
import { canvasTex, type Draw } from '../../room/plant/textures';
import { FONT, written } from '../lettering';
import { type MushSpecies, RARITY } from './species';

function sharp<T extends Texture>(texture: T): T {
  texture.anisotropy = 4;
  return texture;
}

const painted = (w: number, h: number, draw: Draw, srgb = true) =>
  once(() => sharp(canvasTex(w, h, draw, srgb)));

export const substrateTex = painted(256, 256, drawSubstrate);
/** Opacity, not colour: the rims of drops would darken where they fade. */
export const dropsTex = painted(256, 256, drawDrops, false);
export const filterTex = painted(64, 160, drawFilter);
export const moldTex = painted(128, 128, drawMold);
export const cobwebTex = painted(128, 128, drawCobweb);

/** A spot that fades from its middle; `color` leaves the opacity open. */
function softSpot(
  g: CanvasRenderingContext2D,
  x: number,
  y: number,
  r: number,
  color: (alpha: number) => string,
  alpha: number,
) {
  const fade = g.createRadialGradient(x, y, 0, x, y, r);
  fade.addColorStop(0, color(alpha));
  fade.addColorStop(1, color(0));
  g.fillStyle = fade;
  g.fillRect(x - r, y - r, 2 * r, 2 * r);
}

function drawSubstrate(g: CanvasRenderingContext2D, w: number, h: number) {
  const r = mulberry(7);
  const from = (a: number, b: number) => a + (b - a) * r();
  g.fillStyle = '#b7a68c';
  g.fillRect(0, 0, w, h);
  for (let i = 0; i < 5200; i++) {
    const kind = r();
    // Reading a colour takes longest, and whole numbers and repeated ones are read quickly.
    if (kind < 0.5) {
      g.fillStyle = `rgb(${from(95, 145) | 0},${from(72, 112) | 0},${from(52, 82) | 0})`;
      g.globalAlpha = from(0.5, 1);
    } else if (kind < 0.62) {
      g.fillStyle = '#3c2e24';
      g.globalAlpha = from(0.4, 0.8);
    } else {
      g.fillStyle = '#faf8f0';
      g.globalAlpha = from(0.45, 0.95);
    }
    g.fillRect(w * r(), h * r(), from(0.8, 3.4), from(0.8, 3.4));
  }
  g.globalAlpha = 1;
  for (let i = 0; i < 70; i++)
    softSpot(g, w * r(), h * r(), from(6, 28), (a) => `rgba(255,255,255,${a})`, 0.4);
}

function drawDrops(g: CanvasRenderingContext2D, w: number, h: number) {
  const r = mulberry(3);
  g.fillStyle = '#000';
  g.fillRect(0, 0, w, h);
  g.fillStyle = '#fff';
  const drop = (x: number, y: number, rx: number, ry: number, alpha: number) => {
    g.globalAlpha = alpha;
    g.beginPath();
    g.ellipse(x, y, rx, ry, 0, 0, TAU);
    g.fill();
  };
  for (let i = 0; i < 600; i++) {
    const [x, y, size] = [w * r(), h * r(), 0.6 + 4.5 * r() ** 3];
    drop(x, y, size, size * (1 + 0.4 * r()), 0.25 + 0.45 * r());
    drop(x - 0.3 * size, y - 0.35 * size, 0.28 * size, 0.28 * size, 0.95);
  }
  g.globalAlpha = 1;
}

function drawFilter(g: CanvasRenderingContext2D, w: number, h: number) {
  g.fillStyle = '#f4f3ef';
  g.fillRect(0, 0, w, h);
  g.fillStyle = '#d4d2cc';
  for (let y = 10; y < h - 8; y += 9) g.fillRect(8, y, w - 16, 3);
  g.strokeStyle = '#c9c7c0';
  g.lineWidth = 3;
  g.strokeRect(1.5, 1.5, w - 3, h - 3);
}

function drawMold(g: CanvasRenderingContext2D, w: number, h: number) {
  const r = mulberry(11);
  for (let i = 0; i < 90; i++) {
    const [a, away] = [TAU * r(), 0.5 * r()];
    const size = 4 + 14 * r();
    const [red, green, blue] = [40 + 40 * r(), 120 + 50 * r(), 50 + 30 * r()];
    const x = w / 2 + Math.cos(a) * away * (w - 2 * size);
    const y = h / 2 + Math.sin(a) * away * (h - 2 * size);
    softSpot(g, x, y, size, (alpha) => `rgba(${red},${green},${blue},${alpha})`, 0.9);
  }
}

function drawCobweb(g: CanvasRenderingContext2D, w: number, h: number) {
  const r = mulberry(5);
  // White threads alone would not show on a white block.
  softSpot(g, w / 2, h / 2, w / 2, (a) => `rgba(112,110,104,${a})`, 0.75);
  g.strokeStyle = 'rgba(240,240,236,0.75)';
  g.lineWidth = 1.6;
  for (let i = 0; i < 420; i++) {
    const [a, away] = [TAU * r(), 58 * r()];
    const [x, y] = [w / 2 + Math.cos(a) * away, h / 2 + Math.sin(a) * away];
    g.beginPath();
    g.moveTo(x, y);
    g.lineTo(x + 9 * (2 * r() - 1), y + 9 * (2 * r() - 1));
    g.stroke();
  }
}

/** The label of a box. */
export function labelTex({ name, rar, diff }: MushSpecies) {
  const { name: rarity, color } = RARITY[rar];
  return written(256, 128, (g, w, h) => {
    g.fillStyle = '#f2d9b0';
    g.fillRect(0, 0, w, h);
    g.fillStyle = color;
    g.fillRect(0, 0, w, 18);
    g.fillStyle = '#2a1d12';
    g.textAlign = 'center';
    g.font = `bold ${name.length > 10 ? 34 : 46}px ${FONT}`;
    g.fillText(name, w / 2, 76, w - 8);
    g.font = `20px ${FONT}`;
    g.fillText(`${rarity} · trudność ${diff}/5`, w / 2, 112, w - 8);
  }).map;
}

export const signTex = once(
  () =>
    written(320, 56, (g, w, h) => {
      g.fillStyle = '#1d1b16';
      g.fillRect(0, 0, w, h);
      g.fillStyle = '#cf9d4a';
      g.textAlign = 'center';
      g.font = `bold 30px ${FONT}`;
      g.fillText('GRZYBY', w / 2, 38);
    }).map,
);
