// Small things by the hundred: one shape, drawn wherever it lies.
import {
  Box3,
  type BufferGeometry,
  Color,
  Euler,
  InstancedMesh,
  type Material,
  Matrix4,
  type MeshStandardMaterialParameters,
  Quaternion,
  Sphere,
  Vector3,
  type Vector3Like,
} from 'three';
import { type Random, TAU } from '../../core/rng';
import { mat } from '../kit';

export interface Batch {
  geometry: BufferGeometry;
  material: Material;
  /** They cast shadows; all receive them. */
  shadow?: boolean;
}

/** Where a thing lies, how it is turned, and its size. */
export interface Pose {
  position: Vector3;
  rotation: Euler;
  scale: Vector3;
}

const looks = new Map<string, Material>();

/** The material of all small things that look so: a change of material costs more than another thing. */
export function lookOf(look: MeshStandardMaterialParameters = {}): Material {
  const key = JSON.stringify(look);
  const known = looks.get(key) ?? mat(look);
  looks.set(key, known);
  return known;
}

const o: Pose = { position: new Vector3(), rotation: new Euler(), scale: new Vector3() };
const turn = new Quaternion();
const at = new Matrix4();
const c = new Color();

/**
 * A mesh with one instance for each record. `place` sets where and how it stands, from a state without turn and scale,
 * and its colour when the batch is coloured.
 */
export function batch<T>(
  { geometry, material, shadow = false }: Batch,
  records: readonly T[],
  place: (o: Pose, record: T) => void,
  color?: (c: Color, record: T) => void,
): InstancedMesh {
  // A graphics card takes no empty list.
  const mesh = new InstancedMesh(geometry, material, Math.max(1, records.length));
  mesh.count = records.length;
  mesh.userData.noCollide = mesh.userData.noStyle = true;
  mesh.castShadow = shadow;
  mesh.receiveShadow = true;
  mesh.matrixAutoUpdate = false;
  // Nobody aims at them, and looking for hits among hundreds takes long.
  mesh.raycast = () => {};
  const middles = new Box3();
  let largest = 0;
  for (const [i, record] of records.entries()) {
    o.position.set(0, 0, 0);
    o.rotation.set(0, 0, 0);
    o.scale.set(1, 1, 1);
    place(o, record);
    mesh.setMatrixAt(i, at.compose(o.position, turn.setFromEuler(o.rotation), o.scale));
    middles.expandByPoint(o.position);
    largest = Math.max(largest, o.scale.x, o.scale.y, o.scale.z);
    if (!color) continue;
    color(c, record);
    mesh.setColorAt(i, c);
  }
  mesh.boundingSphere = around(middles, geometry, largest);
  return mesh;
}

/** A sphere around instances of the shape, up to so many times as large, with their middles in the box. */
function around(middles: Box3, geometry: BufferGeometry, largest: number) {
  if (!geometry.boundingSphere) geometry.computeBoundingSphere();
  const { center, radius } = geometry.boundingSphere ?? new Sphere();
  const sphere = middles.getBoundingSphere(new Sphere());
  sphere.radius += largest * (center.length() + radius);
  return sphere;
}

/** Lays a thing down, `h` above the point, turned any way about the vertical. */
export function lying(r: Random, o: Pose, { x, y, z }: Vector3Like, h: number, s = 1) {
  o.position.set(x, y + h, z);
  o.rotation.y = TAU * r();
  o.scale.setScalar(s);
}

/** Moves each corner of a shape once, however many faces share it. */
export function dented(geometry: BufferGeometry, move: () => Vector3Like): BufferGeometry {
  const { position } = geometry.attributes;
  const moved = new Map<string, Vector3Like>();
  for (let i = 0; i < position.count; i++) {
    const [x, y, z] = [position.getX(i), position.getY(i), position.getZ(i)];
    // Without the zero's sign
    const key = [x, y, z].map((v) => Math.round(v * 1e4) + 0).join();
    const by = moved.get(key) ?? move();
    moved.set(key, by);
    position.setXYZ(i, x * by.x, y * by.y, z * by.z);
  }
  geometry.computeVertexNormals();
  return geometry;
}
