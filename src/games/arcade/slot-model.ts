// The slot machine: an upright cabinet with a lever.
import {
  type BufferGeometry,
  CylinderGeometry,
  Group,
  type Material,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  SphereGeometry,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import {
  APART,
  arcChrome,
  arcFoot,
  bx,
  type Corner,
  cy,
  lit,
  mk,
  noStyle,
  pane,
  settle,
  sidePanels,
  std,
} from './model-kit';
import { KEYS, slotArt, slotPrints } from './slot-art';

const W = 0.62;
const TH = 0.022;
/** Between the side panels. */
const IW = W - 2 * TH - 0.004;
/**
 * Depth runs along z and the player stands on the positive side: D0 is the back, D1 the front edge
 * of the desk.
 */
const D0 = -0.3;
const D1 = 0.36;
const H = 1.9;

/**
 * Outline of a side panel as z and y, from the bottom at the back, up the front and over the top.
 * The boards, signs and desk are placed by numbers of their own that fit it, so a change here has
 * to be carried over to them.
 */
const PROFILE: readonly Corner[] = [
  [D0, 0],
  [0.3, 0],
  [0.3, 0.78],
  [D1, 0.84],
  [D1, 0.9],
  [0.2, 0.98],
  [0.2, 1.42],
  [0.26, 1.46],
  [0.26, 1.66, [0.28, 1.56]],
  [0.05, H, [0.26, H]],
  [D0, H],
];

/** Of the desk, along its slope. */
const L = 0.1789;
/**
 * Follows from the profile: the desk rises 0.08 over a depth of 0.16, from (0.36, 0.9) to (0.2,
 * 0.98). That is a slope of atan(0.5) = 26.57° and a length of 0.1789.
 */
const DESK_TILT = (26.57 * Math.PI) / 180;

const body = () => std('slBody', { color: '#1c1a1e', roughness: 0.35, metalness: 0.55 });
const dark = () => std('slDark', { color: '#0b0a0c', roughness: 0.4, metalness: 0.3 });
const gold = () => std('slGold', { color: '#d6a63a', roughness: 0.22, metalness: 1 });

/** The two looks of the bulbs; whoever runs the machine swaps them. */
export const BULB = {
  lit: { color: '#fff3c4', emissive: '#ffd36a', intensity: 2.6 },
  dim: { color: '#7a6230', emissive: '#3a2a08', intensity: 0.4 },
};

/**
 * Fills the group it is given. The parts up to the lever are in place before settle runs on the
 * group; the bulbs join only afterwards, so that call doesn't meet them. The named nodes and
 * materials and the entries in userData are the handles for code that moves or lights the machine,
 * so keep their names.
 */
export function buildSlot(group: Group): Group {
  // One material for all the light strips, so a change to it shows on each of them.
  const led = new MeshStandardMaterial({ color: '#ffcf4a', emissive: '#ffb21a', emissiveIntensity: 2.2 });
  led.name = 'ledStrip';
  cabinet(group, led);
  tray(group);
  signs(group);
  screen(group);
  group.add(desk(), lever());
  settle(group);
  group.add(bulbs(group));
  group.userData.surfY = [];
  group.userData.game = 'slot';
  return noStyle(group);
}

function cabinet(g: Group, led: Material) {
  const art = new MeshStandardMaterial({ map: slotPrints().side, roughness: 0.35, metalness: 0.2 });
  const size = { width: W, thickness: TH, depth: D1 - D0, height: H, zMin: D0 };
  sidePanels(g, { profile: PROFILE, ...size, edge: gold(), right: art, left: art });

  // Takes height, depth, y and z; the width is always the space between the panels, centred. A
  // material is made or fetched only when none is passed.
  const board = (h: number, d: number, y: number, z: number, material = body()) =>
    bx(g, IW, h, d, material, 0, y, z);
  board(1.88, 0.016, 0.95, -0.29);
  board(0.02, 0.58, 0.06, 0);
  board(0.016, 0.3, 1.86, -0.12);
  board(0.06, 0.012, 0.03, 0.296, arcChrome());
  board(0.72, 0.016, 0.42, 0.292);
  board(0.46, 0.4, 1.655, -0.06, dark());
  board(0.05, 0.07, 1.44, 0.225);
  // Bridges the slant of the profile from (0.3, 0.78) to (0.36, 0.84): 45°, and 0.06 × √2 ≈ 0.085
  // long. The negative turn lifts the front edge.
  board(0.016, 0.085, 0.806, 0.326).rotation.x = -Math.PI / 4;
  board(0.065, 0.018, 0.87, 0.354);
  board(0.46, 0.012, 1.2, 0.195, dark());
  bx(g, IW, 0.006, 0.006, led, 0, 0.84, 0.34, false);
  // The sides end at 0.31; a strip 0.006 wide centred on 0.313 therefore lies against them from
  // outside instead of sinking in.
  for (const x of [-0.313, 0.313]) bx(g, 0.006, 1.5, 0.006, led, x, 0.86, 0.05, false);
  for (const x of [-0.26, 0.26])
    for (const z of [-0.26, 0.26]) cy(g, 0.02, 0.024, 0.012, arcFoot(), x, 0.006, z);

  const door = std('slDoor', { color: '#2a2630', roughness: 0.3, metalness: 0.6 });
  bx(g, 0.42, 0.5, 0.008, door, 0, 0.4, 0.304);
  // A cylinder stands upright by default; the quarter turn points its axis at the player.
  cy(g, 0.012, 0.012, 0.006, arcChrome(), 0.17, 0.5, 0.31).rotation.x = Math.PI / 2;
}

function tray(g: Group) {
  // An open box in front of the door: floor, front wall and two ends, with a dark mouth above the
  // floor at the back.
  const chrome = arcChrome();
  bx(g, 0.4, 0.016, 0.1, chrome, 0, 0.17, 0.35);
  bx(g, 0.4, 0.06, 0.012, chrome, 0, 0.19, 0.4);
  for (const x of [-0.194, 0.194]) bx(g, 0.012, 0.06, 0.1, chrome, x, 0.19, 0.35);
  bx(g, 0.16, 0.05, 0.03, dark(), 0, 0.215, 0.31);
}

function signs(g: Group) {
  const { topper, pays } = slotArt();
  const front = (w: number, h: number, y: number, z: number, material: Material) => {
    // A box takes its materials in the order +x, -x, +y, -y, +z, -z. The fifth faces the player
    // and carries the print, the others stay dark.
    const d = dark();
    bx(g, w, h, 0.012, [d, d, d, d, material, d], 0, y, z, false);
  };
  front(IW - 0.02, 0.16, 1.55, 0.262, lit(pays, 0.8, 0.2));
  front(IW - 0.03, 0.2, 1.76, 0.17, lit(topper, 1.2, 0.2));
  const sticker = new MeshStandardMaterial({ map: slotPrints().sticker, roughness: 0.5 });
  // The door's face ends at 0.308, so the sticker floats 0.002 before it; in the same plane the
  // two would flicker.
  mk(g, new PlaneGeometry(0.24, 0.05), sticker, 0, 0.6, 0.31, false);
}

function screen(g: Group) {
  // Starts without a picture and takes no light from the room. The sides relate as 0.46 : 0.36 ≈
  // 1.28, like the 256 by 200 units of slotDraw; another ratio would stretch that drawing.
  const reels = mk(g, new PlaneGeometry(0.46, 0.36), new MeshBasicMaterial(), 0, 1.2, 0.205, false);
  reels.name = 'screen';
  // A copy, so that entries made on this mesh don't end up in the shared APART.
  reels.userData = { ...APART };
  for (const y of [1.39, 1.01]) bx(g, 0.5, 0.02, 0.02, gold(), 0, y, 0.21);
  for (const x of [-0.24, 0.24]) bx(g, 0.02, 0.4, 0.02, gold(), x, 1.2, 0.21);
  pane(g, 0.46, 0.36, { roughness: 0.04, metalness: 1, opacity: 0.14 }, 1.2, 0.212);
}

function desk() {
  const g = new Group();
  // The middle of the sloping part of the profile, halfway between its two ends. Everything added
  // to the group is placed in the tilted frame, with y pointing away from the desk's surface.
  g.position.set(0, 0.94, 0.28);
  g.rotation.x = DESK_TILT;
  bx(g, IW, 0.02, L + 0.01, dark());
  const labels = lit(slotPrints().keys, 0.55, 0.25);
  // Position, width, node name and print all come from the same entry, so a key moved in KEYS
  // keeps its label.
  for (const [i, { name, x, z, w }] of KEYS.entries()) {
    const key = new Group();
    key.name = name;
    key.position.set(x, 0.014, z);
    bx(key, w, 0.014, 0.034, arcChrome());
    // The key's box ends 0.007 above its middle; the label lies 0.0005 higher to stay visible.
    mk(key, label(w, i), labels, 0, 0.0075, 0, false);
    g.add(key);
  }
  bx(g, 0.09, 0.012, 0.05, std('slBill', { color: '#050505', roughness: 0.6 }), 0.17, 0.014, -0.045);
  const go = std('slGo', { color: '#2cff6e', emissive: '#2cff6e', emissiveIntensity: 2 });
  bx(g, 0.06, 0.004, 0.004, go, 0.17, 0.0205, -0.03, false);
  return g;
}

/** The top of a key, with its part of the keys' common print. */
function label(w: number, i: number) {
  // Laid flat, face up, with the top of the text towards the back of the desk, so that the player
  // reads it upright.
  const g = new PlaneGeometry(w - 0.004, 0.03).rotateX(-Math.PI / 2);
  const { uv } = g.attributes;
  // Squeezes u from 0..1 into the key's own share of the strip. For i = 2 of four keys that is 0.5
  // to 0.75, pixels 256 to 384 of 512.
  for (let k = 0; k < uv.count; k++) uv.setX(k, (i + uv.getX(k)) / KEYS.length);
  return g;
}

function lever() {
  const g = new Group();
  g.name = 'lever';
  g.position.set(W / 2 + 0.02, 1.08, 0.05);
  cy(g, 0.045, 0.045, 0.04, arcChrome(), 0, 0, 0, 28).rotation.z = Math.PI / 2;
  cy(g, 0.03, 0.03, 0.05, gold(), 0.03, 0, 0, 24).rotation.z = Math.PI / 2;
  // The group's origin is the pivot. The rod is 0.36 long and raised by 0.18, so its lower end
  // sits there and turning the group swings rod and knob about the hub.
  const arm = new Group();
  arm.name = 'arm';
  arm.position.x = 0.05;
  arm.userData = { ...APART };
  mk(arm, new CylinderGeometry(0.009, 0.011, 0.36, 14), arcChrome(), 0, 0.18);
  const knob = std('slKnob', { color: '#c4121a', roughness: 0.1 });
  mk(arm, new SphereGeometry(0.032, 24, 16), knob, 0, 0.38);
  settle(arm);
  g.add(arm);
  return g;
}

/** 36 of them as two meshes: those with an even number start lit. */
function bulbs(model: Group) {
  // The order matters, since the split further down goes by index. Places are pushed in pairs, so
  // the upper row and the left side get even numbers, the lower row and the right side odd ones:
  // 13 × 2 + 5 × 2 = 36.
  const places: [x: number, y: number, z: number][] = [];
  for (let k = 0; k < 13; k++) {
    const x = -0.25 + (k * 0.5) / 12;
    places.push([x, 1.875, 0.15], [x, 1.645, 0.19]);
  }
  for (let k = 1; k <= 5; k++) {
    // Only the five inner points of six equal parts; the two rows already cover the ends at 1.645
    // and 1.875.
    const y = 1.645 + (k * 0.23) / 6;
    places.push([-0.26, y, 0.17], [0.26, y, 0.17]);
  }
  const mats = [BULB.lit, BULB.dim].map(
    ({ color, emissive, intensity }) =>
      new MeshStandardMaterial({ color, emissive, emissiveIntensity: intensity, roughness: 0.3 }),
  );
  const g = new Group();
  g.name = 'bulbs';
  // They change while the machine runs.
  for (const material of mats) material.userData.lively = true;
  const ball = new SphereGeometry(0.008, 10, 8);
  mats.forEach((material, odd) => {
    // The index of the material, 0 or 1, is also the remainder that picks its bulbs, so BULB.lit
    // goes to the even ones.
    const mine = places.filter((_, i) => i % 2 === odd);
    // Each bulb needs its own clone because translate changes a geometry in place. Merging leaves
    // one mesh for each material instead of 18.
    const row = new Mesh(
      mergeGeometries(mine.map((at) => ball.clone().translate(...at)) as BufferGeometry[]),
      material,
    );
    g.add(row);
  });
  // In the order lit, dim as built; a swap of the looks works on these two materials.
  model.userData.bulbMats = mats;
  return g;
}
