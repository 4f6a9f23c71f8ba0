// The skin: one sheet over the whole body, with openings for the eyes.
import { bump, lerp, smooth, type Vec } from '../../kit/numbers';
import type { Face } from '../face/face';
import { eyeOpening, type Head } from '../face/head';
import type { Sheet } from '../sewing/sheet';
import type { Field } from '../shape/field';
import type { Body } from './body';

const LIPS: Vec = [0.88, 0.6, 0.58];

export function skinOf(body: Body, { age }: Face): Sheet {
  const { head, headAt, headScale, joints } = body;
  const { wrist, elbow } = joints;
  /** Answers for the front of the face only; `elsewhere` holds for the rest. */
  const onFace = (field: (x: number, y: number) => number, elsewhere: number, deep: number): Field => {
    return (x, y, z) => {
      if (y < 1.45 || (z - headAt[2]) / headScale < deep) return elsewhere;
      return field(Math.abs(x) / headScale, (y - headAt[1]) / headScale) * headScale;
    };
  };
  const lips = onFace(
    (x, y) => (x > 0.04 || Math.abs(y - head.mouth.y) > 0.03 ? 0.02 : head.mouth.lips(x, y)),
    0.02,
    0.05,
  );
  const faceAt = headAt[1] - 0.12;
  return {
    colour: 'Skin',
    volume: body.skin,
    box: [0, wrist[0] + 0.22, -0.01, 1.79, -0.17, 0.22],
    cell: 0.01,
    fine: {
      x: [
        [0, 0.08, 0.0021],
        [wrist[0] - 0.01, wrist[0] + 0.22, 0.0026],
      ],
      y: [
        [wrist[1] - 0.055, wrist[1] + 0.03, 0.003],
        [faceAt, faceAt + 0.15, 0.0021],
      ],
      z: [
        [0.035, 0.12, 0.0026],
        [-0.06, 0.07, 0.0042],
      ],
    },
    ends: [{ at: onFace((x, y) => -eyeOpening(head.eye, x, y), -0.02, 0.035), hem: 0.004 }],
    patches: [{ within: lips, tint: LIPS }],
    worth: (x, y, z) => {
      if (x > wrist[0]) return 10;
      if (y < 1.46 || x > 0.12) return 1.3;
      const up = (y - headAt[1]) / headScale;
      const ahead = (z - headAt[2]) / headScale;
      const face = smooth(0.02, 0.05, ahead) * smooth(-0.125, -0.1, up) * smooth(0.055, 0.03, up);
      const isEar = x > 0.066 * headScale && Math.abs(up + 0.005) < 0.04;
      return lerp(isEar ? 16 : 3, 60, face);
    },
    longestEdge: (x, y) => ((y > 1.5 && x < 0.1) || Math.abs(x - elbow[0]) < 0.05 ? 0.05 : 0.12),
    tint: blush(body, age),
  };
}

/** From the nose down past the mouth, and in a bow under the eye. */
function wrinkle(x: number, y: number, { eye, mouth }: Head) {
  const besideMouth = 0.016 + (-0.045 - y) * 0.6;
  const cheek = bump(besideMouth, 0.004, x) * smooth(-0.042, -0.05, y) * smooth(mouth.y - 0.018, mouth.y, y);
  const bag = bump(-0.015 + 14 * (x - eye.centre[0]) ** 2, 0.0035, y) * bump(eye.centre[0], 0.016, x);
  return Math.min(1, cheek + 0.7 * bag);
}

/** Cheeks, nose, ears and fingers are redder, eye sockets darker. */
function blush({ head, headAt, headScale, joints }: Body, age: number) {
  return (X: number, Y: number, Z: number): Vec => {
    if (Math.abs(X) > joints.wrist[0] + 0.07) return [1, 0.92, 0.91];
    if (Y < 1.46 || Math.abs(X) > 0.13) return [1, 1, 1];
    const x = Math.abs(X) / headScale;
    const y = (Y - headAt[1]) / headScale;
    const z = (Z - headAt[2]) / headScale;
    const cheek = z > 0.03 ? bump(0.042, 0.016, x) * bump(-0.032, 0.014, y) : 0;
    const nose = z > 0.08 ? 0.7 * bump(0, 0.012, x) * bump(-0.04, 0.01, y) : 0;
    const ear = x > 0.068 && Math.abs(y) < 0.04 ? 0.5 : 0;
    const red = cheek + nose + ear;
    const socket = z > 0.05 ? bump(head.eye.centre[0], 0.02, x) * bump(0.004, 0.011, y) : 0;
    const fold = z > 0.04 ? age * wrinkle(x, y, head) : 0;
    const dark = 0.1 * socket + 0.4 * fold;
    return [
      1 - 0.02 * red - dark,
      1 - 0.2 * red - 0.1 * socket - 1.2 * dark,
      1 - 0.19 * red - 0.1 * socket - 1.2 * dark,
    ];
  };
}
