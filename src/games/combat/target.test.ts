/*
 * Drives `findTarget` with a real camera and a made-up street of passers-by and walls. `aim`
 * builds both anew for each call and returns the target or null; the tests that change the city
 * itself build their own. Distances and wall edges are picked close to the limits in the target
 * code, so a small change there turns a case over.
 */
import { PerspectiveCamera } from 'three';
import { expect, test } from 'vitest';
import type { PedRecord } from '../../district/types';
import type { Collider } from '../../player/types';
import { passer, street } from './people.fixture';
import { findTarget } from './target';

/**
 * Without `y1` a wall counts as 2.6 m tall.
 */
const WALL = [{ x0: -1, x1: 1, z0: -2, z1: -1.5 }];
const BAT = 2;
/**
 * A range under 3 m allows 0.55 m beside the body, a longer one only 0.32, which is why 0.5 m
 * aside is a hit for the bat and a miss for the taser.
 */
const TASER = 7.5;

/** Looks level along -z from the height of the eyes, unless `up` says otherwise. */
function aim(peds: PedRecord[], range: number, { walls = [] as Collider[], up = 0, high = 1.62 } = {}) {
  const camera = new PerspectiveCamera();
  camera.position.y = high;
  camera.rotation.x = up;
  camera.updateMatrixWorld();
  const s = street(peds, { walls });
  return findTarget(s.ctx.D(), s.ctx.OFF, camera, range);
}

test.each([
  ['in reach of the bat', 0, -1.8, BAT, true],
  ['beyond it', 0, -2.1, BAT, false],
  ['in reach of the taser', 0, -7.4, TASER, true],
  ['a swing is wide', 0.5, -1.5, BAT, true],
  ['a shot is not', 0.5, -1.5, TASER, false],
  ['behind the player', 0, 1, TASER, false],
  ['too close', 0, -0.15, BAT, false],
])('%s', (_, x, z, range, hit) => {
  expect(aim([passer(x, z)], range) !== null).toBe(hit);
});

test('the nearest is hit, but nobody who lies stunned or knocked out', () => {
  // The farther one comes first in the list, so the order of the list cannot decide.
  const [near, far] = [passer(0, -3), passer(0, -5)];
  expect(aim([far, near], TASER)?.p).toBe(near);
  near.hurt = { mode: 'stun' };
  expect(aim([far, near], TASER)?.p).toBe(far);
});

test('walls protect whoever stands behind them, unless the ray passes above', () => {
  const p = passer(0, -4);
  expect(aim([p], TASER, { walls: WALL })).toBeNull();
  // Tilted down by 0.3 from 3.3 m, the ray is still at about 2.68 over the wall's far edge, and
  // passes some 0.3 m from the top of the body line, just within 0.32.
  expect(aim([p], TASER, { walls: WALL, high: 3.3, up: -0.3 })).not.toBeNull();
});

// The body is 4 m away. Inside a collider's outline half a metre is forgiven: the bench is entered
// at 3.6, not before 3.5, so it hides nobody, while the house is entered at 2.5 and does.
test.each([
  ['over a counter', { x0: -1, x1: 1, z0: -2, z1: -1.4, y1: 1.1 }, true],
  ['through a pane of five centimetres', { x0: -1, x1: 1, z0: -2.03, z1: -1.98 }, false],
  ['on the bench that they sit on', { x0: -1, x1: 1, z0: -4.3, z1: -3.6 }, true],
  ['in the house that they have gone into', { x0: -9, x1: 9, z0: -14, z1: -2.5 }, false],
  ['before the wall that they stand at', { x0: -1, x1: 1, z0: -6, z1: -4.1 }, true],
])('whoever can be seen can be hit: %s', (_, wall, hit) => {
  expect(aim([passer(0, -4)], TASER, { walls: [wall] }) !== null).toBe(hit);
});

test('nobody is hit through shut doors, when nothing of the city is drawn', () => {
  const s = street([passer(0, -1.8)]);
  const camera = new PerspectiveCamera();
  camera.position.y = 1.62;
  camera.updateMatrixWorld();
  const target = () => findTarget(s.ctx.D(), s.ctx.OFF, camera, TASER);
  expect(target()).not.toBeNull();
  s.D.world.visible = false;
  expect(target()).toBeNull();
});

test('nobody is struck on the stairs down to the metro', () => {
  const camera = new PerspectiveCamera();
  camera.position.set(0, 1.62, 0);
  camera.updateMatrixWorld();
  const s = street([passer(0, -1.8)]);
  s.D.groundL = () => -0.9;
  expect(findTarget(s.ctx.D(), s.ctx.OFF, camera, BAT)).toBeNull();
});

test('a blow above three quarters of the body is one on the head', () => {
  // Level eyes meet the line at (1.62 - 0.25) / 1.5, about 0.91; looking down by 0.5 brings it to
  // about 0.55.
  expect(aim([passer(0, -1)], BAT)?.high).toBeGreaterThan(0.75);
  expect(aim([passer(0, -1)], BAT, { up: -0.5 })?.high).toBeLessThan(0.75);
});
