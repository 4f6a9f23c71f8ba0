// Cacti of every species and age, and their rack as the player stands before it.
//   npm run shot -- cacti --view=species,ages,grafts,trouble
//   npm run shot -- cacti --view=rack,side,low,middle,top,floor [--winter=1]
import { Group } from 'three';
import { createCacti } from '../../../src/crops/cactus';
import { type CactusPlant, newPlant, newTray } from '../../../src/crops/cactus/plant';
import { CACTI } from '../../../src/crops/cactus/species';
import type { CactusState } from '../../../src/crops/cactus/state';
import { createPlantView } from '../../../src/crops/cactus/view';
import { installAutoStyle } from '../../../src/shell/picture/style';
import { emptyRoom, growRoom, type Look } from '../growroom';
import type { Studio } from '../studio';

type More = Partial<CactusPlant>;

const cell = (label: string, s: string, more: More = {}) => {
  const object = new Group();
  // The fields go in twice: newPlant gets them as options, and the assign afterwards makes sure
  // that each one ends up with exactly the given value. The fixed seed is used unless a cell
  // brings its own.
  createPlantView(object, Object.assign(newPlant(s, { seed: 4711, ...more }), more)).update();
  return { label, object };
};
const los = CACTI.filter(({ g }) => g === 'lo');
const trs = CACTI.filter(({ g }) => g === 'tr');

/**
 * The sheets are functions, so only the plants of the sheets asked for are built.
 */
const SHEETS: Record<string, () => { label: string; object: Group }[]> = {
  species: () =>
    los.map(({ id, name }) => cell(name, id, { age: 60, heads: id === 'cae' || id === 'koe' ? 5 : 1 })),
  // Two species at four ages make eight cells; with four columns each species fills one row, from
  // young to old.
  ages: () => ['wil', 'dif'].flatMap((s) => [3, 12, 36, 120].map((age) => cell(`${s} ${age}`, s, { age }))),
  columns: () => [
    ...trs.map(({ id, name }) => cell(name, id, { L: 45 })),
    ...trs.map(({ id, name }) => cell(name, id, { L: 30, br: [18, 12, 3] })),
  ],
  grafts: () => [
    cell('wil on Pereskiopsis', 'wil', { root: 'pere', d: 1.1 }),
    ...los.slice(-3).map(({ id, name }) => cell(name, id, { age: 30, root: 'trich' })),
  ],
  trouble: () => [
    cell('in bloom', 'wil', { age: 60, flower: 1 }),
    cell('ripe fruit', 'jou', { age: 60, fruit: { t: 3, n: 20, ripe: true } }),
    cell('rot', 'wil', { age: 60, rot: 0.7 }),
    cell('mealybugs', 'wil', { age: 60, pest: { mb: 0.8, rm: 0 } }),
    cell('drawn out', 'wil', { age: 60, etiol: 1 }),
    cell('dry for long', 'wil', { age: 60, dry: 1 }),
    cell('dead', 'wil', { age: 60, dead: 'gnicie' }),
    ...[1, 7].map((age) => {
      const object = new Group();
      createPlantView(object, { ...newTray('wil', 20), age }).update();
      return { label: `tray ${age}`, object };
    }),
  ],
};

/** From the aisle, at the height of the player's eyes. */
const LOOKS: Record<string, Look> = {
  rack: { from: [2.9, 1.62, -1.4], at: [4.7, 0.95, -1.2], walking: true },
  side: { from: [3.9, 1.62, 0.9], at: [4.7, 0.8, -1.3], walking: true },
  low: { from: [4.2, 1.05, -2.2], at: [4.76, 0.36, -2.2], walking: true },
  lowR: { from: [4.2, 1.05, -1.4], at: [4.76, 0.36, -1.4], walking: true },
  middle: { from: [4.25, 1.4, -2.2], at: [4.76, 0.92, -2.2], walking: true },
  middleR: { from: [4.25, 1.4, -1.4], at: [4.76, 0.98, -1.4], walking: true },
  topR: { from: [4.2, 1.75, -1.45], at: [4.76, 1.45, -1.45], walking: true },
  top: { from: [4.2, 1.75, -2.2], at: [4.76, 1.45, -2.2], walking: true },
  floor: { from: [3.5, 1.5, -0.1], at: [4.66, 0.5, -0.1], walking: true },
};

/**
 * Sets up the real rack in a room, fills three slots by hand and then takes every view from that
 * one scene.
 */
async function shootRack(views: string[], { args, width, height, save }: Studio) {
  const { W, show, draw } = await growRoom(width, height);
  const state = emptyRoom();
  const cacti = createCacti({
    scene: W.scene,
    camera: W.camera,
    // State and day are read through functions at each call, so the rack works on the same object
    // that is changed below.
    G: () => state,
    toast() {},
    esc: String,
    save() {},
    cal: () => state.day,
    money: { spend: () => true, earn() {} },
    openUI() {},
  });
  await show(state);
  cacti.update(0);
  const { slots } = state.cact as CactusState;
  // These slots are written straight into the state. The rack's views learn of it through the
  // rebuild below, which therefore has to come after all three.
  slots[15] = { ...newTray('wil', 20), age: 2 };
  slots[16] = { ...newTray('wil', 20), age: 8 };
  slots[17] = Object.assign(newPlant('wil', { age: 60, seed: 8 }), { flower: 1 });
  cacti.rebuild();
  if (args.winter) cacti.toggleWinter();
  // Runs at least once and goes on until no view has its pot at 0. Slots without a view do not
  // hold it up.
  do cacti.update(0);
  while (cacti.views.some((view) => view?.pot === 0));
  for (const view of views) {
    draw(LOOKS[view]);
    // Each view is drawn twice, and the count printed is that of the second draw alone.
    const calls = draw(LOOKS[view]);
    console.log(`${view}: ${calls} draw calls`);
    // The renderer's own canvas is saved, so this has to follow the draw directly, before the next
    // view replaces the picture.
    await save(`cacti-${view}`, W.renderer.domElement);
  }
}

export default async function (studio: Studio) {
  const { args, sheet } = studio;
  // Without --view everything is made, all sheets and all looks.
  const views = args.view?.split(',') ?? [...Object.keys(SHEETS), ...Object.keys(LOOKS)];
  // Installed before any plant or room is built.
  installAutoStyle();
  // Sheets come before looks, whatever order the names were given in, and a name found in neither
  // table is passed over.
  for (const view of views.filter((v) => v in SHEETS)) {
    const cells = SHEETS[view]();
    await sheet(`cacti-${view}`, cells, { cell: [300, 260], columns: 4, from: [0.2, 0.7, 1] });
  }
  const looks = views.filter((v) => v in LOOKS);
  // The room with its rack is built only if at least one look was asked for, and then once for all
  // of them.
  if (looks.length) await shootRack(looks, studio);
}
