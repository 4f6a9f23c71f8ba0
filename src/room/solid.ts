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
import { fromCorners } from './shadersteps';

export interface Finish {
  color: string;
  /** 0.6 when missing. */
  roughness?: number;
  metalness?: number;
  /** Where the part's print lies in the picture that the mesh has for a map: left, bottom, right, top, 0 to 1. */
  print?: readonly [number, number, number, number];
}

const WHOLE = [0, 0, 1, 1] as const;

/** Edges are chamfered by this much: they catch the light. */
const BEVEL = 0.003;

/** A material for meshes made by `Solid`; a map is multiplied with the parts' colours. */
export function finished(parameters: MeshStandardMaterialParameters = {}) {
  const m = new MeshStandardMaterial({ vertexColors: true, roughness: 1, metalness: 1, ...parameters });
  m.onBeforeCompile = (shader) =>
    fromCorners(shader, 'vec2', 'finish', {
      roughnessmap_fragment: 'roughnessFactor *= vFinish.x;',
      metalnessmap_fragment: 'metalnessFactor *= vFinish.y;',
    });
  m.customProgramCacheKey = () => 'finish';
  return m;
}

const plain = once(finished);

/** Lists that are no longer written to. The next solid goes on with them: making and clearing lists takes long. */
const spare: Float32Array[] = [];
const MOST_SPARE = 10;
const LONGEST_SPARE = 65_536;

/** Numbers that become more: a plain list of so many takes several times as long. */
class Floats {
  data = spare.pop() ?? new Float32Array(3072);
  length = 0;

  /** Makes room for n more and says where it begins. */
  grow(n: number) {
    const at = this.length;
    this.length += n;
    if (this.length > this.data.length) {
      const more = new Float32Array(2 * this.length);
      more.set(this.data);
      this.data = more;
    }
    return at;
  }

  /** All numbers, in a list of their own. */
  taken() {
    const { data } = this;
    if (spare.length < MOST_SPARE && data.length <= LONGEST_SPARE) spare.push(data);
    this.data = data.slice(0, this.length);
    return this.data;
  }
}

type Attribute = BufferGeometry['attributes'][string];

/** The numbers of an attribute, one corner after another. */
function numbers(attribute: Attribute): ArrayLike<number> {
  if (attribute instanceof BufferAttribute && !attribute.normalized) return attribute.array;
  const { count, itemSize } = attribute;
  return Float32Array.from({ length: count * itemSize }, (_, i) =>
    attribute.getComponent(Math.floor(i / itemSize), i % itemSize),
  );
}

const matrix = new Matrix4();
const turn = new Matrix3();
const spin = new Quaternion();
const angles = new Euler();
const point = new Vector3();
const size = new Vector3();
const tint = new Color();

export class Solid {
  private readonly positions = new Floats();
  private readonly normals = new Floats();
  private readonly uvs = new Floats();
  private readonly colors = new Floats();
  private readonly finishes = new Floats();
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
    // Buds say how much light reaches into them.
    const { position, normal, uv, aLight } = geometry.attributes;
    const { count: corners } = position;
    const first = this.positions.length / 3;
    tint.set(color);
    const e = at.elements;
    const t = turn.getNormalMatrix(at).elements;
    const from = numbers(position);
    const facing = numbers(normal);
    const uvs = uv && numbers(uv);
    const [left, bottom, right, top] = print ?? WHOLE;
    let at3 = this.positions.grow(3 * corners);
    let at2 = this.uvs.grow(2 * corners);
    this.normals.grow(3 * corners);
    this.colors.grow(3 * corners);
    this.finishes.grow(2 * corners);
    const { positions, normals, colors, finishes } = this;
    for (let i = 0; i < corners; i++, at3 += 3, at2 += 2) {
      const x = from[3 * i];
      const y = from[3 * i + 1];
      const z = from[3 * i + 2];
      positions.data[at3] = e[0] * x + e[4] * y + e[8] * z + e[12];
      positions.data[at3 + 1] = e[1] * x + e[5] * y + e[9] * z + e[13];
      positions.data[at3 + 2] = e[2] * x + e[6] * y + e[10] * z + e[14];
      const a = facing[3 * i];
      const b = facing[3 * i + 1];
      const c = facing[3 * i + 2];
      const nx = t[0] * a + t[3] * b + t[6] * c;
      const ny = t[1] * a + t[4] * b + t[7] * c;
      const nz = t[2] * a + t[5] * b + t[8] * c;
      const long = Math.sqrt(nx * nx + ny * ny + nz * nz) || 1;
      normals.data[at3] = nx / long;
      normals.data[at3 + 1] = ny / long;
      normals.data[at3 + 2] = nz / long;
      const light = aLight ? aLight.getX(i) : 1;
      colors.data[at3] = tint.r * light;
      colors.data[at3 + 1] = tint.g * light;
      colors.data[at3 + 2] = tint.b * light;
      this.uvs.data[at2] = left + (uvs ? uvs[2 * i] : 0) * (right - left);
      this.uvs.data[at2 + 1] = bottom + (uvs ? uvs[2 * i + 1] : 0) * (top - bottom);
      finishes.data[at2] = roughness;
      finishes.data[at2 + 1] = metalness;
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
      if (!isPlain(part) || part.material.map) continue;
      part.removeFromParent();
      part.updateMatrix();
      const { color, roughness, metalness } = part.material;
      this.addAt(part.geometry, { color: `#${color.getHexString()}`, roughness, metalness }, part.matrix);
    }
    return this;
  }

  /** Darkens what is here so far by the share of the light that reaches each point. */
  dim(light: (x: number, y: number, z: number) => number) {
    const { data } = this.positions;
    for (let i = 0; i < this.positions.length; i += 3) {
      const l = light(data[i], data[i + 1], data[i + 2]);
      for (let k = i; k < i + 3; k++) this.colors.data[k] *= l;
    }
    return this;
  }

  mesh(material: MeshStandardMaterial = plain(), shadow = true) {
    const g = new BufferGeometry();
    const set = (name: string, values: Floats, n: number) =>
      g.setAttribute(name, new BufferAttribute(values.taken(), n));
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

export type PlainMesh = Mesh<BufferGeometry, MeshStandardMaterial>;

/** Still, and all that its material says, but for a picture, can be said by the corners. */
export function isPlain(part: Object3D): part is PlainMesh {
  if (!(part instanceof Mesh) || 'isInstancedMesh' in part || part.name || part.children.length) return false;
  const m = part.material;
  const marked = Object.keys(part.userData).some((key) => key !== 'noStyle');
  if (marked || !part.visible || !(m instanceof MeshStandardMaterial)) return false;
  const bare = !m.normalMap && !m.bumpMap && !m.alphaMap && !m.emissiveMap && !m.emissive.getHex();
  return bare && m.visible && !m.transparent && !m.alphaTest && !m.vertexColors && m.side === FrontSide;
}
