// The side of a house at the corner of two streets.
import { Matrix4 } from 'three';
import { ON_WALL } from '../facade/batch';
import { windowAt } from '../facade/parts';
import { rng } from '../frame';
import type { HouseFrame } from './house';

/** Walls between two windows, at least. */
const PITCH = 2.9;
/** Here and there a room has its window to the front only. */
const BLIND = 0.15;
const place = new Matrix4();

/** `FH` is the height of the upper storeys, `D` the depth of the house. */
export function buildSide({ B, M, h, W, G0, GH, top }: HouseFrame, side: 1 | -1, FH: number, D: number) {
  // A stream of its own: what is at a corner changes nothing about the front.
  const r = rng(77 + (h.seed ?? 1));
  const cols = Math.max(1, Math.floor((D - 0.6) / PITCH));
  const pitch = (D - 0.6) / cols;

  B.push(place.makeRotationY((side * Math.PI) / 2).setPosition((side * W) / 2, 0, -D / 2));
  B.box(M.stone, D, G0 ? 0.35 : 0.3, 0.06, 0, 0, 0.02, 0, ON_WALL);
  B.box(M.trim, D, 0.2, 0.16, 0, top - 0.2, 0.06, 0, ON_WALL);
  for (let f = 0; f * FH < top - G0 - GH + 0.1; f++) {
    const y = f ? G0 + GH + (f - 1) * FH + 0.55 : G0 + 0.95;
    const height = f ? Math.min(1.95, FH - 1.05) : 1.75;
    for (let c = 0; c < cols; c++) {
      const x = -D / 2 + 0.3 + pitch * (c + 0.5);
      if (r() < BLIND) continue;
      windowAt(B, M, r, x, y, 1.05, height, { cols: 2, rows: 1, transom: 0.55, tcols: 2 });
      if (!f && G0) windowAt(B, M, r, x, 0.4, 1, 0.6, { cols: 2, rows: 1, noBlind: true, sillMat: M.stone });
    }
  }
  B.pop();
}
