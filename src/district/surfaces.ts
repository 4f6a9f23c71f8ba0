// What the city's surfaces look like without a photograph: small canvases, drawn once from fixed seeds.
import type { CanvasTexture } from 'three';
import { canvasTex, type Draw } from '../room/plant/textures';
import { tiled } from '../room/tiling';
import { rng } from './frame';

const BRICK = { courses: 16, w: 32, h: 16 };

/** Draws a surface; the canvas measures `size` pixels each way. */
export interface Surface {
  size: number;
  draw: Draw;
}

export const SURFACES = {
  brick: { size: 256, draw: brick },
  plaster: speckled(256, '#d9cfbb', 6000, 0.06, 4),
  wood: { size: 256, draw: wood },
  concrete: speckled(256, '#5c5a55', 9000, 0.1, 7),
  pavement: { size: 256, draw: pavement },
  asphalt: speckled(512, '#2e2e30', 30_000, 0.12, 9),
  facade: { size: 512, draw: facade },
  shutter: { size: 256, draw: shutter },
} satisfies Record<string, Surface>;

/** An sRGB canvas texture that stays sharp on floors; with `rep` it repeats, so many times across and up. */
export function tex(w: number, h: number, draw: Draw, rep?: readonly [number, number]): CanvasTexture {
  const texture = canvasTex(w, h, draw);
  return rep ? tiled(texture, ...rep) : texture;
}

/** Strews n black, white and coloured specks of 1 to 3 pixels, at most `a` opaque. */
export function noise(g: CanvasRenderingContext2D, W: number, H: number, n: number, a: number, seed: number) {
  const r = rng(seed);
  // Tens of thousands of specks: put together here they take a tenth of the time of as many rectangles. They come on
  // a sheet of their own, because reading the canvas back would wait for the graphics card.
  const specks = new ImageData(W, H);
  const { data } = specks;
  for (let i = 0; i < n; i++) {
    const x = Math.floor(r() * W);
    const y = Math.floor(r() * H);
    const size = 1 + Math.floor(r() * 3);
    const rgb = [r(), r(), r()].map((v) => (v < 0.5 ? 0 : 255));
    const alpha = a * r();
    for (let py = y; py < Math.min(H, y + size); py++) {
      for (let px = x; px < Math.min(W, x + size); px++) {
        const at = (py * W + px) * 4;
        const below = (data[at + 3] / 255) * (1 - alpha);
        const all = alpha + below;
        for (let c = 0; c < 3; c++) data[at + c] = (rgb[c] * alpha + data[at + c] * below) / all;
        data[at + 3] = 255 * all;
      }
    }
  }
  const sheet = new OffscreenCanvas(W, H);
  sheet.getContext('2d')?.putImageData(specks, 0, 0);
  g.drawImage(sheet, 0, 0);
}

function speckled(size: number, color: string, n: number, a: number, seed: number): Surface {
  return {
    size,
    draw(g, w, h) {
      g.fillStyle = color;
      g.fillRect(0, 0, w, h);
      noise(g, w, h, n, a, seed);
    },
  };
}

function brick(g: CanvasRenderingContext2D, w: number, h: number) {
  const r = rng(2);
  g.fillStyle = '#6e3b2a';
  g.fillRect(0, 0, w, h);
  for (let row = 0; row < BRICK.courses; row++) {
    for (let i = -1; i < 9; i++) {
      const c = 90 + 40 * r();
      g.fillStyle = `rgb(${Math.floor(c + 40)},${Math.floor(c * 0.55)},${Math.floor(c * 0.4)})`;
      g.fillRect(i * BRICK.w + (row % 2) * 16 + 1, row * BRICK.h + 1, 30, 14);
    }
  }
  noise(g, w, h, 3000, 0.08, 3);
}

function wood(g: CanvasRenderingContext2D, w: number, h: number) {
  const r = rng(5);
  g.fillStyle = '#6b4a2e';
  g.fillRect(0, 0, w, h);
  for (let y = 0; y < h; y += 32) {
    g.fillStyle = `rgba(0,0,0,${0.12 + 0.12 * r()})`;
    g.fillRect(0, y, w, 2);
  }
  const either = (a: number, b: number) => (r() < 0.5 ? a : b);
  for (let i = 0; i < 400; i++) {
    const y = r() * h;
    const wobble = () => y + (r() - 0.5) * 6;
    g.strokeStyle = `rgba(${either(60, 140)},${either(38, 95)},${either(20, 58)},0.1)`;
    g.beginPath();
    g.moveTo(0, y);
    g.bezierCurveTo(w / 3, wobble(), (2 * w) / 3, wobble(), w, y);
    g.stroke();
  }
}

function pavement(g: CanvasRenderingContext2D, w: number, h: number) {
  g.fillStyle = '#8a857b';
  g.fillRect(0, 0, w, h);
  g.fillStyle = 'rgba(40,38,34,0.6)';
  for (let at = 0; at < w; at += 64) {
    g.fillRect(at, 0, 2, h);
    g.fillRect(0, at, w, 2);
  }
  noise(g, w, h, 6000, 0.08, 8);
}

function facade(g: CanvasRenderingContext2D, w: number, h: number) {
  g.fillStyle = '#b9a78a';
  g.fillRect(0, 0, w, h);
  noise(g, w, h, 8000, 0.05, 10);
  for (let j = 0; j < 3; j++) {
    for (let i = 0; i < 4; i++) {
      const x = 40 + 120 * i;
      const y = 30 + 160 * j;
      g.fillStyle = '#3a4048';
      g.fillRect(x, y, 64, 100);
      g.fillStyle = 'rgba(160,190,210,0.35)';
      g.fillRect(x + 4, y + 4, 26, 92);
      g.fillRect(x + 34, y + 4, 26, 92);
      g.fillStyle = '#e8e0d0';
      g.fillRect(x - 6, y + 100, 76, 8);
    }
  }
}

function shutter(g: CanvasRenderingContext2D, w: number, h: number) {
  g.fillStyle = '#5d6168';
  g.fillRect(0, 0, w, h);
  g.fillStyle = 'rgba(0,0,0,0.25)';
  for (let y = 0; y < h; y += 8) g.fillRect(0, y, w, 2);
  g.fillStyle = 'rgba(220,60,90,0.8)';
  g.font = 'bold 44px sans-serif';
  g.fillText('TAG', 60, 150);
}
