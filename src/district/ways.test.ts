/*
 * Builds the whole city once and checks ways through it against `site.colliders`. The first test
 * samples ways from the walk graph, the portals, the tram doors and the park's seats, and gathers
 * what they touch in one set, so that a failure lists everything at once. The second moves a body
 * along inside each tram shelter.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { wholeCity } from './city.fixture';
import { PARK, TSTOPS } from './layout';
import { parkWay } from './people/parkvisits';
import { ground } from './people/visitplaces';
import type { Site } from './site';
import { doorAt } from './tram/rides';
import type { PathPoint } from './types';
import { createWalkways } from './ways/walkways';

let site: Site;
beforeAll(async () => {
  site = await wholeCity();
});
afterAll(() => {
  vi.unstubAllGlobals();
});

/** Metres that people keep off everything at least; they squeeze past some of the houses' stairs. */
const CLEAR = 0.1;
/**
 * Below zero: a way may lead up to 10 cm into the box of something wide.
 */
const STAIRS = -0.1;

test('nobody walks through anything, wherever they go', () => {
  const { NAV, navPts, PORTALS, NAV_STOP } = createWalkways(site);
  const hits = new Set<string>();
  function walk(name: string, points: readonly Pick<PathPoint, 'x' | 'z'>[]) {
    points.slice(1).forEach((to, i) => {
      const from = points[i];
      const steps = Math.ceil(Math.hypot(to.x - from.x, to.z - from.z) / 0.1);
      for (let k = 0; k <= steps; k++) {
        // Two equal points give 0 steps and a single sample. Without `|| 1` that would be 0 / 0,
        // and NaN is never less than the limit, so a hit there would go unnoticed.
        const x = from.x + ((to.x - from.x) * k) / (steps || 1);
        const z = from.z + ((to.z - from.z) * k) / (steps || 1);
        for (const { x0, x1, z0, z1 } of site.colliders) {
          // Distance on the axis where the box is farther off, negative inside it. Beside a box
          // that ends at x 4, a point at 4.05 is 0.05 off: too near to something narrow, but
          // allowed where both sides are over 3 m.
          const off = Math.max(x0 - x, x - x1, z0 - z, z - z1);
          const wide = Math.min(x1 - x0, z1 - z0);
          if (off < (wide > 3 ? STAIRS : CLEAR))
            hits.add(`${name}: ${x0.toFixed(1)}..${x1.toFixed(1)}, ${z0.toFixed(1)}..${z1.toFixed(1)}`);
        }
      }
    });
  }

  // Two links at a time, so that the corner at the node between them is walked too. `to` may be
  // `from` again: then people turn back.
  NAV.n.forEach(({ adj }, from) => {
    for (const { to: by } of adj) {
      for (const { to } of NAV.n[by].adj) {
        // Each time on another side of the pavement
        for (let i = 0; i < 4; i++) walk('street', navPts({ node: from }, [by, to]));
      }
    }
  });
  // Behind the first point begin the doors, stairs and tunnels in which people vanish.
  for (const { n, at, path = [] } of PORTALS) if (path.length > 1) walk(n, [NAV.n[at], path[0]]);
  for (const stop of TSTOPS) walk('tram', [NAV.n[NAV_STOP[stop.k]], ...Object.values(doorAt(stop))]);
  for (const seat of site.PSEATS) walk(seat.k, [ground(PARK.gx, PARK.z0 + 0.8), ...parkWay(seat)]);
  expect([...hits]).toEqual([]);
});

test.each(TSTOPS)('the player gets everywhere into the shelter at x $x', ({ x, side }) => {
  const body = 0.26;
  for (let along = -1.3; along <= 1.3; along += 0.1) {
    const [px, pz] = [x + along, side ? 19.1 : 8.9];
    // The body is a square of 0.52 m. Each box grows by half of that, and the body's middle is
    // tested as a point.
    const hit = site.colliders.find(
      ({ x0, x1, z0, z1 }) => px > x0 - body && px < x1 + body && pz > z0 - body && pz < z1 + body,
    );
    expect(hit, `${px}`).toBeUndefined();
  }
});
