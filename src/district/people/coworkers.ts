// What the city does for the shop's employees, whom the shop moves itself: they go round furniture, and make room for the
// player and for guests. Points of the world.
import { type Object3D, Vector3 } from 'three';
import { OFF } from '../frame';
import type { Site } from '../site';
import type { PathPoint } from '../types';
import { createHallWays } from '../ways/hallways';
import { createSolid } from '../ways/solid';
import { ROOM, stepAside } from './peds';
import { sitsDown } from './sitdown';

type FloorPoint = Pick<PathPoint, 'x' | 'z'>;

interface Coworker {
  o: Object3D;
  /** m/s, 0 for who stands. */
  mv: number;
  /** Seconds for which somebody has been in the way. */
  heldUp: number;
}

/** Whoever stands stays there, so that others pass farther off than people do who both step aside. */
const PASSING = { keep: 0.55, haste: 6, most: 0.5, noticed: 0.3, body: 0 };
/** Guests, more gently: they have to get near enough to a corner on which somebody stands, or they would wait there. */
const PASSED = { ...PASSING, haste: 4 };
/** Half a person. */
const BODY = 0.2;
/** Metres from the player at which whoever stands has made room, and a little more. */
const ASIDE = 0.8;
/** Seconds after which somebody squeezes past a player who stands in a doorway. */
const SQUEEZE = 4;

const toWorld = ({ x, z }: FloorPoint): FloorPoint => ({ x: x + OFF.x, z: z + OFF.z });
const toLocal = ({ x, z }: FloorPoint): FloorPoint => ({ x: x - OFF.x, z: z - OFF.z });

const at = new Vector3();

export function createCoworkers(site: Pick<Site, 'ctx' | 'camL' | 'peds' | 'colliders' | 'colVer'>) {
  const { camL, peds } = site;
  const ways = createHallWays(site);
  const { solidAt } = createSolid(site);
  const isSolid = (x: number, z: number, room: number): boolean => solidAt(x - OFF.x, z - OFF.z, room);

  return {
    /** The whole way, given the places that it leads by. */
    way: (from: FloorPoint, places: readonly FloorPoint[]): FloorPoint[] =>
      ways.staffWay(toLocal(from), places.map(toLocal)).map(toWorld),

    /** The first of these places in the shop on which nothing and nobody stands. */
    freeSpot(places: readonly FloorPoint[]): FloorPoint | undefined {
      const free = ways.freeSpot(places.map(toLocal));
      return free && toWorld(free);
    },

    /** Steps aside for the player, and on the way for everybody; true when somebody was too close. */
    makeRoom({ o, mv, heldUp }: Coworker, all: Iterable<Coworker>, dt: number): boolean {
      const { position } = o;
      const { x, z } = position;
      let crowded = stepAside(o, at.copy(camL).add(OFF), ROOM.player, dt, mv > 0);
      if (mv > 0) {
        for (const p of peds)
          if (p.o.visible)
            crowded = stepAside(o, at.copy(p.o.position).add(OFF), PASSING, dt, true) || crowded;
        for (const other of all)
          if (other.o !== o) crowded = stepAside(o, other.o.position, PASSING, dt, true) || crowded;
      } else {
        keepGuestsOff(o, dt);
        // Who was pushed off their post would else walk back at once, and be pushed again.
        crowded ||= Math.hypot(x - OFF.x - camL.x, z - OFF.z - camL.z) < ASIDE;
      }
      if (crowded && heldUp < SQUEEZE) keepOut(position, x, z);
      return crowded;
    },
  };

  /** Guests on their way go round whoever stands, but not through furniture. */
  function keepGuestsOff({ position }: Object3D, dt: number) {
    at.copy(position).sub(OFF);
    for (const p of peds) {
      if (p.mv <= 0 || !p.o.visible || p.hurt || sitsDown(p)) continue;
      const { x, z } = p.o.position;
      if (!stepAside(p.o, at, PASSED, dt, true)) continue;
      p.crowded = true;
      if (solidAt(p.o.position.x, p.o.position.z)) p.o.position.set(x, p.o.position.y, z);
    }
  }

  /** Somebody who was pushed from here into something moves along it. */
  function keepOut(position: Vector3, x: number, z: number) {
    // Whoever brushes something gets no deeper into it.
    const room = isSolid(x, z, BODY) ? 0 : BODY;
    if (!isSolid(position.x, position.z, room) || isSolid(x, z, 0)) return;
    const dx = position.x - x;
    const dz = position.z - z;
    const far = Math.hypot(dx, dz);
    // Straight on, or to either side; never back towards whoever pushes.
    for (let i = 0; i < 3; i++) {
      const alongX = Math.abs(dx) > Math.abs(dz) === (i === 0);
      const step = (alongX ? dx : dz) < 0 === i < 2 ? -far : far;
      position.x = alongX ? x + step : x;
      position.z = alongX ? z : z + step;
      if (!isSolid(position.x, position.z, room)) return;
    }
    position.x = x;
    position.z = z;
  }
}
