// Where grow lamps hang. A slot's light shines from the start of the program to its end; without a lamp it is dark.
import {
  BoxGeometry,
  CylinderGeometry,
  Group,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  PlaneGeometry,
  Quaternion,
  type Scene,
  SpotLight,
  Vector3,
} from 'three';
import { LAMPS } from '../core/items';
import { ROOM, TENT, type ZoneLayout } from '../core/layout';
import { freeGeometry } from './free';
import { once } from './lazy';
import { LAMP_SZ, lampDetail, lampPanelMap } from './models';
import { cyl, drum } from './models/shapes';
import { type Finish, Solid } from './solid';
import { LAMP_LIGHT } from './stage';
import { unseen } from './targets';
import type { LampSlot } from './types';

/** The glowing panel's share of the lamp's width and depth. */
const PANEL = 0.92;
const START_Y = 1.6;
/** Goes on from the cord to the ceiling where there is no tent's roof to hang from. */
const ROPE = 'rope';

export function buildLampSlots(scene: Scene, zones: ZoneLayout[]): LampSlot[] {
  return zones.flatMap((zone) =>
    zone.lampSlots.map(({ x, z }, k) => {
      const slot = makeSlot(zone.id, k);
      slot.g.position.set(x, START_Y, z);
      scene.add(slot.g);
      return slot;
    }),
  );
}

const wire = once(() => new MeshBasicMaterial({ color: '#0d0c0b' }));

function makeSlot(zone: number, k: number): LampSlot {
  // What the aim hits; what one sees is the lamp's model.
  const housing = new Mesh(new BoxGeometry(1, 1, 1), unseen());
  const panelM = new MeshBasicMaterial({ color: '#2a2622' });
  const panel = new Mesh(new PlaneGeometry(1, 1), panelM);
  panel.rotation.x = Math.PI / 2;
  const cord = new Mesh(new CylinderGeometry(0.003, 0.003, 1, 4), wire());
  const spot = new SpotLight(LAMP_LIGHT, 0, 0, 0.95, 0.7, 0);
  spot.position.y = -0.03;
  spot.target.position.y = -3;

  const rope = cord.clone();
  rope.name = ROPE;

  const body = new Group();
  body.add(housing, panel, cord, rope);
  body.visible = false;
  const g = new Group();
  g.add(body, spot, spot.target);
  return { zone, k, g, body, housing, panel, panelM, cord, spot, type: null, y: START_Y };
}

/** Shows the slot as a lamp of this type; empties it for null and for types that `LAMPS` does not have. */
export function setLampModel(slot: LampSlot, type: string | null) {
  slot.type = type;
  const known = type !== null && Object.hasOwn(LAMPS, type);
  slot.body.visible = known;
  if (!known) {
    slot.spot.intensity = 0;
    removeDetail(slot);
    return;
  }
  const [w, h, d] = LAMP_SZ[type];
  slot.housing.scale.set(w, h, d);
  slot.panel.scale.set(w * PANEL, d * PANEL, 1);
  slot.panel.position.y = -h / 2 - 0.002;
  if (type === slot.detailType) return;

  removeDetail(slot);
  const detail = lampDetail(type);
  detail.position.y = -h / 2;
  for (const part of detail.children) part.castShadow = false;
  detail.add(harness(new Solid().absorb(detail), w, h, d).mesh(undefined, false));
  slot.body.add(detail);
  slot.detail = detail;
  slot.detailType = type;
  const mask = lampPanelMap(type);
  if (mask !== slot.panelM.alphaMap) {
    slot.panelM.alphaMap = mask;
    slot.panelM.alphaTest = mask ? 0.5 : 0;
    slot.panelM.needsUpdate = true;
  }
}

const WIRE: Finish = { color: '#b9bcc0', roughness: 0.35, metalness: 0.8 };
/** The wires from a lamp's corners meet this far above it. */
const HOOK = 0.06;

/** Adds the wires that the lamp hangs by, and the hook that joins them to the cord. */
function harness(s: Solid, w: number, h: number, d: number) {
  const top = new Vector3(0, h + HOOK, 0);
  const foot = new Vector3();
  for (const x of [-0.44 * w, 0.44 * w]) {
    for (const z of [-0.4 * d, 0.4 * d]) {
      const way = top.clone().sub(foot.set(x, 0.6 * h, z));
      const strand = cyl(0.0016, 0.0016, way.length(), 5, true);
      const along = new Matrix4().makeRotationFromQuaternion(
        new Quaternion().setFromUnitVectors(UP, way.clone().normalize()),
      );
      s.addAt(strand, WIRE, along.setPosition(foot.addScaledVector(way, 0.5)));
    }
  }
  return s.add(drum(0.008, 0.008, 0.03, 0.002, 10), WIRE, 0, top.y, 0);
}
const UP = new Vector3(0, 1, 0);

function removeDetail(slot: LampSlot) {
  if (slot.detail) {
    slot.detail.removeFromParent();
    freeGeometry(slot.detail);
  }
  slot.detail = slot.detailType = null;
}

/** The cord reaches up to the tent's roof, and to the ceiling from a lamp that hangs higher. */
export function setLampHeight(slot: LampSlot, y: number) {
  slot.y = y;
  slot.g.position.y = y;
  stretch(slot.cord, 0, (y > TENT.h ? ROOM.h : TENT.h) - y);
  const rope = slot.body.getObjectByName(ROPE);
  if (rope) stretch(rope, Math.max(0, TENT.h - y), ROOM.h - y);
}

function stretch(line: Object3D, from: number, to: number) {
  const length = Math.max(0.01, to - from);
  line.scale.y = length;
  line.position.y = from + length / 2;
}

/** Whether a tent stands around the lamp. */
export function setLampTent(slot: LampSlot, stands: boolean) {
  const rope = slot.body.getObjectByName(ROPE);
  if (rope) rope.visible = !stands;
}
