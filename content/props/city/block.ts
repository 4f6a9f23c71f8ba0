import type { Vec2, Vec3 } from '../../kit/vector';
import { type Mesh, move, polygon, turn } from '../shape/mesh';
import { ROOMS } from './windows';

export interface Block {
  width: number;
  depth: number;
  floors: number;
  storey: number;
  /** Metres from one pier to the next, about. */
  bay: number;
  /** Width of the piers and height of the bands between the floors. */
  pier: number;
  band: number;
  /** How far the piers stand out from the glass; the bands stand out a little less. */
  relief: number;
  wall: string;
  /** Material of the bands, where it is not the wall's. */
  bands?: string;
}

/** A storeyed box of glass behind a grid of piers and bands, with a roof. */
export function block(plan: Block): Mesh {
  const { width, depth, floors, storey, wall, relief } = plan;
  const sides = [0, 90, 180, 270].flatMap((angle, i) => {
    const [along, out] = i % 2 ? [depth, width] : [width, depth];
    return turn(move(facade(plan, along, i * 5), 0, 0, out / 2), 'y', angle);
  });
  const top = floors * storey;
  const roof = polygon(wall, corners(width / 2 - relief, depth / 2 - relief, top));
  return [...sides, roof];
}

const corners = (x: number, z: number, y: number): Vec3[] => [
  [-x, y, z],
  [x, y, z],
  [x, y, -z],
  [-x, y, -z],
];

function facade(
  { floors, storey, bay, pier, band, relief, wall, bands = wall }: Block,
  width: number,
  seed: number,
): Mesh {
  const bays = Math.round(width / bay);
  const glass = Array.from({ length: floors }, (_, floor) => {
    const [left, row] = [
      (seed + floor * floor + (floor >> 1)) % ROOMS,
      (seed + floor * 3 + (floor >> 2)) % ROOMS,
    ];
    const uvs = [
      [0, 1],
      [bays, 1],
      [bays, 0],
      [0, 0],
    ].map(([u, v]): Vec2 => [(left + u) / ROOMS, (row + v) / ROOMS]);
    return polygon(
      'Interior',
      wallPoints(width - pier, floor * storey + band * 0.5, (floor + 1) * storey - band * 0.5, -relief),
      uvs,
    );
  });
  const piers = Array.from({ length: bays + 1 }, (_, i) =>
    move(upright(wall, pier, floors * storey, relief), (i / bays - 0.5) * (width - pier), 0, 0),
  );
  const ledges = Array.from({ length: floors + 1 }, (_, i) => {
    const [bottom, top] = [
      Math.max(0, i * storey - band / 2),
      Math.min(floors * storey, i * storey + band / 2),
    ];
    return ledge(bands, width - pier, bottom, top, relief * 0.8);
  });
  return [...glass, ...piers.flat(), ...ledges.flat()];
}

const wallPoints = (width: number, bottom: number, top: number, z: number): Vec3[] => [
  [-width / 2, bottom, z],
  [width / 2, bottom, z],
  [width / 2, top, z],
  [-width / 2, top, z],
];

/** The visible faces of a post whose front lies at z = 0. */
function upright(material: string, width: number, height: number, relief: number): Mesh {
  const x = width / 2;
  return [
    polygon(material, wallPoints(width, 0, height, 0)),
    polygon(material, [
      [x, 0, 0],
      [x, 0, -relief],
      [x, height, -relief],
      [x, height, 0],
    ]),
    polygon(material, [
      [-x, 0, -relief],
      [-x, 0, 0],
      [-x, height, 0],
      [-x, height, -relief],
    ]),
  ];
}

function ledge(material: string, width: number, bottom: number, top: number, relief: number): Mesh {
  const x = width / 2;
  const front = relief * -0.25;
  const back = -relief * 1.25;
  return [
    polygon(material, wallPoints(width, bottom, top, front)),
    polygon(material, [
      [-x, top, front],
      [x, top, front],
      [x, top, back],
      [-x, top, back],
    ]),
    polygon(material, [
      [-x, bottom, back],
      [x, bottom, back],
      [x, bottom, front],
      [-x, bottom, front],
    ]),
  ];
}
