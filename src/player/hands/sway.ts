// How the hands move by themselves: with the steps, the breath and every turn of the head. Metres in the camera's frame.
import { Vector2 } from 'three';
import type { PlayerRecord } from '../fps';

const STEP = 0.012;
/** Milliseconds of the breath that make one radian. */
const BREATH = 900;
const SPRING = 160;
const FARTHEST = 0.06;

export function createSway() {
  const sway = new Vector2();
  const speed = new Vector2();
  const bob = new Vector2();
  let yaw: number | null = null;
  let pitch = 0;
  /** 1 for walking, 1.6 for running; eased. */
  let walking = 0;
  let push = 0;

  function update(dt: number, player: PlayerRecord, moving: boolean, run: boolean) {
    if (yaw !== null) {
      const turn = player.yaw - yaw;
      speed.x += 1.4 * Math.atan2(Math.sin(turn), Math.cos(turn));
      speed.y -= 1.2 * (player.pitch - pitch);
    }
    yaw = player.yaw;
    pitch = player.pitch;
    speed.addScaledVector(sway, -SPRING * dt).multiplyScalar(Math.exp(-14 * dt));
    sway.addScaledVector(speed, dt).clampLength(0, FARTHEST);

    walking += ((run ? 1.6 : moving ? 1 : 0) - walking) * Math.min(1, 6 * dt);
    const side = Math.sin(player.bob);
    bob.x = side * STEP * walking;
    bob.y = -Math.abs(Math.cos(player.bob)) * STEP * walking + Math.sin(performance.now() / BREATH) * 0.003;
    push = -6 * speed.x + 0.4 * side * walking;
  }

  return {
    update,
    /** The next turn counts from the next frame on: the hands do not jerk when they come back. */
    forget() {
      yaw = null;
    },
    sway,
    bob,
    /** What swings a bag sideways, in m/s². */
    get push() {
      return push;
    },
  };
}
