// The look of the game: solid things are matte and show their facets. Materials are judged once, when the first
// mesh that carries them enters a scene graph, so their shader is compiled in its final form.
import {
  InstancedBufferAttribute,
  InstancedMesh,
  Material,
  Mesh,
  MeshStandardMaterial,
  Object3D,
  SkinnedMesh,
} from 'three';

const GLOSSY_ROUGHNESS = 0.45;
const GLOSSY_METALNESS = 0.3;
const MATTE = 0.8;

const handled = new WeakSet<Material>();
const enabled = typeof location === 'undefined' || !/\bnostyle\b/.test(location.search);
const plainHook = Material.prototype.onBeforeCompile;

/** Leaves, glass, patched shaders and painted corners keep the look their maker gave them. */
function stylable(m: Material): m is MeshStandardMaterial {
  return (
    m instanceof MeshStandardMaterial &&
    !m.transparent &&
    m.alphaTest === 0 &&
    !m.vertexColors &&
    m.onBeforeCompile === plainHook &&
    !m.wireframe
  );
}

function style(m: Material | undefined, skinned: boolean) {
  if (!m || handled.has(m)) return;
  handled.add(m);
  if (skinned || m.userData.noStyle || !stylable(m)) return;
  if (m.roughness >= GLOSSY_ROUGHNESS && m.metalness <= GLOSSY_METALNESS) m.roughness = MATTE;
  if (!m.flatShading) {
    m.flatShading = true;
    m.needsUpdate = true;
  }
}

/** Instances with and without colours have shaders of their own. With white for those that need none, one serves both. */
const white = (count: number) => new InstancedBufferAttribute(new Float32Array(3 * count).fill(1), 3);

/** Styles every mesh under `root`, itself included. A mesh or material whose user data says `noStyle` is left alone. */
export function stylize(root?: Object3D | null) {
  if (!enabled || !root) return;
  root.traverse((o) => {
    if (o instanceof InstancedMesh) o.instanceColor ??= white(o.instanceMatrix.count);
    if (!(o instanceof Mesh) || o.userData.noStyle) return;
    const skinned = o instanceof SkinnedMesh;
    if (Array.isArray(o.material)) for (const m of o.material) style(m, skinned);
    else style(o.material, skinned);
  });
}

/** From now on whatever is added to any scene-graph node is styled at once. */
export function installAutoStyle() {
  const add = Object3D.prototype.add;
  Object3D.prototype.add = function (this: Object3D, ...added: Object3D[]) {
    add.apply(this, added);
    for (const o of added) if (o instanceof Object3D) stylize(o);
    return this;
  };
}
