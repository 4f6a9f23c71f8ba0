// What a blow does to people: they wince, cower, run, fall stunned or lie knocked out, and get up again; those who see
// it run too. The district asks `tick` and `post` about everybody who is hurt.
import { Vector3 } from 'three';
import { between } from '../../core/chance';
import { keepOffSeat } from '../../district/people/sitdown';
import type { PedRecord } from '../../district/types';
import { coverRunning, giveBack, takeOver } from './clippose';
import { CROUCH, cover, crouch, FLINCH } from './cower';
import { cry } from './cries';
import { rise, STEADY, standWhereLying, upright } from './getup';
import { makeRagdoll, pushRagdoll, stepRagdoll } from './ragdoll';
import { applyRagdoll } from './ragdoll-bones';
import { type BoneRig, rigOf } from './rig';
import { SND } from './sounds';
import { type CombatCity, type HurtContext, type HurtMode, type HurtState, hurtOf } from './state';
import { convulse, keepAbove, startStun, topple } from './stun';
import { holds } from './target';

export interface Blow {
  kind?: 'bat' | 'stun';
  /** Where a bat pushes, horizontally. */
  dir?: Vector3;
  /** The attacker, in the world. */
  from?: { x: number; z: number };
  /** Seconds of a stun. */
  dur?: number;
  head?: boolean;
  /** Factor on the push of a knock-out. */
  force?: number;
}

/** Metres within which others see a blow, and within which the player goes on frightening people. */
const SEEN = 7;
const NEAR = 4;
/** Height of the middle of a parcel that stands. */
const PARCEL = 0.15;
const AHEAD = new Vector3(0, 0, 1);

const push = new Vector3();
const off = new Vector3();
const eye = new Vector3();

/** Where somebody falls who has just left a seat, or it would catch them halfway. Null for everybody else. */
function offSeat({ o, body }: PedRecord): Vector3 | null {
  off.copy(body.position).setY(0);
  return off.lengthSq() > 0 ? off.normalize().applyQuaternion(o.quaternion) : null;
}

