// The soft dark patch under whatever stands on the floor. The room's light casts no shadows, and without a patch things
// seem to float.
import { InstancedMesh, Matrix4, Mesh, MeshBasicMaterial, PlaneGeometry } from 'three';
import { once } from './lazy';
import { canvasTex } from './plantkit';

const SIZE = 64;
/** How far the patch reaches beyond a footprint, as a share of it. */
const SPREAD = 1.35;
/** Above the floor, the mats and whatever else lies flat. */
const HEIGHT = 0.006;

const material = once(
  () =>
    new MeshBasicMaterial({
      map: canvasTex(SIZE, SIZE, draw),
      transparent: true,
      depthWrite: false,
      polygonOffset: true,
      polygonOffsetFactor: -2,
    }),
);
const flat = once(() => new PlaneGeometry(1, 1).rotateX(-Math.PI / 2));

/** Black that is densest in the middle and ends in a rounded rectangle. */
function draw(g: CanvasRenderingContext2D) {
  const image = g.createImageData(SIZE, SIZE);
  const fade = (k: number) => {
    const away = Math.abs((2 * (k + 0.5)) / SIZE - 1);
    const t = Math.min(1, Math.max(0, (1 - away) / 0.5));
    return t * t * (3 - 2 * t);
  };
  for (let y = 0; y < SIZE; y++)
    for (let x = 0; x < SIZE; x++) image.data[4 * (y * SIZE + x) + 3] = 255 * 0.55 * fade(x) * fade(y);
  g.putImageData(image, 0, 0);
}

/** For a footprint of this size; belongs into the group of the thing that casts it. */
export function shade(width: number, depth: number) {
  const m = new Mesh(flat(), material());
  m.scale.set(width * SPREAD, 1, depth * SPREAD);
  m.position.y = HEIGHT;
  // It must not make the thing wider than it is for whoever walks past.
  m.userData.noCollide = true;
  m.raycast = () => {};
  return m;
}

const matrix = new Matrix4();

/** One patch for each of many round things. */
export function shades(count: number) {
  const m = new InstancedMesh(flat(), material(), count);
  m.frustumCulled = false;
  m.raycast = () => {};
  m.userData.noCollide = true;
  matrix.makeScale(0, 0, 0);
  for (let i = 0; i < count; i++) m.setMatrixAt(i, matrix);
  return {
    mesh: m,
    /** A radius of 0 takes the patch away; `floor` is what the thing stands on. */
    set(i: number, x: number, z: number, radius: number, floor = 0) {
      const s = 2 * radius * SPREAD;
      matrix.makeScale(s, s ? 1 : 0, s).setPosition(x, floor + HEIGHT, z);
      m.setMatrixAt(i, matrix);
      m.instanceMatrix.needsUpdate = true;
    },
  };
}
