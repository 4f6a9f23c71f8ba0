import type { Vec2 } from '../../kit/vector';
import { inlay } from '../shape/inlay';
import type { Mesh } from '../shape/mesh';
import { front, rear } from '../shape/view';

/** Paints slanting stripes on the front and the back of a board that reaches from bottom to top. */
export function striped(
  board: Mesh,
  material: string,
  half: number,
  bottom: number,
  top: number,
  width: number,
): Mesh {
  const slant = top - bottom;
  let mesh = board;
  for (let x = width / 2 - half - slant; x < half; x += width * 2) {
    const stripe: Vec2[] = [
      [x, bottom],
      [x + width, bottom],
      [x + width + slant, top],
      [x + slant, top],
    ];
    for (const view of [front, rear]) mesh = inlay(mesh, view, stripe, { fill: material });
  }
  return mesh;
}
