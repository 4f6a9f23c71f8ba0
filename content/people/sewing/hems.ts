// Where cloth ends its edge is turned in, so that it has a thickness.
import { clamp, cross, unit, type Vec } from '../../kit/numbers';
import type { Body } from '../body/body';
import { type Mesh, patchOf, sheetOf } from '../mesh/mesh';
import { type Cloth, colourOf, flipped, pointOf, sidesOf, softNormal, tintOf } from './faces';
import type { Sheet } from './sheet';
import type { Skins } from './skins';

/** Simplified edges lie this near to the line where the sheet was cut, in metres. */
const NEAR = 0.0045;

export function addHems(skins: Skins, cloth: Cloth, body: Body) {
  const { mesh, sheets } = cloth;
  for (const { triangle, a, b } of openEdges(mesh)) {
    const mark = mesh.labels[triangle];
    const sheet = sheets[sheetOf(mark)];
    const from = pointOf(mesh, a);
    const to = pointOf(mesh, b);
    if (!sheet.lopsided && from[0] === 0 && to[0] === 0) continue;
    const hem = hemAt(sheet, from, to);
    if (!hem) continue;
    const colour = colourOf(sheet, patchOf(mark));
    const along: Vec = [to[0] - from[0], to[1] - from[1], to[2] - from[2]];
    const away = unit(cross(along, softNormal(sheet, from)));
    const corner = (at: Vec, inner: boolean, side: number) => {
      const normal = softNormal(sheet, at);
      const depth = hem === 'toSkin' ? clamp(body.skin(...at) + 0.011, 0.008, 0.036) : hem;
      const place = inner ? at.map((value, i) => value - normal[i] * depth) : at;
      const tint = tintOf(cloth, mark, at, normal, side).map((value) => value * (inner ? 0.5 : 0.92));
      const facing = unit(away.map((value, i) => value + (inner ? 0 : normal[i] * 0.5)) as Vec);
      return { at: flipped(place as Vec, side), normal: flipped(facing, side), tint: tint as Vec };
    };
    for (const side of sidesOf(sheet)) {
      const corners = [
        corner(from, false, side),
        corner(from, true, side),
        corner(to, true, side),
        corner(to, false, side),
      ];
      const numbers = corners.map((vertex) => skins.vertex(colour, vertex, sheet));
      skins.face(colour, numbers, side);
    }
  }
}

function hemAt({ ends = [] }: Sheet, from: Vec, to: Vec) {
  return ends.find(({ at, hem }) => hem && Math.abs(at(...from)) < NEAR && Math.abs(at(...to)) < NEAR)?.hem;
}

function openEdges({ corners }: Mesh) {
  const edges = new Map<string, { triangle: number; a: number; b: number } | null>();
  corners.forEach((a, i) => {
    const b = corners[i % 3 === 2 ? i - 2 : i + 1];
    const key = a < b ? `${a} ${b}` : `${b} ${a}`;
    edges.set(key, edges.has(key) ? null : { triangle: Math.floor(i / 3), a, b });
  });
  return [...edges.values()].filter((edge) => edge !== null);
}
