// How bodies move: the gait of figures without clips, and which clip the others play.
import { type Object3D, Quaternion, Vector3 } from 'three';
import { areaAround } from '../sight';
import type { Site } from '../site';
import type { PedRecord, RigJoint } from '../types';
import { gazeTick, newGaze } from './gaze';
import { jointOf, straighten, towards, turnHead, wrapped } from './heads';
import { holdThing } from './held';

/** Angles of the joints, in radians. */
export interface GaitPose {
  hipL: number;
  hipR: number;
  kneeL: number;
  kneeR: number;
  shL: number;
  shR: number;
  elL: number;
  elR: number;
  head: number;
}

/** What talking people do while their bodies are animated. */
export interface TalkHooks {
  /** Lets the talk begin once its two have met. */
  meet(p: PedRecord): void;
  convoTick(p: PedRecord, dt: number): void;
}

/** Metres from the camera beyond which only every third frame moves the bones. */
const FAR = 25;
const FAR_FRAMES = 3;
const JOG = 2.3;
/** Walking speeds, in m/s, at which the clips play as they were recorded. */
const WALKED_AT = 1.25;
const JOGGED_AT = 3.2;
/** Seated people talk in turns of so many milliseconds, with whoever sits this near. */
const TALK_TURN = 6000;
const TALK_NEAR = 3.5; // m²
/** Square metres around the camera within which heads turn to whom they like, and faces live. */
const ALIVE = { head: 150, face: 64 };

/** Everybody within so many square metres is drawn; of the others, who has nothing in sight so many metres around. */
const OUT = { from: 144, room: 0.6 };

/** Where a parcel's middle is when it has been set down, from its carrier's feet. */
const SET_DOWN = { x: -0.48, y: 0.15, z: 0.12 };
const TAKEN_UP = 0.01;

const UP = new Vector3(0, 1, 0);
const angles: GaitPose = {
  hipL: 0,
  hipR: 0,
  kneeL: 0,
  kneeR: 0,
  shL: 0,
  shR: 0,
  elL: 0,
  elR: 0,
  head: 0,
};
const turn = new Quaternion();
const around = new Quaternion();
const hand = new Vector3();
const spot = new Vector3();

export type Poses = ReturnType<typeof createPoses>;

