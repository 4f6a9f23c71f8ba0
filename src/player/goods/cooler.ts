// The drink cooler. Its door, its price strip and what stands on its shelves belong to whoever runs it.
import {
  CanvasTexture,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  SRGBColorSpace,
} from 'three';
import { board } from '../../room/furniture/shapes';
import { assemble, GLASS_ORDER, glass, lit, paint, placeThin, shared } from '../../room/furniture/workshop';
import { cv, place } from '../../room/models/kit';

/**
 * Width, depth and height in metres. The origin is the middle of the floor area, and the front
 * faces +z.
 */
const [W, D, H] = [0.68, 0.62, 1.96];
const SHELVES = [0.17, 0.47, 0.77, 1.07, 1.37];
/**
 * Lanes are 0.1 apart from x = -0.25 to 0.25. A can of radius 0.033 in an outer lane reaches
 * 0.283, inside the walls at 0.31.
 */
const COLUMNS = 6;

/** From the lowest shelf up, and on each from left to right. */
export const LANES = SHELVES.flatMap((height, shelf) =>
  Array.from({ length: COLUMNS }, (_, i) => ({
    p: [-0.25 + 0.1 * i, height + 0.012, 0.19] as [number, number, number],
    d: [0, 0, -0.08] as [number, number, number],
    shelf,
  })),
);

const WALL = 0.03;
/**
 * The door and the bright inner panels start at this height, so changing it moves them too.
 */
const PLINTH = 0.12;
const FONT = 'system-ui, sans-serif';

/**
 * The door, the price strip and the empty item group join after assemble has run on the housing
 * and shelves. They stay separate objects that can be found by name and changed later.
 */
export function cooler(g: Group) {
  housing(g);
  shelves(g);
  assemble(g);
  g.add(door(), priceStrip());
  const items = new Group();
  items.name = 'vitems';
  g.add(items);
}

function housing(g: Group) {
  const body = paint('#1d1f22', 0.45, 0.35);
  // Centred at ±0.325, so the outer faces lie at ±0.34, half of W.
  for (const x of [-1, 1]) place(g, board(WALL, H, D), body, (x * (W - WALL)) / 2, H / 2, 0);
  place(g, board(W - 2 * WALL, H, WALL), body, 0, H / 2, (WALL - D) / 2);
  place(g, board(W - 2 * WALL, WALL, D), body, 0, H - WALL / 2, 0);
  place(g, board(W, PLINTH, D), paint('#141517', 0.6, 0.2), 0, PLINTH / 2, 0);
  // Seven slats from y = 0.03 to 0.102, all below the plinth's top edge at 0.12.
  for (let k = 0; k < 7; k++) {
    placeThin(g, board(0.8 * W, 0.008, 0.004, 0.001), paint('#3b3e42'), 0, 0.03 + 0.012 * k, D / 2 + 0.001);
  }
  const bright = lit('#dfe7ea');
  // The panels run into the walls behind one another, so that no gap shows in the corners.
  const inner = H - 0.32;
  // The back wall's inner face is at z = -0.28 and this panel at -0.278; the 2 mm keep the two
  // surfaces from flickering through each other.
  placeThin(g, new PlaneGeometry(W - 0.03, inner), bright, 0, PLINTH + inner / 2, 0.032 - D / 2);
  for (const x of [-1, 1]) {
    const side = new PlaneGeometry(D - 0.045, inner);
    // A plane faces +z by itself; the quarter turn, opposite for each side, makes it face the
    // inside.
    placeThin(g, side, bright, x * (W / 2 - 0.031), PLINTH + inner / 2, -0.0075, 0, (-x * Math.PI) / 2);
  }
  placeThin(g, board(W - 0.08, 0.012, 0.02, 0.002), lit('#ffffff'), 0, H - 0.33, D / 2 - 0.04);
  // The header spans 1.75 to 1.95, while the door ends at 0.12 + 1.62 = 1.74. The bar below it
  // covers 1.725 to 1.755.
  place(g, board(W, 0.2, 0.04), body, 0, H - 0.11, D / 2 - 0.02);
  // Closes the gap between the header and the door.
  place(g, board(W, 0.03, 0.03), body, 0, H - 0.22, D / 2 - 0.016);
  // A basic material ignores the room's lights, so the sign looks equally bright in the dark.
  const header = shared('cooler|header', () => new MeshBasicMaterial({ map: headerTex() }));
  placeThin(g, new PlaneGeometry(W - 0.01, 0.19), header, 0, H - 0.11, D / 2 + 0.001);
}

