// What loose things fall on and bounce off: the ground, walls and ceilings, the plates on which things are set down,
// and furniture. Only what is near a moving thing is built; it is gone with the physics' world once all is at rest.
import type * as Rapier from '@dimforge/rapier3d-compat';
import { Box3, type Vector3 } from 'three';
import type { CarryApi } from '../carry';
import { movableOf } from '../carry/things';
import type { Collider, Movable } from '../types';
import type { Engine } from './engine';
import { type Hull, trianglesOf } from './shapes';

export interface SolidsContext {
  carry: Pick<CarryApi, 'surfaces'>;
  /** Floor rectangles of everything that never moves. */
  walls: () => readonly Collider[];
  groundY: (x: number, z: number) => number;
  /** None under the open sky. */
  ceilingY: (x: number, z: number) => number | null;
}

/** The world is built in squares of this size; the grow room lies in the one around the origin. */
const CELL = 12;
/** Things are this close to a border before the square behind it is built. */
const AHEAD = 1.5;
/** Higher than anything is thrown. */
const SKY = 30;
const DEEP = 1;

export function createSolids(ctx: SolidsContext, R: Engine, world: Rapier.World) {
  const cells = new Set<string>();
  const built = new Set<object>();

  function solid(at: Collider, bottom: number, top: number, body?: Rapier.RigidBody, slips = false) {
    const half = [(at.x1 - at.x0) / 2, (top - bottom) / 2, (at.z1 - at.z0) / 2] as const;
    const desc = R.ColliderDesc.cuboid(...half)
      .setTranslation(at.x0 + half[0], bottom + half[1], at.z0 + half[2])
      .setFriction(FRICTION);
    // Nothing that tips off a board may hang by its far end from the wall.
    if (slips) desc.setFriction(0).setFrictionCombineRule(R.CoefficientCombineRule.Min);
    world.createCollider(desc, body);
  }

  function buildCell(at: Collider) {
    for (const { x0, x1, z0, z1, y } of levels(at, ctx.groundY)) solid({ x0, x1, z0, z1 }, y - DEEP, y);
    for (const { x0, x1, z0, z1, y } of levels(at, ctx.ceilingY)) solid({ x0, x1, z0, z1 }, y, y + DEEP);
    const plates = ctx.carry.surfaces.filter(({ mesh }) => !movableOf(mesh)).map(plateOf);
    for (const plate of plates) if (isNew(plate.mesh, plate, at)) solid(plate, plate.y - PLATE, plate.y);
    const tops = plates.filter(({ floor }) => !floor);
    for (const wall of ctx.walls()) {
      if (!isNew(wall, wall, at)) continue;
      for (const part of wallParts(wall, tops)) solid(part, -DEEP - 2, part.top, undefined, part.slips);
    }
  }

  function isNew(key: object, at: Collider, cell: Collider) {
    if (!overlap(at, cell) || built.has(key)) return false;
    built.add(key);
    return true;
  }

  return {
    /** Whatever a thing at this place can reach is there. */
    cover(x: number, z: number) {
      for (let i = cellAt(x - AHEAD); i <= cellAt(x + AHEAD); i++)
        for (let k = cellAt(z - AHEAD); k <= cellAt(z + AHEAD); k++) {
          const key = `${i} ${k}`;
          if (cells.has(key)) continue;
          cells.add(key);
          const x0 = (i - 0.5) * CELL;
          const z0 = (k - 0.5) * CELL;
          buildCell({ x0, x1: x0 + CELL, z0, z1: z0 + CELL });
        }
    },
    /** A piece of furniture with the plates that belong to it. It doesn't move. */
    furniture(m: Movable, hull: Hull): Rapier.RigidBody {
      const body = world.createRigidBody(R.RigidBodyDesc.fixed());
      const shape = trianglesOf(m.obj);
      if (shape) {
        const { vertices, indices } = shape;
        const desc = R.ColliderDesc.trimesh(vertices, indices, R.TriMeshFlags.FIX_INTERNAL_EDGES);
        world.createCollider(desc.setFriction(FRICTION), body);
      } else {
        const { min, max } = bounds.copy(hull.box).applyMatrix4(m.obj.matrixWorld);
        solid({ x0: min.x, x1: max.x, z0: min.z, z1: max.z }, min.y, max.y, body);
      }
      for (const surface of ctx.carry.surfaces) {
        if (movableOf(surface.mesh) !== m) continue;
        const plate = plateOf(surface);
        solid(plate, plate.y - PLATE, plate.y, body);
      }
      return body;
    },
  };
}

const FRICTION = 0.7;
const PLATE = 0.02;
const bounds = new Box3();
const cellAt = (v: number) => Math.floor(v / CELL + 0.5);

const overlap = (a: Collider, b: Collider) => a.x1 > b.x0 && a.x0 < b.x1 && a.z1 > b.z0 && a.z0 < b.z1;

interface Plate extends Collider {
  /** Height of its top. */
  y: number;
}

function plateOf({ mesh, opt }: CarryApi['surfaces'][number]) {
  const { min, max } = bounds.setFromObject(mesh);
  const y = opt.y === undefined ? max.y : mesh.localToWorld(bounds.min.clone().set(0, opt.y, 0)).y;
  return { mesh, floor: opt.floor, x0: min.x, x1: max.x, z0: min.z, z1: max.z, y };
}

