// The body of a bud around its core: bracts packed in a spiral as they grow, tips of small leaves between them, and
// hairs. The calyxes that are drawn one by one stand on it and make every bud different.
//
// `aLight` tells the bud material how light a vertex is: dark in the depth, above 1 at the tips, HAIR on hairs.
import { BufferAttribute, BufferGeometry, Vector3 } from 'three';

const HAIR = 9;
const BRACTS = 92;
/** Of the fine shape, whose bracts are smaller. */
const FINE_BRACTS = 104;
const GOLDEN = Math.PI * (3 - Math.sqrt(5));

/** `fine` is for buds that one could touch; from a metre the plain shape looks the same. */
export function budBody(core: BufferGeometry, fine: boolean): BufferGeometry {
  const parts = new Parts(fine);
  parts.copy(core);
  const count = fine ? FINE_BRACTS : BRACTS;
  for (let i = 0; i < count; i++) {
    const vary = parts.place(i, count);
    // Far down the body is stretched: there it takes larger ones to cover it.
    const size = fine ? 0.78 + 0.5 * Math.max(0, 0.5 - i / count) : 1;
    const lean = 0.34 + 0.3 * vary;
    if (i % 7 === 3) parts.blade(0.62 + 0.35 * vary, 0.09, 0.75 + 0.4 * vary);
    else parts.bract(size * (0.52 + 0.24 * vary), size * (0.2 + 0.05 * vary), lean);
    if (i % (fine ? 3 : 2) === 1) parts.hairs(size * (0.42 + 0.12 * vary), lean, vary);
  }
  return parts.geometry();
}

/** Cut off, a bud is seen from all sides: round, and covered down to its foot. A trimmed one has no leaves left. */
export function budLoose(core: BufferGeometry, trimmed: boolean): BufferGeometry {
  const parts = new Parts(false, true);
  parts.copy(core);
  for (let i = 0; i < BRACTS; i++) {
    const vary = parts.place(i, BRACTS);
    const lean = (trimmed ? 0.15 : 0.3) + 0.3 * vary;
    if (i % 6 === 3 && !trimmed) parts.blade(0.6 + 0.4 * vary, 0.1, 0.7 + 0.4 * vary);
    else parts.bract(0.5 + 0.2 * vary, 0.24 + 0.05 * vary, lean);
    if (i % 2 === 1 && !trimmed) parts.hairs(0.4 + 0.12 * vary, lean, vary);
  }
  return parts.geometry();
}

/** For the other end of the room: every `step`th bract as a single triangle, so much larger that they cover the same. */
export function budFar(core: BufferGeometry, step: number): BufferGeometry {
  const parts = new Parts(false);
  parts.copy(core);
  const grow = Math.sqrt(step);
  for (let i = 0; i < BRACTS; i += step) {
    const vary = parts.place(i, BRACTS);
    if (i % 5 !== 3) parts.flat(grow * (0.56 + 0.2 * vary), grow * (0.23 + 0.05 * vary), 0.34 + 0.3 * vary);
  }
  return parts.geometry();
}

/** Draws the lower half out downwards, so that a row of buds grows together instead of standing like beads. */
function taper(p: Vector3) {
  const below = Math.max(-p.y, 0);
  const wide = 1 + 1.3 * below * Math.max(0, 1 - below);
  return p.set(p.x * wide, p.y * (1 + 0.7 * below), p.z * wide);
}

/** Of the core within the bracts. */
const INSIDE = new Vector3(0.88, 0.95, 0.88);
const foot = new Vector3();
const out = new Vector3();
const up = new Vector3();
const side = new Vector3();
const point = new Vector3();

/** Across, in shares of half the width; along and the bulge, in shares of the length; light. */
type Row = [wide: number, along: number, bulge: number, light: number];
const BRACT: Row[] = [
  [0.8, 0, 0.04, 0.42],
  [1.05, 0.52, 0.19, 1],
];
const PLAIN_BRACT: Row[] = [[1.3, 0.22, 0.17, 0.72]];
const BLADE: Row[] = [[1, 0.3, -0.05, 0.7]];

/** Grows a mesh piece by piece; each piece stands at `foot` in the frame `side`, `up`, `out`. */
class Parts {
  private positions: number[] = [];
  private light: number[] = [];
  private indices: number[] = [];
  /** Light of the present bract. */
  private shade = 1;

  constructor(
    private readonly fine: boolean,
    private readonly loose = false,
  ) {}

  /** Goes to the place of a bract; gives a number from 0 to 1 that differs from bract to bract. */
  place(i: number, count: number) {
    // Out of line, or the body looks like a cone of a pine.
    const astray = Math.sin(12.9 * i);
    // From below the middle to the top.
    const lowest = this.loose ? -0.985 : -0.9;
    const shift = 8 * astray * (i / count) * (1 - i / count);
    const y = lowest + ((0.98 - lowest) * (i + 0.5 + shift)) / count;
    const level = Math.sqrt(1 - y * y);
    const around = GOLDEN * i + 0.22 * astray;
    out.set(level * Math.cos(around), y, level * Math.sin(around));
    this.shape(foot.copy(out)).multiplyScalar(0.9);
    // Below the middle the body's flank is steeper than a ball's.
    if (y < 0 && !this.loose) out.setY(0.25 * y).normalize();
    up.set(0, 1, 0).addScaledVector(out, -out.y).normalize();
    side.crossVectors(up, out);
    // Each leans a little to one side.
    up.addScaledVector(side, 0.45 * Math.sin(7.3 * i)).normalize();
    side.crossVectors(up, out);
    this.shade = 0.72 + 0.5 * ((i * 0.41421) % 1);
    return (i * 0.618034) % 1;
  }

