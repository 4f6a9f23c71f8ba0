// The arcade cabinet: an upright one with room for a single player.
import {
  CircleGeometry,
  CylinderGeometry,
  Group,
  type Material,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  SphereGeometry,
  type Texture,
} from 'three';
import { arcadeArt } from './arcade-art';
import {
  APART,
  arcChrome,
  arcFoot,
  bx,
  type Corner,
  crtGeo,
  cy,
  lit,
  mk,
  noStyle,
  pane,
  settle,
  sidePanels,
  std,
} from './model-kit';

const W = 0.68;
const TH = 0.019;
/** Between the side panels. */
const IW = W - 2 * TH - 0.004;
/**
 * Depth runs along z, from the back at D0 to the front edge of the control panel at D1; y is the
 * height above the floor.
 */
const D0 = -0.42;
const D1 = 0.44;
const H = 1.82;

/**
 * Each corner is z, then y, starting at the bottom of the back. The body and the grilles pick
 * corners 2, 3, 7 and 9 by index, so a corner added before these would tilt their boards wrongly.
 */
const PROFILE: readonly Corner[] = [
  [D0, 0],
  [0.3, 0],
  [0.3, 0.84],
  [D1, 0.9],
  [D1, 0.97, [0.445, 0.975]],
  [0.205, 1.07],
  [0.17, 1.085],
  [0.03, 1.5],
  [0.075, 1.53],
  [0.13, 1.56],
  [0.13, 1.79],
  [0.09, H, [0.13, H]],
  [D0, H],
];

/** Of the control panel, along its slope. */
const L = 0.2554;
/**
 * This slope and the length above come from corners 4 and 5 of the outline: 0.1 up over 0.235 back
 * is 23.05 degrees and 0.2554 long. They are not computed, so a changed corner needs new numbers.
 */
const CP_TILT = (23.05 * Math.PI) / 180;
/**
 * From corners 6 and 7 in the same way: 0.14 back over a rise of 0.415 leans the screen by 18.64
 * degrees.
 */
const SCREEN_TILT = (-18.64 * Math.PI) / 180;

const black = () => std('arcBlack', { color: '#0d0d0f', roughness: 0.38, metalness: 0.1 });
const satin = () => std('arcSatin', { color: '#18181b', roughness: 0.6, metalness: 0.15 });
const steel = () => std('arcSteel', { color: '#5d6066', roughness: 0.42, metalness: 0.85 });

/**
 * Fills the group it is given. The controls, the screen and the coin door come as groups of their
 * own, so that their parts can be placed in local coordinates and tilt or move as one.
 */
export function buildArcade(group: Group): Group {
  sides(group);
  body(group);
  marquee(group);
  group.add(controls(), screen(), coinDoor());
  settle(group);
  group.userData.surfY = [];
  group.userData.game = 'arcade';
  return noStyle(group);
}

function sides(g: Group) {
  const { side, sideR } = arcadeArt();
  const edge = std('arcTmold', {
    color: '#79d94a',
    roughness: 0.3,
    metalness: 0.2,
    emissive: '#3fae1c',
    emissiveIntensity: 0.9,
  });
  const art = (map: Texture) => new MeshStandardMaterial({ map, roughness: 0.32, metalness: 0.05 });
  const size = { width: W, thickness: TH, depth: D1 - D0, height: H, zMin: D0 };
  sidePanels(g, { profile: PROFILE, ...size, edge, right: art(sideR), left: art(side) });
}

function body(g: Group) {
  const board = (h: number, d: number, y: number, z: number, material: Material) =>
    bx(g, IW, h, d, material, 0, y, z);
  /** A board that follows the side panels' outline between two of its corners. */
  const along = (d: number, y: number, z: number, [z0, y0]: Corner, [z1, y1]: Corner, h: number) => {
    const slope = board(h, d, y, z, black());
    // A positive turn about x lowers the front end, hence the minus. From corner 2 to corner 3 the
    // outline rises 0.06 over 0.14, so the board's front is lifted by about 23 degrees.
    slope.rotation.x = -Math.atan2(y1 - y0, z1 - z0);
    slope.castShadow = slope.receiveShadow = false;
    return slope;
  };
  board(1.8, 0.018, 0.91, -0.408, satin());
  board(0.018, 0.56, 1.81, -0.14, black());
  board(0.02, 0.72, 0.07, -0.07, satin());
  board(0.065, 0.012, 0.033, 0.296, steel());
  board(0.78, 0.018, 0.455, 0.29, black());
  along(0.152, 0.866, 0.366, PROFILE[2], PROFILE[3], 0.018);
  board(0.075, 0.02, 0.935, D1 - 0.006, black());
  board(0.05, 0.07, 1.06, 0.17, black());
  board(0.5, 0.02, 1.3, 0, black());
  along(0.117, 1.525, 0.08, PROFILE[7], PROFILE[9], 0.012);
  const led = std('arcLed', { color: '#9dff5a', emissive: '#6cff2e', emissiveIntensity: 2.2 });
  bx(g, IW - 0.04, 0.006, 0.006, led, 0, 0.865, 0.39, false);

  const vent = std('arcVent', { color: '#020202', roughness: 1 });
  // Six slits from 0.35 to 0.5 in height. They reach slightly beyond the back board, whose outer
  // face is at -0.417, and so are not swallowed by it.
  for (let k = 0; k < 6; k++) bx(g, 0.34, 0.012, 0.004, vent, 0, 0.35 + 0.03 * k, -0.4185, false);
  for (const x of [-0.29, 0.29])
    for (const z of [-0.38, 0.26]) cy(g, 0.018, 0.022, 0.012, arcFoot(), x, 0.006, z);
  grilles(g);
}

