// Finds what has come to rest and lets it be drawn together with what stands around it.
import { Light, Matrix4, Mesh, type Object3D, type Quaternion, type Vector3 } from 'three';
import { OFF } from '../../../core/layout';
import type { Movable } from '../../../player/types';
import { parts } from '../../parts';
import { shareDepth } from '../depth';
import { quality } from '../quality';
import { houses, isSame, makePlace, type Place, placeAt, places, release, type Still } from '../still';
import { prepare } from '../warmup';
import { Batch, type Slot } from './batch';
import { isDrawn, type Look, looksOf } from './look';

/** Frames between two looks at what moves: what has not by the next one is at rest. */
const PERIOD = 20;
/** Milliseconds of work in one frame. */
const PORTION = 2;
/** Looks after which an empty mesh is freed: goods that only move up are back in it after two or three. */
const IDLE = 5;

const last = new WeakMap<Movable, { at: Vector3; turn: Quaternion }>();
/** At rest, but not drawn with others yet, or not all of it; and where each is. */
const waiting: Object3D[] = [];
const where: Place[] = [];
let frame = 0;

/** Every frame. */
export function gatherStill() {
  if (++frame % PERIOD === 0) look();
  if (!waiting.length) return;
  const until = performance.now() + PORTION;
  while (waiting.length && performance.now() < until) join(where.pop() as Place, waiting.pop() as Object3D);
}

function look() {
  // Who still waits may want a mesh that is empty.
  const asked = !waiting.length;
  waiting.length = where.length = 0;
  for (const place of Object.values(places)) tidy(place, asked);
  for (const m of parts.stuff.objs.values()) {
    const place = isFree(m) && placeAt(m.obj.position);
    if (place && (place.things.has(m.obj) || isAtRest(m))) consider(place, m.obj);
  }
  for (const part of parts.D?.house ?? []) {
    // Seasons and the street's lamps are let into its materials.
    const place = houses.get(part) ?? makePlace(OFF.z, false);
    houses.set(part, place);
    tidy(place, asked);
    if (part.visible) consider(place, part);
  }
}

function consider(place: Place, o: Object3D) {
  const still = place.things.get(o);
  if (still && !isDue(still)) return;
  waiting.push(o);
  where.push(place);
}

/** Frees the meshes that nothing is drawn with any more. `asked`: since the last look everybody got his turn. */
function tidy({ group, batches }: Place, asked: boolean) {
  if (!group.parent) parts.W.scene.add(group);
  if (!asked) return;
  for (const [key, batch] of batches) {
    if (batch.slots.size || ++batch.idle < IDLE) continue;
    batch.mesh.removeFromParent();
    batch.mesh.geometry.dispose();
    batches.delete(key);
  }
}

const isFree = (m: Movable) =>
  m.obj.visible && !m.flying && m !== parts.stuff.held && m.obj.parent === parts.W.scene;

function isAtRest(m: Movable): boolean {
  const { position, quaternion } = m.obj;
  const before = last.get(m);
  if (!before) {
    last.set(m, { at: position.clone(), turn: quaternion.clone() });
    return false;
  }
  if (before.at.equals(position) && before.turn.equals(quaternion)) return true;
  before.at.copy(position);
  before.turn.copy(quaternion);
  return false;
}

/** Some of it that is drawn by itself has had its pause, or shadows have been turned on or off. */
function isDue(still: Still): boolean {
  if (still.alone > 1) still.alone--;
  if (still.alone) return still.alone === 1;
  let due = still.shaded !== quality.Q.shadow;
  for (const child of still.children) if (isDue(child)) due = true;
  return due;
}

const toPlace = new Matrix4();
const matrix = new Matrix4();

function join(place: Place, o: Object3D) {
  // It may have been taken in the meantime.
  if (!o.parent) return;
  o.updateWorldMatrix(true, true);
  place.group.updateMatrixWorld();
  toPlace.copy(place.group.matrixWorld).invert();
  const still = place.things.get(o);
  place.things.set(o, still ? renew(place, still) : record(place, o));
}

/** What is due is recorded anew, and so is what has changed while nobody saw it. */
function renew(place: Place, still: Still): Still {
  const { o, alone, shaded, children } = still;
  if (alone === 1 || (!alone && (shaded !== quality.Q.shadow || !isSame(still)))) {
    release(still);
    return record(place, o);
  }
  for (const [i, child] of children.entries()) children[i] = renew(place, child);
  return still;
}

function record(place: Place, o: Object3D): Still {
  const { visible, position, quaternion, scale } = o;
  const { geometry, material } = o as Mesh;
  const [at, turn, size] = [position.clone(), quaternion.clone(), scale.clone()];
  const still: Still = {
    o,
    parent: o.parent,
    visible,
    at,
    turn,
    size,
    geometry,
    material,
    slots: [],
    shaded: quality.Q.shadow,
    alone: 0,
    whole: true,
    children: [],
  };
  if (!visible) return still;
  if (o instanceof Light || (material && !(o instanceof Mesh))) still.alone = Number.POSITIVE_INFINITY;
  else if (o instanceof Mesh && isDrawn(o)) add(place, o, still);
  if (!still.alone) still.children = o.children.map((child) => record(place, child));
  return still;
}

function add(place: Place, part: Mesh, still: Still) {
  const looks = looksOf(part, place.alike);
  const batches = looks?.map((look) => batchFor(place, part, look));
  if (!looks || !batches) still.alone = Number.POSITIVE_INFINITY;
  else if (!batches.every(({ ready }) => ready)) still.alone = 1;
  else {
    matrix.multiplyMatrices(toPlace, part.matrixWorld);
    still.slots = batches.map((batch, i): Slot => batch.add(part, looks[i], matrix));
  }
}

function batchFor({ group, batches }: Place, part: Mesh, look: Look): Batch {
  const { receiveShadow, renderOrder } = part;
  const key = [
    look.material.uuid,
    look.shadow,
    receiveShadow,
    renderOrder,
    Object.entries(look.layout),
  ].join();
  const known = batches.get(key);
  if (known) {
    known.idle = 0;
    return known;
  }
  const batch = new Batch(look);
  const { mesh } = batch;
  Object.assign(mesh, { castShadow: look.shadow, receiveShadow, renderOrder });
  mesh.userData.noStyle = true;
  batches.set(key, batch);
  group.add(mesh);
  if (look.material.visible) {
    void prepare(mesh).then(() => {
      batch.ready = true;
    });
  } else {
    shareDepth(mesh);
    batch.ready = true;
  }
  return batch;
}