  private shape(p: Vector3) {
    return this.loose ? p : taper(p);
  }

  copy(core: BufferGeometry) {
    const p = core.getAttribute('position');
    for (let i = 0; i < p.count; i++) {
      // A little smaller, so that its lumps do not hide the bracts.
      this.shape(point.fromBufferAttribute(p, i)).multiply(INSIDE);
      this.positions.push(point.x, point.y, point.z);
      this.light.push(this.fine ? 0.34 : 0.6);
    }
    if (core.index) this.indices.push(...core.index.array);
  }

  /** A bulging scale that ends in a point and leans outwards. */
  bract(length: number, half: number, lean: number) {
    this.scale(this.fine ? BRACT : PLAIN_BRACT, length, half, lean);
  }

  /** The tip of a small leaf, folded along its middle and seen from both sides. */
  blade(length: number, half: number, lean: number) {
    this.scale(BLADE, length, half, lean);
    if (!this.fine) return;
    const from = this.indices.length;
    this.scale(BLADE, length, half, lean);
    this.turn(from);
  }

  /** Two curled hairs from the tip of a bract, or a straight one for both. */
  hairs(height: number, lean: number, vary: number) {
    const { fine } = this;
    const half = fine ? 0.026 : 0.03;
    for (const way of fine ? [-1, 1] : [vary < 0.5 ? -1 : 1]) {
      const bend = way * (0.12 + 0.1 * vary);
      const first = this.light.length;
      this.at(-half, height, height * lean, HAIR);
      this.at(half, height, height * lean, HAIR);
      if (fine) {
        this.at(bend - half, height + 0.12, height * lean + 0.16, HAIR);
        this.at(bend + half, height + 0.12, height * lean + 0.16, HAIR);
        this.quad(first, first + 2);
      }
      this.at(way * (0.26 - 0.3 * vary), height + 0.26, height * lean + 0.22, HAIR);
      const end = this.light.length - 1;
      this.indices.push(end - 2, end - 1, end);
    }
  }

  geometry() {
    const g = new BufferGeometry();
    g.setAttribute('position', new BufferAttribute(new Float32Array(this.positions), 3));
    g.setAttribute('aLight', new BufferAttribute(new Float32Array(this.light), 1));
    g.setIndex(this.indices);
    g.computeVertexNormals();
    // Half-way outwards: small things packed together are lit like the whole that they form.
    const n = g.getAttribute('normal');
    const p = g.getAttribute('position');
    for (let i = 0; i < n.count; i++) {
      out.fromBufferAttribute(p, i).normalize();
      point
        .fromBufferAttribute(n, i)
        .lerp(out, this.light[i] === HAIR ? 1 : 0.55)
        .normalize();
      n.setXYZ(i, point.x, point.y, point.z);
    }
    return g;
  }

  /** Rows of three vertices, and a point. A negative bulge folds the middle in. */
  private scale(rows: Row[], length: number, half: number, lean: number) {
    const first = this.light.length;
    for (const [wide, along, bulge, light] of rows)
      for (const v of [-1, 0, 1])
        this.at(
          v * wide * half,
          along * length,
          along * length * lean + bulge * (1 - v * v),
          light * this.shade * (1 - 0.25 * v * v),
        );
    this.at(0, length, length * lean, 1.5 * this.shade);
    const tip = this.light.length - 1;
    const last = tip - 3;
    for (let a = first; a < last; a += 3) {
      this.quad(a, a + 3);
      this.quad(a + 1, a + 4);
    }
    this.indices.push(last, last + 1, tip, last + 1, last + 2, tip);
    if (!this.fine || rows.length > 1) return;
    // A single row is closed downwards by a foot.
    this.at(0, -0.1 * length, 0, 0.3);
    this.indices.push(last + 1, last, tip + 1, last + 2, last + 1, tip + 1);
  }

  /** One triangle. */
  flat(length: number, half: number, lean: number) {
    const first = this.light.length;
    this.at(-half, 0.1 * length, 0.08, 0.5 * this.shade);
    this.at(half, 0.1 * length, 0.08, 0.5 * this.shade);
    this.at(0, length, length * lean + 0.1, 1.5 * this.shade);
    this.indices.push(first, first + 1, first + 2);
  }

  private at(x: number, y: number, z: number, light: number) {
    point.copy(foot).addScaledVector(side, x).addScaledVector(up, y).addScaledVector(out, z);
    this.positions.push(point.x, point.y, point.z);
    this.light.push(light);
  }

  /** Between the vertices a, a + 1 and the two above them. */
  private quad(a: number, above: number) {
    this.indices.push(a, a + 1, above, a + 1, above + 1, above);
  }

  /** Makes the triangles from `from` on face the other way. */
  private turn(from: number) {
    for (let i = from; i < this.indices.length; i += 3) {
      const a = this.indices[i];
      this.indices[i] = this.indices[i + 1];
      this.indices[i + 1] = a;
    }
  }
}
