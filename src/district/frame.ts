// The city's own frame and the chance that builds it. Metres: x eastwards along the main street, y up, z northwards
// from the yard across the shop to the street. The shop's front stands at z 8.
import { Vector3 } from 'three';
import { OFF as PLACE } from '../core/layout';
import { mulberry, type Random } from '../core/rng';

/** Where the city's frame lies in the game's world: world = local + OFF, with no turn and no scale. */
export const OFF = new Vector3().copy(PLACE);

/** Height of pavements, promenades and the park; roads and the yard lie at 0. */
export const CURB = 0.12;

/** What the hall measures now; an expansion and a new counter rewrite it. */
export const SHOPG = {
  /** Middles of the side walls. */
  xL: -2.7,
  xR: 2.7,
  /** Door to the grow room. */
  door: 1.4,
  ladaZ: 1.0,
  /** Right end of the counter, which a longer one keeps. */
  ladaR: 2.4,
  ladaW: 1.4,
  regX: 2.0,
  level: 1,
};

/** Switches in the page's address, read once. */
export const params = new URLSearchParams(typeof location === 'object' ? location.search : '');

/** A stream of its own for whatever must look the same each time. */
export const rng: (seed: number) => Random = mulberry;

/** The stream that the layouts and the people in the street share. */
export const R: Random = rng(7);

/** Is the point within the rectangle? Its edges are not. */
export const inR = (r: readonly [x0: number, x1: number, z0: number, z1: number], x: number, z: number) =>
  x > r[0] && x < r[1] && z > r[2] && z < r[3];
