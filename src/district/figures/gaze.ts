// Where people look while nothing else turns their heads: at whom they talk to, at somebody who passes, or just around.
import { clamp } from '../../core/rng';
import { rng } from '../frame';
import type { PedRecord } from '../types';
import { wrapped } from './heads';

/** How far a head is turned out of the clip's pose, in radians: to the left, and down. */
export interface Gaze {
  yaw: number;
  pitch: number;
  /** Where it turns to: somebody, or a direction of its own. */
  at: PedRecord | null;
  aside: number;
  down: number;
  /** Seconds until something else is of interest. */
  left: number;
  /** Seconds that they have lived close by. */
  age: number;
}

const MOST = { yaw: 0.75, pitch: 0.35 };
/** Square metres within which others are looked at, and how far to the side. */
const NOTICED = { within: 20, aside: 1.2, beside: 1.9 };
/** Seconds. */
const LOOK = { least: 1.2, more: 2.8 };
/** Metres from the feet to the eyes, and by how much they are lower on a seat. */
const EYES = { high: 1.6, seated: 0.42 };
/** The menu hangs high. */
const BOARD = -0.2;
/** Clips in which heads move enough by themselves. */
const BUSY = /FoldArms|Phone|Dance|Crouch|Yes|No_|PickUp|Consume|Interact/;

const random = rng(23);

export const newGaze = (): Gaze => ({
  yaw: 0,
  pitch: 0,
  at: null,
  aside: 0,
  down: 0,
  left: 3 * random(),
  age: 0,
});

/** `rests`: something else turns this head. */
export function gazeTick(p: PedRecord, gaze: Gaze, peds: readonly PedRecord[], dt: number, rests: boolean) {
  gaze.age += dt;
  gaze.left -= dt;
  if (gaze.left <= 0) choose(p, gaze, peds);
  const partner = p.stop > 0 ? p.convo?.with : undefined;
  const at = partner ?? gaze.at;
  let yaw = gaze.aside;
  let pitch = gaze.down;
  if (at) {
    const dx = at.o.position.x - p.o.position.x;
    const dz = at.o.position.z - p.o.position.z;
    yaw = wrapped(Math.atan2(dx, dz) - p.o.rotation.y);
    pitch = Math.atan2(eyesOf(p) - eyesOf(at), Math.hypot(dx, dz));
    if (!at.o.visible || Math.abs(yaw) > NOTICED.beside) {
      yaw = 0;
      pitch = 0;
      gaze.left = Math.min(gaze.left, 0.3);
    }
  }
  if (rests) yaw = pitch = 0;
  else if (p.phase === 'menu' && p.mv === 0) pitch = BOARD;
  else if (!partner && BUSY.test(p.anim?.name ?? '')) yaw = pitch = 0;
  // Heads start and arrive softly, and follow somebody who passes.
  const share = Math.min(1, 4.5 * dt);
  gaze.yaw += (clamp(yaw, -MOST.yaw, MOST.yaw) - gaze.yaw) * share;
  gaze.pitch += (clamp(pitch, -MOST.pitch, MOST.pitch) - gaze.pitch) * share;
}

function choose(p: PedRecord, gaze: Gaze, peds: readonly PedRecord[]) {
  gaze.left = LOOK.least + LOOK.more * random();
  gaze.at = null;
  gaze.aside = gaze.down = 0;
  // Whoever talks on a seat has somebody beside them.
  if (p.anim?.name === 'Sitting_Talking_Loop') {
    gaze.at = somebodyNear(p, peds, NOTICED.beside);
    return;
  }
  const mood = random();
  // Ahead, most of the time.
  if (mood < 0.35) return;
  if (mood < 0.75) gaze.at = somebodyNear(p, peds, NOTICED.aside);
  if (gaze.at) return;
  gaze.aside = (random() - 0.5) * (p.mv > 0 ? 0.7 : 1.2);
  gaze.down = 0.2 * random() - 0.06;
}

function somebodyNear(p: PedRecord, peds: readonly PedRecord[], aside: number): PedRecord | null {
  let near = NOTICED.within;
  let found: PedRecord | null = null;
  for (const q of peds) {
    if (q === p || !q.o.visible) continue;
    const dx = q.o.position.x - p.o.position.x;
    const dz = q.o.position.z - p.o.position.z;
    const d = dx * dx + dz * dz;
    if (d >= near || Math.abs(wrapped(Math.atan2(dx, dz) - p.o.rotation.y)) > aside) continue;
    near = d;
    found = q;
  }
  return found;
}

const eyesOf = ({ o, sitW }: PedRecord): number => o.position.y + EYES.high - EYES.seated * sitW;
