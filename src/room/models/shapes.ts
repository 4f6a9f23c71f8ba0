// Shapes that models are made of. Edges get a small bevel: it catches the light, and nothing made by machine or hand
// is without.
import {
  BoxGeometry,
  CatmullRomCurve3,
  CylinderGeometry,
  LatheGeometry,
  QuadraticBezierCurve,
  TorusGeometry,
  TubeGeometry,
  Vector2,
  Vector3,
} from 'three';

type Pair = [radius: number, height: number];
type Triple = [x: number, y: number, z: number];

const SHARP = (50 * Math.PI) / 180;
const STRAIGHT = (6 * Math.PI) / 180;

/**
 * A surface of revolution about the vertical axis; the outside is on the right of the way from the first pair to
 * the last. Sharp corners of the profile get a bevel of this size in metres, slight ones become a curve.
 */
export function lathe(points: Pair[], segments = 28, bevel = 0.0012) {
  const profile = points.map(([r, y]) => new Vector2(Math.max(r, 0.0001), y));
  return new LatheGeometry(rounded(profile, bevel), segments);
}

function rounded(points: Vector2[], bevel: number) {
  const out = [points[0]];
  const before = new Vector2();
  const after = new Vector2();
  for (let i = 1; i < points.length - 1; i++) {
    const corner = points[i];
    before.subVectors(corner, points[i - 1]);
    after.subVectors(points[i + 1], corner);
    const shorter = Math.min(before.length(), after.length());
    const turn = before.angleTo(after);
    if (turn < STRAIGHT || shorter === 0 || bevel === 0) {
      out.push(corner);
      continue;
    }
    const sharp = turn > SHARP;
    const cut = sharp ? Math.min(bevel, 0.4 * shorter) : 0.48 * shorter;
    const a = corner.clone().addScaledVector(before, -cut / before.length());
    const b = corner.clone().addScaledVector(after, cut / after.length());
    const curve = new QuadraticBezierCurve(a, corner, b);
    out.push(...curve.getPoints(sharp ? 2 : 3));
  }
  out.push(points[points.length - 1]);
  return out;
}

/** A cylinder centred on its origin, with edges as sharp as they come. */
export function cyl(top: number, bottom: number, height: number, segments = 24, open = false) {
  return new CylinderGeometry(top, bottom, height, segments, 1, open);
}

/** A closed cylinder centred on its origin, with bevelled rims. */
export function drum(top: number, bottom: number, height: number, bevel = 0.001, segments = 24) {
  const h = height / 2;
  return lathe(
    [
      [0, -h],
      [bottom, -h],
      [top, h],
      [0, h],
    ],
    segments,
    bevel,
  );
}

/** A label around a cylinder, `half` radians to either side of its front. Open, centred on its origin. */
export function band(radius: number, height: number, half = Math.PI, segments = 32, bottomRadius = radius) {
  return new CylinderGeometry(radius, bottomRadius, height, segments, 1, true, -half, 2 * half);
}

/** A ring lying flat. */
export function ring(radius: number, thickness: number, segments = 32, sides = 8, arc = Math.PI * 2) {
  return new TorusGeometry(radius, thickness, sides, segments, arc).rotateX(Math.PI / 2);
}

/** A round wire, hose or handle along a smooth curve through the points. */
export function tube(points: Triple[], radius: number, segments = 24, sides = 8) {
  const curve = new CatmullRomCurve3(points.map((p) => new Vector3(...p)));
  return new TubeGeometry(curve, segments, radius, sides);
}

// For each side of a box, in the order of its materials: the axis it faces, then the axes along which the print's
// u and v grow, each as index and sign.
const SIDES = [
  [0, 1, 2, -1, 1, 1],
  [0, -1, 2, 1, 1, 1],
  [1, 1, 0, 1, 2, -1],
  [1, -1, 0, 1, 2, 1],
  [2, 1, 0, 1, 1, 1],
  [2, -1, 0, -1, 1, 1],
];

/**
 * A box with rounded edges, centred on its origin. Every axis is cut into 2 × segments pieces, of which all but the
 * two in the middle lie in the roundings, where they are needed. A print on a side spans the side's full size.
 */
export function roundBox(width: number, height: number, depth: number, radius: number, segments = 4) {
  const n = 2 * Math.max(2, segments);
  const size = [width, height, depth];
  const r = Math.min(radius, width / 2, height / 2, depth / 2) * 0.999;
  const geometry = new BoxGeometry(width, height, depth, n, n, n);
  const { position, normal, uv } = geometry.attributes;
  const perSide = (n + 1) * (n + 1);
  const inner = [0, 0, 0];
  const away = new Vector3();
  for (let i = 0; i < position.count; i++) {
    const [facing, side, u, uSign, v, vSign] = SIDES[Math.floor(i / perSide)];
    const slopeU = slope(Math.round(uv.getX(i) * n), n) * uSign;
    const slopeV = slope(Math.round(uv.getY(i) * n), n) * vSign;
    inner[facing] = side * (size[facing] / 2 - r);
    inner[u] = Math.sign(slopeU) * (size[u] / 2 - r);
    inner[v] = Math.sign(slopeV) * (size[v] / 2 - r);
    away.setComponent(facing, side);
    away.setComponent(u, flat(slopeU));
    away.setComponent(v, flat(slopeV));
    away.normalize();
    normal.setXYZ(i, away.x, away.y, away.z);
    const at = [inner[0] + r * away.x, inner[1] + r * away.y, inner[2] + r * away.z];
    position.setXYZ(i, at[0], at[1], at[2]);
    uv.setXY(i, 0.5 + (uSign * at[u]) / size[u], 0.5 + (vSign * at[v]) / size[v]);
  }
  return geometry;
}

// Where the rounding ends and the flat begins the surface does not lean, but it is still known on which half it is.
const LEVEL = 1e-9;
const flat = (slopeHere: number) => (Math.abs(slopeHere) <= LEVEL ? 0 : slopeHere);

/** How far the surface leans outwards at line k of n: 1 on the edge of a side, 0 in its middle. */
function slope(k: number, n: number) {
  const half = n / 2;
  if (k === half) return 0;
  const fromEdge = Math.min(k, n - k) / (half - 1);
  return Math.sign(k - half) * Math.max(LEVEL, Math.tan((Math.PI / 4) * (1 - fromEdge)));
}

/**
 * A filled bag, centred on its origin: full in the middle, flat at the seams. The seam values say how far the
 * flattening reaches in; with 0 an end stays almost square. A list of six materials prints its sides like a box's.
 */
export function pillowGeo(width: number, height: number, depth: number, seamTop = 0.08, seamBottom = 0.04) {
  const geometry = new BoxGeometry(width, height, depth, 12, 16, 3);
  const { position } = geometry.attributes;
  for (let i = 0; i < position.count; i++) {
    const across = Math.abs(position.getX(i)) / (width / 2);
    const v = position.getY(i) / (height / 2);
    const seam = v > 0 ? seamTop : seamBottom;
    const full = Math.max(0, 1 - Math.abs(v) ** (1 / Math.max(0.02, 3 * seam)));
    const thick = Math.sqrt(Math.max(0, 1 - across ** 3)) * full ** 0.35;
    position.setX(i, position.getX(i) * (1 - 0.04 * (1 - full)));
    position.setZ(i, position.getZ(i) * Math.max(0.04, thick));
  }
  geometry.computeVertexNormals();
  return geometry;
}
