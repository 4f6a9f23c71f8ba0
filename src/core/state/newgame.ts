/** How a new game begins: a garden, the quick start's richer one, or a career. */

import { LAYOUT } from '../layout';
import { nextId } from '../state';
import type { GameMode, GameState } from '../types';
import { newSpot, START_CASH } from './blank';
import { migrate } from './upgrade';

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
