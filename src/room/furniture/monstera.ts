import {
  BufferAttribute,
  BufferGeometry,
  Euler,
  type Group,
  Path,
  Quaternion,
  Shape,
  ShapeGeometry,
  Vector3,
} from 'three';
import { TAU } from '../../core/rng';
import { place } from '../models/kit';
import { tube } from '../models/shapes';
import { foliage, planter } from './planter';
import { paint } from './workshop';

export function monstera(g: Group) {
  planter(g, '#2e2b28', 0.2, 0.15, 0.34, 0.33, 0.186);
  const turn = new Quaternion();
  const down = new Vector3();
  for (let k = 0; k < 9; k++) {
    const a = 2.3 * k;
    const h = 0.55 + 0.2 * (k % 4);
    const [cos, sin] = [Math.cos(a), Math.sin(a)];
    const out = 0.12 + 0.25 * h;
    const lean = new Euler(-1 + 0.4 * sin, a, 0.3);
    // The notch of the leaf looks back at the stem that carries it.
    turn.setFromEuler(lean).invert();
    down.set(-cos, -1.2, -sin).applyQuaternion(turn);
    const leaf = monsteraLeaf().rotateZ(Math.atan2(down.y, down.x));
    place(g, leaf, foliage('#2f6b2a'), cos * out, 0.33 + h, sin * out, lean.x, lean.y, lean.z);
    const stem = tube(
      [
        [0.06 * cos, 0.32, 0.06 * sin],
        [(0.06 + 0.06 * h) * cos, 0.33 + 0.5 * h, (0.06 + 0.06 * h) * sin],
        [(0.06 + 0.2 * h) * cos, 0.33 + 0.92 * h, (0.06 + 0.2 * h) * sin],
        [out * cos, 0.33 + h, out * sin],
      ],
      0.008,
      10,
      6,
    );
    place(g, stem, paint('#4a7a2f'));
  }
}

const RADIUS = 0.2;
/** Half of the open angle at the stalk. */
const NOTCH = Math.PI / 8;
/** Slits between the fingers of one half: direction, width (both in rad) and how far they reach in. */
const SLITS = [
  [0.95, 0.075, 0.1],
  [1.5, 0.085, 0.095],
  [2.05, 0.08, 0.105],
  [2.52, 0.06, 0.125],
];

/** In its plane, the notch towards +x: two halves, folded up a little from the midrib. */
function monsteraLeaf() {
  const g = new BufferGeometry();
  const positions: number[] = [];
  for (const side of [1, -1]) {
    const half = halfLeaf().toNonIndexed().attributes.position;
    for (let i = 0; i < half.count; i++) {
      const k = side > 0 ? i : half.count - 1 - i;
      const [x, y] = [half.getX(k), half.getY(k)];
      const droop = (x * x + y * y) / RADIUS;
      positions.push(x, side * y, 0.2 * y - 0.12 * droop);
    }
  }
  g.setAttribute('position', new BufferAttribute(new Float32Array(positions), 3));
  g.computeVertexNormals();
  return g;
}

function halfLeaf() {
  const s = new Shape();
  const at = (angle: number, r: number) => [r * Math.cos(angle), r * Math.sin(angle)] as const;
  s.moveTo(0, 0);
  s.lineTo(...at(NOTCH, 0.55 * RADIUS));
  s.lineTo(...at(NOTCH + 0.1, 0.86 * RADIUS));
  const arc = (from: number, to: number) => {
    const steps = Math.max(1, Math.round((to - from) / 0.16));
    for (let i = 0; i <= steps; i++) {
      const t = i / steps;
      // Fingers are a little round at their ends.
      const end = 1 - 0.07 * (2 * t - 1) ** 4;
      s.lineTo(...at(from + t * (to - from), RADIUS * end));
    }
  };
  let from = NOTCH + 0.24;
  for (const [angle, width, reach] of SLITS) {
    arc(from, angle - width);
    s.lineTo(...at(angle, reach));
    from = angle + width;
  }
  arc(from, Math.PI);
  s.lineTo(0, 0);
  for (const [angle, r] of [
    [1.2, 0.066],
    [1.8, 0.07],
    [2.34, 0.084],
  ]) {
    const hole = new Path();
    const [x, y] = at(angle, r);
    hole.absellipse(x, y, 0.018, 0.0065, 0, TAU, true, angle);
    s.holes.push(hole);
  }
  return new ShapeGeometry(s, 3);
}
