// The workbench of the city: shared textures and materials, and helpers that place things in the district's group.
// Metres. What stands still is built in a group of its own (`kit.at(group)`) and finished with `still(group)`: one
// mesh for each material. Plain and tinted parts of many colours go into a `Solid` (room/solid.ts) instead.
import {
  BoxGeometry,
  type BufferGeometry,
  type Group,
  type Material,
  Mesh,
  MeshStandardMaterial,
  type MeshStandardMaterialParameters,
  type Object3D,
  PlaneGeometry,
  type Texture,
} from 'three';
import { once } from '../room/lazy';
import { merge } from '../room/models/merge';
import { texSet } from '../room/tex';
import { loadPicture, type TexName } from '../room/texfiles';
import { tiled } from '../room/tiling';
import type { Site } from './site';
import { SURFACES, tex } from './surfaces';

export { noise, tex } from './surfaces';

/** How often a texture repeats across and up. */
export type Rep = readonly [number, number];

export interface BoxOptions {
  /** Blocks walking; it does unless told otherwise. */
  col?: boolean;
  shadow?: boolean;
  /** Repeats of the texture on the largest side; the others keep its scale. */
  rep?: Rep;
}

export interface LabelOptions {
  bg?: string;
  fg?: string;
  font?: string;
  emissive?: number;
}

/** The helpers that place things, all in one group's own frame. */
type Placing = ReturnType<typeof placing>;
type Shared = ReturnType<typeof createShared>;
export interface Kit extends Placing, Shared {
  /** The same kit for another group, which must stand where the district's group stands. */
  at(group: Object3D): Kit;
}

type SurfaceName = keyof typeof SURFACES;

/** Photographs that stand in for the drawn surfaces, and their scale beside them. */
const PHOTOS: Partial<Record<SurfaceName, [TexName, [number, number]]>> = {
  brick: ['brick', [1.1, 2]],
  plaster: ['plaster', [1, 1]],
  concrete: ['beton', [1, 1]],
  pavement: ['chodnik', [2, 1.5]],
  asphalt: ['asfalt', [1, 1]],
  wood: ['wood', [1, 1]],
};

/** Each tag in the picture of all four: width by height, then offset and size in texture coordinates. */
const SPRAY = {
  'g-420': [2.0, 0, 0.5, 0.5, 0.5],
  'g-czaszka': [1.474, 0.50195, 0.49121, 0.375, 0.50879],
  'g-zaba': [1.095, 0, 0.00098, 0.271, 0.49512],
  'g-lisc': [1.143, 0.50195, 0.00195, 0.27734, 0.48535],
} as const;

export function createKit(site: Site): Kit {
  const shared = createShared();
  const at = (group: Object3D): Kit => ({ ...shared, ...placing(site, shared, group), at });
  return at(site.world);
}

/** A standard material, matte unless told otherwise. */
export const mat = (parameters: MeshStandardMaterialParameters) =>
  new MeshStandardMaterial({ roughness: 0.85, ...parameters });

/** A mesh in its place, with shadows; the caller adds it. */
export function mk<M extends Material | Material[]>(
  geometry: BufferGeometry,
  material: M,
  x = 0,
  y = 0,
  z = 0,
): Mesh<BufferGeometry, M> {
  const mesh = new Mesh(geometry, material);
  mesh.position.set(x, y, z);
  mesh.castShadow = mesh.receiveShadow = true;
  return mesh;
}

/** Joins the still parts that stand directly in the group and fixes their places in it; the group itself may move. */
export function still(group: Group): Group {
  // The meshes of a `Solid` are joined already, and their colours would get lost.
  const joined = group.children.filter((o) => o instanceof Mesh && o.geometry.attributes.color);
  for (const mesh of joined) group.remove(mesh);
  merge(group);
  for (const mesh of joined) group.add(mesh);
  for (const part of group.children) {
    part.updateMatrix();
    part.matrixAutoUpdate = false;
  }
  return group;
}

/**
 * A copy of the material that repeats its textures so many times across and up. Each copy is a draw call of its own:
 * where `rep` of `box` and `plane` does, it is the better way.
 */
