// Blows among the city's own people, who have a shop to run out of.
import { Vector3 } from 'three';
import { afterEach, expect, test, vi } from 'vitest';
import { OFF } from '../../district/frame';
import { groundL } from '../../district/ground';
import { lively } from '../../district/life.fixture';
import type { PedRecord } from '../../district/types';
import { createHurt } from './hurt';
import { type CombatCity, hurtOf } from './state';

// One test pins `Math.random`, which would otherwise stay pinned for the next.
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

/**
 * Joins the hurt code to a living street. `D.HURT` and `site.HURT` are one object, so assigning
 * `tick` and `post` once connects both sides, as the weapons' `update` does in the game.
 */
function city() {
  const { site, people, shop } = lively(12);
  const D = { ...people, peds: site.peds, HURT: site.HURT, colliders: () => [], groundL };
  const player = { pos: new Vector3(0, 0, 100) };
  const ctx = { D: () => D as unknown as CombatCity, OFF, player, camera: site.ctx.camera };
  const { hurtPed, tick, post, hurtList } = createHurt(ctx, () => {});
  Object.assign(site.HURT, { tick, post });
  // Runs the people in steps of 0.05 s. The clock passed along starts from 0 at each call.
  const live = (seconds: number, seen: () => void = () => {}) => {
    for (let t = 0; t < seconds; t += 0.05) {
      people.updatePeds(0.05, t);
      seen();
    }
  };
  return { site, shop, live, hurtPed, hurtList };
}

/**
 * Within the shop's floor, in the district's own frame; height is ignored, and the edges count as
 * outside.
 */
const indoors = ({ o: { position: p } }: PedRecord) => Math.abs(p.x) < 2.7 && p.z > 1.6 && p.z < 7.9;

test('a customer who is struck leaves the shop at once, and the shop hears why', () => {
  const { site, shop, live, hurtPed, hurtList } = city();
  const inside = () => site.peds.find((p) => p.cust && indoors(p));
  // Waits up to 600 simulated seconds for a customer to come in.
  for (let i = 0; i < 600 && !inside(); i++) live(1);
  const p = inside() as PedRecord;
  // Kept from before the blow, so the later checks compare the same customer whatever becomes of
  // `p.cust`.
  const { cust } = p;
  // The blow's origin is in world coordinates, unlike the positions in `indoors`, hence `OFF`.
  hurtPed(p, { from: { x: 0, z: OFF.z + 2 } });
  expect(shop.sales.leave).toHaveBeenCalledWith(cust, 'pobicie');
  for (let i = 0; i < 40 && (indoors(p) || hurtList.has(p)); i++) live(1);
  expect(indoors(p)).toBe(false);
  expect(hurtList.has(p)).toBe(false);
  // Walking out afterwards must not report the same customer a second time.
  expect(shop.sales.leave.mock.calls.filter(([c]) => c === cust)).toHaveLength(1);
});

test('everybody recovers in the end and walks on at their own speed', () => {
  const { site, live, hurtPed, hurtList } = city();
  live(30);
  // Taken before the blows, and compared in the order of `peds`.
  const speeds = site.peds.map((p) => p.speed);
  for (const p of site.peds) if (p.o.visible) hurtPed(p, { kind: 'stun', from: { x: 0, z: 0 } });
  // Guards against passing with hardly anybody struck.
  expect(hurtList.size).toBeGreaterThan(5);
  live(40);
  expect(hurtList.size).toBe(0);
  expect(site.peds.map((p) => p.speed)).toEqual(speeds);
  expect(site.peds.some((p) => hurtOf(p))).toBe(false);
});

test('the cries of two who cower side by side do not cover each other, and go when their time is up', () => {
  const { site, live, hurtPed } = city();
  const { camera } = site.ctx;
  camera.position.set(0, 1.62, 10).add(OFF);
  // Half a turn, to look along +z at the two, who stand about 3 m away.
  camera.rotation.y = Math.PI;
  // Nothing is rendered here, so the matrices have to be brought up to date by hand.
  camera.updateMatrixWorld();
  site.camL.set(0, 1.62, 10);
  const two = site.peds.slice(0, 2);
  // Makes the outcome repeatable; that both cower is checked below.
  vi.spyOn(Math, 'random').mockReturnValue(0.9);
  two.forEach((p, i) => {
    p.o.visible = true;
    p.o.position.set(0.3 * i, 0, 13 + 0.2 * i);
    p.convo = undefined;
  });
  for (const p of two) hurtPed(p, { from: { x: 0, z: 0 } });
  expect(two.map((p) => hurtOf(p)?.mode)).toEqual(['cower', 'cower']);
  live(1);
  // The upper one rises: its place in the picture, not the sprite's own.
  const [near, far] = two.map(({ bub }) => bub?.center.y ?? 0);
  // `center` counts in sprite sizes, so the cries lie over 0.3 of a height apart.
  expect(Math.abs(near - far)).toBeGreaterThan(0.3);
  expect(two.map(({ bub }) => bub?.visible)).toEqual([true, true]);
  // Shown after 1 s, gone by about 2.6 s.
  live(1.6);
  expect(two.map(({ bub }) => bub?.visible)).toEqual([false, false]);
});
