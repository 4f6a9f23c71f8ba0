import type { Model } from '../model';
import { box } from '../shape/box';
import { move } from '../shape/mesh';
import { block } from './block';
import { garden } from './garden';
import { cityPalette } from './palette';
import { rail } from './rail';
import { homes } from './rooms';
import { windows } from './windows';

const STOREY = 3.5;
const TERRACE = 3 * STOREY;
const BAY = 15.4 / 6;

/** Balconies of the front: bay and floor. */
const BALCONIES = [
  [0, 2],
  [1, 1],
  [3, 2],
  [4, 1],
  [5, 2],
];

/** A pale house of three storeys with a timber top floor set back behind a green terrace, 14 m high. */
export function townhouse(): Model {
  const body = block({
    width: 16,
    depth: 11,
    floors: 3,
    storey: STOREY,
    bay: 2.7,
    pier: 0.6,
    band: 0.8,
    relief: 0.45,
    wall: 'Walls',
  });
  const top = block({
    width: 11,
    depth: 7.5,
    floors: 1,
    storey: 3,
    bay: 2.2,
    pier: 0.35,
    band: 0.5,
    relief: 0.25,
    wall: 'Timber',
  });
  return {
    palette: cityPalette(windows(homes)),
    mesh: [
      ...body,
      ...BALCONIES.flatMap(([bay, floor]) =>
        move(rail(BAY - 0.4, 0.35, 0.3), (bay - 2.5) * BAY, floor * STOREY, 5.3),
      ),
      ...move(box('Timber', 3.2, 0.25, 2.4, 0.06), -BAY / 2, 2.9, 6),
      ...move(top, -1.6, TERRACE, -1),
      ...move(box('Slate', 12, 0.35, 8.5, 0.08), -1.6, TERRACE + 3, -1),
      ...move(rail(15.6, 10.6), 0, TERRACE, -5.3),
      ...move(garden(5, 9), 5.6, TERRACE, 0),
    ],
  };
}
