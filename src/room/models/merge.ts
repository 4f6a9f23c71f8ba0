import {
  BufferAttribute,
  BufferGeometry,
  type Group,
  type Material,
  Matrix3,
  type Matrix4,
  Mesh,
  Vector3,
} from 'three';

interface Piece {
  mesh: Mesh<BufferGeometry, Material | Material[]>;
  /** The part of its index (or of its vertices, without one) that has the material. */
  start: number;
  count: number;
}
interface Batch {
  material: Material;
  first: Mesh;
  pieces: Piece[];
}

/**
 * Joins the still parts of a model into one mesh for each material, which is one draw call each. Only meshes that
 * stand directly in the group are joined. Parts that somebody will look for stay as they are: those with a name,
 * with children, or with user data besides the style marker.
 */
export function merge(group: Group): Group {
  const batches = new Map<string, Batch>();
  for (const child of [...group.children]) {
    if (!isStill(child)) continue;
    group.remove(child);
    child.updateMatrix();
    for (const { material, start, count } of parts(child)) {
      const key = `${material.uuid}|${child.castShadow}|${child.renderOrder}|${!!child.userData.noStyle}`;
      let batch = batches.get(key);
      if (!batch) {
        batch = { material, first: child, pieces: [] };
        batches.set(key, batch);
      }
      batch.pieces.push({ mesh: child, start, count });
    }
  }
  for (const { material, first, pieces } of batches.values()) {
    const joined = new Mesh(join(pieces), material);
    joined.castShadow = first.castShadow;
    joined.receiveShadow = first.receiveShadow;
    joined.renderOrder = first.renderOrder;
    if (first.userData.noStyle) joined.userData.noStyle = true;
    group.add(joined);
  }
  return group;
}

type AnyMesh = Mesh<BufferGeometry, Material | Material[]>;

function isStill(child: unknown): child is AnyMesh {
  if (!(child instanceof Mesh) || 'isInstancedMesh' in child || 'isSkinnedMesh' in child) return false;
  const marked = Object.keys(child.userData).some((key) => key !== 'noStyle');
  return !child.name && !marked && !child.children.length && child.visible;
}

function parts({ geometry, material }: AnyMesh) {
  const count = geometry.index?.count ?? geometry.attributes.position.count;
  if (!Array.isArray(material)) return [{ material, start: 0, count }];
  return geometry.groups.map((g) => ({
    material: material[g.materialIndex ?? 0],
    start: g.start,
    count: Math.min(g.count, count - g.start),
  }));
}

const turn = new Matrix3();
const point = new Vector3();

function join(pieces: Piece[]) {
  const positions: number[] = [];
  const normals: number[] = [];
  const uvs: number[] = [];
  const index: number[] = [];
  for (const { mesh, start, count } of pieces) {
    const { index: old, attributes } = mesh.geometry;
    const { position, normal, uv } = attributes;
    const matrix: Matrix4 = mesh.matrix;
    turn.getNormalMatrix(matrix);
    // A side of a box takes only its own corners along.
    const taken = new Int32Array(position.count).fill(-1);
    for (let i = start; i < start + count; i++) {
      const from = old ? old.getX(i) : i;
      if (taken[from] < 0) {
        taken[from] = positions.length / 3;
        point.fromBufferAttribute(position, from).applyMatrix4(matrix);
        positions.push(point.x, point.y, point.z);
        point.fromBufferAttribute(normal, from).applyMatrix3(turn).normalize();
        normals.push(point.x, point.y, point.z);
        uvs.push(uv ? uv.getX(from) : 0, uv ? uv.getY(from) : 0);
      }
      index.push(taken[from]);
    }
  }
  const geometry = new BufferGeometry();
  geometry.setAttribute('position', new BufferAttribute(new Float32Array(positions), 3));
  geometry.setAttribute('normal', new BufferAttribute(new Float32Array(normals), 3));
  geometry.setAttribute('uv', new BufferAttribute(new Float32Array(uvs), 2));
  geometry.setIndex(index);
  return geometry;
}
