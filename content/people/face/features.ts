// Eyes, lashes, brows and the line of the mouth: small ribbons laid on the face.
import { linear } from '../../kit/colour';
import { lerp, smooth } from '../../kit/numbers';
import type { Body } from '../body/body';
import { MARK, type Piece } from '../sewing/sheet';
import { type Field, frontOf } from '../shape/field';
import type { Face } from './face';
import type { Eye, Mouth } from './head';
import { headPiece } from './on-head';

/** Eyes lie in the shade of brows and lids, which the game doesn't cast: in plain white they would shine. */
const WHITE = '#cdc6be';

export function features(body: Body, face: Face, iris: string): Piece[] {
  const { eye, mouth, skin: half } = body.head;
  const skin: Field = (x, y, z) => half(Math.abs(x), y, z);
  const pieces = [eyeball(eye, iris), lashes(skin, eye, face), brow(skin, face), mouthLine(skin, mouth)];
  return pieces.map((piece) => headPiece(body, piece));
}

/** A cap of the eye's ball: pupil, iris and white in rings, and a glint. */
function eyeball({ centre, radius }: Eye, iris: string): Piece {
  const piece = {
    colour: WHITE,
    points: [],
    normals: [],
    tints: [],
    corners: [],
    mirrored: true,
  } as Required<Pick<Piece, 'colour' | 'points' | 'normals' | 'tints' | 'corners' | 'mirrored'>>;
  const sides = 10;
  const ring = (size: number, tint: readonly number[]) => {
    const first = piece.points.length / 3;
    for (let i = 0; i < sides; i++) {
      const angle = (i / sides) * 2 * Math.PI;
      const x = Math.cos(angle) * size;
      const y = Math.sin(angle) * size;
      piece.points.push(centre[0] + x, centre[1] + y, centre[2] + Math.sqrt(radius * radius - x * x - y * y));
      piece.normals.push((x / radius) * 0.7, (y / radius) * 0.7, 1);
      const underLid = y > 0.002 ? 0.62 : 1;
      piece.tints.push(...tint.map((value) => value * underLid));
    }
    return first;
  };
  const band = (inner: number, outer: number) => {
    for (let i = 0; i < sides; i++) {
      const next = (i + 1) % sides;
      piece.corners.push(inner + i, outer + i, outer + next, inner + i, outer + next, inner + next);
    }
  };
  const colour = linear(iris);
  const pupil = ring(0.0036, [0.012, 0.01, 0.01]);
  for (let i = 1; i < sides - 1; i++) piece.corners.push(pupil, pupil + i, pupil + i + 1);
  band(
    ring(0.0036, colour),
    ring(
      0.0086,
      colour.map((value) => value * 0.35),
    ),
  );
  band(ring(0.0086, [0.84, 0.82, 0.79]), ring(0.018, [0.55, 0.49, 0.46]));

  const glint = piece.points.length / 3;
  for (const [x, y] of [
    [-0.0018, 0.002],
    [0.0004, 0.002],
    [0.0004, 0.0042],
    [-0.0018, 0.0042],
  ]) {
    piece.points.push(centre[0] + x, centre[1] + y, centre[2] + radius + 0.0003);
    piece.normals.push(0, 0, 1);
    piece.tints.push(1, 1, 1);
  }
  piece.corners.push(glint, glint + 1, glint + 2, glint, glint + 2, glint + 3);
  return { ...piece, marks: marked(piece, () => MARK.eye) };
}

const marked = ({ points }: Pick<Piece, 'points'>, markOf: (vertex: number) => number) =>
  Array.from({ length: points.length / 3 }, (_, i) => markOf(i));

/** Rows of points across a curve on the face, each lifted off the skin. */
function ribbon(
  skin: Field,
  steps: number,
  at: (t: number) => readonly [x: number, y: number],
  rows: (t: number) => readonly (readonly [up: number, lift: number])[],
): Pick<Piece, 'points' | 'corners'> {
  const points: number[] = [];
  const corners: number[] = [];
  const width = rows(0).length;
  for (let i = 0; i <= steps; i++) {
    const [x, y] = at(i / steps);
    for (const [up, lift] of rows(i / steps)) points.push(x, y + up, frontOf(skin, x, y + up, 0.13) + lift);
  }
  for (let i = 0; i < steps; i++) {
    for (let row = 0; row + 1 < width; row++) {
      const a = i * width + row;
      corners.push(a, a + width, a + width + 1, a, a + width + 1, a + 1);
    }
  }
  return { points, corners };
}

function lashes(skin: Field, { centre, radius, corners, upper }: Eye, { lashes: long }: Face): Piece {
  const overBall: Field = (x, y, z) =>
    Math.min(skin(x, y, z), Math.hypot(x - centre[0], y - centre[1], z - centre[2]) - radius - 0.0016);
  const { points, corners: faces } = ribbon(
    overBall,
    6,
    (t) => [
      lerp(corners[0], corners[1] + long * 0.001, t),
      upper(lerp(corners[0] + 0.0004, corners[1] - 0.0002, t)),
    ],
    (t) => [
      [-0.0005, 0.0006],
      [(0.0018 + long * 0.0012) * (0.35 + 0.75 * t), 0.001],
    ],
  );
  const marks = marked({ points }, () => MARK.lashes);
  return { colour: '#1c1412', points, corners: faces, marks, mirrored: true };
}

/** From the nose outwards. */
const BROW = [
  [0.0145, 0.0192],
  [0.0245, 0.0216],
  [0.0375, 0.0224],
  [0.048, 0.0188],
  [0.055, 0.0128],
];

function brow(skin: Field, { brows, frown }: Face): Piece {
  const last = BROW.length - 1;
  const at = (t: number) => {
    const i = Math.min(last - 1, Math.floor(t * last));
    const share = t * last - i;
    const tilt = (t - 0.4) * frown * 0.004;
    return [lerp(BROW[i][0], BROW[i + 1][0], share), lerp(BROW[i][1], BROW[i + 1][1], share) + tilt] as const;
  };
  const { points, corners } = ribbon(skin, 5, at, (t) => {
    const half = (0.0032 + brows * 0.0012) * (t < 0.15 ? 0.85 : 1 - 0.75 * smooth(0.45, 1, t));
    return [
      [-half, 0.0012],
      [0, 0.0034 + brows * 0.0008],
      [half, 0.0012],
    ];
  });
  return { colour: 'Hair', points, corners, tints: points.map(() => 0.7), mirrored: true };
}

function mouthLine(skin: Field, mouth: Mouth): Piece {
  const { points, corners } = ribbon(
    skin,
    6,
    (t) => {
      const x = lerp(-mouth.width, mouth.width, t) * 1.02;
      return [x, mouth.line(x)];
    },
    (t) => {
      const half = 0.00075 * Math.max(0.15, 1 - Math.abs(t * 2 - 1) ** 3);
      return [
        [-half, 0.0012],
        [half, 0.0012],
      ];
    },
  );
  const marks = marked({ points }, (i) => (i % 2 ? MARK.upperLip : MARK.lowerLip));
  return { colour: '#3a1a16', points, corners, marks };
}
