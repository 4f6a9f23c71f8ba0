// The grow room's equipment and clutter: what the simulation does not know of, but for the gadgets, whose models follow
// the zones.
import type { Group, Scene } from 'three';
import type { ZoneRecord } from '../core/types';
import { breath } from './breath';
import { furnishDesk } from './props/desk';
import { furnishDryingRack } from './props/drying';
import { dripLines, type GadgetSet, gadgetShades, roomGadgets, tentGadgets } from './props/gadgets';
import { extinguisher, installations, lightSwitch, wateringCan } from './props/room';
import { furnishShelf, type ShelfSize } from './props/shelf';
import { standingFan } from './props/standingfan';
import { fitTent } from './props/tentfittings';
import type { Clutter, RoomFixtures, TentRecord } from './types';

export interface PropsContext {
  scene: Scene;
  /** Width, depth and height of the room. */
  W: number;
  D: number;
  Hh: number;
  /** As they are before their shells are split off. */
  tents: TentRecord[];
  desk: Group;
  dry: Group;
  shelf: Group;
  SH: ShelfSize;
  /** To the hall. */
  door: Group;
}

export interface PropsApi {
  /** Every frame: shows the models of the gadgets that the zones have installed. True when it has shown or hidden any. */
  setGadgets(zones: ZoneRecord[]): boolean;
  /** Whether a pot place has soil, which a dripper can be stuck into. */
  setSoil(spot: number, filled: boolean): void;
  /** Turns the fans; both in seconds. */
  animate(t: number, dt: number): void;
  /** By zone, then by the gadget's id. */
  gadgetSets: GadgetSet[];
  /** What the player may carry. */
  fx: RoomFixtures;
  /** What stands on shelf and desk for good. */
  clutter: Clutter[];
}

/** Radians a second. */
const SPIN = 14;
const SWING = { angle: 0.8, speed: 0.4 };

export async function buildProps({
  scene,
  W,
  D,
  tents,
  desk,
  dry,
  shelf,
  SH,
  door,
}: PropsContext): Promise<PropsApi> {
  const spinning: ReturnType<typeof fitTent>[] = [];
  for (const [i, tent] of tents.entries()) {
    spinning.push(fitTent(tent, i));
    await breath();
  }
  const gadgetSets = [roomGadgets(scene)];
  for (const { g } of tents) {
    await breath();
    gadgetSets.push(tentGadgets(g));
  }
  await breath();
  const moveShades = gadgetShades(scene, gadgetSets);
  const office = furnishDesk(desk);
  await breath();
  const tools = furnishShelf(shelf, SH);
  await breath();
  spinning.push(furnishDryingRack(dry));
  await breath();
  const { fan, head, blades } = standingFan();
  spinning.push(blades);
  fan.position.set(3.5, 0, 0.7);
  const can = wateringCan();
  can.position.set(2.95, 0, 1.75);
  can.rotation.y = -0.6;
  const ext = extinguisher();
  ext.position.set(-1.45, 0, D / 2 - 0.1);
  lightSwitch(door);
  scene.add(fan, can, ext, installations(W));

  return {
    setGadgets: followZones(gadgetSets, moveShades),
    setSoil: dripLines(gadgetSets),
    animate(t, dt) {
      for (const b of spinning) b.rotation.z += SPIN * dt;
      head.rotation.y = SWING.angle * Math.sin(SWING.speed * t);
    },
    gadgetSets,
    fx: { ...office.fx, fan, can, ext },
    clutter: [
      { on: shelf, rooms: tools },
      { on: desk, rooms: office.rooms },
    ],
  };
}

/** `done` is called after gadgets were shown or hidden. */
function followZones(gadgetSets: GadgetSet[], done: () => void) {
  // Ids of the zones, each followed by the names of what it has installed.
  const seen: (number | string)[] = [];
  let at = 0;
  let changed = true;
  const see = (what: number | string) => {
    if (seen[at] !== what) changed = true;
    seen[at++] = what;
  };
  return (zones: ZoneRecord[]) => {
    at = 0;
    for (const zone of zones) {
      if (!zone) continue;
      see(zone.id);
      for (const name in zone.gad) if (zone.gad[name]) see(name);
    }
    if (seen.length !== at) changed = true;
    seen.length = at;
    if (!changed) return false;
    changed = false;
    for (const zone of zones) {
      const set = zone && gadgetSets[zone.id];
      for (const name in set) set[name].visible = Boolean(zone.gad?.[name]);
    }
    done();
    return true;
  };
}
