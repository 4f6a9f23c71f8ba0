// How much room a thing takes up in the world.
import { Box3, type BufferGeometry, InstancedMesh, Mesh, type Object3D, Vector3 } from 'three';
import type { Footprint } from '../types';

/**
 * Parts that swing out: doors of cases and machines, the flaps of a carton. The room they sweep is not the thing's
 * own, or opening a door would wall in whoever stands before it.
 */
const HINGED = new Set(['doorPivot', 'vdoor', 'flaps']);

/** Shapes with so few corners are boxes and outlines, as a rule around all the rest. */
const FEW = 150;

const plain: Mesh[] = [];
const detailed: Mesh[] = [];
const part = new Box3();
const corner = new Vector3();

/**
 * The exact bounds of a thing in the world, invisible boxes for aiming and for setting things down included; signs,
 * soft shadows and hinged parts are no part of its body.
 */
export function bodyBounds(root: Object3D, out = new Box3()): Box3 {
  root.updateWorldMatrix(true, true);
  out.makeEmpty();
  collect(root);
  for (const mesh of plain) addCorners(mesh, out);
  for (const mesh of detailed) {
    // Most details lie inside the boxes, and then their corners need not be looked at.
    if (out.containsBox(roughBounds(mesh))) continue;
    if (mesh instanceof InstancedMesh) out.union(part);
    else addCorners(mesh, out);
  }
  plain.length = detailed.length = 0;
  return out;
}

/** The same as a floor rectangle with its heights; all zeros for a thing without a body. */
export function measure(root: Object3D, out: Footprint = { x0: 0, x1: 0, z0: 0, z1: 0, y0: 0, y1: 0 }) {
  const { min, max } = bodyBounds(root, whole);
  const none = whole.isEmpty();
  out.x0 = none ? 0 : min.x;
  out.x1 = none ? 0 : max.x;
  out.z0 = none ? 0 : min.z;
  out.z1 = none ? 0 : max.z;
  out.y0 = none ? 0 : min.y;
  out.y1 = none ? 0 : max.y;
  return out;
}
const whole = new Box3();

function collect(o: Object3D) {
  if (HINGED.has(o.name) || o.userData.noCollide) return;
  if (o instanceof Mesh && o.geometry.attributes.position) {
    const few = !(o instanceof InstancedMesh) && cornersOf(o).count <= FEW;
    (few ? plain : detailed).push(o);
  }
  for (const child of o.children) collect(child);
}

/** A shape of many corners may bring a plain `outline` that is as large. */
function cornersOf({ geometry }: Mesh) {
  const outline = geometry.userData.outline as BufferGeometry | undefined;
  return (outline ?? geometry).attributes.position;
}

function addCorners(mesh: Mesh, out: Box3) {
  const corners = cornersOf(mesh);
  for (let i = 0; i < corners.count; i++) {
    out.expandByPoint(corner.fromBufferAttribute(corners, i).applyMatrix4(mesh.matrixWorld));
  }
}

function roughBounds(mesh: Mesh) {
  const owner = mesh instanceof InstancedMesh ? mesh : mesh.geometry;
  if (!owner.boundingBox) owner.computeBoundingBox();
  if (owner.boundingBox) part.copy(owner.boundingBox).applyMatrix4(mesh.matrixWorld);
  else part.makeEmpty();
  return part;
}
