/*
 * Builds a potted ficus from a planter, three wound trunks and nine balls of leaves, and puts the
 * parts into the given group. Each ball gets a branch and a solid core, then 70 leaves along a
 * spiral, and each leaf goes to one of two collectors, one per shade of green. The collectors
 * gather vertices and triangles as the loop runs, so their geometry is asked for after the last
 * ball. That way 630 leaves end up in two meshes. The vectors `base` and `out` are overwritten for
 * the next leaf, which works because a collector stores numbers and keeps no reference to them.
 */
import { BufferAttribute, BufferGeometry, type Group, IcosahedronGeometry, Vector3 } from 'three';
import { hashN, TAU } from '../../core/rng';
import { place } from '../models/kit';
import { tube } from '../models/shapes';
import { foliage, planter } from './planter';
import { wood } from './workshop';

const CROWN = 9;

export function ficus(g: Group) {
  planter(g, '#c9c2b4', 0.2, 0.16, 0.36, 0.35, 0.186);
  // Three young trunks, plaited.
  for (let k = 0; k < 3; k++) {
    const points = Array.from({ length: 9 }, (_, i): [number, number, number] => {
      // The trunks start a third of a turn apart and wind on by 0.95 rad per point. At one height
      // two centres are 0.0125 * √3 = 0.0217 apart, just over twice the tube radius of 0.0105, so
      // the trunks lie close without running into each other.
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
    // The branch bends off 0.1 below its ball, but no higher than 1.12, because the trunks end at
    // 1.14. A ball at 1.34 would ask for 1.24 and gets 1.12.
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
      const a = 2.39996 * i + k;
      const ring = Math.sqrt(1 - y * y);
      out.set(ring * Math.cos(a), y, ring * Math.sin(a));
      base.copy(centre).addScaledVector(out, (0.5 + 0.3 * hashN(i, k)) * radius);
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
    if (side.lengthSq() < 1e-3) side.set(Math.cos(twist), 0, Math.sin(twist));
    side.normalize();
    tip.crossVectors(side, out);
    if (tip.y > 0) tip.negate();
    tip
      .applyAxisAngle(out, 0.7 * Math.sin(2.1 * twist))
      .addScaledVector(out, 0.55)
      .normalize();
    // The turn and the outward lean have moved `tip`, so `side` is rebuilt square to it. `up` then
    // has unit length without normalizing and points away from the ball.
    side.crossVectors(tip, out).normalize();
    up.crossVectors(side, tip);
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
