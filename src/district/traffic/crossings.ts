// What cars wait for where their way meets the tram's, another lane or that of people on foot. Metres and seconds.
import { type Object3D, Vector3 } from 'three';
import type { CarRecord } from '../traffic';
import type { Rect } from '../types';
import { CAR_END, type Halt, haltsOf } from './halts';
import type { TrafficRoute } from './routes';

interface Tram {
  /** Sections of the tram; the group that holds them is visible while it is there. */
  tramCars?: readonly Object3D[];
}

interface Others {
  /** Does anybody walk over this part of the road? */
  walkedOn(part: Rect): boolean;
  /** Does a car on another route come there? */
  drivenOn(part: Rect, R: TrafficRoute): boolean;
}

/** They look so far ahead for the place to halt. */
const FAR = 11;
/** Half a section. */
const SECTION_END = 6.3;
/** While a car gets over the track, the tram gets so many times as far, and from a stop so many metres. */
const PACE = 1.5;
const START = 18;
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
  function halt({ R, s }: CarRecord, end: number): number {
    let nearest = Number.POSITIVE_INFINITY;
    for (const place of haltsOf(R)) {
      const { line, part, yields } = place;
      const left = line - s;
      if (left < 0 || left > FAR || left >= nearest) continue;
      const taken = part ? walkedOn(part) || (yields && drivenOn(part, R)) : comes(place);
      if (taken || end < place.to + CAR_END) nearest = left;
    }
    return nearest;
  }

  function comes({ x, z, from, to, line }: Halt): boolean {
    const { tramCars } = tram;
    if (!tramCars?.[0].parent?.visible) return false;
    for (const { was, speed } of sections) {
      way.set(x - was.x, 0, z - was.z);
      const d = way.length();
      const closer = speed.dot(way) / d;
      const meanwhile = closer > STANDS ? PACE * (to - line) : speed.length() > STANDS ? 0 : START;
      if (d < (to - from) / 2 + SECTION_END + meanwhile) return true;
    }
    return false;
  }

  return { watch, halt };
}
