// Goods by the piece: what a carton gives one at a time, what it weighs, how it breaks and what it looks like.
import type { Object3D } from 'three';
import { ACC, type AccSet } from '../../core/acc';
import type { OrderLine } from '../../core/types';
import {
  conesModel,
  decoModel,
  gadgetModel,
  ITEM_IDS,
  itemModel,
  lighterModel,
  papersModel,
  potModel,
  seedPack,
  soilBag,
  trayModel,
} from '../../room/models';
import type { SaleUnit } from '../types';
import { makeJar } from './jar';
import { CARTON_N, canModel, DRINKS } from './machines';
import { bong, bottle, filterJar, grinder, pack } from './models';

/** What identifies a kind of goods; the line of a loose piece has no more. */
export type UnitLine = Pick<OrderLine, 'kind' | 'id'> & Partial<Pick<OrderLine, 'pk' | 'label'>>;

/** Weights in kg, and what weighs as much as any other of its kind. */
const GAD_KG: Record<string, number> = {
  tent: 9,
  mtent: 5,
  drip: 3,
  doser: 1.5,
  carbon: 4,
  dehum: 11,
  scrog: 0.4,
  hooks: 0.05,
  loupe: 0.05,
  meter: 0.1,
  incub: 1,
};
const GADGET_KG = 0.8;
const DECO_KG: Record<string, number> = { lava: 1.5, radio: 3, cactus: 1.5, lights: 2 };
const TRINKET_KG = 0.3;

/**
 * Decorations with these ids get a `frag` of 3 in `goods`; the others get 0 but still carry a
 * tint.
 */
const GLASS_DECOS = ['lava', 'lights'];
const PALE = '#dff0ff';

/**
 * Needs no more than kind and id: a missing label makes the id the name, and an id no table knows
 * still ends in a plain pack or a default weight.
 */
export function unitOf(line: UnitLine): SaleUnit {
  return line.kind === 'acc' ? accessory(line) : goods(line);
}

/** Pieces that a line of an order or a carton still holds. */
export function piecesOf(line: Pick<OrderLine, 'kind' | 'id' | 'qty' | 'left'>, accShop: readonly AccSet[]) {
  // Tested against undefined, so that an emptied carton, with 0 left, counts as none and not as
  // full again.
  if (line.left !== undefined) return line.left;
  const qty = line.qty || 1;
  if (line.kind === 'drink') return CARTON_N * qty;
  // Sets hold several pieces: two sets of 5 give 10. An id the shop doesn't list counts one piece
  // per set.
  if (line.kind === 'acc') return (accShop.find(({ id }) => id === line.id)?.n ?? 1) * qty;
  return qty;
}

function accessory(line: UnitLine): SaleUnit {
  const id = String(line.id);
  // `hasOwn` keeps an id such as "constructor" from finding what each object inherits.
  const row = Object.hasOwn(ACC, id) ? ACC[id] : undefined;
  const name = row?.name ?? nameOf(line);
  // `more` is spread last, so a case can replace any of the defaults above it.
  const unit = (kg: number, build: () => Object3D, more: Partial<SaleUnit> = {}): SaleUnit => ({
    key: `acc:${id}`,
    name,
    kg,
    frag: 0,
    build,
    ...more,
  });
  const kind = row?.kind;
  const col = row?.col;
  if (row && kind === 'bongi') {
    const height = row.h ?? 0;
    const glass = { frag: 2.8, tint: row.col, water: true };
    // With a height of 0.3 this weighs 0.4 + 2 × 0.3 = 1 kg, and the model is built 0.33 high.
    return unit(0.4 + 2 * height, () => bong(row.col, height + 0.03), glass);
  }
  if (id === 'grinder') return unit(0.2, () => grinder(col ?? '#8fae62'));
  if (row && kind === 'filterki') return unit(0.08, () => filterJar(row.col));
  if (id === 'lighter') return unit(0.03, () => lighterModel(col));
  if (id === 'tray') return unit(0.3, () => trayModel(col));
  if (kind === 'cones') return unit(0.03, () => conesModel(col));
  if (kind === 'bletki') return unit(0.02, () => papersModel(id));
  return unit(0.1, () => pack(0.08, 0.08, 0.05, col ?? '#ccc', wrap(name)));
}

