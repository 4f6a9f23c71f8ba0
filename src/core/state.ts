/**
 * The game in play, how a new one begins, and how an older one is brought up to date.
 *
 * There is no version number behind the upgrade: `migrate` adds what is missing, converts two old layouts, and gives
 * the starting furniture, cartons and posters once per game. New and loaded games pass through it alike.
 */

import { VIABLE } from './genetics';
import { GADGETS, LAMPS, POTS, SOILS } from './items';
import { LAYOUT, OFF } from './layout';
import { JAR_G } from './post';
import { clamp } from './rng';
import { STRAINS } from './strains';
import type {
  Counts,
  Feed,
  FinanceState,
  FurnitureRecord,
  GameMode,
  GameState,
  Inventory,
  SpotRecord,
  XYZ,
  ZoneRecord,
} from './types';

/**
 * The game in play; not there yet while the page starts. A new game and a load replace the whole record, so keep
 * neither it nor a record of it across frames.
 */
export let G: GameState;

export function setG(g: GameState): void {
  G = g;
}

/** The next record id. */
export function nextId(g = G): number {
  return g.seq++;
}

/** Adds to a count of the inventory, which older games may lack. */
export function add(counts: Counts, key: string, n = 1): void {
  counts[key] = (counts[key] ?? 0) + n;
}

/** Takes one out of the storage; false when there is none. */
export function takeOne(counts: Counts, key: string): boolean {
  if (!(counts[key] > 0)) return false;
  counts[key]--;
  flags.shelvesDirty = true;
  return true;
}

/** What plain water leaves in a pot. */
export const plainFeed = (): Feed => ({ ec: 0.3, pk: 0, cm: 0 });

/** What changed since it was drawn last. Whoever changes it sets the flag; the frame loop redraws and clears it. */
export const flags = {
  /** The storage: rebuilds the shelves and the world's things. */
  shelvesDirty: true,
  /** The drying rack. */
  dryDirty: true,
  decoDirty: true,
  /** Lamp types and heights. */
  lampsDirty: true,
};

export const START_CASH = { ogrod: 800, quick: 2500, kariera: 2500 } as const;

/** A free corner between the desk, which has an office chair of its own, and the storage shelf. */
const BESIDE_DESK: XYZ = [-3.85, 0, 3.55];

/** The first and the third poster would hang behind the racks of mushrooms and cacti. */
const OVER_DESK: GameState['decoPos'] = [
  { p: [-3.05, 1.75, 3.98], ry: Math.PI },
  null,
  { p: [-2.15, 1.75, 3.98], ry: Math.PI },
];

/** A garden begins at 8:00, a career at 9:00. */
const GARDEN_START = 0.3333;
const CAREER_START = 9 / 24;

/** `demo` is the quick start's richer stock; its plants are put in by the shell. */
export function newState(demo = false, mode: GameMode = 'ogrod'): GameState {
  const g = migrate({
    v: 1,
    day: GARDEN_START,
    clk: GARDEN_START,
    speed: 3,
    mode,
    spots: LAYOUT.spots.map(newSpot),
    decoPos: structuredClone(OVER_DESK),
    seq: 1,
  } as Partial<GameState> as GameState);
  if (mode === 'kariera') beginCareer(g);
  if (demo) stockQuickStart(g);
  return g;
}

function newZone(id: number): ZoneRecord {
  const lamps: (string | null)[] = Array(LAYOUT.zones[id]?.lampSlots.length ?? 0).fill(null);
  if (id === 1) lamps[0] = 'led150';
  return {
    id,
    photo: 18,
    temp: 23,
    rh: 55,
    dim: 100,
    lampY: 1.7,
    lampAuto: true,
    lamps,
    mixVeg: { grow: 2, bloom: 0, calmag: 0.5, pk: 0 },
    mixFlo: { grow: 0.3, bloom: 2, calmag: 0.5, pk: 0 },
    gad: {},
    phOn: true,
    phT: 6.3,
  };
}

function newSpot(): SpotRecord {
  return { pot: null, soil: null, plant: null, feed: plainFeed(), clips: 0, ph: 6.5 };
}

/** Without the members that `migrate` adds. */
function newInventory(): Inventory {
  return {
    // The dear mutants, from id 41 on, have to be bought. Stacks own their seeds: the shop's rows stay as they are.
    seeds: STRAINS.filter((s) => s.id < 41).map((s) => ({ seed: structuredClone(s), n: s.id < 11 ? 3 : 2 })),
    soil: { ...none(SOILS), cheap: 2, uni: 2 },
    pots: { ...none(POTS), plastic: 4 },
    lamps: none(LAMPS),
    nut: { grow: 500, bloom: 500, calmag: 250, pk: 0 },
    items: { wire: 5, clip: 0, tape: 1, strips: 1, neem: 1, soap: 0, bt: 0, sticky: 1, sulfur: 0, gel: 0 },
    gadgets: none(GADGETS),
    decos: [],
    jars: [],
  } as Partial<Inventory> as Inventory;
}

