// What the player carries and sells.
//   --only=jars,room   these pictures only; see SETS
import {
  BoxGeometry,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
  PerspectiveCamera,
  type Scene,
  Vector3,
} from 'three';
import { ACC } from '../../../src/core/acc';
import { createCarry } from '../../../src/player/carry';
import { BOX_CATS, type BoxLook, makeBox, setBoxLook } from '../../../src/player/goods/cartons';
import { emptyJars, makeJar, setJarFill } from '../../../src/player/goods/jar';
import { canModel, DRINK_IDS, drinkThumb, MACHINES } from '../../../src/player/goods/machines';
import { type UnitLine, unitOf } from '../../../src/player/goods/units';
import type { SaleUnit } from '../../../src/player/types';
import { makeFurniture } from '../../../src/room/furniture';
import { papersModel } from '../../../src/room/models';
import { loadPicture } from '../../../src/room/texfiles';
import { stylize } from '../../../src/shell/picture/style';
import { emptyRoom, growRoom, type Look } from '../growroom';
import type { Studio } from '../studio';

/**
 * The keys are the words that --only accepts, and their order here is the order of a run without
 * it. The functions stand further down, which works because function declarations are hoisted.
 */
const SETS: Record<string, (studio: Studio) => Promise<void>> = {
  cartons,
  looks,
  jars,
  units,
  cans,
  cooler,
  room,
  cases,
  carrying,
};

export default async function player(studio: Studio) {
  papersModel('papers');
  await loadPicture('img/cbs-paczka.webp');
  // The sets run strictly one after another, because they draw with the same studio. A name that
  // is not a key of SETS ends the run with a TypeError.
  for (const name of studio.args.only?.split(',') ?? Object.keys(SETS)) await SETS[name](studio);
}

const box = (cat: string, look: BoxLook = 'closed', wide = false) => {
  const model = makeBox(cat, wide);
  setBoxLook(model, look);
  return model;
};

async function cartons({ sheet }: Studio) {
  const cells = Object.keys(BOX_CATS).map((cat) => ({ label: cat, object: box(cat) }));
  await sheet('cartons', cells, { columns: 4, metres: 0.7 });
}

/**
 * Sets the place outright instead of shifting it, and returns the same model so that the call can
 * sit inside add(). Height comes last because most things stand at zero; mind the order x, z,
 * turn, y.
 */
const stand = (model: Object3D, x: number, z: number, ry = 0, y = 0) => {
  model.position.set(x, y, z);
  model.rotation.y = ry;
  return model;
};

/** Cartons as they stand by the door. */
async function looks({ scene, shoot }: Studio) {
  const s = scene();
  // The second carton has nearly the same x and z as the first but is 0.34 higher, so it rests on
  // top of it. Changing the place of one means moving the other.
  s.add(
    stand(box('nasiona'), -1.1, -0.3, 0.1),
    stand(box('nawozy'), -1.08, -0.3, -0.15, 0.34),
    stand(box('sloiki', 'filled'), -0.4, 0, 0.2),
    stand(box('lampa', 'closed', true), 0.45, -0.4, -0.1),
    stand(box('mebel', 'folded'), 0.4, 0.4, 0.3),
    stand(box('inne', 'open'), 1.3, -0.2, -0.5),
  );
  await shoot('looks', s, { from: [0, 1.62, 1.5], at: [0, 0.2, -0.1], fov: 62 });
  await shoot('looks-near', s, { from: [-0.55, 0.85, 0.45], at: [-0.5, 0.25, -0.1], fov: 62 });
}

const GREEN = '#7f9a4c';
const PURPLE = '#6b5a86';
const MOULD = '#b9b8a8';

const jar = (grams: number, colour = GREEN) => {
  const model = makeJar();
  setJarFill(model, grams, colour);
  return model;
};

async function jars({ scene, shoot, sheet }: Studio) {
  // Runs from empty through a mere 0.1 g up to 50 g, then repeats large fillings in the other
  // colours. Both pictures below are made from this list.
  const fillings: [number, string][] = [
    [0, GREEN],
    [0.1, GREEN],
    [1, GREEN],
    [8, GREEN],
    [25, GREEN],
    [50, GREEN],
    [50, PURPLE],
    [35, MOULD],
  ];
  await sheet(
    'jars',
    fillings.map(([grams, colour]) => ({ label: `${grams} g ${colour}`, object: jar(grams, colour) })),
    { columns: 4, metres: 0.22, cell: [240, 300] },
  );
  const s = scene();
  fillings.forEach(([grams, colour], i) => {
    // Subtracting 3.5 centres the eight jars: x goes from -0.455 to 0.455. The turn cycles through
    // -0.3, 0 and 0.3, so neighbours show different sides.
    s.add(stand(jar(grams, colour), 0.13 * (i - 3.5), 0, 0.3 * (i % 3) - 0.3));
  });
  await shoot('jars-near', s, { from: [0, 0.3, 0.5], at: [0, 0.08, 0], fov: 70 });
}

