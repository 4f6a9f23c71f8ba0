// The accessory racks show what kinds of accessories the player has in stock.
import type { Object3D } from 'three';
import { ACC, accInit } from '../../core/acc';
import type { GameState } from '../../core/types';
import type { Movable } from '../../player/types';
import { clearGroup } from '../../room/free';
import { goodsModel } from './goods';

/** Kinds on one rack, and on one of its shelves. */
const KINDS = 9;
const IN_ROW = 3;
/** Metres. */
const APART = 0.32;
const SHELVES = [0.063, 0.613, 1.063];

/** Fills all racks in the order given. */
export function showStock(g: GameState, racks: Iterable<Movable>) {
  const { acc } = accInit(g);
  const stocked = Object.keys(ACC).filter((id) => acc[id] > 0);
  for (const { obj } of racks) {
    const display = obj.getObjectByName('disp');
    if (display) fill(display, obj, stocked.splice(0, KINDS));
  }
}

function fill(display: Object3D, rack: Object3D, kinds: string[]) {
  const list = kinds.join();
  if ((display.userData.kinds ?? '') === list) return;
  display.userData.kinds = list;
  clearGroup(display);
  const shelves = shelvesOf(rack);
  kinds.forEach((id, i) => {
    const goods = goodsModel(id);
    const y = shelves[Math.floor(i / IN_ROW)] ?? 0.06;
    goods.position.set(APART * ((i % IN_ROW) - 1), y, 0.02);
    display.add(goods);
  });
}

function shelvesOf(rack: Object3D): number[] {
  const part = [rack, ...rack.children].find(({ userData }) => userData.accShelves);
  return part?.userData.accShelves ?? SHELVES;
}
