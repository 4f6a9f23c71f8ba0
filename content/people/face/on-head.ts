// Places what is drawn in the head's own frame and metres (see head.ts) on a person's head.
import type { Vec } from '../../kit/numbers';
import type { Piece, Sheet } from '../sewing/sheet';
import type { Field } from '../shape/field';

/** Where a head sits on its body, and how much larger it is than drawn. */
export interface HeadPlace {
  headAt: Vec;
  headScale: number;
}

/** Places a field that is written for the left half of a head. */
export const onHead = (place: HeadPlace, field: Field): Field =>
  acrossHead(place, (x, y, z) => field(Math.abs(x), y, z));

/** The same for what differs between left and right. */
export const acrossHead =
  ({ headAt, headScale }: HeadPlace, field: Field): Field =>
  (x, y, z) =>
    field(x / headScale, (y - headAt[1]) / headScale, (z - headAt[2]) / headScale) * headScale;

type Box = readonly [x: number, y0: number, y1: number, z0: number, z1: number];

export function headSheet(place: HeadPlace, [x, y0, y1, z0, z1]: Box, sheet: Omit<Sheet, 'box'>): Sheet {
  const { headAt, headScale } = place;
  const up = (y: number) => headAt[1] + y * headScale;
  const ahead = (z: number) => headAt[2] + z * headScale;
  return {
    bone: 'Head',
    loose: true,
    worth: 5,
    longestEdge: 0.07,
    ...sheet,
    box: [-x * headScale, x * headScale, up(y0), up(y1), ahead(z0), ahead(z1)],
  };
}

export const headPiece = ({ headAt, headScale }: HeadPlace, piece: Piece): Piece => ({
  bone: 'Head',
  ...piece,
  points: piece.points.map((value, i) => headAt[i % 3] + value * headScale),
});
