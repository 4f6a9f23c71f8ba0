// The painted surfaces of plants and pots. Each is drawn once, at first use, and comes out the same on every run.
import { CanvasTexture, Matrix3, SRGBColorSpace } from 'three';
import { mulberry, sstep } from '../../core/rng';
import { once } from '../lazy';
import { SHARP } from '../texfiles';
import { tiled } from '../tiling';

export type Draw = (g: CanvasRenderingContext2D, w: number, h: number) => void;

/**
 * A texture painted on a canvas of `w` × `h` pixels, as soon as anybody asks for its picture: the game need not wait for
 * what is not seen yet. `srgb` is false for data such as heights. With `sharp` below 1 the finished picture is made
 * smaller by it.
 */
export function canvasTex(w: number, h: number, draw: Draw, srgb = true, sharp = 1): CanvasTexture {
  const canvas = document.createElement('canvas');
  canvas.width = w;
  canvas.height = h;
  const texture = new PaintedTexture(canvas);
  const keep = (value: unknown) =>
    Object.defineProperty(texture.source, 'data', { value, writable: true, configurable: true });
  Object.defineProperty(texture.source, 'data', {
    configurable: true,
    get() {
      keep(canvas);
      const g = canvas.getContext('2d');
      if (!g) throw new Error('This page has no 2D canvas.');
      draw(g, w, h);
      if (sharp === 1) return canvas;
      const small = Object.assign(document.createElement('canvas'), { width: w * sharp, height: h * sharp });
      small.getContext('2d')?.drawImage(canvas, 0, 0, small.width, small.height);
      keep(small);
      return small;
    },
    set: keep,
  });
  if (srgb) texture.colorSpace = SRGBColorSpace;
  texture.anisotropy = 8;
  return texture;
}

/** Draws into one rectangle of a picture that holds several: nothing gets over its edges. */
export function within(g: CanvasRenderingContext2D, x: number, y: number, w: number, h: number, draw: Draw) {
  g.save();
  g.beginPath();
  g.rect(x, y, w, h);
  g.clip();
  g.translate(x, y);
  draw(g, w, h);
  g.restore();
}

const UPSIDE_DOWN = new Matrix3().set(1, 0, 0, 0, -1, 1, 0, 0, 1);

/**
 * Turning a canvas over on its way to the graphics card takes the browser longer than all the rest of it: this one goes
 * as it is, and its coordinates are turned over instead. A picture that later takes the canvas's place is as it should
 * be. Not for normal maps, whose green would point the other way.
 */
class PaintedTexture extends CanvasTexture {
  constructor(canvas: HTMLCanvasElement) {
    super(canvas);
    this.flipY = false;
  }

  override updateMatrix() {
    super.updateMatrix();
    if (this.image instanceof HTMLCanvasElement) this.matrix.premultiply(UPSIDE_DOWN);
  }
}

export const leafTex = once(() => canvasTex(128, 512, drawLeaflet));
export const cotyTex = once(() => canvasTex(128, 256, drawCotyledon));
export const soilTex = once(() => canvasTex(512, 512, drawSoil, true, SHARP));
export const feltTex = once(() => tiled(canvasTex(256, 256, drawFelt), 4));

/** Half the width of a leaflet at the part `t` of its length from the base, in widths of the canvas. */
export function leafHW(t: number) {
  const base = 0.4 * Math.sin(Math.PI * t ** 0.72) ** 0.9;
  const fade = sstep(0.06, 0.18, t) * (1 - sstep(0.9, 0.99, t));
  return base + 0.07 * fade * ((15 * t) % 1) * (0.5 + 1.6 * base);
}

