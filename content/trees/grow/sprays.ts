import { type Dice, direction } from '../../kit/random';
import {
  add,
  blend,
  clamp,
  cross,
  distance,
  scale,
  subtract,
  sum,
  UP,
  unit,
  upright,
  type Vec3,
} from '../../kit/vector';
import type { Pad } from './crown';

/** A place on a branch, and the way that a twig takes from there. */
export interface Bud {
  at: Vec3;
  way: Vec3;
  /** Metres that it may grow, where that is known. */
  reach?: number;
}

/** A flat picture of a twig: it begins at one point, runs along one arm and reaches to both sides by the other. */
export interface Spray {
  at: Vec3;
  along: Vec3;
  across: Vec3;
  normal: Vec3;
}

interface Size {
  length: number;
  /** Metres that a spray reaches beyond its bud at most; longer ones begin before it. */
  beyond: number;
  /** At 1 sprays hang straight down, at 0 they go their own way. */
  droop: number;
  /** Height that must stay free. */
  clear: number;
}

const DOWN: Vec3 = [0, -1, 0];
const SHORTEST = 0.3;

/** Hangs sprays on the given buds, as many as wanted and as evenly as can be. */
export function sprays(buds: readonly Bud[], count: number, size: Size, crown: readonly Pad[], chance: Dice) {
  const { length, beyond, droop, clear } = size;
  const middle = scale(sum(...crown.map((pad) => pad.at)), 1 / crown.length);
  const top = Math.max(...crown.map((pad) => pad.at[1] + pad.radius));
  return even(buds, count, chance).map(({ at, way, reach = length }): Spray => {
    const pad = crown.reduce((best, next) => (depth(next, at) < depth(best, at) ? next : best));
    const out = unit(add(unit(subtract(at, pad.at)), scale(unit(subtract(at, middle)), 0.7)));
    const high = clamp((at[1] - middle[1]) / (top - middle[1]));

    const free = unit(sum(scale(way, 0.6), scale(out, 0.6), scale(direction(chance), 0.5)));
    const ahead = unit(blend(free, DOWN, droop * (1 - 0.3 * high)));
    const face = upright(add(out, scale(direction(chance), 0.7)), ahead);

    const room = ahead[1] < 0 ? Math.max(SHORTEST, (at[1] - clear) / -ahead[1]) : Infinity;
    const long = Math.min(room, reach * (1 - 0.45 * high * droop) * chance(0.82, 1.15));
    return {
      at: add(at, scale(ahead, Math.min(0, beyond - long))),
      along: scale(ahead, long),
      across: scale(unit(cross(ahead, face)), Math.max(long, reach * 0.7) / 2),
      normal: unit(add(out, scale(UP, 0.25))),
    };
  });
}

const depth = (pad: Pad, at: Vec3) => distance(pad.at, at) / pad.radius;

/** Picks buds that keep a distance from each other, and lowers it until there are enough. */
function even(buds: readonly Bud[], count: number, chance: Dice): Bud[] {
  const waiting = buds.map((bud) => ({ bud, order: chance() })).sort((a, b) => a.order - b.order);
  const picked: Bud[] = [];
  for (let apart = 2; picked.length < count && apart > 0.02; apart *= 0.9) {
    for (const { bud } of waiting) {
      if (picked.length < count && picked.every((other) => distance(other.at, bud.at) > apart))
        picked.push(bud);
    }
  }
  return picked;
}
