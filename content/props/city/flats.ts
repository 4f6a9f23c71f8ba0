import type { Model } from '../model';
import { box } from '../shape/box';
import { type Mesh, move } from '../shape/mesh';
import { block } from './block';
import { garden } from './garden';
import { cityPalette } from './palette';
import { rail } from './rail';
import { homes } from './rooms';
import { windows } from './windows';

const FOOT = 4;
const STOREY = 3.1;
const FLOORS = 7;
const ROOF = FOOT + FLOORS * STOREY;

/** A brick block of flats with staggered balconies, 28 m high. */
export function flats(): Model {
  const foot = block({
    width: 21,
    depth: 14,
    floors: 1,
    storey: FOOT,
    bay: 3.5,
    pier: 0.5,
    band: 0.7,
    relief: 0.5,
    wall: 'Slate',
  });
  const body = block({
    width: 20,
    depth: 13.5,
    floors: FLOORS,
    storey: STOREY,
    bay: 3.3,
    pier: 1.1,
    band: 0.9,
    relief: 0.35,
    wall: 'Brick',
  });
  const balconies = Array.from({ length: FLOORS }, (_, floor) =>
    [-6.6, 0, 6.6].map((x, i) =>
      move(balcony(), x + ((floor + i) % 2 ? 1.65 : -1.65), FOOT + floor * STOREY, 6.75),
    ),
  );
  return {
    palette: cityPalette(windows(homes)),
    mesh: [
      ...foot,
      ...move(body, 0, FOOT, 0),
      ...balconies.flat(2),
      ...move(box('Walls', 20.4, 0.7, 13.9, 0.12), 0, ROOF - 0.1, 0),
      ...move(box('Slate', 6, 2.2, 4, 0.1), -3, ROOF + 0.4, -1.5),
      ...move(garden(9, 11), 4.5, ROOF + 0.5, 0),
    ],
  };
}

const balcony = (): Mesh => [...box('Walls', 3, 0.22, 3), ...rail(3, 1.5, 0.22)];
