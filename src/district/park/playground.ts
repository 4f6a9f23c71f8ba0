// The playground in the yard: swing, tower with a slide, seesaw and sandpit on soft ground, behind a low fence.
import { CylinderGeometry, Matrix4, TorusGeometry } from 'three';
import { board } from '../../room/furniture/shapes';
import { cyl } from '../../room/models/shapes';
import type { Finish } from '../../room/solid';
import type { Works } from '../building/works';
import type { Kit } from '../kit';
import { pipe } from '../pipe';
import { within } from '../placed';
import type { Site } from '../site';
import { epdm, sandT } from './playground-ground';

/**
 * The soft ground takes its size and middle from here, and the fence its x. The pieces of
 * equipment stand at numbers of their own, so they do not move along when this changes.
 */
const AREA = { x0: -9.6, x1: -2.8, z0: -21, z1: -12.6 } as const;

const LIGHT: Finish = { color: '#c9a27a', roughness: 0.85 };
const DARK: Finish = { color: '#94714f', roughness: 0.85 };
const ZINC: Finish = { color: '#9aa3a6', metalness: 0.75, roughness: 0.35 };
const STEEL: Finish = { color: '#c4c9cc', metalness: 0.9, roughness: 0.22 };
const RUBBER: Finish = { color: '#1e1f20', roughness: 0.8 };
const GREEN: Finish = { color: '#3d5a45', roughness: 0.55, metalness: 0.3 };
const CONCRETE: Finish = { color: '#8f8c85', roughness: 0.92 };

/**
 * The pieces do not depend on each other's order. What is drawn and what blocks walking are two
 * separate sets of numbers: whoever moves a piece must change its rows in BLOCKS too.
 */
export function createPlayground(site: Site, kit: Kit, works: Works) {
  softGround(kit, works);
  swing(works);
  tower(works);
  seesaw(works);
  sandpit(kit, works);
  fence(works);
  // A row without a fifth number leaves y1 undefined, as for the feet of the swing; the low pieces
  // carry their height.
  for (const [from, to, z0, z1, y1] of BLOCKS) site.colliders.push({ x0: from, x1: to, z0, z1, y1 });
}

/**
 * What blocks walking, with the height of what is low. Between the frames of the swing, and north of the fence, the way is
 * free.
 */
const BLOCKS: readonly (readonly [x0: number, x1: number, z0: number, z1: number, high?: number])[] = [
  // Feet of the swing
  [-9.45, -7.65, -19.95, -19.75],
  [-9.45, -7.65, -17.25, -17.05],
  // Tower with its ladder, and slide
  [-5.8, -4.4, -20.9, -19],
  [-5.42, -4.78, -19.1, -16.44, 1.4],
  // Seesaw
  [-6.4, -3.4, -14.32, -13.88, 0.85],
  // The four boards of the sandpit
  [-9.5, -7.3, -15.95, -15.81, 0.34],
  [-9.5, -7.3, -14.19, -14.05, 0.34],
  [-9.5, -9.36, -15.95, -14.05, 0.34],
  [-7.44, -7.3, -15.95, -14.05, 0.34],
  // Fence
  [-2.88, -2.72, -21, -14.2, 0.9],
];

/**
 * The picture covers 1.2 m, hence the repeats: 6.8 m by 8.4 m gives about 5.67 by 7.
 */
function softGround({ plane, mat }: Kit, works: Works) {
  const { x0, x1, z0, z1 } = AREA;
  const [w, d, x, z] = [x1 - x0, z1 - z0, (x0 + x1) / 2, (z0 + z1) / 2];
  plane(w, d, x, 0.05, z, mat({ map: epdm(), roughness: 0.97 }), undefined, [w / 1.2, d / 1.2]);
  // The 0.16 m extra makes these two kerbs reach over the ends of the one at x0, which closes the
  // corner. Along x1, the fence's side, no kerb is laid.
  for (const edge of [z0 - 0.04, z1 + 0.04]) works.box(w + 0.16, 0.09, 0.08, x, 0, edge, CONCRETE, 0.012);
  works.box(0.08, 0.09, d, x0 - 0.04, 0, z, CONCRETE, 0.012);
}

/**
 * Each frame is two legs that lean together: 0.8 m from the middle at the ground, meeting at the
 * top beam.
 */
