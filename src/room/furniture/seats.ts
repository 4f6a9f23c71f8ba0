/*
 * Builds a chair, a stool, an armchair, a sofa and a bench, each from simple parts placed into the
 * group it is given. Along with the shapes, each builder records where one can sit in the group's
 * `userData.seats`, in the piece's own coordinates. The upholstered armchair and sofa leave this
 * to the helper that makes their seat cushions, so the cushion and its place can't drift apart.
 * Records are appended, so a group should go through a builder once.
 */
import { type Group, Shape } from 'three';
import { place } from '../models/kit';
import { drum, lathe, ring } from '../models/shapes';
import { board, cutOut, leg, plate, roundedRectangle, sawn } from './shapes';
import { footRing, pedestal } from './stands';
import { type CushionOptions, cushion, pillow, piping } from './upholstery';
import { chrome, cloth, dark, paint, placeThin, wood } from './workshop';

/** Where somebody sits on a piece: sideways and forward of its middle. */
export interface Seat {
  x: number;
  z: number;
  /** One sits down from the front; others are drawn up to tables. */
  open?: boolean;
  /** Metres by which it is higher than a chair's. */
  up?: number;
}

/**
 * The parameter `place` hides the imported function of that name here. The list is created at the
 * first seat, so a piece with several keeps them in the order of the calls.
 */
function seat({ userData }: Group, place: Seat) {
  userData.seats ??= [];
  userData.seats.push(place);
}

export function chair(g: Group) {
  seat(g, { x: 0, z: 0 });
  const oak = wood();
  place(g, plate(0.42, 0.04, 0.42, 0.035, 0.006), oak, 0, 0.45, 0);
  for (const x of [-0.18, 0.18]) {
    place(g, leg(0.035, 0.026, 0.45), oak, x, 0.225, 0.18);
    place(g, leg(0.035, 0.026, 0.45), oak, x, 0.225, -0.18);
    // The back posts stand on the seat: they start at 0.465, slightly below its upper face at
    // 0.47, so no gap shows.
    place(g, board(0.035, 0.45, 0.035, 0.006), oak, x, 0.69, -0.19);
    place(g, board(0.018, 0.045, 0.33), oak, x, 0.408, 0);
    place(g, board(0.016, 0.022, 0.335), oak, x, 0.17, 0);
  }
  place(g, board(0.33, 0.045, 0.018), oak, 0, 0.408, 0.18);
  place(g, board(0.33, 0.045, 0.018), oak, 0, 0.408, -0.18);
  place(g, board(0.345, 0.022, 0.016), oak, 0, 0.17, 0.03);
  place(g, bentRail(0.4, 0.14, 0.025), oak, 0, 0.82, -0.19);
  place(g, bentRail(0.4, 0.05, 0.025), oak, 0, 0.6, -0.19);
}

/** A rail that gives way to the sitter's back; its ends come forward. */
function bentRail(width: number, height: number, depth: number) {
  const x = width / 2;
  // A quadratic curve gets halfway to its control point, so an offset of 2 * bend moves the middle
  // by `bend`. With a depth of 0.025 both edges shift by 0.01 and the rail is 0.015 thick at the
  // ends and in the middle.
  const bend = 0.4 * depth;
  const s = new Shape();
  s.moveTo(-x, -depth / 2);
  s.quadraticCurveTo(0, -depth / 2 + 2 * bend, x, -depth / 2);
  s.lineTo(x, depth / 2 - bend);
  s.quadraticCurveTo(0, depth / 2 + bend, -x, depth / 2 - bend);
  // The shape is drawn flat and extruded by the height. This turn stands it up and sends the
  // drawing's +y to the back, which leaves the ends in front.
  return sawn(cutOut(s, height, 0.004, 6).rotateX(-Math.PI / 2));
}

export function stool(g: Group) {
  // The top is at 0.765 and the chair's at 0.47, hence about 0.3 more.
  seat(g, { x: 0, z: 0, up: 0.3 });
  const leather = paint('#3b3530', 0.6);
  place(
    g,
    lathe(
      [
        [0, 0.715],
        [0.155, 0.715],
        [0.167, 0.724],
        [0.17, 0.738],
        [0.164, 0.752],
        [0.14, 0.761],
        [0, 0.765],
      ],
      36,
    ),
    leather,
  );
  placeThin(g, ring(0.163, 0.004, 36, 5), leather, 0, 0.75, 0);
  pedestal(g, chrome(), 0.025, 0.72, [0.18, 0.2, 0.025]);
  place(g, drum(0.1, 0.075, 0.012, 0.003, 24), chrome(), 0, 0.709, 0);
  footRing(g, 0.13, 0.025);
}

const BLOCK: CushionOptions = { round: 0.035 };
const SEAT: CushionOptions = { round: 0.03, bulge: [0.006, 0.018, 0.01] };

