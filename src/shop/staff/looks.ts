// What makes workers look alive: their heads turn to the player, or about, their eyes blink and their mouths speak.
import type { Group, Vector3 } from 'three';
import { jarColor } from '../../core/harvest';
import { gazeTick, newGaze } from '../../district/figures/gaze';
import { straighten, towards, turnHead } from '../../district/figures/heads';
import { holdThing } from '../../district/figures/held';
import type { PedRecord } from '../../district/types';
import { makeJar, setJarFill } from '../../player/goods/jar';
import type { WorkerBody } from './worker';

/** Metres from the camera within which it shows. */
const NEAR = 8;
/** At work their eyes are on it. */
const FREE = /^(Idle|Walk)/;
/** They turn to the player alone. */
const NOBODY: readonly PedRecord[] = [];

/** Lets the clips go on. */
export function moveOn({ figure, anim }: WorkerBody, dt: number) {
  straighten(figure);
  anim?.update(dt);
}

/** The left hand holds a jar by its lid: the bottom's place and the jar's turn in the hand's frame. */
const IN_HAND = { at: [0.25, -0.045, 0], turn: Math.PI / 2 } as const;

/** Shows the jar that a worker carries. */
function holdJar({ figure, jar, jarSeen }: WorkerBody): Group | undefined {
  if (!jar) {
    jarSeen?.removeFromParent();
    return undefined;
  }
  if (jarSeen) return jarSeen;
  const shown = makeJar();
  setJarFill(shown, jar.g, jarColor(jar));
  shown.position.set(...IN_HAND.at);
  shown.rotation.z = IN_HAND.turn;
  figure.hands?.[0]?.add(shown);
  return shown;
}

/** To be called every frame, after the clips. */
export function liven(body: WorkerBody, dt: number, eye: Vector3) {
  const { figure, anim, o, sayT, talk } = body;
  body.jarSeen = holdJar(body);
  const near = o.position.distanceTo(eye) < NEAR;
  holdThing(figure, near);
  if (!anim || !near) return;
  const free = FREE.test(anim.name);
  const player = free ? towards(o, eye) : 0;
  figure.lookA = (figure.lookA ?? 0) + (player - (figure.lookA ?? 0)) * Math.min(1, 5 * dt);
  figure.gaze ??= newGaze();
  gazeTick(figure, figure.gaze, NOBODY, dt, talk || player !== 0 || !free);
  straighten(figure);
  turnHead(figure, figure.lookA + figure.gaze.yaw, figure.gaze.pitch);
  figure.mien?.update(dt, sayT > 1);
}
