// The triangles of the simplified sheets, shaded and doubled where they are mirrored.
import { clamp, cross, dot, unit, type Vec } from '../../kit/numbers';
import { type Mesh, patchOf, sheetOf } from '../mesh/mesh';
import { gradient } from '../shape/field';
import { beyondEnds, covers } from './cloth';
import { onSkin } from './shade';
import type { Colour, Sheet } from './sheet';
import type { Skins } from './skins';

/** Everything about the simplified cloth that its faces and its hems need. */
export interface Cloth {
  mesh: Mesh;
  sheets: readonly Sheet[];
  shade: (at: Vec, normal: Vec) => number;
}

export const pointOf = ({ points }: Mesh, vertex: number): Vec => [
  points[vertex * 3],
  points[vertex * 3 + 1],
  points[vertex * 3 + 2],
];
export const sidesOf = ({ lopsided }: Sheet) => (lopsided ? [1] : [1, -1]);
export const flipped = ([x, y, z]: Vec, side: number): Vec => [x * side, y, z];

export function colourOf(sheet: Sheet, patch: number): Colour {
  return (patch && sheet.patches?.[patch - 1].colour) || sheet.colour;
}

/** Normals come from the volume itself, so that coarse triangles look round. */
export function softNormal({ volume, cell, lopsided }: Sheet, [x, y, z]: Vec): Vec {
  const normal = gradient(volume, x, y, z, Math.max(0.0022, cell * 0.8));
  if (!lopsided && x === 0) normal[0] = 0;
  return unit(normal);
}

/** What the sheet with this mark looks like at a place of its own half; a bag throws shade on one `side` only. */
export function tintOf({ sheets, shade }: Cloth, mark: number, at: Vec, normal: Vec, side: number): Vec {
  const sheet = sheets[sheetOf(mark)];
  const patch = patchOf(mark);
  const light = shade(flipped(at, side), flipped(normal, side));
  const tint = sheet.colour.startsWith('Skin') ? onSkin(light) : ([light, light, light] as Vec);
  const painted = typeof sheet.tint === 'function' ? sheet.tint(...at) : sheet.tint;
  const own = [painted, patch ? sheet.patches?.[patch - 1].tint : 1];
  return tint.map((value, i) =>
    own.reduce<number>((product, by = 1) => product * (typeof by === 'number' ? by : by[i]), value),
  ) as Vec;
}

export function addFaces(skins: Skins, cloth: Cloth) {
  const { mesh, sheets } = cloth;
  const creased = creases(mesh);
  const known = new Map<string, number>();
  mesh.labels.forEach((mark, triangle) => {
    const sheet = sheets[sheetOf(mark)];
    const colour = colourOf(sheet, patchOf(mark));
    const corners = mesh.corners.slice(triangle * 3, triangle * 3 + 3).map((vertex) => {
      const at = pointOf(mesh, vertex);
      const normal = sheet.crease ? creased(vertex, triangle, sheet) : softNormal(sheet, at);
      return { vertex, at, normal };
    });
    for (const side of sidesOf(sheet)) {
      const numbers = corners.map(({ vertex, at, normal }) => {
        const half = at[0] === 0 && !sheet.lopsided ? 0 : side;
        const key = [mark, vertex, half, ...normal.map((value) => Math.round(value * 40))].join();
        let index = known.get(key);
        if (index === undefined) {
          const tint = tintOf(cloth, mark, at, normal, side);
          index = skins.vertex(colour, { at: flipped(at, side), normal: flipped(normal, side), tint }, sheet);
          known.set(key, index);
        }
        return index;
      });
      skins.face(colour, numbers, side);
    }
  });
}

/** For sheets with hard edges: the mean of the faces that meet at less than the crease angle. */
function creases(mesh: Mesh) {
  const faces = mesh.labels.map((_, triangle): Vec => {
    const [a, b, c] = mesh.corners
      .slice(triangle * 3, triangle * 3 + 3)
      .map((vertex) => pointOf(mesh, vertex));
    return cross([b[0] - a[0], b[1] - a[1], b[2] - a[2]], [c[0] - a[0], c[1] - a[1], c[2] - a[2]]);
  });
  const around = new Map<number, number[]>();
  mesh.corners.forEach((vertex, i) => {
    const triangle = Math.floor(i / 3);
    around.set(vertex, [...(around.get(vertex) ?? []), triangle]);
  });
  return (vertex: number, triangle: number, { crease = 180, lopsided }: Sheet): Vec => {
    const own = unit(faces[triangle]);
    const least = Math.cos((crease * Math.PI) / 180);
    const sum: Vec = [0, 0, 0];
    for (const other of around.get(vertex) ?? []) {
      if (dot(unit(faces[other]), own) > least) for (let i = 0; i < 3; i++) sum[i] += faces[other][i];
    }
    const acrossPlane = Math.abs(own[0]) < Math.sin((crease * Math.PI) / 360);
    if (!lopsided && mesh.points[vertex * 3] === 0 && acrossPlane) sum[0] = 0;
    return unit(sum);
  };
}

/** How much deeper, in metres; legs under a skirt get thinner upwards, so that they have room to move. */
const TUCK = 0.006;
const AIRY_TUCK = 0.03;

/** What runs on beneath other cloth lies deeper there, so that coarse triangles don't poke through. */
export function tucked(mesh: Mesh, sheets: readonly Sheet[]): Mesh {
  const points = mesh.points.slice();
  const done = new Set<number>();
  mesh.corners.forEach((vertex, i) => {
    if (done.has(vertex)) return;
    done.add(vertex);
    const index = sheetOf(mesh.labels[Math.floor(i / 3)]);
    const at = pointOf(mesh, vertex);
    let deep = 0;
    for (const outer of sheets.slice(index + 1)) {
      if (!covers(outer) || outer.volume(...at) > 0.004) continue;
      const inwards = -beyondEnds(outer, ...at);
      deep = Math.max(
        deep,
        outer.airy ? AIRY_TUCK * clamp(inwards / 0.08) : TUCK * clamp((inwards - 0.007) / 0.008),
      );
    }
    if (deep === 0) return;
    const normal = softNormal(sheets[index], at);
    for (let axis = 0; axis < 3; axis++) points[vertex * 3 + axis] -= normal[axis] * deep;
  });
  return { ...mesh, points };
}
