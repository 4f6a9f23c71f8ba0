// Blades of grass in tufts, which sway in the wind. A lawn is drawn in square cells: those far away are hidden, and
// before that happens their tufts have shrunk to nothing.
import {
  BufferAttribute,
  BufferGeometry,
  Color,
  DoubleSide,
  type InstancedMesh,
  type IUniform,
  MeshStandardMaterial,
} from 'three';
import { type Random, TAU } from '../../core/rng';
import { changed, extended } from '../../room/shadersteps';
import { rng } from '../frame';
import type { TreeSlot } from '../types';
import { batch } from './batch';
import { LAWNS, type Lawn, treeHit, treesOn } from './lawns';

export interface GrassUniforms {
  /** Seconds, for the wind. */
  uTime: IUniform<number>;
  /** Metres from the camera at which no grass is left. */
  uFar: IUniform<number>;
  /** Multiplies the colour of all grass. */
  uGTint: IUniform<Color>;
  /** How far snow covers it, 0 to 1. */
  uGSnow: IUniform<number>;
}

/**
 * One mesh of tufts, with the point from which its distance to the camera is measured.
 */
export interface GrassCell {
  m: InstancedMesh;
  /** The middle of its tufts. */
  x: number;
  z: number;
}

/**
 * Side of a cell in metres. Smaller cells are hidden more precisely but cost more draw calls.
 */
const CELL = 4;
/**
 * `density` is tufts for each square metre.
 */
const FULL = { blades: 16, density: 22 };
const LITE = { blades: 11, density: 10 };

interface Tuft {
  x: number;
  z: number;
}

/**
 * All cells share one geometry and one material, so a change to either shows on both lawns. They
 * differ in their instances only.
 */
export function growGrass(r: Random, trees: readonly TreeSlot[], uniforms: GrassUniforms, lite: boolean) {
  const { blades, density } = lite ? LITE : FULL;
  const look = { geometry: tuftGeo(blades), material: grassMaterial(uniforms) };
  // Side of the square that belongs to one tuft: at a density of 22 about 0.21 m.
  const step = 1 / Math.sqrt(density);
  const cells: GrassCell[] = [];
  for (const lawn of LAWNS) {
    for (const tufts of sown(r, lawn, step, trees)) {
      const m = batch(
        look,
        tufts,
        (o, { x, z }) => {
          o.position.set(x, lawn.y, z);
          o.rotation.y = TAU * r();
          // With the edge's factor a tuft grows to 1.75 times its shape at most, which makes the
          // highest blades some 28 cm.
          const tall = (0.75 + 0.55 * r()) * (lawn.edge(x, z) ? 1.35 : 1);
          o.scale.set(0.8 + 0.5 * r(), tall, 0.8 + 0.5 * r());
        },
        (c) => {
          // Brightness, which multiplies the colours of the blades; red and blue then stray a
          // little from green, so that tufts differ in hue too.
          const l = 0.78 + 0.3 * r();
          c.setRGB(l * (0.94 + 0.12 * r()), l, l * (0.88 + 0.1 * r()));
        },
      );
      // Never divides by zero: `sown` makes a cell only together with its first tuft.
      const mean = (axis: 'x' | 'z') => tufts.reduce((sum, t) => sum + t[axis], 0) / tufts.length;
      cells.push({ m, x: mean('x'), z: mean('z') });
    }
  }
  return cells;
}

/** The tufts of each cell. */
function sown(r: Random, lawn: Lawn, step: number, trees: readonly TreeSlot[]): Iterable<Tuft[]> {
  // A new map for each lawn, so tufts of two lawns never share a cell; `growGrass` sets all of a
  // cell at one lawn's height.
  const cells = new Map<string, Tuft[]>();
  const near = treesOn(lawn, trees);
  for (let x = lawn.x0; x < lawn.x1; x += step) {
    for (let z = lawn.z0; z < lawn.z1; z += step) {
      // One tuft somewhere in each square of the grid: as even as a grid, but without visible
      // rows.
      const tuft = { x: x + step * r(), z: z + step * r() };
      // The last squares may reach past the lawn's far sides.
      if (tuft.x > lawn.x1 || tuft.z > lawn.z1) continue;
      if (lawn.out(tuft.x, tuft.z) || treeHit(near, tuft.x, tuft.z)) continue;
      // Rounds down, not towards zero, so that cells on both sides of zero are equally large: -0.5
      // falls in cell -1, 0.5 in cell 0.
      const key = `${Math.floor(tuft.x / CELL)},${Math.floor(tuft.z / CELL)}`;
      const cell = cells.get(key);
      if (cell) cell.push(tuft);
      else cells.set(key, [tuft]);
    }
  }
  return cells.values();
}

