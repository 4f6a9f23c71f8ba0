// What cars wait for where their way meets the tram's, another lane or that of people on foot. Metres and seconds.
import { type Object3D, Vector3 } from 'three';
import type { CarRecord } from '../traffic';
import type { Rect } from '../types';
import { CAR, SECTION } from './bodies';
import { type Halt, haltsOf } from './halts';
import type { TrafficRoute } from './routes';

interface Tram {
  /** Sections of the tram; the group that holds them is visible while it is there. */
  tramCars?: readonly Object3D[];
}

interface Others {
  /** Does anybody walk over this part of the road? */
  walkedOn(part: Rect): boolean;
  /** Is a car on another route there? Or, for those who yield: does one come? */
  drivenOn(part: Rect, R: TrafficRoute, yields: boolean): boolean;
}

/** They look so far ahead for the place to halt. */
const FAR = 11;
/** m/s² by which a car gets faster. */
export const PULL = 3;
/** m/s at which the tram comes while a car gets over the track; and so far from the middle of it one at its stop counts. */
const PACE = 11;
const START = 20;
/** Slower than that, the tram stands. */
const STANDS = 0.3;

const way = new Vector3();

export function createCrossings(tram: Tram, { walkedOn, drivenOn }: Others) {
  const sections: { was: Vector3; speed: Vector3 }[] = [];

  /** To be called every frame: sees where the tram is going. */
  function watch(dt: number) {
    if (!dt || !tram.tramCars) return;
    for (let i = 0; i < tram.tramCars.length; i++) {
      const { position } = tram.tramCars[i];
      sections[i] ??= { was: position.clone(), speed: new Vector3() };
      const { was, speed } = sections[i];
      speed.subVectors(position, was).divideScalar(dt);
      was.copy(position);
    }
  }

  /**
   * How far a car is from where it has to halt; infinite when the way is free. At `end` on its way it would come to stand
   * for others: if that is on or right behind a part, it doesn't drive onto it.
   */
  function halt(car: CarRecord, end: number): number {
    const { R, s } = car;
    let nearest = Number.POSITIVE_INFINITY;
    for (const place of haltsOf(R)) {
      const { line, part, yields } = place;
      const left = line - s;
      if (left < 0 || left > FAR || left >= nearest) continue;
      const taken = part
        ? walkedOn(part) || (yields !== undefined && drivenOn(part, R, yields))
        : comes(place, car);
      if (taken || end < place.to + CAR.end) nearest = left;
    }
    return nearest;
  }

  function comes({ x, z, from, to }: Halt, { s, v, vmax }: CarRecord): boolean {
    const { tramCars } = tram;
    if (!tramCars?.[0].parent?.visible) return false;
    // Until it is over; whoever starts from the line takes longer.
    const seconds = (to + CAR.end - s) / vmax + (vmax - v) ** 2 / (2 * PULL * vmax);
    for (const { was, speed } of sections) {
      way.set(x - was.x, 0, z - was.z);
      const d = way.length();
      const closer = speed.dot(way) / d;
      const half = (to - from) / 2;
      let reach = half;
      if (closer > STANDS) reach += PACE * seconds;
      else if (speed.length() < STANDS) reach = Math.max(half, START);
      if (d < reach + SECTION.end) return true;
    }
    return false;
  }

  return { watch, halt };
}
