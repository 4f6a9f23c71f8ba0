// Lamps that follow their zones, the shadow over the selected plant, the room's fill light, the two doors, and what is
// drawn at all from where the player stands. No light is ever hidden: only its intensity changes.
import { Color, Group, Light, type Object3D, type PerspectiveCamera, type Vector3 } from 'three';
import { lampPPF, lightsOn, tentOn, zoneOf } from '../core/env';
import { BACK_X, DOOR_X, OFF } from '../core/layout';
import { G } from '../core/state';
import type { LampSlot } from '../room/types';
import { makeDarkener, makeHider } from './hider';
import { parts } from './parts';
import { quality } from './quality';
import { view } from './view';

/** Lamps of a flowering zone are warm. */
const FLOWERING_HOURS = 12.5;
const WARM = new Color('#ffb978');
const WHITE = new Color('#fff0dc');
const OFF_PANEL = new Color('#2a2622');
/** Lit panels are this much brighter than their colour, so that they glow. */
const PANEL_GLOW = 6;

/** The camera is between the grow room's walls. */
export const inGrow = (p: { x: number; z: number }) => p.z > -4 && p.z < 4 && Math.abs(p.x) < 5.05;

/** Lamp models and heights from the zones. */
export function applyLamps() {
  if (!G) return;
  for (const slot of parts.W.lampSlots) {
    const zone = G.zones[slot.zone];
    parts.W.setLampModel(slot, zone?.lamps[slot.k] ?? null);
    parts.W.setLampHeight(slot, zone?.lampY ?? slot.y);
  }
}

export const doors = {
  /** To the hall and to the yard: 0 shut, 1 open. */
  a: 0,
  b: 0,
  /** How far the walking player is inside the grow room. */
  inside: 1,
};

/** Light of each zone's lamps in µmol/s. */
const zoneLight = [0, 0, 0, 0];

export function updateLights() {
  if (!G) return;
  const { W } = parts;
  zoneLight.fill(0);
  let lit = 0;
  for (const slot of W.lampSlots) {
    const zone = G.zones[slot.zone];
    const on = Boolean(slot.type && lightsOn(zone));
    if (on) {
      lit++;
      slot.panelM.color.copy(zone.photo <= FLOWERING_HOURS ? WARM : WHITE).multiplyScalar(PANEL_GLOW);
      zoneLight[slot.zone] += lampPPF(slot.type, zone.dim);
    } else slot.panelM.color.copy(OFF_PANEL);
  }
  for (const { zone, spot } of W.lampSlots) {
    spot.color.copy(G.zones[zone].photo <= FLOWERING_HOURS ? WARM : WHITE);
    spot.intensity = zoneLight[zone] ? 1 + zoneLight[zone] / 260 : 0;
  }
  shadeSelected();
  const fill = view.walk ? Math.max(doors.inside, 0.3 * doors.a, 0.3 * doors.b) : 1;
  W.hemi.intensity = (0.35 + 0.1 * Math.min(lit, 3)) * fill;
  W.roomLight.intensity = 4 * fill;
}

/** The lamp slot over the selected plant, when it is lit. */
function slotOver(sel: number): LampSlot | undefined {
  const { lampSlots, spots } = parts.W;
  const { zone, lamp } = spots[sel];
  const k = tentOn(zone) ? 0 : lamp;
  return lampSlots.find((s) => s.zone === zone && s.k === k && s.type && s.spot.intensity > 0);
}

function shadeSelected() {
  const { shadowSpot } = parts.W;
  const slot = view.sel !== null && quality.Q.shadow ? slotOver(view.sel) : undefined;
  if (!slot || view.sel === null) {
    shadowSpot.intensity = 0;
    return;
  }
  const { x, y, z } = slot.g.position;
  shadowSpot.position.set(x, y - 0.03, z);
  shadowSpot.target.position.set(x, 0, z);
  shadowSpot.target.updateMatrixWorld();
  shadowSpot.color.copy(slot.spot.color);
  shadowSpot.angle = 0.9;
  if (tentOn(slot.zone)) {
    slot.spot.intensity /= 2;
    shadowSpot.intensity = slot.spot.intensity;
  } else shadowSpot.intensity = 1 + lampPPF(slot.type, zoneOf(view.sel).dim) / 300;
}

