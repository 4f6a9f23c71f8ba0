// In a queue people speak one behind the other. Of two bubbles that would cover each other, the upper one rises; and
// none is cut off at the side while its speaker is in the picture.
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

const seen = new Vector3();

export function createStack(camera: Camera) {
  const plates = new Map<Sprite, Plate>();

  /** Every frame, after the sprite has been placed; `wide` is the painted share of its width. */
  function arrange(sprite: Sprite, wide: number, dt: number) {
    if (!sprite.visible) return;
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
    plate.goal = rise(plate);
    plate.risen += (plate.goal - plate.risen) * (known ? Math.min(1, HASTE * dt) : 1);
    center.set(0.5 + (aside * away) / scale.x, 0.5 - (plate.risen * away) / scale.y);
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
