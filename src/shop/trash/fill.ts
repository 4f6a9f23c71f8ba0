// What is seen of a bin's contents: a layer that rises with the fill, and what no longer fits when it is full. Metres in
// the bin's frame; all bins of a kind share the shapes.
import {
  type BufferGeometry,
  Euler,
  Group,
  IcosahedronGeometry,
  Matrix4,
  Mesh,
  type Object3D,
  RingGeometry,
} from 'three';
import { clamp, hashF } from '../../core/rng';
import type { Furniture } from '../../player/types';
import { once } from '../../room/lazy';
import { cyl, drum } from '../../room/models/shapes';
import { type Finish, Solid } from '../../room/solid';

/** Less than this leaves the bin empty to the eye. */
const SEEN = 0.03;
const FULL = 0.99;

/** Shows how full the bin is. Only beside one that `stands` something lies on the floor. */
export function showFill({ obj, rec }: Furniture, stands: boolean) {
  let contents = filled.get(obj);
  if (!contents) {
    contents = binContents(rec.type);
    filled.set(obj, contents);
    obj.add(contents.group);
  }
  const { layer, over, floor } = contents;
  const v = clamp(rec.fill ?? 0, 0, 1);
  layer.visible = v > SEEN;
  if (rec.type === 'papbin') {
    layer.position.y = 0.04 + 0.5 * v;
    // A low stack is a flat one, or it would come out below the bin.
    layer.scale.y = Math.min(1, (layer.position.y - BOTTOM) / STACK);
  } else {
    layer.position.y = 0.02 + 0.37 * v;
    // The bin widens towards its top.
    layer.scale.setScalar(0.9 + 0.1 * v);
  }
  over.visible = v >= FULL;
  if (floor) floor.visible = stands;
}

const filled = new WeakMap<object, ReturnType<typeof binContents>>();

function binContents(type: string) {
  const group = new Group();
  group.name = 'trashFill';
  const part = (name: string, shape: () => Mesh<BufferGeometry>, parent: Object3D = group) => {
    const { geometry, material } = shape();
    const mesh = new Mesh(geometry, material);
    mesh.name = name;
    mesh.receiveShadow = true;
    mesh.userData.noCollide = true;
    parent.add(mesh);
    return mesh;
  };
  group.userData.noCollide = true;
  const paper = type === 'papbin';
  const layer = part('layer', paper ? cartons : rubbish);
  const over = part('over', paper ? topCarton : heap);
  return { group, layer, over, floor: paper ? null : part('floor', dropped, over) };
}

const BAG: Finish = { color: '#17181a', roughness: 0.45 };
const PAPERS: Finish[] = ['#e9e4d8', '#d9d3c4', '#f1eee6', '#cfd6d8'].map((color) => ({
  color,
  roughness: 0.9,
}));
const CUP: Finish = { color: '#efeae0', roughness: 0.6 };
const SLEEVE: Finish = { color: '#8a5a35', roughness: 0.85 };
const LID: Finish = { color: '#1c1c1e', roughness: 0.35 };
const WRAPPER: Finish = { color: '#a3150f', roughness: 0.35 };
const BOARD: Finish[] = ['#b48a55', '#a67c49', '#bd9560', '#ab8450'].map((color) => ({
  color,
  roughness: 0.9,
}));
const TAPE: Finish = { color: '#cfa96c', roughness: 0.35 };

// Rubbish

const rubbish = once(() => {
  const s = new Solid().add(bagBottom(), BAG);
  for (let i = 0; i < 9; i++) {
    const a = 2.4 * i;
    const r = 0.03 + 0.07 * hashF(i + 9);
    paper(s, i, r * Math.cos(a), 0.014 + 0.016 * hashF(i + 30), r * Math.sin(a));
  }
  cup(s, [-0.045, 0.034, 0.05], [1.15, 0.4, 0.5]);
  cup(s, [0.055, 0.038, -0.035], [-0.9, 0.9, -0.7]);
  s.box(0.06, 0.01, 0.04, WRAPPER, 0.04, 0.022, 0.088, 0.25, 0.5, 0.15);
  return s.mesh();
});

