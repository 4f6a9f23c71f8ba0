import { add, distance, scale, subtract, sum, UP, unit, type Vec3 } from '../../kit/vector';
import type { Bud } from './sprays';

/** One step of a branch; the first shoot is the foot of the trunk and its own parent. */
export interface Shoot extends Bud {
  parent: number;
}

export interface Habit {
  step: number;
  /** How much a branch keeps its direction, and how much it strives upwards. */
  stiff: number;
  rise: number;
}

const ROUNDS = 200;

/**
 * Lets branches grow to all goals. In each round every goal pulls at the nearest shoot, and each shoot that is pulled
 * grows one step; a goal that has been reached pulls no more.
 */
export function grow(trunk: readonly Vec3[], goals: readonly Vec3[], { step, stiff, rise }: Habit): Shoot[] {
  const shoots = trunk.map(
    (at, i): Shoot => ({
      at,
      parent: Math.max(0, i - 1),
      way: i ? unit(subtract(at, trunk[i - 1])) : UP,
    }),
  );
  let waiting = goals.map((at) => ({ at, nearest: 0, distance: Infinity }));
  let seen = 0;
  for (let round = 0; round < ROUNDS && waiting.length; round++) {
    for (const goal of waiting) {
      for (let i = seen; i < shoots.length; i++) {
        const away = distance(goal.at, shoots[i].at);
        if (away < goal.distance) Object.assign(goal, { nearest: i, distance: away });
      }
    }
    seen = shoots.length;
    waiting = waiting.filter((goal) => goal.distance > step * 1.2);

    const pulls = new Map<number, Vec3>();
    for (const { at, nearest } of waiting) {
      const pull = unit(subtract(at, shoots[nearest].at));
      pulls.set(nearest, add(pulls.get(nearest) ?? [0, 0, 0], pull));
    }
    for (const [parent, pull] of pulls) {
      const from = shoots[parent];
      const way = unit(sum(unit(pull), scale(from.way, stiff), scale(UP, rise)));
      const at = add(from.at, scale(way, step));
      const taken = shoots.some((other) => distance(other.at, at) < step * 0.4);
      if (!taken) shoots.push({ at, parent, way });
    }
    if (shoots.length === seen) break;
  }
  return shoots;
}
