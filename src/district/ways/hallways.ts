// Ways through the shop. Where people go is settled; what the player has put between those places is not, so they walk
// round it.
import { clamp } from '../../core/rng';
import type { Collider } from '../../player/types';
import { SHOPG } from '../frame';
import { BESIDE_COUNTER } from '../ground';
import { ground } from '../people/visitplaces';
import type { Site } from '../site';
import type { PathPoint, PedRecord } from '../types';
import { createFrontWay } from './frontway';
import { setDown } from './setdown';

/** Metres: a cell of the floor, and how far people keep off the side walls. */
const CELL = 0.15;
const WALL = 0.35;
/** Before the wall behind the counter, and before the windows. */
const [Z0, Z1] = [-1.6, 7.7];
const ROWS = Math.ceil((Z1 - Z0) / CELL) + 1;
/** Guests keep off the counter; what lies behind it up to the side rooms is no way for them. */
const STAFF_ONLY: Collider = { x0: -BESIDE_COUNTER, x1: BESIDE_COUNTER, z0: Z0, z1: 1.6 };

/** Places farther from the counter lie at the door. */
const DOOR = 7.2;

/** Lengths are counted in tenths of a cell. */
const LONG = 10;
const DIAGONAL = 14;
/**
 * How much farther than over free floor it is close to a piece of furniture, within so many metres of it, and through
 * it: a seat may stand among others.
 */
const DEAR = [
  { within: 0.33, times: 2 },
  { within: 0.1, times: 9 },
];
/** Where nobody may walk: any way round is shorter. */
const SHUT = 30;
/** Metres that employees keep off the counter. */
const OFF_COUNTER = 0.2;
const FARTHEST_STEP = DIAGONAL * SHUT;
const SIDES = [-1, 0, 1].flatMap((x) => [-1, 0, 1].map((z) => [x, z] as const)).filter(([x, z]) => x || z);

/** Half of what somebody takes who stands or sits. */
const BODY = 0.25;
/** And whoever plays at a machine: nearer than that, an employee who waits would keep them from it. */
const AT_GAME = 0.6;

type Spot = Pick<PathPoint, 'x' | 'z'>;

