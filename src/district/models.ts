// The city's models: cars, things of café and street, the skyline. Their files keep numbers small, in ways that only a
// graphics card reads; here they become plain again, so that whoever gets a model may measure, merge and change it.
import {
  Box3,
  BufferAttribute,
  BufferGeometry,
  Group,
  Mesh,
  type MeshStandardMaterial,
  type Object3D,
  Points,
  type Source,
} from 'three';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { light } from '../room/texfiles';

export interface Model {
  /** Its meshes, one for each material, in the frame of the model. */
  scene: Group;
  /** What it takes up. */
  box: Box3;
}

const loader = new GLTFLoader();

const expected = new Map<string, Promise<Model>>();

/** Long before they are needed: files come while the page is busy with other things. */
export function expectModels(names: readonly string[]) {
  for (const name of names) {
    if (expected.has(name)) continue;
    const model = read(name);
    // Whoever needs it will hear of it.
    model.catch(() => {});
    expected.set(name, model);
  }
}

/** Loads `models/NAME.json` with its numbers; rejects when either file is missing or broken. */
export function loadModel(name: string): Promise<Model> {
  const model = expected.get(name) ?? read(name);
  expected.delete(name);
  return model;
}

async function read(name: string): Promise<Model> {
  const { scene: file } = await loader.loadAsync(`models/${name}.json`);
  await lighten(file);
  file.updateMatrixWorld(true);
  const scene = new Group();
  scene.name = name;
  scene.userData = file.userData;
  file.traverse((part) => {
    if (!(part instanceof Mesh || part instanceof Points)) return;
    const whole = part.clone(false);
    whole.geometry = plain(part.geometry).applyMatrix4(part.matrixWorld);
    whole.matrix.identity().decompose(whole.position, whole.quaternion, whole.scale);
    // It is finished as it is.
    whole.userData.noStyle = true;
    scene.add(whole);
  });
  return { scene, box: new Box3().setFromObject(scene) };
}

/** Its pictures as the quality wants them. */
async function lighten(file: Object3D) {
  const pictures = new Set<Source<ImageBitmap>>();
  file.traverse((part) => {
    const { material } = part as Partial<Mesh<BufferGeometry, MeshStandardMaterial>>;
    if (material?.map) pictures.add(material.map.source as Source<ImageBitmap>);
  });
  for (const picture of pictures) picture.data = await light(picture.data);
}

/** The same shape in plain numbers. */
function plain(packed: BufferGeometry): BufferGeometry {
  const shape = new BufferGeometry().setIndex(packed.index);
  for (const [name, from] of Object.entries(packed.attributes)) {
    const { count, itemSize } = from;
    const numbers = new Float32Array(count * itemSize);
    for (let i = 0; i < count; i++) {
      for (let k = 0; k < itemSize; k++) numbers[i * itemSize + k] = from.getComponent(i, k);
    }
    shape.setAttribute(name, new BufferAttribute(numbers, itemSize));
  }
  return shape;
}
