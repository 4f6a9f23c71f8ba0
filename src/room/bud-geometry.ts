// The body of a bud around its core: bracts packed in a spiral as they grow, tips of small leaves between them, and
// hairs. The calyxes that are drawn one by one stand on it and make every bud different.
//
// `aLight` tells the bud material how light a vertex is: dark in the depth, above 1 at the tips. HAIR marks hairs,
// and −1 the bare core, on which the material paints bracts.
import { BufferAttribute, BufferGeometry, Vector3 } from 'three';

export const HAIR = 9;
const BRACTS = 92;
const GOLDEN = Math.PI * (3 - Math.sqrt(5));

/** The core alone, drawn out downwards so that a row of buds grows together instead of standing like beads. */
export function taperedCore(core: BufferGeometry): BufferGeometry {
  const g = core.clone();
  const p = g.getAttribute('position');
  for (let i = 0; i < p.count; i++) {
    const below = Math.max(-p.getY(i), 0);
    const wide = 1 + 0.9 * below * Math.max(0, 1 - below);
    p.setXYZ(i, p.getX(i) * wide, p.getY(i) * (1 + 0.55 * below), p.getZ(i) * wide);
  }
  g.computeVertexNormals();
  return g;
}

export function budBody(core: BufferGeometry): BufferGeometry {
  const parts = new Parts();
  parts.copy(taperedCore(core));
  for (let i = 0; i < BRACTS; i++) {
    // From below the middle to the top; `vary` differs from bract to bract.
    const y = -0.9 + (1.88 * (i + 0.5)) / BRACTS;
    const vary = (i * 0.618034) % 1;
    const level = Math.sqrt(Math.max(0, 1 - y * y));
    out.set(level * Math.cos(GOLDEN * i), y, level * Math.sin(GOLDEN * i));
    // Up along the surface, and outwards at the very top, where there is no up.
    up.set(0, 1, 0).addScaledVector(out, -y).normalize();
    side.crossVectors(up, out);
    const stretch = y < 0 ? 1 - 0.55 * y : 1;
    const wide = y < 0 ? 1 - 0.9 * y * (1 + y) : 1;
    foot.copy(out).multiplyScalar(0.86);
    foot.set(foot.x * wide, foot.y * stretch, foot.z * wide);
    const lean = 0.34 + 0.3 * vary;
    if (i % 7 === 3) parts.blade(0.62 + 0.35 * vary, 0.11, 0.75 + 0.4 * vary);
    else parts.bract(0.56 + 0.2 * vary, 0.19 + 0.04 * vary, lean);
    if (i % 2 === 1) parts.hairs(0.4 + 0.12 * vary, lean, vary);
  }
  return parts.geometry();
}

const foot = new Vector3();
const out = new Vector3();
const up = new Vector3();
const side = new Vector3();
const point = new Vector3();

/** Grows a mesh piece by piece; each piece stands at `foot` in the frame `side`, `up`, `out`. */
class Parts {
  private positions: number[] = [];
  private light: number[] = [];
  private indices: number[] = [];

  copy(g: BufferGeometry) {
    this.positions.push(...g.getAttribute('position').array);
    for (let i = 0; i < g.getAttribute('position').count; i++) this.light.push(-1);
    if (g.index) this.indices.push(...g.index.array);
  }

  /** A bulging scale that ends in a point and leans outwards. */
  bract(length: number, half: number, lean: number) {
    const rows: [along: number, wide: number, bulge: number, light: number][] = [
      [0, 0.7, 0.02, 0.12],
      [0.32, 1, 0.13, 0.6],
      [0.68, 0.56, 0.1, 1.2],
    ];
    const first = this.light.length;
    for (const [along, wide, bulge, light] of rows)
      for (const v of [-1, -0.4, 0.4, 1])
        this.at(
          v * wide * half,
          along * length,
          along * length * lean + bulge * (1 - v * v),
          light * (1 - 0.25 * v * v),
        );
    this.at(0, length, length * lean, 1.5);
    for (let row = 0; row < 2; row++)
      for (let c = 0; c < 3; c++) this.quad(first + 4 * row + c, first + 4 * row + 4 + c);
    for (let c = 0; c < 3; c++) this.indices.push(first + 8 + c, first + 9 + c, first + 12);
  }

  /** The tip of a small leaf, folded along its middle and seen from both sides. */
  blade(length: number, half: number, lean: number) {
    for (const face of [1, -1]) {
      const first = this.light.length;
      for (const [along, wide, light] of [
        [0, 0.8, 0.2],
        [0.45, 1, 0.8],
      ])
        for (const v of [-1, 0, 1])
          this.at(v * wide * half, along * length, along * length * lean + 0.05 * Math.abs(v) * wide, light);
      this.at(0, length, length * (lean - 0.12), 1.2);
      const from = this.indices.length;
      for (let c = 0; c < 2; c++) {
        this.quad(first + c, first + 3 + c);
        this.indices.push(first + 3 + c, first + 4 + c, first + 6);
      }
      if (face < 0) this.turn(from);
    }
  }

  /** Two curled hairs from the tip of a bract. */
  hairs(height: number, lean: number, vary: number) {
    for (const way of [-1, 1]) {
      const reach = way * (0.12 + 0.1 * vary);
      const curl = way * (0.26 - 0.3 * vary);
      for (const face of [1, -1]) {
        const first = this.light.length;
        for (const [x, y, z] of [
          [0, height, height * lean],
          [reach, height + 0.12, height * lean + 0.16],
          [curl, height + 0.26, height * lean + 0.22],
        ]) {
          this.at(x - 0.02, y, z, HAIR);
          this.at(x + 0.02, y, z, HAIR);
        }
        const from = this.indices.length;
        this.quad(first, first + 2);
        this.quad(first + 2, first + 4);
        if (face < 0) this.turn(from);
      }
    }
  }

  geometry() {
    const g = new BufferGeometry();
    g.setAttribute('position', new BufferAttribute(new Float32Array(this.positions), 3));
    g.setAttribute('aLight', new BufferAttribute(new Float32Array(this.light), 1));
    g.setIndex(this.indices);
    g.computeVertexNormals();
    this.soften(g);
    return g;
  }

  /** Turns normals half-way outwards: small things packed together are lit like the whole that they form. */
  private soften(g: BufferGeometry) {
    const n = g.getAttribute('normal');
    const p = g.getAttribute('position');
    for (let i = 0; i < n.count; i++) {
      if (this.light[i] < 0) continue;
      out.fromBufferAttribute(p, i).normalize();
      point
        .fromBufferAttribute(n, i)
        .lerp(out, this.light[i] === HAIR ? 1 : 0.55)
        .normalize();
      n.setXYZ(i, point.x, point.y, point.z);
    }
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
