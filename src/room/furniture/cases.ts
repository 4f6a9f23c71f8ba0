// Display cases. Jars stand on their `surfs`; whoever aims looks through parts named "pick", so all glass but that of
// the doors has this name.
import { Group, type Material, type Mesh } from 'three';
import { place } from '../models/kit';
import { merge } from '../models/merge';
import { hingedDoor } from './door';
import { board } from './shapes';
import { brass, chrome, cloth, GLASS_ORDER, glass, lit, paint, placeThin, wood } from './workshop';

/** A place for jars inside a case: height, width, depth, and the centre. */
export interface CaseSurface {
  y: number;
  w: number;
  d: number;
  x: number;
  z: number;
  /** Where along it the stock-keeper sets jars down; nowhere when it is missing. */
  jars?: readonly number[];
}

type Pane = [width: number, height: number, depth: number, x: number, y: number, z: number];

/** All panes of one glass as one part that the aim looks through. */
function glaze(g: Group, material: Material, panes: Pane[]) {
  const sheets = new Group();
  for (const [w, h, d, x, y, z] of panes) placeThin(sheets, board(w, h, d, 0.001), material, x, y, z);
  for (const sheet of merge(sheets).children.slice() as Mesh[]) {
    sheet.name = 'pick';
    sheet.renderOrder = GLASS_ORDER;
    g.add(sheet);
  }
}

/** For the shelves of a lit case: the strip under its top shines down through them. */
function lightedGlass(color: string, opacity: number) {
  const m = glass(color, opacity);
  m.emissive.set('#ffe9c4');
  m.emissiveIntensity = 0.3;
  return m;
}

const walnut = () => wood('#5a3e26', 0.55);

export function case4(g: Group) {
  const surfs: CaseSurface[] = [
    { y: 0.031, w: 0.33, d: 0.1, x: 0, z: 0.02, jars: [-0.15, -0.05, 0.05, 0.15] },
  ];
  g.userData.surfs = surfs;
  place(g, board(0.5, 0.03, 0.26), walnut(), 0, 0.015, 0);
  place(g, board(0.5, 0.2, 0.01, 0.002), walnut(), 0, 0.13, -0.125);
  place(g, board(0.5, 0.012, 0.012, 0.002), brass(), 0, 0.234, 0.126);
  glaze(g, glass('#dff0f4', 0.16), [
    [0.5, 0.2, 0.004, 0, 0.13, 0.128],
    [0.5, 0.004, 0.26, 0, 0.232, 0],
    [0.004, 0.2, 0.26, -0.248, 0.13, 0],
    [0.004, 0.2, 0.26, 0.248, 0.13, 0],
  ]);
}

export function case8(g: Group) {
  const jars = [-0.42, -0.3, -0.18, -0.06, 0.06, 0.18, 0.3, 0.42];
  const surfs: CaseSurface[] = [{ y: 0.58, w: 0.74, d: 0.1, x: 0, z: 0.06, jars }];
  g.userData.surfs = surfs;
  place(g, board(1, 0.55, 0.5), walnut(), 0, 0.275, 0);
  panelling(g);
  place(g, board(1.02, 0.03, 0.52), brass(), 0, 0.565, 0);
  placeThin(g, board(0.97, 0.001, 0.47, 0), cloth('#31403a'), 0, 0.58, 0);
  place(g, board(1, 0.3, 0.01, 0.002), walnut(), 0, 0.73, -0.245);
  glaze(g, glass('#dff0f4', 0.16), [
    [1, 0.3, 0.006, 0, 0.73, 0.25],
    [1, 0.006, 0.5, 0, 0.88, 0],
    [0.006, 0.3, 0.5, -0.497, 0.73, 0],
    [0.006, 0.3, 0.5, 0.497, 0.73, 0],
  ]);
}

