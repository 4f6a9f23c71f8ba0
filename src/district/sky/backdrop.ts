// The skyline: rows of taller houses all around the streets, and a television tower on the horizon.
import {
  Color,
  CylinderGeometry,
  Group,
  type Material,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  type MeshStandardMaterial,
  SphereGeometry,
} from 'three';
import { finished, Solid } from '../../room/solid';
import { params, R } from '../frame';
import { many } from '../many';
import { loadModel, type Model } from '../models';
import type { Site } from '../site';

export const MODELS = ['city/Building_Large_2', 'city/Building_Medium_2_001', 'city/Building_Small_1'];

/** Where the fronts look, the line they stand on, from where to where, and the first model. */
const ROWS = [
  ['+z', -62, -90, 110, 0],
  ['-z', 104, -90, 110, 1],
  ['+x', -100, -60, 70, 2],
  ['-x', 76, -60, 70, 0],
  // Seen only above the roofs of the houses before it
  ['-z', 36, -60, 30, 2],
] as const;
const TURN = { '+z': 0, '-z': Math.PI, '+x': Math.PI / 2, '-x': -Math.PI / 2 };

const GAP = 0.3;
const ROOM = 4;

/** Resolves when the skyline stands; rejects when one of its files is missing. */
export async function loadCity(site: Site) {
  if (params.has('proc') || params.has('nocity')) return;
  const models = await Promise.all(MODELS.map(loadModel));
  const places = models.map((): Matrix4[] => []);
  for (const row of ROWS) fill(row, models, places);
  for (const [k, { scene }] of models.entries()) {
    for (const part of scene.children as Mesh[]) {
      part.material = finish(part.material as MeshStandardMaterial, site);
      part.castShadow = part.receiveShadow = false;
      const rows = many(part, places[k]);
      // Last of all: the streets' houses hide nearly all of it.
      rows.renderOrder = 2;
      site.world.add(rows);
    }
  }
  tower(site);
}

function fill([way, edge, from, to, first]: (typeof ROWS)[number], models: Model[], places: Matrix4[][]) {
  const turn = new Matrix4().makeRotationY(TURN[way]);
  let k = first as number;
  for (let at: number = from; to - at > ROOM; ) {
    const s = 0.95 + 0.2 * R();
    const widths = models.map(({ box }) => s * (box.max.x - box.min.x));
    // None stands beyond the row's end, where there may be a street.
    const fitting = models.map((_, i) => (k + i) % models.length).find((i) => at + widths[i] <= to);
    if (fitting === undefined) break;
    const { min, max } = models[fitting].box;
    const width = widths[fitting];
    const middle = at + width / 2;
    // Its side of largest z stands on the line and looks over the streets; the house reaches away from them.
    const place = turn
      .clone()
      .setPosition(way.endsWith('z') ? middle : edge, 0, way.endsWith('z') ? edge : middle);
    place.multiply(new Matrix4().makeTranslation((-s * (min.x + max.x)) / 2, 0, -s * max.z));
    places[fitting].push(place.multiply(new Matrix4().makeScale(s, s, s)));
    at += width + GAP;
    k += R() < 0.4 ? 2 : 1;
  }
}

function finish(m: MeshStandardMaterial, { cityWin }: Site): Material {
  // Corners carry masks, not colours.
  m.vertexColors = false;
  m.roughness = 0.92;
  m.metalness = 0;
  if (m.name.includes('Interior')) {
    m.emissive.set('#ffd9a0');
    m.emissiveMap = m.map;
    m.emissiveIntensity = 0;
    cityWin.push(m);
  }
  return m;
}

const HAZE = new Color('#a9bccb');

/** So tall that fog would hide it: it is painted in the colours of the distance instead. */
function tower({ world, blink }: Site) {
  const hazy = (color: string) => `#${new Color(color).lerp(HAZE, 0.45).getHexString()}`;
  const mast = new Solid()
    .add(new CylinderGeometry(1.6, 3.2, 120, 12), { color: hazy('#b8b4ac'), roughness: 0.85 }, 0, 60)
    .add(new SphereGeometry(9, 20, 14), { color: hazy('#9aa3ab'), roughness: 0.35, metalness: 0.4 }, 0, 108)
    .add(new CylinderGeometry(0.5, 0.9, 50, 6), { color: hazy('#d84a3a'), roughness: 0.85 }, 0, 142)
    .mesh(finished({ fog: false }), false);
  mast.receiveShadow = false;
  const [on, off] = [new Color('#ff3020'), new Color('#401008')];
  const tip = new Mesh(new SphereGeometry(1.2, 10, 8), new MeshBasicMaterial({ color: on, fog: false }));
  tip.position.y = 168;
  const group = new Group().add(mast, tip);
  group.position.set(-72, 0, -118);
  group.scale.setScalar(0.85);
  blink.push({ mesh: tip, on, off, phase: 0 });
  world.add(group);
}
