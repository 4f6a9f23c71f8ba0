// What the carry engine knows about the things that stand around: their footprints, and what stands on what.
import { type Mesh, type Object3D, Quaternion, Vector3 } from 'three';
import type { Footprint, Movable } from '../types';
import { measure } from './bounds';

/** A thing stands on another when it is at least this far above its bottom, as on the lowest shelf of a case … */
const ABOVE_BOTTOM = 0.025;
/** … and no farther than this above its top; a thing one shelf higher doesn't stand on it. */
const ABOVE_TOP = 0.03;

interface Rest extends Footprint {
  parent: Object3D | null;
  at: Vector3;
  turn: Quaternion;
}

/** `scene` is the root that a thing must hang under to be in the world. */
export function createThings(scene: Object3D) {
  const movables = new Map<string, Movable>();
  const rests = new WeakMap<Movable, Rest>();

  function inScene(o: Object3D): boolean {
    for (let up: Object3D | null = o; up; up = up.parent) if (up === scene) return true;
    return false;
  }

  /** The footprint of a thing at rest, measured again only when it has moved or was forgotten. */
  function printOf(m: Movable): Footprint {
    const { obj } = m;
    let rest = rests.get(m);
    const same =
      rest?.parent === obj.parent && rest.at.equals(obj.position) && rest.turn.equals(obj.quaternion);
    if (rest && same) return rest;
    if (!rest) {
      const none = { x0: 0, x1: 0, z0: 0, z1: 0, y0: 0, y1: 0 };
      rest = { ...none, parent: null, at: new Vector3(), turn: new Quaternion() };
      rests.set(m, rest);
    }
    rest.parent = obj.parent;
    rest.at.copy(obj.position);
    rest.turn.copy(obj.quaternion);
    measure(obj, rest);
    return rest;
  }

  function standsOn(m: Movable, below: Movable): boolean {
    if (m === below || !inScene(m.obj)) return false;
    const under = printOf(below);
    const print = printOf(m);
    origin.setFromMatrixPosition(m.obj.matrixWorld);
    return (
      origin.x > under.x0 &&
      origin.x < under.x1 &&
      origin.z > under.z0 &&
      origin.z < under.z1 &&
      // Not by its origin, which is higher up in what lies under a table, or in each of two that lean on each other.
      print.y0 > under.y0 + ABOVE_BOTTOM &&
      print.y0 < under.y1 + ABOVE_TOP
    );
  }

  return {
    movables,
    inScene,
    printOf,
    standsOn,
    /** After a change of shape. */
    forget(m: Movable) {
      rests.delete(m);
    },
  };
}
export type Things = ReturnType<typeof createThings>;

const origin = new Vector3();

/** Whether anything of a mesh is seen: what only rays hit is not. */
export function drawn({ material }: Mesh): boolean {
  if (!Array.isArray(material)) return material?.visible ?? false;
  for (const m of material) if (m.visible) return true;
  return false;
}

/** The thing that an object is a part of. */
export function movableOf(part: Object3D | null): Movable | null {
  for (let o = part; o; o = o.parent) if (o.userData.movable) return o.userData.movable;
  return null;
}
