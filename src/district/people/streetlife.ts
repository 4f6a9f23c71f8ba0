// What people do on their way: they stop to talk to somebody they know, or to phone, smoke or dance by themselves.
import { R } from '../frame';
import { groundL } from '../ground';
import type { Site } from '../site';
import type { PedRecord } from '../types';
import type { Solid } from '../ways/solid';
import { type createActs, facePt } from './acts';
import type { Bubble } from './bubbles';
import { pick, REPLY } from './personalities';
import { ground, PAVEMENT_Z } from './visitplaces';

const SOLO_CHANCE = 0.18;
/** Squares of the distances at which two notice each other. */
const NEAR = { from: 0.5, to: 9 };
/** Those who talked a moment ago want to be left alone for longer than this. */
const OPEN_TO_TALK = 8;
/** From the middle between two who talk to where each stands. */
const APART = 0.55;
const NOT_MY_TURN = 99;

interface StreetLifeContext {
  site: Site;
  acts: ReturnType<typeof createActs>;
  bubble: Bubble;
  solid: Solid;
}

export function createStreetLife({ site, acts, bubble, solid }: StreetLifeContext) {
  const { peds } = site;
  const { startStop } = acts;

  /** For somebody who strolls. */
  function lifeTick(p: PedRecord, dt: number) {
    if (p.convo) return;
    p.chatCd = (p.chatCd ?? 0) - dt;
    if (p.chatCd > 0) return;
    p.chatCd = 1 + 1.5 * R();
    const { x, z } = p.o.position;
    if ((Math.abs(x) < 7 && Math.abs(z - PAVEMENT_Z) < 1.6) || !p.pers || groundL(x, z) <= 0) return;
    const partner = R() < p.pers.chat && partnerFor(p);
    if (partner && talk(p, partner)) return;
    if (R() < SOLO_CHANCE) actAlone(p);
  }

  const isFree = (q: PedRecord): boolean =>
    strolls(q) && !q.convo && (q.chatCd ?? 0) <= OPEN_TO_TALK && groundL(q.o.position.x, q.o.position.z) > 0;

  function partnerFor(p: PedRecord): PedRecord | undefined {
    const { x, z } = p.o.position;
    return peds.find((q) => {
      if (q === p) return false;
      const d = (q.o.position.x - x) ** 2 + (q.o.position.z - z) ** 2;
      return d > NEAR.from && d < NEAR.to && isFree(q);
    });
  }

  /** They walk to where they will face each other; the talk begins there. False when something stands there. */
  function talk(p: PedRecord, q: PedRecord): boolean {
    const a = p.o.position;
    const b = q.o.position;
    const far = Math.hypot(b.x - a.x, b.z - a.z);
    const ex = ((b.x - a.x) / far) * APART;
    const ez = ((b.z - a.z) / far) * APART;
    const [mx, mz] = [(a.x + b.x) / 2, (a.z + b.z) / 2];
    if (solid.solidAt(mx - ex, mz - ez) || solid.solidAt(mx + ex, mz + ez)) return false;
    const sec = 7 + 9 * R();
    startStop(p, 'Idle_Talking_Loop', sec);
    startStop(q, 'Idle_Loop', sec);
    p.convo = { with: q, t: 0.4, a: true };
    q.convo = { with: p, t: 999, a: false };
    p.meet = ground(mx - ex, mz - ez);
    q.meet = ground(mx + ex, mz + ez);
    for (const one of [p, q]) {
      if (one.meet) one.path.unshift(one.meet);
      one.stop = 0;
      one.convoGo = sec;
    }
    return true;
  }

  function actAlone(p: PedRecord) {
    if (!p.pers) return;
    const clip = pick(p.pers.solo);
    const sec = clip === 'Yes' ? 2.5 : 5 + 8 * R();
    startStop(p, clip, sec, lineFor(clip, p.pers.phone));
    p.chatCd = 12 + 25 * R();
  }

  /** Lets the talk begin for whoever has come to the meeting point. */
  function meet(p: PedRecord) {
    if (!p.convoGo || p.path[0] === p.meet) return;
    p.stop = p.convoGo;
    p.convoGo = 0;
    if (p.convo?.a) p.convo.t = 0.3;
  }

  /** By turns: whoever has spoken waits for the other. */
  function convoTick(p: PedRecord, dt: number) {
    const mine = p.convo;
    const partner = mine?.with;
    const theirs = partner?.convo;
    if (!mine || !partner || theirs?.with !== p) return;
    facePt(p, partner.o.position.x, partner.o.position.z);
    mine.t = (mine.t ?? 0) - dt;
    if (mine.t > 0) return;
    bubble(p, pick(mine.n || !p.pers ? REPLY : p.pers.lines), 3);
    mine.n = (mine.n ?? 0) + 1;
    theirs.n = (theirs.n ?? 0) + 1;
    p.idle = 'Idle_Talking_Loop';
    partner.idle = R() < 0.3 ? 'Yes' : R() < 0.15 ? 'Idle_No_Loop' : 'Idle_Loop';
    mine.t = NOT_MY_TURN;
    theirs.t = 2.6 + 1.4 * R();
  }

  return { lifeTick, meet, convoTick };
}

/** Walks about with nothing else in mind. Whoever flees has no time for anybody. */
export const strolls = (p: PedRecord): boolean =>
  p.phase === 'walk' && p.anim !== undefined && p.o.visible && p.stop <= 0 && !p.hurt && !p.over;

function lineFor(clip: string, phone: readonly string[] | undefined): string | undefined {
  if (clip === 'Dance_Loop') return '🎶';
  return clip === 'Idle_TalkingPhone_Loop' && phone ? pick(phone) : undefined;
}
