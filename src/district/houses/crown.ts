// What stands on a narrow house's front wall: a cornice, or a gable that hides the roof behind it.
import { Matrix4, Shape } from 'three';
import { BRICK_M, ON_WALL, shapeM, shared } from '../facade/batch';
import { windowAt } from '../facade/parts';
import type { HouseFrame, HouseRecord } from './house';

/**
 * Any other value, 'gzyms' among them, ends at the cornice.
 */
export function gableTop(house: HouseFrame, gable: HouseRecord['gable']) {
  if (gable === 'schodkowy') stepped(house);
  else if (gable === 'dzwonowy' || gable === 'szyjowy') curved(house, gable);
  else cornice(house);
}

function cornice({ B, M, r, W, top }: HouseFrame) {
  B.box(M.trim, W + 0.04, 0.75, 0.06, 0, top, 0.02);
  B.box(M.trim, W + 0.24, 0.1, 0.32, 0, top + 0.65, 0.08);
  B.box(M.trim, W + 0.34, 0.12, 0.42, 0, top + 0.75, 0.12);
  // Small blocks under the ledge, 0.32 apart; a wall 6 wide gets 18 of them, from -2.8 to 2.64.
  for (let x = -W / 2 + 0.2; x < W / 2 - 0.1; x += 0.32) {
    B.box(M.trim, 0.1, 0.1, 0.14, x, top + 0.52, 0.1, 0, ON_WALL);
  }
  // About seven houses in ten get the raised block in the middle.
  if (r() >= 0.7) return;
  B.box(M.trim, 0.9, 0.4, 0.5, 0, top + 0.87, 0);
  B.box(M.trim, 1.05, 0.08, 0.6, 0, top + 1.27, 0);
}

/**
 * Widths above about 6.93 stop at 5.2; a house 6 wide gets 4.5.
 */
const gableHeight = (W: number) => Math.min(5.2, 0.75 * W);

function stepped({ B, M, r, W, wall, top }: HouseFrame) {
  const H = gableHeight(W);
  const steps = W < 5.5 ? 3 : 4;
  // The 0.6 leaves a top block 1.2 * sw wide. For W = 5.2 there are 3 steps: sw = 2.6 / 3.6 =
  // 0.72, sh = 3.9 / 3.4 = 1.15, and the last block is 0.87 wide.
  const sw = W / 2 / (steps + 0.6);
  const sh = H / (steps + 0.4);
  for (let i = 0; i < steps; i++) {
    const width = W - 2 * sw * i;
    const y = top + sh * i;
    B.box(wall, width, sh, 0.3, 0, y, -0.15);
    // A cap on each ledge that the next, narrower block leaves open.
    for (const side of [-1, 1]) {
      B.box(M.trim, sw + 0.08, 0.1, 0.38, side * (width / 2 - sw / 2), y + sh, -0.13);
    }
  }
  const last = W - 2 * sw * steps;
  B.box(wall, last, 1.2 * sh, 0.3, 0, top + sh * steps, -0.15);
  B.box(M.trim, last + 0.12, 0.12, 0.4, 0, top + sh * (steps + 1.2), -0.13);
  windowAt(B, M, r, 0, top + 0.4, 0.8, Math.min(1.3, 1.6 * sh), { cols: 2, rows: 2 });
  B.box(M.iron, 0.12, 0.12, 0.8, 0, top + sh * steps + 0.3, 0.35);
}

/** The wall's face lies this far before the facade, and a border of trim shows around it. */
const FACE = 0.15;
const BORDER = 0.1;
/**
 * For windowAt, which would otherwise set the window at the facade, behind the gable's face.
 */
const onFace = new Matrix4().makeTranslation(0, 0, FACE);

function curved({ B, M, r, W, wall, top }: HouseFrame, gable: 'dzwonowy' | 'szyjowy') {
  const H = gableHeight(W);
  const outline = gable === 'dzwonowy' ? bell : neck;
  // The keys name the gable and W, and H follows from W, so equal keys stand for equal shapes. A
  // new input to the outline must join the key.
  const border = shared(`${gable} border ${W}`, () => shapeM(outline(W, H, BORDER), 0.26, 1));
  const face = shared(`${gable} ${W}`, () => shapeM(outline(W, H, 0), 0.32, BRICK_M));
  B.add(M.trim, border, 0, top, -0.18);
  B.add(wall, face, 0, top, FACE - 0.32);

  B.push(onFace);
  windowAt(B, M, r, 0, top + 0.45, 0.85, Math.min(1.5, 0.38 * H), { cols: 2, rows: 2 });
  B.pop();

  if (gable === 'szyjowy') {
    B.box(M.trim, 0.48 * W + 0.4, 0.14, 0.42, 0, top + H + 0.08, -0.1);
    B.box(M.trim, 0.5, 0.35, 0.3, 0, top + H + 0.2, -0.1);
  } else {
    B.box(M.trim, 0.55, 0.12, 0.36, 0, top + H + 0.1, -0.12);
  }
  B.box(M.iron, 0.12, 0.12, 0.8, 0, top + 0.62 * H, 0.35);
}

// Outlines of the gables, grown by k all around.

function bell(W: number, H: number, k: number) {
  // Half widths at the foot and at the shoulder, then the height. For W = 5.6 and k = 0 they are
  // 2.8, 1.34 and 4.2, with the shoulder at 3.28 and the peak at 4.32.
  const w = W / 2 + k;
  const n = 0.24 * W + k;
  const t = H + k;
  return new Shape()
    .moveTo(-w, -0.01)
    .lineTo(w, -0.01)
    .bezierCurveTo(w, 0.35 * t, n + 0.2, 0.45 * t, n, 0.78 * t)
    .quadraticCurveTo(0.6 * n, t + 0.05, 0, t + 0.12)
    .quadraticCurveTo(-0.6 * n, t + 0.05, -n, 0.78 * t)
    .bezierCurveTo(-n - 0.2, 0.45 * t, -w, 0.35 * t, -w, -0.01);
}

function neck(W: number, H: number, k: number) {
  const w = W / 2 + k;
  const n = 0.24 * W + k;
  const t = H + k;
  return new Shape()
    .moveTo(-w, -0.01)
    .lineTo(w, -0.01)
    .quadraticCurveTo(w, 0.42 * t, n, 0.45 * t)
    .lineTo(n, t)
    .lineTo(-n, t)
    .lineTo(-n, 0.45 * t)
    .quadraticCurveTo(-w, 0.42 * t, -w, -0.01);
}
