import type { Model } from '../model';
import { box } from '../shape/box';
import { move } from '../shape/mesh';
import { block } from './block';
import { garden } from './garden';
import { cityPalette } from './palette';
import { rail } from './rail';
import { offices } from './rooms';
import { windows } from './windows';

const FOOT = 5.4;
const STOREY = 3.4;
const PALE = FOOT + 11 * STOREY;
const BRONZE = FOOT + 9 * STOREY;

/** An office tower, 45 m high: a pale and a bronze slab that stand in each other on a dark foot. */
export function tower(): Model {
  const foot = block({
    width: 24,
    depth: 18,
    floors: 1,
    storey: FOOT,
    bay: 4,
    pier: 0.5,
    band: 0.8,
    relief: 0.5,
    wall: 'Slate',
  });
  const pale = block({
    width: 15,
    depth: 14,
    floors: 11,
    storey: STOREY,
    bay: 2.5,
    pier: 0.45,
    band: 0.9,
    relief: 0.45,
    wall: 'Concrete',
  });
  const bronze = block({
    width: 9,
    depth: 16,
    floors: 9,
    storey: STOREY,
    bay: 1.8,
    pier: 0.25,
    band: 0.5,
    relief: 0.6,
    wall: 'Bronze',
    bands: 'Slate',
  });
  return {
    palette: cityPalette(windows(offices)),
    mesh: [
      ...foot,
      ...move(pale, -3.5, FOOT, 0),
      ...move(bronze, 6.5, FOOT, 0.4),
      ...move(box('Concrete', 15.2, 1, 14.2, 0.15), -3.5, PALE, 0),
      ...move(box('Slate', 7, 2.4, 6, 0.1), -4, PALE + 0.4, -1),
      ...move(rail(8.6, 15.6), 6.5, BRONZE, -7.4),
      ...move(garden(8, 14), 6.5, BRONZE, 0.4),
      ...move(box('Bronze', 5, 0.35, 3.5, 0.08), 2, 3.6, 10),
    ],
  };
}
