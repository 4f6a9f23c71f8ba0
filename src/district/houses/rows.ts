// Rows of houses along a street, a yard or the canal. A row collects its houses, then becomes one mesh; its doors,
// colliders and shop signs are given in the frame of the group it stands in.
import { Group, Matrix4 } from 'three';
import type { Collider } from '../../player/types';
import { Batch } from '../facade/batch';
import { amsMaterials, type FacadeMaps } from '../facade/materials';
import type { Block } from '../sky/daylight';
import type { LitMaterial, RowDoor } from '../types';
import { amsPreset } from './designs';
import { buildHouse, type HouseOutput, type HouseRecord } from './house';

export interface RowContext {
  /** Only those of the first row count: all rows share their materials. */
  maps?: FacadeMaps;
  parent?: Group;
  /** Receives the materials that glow in the evening. */
  lit?: LitMaterial[];
  /** Whose mesh a house at this place belongs to; without it the row makes one of its own. */
  batchAt?: (x: number, z: number) => Batch;
}

export interface HouseDoor extends RowDoor {
  ry: number;
  shop: boolean;
  stoop: boolean;
}

/** A board on a shop's front: its centre, width and turn. */
export interface RowSign {
  x: number;
  y: number;
  z: number;
  w: number;
  ry: number;
  text: string;
}

export type RowApi = ReturnType<typeof createRow>;

const INSIDE = -0.6;
/** How far a house keeps walkers off its front. */
const MARGIN = 0.12;
/** The stairs up to a raised door: from the middle of the flight to its foot and to the landing's end; and their width. */
const STAIRS = { foot: 1.05, landing: 2.75, wide: 1.3 };
const BOARD = 0.16;
/** Metres above its front wall up to which a house keeps off the light; gables are narrower at their top. */
const CORNICE = 0.8;
const GABLE = 2.2;
const GABLES = new Set<HouseRecord['gable']>(['schodkowy', 'dzwonowy', 'szyjowy']);

export function createRow({ maps, parent, lit = [], batchAt }: RowContext = {}) {
  const M = amsMaterials(maps);
  for (const m of [M.glassLit, M.blindLit]) if (!lit.includes(m)) lit.push(m);
  const own = new Batch(M);
  const group = new Group();
  parent?.add(group);
  const doors: HouseDoor[] = [];
  const colliders: Collider[] = [];
  const roofs: Block[] = [];
  const signs: RowSign[] = [];
  const place = new Matrix4();

  /** Builds a house with the middle of its facade at (x, z); turned by 0 it faces +z. */
  function add(h: HouseRecord, x: number, z: number, ry = 0, y = 0) {
    const out: HouseOutput = { doors: [], top: 0 };
    const B = batchAt?.(x, z) ?? own;
    B.push(place.makeRotationY(ry).setPosition(x, y, z));
    buildHouse(B, M, h, out);
    B.pop();

    const cos = Math.cos(ry);
    const sin = Math.sin(ry);
    const spot = (along: number, before: number) => ({
      x: x + along * cos + before * sin,
      z: z - along * sin + before * cos,
    });
    for (const { x: a, z: b, shop = false, stoop = false } of out.doors) {
      const inside = spot(a, INSIDE);
      doors.push({ ...spot(a, b), in: [inside.x, inside.z], ry, shop, stoop });
    }

    const back = -(h.depth ?? 11);
    /** From behind the house to so many metres before its front. */
    const floor = (before: number, left = -h.w / 2, right = h.w / 2) => {
      const corners = [before, back].flatMap((b) => [spot(left, b), spot(right, b)]);
      const xs = corners.map((p) => p.x);
      const zs = corners.map((p) => p.z);
      return { x0: Math.min(...xs), x1: Math.max(...xs), z0: Math.min(...zs), z1: Math.max(...zs) };
    };
    colliders.push(floor(MARGIN));
    for (const { x: a, stoop } of out.doors) {
      const way = h.doorLeft ? -1 : 1;
      if (stoop) colliders.push(floor(STAIRS.wide, a - way * STAIRS.foot, a + way * STAIRS.landing));
    }
    const crown = !h.rear && GABLES.has(h.gable) ? GABLE : CORNICE;
    roofs.push({ ...floor(0), top: y + out.top + crown });

    if (h._sign && h.sign)
      signs.push({ ...spot(0, BOARD), y: y + h._sign.y, w: h._sign.w, ry, text: h.sign });
    return { width: h.w, top: out.top };
  }

  /** Once, after the last house. */
  function finish() {
    own.build(group);
    return { group, doors, colliders, roofs, signs };
  }

  return { add, finish, group, doors, colliders, M };
}

export interface RowSegment {
  /** Houses stand side by side from here to there, on the axis that the row runs along. */
  from: number;
  to: number;
  /** Where their fronts lie on the other axis. */
  line: number;
  axis?: 'x' | 'z';
  ry?: number;
  /** Design of the first house; the next ones follow. */
  k0?: number;
  /** Once so many metres are left, one modern block takes them all. */
  modernEnd?: number;
  depth?: number;
  rear?: boolean;
  scaleW?: number;
  /** Turns the first house's ground floor round: its door and stairs are on the left. */
  doorLeft?: boolean;
  /** The end that stands at the corner of two streets: the side of its house is a facade too. */
  corner?: 'from' | 'to';
}

/** No house is narrower. */
const NARROWEST = 3.5;
const WIDEST_MODERN = 16;

/** Fills a straight frontage; the last house is as wide as what is left. */
export function fillRow(row: Pick<RowApi, 'add'>, segment: RowSegment) {
  const {
    from,
    to,
    line,
    axis = 'x',
    ry = 0,
    k0 = 0,
    modernEnd = 0,
    depth = 11,
    rear = false,
    scaleW = 1,
    doorLeft,
    corner,
  } = segment;
  const way = Math.sign(to - from);
  // The side of a house that looks to the segment's end
  const ahead = way * Math.sign(axis === 'x' ? Math.cos(ry) : -Math.sin(ry)) > 0 ? 1 : -1;
  const placed: { h: HouseRecord; c: number }[] = [];
  let left = Math.abs(to - from);
  for (let k = k0; left > NARROWEST; k++) {
    let h: HouseRecord = { ...amsPreset(k), depth };
    if (rear) h = { ...h, rear, ground: 'zwykly' };
    if (modernEnd > 0 && left < modernEnd + 0.1) {
      h = { w: Math.min(left, WIDEST_MODERN), floors: 5 + (k % 2), gable: 'nowoczesny', depth, seed: k };
      if (k % 2 === 0) Object.assign(h, { wall: 'plaster', tint: 'grafit' });
    }
    const width = h.w * scaleW;
    const last = left - width <= NARROWEST;
    h.w = left - width < NARROWEST ? left : width;
    if (doorLeft && k === k0) h.doorLeft = true;
    if (corner === 'from' && k === k0) h.side = -ahead as 1 | -1;
    if (corner === 'to' && last) h.side = ahead;
    const c = to - way * (left - h.w / 2);
    if (axis === 'x') row.add(h, c, line, ry);
    else row.add(h, line, c, ry);
    placed.push({ h, c });
    left -= h.w;
  }
  return placed;
}