export function createPoses(site: Site, talk: TalkHooks) {
  const { peds, camL, sight, world, HURT } = site;

  /** The body's share of a frame; `t` in real seconds. To be called after the person has been moved. */
  function poseFigure(p: PedRecord, dt: number, t: number, moving: boolean) {
    p.gait += dt * (p.mv || p.speed) * 5.2 * p.walkW;
    // Without clips nobody can hold a parcel.
    if (p.box) p.box.visible = p.o.visible && p.body.visible && p.anim !== undefined;
    if (!p.o.visible) return;
    if (p.anim) {
      animPed(p, dt, moving);
      return;
    }
    const pose = gaitOf(p, t);
    const w = p.walkW;
    const q = p.sitW;
    p.body.position.y = 0.03 * w * Math.abs(Math.cos(p.gait)) - 0.43 * q + 0.006 * Math.sin(1.7 * t + p.gait);
    p.body.rotation.x = 0.04 * w - 0.08 * q;
    if (p.rig) poseTripo(p, pose);
    else posePlain(p, pose);
  }

  /** Chooses and plays the clip of somebody in sight. */
  function animPed(p: PedRecord, dt: number, moving: boolean) {
    const { anim, o, body } = p;
    if (!anim) return;
    body.position.y = 0;
    body.rotation.x = 0;
    talk.meet(p);
    if (p.convo && p.stop > 0) talk.convoTick(p, dt);

    if (p.oneShot && p.oneShot > 0) {
      p.oneShot -= dt;
      advance(p, dt);
      enliven(p, dt);
      return;
    }

    const walks = moving && p.mv > 0.05;
    let clip = clipFor(p, walks);
    if (clip === 'Yes' && anim.name === 'Yes' && anim.left() < 0.15) clip = p.idle = 'Idle_Loop';
    const once = clip === 'Yes';
    if (!once || anim.name !== clip) {
      const sits = clip.startsWith('Sitting') || anim.name.startsWith('Sitting');
      anim.play(clip, sits ? SITTING_DOWN : once ? NOD : USUAL);
    }
    anim.speed(walks ? paceOf(p.mv) : 1);

    p.acc = (p.acc ?? 0) + dt;
    // Whoever is left out of the picture catches up when they come back into it.
    if (!body.visible && !p.hurt) return;
    if (fromCamera(o) > FAR * FAR) {
      p.skip = ((p.skip ?? 0) + 1) % FAR_FRAMES;
      if (p.skip) return;
    }
    advance(p, p.acc);
    p.acc = 0;
    if (p.hurt) HURT.post?.(p, dt);
    enliven(p, dt);
    holdParcel(p, dt, walks);
  }

  /** In square metres. */
  const fromCamera = ({ position: { x, z } }: Object3D): number => (x - camL.x) ** 2 + (z - camL.z) ** 2;

  /** What comes on top of the clip. */
  function enliven(p: PedRecord, dt: number) {
    const from = fromCamera(p.o);
    standAtEase(p);
    lookAbout(p, dt, from < ALIVE.head);
    holdThing(p, from < ALIVE.head);
    if (from < ALIVE.face) p.mien?.update(dt, speaks(p, dt));
  }

  function clipFor(p: PedRecord, walks: boolean): string {
    if (p.sitW > 0.5 && p.seat) return talksSeated(p) ? 'Sitting_Talking_Loop' : 'Sitting_Idle_Loop';
    if (walks) return p.mv > JOG ? 'Jog_Fwd_Loop' : (p.pers?.walk ?? 'Walk_Loop');
    if (p.phase === 'menu') return 'Idle_FoldArms_Loop';
    if (p.phase === 'queue' || p.phase === 'order') {
      return p.pers?.n === 'biznes' ? 'Idle_TalkingPhone_Loop' : 'Idle_Loop';
    }
    return p.stop > 0 ? p.idle : 'Idle_Loop';
  }

  function talksSeated(p: PedRecord): boolean {
    if (Math.floor(performance.now() / TALK_TURN + Math.floor(3 * p.gait)) % 2 === 0) return false;
    const { x, z } = p.o.position;
    for (const q of peds) {
      if (q === p || !q.seat || q.sitW <= 0.5) continue;
      if ((q.o.position.x - x) ** 2 + (q.o.position.z - z) ** 2 < TALK_NEAR) return true;
    }
    return false;
  }

  /** On top of the clip: over the shoulder before a crossing, towards a player who comes close, or at others. */
  function lookAbout(p: PedRecord, dt: number, alive: boolean) {
    const heading = headingFor(p);
    const lookA = (p.lookA ?? 0) + (heading - (p.lookA ?? 0)) * Math.min(1, 5 * dt);
    p.lookA = lookA;
    let yaw = lookA;
    let pitch = 0;
    if (alive) {
      p.gaze ??= newGaze();
      gazeTick(p, p.gaze, peds, dt, heading !== 0);
      yaw = lookA + p.gaze.yaw - p.body.rotation.y;
      pitch = p.gaze.pitch;
    }
    turnHead(p, yaw, pitch);
  }

  function headingFor(p: PedRecord): number {
    if (p.stop > 0 && p.look) return p.look * Math.sin(performance.now() / 420);
    if (p.sitW >= 0.5) return 0;
    return towards(p.o, camL);
  }

  /** Between the hands of somebody who walks; beside the feet of whoever needs them for something else. */
  function holdParcel(p: PedRecord, dt: number, carries: boolean) {
    const { box, hands, o } = p;
    if (!box || !hands?.[0] || !hands[1]) return;
    const heading = o.rotation.y;
    hands[0].getWorldPosition(box.position);
    hands[1].getWorldPosition(hand);
    box.position.add(hand).multiplyScalar(0.5).sub(world.position);
    box.position.y -= 0.05;
    const down = p.boxDown ?? 0;
    p.boxDown = down + (Number(!carries) - down) * Math.min(1, 6 * dt);
    if (p.boxDown < TAKEN_UP) p.boxAt = undefined;
    // Whoever lay on the ground gets up elsewhere.
    if (p.boxAt) spot.copy(p.boxAt);
    else spot.set(SET_DOWN.x, SET_DOWN.y, SET_DOWN.z).applyAxisAngle(UP, heading).add(o.position);
    box.position.lerp(spot, p.boxDown);
    box.rotation.y += wrapped(heading - box.rotation.y) * (p.boxAt ? 1 - p.boxDown : 1);
  }

  /**
   * Leaves out of the picture whoever can't be in it, shadow included: bounds can't tell, for a body in motion leaves
   * them. To be called once a frame.
   */
  function leaveOut() {
    for (const { o, body } of peds)
      body.visible = fromCamera(o) < OUT.from || !sight.misses(areaAround(o.position, OUT.room));
  }

  return { poseFigure, animPed, poseTripo, leaveOut };
}

