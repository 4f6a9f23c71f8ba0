// Wood and cloth as pixels: light patterns that the colour of a material is multiplied with. Computed instead of
// drawn, so furniture can be built without a page.
import { SRGBColorSpace } from 'three';
import { clamp, hashN, sstep } from '../../core/rng';
import { once } from '../lazy';
import { pixelTex, tiled } from '../tiling';

type Paint = (u: number, v: number) => [red: number, green: number, blue: number];

/** A seamless texture whose u and v count metres, not repeats. */
function tile(width: number, height: number, metresU: number, metresV: number, paint: Paint) {
  const data = new Uint8Array(4 * width * height);
  for (let y = 0, i = 0; y < height; y++) {
    for (let x = 0; x < width; x++, i += 4) {
      const rgb = paint(x / width, y / height);
      for (let c = 0; c < 3; c++) data[i + c] = 255 * clamp(rgb[c], 0, 1);
      data[i + 3] = 255;
    }
  }
  const t = pixelTex(data, width, height);
  t.colorSpace = SRGBColorSpace;
  return tiled(t, 1 / metresU, 1 / metresV);
}

/** Smooth noise between 0 and 1 on a lattice of columns × rows that closes on itself; u and v run from 0 to below 1. */
function noise(columns: number, rows: number, seed: number) {
  const lattice = Float32Array.from({ length: columns * rows }, (_, i) => hashN(i, seed));
  // Called a million times while the room is built.
  return (u: number, v: number) => {
    const x = u * columns;
    const y = v * rows;
    const x0 = Math.floor(x);
    const y0 = Math.floor(y);
    const x1 = x0 + 1 === columns ? 0 : x0 + 1;
    const y1 = y0 + 1 === rows ? 0 : y0 + 1;
    const a = (x - x0) ** 2 * (3 - 2 * (x - x0));
    const b = (y - y0) ** 2 * (3 - 2 * (y - y0));
    const low = lattice[y0 * columns + x0] * (1 - a) + lattice[y0 * columns + x1] * a;
    const high = lattice[y1 * columns + x0] * (1 - a) + lattice[y1 * columns + x1] * a;
    return low * (1 - b) + high * b;
  };
}

const RINGS = 22;

/** Plain-sawn boards; the grain runs along u. */
export const woodTex = once(() => {
  const drift = noise(3, 5, 1);
  const sway = noise(7, 9, 2);
  const fibre = noise(24, 256, 3);
  const pores = noise(48, 200, 4);
  const tone = noise(2, 14, 5);
  return tile(512, 512, 1.1, 0.5, (u, v) => {
    const ring = v * RINGS + 5 * drift(u, v) + 0.9 * sway(u, v);
    const late = (ring - Math.floor(ring)) ** 2.2;
    const softened = late * (1 - sstep(0.86, 1, ring - Math.floor(ring)));
    const dark =
      0.34 * softened + 0.16 * fibre(u, v) + 0.14 * tone(u, v) + 0.2 * sstep(0.8, 0.95, pores(u, v));
    return [1 - 0.9 * dark, 1 - dark, 1 - 1.08 * dark];
  });
});

/** Upholstery: fulled wool, a little uneven. */
export const clothTex = once(() => {
  const nap = noise(6, 6, 6);
  const tuft = noise(40, 40, 7);
  const hair = noise(256, 256, 8);
  return tile(256, 256, 0.5, 0.5, (u, v) => {
    const light = 1 - 0.1 * nap(u, v) - 0.1 * tuft(u, v) - 0.2 * hair(u, v);
    return [light, light, light];
  });
});

/**
 * Across a tube that is seen from the front or the back: the gas shines brightest in the middle. `rim` is what is left
 * at the sides; the higher `focus`, the narrower the bright part.
 */
const tubeLight = (rim: number, focus: number) =>
  tile(2, 32, 1, 1, (_u, v) => {
    const light = rim + (1 - rim) * Math.abs(Math.sin(2 * Math.PI * (v + 1 / 64))) ** focus;
    return [light, light, light];
  });

export const neonTex = once(() => tubeLight(0.07, 8));
/** Frosted, and thick. */
export const bubbleTex = once(() => tubeLight(0.5, 3));

/** A lampshade from its lower to its upper rim, brightest beside the bulb. */
export const shadeTex = once(() =>
  tile(2, 64, 1, 1, (_u, v) => {
    const light = 0.55 + 0.45 * Math.exp(-(((v - 0.42) / 0.3) ** 2));
    return [light ** 0.6, light, light ** 1.5];
  }),
);
