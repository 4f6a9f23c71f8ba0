// Colours of the characters. Their files have a material for skin, hair and each garment, which would be a draw call
// each. So a character becomes one mesh when it is loaded, its colours lie in the vertices, and the mesh remembers
// which vertices wear which material: whoever is coloured anew gets colours of their own and shares all the rest.
import {
  BufferAttribute,
  BufferGeometry,
  Color,
  DoubleSide,
  type InterleavedBufferAttribute,
  type Material,
  MeshStandardMaterial,
  type Object3D,
  SkinnedMesh,
  type TypedArray,
} from 'three';
import { once } from '../../room/lazy';
import { rng } from '../frame';

const TONES = ['#f3d2b3', '#e8b48f', '#c98d63', '#9c6644', '#6b4430', '#f0c39c'];
const HAIRS = ['#1c140f', '#3b2416', '#6b4325', '#b98b4e', '#d9c08a', '#8a3b22', '#9a9590', '#151515'];
const CLOTH =
  '#a8423a #c87a3a #d8b04a #4f8a55 #2f7f74 #3f6f9f #3c4a7a #7a5a8a #8a8f94 #2c3440 #efe8da #8a6040 #6d7b4a #c25f7a #4a90a0 #5a3a2e'.split(
    ' ',
  );
/** Materials that nobody wears in another colour. */
const KEEP = /^(Eye|Eyebrows|Black|Gold|Earrings|Grey|Moustache|Worker_Vest|Worker_Yellow)$/;
const MOST_CLOTHES = 2;

interface Part {
  material: MeshStandardMaterial;
  /** Range of its vertices. */
  from: number;
  to: number;
}
interface Joined {
  parts: Part[];
  /** The vertices' colours without the material's: folds, buttons, blush. */
  shade: BufferAttribute;
}
const joined = new WeakMap<BufferGeometry, Joined>();

const material = once(
  () => new MeshStandardMaterial({ vertexColors: true, roughness: 0.85, metalness: 0, side: DoubleSide }),
);

/** Makes one mesh of a character. One with textures or glass stays as it is. */
export function joinParts(root: Object3D) {
  const meshes: SkinnedMesh<BufferGeometry, MeshStandardMaterial>[] = [];
  root.traverse((o) => {
    if (o instanceof SkinnedMesh) meshes.push(o);
  });
  const [first] = meshes;
  if (meshes.length < 2 || !meshes.every((mesh) => isPlain(mesh) && isAlike(mesh, first))) return;

  const geometry = oneOf(meshes.map((mesh) => mesh.geometry));
  const shade = geometry.getAttribute('color') as BufferAttribute;
  let to = 0;
  const parts = meshes.map((mesh): Part => {
    const from = to;
    to += mesh.geometry.getAttribute('position').count;
    return { material: mesh.material, from, to };
  });
  joined.set(geometry, { parts, shade });
  geometry.setAttribute(
    'color',
    coloured({ parts, shade }, (m) => m.color),
  );

  first.geometry = geometry;
  first.material = material();
  for (const mesh of meshes.slice(1)) mesh.removeFromParent();
}

/** Characters that come as one mesh with their colours in the vertices wear the same material as the joined ones. */
export function shareMaterial(root: Object3D) {
  root.traverse((o) => {
    if (!(o instanceof SkinnedMesh) || !isPlain(o)) return;
    const { vertexColors, color, roughness, side } = o.material;
    const common = material();
    if (vertexColors && color.equals(common.color) && roughness === common.roughness && side === common.side)
      o.material = common;
  });
}

const isPlain = ({ material: m, geometry }: SkinnedMesh) =>
  m instanceof MeshStandardMaterial && !m.map && !m.transparent && geometry.hasAttribute('color');

function isAlike({ skeleton, parent, geometry }: SkinnedMesh, first: SkinnedMesh): boolean {
  return (
    skeleton === first.skeleton && parent === first.parent && kindOf(geometry) === kindOf(first.geometry)
  );
}

const kindOf = ({ index, attributes }: BufferGeometry) =>
  [
    !index,
    ...Object.entries(attributes).map(([name, a]) => name + a.array.constructor.name + a.itemSize),
  ].join();

