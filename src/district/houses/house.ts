// Builds one tall narrow house, or the modern block that closes some rows, from its record.
import { type MeshStandardMaterial, Shape } from 'three';
import { mulberry, type Random } from '../../core/rng';
import { type Batch, ON_WALL, shapeM, shared } from '../facade/batch';
import type { Brick, FacadeMaterials, Paint, Plaster } from '../facade/materials';
import { windowAt } from '../facade/parts';
import { buildBody } from './body';
import { gableTop } from './crown';
import { groundPlain, groundRear, groundShop, groundStoop, groundWarehouse } from './ground';
import { buildModern } from './modern';
import { buildSide } from './side';

export interface HouseRecord {
  /** Metres along the facade. */
  w: number;
  /** Storeys, the ground floor among them; 4, or 5 of a modern block. */
  floors?: number;
  /** Cornice (the default), stepped, bell or neck gable, or a modern block. */
  gable?: 'gzyms' | 'schodkowy' | 'dzwonowy' | 'szyjowy' | 'nowoczesny';
  /** Raised over a basement, warehouse, shop, or plain (the default). */
  ground?: 'schodki' | 'magazyn' | 'sklep' | 'zwykly';
  wall?: 'brick' | 'plaster';
  tint?: Brick | Plaster;
  paint?: Paint;
  /** Metres behind the facade: 11, or 12 of a modern block. */
  depth?: number;
  /** Fixes everything about the house that is left to chance; 0 counts as 1. */
  seed?: number;
  /** The back of a house, seen from a yard. */
  rear?: boolean;
  /** Upper windows with glazing bars, or with a transom light; left to chance when missing. */
  win?: 'szprosy' | 'naswietle';
  doorLeft?: boolean;
  /** It stands at a corner: its right (1) or left (-1) side looks to a street, too. */
  side?: 1 | -1;
  /** What the shop's board says. */
  sign?: string;
  /** Where that board hangs: its middle along the facade, the height of its centre, its width. Written here. */
  _sign?: { x: number; y: number; w: number };
}

/** A point on the pavement before a door, in the house's frame. */
export interface DoorEntry {
  x: number;
  z: number;
  shop?: boolean;
  stoop?: boolean;
}

export interface HouseOutput {
  doors: DoorEntry[];
  /** Height of the front wall. */
  top: number;
}

/** What the builders of ground floors and crowns know of their house. */
export interface HouseFrame {
  B: Batch;
  M: FacadeMaterials;
  r: Random;
  h: HouseRecord;
  W: number;
  wall: MeshStandardMaterial;
  paint: MeshStandardMaterial;
  /** Level and height of the ground floor. */
  G0: number;
  GH: number;
  top: number;
  /** Middles of the window columns, and the width of a window. */
  columns: number[];
  ww: number;
  doors: DoorEntry[];
}

const GROUNDS = {
  schodki: groundStoop,
  magazyn: groundWarehouse,
  sklep: groundShop,
  zwykly: groundPlain,
};

export function buildHouse(B: Batch, M: FacadeMaterials, h: HouseRecord, out: HouseOutput) {
  const r = mulberry(h.seed || 1);
  if (h.gable === 'nowoczesny') {
    buildModern(B, M, r, h, out);
    return;
  }
  const { w: W, floors = 4, gable = 'gzyms', ground = 'zwykly', rear = false, depth: D = 11 } = h;
  const wall =
    h.wall === 'plaster'
      ? M.plaster[(h.tint ?? 'biel') as Plaster]
      : M.brick[(h.tint ?? 'czerwona') as Brick];
  const G0 = ground === 'schodki' && !rear ? 1.25 : 0;
  const GH = ground === 'magazyn' || ground === 'sklep' ? 3.6 : 3.3;
  const FH = 3.05 - 0.2 * r();
  const top = G0 + GH + (floors - 1) * FH;

  buildBody(B, M, wall, W, top, D, 0, Boolean(h.side));
  const plinth = G0 ? 0.35 : 0.3;
  B.box(M.stone, W + 0.04, plinth, 0.06, 0, 0, 0.02, 0, ON_WALL);

  const cols = W < 5 ? 2 : W < 7.2 ? 3 : 4;
  const pitch = W / cols;
  const columns = Array.from({ length: cols }, (_, c) => -W / 2 + pitch * (c + 0.5));
  const ww = Math.min(1.25, 0.58 * pitch);

  const paint = M.paint[h.paint ?? 'zielen'];
  const house: HouseFrame = { B, M, r, h, W, wall, paint, G0, GH, top, columns, ww, doors: out.doors };
  buildWindows(house, floors, FH);
  const buildGround = rear ? groundRear : (GROUNDS[ground] ?? groundPlain);
  buildGround(house);

  if (h.side) buildSide(house, h.side, FH, D);
  if (rear) B.box(M.trim, W + 0.1, 0.25, 0.25, 0, top, 0.05);
  else gableTop(house, gable);

  if (gable !== 'gzyms' && !rear) buildRoof(house, D);
  // The back of a yard's house is thinner than that: it is all wall.
  else if (D > 0.5) B.box(M.roof, W - 0.1, 0.25, D - 0.5, 0, top - 0.1, -D / 2);
  out.top = top;
}

/** Above the ground floor; `FH` is the height of each floor there. */
function buildWindows({ B, M, r, h, G0, GH, columns, ww }: HouseFrame, floors: number, FH: number) {
  const style = h.win ?? (r() < 0.5 ? 'szprosy' : 'naswietle');
  for (let f = 1; f < floors; f++) {
    const y = G0 + GH + (f - 1) * FH + 0.55;
    const height = Math.min(2.15, FH - 0.95) - (f === floors - 1 ? 0.25 : 0);
    columns.forEach((x, c) => {
      const width = columns.length === 3 && c === 1 ? 1.12 * ww : ww;
      const panes =
        style === 'szprosy'
          ? { cols: 3, rows: 4, noBlind: r() < 0.3 }
          : { cols: 2, rows: 1, transom: 0.55, tcols: 2 };
      windowAt(B, M, r, x, y, width, height, { ...panes, lintel: f === 1 && r() < 0.5 });
    });
  }
}

/** A pitched one behind the gable. */
function buildRoof({ B, M, W, top }: HouseFrame, D: number) {
  const ridge = Math.min(5, 0.62 * W);
  const slope = () =>
    new Shape()
      .moveTo(-W / 2, 0)
      .lineTo(W / 2, 0)
      .lineTo(0, ridge)
      .closePath();
  const roof = shared(`roof ${W} ${D}`, () => shapeM(slope(), D - 1.4));
  B.add(M.roof, roof, 0, top, -D + 0.5);
}
