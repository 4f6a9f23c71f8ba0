// House plants. Their leaves are cut out of flat stuff and folded, and never sway: they are furniture.
import {
  BufferAttribute,
  BufferGeometry,
  Color,
  DoubleSide,
  Euler,
  type Group,
  IcosahedronGeometry,
  MeshStandardMaterial,
  Path,
  Quaternion,
  Shape,
  ShapeGeometry,
  Vector3,
} from 'three';
import { hashN, TAU } from '../../core/rng';
import { place } from '../models/kit';
import { lathe, tube } from '../models/shapes';
import { paint, shared, wood } from './workshop';

/**
 * The colour is part of the key, so two greens never share one.
 */
const foliage = (color: string) =>
  shared(
    `leaf|${color}`,
    () => new MeshStandardMaterial({ color: new Color(color), roughness: 0.7, side: DoubleSide }),
  );

/** A pot with a thick rim, filled with soil up to a height. */
function planter(
  g: Group,
  color: string,
  top: number,
  bottom: number,
  height: number,
  soil: number,
  earth: number,
) {
  const wall = 0.012;
  // Radius and height of the outline, from the middle of the base up the outside, over the rim and
  // down the inner wall. It ends 0.02 below the soil level, out of sight under the mound.
  const profile: [number, number][] = [
    [0, 0],
    [bottom - 0.01, 0],
    [bottom, 0.01],
    [top - 0.008, height - 0.035],
    [top, height - 0.033],
    [top, height],
    [top - wall, height],
    [top - wall - 0.004, soil - 0.02],
  ];
  place(g, lathe(profile, 36, 0.003), paint(color));
  // The edge has to reach the inner wall. For the ficus the wall is at 0.1856 there and `earth` is
  // 0.186, so the soil runs slightly into the pot and leaves no gap.
  const mound: [number, number][] = [
    [earth, soil - 0.008],
    [0.6 * earth, soil],
    [0, soil + 0.004],
  ];
  place(g, lathe(mound, 18, 0), paint('#33241a', 1));
}

const CROWN = 9;

export function ficus(g: Group) {
  planter(g, '#c9c2b4', 0.2, 0.16, 0.36, 0.35, 0.186);
  // Three young trunks, plaited.
  for (let k = 0; k < 3; k++) {
    const points = Array.from({ length: 9 }, (_, i): [number, number, number] => {
      const a = (k / 3) * TAU + i * 0.95;
      const r = 0.0125;
      return [r * Math.cos(a), 0.34 + 0.1 * i, r * Math.sin(a)];
    });
    place(g, tube(points, 0.0105, 26, 7), wood('#8a6f52', 0.7));
  }
  const old = new Leaves();
  const young = new Leaves();
  const base = new Vector3();
  const out = new Vector3();
  for (let k = 0; k < CROWN; k++) {
    const radius = 0.17 - 0.02 * (k % 3);
    const centre = new Vector3(0.16 * Math.cos(2.4 * k), 0.95 + 0.13 * (k % 4), 0.16 * Math.sin(2.4 * k));
    const fork = Math.min(1.12, centre.y - 0.1);
    place(
      g,
      tube(
        [
          [0, fork - 0.06, 0],
          [0.4 * centre.x, fork, 0.4 * centre.z],
          [centre.x, centre.y, centre.z],
        ],
        0.006,
        4,
        5,
      ),
      wood('#8a6f52', 0.7),
    );
    // A rough solid core of 0.6 of the radius keeps one from looking straight through the ball
    // between its leaves.
    place(
      g,
      new IcosahedronGeometry(0.6 * radius, 0),
      foliage('#3f6f2f'),
      centre.x,
      centre.y,
      centre.z,
      k,
      k,
    );
    const blades = 70;
    for (let i = 0; i < blades; i++) {
      // Evenly over the ball, along a spiral.
      const y = 1 - (2 * i + 1) / blades;
      // Equal steps in y cut a sphere into bands of equal area, and the golden angle of about 2.4
      // rad keeps neighbours from lining up. Adding k turns the pattern from ball to ball.
      const a = 2.39996 * i + k;
      const ring = Math.sqrt(1 - y * y);
      out.set(ring * Math.cos(a), y, ring * Math.sin(a));
      base.copy(centre).addScaledVector(out, (0.5 + 0.3 * hashN(i, k)) * radius);
      // The limit, 0.148 for the largest ball, is what keeps the outline round. A leaf that starts
      // 0.136 out would reach about 0.184 with its tip and is pulled back.
      (hashN(k, i) < 0.3 ? young : old).add(base, out, i + k, centre, 0.87 * radius);
    }
  }
  place(g, old.geometry(), foliage('#3f6f2f'));
  place(g, young.geometry(), foliage('#5b8a3c'));
}

const LENGTH = 0.075;
const WIDTH = 0.04;