export function createHurt({ D: city, OFF, camera, player }: HurtContext, onGetUp: (p: PedRecord) => void) {
  const hurtList = new Set<PedRecord>();
  const ground = (x: number, z: number) => (city()?.groundL(x - OFF.x, z - OFF.z) ?? 0) + OFF.y;

  function taken(x: number, z: number): boolean {
    for (const c of city()?.colliders() ?? []) if (holds(c, x + OFF.x, z + OFF.z)) return true;
    return false;
  }

  function hurtPed(p: PedRecord | undefined, blow: Blow = {}) {
    const D = city();
    if (!D || !p) return;
    const { kind = 'bat', dir, from, dur = 5, head = false, force = 1 } = blow;
    const stuns = kind === 'stun';
    let h = hurtOf(p);
    if (!h) {
      const { sitW } = p;
      D.pedRelease(p, stuns ? 'paralizator' : 'pobicie');
      // Nobody is off their seat in one frame.
      p.sitW = sitW;
      h = hurt(p, Math.random() < 0.5 ? 3 : 4);
    }
    h.fx = from ? from.x - OFF.x : p.o.position.x;
    h.fz = from ? from.z - OFF.z : p.o.position.z;
    alarm(D, p, h);
    if (stuns) {
      if (h.mode !== 'ko') stun(D, p, h, dur);
      return;
    }
    h.hits += head ? 1.5 : 1;
    if (h.mode === 'ko') {
      push.set(0, 0.6, 0);
      if (dir) push.addScaledVector(dir, 2.2);
      if (h.rd) pushRagdoll(h.rd, push);
      return;
    }
    const rig = rigOf(p);
    if (h.hits >= h.koAt && rig && p.anim) {
      const way = offSeat(p) ?? dir ?? AHEAD;
      knockOut(D, p, h, rig, push.set(0, 0.9, 0).addScaledVector(way, 3.4 * force));
      return;
    }
    if (h.mode === 'getup') {
      // They run as soon as they stand.
      D.bubble(p, cry('flee'), 2.2);
      return;
    }
    h.flinch = FLINCH.lasts;
    if (Math.random() < (h.hits > 1 ? 0.6 : 0.45)) flee(D, p, h, between(7, 11), cry('flee'));
    else {
      enter(p, h, 'cower', between(2.2, 3.8));
      p.anim?.play(CROUCH, { fade: 0.15 });
      D.bubble(p, cry('cower'), 2.5);
    }
  }

  function hurt(p: PedRecord, koAt: number): HurtState {
    const h: HurtState = {
      mode: 'none',
      t: 0,
      dur: 0,
      hits: 0,
      koAt,
      fx: 0,
      fz: 0,
      flinch: 0,
      cover: 0,
      thud: false,
      risen: 0,
    };
    p.hurt = h;
    hurtList.add(p);
    return h;
  }

  /** Whoever sees it may run. Those who sit stay. */
  function alarm(D: CombatCity, victim: PedRecord, { fx, fz }: HurtState) {
    const { x, z } = victim.o.position;
    for (const p of D.peds) {
      if (p === victim || p.hurt || !p.o.visible || p.seat) continue;
      if (Math.hypot(p.o.position.x - x, p.o.position.z - z) >= SEEN || Math.random() >= 0.65) continue;
      const h = hurt(p, 3);
      h.fx = fx;
      h.fz = fz;
      D.pedRelease(p, 'bójka');
      flee(D, p, h, between(6, 10), Math.random() < 0.5 ? cry('witness') : '');
    }
  }

  /** Begins a mode; the body stands upright, and the district moves it only while it runs. */
  function enter(p: PedRecord, h: HurtState, mode: HurtMode, dur: number) {
    h.mode = mode;
    h.t = 0;
    h.dur = dur;
    upright(p);
    const rig = rigOf(p);
    if (!rig) return;
    if (mode === 'flee') giveBack(rig);
    else takeOver(p, rig);
    // Before anybody moves them again they are seen once.
    if (!h.cover) return;
    if (mode === 'flee') post(p);
    else if (mode === 'cower' && p.anim) crouch(p, h, rig, 0);
  }

  function flee(D: CombatCity, p: PedRecord, h: HurtState, dur: number, line: string) {
    enter(p, h, 'flee', dur);
    h.sp0 ??= p.speed;
    p.speed = Math.max(3.2, 2.6 * h.sp0);
    if (D.pedFlee(p, h.fx, h.fz)) h.refuge = p.path.at(-1);
    else {
      enter(p, h, 'cower', 3);
      p.speed = h.sp0;
    }
    if (line) D.bubble(p, line, 2.2);
  }

  /** At the end of the way the district sends people on in the same frame, so a new way counts as well. */
  const hasFled = (p: PedRecord, { t, dur, refuge }: HurtState) =>
    t > dur || (t > 1.5 && p.path.at(-1) !== refuge);

  function stop(p: PedRecord, h: HurtState) {
    p.speed = h.sp0 ?? p.speed;
    p.path = [];
    p.mv = 0;
  }

  function stun(D: CombatCity, p: PedRecord, h: HurtState, dur: number) {
    enter(p, h, 'stun', dur);
    stop(p, h);
    h.stun = startStun(p);
    D.bubble(p, cry('stun'), 1.6);
  }

  function knockOut(D: CombatCity, p: PedRecord, h: HurtState, rig: BoneRig, vel: Vector3) {
    enter(p, h, 'ko', between(22, 32));
    stop(p, h);
    h.rd = makeRagdoll(p, rig, vel, { colliders: D.colliders, OFF }) ?? undefined;
    if (!h.rd) {
      stun(D, p, h, 8);
      return;
    }
    h.thud = false;
    p.bubT = 0;
    if (p.bub) p.bub.visible = false;
  }

  function getUp(D: CombatCity, p: PedRecord, h: HurtState, rig: BoneRig) {
    h.from = standWhereLying(p, rig, D, OFF);
    enter(p, h, 'getup', 1.5);
    p.anim?.play(CROUCH, { fade: 0 });
    h.rd = undefined;
    onGetUp(p);
  }

  /** From here on the district alone moves them. */
  function recover(p: PedRecord, h: HurtState) {
    p.speed = h.sp0 ?? p.speed;
    p.hurt = undefined;
    hurtList.delete(p);
    upright(p);
    const rig = rigOf(p);
    if (rig) giveBack(rig);
  }

  type Step = (D: CombatCity, p: PedRecord, h: HurtState, rig: BoneRig | null, dt: number) => void;

  const steps: Record<'cower' | 'stun' | 'ko' | 'getup', Step> = {
    cower(D, p, h, rig, dt) {
      const posed = rig && p.anim;
      if (posed) crouch(p, h, rig, dt);
      if (h.t <= h.dur) return;
      const { x, z } = p.o.position;
      const far = Math.hypot(player.pos.x - OFF.x - x, player.pos.z - OFF.z - z);
      if (posed && far < NEAR && Math.random() < 0.7) flee(D, p, h, between(6, 10), cry('run'));
      else recover(p, h);
    },

    stun(D, p, h, rig, dt) {
      if (topple(p, h, dt, taken)) SND.fall(distance(p));
      if (rig) {
        convulse(p, rig, h, dt);
        keepAbove(p, rig, h, ground);
      }
      if (h.t <= h.dur) return;
      if (rig) getUp(D, p, h, rig);
      else recover(p, h);
    },

    ko(D, p, h, rig, dt) {
      const { rd } = h;
      if (!rig || !rd) return;
      stepRagdoll(rd, dt, { ground });
      applyRagdoll(rd, rig);
      if (!h.thud && rd.t > 0.45) {
        h.thud = true;
        SND.fall(distance(p));
      }
      if (h.t > h.dur && (rd.sleep || h.t > h.dur + 6)) getUp(D, p, h, rig);
    },

    getup(D, p, h, rig, dt) {
      if (rig) rise(p, rig, h, dt);
      if (h.t <= h.dur + STEADY) return;
      h.from = undefined;
      const dazed = h.hits >= h.koAt;
      D.bubble(p, cry(dazed ? 'dazed' : 'up'), 2.6);
      flee(D, p, h, 8, '');
      if (dazed) p.speed = Math.max(1.6, 1.1 * (h.sp0 ?? 0));
    },
  };

  const distance = ({ o }: PedRecord) => camera.getWorldPosition(eye).sub(OFF).distanceTo(o.position);

  /** The district does this for everybody whom it moves itself. */
  function leaveSeat(p: PedRecord, dt: number) {
    p.sitW -= p.sitW * Math.min(1, 4 * dt);
    keepOffSeat(p);
  }

  /** Nobody holds on to a parcel: it falls beside them. */
  function dropParcel(p: PedRecord, dt: number) {
    if (!p.box) return;
    p.boxDown = 1;
    const { position } = p.box;
    position.y += (p.o.position.y + PARCEL - position.y) * Math.min(1, 9 * dt);
    p.boxAt ??= new Vector3();
    p.boxAt.copy(position);
  }

  /** True while the person is moved here: the district then leaves them alone. */
  function tick(p: PedRecord, dt: number): boolean {
    const D = city();
    const h = hurtOf(p);
    if (!D || !h) return false;
    h.t += dt;
    cover(h, dt);
    if (h.mode === 'none' || (h.mode === 'flee' && hasFled(p, h))) recover(p, h);
    if (!p.hurt || h.mode === 'none' || h.mode === 'flee') return false;
    if (h.mode !== 'getup') leaveSeat(p, dt);
    steps[h.mode](D, p, h, rigOf(p), dt);
    dropParcel(p, dt);
    return true;
  }

  /** After the district has animated somebody who runs. Whoever carries a parcel has no hand free. */
  function post(p: PedRecord) {
    const h = hurtOf(p);
    const rig = h?.mode === 'flee' && !p.box && rigOf(p);
    if (h && rig) coverRunning(rig, h.cover);
  }

  return { hurtPed, tick, post, hurtList };
}
