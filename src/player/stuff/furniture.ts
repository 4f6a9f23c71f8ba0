// Furniture in and out of its carton, and what a packed piece is worth.
import { counted } from '../../core/decimals';
import { add, nextId } from '../../core/state';
import type { BoxRecord, FurnitureRecord } from '../../core/types';
import { FURNITURE, furnPrice } from '../../room/furniture';
import type { Carton, Furniture } from '../types';
import { isDisplay, packsOf } from './cases';
import { floorAt, floorFor } from './poses';
import { gameOf, removeRecord, type Stuff } from './record';
import { sync } from './sync';
import { intoHands } from './unpack';

const nameOf = ({ type }: FurnitureRecord) => FURNITURE[type]?.name ?? type;

/** X on a piece: a carton stands in its place. */
export function pack(s: Stuff, m: Furniture) {
  const { toast, esc, onMoved } = s.ctx;
  const g = gameOf(s);
  const f = m.rec;
  if (s.carry.onTop(m).length) {
    toast('Najpierw zdejmij rzeczy z mebla.', false);
    return;
  }
  if (isDisplay(m) && packsOf(f) <= 0) {
    removeRecord(g.furn, f);
    sync(s);
    toast('🗑️ Pusty display CBŚ poszedł na makulaturę.');
    onMoved(m);
    return;
  }
  f.packed = true;
  const box: BoxRecord = { id: nextId(g), cat: 'mebel', furn: f.id, p: floorFor(s, m), ry: f.ry ?? 0 };
  g.boxes.push(box);
  sync(s);
  toast(
    `Spakowano do kartonu: ${esc(nameOf(f))}. Możesz go odłożyć na regał albo sprzedać w laptopie (Sklep → Meble).`,
  );
  onMoved(s.objs.get(`b${box.id}`) ?? m);
}

/**
 * Into the hands. Whoever puts it back finds it on the floor below the carton, however high that stood, or beside the
 * other cartons there.
 */
export function unpackFurniture(s: Stuff, m: Carton) {
  const { toast, esc } = s.ctx;
  const g = gameOf(s);
  const box = m.rec;
  const f = g.furn.find(({ id }) => id === box.furn);
  if (!f) {
    removeRecord(g.boxes, box);
    sync(s);
    return;
  }
  f.packed = false;
  f.p = floorAt(s, box.p ?? [0, 0, 0]);
  f.ry = box.ry ?? 0;
  delete f.q;
  intoHands(s, `f${f.id}`, m);
  const piece = s.objs.get(`f${f.id}`);
  if (piece) {
    f.p = floorFor(s, piece, { print: s.carry.footprint(piece.obj) });
    if (piece.home) piece.home.pos = [...f.p];
  }
  toast(
    f.type === 'cbsdisp'
      ? `📜 Rozpakowano display CBŚ (${packsOf(f)} ${counted(packsOf(f), 'paczka', 'paczki', 'paczek')}). Postaw go na ladzie w sali: klienci sami wyciągną paczki.`
      : `Rozpakowano: ${esc(nameOf(f))}. Wyceluj, gdzie postawić, i wciśnij E.`,
  );
}

/** Takes a packed piece out of the game and gives what it brings in zł, a share of its value. */
export function sellFurn(s: Stuff, boxId: number, share = 0.5): number {
  const g = gameOf(s);
  const box = g.boxes.find(({ id }) => id === boxId);
  if (box?.furn === undefined) return 0;
  const f = g.furn.find(({ id }) => id === box.furn);
  removeRecord(g.boxes, box);
  if (f) removeRecord(g.furn, f);
  // What is sold is the machine, not the cans in it.
  g.inv.drinks ??= {};
  for (const { id, n } of f?.vend?.lanes ?? []) if (id && n) add(g.inv.drinks, id, n);
  s.dirty = true;
  return furnPrice(f) * share;
}
