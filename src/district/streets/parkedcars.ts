// Cars at the kerb: coloured boxes until their models have come.
import { BoxGeometry, type BufferGeometry, Group, type Material, Mesh, MeshStandardMaterial } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { params } from '../frame';
import { mat, mk } from '../kit';
import { loadModel } from '../models';
import type { Site } from '../site';
import type { CarSlot } from '../types';

const LONG = 4.2;
const WIDE = 1.8;
const HIGH = 1.5;

const KINDS = ['normalcar1', 'normalcar2', 'sportscar', 'suv', 'taxi'];
const modelOf = (kind: string) => `cars/${kind}`;
export const MODELS = KINDS.map(modelOf);

type CarPart = Mesh<BufferGeometry, Material>;

/** Parks a car; without a heading it stands along x. */
export function car(
  { world, carSlots, colliders }: Pick<Site, 'world' | 'carSlots' | 'colliders'>,
  x: number,
  z: number,
  color: string,
  kind: string,
  ry?: number,
) {
  const alongZ = ry !== undefined && Math.abs(Math.sin(ry)) < 0.5;
  const [w, d] = alongZ ? [WIDE, LONG] : [LONG, WIDE];
  const g = new Group();
  g.position.set(x, 0, z);
  g.add(mk(new BoxGeometry(w, 0.75, d), mat({ color, metalness: 0.5, roughness: 0.35 }), 0, 0.6, 0));
  world.add(g);
  carSlots.push({ g, x, z, kind, ry });
  colliders.push({ x0: x - w / 2, x1: x + w / 2, z0: z - d / 2, z1: z + d / 2, y1: HIGH });
}

/** Resolves when every car has its model; rejects when a file is missing, and the boxes stay. */
export async function loadProps({ world, carSlots }: Pick<Site, 'world' | 'carSlots'>) {
  if (params.has('proc')) return;
  const kinds = [...new Set(carSlots.map(({ kind }) => kind))];
  const loaded = await Promise.all(kinds.map((kind) => loadModel(modelOf(kind))));
  const shared = new Map<string, Material>();
  for (const { scene } of loaded) {
    for (const part of scene.children as CarPart[]) {
      part.receiveShadow = true;
      part.castShadow = !isLamp(part.material);
      part.material = finish(part.material, shared);
    }
  }
  for (const slot of carSlots) {
    const model = loaded[kinds.indexOf(slot.kind)].scene.clone();
    const facesStreet = slot.z > 14 && slot.z < 20;
    model.rotation.y = slot.ry ?? (facesStreet ? Math.PI / 2 : -Math.PI / 2);
    for (const placeholder of slot.g.children) placeholder.visible = false;
    slot.g.add(model);
    slot.model = model;
  }
  world.add(drawnTogether(carSlots));
}

/** One mesh for each material of all parked cars. Their own models stay for those who measure or copy them. */
function drawnTogether(slots: readonly CarSlot[]): Group {
  const shapes = new Map<Material, BufferGeometry[]>();
  for (const { g, model } of slots) {
    if (!model) continue;
    g.updateMatrix();
    model.updateMatrix();
    const place = g.matrix.clone().multiply(model.matrix);
    for (const { geometry, material } of model.children as CarPart[]) {
      const alike = shapes.get(material) ?? [];
      shapes.set(material, [...alike, geometry.clone().applyMatrix4(place)]);
    }
    g.visible = false;
  }
  const all = new Group();
  for (const [material, list] of shapes) {
    const mesh = new Mesh(mergeGeometries(list), material);
    mesh.castShadow = !isLamp(material);
    mesh.receiveShadow = mesh.userData.noStyle = true;
    all.add(mesh);
  }
  return all;
}

/** Lamps lie flush in the body. */
const isLamp = ({ name }: Material) => name.includes('Lights');

/** All cars share one material of each name. */
function finish(own: Material, shared: Map<string, Material>): Material {
  const known = shared.get(own.name);
  if (known) return known;
  const m = own.clone();
  shared.set(own.name, m);
  m.userData.drives = true;
  if (!(m instanceof MeshStandardMaterial)) return m;
  const glass = own.name.includes('Windows');
  m.metalness = glass ? 0.4 : 0.15;
  m.roughness = glass ? 0.15 : 0.5;
  if (isLamp(own)) {
    m.emissive.copy(m.color);
    m.emissiveMap = m.map;
    m.emissiveIntensity = 0.6;
  }
  return m;
}
