// Furniture: what there is (`FURNITURE`), what it is worth, and a model of each piece. Modules with furniture of their
// own add a row and a builder when they load. Models are in metres, their origin is the middle of the footprint on
// the floor, the front faces +z.
import { Box3, BoxGeometry, Group, Mesh, Vector3 } from 'three';
import { fridge, rollmachine } from './furniture/appliances';
import { bin, papbin } from './furniture/bins';
import { bookcase } from './furniture/bookcase';
import { case4, case8, case12, gablota } from './furniture/cases';
import type { BuiltIn } from './furniture/catalogue';
import { coatrack } from './furniture/coatrack';
import { mushdry } from './furniture/dryer';
import { ficus } from './furniture/ficus';
import { jukebox } from './furniture/jukebox';
import { floorlamp, neonleaf } from './furniture/lights';
import { monstera } from './furniture/monstera';
import { cbsdisp } from './furniture/papers';
import { armchair, bench, chair, sofa, stool } from './furniture/seats';
import { board } from './furniture/shapes';
import { accrack, rack } from './furniture/shelves';
import { hightable, rolltable, table } from './furniture/tables';
import { assemble, wood } from './furniture/workshop';
import { place } from './models/kit';
import { unseen } from './targets';

export type { CaseSurface } from './furniture/cases';
export { FURNITURE, type FurnitureRow, furnPrice } from './furniture/catalogue';
export { hingedDoor } from './furniture/door';
export type { Seat } from './furniture/seats';

/**
 * Adds the parts of a piece to its empty model, and to the user data what it is good for: `surfY` has the heights of its
 * flat tops (`surfW` by `surfD` metres), `surfs` the shelves of a case, `seats` where people sit, `door` its hinge.
 */
export type ModelBuilder = (model: Group) => void;

const BUILT_IN: Record<BuiltIn, ModelBuilder> = {
  chair,
  stool,
  table,
  armchair,
  ficus,
  floorlamp,
  rack,
  case4,
  case8,
  case12,
  gablota,
  rolltable,
  rollmachine,
  cbsdisp,
  mushdry,
  fridge,
  accrack,
  sofa,
  hightable,
  bench,
  monstera,
  jukebox,
  neonleaf,
  bookcase,
  coatrack,
  bin,
  papbin,
};

/** Models of the types that other modules add to the catalogue. */
export const MODELS: Record<string, ModelBuilder> = {};

const own = <T>(table: Record<string, T>, key: string) =>
  Object.hasOwn(table, key) ? table[key] : undefined;

export function makeFurniture(type: string): Group {
  const model = new Group();
  model.userData.surfY = [];
  const builtIn = own(BUILT_IN, type);
  const build = builtIn ?? own(MODELS, type) ?? crate;
  build(model);
  if (builtIn) assemble(model);
  model.add(pickBox(model));
  return model;
}

/** Stands for a piece whose type is gone. */
function crate(model: Group) {
  place(model, board(0.4, 0.4, 0.4), wood(), 0, 0.2, 0);
}

/** Lets the aim catch a piece anywhere inside its outline. */
function pickBox(model: Group) {
  const bounds = new Box3().setFromObject(model, true);
  const size = bounds.getSize(new Vector3());
  const box = new Mesh(new BoxGeometry(size.x, size.y, size.z), unseen());
  bounds.getCenter(box.position);
  box.name = 'pick';
  return box;
}
