import { InstancedMesh, Mesh, type Object3D } from 'three';

/** Frees the shapes of everything under `root`; materials are shared and stay. */
export function freeGeometry(root: Object3D) {
  root.traverse((o) => {
    if (o instanceof Mesh) o.geometry.dispose();
    if (o instanceof InstancedMesh) o.dispose();
  });
}

/** Empties a group whose contents are about to be made anew. */
export function clearGroup(group: Object3D) {
  for (const child of [...group.children]) {
    child.removeFromParent();
    freeGeometry(child);
  }
}
