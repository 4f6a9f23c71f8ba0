// Moves everybody in the streets and in the shop, once a frame.
import type { Object3D } from 'three';
import { clamp } from '../../core/rng';
import { yawOf } from '../../player/carry/placing';
import { wrapped } from '../figures/heads';
import type { Poses } from '../figures/poses';
import { R } from '../frame';
import { groundL } from '../ground';
import type { Site } from '../site';
import { roadFree } from '../traffic/rightofway';
import type { PathPoint, PedRecord } from '../types';
import type { Solid } from '../ways/solid';
import type { createActs } from './acts';
import type { Bubbles } from './bubbles';
import { leadsOn } from './pace';
import { passBy } from './passby';
import { pick, SORRY } from './personalities';
import { PHASES } from './phases';
import { keepOffSeat, sitsDown } from './sitdown';
import type { ParkSmoke } from './smoke';
import { type createStreetLife, strolls } from './streetlife';
import type { createVisits } from './visit';
import { indoors, keptOff } from './visitplaces';

/** Metres within which a point on the way counts as reached; the others when somebody is close, or stands on it. */
const REACHED = { usually: 0.15, corner: 0.4, crowded: 0.75 };
/**
 * How people keep their distance from each other and from the player: metres wanted, how fast they make room, the
 * most in one frame, the square of where they notice, and metres that they keep however fast somebody comes.
 */
export const ROOM = {
  people: { keep: 0.45, haste: 3, most: 0.5, noticed: 0.2, body: 0 },
  player: { keep: 0.72, haste: 4, most: 0.6, noticed: 0.5, body: 0.3 },
};
/** From a step back from somebody to one past them. */
const PASSING = { cos: Math.cos(0.6), sin: Math.sin(0.6) };
/** Whoever is less than so many metres to the left of somebody passes on the right all the same. */
const HEAD_ON = 0.08;
/** Metres along x or z beyond which nobody minds anybody. */
const MINDED = 2;
/** Metres from the road that people keep who wait at the kerb. */
const EDGE = 0.4;
/** Seconds after which somebody squeezes past a player who stands between a bicycle and a house. */
const SQUEEZE = 2;
/** Seconds until somebody apologises again. */
const SORRY_AGAIN = 20;

type Room = (typeof ROOM)['people'];
type Spot = Pick<PathPoint, 'x' | 'z'>;

interface PedsContext {
  site: Site;
  acts: ReturnType<typeof createActs>;
  bubbles: Bubbles;
  life: ReturnType<typeof createStreetLife>;
  poses: Poses;
  smoke: ParkSmoke;
  solid: Solid;
  visits: ReturnType<typeof createVisits>;
  pedTarget(p: PedRecord): void;
}

