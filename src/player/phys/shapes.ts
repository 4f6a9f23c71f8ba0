// What the physics takes a thing for: a convex hull while it moves, its very triangles while it stands around.
import {
  Box3,
  type BufferGeometry,
  InstancedMesh,
  Matrix4,
  Mesh,
  type Object3D,
  Quaternion,
  Vector3,
} from 'three';
import { drawn } from '../carry/things';

export interface Hull {
  /** Corners, three numbers each. */
  points: Float32Array;
  /** Bounds of the corners. */
  box: Box3;
  /** As good as its bounds. */
  boxy: boolean;
}

/** A corner of the bounds may be cut off or rounded by this much, in metres. */
const ROUNDED = 0.02;
const SMALL = 0.03;

/** The hull of a thing around its own origin, however it stands. */
export function hullOf(root: Object3D): Hull {
  root.updateWorldMatrix(true, true);
  root.matrixWorld.decompose(place, turn, size);
  upright.compose(place, turn, one).invert();
  const all: number[] = [];
  eachPart(root, (part) => {
    const corners = outermost(part.geometry);
    toRoot.multiplyMatrices(upright, part.matrixWorld);
    for (let i = 0; i < corners.length; i += 3) {
      point.fromArray(corners, i).applyMatrix4(toRoot);
      all.push(point.x, point.y, point.z);
    }
  });
  const points = extremes(all);
  const box = new Box3().setFromArray(points);
  // What has no body to speak of is a small cube.
  if (all.length < 12) box.set(point.set(-SMALL, 0, -SMALL), place.set(SMALL, 2 * SMALL, SMALL));
  return { points, box, boxy: all.length < 12 || fillsBox(points, box) };
}

/** Height of a thing's lowest point over its origin, as it lies; what only rays hit may reach into the ground. */
export function lowest(root: Object3D): number {
  const { points } = hullOf(root);
  let least = Number.POSITIVE_INFINITY;
  for (let i = 0; i < points.length; i += 3)
    least = Math.min(least, point.fromArray(points, i).applyQuaternion(root.quaternion).y);
  return least;
}

export interface Triangles {
  vertices: Float32Array;
  indices: Uint32Array;
}

/** Larger than any piece of furniture. What has more triangles is no solid thing but foliage. */
const MOST = 30_000;

/** The surface of a thing in the world; none when it has too many details. */
export function trianglesOf(root: Object3D): Triangles | null {
  root.updateWorldMatrix(true, true);
  const vertices: number[] = [];
  const indices: number[] = [];
  eachPart(root, ({ geometry, matrixWorld }) => {
    const first = vertices.length / 3;
    const { position } = geometry.attributes;
    for (let i = 0; i < position.count; i++) {
      point.fromBufferAttribute(position, i).applyMatrix4(matrixWorld);
      vertices.push(point.x, point.y, point.z);
    }
    const { index } = geometry;
    const count = index?.count ?? position.count;
    for (let i = 0; i < count; i++) indices.push(first + (index ? index.getX(i) : i));
  });
  if (!indices.length || indices.length > 3 * MOST) return null;
  return { vertices: new Float32Array(vertices), indices: new Uint32Array(indices) };
}

/** The flaps of an open carton give way. */
const SOFT = new Set(['flaps']);

function eachPart(o: Object3D, visit: (part: { geometry: BufferGeometry; matrixWorld: Matrix4 }) => void) {
  if (!o.visible || o.userData.noCollide || SOFT.has(o.name)) return;
  if (o instanceof Mesh && !(o instanceof InstancedMesh) && drawn(o)) {
    // A shape of many corners may bring a plain outline that is as large.
    const geometry: BufferGeometry = o.geometry.userData.outline ?? o.geometry;
    if (geometry.attributes.position) visit({ geometry, matrixWorld: o.matrixWorld });
  }
  for (const child of o.children) eachPart(child, visit);
}

// Convex hulls

/** Directions in which the farthest corner is kept: all around, at several heights. */
const AROUND = 16;
const HEIGHTS = [-1.3, -0.6, 0, 0.6, 1.3];
const directions = HEIGHTS.flatMap((pitch) =>
  Array.from({ length: AROUND }, (_, k) => {
    const yaw = (2 * Math.PI * (k + 0.25)) / AROUND;
    return new Vector3(Math.cos(pitch) * Math.cos(yaw), Math.sin(pitch), Math.cos(pitch) * Math.sin(yaw));
  }),
);

const known = new WeakMap<BufferGeometry, Float32Array>();

/** Many things share one shape. */
function outermost(geometry: BufferGeometry): Float32Array {
  let corners = known.get(geometry);
  if (!corners) {
    const { position } = geometry.attributes;
    const all: number[] = [];
    for (let i = 0; i < position.count; i++) all.push(position.getX(i), position.getY(i), position.getZ(i));
    corners = extremes(all);
    known.set(geometry, corners);
  }
  return corners;
}

function extremes(points: ArrayLike<number>): Float32Array {
  const kept = new Set<number>();
  for (const { x, y, z } of directions) {
    let best = 0;
    let far = Number.NEGATIVE_INFINITY;
    for (let i = 0; i < points.length; i += 3) {
      const d = x * points[i] + y * points[i + 1] + z * points[i + 2];
      if (d <= far) continue;
      far = d;
      best = i;
    }
    kept.add(best);
  }
  return new Float32Array([...kept].flatMap((i) => [points[i], points[i + 1], points[i + 2]]));
}

function fillsBox(points: Float32Array, { min, max }: Box3) {
  for (const x of [min.x, max.x])
    for (const y of [min.y, max.y])
      for (const z of [min.z, max.z]) {
        let near = false;
        for (let i = 0; i < points.length && !near; i += 3)
          near = Math.hypot(points[i] - x, points[i + 1] - y, points[i + 2] - z) < ROUNDED;
        if (!near) return false;
      }
  return true;
}

const one = new Vector3(1, 1, 1);
const place = new Vector3();
const turn = new Quaternion();
const size = new Vector3();
const point = new Vector3();
const upright = new Matrix4();
const toRoot = new Matrix4();