/** True when something that stands on the floor reaches up to a thing of half width `r` at the height `y`. */
export function standsAt(
  { carry, hitWall }: { carry: CarryApi; hitWall: (x: number, z: number, r: number) => boolean },
  { x, y, z }: Vector3,
  r: number,
) {
  const over = (at: Collider) => x > at.x0 - r && x < at.x1 + r && z > at.z0 - r && z < at.z1 + r;
  for (const { col, obj } of carry.movables.values())
    if (col && over(col) && carry.footprint(obj).y1 > y) return true;
  if (!hitWall(x, z, r)) return false;
  // A counter reaches no higher than its plate.
  const below = carry.surfaces.map(plateOf).filter((plate) => !plate.floor && over(plate));
  return !below.length || below.some((plate) => plate.y > y);
}

// Walls

interface WallPart extends Collider {
  top: number;
  /** Nothing is meant to stand on it: a car's roof is not as flat as its rectangle. */
  slips: boolean;
}

/** What is left and right of the plates is a part of its own from this width on; less is a table's rim. */
const RIM = 0.25;

/**
 * A wall is as high as the sky unless it says otherwise, but for the part of it on which things can be set down: a
 * counter ends at its plate, and shelves are open from the lowest one on, so that things fall onto all of them and are
 * not pushed out.
 */
export function wallParts(wall: Collider, plates: readonly Plate[]): WallPart[] {
  const held = plates.filter(({ x0, x1, z0, z1 }) => {
    const x = (x0 + x1) / 2;
    const z = (z0 + z1) / 2;
    return x > wall.x0 && x < wall.x1 && z > wall.z0 && z < wall.z1;
  });
  const { y1: top = SKY } = wall;
  if (!held.length) return [{ ...wall, top, slips: true }];
  const x0 = Math.min(...held.map((p) => p.x0));
  const x1 = Math.max(...held.map((p) => p.x1));
  const z0 = Math.min(...held.map((p) => p.z0));
  const z1 = Math.max(...held.map((p) => p.z1));
  const low = {
    x0: x0 - wall.x0 < RIM ? wall.x0 : x0,
    x1: wall.x1 - x1 < RIM ? wall.x1 : x1,
    z0: z0 - wall.z0 < RIM ? wall.z0 : z0,
    z1: wall.z1 - z1 < RIM ? wall.z1 : z1,
  };
  const beside = [
    { ...wall, x1: low.x0 },
    { ...wall, x0: low.x1 },
    { ...low, z0: wall.z0, z1: low.z0 },
    { ...low, z0: low.z1, z1: wall.z1 },
  ].filter((part) => part.x1 > part.x0 && part.z1 > part.z0);
  return [
    { ...low, top: Math.min(...held.map(({ y }) => y)), slips: false },
    ...beside.map((part) => ({ ...part, top, slips: true })),
  ];
}

// Ground and ceilings

type Height = (x: number, z: number) => number | null;

/** The height is looked up at points this far apart; where it differs between two of them, the step is searched. */
const GRID = 0.5;
/** Nothing is cut narrower: a slope becomes steps of this depth. */
const STEP = 0.1;
/** A step is found to the centimetre, and nobody looks closer to it. */
const NEAR = 0.01;

/** A height field as level rectangles, cut along its steps; there is none where the height is null. */
export function levels(at: Collider, heightAt: Height): Plate[] {
  const cut = findStep(at, heightAt);
  if (!cut) {
    const y = heightAt((at.x0 + at.x1) / 2, (at.z0 + at.z1) / 2);
    return y === null ? [] : [{ ...at, y }];
  }
  const [one, other] =
    'x' in cut
      ? [
          { ...at, x1: cut.x },
          { ...at, x0: cut.x },
        ]
      : [
          { ...at, z1: cut.z },
          { ...at, z0: cut.z },
        ];
  return [...levels(one, heightAt), ...levels(other, heightAt)];
}

function findStep({ x0, x1, z0, z1 }: Collider, heightAt: Height): { x: number } | { z: number } | null {
  const xs = samples(x0, x1);
  const zs = samples(z0, z1);
  for (const z of zs)
    for (let i = 1; i < xs.length; i++)
      if (heightAt(xs[i - 1], z) !== heightAt(xs[i], z)) {
        const x = border(xs[i - 1], xs[i], (v) => heightAt(v, z));
        if (x1 - x0 > 2 * STEP) return { x: Math.min(x1 - STEP, Math.max(x0 + STEP, x)) };
      }
  for (const x of xs)
    for (let i = 1; i < zs.length; i++)
      if (heightAt(x, zs[i - 1]) !== heightAt(x, zs[i])) {
        const z = border(zs[i - 1], zs[i], (v) => heightAt(x, v));
        if (z1 - z0 > 2 * STEP) return { z: Math.min(z1 - STEP, Math.max(z0 + STEP, z)) };
      }
  return null;
}

function samples(from: number, to: number): number[] {
  const n = Math.max(1, Math.ceil((to - from) / GRID));
  return Array.from({ length: n + 1 }, (_, i) => from + NEAR + ((to - from - 2 * NEAR) * i) / n);
}

/** Where the height is no longer what it is at `a`. */
function border(a: number, b: number, heightAt: (v: number) => number | null): number {
  const first = heightAt(a);
  let [near, far] = [a, b];
  while (far - near > NEAR) {
    const middle = (near + far) / 2;
    if (heightAt(middle) === first) near = middle;
    else far = middle;
  }
  return (near + far) / 2;
}
