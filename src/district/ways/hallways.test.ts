import { expect, test } from 'vitest';
import type { Movable } from '../../player/types';
import { OFF } from '../frame';
import { ground } from '../people/visitplaces';
import { emptySite, somebody } from '../people.fixture';
import type { PathPoint } from '../types';
import { createHallWays } from './hallways';

type Piece = readonly [x: number, z: number, w: number, d: number];
const TABLE: Piece = [-1.3, 5.3, 0.8, 0.8];
const CHAIRS: Piece[] = [
  [-2, 5.3, 0.45, 0.45],
  [-0.6, 5.3, 0.45, 0.45],
];

function furnished(pieces: readonly Piece[]) {
  const { site, carry } = emptySite();
  pieces.forEach(([x, z, w, d], i) => {
    const [left, near] = [x + OFF.x - w / 2, z + OFF.z - d / 2];
    const col = { x0: left, x1: left + w, z0: near, z1: near + d };
    carry.movables.set(`f${i}`, { id: `f${i}`, col } as Movable);
  });
  const goRound = createHallWays(site);
  return (...[from, ...places]: PathPoint[]) => {
    const p = somebody(from.x, from.z);
    goRound(p, ...places);
    return [from, ...p.path];
  };
}

/** Pieces that somebody on this way touches. */
function inTheWay(way: readonly PathPoint[], pieces: readonly Piece[]) {
  const touched = new Set<Piece>();
  for (let i = 1; i < way.length; i++)
    for (let k = 0; k <= 1; k += 0.02) {
      const at = way[i - 1].clone().lerp(way[i], k);
      for (const piece of pieces) {
        const [x, z, w, d] = piece;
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
  expect(toMenu.length).toBeLessThan(5);
  const out = walk(ground(-2, 5.3), ground(-2, 3.4), ground(0, 7.3), ground(0, 9.5));
  expect(inTheWay(out, pieces)).toEqual([CHAIRS[0]]);
  expect(out.slice(-2)).toEqual([ground(0, 7.3), ground(0, 9.5)]);
  // From the aisle to a chair that stands behind another table.
  const before: Piece = [-2, 4.2, 0.8, 0.8];
  const behind = [...pieces, before];
  expect(inTheWay(furnished(behind)(ground(-2, 3.4), ground(-2, 5.3)), behind)).toEqual([CHAIRS[0]]);
});

test('a place in the aisle that furniture has taken is left out, but not the one at the door', () => {
  const sofa: Piece = [1.9, 3.5, 0.7, 1.6];
  const way = furnished([sofa])(ground(1.8, 3.1), ground(1.8, 3.4), ground(0, 7.3));
  expect(way).not.toContainEqual(ground(1.8, 3.4));
  expect(way[1].x).toBeLessThan(1.5);
  expect(way.at(-1)).toEqual(ground(0, 7.3));
  const atDoor: Piece = [0, 7.2, 1.6, 0.7];
  const out = furnished([atDoor])(ground(-2, 5), ground(0, 7.3), ground(0, 9.5));
  expect(out.slice(-2)).toEqual([ground(0, 7.3), ground(0, 9.5)]);
});
