// Normal maps worked out from height functions, for what the hands are made of and what they hold.
import { pixelTex, tiled } from '../../room/tiling';

/** The height at a pixel; it should go on over the edges where it began. */
export type Height = (i: number, j: number) => number;

/** A normal map of `size` pixels each way that repeats so many times over a texture space. */
export function relief(size: number, height: Height, across: number, up: number) {
  return tiled(pixelTex(noiseNormal(size, height), size, size), across, up);
}

/** The pixels of a normal map, row by row; it repeats without a seam if the heights do. */
export function noiseNormal(size: number, height: Height): Uint8Array<ArrayBuffer> {
  const heights = new Float32Array(size * size);
  for (let j = 0; j < size; j++) for (let i = 0; i < size; i++) heights[j * size + i] = height(i, j);
  const at = (i: number, j: number) => heights[((j + size) % size) * size + ((i + size) % size)];

  const pixels = new Uint8Array(4 * size * size);
  const colour = (v: number) => Math.round((v * 0.5 + 0.5) * 255);
  for (let j = 0; j < size; j++)
    for (let i = 0; i < size; i++) {
      const dx = at(i + 1, j) - at(i - 1, j);
      const dy = at(i, j + 1) - at(i, j - 1);
      const length = Math.hypot(dx, dy, 1);
      const k = 4 * (j * size + i);
      pixels[k] = colour(-dx / length);
      pixels[k + 1] = colour(-dy / length);
      pixels[k + 2] = colour(1 / length);
      pixels[k + 3] = 255;
    }
  return pixels;
}