export function createPedsUpdate({
  site,
  acts,
  bubbles,
  life,
  poses,
  smoke,
  solid,
  visits,
  pedTarget,
}: PedsContext) {
  const { peds, camL, HURT } = site;
  /** Something stood in the way of the last step. */
  let slid = false;

  /** `dt` in simulated seconds, 0 during a pause; `t` in real ones. */
  function updatePeds(dt: number, t: number) {
    smoke.smokeTick(dt);
    for (const p of peds) {
      bubbles.bubbleTick(p, dt);
      if (p.hurt && HURT.tick?.(p, dt, t)) continue;
      mind(p, dt);
      const moving = move(p, dt);
      if (!moving) p.mv = 0;
      if (p.o.visible) {
        turn(p, dt, moving);
        giveWay(p, dt, t, moving);
        settle(p, dt, moving);
        keepOffSeat(p);
      }
      poses.poseFigure(p, dt, t, moving);
    }
    poses.leaveOut();
  }

  /** What may change somebody's plans, wherever they are on their way. */
  function mind(p: PedRecord, dt: number) {
    if (p.phase === 'psit') smoke.parkSmokeTick(p, dt);
    if (p.phase === 'walk' && !p.hurt) visits.passDoor(p);
    if (strolls(p)) life.lifeTick(p, dt);
    if (p.phase === 'order') visits.waitTick(p, dt);
  }

  /** One step on the way, or a moment less to wait. True while walking. */
  function move(p: PedRecord, dt: number): boolean {
    if (p.stop > 0) {
      p.stop -= dt;
      if (p.stop <= 0) {
        acts.endStop(p);
        p.look = 0;
      }
      return false;
    }
    if (p.wait > 0) {
      p.wait -= dt;
      if (p.wait <= 0) pedTarget(p);
      else if (p.phase === 'playing') return stepBack(p, dt);
      return false;
    }
    if (p.path.length && isThere(p, p.path[0])) passPoint(p, p.path[0]);
    if (!p.path.length) pedTarget(p);
    if (!p.path.length || p.stop > 0 || p.wait > 0 || !mayWalk(p)) return false;
    const { x, z } = p.o.position;
    // Straight on towards the next point: a frame of standing would show at every corner.
    step(p, p.path[0], dt);
    slid = goesRound(p, x, z) && solid.walkRound(p.o.position, x, z);
    return true;
  }

  /** Whoever was pushed away from a machine returns to it; the game goes on. */
  function stepBack(p: PedRecord, dt: number): boolean {
    const { game, face } = p;
    if (!game || p.crowded || isThere(p, game)) return false;
    step(p, game, dt);
    p.face = face;
    return true;
  }

  /** Nobody steps in front of a car or the tram, not even those who run for their lives. */
  function mayWalk(p: PedRecord): boolean {
    const over = p.path[0]?.over;
    if (over && over !== p.over && !roadFree(site, over)) return false;
    const { x, z } = p.o.position;
    // Whoever turns round on the road is still there.
    if (over || groundL(x, z) > 0) p.over = over;
    return true;
  }

  const isThere = (p: PedRecord, place: Spot): boolean =>
    Math.hypot(place.x - p.o.position.x, place.z - p.o.position.z) < reachOf(p, place);

  function reachOf(p: PedRecord, { x, z }: Spot): number {
    if (!p.crowded) return REACHED.usually;
    if (keptOff(site, x, z)) return REACHED.crowded;
    if (p.path.length === 1) return PHASES[p.phase].exact ? REACHED.usually : REACHED.crowded;
    // Whoever cuts corners in the hall walks through furniture.
    return indoors(x, z) ? REACHED.corner : REACHED.crowded;
  }

  function passPoint(p: PedRecord, { pause }: PathPoint) {
    p.path.shift();
    if (!pause || !p.anim || p.hurt) return;
    acts.startStop(p, 'Idle_Loop', pause);
    // Both ways, before the crossing.
    p.look = R() < 0.5 ? -0.9 : 0.9;
  }

  function turn(p: PedRecord, dt: number, moving: boolean) {
    const { rotation } = p.o;
    if (isSeated(p) && p.seat) {
      const heading = p.seatAt?.obj ? yawOf(p.seatAt.obj) : (p.seatAt?.ry ?? rotation.y);
      rotation.y += wrapped(heading - rotation.y) * Math.min(1, 4 * dt);
    } else if (p.face !== undefined) {
      rotation.y += wrapped(p.face - rotation.y) * Math.min(1, (moving ? 7 : 4) * dt);
    }
  }

  /** Only this one steps aside: the others do when it is their turn. */
  function giveWay(p: PedRecord, dt: number, t: number, moving: boolean) {
    p.crowded = false;
    if (isSeated(p) || sitsDown(p)) return;
    const { position } = p.o;
    const { x, z } = position;
    const passes = moving && !indoors(x, z);
    for (const q of peds) {
      const at = q.o.position;
      if (Math.abs(at.x - x) > MINDED || Math.abs(at.z - z) > MINDED) continue;
      if (q === p || !q.o.visible || isSeated(q)) continue;
      if (stepAside(p.o, at, ROOM.people, dt)) p.crowded = true;
      if (passes) passBy(p, q, dt, solid);
    }
    const met = stepAside(p.o, camL, ROOM.player, dt, moving);
    if (goesRound(p, x, z)) solid.keepOut(position, x, z);
    // Nobody is pushed onto the road, least of all who waits at the kerb.
    const [next] = p.path;
    const pushed = position.x !== x || position.z !== z;
    if (pushed && !p.over && (leavesKerb(x, z, position) || (next?.over && isAtEdge(position, next)))) {
      position.x = x;
      position.z = z;
    }
    const heldUp = moving && (met || (slid && p.crowded));
    p.heldUp = clamp((p.heldUp ?? 0) + (heldUp ? dt : -dt), 0, SQUEEZE + 1);
    if (!met) return;
    p.crowded = true;
    if (!moving || (p.sorryT ?? 0) >= t || R() >= 0.4) return;
    bubbles.bubble(p, pick(SORRY), 2.2);
    p.sorryT = t + SORRY_AGAIN;
  }

  return updatePeds;
}