/** Every accessory, and the goods that are drawn here instead of in the room. */
const LINES: UnitLine[] = [
  ...Object.keys(ACC).map((id) => ({ kind: 'acc' as const, id })),
  { kind: 'acc', id: 'gone', label: 'Nieznana rzecz ×4' },
  { kind: 'item', id: 'jarEmpty' },
  { kind: 'drink', id: 'redbud' },
  { kind: 'item', id: 'cloth', label: 'Ściereczka z mikrofibry (3 szt.)' },
  { kind: 'item', id: 'algae', label: 'Wyciąg z alg morskich 250 ml' },
  { kind: 'deco', id: 'pCat', label: 'Plakat z kotem' },
];

async function units({ sheet, scene, shoot }: Studio) {
  const all: SaleUnit[] = LINES.map(unitOf);
  await sheet(
    'units',
    all.map((unit) => ({ label: `${unit.name}, ${unit.kg.toFixed(2)} kg`, object: unit.build() })),
    { columns: 6, cell: [220, 240] },
  );
  const s = scene();
  all.forEach((unit, i) => {
    // Built anew instead of reusing the models of the sheet, as a three object has only one parent
    // and adding it here would take it from there. Ten stand in a row: unit 13 gets x = 0.15 * (3
    // - 4.5) = -0.225 and z = -0.22.
    s.add(stand(unit.build(), 0.15 * ((i % 10) - 4.5), -0.22 * Math.floor(i / 10)));
  });
  await shoot('units-near', s, { from: [0, 0.45, 0.55], at: [0, 0.1, -0.15], fov: 70 });
}

async function cans({ scene, shoot, save }: Studio) {
  const s = scene();
  DRINK_IDS.forEach((id, i) => {
    // Each drink appears twice: once in front, and once 0.12 further back, 0.04 to the right and
    // turned by 1.2 radians, so that another part of the can shows.
    s.add(stand(canModel(id), 0.09 * (i - 1.5), 0), stand(canModel(id), 0.09 * (i - 1.5) + 0.04, -0.12, 1.2));
  });
  await shoot('cans', s, { from: [0, 0.2, 0.32], at: [0, 0.05, 0], fov: 50 });
  const page = document.createElement('canvas');
  page.width = 96 * DRINK_IDS.length;
  page.height = 96;
  for (const [i, id] of DRINK_IDS.entries()) {
    const picture = new Image();
    picture.src = drinkThumb(id);
    // Without waiting for the decoding, drawImage could meet a picture that is not loaded yet and
    // leave its 96 pixel slot empty.
    await picture.decode();
    page.getContext('2d')?.drawImage(picture, 96 * i, 0);
  }
  await save('can-pictures', page);
}

/** The cooler, half full; then with its door open. */
async function cooler({ scene, shoot }: Studio) {
  const { lanes, cap, geo, mat } = MACHINES.drinkcooler;
  const s = scene();
  const machine = makeFurniture('drinkcooler');
  stylize(machine);
  s.add(machine);
  DRINK_IDS.forEach((id, k) => {
    // Drink k takes the lanes of shelf k + 1, and the first drink takes those of shelf 0 as well.
    // So drink 0 fills shelves 0 and 1, and drink 1 fills shelf 2.
    const own = lanes.filter(({ shelf }) => shelf === k + 1 || (shelf === 0 && k === 0));
    const pieces = new InstancedMesh(geo, mat(id), own.length * cap);
    own.forEach(({ p, d }, i) => {
      for (let j = 0; j < cap; j++) {
        // A lane starts at p, and each further can lies one step d behind the last, on all three
        // axes.
        const at = p.map((v, axis) => v + j * d[axis]) as [number, number, number];
        // Lane by lane, the index runs without gaps from 0 to own.length * cap - 1, exactly the
        // size given to the InstancedMesh. With a cap of 5, can 3 of lane 2 would be number 13.
        pieces.setMatrixAt(cap * i + j, new Matrix4().makeTranslation(...at));
      }
    });
    pieces.userData.noStyle = true;
    machine.getObjectByName('vitems')?.add(pieces);
  });
  await shoot('cooler', s, { from: [0.7, 1.62, 1.9], at: [0, 0.95, 0], fov: 62 });
  // Turned only after the first picture is saved, as both pictures use the same machine. The angle
  // is about 72 degrees.
  const door = machine.getObjectByName('vdoor');
  if (door) door.rotation.y = -1.25;
  await shoot('cooler-open', s, { from: [0.15, 1.62, 0.95], at: [0, 1.05, 0], fov: 70 });
}

