// The photographer of the catalogues: every thing at the same angle in the same light, on nothing.
import {
  ACESFilmicToneMapping,
  Box3,
  Color,
  DefaultLoadingManager,
  DirectionalLight,
  DoubleSide,
  Group,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  PCFShadowMap,
  PerspectiveCamera,
  PlaneGeometry,
  PMREMGenerator,
  Scene,
  Sphere,
  Vector3,
  WebGLRenderer,
} from 'three';
import { things } from './things';

/** Larger than the icon: it is made smaller afterwards, which smooths its edges. */
const SIDE = 1024;
const FROM = new Vector3(0.36, 0.42, 1).normalize();
const FOV = 20;

const renderer = new WebGLRenderer({ alpha: true, antialias: true, preserveDrawingBuffer: true });
renderer.setSize(SIDE, SIDE);
renderer.toneMapping = ACESFilmicToneMapping;
renderer.toneMappingExposure = 1;
renderer.shadowMap.enabled = true;
renderer.shadowMap.type = PCFShadowMap;

const scene = new Scene();
scene.environment = new PMREMGenerator(renderer).fromScene(softboxes(), 0.02).texture;

const key = new DirectionalLight('#fff1de', 1.5);
key.position.set(-2, 3, 2.6);
key.castShadow = true;
key.shadow.mapSize.set(2048, 2048);
key.shadow.normalBias = 0.01;
Object.assign(key.shadow.camera, { left: -1.1, right: 1.1, top: 1.1, bottom: -1.1, far: 8 });
scene.add(key);

const camera = new PerspectiveCamera(FOV, 1, 0.1, 20);
camera.position.copy(FROM).multiplyScalar(1.02 / Math.sin((FOV / 2) * (Math.PI / 180)));
camera.lookAt(0, 0, 0);

/**
 * The lamps of a product photographer, as seen by what shines. Tall ones stand a little behind on both sides: dark
 * things need bright edges on the shop's dark panels.
 */
function softboxes() {
  const studio = new Scene();
  studio.background = new Color(0.16, 0.155, 0.15);
  const boxes: [x: number, y: number, z: number, width: number, height: number, light: number][] = [
    [-4, 0, 1.4, 1.2, 9, 6],
    [4, 0, -1.4, 1.4, 9, 9],
    [-3.4, 0, -2.8, 1.2, 9, 9],
    [0, 5, 0.5, 5, 4, 4],
  ];
  for (const [x, y, z, width, height, light] of boxes) {
    const material = new MeshBasicMaterial({
      color: new Color(light, 0.96 * light, 0.9 * light),
      side: DoubleSide,
    });
    const box = new Mesh(new PlaneGeometry(width, height), material);
    box.position.set(x, y, z);
    box.lookAt(0, 0, 0);
    studio.add(box);
  }
  return studio;
}

let pictures: Promise<void> | undefined;
DefaultLoadingManager.onStart = () => {
  pictures = new Promise((resolve) => {
    DefaultLoadingManager.onLoad = resolve;
  });
};

/** Large and small things alike fill a ball of radius 1, so that one set of lights does for all. */
function unitSized(thing: Object3D) {
  thing.updateMatrixWorld(true);
  const { center, radius } = new Box3().setFromObject(thing).getBoundingSphere(new Sphere());
  const stand = new Group();
  stand.scale.setScalar(1 / radius);
  stand.position.copy(center).divideScalar(-radius);
  return stand.add(thing);
}

const icons = {
  names: () => [...things.keys()],
  async take(name: string) {
    const build = things.get(name);
    if (!build) throw new Error(`Nothing is called ${name}.`);
    const thing = unitSized(build());
    await pictures;
    scene.add(thing);
    renderer.render(scene, camera);
    scene.remove(thing);
    return renderer.domElement.toDataURL('image/png');
  },
};
export type Icons = typeof icons;
Object.assign(window, { icons });
