// Windows, door leaves and railings of the houses. The frame of a house: x along the facade from its middle, y up from
// the pavement, the facade's plane at z = 0 with the street before it. A box's y is its bottom, its x and z its middle.
import { Matrix4, type MeshStandardMaterial } from 'three';
import type { Random } from '../../core/rng';
import { type Batch, ON_WALL, SIDE } from './batch';
import type { FacadeMaterials, Wares } from './materials';

export interface WindowOptions {
  /** Width of the band around the opening; 0 for none. */
  frame?: number;
  /** A small cornice over the head. */
  lintel?: boolean;
  sillMat?: MeshStandardMaterial;
  noBlind?: boolean;
  /** What a shop has laid out behind it. */
  wares?: Wares;
  /** Panes across, and down below the transom light. */
  cols?: number;
  rows?: number;
  /** Height of the transom light, and its panes. */
  transom?: number;
  tcols?: number;
}

const LIT = 0.32;
/** How much of a window its blind covers. */
const BLINDS = [0, 0.25, 0.45, 0.6, 1];
/** The bars lie in the depth of the sash, which nobody can tell from the street once a window is so high up. */
const SASH = { z: 0.035, depth: 0.04, flat: 4 };
const UPRIGHT = SIDE.front | SIDE.left | SIDE.right;
const LEVEL = SIDE.front | SIDE.top | SIDE.bottom;

/** A window whose opening is w × h and stands with the middle of its lower edge on (x, y). */
export function windowAt(
  B: Batch,
  M: FacadeMaterials,
  r: Random,
  x: number,
  y: number,
  w: number,
  h: number,
  o: WindowOptions = {},
) {
  const {
    frame = 0.09,
    lintel,
    sillMat = M.trim,
    noBlind,
    wares,
    cols = 2,
    rows = 2,
    transom = 0,
    tcols,
  } = o;
  const lit = r() < LIT;
  const panes = lit ? { glass: M.glassLit, shop: M.displayLit } : { glass: M.glass, shop: M.display };
  const glass = wares ? panes.shop[wares] : panes.glass;
  const blind = lit ? M.blindLit : M.blind;
  const top = y + h;

  if (frame) {
    B.box(M.trim, w + 2 * frame, frame, 0.1, x, top, 0.03, 0, ON_WALL);
    for (const side of [-1, 1]) {
      B.box(M.trim, frame, h, 0.1, x + side * (w / 2 + frame / 2), y, 0.03, 0, UPRIGHT);
    }
  }
  if (lintel) B.box(M.trim, w + 2 * frame + 0.14, 0.12, 0.14, x, top + frame - 0.02, 0.05, 0, ON_WALL);
  B.box(sillMat, w + 2 * frame + 0.12, 0.07, 0.2, x, y - 0.07, 0.07, 0, ON_WALL);

  const share = noBlind ? 0 : BLINDS[Math.floor(5 * r())];
  if (share > 0) B.box(blind, w, h * share, 0.02, x, top - h * share, 0.012, 0, SIDE.front | SIDE.bottom);
  if (share < 1) B.box(glass, w, h * (1 - share), 0.02, x, y, 0.01, 0, SIDE.front);

  const flat = y > SASH.flat;
  const upright = (width: number, at: number, from: number, height: number) =>
    B.box(M.sash, width, height, SASH.depth, at, from, SASH.z, 0, flat ? SIDE.front : UPRIGHT);
  const level = (height: number, from: number) =>
    B.box(M.sash, w, height, SASH.depth, x, from, SASH.z, 0, flat ? SIDE.front : LEVEL);
  level(0.045, y);
  level(0.045, top - 0.045);
  upright(0.045, x - w / 2 + 0.0225, y, h);
  upright(0.045, x + w / 2 - 0.0225, y, h);
  for (let i = 1; i < cols; i++) upright(0.035, x - w / 2 + (w * i) / cols, y, h);
  if (transom) level(0.05, top - transom);
  for (let j = 1; j < rows; j++) level(0.03, y + ((h - transom) * j) / rows);
  if (transom && tcols) {
    for (let i = 1; i < tcols; i++) upright(0.03, x - w / 2 + (w * i) / tcols, top - transom, transom);
  }
}

/** Four mouldings that outline a panel w × h, with the middle of its lower edge on (x, y). */
export function panel(
  B: Batch,
  material: MeshStandardMaterial,
  x: number,
  y: number,
  w: number,
  h: number,
  z: number,
  width: number,
) {
  B.box(material, w, width, 0.03, x, y, z, 0, ON_WALL);
  B.box(material, w, width, 0.03, x, y + h - width, z, 0, ON_WALL);
  for (const side of [-1, 1]) B.box(material, width, h, 0.03, x + (side * w) / 2, y, z, 0, UPRIGHT);
}

/** A door leaf w × h on the threshold (x, y), with two panels and a handle. */
export function doorLeaf(
  B: Batch,
  M: FacadeMaterials,
  paint: MeshStandardMaterial,
  x: number,
  y: number,
  w: number,
  h: number,
) {
  B.box(paint, w, h, 0.06, x, y, 0.03, 0, ON_WALL);
  panel(B, paint, x, y + 0.18, w - 0.16, 0.28 * h, 0.07, 0.035);
  panel(B, paint, x, y + 0.36 * h + 0.1, w - 0.16, 0.52 * h, 0.07, 0.035);
  B.box(M.zinc, 0.03, 0.14, 0.03, x + w / 2 - 0.09, y + 0.48 * h, 0.08, 0, ON_WALL);
}

const slope = new Matrix4();
const BALUSTER_GAP = 0.13;
const BALUSTER = SIDE.front | SIDE.back | SIDE.left | SIDE.right;
const gaps = (length: number) => Math.max(2, Math.round(length / BALUSTER_GAP));

/** A railing along the facade, at z before it, level or up a stair from (x0, y0) to (x1, y1). */
export function railing(
  B: Batch,
  M: FacadeMaterials,
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  z: number,
  height = 0.95,
) {
  const length = Math.hypot(x1 - x0, y1 - y0);
  const rail = (thick: number, deep: number, up: number) => {
    B.push(
      slope.makeRotationZ(Math.atan2(y1 - y0, x1 - x0)).setPosition((x0 + x1) / 2, (y0 + y1) / 2 + up, z),
    );
    B.box(M.iron, length, thick, deep, 0, -thick / 2, 0);
    B.pop();
  };
  rail(0.04, 0.05, height);
  rail(0.025, 0.025, 0.12);
  const n = gaps(length);
  for (let i = 0; i <= n; i++) {
    const [x, y] = [x0 + ((x1 - x0) * i) / n, y0 + ((y1 - y0) * i) / n];
    B.box(M.iron, 0.02, height, 0.02, x, y, z, 0, BALUSTER);
  }
  B.box(M.iron, 0.045, height + 0.06, 0.045, x0, y0, z);
  B.box(M.iron, 0.045, height + 0.06, 0.045, x1, y1, z);
}

/** A level railing away from the facade, from z0 to z1. */
export function railingZ(
  B: Batch,
  M: FacadeMaterials,
  x: number,
  y: number,
  z0: number,
  z1: number,
  height = 0.95,
) {
  const length = Math.abs(z1 - z0);
  B.box(M.iron, 0.05, 0.04, length, x, y + height, (z0 + z1) / 2);
  const n = gaps(length);
  for (let i = 0; i <= n; i++) {
    B.box(M.iron, 0.02, height, 0.02, x, y, z0 + ((z1 - z0) * i) / n, 0, BALUSTER);
  }
}
