// What stands still is drawn as a few large meshes: a full shop is a thousand parts, and each drawn by itself would be a
// draw call. Only the picture knows of it. Just before it is drawn the things themselves are left out, and right after
// they are back, so whoever takes them, aims at them or bumps into them finds them as they are. What is moved, opened or
// changed is drawn by itself. The shop's house is drawn in the same way, each of its parts that may be hidden as one.
import {
  type BufferGeometry,
  type Frustum,
  Group,
  type Material,
  type Mesh,
  type Object3D,
  type Quaternion,
  type Vector3,
} from 'three';
import { inGrow, OFF, ROOM, WALL } from '../../core/layout';
import { parts } from '../parts';
import type { Batch, Slot } from './still/batch';

/** A thing or a part of one, as it was when it came to rest. */
export interface Still {
  o: Object3D;
  parent: Object3D | null;
  visible: boolean;
  at: Vector3;
  turn: Quaternion;
  size: Vector3;
  geometry?: BufferGeometry;
  material?: Material | Material[];
  /** Where it is drawn with others. */
  slots: Slot[];
  /** It was recorded while shadows were drawn, and has copies for them. */
  shaded: boolean;
  /** It is drawn by itself, and for so many looks nobody asks whether it still has to be. */
  alone: number;
  /** Nothing of it, and of what hangs under it, is drawn by itself. */
  whole: boolean;
  children: Still[];
}

export interface Place {
  /** Shown only while a picture is drawn. It stands where its things do: what is out of sight is hidden by its place. */
  group: Group;
  batches: Map<string, Batch>;
  things: Map<Object3D, Still>;
  /** Materials that differ in colour only may be taken for one. */
  alike: boolean;
}

export function makePlace(z: number, alike = true): Place {
  const group = new Group();
  group.position.z = z;
  group.visible = false;
  group.userData.noCollide = true;
  return { group, batches: new Map(), things: new Map(), alike };
}

/** Between the outer walls of the hall. */
const inHall = ({ x, z }: Vector3) => Math.abs(x) < 6 && z > ROOM.d / 2 + WALL && z < OFF.z + 8;

export const places = { hall: makePlace(OFF.z + 3), room: makePlace(1) };
/** For each part of the house its own. */
export const houses = new Map<Object3D, Place>();

export function placeAt(p: Vector3): Place | null {
  if (inGrow(p, WALL)) return places.room;
  return inHall(p) ? places.hall : null;
}

/**
 * Just before drawing, when what is not seen is hidden; `drawApart` has to follow. `inSight`: the hall's things, and not
 * only its house, are seen from here. `through`: what a door shows of the room, if that is not all.
 */
export function drawStill(hall: boolean, room: boolean, inSight = true, through: Frustum | null = null) {
  if (hall) drawTogether(places.hall, inSight);
  if (room) drawTogether(places.room, true, through);
  if (hall) houses.forEach(drawPart);
}

const hidden: Object3D[] = [];

function drawPart(place: Place, part: Object3D) {
  if (part.visible) drawTogether(place);
}

function drawTogether({ group, things, batches }: Place, inSight = true, through: Frustum | null = null) {
  if (!group.parent) return;
  group.visible = inSight;
  const held = parts.stuff.held?.obj;
  for (const still of things.values()) {
    const { o } = still;
    if (o !== held && o.parent === still.parent && isSame(still)) {
      keep(still);
      hide(still);
    } else {
      release(still);
      things.delete(o);
    }
  }
  for (const batch of batches.values()) batch.mesh.visible = batch.isIn(through, group.position);
}

export function drawApart() {
  for (const o of hidden) o.visible = true;
  hidden.length = 0;
  places.hall.group.visible = places.room.group.visible = false;
  for (const { group } of houses.values()) group.visible = false;
}

function hide({ o, whole, slots, children }: Still) {
  if (!o.visible) return;
  if (whole || slots.length) {
    o.visible = false;
    hidden.push(o);
  } else for (const child of children) hide(child);
}

/** Looks between a change and the next try to draw the part with others. */
const PAUSE = 30;

/** What has changed is drawn by itself from now on. */
function keep(still: Still): boolean {
  if (!still.alone && !isSame(still)) {
    release(still);
    still.alone = PAUSE;
  }
  still.whole = !still.alone;
  if (still.whole) for (const child of still.children) if (!keep(child)) still.whole = false;
  return still.whole;
}

export function isSame({ o, visible, at, turn, size, geometry, material, slots, children }: Still): boolean {
  if (o.visible !== visible) return false;
  if (!visible) return true;
  if (!o.position.equals(at) || !o.quaternion.equals(turn) || !o.scale.equals(size)) return false;
  if (slots.length && ((o as Mesh).geometry !== geometry || (o as Mesh).material !== material)) return false;
  if (o.children.length !== children.length) return false;
  for (let i = 0; i < children.length; i++) if (children[i].o !== o.children[i]) return false;
  return true;
}

export function release({ slots, children }: Still) {
  for (const slot of slots) slot.batch.remove(slot);
  slots.length = 0;
  for (const child of children) release(child);
  children.length = 0;
}
