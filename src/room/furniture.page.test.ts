/*
 * Holds the built furniture to what the rest of the room relies on: outer sizes, the heights where
 * things are put down, named parts, and which materials are shared. Models come from
 * `makeFurniture`, are measured by their bounds or probed with rays from above, and one is
 * rendered for real to see its instances. Lengths are in metres, with the origin on the floor.
 */
import {
  Box3,
  type BufferGeometry,
  type Group,
  InstancedMesh,
  type Material,
  Matrix4,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  PerspectiveCamera,
  Raycaster,
  Scene,
  Vector3,
  WebGLRenderer,
} from 'three';
import { expect, test } from 'vitest';
import { type CaseSurface, FURNITURE, makeFurniture } from './furniture';

type Part = Mesh<BufferGeometry, Material | Material[]>;

/**
 * With several materials the first one speaks for the whole mesh.
 */
const isDrawn = ({ material }: Part) => (Array.isArray(material) ? material[0] : material).visible;

function parts(model: Object3D) {
  const list: Part[] = [];
  model.traverse((o) => {
    if (o instanceof Mesh) list.push(o);
  });
  return list;
}

/** What a thing meets that is let down from the height `from`. */
function below(model: Group, x: number, from: number, z: number) {
  // The model has not been rendered, so its world matrices must be brought up to date before a ray
  // can meet its parts.
  model.updateMatrixWorld(true);
  const ray = new Raycaster(new Vector3(x, from, z), new Vector3(0, -1, 0));
  // Hits come nearest first. Rays also meet meshes whose material is invisible, such as the pick
  // box, so those are passed over; `undefined` means that nothing drawn lies below.
  return ray.intersectObject(model).find((hit) => isDrawn(hit.object as Part))?.point.y;
}

// Width, depth and height in metres.
const SIZES: [type: string, width: number, depth: number, height: number][] = [
  ['chair', 0.42, 0.42, 0.915],
  ['stool', 0.4, 0.4, 0.77],
  ['table', 0.72, 0.72, 0.76],
  ['armchair', 0.79, 0.74, 0.83],
  ['ficus', 0.59, 0.57, 1.49],
  ['floorlamp', 0.44, 0.44, 1.68],
  ['rack', 0.8, 0.37, 1.2],
  ['case4', 0.5, 0.26, 0.24],
  ['case8', 1.02, 0.52, 0.88],
  ['case12', 0.8, 0.43, 1.86],
  ['gablota', 0.9, 0.484, 1.9],
  ['rolltable', 0.9, 0.56, 0.83],
  ['rollmachine', 0.34, 0.25, 0.26],
  ['cbsdisp', 0.3, 0.22, 0.29],
  ['mushdry', 0.34, 0.35, 0.32],
  ['fridge', 0.5, 0.56, 0.84],
  ['accrack', 1, 0.37, 1.71],
  ['sofa', 1.62, 0.78, 0.85],
  ['hightable', 0.6, 0.6, 1.06],
  ['bench', 1.3, 0.44, 0.81],
  ['monstera', 1.04, 1.08, 1.65],
  ['jukebox', 0.72, 0.53, 1.46],
  ['neonleaf', 0.82, 0.3, 1.76],
  ['bookcase', 0.9, 0.33, 1.5],
  ['coatrack', 0.47, 0.4, 1.76],
  ['bin', 0.32, 0.32, 0.43],
  ['papbin', 0.44, 0.34, 0.6],
];

test('every piece has its size, stands on the floor and costs few draw calls', () => {
  // Fails when a type is added to the catalogue without a row here, or the other way round.
  expect(SIZES.map(([type]) => type).sort()).toEqual(Object.keys(FURNITURE).sort());
  for (const [type, width, depth, height] of SIZES) {
    const model = makeFurniture(type);
    // The last child is the pick box, which `makeFurniture` cuts to the bounds of everything added
    // before it.
    const box = new Box3().setFromObject(model.children.at(-1) as Mesh);
    const size = box.getSize(new Vector3());
    // Leaves end where they end.
    const slack = type === 'ficus' || type === 'monstera' ? 0.018 : 0.007;
    // The rows give width, depth, height, while the vector wants the height in the middle.
    const off = size
      .clone()
      .sub(new Vector3(width, height, depth))
      .toArray()
      .map(Math.abs);
    expect(Math.max(...off), `${type}: ${size.toArray()}`).toBeLessThan(slack);
    expect(Math.abs(box.min.y), type).toBeLessThan(0.001);
    // A mesh with a list of materials counts once for each of them.
    const calls = parts(model)
      .filter(isDrawn)
      .reduce((sum, { material }) => sum + (Array.isArray(material) ? material.length : 1), 0);
    expect(calls, type).toBeLessThanOrEqual(10);
  }
});

