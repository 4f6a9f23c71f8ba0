import type { Vec2 } from '../../kit/vector';
import { box } from '../shape/box';
import { lathe } from '../shape/lathe';
import { insideOut, type Mesh, move, turn } from '../shape/mesh';
import { plate } from '../shape/plate';

export interface Room {
  /** Height of the floor and of the window sills. */
  floor: number;
  sill: number;
  /** z of the dashboard and of the rows of seats. */
  dashboard: number;
  rows: readonly number[];
  width: number;
}

/** A seat seen from its left: cushion and back. */
const SEAT: Vec2[] = [
  [-0.26, 0],
  [0.24, 0.02],
  [0.26, 0.15],
  [-0.08, 0.13],
  [-0.2, 0.6],
  [-0.3, 0.58],
];

export function interior({ floor, sill, dashboard, rows, width }: Room): Mesh {
  const [front, ...others] = rows;
  const length = dashboard - rows[rows.length - 1] + 0.9;
  const tub = insideOut(box('Cabin', width, sill - floor, length));
  const board = box('Cabin', width * 0.85, 0.22, 0.3);
  const steering = turn(
    lathe(
      'Seats',
      [
        [0.165, 0],
        [0.19, 0.012],
        [0.165, 0.024],
      ],
      10,
    ),
    'x',
    65,
  );
  const places = [-width / 4, width / 4];
  return [
    ...move(tub, 0, floor, dashboard + 0.15 - length / 2),
    ...move(board, 0, sill - 0.16, dashboard),
    ...move(steering, width / 4, sill - 0.02, dashboard - 0.28),
    ...places.flatMap((x) => move(seat(width * 0.36), x, floor, front)),
    ...others.flatMap((z) => move(seat(width * 0.9), 0, floor, z)),
    ...rows.flatMap((z) =>
      places.flatMap((x) => move(box('Seats', 0.22, 0.14, 0.07), x, floor + 0.63, z - 0.26)),
    ),
  ];
}

const seat = (width: number) => turn(plate('Seats', SEAT, width), 'y', -90);