/** Does what stands in the streets stop somebody here? The hall's ways lead round its furniture. */
const goesRound = (p: PedRecord, x: number, z: number): boolean =>
  !indoors(x, z) && !goesIn(p) && (p.heldUp ?? 0) < SQUEEZE;

/** On the last steps to a bench, or through the door behind which they vanish. */
const goesIn = ({ phase, path, portal }: PedRecord): boolean =>
  phase === 'park' ? path.length < 2 : phase === 'exit' && path.length <= (portal?.path?.length ?? 0);

const leavesKerb = (x: number, z: number, to: Spot): boolean => groundL(x, z) > 0 && groundL(to.x, to.z) <= 0;

/** Does the road begin right before somebody who is about to cross it? */
function isAtEdge({ x, z }: Spot, across: Spot): boolean {
  const share = EDGE / Math.hypot(across.x - x, across.z - z);
  return groundL(x + (across.x - x) * share, z + (across.z - z) * share) <= 0;
}

const isSeated = ({ phase }: PedRecord): boolean => PHASES[phase].seat === 'taken';

function step(p: PedRecord, target: Spot, dt: number): true {
  const { position } = p.o;
  const dx = target.x - position.x;
  const dz = target.z - position.z;
  const d = Math.hypot(dx, dz);
  const slower = d < 0.6 && !leadsOn(p.path, position) ? 0.55 + 0.75 * d : 1;
  p.mv = p.speed * (indoors(position.x, position.z) ? 0.62 : 1) * slower;
  if (d > 0) {
    const share = Math.min(1, (p.mv * dt) / d);
    position.x += dx * share;
    position.z += dz * share;
    p.face = Math.atan2(dx, dz);
  }
  return true;
}

/**
 * False when the other is far enough away. Whoever `passes` also steps to the side on which their way leads by, or
 * somebody right in the way would stop them.
 */
export function stepAside(
  { position, rotation }: Object3D,
  from: Spot,
  room: Room,
  dt: number,
  passes = false,
): boolean {
  const dx = position.x - from.x;
  const dz = position.z - from.z;
  const near = dx * dx + dz * dz;
  if (near >= room.noticed || near <= 1e-6) return false;
  const d = Math.sqrt(near);
  const aside = Math.max(room.body - d, Math.min(room.most, (room.keep - d) * room.haste * dt)) / d;
  const left = dx * Math.cos(rotation.y) - dz * Math.sin(rotation.y);
  const cos = passes ? PASSING.cos : 1;
  const sin = passes ? PASSING.sin * (left > HEAD_ON ? -1 : 1) : 0;
  position.x += (dx * cos + dz * sin) * aside;
  position.z += (dz * cos - dx * sin) * aside;
  return true;
}

/** Feet onto the ground, and the body between walking, standing and sitting. */
function settle(p: PedRecord, dt: number, moving: boolean) {
  const { position } = p.o;
  position.y += (groundL(position.x, position.z) - position.y) * Math.min(1, 10 * dt);
  p.walkW += (Number(moving) - p.walkW) * Math.min(1, 6 * dt);
  p.sitW += (Number(isSeated(p)) - p.sitW) * Math.min(1, 4 * dt);
}
