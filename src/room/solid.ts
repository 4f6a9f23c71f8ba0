// Still parts of many plain colours as one mesh, which is one draw call: colour, roughness and metalness travel with
// the corners instead of the material.
import {
  BufferAttribute,
  BufferGeometry,
  Color,
  Euler,
  FrontSide,
  Matrix3,
  Matrix4,
  Mesh,
  MeshStandardMaterial,
  type MeshStandardMaterialParameters,
  type Object3D,
  Quaternion,
  Vector3,
} from 'three';
import { board } from './furniture/shapes';
import { once } from './lazy';

export interface Finish {
  color: string;
  /** 0.6 when missing. */
  roughness?: number;
  metalness?: number;
  /** Where the part's print lies in the picture that the mesh has for a map: left, bottom, right, top, 0 to 1. */
  print?: readonly [number, number, number, number];
}

/** Edges are chamfered by this much: they catch the light. */
const BEVEL = 0.003;

const SMOOTHNESS = /* glsl */ `roughnessFactor *= vFinish.x;`;
const METAL = /* glsl */ `metalnessFactor *= vFinish.y;`;

/** A material for meshes made by `Solid`; a map is multiplied with the parts' colours. */
export function finished(parameters: MeshStandardMaterialParameters = {}) {
  const m = new MeshStandardMaterial({ vertexColors: true, roughness: 1, metalness: 1, ...parameters });
  m.onBeforeCompile = (shader) => {
    shader.vertexShader = shader.vertexShader
      .replace('#include <common>', '#include <common>\nattribute vec2 finish;\nvarying vec2 vFinish;')
      .replace('#include <begin_vertex>', '#include <begin_vertex>\nvFinish = finish;');
    shader.fragmentShader = shader.fragmentShader
      .replace('#include <common>', '#include <common>\nvarying vec2 vFinish;')
      .replace('#include <roughnessmap_fragment>', `#include <roughnessmap_fragment>\n${SMOOTHNESS}`)
      .replace('#include <metalnessmap_fragment>', `#include <metalnessmap_fragment>\n${METAL}`);
  };
  m.customProgramCacheKey = () => 'finish';
  return m;
}

const plain = once(finished);

const matrix = new Matrix4();
const turn = new Matrix3();
const spin = new Quaternion();
const angles = new Euler();
const point = new Vector3();
const size = new Vector3();
const tint = new Color();

export class Solid {
  private readonly positions: number[] = [];
  private readonly normals: number[] = [];
  private readonly uvs: number[] = [];
  private readonly colors: number[] = [];
  private readonly finishes: number[] = [];
  private readonly index: number[] = [];

  get empty() {
    return this.index.length === 0;
  }

  /** Takes a copy of the geometry at this place, turned by the angles about x, y and z. Frees the geometry. */
  add(geometry: BufferGeometry, finish: Finish, x = 0, y = 0, z = 0, rx = 0, ry = 0, rz = 0) {
    matrix.compose(point.set(x, y, z), spin.setFromEuler(angles.set(rx, ry, rz)), size.set(1, 1, 1));
    return this.addAt(geometry, finish, matrix);
  }

  addAt(geometry: BufferGeometry, { color, roughness = 0.6, metalness = 0, print }: Finish, at: Matrix4) {
    const { position, normal, uv } = geometry.attributes;
    const first = this.positions.length / 3;
    turn.getNormalMatrix(at);
    tint.set(color);
    for (let i = 0; i < position.count; i++) {
      point.fromBufferAttribute(position, i).applyMatrix4(at);
      this.positions.push(point.x, point.y, point.z);
      point.fromBufferAttribute(normal, i).applyMatrix3(turn).normalize();
      this.normals.push(point.x, point.y, point.z);
      const [u, v] = uv ? [uv.getX(i), uv.getY(i)] : [0, 0];
      if (print) this.uvs.push(print[0] + u * (print[2] - print[0]), print[1] + v * (print[3] - print[1]));
      else this.uvs.push(u, v);
      this.colors.push(tint.r, tint.g, tint.b);
      this.finishes.push(roughness, metalness);
    }
    const { index } = geometry;
    const count = index ? index.count : position.count;
    for (let i = 0; i < count; i++) this.index.push(first + (index ? index.getX(i) : i));
    geometry.dispose();
    return this;
  }

  /** A box with chamfered edges, centred on its place. */
  box(w: number, h: number, d: number, finish: Finish, ...at: number[]) {
    return this.add(board(w, h, d, BEVEL), finish, ...at);
  }

  /**
   * Takes over the still, plain-coloured parts that stand directly in the group, and leaves the others: what has a
   * name, children, user data, a texture, a glow or anything else that corners cannot carry.
   */
  absorb(group: Object3D) {
    for (const part of [...group.children]) {
      if (!(part instanceof Mesh) || !isPlain(part)) continue;
      part.removeFromParent();
      part.updateMatrix();
      const { color, roughness, metalness } = part.material as MeshStandardMaterial;
      this.addAt(part.geometry, { color: `#${color.getHexString()}`, roughness, metalness }, part.matrix);
    }
    return this;
  }

  /** Darkens what is here so far by the share of the light that reaches each point. */
  dim(light: (x: number, y: number, z: number) => number) {
    for (let i = 0; i < this.positions.length; i += 3) {
      const l = light(this.positions[i], this.positions[i + 1], this.positions[i + 2]);
      for (let k = i; k < i + 3; k++) this.colors[k] *= l;
    }
    return this;
  }

  mesh(material: MeshStandardMaterial = plain(), shadow = true) {
    const g = new BufferGeometry();
    const set = (name: string, values: number[], n: number) =>
      g.setAttribute(name, new BufferAttribute(new Float32Array(values), n));
    set('position', this.positions, 3);
    set('normal', this.normals, 3);
    set('uv', this.uvs, 2);
    set('color', this.colors, 3);
    set('finish', this.finishes, 2);
    g.setIndex(this.index);
    const m = new Mesh(g, material);
    m.castShadow = shadow;
    m.receiveShadow = true;
    return m;
  }
}

function isPlain({ material: m, name, children, userData, visible }: Mesh) {
  const marked = Object.keys(userData).some((key) => key !== 'noStyle');
  if (name || children.length || marked || !visible || !(m instanceof MeshStandardMaterial)) return false;
  const bare = !m.map && !m.normalMap && !m.bumpMap && !m.alphaMap && !m.emissiveMap && !m.emissive.getHex();
  return bare && !m.transparent && !m.vertexColors && m.side === FrontSide && m.visible;
}
