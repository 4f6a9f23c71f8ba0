// Leaves are drawn on cards, each a spray of them. The file holds a point for every card, with two arms.
import { type BufferAttribute, BufferGeometry, Float32BufferAttribute, Vector3 } from 'three';

/** Metres that an arm of 1 in the file is long. */
export const ARM = 4;

/** The picture of wood repeats upwards, so many times within the places that the file can name. */
export const REPEATS = 32;

/** A place in the picture of leaves, in shares of it: left, top, width and height. */
export type Place = readonly number[];

const CORNERS = [
  [-1, 0],
  [1, 0],
  [1, 1],
  [-1, 1],
];

/**
 * Makes the cards: four corners each, whose positions are measured from the card's stalk, so that a card shrinks into
 * its twig. `stalk` and `face` tell where that is and where the card looks.
 */
export function cardsOf(points: BufferGeometry, [left, top, width, height]: Place): BufferGeometry {
  const from = points.attributes as Record<string, BufferAttribute>;
  const [stalk, along, across, out, face, arm, round] = Array.from({ length: 7 }, () => new Vector3());
  const { count } = from.position;
  const to = { position: 3, normal: 3, uv: 2, color: 3, stalk: 3, face: 3, aLeaf: 1 };
  const rows = Object.fromEntries(
    Object.entries(to).map(([name, size]) => [name, new Float32BufferAttribute(count * 4 * size, size)]),
  );
  const index: number[] = [];
  for (let i = 0; i < count; i++) {
    stalk.fromBufferAttribute(from.position, i);
    along.fromBufferAttribute(from._along, i).multiplyScalar(ARM);
    across.fromBufferAttribute(from._across, i).multiplyScalar(ARM);
    out.fromBufferAttribute(from.normal, i);
    face.crossVectors(along, across).normalize();
    const light = from.color.getX(i);
    for (const [k, [side, end]] of CORNERS.entries()) {
      const at = i * 4 + k;
      arm.copy(along).multiplyScalar(end).addScaledVector(across, side);
      // The light goes round each card, as if it were a part of a ball of leaves.
      round.copy(arm).addScaledVector(along, -0.5).divideScalar(along.length()).add(out).normalize();
      rows.position.setXYZ(at, arm.x, arm.y, arm.z);
      rows.normal.setXYZ(at, round.x, round.y, round.z);
      rows.uv.setXY(at, left + (width * (side + 1)) / 2, top + height * (1 - end));
      rows.color.setXYZ(at, light, light, light);
      rows.stalk.setXYZ(at, stalk.x, stalk.y, stalk.z);
      rows.face.setXYZ(at, face.x, face.y, face.z);
      rows.aLeaf.setX(at, from._leaf.getX(i));
    }
    index.push(...[0, 1, 2, 0, 2, 3].map((corner) => i * 4 + corner));
  }
  const cards = new BufferGeometry().setIndex(index);
  for (const [name, row] of Object.entries(rows)) cards.setAttribute(name, row);
  return cards;
}
