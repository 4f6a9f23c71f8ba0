// Volumes as signed distance fields: functions of a place, in metres, that are negative inside.
// Distances are near enough to true ones for blending and meshing, not exact.
import { unit, type Vec } from '../../kit/numbers';

export type Field = (x: number, y: number, z: number) => number;

/** Of two distances: what lies in either volume, with a fillet of about this width between them. */
export function union(a: number, b: number, soft: number) {
  const near = soft - Math.abs(a - b);
  const least = Math.min(a, b);
  return near <= 0 ? least : least - (near * near) / (4 * soft);
}
/** What lies in both volumes, with the edge rounded. */
export const common = (a: number, b: number, soft: number) => -union(-a, -b, soft);

export const ball =
  ([cx, cy, cz]: Vec, radius: number): Field =>
  (x, y, z) =>
    Math.hypot(x - cx, y - cy, z - cz) - radius;

/** Turned by angles in degrees about x, then y, then z. */
export function ellipsoid(centre: Vec, [rx, ry, rz]: Vec, turn?: Vec): Field {
  return placed(centre, turn, (x, y, z) => {
    const ax = x / rx;
    const ay = y / ry;
    const az = z / rz;
    const size = Math.sqrt(ax * ax + ay * ay + az * az);
    if (size < 1e-6) return -Math.min(rx, ry, rz);
    return (size * (size - 1)) / Math.hypot(ax / rx, ay / ry, az / rz);
  });
}

export function roundBox(centre: Vec, [hx, hy, hz]: Vec, radius: number, turn?: Vec): Field {
  return placed(centre, turn, (x, y, z) => {
    const qx = Math.abs(x) - hx + radius;
    const qy = Math.abs(y) - hy + radius;
    const qz = Math.abs(z) - hz + radius;
    const outside = Math.hypot(Math.max(qx, 0), Math.max(qy, 0), Math.max(qz, 0));
    return outside + Math.min(Math.max(qx, qy, qz), 0) - radius;
  });
}

/** Moves a field that is written around the origin to its place. */
function placed([cx, cy, cz]: Vec, turn: Vec | undefined, field: Field): Field {
  if (!turn) return (x, y, z) => field(x - cx, y - cy, z - cz);
  const [a, b, c, d, e, f, g, h, i] = rotation(turn);
  return (X, Y, Z) => {
    const x = X - cx;
    const y = Y - cy;
    const z = Z - cz;
    return field(a * x + d * y + g * z, b * x + e * y + h * z, c * x + f * y + i * z);
  };
}

function rotation(turn: Vec) {
  const [x, y, z] = turn.map((degrees) => (degrees * Math.PI) / 180);
  const [sx, sy, sz] = [Math.sin(x), Math.sin(y), Math.sin(z)];
  const [cx, cy, cz] = [Math.cos(x), Math.cos(y), Math.cos(z)];
  return [
    cz * cy,
    cz * sy * sx - sz * cx,
    cz * sy * cx + sz * sx,
    sz * cy,
    sz * sy * sx + cz * cx,
    sz * sy * cx - cz * sx,
    -sy,
    cy * sx,
    cy * cx,
  ];
}

/** A rod with round ends whose radius runs from `ra` to `rb`. */
export function rod(a: Vec, b: Vec, ra: number, rb = ra): Field {
  const [ax, ay, az] = a;
  const bx = b[0] - ax;
  const by = b[1] - ay;
  const bz = b[2] - az;
  const long = bx * bx + by * by + bz * bz;
  const thinning = ra - rb;
  const flank = long - thinning * thinning;
  if (flank <= 0) return ra > rb ? ball(a, ra) : ball(b, rb);
  return (x, y, z) => {
    const px = x - ax;
    const py = y - ay;
    const pz = z - az;
    const along = px * bx + py * by + pz * bz;
    const past = along - long;
    const away2 =
      (px * long - bx * along) ** 2 + (py * long - by * along) ** 2 + (pz * long - bz * along) ** 2;
    const slant = Math.sign(thinning) * thinning * thinning * away2;
    if (Math.sign(past) * flank * past * past * long > slant)
      return Math.sqrt(away2 + past * past * long) / long - rb;
    if (Math.sign(along) * flank * along * along * long < slant) {
      return Math.sqrt(away2 + along * along * long) / long - ra;
    }
    return (Math.sqrt((away2 * flank) / long) + along * thinning) / long - ra;
  };
}

/** Rods through points that each have a radius. */
export function tube(
  points: readonly (readonly [x: number, y: number, z: number, radius: number])[],
  soft = 0,
): Field {
  const rods = points
    .slice(1)
    .map(([x, y, z, radius], i) =>
      rod([points[i][0], points[i][1], points[i][2]], [x, y, z], points[i][3], radius),
    );
  return (x, y, z) => {
    let distance = rods[0](x, y, z);
    for (let i = 1; i < rods.length; i++) distance = union(distance, rods[i](x, y, z), soft);
    return distance;
  };
}

/** The direction in which a field grows, over steps of this size. */
export function gradient(field: Field, x: number, y: number, z: number, step: number): Vec {
  return unit([
    field(x + step, y, z) - field(x - step, y, z),
    field(x, y + step, z) - field(x, y - step, z),
    field(x, y, z + step) - field(x, y, z - step),
  ]);
}

/** How far ahead a surface lies at x, y, looking back from a place in front of it. */
export function frontOf(field: Field, x: number, y: number, from: number): number {
  let z = from;
  for (let distance = field(x, y, z); distance > 0.0004 && z > -0.2; distance = field(x, y, z)) {
    z -= Math.max(0.0004, distance * 0.7);
  }
  return z;
}

/** Several garments ask one field about the same place in turn: it remembers its last answers. */
export function remembered(field: Field): Field {
  const size = 8;
  const xs = new Float64Array(size).fill(Number.NaN);
  const ys = new Float64Array(size);
  const zs = new Float64Array(size);
  const answers = new Float64Array(size);
  let next = 0;
  return (x, y, z) => {
    for (let i = 0; i < size; i++) if (xs[i] === x && ys[i] === y && zs[i] === z) return answers[i];
    const answer = field(x, y, z);
    next = (next + 1) % size;
    xs[next] = x;
    ys[next] = y;
    zs[next] = z;
    answers[next] = answer;
    return answer;
  };
}
