import { dice } from '../../kit/random';
import { radians, type Vec2 } from '../../kit/vector';
import type { Leaf } from './leaf';

/** How a twig with its leaves is painted, in parts of the picture's height. */
export interface Spray {
  leaf: Leaf;
  /** Length of a leaf, and the way along the twig from one to the next. */
  size: number;
  spacing: number;
  /** Side twigs on each side, their angle to the main twig and the length of the lowest. */
  twigs: number;
  spread: number;
  reach: number;
  /** Share of their angle that side twigs lose on their way. */
  curl?: number;
  /** Angle of a leaf to its twig. */
  angle: number;
  /** Share of the main twig that has no leaves. */
  bare?: number;
  colour: { hue: number; saturation: number; light: readonly [back: number, front: number] };
}

export interface Stem {
  path: Vec2[];
  width: number;
}

export interface Placed {
  at: Vec2;
  /** Degrees to the right from pointing up. */
  turn: number;
  size: number;
  /** 0 lies at the back, 1 in front. */
  front: number;
  /** 0 falls first, 1 last. */
  stay: number;
}

/** Grows a twig from the middle of the lower edge; y points up. */
export function grown({ size, spacing, twigs, spread, reach, curl = 0.25, angle, bare = 0.3 }: Spray) {
  const chance = dice(7);
  const stems: Stem[] = [];
  const leaves: Placed[] = [];
  const leaf = (at: Vec2, turn: number) => {
    const lean = turn + chance(-14, 14);
    leaves.push({ at, turn: lean, size: size * chance(0.78, 1.12), front: chance(), stay: chance() });
  };

  const grow = (from: Vec2, turn: number, length: number, width: number, naked: number) => {
    const path = [from];
    const count = Math.max(2, Math.round(length / spacing));
    for (let i = 1; i <= count; i++) {
      const [x, y] = path[i - 1];
      const bend = turn * (1 - curl * (i / count)) + (i % 2 ? 5 : -5);
      const at: Vec2 = [
        x + (Math.sin(radians(bend)) * length) / count,
        y + (Math.cos(radians(bend)) * length) / count,
      ];
      path.push(at);
      const open = i === count ? angle * 0.5 : angle;
      if (i >= naked * count) for (const side of [-1, 1]) leaf(at, bend + side * open);
    }
    leaf(path[count], turn * (1 - curl));
    stems.push({ path, width });
    return path;
  };

  const main = grow([0.5, 0], 0, 0.98 - size * 0.95, 0.011, bare);
  for (let i = 0; i < twigs; i++) {
    const part = bare / 3 + (0.62 * i) / twigs;
    for (const side of [-1, 1]) {
      const from = main[Math.round((part + (side > 0 ? 0.5 / twigs : 0)) * (main.length - 1))];
      grow(from, side * spread * chance(0.85, 1.1), reach * (1 - part * 0.75), 0.006, bare * 0.7);
    }
  }
  return { stems, leaves: leaves.sort((a, b) => a.front - b.front) };
}
