/*
 * Builds a lidded jar from two lathed walls, with its base at y 0.
 */
import { CylinderGeometry, Group } from 'three';
import { glassM } from '../../src/room/models/glass';
import { add, M } from '../../src/room/models/kit';
import { lathe } from '../../src/room/models/shapes';

const RADIUS = 0.05;
const HEIGHT = 0.15;
const WALL = 0.004;

/** The curing jar, empty. */
export function emptyJar() {
  const jar = new Group();
  // Its floor lies at 0.008, twice the side wall's thickness.
  const inner = lathe(
    [
      [RADIUS - WALL, HEIGHT],
      [RADIUS - WALL, 2 * WALL],
      [0, 2 * WALL],
    ],
    48,
    0.008,
  );
  const outer = lathe(
    [
      [0, 0],
      [RADIUS, 0],
      [RADIUS, HEIGHT],
    ],
    48,
    0.008,
  );
  // The lower order draws the inner wall before the outer one.
  add(jar, inner, glassM('#e4eef2', 0.1)).renderOrder = 1;
  add(jar, outer, glassM('#e4eef2', 0.16)).renderOrder = 2;
  // A cylinder is centred on its origin, so half its height, 0.011, rests it on the rim.
  add(jar, new CylinderGeometry(0.053, 0.053, 0.022, 48), M('#b08a3a', 0.3, 0.6), 0, HEIGHT + 0.011);
  return jar;
}