function goods(line: UnitLine): SaleUnit {
  const { kind, label = '' } = line;
  const id = String(line.id);
  const name = nameOf(line);
  const unit = (key: string, kg: number, build: () => Object3D, more: Partial<SaleUnit> = {}): SaleUnit => ({
    key: `${key}:${id}`,
    name,
    kg,
    frag: 0,
    build,
    ...more,
  });
  // A drink missing from `DRINKS` falls through to the cases below instead of failing at the
  // lookup of its name.
  if (kind === 'drink' && Object.hasOwn(DRINKS, id)) {
    return unit('drink', 0.35, () => canModel(id), { name: `${DRINKS[id].name} (puszka)` });
  }
  if (id === 'jarEmpty') {
    return unit('item', 0.35, makeJar, { name: 'Pusty słoik 0,5 l', frag: 3.2, tint: PALE });
  }
  if (kind === 'seed') {
    // The strain is what stands before the first " · "; without a label it is the id, by way of
    // `name`.
    const strain = label.split(' · ')[0] || name;
    // The pack is part of the key, so the same seeds in different packs stay apart. It replaces
    // the shorter key that `unit` makes.
    const key = `seed:${id}:${line.pk ?? ''}`;
    return unit('seed', 0.02, () => seedPack(strain, !label.includes('regularne')), { key });
  }
  if (kind === 'pot') {
    const ceramic = id === 'ceramic';
    const clay = { frag: ceramic ? 3 : 0, tint: '#dfe8ee' };
    return unit('pot', ceramic ? 4.5 : 0.4, () => potModel(id), clay);
  }
  if (kind === 'soil') return unit('soil', 6, () => soilBag(id));
  if (kind === 'gadget') return unit('gadget', GAD_KG[id] ?? GADGET_KG, () => gadgetModel(id));
  if (kind === 'deco') {
    // The fallback is chosen when the piece is built, so working out a unit makes no model.
    const build = () => decoModel(id) ?? pack(0.22, 0.16, 0.14, '#d8d2c4', wrap(name));
    return unit('deco', DECO_KG[id] ?? TRINKET_KG, build, {
      frag: GLASS_DECOS.includes(id) ? 3 : 0,
      tint: id === 'lava' ? '#ff9a5a' : PALE,
    });
  }
  const plain = () => pack(0.1, 0.12, 0.06, hashCol(id), wrap(name, 10), '#fff');
  const liquid = label.includes('ml');
  // Comes before the bottle: a liquid with a model of its own keeps that model and only takes the
  // weight of 0.6.
  if (ITEM_IDS.has(id)) return unit('item', liquid ? 0.6 : 0.15, () => itemModel(id) ?? plain());
  if (liquid) return unit('nut', 0.6, () => bottle(0.04, 0.2, hashCol(id), wrap(name, 9)));
  return unit('item', 0.2, plain);
}

const nameOf = ({ label, id }: UnitLine) => short(label || String(id));

/** Without the size of the pack or set at the end. */
export const short = (text: string) => text.replace(/\s*\(.*\)\s*$/, '').replace(/\s+×\d+$/, '');

/** A name in capitals on at most three lines of about `n` letters. */
export function wrap(text: string, n = 12): string {
  const lines: string[] = [];
  let line = '';
  for (const word of short(text).toUpperCase().split(' ')) {
    const longer = line ? `${line} ${word}` : word;
    // A first word longer than `n` stays whole, without an empty line before it. "CZARNA FOLIA" is
    // exactly 12 letters long and still fits on one line.
    if (line && longer.length > n) {
      lines.push(line);
      line = word;
    } else line = longer;
  }
  lines.push(line);
  // Words past the third line are dropped.
  return lines.slice(0, 3).join('\n');
}

/** A muted colour that belongs to an id. */
export function hashCol(id: string): string {
  let h = 0;
  // `imul` and `| 0` keep the sum within 32 bits, where it may turn negative, hence `abs` below.
  // "ab" gives 97 × 31 + 98 = 3105, a hue of 225.
  for (const c of id) h = (Math.imul(h, 31) + c.charCodeAt(0)) | 0;
  return `hsl(${Math.abs(h) % 360}, 38%, 42%)`;
}