/** One leaflet, its base at the bottom; the leaf material's alpha test cuts it out along its outline. */
function drawLeaflet(g: CanvasRenderingContext2D, w: number, h: number, halfWidth = leafHW) {
  const STEPS = 400;
  const outline = new Path2D();
  for (let i = 0; i <= STEPS; i++) outline.lineTo(w / 2 + halfWidth(i / STEPS) * w, h * (1 - i / STEPS));
  for (let i = STEPS; i >= 0; i--) outline.lineTo(w / 2 - halfWidth(i / STEPS) * w, h * (1 - i / STEPS));
  outline.closePath();
  const across = g.createLinearGradient(0, 0, w, 0);
  across.addColorStop(0, '#3f6a29');
  across.addColorStop(0.5, '#5a8a3a');
  across.addColorStop(1, '#3f6a29');
  g.fillStyle = across;
  g.fill(outline);

  g.save();
  g.clip(outline);
  const r = mulberry(5);
  for (let i = 0; i < 2600; i++) {
    const red = r() < 0.5 ? 20 : 120;
    const green = r() < 0.5 ? 40 : 150;
    // Opacity apart from the colour: a text with a long fraction takes the canvas longer to read than a dot to paint.
    g.fillStyle = `rgb(${red},${green},20)`;
    g.globalAlpha = 0.05 + 0.05 * r();
    dot(g, r() * w, r() * h, 1 + 3 * r());
  }
  g.globalAlpha = 1;
  const along = g.createLinearGradient(0, h, 0, 0);
  along.addColorStop(0, 'rgba(0,0,0,0.18)');
  along.addColorStop(0.5, 'rgba(0,0,0,0)');
  along.addColorStop(1, 'rgba(255,255,200,0.06)');
  g.fillStyle = along;
  g.fillRect(0, 0, w, h);

  g.strokeStyle = 'rgba(205,228,150,0.8)';
  g.lineWidth = 3;
  g.beginPath();
  g.moveTo(w / 2, h);
  g.lineTo(w / 2, 0);
  g.stroke();

  // One vein runs into every tooth of the edge.
  g.strokeStyle = 'rgba(190,220,140,0.42)';
  g.lineWidth = 1.3;
  for (let k = 1; k <= 14; k++) {
    const t = (k + 0.96) / 15;
    if (t > 0.97) break;
    const out = 0.96 * halfWidth(t) * w;
    for (const side of [-1, 1]) {
      g.beginPath();
      g.moveTo(w / 2, h * (1 - t + 0.09));
      g.quadraticCurveTo(w / 2 + side * 0.45 * out, h * (1 - t + 0.035), w / 2 + side * out, h * (1 - t));
      g.stroke();
    }
  }
  g.restore();
  g.strokeStyle = 'rgba(25,45,18,0.55)';
  g.lineWidth = 1.2;
  g.stroke(outline);
}

/** A filled circle. */
export function dot(g: CanvasRenderingContext2D, x: number, y: number, radius: number) {
  g.beginPath();
  g.arc(x, y, radius, 0, 2 * Math.PI);
  g.fill();
}

function drawCotyledon(g: CanvasRenderingContext2D, w: number, h: number) {
  const green = g.createRadialGradient(w / 2, h / 2, 4, w / 2, h / 2, 0.6 * w);
  green.addColorStop(0, '#86ad55');
  green.addColorStop(1, '#567f35');
  g.fillStyle = green;
  g.beginPath();
  g.ellipse(w / 2, 0.55 * h, 0.45 * w, 0.44 * h, 0, 0, 2 * Math.PI);
  g.fill();
  g.strokeStyle = 'rgba(220,235,170,.6)';
  g.lineWidth = 2;
  g.beginPath();
  g.moveTo(w / 2, h);
  g.lineTo(w / 2, 0.2 * h);
  g.stroke();
}

function drawSoil(g: CanvasRenderingContext2D, w: number, h: number) {
  g.fillStyle = '#2b1f15';
  g.fillRect(0, 0, w, h);
  clods(g, w, h, 10, 420, 13);
  const r = mulberry(9);
  for (let i = 0; i < 9000; i++) {
    const kind = r();
    const pale = kind < 0.03;
    const alpha = pale ? 0.85 : 0.3 + 0.4 * r();
    const x = r() * w;
    const y = r() * h;
    const radius = pale ? 1.5 + 2.5 * r() : 0.6 + 2.2 * r();
    if (pale) {
      // Half sunk in, with a shadow on one side.
      g.globalAlpha = 0.5;
      g.fillStyle = '#0a0604';
      dot(g, x + 1.2, y + 1.4, radius + 1);
    }
    if (pale) g.fillStyle = '#e6e1d2';
    else g.fillStyle = kind < 0.5 ? '#463220' : '#0f0a06';
    g.globalAlpha = alpha;
    dot(g, x, y, radius);
  }
  // Crumbs lie over some of the grains, which else look strewn on.
  clods(g, w, h, 11, 300, 6);
  g.globalAlpha = 1;
}

/** Lumps of soil, lit from one side; `more` is by how much the largest exceed the smallest. */
function clods(g: CanvasRenderingContext2D, w: number, h: number, seed: number, count: number, more: number) {
  const r = mulberry(seed);
  for (let i = 0; i < count; i++) {
    const x = r() * w;
    const y = r() * h;
    const radius = 5 + more * r() ** 2;
    g.globalAlpha = 0.35;
    g.fillStyle = '#0d0805';
    dot(g, x + 0.2 * radius, y + 0.25 * radius, radius);
    g.globalAlpha = 0.5;
    g.fillStyle = i % 3 ? '#33251a' : '#46331f';
    dot(g, x, y, 0.9 * radius);
  }
}

function drawFelt(g: CanvasRenderingContext2D, w: number, h: number) {
  g.fillStyle = '#2a2925';
  g.fillRect(0, 0, w, h);
  const r = mulberry(3);
  for (let i = 0; i < 5000; i++) {
    const red = r() < 0.5 ? 60 : 10;
    const green = r() < 0.5 ? 58 : 10;
    const blue = r() < 0.5 ? 50 : 8;
    g.fillStyle = `rgba(${red},${green},${blue},.35)`;
    g.fillRect(r() * w, r() * h, 1 + 3 * r(), 1);
  }
}
