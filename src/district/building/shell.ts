// The building around the shop: brick walls, the floor above, the yard's side. Built with the means of the city's
// houses, so that it is one of them, and one draw call.
import { Group, Matrix4 } from 'three';
import { BACK_X } from '../../core/layout';
import { mulberry } from '../../core/rng';
import { ON_WALL } from '../facade/batch';
import { windowAt } from '../facade/parts';
import { masonry } from '../houses/masonry';
import type { Kit } from '../kit';
import { H } from './works';

/** Height of the roof's edge. */
const TOP = 7.4;
const HALF = 6.2;
const YARD = -10.36;
/** Piers between the front's segments; those at the corners are wider. */
const PIERS = [
  [-6.1, 0.34],
  [-4.4, 0.24],
  [-2.7, 0.24],
  [2.7, 0.24],
  [4.4, 0.24],
  [6.1, 0.34],
] as const;
/** Windows on the yard: middle and bottom. */
const YARD_WINDOWS = [
  [-3.6, 1.0],
  [-0.6, 1.0],
  [-3.6, 4.6],
  [-0.6, 4.6],
  [2.4, 4.6],
  [4.9, 4.6],
] as const;
/** The yard door's opening in the skin. */
const DOOR = { half: 0.6, h: 2.32 };

export function buildShell(kit: Kit): Group {
  const { B, M } = masonry(kit);
  const wall = M.brick.jasna;
  const r = mulberry(420);

  for (const [x, w] of PIERS) B.box(wall, w, H, 0.32, x, 0, 8.02);
  for (const x of [-6.1, 6.1]) B.box(wall, 0.2, H, 18.2, x, 0, -1);
  B.box(wall, 2 * HALF, TOP - H, 18.4, 0, H, -1);

  B.push(new Matrix4().makeTranslation(0, 0, 8.2));
  streetSide();
  B.pop();
  B.push(new Matrix4().makeRotationY(Math.PI).setPosition(0, 0, YARD));
  yardSide();
  B.pop();

  const group = new Group();
  B.build(group);
  return group;

  function streetSide() {
    B.box(M.stone, 2 * HALF + 0.06, 0.1, 0.1, 0, H + 0.01, 0.03, 0, ON_WALL);
    for (const x of [-5.25, -3.5, -1.75, 0, 1.75, 3.5, 5.25]) {
      windowAt(B, M, r, x, H + 0.85, 0.95, 1.95, { cols: 2, rows: 2, transom: 0.5, lintel: true });
    }
    crown();
  }

  function crown() {
    B.box(M.trim, 2 * HALF + 0.04, 0.5, 0.06, 0, TOP - 0.55, 0.02, 0, ON_WALL);
    for (let x = -HALF + 0.2; x < HALF - 0.1; x += 0.4)
      B.box(M.trim, 0.11, 0.2, 0.2, x, TOP - 0.28, 0.1, 0, ON_WALL);
    B.box(M.trim, 2 * HALF + 0.2, 0.1, 0.32, 0, TOP - 0.08, 0.1);
    B.box(M.trim, 2 * HALF + 0.3, 0.12, 0.42, 0, TOP + 0.02, 0.12);
  }

  /** Seen from the yard, x runs the other way. */
  function yardSide() {
    const skin = M.brick.brazowa;
    const door = -BACK_X;
    const [from, to] = [door - DOOR.half, door + DOOR.half];
    B.box(skin, from + HALF, DOOR.h, 0.08, (from - HALF) / 2, 0, 0);
    B.box(skin, HALF - to, DOOR.h, 0.08, (to + HALF) / 2, 0, 0);
    B.box(skin, 2 * HALF, TOP - DOOR.h, 0.08, 0, DOOR.h, 0);
    B.push(new Matrix4().makeTranslation(0, 0, 0.04));
    B.box(M.stone, 2 * DOOR.half + 0.3, 0.18, 0.05, door, DOOR.h, 0.02, 0, ON_WALL);
    for (const [x, y] of YARD_WINDOWS)
      windowAt(B, M, r, -x, y, 1.2, 1.6, { frame: 0, cols: 2, rows: 2, noBlind: y < H });
    B.box(M.zinc, 2 * HALF + 0.1, 0.12, 0.14, 0, TOP - 0.1, 0.06);
    B.pop();
  }
}
