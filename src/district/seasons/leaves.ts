// Leaves that drift down from the trees around the player in autumn, lie for a while and fall anew.
import { type Camera, Color, DoubleSide, InstancedMesh, MeshStandardMaterial, Object3D } from 'three';
import { clamp, TAU } from '../../core/rng';
import type { SeasonInfo } from '../../core/types';
import { OFF } from '../frame';
import type { TreeSlot } from '../types';
import { type GroundHeight, landing } from './ground';
import { leafShape } from './litter';

const COUNT = { full: 90, lite: 40 };
/** Metres from the player to the trees that leaves fall from. */
const NEAR = 28;
/** Metres that a leaf is long. */
const SIZE = 0.07;
/** Height of a leaf that has no tree. */
const PARKED = -10;

interface FallingLeaf {
  x: number;
  y: number;
  z: number;
  /** Metres a second. */
  vy: number;
  /** Phase and rate of its spin, and how it is turned now. */
  ph: number;
  sp: number;
  yaw: number;
  /** Height of the ground under it. */
  gy: number;
  /** Seconds that it still lies there. */
  rest: number;
}

const pose = new Object3D();

export function createFallingLeaves(trees: readonly TreeSlot[], lite: boolean, groundL?: GroundHeight) {
  const leaves = Array.from({ length: lite ? COUNT.lite : COUNT.full }, (): FallingLeaf => {
    const ph = 6 * Math.random();
    const sp = 0.6 + 0.8 * Math.random();
    return { x: 0, y: PARKED, z: 0, vy: 0.5, ph, sp, yaw: 0, gy: PARKED, rest: 0 };
  });
  const material = new MeshStandardMaterial({ roughness: 0.9, side: DoubleSide });
  material.userData.noSnow = true;
  const mesh = new InstancedMesh(leafShape().scale(SIZE, SIZE, SIZE), material, leaves.length);
  mesh.name = 'falling-leaves';
  mesh.userData.noCollide = mesh.userData.noSnow = mesh.userData.noStyle = true;
  mesh.raycast = () => {};
  mesh.frustumCulled = false;
  mesh.visible = false;
  const color = new Color();
  for (let i = 0; i < leaves.length; i++) {
    mesh.setColorAt(i, color.setHSL(0.03 + 0.1 * Math.random(), 0.7, 0.35 + 0.15 * Math.random()));
  }

  function respawnLeaf(leaf: FallingLeaf, camera: Camera) {
    const x = camera.position.x - OFF.x;
    const z = camera.position.z - OFF.z;
    for (let tries = 0; tries < 6 && trees.length; tries++) {
      const tree = trees[Math.floor(Math.random() * trees.length)];
      if (Math.hypot(tree.x - x, tree.z - z) >= NEAR) continue;
      const a = TAU * Math.random();
      const d = 2.4 * (tree.s || 1) * Math.random();
      leaf.x = tree.x + d * Math.cos(a);
      leaf.z = tree.z + d * Math.sin(a);
      leaf.y = tree.y + 3 + 4 * Math.random();
      leaf.gy = landing(leaf.x, leaf.z, tree.y, groundL);
      leaf.vy = 0.5 + 0.5 * Math.random();
      leaf.rest = 0;
      return;
    }
    leaf.y = leaf.gy = PARKED;
    leaf.rest = 1 + 2 * Math.random();
  }

  /** `t`: seconds for the wind. */
  function update(
    dt: number,
    t: number,
    { autumn, leaves: left, snow }: SeasonInfo,
    outdoors: boolean,
    camera: Camera,
  ) {
    mesh.visible = outdoors && autumn > 0.3 && left > 0.05 && snow < 0.2;
    if (!mesh.visible) return;
    const rate = clamp(autumn * (1.2 - 0.4 * left), 0, 1);
    for (let i = 0; i < leaves.length; i++) {
      const leaf = leaves[i];
      if (leaf.y > leaf.gy + 0.01) fall(leaf, dt, t);
      else {
        leaf.rest -= dt;
        if (leaf.rest <= 0) {
          if (Math.random() < rate * dt * 2) respawnLeaf(leaf, camera);
          else leaf.rest = 0.5;
        }
      }
      place(leaf, t);
      mesh.setMatrixAt(i, pose.matrix);
    }
    mesh.instanceMatrix.needsUpdate = true;
  }

  function fall(leaf: FallingLeaf, dt: number, t: number) {
    const { ph, sp } = leaf;
    leaf.x += dt * (0.6 * Math.sin(2 * sp * t + ph) + 0.25);
    leaf.z += dt * 0.4 * Math.cos(1.6 * sp * t + ph);
    leaf.yaw = sp * t + ph;
    leaf.y -= leaf.vy * dt;
    if (leaf.y > leaf.gy + 0.01) return;
    // The wind may have carried it over the kerb.
    leaf.gy = landing(leaf.x, leaf.z, leaf.gy, groundL);
    if (leaf.y > leaf.gy + 0.01) return;
    leaf.y = leaf.gy + 0.005;
    leaf.rest = 2 + 4 * Math.random();
  }

  return { mesh, leaves, update };
}

/** On the ground it lies still, in the air it tumbles. */
function place({ x, y, z, gy, ph, yaw }: FallingLeaf, t: number) {
  pose.position.set(x, y, z);
  if (y <= gy + 0.01) pose.rotation.set(0, yaw, 0);
  else pose.rotation.set(1.2 * Math.sin(3 * t + ph), yaw, 0.9 * Math.cos(2.4 * t + ph));
  pose.scale.setScalar(y < -5 ? 0 : 1);
  pose.updateMatrix();
}
