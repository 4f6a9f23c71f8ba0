// Where cars may have to wait on their way: before the tram's track, before the parts of a road that people walk over,
// and before the lanes of others. Metres and seconds.
import { inR } from '../frame';
import { LX, TUNNELS, tunLocal } from '../layout';
import type { CarRecord } from '../traffic';
import { BEND, tramDist } from '../tram/line';
import type { Rect } from '../types';
import { CAR } from './bodies';
import { at, type RoutePoint, type TrafficRoute } from './routes';
import { LANES, ZEBRAS } from './zebras';

/** A part of a route on which no car stands if it can help it. */
export interface Halt {
  from: number;
  to: number;
  /** Where a car waits that may not go on; one that is past this place clears the part. */
  line: number;
  /** Its middle. */
  x: number;
  z: number;
  /** Missing: it is the tram's track. */
  part?: Rect;
  /** Where the ways of cars meet: the others go first. */
  yields?: boolean;
}

/** Where cars from and to the loop cross a lane of the main street, and where they come into one. */
const JUNCTIONS: readonly Rect[] = [
  [-23, -19, 10.8, 12.8],
  [19, 23, 10.8, 12.8],
  [20, 27, 15.2, 17],
];

/** Lanes beside the track are farther off than that. */
const ON_RAILS = 1.95;
/** In bends the tram reaches over them: over all that is nearer, so far into a tunnel and so far north on the far bank. */
const SWEPT = { near: 2.4, tunnel: 36, bank: BEND.z + 3 };
/** Over the lane round the outside of its bend it swings its ends, from so far west on. */
const OUTSIDE = 37;
/** From where a car waits to what it waits for. In its bend the tram takes more room than its track. */
const BEFORE = { usually: 3, bend: 11 };
/** Slower than that, a car stands; and how far off it people pass. */
const STANDS = 0.1;
const BODY = 0.8;
/** Others go when no car can be there for so many seconds. */
const SOON = 2;

/** Twice the m/s² by which cars brake, and seconds until they do. */
const BRAKES = { hard: 18, late: 0.2 };

const known = new WeakMap<TrafficRoute, readonly Halt[]>();

export function haltsOf(route: TrafficRoute): readonly Halt[] {
  let halts = known.get(route);
  if (!halts) {
    halts = find(route);
    known.set(route, halts);
  }
  return halts;
}

/** Is the car on this part, or too close to it to wait? One that stands is only in the way of those in the middle. */
export function carComes({ g, R, s, v }: CarRecord, part: Rect): boolean {
  if (!g.visible) return false;
  for (const { part: here, line, from, to } of haltsOf(R)) {
    if (here !== part) continue;
    const stands = v < STANDS;
    if (stands ? Math.abs(s - (from + to) / 2) < CAR.end + BODY : s > line - SOON * v && s < to + CAR.end)
      return true;
  }
  return false;
}

/** Is the car on this part, or can it no longer halt before it? */
export function carClears({ g, R, s, v }: CarRecord, part: Rect): boolean {
  if (!g.visible) return false;
  for (const { part: here, line, to } of haltsOf(R)) {
    if (here === part && s > line - v * (v / BRAKES.hard + BRAKES.late) && s < to + CAR.end) return true;
  }
  return false;
}

/** Does the tram need this place of a route for itself? */
function isTrams({ x, z }: RoutePoint): boolean {
  if (x > OUTSIDE && z < SWEPT.bank && Math.hypot(x - BEND.x, z - BEND.z) > BEND.r) return true;
  const tunnel = tunLocal(x, z);
  // A tunnel's outer lane is hardly touched, and whoever waited for it would stand in the street.
  const bend = tunnel ? tunnel.o > 0 && tunnel.s < SWEPT.tunnel : x > LX.FW && z < SWEPT.bank;
  return tramDist(x, z) < (bend ? SWEPT.near : ON_RAILS);
}

function find(route: TrafficRoute): Halt[] {
  const halts = partsOf(route, isTrams);
  for (const part of [...ZEBRAS, ...LANES, ...JUNCTIONS])
    halts.push(...partsOf(route, ({ x, z }) => inR(part, x, z), part));
  halts.sort((a, b) => b.from - a.from);
  for (const halt of halts) {
    halt.line = halt.from - (halt.x > BEND.x && halt.z < TUNNELS.NE.z ? BEFORE.bend : BEFORE.usually);
    // Nobody waits on the track for people, or on a crossing for the tram.
    for (const { from, to } of halts)
      if (halt.line > from - BEFORE.usually && halt.line < to + CAR.end) halt.line = from - BEFORE.usually;
  }
  return halts;
}

const p: RoutePoint = { x: 0, z: 0, h: 0 };

/** The parts of a route on which this holds. */
function partsOf(route: TrafficRoute, holds: (p: RoutePoint) => boolean, part?: Rect): Halt[] {
  const found: Halt[] = [];
  let from: number | null = null;
  for (let s = 0; s <= route.L; s += 0.25) {
    if (holds(at(route, s, p))) from ??= s;
    else if (from !== null) {
      // The lanes of the main street run along x, and whoever drives there goes first.
      const meets = part !== undefined && JUNCTIONS.includes(part);
      const yields = meets ? Math.abs(Math.cos(at(route, from, p).h)) > 0.1 : undefined;
      const { x, z } = at(route, (from + s) / 2, p);
      found.push({ from, to: s, line: 0, x, z, part, yields });
      from = null;
    }
  }
  return found;
}
