import {
  AmbientLight,
  Group,
  InstancedMesh,
  type Material,
  Matrix4,
  type Object3D,
  PerspectiveCamera,
  Scene,
  Vector3,
  WebGLRenderer,
} from 'three';
import { expect, test, vi } from 'vitest';
import { plantTrees } from './trees';
import { patchLeaves } from './trees/seasons';
import type { TreeSlot } from './types';

const SLOTS: TreeSlot[] = [
  { x: 0, z: -6, k: 0, s: 0.85, y: 0.12, mr: 2.3 },
  { x: 8, z: -50, k: 0, s: 1, y: 0, mr: 3.2 },
  { x: -5, z: -8, k: 1, s: 0.8, y: 0, mr: 1.9 },
  { x: 5, z: -8, k: 3, s: 0.9, y: 0, mr: 2.4 },
];

async function planted() {
  const scene = new Scene();
  const world = new Group();
  world.position.set(0, 0, 6);
  scene.add(world);
  const trees = await plantTrees(world, SLOTS);
  const meshes = trees.children.filter((part): part is InstancedMesh => part instanceof InstancedMesh);
  const leaves = meshes.filter((mesh) => (mesh.material as Material).userData.seasonLeaf);
  return { scene, trees, meshes, leaves };
}

/** Where the trees of the given meshes stand, and how far their leaves reach. */
function standing(meshes: InstancedMesh[]) {
  const matrix = new Matrix4();
  const point = new Vector3();
  return meshes.flatMap((mesh) => {
    const { stalk } = mesh.geometry.attributes;
    return Array.from({ length: mesh.visible ? mesh.count : 0 }, (_, i) => {
      mesh.getMatrixAt(i, matrix);
      const at = new Vector3().setFromMatrixPosition(matrix);
      const reach = Array.from({ length: stalk.count }, (_, k) => {
        point.fromBufferAttribute(stalk, k).applyMatrix4(matrix).sub(at);
        return Math.hypot(point.x, point.z);
      });
      return { x: at.x, y: at.y, z: at.z, reach: Math.max(...reach) };
    });
  });
}

test('one tree stands in every slot, near or far, with its crown inside the radius', async () => {
  const { trees, leaves } = await planted();
  const camera = new PerspectiveCamera();
  for (const z of [6, -44]) {
    camera.position.set(0, 1.7, z);
    camera.updateMatrixWorld();
    trees.update(camera);
    const found = standing(leaves);
    expect(found).toHaveLength(SLOTS.length);
    for (const { x, z, y, mr } of SLOTS) {
      const tree = found.find((f) => Math.abs(f.x - x) < 1e-4 && Math.abs(f.z - z) < 1e-4);
      expect(tree?.y).toBeCloseTo(y);
      expect(tree?.reach).toBeLessThan(mr);
      expect(tree?.reach).toBeGreaterThan(mr * 0.6);
    }
  }
});

test('what is left out of the picture holds all and only meshes without a tree in sight', async () => {
  const { trees, leaves } = await planted();
  const list: Object3D[] = [];
  const height = vi.fn();
  trees.outOfSight({ misses: ({ x0 }, top) => height(top) || x0 < 0 }, list);
  const east = (mesh: InstancedMesh) => standing([mesh]).some(({ x }) => x > 0);
  expect(list.length).toBeGreaterThan(0);
  for (const mesh of leaves) if (mesh.visible) expect(list.includes(mesh)).toBe(!east(mesh));
  for (const [top] of height.mock.calls) expect(top).toBeGreaterThan(3);
});

test('leaves can be patched for the seasons: each has one number, spread from 0 to 1', async () => {
  const { leaves } = await planted();
  for (const { geometry } of leaves) {
    const { aLeaf } = geometry.attributes;
    const numbers = Array.from({ length: aLeaf.count }, (_, i) => aLeaf.getX(i));
    expect(numbers.every((n, i) => n === numbers[i - (i % 4)])).toBe(true);
    expect(Math.min(...numbers)).toBeGreaterThanOrEqual(0);
    expect(Math.min(...numbers)).toBeLessThan(0.1);
    expect(Math.max(...numbers)).toBeGreaterThan(0.9);
  }
});

test('trees are drawn without a fault, and without leaves when these have fallen', async () => {
  const { scene, leaves } = await planted();
  const renderer = new WebGLRenderer({ preserveDrawingBuffer: true });
  const errors: string[] = [];
  renderer.debug.onShaderError = (gl, program) => errors.push(gl.getProgramInfoLog(program) ?? 'no program');
  renderer.setSize(96, 96, false);
  const camera = new PerspectiveCamera(50, 1, 0.1, 100);
  camera.position.set(0, 1.7, 12);
  camera.lookAt(0, 5, 0);

  /** Pixels where something stands before the black sky; twigs dim it where they are thinner than a pixel. */
  const covered = () => {
    renderer.render(scene, camera);
    const pixels = new Uint8Array(96 * 96 * 4);
    const gl = renderer.getContext();
    gl.readPixels(0, 0, 96, 96, gl.RGBA, gl.UNSIGNED_BYTE, pixels);
    return pixels.filter((value, i) => i % 4 === 1 && value > 90).length;
  };
  scene.add(new AmbientLight('#ffffff', 6));
  const green = covered();
  const season = { uLeafCover: { value: 1 }, uAutumn: { value: 0 } };
  for (const mesh of leaves) patchLeaves(mesh, season);
  // The wind moves a few.
  expect(Math.abs(covered() - green)).toBeLessThan(green * 0.03);
  season.uLeafCover.value = 0;
  const bare = covered();
  expect(bare).toBeGreaterThan(20);
  expect(bare).toBeLessThan(green / 2);
  expect(errors).toEqual([]);
  renderer.dispose();
});
