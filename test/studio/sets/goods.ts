import { Mesh, type Object3D } from 'three';
import { ACC } from '../../../src/core/acc';
import { DECOS, GADGETS, LAMPS, POTS, SOILS } from '../../../src/core/items';
import { STRAINS } from '../../../src/core/strains';
import {
  conesModel,
  decoModel,
  gadgetModel,
  ITEM_IDS,
  itemModel,
  lampDetail,
  lampModel,
  lighterModel,
  papersModel,
  potModel,
  seedPack,
  soilBag,
  trayModel,
} from '../../../src/room/models';
import { loadPicture } from '../../../src/room/texfiles';
import type { Cell, Studio } from '../studio';

type Family = [label: string, build: () => Object3D | null][];

const FAMILIES: Record<string, () => Family> = {
  pots: () => Object.keys(POTS).map((id) => [id, () => potModel(id)]),
  soils: () => Object.keys(SOILS).map((id) => [id, () => soilBag(id)]),
  seeds: () => STRAINS.map((s, i) => [s.name, () => seedPack(s.name, i % 2 === 0)]),
  items: () => [...ITEM_IDS].map((id) => [id, () => itemModel(id)]),
  gadgets: () => [...Object.keys(GADGETS), 'unknown'].map((id) => [id, () => gadgetModel(id)]),
  decos: () =>
    Object.keys(DECOS)
      .filter((id, i) => DECOS[id].slot === 'floor' || i === 0)
      .map((id) => [id, () => decoModel(id)]),
  lamps: () => Object.keys(LAMPS).map((id) => [id, () => lampModel(id)]),
  faces: () => Object.keys(LAMPS).map((id) => [id, () => lampDetail(id)]),
  accessories: () => [
    ['papers', () => papersModel('papers')],
    ['papersBr', () => papersModel('papersBr')],
    ['cones', () => conesModel(ACC.cones.col)],
    ['conesPk', () => conesModel(ACC.conesPk.col)],
    ['lighter', () => lighterModel(ACC.lighter.col)],
    ['tray', () => trayModel(ACC.tray.col)],
  ],
};

/** The width in metres that a picture shows, so that one sees the sizes of a family side by side. */
const SCALE: Record<string, number> = {
  pots: 0.62,
  soils: 0.66,
  seeds: 0.18,
  items: 0.27,
  gadgets: 0.6,
  decos: 0.72,
  lamps: 0.9,
  faces: 0.9,
  accessories: 0.32,
};

/**
 * Every model of the shops under its name, all of a family at one scale. `--only=pots,lamps` takes some families,
 * `--id=doser` one model; `--from=x,y,z` looks from there; `--fit=1` fills each picture instead, `--metres=0.3` sets
 * the scale, `--cell=300` the size of a picture. `--only=shelf` shows some of them as the player sees them.
 */
export default async function goods(studio: Studio) {
  const { only, id, from, fit, metres, cell = '260', columns } = studio.args;
  // Pictures that come as files have to be there before the first photograph.
  papersModel('papers');
  await loadPicture('img/cbs-paczka.webp');
  if (only === 'shelf') return shelf(studio);
  for (const name of only ? only.split(',') : Object.keys(FAMILIES)) {
    const cells: Cell[] = [];
    for (const [key, build] of FAMILIES[name]()) {
      if (id && !id.split(',').includes(key)) continue;
      const start = performance.now();
      const object = build();
      const ms = performance.now() - start;
      if (!object) throw new Error(`No model: ${key}`);
      cells.push({ label: `${key}  ${count(object)}  ${ms.toFixed(1)} ms`, object });
    }
    const view = from?.split(',').map(Number) as [number, number, number] | undefined;
    await studio.sheet(name, cells, {
      from: view ?? (name === 'faces' ? [0.4, -1, 0.6] : undefined),
      metres: fit ? undefined : Number(metres ?? SCALE[name]),
      cell: [Number(cell), Number(cell)],
      columns: columns ? Number(columns) : undefined,
    });
  }
}

/** A shelf of goods as the player sees it, from an arm's length. */
async function shelf(studio: Studio) {
  const scene = studio.scene();
  const row = [
    'grow',
    'bloom',
    'calmag',
    'pk',
    'phdown',
    'neem',
    'soap',
    'sulfur',
    'bt',
    'sts',
    'strips',
    'gel',
  ];
  row.forEach((id, i) => {
    const model = itemModel(id);
    if (!model) return;
    model.position.set(0.09 * (i - 5.5), 0, 0);
    scene.add(model);
  });
  const back: [Object3D, number, number][] = [
    [soilBag('super'), -0.55, -0.25],
    [soilBag('cheap'), -0.15, -0.25],
    [potModel('airpot'), 0.3, -0.32],
    [seedPack('Szybki Bolek Auto'), -0.3, 0.1],
    [seedPack('Mazurska Mgła', false), -0.19, 0.1],
    [papersModel('papers'), -0.08, 0.1],
    [papersModel('papersBr'), -0.01, 0.1],
    [conesModel(), 0.07, 0.1],
    [lighterModel(), 0.13, 0.1],
    [gadgetModel('loupe'), 0.22, 0.1],
  ];
  for (const [model, x, z] of back) {
    model.position.set(x, 0, z);
    scene.add(model);
  }
  await studio.shoot('shelf', scene, { from: [0, 0.42, 0.75], at: [0, 0.13, 0], fov: 55 });
}

/** Draw calls and triangles of a model. */
function count(object: Object3D) {
  let meshes = 0;
  let triangles = 0;
  object.traverse((o) => {
    if (!(o instanceof Mesh)) return;
    meshes++;
    const { index, attributes } = o.geometry;
    triangles += (index ?? attributes.position).count / 3;
  });
  return `${meshes}d ${triangles}t`;
}
