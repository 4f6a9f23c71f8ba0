// The models of installed gadgets: a set for every tent place, and a smaller one for the room.
import { Group, type Object3D, OctahedronGeometry, Vector3 } from 'three';
import { LAYOUT, ROOM, TENT, TENT_X, TENT_Z } from '../../core/layout';
import { clearGroup } from '../free';
import { once } from '../lazy';
import { cyl, drum, lathe, ring, roundBox, tube } from '../models/shapes';
import { shades } from '../shade';
import type { Finish } from '../solid';
import { alu, duct } from './duct';
import { PAINT, SCREEN } from './finishes';
import { Parts } from './parts';

type Triple = [x: number, y: number, z: number];
/** By the gadget's id. */
export type GadgetSet = Record<string, Group>;

const { w, d, h } = TENT;

const SMALL: DehumidifierLook = {
  x: w / 2 + 0.22,
  z: 0.3,
  size: [0.3, 0.48, 0.2],
  panel: [0.24, 0.12, 0.36],
  display: [0.06, 0.025, 0.44],
};
const LARGE: DehumidifierLook = {
  x: 0.45,
  z: -0.3,
  size: [0.34, 0.55, 0.24],
  panel: [0.27, 0.14, 0.4],
  display: [0.07, 0.03, 0.5],
};

/** The barrel stands here, beside the tent's left side. */
const TANK = { x: -w / 2 - 0.26, z: 0.3 };

const ACROSS = Math.PI / 2;

const SHEET_METAL: Finish = { color: '#2f3134', roughness: 0.6, metalness: 0.5 };
const FAN: Finish = { color: '#e1e3e4', roughness: 0.45, metalness: 0.2 };
const HOSE: Finish = { color: '#1a1a1a', roughness: 0.7 };
const CORD: Finish = { color: '#e6e2d6', roughness: 0.8 };
const BARREL: Finish = { color: '#3b6e9e', roughness: 0.4 };
const LID: Finish = { color: '#24476a', roughness: 0.6 };
const CASE: Finish = { color: '#d8dde0', roughness: 0.45 };
const GRILLE: Finish = { color: '#8f9496', roughness: 0.7 };

/** In the frame of a tent place; hidden until a zone has them. */
export function tentGadgets(tent: Object3D): GadgetSet {
  const own = Object.entries<Group>(forTents()).map(([name, g]) => [name, g.clone()]);
  return hidden(tent, Object.fromEntries(own));
}

const forTents = once(() => ({
  carbon: group(hangingFilter()),
  dehum: group(dehumidifier(SMALL)),
  drip: group(dripWatering()),
  doser: group(doser()),
  scrog: group(net()),
}));

export function roomGadgets(scene: Object3D): GadgetSet {
  const corner = new Group();
  corner.position.set(-3.55, 0, 0.55);
  scene.add(corner);
  return hidden(corner, {
    carbon: group(standingFilter()),
    dehum: group(dehumidifier(LARGE)),
  });
}

interface Foot {
  x: number;
  z: number;
  radius: number;
}

/** What stands on the floor, in the frame of its place. */
const ROOM_FEET: Record<string, Foot> = {
  carbon: { x: 0, z: -0.35, radius: 0.14 },
  dehum: { ...LARGE, radius: 0.17 },
};
const TENT_FEET: Record<string, Foot> = {
  drip: { ...TANK, radius: 0.17 },
  dehum: { ...SMALL, radius: 0.15 },
};

/** The dark patches under the gadgets; gives the function that makes them follow the gadgets. */
export function gadgetShades(scene: Object3D, [room, ...tents]: GadgetSet[]) {
  const under = (set: GadgetSet, feet: Record<string, Foot>) =>
    Object.entries(feet).map(([id, foot]) => ({ ...foot, g: set[id] }));
  const all = [...under(room, ROOM_FEET), ...tents.flatMap((set) => under(set, TENT_FEET))];
  const ground = shades(all.length);
  scene.add(ground.mesh);
  const at = new Vector3();
  return () => {
    for (const [i, { g, x, z, radius }] of all.entries()) {
      g.getWorldPosition(at);
      ground.set(i, at.x + x, at.z + z, g.visible ? radius : 0);
    }
  };
}

function hidden(place: Object3D, set: GadgetSet) {
  for (const [name, g] of Object.entries(set)) {
    g.name = name;
    g.visible = false;
    place.add(g);
  }
  return set;
}

function group(s: Parts) {
  const g = new Group();
  g.add(s.mesh());
  return g;
}

/** Perforated steel between two caps. */
function filter(s: Parts, x: number, y: number, z: number, radius: number, height: number) {
  s.add(cyl(radius, radius, height, 36), SHEET_METAL, x, y, z);
  const rim = radius + 0.005;
  const end = height / 2 + 0.01;
  for (const up of [-end, end]) s.add(drum(rim, rim, 0.02, 0.003, 36), PAINT.dark, x, y + up, z);
  for (let k = 1; k < 5; k++)
    s.add(ring(radius, 0.0015, 36, 5), PAINT.dark, x, y + height * (k / 5 - 0.5), z);
}

