// The ground floors of the narrow houses.
import { Matrix4 } from 'three';
import { type Batch, ON_WALL, SIDE } from '../facade/batch';
import type { FacadeMaterials, Wares } from '../facade/materials';
import { doorLeaf, panel, railing, railingZ, windowAt } from '../facade/parts';
import type { HouseFrame } from './house';

// Some windows lie on what covers the wall there, or it would hide their panes.
const onCasing = new Matrix4().makeTranslation(0, 0, 0.1);
/**
 * For the stoop's basement window: it starts at 0.2, while the plinth reaches up to 0.35.
 */
const onPlinth = new Matrix4().makeTranslation(0, 0, 0.04);

/** Both sides of a doorway `w` wide. */
function jambs(B: Batch, M: FacadeMaterials, x: number, y: number, w: number, h: number) {
  // Their inner edges touch the opening: for w = 1 they run from 0.5 to 0.59 on both sides of x.
  for (const side of [-1, 1]) B.box(M.trim, 0.09, h, 0.1, x + side * (w / 2 + 0.045), y, 0.03, 0, ON_WALL);
}

/** Windows in all columns but the last, which has a door to the yard. */
export function groundRear({ B, M, r, columns, ww, paint, doors }: HouseFrame) {
  // The door takes the last column whatever h.doorLeft says.
  const door = columns[columns.length - 1];
  for (const x of columns.slice(0, -1)) windowAt(B, M, r, x, 0.9, ww, 1.8, { cols: 2, rows: 2 });
  doorLeaf(B, M, paint, door, 0, 0.95, 2.15);
  jambs(B, M, door, 0, 0.95, 2.15);
  B.box(M.trim, 1.15, 0.09, 0.1, door, 2.15, 0.03, 0, ON_WALL);
  doors.push({ x: door, z: 0.6 });
}

export function groundPlain({ B, M, r, h, columns, ww, paint, doors }: HouseFrame) {
  // Columns run from left to right; without doorLeft the door is at the right.
  const door = h.doorLeft ? columns[0] : columns[columns.length - 1];
  for (const x of columns) {
    if (Math.abs(x - door) <= 0.1) continue;
    windowAt(B, M, r, x, 0.75, 1.05 * ww, 2, { cols: 2, rows: 2, transom: 0.5, tcols: 2 });
  }
  doorLeaf(B, M, paint, door, 0.12, 1, 2.25);
  jambs(B, M, door, 0.12, 1, 2.23);
  windowAt(B, M, r, door, 2.42, 1, 0.5, { cols: 3, rows: 1, noBlind: true });
  // A little higher than the pavement, or they would flicker through each other.
  B.box(M.stone, 1.4, 0.155, 0.45, door, 0, 0.22, 0, ON_WALL);
  doors.push({ x: door, z: 0.7 });
}

/**
 * Seven treads of 0.3 make a stair 2.1 long, each step rising G0 / 7, about 0.18.
 */
const STEPS = 7;
const TREAD = 0.3;
const STOOP = 1.25;

/** Raised over a basement; a stair runs along the facade up to the door. */
export function groundStoop({ B, M, r, h, W, G0, GH, paint, doors }: HouseFrame) {
  // Positions along the facade are multiplied by s, so a door on the left gives the mirrored
  // front. dx keeps the door's middle 0.95 from the house's edge, which leaves 0.1 beside the
  // landing of 1.7.
  const s = h.doorLeft ? -1 : 1;
  const dx = s * (W / 2 - 0.95);
  const bare = { cols: 2, rows: 2, noBlind: true, frame: 0 };

  windowAt(B, M, r, -s * 0.95, G0 + 0.45, Math.min(2, W - 3.2), GH - 0.85, {
    cols: 3,
    rows: 1,
    transom: 0.75,
    tcols: 3,
    noBlind: true,
  });

  for (const side of [-1, 1]) doorLeaf(B, M, paint, dx + side * 0.325, G0, 0.65, 2.25);
  B.box(M.trim, 1.5, 0.09, 0.1, dx, G0 + 2.25, 0.03, 0, ON_WALL);
  jambs(B, M, dx, G0, 1.31, GH - 0.2);
  B.box(M.trim, 1.62, 0.1, 0.18, dx, G0 + GH - 0.2, 0.07, 0, ON_WALL);
  windowAt(B, M, r, dx, G0 + 2.35, 1.3, GH - 2.7, bare);

  B.push(onPlinth);
  windowAt(B, M, r, -s * (W / 2 - 1.2), 0.2, 1, 0.85, { cols: 2, rows: 2, sillMat: M.stone });
  B.pop();
  const cellar = -s * (W / 2 - 2.45);
  doorLeaf(B, M, paint, cellar, 0.12, 0.85, 1.05);
  B.box(M.stone, 1.05, 0.08, 0.12, cellar, 1.17, 0.04, 0, ON_WALL);

  B.box(M.stone, 1.7, G0, STOOP, dx, 0, STOOP / 2, 0, ON_WALL);
  // The landing's side towards the middle of the house, where the stair ends. For W = 6 and a door
  // at the right, dx = 2.05 and edge = 1.2.
  const edge = dx - s * 0.85;
  for (let i = 0; i < STEPS; i++) {
    // Step 0 is the lowest and farthest from the door. With edge = 1.2 it lies at -0.75, the last
    // one at 1.05 and as high as the landing. They are solid from the ground up and stay 0.3 clear
    // of the wall.
    const x = edge - s * (TREAD * (STEPS - i) - TREAD / 2);
    B.box(M.stone, TREAD, ((i + 1) * G0) / STEPS, STOOP - 0.3, x, 0, (STOOP + 0.3) / 2);
  }
  railing(B, M, edge - s * STEPS * TREAD, 0.12, edge, G0, STOOP);
  railing(B, M, edge, G0, edge + s * 1.7, G0, STOOP);
  railingZ(B, M, edge + s * 1.7, G0, 0.05, STOOP);
  // Beside the middle of the stair and 0.6 before it: x is 1.2 - 1.05 = 0.15 for W = 6.
  doors.push({ x: edge - (s * STEPS * TREAD) / 2, z: 1.85, stoop: true });
}

