// Most of the city is not in the picture: it lies behind or beside whoever looks, or houses hide it. What is out of sight
// need neither move nor be drawn.
import { Box3, type Camera, type Object3D, type Vector3 } from 'three';
import { OFF } from './frame';
import type { Block } from './sky/daylight';

/** Seen from above. */
export type Area = Omit<Block, 'top'>;

export interface Sight {
  /** Nothing that stands in the area can be seen, nor can its shadow. It may be so many metres high. */
  misses(area: Area, height?: number): boolean;
}

/** The grow room between the hall and the yard. */
const GROW: Block = { x0: -6.25, x1: 6.25, z0: -10.3, z1: -2.1, top: 7.4 };
/** The hall, up to where one has left the grow room: one looks into it and out of it through its front. */
export const HALL: Area = { x0: -6, x1: 6, z0: -2.2, z1: 8.1 };

/** Metres of house that hide what is behind them: less is a doorway or a corner that one may still look round. */
const ENOUGH = 1;
/** An area is looked at along its edge in such steps, so that no gap between two houses is missed. */
const STEP = 0.8;
/** So far beside the picture a shadow may still fall into it; and how much higher than the eye things are. */
const SHADOW = 3;
const HIGH = 5;

/** `eye` is where the camera stands in the houses' frame. More houses may follow. */
export function createSight(houses: readonly Block[], camera: Camera, eye: Vector3): Sight {
  let known = -1;
  let solid: Block[] = [];
  /** Most that is asked for lies behind the house that hid something just before. */
  let last: Block | undefined;

  function hidden(x: number, z: number, height: number): boolean {
    if (last && within(last, eye, x, z, height) >= ENOUGH) return true;
    let depth = 0;
    for (const block of solid) {
      depth += within(block, eye, x, z, height);
      if (depth < ENOUGH) continue;
      last = block;
      return true;
    }
    return besideFront(eye, x, z);
  }

  /** Seen from above, the picture is a wedge that begins behind the eye: half its width there, and how fast it grows. */
  let begins = 0;
  let grows = 0;
  function aim() {
    grows = 1 / camera.projectionMatrix.elements[0];
    // Who looks up or down has what is near in the picture's middle.
    begins = SHADOW * Math.hypot(1, grows) + HIGH * grows * Math.abs(camera.matrixWorld.elements[9]);
  }
  function seen(x: number, z: number, height: number): boolean {
    const { elements: m } = camera.matrixWorld;
    const dx = x - eye.x;
    const dz = z - eye.z;
    const inPicture = Math.abs(dx * m[0] + dz * m[2]) < begins - grows * (dx * m[8] + dz * m[10]);
    return inPicture && !hidden(x, z, height);
  }

  return {
    misses(area, height = 0) {
      // Whoever stands in it sees some of it, though a house may hide all its edges.
      if (holds(area, eye.x, eye.z)) return false;
      const { x0, x1, z0, z1 } = area;
      if (known !== houses.length) {
        known = houses.length;
        solid = [...rows(houses), GROW];
        last = undefined;
      }
      aim();
      const nx = Math.ceil((x1 - x0) / STEP);
      const nz = Math.ceil((z1 - z0) / STEP);
      for (let i = 0; i <= nx; i++) {
        const x = x0 + ((x1 - x0) * i) / nx;
        if (seen(x, z0, height) || seen(x, z1, height)) return false;
      }
      for (let i = 1; i < nz; i++) {
        const z = z0 + ((z1 - z0) * i) / nz;
        if (seen(x0, z, height) || seen(x1, z, height)) return false;
      }
      return true;
    },
  };
}

const square: Area = { x0: 0, x1: 0, z0: 0, z1: 0 };

/** So many metres around a point; the same record each time. */
export function areaAround({ x, z }: Pick<Vector3, 'x' | 'z'>, r: number): Area {
  square.x0 = x - r;
  square.x1 = x + r;
  square.z0 = z - r;
  square.z1 = z + r;
  return square;
}

/** Where something stands in the city, of which no picture need have been drawn yet. */
export function areaOf(o: Object3D): Area {
  o.updateWorldMatrix(true, true);
  const { min, max } = new Box3().setFromObject(o);
  return { x0: min.x - OFF.x, x1: max.x - OFF.x, z0: min.z - OFF.z, z1: max.z - OFF.z };
}

/** Houses of one row that touch each other become one, as high as the lowest. */
function rows(houses: readonly Block[]): Block[] {
  const out: Block[] = [];
  const same = (a: number, b: number) => Math.abs(a - b) < 0.01;
  for (const { x0, x1, z0, z1, top } of houses) {
    const row = out.at(-1);
    const alongX = row && same(row.z0, z0) && same(row.z1, z1) && (same(row.x1, x0) || same(row.x0, x1));
    const alongZ = row && same(row.x0, x0) && same(row.x1, x1) && (same(row.z1, z0) || same(row.z0, z1));
    if (row && (alongX || alongZ)) {
      row.x0 = Math.min(row.x0, x0);
      row.x1 = Math.max(row.x1, x1);
      row.z0 = Math.min(row.z0, z0);
      row.z1 = Math.max(row.z1, z1);
      row.top = Math.min(row.top, top);
    } else out.push({ x0, x1, z0, z1, top });
  }
  return out;
}

const holds = ({ x0, x1, z0, z1 }: Area, x: number, z: number) => x > x0 && x < x1 && z > z0 && z < z1;

/** Does a wall of the hall stand between them? From the grow room one looks in through the door. */
function besideFront(eye: Vector3, x: number, z: number): boolean {
  if (holds(HALL, eye.x, eye.z) === holds(HALL, x, z) || holds(GROW, eye.x, eye.z)) return false;
  /** The share of the way up to the front. */
  const share = (HALL.z1 - eye.z) / (z - eye.z);
  return !(share >= 0 && share <= 1) || Math.abs(eye.x + (x - eye.x) * share) > HALL.x1 + SHADOW * share;
}

/** Metres of the line of sight from `eye` to (x, z) that lie in the block, if it hides what is so high there. */
function within(block: Block, eye: Vector3, x: number, z: number, height: number): number {
  // Nobody is hidden by what they stand in.
  if (holds(block, eye.x, eye.z)) return 0;
  const { x0, x1, z0, z1, top } = block;
  // Neither may be 0: nothing can be divided by it.
  const dx = x - eye.x || 1e-9;
  const dz = z - eye.z || 1e-9;
  const ax = (x0 - eye.x) / dx;
  const bx = (x1 - eye.x) / dx;
  const az = (z0 - eye.z) / dz;
  const bz = (z1 - eye.z) / dz;
  const from = Math.max(0, Math.min(ax, bx), Math.min(az, bz));
  const to = Math.min(1, Math.max(ax, bx), Math.max(az, bz));
  // Over its edge one sees what rises higher.
  if (to <= from || eye.y + (top - eye.y) / from < height) return 0;
  return (to - from) * Math.hypot(dx, dz);
}
