/**
 * Brings an older game up to date. New and loaded games pass through it alike.
 *
 * There is no version number behind it: `migrate` adds what is missing, converts two old layouts, and gives the starting
 * furniture, cartons and posters once per game.
 */

import { VIABLE } from '../genetics';
import { LAYOUT, OFF } from '../layout';
import { JAR_G } from '../post';
import { clamp } from '../rng';
import { add, fill, nextId, plainFeed } from '../state';
import type { FurnitureRecord, GameState, XYZ } from '../types';
import { newFinance, newInventory, newSpot, newZone, START_CASH } from './blank';

/** A free corner between the desk, which has an office chair of its own, and the storage shelf. */
const BESIDE_DESK: XYZ = [-3.85, 0, 3.55];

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
  for (const f of g.furn) if (f.type === 'chair' && standsWhereDeskWas(f)) f.p = [...BESIDE_DESK];
  if (!g.shopInit) {
    g.shopInit = true;
    // On the counter, towards the customers.
    addPlaced(g, 'case4', [1.95, 1.1, OFF.z + 1.2]);
  }
  bookOldPower(g);
  return g;
}

/** What `migrate` finds in every game or sets by itself. Any other field of a new game comes from `addMissing`'s list. */
type SetElsewhere = 'v' | 'day' | 'clk' | 'mode' | 'spots';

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
    shop: { level: 1 },
  } satisfies Omit<GameState, SetElsewhere>);
  fill(g.fin, newFinance(g.clk));
  const { inv } = g;
  for (const owner of [g, inv]) dropEmpty(owner);
  fill(inv, newInventory());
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
