// Most of the city is not in the picture: it lies behind or beside whoever looks, or houses hide it. What is out of sight
// need neither move nor be drawn.
import { Box3, type Camera, type Object3D, type Vector3 } from 'three';
import { OFF } from './frame';
import type { Block } from './sky/daylight';

/** Seen from above. */
export type Area = Omit<Block, 'top'>;

export interface Sight {
  /** Nothing that stands in the area can be seen, unless it is higher than a house, nor can its shadow. */
  misses(area: Area): boolean;
}

/** The grow room between the hall and the yard; the hall itself can be looked into. */
const GROW: Area = { x0: -6.25, x1: 6.25, z0: -10.3, z1: -2.1 };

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
  let solid: Area[] = [];
  /** Most that is asked for lies behind the house that hid something just before. */
  let last: Area | undefined;

  function hidden(x: number, z: number): boolean {
    if (last && within(last, eye, x, z) >= ENOUGH) return true;
    let depth = 0;
    for (const area of solid) {
      depth += within(area, eye, x, z);
      if (depth < ENOUGH) continue;
      last = area;
      return true;
    }
    return false;
  }

  /** Seen from above, the picture is a wedge that begins behind the eye: half its width there, and how fast it grows. */
  let begins = 0;
  let grows = 0;
  function aim() {
    grows = 1 / camera.projectionMatrix.elements[0];
    // Who looks up or down has what is near in the picture's middle.
    begins = SHADOW * Math.hypot(1, grows) + HIGH * grows * Math.abs(camera.matrixWorld.elements[9]);
  }
  function seen(x: number, z: number): boolean {
    const { elements: m } = camera.matrixWorld;
    const dx = x - eye.x;
    const dz = z - eye.z;
    const inPicture = Math.abs(dx * m[0] + dz * m[2]) < begins - grows * (dx * m[8] + dz * m[10]);
    return inPicture && !hidden(x, z);
  }

  return {
    misses(area) {
      // Whoever stands in it sees some of it, though a house may hide all its edges.
      if (holds(area, eye)) return false;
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
        if (seen(x, z0) || seen(x, z1)) return false;
      }
      for (let i = 1; i < nz; i++) {
        const z = z0 + ((z1 - z0) * i) / nz;
        if (seen(x0, z) || seen(x1, z)) return false;
      }
      return true;
    },
  };
}

/** Where something stands in the city, of which no picture need have been drawn yet. */
export function areaOf(o: Object3D): Area {
  o.updateWorldMatrix(true, true);
  const { min, max } = new Box3().setFromObject(o);
  return { x0: min.x - OFF.x, x1: max.x - OFF.x, z0: min.z - OFF.z, z1: max.z - OFF.z };
}

/** Houses of one row that touch each other become one. */
function rows(houses: readonly Area[]): Area[] {
  const out: Area[] = [];
  const same = (a: number, b: number) => Math.abs(a - b) < 0.01;
  for (const { x0, x1, z0, z1 } of houses) {
    const row = out.at(-1);
    const alongX = row && same(row.z0, z0) && same(row.z1, z1) && (same(row.x1, x0) || same(row.x0, x1));
    const alongZ = row && same(row.x0, x0) && same(row.x1, x1) && (same(row.z1, z0) || same(row.z0, z1));
    if (row && (alongX || alongZ)) {
      row.x0 = Math.min(row.x0, x0);
      row.x1 = Math.max(row.x1, x1);
      row.z0 = Math.min(row.z0, z0);
      row.z1 = Math.max(row.z1, z1);
    } else out.push({ x0, x1, z0, z1 });
  }
  return out;
}

const holds = ({ x0, x1, z0, z1 }: Area, { x, z }: Vector3) => x > x0 && x < x1 && z > z0 && z < z1;

/** Metres of the line of sight from `eye` to (x, z) that lie in the area. Nobody is hidden by what they stand in. */
function within(area: Area, eye: Vector3, x: number, z: number): number {
  if (holds(area, eye)) return 0;
  const { x0, x1, z0, z1 } = area;
  // Neither may be 0: nothing can be divided by it.
  const dx = x - eye.x || 1e-9;
  const dz = z - eye.z || 1e-9;
  const ax = (x0 - eye.x) / dx;
  const bx = (x1 - eye.x) / dx;
  const az = (z0 - eye.z) / dz;
  const bz = (z1 - eye.z) / dz;
  const from = Math.max(0, Math.min(ax, bx), Math.min(az, bz));
  const to = Math.min(1, Math.max(ax, bx), Math.max(az, bz));
  return to > from ? (to - from) * Math.hypot(dx, dz) : 0;
}