/** Racks of wire, each with a rail for prices. */
function shelves(g: Group) {
  const chrome = paint('#c3c7cc', 0.3, 0.85);
  const rail = paint('#f4f1ea', 0.6);
  const [w, d] = [W - 0.06, D - 0.08];
  for (const y of SHELVES) {
    for (const z of [-d / 2, 0, d / 2]) placeThin(g, board(w, 0.006, 0.006, 0.001), chrome, 0, y, z - 0.01);
    // 25 wires for 24 gaps, hence the <=; the factor runs from -0.5 to 0.5, which puts a wire at
    // both ends.
    for (let k = 0; k <= 24; k++) {
      placeThin(g, board(0.003, 0.004, d, 0), chrome, (k / 24 - 0.5) * (w - 0.006), y + 0.002, -0.01);
    }
    // The rail reaches from 3 mm below the shelf height to 27 mm above it, so it hides the lowest
    // 15 mm of what stands in the lanes.
    placeThin(g, board(w, 0.03, 0.006, 0.001), rail, 0, y + 0.012, D / 2 - 0.05);
  }
}

/** Hinged at the left front edge. */
function door() {
  const [w, h] = [W - 0.02, H - 0.34];
  const hinge = new Group();
  hinge.name = 'vdoor';
  // The group's origin is the hinge axis and all parts lie at positive x from it, so setting
  // rotation.y alone swings the door. Centring the parts would make it spin about its middle.
  hinge.position.set(0.01 - W / 2, PLINTH, D / 2 + 0.012);
  const frame = paint('#26292d', 0.4, 0.5);
  for (const y of [0.02, h - 0.02]) place(hinge, board(w, 0.04, 0.03), frame, w / 2, y, 0);
  for (const x of [0.02, w - 0.02]) place(hinge, board(0.04, h - 0.08, 0.03), frame, x, h / 2, 0);
  const chrome = paint('#c3c7cc', 0.3, 0.85);
  place(hinge, board(0.02, 0.5, 0.03, 0.006), chrome, w - 0.04, 0.55 * h, 0.03);
  // The pane is 0.6 wide in an opening of 0.58, so its edges sit 1 cm inside the frame on each
  // side.
  const pane = placeThin(
    hinge,
    board(w - 0.06, h - 0.06, 0.006, 0.001),
    glass('#d6ecf5', 0.16),
    w / 2,
    h / 2,
  );
  // An explicit render order takes precedence over three's sorting of transparent objects by
  // distance.
  pane.renderOrder = GLASS_ORDER;
  return assemble(hinge);
}

/** Whoever sets the prices draws on its canvas. */
function priceStrip() {
  // Made anew on each call instead of through cv, so every cooler has prices of its own. After
  // drawing on it, the texture needs needsUpdate set, or the old picture stays.
  const canvas = document.createElement('canvas');
  canvas.width = 512;
  canvas.height = 64;
  const map = new CanvasTexture(canvas);
  // Canvas colours are sRGB; without this they would be read as linear and look washed out.
  map.colorSpace = SRGBColorSpace;
  const strip = new Mesh(
    new PlaneGeometry(W - 0.06, 0.075),
    new MeshStandardMaterial({ map, roughness: 0.6 }),
  );
  strip.name = 'vprice';
  strip.userData.cv = canvas;
  // Covers y = 0.0375 to 0.1125, just under the door, and lies 2 mm in front of the plinth's
  // slats.
  strip.position.set(0, 0.075, D / 2 + 0.005);
  return strip;
}

function headerTex() {
  return cv(
    'cooler:header',
    512,
    112,
    (g, w, h) => {
      const green = g.createLinearGradient(0, 0, w, 0);
      green.addColorStop(0, '#0f3d22');
      green.addColorStop(0.5, '#1d6b3a');
      green.addColorStop(1, '#0f3d22');
      g.fillStyle = green;
      g.fillRect(0, 0, w, h);
      // Text is anchored at its own middle, so x = 256, half of the 512 width, centres both lines
      // on the brightest part of the gradient.
      g.textAlign = 'center';
      g.textBaseline = 'middle';
      g.fillStyle = '#eafbe9';
      g.font = `900 46px ${FONT}`;
      g.fillText('ZIMNE NAPOJE', 256, 50);
      g.fillStyle = '#9fe0a8';
      g.font = `bold 20px ${FONT}`;
      g.fillText('Valtrop · CHILL ZONE · 4 °C', 256, 92);
    },
    2,
  );
}
