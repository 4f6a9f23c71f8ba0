// The shapes of a carton, made once for each size. Material 0 is a printed side, 2 is plain; all faces of one material
// are one draw call.
import { BoxGeometry, BufferAttribute, type BufferGeometry, PlaneGeometry } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { rngOf } from '../../room/models/print';
import { roundBox } from '../../room/models/shapes';

export interface CartonSize {
  w: number;
  h: number;
  d: number;
}
/** Lower left and upper right corner of what a face shows of its texture. */
type Crop = [u0: number, v0: number, u1: number, v1: number];

export const BOX: CartonSize = { w: 0.46, h: 0.34, d: 0.38 };

/** The print covers one side of this carton; the label's middle is at this share of its height. */
const LABEL = 0.49;
/** Cardboard of the top without seam or tape. */
const BLANK: Crop = [0.03, 0.62, 0.4, 0.95];
const BOARD = 0.004;
/** From lying on the carton to standing open, in radians. */
const OPEN = 2.3;
/** The paper lies this far below the rim, with folds so high. */
const PAPER = 0.045;
const CRUMPLED = 0.03;
/** Height of a flattened carton. */
export const FOLDED = 0.016;

/** Sides in the order of a box's materials. */
const [RIGHT, LEFT, TOP, BOTTOM, FRONT, BACK] = [0, 1, 2, 3, 4, 5];
const UPRIGHT = [RIGHT, LEFT, FRONT, BACK];

const made = new Map<string, BufferGeometry>();
const oneForEachSize = (name: string, make: (size: CartonSize) => BufferGeometry) => (size: CartonSize) => {
  const key = `${name} ${size.w}`;
  const shape = made.get(key) ?? make(size);
  made.set(key, shape);
  return shape;
};

/** Centred on its origin. */
export const closedShape = oneForEachSize('closed', (size) =>
  select(printed(size), { 0: UPRIGHT, 2: [TOP, BOTTOM] }),
);

/** The same without its top. */
export const openShape = oneForEachSize('open', (size) => select(printed(size), { 0: UPRIGHT, 2: [BOTTOM] }));

/** The inner walls, to be drawn from behind; darker towards the bottom. Centred like the carton. */
export const insideShape = oneForEachSize('inside', ({ w, h, d }) => {
  const shape = new BoxGeometry(w - 0.002, h - 0.002, d - 0.002);
  const { position } = shape.attributes;
  const light = Array.from({ length: position.count }, (_, i) => (position.getY(i) > 0 ? 1 : 0.3));
  shape.setAttribute('color', new BufferAttribute(new Float32Array(light.flatMap((l) => [l, l, l])), 3));
  shape.clearGroups();
  return shape;
});

/** Crumpled packing paper over the goods. The rim's middle is the origin. */
export const paperShape = oneForEachSize('paper', ({ w, d }) => {
  const sheet = new PlaneGeometry(w - 0.004, d - 0.004, 9, 8).rotateX(-Math.PI / 2);
  const random = rngOf(7);
  const { position } = sheet.attributes;
  for (let i = 0; i < position.count; i++) position.setY(i, CRUMPLED * random() - PAPER);
  const shape = sheet.toNonIndexed();
  shape.computeVertexNormals();
  return shape;
});

/** Four flaps around the opening, whose middle is the origin. */
export const flapShape = oneForEachSize('flaps', ({ w, d }) => {
  const long = () => flap(w, d / 2, d / 2, [0, 0, w / BOX.w, 0.5]);
  const short = () => flap(d, w / 2, w / 2, BLANK);
  const turns = [long(), short(), long(), short()].map((f, k) => f.rotateY((k * Math.PI) / 2));
  return mergeGeometries(turns);
});

/** A flap that hangs `away` metres before the origin and has been turned out of the opening. */
function flap(width: number, length: number, away: number, outside: Crop) {
  const shape = new BoxGeometry(width, BOARD, length);
  crop(shape, TOP, outside);
  for (const side of [RIGHT, LEFT, BOTTOM, FRONT, BACK]) crop(shape, side, BLANK);
  shape.clearGroups();
  return shape
    .translate(0, 0, -length / 2)
    .rotateX(OPEN)
    .translate(0, 0, away);
}

