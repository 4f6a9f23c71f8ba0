// Grow lamps: out of their carton, up into a slot, down again, and into the storage.
import { type Object3D, Vector3 } from 'three';
import { LAMPS } from '../../core/items';
import { nextId } from '../../core/state';
import type { LooseLamp, XYZ } from '../../core/types';
import type { LampSlot } from '../../room/types';
import { rounded } from '../carry/pose';
import { closest } from '../crosshair';
import type { Carton, Lamp } from '../types';
import { ahead } from './aim';
import { gameOf, removeRecord, type Stuff } from './record';
import { underSlot } from './resume';
import { sync } from './sync';
import { intoHands } from './unpack';

/** A lamp that hangs in its slot; no thing of the carry engine. */
export interface MountedLamp {
  type: 'mounted';
  ls: LampSlot;
  opt: { name: string };
}

const REACH = 2.8;
/** A slot right at the eyes has no direction. */
const AIM = { from: 0.2, reach: REACH, cone: Math.cos(0.5) };

const lampName = (type: string) => LAMPS[type]?.name ?? 'Lampa';

export const zoneName = ({ ctx }: Stuff, { zone }: LampSlot) =>
  ctx.W.zones.find(({ id }) => id === zone)?.name ?? 'strefa';

const mountedIn = (s: Stuff, { zone, k }: LampSlot) => gameOf(s).zones[zone]?.lamps[k];

const place = new Vector3();

/** The empty slot that the player looks at, nearly or exactly. */
export function mountSlot(s: Stuff): LampSlot | null {
  const { camera, W } = s.ctx;
  const placeOf = (slot: LampSlot) => (mountedIn(s, slot) ? null : slot.g.getWorldPosition(place));
  return closest(camera, W.lampSlots, placeOf, AIM);
}

const parts: Object3D[] = [];

export function lookMounted(s: Stuff): MountedLamp | null {
  const { camera, W } = s.ctx;
  parts.length = 0;
  for (const slot of W.lampSlots) {
    if (slot.type && slot.body.visible && mountedIn(s, slot)) parts.push(slot.housing, slot.panel);
  }
  const hit = ahead(camera, parts, REACH)[0]?.object;
  const ls = hit && W.lampSlots.find(({ housing, panel }) => hit === housing || hit === panel);
  return ls?.type ? { type: 'mounted', ls, opt: { name: lampName(ls.type) } } : null;
}

export function mount(s: Stuff, m: Lamp, slot: LampSlot): boolean {
  const { ctx } = s;
  const zone = gameOf(s).zones[slot.zone];
  if (!zone || zone.lamps[slot.k]) return false;
  const { type } = m.rec;
  zone.lamps[slot.k] = type;
  removeLamp(s, m);
  ctx.onLamp();
  ctx.toast(
    `💡 Zamontowano ${ctx.esc(lampName(type))}: ${ctx.esc(zoneName(s, slot))}. Wysokość i moc ustawisz w panelu strefy.`,
  );
  ctx.onMoved(m);
  return true;
}

function removeLamp(s: Stuff, m: Lamp) {
  removeRecord(gameOf(s).looseLamps, m.rec);
  sync(s);
}

/** Into the hands. The loose lamp is there before the slot is empty, so no save in between can lose it. */
export function unmount(s: Stuff, slot: LampSlot): boolean {
  const { ctx } = s;
  const type = mountedIn(s, slot);
  if (!type) return false;
  const lamp = addLamp(s, type, underSlot(slot.g.getWorldPosition(place).toArray()));
  gameOf(s).zones[slot.zone].lamps[slot.k] = null;
  ctx.onLamp();
  intoHands(s, `l${lamp.id}`);
  ctx.toast(
    `💡 Zdjęto: ${ctx.esc(lampName(type))}. Zamontuj lampę gdzie indziej (E pod pustym uchwytem) albo postaw.`,
  );
  return true;
}

function addLamp(s: Stuff, type: string, p: XYZ, ry = 0): LooseLamp {
  const g = gameOf(s);
  const lamp: LooseLamp = { id: nextId(g), type, p, ry };
  g.looseLamps ??= [];
  g.looseLamps.push(lamp);
  return lamp;
}

export function lampToStorage(s: Stuff, m: Lamp) {
  const { toast, esc, onMoved } = s.ctx;
  const { type } = m.rec;
  const { lamps } = gameOf(s).inv;
  lamps[type] = (lamps[type] ?? 0) + 1;
  removeLamp(s, m);
  toast(`💡 Odłożono do magazynu: ${esc(lampName(type))} (zamontujesz lampę też w panelu strefy).`);
  onMoved(m);
}

export function unpackLamp(s: Stuff, m: Carton) {
  const { toast, esc } = s.ctx;
  const { lamp: type = '', p, ry, q } = m.rec;
  const [x, y, z] = p ?? [0, 0, 0];
  // The origin of a carton that lies on its side is off the ground.
  const bottom = q ? rounded(s.carry.footprint(m.obj).y0) : y;
  const lamp = addLamp(s, type, [x, bottom, z], ry);
  intoHands(s, `l${lamp.id}`, m);
  toast(
    `📦 Rozpakowano: ${esc(lampName(type))}. Lampa jest w rękach: podejdź do namiotu albo nad miejsce w pokoju, wyceluj w pusty uchwyt i wciśnij E.`,
  );
}
