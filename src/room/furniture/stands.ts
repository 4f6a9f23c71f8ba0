// What stands on one leg: columns with a round foot.
import type { Group, Material } from 'three';
import { place } from '../models/kit';
import { cyl, lathe, ring, tube } from '../models/shapes';
import { chrome, placeThin } from './workshop';

/** Radius at the top and at the floor, and the height. */
export type Foot = [top: number, bottom: number, height: number];

/** A plate on the floor that rises to a collar around a column of this radius. */
export function roundFoot(g: Group, material: Material, [top, bottom, height]: Foot, column: number) {
  const profile: [number, number][] = [
    [0, 0],
    [bottom, 0],
    [bottom, 0.45 * height],
    [top, height],
    [0.32 * top + column, height + 0.005],
    [1.5 * column, height + 0.02 + 0.5 * column],
    [1.4 * column, height + 0.03 + column],
    [column, height + 0.032 + column],
  ];
  place(g, lathe(profile, 36, 0.003), material);
}

export function pedestal(g: Group, material: Material, radius: number, height: number, foot: Foot) {
  place(g, cyl(radius, radius, height - 0.01, 20), material, 0, height / 2 + 0.005, 0);
  roundFoot(g, material, foot, radius);
}

/** The ring on which the feet rest, 0.3 m up, on three spokes. */
export function footRing(g: Group, radius: number, column: number) {
  placeThin(g, ring(radius, 0.008, 36, 6), chrome(), 0, 0.3, 0);
  placeThin(g, cyl(1.35 * column, 1.35 * column, 0.04, 20), chrome(), 0, 0.3, 0);
  for (let k = 0; k < 3; k++) {
    const a = (k * 2 * Math.PI) / 3 + Math.PI / 6;
    const spoke = tube(
      [
        [column * Math.cos(a), 0, column * Math.sin(a)],
        [radius * Math.cos(a), 0, radius * Math.sin(a)],
      ],
      0.006,
      1,
      6,
    );
    placeThin(g, spoke, chrome(), 0, 0.3, 0);
  }
}