/** Does what `mergeGeometries` does, in a tenth of the time: files keep their attributes interleaved. */
function oneOf(geometries: readonly BufferGeometry[]): BufferGeometry {
  const whole = new BufferGeometry();
  for (const [name, { itemSize, normalized }] of Object.entries(geometries[0].attributes)) {
    const numbers = joinNumbers(geometries.map((geometry) => packed(geometry.attributes[name])));
    whole.setAttribute(name, new BufferAttribute(numbers, itemSize, normalized));
  }
  let vertices = 0;
  const corners = geometries.map(({ index, attributes }) => {
    const first = vertices;
    vertices += attributes.position.count;
    return Uint32Array.from(index?.array ?? [], (corner) => corner + first);
  });
  const all = joinNumbers(corners);
  return whole.setIndex(new BufferAttribute(vertices > 65535 ? all : Uint16Array.from(all), 1));
}

export function packed(attribute: BufferAttribute | InterleavedBufferAttribute): TypedArray {
  if (attribute instanceof BufferAttribute) return attribute.array;
  const { count, itemSize, offset, data } = attribute;
  const { array, stride } = data;
  const numbers = emptyLike(array, count * itemSize);
  for (let i = 0; i < count; i++) {
    for (let k = 0; k < itemSize; k++) numbers[i * itemSize + k] = array[i * stride + offset + k];
  }
  return numbers;
}

function joinNumbers(pieces: readonly TypedArray[]): TypedArray {
  const length = pieces.reduce((sum, piece) => sum + piece.length, 0);
  const numbers = emptyLike(pieces[0], length);
  let at = 0;
  for (const piece of pieces) {
    numbers.set(piece, at);
    at += piece.length;
  }
  return numbers;
}

const emptyLike = (array: TypedArray, length: number): TypedArray =>
  new (array.constructor as Float32ArrayConstructor)(length);

/** New colours for skin, hair and some clothes: the same for the same `i`. */
export function recolor(model: Object3D, i: number) {
  const colourOf = wardrobe(i);
  const clones = new Map<Material, Material>();
  model.traverse((o) => {
    if (!(o instanceof SkinnedMesh)) return;
    const whole = joined.get(o.geometry);
    if (whole) {
      const geometry = new BufferGeometry();
      geometry.index = o.geometry.index;
      Object.assign(geometry.attributes, o.geometry.attributes);
      geometry.setAttribute(
        'color',
        coloured(whole, (m) => colourOf(m) ?? m.color),
      );
      o.geometry = geometry;
      return;
    }
    const colour = colourOf(o.material);
    if (!colour) return;
    const clone = clones.get(o.material) ?? o.material.clone();
    clone.color.copy(colour);
    clones.set(o.material, clone);
    o.material = clone;
  });
}

function coloured({ parts, shade }: Joined, colourOf: (m: MeshStandardMaterial) => Color): BufferAttribute {
  const colours = shade.clone();
  const { array, itemSize } = colours;
  for (const { material: m, from, to } of parts) {
    const { r, g, b } = colourOf(m);
    for (let at = from * itemSize; at < to * itemSize; at += itemSize) {
      array[at] *= r;
      array[at + 1] *= g;
      array[at + 2] *= b;
    }
  }
  return colours;
}

/** What figure `i` wears in place of each material; null where it keeps the material's own colour. */
function wardrobe(i: number): (m: MeshStandardMaterial) => Color | null {
  const random = rng(1009 + 31 * i);
  const any = (list: readonly string[]) => new Color(list[Math.floor(random() * list.length)]);
  const tone = any(TONES);
  const hair = any(HAIRS);
  const chosen = new Map<Material, Color | null>();
  let clothes = 0;

  function choose({ name }: Material): Color | null {
    if (name.startsWith('Skin')) return name.includes('Darker') ? tone.clone().multiplyScalar(0.8) : tone;
    if (name.includes('Hair')) return hair;
    if (KEEP.test(name) || clothes >= MOST_CLOTHES || random() >= 0.55) return null;
    clothes++;
    return any(CLOTH);
  }

  return (m) => {
    let colour = chosen.get(m);
    if (colour === undefined) {
      colour = choose(m);
      chosen.set(m, colour);
    }
    return colour;
  };
}
