/*
 * Puts furniture and chairs into a small made-up district and checks which seats seatList offers
 * from them, where they are and which way they face. Each test gets a fresh city, so pieces,
 * chairs and taken seats don't pass from one to the next. Furniture goes into both the scene and
 * the carry's movables, because a piece lacking either one offers nothing.
 */
import { Group, Vector3 } from 'three';
import { beforeEach, expect, test } from 'vitest';
import type { Furniture } from '../../player/types';
import { makeFurniture } from '../../room/furniture';
import { OFF, SHOPG } from '../frame';
import { emptySite } from '../people.fixture';
import { seatFree, seatList } from './seats';

let city: ReturnType<typeof emptySite>;
beforeEach(() => {
  city = emptySite();
});

/** A piece of furniture that the player has put down, at a place of the district. */
function furniture(type: string, x: number, z: number, ry = 0, y = 0) {
  const obj = makeFurniture(type);
  // seatList takes the world's position off again, so x and z here are the hall's own coordinates.
  obj.position.set(x, y, z).add(OFF);
  // As after a carry: the turn comes from a quaternion, whose angles may read otherwise.
  obj.quaternion.setFromAxisAngle(new Vector3(0, 1, 0), ry);
  city.scene.add(obj);
  const piece = { id: type, type: 'furn', rec: { type }, obj } as unknown as Furniture;
  // Keyed by type: a second piece of the same type would replace the first in the map.
  city.carry.movables.set(type, piece);
  return piece;
}

test('a sofa turned to the wall has its two seats side by side, facing that way', () => {
  // At 135° the Euler angle about y reads 45°, with x and z at 180°, so reading rotation.y alone
  // would turn the seats wrongly.
  furniture('sofa', 1, 5, Math.PI * 0.75);
  const [a, b] = seatList(city.site);
  expect([a.k, b.k]).toEqual(['fsofa:0', 'fsofa:1']);
  expect(a.ry).toBeCloseTo(Math.PI * 0.75);
  expect(Math.hypot(a.x - b.x, a.z - b.z)).toBeCloseTo(0.72);
  // Both are a little ahead of the middle, where the sofa looks.
  const ahead = ((a.x + b.x) / 2 - 1) * Math.sin(a.ry) + ((a.z + b.z) / 2 - 5) * Math.cos(a.ry);
  expect(ahead).toBeCloseTo(0.06);
});

test.each([
  ['chair', [0], false],
  ['stool', [0], false],
  ['armchair', [0], true],
  ['bench', [-0.42, 0, 0.42], true],
  ['table', [], false],
])('on a %s people sit at %j; do they sit down from the front? %s', (type, places, open) => {
  furniture(type, 0, 5);
  const seats = seatList(city.site);
  // The piece is unturned at x = 0, so each x is the seat's own offset. The table passes the
  // checks below with an empty list.
  expect(seats.map(({ x }) => x)).toEqual(places);
  expect(seats.every((seat) => seat.open === open)).toBe(true);
  // Legs are too short for a stool.
  expect(seats.some(({ up }) => up)).toBe(type === 'stool');
});

test.each<[string, number, (piece: Furniture) => unknown]>([
  ['is a bench', 3, () => {}],
  ['is held', 0, (piece) => Object.assign(city.carry, { held: piece })],
  ['is in the pocket', 0, (piece) => Object.assign(piece.rec, { pocket: true })],
  ['is not in the world', 0, (piece) => piece.obj.removeFromParent()],
  ['stands on something', 0, (piece) => piece.obj.position.setY(0.25)],
  ['stands in the street', 0, (piece) => piece.obj.translateZ(5)],
])('furniture that %s offers %i seats', (_, seats, change) => {
  change(furniture('bench', 0, 5));
  expect(seatList(city.site)).toHaveLength(seats);
});

// At z = -1.4 a place must lie far enough to the side, where the limit is -1.75 and not 1.45. The
// distance counts either way, so at -4.4 it is the left wall that rules the bench out.
test.each([
  ['behind the counter', 1, 0],
  ['beside it in a room that was bought', 4.4, 3],
  ['in one that was not', -4.4, 0],
])('a bench %s', (_, x, seats) => {
  const hall = { ...SHOPG };
  Object.assign(SHOPG, { xR: 5.92 });
  furniture('bench', x, -1.4);
  expect(seatList(city.site)).toHaveLength(seats);
  Object.assign(SHOPG, hall);
});

test('the hall has chairs of its own, and a taken one is not free', () => {
  const { site } = city;
  const [here, carried, outside] = [new Group(), new Group(), new Group()];
  here.position.set(-1, 0, 5);
  outside.position.set(-1, 0, 9);
  site.world.add(here, outside);
  site.CHAIRS.push(here, carried, outside);
  // Three chairs leave one seat: `carried` has no parent, and z = 9 is beyond the hall's 7.85.
  expect(seatList(site)).toEqual([{ k: here.uuid, x: -1, z: 5, ry: 0, obj: here }]);
  site.seatBusy.add(here.uuid);
  expect(seatFree(site)).toEqual([]);
  expect(seatList(site)).toHaveLength(1);
});
