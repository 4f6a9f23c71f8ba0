// The soft dark patch under whatever stands on the floor. The room's light casts no shadows, and without a patch things
// seem to float.
import { InstancedMesh, Matrix4, Mesh, MeshBasicMaterial, PlaneGeometry } from 'three';
import { once } from './lazy';
import { canvasTex } from './plant/kit';

const SIZE = 64;
/** How far the patch reaches beyond a footprint, as a share of it. */
const SPREAD = 1.35;
/** Above the floor, the mats and whatever else lies flat. */
export const HEIGHT = 0.006;
const DARK = { square: 0.55, round: 0.6 };

const alone = once(
  () =>
    new MeshBasicMaterial({
      map: canvasTex(2 * SIZE, SIZE, draw),
      transparent: true,
      depthWrite: false,
      polygonOffset: true,
      polygonOffsetFactor: -2,
    }),
);
/** Drawn with the same material, one by one and all at once, the renderer would look for its shader anew each time. */
const together = once(() => alone().clone());
/** Shows the left half of the picture, or the right one. */
const flat = (half: number) => {
  const g = new PlaneGeometry(1, 1).rotateX(-Math.PI / 2);
  const { uv } = g.attributes;
  for (let i = 0; i < uv.count; i++) uv.setX(i, (uv.getX(i) + half) / 2);
  return g;
};
const square = once(() => flat(0));
const round = once(() => flat(1));

/** Black that is densest in the middle and ends in a rounded rectangle, and beside it in a circle. */
function draw(g: CanvasRenderingContext2D) {
  const image = g.createImageData(2 * SIZE, SIZE);
  const fade = (away: number, over = 0.5) => {
    const t = Math.min(1, Math.max(0, (1 - away) / over));
    return t * t * (3 - 2 * t);
  };
  const off = (k: number) => Math.abs((2 * (k + 0.5)) / SIZE - 1);
  const set = (x: number, y: number, dark: number) => {
    image.data[4 * (2 * SIZE * y + x) + 3] = 255 * dark;
  };
  for (let y = 0; y < SIZE; y++)
    for (let x = 0; x < SIZE; x++) {
      set(x, y, DARK.square * fade(off(x)) * fade(off(y)));
      set(SIZE + x, y, DARK.round * fade(Math.hypot(off(x), off(y)), 0.7));
    }
  g.putImageData(image, 0, 0);
}

/** For a footprint of this size; belongs into the group of the thing that casts it. */
export function shade(width: number, depth: number) {
  const m = new Mesh(square(), alone());
  m.scale.set(width * SPREAD, 1, depth * SPREAD);
  m.position.y = HEIGHT;
  // It must not make the thing wider than it is for whoever walks past.
  m.userData.noCollide = true;
  m.raycast = () => {};
  return m;
}

const matrix = new Matrix4();

/** Many patches drawn at once, each a metre wide until its matrix is set. */
export function patches(shape: 'square' | 'round', count: number) {
  const m = new InstancedMesh(shape === 'square' ? square() : round(), together(), count);
  m.frustumCulled = false;
  m.raycast = () => {};
  m.userData.noCollide = true;
  return m;
}

/** One patch for each of many round things. */
export function shades(count: number) {
  const m = patches('round', count);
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
