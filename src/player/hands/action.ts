// Plays the right hand's actions: key frames that bend its goal, and events on the way.
import { Vector3 } from 'three';
import { clamp, lerp } from '../../core/rng';
import type { HandAction, KeyFrame, XYZ } from './poses';

/** Where a hand is or should be; `f` and `n` are unit vectors. */
export interface HandState {
  p: Vector3;
  f: Vector3;
  n: Vector3;
  g: number;
}

interface Running {
  action: HandAction;
  clock: number;
  fired: Set<number>;
  on?: (event: string) => void;
}

export function createActor(actions: Record<string, HandAction>) {
  let running: Running | null = null;

  /** Takes the place of a running action, whose events then never fire. */
  function play(name: string, on?: (event: string) => void) {
    const action = actions[name];
    if (action) running = { action, clock: 0, fired: new Set(), on };
  }

  /** Moves the clock on and fires what is due; an event may start another action. */
  function advance(dt: number) {
    if (!running) return;
    const now = running;
    now.clock += dt;
    const { action, clock, fired, on } = now;
    if (!action.ev) return;
    for (let i = 0; i < action.ev.length; i++) {
      const [t, name] = action.ev[i];
      if (clock < t || fired.has(i)) continue;
      fired.add(i);
      on?.(name);
      if (running !== now) return;
    }
  }

  /** Moves the goal to where the action wants the hand. Ends an action whose time is up. */
  function bend(goal: HandState) {
    if (!running) return;
    const { action, clock } = running;
    const { k, tilt, d } = action;
    let i = 1;
    while (i < k.length - 1 && clock > k[i][0]) i++;
    blend(goal, k[i - 1], k[i], clock);
    if (tilt) goal.n.copy(DOWN);
    if (clock >= d) running = null;
  }

  return {
    play,
    advance,
    bend,
    get running() {
      return running !== null;
    },
  };
}

const DOWN = new Vector3(-0.6, -0.8, 0).normalize();

function blend(goal: HandState, a: KeyFrame, b: KeyFrame, clock: number) {
  const f = ease(clamp((clock - a[0]) / (b[0] - a[0]), 0, 1));
  between(goal.p, a[1], b[1], f);
  goal.g = lerp(a[2] ?? goal.g, b[2] ?? goal.g, f);
  if (a[3] || b[3]) between(goal.f, a[3], b[3], f).normalize();
  if (a[4] || b[4]) between(goal.n, a[4], b[4], f).normalize();
}

const from = new Vector3();
const to = new Vector3();

/** A missing end is the goal itself. */
function between(goal: Vector3, a: XYZ | null | undefined, b: XYZ | null | undefined, f: number) {
  if (a) from.set(...a);
  else from.copy(goal);
  if (b) to.set(...b);
  else to.copy(goal);
  return goal.lerpVectors(from, to, f);
}

const ease = (u: number) => (u < 0.5 ? 2 * u * u : 1 - (2 - 2 * u) ** 2 / 2);
