// Brings the world's things in line with the game: what its records say is there stands there, and nothing else.
import type { Group } from 'three';
import { LAMPS } from '../../core/items';
import { flags } from '../../core/state';
import type { BoxRecord, GameState, JarRecord } from '../../core/types';
import { FURNITURE, makeFurniture } from '../../room/furniture';
import type { CaseSurface } from '../../room/furniture/cases';
import { lampModel } from '../../room/models';
import { plate } from '../../room/targets';
import { makeBox, setBoxLook } from '../goods/cartons';
import { makeJar, setJarFill } from '../goods/jar';
import { unitOf } from '../goods/units';
import type { Carton, Movable, MovableOptions, Saved } from '../types';
import { arrive } from './arrive';
import { drawDisplay, isDisplay } from './cases';
import { boxName, isOpen, pieces } from './contents';
import { drawHotbar, jarCol } from './hotbar';
import { heldUpBy, hide, pose, setDown } from './poses';
import { discard, gameOf, type Stuff, slotsOf } from './record';
import { rememberFoot } from './shades';
import { store } from './storage';

export function sync(s: Stuff) {
  const g = gameOf(s);
  s.dirty = false;
  takeOutEmptied(s, g);
  tidyPocket(s, g);
  const there = new Set<string>();
  const stored = jars(s, g, there);
  furniture(s, g, there);
  lamps(s, g, there);
  const arriving = cartons(s, g, there);
  units(s, g, there);
  takeAway(s, there);
  arrive(s, arriving);
  store(s, stored, g.inv.items.jarEmpty ?? 0);
  drawHotbar(s);
}

/** A jar with less than a gram is an empty jar, unless it is in use. */
function takeOutEmptied(s: Stuff, g: GameState) {
  const { inv, rollJob } = g;
  const used = ({ id }: JarRecord) => {
    const m = s.objs.get(`j${id}`);
    return rollJob?.jarId === id || m?.flying || (m && m === s.carry.held);
  };
  const emptied = inv.jars.filter((jar) => jar.g < 1 && !used(jar));
  if (!emptied.length) return;
  inv.jars = inv.jars.filter((jar) => !emptied.includes(jar));
  inv.items.jarEmpty = (inv.items.jarEmpty ?? 0) + emptied.length;
  for (const jar of emptied) inv.trim += Math.max(0, jar.g);
  flags.shelvesDirty = true;
}

/** A slot and the record that says it is in the pocket must agree. */
function tidyPocket(s: Stuff, g: GameState) {
  const slots = slotsOf(s);
  const lists = { f: g.furn, l: g.looseLamps ?? [], b: g.boxes, u: g.loose ?? [] };
  const pocketed = new Set<string>();
  for (const [letter, list] of Object.entries(lists)) {
    for (const record of list) {
      if (!record.pocket) continue;
      const key = letter + record.id;
      const packed = 'packed' in record && record.packed;
      if (packed || !slots.includes(key)) delete record.pocket;
      else pocketed.add(key);
    }
  }
  slots.forEach((value, k) => {
    const real =
      typeof value === 'number' ? g.inv.jars.some(({ id }) => id === value) : pocketed.has(String(value));
    if (!real) slots[k] = null;
  });
}

interface Kind {
  saved: Saved;
  /** A thing whose model is another one by now is made anew. */
  model: string;
  build: () => Group;
  opt: MovableOptions;
}

/** The thing of a key, made when it is not there yet. The record behind it may be a new one: a load brings its own. */
function thing(s: Stuff, there: Set<string>, id: string, kind: Kind): Movable {
  const { type } = kind.saved;
  there.add(id);
  let m = s.objs.get(id);
  if (m && m.obj.userData.model !== kind.model) {
    discard(s, m);
    m = undefined;
  }
  if (!m) {
    const obj = kind.build();
    obj.userData.model = kind.model;
    if (type === 'furn' || type === 'box') rememberFoot(obj);
    m = s.carry.registerMovable(obj, { ...kind.opt, id });
    s.objs.set(id, m);
  }
  m.opt.name = kind.opt.name;
  return Object.assign(m, kind.saved);
}

/** Gives those that stand in the storage. */
function jars(s: Stuff, g: GameState, there: Set<string>): Movable[] {
  const slots = slotsOf(s);
  const stored: Movable[] = [];
  for (const jar of g.inv.jars) {
    const m = thing(s, there, `j${jar.id}`, {
      saved: { type: 'jar', rec: jar },
      model: 'jar',
      build: makeJar,
      opt: { kind: 'item', small: true, block: false, name: jar.name },
    });
    fill(m, jar.g, jarCol(s, jar));
    if (slots.includes(jar.id) || jar.staffHeld) hide(s, m);
    else if (jar.at) pose(s, m, jar.at.p, jar.at.ry, jar.at.q);
    else stored.push(m);
  }
  return stored;
}

function fill({ obj }: Movable, grams: number, colour: string) {
  const { userData } = obj;
  if (userData.grams === grams && userData.colour === colour) return;
  Object.assign(userData, { grams, colour });
  setJarFill(obj as Group, grams, colour);
}

