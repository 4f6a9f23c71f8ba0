// The table that the hall starts with, and the places of its chairs.
import type { Group, Object3D } from 'three';
import type { Collider } from '../../player/types';
import { sawn } from '../../room/furniture/shapes';
import { drum, lathe } from '../../room/models/shapes';
import type { Finish } from '../../room/solid';
import { Works } from '../building/works';
import type { Kit } from '../kit';
import type { Site } from '../site';

export interface ChairSlot {
  x: number;
  z: number;
  /** Faces the table. */
  ry: number;
  /** Stand in until there are chairs. */
  ph: Object3D[];
}

const TOP: Finish = { color: '#e2c9a2', roughness: 0.5 };
const IRON: Finish = { color: '#1e1d1b', roughness: 0.55, metalness: 0.3 };
const PEWTER: Finish = { color: '#444444', roughness: 0.4, metalness: 0.6 };
const SEAT = 0.72;

export function createTables(site: Site, { MAT, at }: Kit) {
  const chairSlots: ChairSlot[] = [];

  /** Its user data `col` is what blocks walking until the table can be carried. */
  function table(x: number, z: number): Group {
    const works = new Works();
    works.wooden(sawn(drum(0.4, 0.4, 0.035, 0.007, 28)), TOP, 0, 0.74, 0);
    works.add(drum(0.035, 0.035, 0.7, 0, 20), IRON, 0, 0.37, 0);
    works.add(drum(0.1, 0.06, 0.03, 0.004, 20), IRON, 0, 0.705, 0);
    works.add(
      lathe([
        [0.24, 0],
        [0.24, 0.012],
        [0.21, 0.026],
        [0.07, 0.04],
        [0.035, 0.07],
        [0, 0.07],
      ]),
      IRON,
    );
    works.add(
      lathe([
        [0.055, 0],
        [0.07, 0.03],
        [0.062, 0.03],
        [0.05, 0.008],
        [0, 0.008],
      ]),
      PEWTER,
      0.1,
      0.7575,
      0,
    );
    const g = works.done();
    g.position.set(x, 0, z);
    const col: Collider = { x0: x - 0.4, x1: x + 0.4, z0: z - 0.4, z1: z + 0.4 };
    g.userData.col = col;
    site.colliders.push(col);
    site.TABLES.push(g);
    site.world.add(g);
    for (const side of [1, -1]) chairSlots.push(slot(x + side * SEAT, z, side));
    return g;
  }

  /** `side` is where it stands, seen from the table: 1 in the east. */
  function slot(x: number, z: number, side: number): ChairSlot {
    const { box } = at(site.world);
    const plain = { col: false, shadow: false };
    const seat = box(0.42, 0.45, 0.42, x, 0, z, MAT.wood, plain);
    const back = box(0.05, 0.5, 0.42, x + side * 0.19, 0.45, z, MAT.wood, plain);
    return { x, z, ry: (-side * Math.PI) / 2, ph: [seat, back] };
  }

  return { table, chairSlots };
}