const heap = once(() => {
  const s = new Solid();
  for (let i = 0; i < 4; i++) {
    const a = 1.9 * i + 0.4;
    const r = i < 3 ? 0.055 : 0;
    paper(s, i + 12, r * Math.cos(a), 0.45 + 0.02 * i, r * Math.sin(a));
  }
  return s.mesh();
});

const dropped = once(() => {
  const s = new Solid();
  cup(s, [0.12, 0.041, 0.23], [Math.PI / 2, 0, 0.9]);
  paper(s, 20, -0.09, 0.024, 0.24);
  return s.mesh();
});

/** Thin plastic lies in folds over what is below. */
function bagBottom() {
  const disc = new RingGeometry(0, 0.125, 26, 5).rotateX(-Math.PI / 2);
  const { position } = disc.attributes;
  for (let i = 0; i < position.count; i++) {
    const [x, z] = [position.getX(i), position.getZ(i)];
    const folds = Math.sin(70 * x + 40 * z) * Math.cos(65 * z - 30 * x);
    position.setY(i, 0.006 * folds - 0.8 * (x * x + z * z));
  }
  disc.computeVertexNormals();
  return disc;
}

function paper(s: Solid, k: number, x: number, y: number, z: number) {
  const ball = new IcosahedronGeometry(0.03, 1);
  const { position } = ball.attributes;
  for (let i = 0; i < position.count; i++) {
    const [px, py, pz] = [position.getX(i), position.getY(i), position.getZ(i)];
    const f = 1 + 0.28 * Math.sin(140 * px + 90 * py) * Math.cos(120 * pz);
    position.setXYZ(i, px * f, py * f * 0.85, pz * f);
  }
  ball.computeVertexNormals();
  s.add(ball, PAPERS[k % PAPERS.length], x, y, z, 6 * hashF(k), 6 * hashF(k + 40), 6 * hashF(k + 80));
}

type Triple = [number, number, number];
const turned = new Matrix4();
const lifted = new Matrix4();

/** A paper cup with its sleeve and lid, its middle at the point. */
function cup(s: Solid, at: Triple, [rx, ry, rz]: Triple) {
  const add = (shape: BufferGeometry, finish: Finish, y: number) =>
    s.addAt(shape, finish, lifted.makeTranslation(0, y, 0).premultiply(turned));
  turned.makeRotationFromEuler(new Euler(rx, ry, rz)).setPosition(...at);
  add(drum(0.039, 0.028, 0.09, 0.001, 20), CUP, 0);
  add(cyl(0.0385, 0.0325, 0.045, 20, true), SLEEVE, 0.002);
  add(drum(0.039, 0.041, 0.01, 0.002, 20), LID, 0.046);
}

// Cardboard

/** The paper bin's inner bottom. */
const BOTTOM = 0.047;
const APART = 0.04;
/** From the top carton down to the lowest one. */
const STACK = 3 * APART;

const cartons = once(() => {
  const s = new Solid();
  for (let i = 0; i < 4; i++) flat(s, i, 0, -APART * i, 0, 0, 0.06 * (hashF(i) - 0.5));
  return s.mesh();
});

const topCarton = once(() => flat(new Solid(), 2, 0.03, 0.62, 0, 0, 0.1, 0.32).mesh());

function flat(s: Solid, k: number, x: number, y: number, z: number, rx = 0, ry = 0, rz = 0) {
  return s
    .box(0.3 * 1.25, 0.012, 0.22 * 1.25, BOARD[k % BOARD.length], x, y, z, rx, ry, rz)
    .box(0.05, 0.0135, 0.22 * 1.25 + 0.001, TAPE, x, y, z, rx, ry, rz);
}