const ROOT = new Color('#2c3f1c');
const TIP = new Color('#6c7d42');
const DRY = new Color('#8e8a58');
/** Corners of a blade: height and offset to the side, as shares. */
const BLADE = [
  [0, -1],
  [0, 1],
  [0.5, -0.7],
  [0.5, 0.7],
  [1, 0],
];
/**
 * Three triangles over the five corners: two for the lower half, one up to the tip.
 */
const FACES = [0, 1, 2, 2, 1, 3, 2, 3, 4];

/**
 * Has its own generator, so its draws do not shift the sequence from which the lawns are sown.
 * Each blade has a place, height, width, facing and lean of its own.
 */
function tuftGeo(blades: number): BufferGeometry {
  const r = rng(77);
  const positions: number[] = [];
  const colors: number[] = [];
  const index: number[] = [];
  const tint = new Color();
  for (let i = 0; i < blades; i++) {
    const at = TAU * r();
    const off = 0.17 * Math.sqrt(r());
    const high = 0.06 + 0.1 * r();
    const wide = 0.009 + 0.009 * r();
    const face = Math.PI * r();
    const lean = high * (0.25 + 0.55 * r());
    const to = TAU * r();
    const tip = r() < 0.15 ? DRY : TIP;
    // Each blade has five corners of its own, so the third one's faces point at corners 10 to 14.
    index.push(...FACES.map((corner) => corner + BLADE.length * i));
    // The lean grows with the square of the height: halfway up a blade has gone a quarter of the
    // way, which bends it instead of tilting it.
    for (const [t, side] of BLADE) {
      positions.push(
        off * Math.cos(at) + side * wide * Math.cos(face) + lean * t * t * Math.cos(to),
        high * t,
        off * Math.sin(at) + side * wide * Math.sin(face) + lean * t * t * Math.sin(to),
      );
      tint.copy(ROOT).lerp(tip, t ** 0.8);
      colors.push(tint.r, tint.g, tint.b);
    }
  }
  const shape = new BufferGeometry().setIndex(index);
  shape.setAttribute('position', new BufferAttribute(new Float32Array(positions), 3));
  shape.setAttribute('color', new BufferAttribute(new Float32Array(colors), 3));
  // Straight up, so that both faces are lit like the lawn.
  const normals = new Float32Array(positions.length).map((_, i) => (i % 3 === 1 ? 1 : 0));
  shape.setAttribute('normal', new BufferAttribute(normals, 3));
  return shape;
}

/**
 * Works in the tuft's own space, before the instance's matrix, so shrinking draws a tuft together
 * at its root. Sway grows with the square of the height and leaves the roots still. With `uFar` at
 * 36, tufts shrink from 23.4 m on and are gone at 36. Snow at 0.5 presses them to 54 % of their
 * height; from 0.95 on nothing is left.
 */
const VERTEX = /* glsl */ `#include <begin_vertex>
{
  vec3 root = (modelMatrix * instanceMatrix * vec4(0.0, 0.0, 0.0, 1.0)).xyz;
  float high = 4.0 * max(transformed.y, 0.0);
  float wind = 0.6 * sin(1.6 * uTime + 0.35 * root.x + 0.22 * root.z)
    + 0.25 * sin(3.7 * uTime + 1.9 * root.x - 1.3 * root.z);
  transformed.xz += wind * high * high * vec2(0.018, 0.010);
  transformed *= 1.0 - smoothstep(0.65 * uFar, uFar, distance(root.xz, cameraPosition.xz));
  transformed.y *= 1.0 - 0.92 * uGSnow;
  transformed *= 1.0 - smoothstep(0.55, 0.95, uGSnow);
}`;

function grassMaterial(uniforms: GrassUniforms) {
  const m = new MeshStandardMaterial({ vertexColors: true, side: DoubleSide, roughness: 0.92 });
  // The shader gets the very uniform objects that the caller holds. Whoever sets their `value`
  // changes the grass without a new compilation; replacing an object would have no effect.
  m.onBeforeCompile = (shader) => {
    Object.assign(shader.uniforms, uniforms);
    shader.vertexShader = changed(shader.vertexShader, {
      common: '#include <common>\nuniform float uTime, uFar, uGSnow;',
      begin_vertex: VERTEX,
    });
    // three turns the normal round on the back of a double-sided face. Taking it from `vNormal`
    // again undoes this, so a blade is equally bright from both sides.
    shader.fragmentShader = extended(shader.fragmentShader, {
      common: 'uniform vec3 uGTint;',
      color_fragment: 'diffuseColor.rgb *= uGTint;',
      normal_fragment_begin: 'normal = normalize(vNormal);',
    });
  };
  // By this name the seasons know that snow presses it down.
  m.customProgramCacheKey = () => 'valtrop-grass';
  return m;
}
