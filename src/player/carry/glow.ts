// The tint of the thing in the hands. Models share their materials, so its meshes wear clones while it is held:
// tinting the originals would make every jar in the house glow.
import { type Color, type Material, Mesh, type MeshStandardMaterial, type Object3D } from 'three';
import { lookalike } from '../../room/lookalike';

type Glowing = MeshStandardMaterial;
const glows = (m: Material): m is Glowing => 'emissive' in m;

export function createGlow() {
  const cloneOf = new Map<Glowing, Glowing>();
  const originalOf = new Map<Material, Glowing>();
  let tint: Color | null = null;

  function dress(material: Material): Material {
    if (!glows(material)) return material;
    const original = originalOf.get(material) ?? material;
    let clone = cloneOf.get(original);
    if (!clone) {
      clone = lookalike(original);
      cloneOf.set(original, clone);
      originalOf.set(clone, original);
    }
    clone.emissive.copy(tint ?? original.emissive);
    return clone;
  }

  const undress = (material: Material): Material => originalOf.get(material) ?? material;

  return {
    /** Every frame: parts that came to the thing since the last one get the colour as well. */
    set(thing: Object3D, color: Color | null) {
      tint = color;
      change(thing, dress);
    },
    /** Puts the originals back wherever a clone is still worn. */
    clear(thing: Object3D) {
      change(thing, undress);
      for (const [original, clone] of cloneOf) {
        clone.emissive.copy(original.emissive);
        clone.dispose();
      }
      cloneOf.clear();
      originalOf.clear();
    },
  };
}

function change(o: Object3D, to: (material: Material) => Material) {
  if (o instanceof Mesh) {
    const { material } = o;
    if (!Array.isArray(material)) o.material = to(material);
    else {
      for (let i = 0; i < material.length; i++) {
        const other = to(material[i]);
        if (other === material[i]) continue;
        // The list may be shared, too.
        if (o.material === material) o.material = material.slice();
        o.material[i] = other;
      }
    }
  }
  for (const child of o.children) change(child, to);
}
