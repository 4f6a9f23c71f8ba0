// Sews sheets and pieces together into one skinned figure.
import type { Body } from '../body/body';
import { coarseMesh, fineMesh } from './cloth';
import { addFaces, tucked } from './faces';
import { addHems } from './hems';
import type { Paint } from './paint';
import { addPiece } from './pieces';
import { shading } from './shade';
import { type Colour, type Item, isSheet, type Piece } from './sheet';
import { type Skin, Skins } from './skins';

const MOST_TRIANGLES = 4000;
/** Hems usually take this many; how many it really are shows only at the end. */
const FOR_HEMS = 420;

export function sew(body: Body, items: readonly Item[], paint: (colour: Colour) => Paint): Skin[] {
  const sheets = items.filter(isSheet);
  const pieces = items.filter((item): item is Piece => !isSheet(item));
  const shade = shading(sheets);
  let mesh = fineMesh(sheets);
  let over = pieces.reduce(
    (sum, { corners, mirrored }) => sum + (corners.length / 3) * (mirrored ? 2 : 1),
    FOR_HEMS - MOST_TRIANGLES,
  );
  // Most sheets are only half there until they are mirrored.
  let half = 0;
  for (let round = 0; round < 6; round++) {
    half -= Math.ceil(over / 2) + 4;
    mesh = coarseMesh(mesh, sheets, half);
    const skins = new Skins(body, paint);
    const cloth = { mesh: tucked(mesh, sheets), sheets, shade };
    addFaces(skins, cloth);
    addHems(skins, cloth, body);
    for (const piece of pieces) addPiece(skins, piece);
    const all = [...skins.all.values()];
    over = all.reduce((sum, { corners }) => sum + corners.length / 3, -MOST_TRIANGLES);
    if (over <= 0) return all;
  }
  throw new Error(`${MOST_TRIANGLES} triangles are not enough`);
}
