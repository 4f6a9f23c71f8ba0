// Small things by the hundred: one shape, drawn wherever it lies.
import { type BufferGeometry, Color, InstancedMesh, type Material, Object3D, type Vector3Like } from 'three';
import { type Random, TAU } from '../core/rng';

export interface Batch {
  geometry: BufferGeometry;
  material: Material;
  /** They cast shadows; all receive them. */
  shadow?: boolean;
}

/**
 * A mesh with one instance for each record. `place` sets where and how it stands, from a state without turn and scale,
 * and its colour when the batch is coloured.
 */
export function batch<T>(
  { geometry, material, shadow = false }: Batch,
  records: readonly T[],
  place: (o: Object3D, record: T) => void,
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
  const o = new Object3D();
  const c = new Color();
  for (const [i, record] of records.entries()) {
    o.position.set(0, 0, 0);
    o.rotation.set(0, 0, 0);
    o.scale.set(1, 1, 1);
    place(o, record);
    o.updateMatrix();
    mesh.setMatrixAt(i, o.matrix);
    if (!color) continue;
    color(c, record);
    mesh.setColorAt(i, c);
  }
  mesh.computeBoundingSphere();
  return mesh;
}

/** Lays a thing down, `h` above the point, turned any way about the vertical. */
export function lying(r: Random, o: Object3D, { x, y, z }: Vector3Like, h: number, s = 1) {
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