test('what is offered for putting things down is a real top, neither above nor below it', () => {
  const tops: [type: string, x: number, z: number, heights: number[]][] = [
    ['table', 0.2, 0.1, [0.758]],
    ['rack', 0.1, 0.1, [0.09, 0.51, 0.93]],
    ['rolltable', 0.38, -0.2, [0.76]],
    ['hightable', 0.2, 0.1, [1.058]],
    ['fridge', 0.2, 0.15, [0.84]],
  ];
  for (const [type, x, z, heights] of tops) {
    const model = makeFurniture(type);
    // The heights have to match exactly, in this order; the ray then checks them against the model
    // itself.
    expect(model.userData.surfY).toEqual(heights);
    // Let down from 5 cm above the stated height. A precision of 2.5 digits allows about 1.6 mm of
    // error.
    for (const y of heights) expect(below(model, x, y + 0.05, z), type).toBeCloseTo(y, 2.5);
  }
  for (const type of ['case4', 'case8', 'case12', 'gablota']) {
    const model = makeFurniture(type);
    const shelves: CaseSurface[] = model.userData.surfs;
    for (const { x, y, z, w, d, jars = [] } of shelves) {
      // Jar places are x positions in the model's frame and share the z of their shelf.
      for (const at of jars) expect(below(model, at, y + 0.05, z), `jar in ${type}`).toBeCloseTo(y, 2.5);
      // Probes two opposite corners just inside the stated area: on a shelf 1 m wide, 1 cm from
      // each end. A surface claimed larger than the real one is missed there.
      for (const side of [-1, 1]) {
        const at = below(model, x + 0.49 * side * w, y + 0.05, z + 0.49 * side * d);
        expect(at, `${type} at ${y}`).toBeCloseTo(y, 2.5);
      }
    }
    // Where a case lists jar places, there must be as many as the catalogue has slots; a case
    // without them is let through.
    const places = shelves.flatMap(({ jars = [] }) => jars).length;
    if (places) expect(places, type).toBe(FURNITURE[type].slots);
  }
  const rack = makeFurniture('accrack');
  for (const y of rack.userData.accShelves) expect(below(rack, 0.32, y + 0.1, 0.02)).toBeCloseTo(y, 2.5);
});

test.each([
  ['case4', [0.031], false],
  ['case8', [0.58], false],
  ['case12', [0.507, 0.957, 1.407], true],
  ['gablota', [0.101, 0.55, 1, 1.45], true],
])('%s: glass to look through, shelves for jars, a door if it has one', (type, heights, hasDoor) => {
  const model = makeFurniture(type);
  const surfs: CaseSurface[] = model.userData.surfs;
  expect(surfs.map((s) => s.y)).toEqual(heights);
  // Cases offer their shelves through `surfs` only, so nothing is put down on them as on a table.
  expect(model.userData.surfY).toEqual([]);
  const glass = parts(model).filter((p) => (p.material as Material).transparent);
  for (const pane of glass) {
    // The name tells the aim what it has met: panes that hang on the hinge are the door, fixed
    // ones belong to the piece.
    expect(pane.name).toBe(pane.parent?.name === 'doorPivot' ? 'door' : 'pick');
    expect(pane.castShadow).toBe(false);
  }
  const door: Group | undefined = model.userData.door;
  expect(!!door).toBe(hasDoor);
  if (!door) return;
  expect(door.name).toBe('doorPivot');
  expect(door.rotation.y).toBe(0);
  expect(door.children.every((part) => part.name === 'door')).toBe(true);
  // Open, it stands out in front of the case.
  door.rotation.y = -1.75;
  // The new angle has to reach the world matrices before the door is measured.
  model.updateMatrixWorld(true);
  // Closed, neither case reaches even 0.25 m forward, so 0.8 can only come from the door having
  // swung out.
  expect(new Box3().setFromObject(door, true).max.z).toBeGreaterThan(0.8);
});