/** Flattened: two sides next to each other, with their flaps above and below. The origin is at the bottom. */
export const foldedShape = oneForEachSize('folded', ({ w, h, d }) => {
  const width = w + h;
  const depth = d + 0.6 * h;
  const slab = new BoxGeometry(width, FOLDED, depth);
  for (const side of [RIGHT, LEFT, BOTTOM, FRONT, BACK]) crop(slab, side, BLANK);
  const rim = select(slab, { 2: [RIGHT, LEFT, BOTTOM, FRONT, BACK] }).translate(0, FOLDED / 2, 0);

  const edge = (depth - h) / 2;
  const panel = (x0: number, x1: number, z0: number, z1: number, window: Crop) => {
    const plane = new PlaneGeometry(x1 - x0, z1 - z0).rotateX(-Math.PI / 2);
    const { uv } = plane.attributes;
    cropRange(uv as BufferAttribute, 0, uv.count, window);
    return plane.translate((x0 + x1) / 2, FOLDED, (z0 + z1) / 2);
  };
  const left = -width / 2;
  const fold = left + w;
  const right = width / 2;
  const cropped = (right - fold) / BOX.w / 2;
  const sides = mergeGeometries([
    panel(left, fold, -h / 2, h / 2, [0, 0, 1, 1]),
    panel(fold, right, -h / 2, h / 2, [0.5 - cropped, 0, 0.5 + cropped, 1]),
  ]);
  const flaps = [
    [left, fold],
    [fold, right],
  ].flatMap(([x0, x1]) => [
    panel(x0, x1, -h / 2 - edge, -h / 2, [0, 0.5, 1, 0.85]),
    panel(x0, x1, h / 2, h / 2 + edge, [0, 0.15, 1, 0.5]),
  ]);
  rim.clearGroups();
  const shape = mergeGeometries([sides, mergeGeometries([rim, ...flaps])], true);
  shape.groups[1].materialIndex = 2;
  return shape;
});

/** A carton with slightly worn edges, its print at one scale on all sides. */
function printed({ w, h, d }: CartonSize) {
  const shape = roundBox(w, h, d, 0.005, 2);
  const low = h < BOX.h ? LABEL - h / BOX.h / 2 : 0;
  const high = low + Math.min(1, h / BOX.h);
  // Across a wide carton the print repeats.
  const across = w / BOX.w;
  const deep = d / BOX.w / 2;
  for (const side of [FRONT, BACK]) crop(shape, side, [0, low, across, high]);
  for (const side of [RIGHT, LEFT]) crop(shape, side, [0.5 - deep, low, 0.5 + deep, high]);
  for (const side of [TOP, BOTTOM]) crop(shape, side, [0, 0, across, 1]);
  return shape;
}

function crop(box: BufferGeometry, side: number, window: Crop) {
  const uv = box.attributes.uv as BufferAttribute;
  const perSide = uv.count / 6;
  cropRange(uv, side * perSide, (side + 1) * perSide, window);
}

function cropRange(uv: BufferAttribute, from: number, to: number, [u0, v0, u1, v1]: Crop) {
  for (let i = from; i < to; i++) {
    uv.setXY(i, u0 + (u1 - u0) * uv.getX(i), v0 + (v1 - v0) * uv.getY(i));
  }
}

/** Keeps these sides of a box, sorted by their material. */
function select(box: BufferGeometry, sides: Record<number, number[]>) {
  const old = Array.from(box.index?.array ?? []);
  const perSide = old.length / 6;
  const index: number[] = [];
  box.clearGroups();
  for (const [material, list] of Object.entries(sides)) {
    box.addGroup(index.length, list.length * perSide, Number(material));
    for (const side of list) index.push(...old.slice(side * perSide, (side + 1) * perSide));
  }
  return box.setIndex(index);
}