function swing(works: Works) {
  const [x, top] = [-8.55, 2.25];
  for (const z of [-19.85, -17.15]) {
    for (const side of [-1, 1]) pipe(works, [x + side * 0.8, 0.05, z], [x, top, z], 0.045, ZINC);
    // At a height of 1 m the legs are still about 0.45 m from the middle, so a bar reaching 0.42 m
    // ends just at them.
    pipe(works, [x - 0.42, 1, z], [x + 0.42, 1, z], 0.025, ZINC);
  }
  pipe(works, [x, top, -19.93], [x, top, -17.07], 0.055, ZINC);
  for (const z of [-18.95, -18.05]) {
    works.box(0.44, 0.03, 0.17, x, 0.46, z, RUBBER, 0.01);
    for (const side of [-1, 1]) {
      // The ropes spread from 0.09 m at the beam to 0.2 m at the seat and end at 0.5 m, the top of
      // the fittings drawn next.
      pipe(works, [x + side * 0.09, 2.22, z], [x + side * 0.2, 0.5, z], 0.007, ZINC, 6);
      works.box(0.04, 0.03, 0.05, x + side * 0.2, 0.47, z, ZINC);
    }
  }
}

/**
 * `deck` is the underside of the floor boards. They are 0.06 thick, so one stands at 1.26, the
 * height at which the railings and the slide begin.
 */
const TOWER = { x: -5.1, z: -19.7, deck: 1.2, half: 0.6 } as const;

function tower(works: Works) {
  const { x, z, deck, half } = TOWER;
  within(works, new Matrix4().makeTranslation(x, 0, z), () => {
    for (const sx of [-half, half])
      for (const sz of [-half, half]) works.wood(0.1, 2.35, 0.1, sx, 0, sz, DARK, 0.012);
    // Boards of 0.252 at steps of 0.26 leave gaps of 8 mm.
    for (let i = 0; i < 5; i++) works.wood(1.3, 0.06, 0.252, 0, deck, (i - 2) * 0.26, LIGHT, 0.008);
    for (const side of [-half, half]) {
      works.wood(0.05, 0.06, 1.2, side, 1.82, 0, DARK, 0.01);
      for (const at of [-0.44, -0.22, 0, 0.22, 0.44])
        works.wood(0.05, 0.6, 0.07, side, 1.26, at, LIGHT, 0.008);
      works.wood(1.2, 0.06, 0.05, 0, 1.82, side, DARK, 0.01);
      // Only two boards at the front and back: between them 0.68 m stay open, for the ladder at
      // one side and the slide at the other.
      for (const at of [-0.42, 0.42]) works.wood(0.16, 0.6, 0.05, at, 1.26, side, LIGHT, 0.008);
      // The sign tips each half of the roof down towards its outer edge. The inner edges come to
      // about 1 cm from the middle at a height of 2.69, where the ridge beam covers the gap.
      const slope = new Matrix4().makeRotationZ(-Math.sign(side) * 0.55);
      within(works, slope.setPosition(Math.sign(side) * 0.36, 2.48, 0), () =>
        works.box(0.82, 0.04, 1.5, 0, -0.02, 0, GREEN, 0.012),
      );
    }
    works.wood(0.08, 0.08, 1.5, 0, 2.63, 0, DARK, 0.01);
    ladder(works);
    within(works, new Matrix4().makeTranslation(0, 1.26, half), () => slide(works));
  });
}

/** In the tower's frame: leans against its back. */
function ladder(works: Works) {
  const [foot, head] = [-1.15, -0.48];
  for (const side of [-0.24, 0.24]) pipe(works, [side, 0.05, foot], [side, 1.95, head], 0.035, ZINC);
  // Steps of 0.25 m put the rungs at 0.30, 0.55, 0.80 and 1.05; the deck itself is the fifth step.
  for (let i = 1; i <= 4; i++) {
    const up = (1.25 * i) / 5;
    works.wood(0.48, 0.035, 0.09, 0, 0.05 + up - 0.0175, foot + (0.55 * up) / 1.9, LIGHT, 0.008);
  }
}

/** Starts at the origin and runs along +z; the run-out at its end lies level. */
function slide(works: Works) {
  // `long` is measured along the slope, not on the ground: 0.94 down over 2.4 gives a tilt of
  // about 23 degrees and 2.21 m forward, which is where the run-out must start.
  const [long, drop, out] = [2.4, 0.94, 0.45];
  const tilt = Math.asin(drop / long);
  within(works, new Matrix4().makeRotationX(tilt), () => chute(works, long, 0.2));
  const end = long * Math.cos(tilt);
  within(works, new Matrix4().makeTranslation(0, -drop, end), () => chute(works, out, 0.18));
  // The origin lies 1.26 above the ground here, so that much is taken off to set the feet at 0.05.
  for (const side of [-0.2, 0.2])
    pipe(works, [side, 0.05 - 1.26, end + 0.3], [side, -drop, end + 0.3], 0.025, ZINC);
}

