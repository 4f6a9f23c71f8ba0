// Carries out the workers' plans, step by step, and moves their figures.
import type { Vector3 } from 'three';
import { clamp } from '../../core/rng';
import { leadsOn } from '../../district/people/pace';
import type { StaffContext } from '../staff';
import { moveOn } from './looks';
import { speedOf } from './pay';
import { distance, route } from './routes';
import type { FloorPoint, Plan, TaskStep, WorkerBody } from './worker';

/** m/s, for middling workers; the clip of walking fits it. */
const PACE = 1.2;
/** Metres within which a point counts as reached; the others when somebody is close, the last when they stand on it. */
const REACHED = { usually: 0.08, crowded: 0.45, taken: 0.8 };
/** Seconds between two looks for another way of whoever is held up. */
const HELD_UP = 0.8;
/** Steps get shorter from here to the next corner. */
const NEAR = 0.5;
/** Figures farther from the camera are animated every third frame. */
const DETAILED = 20;

export const headingTo = (from: FloorPoint, to: FloorPoint) => Math.atan2(to.x - from.x, to.z - from.z);

export function createSteps({ cal, getD }: Pick<StaffContext, 'cal' | 'getD'>) {
  /** By way of these places, but round what stands between them now. */
  const goRound = ({ o }: WorkerBody, places: FloorPoint[]): FloorPoint[] =>
    getD()?.coworkers.way(o.position, places) ?? places;

  function begin(body: WorkerBody) {
    const step = body.steps.shift();
    if (!step) return;
    if ('go' in step) {
      body.cur = step;
      body.path = goRound(body, route(body.o.position, step.go));
      body.heldUp = 0;
    } else if (step.act === undefined) work(body, step);
    else {
      body.cur = step;
      body.t = step.act / (0.75 + 0.5 * speedOf(body.rec, cal()));
      body.anim?.play(step.clip ?? 'Interact', { once: true, fade: 0.25 });
    }
  }

  function work(body: WorkerBody, step: TaskStep) {
    if ('fn' in step && step.fn?.() === false) body.steps = [];
  }

  function walk(body: WorkerBody, step: Extract<TaskStep, { go: FloorPoint }>, dt: number) {
    const at = body.o.position;
    const before = Math.floor(body.heldUp / HELD_UP);
    body.heldUp = body.crowded ? body.heldUp + dt : 0;
    if (Math.floor(body.heldUp / HELD_UP) > before) body.path = goRound(body, body.path);
    const { path } = body;
    while (path.length && isThere(body, path[0])) path.shift();
    if (!path.length) {
      if (step.face !== undefined) body.face = step.face;
      else if (step.look) body.face = headingTo(at, step.look);
      body.cur = null;
      return;
    }
    const [next] = path;
    const left = distance(at, next);
    const shorter = left < NEAR && !leadsOn(path, at) ? 0.6 + 0.8 * left : 1;
    body.mv = PACE * (0.85 + 0.3 * speedOf(body.rec, cal())) * shorter;
    body.face = headingTo(at, next);
    const share = Math.min(left, body.mv * dt) / left;
    at.x += (next.x - at.x) * share;
    at.z += (next.z - at.z) * share;
  }

  function isThere({ o, crowded, heldUp }: WorkerBody, place: FloorPoint): boolean {
    let reach = REACHED.usually;
    if (crowded) reach = heldUp < 2 * HELD_UP ? REACHED.crowded : REACHED.taken;
    return distance(o.position, place) < reach;
  }

  return {
    advance(body: WorkerBody, dt: number) {
      const { cur } = body;
      body.mv = 0;
      if (!cur) begin(body);
      else if ('go' in cur) walk(body, cur, dt);
      else {
        body.t -= dt;
        if (body.t > 0) return;
        body.cur = null;
        work(body, cur);
      }
    },

    /** What the plan is for, without the walks and the time it takes. */
    instant(plan: Plan) {
      for (const step of plan) if ('fn' in step && step.fn?.() === false) return;
    },
  };
}

/** Chooses the clip for what the worker does, and lets `dt` seconds of it pass. */
export function animate(body: WorkerBody, dt: number, camera: Vector3) {
  const { anim, cur, mv } = body;
  if (!anim) return;
  if (cur && !('go' in cur)) {
    if (anim.left() <= 0.05 && anim.name !== 'Idle_Loop') anim.play('Idle_Loop', { fade: 0.3 });
  } else if (mv > 0) {
    anim.play('Walk_Loop', { fade: 0.25 });
    anim.speed(clamp(mv / PACE, 0.6, 1.5));
  } else anim.play('Idle_Loop', { fade: 0.35 });
  if (dt <= 0) return;
  body.acc += dt;
  body.skip = (body.skip + 1) % 3;
  if (body.skip && camera.distanceTo(body.o.position) > DETAILED) return;
  moveOn(body, body.acc);
  body.acc = 0;
}