/** Rings in the board above the screen, seen from below. */
function grilles(g: Group) {
  const grille = std('arcGrill', { color: '#1e1e20', roughness: 0.8, metalness: 0.4 });
  const [[z0, y0], [z1, y1]] = [PROFILE[7], PROFILE[9]];
  // Taken from the same corners as the board above the screen, so that the discs stay parallel to
  // it if the outline changes.
  const slope = Math.atan2(y1 - y0, z1 - z0);
  for (const x of [-0.18, 0.18])
    for (let k = 0; k < 5; k++) {
      const disc = mk(g, new CircleGeometry(0.004 + 0.009 * k, 24), grille, 0, 0, 0, false);
      // The smaller ones lie in front of the larger ones.
      const out = 0.0065 + 0.0006 * (5 - k);
      disc.position.set(x, 1.525 - out * Math.cos(slope), 0.08 + out * Math.sin(slope));
      // A circle faces along z. This turn points it down and a little forward, along the same
      // direction in which the line above moves it off the board.
      disc.rotation.x = Math.PI / 2 - slope;
    }
}

function marquee(g: Group) {
  const front = lit(arcadeArt().marquee, 1.25, 0.15);
  front.name = 'marquee';
  const back = std('arcMqBack', { color: '#fff6dc', emissive: '#fff1c9', emissiveIntensity: 0.6 });
  // The lit box behind ends at 0.13, so the print hovers 0.0042 in front of it and the two do not
  // flicker.
  const sign = mk(g, new PlaneGeometry(IW, 0.21), front, 0, 1.675, 0.1342, false);
  sign.name = 'marquee';
  // A copy, so that whatever is later stored on this mesh does not end up in the shared object.
  sign.userData = { ...APART };
  bx(g, IW, 0.21, 0.028, back, 0, 1.675, 0.116, false);
  for (const y of [1.786, 1.565]) bx(g, IW, 0.012, 0.03, arcChrome(), 0, y, 0.12);
}

// The controls

function controls() {
  const cp = new Group();
  cp.name = 'cp';
  // Halfway between corners 4 and 5 of the outline. From here on y points straight out of the
  // sloping panel.
  cp.position.set(0, 1.02, 0.3225);
  cp.rotation.x = CP_TILT;
  const top = new MeshStandardMaterial({ map: arcadeArt().cpanel, roughness: 0.25, metalness: 0.05 });
  const s = satin();
  // The materials of a box go by side: right, left, top, bottom, front, back. The print is
  // therefore third.
  bx(cp, IW, 0.022, L + 0.01, [s, s, top, s, s, s]);
  bx(cp, IW, 0.006, 0.01, arcChrome(), 0, 0.011, L / 2);
  // Positions are pixels of the 512 by 200 print, so controls sit on their painted labels. The
  // stick at 150, 96 comes to x -0.132 and z -0.005.
  cp.add(
    joystick(...onPanel(150, 96)),
    button('btnA', '#1478ff', 0.016, ...onPanel(318, 90)),
    button('btnB', '#ffb400', 0.014, ...onPanel(380, 70)),
    button('btnStart', '#f4f4f0', 0.011, ...onPanel(404, 132)),
  );
  return cp;
}

/** Where a point of the panel's print lies. */
const onPanel = (u: number, v: number): [x: number, z: number] => [(u / 512 - 0.5) * IW, (v / 200 - 0.5) * L];

