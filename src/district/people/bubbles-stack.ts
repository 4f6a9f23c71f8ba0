// In a queue people speak one behind the other. Of two bubbles that would cover each other, the upper one rises; and
// none is cut off at the side or at the top while its speaker is in the picture.
import { type Camera, type Sprite, Vector3 } from 'three';
import { clamp } from '../../core/rng';
import { OFF } from '../frame';

/** Where a bubble is in the picture, as if one metre ahead: its middle before it rises, and half its size. */
interface Plate {
  x: number;
  y: number;
  w: number;
  h: number;
  /** How far it should rise, and how far it has risen. */
  goal: number;
  risen: number;
}

/** Of a sprite's height: the middle of what must not be covered, and half of that. The end of the tail may be. */
const PAINTED = { up: 0.05, h: 0.4 };
/** What is nearer, or behind the player, is in nobody's way. */
const NEAREST = 0.3;
const HASTE = 8;
/** Metres by which speech sinks over whom one stands before, who would else speak above the picture. */
const SINKS = 0.6;

const seen = new Vector3();

export function createStack(camera: Camera) {
  const plates = new Map<Sprite, Plate>();

  /** Every frame, after the sprite has been placed; `wide` is the painted share of its width. */
  function arrange(sprite: Sprite, wide: number, dt: number) {
    if (!sprite.visible) return;
    const sunk = sink(sprite);
    const { x, y, z } = seen.copy(sprite.position).add(OFF).applyMatrix4(camera.matrixWorldInverse);
    const away = -z;
    if (away < NEAREST) {
      plates.delete(sprite);
      return;
    }
    const known = plates.get(sprite);
    const plate = known ?? { x: 0, y: 0, w: 0, h: 0, goal: 0, risen: 0 };
    if (!known) plates.set(sprite, plate);
    const { scale, center } = sprite;
    plate.w = (0.5 * wide * scale.x) / away;
    const free = Math.max(0, 1 / camera.projectionMatrix.elements[0] - plate.w);
    const aside = Math.sign(x) * clamp(Math.abs(x) / away - free, 0, plate.w);
    plate.x = x / away - aside;
    plate.y = (y + PAINTED.up * scale.y) / away;
    plate.h = (PAINTED.h * scale.y) / away;
    // Whom one stands before covers the others: higher up it could not be read.
    plate.goal = sunk ? 0 : rise(plate);
    plate.risen += (plate.goal - plate.risen) * (known ? Math.min(1, HASTE * dt) : 1);
    center.set(0.5 + (aside * away) / scale.x, 0.5 - (plate.risen * away) / scale.y);
  }

  /** Until its upper edge is in the picture. False when it was. */
  function sink({ position, scale }: Sprite): boolean {
    const { elements: view } = camera.matrixWorldInverse;
    const top = 1 / camera.projectionMatrix.elements[5];
    const { y, z } = seen.copy(position).add(OFF).applyMatrix4(camera.matrixWorldInverse);
    const over = y + (PAINTED.up + PAINTED.h) * scale.y + top * z;
    if (over <= 0 || -z < NEAREST) return false;
    // Whoever looks down also sees it farther away the lower it is.
    position.y -= clamp(over / (view[5] + top * view[6]), 0, SINKS);
    return true;
  }

  /** How far up there is nothing in its way; what hangs higher by itself makes room. */
  function rise(plate: Plate): number {
    const { x, y, w, h } = plate;
    let up = 0;
    let met = true;
    while (met) {
      met = false;
      // Of two equally high ones the first stays.
      let first = true;
      for (const [sprite, other] of plates) {
        if (other === plate) first = false;
        else if (!sprite.visible || !sprite.parent) plates.delete(sprite);
        else if ((first ? other.y <= y : other.y < y) && Math.abs(other.x - x) < other.w + w) {
          const middle = other.y + other.goal;
          if (Math.abs(middle - y - up) < other.h + h - 1e-6) {
            up = middle + other.h + h - y;
            met = true;
          }
        }
      }
    }
    return up;
  }

  return arrange;
}
