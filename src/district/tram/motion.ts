// How the tram goes: from tunnel to tunnel, with a halt at both stops, out of sight for a while, and back. It waits
// for whoever stands in its way.
import { type Group, Vector3 } from 'three';
import { inR, R } from '../frame';
import { LX, TSTOPS, TUNNELS } from '../layout';
import type { Site } from '../site';
import { CAR, JOINT, SECTION } from '../traffic/bodies';
import { LANES } from '../traffic/zebras';
import type { Rect, TramState } from '../types';
import { BEND, TRACK_Z, tramAt, tramCurve, tramS } from './line';

/** Metres and seconds. */
const TOP = 11;
const PULL = 1.6;
const BRAKE = 6;
const HALT = 12;
/** From the middle of one section to the middle of the other. */
const PITCH = 2 * SECTION.end + JOINT;
/**
 * Between the two points of a section that follow the track. It is 2.4 m longer: held at its very ends it would cut the
 * bend on the far bank by more than 2 m, off its rails and over the pavement.
 */
const HELD = 10.2;
/** From the joint to the nose. */
const NOSE = PITCH / 2 + SECTION.end;
/** Seconds in which people get over its track. */
const SOON = 5;
/** Where it looks for obstacles, ahead of the joint. */
const LOOK = 9;

/**
 * From the track's middle to a player who is in the tram's way, who is in its bends, and who leans against its side: for
 * those it doesn't wait, for they can't get closer.
 */
const PLAYER = { before: 1.8, bend: 2.3, beside: 1.38 };

/** A car is in the tram's way when its middle is nearer to the track's: to its own sides, and to its own ends. */
const REACHES = { beside: CAR.side + 1, before: CAR.end + 1 };

/** As the tram comes by them from the west. */
const STOPS = TSTOPS.map(({ x, k }) => ({ s: tramS(x), k })).sort((a, b) => a.s - b.s);
const ahead = new Vector3();
const back = new Vector3();
const front = new Vector3();

/** Out of sight, and on its way in a few seconds. */
export const newTram = (g: Group, cars: Group[]): TramState => ({
  g,
  cars,
  s: -20,
  v: 0,
  st: 'away',
  t: 5,
  dir: 1,
  stopI: 0,
  boarding: false,
  at: -1,
  x: 999,
});

/** Is it on this part of a road, or will it be before somebody has walked over it? */
export function tramComes(tram: TramState | null, [x0, x1, z0, z1]: Rect): boolean {
  if (!tram || tram.st === 'away' || z0 > TRACK_Z || z1 < TRACK_Z) return false;
  const soon = tram.st === 'run' ? SOON * tram.v * tram.dir : 0;
  return tramS(x1) > tram.s - NOSE + Math.min(0, soon) && tramS(x0) < tram.s + NOSE + Math.max(0, soon);
}

/** The tram's part of each frame; nothing happens while there is none. */
export function createTramMotion(site: Site) {
  const { kiez, camL, peds } = site;

  function updateKiez(dt: number) {
    const tram = kiez.tram;
    if (!tram) return;
    if (tram.st === 'run') run(tram, dt);
    else {
      tram.t -= dt;
      if (tram.t <= 0) (tram.st === 'away' ? enter : leaveStop)(tram);
    }
    place(tram);
  }

  function run(tram: TramState, dt: number) {
    const stop = STOPS.at(tram.dir > 0 ? tram.stopI : -1 - tram.stopI);
    const left = stop ? (stop.s - tram.s) * tram.dir : Number.POSITIVE_INFINITY;
    let limit = left < 40 ? Math.min(TOP, Math.max(1.2, 0.45 * left)) : TOP;
    if (blocked(tram)) limit = 0;
    tram.v += Math.min(Math.max(limit - tram.v, -BRAKE * dt), PULL * dt);
    tram.s += tram.dir * Math.max(0, tram.v) * dt;
    if (stop && left < 0.05) {
      tram.st = 'stop';
      tram.t = HALT;
      tram.boarding = true;
      tram.at = stop.k;
      tram.s = stop.s;
    } else if (tram.s < 0 || tram.s > tramCurve.L) {
      tram.st = 'away';
      tram.t = 18 + 14 * R();
    }
  }

  function leaveStop(tram: TramState) {
    tram.boarding = false;
    // Whoever is between the pavement and a door gets on or off in peace.
    const lane = LANES[tram.at];
    if (lane && peds.some(({ o, over }) => over === lane && o.visible)) return;
    tram.st = 'run';
    tram.at = -1;
    tram.stopI++;
    tram.v = 0;
  }

  function blocked({ s, v, dir }: TramState) {
    tramAt(s + LOOK * dir, ahead);
    const { x, z } = camL;
    const onStreet = Math.abs(z - TRACK_Z) < PLAYER.beside && Math.hypot(x - ahead.x, z - ahead.z) < 6;
    const onBank = x > 46 && z > 17 && Math.abs(x - ahead.x) < PLAYER.beside;
    // A car that stands beside it on a straight track may wait for the tram.
    if (onStreet || onBank || (bends(ahead) && carAt(ahead))) return true;
    // That point lies under the tram itself. To halt before an obstacle and not on it, the tram also minds the
    // track before its nose, as far as it takes to brake.
    const reach = NOSE + 2 + (v * v) / (2 * BRAKE);
    for (let d = NOSE; d <= reach; d += 1.5) {
      tramAt(s + d * dir, ahead);
      const turns = bends(ahead);
      // On a straight track it passes whatever is beside its nose already.
      const passes = d === NOSE && !turns;
      const near = turns ? PLAYER.bend : passes ? PLAYER.beside : PLAYER.before;
      if (Math.hypot(x - ahead.x, z - ahead.z) < near || personAt(ahead)) return true;
      if (!passes && carAt(ahead)) return true;
    }
    return false;
  }

  /** Does anybody walk over that part of the track? */
  function personAt({ x, z }: Vector3) {
    for (const { o, over } of peds) if (over && o.visible && inR(over, x, z)) return true;
    return false;
  }

  /** Does a car reach into its way there? */
  function carAt({ x, z }: Vector3) {
    for (const { g } of kiez.traffic) {
      const dx = x - g.position.x;
      const dz = z - g.position.z;
      const sin = Math.sin(g.rotation.y);
      const cos = Math.cos(g.rotation.y);
      const beside = Math.abs(dx * cos - dz * sin);
      if (g.visible && beside < REACHES.beside && Math.abs(dx * sin + dz * cos) < REACHES.before) return true;
    }
    return false;
  }

  return { updateKiez };
}

/** Does its track bend there? Then it takes more room beside it. */
const bends = ({ x, z }: Vector3) => x < LX.W || (x > BEND.x && z < BEND.z) || z > TUNNELS.NE.z;

function enter(tram: TramState) {
  tram.st = 'run';
  tram.dir = tram.dir > 0 ? -1 : 1;
  tram.s = tram.dir > 0 ? 2 : tramCurve.L - 2;
  tram.stopI = 0;
  tram.v = 6;
}

/** Each section stands on a chord of the track: in a bend the pair bends at the joint. */
function place(tram: TramState) {
  for (let i = 0; i < tram.cars.length; i++) {
    const car = tram.cars[i];
    const from = tram.s + (i - 0.5) * PITCH - HELD / 2;
    tramAt(from, back);
    tramAt(from + HELD, front);
    car.position.lerpVectors(back, front, 0.5);
    car.rotation.y = Math.atan2(front.x - back.x, front.z - back.z);
  }
  tram.x = tramAt(tram.s, front).x;
  tram.g.visible = tram.st !== 'away';
}
