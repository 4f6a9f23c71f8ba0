// The carried thing stands in the picture that the hands are drawn over. Here its shape is drawn once more, unseen, so
// that fingers vanish behind it.
import {
  type Camera,
  Group,
  InstancedMesh,
  type Material,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
} from 'three';

interface Part {
  of: Mesh;
  cover: Mesh;
}

export function createCover() {
  const group = new Group();
  group.matrixAutoUpdate = false;
  const unseen = new MeshBasicMaterial({ colorWrite: false });
  unseen.userData.noStyle = true;
  let thing: Object3D | null = null;
  let count = 0;
  let parts: Part[] = [];

  function build(obj: Object3D | null) {
    group.clear();
    parts = [];
    thing = obj;
    count = obj ? sizeOf(obj) : 0;
    obj?.traverse((of) => {
      if (!(of instanceof Mesh) || of instanceof InstancedMesh || !covers(of.material)) return;
      const cover = new Mesh(of.geometry, unseen);
      cover.matrixAutoUpdate = false;
      cover.frustumCulled = false;
      // Before the hands.
      cover.renderOrder = -1;
      group.add(cover);
      parts.push({ of, cover });
    });
  }

  /** Every frame; null when nothing is in the hands' way. */
  function update(obj: Object3D | null, camera: Camera) {
    if (obj !== thing || (obj && sizeOf(obj) !== count)) build(obj);
    group.matrix.copy(camera.matrixWorldInverse);
    for (const { of, cover } of parts) {
      cover.geometry = of.geometry;
      cover.matrix.copy(of.matrixWorld);
    }
  }

  return { group, update };
}

/** A carton that is opened gains parts. */
function sizeOf(obj: Object3D): number {
  let n = 1;
  for (const child of obj.children) n += sizeOf(child);
  return n;
}

/** Fingers take hold of what is solid, and not of glass. */
export const hides = (material: Material | Material[]) =>
  Array.isArray(material) ? material.some(solid) : solid(material);
const solid = ({ visible, transparent }: Material) => visible && !transparent;
/** Seen through glass, fingers would look as if they were in front of it. Soft shadows and glows hide nothing. */
const covers = (material: Material | Material[]) =>
  hides(material) || (material instanceof MeshStandardMaterial && material.visible);