/** Stiles and rails that make three fields of the front and one of each side. */
function panelling(g: Group) {
  for (const y of [0.075, 0.515]) {
    place(g, board(1.012, 0.07, 0.008, 0.002), walnut(), 0, y, 0.253);
    for (const x of [-0.503, 0.503]) place(g, board(0.008, 0.07, 0.49, 0.002), walnut(), x, y, 0);
  }
  for (const x of [-0.472, -0.157, 0.157, 0.472]) {
    place(g, board(0.066, 0.37, 0.008, 0.002), walnut(), x, 0.295, 0.253);
  }
  for (const x of [-0.503, 0.503]) {
    for (const z of [-0.21, 0.21]) place(g, board(0.008, 0.37, 0.07, 0.002), walnut(), x, 0.295, z);
  }
}

/** The pins that shelves of this depth lie on, at both ends. */
function shelfPins(g: Group, heights: number[], x: number, z: number[]) {
  for (const y of heights) {
    for (const side of [-x, x]) {
      for (const at of z) placeThin(g, board(0.018, 0.006, 0.012, 0.0015), chrome(), side, y - 0.003, at);
    }
  }
}

export function case12(g: Group) {
  const shelf = { w: 0.33, d: 0.1, x: 0, z: 0.04, jars: [-0.27, -0.09, 0.09, 0.27] };
  const surfs: CaseSurface[] = [0.507, 0.957, 1.407].map((y) => ({ ...shelf, y }));
  // Jars stand a millimetre above the glass.
  const shelves = surfs.map(({ y }) => y - 0.007);
  g.userData.surfs = surfs;
  const frame = walnut();
  place(g, board(0.8, 0.12, 0.4), frame, 0, 0.06, 0);
  place(g, board(0.8, 0.06, 0.4), frame, 0, 1.83, 0);
  for (const x of [-0.39, 0.39]) place(g, board(0.02, 1.7, 0.4), frame, x, 0.97, 0);
  place(g, board(0.8, 1.7, 0.01, 0.002), frame, 0, 0.97, -0.195);
  placeThin(g, board(0.7, 0.01, 0.02, 0.001), lit('#fff4d8'), 0, 1.79, 0.15);
  shelfPins(
    g,
    shelves.map((y) => y - 0.006),
    0.371,
    [-0.13, 0.13],
  );
  glaze(
    g,
    lightedGlass('#dff0f4', 0.16),
    shelves.map((y) => [0.76, 0.012, 0.38, 0, y, 0]),
  );
  hingedDoor(g, 0.76, 1.7, -0.38, 0.12, 0.205, frame);
}

const W = 0.9;
const H = 1.9;
const D = 0.45;

export function gablota(g: Group) {
  const shelves = [0.55, 1, 1.45];
  const surfs: CaseSurface[] = [0.101, ...shelves].map((y) => ({ y, w: 0.8, d: 0.34, x: 0, z: -0.01 }));
  g.userData.surfs = surfs;
  const frame = paint('#22262d', 0.4, 0.6);
  place(g, board(W, 0.1, D), frame, 0, 0.05, 0);
  place(g, board(W, 0.03, D), frame, 0, H - 0.015, 0);
  for (const x of [-1, 1]) place(g, board(0.03, H, 0.03), frame, x * (W / 2 - 0.015), H / 2, D / 2 - 0.015);
  placeThin(g, board(W - 0.1, 0.01, 0.02, 0.001), lit('#fff3d6'), 0, H - 0.04, -D / 2 + 0.05);
  const middle = H / 2 + 0.035;
  glaze(g, glass('#dbefff', 0.16), [
    [W, H - 0.13, 0.01, 0, middle, -D / 2 + 0.005],
    [0.01, H - 0.13, D - 0.02, -(W / 2 - 0.005), middle, 0],
    [0.01, H - 0.13, D - 0.02, W / 2 - 0.005, middle, 0],
  ]);
  shelfPins(
    g,
    shelves.map((y) => y - 0.012),
    0.431,
    [-0.15, 0.13],
  );
  const shelfGlass = lightedGlass('#bfe8dc', 0.32);
  shelfGlass.metalness = 0;
  glaze(
    g,
    shelfGlass,
    shelves.map((y) => [W - 0.04, 0.012, D - 0.05, 0, y - 0.006, -0.01]),
  );
  hingedDoor(g, W - 0.06, H - 0.15, -(W / 2 - 0.03), 0.11, D / 2 + 0.006, frame);
}
