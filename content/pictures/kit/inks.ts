import { clouds, hills, ramp, speck } from './noise';
import type { Ink } from './press';

/** Screen print: a flat, full layer with a pinhole here and there. */
export function flat(seed: number): Ink {
  return (tone, x, y) =>
    tone *
    (0.97 -
      0.5 *
        ramp(0.86, 0.93, hills(x / 1.6, y / 1.6, seed)) *
        ramp(0.55, 0.75, clouds(x / 90, y / 90, seed + 9)));
}

/** Tones as round dots on a slanted grid. */
export function dots(pitch: number, angle: number, seed = 1): Ink {
  const cos = (Math.cos(angle) * Math.PI * 2) / pitch;
  const sin = (Math.sin(angle) * Math.PI * 2) / pitch;
  const layer = flat(seed);
  return (tone, x, y) => {
    const screen = 0.5 - (Math.cos(x * cos + y * sin) + Math.cos(y * cos - x * sin)) / 4;
    return layer(ramp(screen - 0.08, screen + 0.08, tone * 1.1 - 0.03), x, y);
  };
}

/** Lithographic crayon: tones as a random grain. */
export function crayon(seed: number, size = 1.1): Ink {
  return (tone, x, y) => {
    const grain = 0.65 * hills(x / size, y / size, seed) + 0.35 * speck(x * 2, y * 2, seed + 5);
    return ramp(grain - 0.1, grain + 0.1, tone * 1.12 - 0.04) * 0.96;
  };
}

/** Wood type and blocks: the grain of the wood shows, and worn places take less ink. */
export function wood(seed: number, worn = 0.5, upright = false): Ink {
  return (tone, x, y) => {
    const [along, across] = upright ? [y, x] : [x, y];
    const grain = clouds(along / 70, across / 1.7, seed, 3);
    const wear = clouds(x / 26, y / 26, seed + 20);
    const gap = ramp(0.62, 0.8, grain * 0.55 + wear * worn * 0.75);
    const salt = ramp(0.8, 0.95, hills(x / 1.3, y / 1.3, seed + 40)) * ramp(0.42, 0.62, wear) * worn;
    return tone * (0.96 - 0.85 * gap - 0.6 * salt);
  };
}