function joystick(x: number, z: number) {
  const stick = new Group();
  stick.name = 'stick';
  // Half the panel's thickness of 0.022, which is its upper surface; the buttons stand at the same
  // height.
  stick.position.set(x, 0.011, z);
  cy(stick, 0.032, 0.032, 0.003, std('arcWasher', { color: '#0a0a0a', roughness: 0.5 }), 0, 0.0015, 0, 28);
  const pivot = new Group();
  pivot.name = 'stickPivot';
  pivot.userData = { ...APART };
  const shaft = std('arcShaft', { color: '#1a1a1a', roughness: 0.3, metalness: 0.6 });
  // Centred at half its length, so that the lower end is at the pivot's origin and the stick tilts
  // about its foot.
  cy(pivot, 0.0055, 0.0055, 0.06, shaft, 0, 0.03, 0, 12);
  const ball = std('arcBall', { color: '#d4171e', roughness: 0.12, metalness: 0.05 });
  mk(pivot, new SphereGeometry(0.019, 24, 16), ball, 0, 0.068);
  settle(pivot);
  stick.add(pivot);
  return stick;
}

function button(name: string, color: string, r: number, x: number, z: number) {
  const g = new Group();
  g.name = name;
  g.position.set(x, 0.011, z);
  // Three nested discs: for a radius of 0.016 the collar is 0.02 wide, the ring 0.0175, the
  // plunger 0.016. Each stands higher than the one around it, at 0.004, 0.006 and 0.014.
  cy(g, r + 0.004, r + 0.004, 0.004, std('arcBez', { color: '#141414', roughness: 0.3 }), 0, 0.002, 0, 28);
  const glow = { color, roughness: 0.25, emissive: color, emissiveIntensity: 0.6 };
  cy(g, r + 0.0015, r + 0.0015, 0.006, std(`arcRing${color}`, glow), 0, 0.003, 0, 28).castShadow = false;
  const plunger = mk(
    g,
    new CylinderGeometry(r, 0.95 * r, 0.008, 28),
    std(`arcPl${color}`, { color, roughness: 0.18 }),
    0,
    0.01,
  );
  // Only the first button is ever pressed.
  if (name === 'btnA') {
    plunger.name = 'plunger';
    plunger.userData = { ...APART };
  }
  return g;
}

function screen() {
  const g = new Group();
  // Halfway between corners 6 and 7. The bezel's height of 0.438 is the distance between them, so
  // it fills the slope exactly.
  g.position.set(0, 1.2925, 0.1);
  g.rotation.x = SCREEN_TILT;
  const frame = new MeshStandardMaterial({ map: arcadeArt().bezel, roughness: 0.7, metalness: 0 });
  mk(g, new PlaneGeometry(IW, 0.438), frame, 0, 0, 0, false);
  bx(g, IW, 0.438, 0.012, black(), 0, 0, -0.0075, false);
  // A basic material takes no light, so the picture keeps its brightness in a dark room. The tube
  // lies just in front of the bezel and behind the glass pane.
  const crt = mk(g, crtGeo(0.25, 0.33, 0.008), new MeshBasicMaterial(), 0, 0.005, 0.002, false);
  crt.name = 'screen';
  crt.userData = { ...APART };
  pane(g, IW - 0.01, 0.428, { roughness: 0.08, metalness: 0.5, opacity: 0.07 }, 0, 0.014);
  return g;
}

function coinDoor() {
  const g = new Group();
  g.position.set(0, 0.36, 0.302);
  const door = std('arcCoinDoor', { color: '#2b2d31', roughness: 0.35, metalness: 0.8 });
  const slot = std('arcSlot', { color: '#050505', roughness: 0.9 });
  const back = std('arcRet', { color: '#e8e1cc', roughness: 0.4 });
  const price = lit(arcadeArt().coin, 1.3, 0.3);
  // From the steel plate outwards each layer reaches a little further: 0.007, the door 0.01, the
  // chrome 0.016, then the price at 0.0165. Moving one back would hide it behind its neighbour.
  bx(g, 0.3, 0.36, 0.014, steel());
  bx(g, 0.27, 0.33, 0.014, door, 0, 0, 0.003);
  for (const x of [-0.065, 0.065]) {
    bx(g, 0.09, 0.15, 0.008, arcChrome(), x, 0.07, 0.012);
    mk(g, new PlaneGeometry(0.05, 0.075), price, x, 0.085, 0.0165, false);
    bx(g, 0.026, 0.004, 0.002, slot, x, 0.03, 0.0165, false);
    mk(g, new CircleGeometry(0.011, 20), back, x, 0.013, 0.0168, false);
  }
  bx(g, 0.11, 0.035, 0.012, arcChrome(), 0, -0.12, 0.012);
  bx(g, 0.094, 0.022, 0.002, slot, 0, -0.12, 0.018, false);
  mk(g, new CircleGeometry(0.011, 20), arcChrome(), 0.1, -0.05, 0.0105, false);
  return g;
}
