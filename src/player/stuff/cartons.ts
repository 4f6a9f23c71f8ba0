// Cartons of goods: how they arrive, are opened, emptied piece by piece or at once, and flattened.
import { ACC, accInit, DISP_N } from '../../core/acc';
import { nextId } from '../../core/state';
import type { BoxRecord, LooseUnit, OrderLine, OrderRecord } from '../../core/types';
import { rounded } from '../carry/pose';
import { CARTON_N } from '../goods/machines';
import { lowest } from '../phys/shapes';
import type { Carton, Movable, Unit } from '../types';
import { aimedThing } from './aim';
import { isBin } from './bins';
import {
  boxCat,
  isEmptyBox,
  isGoods,
  isOpenCarton,
  lineText,
  listed,
  nextLine,
  piecesIn,
  putInto,
} from './contents';
import { freeSlot, gameOf, removeRecord, type Stuff } from './record';
import { overCarton } from './resume';
import { sync } from './sync';

/** Turns an order into cartons, which the next frame sets down, and gives their number. */
export function deliver(s: Stuff, order: Pick<OrderRecord, 'id' | 'items'>): number {
  const g = gameOf(s);
  const before = g.boxes.length;
  const add = (box: Omit<BoxRecord, 'id' | 'p'>) => g.boxes.push({ id: nextId(g), ...box, p: null });
  const addPacked = (type: string, cat: string, packs?: number) => {
    const furn = nextId(g);
    g.furn.push({ id: furn, type, packed: true, ...(packs !== undefined && { packs }) });
    add({ cat, furn });
  };
  const groups = new Map<string, OrderLine[]>();
  for (const line of order.items) {
    const { kind, qty = 1 } = line;
    const id = String(line.id);
    const display = kind === 'acc' ? ACC[id]?.disp : undefined;
    const cat = boxCat(line);
    if (kind !== 'lamp' && kind !== 'drink' && kind !== 'furn' && !display) {
      groups.set(cat, [...(groups.get(cat) ?? []), { ...line }]);
      continue;
    }
    for (let i = 0; i < qty; i++) {
      if (kind === 'lamp') add({ cat: 'lampa', lamp: id });
      else if (display) addPacked(display, 'akcesoria', DISP_N);
      else if (kind === 'furn') addPacked(id, 'mebel');
      else add({ cat, lines: [{ ...line, qty: 1, left: CARTON_N }], order: order.id });
    }
  }
  for (const [cat, lines] of groups) add({ cat, lines, order: order.id });
  s.dirty = true;
  return g.boxes.length - before;
}

/** With the first carton that is opened, a game without any bin gets one for the cardboard. */
function binGift(s: Stuff) {
  const g = gameOf(s);
  if (g.inv.papbinGift || g.furn.some(({ type }) => isBin(type))) return;
  g.inv.papbinGift = 1;
  const furn = nextId(g);
  g.furn.push({ id: furn, type: 'papbin', packed: true });
  g.boxes.push({ id: nextId(g), cat: 'mebel', furn, p: null });
  s.dirty = true;
  s.ctx.toast(
    '🗑️ Gratis od kuriera: kosz na makulaturę (karton pod drzwiami). Puste kartony składasz klawiszem T i wrzucasz do kosza.',
  );
}

// Opening, closing, folding

/** T on a carton of goods. */
export function openOrFold(s: Stuff, m: Carton): boolean {
  const { toast, sfx, onMoved } = s.ctx;
  const b = m.rec;
  if (b.folded) {
    toast('To już złożona tektura: wrzuć ją do kosza (wyceluj w kosz i E albo po prostu wrzuć).', false);
    return true;
  }
  const folds = isEmptyBox(b);
  if ((folds || !b.open) && m !== s.carry.held && s.carry.onTop(m).length) {
    toast('Najpierw zdejmij to, co stoi na kartonie.', false);
    return false;
  }
  if (folds) {
    b.folded = true;
    b.open = false;
    delete b.lines;
    if (b.q && b.p) {
      // It lay on its side.
      b.p = [b.p[0], rounded(b.p[1] + lowest(m.obj)), b.p[2]];
      delete b.q;
    }
    sfx?.tape();
    sync(s);
    toast('📦 Karton złożony na płasko. Wrzuć go do kosza na makulaturę.');
    onMoved(m);
    return true;
  }
  b.open = !b.open;
  sfx?.tape();
  if (b.open) binGift(s);
  sync(s);
  onMoved(m);
  return true;
}

