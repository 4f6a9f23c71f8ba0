// The sum of squared distances to many planes, as a symmetric 4 x 4 matrix in ten numbers
// (Garland and Heckbert, Surface Simplification Using Quadric Error Metrics, 1997).
import type { Vec } from '../../kit/numbers';

const SIZE = 10;

export class Quadrics {
  private readonly sums: Float64Array;
  private readonly pair = new Float64Array(SIZE);

  constructor(count: number) {
    this.sums = new Float64Array(count * SIZE);
  }

  addPlane(index: number, [x, y, z]: Vec, through: Vec, weight: number) {
    const offset = -(x * through[0] + y * through[1] + z * through[2]);
    const plane = [x, y, z, offset];
    let at = index * SIZE;
    for (let row = 0; row < 4; row++) {
      for (let column = row; column < 4; column++) this.sums[at++] += weight * plane[row] * plane[column];
    }
  }

  /** The first one takes over the planes of the second. */
  merge(into: number, from: number) {
    for (let i = 0; i < SIZE; i++) this.sums[into * SIZE + i] += this.sums[from * SIZE + i];
  }

  /** Chooses the two whose planes the next questions are about. */
  select(a: number, b: number) {
    for (let i = 0; i < SIZE; i++) this.pair[i] = this.sums[a * SIZE + i] + this.sums[b * SIZE + i];
  }

  error([x, y, z]: Vec) {
    const [xx, xy, xz, x1, yy, yz, y1, zz, z1, one] = this.pair;
    const twice = xy * x * y + xz * x * z + yz * y * z + x1 * x + y1 * y + z1 * z;
    return Math.max(0, xx * x * x + yy * y * y + zz * z * z + one + 2 * twice);
  }

  /** The place with the least error, drawn a little to the middle so that flat areas have an answer too. */
  best(middle: Vec, inPlane: boolean): Vec {
    const [xx, xy, xz, x1, yy, yz, y1, zz, z1] = this.pair;
    const pull = (xx + yy + zz) * 0.004 + 1e-12;
    const a = xx + pull;
    const d = yy + pull;
    const g = zz + pull;
    const p = pull * middle[0] - x1;
    const s = pull * middle[1] - y1;
    const t = pull * middle[2] - z1;
    if (inPlane) {
      const area = d * g - yz * yz;
      return [0, (s * g - yz * t) / area, (d * t - yz * s) / area];
    }
    const A = d * g - yz * yz;
    const B = xz * yz - xy * g;
    const C = xy * yz - xz * d;
    const volume = a * A + xy * B + xz * C;
    return [
      (p * A + s * B + t * C) / volume,
      (p * B + s * (a * g - xz * xz) + t * (xy * xz - a * yz)) / volume,
      (p * C + s * (xy * xz - a * yz) + t * (a * d - xy * xy)) / volume,
    ];
  }
}