/** Forty jars on the storage shelf, eight cartons and a cooler, in the light of the grow room. */
async function room({ width, height, save }: Studio) {
  const { W, show, draw } = await growRoom(width, height);
  const { scene, shelf, SH } = W;
  await show(emptyRoom());
  // The places below are converted from the shelf's own coordinates to the room's, which needs
  // up-to-date world matrices.
  shelf.updateMatrixWorld(true);
  // Two rows of twenty, the first at z = -0.09 and the second at 0.1 in the shelf's coordinates.
  // Place 25 is the sixth of the second row, 0.08 + 0.115 * 5 = 0.655 from the shelf's end.
  const places = Array.from({ length: 40 }, (_, k) => {
    const x = -SH.w / 2 + 0.08 + 0.115 * (k % 20);
    return shelf.localToWorld(new Vector3(x, SH.levels[2] + 0.011, k < 20 ? -0.09 : 0.1));
  });
  const colours = [GREEN, GREEN, PURPLE, MOULD];
  // The fillings fall from 50 g to 50 - 1.6 * 27 = 6.8 g. Adding more jars at this step would soon
  // bring them below zero.
  places.slice(0, 28).forEach(({ x, y, z }, k) => {
    scene.add(stand(jar(50 - 1.6 * k, colours[k % 4]), x, z, Math.PI / 2, y));
  });
  const empties = emptyJars(40);
  // The remaining twelve places go to empty jars, which are passed as matrices instead of being
  // added as separate models.
  empties.show(places.slice(28).map((p) => new Matrix4().makeTranslation(p)));
  scene.add(empties.group);
  // Two rows of three: number 4, the only open one, comes to x = -0.95 and z = 3.12.
  ['mebel', 'napoje', 'sloiki', 'ziemia', 'dekor', 'inne'].forEach((cat, i) => {
    scene.add(
      stand(box(cat, i === 4 ? 'open' : 'closed'), -1.45 + 0.5 * (i % 3), 3.62 - 0.5 * Math.floor(i / 3)),
    );
  });
  // At 0.34 above the floor and x = -1.2, the wide carton lies across the first two of the back
  // row.
  scene.add(stand(box('lampa', 'closed', true), -1.2, 3.62, 0.06, 0.34));
  scene.add(stand(box('nawozy', 'folded'), 0.5, 2.9, 0.5));
  scene.add(stand(makeFurniture('drinkcooler'), 4.55, -0.5, -Math.PI / 2));
  const eyes: Record<string, Look> = {
    shelf: { from: [-3.5, 1.62, 2.2], at: [-4.7, 1.1, 2.2] },
    jars: { from: [-4.15, 1.4, 1.9], at: [-4.7, 1.17, 1.9] },
    cartons: { from: [-0.7, 1.62, 1.7], at: [-0.7, 0.2, 3.3] },
    carton: { from: [-0.9, 0.8, 2.5], at: [-0.9, 0.25, 3.1] },
    cooler: { from: [2.9, 1.62, -0.2], at: [4.5, 1, -0.5] },
  };
  for (const [name, look] of Object.entries(eyes)) {
    // The drawing happens inside this log line. Without it, the save below would store whatever
    // was on the canvas before.
    console.warn(`${name}: ${draw({ ...look, walking: true })} draw calls`);
    await save(`room-${name}`, W.renderer.domElement);
  }
}

/**
 * Meshes with this material are not drawn, yet three's raycaster still hits them. That suits slabs
 * which only mark where things can be put.
 */
const unseen = new MeshBasicMaterial({ visible: false });