const USUAL = { fade: 0.3 };
const NOD = { fade: 0.3, once: true };
const SITTING_DOWN = { fade: 0.5 };

/** Nobody stands as straight as their neighbour, or quite still. */
function standAtEase({ body, gait, walkW, sitW, gaze }: PedRecord) {
  const still = (1 - walkW) * (1 - sitW);
  body.rotation.y = still * 0.24 * Math.sin(2.3 * gait);
  body.rotation.z = still * 0.012 * Math.sin(0.6 * (gaze?.age ?? 0) + gait);
}

/** While they say what is written over their heads, and in the first part of a clip in which somebody talks. */
export function speaks(p: PedRecord, dt: number): boolean {
  if (p.saysT && p.saysT > 0) {
    p.saysT -= dt;
    return true;
  }
  const { anim } = p;
  if (!anim?.name.includes('Talking')) return false;
  const left = anim.left();
  return anim.name === 'Idle_TalkingPhone_Loop' ? left > 2.4 && left < 5 : left > 1.6;
}

function advance(p: PedRecord, dt: number) {
  straighten(p);
  p.anim?.update(dt);
}

const paceOf = (mv: number): number => Math.min(1.6, Math.max(0.55, mv / (mv > JOG ? JOGGED_AT : WALKED_AT)));

function gaitOf({ gait, walkW: w, sitW: q }: PedRecord, t: number): GaitPose {
  const r = 1 - q;
  const s = 0.5 * w * Math.sin(gait);
  angles.hipL = s * r - 1.5 * q;
  angles.hipR = -s * r - 1.5 * q;
  angles.kneeL = 0.9 * w * Math.max(0, -Math.sin(gait - 0.9)) * r + 1.45 * q;
  angles.kneeR = 0.9 * w * Math.max(0, Math.sin(gait - 0.9)) * r + 1.45 * q;
  angles.shL = -0.8 * s - 0.55 * q;
  angles.shR = 0.8 * s - 0.55 * q;
  angles.elL = angles.elR = (0.25 + 0.2 * w) * r + 0.5 * q;
  angles.head = 0.35 * (1 - w) * Math.sin(0.4 * t + gait);
  return angles;
}

function posePlain({ L, Rl, AL, AR, head }: PedRecord, a: GaitPose) {
  if (!L || !Rl || !AL || !AR || !head) return;
  L.hip.rotation.x = a.hipL;
  Rl.hip.rotation.x = a.hipR;
  L.knee.rotation.x = a.kneeL;
  Rl.knee.rotation.x = a.kneeR;
  AL.sh.rotation.x = a.shL;
  AR.sh.rotation.x = a.shR;
  AL.el.rotation.x = -a.elL;
  AR.el.rotation.x = -a.elR;
  head.rotation.y = a.head;
}

/** Poses a character without clips. Its arms come down from the T-pose. */
export function poseTripo({ rig }: PedRecord, a: GaitPose) {
  if (!rig) return;
  const { x, y, z } = rig.ax;
  rot(jointOf(rig, 'LeftUpLeg'), x, a.hipL);
  rot(jointOf(rig, 'RightUpLeg'), x, a.hipR);
  rot(jointOf(rig, 'LeftLeg'), x, a.kneeL);
  rot(jointOf(rig, 'RightLeg'), x, a.kneeR);
  rot(jointOf(rig, 'LeftArm'), x, a.shL, z, -1.25);
  rot(jointOf(rig, 'RightArm'), x, a.shR, z, 1.25);
  rot(jointOf(rig, 'LeftForeArm'), y, -a.elL);
  rot(jointOf(rig, 'RightForeArm'), y, a.elR);
  rot(jointOf(rig, 'Head'), y, a.head);
}

/** Turns a joint out of its rest, about one axis of the character after another. */
function rot(joint: RigJoint | undefined, axis: Vector3, angle: number, axis2?: Vector3, angle2 = 0) {
  if (!joint) return;
  const { b, q0, P, Pi } = joint;
  turn.setFromAxisAngle(axis, angle);
  if (axis2) turn.multiply(around.setFromAxisAngle(axis2, angle2));
  b.quaternion.copy(Pi).multiply(turn).multiply(P).multiply(q0);
}