/** A fan in a pipe, narrower at both ends. */
function inlineFan(s: Parts, x: number, y: number, z: number, radius: number, height: number) {
  const e = height / 2;
  const neck = 0.82 * radius;
  s.add(
    lathe(
      [
        [neck, -e],
        [neck, -0.8 * e],
        [radius, -0.5 * e],
        [radius, 0.5 * e],
        [neck, 0.8 * e],
        [neck, e],
      ],
      36,
      0.003,
    ),
    FAN,
    x,
    y,
    z,
  );
  s.add(roundBox(0.05, 0.4 * height, 0.03, 0.005, 2), PAINT.black, x, y, z + radius + 0.008);
}

/** It hangs from the tent's back pole; the duct leaves through the room's back wall. */
function hangingFilter() {
  const s = new Parts();
  const x = 0.2 - w / 2;
  const y = h - 0.32;
  const z = 0.16 - d / 2;
  const wall = -ROOM.d / 2 - TENT_Z + 0.03;
  filter(s, x, y, z, 0.085, 0.32);
  inlineFan(s, x, h - 0.05, z, 0.075, 0.14);
  for (const side of [-0.06, 0.06]) {
    const strap: Triple[] = [
      [x + side, h, -d / 2 + 0.014],
      [x + side, h - 0.12, z - 0.085],
      [x + side, h - 0.25, z - 0.066],
    ];
    s.add(tube(strap, 0.002, 12, 5), PAINT.dark);
  }
  const way: Triple[] = [
    [x, h + 0.02, z],
    [x, 2.32, z],
    [x, 2.42, z - 0.12],
    [x, 2.44, wall + 0.15],
    [x, 2.44, wall - 0.02],
  ];
  s.add(duct(way, 0.062), alu());
  return s.add(drum(0.09, 0.09, 0.01, 0.003, 36), PAINT.dark, x, 2.44, wall - 0.024, ACROSS);
}

/** It stands on the floor; the duct goes up through the ceiling. */
function standingFilter() {
  const s = new Parts();
  const z = -0.35;
  filter(s, 0, 0.25, z, 0.13, 0.46);
  inlineFan(s, 0, 0.59, z, 0.1, 0.18);
  const way: Triple[] = [
    [0, 0.68, z],
    [0, 1.2, -0.4],
    [0.2, 2.2, -0.6],
    [0.4, 2.5, -0.8],
    [0.43, ROOM.h, -0.83],
  ];
  s.add(duct(way, 0.07), alu());
  return s.add(drum(0.1, 0.1, 0.012, 0.003, 36), PAINT.dark, 0.43, ROOM.h - 0.007, -0.83);
}

/** Its place, the size of its body, and the width, height and middle of the dark panel on its front. */
interface DehumidifierLook {
  x: number;
  z: number;
  size: Triple;
  panel: [w: number, h: number, y: number];
  display: [w: number, h: number, y: number];
}

function dehumidifier({ x, z, size: [width, height, depth], panel, display }: DehumidifierLook) {
  const body = new Parts().in(x, 0, z);
  const front = depth / 2;
  body.add(roundBox(width, height - 0.01, depth, 0.028), PAINT.white, 0, height / 2 + 0.005);
  for (const side of [-1, 1])
    body.add(roundBox(0.03, 0.012, depth - 0.05, 0.004, 2), PAINT.rubber, side * (width / 2 - 0.06), 0.006);
  // The tank, with the notch to pull it out by.
  const tank = panel[2] - panel[1] / 2 - 0.07;
  body.add(roundBox(panel[0], tank, 0.006, 0.003, 2), PAINT.offwhite, 0, 0.035 + tank / 2, front);
  body.add(roundBox(0.09, 0.018, 0.004, 0.002, 2), GRILLE, 0, tank + 0.012, front + 0.002);
  for (const [look, finish] of [
    [panel, PAINT.dark],
    [display, SCREEN],
  ] as const)
    body.add(roundBox(look[0], look[1], 0.004, 0.0015, 2), finish, 0, look[2], front + 0.002);
  for (let k = 1; k < 6; k++)
    body.add(
      roundBox(panel[0] - 0.02, 0.004, 0.004, 0.001, 2),
      GRILLE,
      0,
      panel[2] + panel[1] * (k / 6 - 0.5),
      front + 0.004,
    );
  for (let k = -3; k < 4; k++)
    body.add(roundBox(0.7 * width, 0.004, 0.007, 0.001, 2), GRILLE, 0, height, 0.017 * k);
  return body;
}

