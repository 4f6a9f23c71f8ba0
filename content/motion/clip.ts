// A clip is a length in seconds and a moment for every time in it; bake() solves its frames.
import { Body, type Moment, solve } from './body';
import type { Quat, Vec } from './math';
import { BONES, type Bone } from './skeleton';

export const FPS = 24;

export interface Clip {
  seconds: number;
  /** Ends where it begins. */
  loop: boolean;
  moment: (seconds: number) => Moment;
  /** For walks: how fast the floor passes below, in m/s. */
  speed?: number;
}

export interface Baked {
  dur: number;
  n: number;
  q: Record<Bone, number[]>;
  hips: number[];
}

export function bake(clip: Clip): Baked {
  const steps = Math.round(clip.seconds * FPS),
    n = steps + 1;
  const q = Object.fromEntries(BONES.map((bone) => [bone, [] as number[]])) as Record<Bone, number[]>;
  const hips: number[] = [];
  const last = {} as Record<Bone, Quat>;
  for (let frame = 0; frame < n; frame++) {
    const time = clip.loop && frame === steps ? 0 : frame / FPS;
    const body = solve(new Body(), clip.moment(time));
    for (const bone of BONES) {
      // Neighbouring frames keep the same sign, so that a plain lerp between them is safe.
      let turn = body.turn[bone];
      if (last[bone] && turn.reduce((sum, x, i) => sum + x * last[bone][i], 0) < 0)
        turn = turn.map((x) => -x) as unknown as Quat;
      last[bone] = turn;
      q[bone].push(...turn.map((x) => round(x, 4)));
    }
    hips.push(...(body.at.Hips as Vec).map((x) => round(x, 4)));
  }
  return { dur: round(steps / FPS, 4), n, q, hips };
}
const round = (x: number, digits: number) => Number(x.toFixed(digits)) + 0;
