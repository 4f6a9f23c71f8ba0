import { Vector3 } from 'three';
import { beforeEach, expect, test } from 'vitest';
import { OFF } from '../frame';
import { lively } from '../life.fixture';
import { ground } from '../people/visitplaces';
import { emptySite } from '../people.fixture';
import { createSolid, type Solid } from './solid';

let solid: Solid;
const at = new Vector3();

/** A house from z 3 on, and a carton at (5, 0). */
beforeEach(() => {
  const { site, carry } = emptySite();
  site.colliders.push({ x0: -10, x1: 10, z0: 3, z1: 12 });
  const carton = { x0: 4.8 + OFF.x, x1: 5.2 + OFF.x, z0: -0.2 + OFF.z, z1: 0.2 + OFF.z };
  carry.colliders.push(carton);
  solid = createSolid(site);
});

/** Steps of 5 cm towards a place, with a push after each; where they lead. */
function walk(from: [number, number], to: [number, number], push: [number, number] = [0, 0]) {
  at.set(from[0], 0, from[1]);
  for (let i = 0; i < 100; i++) {
    const { x, z } = at;
    const far = Math.hypot(to[0] - x, to[1] - z);
    const step = Math.min(0.05, far);
    at.x += ((to[0] - x) / (far || 1)) * step;
    at.z += ((to[1] - z) / (far || 1)) * step;
    solid.walkRound(at, x, z);
    const own = at.clone();
    at.x += push[0];
    at.z += push[1];
    solid.keepOut(at, own.x, own.z);
    if (solid.solidAt(at.x, at.z, 0)) return 'inside';
  }
  return [at.x, at.z].map((v) => Math.round(v * 10) / 10);
}

test.each([
  ['past a house against which others push them', [-4, 2.7], [-1, 2.7], [0, 0.03], [-1, 2.7]],
  ['round the corner of a carton', [4.6, -0.5], [5.6, 0.3], [0, 0], [5.6, 0.3]],
] as const)('people get %s', (_, from, to, push, end) => {
  expect(walk([...from], [...to], [...push])).toEqual(end);
});

test('whoever stands is not pushed into a wall; whoever has to go through one does', () => {
  at.set(0, 0, 2.85);
  solid.keepOut(at.setZ(2.95), 0, 2.85);
  expect(at.z).toBe(2.85);
  expect(walk([0.4, 1], [0, 4])).toBe('inside');
});

test('people who push each other get past a row of cartons', () => {
  const { site, people } = lively(6);
  const row = { x0: -14, x1: -10, z0: 10.41, z1: 10.79 };
  site.colliders.push(row);
  site.peds.forEach((p, i) => {
    Object.assign(p, {
      phase: 'exit',
      anim: undefined,
      path: [ground(-12, 9.5), ground(-12 + 3 * (i - 2), 9.5)],
    });
    p.o.position.set(-12.6 + 0.25 * i, 0, 10.95);
  });
  const behind = new Set<object>();
  for (let t = 0; t < 30; t += 0.05) {
    people.updatePeds(0.05, t);
    for (const p of site.peds) if (p.o.position.z < row.z0) behind.add(p);
  }
  expect(behind.size).toBe(6);
});
