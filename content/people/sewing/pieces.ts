// Small things that are made triangle by triangle.
import { cross, unit, type Vec } from '../../kit/numbers';
import { flipped } from './faces';
import type { Piece } from './sheet';
import type { Skins } from './skins';

const triple = (values: readonly number[], index: number): Vec => [
  values[index * 3],
  values[index * 3 + 1],
  values[index * 3 + 2],
];

export function addPiece(skins: Skins, piece: Piece) {
  const normals = piece.normals ?? faceNormals(piece);
  const count = piece.points.length / 3;
  for (const side of piece.mirrored ? [1, -1] : [1]) {
    const numbers = Array.from({ length: count }, (_, i) =>
      skins.vertex(
        piece.colour,
        {
          at: flipped(triple(piece.points, i), side),
          normal: flipped(unit(triple(normals, i)), side),
          tint: piece.tints ? triple(piece.tints, i) : [1, 1, 1],
          mark: piece.marks?.[i],
        },
        piece,
      ),
    );
    for (let i = 0; i < piece.corners.length; i += 3) {
      const face = piece.corners.slice(i, i + 3).map((corner) => numbers[corner]);
      skins.face(piece.colour, face, side);
    }
  }
}

function faceNormals({ points, corners }: Piece): number[] {
  const normals = new Array(points.length).fill(0);
  for (let i = 0; i < corners.length; i += 3) {
    const three = corners.slice(i, i + 3);
    const [a, b, c] = three.map((corner) => triple(points, corner));
    const facing = cross([b[0] - a[0], b[1] - a[1], b[2] - a[2]], [c[0] - a[0], c[1] - a[1], c[2] - a[2]]);
    for (const corner of three)
      for (let axis = 0; axis < 3; axis++) normals[corner * 3 + axis] += facing[axis];
  }
  return normals;
}
