import { DoubleSide, type Group, MeshStandardMaterial } from 'three';
import { place } from '../models/kit';
import { lathe } from '../models/shapes';
import { paint, shared } from './workshop';

/** Leaves cut out of flat stuff, seen from both sides. House plants never sway: they are furniture. */
export const foliage = (color: string) =>
  shared(`leaf|${color}`, () => new MeshStandardMaterial({ color, roughness: 0.7, side: DoubleSide }));

/** A pot with a thick rim, filled with `soil` of the radius `earth` up to that height. */
export function planter(
  g: Group,
  color: string,
  top: number,
  bottom: number,
  height: number,
  soil: number,
  earth: number,
) {
  const wall = 0.012;
  const profile: [number, number][] = [
    [0, 0],
    [bottom - 0.01, 0],
    [bottom, 0.01],
    [top - 0.008, height - 0.035],
    [top, height - 0.033],
    [top, height],
    [top - wall, height],
    [top - wall - 0.004, soil - 0.02],
  ];
  place(g, lathe(profile, 36, 0.003), paint(color));
  const mound: [number, number][] = [
    [earth, soil - 0.008],
    [0.6 * earth, soil],
    [0, soil + 0.004],
  ];
  place(g, lathe(mound, 18, 0), paint('#33241a', 1));
}
