// What stands before the camera for each icon of the catalogues, by its name without the ending.
import { Box3, Group, Mesh, MeshBasicMaterial, type Object3D, PlaneGeometry } from 'three';
import { GADGETS, LAMPS, NUTRIENTS, POTS, SUPPLIES, TREATMENTS } from '../../src/core/items';
import { STRAINS } from '../../src/core/strains';
import { makeJar, setJarFill } from '../../src/player/goods/jar';
import { makeFurniture } from '../../src/room/furniture';
import {
  gadgetModel,
  itemModel,
  LAMP_SZ,
  lampModel,
  lampPanelMap,
  potModel,
  seedPack,
  soilBag,
} from '../../src/room/models';

type Build = () => Object3D;
export const things = new Map<string, Build>();

/** Rows that share an icon get the picture of the first. */
function addAll(rows: Readonly<Record<string, { icon: string }>>, model: (id: string) => Object3D | null) {
  for (const [id, { icon }] of Object.entries(rows)) {
    const name = icon.replace('.webp', '');
    if (!things.has(name)) things.set(name, () => model(id) ?? new Group());
  }
}
addAll(POTS, potModel);
addAll(LAMPS, litLamp);
addAll(GADGETS, gadgetModel);
addAll(NUTRIENTS, itemModel);
addAll(TREATMENTS, itemModel);
addAll(SUPPLIES, itemModel);

/** With its light on, as the room shows it. */
function litLamp(type: string) {
  const lamp = lampModel(type);
  const [width, , depth] = LAMP_SZ[type];
  const alphaMap = lampPanelMap(type);
  const glow = new MeshBasicMaterial({ color: '#fff6e4', transparent: true, opacity: 0.6, alphaMap });
  glow.toneMapped = false;
  const panel = new Mesh(new PlaneGeometry(0.92 * width, 0.92 * depth), glow);
  panel.rotation.x = Math.PI / 2;
  panel.position.y = 0.002;
  return lamp.add(panel);
}

type Turn = [x: number, y: number, z: number];

/** The thing turned and set down again: its lowest point touches the ground. */
function posed(thing: Object3D | null, turn: Turn, x = 0, z = 0) {
  const stand = new Group();
  if (!thing) return stand;
  thing.rotation.set(...turn);
  stand.add(thing);
  stand.position.set(x, -new Box3().setFromObject(thing, true).min.y, z);
  return new Group().add(stand);
}

/** How some things are shown: flat ones held up, labels towards the camera, lamps from below. */
const POSES: Record<string, Turn> = {
  'it-hooks': [1.2, 0, 0],
  'it-lamp-cheap': [-1, 0, 0],
  'it-lamp-150': [-1, 0, 0],
  'it-lamp-qb': [-1, 0, 0],
  'it-lamp-pro': [-1, 0, 0],
};
for (const name of ['grow', 'bloom', 'calmag', 'pk', 'neem', 'soap', 'sulfur', 'bt', 'strips', 'gel'])
  POSES[`it-${name}`] = [0, 0.3, 0];
for (const [name, turn] of Object.entries(POSES)) {
  const build = things.get(name);
  if (build) things.set(name, () => posed(build(), turn));
}

const together = (...parts: Object3D[]) => new Group().add(...parts);

/** Pictures that stand for several rows, and what is in no catalogue of goods. */
const groups: Record<string, Build> = {
  'i-seeds': () =>
    together(
      posed(seedPack(STRAINS[1].name), [0, 0.3, 0.12], -0.036, -0.02),
      posed(seedPack(STRAINS[2].name), [0, 0.3, -0.12], 0.036, -0.03),
      posed(seedPack(STRAINS[0].name), [0, 0.3, 0], 0, 0.02),
    ),
  'i-soil': () =>
    together(
      posed(soilBag('light'), [0, 0.3, 0], -0.11, -0.12),
      posed(soilBag('uni'), [0, 0.2, 0], 0.08, 0.1),
    ),
  'i-ph': () =>
    together(
      posed(itemModel('phdown'), [0, 0.3, 0], -0.035),
      posed(gadgetModel('meter'), [Math.PI / 2, 0, 0], 0.05, 0.02),
    ),
  'it-mtent': () => {
    const small = posed(gadgetModel('mtent'), [0, 0.25, 0]);
    small.position.y = 0.19;
    return together(gadgetModel('tent'), small);
  },
  'it-jar': () => {
    const jar = makeJar();
    setJarFill(jar, 0, '#7f9a4c');
    return jar;
  },
  'cbs-miniatura': () => {
    const display = makeFurniture('cbsdisp');
    display.getObjectByName('ptag')?.removeFromParent();
    return display;
  },
};
for (const [name, build] of Object.entries(groups)) things.set(name, build);