function none(table: object): Counts {
  return Object.fromEntries(Object.keys(table).map((key) => [key, 0]));
}

function beginCareer(g: GameState) {
  g.speed = 1;
  g.clk = CAREER_START;
  g.day = 0;
  g.shop = { level: 1, open: false };
  g.fin.rentDue = 7;
  g.fin.powerDue = 7;
  // Left behind by the previous tenant, so that there is something to sell.
  g.inv.jars.push({
    id: nextId(g),
    name: 'Leśny Kush',
    strain: 11,
    g: 40,
    thc: 17.5,
    q: 0.58,
    cure0: -10,
    cureQ: 0.6,
    terp: 0.85,
    rh: 60,
    mold: 0,
    cbn: 0.05,
  });
}

function stockQuickStart(g: GameState) {
  const [, one, two, three] = g.zones;
  one.lamps[0] = 'led150';
  one.gad = { tent: true, drip: true, doser: true };
  two.lamps[0] = 'qb';
  two.gad = { tent: true, drip: true, doser: true, carbon: true };
  three.lamps[0] = 'pro';
  three.gad = { tent: true, drip: true, doser: true, carbon: true, dehum: true };
  three.photo = 12;

  const { inv } = g;
  g.buds = START_CASH.quick;
  Object.assign(inv.gadgets, { hooks: 1, loupe: 1, meter: 1 });
  Object.assign(inv.pots, { plastic: 6, fabric: 4 });
  Object.assign(inv.soil, { uni: 6, super: 2 });
  Object.assign(inv.nut, { grow: 1500, bloom: 1500, calmag: 750, pk: 250, phdown: 250 });
  inv.items.clip = 8;
  inv.decos = ['pCalm', 'pSun', 'pChill'];
  g.decos = [...inv.decos];
}

/** Upgrades a game in place. The order matters: later steps build on earlier ones, and ids are given out on the way. */
export function migrate(g: GameState): GameState {
  addMissing(g);
  if (!g.trashInit) {
    g.trashInit = true;
    if (!g.furn.some((f) => f.type === 'bin')) addBoxed(g, 'bin');
  }
  g.inv.items.jarEmpty ??= 8;
  splitJars(g);
  if (!g.furnInit) {
    g.furnInit = true;
    addPlaced(g, 'chair', [3.4, 0, 2.72]);
    addBoxed(g, 'stool');
  }
  if (g.spots.length !== LAYOUT.spots.length) moveIntoThreePlaces(g);
  g.inv.gadgets.tent ??= 0;
  clearMiddle(g);
  refundGnomes(g);
  if (!g.growInit) {
    g.growInit = true;
    furnishGrowRoom(g);
  }
  g.shop ??= { level: 1 };
  for (const f of g.furn) if (f.type === 'chair' && standsWhereDeskWas(f)) f.p = [...BESIDE_DESK];
  if (!g.shopInit) {
    g.shopInit = true;
    // On the counter, towards the customers.
    addPlaced(g, 'case4', [1.95, 1.1, OFF.z + 1.2]);
  }
  bookOldPower(g);
  return g;
}

/** What an older game lacks, or a damaged one: to refuse that would cost the player the whole game. */
function addMissing(g: GameState) {
  g.mode ??= 'ogrod';
  g.day ??= g.clk ?? 0;
  g.clk ??= g.day;
  fill(g, {
    lastReal: Date.now(),
    speed: 1,
    buds: START_CASH[g.mode],
    // Past every id that may be in use.
    seq: 1_000_000,
    sold: 0,
    fin: newFinance(g.clk),
    zones: LAYOUT.zones.map(({ id }) => newZone(id)),
    inv: newInventory(),
    decos: [],
    drying: [],
    toTrim: [],
    dryRoom: { temp: 20, rh: 58 },
    orders: [],
    parcels: [],
    germ: [],
    furn: [],
    boxes: [],
  });
  fill(g.fin, newFinance(g.clk));
  const { inv } = g;
  for (const owner of [g, inv]) dropEmpty(owner);
  fill(inv, newInventory());
  fill(inv, { pollen: [], trim: 0, clones: [] });
  inv.nut.phdown ??= 250;
  inv.items.boveda ??= 2;
  inv.items.sts ??= 1;
  for (const [id, zone] of g.zones.entries()) fill(zone, newZone(id));
  for (const spot of g.spots) {
    fill(spot, newSpot());
    fill(spot.feed, plainFeed());
    spot.issues = spot.issues?.filter(Boolean);
  }
  // Nobody knows what the others were hired for.
  if (g.staff) g.staff = g.staff.filter(({ role }) => role);
  for (const { seed } of inv.seeds) fill(seed, { fem: true, viab: VIABLE });
  for (const jar of inv.jars) {
    const cured = jar.cure0 == null ? 0 : clamp((g.day - jar.cure0) / 24, 0, 1);
    fill(jar, { rh: 60, terp: 0.9, mold: 0, cureQ: cured });
  }
  for (const batch of [...g.drying, ...g.toTrim])
    fill(batch, { moist: 0.75 - 0.64 * Math.min(1, batch.progress || 0), terp: 1, mold: 0 });
}