/**
 * The floor's upper face lies at y = 0, so the sloping and the level piece meet where their frames
 * do.
 */
function chute(works: Works, long: number, high: number) {
  works.box(0.54, 0.02, long, 0, -0.02, long / 2, STEEL, 0.004);
  for (const side of [-0.27, 0.27]) {
    works.box(0.03, high, long, side, -0.02, long / 2, STEEL, 0.006);
    works.box(0.06, 0.03, long, side, high - 0.03, long / 2, STEEL, 0.012);
  }
}

function seesaw(works: Works) {
  const [x, z] = [-4.9, -14.1];
  works.box(0.3, 0.42, 0.22, x, 0.05, z, ZINC, 0.02);
  pipe(works, [x, 0.47, z - 0.13], [x, 0.47, z + 0.13], 0.04, ZINC);
  // The position is set after the turn, so the beam tilts about its pivot at 0.52. The end towards
  // +x is up, at about 0.82, the other down at about 0.22.
  within(works, new Matrix4().makeRotationZ(0.2).setPosition(x, 0.52, z), () => {
    works.wood(3, 0.08, 0.18, 0, -0.04, 0, LIGHT, 0.015);
    for (const side of [-1, 1]) {
      works.box(0.36, 0.05, 0.3, side * 1.25, 0.035, 0, RUBBER, 0.02);
      for (const across of [-0.12, 0.12])
        pipe(works, [side * 0.95, 0.04, across], [side * 0.95, 0.34, across], 0.018, ZINC);
      pipe(works, [side * 0.95, 0.34, -0.12], [side * 0.95, 0.34, 0.12], 0.018, ZINC);
    }
  });
  // Tyres lying flat 1.25 m to either side of the pivot, straight below the seats.
  for (const at of [-6.15, -3.65])
    works.add(new TorusGeometry(0.17, 0.07, 10, 22).rotateX(Math.PI / 2), RUBBER, at, 0.1, z);
}

function sandpit({ plane, mat }: Kit, works: Works) {
  const [x, z, w, d, thick] = [-8.4, -15, 2.2, 1.9, 0.14];
  // The boards along x run the full width; those along z are shorter by two thicknesses and fit
  // between them, so that no faces overlap in the corners.
  for (const side of [-1, 1]) {
    works.wood(w, 0.3, thick, x, 0, z + side * (d / 2 - thick / 2), DARK, 0.012);
    works.wood(thick, 0.3, d - 2 * thick, x + side * (w / 2 - thick / 2), 0, z, DARK, 0.012);
    works.wood(w + 0.06, 0.035, 0.3, x, 0.3, z + side * (d / 2 - 0.11), LIGHT, 0.012);
  }
  plane(w - 2 * thick, d - 2 * thick, x, 0.22, z, mat({ map: sandT(), roughness: 1 }), undefined, [2, 2]);
  const bucket = new CylinderGeometry(0.08, 0.06, 0.13, 18, 1, true);
  works.add(bucket, { color: '#c0563f' }, -8, 0.285, -14.85);
  // Mirroring the geometry reverses its triangles, so that this narrower wall faces inwards and
  // shows the inside of the open bucket.
  works.add(new CylinderGeometry(0.061, 0.074, 0.1, 18, 1, true).scale(-1, 1, 1), SHADE, -8, 0.28, -14.85);
  works.add(cyl(0.074, 0.074, 0.004, 18), { color: '#b89f76', roughness: 1 }, -8, 0.325, -14.85);
  works.add(board(0.06, 0.012, 0.24), { color: '#3f6d8c' }, -8.7, 0.23, -15.2, 0, 0.6);
}
const SHADE: Finish = { color: '#8a3c2c' };

function fence(works: Works) {
  const [x, from, to] = [AREA.x1, -21, -14.2];
  const picket = cyl(0.0125, 0.0125, 0.8, 6);
  // The length of 6.8 m is no multiple of 0.12: the 57th and last picket stands at about -14.28,
  // just before the end post.
  for (let z = from; z <= to; z += 0.12) works.add(picket, GREEN, x, 0.4, z);
  for (const y of [0.12, 0.74]) works.box(0.04, 0.05, to - from, x, y, (from + to) / 2, GREEN, 0.01);
  for (const z of [from, to]) works.box(0.07, 0.9, 0.07, x, 0, z, GREEN, 0.012);
}