export function armchair(g: Group) {
  const fabric = cloth('#4f6b3e');
  place(g, cushion(0.78, 0.22, 0.72, BLOCK), fabric, 0, 0.3, 0);
  place(g, cushion(0.78, 0.5, 0.16, { round: 0.05, bulge: [0, 0, 0.012] }), fabric, 0, 0.58, -0.3);
  for (const x of [-0.33, 0.33]) {
    place(g, cushion(0.13, 0.26, 0.7, { round: 0.045 }), fabric, x, 0.52, 0);
    for (const z of [-0.3, 0.3]) place(g, leg(0.05, 0.034, 0.19), dark(), x, 0.095, z);
  }
  sewnCushion(g, 0.6, 0.1, 0.5, '#5e7c4a', 0, 0.46, 0.05);
}

/** A seat: its cushion has piping around the upper and lower edge. */
function sewnCushion(
  g: Group,
  width: number,
  height: number,
  depth: number,
  color: string,
  x: number,
  y: number,
  z: number,
) {
  const fabric = cloth(color);
  seat(g, { x, z, open: true });
  place(g, cushion(width, height, depth, SEAT), fabric, x, y, z);
  const edge = roundedRectangle(width - 0.02, depth - 0.028, 0.03);
  // Puts the piping 0.026 inside the upper and lower faces. The armchair's cushion is 0.1 high, so
  // its two lines run 0.024 above and below the middle.
  const up = height / 2 - 0.026;
  placeThin(g, piping(edge, 0.0045), fabric, x, y + up, z);
  placeThin(g, piping(edge, 0.0045), fabric, x, y - up, z);
}

export function sofa(g: Group) {
  const velvet = cloth('#c9952e');
  place(g, cushion(1.6, 0.24, 0.78, BLOCK), velvet, 0, 0.3, 0);
  for (const x of [-0.4, 0.4]) {
    place(g, cushion(0.8, 0.5, 0.18, { round: 0.045, bulge: [0, 0, 0.014] }), velvet, x, 0.6, -0.3);
  }
  for (const x of [-0.74, 0.74]) {
    place(g, cushion(0.14, 0.32, 0.78, { round: 0.055 }), velvet, x, 0.5, 0);
    for (const z of [-0.33, 0.33]) place(g, drum(0.025, 0.02, 0.18, 0.002, 14), dark(), x, 0.09, z);
  }
  // Each cushion adds its own seat, so the sofa offers two, at x = -0.36 and 0.36.
  for (const x of [-0.36, 0.36]) sewnCushion(g, 0.68, 0.11, 0.56, '#b5841f', x, 0.47, 0.06);
  place(g, pillow(0.3, 0.26, 0.1), cloth('#2fb3a0'), -0.5, 0.62, -0.18, 0, 0, 0.15);
}

/**
 * Sideways position and colour of each pad. A row makes both a cushion and a seat, so adding one
 * here is enough for the bench to offer another place.
 */
const PADS = [
  [-0.42, '#2fb3a0'],
  [0, '#e85d4a'],
  [0.42, '#f2b134'],
] as const;

export function bench(g: Group) {
  const oak = wood();
  place(g, plate(1.3, 0.05, 0.42, 0.02, 0.006), oak, 0, 0.44, 0);
  for (const x of [-0.58, 0.58]) {
    place(g, board(0.06, 0.42, 0.38, 0.006, 1), oak, x, 0.21, 0);
  }
  place(g, board(1.12, 0.09, 0.028), oak, 0, 0.33, 0);
  for (const [x, color] of PADS) {
    seat(g, { x, z: 0.02, open: true });
    place(
      g,
      cushion(0.38, 0.07, 0.36, { round: 0.026, bulge: [0.004, 0.01, 0.004] }),
      cloth(color),
      x,
      0.5,
      0,
    );
  }
  // The pillows lean on a rail.
  place(g, sawn(drum(0.011, 0.011, 1.24, 0.003, 12).rotateZ(Math.PI / 2)), oak, 0, 0.69, -0.217);
  // The posts reach from the plank's underside at 0.415 to 0.685, inside the rail, whose lower
  // edge is at 0.679.
  for (const x of [-0.58, 0, 0.58]) {
    place(g, sawn(drum(0.009, 0.009, 0.27, 0.002, 10), 1), oak, x, 0.55, -0.217);
  }
  // Their corners stand out beyond the 0.28 m that they are high.
  place(g, pillow(0.34, 0.302, 0.09), cloth('#e85d4a'), -0.3, 0.66, -0.15, -0.25);
  // The negative tilt moves the upper edge back, towards the rail.
  place(g, pillow(0.34, 0.302, 0.09), cloth('#f2b134'), 0.3, 0.66, -0.15, -0.25);
}
