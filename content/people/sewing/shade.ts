// Soft shade where cloth, skin and hair lie close together.
import { clamp, type Vec } from '../../kit/numbers';
import type { Field } from '../shape/field';
import { beyondEnds } from './cloth';
import type { Sheet } from './sheet';

/** Distances at which the surroundings are probed, in metres. */
const PROBES = [0.012, 0.03, 0.06, 0.11];
const DARKEST = 0.28;

export function shading(sheets: readonly Sheet[]) {
  const solid = sheets.filter(({ flat }) => !flat);
  const all: Field = (x, y, z) =>
    Math.min(
      1,
      ...solid.map((sheet) => {
        const own = sheet.lopsided ? x : Math.abs(x);
        return Math.max(sheet.volume(own, y, z), beyondEnds(sheet, own, y, z));
      }),
    );

  /** 1 in the open, less in folds and under hems; places that face down are a little darker. */
  return ([x, y, z]: Vec, [nx, ny, nz]: Vec): number => {
    let covered = 0;
    let total = 0;
    PROBES.forEach((far, i) => {
      const weight = 0.8 ** i;
      const free = all(x + nx * far, y + ny * far, z + nz * far);
      covered += weight * clamp((far - free) / far, 0, 1.15);
      total += weight;
    });
    return clamp(1 - (0.62 * covered) / total, DARKEST) * (0.9 + 0.1 * ny);
  };
}

/** Light that gets through skin is red, so its shade is warm. */
export const onSkin = (shade: number): Vec => [shade ** 0.75, shade ** 1.15, shade ** 1.25];
