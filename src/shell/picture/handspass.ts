// The player's hands and what they hold, drawn over the finished frame.
import { Object3D } from 'three';
import { sleeping } from '../../core/clock';
import { inGrow } from '../../core/layout';
import { G } from '../../core/state';
import type { HandsState } from '../../player/hands';
import { dayFactor } from '../daytime';
import { parts } from '../parts';
import { onFoot } from '../view';

declare global {
  /** Set from outside: the hands are not drawn. */
  var __nohands: boolean | undefined;
}

/** m/s. */
const MOVING = 0.4;
const RUNNING = 3;
const DAY_LIGHT = '#fff4e6';
const NIGHT_LIGHT = '#a9bbdc';

let trashOf: typeof G | null = null;
let lastX = 0;
let lastZ = 0;
const load: NonNullable<HandsState['carry']> = { obj: new Object3D(), target: null };
let state: HandsState | null = null;

const shown = () => onFoot() && !sleeping() && !parts.wdeco.held && !globalThis.__nohands;

function light() {
  const { hands, D, W } = parts;
  const eye = W.camera.position;
  if (inGrow(eye)) hands.setLight(1.25, '#fff4ee');
  else if (D?.inShop(eye)) hands.setLight(0.95, '#ffe0c0');
  else {
    const day = dayFactor();
    hands.setLight(0.2 + 0.95 * day, day > 0.5 ? DAY_LIGHT : NIGHT_LIGHT);
  }
}

/** Every frame of the room, after its picture. */
export function drawHands(dt: number) {
  const { fps, stuff, trash, combat, hands } = parts;
  if (trashOf !== G) {
    trashOf = G;
    trash.restore();
  }
  trash.tick(dt);

  const { x, z } = fps.player.pos;
  const speed = Math.hypot(x - lastX, z - lastZ) / Math.max(dt, 0.001);
  lastX = x;
  lastZ = z;
  const { held, carry } = stuff;
  if (held) {
    load.obj = held.obj;
    load.target = carry.raised ? null : carry.target;
  }
  state ??= { show: false, player: fps.player, moving: false, run: false, carry: null };
  state.show = shown();
  state.moving = speed > MOVING;
  state.run = speed > RUNNING;
  state.carry = held ? load : null;
  if (state.show) light();
  hands.update(dt, state);
  combat.update(dt);
  hands.render();
}