test('the dryer has its trays from the bottom up, its display and its lamp', () => {
  const model = makeFurniture('mushdry');
  const trays = [0, 1, 2, 3, 4].map((i) => model.getObjectByName(`tray${i}`));
  // In millimetres, to be rid of rounding noise: the trays are 40 apart. A missing tray would
  // count as 0 and fail.
  expect(trays.map((tray) => Math.round(1000 * (tray?.position.y ?? 0)))).toEqual([83, 123, 163, 203, 243]);
  expect(trays.every((tray) => tray?.children.length === 0)).toBe(true);
  // Another dryer keeps its own when these are recoloured.
  const other = makeFurniture('mushdry');
  for (const name of ['disp', 'led']) {
    const [a, b] = [model, other].map((m) => m.getObjectByName(name) as Part);
    expect(a.material).not.toBe(b.material);
  }
});

test('the paper display draws the packs that are shown, and empties from the front', () => {
  const model = makeFurniture('cbsdisp');
  const packs = model.getObjectByName('packs')?.children ?? [];
  expect(packs).toHaveLength(20);
  const depths = packs.map((pack) => pack.position.z);
  // Packs stand in rows of five. The first five share one depth, the next row is further back, and
  // x grows along a row.
  expect(new Set(depths.slice(0, 5)).size).toBe(1);
  expect(depths[0]).toBeGreaterThan(depths[5]);
  expect(packs[0].position.x).toBeLessThan(packs[4].position.x);

  // Takes away the whole front row, packs 0 to 4.
  packs.forEach((pack, i) => {
    pack.visible = i >= 5;
  });
  const renderer = new WebGLRenderer();
  const scene = new Scene();
  scene.add(model);
  const camera = new PerspectiveCamera(40, 1, 0.01, 10);
  camera.position.set(0, 0.3, 1);
  camera.lookAt(0, 0.1, 0);
  // One frame is drawn before the instances are read, so that the change of visibility can take
  // effect.
  renderer.render(scene, camera);
  renderer.dispose();
  const drawn = model.children.find((o) => o instanceof InstancedMesh) as InstancedMesh;
  expect(drawn.count).toBe(15);
  const last = new Matrix4();
  // Index 14 is the last of the fifteen instances left. It stands at the depth of pack 5, in the
  // row that is now foremost.
  drawn.getMatrixAt(14, last);
  expect(new Vector3().setFromMatrixPosition(last).z).toBeCloseTo(depths[5], 5);

  const card = model.getObjectByName('ptag') as Mesh<BufferGeometry, MeshStandardMaterial>;
  // The canvas in the user data is the very one behind the card's texture, so whoever draws on it
  // draws on the card.
  expect(card.userData.cv).toBe(card.material.map?.image);
  expect([card.userData.cv.width, card.userData.cv.height]).toEqual([256, 128]);
});

test('bins are empty inside, so that their contents can rise', () => {
  const bin = makeFurniture('bin');
  const papbin = makeFurniture('papbin');
  // The middle and two spots 11 cm off it. A lid or a solid body would stop the ray far above the
  // floor of the bin.
  for (const [x, z] of [
    [0.02, 0.01],
    [0.11, 0],
    [0, -0.11],
  ]) {
    expect(below(bin, x, 0.6, z)).toBeLessThanOrEqual(0.02);
    expect(below(papbin, x, 0.8, z)).toBeCloseTo(0.04, 3);
  }
});

test('models share materials and pictures, but not what their owners change or free', () => {
  for (const type of ['accrack', 'cbsdisp', 'gablota']) {
    const [a, b] = [parts(makeFurniture(type)), parts(makeFurniture(type))];
    expect(a.length).toBe(b.length);
    a.forEach((part, i) => {
      // Each model has its own geometry, so freeing one piece leaves its twin whole.
      expect(part.geometry, type).not.toBe(b[i].geometry);
      const plain = part.material instanceof MeshStandardMaterial && !part.material.transparent;
      // Glass and materials of other classes are left out of the comparison.
      if (!plain) return;
      // A part with an emissive picture needs a material of its own; every other plain part must
      // have the same one in both models.
      const painted = (part.material as MeshStandardMaterial).emissiveMap;
      expect(part.material === b[i].material, `${type} ${part.name}`).toBe(!painted);
    });
  }
});
