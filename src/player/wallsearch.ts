// Finds the wall under the crosshair. Any part of the scene may be one, so whatever lies out of reach is left out by its
// bounds before a triangle is looked at.
import {
  Box3,
  type Camera,
  InstancedMesh,
  type Intersection,
  Matrix3,
  Matrix4,
  Mesh,
  type Object3D,
  Raycaster,
  type Scene,
  Vector2,
  Vector3,
} from 'three';
import { movableOf } from './carry/things';

export interface WallPlace {
  p: Vector3;
  /** Faces away from the wall. */
  ry: number;
}

const REACH = 2.8;
/** A wall is at most this far from upright: the vertical part of its normal. */
const STEEP = 0.2;
const LOWEST = 0.6;
const HIGHEST = 2.6;
/** What hangs on a wall is this far off it. */
const OFF_WALL = 0.012;
const MIDDLE = new Vector2();

export interface WallSearchContext {
  scene: Scene;
  camera: Camera;
  /** Objects that the search looks through. */
  skip?: (o: Object3D) => boolean;
}

export function createWallSearch({ scene, camera, skip }: WallSearchContext) {
  const ray = new Raycaster();
  const hits: Intersection[] = [];
  const place: WallPlace = { p: new Vector3(), ry: 0 };
  let nearest: Intersection | null = null;
  let ignored: Object3D | null = null;

  /** The first solid thing that is seen in the middle of the view, at most `reach` metres away. */
  function firstSolid(reach: number, without: Object3D | null): Intersection | null {
    camera.updateWorldMatrix(true, false);
    ray.setFromCamera(MIDDLE, camera);
    ray.far = reach;
    ignored = without;
    nearest = null;
    visit(scene);
    return nearest;
  }

  function visit(o: Object3D) {
    if (!o.visible || o === ignored) return;
    if (o instanceof Mesh && maySolid(o) && !skip?.(o) && inReach(o)) cast(o);
    for (const child of o.children) visit(child);
  }

  function inReach(mesh: Mesh) {
    const owner = mesh instanceof InstancedMesh ? mesh : mesh.geometry;
    if (!owner.boundingBox) owner.computeBoundingBox();
    if (!owner.boundingBox || owner.boundingBox.isEmpty()) return false;
    box.copy(owner.boundingBox).applyMatrix4(mesh.matrixWorld);
    const { origin } = ray.ray;
    if (box.containsPoint(origin)) return true;
    return ray.ray.intersectBox(box, point) !== null && point.distanceTo(origin) < ray.far;
  }

  function cast(mesh: Mesh) {
    ray.intersectObject(mesh, false, hits);
    const hit = hits.find(isSolid);
    hits.length = 0;
    if (!hit) return;
    nearest = hit;
    // Nothing behind it matters any more.
    ray.far = hit.distance;
  }

  return {
    /** Where a picture would hang; good until the next call. */
    find(held: Object3D): WallPlace | null {
      const hit = firstSolid(REACH, held);
      if (!hit || hit.point.y < LOWEST || hit.point.y > HIGHEST || moves(hit.object)) return null;
      const normal = worldNormal(hit);
      if (Math.abs(normal.y) > STEEP) return null;
      // The back of a sheet that has two sides.
      if (normal.dot(ray.ray.direction) > 0) normal.negate();
      place.p.copy(hit.point).addScaledVector(normal, OFF_WALL);
      place.ry = Math.atan2(normal.x, normal.z);
      return place;
    },
    /** Something solid hides what is `distance` metres away in the middle of the view. */
    covers: (distance: number) => firstSolid(distance - OFF_WALL, null) !== null,
  };
}

const box = new Box3();
const point = new Vector3();
const normal = new Vector3();
const toWorld = new Matrix4();
const instance = new Matrix4();
const turn = new Matrix3();

/** Whether a mesh has parts that hide what is behind them. */
function maySolid({ material }: Mesh) {
  return Array.isArray(material) || (material.visible && !material.transparent);
}

function isSolid({ object, face }: Intersection) {
  if (!face) return false;
  const { material } = object as Mesh;
  const m = Array.isArray(material) ? material[face.materialIndex] : material;
  return m.visible && !m.transparent;
}

function worldNormal({ object, face, instanceId }: Intersection) {
  toWorld.copy(object.matrixWorld);
  if (object instanceof InstancedMesh && instanceId !== undefined) {
    object.getMatrixAt(instanceId, instance);
    toWorld.multiply(instance);
  }
  return normal.copy(face?.normal ?? normal).applyNormalMatrix(turn.getNormalMatrix(toWorld));
}

/** Whatever can be carried away, swings open or slides is no wall: a picture on it would soon hang in the air. */
function moves(part: Object3D) {
  for (let o: Object3D | null = part; o; o = o.parent)
    if (o.userData.slides || o.parent?.userData.hinge === o) return true;
  return movableOf(part) !== null;
}
