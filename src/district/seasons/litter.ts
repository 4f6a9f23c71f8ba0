// Fallen leaves around the trees, the same in every game. They are laid out when the first of them show: most games begin
// in another season. As the autumn goes on, more of them show.
import {
  type BufferGeometry,
  Color,
  DoubleSide,
  InstancedBufferAttribute,
  InstancedMesh,
  type IUniform,
  MeshStandardMaterial,
  Object3D,
  PlaneGeometry,
} from 'three';
import { parkMiller, type Random, TAU } from '../../core/rng';
import { extended } from '../../room/shadersteps';
import type { TreeSlot } from '../types';
import { type GroundHeight, landing } from './ground';

const PER_TREE = { full: 420, lite: 160 };

export function createLitter(trees: readonly TreeSlot[], lite: boolean, groundL?: GroundHeight) {
  const r = parkMiller(90127);
  const each = lite ? PER_TREE.lite : PER_TREE.full;
  const uLit: IUniform<number> = { value: 0 };
  const count = trees.length * each;
  const shape = leafShape();
  const order = new Float32Array(count);
  shape.setAttribute('aR', new InstancedBufferAttribute(order, 1));

  const mesh = new InstancedMesh(shape, litterMaterial(uLit), count);
  mesh.name = 'litter';
  mesh.userData.noCollide = mesh.userData.noSnow = mesh.userData.noStyle = true;
  mesh.raycast = () => {};
  mesh.receiveShadow = true;
  mesh.frustumCulled = false;
  mesh.matrixAutoUpdate = false;
  // Colours that come later would need another shader.
  mesh.setColorAt(0, new Color());

  let laid = false;
  function lay() {
    laid = true;
    const place = new Object3D();
    const color = new Color();
    let i = 0;
    for (const tree of trees) {
      for (let k = 0; k < each; k++, i++) {
        const a = TAU * r();
        const d = 0.25 + 3.4 * (tree.s || 1) * r() ** 0.7;
        const x = tree.x + d * Math.cos(a);
        const z = tree.z + d * Math.sin(a);
        place.position.set(x, landing(x, z, tree.y, groundL) + 0.006 + 0.004 * r(), z);
        place.rotation.set((r() - 0.5) * 0.35, TAU * r(), (r() - 0.5) * 0.35);
        place.scale.setScalar(0.07 + 0.07 * r());
        place.updateMatrix();
        mesh.setMatrixAt(i, place.matrix);
        mesh.setColorAt(i, faded(color, r));
        order[i] = 0.999 * r() ** 0.8 + 0.001;
      }
    }
  }

  /** The share of the leaves that shows. */
  function show(share: number) {
    if (share > 0 && !laid) lay();
    uLit.value = share;
    mesh.visible = share > 0;
  }
  show(0);
  return { mesh, show };
}

/** Yellow, orange, red-brown or brown. */
function faded(color: Color, r: Random): Color {
  const v = r();
  if (v < 0.3) return color.setHSL(0.11 + 0.03 * r(), 0.75, 0.45 + 0.1 * r());
  if (v < 0.6) return color.setHSL(0.06 + 0.03 * r(), 0.7, 0.38 + 0.1 * r());
  if (v < 0.8) return color.setHSL(0.02 + 0.02 * r(), 0.6, 0.3);
  return color.setHSL(0.08, 0.4, 0.25 + 0.08 * r());
}

/** A leaf that lies flat, 1 long: pointed at both ends, with a ridge along the middle. */
export function leafShape(): BufferGeometry {
  const shape = new PlaneGeometry(1, 0.62, 2, 1).rotateX(-Math.PI / 2);
  const { position } = shape.attributes;
  for (let i = 0; i < position.count; i++) {
    const side = Math.abs(position.getX(i));
    position.setY(i, position.getY(i) + 0.12 * (1 - 2 * side));
    position.setZ(i, position.getZ(i) * (1 - 1.6 * side));
  }
  shape.computeVertexNormals();
  return shape;
}

function litterMaterial(uLit: IUniform<number>) {
  const material = new MeshStandardMaterial({ roughness: 0.9, side: DoubleSide });
  // They lie millimetres above the ground, and would flicker from afar.
  material.polygonOffset = true;
  material.polygonOffsetFactor = material.polygonOffsetUnits = -2;
  material.userData.noSnow = true;
  material.onBeforeCompile = (shader) => {
    shader.uniforms.uLit = uLit;
    shader.vertexShader = extended(shader.vertexShader, {
      common: 'attribute float aR;\nuniform float uLit;',
      begin_vertex: 'transformed *= step(aR, uLit);',
    });
  };
  material.customProgramCacheKey = () => 'valtrop-litter';
  return material;
}
