// What every plant is made of: painted textures, materials that sway in the wind, the shapes of leaves and flowers,
// and the two ways to put them together: instances (`IM`) and tubes (`Tube`). Knows nothing of the game's plants.
// Textures, materials and shapes are made at first use and shared, so nobody changes or frees them.
import {
  DoubleSide,
  Matrix4,
  MeshDepthMaterial,
  MeshStandardMaterial,
  RGBADepthPacking,
  Vector3,
} from 'three';
import type { Vec3 } from '../../core/rng';
import { lazy } from '../lazy';
import { patch } from './shader';
import { cotyTex, leafTex } from './textures';

export { G } from './geometry';
export { IM } from './instances';
export { patch, U } from './shader';
export { canvasTex, cotyTex, dot, feltTex, leafHW, leafTex, soilTex } from './textures';
export { Tube } from './tube';

const cutOut = { alphaTest: 0.5, side: DoubleSide, roughness: 0.6 };

/** The instance colour multiplies the material's colour or texture. */
export const M = lazy({
  stem: () => patch(new MeshStandardMaterial({ vertexColors: true, roughness: 0.72, side: DoubleSide })),
  leaf: () => patch(new MeshStandardMaterial({ map: leafTex(), ...cutOut }), { leaf: true }),
  coty: () => patch(new MeshStandardMaterial({ map: cotyTex(), ...cutOut }), { leaf: true }),
  bud: () => patch(new MeshStandardMaterial({ roughness: 0.58 }), { frost: true }),
  pistil: () => patch(new MeshStandardMaterial({ roughness: 0.5 })),
  /** Shadows in the outline of a leaf; they do not sway. */
  leafDepth: () => new MeshDepthMaterial({ map: leafTex(), alphaTest: 0.5, depthPacking: RGBADepthPacking }),
  cotyDepth: () => new MeshDepthMaterial({ map: cotyTex(), alphaTest: 0.5, depthPacking: RGBADepthPacking }),
});

const scratch = new Matrix4();

/** The matrix with the axes X, Y, Z at the point p. The same matrix every time: use it before the next call. */
export function basis(p: Vec3, X: Vec3, Y: Vec3, Z: Vec3, sx: number, sy: number, sz: number): Matrix4 {
  const m = scratch.elements;
  m[0] = X.x * sx;
  m[1] = X.y * sx;
  m[2] = X.z * sx;
  m[4] = Y.x * sy;
  m[5] = Y.y * sy;
  m[6] = Y.z * sy;
  m[8] = Z.x * sz;
  m[9] = Z.y * sz;
  m[10] = Z.z * sz;
  m[12] = p.x;
  m[13] = p.y;
  m[14] = p.z;
  return scratch;
}

export type AxisPair = [X: Vector3, Z: Vector3];

/** Two unit axes across the unit axis Y, turned about it by `rot`; written into `out` when given. */
export function frame(Y: Vec3, rot = 0, out: AxisPair = [new Vector3(), new Vector3()]): AxisPair {
  const [X, Z] = out;
  // Y × up, or Y × the x axis where Y is nearly upright.
  if (Math.abs(Y.y) < 0.95) X.set(-Y.z, 0, Y.x).normalize();
  else X.set(0, Y.z, -Y.y).normalize();
  cross(Z, X, Y);
  if (rot !== 0) {
    const cos = Math.cos(rot);
    const sin = Math.sin(rot);
    X.set(X.x * cos + Z.x * sin, X.y * cos + Z.y * sin, X.z * cos + Z.z * sin);
    cross(Z, X, Y);
  }
  return out;
}

function cross(out: Vector3, a: Vec3, b: Vec3) {
  out.set(a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x);
}
