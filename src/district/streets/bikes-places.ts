// Where the city's bicycles are parked: at stands along the kerbs of the main street and behind the shop, and against
// the railings of the canal.
import { parkMiller } from '../../core/rng';
import { CURB } from '../frame';
import { KX0, KX1 } from '../layout';
import type { Bike, BikeStand } from './bikes';

const { PI } = Math;

// Between the trees and clear of the street lamps' poles.
const KERBS = [
  { z: 10.6, side: 1, xs: [-31.2, -28.8, -6.8, 16.6, 17.8, 30.5] },
  { z: 17.4, side: -1, xs: [-27.5, -28.7, -6, -4.8, 20.5, 21.7, 22.9, 31.6] },
];
/** `rail`: on which side of the bicycle the railing is, along x. */
const RAILINGS = [
  { x: KX0 - 0.5, rail: 1, zs: [-38.5, -37.7, -16.5, -15.7, -14.9, 1.5, 2.3, 30.5, 31.3, 47] },
  { x: KX1 + 0.5, rail: -1, zs: [-33, -32.2, -13.4, -12.6] },
];
const YARD = {
  stands: [-7.3, -8.1, -8.9, -9.7].map((z): BikeStand => ({ x: -6.8, z, y: 0 })),
  bikes: [
    { x: -7.1, z: -7.15, lean: 0.05 },
    { x: -7.1, z: -8.75, lean: -0.05, basket: true },
    { x: -7.1, z: -9.55, lean: 0.04 },
  ] as readonly Bike[],
};

/** A bicycle's length, and how far beside another one stands that has no room before or behind it. */
const LONG = 1.8;
const BESIDE = 0.36;

export function bikePlaces() {
  const r = parkMiller(77);
  const list: Bike[] = [];
  const racks: BikeStand[] = [];
  for (const { z, side, xs } of KERBS) {
    const beside = rows();
    for (const x of xs) {
      racks.push({ x, z, y: CURB });
      if (r() >= 0.85) continue;
      const ry = r() < 0.5 ? 0 : PI;
      const at = x + (r() - 0.5) * 0.2;
      list.push({
        x: at,
        z: z - (0.2 + beside(at)) * side,
        y: CURB,
        ry,
        lean: 0.05 * side * (ry ? -1 : 1),
        basket: r() < 0.3,
      });
    }
  }
  for (const { x, rail, zs } of RAILINGS) {
    const beside = rows();
    for (const at of zs) {
      const z = at + (r() - 0.5) * 0.15;
      const turn = r() < 0.5 ? -1 : 1;
      list.push({
        x: x - rail * beside(z),
        z,
        y: CURB,
        ry: (turn * PI) / 2,
        lean: 0.2 * rail * turn,
        basket: r() < 0.35,
      });
    }
  }
  return { list: [...list, ...YARD.bikes], racks: [...racks, ...YARD.stands] };
}

/** Bicycles that stand in one line: says how far beside it the next one has to stand, so that none is in another. */
function rows() {
  const taken: number[][] = [];
  return (at: number) => {
    const free = taken.findIndex((row) => row.every((other) => Math.abs(other - at) > LONG));
    const row = free < 0 ? taken.push([]) - 1 : free;
    taken[row].push(at);
    return BESIDE * row;
  };
}