// Piece by piece

/** The open carton under the crosshair, while the hands hold a piece for it. */
export const aimedCarton = (s: Stuff): Carton | null =>
  s.carry.held?.type === 'unit' ? aimedThing(s, isOpenCarton) : null;

/** The open carton that a thing has fallen onto: the physics closes it with a lid. */
export function cartonUnder(s: Stuff, m: Movable): Carton | undefined {
  for (const other of s.objs.values()) {
    if (isOpenCarton(other) && other !== s.carry.held && s.carry.onTop(other).includes(m)) return other;
  }
}

/** Into the hands. */
export function takeUnit(s: Stuff, m: Carton): boolean {
  const g = gameOf(s);
  const b = m.rec;
  const line = nextLine(b);
  if (!line) return false;
  line.left = piecesIn(line) - 1;
  const { kind, id, pk, label, price } = line;
  const unit: LooseUnit = {
    id: nextId(g),
    l: { kind, id, pk, label, price },
    p: overCarton(m.obj.position.toArray()),
    ry: b.ry ?? 0,
    from: b.id,
  };
  g.loose ??= [];
  g.loose.push(unit);
  sync(s);
  const taken = s.objs.get(`u${unit.id}`);
  if (taken) s.carry.hold(taken);
  s.ctx.sfx?.click(1100);
  s.ctx.onMoved(m);
  return true;
}

export function putBack(s: Stuff, unit: Unit, carton: Carton): boolean {
  putInto(carton.rec, unit.rec.l);
  if (unit === s.carry.held) s.sel = -1;
  removeUnit(s, unit);
  s.ctx.sfx?.click(900);
  s.ctx.onMoved(carton);
  return true;
}

function removeUnit(s: Stuff, m: Unit) {
  freeSlot(s, m);
  removeRecord(gameOf(s).loose, m.rec);
  sync(s);
}

export function unitToStorage(s: Stuff, m: Unit) {
  const { toast, esc, onMoved } = s.ctx;
  giveOne(s, m.rec.l);
  removeUnit(s, m);
  toast(`📦 ${esc(m.unit?.name ?? 'Sztuka')}: odłożone do magazynu.`);
  onMoved(m);
}

/** One piece into the inventory. */
function giveOne(s: Stuff, line: OrderLine) {
  const g = gameOf(s);
  const id = String(line.id);
  if (line.kind === 'drink') {
    g.inv.drinks ??= {};
    g.inv.drinks[id] = (g.inv.drinks[id] ?? 0) + 1;
  } else if (line.kind === 'acc') {
    const { acc } = accInit(g);
    acc[id] = (acc[id] ?? 0) + 1;
  } else {
    const { left, ...whole } = line;
    s.ctx.give({ ...whole, qty: 1 });
  }
}

// All at once

/** Puts everything inside into the storage and names it, as plain text. */
function empty(s: Stuff, { lines = [] }: BoxRecord): string[] {
  const names: string[] = [];
  for (const line of lines) {
    if (line.left === undefined) {
      s.ctx.give(line);
      names.push(lineText(line));
      continue;
    }
    for (let i = 0; i < line.left; i++) giveOne(s, line);
    if (line.left > 0) names.push(`${line.left} szt. ${line.label}`);
  }
  return names;
}

export function emptyIntoStorage(s: Stuff, m: Carton) {
  const names = empty(s, m.rec);
  removeRecord(gameOf(s).boxes, m.rec);
  sync(s);
  s.ctx.toast(`Rozpakowano karton: ${listed(names)}. Wszystko leży na regale w magazynie.`);
  s.ctx.onMoved(m);
}

/** Every carton of goods, wherever it is; gives the names of what was inside. */
export function unpackAll(s: Stuff): string[] {
  const g = gameOf(s);
  const full = g.boxes.filter((b) => isGoods(b) && !b.folded && b.lines);
  const names = full.flatMap((b) => empty(s, b));
  g.boxes = g.boxes.filter((b) => !full.includes(b));
  s.dirty = true;
  return names;
}
