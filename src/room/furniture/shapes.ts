// Shapes that furniture is made of, beside those of the goods. All are centred on their origin, have exactly the size
// that is asked for, and carry texture coordinates in metres, so that grain and weave have one scale everywhere.
import { BufferAttribute, BufferGeometry, ExtrudeGeometry, Shape, Vector3 } from 'three';

type Triple = [number, number, number];
type Axis = 0 | 1 | 2;

const SIGNS = [-1, 1];

/** A box with chamfered edges. The grain runs along its longest side unless told otherwise. */
export function board(width: number, height: number, depth: number, bevel = 0.003, along?: Axis) {
  const half: Triple = [width / 2, height / 2, depth / 2];
  const b = Math.min(bevel, 0.45 * width, 0.45 * height, 0.45 * depth);
  const grain = along ?? (half.indexOf(Math.max(...half)) as Axis);
  const corner = (signs: Triple, face: number) =>
    signs.map((s, i) => s * (half[i] - (i === face ? 0 : b))) as Triple;
  const faces = new Facets(grain);
  for (const a of [0, 1, 2] as Axis[]) {
    const [p, q] = others(a);
    const at = (s: number, sp: number, sq: number, face: number) => {
      const signs: Triple = [0, 0, 0];
      signs[a] = s;
      signs[p] = sp;
      signs[q] = sq;
      return corner(signs, face);
    };
    for (const s of SIGNS) {
      faces.add([at(s, -1, -1, a), at(s, 1, -1, a), at(s, 1, 1, a), at(s, -1, 1, a)], a);
    }
    // The four edges that run along a.
    for (const sp of SIGNS) {
      for (const sq of SIGNS) {
        faces.add([at(-1, sp, sq, p), at(-1, sp, sq, q), at(1, sp, sq, q), at(1, sp, sq, p)], p);
        if (a === 0)
          for (const s of SIGNS)
            faces.add(
              [0, 1, 2].map((f) => at(s, sp, sq, f)),
              p,
            );
      }
    }
  }
  return faces.geometry();
}

/** A square post that is thinner at the floor. */
export function leg(top: number, bottom: number, height: number, bevel = 0.003) {
  return taper(board(top, height, top, bevel), height, bottom / top);
}

/** Draws everything towards the vertical axis, down to the share `foot` at the lower end. */
function taper<T extends BufferGeometry>(geometry: T, height: number, foot: number): T {
  const { position } = geometry.attributes;
  for (let i = 0; i < position.count; i++) {
    const k = 1 + (foot - 1) * (0.5 - position.getY(i) / height);
    position.setX(i, position.getX(i) * k);
    position.setZ(i, position.getZ(i) * k);
  }
  geometry.computeVertexNormals();
  return geometry;
}

/** A flat outline (x to the right, y up) with thickness, its rims bevelled inwards. */
export function cutOut(outline: Shape, thickness: number, bevel = 0.003, curveSegments = 8) {
  const b = Math.min(bevel, 0.45 * thickness);
  const g = new ExtrudeGeometry(outline, {
    depth: thickness - 2 * b,
    bevelEnabled: b > 0,
    bevelThickness: b,
    bevelSize: b,
    bevelOffset: -b,
    bevelSegments: 1,
    curveSegments,
  });
  return g.translate(0, 0, b - thickness / 2);
}

/** A rectangle with round corners, centred. */
export function roundedRectangle(width: number, height: number, radius: number) {
  const x = width / 2;
  const y = height / 2;
  const r = Math.min(radius, x, y);
  const s = new Shape();
  s.moveTo(r - x, -y);
  s.lineTo(x - r, -y);
  s.absarc(x - r, r - y, r, -Math.PI / 2, 0);
  s.lineTo(x, y - r);
  s.absarc(x - r, y - r, r, 0, Math.PI / 2);
  s.lineTo(r - x, y);
  s.absarc(r - x, y - r, r, Math.PI / 2, Math.PI);
  s.lineTo(-x, r - y);
  s.absarc(r - x, r - y, r, Math.PI, 1.5 * Math.PI);
  return s;
}

/** A lying plate with round corners. */
export function plate(width: number, height: number, depth: number, radius: number, bevel = 0.003) {
  const g = cutOut(roundedRectangle(width, depth, radius), height, bevel).rotateX(-Math.PI / 2);
  return sawn(g, width >= depth ? 0 : 2);
}

/** Gives any solid the texture coordinates of a piece cut out of a block whose grain runs along an axis. */
export function sawn(geometry: BufferGeometry, along: Axis = 0) {
  const g = geometry.index ? geometry.toNonIndexed() : geometry;
  const { position, uv } = g.attributes;
  const corners = [new Vector3(), new Vector3(), new Vector3()];
  const normal = new Vector3();
  const side = new Vector3();
  for (let i = 0; i < position.count; i += 3) {
    corners.forEach((c, k) => {
      c.fromBufferAttribute(position, i + k);
    });
    normal.subVectors(corners[1], corners[0]).cross(side.subVectors(corners[2], corners[0]));
    const facing = facingAxis(normal);
    corners.forEach((c, k) => {
      const [u, v] = inBlock([c.x, c.y, c.z], facing, along);
      uv.setXY(i + k, u, v);
    });
  }
  return g;
}

function facingAxis({ x, y, z }: Vector3): Axis {
  const [ax, ay, az] = [Math.abs(x), Math.abs(y), Math.abs(z)];
  if (ay >= ax && ay >= az) return 1;
  return ax > az ? 0 : 2;
}

const others = (a: Axis) => [((a + 1) % 3) as Axis, ((a + 2) % 3) as Axis];

/** Where a point of a side lies in the texture: u along the grain, v across; cut ends show the fibres. */
function inBlock(p: Triple, facing: Axis, along: Axis): [number, number] {
  const [a, b] = others(facing);
  if (facing === along) return [0.1 * p[a], p[b]];
  return a === along ? [p[a], p[b] + 0.17 * facing] : [p[b], p[a] + 0.17 * facing];
}

/** Collects flat polygons of a convex body around the origin, and turns them to face outwards. */
class Facets {
  private readonly positions: number[] = [];
  private readonly normals: number[] = [];
  private readonly uvs: number[] = [];
  private readonly index: number[] = [];

  constructor(private readonly along: Axis) {}

  add(corners: Triple[], facing: Axis) {
    const [a, b, c] = corners.map((p) => new Vector3(...p));
    const normal = b.clone().sub(a).cross(c.clone().sub(a)).normalize();
    const outwards = normal.dot(a) > 0;
    if (!outwards) normal.negate();
    const first = this.positions.length / 3;
    for (const p of corners) {
      this.positions.push(...p);
      this.normals.push(normal.x, normal.y, normal.z);
      this.uvs.push(...inBlock(p, facing, this.along));
    }
    for (let i = 1; i < corners.length - 1; i++) {
      this.index.push(first, first + (outwards ? i : i + 1), first + (outwards ? i + 1 : i));
    }
  }

  geometry() {
    const g = new BufferGeometry();
    g.setAttribute('position', new BufferAttribute(new Float32Array(this.positions), 3));
    g.setAttribute('normal', new BufferAttribute(new Float32Array(this.normals), 3));
    g.setAttribute('uv', new BufferAttribute(new Float32Array(this.uvs), 2));
    g.setIndex(this.index);
    return g;
  }
}
