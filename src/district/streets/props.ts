// Small models of street and café: a mended pavement behind barriers, containers, and what stands on counter and table.
import {
  Group,
  type Material,
  Matrix4,
  type Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  NearestFilter,
  type Object3D,
} from 'three';
import { CURB, params } from '../frame';
import type { ChairSlot } from '../interior/table';
import { many } from '../many';
import { loadModel, type Model } from '../models';
import type { Site } from '../site';

const NAMES = [
  'construction-barrier',
  'construction-cone',
  'construction-light',
  'dumpster',
  'cup-saucer',
  'cup-coffee',
  'croissant',
  'chairCushion',
] as const;
type Name = (typeof NAMES)[number];
export const MODELS = NAMES.map((name) => `tamrel/${name}`);
/** Too small for a shadow. */
const ON_TABLES: ReadonlySet<Name> = new Set<Name>(['cup-saucer', 'cup-coffee', 'croissant']);
type Place = readonly [x: number, y: number, z: number, yaw?: number];

const run = (count: number, place: (i: number) => Place) => Array.from({ length: count }, (_, i) => place(i));

/** What never moves; the last column says whether it blocks walking. */
const STREET: readonly (readonly [Name, scale: number, places: readonly Place[], blocks?: boolean])[] = [
  ['construction-barrier', 7.5, run(3, (i) => [1.5 * i - 9.5, CURB, -43.6])],
  ['construction-cone', 7.5, run(5, (i) => [1.1 * i - 10, CURB, -43.2 - 0.2 * (i % 2), i])],
  ['construction-light', 7, [[-10.4, CURB, -43.6], [-5.6, CURB, -43.6]]], // biome-ignore format: places
  [
    'dumpster',
    7,
    // Beside the houses' doors and steps
    [
      [-26.9, CURB, -31.85, Math.PI / 2],
      [26.9, CURB, -15.5, -Math.PI / 2],
      [57.9, CURB, 29.85, -Math.PI / 2],
    ],
    true,
  ],
  ['cup-saucer', 0.42, [[1.68, 1.1, 1.18]]],
  ['cup-coffee', 0.6, [[1.68, 1.115, 1.18, 2.2]]],
];

/**
 * Resolves when everything stands; rejects, with nothing placed, when a file is missing. Chairs take the places of the
 * hall's stand-ins.
 */
export async function loadTamrel(site: Site, chairSlots: readonly ChairSlot[]) {
  if (params.has('proc')) return;
  const loaded = await Promise.all(MODELS.map(loadModel));
  const models = {} as Record<Name, Model>;
  /** By name and print: the files have copies of their own of the same few. */
  const shared = new Map<string, Material>();
  for (const [i, name] of NAMES.entries()) {
    models[name] = loaded[i];
    for (const part of loaded[i].scene.children as Mesh[]) {
      part.castShadow = !ON_TABLES.has(name);
      part.receiveShadow = true;
      const m = finish(part.material as Material);
      const key = `${m.name}|${'map' in m && m.map ? m.uuid : ''}`;
      part.material = shared.get(key) ?? m;
      shared.set(key, part.material);
    }
  }

  for (const [name, scale, places, blocks] of STREET) {
    const model = models[name];
    const based = onBase(model, scale);
    const at = places.map(([x, y, z, yaw = 0]) =>
      new Matrix4().makeRotationY(yaw).setPosition(x, y, z).multiply(based),
    );
    for (const part of model.scene.children as Mesh[])
      site.world.add(at.length > 1 ? many(part, at) : single(part, at[0]));
    if (blocks) for (const place of places) site.colliders.push(footprint(model, scale, place));
  }

  /** One that may be taken away. */
  const put = (name: Name, scale: number, x: number, y: number, z: number, yaw: number): Object3D => {
    const holder = new Group();
    const model = models[name].scene.clone();
    onBase(models[name], scale).decompose(model.position, model.quaternion, model.scale);
    holder.add(model);
    holder.position.set(x, y, z);
    holder.rotation.y = yaw;
    site.world.add(holder);
    return holder;
  };
  for (const { position: p } of site.TABLES) {
    const cup = put('cup-coffee', 0.6, p.x - 0.15, 0.76, p.z + 0.1, 1.3);
    const pastry = put('croissant', 0.38, p.x - 0.05, 0.76, p.z - 0.2, 0.4);
    site.MOVABLE.push(
      [cup, { name: 'Kubek kawy', kind: 'item' }],
      [pastry, { name: 'Ciastko', kind: 'item' }],
    );
  }
  for (const { x, z, ry, ph } of chairSlots) {
    const chair = put('chairCushion', 1.95, x, 0, z, ry);
    for (const block of ph) block.visible = false;
    site.CHAIRS.push(chair);
    site.MOVABLE.push([chair, { name: 'Krzesło', kind: 'furniture', cat: 'mebel' }]);
  }
}

/** Wears the same shader as the copies in the hall. */
function single(part: Mesh, place: Matrix4): Mesh {
  const mesh = part.clone();
  mesh.applyMatrix4(place);
  return mesh;
}

/** Scales the model and puts the middle of its base on the origin. */
function onBase({ box: { min, max } }: Model, s: number) {
  const shift = new Matrix4().makeTranslation(
    (-s * (min.x + max.x)) / 2,
    -s * min.y,
    (-s * (min.z + max.z)) / 2,
  );
  return shift.multiply(new Matrix4().makeScale(s, s, s));
}

/** The rectangle around the model once it is turned. */
function footprint({ box: { min, max } }: Model, s: number, [x, y, z, yaw = 0]: Place) {
  const [hx, hz] = [(s * (max.x - min.x)) / 2, (s * (max.z - min.z)) / 2];
  const [cos, sin] = [Math.abs(Math.cos(yaw)), Math.abs(Math.sin(yaw))];
  const [ex, ez] = [hx * cos + hz * sin, hx * sin + hz * cos];
  return { x0: x - ex, x1: x + ex, z0: z - ez, z1: z + ez, y1: y + s * (max.y - min.y) };
}

/** Lit like everything else, and matte. */
function finish(own: Material): Material {
  let m = own;
  if (own instanceof MeshBasicMaterial) {
    const { name, color, map, vertexColors } = own;
    m = new MeshStandardMaterial({ name, color, map, vertexColors });
  }
  if (!(m instanceof MeshStandardMaterial)) return m;
  m.metalness = 0;
  m.roughness = 0.75;
  if (m.map) m.map.magFilter = NearestFilter;
  return m;
}
