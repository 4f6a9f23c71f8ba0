// The skin of a bud's core: packed bracts with a pair of hairs at each tip. The calyxes that stand on the core are
// too few to hide it, and from a step away the eye takes the painted ones for more of them.
import { DataTexture, LinearFilter, LinearMipmapLinearFilter, RepeatWrapping } from 'three';
import { clamp, mulberry, sstep } from '../core/rng';
import { once } from './lazy';

const SIZE = 256;
/** Bracts across and along one tile; even, because every second row is moved by half a bract. */
const ACROSS = 6;
const ALONG = 6;

interface Bract {
  /** Middle, in tiles. */
  x: number;
  y: number;
  size: number;
}

/** Red and green hold the slope across and along, blue the light (dark in the gaps), alpha the hairs. */
export const bractTex = once(() => {
  const bracts = layOut();
  const { height, light } = relief(bracts);
  const hairs = drawHairs(bracts);
  const data = new Uint8Array(4 * SIZE * SIZE);
  const at = (x: number, y: number) => height[((y + SIZE) % SIZE) * SIZE + ((x + SIZE) % SIZE)];
  const slope = (h: number) => 127.5 + 127.5 * clamp(12 * h, -1, 1);
  for (let y = 0; y < SIZE; y++)
    for (let x = 0; x < SIZE; x++) {
      const i = y * SIZE + x;
      data[4 * i] = slope(at(x + 1, y) - at(x - 1, y));
      data[4 * i + 1] = slope(at(x, y + 1) - at(x, y - 1));
      data[4 * i + 2] = 255 * light[i];
      data[4 * i + 3] = hairs[i];
    }
  const texture = new DataTexture(data, SIZE, SIZE);
  texture.wrapS = texture.wrapT = RepeatWrapping;
  texture.magFilter = LinearFilter;
  texture.minFilter = LinearMipmapLinearFilter;
  texture.generateMipmaps = true;
  texture.anisotropy = 4;
  texture.needsUpdate = true;
  return texture;
});

function layOut(): Bract[] {
  const r = mulberry(21);
  return Array.from({ length: ACROSS * ALONG }, (_, i) => {
    const row = Math.floor(i / ACROSS);
    return {
      x: ((i % ACROSS) + (row % 2) / 2 + 0.45 * (r() - 0.5)) / ACROSS,
      y: (row + 0.5 * (r() - 0.5)) / ALONG,
      size: 0.8 + 0.45 * r(),
    };
  });
}

/** Overlapping teardrops: each bract is a dome that rises towards its tip and covers the foot of the next row. */
function relief(bracts: Bract[]) {
  const height = new Float32Array(SIZE * SIZE);
  const light = new Float32Array(SIZE * SIZE);
  for (let i = 0; i < height.length; i++) {
    const px = (i % SIZE) / SIZE;
    const py = Math.floor(i / SIZE) / SIZE;
    let first = 0;
    let second = 0;
    for (const b of bracts) {
      const dx = wrapped(px - b.x) * ACROSS;
      const dy = wrapped(py - b.y) * ALONG;
      // Narrow towards the tip.
      const d = Math.hypot(dx * (1.25 + 0.55 * dy), dy * 0.8) / b.size;
      const h = Math.max(0, 1 - d * d) * (0.75 + 0.35 * dy);
      if (h > first) {
        second = first;
        first = h;
      } else if (h > second) second = h;
    }
    height[i] = first;
    light[i] = sstep(0, 0.35, first - 0.6 * second) * (0.45 + 0.55 * first);
  }
  return { height, light };
}

function wrapped(d: number) {
  return d - Math.round(d);
}

/** How much of every pixel a hair covers, 0 to 255; rows count upwards. */
function drawHairs(bracts: Bract[]) {
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = SIZE;
  const g = canvas.getContext('2d', { willReadFrequently: true });
  if (!g) throw new Error('This page has no 2D canvas.');
  const r = mulberry(8);
  g.strokeStyle = '#fff';
  g.lineCap = 'round';
  for (const b of bracts) {
    for (const side of [-1, 1]) {
      const out = side * (10 + 16 * r());
      const up = 12 + 22 * r();
      const curl = side * (8 - 22 * r());
      g.lineWidth = 2 + 1.2 * r();
      // The tile goes on at its other edges.
      for (const sx of [-SIZE, 0, SIZE])
        for (const sy of [-SIZE, 0, SIZE]) {
          const x = b.x * SIZE + sx;
          const y = b.y * SIZE + 0.35 * (SIZE / ALONG) + sy;
          g.beginPath();
          g.moveTo(x, y);
          g.quadraticCurveTo(x + out, y + 0.3 * up, x + out + curl, y + up);
          g.stroke();
        }
    }
  }
  const { data } = g.getImageData(0, 0, SIZE, SIZE);
  return Uint8Array.from({ length: SIZE * SIZE }, (_, i) => data[4 * i + 3]);
}
