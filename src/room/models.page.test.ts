/*
 * Builds the shop models in a page with a real canvas and measures what comes out: bounding boxes
 * in metres, painted textures read back pixel by pixel, shared prints compared by identity. The
 * list of models is filled while the module loads, so a builder that throws stops the whole run
 * and not one test. Ids that no table knows get rows of their own, because some builders answer
 * them with a default model and others with null.
 */
import {
  Box3,
  type BufferGeometry,
  type Group,
  type Material,
  Mesh,
  type MeshStandardMaterial,
  Vector3,
} from 'three';
import { expect, test } from 'vitest';
import { ACC } from '../core/acc';
import { DECOS, GADGETS, LAMPS, NUTRIENTS, POTS, SOILS, SUPPLIES, TREATMENTS } from '../core/items';
import {
  conesModel,
  decoModel,
  gadgetModel,
  ITEM_IDS,
  itemModel,
  LAMP_SZ,
  lampDetail,
  lampModel,
  lampPanelMap,
  ledDots,
  lighterModel,
  papersModel,
  potModel,
  seedPack,
  soilBag,
  trayModel,
} from './models';
import { nameLines } from './models/bags';
import { imgTex } from './models/kit';
import { fit as fitted } from './models/print';

type Part = Mesh<BufferGeometry, Material>;

/**
 * The flag asks for a box around the transformed vertices. Without it three would turn each part's
 * own box, and a tilted part would measure too large for the limits below.
 */
const boxOf = (group: Group) => new Box3().setFromObject(group, true);
const sizeOf = (group: Group) => boxOf(group).getSize(new Vector3());
const meshes = (group: Group) => {
  const all: Part[] = [];
  group.traverse((o) => {
    if (o instanceof Mesh) all.push(o);
  });
  return all;
};
/**
 * The empty array makes flatMap drop parts without a texture, so index 0 is the first print and
 * not the first part.
 */
const prints = (group: Group) => meshes(group).flatMap((m) => (m.material as MeshStandardMaterial).map ?? []);

const EVERYTHING: [string, Group | null][] = [
  ...Object.keys(POTS).map((id): [string, Group] => [id, potModel(id)]),
  ...Object.keys(SOILS).map((id): [string, Group] => [id, soilBag(id)]),
  ...[...ITEM_IDS].map((id): [string, Group | null] => [id, itemModel(id)]),
  ...Object.keys(GADGETS).map((id): [string, Group] => [id, gadgetModel(id)]),
  ...Object.keys(DECOS).map((id): [string, Group | null] => [id, decoModel(id)]),
  ...Object.keys(LAMPS).map((id): [string, Group] => [id, lampModel(id)]),
  ['seed pack', seedPack('Kędzior')],
  ['papers', papersModel('papers')],
  ['papersBr', papersModel('papersBr')],
  ['cones', conesModel(ACC.cones.col)],
  ['lighter', lighterModel(ACC.lighter.col)],
  ['tray', trayModel(ACC.tray.col)],
];

test.each(EVERYTHING)('%s stands on the floor and keeps its own looks', (_, model) => {
  if (!model) throw new Error('no model');
  const { min, max } = boxOf(model);
  // The lowest point may sink 1.5 mm into the floor or hover 5 mm above it; the top must clear 5
  // mm, which catches a model that lies below the floor or has collapsed.
  expect(min.y).toBeGreaterThan(-0.0015);
  expect(min.y).toBeLessThan(0.005);
  expect(max.y).toBeGreaterThan(0.005);
  const parts = meshes(model);
  // Every part is a draw call.
  expect(parts.length).toBeLessThanOrEqual(11);
  for (const part of parts) {
    expect(part.userData.noStyle).toBe(true);
    // Needs a single material on each part: a list of materials has no userData, so the line would
    // throw.
    expect(part.material.userData.noStyle).toBe(true);
    // A single NaN or infinite coordinate fails the model.
    expect(part.geometry.attributes.position.array.every(Number.isFinite)).toBe(true);
  }
});

test('there is a model for every consumable but the empty jar', () => {
  const sold = [...Object.keys(NUTRIENTS), ...Object.keys(TREATMENTS), ...Object.keys(SUPPLIES)];
  // Sorted on both sides because only membership counts, not the order of the tables.
  expect([...ITEM_IDS].sort()).toEqual(sold.filter((id) => id !== 'jarEmpty').sort());
  expect(itemModel('jarEmpty')).toBeNull();
  // Plain objects inherit this name, so a bare lookup in a table would return a function instead
  // of nothing.
  expect(itemModel('constructor')).toBeNull();
});

test.each([
  ['plastic', 0.17, 0.25],
  ['fabric', 0.1885, 0.2772],
  ['airpot', 0.2075, 0.3051],
  ['ceramic', 0.2235, 0.3287],
  ['toString', 0.17, 0.25],
])('the pot %s has the size of its planted twin', (type, r, h) => {
  const { x, y } = sizeOf(potModel(type));
  // Collars, handles and saucers reach a little further.
  expect(x / 2).toBeGreaterThan(r - 0.002);
  expect(x / 2).toBeLessThan(1.12 * r);
  expect(y).toBeGreaterThan(0.93 * h);
  expect(y).toBeLessThan(h + 0.03);
});

test.each<[string, ...(number | undefined)[]]>([
  ['tent', 0.44, 0.15, 0.19],
  ['dehum', 0.27, 0.38, 0.18],
  ['carbon', undefined, 0.56, undefined],
  ['no such thing', 0.22, 0.16, 0.14],
])('the gadget %s has its size', (id, ...size) => {
  const { x, y, z } = sizeOf(gadgetModel(id));
  [x, y, z].forEach((s, i) => {
    const wanted = size[i];
    // An undefined size is not checked; the others may be off by less than 12 mm.
    if (wanted) expect(Math.abs(s - wanted)).toBeLessThan(0.012);
  });
});

