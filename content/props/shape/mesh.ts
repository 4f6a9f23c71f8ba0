import {
  add,
  cross,
  length,
  multiply,
  radians,
  scale,
  subtract,
  unit,
  type Vec2,
  type Vec3,
} from '../../kit/vector';

export interface Corner {
  at: Vec3;
  normal: Vec3;
  /** Multiplies the material's colour. */
  tint: Vec3;
  uv: Vec2;
}

/** A flat or nearly flat polygon, counter-clockwise seen from outside. */
export interface Face {
  material: string;
  corners: Corner[];
}

export type Mesh = Face[];

const WHITE: Vec3 = [1, 1, 1];

/** Twice the face's area, along its normal. */
export function areaVector(points: readonly Vec3[]): Vec3 {
  let sum: Vec3 = [0, 0, 0];
  for (let i = 1; i + 1 < points.length; i++) {
    sum = add(sum, cross(subtract(points[i], points[0]), subtract(points[i + 1], points[0])));
  }
  return sum;
}

export const facing = (face: Face) => unit(areaVector(face.corners.map((corner) => corner.at)));

export function polygon(material: string, points: readonly Vec3[], uvs?: readonly Vec2[]): Face {
  const normal = unit(areaVector(points));
  return { material, corners: points.map((at, i) => ({ at, normal, tint: WHITE, uv: uvs?.[i] ?? [0, 0] })) };
}

/** Faces between the neighbouring rows of a grid of points; corners that coincide are dropped. */
export function grid(material: string, rows: readonly (readonly Vec3[])[], closed = false): Mesh {
  const faces: Mesh = [];
  for (let r = 0; r + 1 < rows.length; r++) {
    const width = rows[r].length;
    for (let c = 0; c < (closed ? width : width - 1); c++) {
      const d = (c + 1) % width;
      const points = distinct([rows[r][c], rows[r][d], rows[r + 1][d], rows[r + 1][c]]);
      if (points.length > 2) faces.push(polygon(material, points));
    }
  }
  return faces;
}

const distinct = (points: Vec3[]) =>
  points.filter((p, i) => length(subtract(p, points[(i + 1) % points.length])) > 1e-6);

type Change = (corner: Corner) => Partial<Corner>;

const reshape = (mesh: Mesh, change: Change): Mesh =>
  mesh.map((face) => ({
    ...face,
    corners: face.corners.map((corner) => ({ ...corner, ...change(corner) })),
  }));

export const move = (mesh: Mesh, x: number, y: number, z: number) =>
  reshape(mesh, ({ at }) => ({ at: add(at, [x, y, z]) }));

export const resize = (mesh: Mesh, x: number, y = x, z = x) =>
  reshape(mesh, ({ at, normal }) => ({
    at: multiply(at, [x, y, z]),
    normal: unit(multiply(normal, [1 / x, 1 / y, 1 / z])),
  }));

export type Axis = 'x' | 'y' | 'z';

export function rotate(p: Vec3, axis: Axis, degrees: number): Vec3 {
  const c = Math.cos(radians(degrees));
  const s = Math.sin(radians(degrees));
  const [x, y, z] = p;
  if (axis === 'x') return [x, y * c - z * s, y * s + z * c];
  if (axis === 'y') return [x * c + z * s, y, z * c - x * s];
  return [x * c - y * s, x * s + y * c, z];
}

export const turn = (mesh: Mesh, axis: Axis, degrees: number) =>
  reshape(mesh, ({ at, normal }) => ({
    at: rotate(at, axis, degrees),
    normal: rotate(normal, axis, degrees),
  }));

/** The mesh as seen in a mirror that stands on x = 0. */
export const mirrored = (mesh: Mesh): Mesh =>
  reshape(mesh, ({ at, normal }) => ({
    at: [-at[0], at[1], at[2]],
    normal: [-normal[0], normal[1], normal[2]],
  })).map((face) => ({ ...face, corners: face.corners.toReversed() }));

export const bothSides = (mesh: Mesh): Mesh => [...mesh, ...mirrored(mesh)];

export const around = (mesh: Mesh, count: number, axis: Axis = 'y'): Mesh =>
  Array.from({ length: count }, (_, i) => turn(mesh, axis, (360 / count) * i)).flat();

export const insideOut = (mesh: Mesh): Mesh =>
  reshape(mesh, ({ normal }) => ({ normal: scale(normal, -1) })).map((face) => ({
    ...face,
    corners: face.corners.toReversed(),
  }));

export const painted = (mesh: Mesh, material: string): Mesh => mesh.map((face) => ({ ...face, material }));

export const tinted = (mesh: Mesh, tint: (corner: Corner) => Vec3) =>
  reshape(mesh, (corner) => ({ tint: multiply(corner.tint, tint(corner)) }));
