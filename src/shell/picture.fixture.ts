// A small picture with lights and materials of all kinds, to see whether a change to the shaders shows.
import {
  BoxGeometry,
  DirectionalLight,
  HemisphereLight,
  Mesh,
  MeshPhysicalMaterial,
  MeshStandardMaterial,
  PerspectiveCamera,
  PointLight,
  Scene,
  SphereGeometry,
  SpotLight,
  UnsignedByteType,
  WebGLRenderer,
  WebGLRenderTarget,
} from 'three';

const SIZE = 48;

/**
 * A box and a coated ball on a floor below lamps of all kinds, some of them off, two with shadows. `prepare` may change
 * the renderer before.
 */
export function picture(prepare?: (renderer: WebGLRenderer) => void) {
  const renderer = new WebGLRenderer();
  prepare?.(renderer);
  renderer.shadowMap.enabled = true;
  const scene = new Scene();
  const spot = (x: number, power: number, shadow = false) => {
    const light = new SpotLight('#9cf', power, 0, 0.7, 0.3);
    light.position.set(x, 3, 1);
    light.castShadow = shadow;
    return light;
  };
  const point = (x: number, power: number) => {
    const light = new PointLight('#fc9', power);
    light.position.set(x, 1.5, 1.5);
    return light;
  };
  const sun = new DirectionalLight('#fff', 0.4);
  sun.position.set(1, 2, 1);
  sun.castShadow = true;
  scene.add(spot(-1, 0), spot(1, 20, true), spot(0, 12), point(-1, 3), point(0, 0), point(1.2, 2), sun);
  scene.add(new HemisphereLight('#48f', '#630', 0.5));
  const floor = new Mesh(new BoxGeometry(6, 0.1, 6), new MeshStandardMaterial({ roughness: 0.4 }));
  const box = new Mesh(new BoxGeometry(), new MeshStandardMaterial({ color: '#c66' }));
  box.position.y = 0.55;
  box.castShadow = floor.receiveShadow = true;
  const coat = { clearcoat: 1, sheen: 1, sheenColor: '#4f8', iridescence: 1, anisotropy: 0.8 };
  const ball = new Mesh(new SphereGeometry(0.5), new MeshPhysicalMaterial({ roughness: 0.5, ...coat }));
  ball.position.set(1.1, 0.55, 0.4);
  scene.add(floor, box, ball);
  const camera = new PerspectiveCamera(50, 1, 0.1, 20);
  camera.position.set(2, 2.5, 4);
  camera.lookAt(0, 0.3, 0);
  const target = new WebGLRenderTarget(SIZE, SIZE, { type: UnsignedByteType });
  renderer.setRenderTarget(target);
  renderer.render(scene, camera);
  const pixels = new Uint8Array(4 * SIZE * SIZE);
  renderer.readRenderTargetPixels(target, 0, 0, SIZE, SIZE, pixels);
  renderer.dispose();
  renderer.forceContextLoss();
  return pixels;
}

/** Of 255, and over all pixels and colours. */
export const difference = (a: Uint8Array, b: Uint8Array) => Math.max(...a.map((v, i) => Math.abs(v - b[i])));
