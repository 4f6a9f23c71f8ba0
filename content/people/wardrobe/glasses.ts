// Glasses, made triangle by triangle.
import { headPiece } from '../face/on-head';
import type { Garment } from '../sewing/garment';
import type { Colour } from '../sewing/sheet';

interface GlassesCut {
  /** Of the frame. */
  colour: Colour;
  /** Dark glass; without it the eyes are seen. */
  lens?: Colour;
  /** Half the height of a lens, in the head's own metres. */
  high?: number;
  /** Round at 1, with corners at 0. */
  round?: number;
}

const SIDES = 12;

export const glasses =
  ({ colour, lens, high = 0.017, round = 0.6 }: GlassesCut): Garment =>
  ({ body }) => {
    const centre = [0.033, -0.003, 0.0905];
    const wide = 0.0225;
    const rim = 0.0028;
    const points: number[] = [];
    const corners: number[] = [];
    const add = (x: number, y: number, z: number) => points.push(x, y, z) / 3 - 1;
    const square = (a: number, b: number, c: number, d: number) => corners.push(a, b, c, a, c, d);

    /** A closed curve between an ellipse and a box, bent back towards the temples. */
    const ring = (grow: number, ahead: number) =>
      Array.from({ length: SIDES }, (_, i) => {
        const angle = ((i + 0.5) / SIDES) * Math.PI * 2;
        const [c, s] = [Math.cos(angle), Math.sin(angle)];
        const corner = 1 + (1 - round) * 0.34 * Math.abs(Math.sin(2 * angle));
        const x = c * (wide + grow) * corner;
        return add(
          centre[0] + x,
          centre[1] + s * (high + grow) * corner,
          centre[2] + ahead - Math.max(0, x) * 0.35,
        );
      });
    const inner = ring(-rim, 0.001);
    const outer = ring(rim, 0.001);
    const edge = ring(rim, -0.0035);
    for (let i = 0; i < SIDES; i++) {
      const next = (i + 1) % SIDES;
      square(inner[i], outer[i], outer[next], inner[next]);
      square(outer[i], edge[i], edge[next], outer[next]);
    }
    const bridge = [0.0035, -0.0015].map((up) => [
      add(0, up, centre[2] + 0.004),
      add(0.012, up, centre[2] + 0.001),
    ]);
    square(bridge[1][0], bridge[1][1], bridge[0][1], bridge[0][0]);
    // The temple runs from the frame's outer edge over the ear.
    const temple = [
      [0.057, 0.08],
      [0.0765, 0.04],
      [0.0785, -0.02],
    ].map(([x, z]) => [add(x, -0.001, z), add(x, 0.005, z)]);
    for (let i = 0; i < 2; i++) square(temple[i][0], temple[i + 1][0], temple[i + 1][1], temple[i][1]);

    const frame = headPiece(body, { colour, points, corners, mirrored: true });
    if (!lens) return [frame];
    const glass = inner.flatMap((_, i) => (i > 0 && i < SIDES - 1 ? [0, i, i + 1] : []));
    return [
      frame,
      headPiece(body, {
        colour: lens,
        points: inner.flatMap((i) => points.slice(i * 3, i * 3 + 3)),
        corners: glass,
        mirrored: true,
      }),
    ];
  };
