// Nobody is pushed into what stands in the streets, and whoever cuts a corner slides along it.
import type { Vector3 } from 'three';
import type { Collider } from '../../player/types';
import { OFF } from '../frame';
import type { Site } from '../site';

/** So close people's middles get to what stands there; ways lead past it with more room than that. */
const BODY = 0.12;
/** Who gets on by less than this share of a step would stand there for ever. */
const STUCK = 0.05;

/** Of hundreds of things only those are asked that stand in the same square, or so near it. */
const SQUARE = 4;
const NEAR = 0.3;
const NOTHING: readonly Collider[] = [];

const squareOf = (x: number, z: number): number => Math.floor(x / SQUARE) * 10_000 + Math.floor(z / SQUARE);

export type Solid = ReturnType<typeof createSolid>;

export function createSolid(site: Pick<Site, 'colliders' | 'colVer' | 'ctx'>) {
  /** What stands in or near each square of the streets. */
  const squares = new Map<number, Collider[]>();
  const known = { version: -1, many: 0 };

  function sort() {
    const { colliders, colVer } = site;
    if (known.version === colVer && known.many === colliders.length) return;
    known.version = colVer;
    known.many = colliders.length;
    squares.clear();
    for (const c of colliders) {
      for (let x = c.x0 - NEAR; x < c.x1 + NEAR + SQUARE; x += SQUARE) {
        for (let z = c.z0 - NEAR; z < c.z1 + NEAR + SQUARE; z += SQUARE) {
          const there = squares.get(squareOf(x, z));
          if (there) there.push(c);
          else squares.set(squareOf(x, z), [c]);
        }
      }
    }
  }

  /** Is anything closer to this place than `room`, at most `NEAR`? */
  function solidAt(x: number, z: number, room = BODY): boolean {
    sort();
    for (const c of squares.get(squareOf(x, z)) ?? NOTHING) if (within(c, x, z, room)) return true;
    for (const c of site.ctx.carry.colliders) if (within(c, x + OFF.x, z + OFF.z, room)) return true;
    return false;
  }

  /** After somebody was pushed from (x, z): what of that leads into something is taken back. */
  function keepOut(position: Vector3, x: number, z: number) {
    const { x: toX, z: toZ } = position;
    if ((toX === x && toZ === z) || !solidAt(toX, toZ)) return;
    const room = roomAt(x, z);
    if (room < 0 || !solidAt(toX, toZ, room)) return;
    const dx = solidAt(toX, z, room) ? 0 : toX - x;
    const dz = solidAt(x, toZ, room) ? 0 : toZ - z;
    const alongX = Math.abs(dx) > Math.abs(dz);
    position.x = alongX ? x + dx : x;
    position.z = alongX ? z : z + dz;
  }

  /**
   * After a step of their own: they slide along what is in the way, and better go through it than nowhere. True when
   * something was.
   */
  function walkRound(position: Vector3, x: number, z: number): boolean {
    const { x: toX, z: toZ } = position;
    keepOut(position, x, z);
    if (position.x === toX && position.z === toZ) return false;
    const left = Math.hypot(position.x - x, position.z - z);
    if (left < STUCK * Math.hypot(toX - x, toZ - z)) {
      position.x = toX;
      position.z = toZ;
    }
    return true;
  }

  /** How close somebody who is there already may get to things; below 0 for who is in one. */
  function roomAt(x: number, z: number): number {
    if (!solidAt(x, z)) return BODY;
    return solidAt(x, z, 0) ? -1 : 0;
  }

  return { solidAt, keepOut, walkRound };
}

const within = ({ x0, x1, z0, z1 }: Collider, x: number, z: number, room: number): boolean =>
  x > x0 - room && x < x1 + room && z > z0 - room && z < z1 + room;
