import { clamp, lerp } from '../../kit/vector';
import { noise, rough } from './noise';

export type Colour = readonly [red: number, green: number, blue: number];

/** The colour of a bark at a place of its picture; x goes around the trunk, y up. */
export type Bark = (x: number, y: number) => Colour;

const channels = (value: (channel: 0 | 1 | 2) => number): Colour => [value(0), value(1), value(2)];
const rgb = (hex: string) => channels((i) => parseInt(hex.slice(i * 2 + 1, i * 2 + 3), 16));
const between = (a: Colour, b: Colour, t: number) => channels((i) => lerp(a[i], b[i], t));
const times = (colour: Colour, k: number) => channels((i) => colour[i] * k);
const step = (from: number, to: number, x: number) => clamp((x - from) / (to - from));

/** Long plates with dark cracks between them; across and up count them. */
export function furrowed(
  crack: string,
  plate: string,
  { across = 12, up = 9, wide = 0.5, moss = 0.25, seed = 1 } = {},
): Bark {
  const [dark, light, green] = [rgb(crack), rgb(plate), rgb('#6f7350')];
  const height = (x: number, y: number) => {
    const drift =
      (noise(x, y, 4, up * 2, seed) - 0.5) * 0.12 + (noise(x, y, across, up * 5, seed + 1) - 0.5) * 0.03;
    const ridge = Math.abs(noise((x + drift + 1) % 1, y, across, up, seed + 9) * 2 - 1);
    const split = Math.abs(noise(x, (y + drift + 1) % 1, across, up * 5, seed + 10) * 2 - 1);
    return step(0.03, wide, ridge) * (0.55 + 0.45 * step(0, 0.25, split));
  };
  return (x, y) => {
    const h = height(x, y);
    const lit = (h - height((x + 0.99) % 1, y)) * 0.5;
    const fine = rough(x, y, across * 3, up * 12, seed + 20, 2);
    const tone = between(dark, light, clamp(h * 0.8 + lit + (fine - 0.4) * 0.45));
    return between(tone, green, moss * step(0.5, 0.75, noise(x, y, 3, 5, seed + 30)));
  };
}

/** Thin flakes that have come off at different times, each with the colour of its age. */
export function patchy(ages: readonly string[], seed = 1): Bark {
  const colours = ages.map(rgb);
  return (x, y) => {
    const drift = (rough(x, y, 6, 24, seed + 60, 2) - 0.5) * 0.2;
    const height = (age: number) => rough((x + drift + 1) % 1, y, 4, 13, seed + age * 7, 3);
    const layers = colours.map((colour, age) => ({ colour, height: height(age) }));
    const [top, next] = layers.sort((a, b) => b.height - a.height);
    const rim = 1 - 0.3 * (1 - step(0, 0.02, top.height - next.height));
    return times(top.colour, rim * lerp(0.86, 1.1, rough(x, y, 24, 96, seed + 50, 2)));
  };
}

/** A smooth skin with short cross lines. */
export function banded(skin: string, line: string, { amount = 0.5, seed = 1 } = {}): Bark {
  const [base, mark] = [rgb(skin), rgb(line)];
  return (x, y) => {
    const fine = rough(x, y, 10, 30, seed, 3);
    const row = noise(x, y, 9, 130, seed + 3) * lerp(0.6, 1, noise(x, y, 3, 30, seed + 4));
    const ring = step(0.72, 0.95, noise(x, y, 2, 40, seed + 6)) * 0.25;
    const few = 0.72 - amount * 0.2;
    return between(times(base, lerp(0.75, 1.2, fine) - ring), mark, 0.8 * step(few, few + 0.08, row));
  };
}