export function createHallWays(site: Pick<Site, 'ctx' | 'camL' | 'peds' | 'colliders'>) {
  const alongFront = createFrontWay(site);
  /** What a step onto each cell costs, in rows along x; made anew for each way. */
  let floor = new Uint8Array();
  let columns = 0;
  let x0 = 0;

  const column = (x: number) => clamp(Math.round((x - x0) / CELL), 0, columns - 1);
  const row = (z: number) => clamp(Math.round((z - Z0) / CELL), 0, ROWS - 1);
  const cellOf = ({ x, z }: Spot) => row(z) * columns + column(x);
  const middle = (cell: number) =>
    ground(x0 + (cell % columns) * CELL, Z0 + Math.floor(cell / columns) * CELL);

  function measure(forStaff = false) {
    x0 = SHOPG.xL + WALL;
    columns = Math.ceil((SHOPG.xR - WALL - x0) / CELL) + 1;
    floor = new Uint8Array(columns * ROWS).fill(1);
    const inTheWay = [...setDown(site), around(site.camL)];
    if (forStaff) {
      for (const { seat, seatAt, game } of site.peds) {
        if (seat && seatAt) inTheWay.push(around(seatAt));
        if (game) inTheWay.push(around(game, AT_GAME));
      }
    }
    for (const { within, times } of DEAR) for (const piece of inTheWay) mark(piece, within, times);
    if (!forStaff) mark(STAFF_ONLY, 0, SHUT);
    else for (const piece of site.colliders) if (isFitting(piece)) mark(piece, OFF_COUNTER, SHUT);
  }

  function mark({ x0: left, x1: right, z0: near, z1: far }: Collider, within: number, times: number) {
    const first = Math.max(0, Math.ceil((left - within - x0) / CELL));
    const last = Math.min(columns - 1, Math.floor((right + within - x0) / CELL));
    if (last < first) return;
    const end = Math.min(ROWS - 1, Math.floor((far + within - Z0) / CELL));
    for (let r = Math.max(0, Math.ceil((near - within - Z0) / CELL)); r <= end; r++)
      floor.fill(times, r * columns + first, r * columns + last + 1);
  }

  /** What the straight line costs. */
  function straight(a: Spot, b: Spot): number {
    const long = Math.hypot(b.x - a.x, b.z - a.z) / CELL;
    const steps = Math.ceil(long * 2);
    let sum = 0;
    for (let i = 0; i < steps; i++) {
      const k = (i + 0.5) / steps;
      sum += floor[row(a.z + (b.z - a.z) * k) * columns + column(a.x + (b.x - a.x) * k)];
    }
    return steps ? (sum / steps) * long * LONG : 0;
  }

  /** The cheapest way over the cells, from `a` to `b`. */
  function search(a: number, b: number): number[] {
    const cost = new Uint32Array(floor.length).fill(0xffffffff);
    const from = new Int32Array(floor.length).fill(-1);
    /** Cells by their cost, of which no two that wait are farther apart than one step. */
    const waiting: number[][] = Array.from({ length: FARTHEST_STEP + 1 }, () => []);
    cost[a] = 0;
    waiting[0].push(a);
    for (let at = 0, empty = 0; empty < waiting.length && cost[b] > at; at++) {
      const cells = waiting[at % waiting.length];
      empty = cells.length ? 0 : empty + 1;
      for (const cell of cells) {
        if (cost[cell] !== at) continue;
        const [x, z] = [cell % columns, Math.floor(cell / columns)];
        for (const [dx, dz] of SIDES) {
          if (x + dx < 0 || x + dx >= columns || z + dz < 0 || z + dz >= ROWS) continue;
          const to = cell + dz * columns + dx;
          const sum = at + (dx && dz ? DIAGONAL : LONG) * floor[to];
          if (sum >= cost[to]) continue;
          cost[to] = sum;
          from[to] = cell;
          waiting[sum % waiting.length].push(to);
        }
      }
      cells.length = 0;
    }
    const way = [b];
    while (from[way[0]] >= 0) way.unshift(from[way[0]]);
    return way;
  }

  /** The corners of the way between two places, without the places themselves. */
  function corners(a: Spot, b: Spot): PathPoint[] {
    const direct = Math.hypot(b.x - a.x, b.z - a.z) / CELL;
    if (straight(a, b) <= direct * LONG * 1.01) return [];
    const way: Spot[] = search(cellOf(a), cellOf(b)).map(middle);
    way[0] = a;
    way[way.length - 1] = b;
    const turns: PathPoint[] = [];
    for (let i = 0; i < way.length - 1; ) {
      // As far as one can go without paying more than on the way itself.
      let next = i + 1;
      let sum = 0;
      for (let k = i + 1; k < way.length; k++) {
        sum += straight(way[k - 1], way[k]);
        if (straight(way[i], way[k]) <= sum * 1.01 + 1) next = k;
      }
      i = next;
      if (i < way.length - 1) turns.push(ground(way[i].x, way[i].z));
    }
    return turns;
  }

  /** Does something or somebody stand there? */
  const taken = (place: Spot) => floor[cellOf(place)] >= DEAR[1].times;

  return {
    /** Sends a guest in the hall from place to place, round the furniture between them. */
    goRound(p: PedRecord, ...places: PathPoint[]) {
      measure();
      p.path = [];
      let last: Spot = p.o.position;
      for (const place of places) {
        // These are only there to be walked through; past the place at the door they would leave by the window.
        if (place !== places.at(-1) && place.z < DOOR && taken(place)) continue;
        if (inShop(last) && inShop(place)) p.path.push(...corners(last, place));
        p.path.push(place);
        last = place;
      }
    },

    /**
     * An employee's way, given the places that it leads by. Of those in the shop only the first and the last count, and the
     * same goes for the pavement: between them the way leads round furniture, guests, the player, the counter and cartons.
     */
    staffWay(from: Spot, places: readonly Spot[]): Spot[] {
      measure(true);
      const way: Spot[] = [];
      let last = from;
      places.forEach((place, i) => {
        const area = [inShop, inStreet].find((isIn) => isIn(last) && isIn(place));
        if (area && i < places.length - 1 && area(places[i + 1])) return;
        if (area === inShop) way.push(...corners(last, place));
        else if (area) way.push(...alongFront(last, place));
        way.push(place);
        last = place;
      });
      return way;
    },

    /** The first of these places that is free for an employee to stand. */
    freeSpot(places: readonly Spot[]): Spot | undefined {
      measure(true);
      return places.find((place) => isFloor(place) && !taken(place));
    },
  };
}

/**
 * Beyond the doors there is no furniture, and through a door leads one way. In a crowd people turn to where they are
 * going as soon as they stand in the doorway.
 */
const inShop = ({ z }: Spot): boolean => z > -1.95 && z < 8.2;
const inStreet = ({ z }: Spot): boolean => z >= 8.2;

/** Where somebody can stand between the walls, but for furniture. */
const isFloor = ({ x, z }: Spot): boolean =>
  x >= SHOPG.xL + WALL && x <= SHOPG.xR - WALL && z >= Z0 && z <= Z1;

const around = ({ x, z }: Spot, room = BODY): Collider => ({
  x0: x - room,
  x1: x + room,
  z0: z - room,
  z1: z + room,
});

/** The counter and the shelf behind it, but not the walls. */
const isFitting = ({ x0, x1, z0, z1 }: Collider): boolean =>
  x0 > SHOPG.xL && x1 < SHOPG.xR && z0 > -2 && z1 < 7.9;