/** Painted timber from wall to wall, with a double gate in each bay. */
export function groundWarehouse({ B, M, r, W, GH, paint, doors }: HouseFrame) {
  const gate = GH - 0.85;
  const black = M.paint.czern;
  B.box(paint, W, GH, 0.12, 0, 0, 0.04, 0, ON_WALL);
  B.box(paint, W + 0.08, 0.28, 0.2, 0, GH - 0.28, 0.08, 0, ON_WALL);
  B.box(M.trim, W + 0.12, 0.06, 0.24, 0, GH, 0.08, 0, ON_WALL);

  // A house 4.8 wide has bays at -1.2 and 1.2; one 6.6 wide has them at -2.2, 0 and 2.2.
  const bays = W < 5 ? 2 : 3;
  const bw = W / bays;
  const w = bw - 0.24;
  for (let bay = 0; bay < bays; bay++) {
    const x = -W / 2 + bw * (bay + 0.5);
    for (const side of [-1, 1]) {
      B.box(paint, 0.1, GH - 0.3, 0.16, x + side * (bw / 2 - 0.06), 0, 0.1, 0, ON_WALL);
    }
    B.push(onCasing);
    windowAt(B, M, r, x, gate + 0.12, w, 0.4, { cols: 2, rows: 1, noBlind: true, frame: 0 });
    B.pop();
    for (const side of [-1, 1]) {
      const leaf = x + (side * w) / 4;
      B.box(paint, w / 2 - 0.02, gate, 0.07, leaf, 0.04, 0.1, 0, ON_WALL);
      panel(B, black, leaf, 0.25, w / 2 - 0.2, 0.3 * gate, 0.15, 0.03);
      panel(B, black, leaf, 0.25 + 0.38 * gate, w / 2 - 0.2, 0.48 * gate, 0.15, 0.03);
      // Bay 1 is the middle one of three, or the right one of two.
      if (bay === 1)
        B.box(M.glass, w / 2 - 0.22, 0.42 * gate, 0.02, leaf, 0.25 + 0.4 * gate, 0.14, 0, SIDE.front);
    }
    // Of three gates the middle one counts as the door; of two, both do.
    if (bays === 2 || bay === 1) doors.push({ x, z: 0.7 });
  }
}

/** Shops that sell something else show trifles. */
const WARES_OF: Readonly<Record<string, Wares>> = {
  PIEKARNIA: 'bread',
  'SER I CHLEB': 'bread',
  KAWIARNIA: 'bread',
  'SKLEP RAMEN': 'bowls',
  WINA: 'bowls',
};

export function groundShop({ B, M, r, h, W, GH, paint, doors }: HouseFrame) {
  // A record that sets doorLeft takes no draw from r here, which shifts what is drawn afterwards
  // for the same seed.
  const left = h.doorLeft ?? r() < 0.5;
  const s = left ? -1 : 1;
  const dx = s * (W / 2 - 0.75);
  B.box(paint, W, 0.6, 0.18, 0, GH - 0.6, 0.06, 0, ON_WALL);
  for (const side of [-1, 1]) {
    B.box(paint, 0.22, GH - 0.6, 0.16, side * (W / 2 - 0.11), 0, 0.05, 0, ON_WALL);
  }
  B.box(paint, W - 1.7, 0.55, 0.14, -s * (0.45 + 0.12 * (W / 2 - 0.75)), 0, 0.05, 0, ON_WALL);
  windowAt(B, M, r, -s * 0.45, 0.55, W - 2, GH - 1.3, {
    cols: 3,
    rows: 1,
    transom: 0.5,
    tcols: 3,
    noBlind: true,
    wares: WARES_OF[h.sign ?? ''] ?? 'trifles',
    frame: 0.05,
  });
  doorLeaf(B, M, paint, dx, 0.12, 0.95, 2.3);
  windowAt(B, M, r, dx, 2.45, 0.95, GH - 3.15, { cols: 2, rows: 2, noBlind: true, frame: 0 });
  doors.push({ x: dx, z: 0.7, shop: true });
  // Written into the caller's record, so it can be read once the house is built. The height is the
  // middle of the painted band, which runs from GH - 0.6 to GH; a shop 5 wide gets y = 3.3 and w =
  // 4.2.
  h._sign = { x: 0, y: GH - 0.3, w: W - 0.8 };
}