export function texRep(base: MeshStandardMaterial, sx: number, sy: number): MeshStandardMaterial {
  const copy = base.clone();
  const [f0, f1] = factor(base);
  for (const key of ['map', 'normalMap'] as const) {
    copy[key] = repeated(base[key], sx * f0, sy * f1);
  }
  return copy;
}

/** Repeats the textures through the corners of a geometry, so that surfaces can share one material. */
export function repeatUv<G extends BufferGeometry>(geometry: G, [sx, sy]: Rep): G {
  const { uv } = geometry.attributes;
  for (let i = 0; i < uv.count; i++) uv.setXY(i, uv.getX(i) * sx, uv.getY(i) * sy);
  return geometry;
}

function factor({ map }: MeshStandardMaterial): Rep {
  return map?.userData.f ?? [1, 1];
}

function repeated<T extends Texture | null>(texture: T, sx: number, sy: number): T {
  return texture && tiled(texture.clone() as NonNullable<T>, sx, sy);
}

function createShared() {
  const T = {} as Record<SurfaceName, Texture>;
  const NRM: Partial<Record<SurfaceName, Texture>> = {};
  for (const name of Object.keys(SURFACES) as SurfaceName[]) {
    const photo = PHOTOS[name];
    const set = photo && texSet(...photo);
    if (set) {
      T[name] = set.map;
      NRM[name] = set.normalMap;
    } else {
      const { size, draw } = SURFACES[name];
      T[name] = tex(size, size, draw, [1, 1]);
    }
  }

  const surface = (name: SurfaceName, parameters: MeshStandardMaterialParameters = {}) => {
    const m = mat({ map: T[name], ...parameters });
    const normalMap = NRM[name];
    if (normalMap) {
      m.normalMap = normalMap;
      m.normalScale.set(0.8, 0.8);
    }
    return m;
  };
  const MAT = {
    brick: surface('brick'),
    plaster: surface('plaster', NRM.plaster ? { color: '#eadfca' } : {}),
    wood: surface('wood', { roughness: 0.6 }),
    concrete: surface('concrete'),
    pavement: surface('pavement', NRM.pavement ? { color: '#c9c5bf' } : {}),
    asphalt: surface('asphalt', { roughness: 0.95 }),
    facade: surface('facade'),
    dark: mat({ color: '#1e1d1b' }),
    metal: mat({ color: '#9a9ea3', metalness: 0.8, roughness: 0.35 }),
    white: mat({ color: '#e9e6df' }),
  };
  // Snow lies on roads in its own way.
  MAT.asphalt.userData.road = true;

  // All tags are cut out of one picture, which is asked for with the first of them and blank until it arrives.
  const tags: Texture[] = [];
  const sprayAtlas = once(() => {
    const atlas: Texture = tex(1, 1, () => {});
    void loadPicture('img/graffiti.webp').then(
      (image) => {
        atlas.image = image;
        atlas.flipY = false;
        for (const texture of tags) {
          // The size changes, so the blank has to leave the graphics card first.
          texture.dispose();
          texture.flipY = false;
          texture.needsUpdate = true;
        }
      },
      (e) => console.warn('graffiti', e),
    );
    return atlas;
  });
  function tag(name: keyof typeof SPRAY) {
    const [, u, v, across, up] = SPRAY[name];
    const texture = sprayAtlas().clone();
    texture.offset.set(u, v);
    texture.repeat.set(across, up);
    texture.anisotropy = 4;
    tags.push(texture);
    return texture;
  }

  return { T, NRM, MAT, mat, mk, tex, texRep, still, tag };
}

