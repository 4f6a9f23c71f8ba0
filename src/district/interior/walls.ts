// The hall's side walls. Each is one group, for an expansion moves it, with all that hangs on it.
import { BoxGeometry, BufferAttribute, type Group, MeshStandardMaterial } from 'three';
import type { Collider } from '../../player/types';
import type { Finish } from '../../room/solid';
import { Works } from '../building/works';
import { SHOPG } from '../frame';
import { type Kit, mk } from '../kit';
import type { Site } from '../site';
import { hang } from './pictures';

export type WallSide = 'L' | 'R';

export interface SideWall {
  g: Group;
  /** One record that stays in the site's list. */
  col: Collider;
  /** Middle of the wall. */
  x: number;
  /** Where the hall lies. */
  sgn: 1 | -1;
}

const Z = 3;
const LENGTH = 9.8;
/** The house ends this far to both sides. */
const HOUSE = 6;
/** From a wall's middle to the plaster's face. */
export const PLASTER = 0.08;
const HEIGHT = 3.19;

/** The share of the light that reaches a wall this far from where it meets another, the floor or the ceiling. */
export const corner = (away: number) => 1 - 0.34 * Math.exp(-Math.max(0, away) / 0.22);
const SKIRTING: Finish = { color: '#2b2824', roughness: 0.7 };
const MOULDING: Finish = { color: '#e6dfd0', roughness: 0.8 };
const WAINSCOT: Finish = { color: '#2c4a3a', roughness: 0.6 };
const BATTEN: Finish = { color: '#25402f', roughness: 0.6 };
const RAIL: Finish = { color: '#8f6440', roughness: 0.55 };

export function createSideWalls(site: Site, { T, NRM }: Kit, inner: Group) {
  const plaster = new MeshStandardMaterial({
    map: T.plaster,
    color: '#e9dfcc',
    roughness: 0.92,
    vertexColors: true,
  });
  if (NRM.plaster) {
    plaster.normalMap = NRM.plaster;
    plaster.normalScale.set(0.6, 0.6);
  }
  const make = (x: number, sgn: SideWall['sgn']): SideWall => {
    const g = sideWall(plaster, sgn);
    const col = { x0: 0, x1: 0, z0: -1.95, z1: 7.95 };
    inner.add(g);
    site.colliders.push(col);
    return { g, col, x, sgn };
  };
  const SW = { L: make(SHOPG.xL, 1), R: make(SHOPG.xR, -1) };

  /** The caller reports that colliders have moved. */
  function setWallX(side: WallSide, x: number) {
    const wall = SW[side];
    wall.x = wall.g.position.x = x;
    // What lies behind it is not the shop's yet: whoever is pushed aside must not end up in there.
    wall.col.x0 = (side === 'L' ? Math.min(x, -HOUSE) : x) - 0.1;
    wall.col.x1 = (side === 'R' ? Math.max(x, HOUSE) : x) + 0.1;
  }
  setWallX('L', SHOPG.xL);
  setWallX('R', SHOPG.xR);
  return { SW, setWallX };
}

/** Print, middle above the floor, z and height. */
const PICTURES: Record<WallSide, [number, number, number, number][]> = {
  L: [
    [0, 1.86, 5.3, 0.66],
    [3, 1.92, 4.62, 0.42],
    [4, 1.92, 5.98, 0.42],
    [2, 1.86, 2.1, 0.6],
  ],
  R: [
    [1, 1.86, 3.1, 0.66],
    [5, 1.9, 5.2, 0.5],
    [3, 1.9, 5.85, 0.5],
  ],
};

function sideWall(plaster: MeshStandardMaterial, sgn: 1 | -1) {
  const works = new Works();
  works.group.add(mk(plastered(), plaster, 0, HEIGHT / 2, Z));
  /** Lies on the hall's side, `deep` before the plaster. */
  const along = (h: number, deep: number, y: number, finish: Finish, bevel?: number) =>
    works.box(deep, h, LENGTH, sgn * (0.08 + deep / 2), y, Z, finish, bevel);
  along(0.1, 0.024, 0, SKIRTING);
  along(1.0, 0.01, 0.1, WAINSCOT, 0);
  for (let i = 0; i < 17; i++)
    works.box(0.022, 0.86, 0.05, sgn * 0.091, 0.17, -1.35 + 0.55 * i, BATTEN, 0.006);
  along(0.07, 0.02, 0.1, BATTEN, 0.008);
  along(0.07, 0.02, 1.03, BATTEN, 0.008);
  works.box(0.04, 0.05, LENGTH, sgn * 0.1, 1.095, Z, RAIL, 0.012);
  along(0.04, 0.05, 3.12, MOULDING, 0.012);
  along(0.03, 0.025, 3.085, MOULDING, 0.01);
  works.dim((_x, y) => (y < 1.08 ? corner(y) : 1));
  for (const picture of PICTURES[sgn > 0 ? 'L' : 'R']) hang(works, sgn, ...picture);
  return works.done();
}

/** The wall itself, darker towards its corners. */
function plastered() {
  const wall = new BoxGeometry(2 * PLASTER, HEIGHT, LENGTH, 1, 10, 16);
  const { position, uv } = wall.attributes;
  const light = new BufferAttribute(new Float32Array(3 * position.count), 3);
  // Most rows are needed near the ends.
  const crowd = (at: number, length: number) => 0.5 * length * Math.sin((Math.PI * at) / length);
  for (let i = 0; i < position.count; i++) {
    const y = crowd(position.getY(i), HEIGHT);
    const z = crowd(position.getZ(i), LENGTH);
    position.setXYZ(i, position.getX(i), y, z);
    uv.setXY(i, 3.92 * (z / LENGTH + 0.5), 1.3 * (y / HEIGHT + 0.5));
    const lit = corner(HEIGHT / 2 - y) * corner(LENGTH / 2 - Math.abs(z));
    light.setXYZ(i, lit, lit, lit);
  }
  return wall.setAttribute('color', light);
}
