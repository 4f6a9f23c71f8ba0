// The small things that people do between two walks: they stop for a while, face somebody, get up from a bench.
import { R } from '../frame';
import { PARK } from '../layout';
import type { Site } from '../site';
import type { PathPoint, PedRecord, SeatSpot } from '../types';
import { hush } from './bubbles';
import { ground } from './visitplaces';

export interface ActHooks {
  bubble(p: PedRecord, text: string, sec?: number): void;
  /** From the park's gate to just before a seat. */
  parkWay(seat: SeatSpot): PathPoint[];
}

/** Longer than this no bubble stays. */
const BUBBLE = 4.5;

/** The far pavement, where the park's gate opens. */
const PAVEMENT = 18.5;

export function createActs(site: Site, { bubble, parkWay }: ActHooks) {
  /** Stands still for some seconds, doing what the clip shows. */
  function startStop(p: PedRecord, clip: string, sec: number, text?: string) {
    p.stop = sec;
    p.idle = clip;
    p.mv = 0;
    if (text) bubble(p, text, Math.min(sec, BUBBLE));
  }

  /** Whoever is being talked to notices it in the next frame. */
  function endStop(p: PedRecord) {
    const partner = p.convo?.with;
    p.convo = undefined;
    // Whoever was still on the way to the talk would wait there for nobody.
    p.convoGo = 0;
    p.idle = 'Idle_Loop';
    p.chatCd = 15 + 30 * R();
    if (!partner) return;
    if (partner.convo?.with === p) partner.stop = 0.01;
    // A talk is over in the middle of a sentence; what somebody says to the player is not.
    hush(p);
  }

  /** From a bench out into the street, the way that led there. */
  function parkLeave(p: PedRecord) {
    const { seatAt } = p;
    if (p.seat) site.seatBusy.delete(p.seat);
    p.seat = null;
    p.smoke = false;
    p.phase = 'pleave';
    p.path = seatAt ? parkWay(seatAt).reverse() : [];
    p.path.push(ground(PARK.gx + 0.8 * (R() - 0.5), PARK.z0 + 0.8), ground(PARK.gx + (R() - 0.5), PAVEMENT));
  }

  return { startStop, endStop, parkLeave };
}

export function facePt(p: PedRecord, x: number, z: number) {
  p.face = Math.atan2(x - p.o.position.x, z - p.o.position.z);
}
