// A shop with customers of one's own making: jars and furniture stand where a test puts them. Of their models there are
// only the shelves.
import { BoxGeometry, Mesh, Object3D, Scene, type Vector3 } from 'three';
import { vi } from 'vitest';
import { book, pay } from '../core/ledger';
import { jarPrice } from '../core/post';
import { mulberry, type Random } from '../core/rng';
import type { PriceTag, ReviewRecord } from '../core/sections';
import { G, setG } from '../core/state';
import { newState } from '../core/state/newgame';
import { hourNow } from '../core/time';
import type { FurnitureRecord, GameMode, JarRecord, XYZ } from '../core/types';
import type { MenuRow } from '../district/hooks';
import { closedCase } from '../player/stuff/cases';
import type { CarryTarget, Furniture, Jar, Movable, Saved, Surface } from '../player/types';
import { makeFurniture } from '../room/furniture';
import { createSales, type SalesContext } from './sales';
import type { Customer, CustomerKind } from './sales/customers';

/** The hall is where z is above 4, the counter's top a strip before it. */
const HALL = { inSala: (p: Vector3) => p.z > 4, onLada: (p: Vector3) => p.z > 3 && p.z < 4 && p.y > 0.9 };

export const JAR: JarRecord = {
  id: 1,
  name: 'Leśny Kush',
  strain: 11,
  g: 50,
  thc: 20,
  q: 0.8,
  terp: 0.9,
  rh: 60,
  mold: 0,
  cureQ: 0.5,
};

export const CUSTOMER: Customer = {
  type: 'turysta',
  budget: 200,
  frac: 0.5,
  spent: 0,
  fair: 0,
  fav: null,
  buys: 0,
  waits: [],
  uBest: 0,
  t0: 0,
  rebuys: 0,
};

/** Draws in this order, then the last one for ever. */
export const draws = (...list: number[]): Random => {
  let k = 0;
  return () => list[Math.min(k++, list.length - 1)];
};

export function openShop({
  mode = 'kariera' as GameMode,
  random = mulberry(1),
  ...more
}: Partial<SalesContext> & { mode?: GameMode } = {}) {
  if (typeof document === 'undefined') {
    const canvas = { getContext: () => null };
    vi.stubGlobal('document', { createElement: () => canvas });
  }
  setG(newState(false, mode));
  G.shop = { level: 1 };
  G.inv.jars = [];
  G.furn = [];
  G.decos = [];
  G.inv.acc = {};
  // Noon of the first day.
  G.clk = G.day = 0.5;

  const scene = new Scene();
  const movables = new Map<string, Movable>();
  const carry = { movables, colliders: [], held: null as Movable | null, surfaces: [] as Surface[] };
  const toasts: string[] = [];
  const menus: MenuRow[][] = [];
  const cans: Record<string, number> = {};
  const tags: PriceTag[] = [];
  const onSold = vi.fn();

  const sales = createSales({
    G: () => G,
    scene,
    stuff: { carry, closedCase },
    jarPrice,
    money: {
      earn(amount) {
        G.buds += amount;
      },
      spend: pay,
    },
    toast: (markup) => toasts.push(markup),
    book,
    hour: hourNow,
    district: { ...HALL, queueLen: () => 1, setMenu: (rows) => menus.push(rows) },
    onSold,
    tags: {
      offer: () => tags,
      takeOne(id) {
        const at = tags.findIndex((tag) => tag.id === id);
        if (at >= 0) tags.splice(at, 1);
        return at >= 0;
      },
    },
    sfx: { cash() {} },
    trashPenalty: () => 0,
    onLeave() {},
    drinks: () => ({
      pick: (_, left) =>
        cans.redbud && left >= 10 ? { kind: 'drink', id: 'redbud', name: 'Red Bud', price: 10 } : null,
      takeOne: (id) => cans[id] > 0 && cans[id]-- > 0,
    }),
    random,
    ...more,
  });

  function add<T extends Saved>(id: string, saved: T, [x, y, z]: XYZ, size: XYZ) {
    const obj = new Object3D();
    const body = new Mesh(new BoxGeometry(...size));
    body.position.y = size[1] / 2;
    obj.add(body);
    obj.position.set(x, y, z);
    const m = { id, obj, opt: {}, col: null, home: null, surface: null, ...saved };
    obj.userData.movable = m;
    scene.add(obj);
    movables.set(id, m);
    return m;
  }

  return {
    sales,
    scene,
    carry,
    toasts,
    menus,
    cans,
    tags,
    onSold,

    /** On a table in the hall, unless another place is given. */
    jar(rec: Partial<JarRecord> = {}, at: XYZ = [0, 0.75, 6]): Jar {
      const jar = { ...JAR, ...rec };
      G.inv.jars.push(jar);
      return add(`j${jar.id}`, { type: 'jar', rec: jar }, at, [0.1, 0.17, 0.1]);
    },

    furniture(
      type: string,
      at: XYZ,
      rec: Partial<FurnitureRecord> = {},
      size: XYZ = [0.5, 0.25, 0.26],
    ): Furniture {
      const record: FurnitureRecord = { id: G.seq++, type, ...rec };
      G.furn.push(record);
      const piece = add(`f${record.id}`, { type: 'furn', rec: record }, at, size);
      piece.obj.userData.surfs = makeFurniture(type).userData.surfs;
      return piece;
    },

    customer: (type: CustomerKind, rec: Partial<Customer> = {}): Customer => ({
      ...CUSTOMER,
      waits: [],
      type,
      ...rec,
    }),

    reviewed(...marks: number[]) {
      const st: ReviewRecord['st'] = { obsluga: 3, klimat: 3 };
      G.shop.reviews = marks.map((avg) => ({ d: 0, type: 'student', st, avg, text: 'Spoko.', reply: null }));
    },

    /** The shelf of a case, as the carry engine aims at it. */
    shelf: ({ obj }: Movable, cse = true) =>
      ({
        x: 0,
        y: 0,
        z: 0,
        ry: 0,
        floor: false,
        surface: { cse },
        owner: obj,
        edge: false,
        ok: true,
      }) as CarryTarget,
  };
}

export const game = () => G;