test('posters come rolled up, other unknown decorations not at all', () => {
  expect(sizeOf(decoModel('pBob') as Group).x).toBeCloseTo(0.64, 2);
  // Near misses of a poster id: wrong case, a bare prefix, a name inherited from Object.
  for (const id of ['pbob', 'p1', 'p', 'sofa', 'toString']) expect(decoModel(id)).toBeNull();
});

test('two models share their print but not their geometry', () => {
  const [a, b] = [soilBag('uni'), soilBag('uni')];
  const [first, second] = [meshes(a), meshes(b)];
  expect(prints(a)[0]).toBe(prints(b)[0]);
  first.forEach((part, i) => {
    expect(part.geometry).not.toBe(second[i].geometry);
    // The arrays are compared too, since a new geometry around the same array would pass the check
    // above, yet moving its vertices would deform the other model.
    expect(part.geometry.attributes.position.array).not.toBe(second[i].geometry.attributes.position.array);
  });
});

test('a strain has one print as feminized and one as regular seeds, cones one for each colour', () => {
  // Guards the keys of the prints: one that left out the kind of seed or the colour would hand out
  // the wrong picture.
  expect(prints(seedPack('Ochra Kush', true))[0]).not.toBe(prints(seedPack('Ochra Kush', false))[0]);
  expect(prints(conesModel(ACC.cones.col))[0]).not.toBe(prints(conesModel(ACC.conesPk.col))[0]);
});

test.each([
  ['Szybki Bolek Auto', ['SZYBKI BOLEK', 'AUTO']],
  ['Mazurska Mgła', ['MAZURSKA MGŁA']],
  ['Nadzwyczajniejsza Auto', ['NADZWYCZAJNIEJSZA', 'AUTO']],
])('the name %s is broken into lines', (name, lines) => {
  expect(nameLines(name)).toEqual(lines);
});

test('a text shrinks until it fits, but not below 8 px', () => {
  const g = document.createElement('canvas').getContext('2d') as CanvasRenderingContext2D;
  expect(fitted(g, 'GROW', 0, 0, 1000, 46)).toBe(46);
  const size = fitted(g, 'UNIWERSALNA', 0, 0, 100, 46);
  expect(size).toBeLessThan(46);
  // Relies on `fitted` leaving the context's font at the size it chose, as measureText uses the
  // current font.
  expect(g.measureText('UNIWERSALNA').width).toBeLessThanOrEqual(100);
  expect(fitted(g, 'UNIWERSALNA', 0, 0, 5, 46)).toBe(8);
});

/** Brightness of a painted texture at a place between 0 and 1, v up. */
function pixel(texture: { image: unknown }, u: number, v: number) {
  // Gives red, green and blue from 0 to 255 and ignores the texture's repeat and offset. Canvas
  // rows run downwards, hence 1 - v. Keep u below 1 and v above 0: outside the canvas getImageData
  // returns zeros.
  const canvas = texture.image as HTMLCanvasElement;
  const g = canvas.getContext('2d') as CanvasRenderingContext2D;
  return [...g.getImageData(u * canvas.width, (1 - v) * canvas.height, 1, 1).data].slice(0, 3);
}

test('only the pro lamp has a mask, and it glows exactly under its bars', () => {
  for (const type of ['cheap', 'led150', 'qb', 'other']) expect(lampPanelMap(type)).toBeNull();
  const mask = lampPanelMap('pro');
  if (!mask) throw new Error('no mask');
  const w = LAMP_SZ.pro[0];
  const step = w / 6;
  for (let i = 0; i < 6; i++) {
    for (const [off, glows] of [
      [0, true],
      [0.26, true],
      [-0.26, true],
      [0.31, false],
      [-0.31, false],
    ] as const) {
      // The middle of slot i, moved by a share of its width. For i = 0 and off = 0, x = w/12 - w/2
      // = -0.417 w, which is 0.047 across the panel before repeat and offset. The outermost dark
      // probes, at 0.468 w, already lie beyond the panel's edge at 0.46 w.
      const x = (i + 0.5 + off) * step - w / 2;
      // The panel of a slot spans 92 % of the lamp.
      const u = (x / (0.92 * w) + 0.5) * mask.repeat.x + mask.offset.x;
      expect(pixel(mask, u, 0.5)[0] > 127).toBe(glows);
    }
  }
});

test('the first diode is red, its neighbour is not', () => {
  const print = ledDots('test', 16, 14);
  // Probes the centres of the first two cells in the top row of a 16 by 14 grid, away from blurred
  // edges, so the colours can be compared exactly.
  expect(pixel(print, 0.5 / 16, 1 - 0.5 / 14)).toEqual([0xe8, 0x8a, 0x6a]);
  expect(pixel(print, 1.5 / 16, 1 - 0.5 / 14)).toEqual([0xff, 0xf6, 0xe0]);
});

test('a lamp of an unknown type is a panel of the middle size', () => {
  const { x, z } = sizeOf(lampDetail('laser'));
  expect([x, z].map((s) => Math.round(s * 100))).toEqual([36, 30]);
});

test('a picture that does not exist leaves blank paper', async () => {
  const t = imgTex('img/no-such-picture.webp');
  // The texture is returned at once and the load fails later; the pause gives that failure time to
  // arrive.
  await new Promise((resolve) => setTimeout(resolve, 200));
  expect((t.image as HTMLCanvasElement).width).toBe(1);
  // The blank texture is kept as well, so asking again returns the same object.
  expect(imgTex('img/no-such-picture.webp')).toBe(t);
});