function placing(site: Site, { MAT, tag }: Shared, group: Object3D) {
  /** A flat surface, facing up unless turned otherwise about x. */
  function plane(
    w: number,
    d: number,
    x: number,
    y: number,
    z: number,
    material: Material,
    rotX = -Math.PI / 2,
    rep?: Rep,
  ) {
    const mesh = new Mesh(new PlaneGeometry(w, d), material);
    if (rep) repeatUv(mesh.geometry, rep);
    mesh.rotation.x = rotX;
    mesh.position.set(x, y, z);
    mesh.receiveShadow = true;
    group.add(mesh);
    return mesh;
  }

  /** A box that stands with its base at y. */
  function box(
    w: number,
    h: number,
    d: number,
    x: number,
    y: number,
    z: number,
    material: Material,
    { col = true, shadow = true, rep }: BoxOptions = {},
  ) {
    const mesh = mk(boxGeometry(w, h, d, rep), material, x, y + h / 2, z);
    mesh.castShadow = shadow;
    group.add(mesh);
    if (col) site.colliders.push({ x0: x - w / 2, x1: x + w / 2, z0: z - d / 2, z1: z + d / 2 });
    return mesh;
  }

  /** A plate with lines of text, facing +z unless turned about the vertical. */
  function label(
    text: string,
    w: number,
    h: number,
    x: number,
    y: number,
    z: number,
    ry = 0,
    { bg = '#1b1a17', fg = '#f2c46d', font = 'bold 64px Georgia,serif', emissive = 0 }: LabelOptions = {},
  ) {
    const pitch = 1.15 * Number.parseFloat(/([\d.]+)px/.exec(font)?.[1] ?? '64');
    const map = tex(512, Math.round((512 * h) / w), (g, width, height) => {
      g.fillStyle = bg;
      g.fillRect(0, 0, width, height);
      g.fillStyle = fg;
      g.font = font;
      g.textAlign = 'center';
      g.textBaseline = 'middle';
      const lines = text.split('\n');
      lines.forEach((line, i) => {
        g.fillText(line, width / 2, height / 2 + (i - (lines.length - 1) / 2) * pitch);
      });
    });
    const lit = emissive ? { emissive: '#ffffff', emissiveMap: map } : {};
    const material = mat({ map, roughness: 0.6, emissiveIntensity: emissive, ...lit });
    const mesh = new Mesh(new PlaneGeometry(w, h), material);
    mesh.position.set(x, y, z);
    mesh.rotation.y = ry;
    group.add(mesh);
    return mesh;
  }

  /** A tag on a brick wall: the paint follows the joints. */
  function spray(name: keyof typeof SPRAY, w: number, x: number, y: number, z: number, ry = 0) {
    const material = mat({ map: tag(name), transparent: true, depthWrite: false, roughness: 0.95 });
    material.polygonOffset = true;
    material.polygonOffsetFactor = material.polygonOffsetUnits = -2;
    const h = w / SPRAY[name][0];
    const { normalMap } = MAT.brick;
    if (normalMap) {
      const [f0, f1] = factor(MAT.brick);
      material.normalMap = repeated(normalMap, (w / 3.5) * f0, (h / 3.3) * f1);
      material.normalScale.set(0.8, 0.8);
    }
    const mesh = new Mesh(new PlaneGeometry(w, h), material);
    mesh.position.set(x, y, z);
    mesh.rotation.y = ry;
    mesh.receiveShadow = true;
    mesh.renderOrder = 1;
    mesh.userData.noCollide = true;
    group.add(mesh);
    return mesh;
  }

  return { plane, box, label, spray };
}

/** Axes of the texture on the three pairs of a box's sides, in the order in which the geometry lists them. */
const SIDES = [
  ['d', 'h'],
  ['w', 'd'],
  ['w', 'h'],
] as const;

function boxGeometry(w: number, h: number, d: number, rep?: Rep) {
  const geometry = new BoxGeometry(w, h, d);
  if (!rep) return geometry;
  const size = { w, h, d };
  const [across, up] = SIDES.reduce((a, b) => (size[b[0]] * size[b[1]] > size[a[0]] * size[a[1]] ? b : a));
  const perMetre = [rep[0] / size[across], rep[1] / size[up]];
  const { uv } = geometry.attributes;
  for (let i = 0; i < uv.count; i++) {
    const [u, v] = SIDES[Math.floor(i / 8)];
    uv.setXY(i, uv.getX(i) * size[u] * perMetre[0], uv.getY(i) * size[v] * perMetre[1]);
  }
  return geometry;
}
