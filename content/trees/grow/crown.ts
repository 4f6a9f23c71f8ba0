import { type Dice, direction } from '../../kit/random';
import { add, bearing, distance, lerp, scale, type Vec3 } from '../../kit/vector';
import { along, type Curve } from '../shape/curve';

/** A crown is a heap of pads: the masses of leaves that hang together on one limb. */
export interface Pad {
  at: Vec3;
  radius: number;
}

export interface Crown {
  /** Half the crown's width at a height in metres; nothing grows outside. */
  outline: Curve;
  pads: number;
  /** Radius of the pads, in parts of the half width around them. */
  size: number;
  /** Places on each pad that twigs grow to. */
  goals: number;
}

const TRIES = 60;

/** Sets each pad where it stands furthest from the others, touching the outline from within. */
export function pads({ outline, pads: count, size }: Crown, chance: Dice): Pad[] {
  const [bottom, top] = [outline[0][0], outline[outline.length - 1][0]];
  const widest = Math.max(...outline.map(([, width]) => width));
  const made: Pad[] = [];
  const candidate = (): Pad => {
    const height = chance(bottom, top);
    const width = along(outline, height);
    const radius = lerp(width, widest, 0.35) * size;
    const out = Math.max(0, width - radius) * chance() ** 0.3;
    const y = Math.min(top - radius * 0.8, Math.max(bottom + radius * 0.8, height));
    return { at: add([0, y, 0], scale(bearing(chance(0, 360)), out)), radius };
  };
  const room = (pad: Pad) =>
    Math.min(...made.map((other) => distance(pad.at, other.at) / (pad.radius + other.radius)), 9);
  while (made.length < count) {
    const candidates = Array.from({ length: TRIES }, candidate);
    made.push(candidates.reduce((best, next) => (room(next) > room(best) ? next : best)));
  }
  return made;
}

/** Places in the light that twigs grow to: more of them at the pads' upper and outer sides. */
export const goals = (crown: readonly Pad[], count: number, chance: Dice): Vec3[] =>
  crown.flatMap(({ at, radius }) =>
    Array.from({ length: count }, () => {
      const [x, y, z] = direction(chance);
      const way: Vec3 = [x, y < -0.2 && chance() < 0.6 ? -y : y, z];
      return add(at, scale(way, radius * chance(0.45, 1)));
    }),
  );
