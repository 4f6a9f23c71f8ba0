// The trees along streets and canals, in park and yard. Each design is drawn near and far, each time with one mesh of
// wood and one of leaves for all its trees.
import {
  Box3,
  type BufferGeometry,
  type Camera,
  InstancedMesh,
  LOD,
  Matrix4,
  type Object3D,
  Quaternion,
  type Texture,
  Vector3,
} from 'three';
import { loadModel } from './models';
import { areaAround, type Sight } from './sight';
import { cardsOf, type Place, REPEATS } from './trees/cards';
import { type Look, leafLook, uTime, woodLook } from './trees/materials';
import type { TreeSlot } from './types';

/** What the file tells of a design: the radius of its crown, and where its leaves lie in their picture. */
export interface TreeDesign {
  name: string;
  radius: number;
  near: Place;
  far: Place;
}

interface Tree {
  x: number;
  z: number;
  matrix: Matrix4;
  /** Metres: of its crown, and up to its top. */
  radius: number;
  height: number;
  /** It is drawn near. */
  close: boolean;
}

interface Kind {
  near: InstancedMesh[];
  far: InstancedMesh[];
  trees: Tree[];
}

/** From this share of its width on, the picture of wood shows twigs. */
const TWIGS = 2 / 3;
/** Metres from which trees are drawn simpler. */
const AWAY = { full: 22, lite: 9 };
/** Metres that the viewer goes before trees are looked at again. */
const STEP = 1;

/** Adds one tree for every slot, its crown as wide as the slot allows; `lite` draws them simpler from nearer by. */
export async function plantTrees(world: Object3D, slots: readonly TreeSlot[], { lite = false } = {}) {
  const { scene } = await loadModel('trees');
  const designs: TreeDesign[] = scene.userData.designs;
  /** Part of a design, as a mesh or as points. */
  const part = (name: string) =>
    scene.getObjectByName(name) as Object3D & { geometry: BufferGeometry; material: { map: Texture } };
  const bark = part(`${designs[0].name}-near-wood`).material.map;
  bark.repeat.y = REPEATS;
  const wood = woodLook(bark);
  wood.material.userData.twigs = TWIGS;
  const leaves = leafLook(part(`${designs[0].name}-near-leaves`).material.map);

  const kinds = designs.map((design, k): Kind => {
    const top = new Box3().setFromObject(part(`${design.name}-near-wood`)).max.y;
    const trees = slots
      .filter((slot) => slot.k === k)
      .map((slot) => ({
        x: slot.x,
        z: slot.z,
        matrix: standing(slot, design),
        radius: slot.mr,
        height: slot.y + slot.s * top,
        close: false,
      }));
    const meshes = (level: 'near' | 'far') => {
      const shape = (what: string) => part(`${design.name}-${level}-${what}`).geometry;
      return [
        instanced(shape('wood'), wood, trees.length),
        instanced(cardsOf(shape('leaves'), design[level]), leaves, trees.length),
      ];
    };
    return { near: meshes('near'), far: meshes('far'), trees };
  });
  const trees = new Trees(
    kinds.filter((kind) => kind.trees.length),
    lite ? AWAY.lite : AWAY.full,
  );
  world.add(trees);
  return trees;
}

/** The renderer tells it from where it is seen, before it draws. */
class Trees extends LOD {
  private readonly seenFrom = new Vector3(Number.POSITIVE_INFINITY, 0, 0);

  constructor(
    private readonly kinds: readonly Kind[],
    private readonly away: number,
  ) {
    super();
    this.name = 'trees';
    for (const { near, far } of kinds) this.add(...near, ...far);
    this.choose(this.seenFrom);
  }

  override update(camera: Camera) {
    uTime.value = performance.now() / 1000;
    eye.setFromMatrixPosition(camera.matrixWorld);
    if (eye.distanceTo(this.seenFrom) < STEP) return;
    this.seenFrom.copy(eye);
    this.choose(this.worldToLocal(eye));
  }

  /** Adds the meshes to the list of which no tree is in sight. Their shadows may be. */
  outOfSight(sight: Sight, list: Object3D[]) {
    for (const { near, far, trees } of this.kinds) {
      if (!inSight(trees, true, sight)) list.push(...near);
      if (!inSight(trees, false, sight)) list.push(...far);
    }
  }

  /** Gives each tree its place in the near or the far meshes. */
  private choose({ x, z }: Vector3) {
    for (const { near, far, trees } of this.kinds) {
      let close = 0;
      let distant = 0;
      for (const tree of trees) {
        tree.close = Math.hypot(tree.x - x, tree.z - z) < this.away;
        const place = tree.close ? close++ : distant++;
        for (const mesh of tree.close ? near : far) mesh.setMatrixAt(place, tree.matrix);
      }
      for (const mesh of near) show(mesh, close);
      for (const mesh of far) show(mesh, distant);
    }
  }
}

const eye = new Vector3();

function inSight(trees: readonly Tree[], close: boolean, sight: Sight): boolean {
  for (const tree of trees)
    if (tree.close === close && !sight.misses(areaAround(tree, tree.radius), tree.height)) return true;
  return false;
}

function show(mesh: InstancedMesh, count: number) {
  mesh.count = count;
  mesh.visible = count > 0;
  mesh.instanceMatrix.needsUpdate = true;
}

function instanced(shape: BufferGeometry, { material, shadow }: Look, count: number) {
  const mesh = new InstancedMesh(shape, material, count);
  mesh.customDepthMaterial = shadow;
  mesh.castShadow = true;
  mesh.receiveShadow = true;
  mesh.frustumCulled = false;
  mesh.userData.noCollide = true;
  mesh.raycast = () => {};
  return mesh;
}

/** Each place has a turn of its own, so that neighbours look different. */
function standing({ x, y, z, s, mr }: TreeSlot, { radius }: TreeDesign) {
  const turn = new Quaternion().setFromAxisAngle(UP, x * 12.9 + z * 78.2);
  const width = mr / radius;
  return new Matrix4().compose(new Vector3(x, y, z), turn, new Vector3(width, s, width));
}
const UP = new Vector3(0, 1, 0);
