// Shadows are drawn with one material for everything, and that takes another shader whenever the next thing is instanced,
// skinned or coloured otherwise than the last. With a material for each such kind, every shader is looked up only once.
import { InstancedMesh, type Material, Mesh, MeshDepthMaterial, type Object3D, SkinnedMesh } from 'three';

const kinds = new Map<string, MeshDepthMaterial>();

function kindOf(o: Mesh): string {
  if (o instanceof InstancedMesh) return o.instanceColor ? 'tinted' : 'instanced';
  return o instanceof SkinnedMesh ? 'skinned' : 'plain';
}

/** What has holes needs its picture to draw them. */
export function isCut(m: Material & { alphaMap?: unknown; displacementMap?: unknown }) {
  return m.alphaTest > 0 || m.alphaToCoverage || Boolean(m.alphaMap) || Boolean(m.displacementMap);
}

/** Gives a thing that casts a shadow the depth material of its kind, unless it needs one of its own. */
export function shareDepth(o: Object3D) {
  if (!(o instanceof Mesh) || !o.castShadow || o.customDepthMaterial || o.morphTargetInfluences?.length)
    return;
  if ([o.material].flat().some(isCut)) return;
  const kind = kindOf(o);
  let depth = kinds.get(kind);
  if (!depth) {
    depth = new MeshDepthMaterial();
    // The renderer copies the thing's picture here, which would only be one more shader.
    Object.defineProperty(depth, 'map', { get: () => null, set() {} });
    kinds.set(kind, depth);
  }
  o.customDepthMaterial = depth;
}
