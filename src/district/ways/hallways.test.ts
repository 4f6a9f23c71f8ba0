/*
 * Checks how guests and employees find their way through a furnished hall. `hallWith` sets up an
 * empty site with the given pieces, `goRound` or `staffWay` makes a way through it, and `inTheWay`
 * walks that way in small steps and returns the pieces it touches. Most tests therefore expect an
 * empty list, or just the chair on which a way begins or ends. The last one asks `freeSpot` for a
 * place to stand instead.
 */
import { afterEach, beforeEach, describe, expect, test } from 'vitest';
import type { Movable } from '../../player/types';
import { OFF, SHOPG } from '../frame';
import type { ArcadeSpot } from '../hooks';
import { ground } from '../people/visitplaces';
import { emptySite, somebody } from '../people.fixture';
import type { PathPoint } from '../types';
import { createHallWays } from './hallways';

/**
 * Middle and size, in the same coordinates as the points of the ways.
 */
type Piece = readonly [x: number, z: number, w: number, d: number];
const TABLE: Piece = [-1.3, 5.3, 0.8, 0.8];
const CHAIRS: Piece[] = [
  [-2, 5.3, 0.45, 0.45],
  [-0.6, 5.3, 0.45, 0.45],
];

function hallWith(pieces: readonly Piece[]) {
  const { site, carry } = emptySite();
  pieces.forEach(([x, z, w, d], i) => {
    // The boxes of movables have `OFF` added. Those that tests push to `site.colliders` themselves
    // go in without it.
    const [left, near] = [x + OFF.x - w / 2, z + OFF.z - d / 2];
    const col = { x0: left, x1: left + w, z0: near, z1: near + d };
    carry.movables.set(`f${i}`, { id: `f${i}`, col } as Movable);
  });
  return { site, ...createHallWays(site) };
}

/**
 * `goRound` leaves its result in the person's `path`, which lacks the start; that is put in front
 * so that the first leg is checked as well.
 */
function furnished(pieces: readonly Piece[]) {
  const { goRound } = hallWith(pieces);
  return (...[from, ...places]: PathPoint[]) => {
    const p = somebody(from.x, from.z);
    goRound(p, ...places);
    return [from, ...p.path];
  };
}

/** Pieces that somebody on this way touches. */
function inTheWay(way: readonly PathPoint[], pieces: readonly Piece[]) {
  // Holds the given pieces themselves, each once however often it is touched, so results can be
  // compared with `CHAIRS[0]`.
  const touched = new Set<Piece>();
  for (let i = 1; i < way.length; i++)
    for (let k = 0; k <= 1; k += 0.02) {
      // `lerp` changes the vector it is called on; without `clone` the way itself would move while
      // it is measured.
      const at = way[i - 1].clone().lerp(way[i], k);
      for (const piece of pieces) {
        const [x, z, w, d] = piece;
        // A margin of 0.1 for the body: a chair 0.45 wide is touched from less than 0.325 beside
        // its middle.
        if (Math.abs(at.x - x) < w / 2 + 0.1 && Math.abs(at.z - z) < d / 2 + 0.1) touched.add(piece);
      }
    }
  return [...touched];
}

test('nobody leaves the straight way without need', () => {
  const walk = furnished([TABLE, ...CHAIRS]);
  const places = [ground(0.3, 7.4), ground(0.15, 2.95), ground(1.85, 2.65)];
  expect(walk(...places)).toEqual(places);
});

test('the way leads round a table and whoever sits at it, and ends on a chair', () => {
  const pieces = [TABLE, ...CHAIRS];
  const walk = furnished(pieces);
  const toMenu = walk(ground(0, 7.4), ground(-1.35, 3.05));
  expect(inTheWay(toMenu, pieces)).toEqual([]);
  // Start and end included, so at most two points are added to get round the table.
  expect(toMenu.length).toBeLessThan(5);
  const out = walk(ground(-2, 5.3), ground(-2, 3.4), ground(0, 7.3), ground(0, 9.5));
  // The way starts on this chair and cannot help touching it; the table and the other chair must
  // stay clear.
  expect(inTheWay(out, pieces)).toEqual([CHAIRS[0]]);
  expect(out.slice(-2)).toEqual([ground(0, 7.3), ground(0, 9.5)]);
  // From the aisle to a chair that stands behind another table.
  const before: Piece = [-2, 4.2, 0.8, 0.8];
  const behind = [...pieces, before];
  expect(inTheWay(furnished(behind)(ground(-2, 3.4), ground(-2, 5.3)), behind)).toEqual([CHAIRS[0]]);
});

test('whoever turns to the menu board as early as in the doorway goes round the table, too', () => {
  const pieces = [TABLE, ...CHAIRS];
  expect(inTheWay(furnished(pieces)(ground(-0.1, 8.1), ground(-1.35, 3.05)), pieces)).toEqual([]);
});

