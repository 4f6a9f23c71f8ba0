// Where cars cross the tram's track, and whether the tram comes. Metres and seconds.
import { type Object3D, Vector3 } from 'three';
import { at, type RoutePoint, type TrafficRoute } from './traffic-routes';

interface Tram {
  /** Sections of the tram; the group that holds them is visible while it is there. */
  tramCars?: readonly Object3D[];
  /** How far a point lies from the track. */
  tramDist?(x: number, z: number): number;
}

/** A part of a route on the track: metres to its beginning, its length, and its middle. */
interface Crossing {
  s: number;
  long: number;
  x: number;
  z: number;
}

/** Lanes beside the track are farther off than that. */
const ON_RAILS = 1.95;
/** Cars halt so far before a crossing: in its bends the tram takes more room than its track. */
const CLEAR = 11;
/** They look so far ahead for the place to halt. */
const FAR = 11;
/** Half a section. */
const SECTION_END = 6.3;
/** While a car gets over the track, the tram gets so many times as far, and from a stop so many metres. */
const PACE = 1.5;
const START = 18;
/** Slower than that, the tram stands. */
const STANDS = 0.3;

const NONE: readonly Crossing[] = [];
const way = new Vector3();

export function createCrossings(tram: Tram) {
  const crossings = new Map<TrafficRoute, Crossing[]>();
  const sections: { was: Vector3; speed: Vector3 }[] = [];

  function find(routes: readonly TrafficRoute[]) {
    const { tramDist } = tram;
    if (tramDist) for (const route of routes) crossings.set(route, crossingsOf(route, tramDist));
  }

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

  /** How far a car is from where it has to halt for the tram; infinite when the way is free. */
  function halt({ R, s }: { R: TrafficRoute; s: number }): number {
    for (const crossing of crossings.get(R) ?? NONE) {
      const left = crossing.s - CLEAR - s;
      if (left >= 0 && left <= FAR && comes(crossing)) return left;
    }
    return Number.POSITIVE_INFINITY;
  }

  function comes({ x, z, long }: Crossing): boolean {
    const { tramCars } = tram;
    if (!tramCars?.[0].parent?.visible) return false;
    for (const { was, speed } of sections) {
      way.set(x - was.x, 0, z - was.z);
      const d = way.length();
      const closer = speed.dot(way) / d;
      const meanwhile = closer > STANDS ? PACE * (CLEAR + long) : speed.length() > STANDS ? 0 : START;
      if (d < long / 2 + SECTION_END + meanwhile) return true;
    }
    return false;
  }

  return { find, watch, halt };
}

function crossingsOf(route: TrafficRoute, tramDist: (x: number, z: number) => number): Crossing[] {
  const found: Crossing[] = [];
  const p: RoutePoint = { x: 0, z: 0, h: 0 };
  let from: number | null = null;
  for (let s = 0; s <= route.L; s += 0.25) {
    at(route, s, p);
    const on = tramDist(p.x, p.z) < ON_RAILS;
    if (on) from ??= s;
    else if (from !== null) {
      const { x, z } = at(route, (from + s) / 2, p);
      found.push({ s: from, long: s - from, x, z });
      from = null;
    }
  }
  return found;
}