/** Where the hose comes into the tent. */
const INLET: Triple = [0.05 - w / 2, 0.4, TANK.z - 0.3];

/** A barrel with water, and the hose into the tent. */
function dripWatering() {
  const s = new Parts();
  const { x, z } = TANK;
  s.add(
    lathe(
      [
        [0, 0],
        [0.16, 0],
        [0.163, 0.15],
        [0.167, 0.16],
        [0.167, 0.3],
        [0.17, 0.31],
        [0.17, 0.46],
      ],
      40,
      0.004,
    ),
    BARREL,
    x,
    0,
    z,
  );
  s.add(drum(0.175, 0.175, 0.03, 0.006, 40), LID, x, 0.47, z);
  s.add(drum(0.018, 0.02, 0.02, 0.003, 16), PAINT.black, x + 0.05, 0.49, z);
  const hose: Triple[] = [
    [x + 0.05, 0.49, z],
    [x + 0.12, 0.62, z - 0.05],
    [-w / 2 - 0.02, 0.55, z - 0.2],
    INLET,
  ];
  return s.add(tube(hose, 0.008, 32), HOSE);
}

/**
 * The line between a tent's pots, with a dripper for each that has soil to stick it into. Gives the function that tells
 * it of a pot place.
 */
export function dripLines(sets: GadgetSet[]) {
  const soil = LAYOUT.spots.map(() => false);
  const lines = sets.map(({ drip }) => {
    const line = new Group();
    drip?.add(line);
    return line;
  });
  return (spot: number, filled: boolean) => {
    if (soil[spot] === filled) return;
    soil[spot] = filled;
    const { zone } = LAYOUT.spots[spot];
    const pots = LAYOUT.spots.filter((other) => other.zone === zone && soil[other.id]);
    clearGroup(lines[zone]);
    if (pots.length)
      lines[zone].add(dripLine(pots.map(({ pos }) => [pos.x - TENT_X[zone - 1], pos.z - TENT_Z])));
  };
}

function dripLine(pots: [x: number, z: number][]) {
  const s = new Parts();
  const line: Triple[] = [
    INLET,
    [-0.3, 0.33, -0.05],
    [0.3, 0.33, -0.05],
    [0.3, 0.33, 0.05],
    [-0.3, 0.33, 0.05],
  ];
  s.add(tube(line, 0.004, 40, 6), HOSE);
  for (const [x, z] of pots) {
    const side = Math.sign(z);
    const drop: Triple[] = [
      [x, 0.33, 0.05 * side],
      [0.95 * x, 0.375, 0.12 * side],
      [0.9 * x, 0.35, 0.19 * side],
      [0.9 * x, 0.23, 0.2 * side],
    ];
    s.add(tube(drop, 0.0032, 12, 5), HOSE);
    s.add(drum(0.008, 0.005, 0.03, 0.002, 8), HOSE, 0.9 * x, 0.35, 0.192 * side);
  }
  return s.mesh();
}

/** On the barrel's lid: a pump, and the three bottles that it draws from. */
function doser() {
  const s = new Parts().in(TANK.x, 0, TANK.z);
  s.add(roundBox(0.16, 0.105, 0.11, 0.01, 3), CASE, 0, 0.5375);
  s.add(roundBox(0.07, 0.03, 0.003, 0.001, 2), SCREEN, 0, 0.56, 0.057);
  for (const [k, color] of ['#5fbf4a', '#c46ad8', '#e8a23a'].entries()) {
    const x = 0.05 * k - 0.05;
    s.add(drum(0.012, 0.012, 0.06, 0.003, 20), { color, roughness: 0.4 }, x, 0.62, -0.02);
    s.add(drum(0.006, 0.006, 0.012, 0.001, 12), PAINT.black, x, 0.656, -0.02);
    s.add(drum(0.009, 0.009, 0.006, 0.001, 16), PAINT.black, x * 0.8, 0.518, 0.056, ACROSS);
  }
  return s;
}

const MESHES = 8;

/** The net that shoots are woven into: knotted cords, stretched between the poles. */
function net() {
  const s = new Parts();
  const [width, depth] = [w - 0.04, d - 0.04];
  const step = (k: number) => k / MESHES - 0.5;
  for (let i = 0; i <= MESHES; i++) {
    s.add(cyl(CORD_R, CORD_R, width, 5, true), CORD, 0, NET_Y, depth * step(i), 0, 0, ACROSS);
    s.add(cyl(CORD_R, CORD_R, depth, 5, true), CORD, width * step(i), NET_Y, 0, ACROSS);
    for (let k = 0; k <= MESHES; k++)
      s.add(new OctahedronGeometry(2 * CORD_R), CORD, width * step(i), NET_Y, depth * step(k));
  }
  return s;
}
const NET_Y = 0.58;
const CORD_R = 0.0026;
