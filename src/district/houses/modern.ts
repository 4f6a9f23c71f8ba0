// The modern block that fills what is left of some rows.
import type { Random } from '../../core/rng';
import { type Batch, ON_WALL, SIDE } from '../facade/batch';
import type { FacadeMaterials, Plaster } from '../facade/materials';
import { buildBody } from './body';
import type { HouseOutput, HouseRecord } from './house';

const GH = 4;
const FH = 3.2;
const LIT = 0.3;
/** The glass of the ground floor stands this far behind the facade; the columns and the floors above stand before it. */
const RECESS = 0.6;

/**
 * Works in the house's own frame: x = 0 is the middle of the facade, z = 0 its plane, and the
 * house reaches back to -z. With the default 5 floors, top is 4 + 4 * 3.2 = 16.8.
 */
export function buildModern(B: Batch, M: FacadeMaterials, r: Random, h: HouseRecord, out: HouseOutput) {
  const { w: W, floors = 5, depth: D = 12 } = h;
  const top = GH + (floors - 1) * FH;
  const wall = h.tint ? M.plaster[h.tint as Plaster] : M.modern;
  const dark = M.modernDark;

  buildBody(B, M, wall, W, top, D, GH);
  for (let f = 0; f < floors; f++) {
    B.box(dark, W + 0.06, 0.18, 0.12, 0, GH + FH * f - 0.18, 0.04, 0, ON_WALL);
  }

  // At least two bays, each near 2.4 m wide: a front of 13 m gives round(5.42) = 5 bays of 2.6 m.
  const cols = Math.max(2, Math.round(W / 2.4));
  const pitch = W / cols;
  for (let f = 1; f < floors; f++) {
    const y = GH + FH * (f - 1);
    for (let c = 0; c < cols; c++) {
      const x = -W / 2 + pitch * (c + 0.5);
      // One draw for each window, so another loop order or an extra draw would light other
      // windows.
      const glass = r() < LIT ? M.glassLit : M.glass;
      B.box(dark, pitch - 0.5, 2.2, 0.08, x, y + 0.55, 0, 0, ON_WALL);
      B.box(glass, pitch - 0.62, 2.08, 0.02, x, y + 0.61, 0.045, 0, SIDE.front);
      B.box(dark, 0.04, 2.08, 0.04, x - (pitch - 0.62) / 6, y + 0.61, 0.06, 0, ON_WALL);
    }
  }

  // For a house no deeper than the recess, such as one of 0.4 m, the box would get a negative
  // depth.
  const behind = D - RECESS;
  if (behind > 0) {
    B.box(
      M.side,
      W - 0.02,
      GH,
      behind,
      0,
      0,
      -(D + RECESS) / 2 - 0.02,
      0,
      SIDE.left | SIDE.right | SIDE.back | SIDE.front,
    );
  }
  B.box(M.stone, W, 0.1, RECESS, 0, 0, -RECESS / 2);
  B.box(M.glass, W - 0.4, 3.5, 0.03, 0, 0.1, -RECESS, 0, SIDE.front);
  B.box(dark, W, 0.5, RECESS, 0, 3.5, -RECESS / 2, 0, ON_WALL);
  // One column more than there are bays; the outer two are moved in by half their width and end
  // flush with the facade.
  for (let c = 0; c <= cols; c++) {
    B.box(dark, 0.25, 3.5, 0.25, -W / 2 + 0.125 + ((W - 0.25) * c) / cols, 0, -0.12);
  }
  const door = -W / 2 + pitch / 2;
  B.box(dark, 1.8, 2.6, 0.04, door, 0.1, -0.56, 0, ON_WALL);
  for (const side of [-1, 1]) {
    for (const y of [0.3, 1.5]) B.box(M.glass, 0.68, 1.1, 0.02, door + side * 0.43, y, -0.54, 0, SIDE.front);
    B.box(M.zinc, 0.03, 0.9, 0.05, door + side * 0.05, 0.8, -0.52, 0, ON_WALL);
  }

  B.box(M.roof, W, 0.3, D - 0.3, 0, top, -D / 2);
  B.box(dark, W + 0.04, 0.3, 0.3, 0, top + 0.1, -0.1);
  out.doors.push({ x: door, z: 0.7 });
  out.top = top;
}
