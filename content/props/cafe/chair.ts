import { radians, type Vec3 } from '../../kit/vector';
import type { Model } from '../model';
import { along } from '../shape/curve';
import { lathe } from '../shape/lathe';
import { bothSides, move, resize } from '../shape/mesh';
import { tube } from '../shape/tube';
import { cafePalette } from './palette';

const SEAT = 0.45;
const HEIGHT = 0.9;

/** A bentwood café chair with a cushion. It looks along +z. */
export function chair(): Model {
  const seat = resize(
    lathe(
      'Wood',
      [
        [0, -0.03],
        [0.19, -0.03],
        [0.205, -0.02],
        [0.205, -0.006],
        [0.195, 0],
        [0, 0],
      ],
      24,
    ),
    1.02,
    1,
    1,
  );
  const cushion = lathe(
    'Cushion',
    [
      [0.17, 0],
      [0.194, 0.018],
      [0.186, 0.036],
      [0.12, 0.05],
      [0, 0.053],
    ],
    24,
    70,
  );
  const piping = tube('Piping', ring(0.194, 0.019, 24), 0.0045, { sides: 4, closed: true });
  const brace = tube('Wood', ring(0.165, 0, 16), 0.0095, { sides: 6, closed: true });
  const frontLeg = tube(
    'Wood',
    [
      [0.15, SEAT - 0.02, 0.13],
      [0.175, 0.2, 0.165],
      [0.19, 0, 0.185],
    ],
    [0.018, 0.015, 0.0115],
    { sides: 6 },
  );
  const frame = [[0.19, 0, -0.225] as const, [0.175, 0.24, -0.17] as const, ...hoop(0.172, HEIGHT, 15)];
  return {
    palette: cafePalette,
    mesh: [
      ...move([...seat, ...cushion, ...piping], 0, SEAT, 0),
      ...move(brace, 0, 0.23, 0),
      ...bothSides(frontLeg),
      ...tube(
        'Wood',
        [
          ...frame,
          ...frame
            .slice(0, 2)
            .reverse()
            .map(([x, y, z]): Vec3 => [-x, y, z]),
        ],
        0.0145,
        { sides: 7 },
      ),
      ...tube('Wood', hoop(0.1, HEIGHT - 0.1, 13), 0.0105, { sides: 6 }),
    ],
  };
}

const ring = (radius: number, y: number, count: number) =>
  Array.from({ length: count }, (_, i): Vec3 => {
    const angle = radians((360 / count) * i);
    return [Math.sin(angle) * radius, y, Math.cos(angle) * radius];
  });

/** The arch of the back, from the seat's one side over the top to the other. */
function hoop(half: number, top: number, count: number): Vec3[] {
  const rise = top - SEAT;
  return Array.from({ length: count }, (_, i) => {
    const angle = radians(180 * (i / (count - 1)));
    const y = SEAT - 0.01 + rise * Math.sin(angle) ** 0.62;
    const lean = along(
      [
        [SEAT, -0.125],
        [SEAT + 0.2, -0.165],
        [HEIGHT, -0.245],
      ],
      y,
    );
    return [half * Math.sign(Math.cos(angle)) * Math.abs(Math.cos(angle)) ** 0.8, y, lean];
  });
}