/** Small pointed leaves, folded along the midrib, in one geometry. */
class Leaves {
  private readonly positions: number[] = [];
  private readonly index: number[] = [];
  private readonly side = new Vector3();
  private readonly up = new Vector3();
  private readonly tip = new Vector3();
  private readonly point = new Vector3();

  /**
   * A leaf that hangs from `base` over the outside of a ball of leaves, which faces `out` there. It bends where it
   * would reach farther from the ball's centre than `limit`.
   */
  add(base: Vector3, out: Vector3, twist: number, centre: Vector3, limit: number) {
    const { side, up, tip, point } = this;
    side.set(-out.z, 0, out.x);
    // Straight above or below the centre there is no horizontal tangent, and normalizing would
    // leave a zero vector. `twist` picks a direction instead. With 70 blades the smallest value is
    // 0.028, so these balls don't get here.
    if (side.lengthSq() < 1e-3) side.set(Math.cos(twist), 0, Math.sin(twist));
    side.normalize();
    tip.crossVectors(side, out);
    if (tip.y > 0) tip.negate();
    // `out` must have unit length, as it is the axis of the turn. Adding 0.55 of it lifts the tip
    // about 29 degrees off the ball's surface.
    tip
      .applyAxisAngle(out, 0.7 * Math.sin(2.1 * twist))
      .addScaledVector(out, 0.55)
      .normalize();
    side.crossVectors(tip, out).normalize();
    up.crossVectors(side, tip);
    // Taken before the five points are pushed, since the triangles below count from this leaf's
    // first vertex.
    const first = this.positions.length / 3;
    const at = (along: number, across: number, lift: number) => {
      point
        .copy(base)
        .addScaledVector(tip, along * LENGTH)
        .addScaledVector(side, across * WIDTH)
        .addScaledVector(up, lift * WIDTH)
        .sub(centre)
        .clampLength(0, limit)
        .add(centre);
      this.positions.push(point.x, point.y, point.z);
    };
    at(0, 0, 0);
    at(0.42, -0.5, 0.16);
    at(0.42, 0, 0);
    at(0.42, 0.5, 0.16);
    at(1, 0, 0);
    // Both halves are wound to face `up`, away from the ball, which gives normals that point
    // outwards. Vertices are shared within a leaf but not between leaves, so smoothing stays
    // inside each one.
    for (const [a, b, c] of [
      [0, 2, 1],
      [0, 3, 2],
      [1, 2, 4],
      [2, 3, 4],
    ]) {
      this.index.push(first + a, first + b, first + c);
    }
  }

  geometry() {
    const g = new BufferGeometry();
    g.setAttribute('position', new BufferAttribute(new Float32Array(this.positions), 3));
    g.setIndex(this.index);
    g.computeVertexNormals();
    return g;
  }
}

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
    // The direction back to the pot and down, brought into the leaf's own frame by the inverse of
    // its lean. Only x and y are used next, as the leaf can turn only within its plane.
    down.set(-cos, -1.2, -sin).applyQuaternion(turn);
    // The geometry itself is turned, before `place` applies the lean. This needs a new leaf each
    // time, or the turns would add up.
    const leaf = monsteraLeaf().rotateZ(Math.atan2(down.y, down.x));
    place(g, leaf, foliage('#2f6b2a'), cos * out, 0.33 + h, sin * out, lean.x, lean.y, lean.z);
    // Starts just under the soil and ends at the leaf's origin, steep at first and then bending
    // outwards. For k = 1, with h = 0.75, the radii are 0.06, 0.105, 0.21 and 0.3075.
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
      // Mirroring y reverses the winding of a triangle. Reading the vertices backwards reverses it
      // again, so both halves face the same way; it takes unindexed triangles.
      const k = side > 0 ? i : half.count - 1 - i;
      const [x, y] = [half.getX(k), half.getY(k)];
      const droop = (x * x + y * y) / RADIUS;
      // The unmirrored y lifts both sides alike, which makes the fold. At the tip, 0.2 from the
      // stalk, the droop lowers the leaf by 0.024.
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
    // At least one step, so that a narrow finger doesn't divide by zero. The first one spans 0.242
    // rad and gets two.
    const steps = Math.max(1, Math.round((to - from) / 0.16));
    for (let i = 0; i <= steps; i++) {
      const t = i / steps;
      // Fingers are a little round at their ends.
      const end = 1 - 0.07 * (2 * t - 1) ** 4;
      s.lineTo(...at(from + t * (to - from), RADIUS * end));
    }
  };
  let from = NOTCH + 0.24;
  // The rows must ascend without overlapping, because each finger starts where the slit before it
  // ends. The first slit runs in from 0.875 rad to a point at 0.95 and out again at 1.025.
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
    // The ellipse lies along the radius between two slits. Its outer end, 0.084 for the first
    // hole, stays short of the slits' inner points, so it doesn't cut the outline.
    hole.absellipse(x, y, 0.018, 0.0065, 0, TAU, true, angle);
    s.holes.push(hole);
  }
  return new ShapeGeometry(s, 3);
}
