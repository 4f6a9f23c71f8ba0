/*
 * Assembles a jukebox in the given group: a body with a round top, lit tubes along its front edge,
 * a window with a record, rows of title cards with keys, and a barred grille. The body, the
 * window, the light arc and the window's rim take the centre of their curves from `SPRING`, so
 * they stay concentric when it changes. Details on the front are layered by small steps in z from
 * about 0.25 outwards, and those steps decide what covers what.
 */
import { type BufferGeometry, type Group, Shape, TorusGeometry } from 'three';
import { place } from '../models/kit';
import { drum } from '../models/shapes';
import { board, cutOut } from './shapes';
import { bubble, chrome, dark, glow, paint, placeThin } from './workshop';

/** Height from which the top is round. */
const SPRING = 1.1;

/** The classic of the corner bar: an arch of light over the records. It makes no sound. */
export function jukebox(g: Group) {
  const lacquer = paint('#6e2a2a', 0.4, 0.3);
  place(g, cutOut(archway(0.36, 0), 0.5, 0.014, 20), lacquer);
  place(g, board(0.66, 0.07, 0.012, 0.003), dark(), 0, 0.035, 0.25);

  const tubes = bubble('#ffb347', '#ff9a3d', 1.6);
  // Half a torus, whose ends come down at 1.1. The straight bars stop at 1.075, and the upper
  // chrome clamps, from 1.07 to 1.1, cover the joint.
  placeThin(g, new TorusGeometry(0.3, 0.025, 9, 26, Math.PI), tubes, 0, SPRING, 0.255);
  for (const x of [-0.3, 0.3]) {
    placeThin(g, litAcross(board(0.05, 0.85, 0.02, 0.007)), tubes, x, 0.65, 0.255);
    for (const y of [0.225, 1.085]) place(g, board(0.056, 0.03, 0.03, 0.004), chrome(), x, y, 0.257);
  }

  records(g);
  selector(g, lacquer);
  grille(g);
}

function records(g: Group) {
  const window = glow('#4a6fe3', '#4a6fe3', 0.6);
  placeThin(g, cutOut(archway(0.25, 0.8), 0.01, 0.001, 16), window, 0, 0, 0.25);
  placeThin(g, new TorusGeometry(0.253, 0.006, 6, 26, Math.PI), chrome(), 0, SPRING, 0.254);
  for (const x of [-0.253, 0.253]) place(g, board(0.012, 0.3, 0.01, 0.002), chrome(), x, 0.95, 0.254);
  place(g, board(0.518, 0.012, 0.012, 0.002), chrome(), 0, 0.8, 0.254);
  const vinyl = paint('#17161a', 0.35);
  // Each disc is smaller than the last and stands 0.001 farther out. With equal z the front faces
  // would coincide and flicker.
  for (const [radius, z] of [
    [0.17, 0.2565],
    [0.135, 0.2575],
    [0.1, 0.2585],
  ]) {
    place(g, drum(radius, radius, 0.002, 0.0008, 36), vinyl, 0, 1.06, z, Math.PI / 2);
  }
  place(g, drum(0.06, 0.06, 0.002, 0.0005, 28), paint('#e8b04a'), 0, 1.06, 0.26, Math.PI / 2);
  place(g, drum(0.006, 0.006, 0.008, 0.001, 10), chrome(), 0, 1.06, 0.262, Math.PI / 2);
  place(g, board(0.012, 0.2, 0.008, 0.002), chrome(), 0.165, 1.02, 0.265, 0, 0, -0.5);
  place(g, drum(0.02, 0.02, 0.012, 0.002, 16), chrome(), 0.21, 0.93, 0.262, Math.PI / 2);
}

/** Titles on cards, and a key for each column. */
function selector(g: Group, lacquer: ReturnType<typeof paint>) {
  const cream = paint('#f2e8cf');
  place(g, board(0.52, 0.2, 0.012, 0.004), chrome(), 0, 0.62, 0.254);
  for (let row = 0; row < 5; row++) {
    for (const x of [-0.165, 0, 0.165]) {
      place(g, board(0.15, 0.021, 0.004, 0.0008), cream, x, 0.7 - 0.027 * row, 0.261);
      // The card's front is at 0.263 and this line's at 0.2639, so it shows as a thin print on the
      // card.
      place(g, board(0.15, 0.002, 0.001, 0), lacquer, x, 0.7 - 0.027 * row, 0.2634);
    }
  }
  for (let k = 0; k < 12; k++) {
    const key = k % 6 ? cream : lacquer;
    place(g, board(0.028, 0.02, 0.014, 0.004), key, -0.209 + 0.038 * k, 0.548, 0.264);
  }
}

function grille(g: Group) {
  place(g, board(0.55, 0.22, 0.006, 0.002), dark(), 0, 0.35, 0.251);
  for (let k = 0; k < 14; k++) {
    // The bars run from -0.2535 to 0.2535. They are 0.012 wide at a pitch of 0.039, which leaves
    // 0.027 of the dark panel between two of them.
    place(g, board(0.012, 0.2, 0.01, 0.003), chrome(), -0.2535 + 0.039 * k, 0.35, 0.255);
  }
  for (const y of [0.245, 0.455]) place(g, board(0.55, 0.014, 0.014, 0.003), chrome(), 0, y, 0.256);
  for (const x of [-0.268, 0.268]) place(g, board(0.014, 0.22, 0.014, 0.003), chrome(), x, 0.35, 0.256);
}

/** A doorway with a round top of this radius. */
function archway(radius: number, sill: number) {
  const s = new Shape();
  s.moveTo(-radius, sill);
  s.lineTo(radius, sill);
  // The arc starts at the right-hand end, and three draws the straight side up to it by itself.
  s.absarc(0, SPRING, radius, 0, Math.PI);
  s.lineTo(-radius, sill);
  return s;
}

/** Lets a flat bar shine like a tube, from rim to rim of its front. */
function litAcross(bar: BufferGeometry) {
  bar.computeBoundingBox();
  const half = bar.boundingBox?.max.x ?? 1;
  const { position, uv } = bar.attributes;
  // TorusGeometry counts v once around its tube: 0 at the outer rim, 0.25 at the front, 0.5 at the
  // inner rim. A bar with `half` 0.025 gets the same 0, 0.25 and 0.5 at x = -0.025, 0 and 0.025,
  // so one material suits both.
  for (let i = 0; i < uv.count; i++) uv.setY(i, 0.25 + (0.25 * position.getX(i)) / half);
  return bar;
}
