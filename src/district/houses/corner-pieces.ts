// Collects the pieces of the corner tenement by material. The building's frame: the corner at the origin, the street's
// front in the plane z = 0 facing +z, the canal's in the plane x = 0 facing -x, y up from the pavement.
import { type BufferGeometry, Matrix4 } from 'three';
import { Corners, type Skin } from '../facade/corners';

export const CORNER = { W: 11.5, D: 12.5 };
export const GF = 4.4;
export const FH = 3.4;
export const NF = 4;
export const TOP = GF + NF * FH;
/** The openings lie in a skin of this thickness. */
export const SK = 0.3;
/** Width of the turret on both fronts, and the middle of its windows. */
export const TW = 3.2;
export const TURRET = 1.6;

export const KEYS = [
  'wall',
  'trim',
  'plinth',
  'joint',
  'frame',
  'shopF',
  'glass',
  'lit',
  'shopG',
  'iron',
  'roof',
  'zinc',
  'brick',
  'wood',
  'awn',
] as const;
export type Key = (typeof KEYS)[number];

type Range = readonly [from: number, to: number];

/** One of the two fronts: u from the corner along it, y up, n out of its wall's face. */
export interface Front {
  street: boolean;
  length: number;
  /** Middles of the window columns beyond the turret. */
  axes: readonly number[];
  box(key: Key, u: Range, y: Range, n: Range): void;
}

const UPRIGHT = new Matrix4();
const ALL_SIDES = 63;
const BARE: Skin = 0;
/** Metres to a tile of the pictures. */
const TILE = 3;

export class Pieces {
  private readonly of = new Map<Key, Corners>();

  readonly street = this.front(true, CORNER.W, [4.65, 7.4, 10.15]);
  readonly canal = this.front(false, CORNER.D, [4.75, 7.85, 10.95]);

  /** A box of this size around a point; `tilt` turns it about z. */
  box(key: Key, w: number, h: number, d: number, x: number, y: number, z: number, tilt = 0) {
    const corners = this.corners(key);
    if (!tilt) corners.box(UPRIGHT, w, h, d, x, y, z, ALL_SIDES, BARE);
    else
      corners.box(new Matrix4().makeRotationZ(tilt).setPosition(x, y, z), w, h, d, 0, 0, 0, ALL_SIDES, BARE);
  }

  add(key: Key, geometry: BufferGeometry, at = new Matrix4()) {
    this.corners(key).add(geometry, at, BARE);
  }

  /** What is made of this material as one geometry, or nothing. */
  build(key: Key): BufferGeometry | undefined {
    const corners = this.of.get(key);
    if (!corners) return undefined;
    const geometry = Corners.build([corners], 1);
    geometry.deleteAttribute('skin');
    project(geometry);
    return geometry;
  }

  private corners(key: Key) {
    let corners = this.of.get(key);
    if (!corners) {
      corners = new Corners();
      this.of.set(key, corners);
    }
    return corners;
  }

  private front(street: boolean, length: number, axes: number[]): Front {
    const box: Front['box'] = (key, [u0, u1], [y0, y1], [n0, n1]) => {
      // What projects at the corner meets its like from the other front.
      const from = u0 === 0 && n1 > 0 ? -n1 : u0;
      const [long, deep] = [u1 - from, n1 - n0];
      const [u, y, n] = [(from + u1) / 2, (y0 + y1) / 2, (n0 + n1) / 2];
      if (street) this.box(key, long, y1 - y0, deep, u, y, n);
      else this.box(key, deep, y1 - y0, long, -n, y, -u);
    };
    return { street, length, axes, box };
  }
}

/** Pictures run on over all pieces: each corner takes its coordinates from where it stands. */
function project({ attributes }: BufferGeometry) {
  const { position, normal, uv } = attributes;
  for (let i = 0; i < position.count; i++) {
    const [x, y, z] = [position.getX(i), position.getY(i), position.getZ(i)];
    if (Math.abs(normal.getY(i)) > 0.7) uv.setXY(i, x / TILE, z / TILE);
    else if (Math.abs(normal.getX(i)) > 0.7) uv.setXY(i, z / TILE, y / TILE);
    else uv.setXY(i, x / TILE, y / TILE);
  }
}