test('a place in the aisle that furniture has taken is left out, but not the one at the door', () => {
  // Covers x 1.55 to 2.25 and z 2.7 to 4.3, and with that both the start and the next place. The
  // start cannot be left out, so the way has to lead out past the sofa's left edge.
  const sofa: Piece = [1.9, 3.5, 0.7, 1.6];
  const way = furnished([sofa])(ground(1.8, 3.1), ground(1.8, 3.4), ground(0, 7.3));
  expect(way).not.toContainEqual(ground(1.8, 3.4));
  expect(way[1].x).toBeLessThan(1.5);
  expect(way.at(-1)).toEqual(ground(0, 7.3));
  // Lies right over the door's place at z 7.3, which must stay in the way all the same: there is
  // no other way out.
  const atDoor: Piece = [0, 7.2, 1.6, 0.7];
  const out = furnished([atDoor])(ground(-2, 5), ground(0, 7.3), ground(0, 9.5));
  expect(out.slice(-2)).toEqual([ground(0, 7.3), ground(0, 9.5)]);
});

describe('in the whole house', () => {
  // `SHOPG` is one object shared by whoever imports it. This copy of its values puts the walls
  // back after each test; otherwise later tests would run in the widened hall.
  const hall = { ...SHOPG };
  beforeEach(() => {
    Object.assign(SHOPG, { xL: -5.92, xR: 5.92 });
  });
  afterEach(() => {
    Object.assign(SHOPG, hall);
  });

  const COUNTER: Piece = [1.7, 1, 1.4, 0.68];
  const BEHIND: Piece = [0, -0.2, 4.8, 3.2];

  test('guests go from one side room to the other before the counter', () => {
    // The straight line at z -1 would cross the area behind the counter, which reaches from x -2.4
    // to 2.4.
    const way = furnished([])(ground(-4, -1), ground(4, -1));
    expect(inTheWay(way, [BEHIND])).toEqual([]);
  });

  test('employees go behind it, round what stands there and who sits there', () => {
    const bench: Piece = [-3.2, 1, 0.5, 1.4];
    const guest: Piece = [-1, 2.5, 0.4, 0.4];
    const { site, staffWay } = hallWith([bench]);
    const [x, z, w, d] = COUNTER;
    site.colliders.push({ x0: x - w / 2, x1: x + w / 2, z0: z - d / 2, z1: z + d / 2 });
    // Someone seated has no box among the colliders: `staffWay` can know of this guest only
    // through `site.peds`.
    site.peds.push(somebody(-1, 2.5, { seat: 'a', seatAt: { k: 'a', x: -1, z: 2.5, ry: 0 } }));
    const [street, door, post] = [ground(0, 9.4), ground(0, 7.3), ground(2, 0.22)];
    // The places between lead through the bench.
    const way = [
      street,
      ...staffWay(street, [door, ground(-3.2, 2), ground(-3.2, 0.15), post]),
    ] as PathPoint[];
    // The way in from the street to the door stays as it was asked for; detours begin after it.
    expect(way.slice(0, 2)).toEqual([street, door]);
    expect(way.at(-1)).toEqual(post);
    expect(
      inTheWay(
        way.map(({ x, z }) => ground(x, z)),
        [bench, guest, COUNTER],
      ),
    ).toEqual([]);
  });

  test('between the door and their way home they go round cartons and the neighbours’ stairs', () => {
    // They cover x 1.37 to 2.83 around z 9.38, so the straight line from the door to the way home
    // runs through them.
    const cartons: Piece[] = [1.6, 2.1, 2.6].map((x) => [x, 9.38, 0.46, 0.38]);
    const stairs: Piece = [8.25, 8.7, 3.8, 1.2];
    const { site, staffWay } = hallWith(cartons);
    const [x, z, w, d] = stairs;
    site.colliders.push({ x0: x - w / 2, x1: x + w / 2, z0: z - d / 2, z1: z + d / 2 });
    const [hall, door, home] = [ground(0, 7.3), ground(0, 9.4), ground(9, 9.8)];
    for (const places of [
      [hall, door, home],
      [home, door, hall],
    ]) {
      const [from, ...to] = places;
      const way = [from, ...staffWay(from, to)].map(({ x, z }) => ground(x, z));
      expect(inTheWay(way, [...cartons, stairs])).toEqual([]);
      expect(way).toContainEqual(door);
      expect(way.at(-1)).toEqual(to.at(-1));
      // Somebody who was held up looks for the way again.
      const again = staffWay(way[3], way.slice(4));
      // Starting again from the fourth point must give exactly the rest of the way. Otherwise
      // people who are held up could change their way each time they look for it.
      expect(again.map(({ x, z }) => ground(x, z))).toEqual(way.slice(4));
    }
  });

  test('a place is free where nothing stands and nobody is about to play, within the walls', () => {
    const { site, freeSpot } = hallWith([TABLE]);
    const game = { id: 'm', x: 2, z: 5, ry: 0 } as ArcadeSpot;
    // Still 2 m from the machine, but its place already counts as taken.
    site.peds.push(somebody(2, 7, { phase: 'play', game }));
    const free = ground(-1.3, 4);
    // Refused in turn for the table, for the game 0.4 m away, for the wall at -5.92 and for lying
    // out beyond the door's place.
    const taken = [ground(-1.3, 5.3), ground(2.4, 5), ground(-5.9, 4), ground(0, 8)];
    // The free place comes last, so each of the others has to be turned down first. `toBe` asks
    // for the very object that was passed in, not a copy.
    expect(freeSpot([...taken, free])).toBe(free);
  });
});