/** Lists whose members go by their places. */
const PLACES = ['zones', 'spots', 'hot', 'decoPos'];

/** Takes empty members out of the other lists: nobody reckons with them there. */
function dropEmpty(owner: object) {
  for (const [key, list] of Object.entries(owner))
    if (Array.isArray(list) && !PLACES.includes(key)) Object.assign(owner, { [key]: list.filter(Boolean) });
}

function fill<T extends object>(target: T, fresh: Partial<T>) {
  for (const key of Object.keys(fresh) as (keyof T)[]) target[key] ??= fresh[key] as T[keyof T];
}

function newFinance(day: number): FinanceState {
  const due = Math.floor(day) + 7;
  return { ledger: [], powerAcc: 0, kwhAcc: 0, powerDue: due, rentDue: due };
}

function addPlaced(g: GameState, type: string, p: XYZ, ry = 0, more: Partial<FurnitureRecord> = {}) {
  g.furn.push({ id: nextId(g), type, p, ry, packed: false, ...more });
}

/** In a carton that the world's things set down by the entrance. */
function addBoxed(g: GameState, type: string) {
  const furn = nextId(g);
  g.furn.push({ id: furn, type, packed: true });
  g.boxes.push({ id: nextId(g), cat: 'mebel', furn, p: null });
}

/** Jars once held a whole harvest; now full ones are split off until at most a full one is left. */
function splitJars(g: GameState) {
  for (const jar of [...g.inv.jars]) {
    while (jar.g > JAR_G + 0.5) {
      g.inv.jars.push({ ...jar, id: nextId(g), g: JAR_G, at: null });
      jar.g -= JAR_G;
    }
  }
}

/** The older room had ten loose places, then four tents with four pots each; its first three tents remain. */
function moveIntoThreePlaces(g: GameState) {
  const hadTents = g.spots.length === 26;
  g.spots = hadTents ? g.spots.slice(10, 22) : LAYOUT.spots.map(newSpot);
  for (const zone of [g.zones[0], g.zones[4]]) {
    for (const lamp of zone?.lamps ?? []) if (lamp) add(g.inv.lamps, lamp);
  }
  g.zones.length = Math.min(g.zones.length, 4);
  g.zones[0].lamps = [];
  if (hadTents) for (const zone of g.zones.slice(1)) zone.gad.tent = true;
  g.germ = [];
  g.toTrim = [];
}

/** No pots stand in the room's middle, so nothing can water them. */
function clearMiddle(g: GameState) {
  const { gad } = g.zones[0];
  for (const key of ['drip', 'doser', 'scrog']) {
    if (!gad[key]) continue;
    gad[key] = false;
    add(g.inv.gadgets, key);
  }
}

/** The garden gnome is no longer sold. */
function refundGnomes(g: GameState) {
  const keep = (key: string) => key !== 'gnome';
  const owned = g.inv.decos.length;
  if (g.inv.decos.every(keep) && g.decos.every(keep)) return;
  g.inv.decos = g.inv.decos.filter(keep);
  g.decos = g.decos.filter(keep);
  g.buds += 55 * Math.max(1, owned - g.inv.decos.length);
}

function furnishGrowRoom(g: GameState) {
  addPlaced(g, 'hightable', [0.2, 0, 0.7]);
  addPlaced(g, 'rack', [-4.62, 0, 0.55], Math.PI / 2);
  addPlaced(g, 'gablota', [3.65, 0, -3.35], 0, { door: false });
  addPlaced(g, 'papbin', [-1.55, 0, 3.6]);
  g.inv.papbinGift = 1;
  for (const poster of ['pCalm', 'pSun', 'pBob']) {
    if (!g.inv.decos.includes(poster)) g.inv.decos.push(poster);
    if (!g.decos.includes(poster)) g.decos.push(poster);
  }
}

function standsWhereDeskWas({ p }: FurnitureRecord) {
  return !!p && Math.abs(p[0] - 3.4) < 0.01 && Math.abs(p[2] - 2.72) < 0.01;
}

/** A much older version kept only the sum that was paid for power. */
function bookOldPower(g: GameState) {
  if (!g.paid || g.fin.ledger.length > 0) return;
  g.fin.ledger.push({ d: g.day, t: 'out', c: 'Prąd', a: g.paid, n: 'Rachunki z poprzedniej wersji' });
}