/** What the player sees with a carton or a jar in the hands, wherever the crosshair goes. */
async function carrying({ scene, width, height, renderer, save }: Studio) {
  const s = scene();
  const camera = new PerspectiveCamera(70, width / height, 0.03, 60);
  // These are the bounds of the back wall added below: 6 wide around x = 0, and 0.2 thick around z
  // = -2. Change both together, or the carry engine and the picture will disagree.
  const wall = { x0: -3, x1: 3, z0: -2.1, z1: -1.9 };
  const carry = createCarry({ scene: s, camera, blockers: () => [wall] });
  const top = (parent: Object3D, w: number, d: number, y: number, name: string, floor = false) => {
    const slab = new Mesh(new BoxGeometry(w, 0.02, d), unseen);
    // The slab is 0.02 thick and placed by its centre, so lowering it by half of that puts its
    // upper face exactly at y. The height counts from the parent's origin.
    slab.position.y = y - 0.01;
    parent.add(slab);
    carry.registerSurface(slab, { name, floor });
  };
  const furniture = (type: string, x: number, z: number, w: number, d: number) => {
    const piece = makeFurniture(type);
    stylize(piece);
    // One slab for each height the piece lists, all of the width and depth that the caller passes.
    // They are added after stylize, which therefore meets only the piece's own meshes.
    for (const y of piece.userData.surfY) top(piece, w, d, y, type);
    s.add(stand(piece, x, z));
    carry.registerMovable(piece, { kind: 'furniture', name: type });
  };
  top(s, 8, 8, 0, 'podłoga', true);
  const back = new Mesh(new BoxGeometry(6, 2.7, 0.2), new MeshStandardMaterial({ color: '#8d8a7a' }));
  back.position.set(0, 1.35, -2);
  s.add(back);
  furniture('rack', -1, -1.6, 0.76, 0.34);
  furniture('table', 0.9, -1.1, 0.5, 0.5);
  // add() returns the scene, not the child, so the model just added is fetched as the last child.
  // The returned handle is what carry.hold() takes later.
  const carton = carry.registerMovable(s.add(box('nasiona')).children.at(-1) as Object3D, { kind: 'box' });
  const glass = carry.registerMovable(s.add(jar(38)).children.at(-1) as Object3D, { kind: 'item' });

  const page = document.createElement('canvas');
  page.width = 3 * width;
  page.height = 2 * height;
  const pen = page.getContext('2d');
  // Each entry holds the thing, the eye and the point looked at. The table reaches from z = -0.85
  // to -1.35, so the fourth view aims well onto it, and the fifth, at -1.39, just past its rear
  // edge.
  const views: [typeof carton, [number, number, number], [number, number, number]][] = [
    [carton, [0, 1.62, 0.3], [0, 0, -0.9]],
    [carton, [-0.9, 1.62, -0.3], [-0.95, 0.95, -1.6]],
    [carton, [0, 1.62, -0.3], [0, 0.1, -1.9]],
    [glass, [0.9, 1.62, -0.2], [0.9, 0.75, -1.05]],
    [glass, [0.9, 1.62, -0.2], [0.9, 0.75, -1.39]],
    [glass, [0.9, 1.62, -0.2], [0.9, 1.5, -1.9]],
  ];
  views.forEach(([thing, from, at], i) => {
    carry.hold(thing);
    camera.position.set(...from);
    camera.lookAt(new Vector3(...at));
    // The camera has to be posed before this, since the target depends on where it looks, and
    // rendering comes after, so that the picture shows the new state.
    carry.update();
    console.warn(i, carry.target?.ok, carry.target?.edge, carry.target?.why, carry.target?.surface.name);
    renderer.render(s as Scene, camera);
    // Copied at once, because the next view draws over the same canvas. View 4 lands in the second
    // column of the second row.
    pen?.drawImage(renderer.domElement, (i % 3) * width, Math.floor(i / 3) * height);
  });
  await save('carrying', page);
}

/** Jars where customers see them. */
async function cases({ scene, shoot }: Studio) {
  const s = scene();
  const inCase = (type: string, x: number) => {
    const piece = makeFurniture(type);
    stylize(piece);
    s.add(stand(piece, x, 0));
    // toReversed() copies, so the piece's own list keeps its order. These are its last three
    // surfaces; a piece with fewer yields undefined, which is skipped below.
    const [first, second, third] = piece.userData.surfs.toReversed();
    [first, second, third].forEach((surface, row) => {
      if (!surface) return;
      for (let k = 0; k < 4; k++) {
        const colour = [GREEN, PURPLE, GREEN][(k + row) % 3];
        // Jars get emptier to the right and from row to row, from 50 g down to 50 - 27 - 10 = 13
        // g. The colours shift by one place in each row.
        const model = jar(50 - 9 * k - 5 * row, colour);
        piece.add(stand(model, 0.11 * (k - 1.5), surface.z, 0.2 * k, surface.y + 0.002));
      }
    });
  };
  inCase('gablota', -0.55);
  inCase('case12', 0.5);
  await shoot('cases', s, { from: [0, 1.62, 1.3], at: [0, 1.1, 0], fov: 70 });
  await shoot('cases-near', s, { from: [-0.5, 1.62, 0.72], at: [-0.55, 1.45, 0], fov: 70 });
  // In the hands, as the carry engine holds it.
  const held = scene();
  // The height is written as an offset from the eyes: 0.45 below 1.62, thus 1.17.
  held.add(stand(jar(42), 0, -0.75, 0.3, -0.45 + 1.62));
  await shoot('in-hand', held, { from: [0, 1.62, 0], at: [0, 1.3, -1], fov: 70 });
  // The first jar stays in the scene, so it may also show behind these two.
  held.add(stand(jar(42, PURPLE), 0.12, -0.35, 0.2, 1.3), stand(jar(30, MOULD), -0.12, -0.35, 0.2, 1.3));
  await shoot('in-hand-near', held, { from: [0, 1.5, 0], at: [0, 1.37, -0.35], fov: 50 });
}
