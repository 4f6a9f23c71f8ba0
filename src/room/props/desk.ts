// What stands on, at and under the desk. The desk's top lies at 0.77; its +z faces the chair.
import { type Box3, Group } from 'three';
import { drum, lathe, roundBox } from '../models/shapes';
import type { Finish } from '../solid';
import { chair } from './chair';
import { glow, PAINT } from './finishes';
import { laptop } from './laptop';
import { Parts } from './parts';
import { whole } from './pictures';
import { disc, hoop, sheet } from './shapes';

/**
 * `lamp`, `mug`, `notebook` and `phone` build upwards from y = 0; only `furnishDesk` lifts them to
 * this height.
 */
const TOP = 0.77;
const MUG: Finish = { color: '#c9d4c2', roughness: 0.4 };
const COFFEE: Finish = { color: '#2a1a10', roughness: 0.2 };
const COVER: Finish = { color: '#b08a3a', roughness: 0.7 };
const PAPER: Finish = { color: '#ece5d2', roughness: 0.9 };
const PEN: Finish = { color: '#2b4f7a', roughness: 0.4 };

/** The three things that can be carried are groups of their own; the others take up `rooms` on its top. */
export function furnishDesk(desk: Group) {
  const fx = { laptop: laptop(), chair: chair(), rug: rug() };
  fx.laptop.position.set(0, TOP, 0.06);
  fx.chair.position.set(-0.05, 0, 0.62);
  fx.chair.rotation.y = 0.25;
  fx.rug.position.set(0, 0, 0.45);
  // What stays put is gathered here and joined to the desk in one go, after the last part. The
  // drawers get a plain frame without `rooms`, as they stand on the floor and take no room on the
  // top.
  const s = new Parts();
  const rooms: Box3[] = [];
  lamp(s.standing(rooms, 0.52, TOP, -0.2));
  mug(s.standing(rooms, -0.36, TOP, 0.12));
  notebook(s.standing(rooms, -0.45, TOP, -0.1, 0, 0.15));
  phone(s.standing(rooms, 0.3, TOP, 0.15, 0, -0.3));
  // Clear of the desk's leg.
  drawers(s.in(0.445, 0, 0));
  s.joinTo(desk);
  desk.add(fx.laptop, fx.chair, fx.rug);
  return { fx, rooms };
}

/**
 * The rods are placed by their middles, so their ends follow from length and angle. The lower one,
 * 0.32 long and turned by -0.25, ends near (0.08, 0.315), where the chrome joint sits. The upper
 * one starts there and ends near (-0.13, 0.45), at the head. Change one of them and the joint and
 * the head must follow.
 */
function lamp(s: Parts) {
  const { black } = PAINT;
  s.add(drum(0.06, 0.07, 0.02, 0.004, 32), black, 0, 0.01);
  s.add(drum(0.006, 0.006, 0.32, 0.001, 12), black, 0.04, 0.16, 0, 0, 0, -0.25);
  s.add(drum(0.006, 0.006, 0.26, 0.001, 12), black, -0.02, 0.38, 0, 0, 0, 1);
  s.add(drum(0.012, 0.012, 0.024, 0.003, 16), PAINT.chrome, 0.083, 0.314, 0, Math.PI / 2);
  s.add(drum(0.012, 0.012, 0.03, 0.003, 16), black, 0, 0.022);
  // It bows to the laptop.
  const head = s.in(-0.13, 0.43, 0, 0, 0, -0.7);
  head.add(shadeOf(), black);
  // Turned to face down, just inside the rim and narrower than the inner wall there.
  head.add(disc(0.05), glow('#fff3d6'), 0, -0.036, 0, Math.PI / 2);
}

/** Closed at its upper end, with a wall inside. */
const shadeOf = () =>
  lathe(
    [
      [0.06, -0.04],
      [0.044, 0.01],
      [0.02, 0.04],
      [0, 0.04],
      [0.042, 0.005],
      [0.057, -0.04],
    ],
    32,
    0.002,
  );

/**
 * The profile runs up the outside, over the rim and down the inside, which gives the wall a
 * thickness.
 */
function mug(s: Parts) {
  s.add(
    lathe(
      [
        [0, 0],
        [0.032, 0],
        [0.035, 0.09],
        [0.031, 0.09],
        [0.029, 0.01],
        [0, 0.01],
      ],
      32,
      0.0015,
    ),
    MUG,
  );
  // At this height the inner wall is about 0.0309 wide, so the disc just reaches into it and
  // leaves no gap.
  s.add(disc(0.031), COFFEE, 0, 0.085, 0, -Math.PI / 2);
  // Half a ring, turned so that it bulges towards -x; its ends sink into the wall.
  s.add(hoop(0.022, 0.006, Math.PI, 16), MUG, -0.032, 0.045, 0, 0, 0, Math.PI / 2);
}

/** Closed, with a pen on it. */
function notebook(s: Parts) {
  s.add(roundBox(0.146, 0.009, 0.204, 0.001, 2), PAPER, 0.001, 0.006);
  // Each cover overlaps the paper by 0.0005. The upper one ends at 0.012, where the pen, 0.004
  // thick from its axis, lies on it.
  for (const y of [0.001, 0.011]) s.add(roundBox(0.15, 0.002, 0.21, 0.0008, 2), COVER, 0, y);
  s.add(drum(0.004, 0.004, 0.14, 0.0015, 12), PEN, 0.01, 0.016, 0.01, Math.PI / 2, 0, 0.5);
}

function phone(s: Parts) {
  s.add(roundBox(0.07, 0.008, 0.145, 0.0035, 3), PAINT.black, 0, 0.004);
  // Lifted 0.0003 off the body, as two surfaces at the same depth would flicker.
  s.add(sheet(0.062, 0.136), { color: '#0a0b0e', roughness: 0.08 }, 0, 0.0083, 0, -Math.PI / 2);
}

function drawers(s: Parts) {
  const front = 0.3;
  s.add(roundBox(0.38, 0.6, 0.585, 0.004, 2), WOOD, 0, 0.3, -0.0075);
  for (const y of [0.15, 0.32, 0.49]) {
    // The body ends at 0.285 and the fronts reach from 0.284 to 0.3, so they stand out from it;
    // 0.01 is left between one front and the next.
    s.add(roundBox(0.362, 0.16, 0.016, 0.003, 2), WOOD, 0, y, front - 0.008);
    s.add(roundBox(0.1, 0.012, 0.012, 0.004, 2), PAINT.chrome, 0, y, front + 0.005);
  }
}
const WOOD: Finish = { color: '#4a3826', roughness: 0.65, print: whole('wood') };

function rug() {
  const s = new Parts();
  // Just above the floor, so that the two don't flicker.
  s.add(sheet(2, 1.5), { color: '#ffffff', roughness: 1, print: whole('rug') }, 0, 0.004, 0, -Math.PI / 2);
  const g = new Group();
  g.add(s.mesh());
  return g;
}