// Furniture, lamps, cartons, goods

function furniture(s: Stuff, g: GameState, there: Set<string>) {
  for (const f of g.furn) {
    if (f.packed) continue;
    const row = Object.hasOwn(FURNITURE, f.type) ? FURNITURE[f.type] : undefined;
    const name = row?.name ?? f.type;
    const m = thing(s, there, `f${f.id}`, {
      saved: { type: 'furn', rec: f },
      model: f.type,
      build: () => withTops(s, f.type, name),
      opt: { kind: 'furniture', block: true, packable: true, cat: 'mebel', name },
    });
    if (row?.door) f.door ??= true;
    if (f.pocket) hide(s, m);
    else pose(s, m, f.p ?? [0, 0, 0], f.ry, f.q);
    if (isDisplay(m)) drawDisplay(m);
  }
}

/** Width and depth of tops whose model doesn't say. */
const BOARD = { w: 0.76, d: 0.34 };
/** Thickness of a case's shelves and top. */
const PANE = 0.03;

/** A piece of furniture with plates on which things can be set down: on its flat tops and on the shelves of a case. */
function withTops(s: Stuff, type: string, name: string): Group {
  const model = makeFurniture(type);
  const { surfY = [], surfW = BOARD.w, surfD = BOARD.d } = model.userData;
  const surfs: CaseSurface[] = model.userData.surfs ?? [];
  const surface = (width: number, depth: number, x: number, top: number, z: number, room?: number) => {
    const mesh = plate(width, depth, x, top, z);
    // The aim goes through it, to the door of a case for one.
    mesh.name = 'pick';
    model.add(mesh);
    s.carry.registerSurface(mesh, room ? { name, cse: true, room } : { name });
  };
  for (const top of surfY) surface(surfW, surfD, 0, top, 0);
  const height = surfs.length ? s.carry.footprint(model).y1 : 0;
  for (const { w, d, x, y, z } of surfs) {
    const ceiling = Math.min(height, ...surfs.map((shelf) => shelf.y).filter((other) => other > y));
    surface(w, d, x, y, z, Math.max(PANE, ceiling - y - PANE));
  }
  return model;
}

function lamps(s: Stuff, g: GameState, there: Set<string>) {
  g.looseLamps ??= [];
  for (const lamp of g.looseLamps) {
    const m = thing(s, there, `l${lamp.id}`, {
      saved: { type: 'lamp', rec: lamp },
      model: lamp.type,
      build: () => lampModel(lamp.type),
      opt: { kind: 'lamp', block: false, name: LAMPS[lamp.type]?.name ?? 'Lampa' },
    });
    if (lamp.pocket) hide(s, m);
    else if (lamp.p) pose(s, m, lamp.p, lamp.ry, lamp.q);
  }
}

/** Gives those that have no place yet. */
function cartons(s: Stuff, g: GameState, there: Set<string>): Carton[] {
  const arriving: Carton[] = [];
  for (const b of g.boxes) {
    const wide = b.lamp !== undefined;
    const m = thing(s, there, `b${b.id}`, {
      saved: { type: 'box', rec: b },
      model: `${b.cat} ${wide}`,
      build: () => makeBox(b.cat, wide),
      opt: { kind: 'box', block: !b.folded, cat: b.cat, name: boxName(g, b) },
    });
    look(s, m, b);
    if (b.pocket) hide(s, m);
    else if (b.p) pose(s, m, b.p, b.ry, b.q);
    else arriving.push(m as Carton);
  }
  return arriving;
}

function look(s: Stuff, m: Movable, b: BoxRecord) {
  const box = m.obj as Group;
  const flat = Boolean(b.folded);
  if (m.opt.block === flat) {
    // Its footprint is another one from now on.
    s.carry.remCol(m);
    m.opt.block = !flat;
    setBoxLook(box, flat ? 'folded' : 'closed');
    if (m !== s.carry.held) s.carry.addCol(m);
  }
  setBoxLook(box, flat ? 'folded' : !isOpen(b) ? 'closed' : pieces(b) ? 'filled' : 'open');
}

function units(s: Stuff, g: GameState, there: Set<string>) {
  g.loose ??= [];
  for (const u of g.loose) {
    const unit = unitOf(u.l);
    const m = thing(s, there, `u${u.id}`, {
      saved: { type: 'unit', rec: u },
      model: `${unit.key} ${unit.name}`,
      build: () => unit.build() as Group,
      opt: { kind: 'item', small: true, block: false, name: unit.name },
    });
    m.unit = unit;
    if (u.pocket) hide(s, m);
    else if (u.p) pose(s, m, u.p, u.ry, u.q);
  }
}

/** What stood on things that are gone comes down. */
function takeAway(s: Stuff, there: Set<string>) {
  const gone = [...s.objs.values()].filter(({ id }) => !there.has(id));
  const above = new Set(gone.flatMap((m) => heldUpBy(s, m)));
  for (const m of gone) {
    if (m === s.carry.held) s.carry.cancel();
    discard(s, m);
  }
  for (const m of above) if (!gone.includes(m)) setDown(s, m);
}
