// Packed bracts for the cores of buds, whose own calyxes stand too far apart to hide them. Red and green hold the
// slope across and along, blue is dark in the gaps between the bracts.
import { RepeatWrapping } from 'three';
import { clamp, mulberry, sstep } from '../core/rng';
import { once } from './lazy';
import { canvasTex } from './plant-textures';

const SIZE = 256;
/** Bracts across and along one tile; even, because every second row is moved by half a bract. */
const ACROSS = 6;
const ALONG = 6;

export const bractTex = once(() => {
  const texture = canvasTex(SIZE, SIZE, drawBracts, false);
  texture.wrapS = texture.wrapT = RepeatWrapping;
  return texture;
});

function drawBracts(g: CanvasRenderingContext2D) {
  const { height, gap } = relief();
  const image = g.createImageData(SIZE, SIZE);
  const at = (x: number, y: number) => height[((y + SIZE) % SIZE) * SIZE + ((x + SIZE) % SIZE)];
  for (let y = 0; y < SIZE; y++)
    for (let x = 0; x < SIZE; x++) {
      const i = y * SIZE + x;
      image.data[4 * i] = 127.5 + 127.5 * clamp((at(x + 1, y) - at(x - 1, y)) * 12, -1, 1);
      // The canvas counts downwards, the texture upwards.
      image.data[4 * i + 1] = 127.5 + 127.5 * clamp((at(x, y - 1) - at(x, y + 1)) * 12, -1, 1);
      image.data[4 * i + 2] = 255 * gap[i];
      image.data[4 * i + 3] = 255;
    }
  g.putImageData(image, 0, 0);
}

/** Overlapping teardrops: each bract is a dome that rises towards its tip and covers the foot of the next row. */
function relief() {
  const r = mulberry(21);
  const cells = Array.from({ length: ACROSS * ALONG }, (_, i) => {
    const row = Math.floor(i / ACROSS);
    return {
      x: ((i % ACROSS) + (row % 2) / 2 + 0.3 * (r() - 0.5)) / ACROSS,
      y: (row + 0.3 * (r() - 0.5)) / ALONG,
      size: 0.85 + 0.3 * r(),
    };
  });
  const height = new Float32Array(SIZE * SIZE);
  const gap = new Float32Array(SIZE * SIZE);
  for (let i = 0; i < height.length; i++) {
    const px = (i % SIZE) / SIZE;
    const py = 1 - Math.floor(i / SIZE) / SIZE;
    let first = 0;
    let second = 0;
    for (const c of cells) {
      const dx = wrapped(px - c.x) * ACROSS;
      const dy = wrapped(py - c.y) * ALONG;
      // Narrow towards the tip.
      const d = Math.hypot(dx * (1.25 + 0.55 * dy), dy * 0.8) / c.size;
      const h = Math.max(0, 1 - d * d) * (0.75 + 0.35 * dy);
      if (h > first) {
        second = first;
        first = h;
      } else if (h > second) second = h;
    }
    height[i] = first;
    gap[i] = sstep(0, 0.35, first - 0.6 * second) * (0.55 + 0.45 * first);
  }
  return { height, gap };
}

function wrapped(d: number) {
  return d - Math.round(d);
}