// What is hidden

/** The room's own things: not what stands outside it, nor shared groups at the origin that hold things elsewhere. */
const inRoomBox = (o: Object3D) =>
  Math.abs(o.position.x) < 5.2 && o.position.z > -4.2 && o.position.z < 4.15 && !o.userData.everywhere;

const growHider = makeHider();
const dimmer = makeDarkener();
let distHidden = false;
export const seen = {
  /** The district is being drawn. */
  district: true,
  grow: true,
};

export function showGrow(on: boolean) {
  if (on === seen.grow) return;
  seen.grow = on;
  if (on) {
    growHider.show();
    return;
  }
  const { scene, door2 } = parts.W;
  growHider.hide(
    scene.children.filter(
      (o) =>
        o !== parts.D?.world &&
        o !== parts.distLights &&
        o !== door2 &&
        !(o instanceof Light) &&
        !(o as PerspectiveCamera).isCamera &&
        inRoomBox(o),
    ),
  );
}

export function setDistVisible(on: boolean) {
  if (parts.D) parts.D.world.visible = on;
  if (distHidden === !on) return;
  distHidden = !on;
  if (on) dimmer.restore();
  else darkenDistrict();
}

function darkenDistrict() {
  parts.distLights?.traverse((o) => {
    if (o instanceof Light) dimmer.darken(o);
  });
}

/** Just before drawing: lights of what is hidden stay dark, whoever has turned them up. */
export function keepHidden() {
  growHider.keep();
  if (distHidden) darkenDistrict();
}

let adopted = -1;

/** Lights of the district live in a group of their own that is never hidden. */
export function adoptLights() {
  const { D, distLights } = parts;
  if (!D || !distLights || D.world.children.length === adopted) return;
  for (const light of D.world.children.filter((o) => o instanceof Light)) distLights.add(light);
  adopted = D.world.children.length;
}

export function makeDistrictLights() {
  const { D, W } = parts;
  if (!D) return;
  parts.distLights = new Group();
  parts.distLights.position.copy(D.world.position);
  W.scene.add(parts.distLights);
  adoptLights();
}

const DOOR_REACH = 1.9;
const OPEN_ANGLE = 1.45;

function swing(door: Group, value: number, near: boolean, dt: number) {
  const next = value + ((near ? 1 : 0) - value) * Math.min(1, 6 * dt);
  const hinge = door.userData.hinge as Object3D | undefined;
  if (hinge) hinge.rotation.y = OPEN_ANGLE * next;
  return next;
}

/** Swings the doors and decides what is drawn, from the camera's place. Only while walking. */
export function updateDoors(p: Vector3, dt: number) {
  const { W } = parts;
  const inside = inGrow(p);
  doors.a = swing(W.door, doors.a, Math.hypot(p.x - DOOR_X, p.z - 4) < DOOR_REACH, dt);
  doors.b = swing(W.door2, doors.b, Math.hypot(p.x - BACK_X, p.z + 4) < DOOR_REACH, dt);
  doors.inside += ((inside ? 1 : 0) - doors.inside) * Math.min(1, 3 * dt);

  const district = !(inside && doors.a < 0.02 && doors.b < 0.02);
  if (district !== seen.district) {
    seen.district = district;
    setDistVisible(district);
  }
  const throughHall = doors.a > 0.02 && Math.abs(p.x) < 6.4 && p.z < OFF.z + 8.3;
  const throughYard = doors.b > 0.02 && Math.abs(p.x) < 12 && p.z > -20 && p.z < -3.9;
  showGrow(inside || throughHall || throughYard);
}
