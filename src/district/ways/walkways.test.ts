import { describe, expect, test } from 'vitest';
import { groundL } from '../ground';
import { emptySite, somebody } from '../people.fixture';
import type { RowDoor } from '../types';
import { createWalkways } from './walkways';

const door = (x: number, z: number, stoop = false): RowDoor => ({ x, z, in: [x, z - 1], stoop });

function city(doors: RowDoor[] = []) {
  const { site } = emptySite();
  site.HOUSE_DOORS.push(...doors);
  return createWalkways(site);
}

test('the pavements are laid out as planned, and all of them hang together', () => {
  const { NAV, NAV_SHOP, NAV_PARK, NAV_STOP, navRoute } = city();
  // The metro's stairs alone add a node to the 42 of the plan, and cut one of its 49 links in two.
  expect([NAV.n.length, NAV.e.length, NAV.e.filter(([, , zebra]) => zebra).length]).toEqual([43, 50, 8]);
  const placeOf = (node: number) => [NAV.n[node].x, NAV.n[node].z];
  expect([NAV_SHOP, NAV_PARK, ...NAV_STOP].map(placeOf)).toEqual([
    [0, 9.5],
    [-32, 18.5],
    [-21, 18.5],
    [12, 9.5],
  ]);
  NAV.n.forEach((_, node) => {
    expect(navRoute(NAV_SHOP, node), placeOf(node).join()).not.toBeNull();
  });
});

test('people vanish out of sight, and doors serve where they stand on the street', () => {
  // The third is on steps, the fifth too far from any pavement.
  const { PORTALS, NAV } = city([
    door(-5, 8),
    door(3, 8),
    door(5, 8, true),
    door(8, 8),
    door(9, 8),
    door(0, 0),
  ]);
  expect(PORTALS.map(({ n }) => n)).toEqual([
    ...['tunelZachA', 'tunelZachB', 'tunelNE', 'tunelNE2', 'metro', 'przejscie', 'kanalPd', 'kanalPd2'],
    ...['tram0', 'tram1', 'dom', 'dom'],
  ]);
  expect(PORTALS.slice(-2).map((portal) => portal.path?.map(({ x, z }) => [x, z]))).toEqual([
    [
      [-5, 8],
      [-5, 7],
    ],
    [
      [8, 8],
      [8, 7],
    ],
  ]);
  for (const { n, at, path } of PORTALS.slice(0, 4)) {
    expect(path, n).toHaveLength(14);
    // From the pavement straight into the tunnel, on its raised walk.
    const first = path?.[0];
    expect(Math.hypot((first?.x ?? 0) - NAV.n[at].x, (first?.z ?? 0) - NAV.n[at].z), n).toBeLessThan(5);
    for (const { x, z } of path ?? []) expect(groundL(x, z), `${n} ${x} ${z}`).toBeGreaterThan(0);
  }
});

describe('somebody', () => {
  test('stops on a crossing to look around, and keeps to the pavement elsewhere', () => {
    const { navGo, nearNode, NAV } = city();
    const p = somebody(-17.5, 9.5);
    expect(navGo(p, nearNode(-36, 9.5))).toBe(true);
    const [kerb, over, node, last] = p.path;
    // Short of the road, and of where cars brake for people.
    expect([kerb.x, kerb.z]).toEqual([-17.5 - 0.9, 9.5]);
    expect(kerb.pause).toBeGreaterThanOrEqual(0.5);
    expect(kerb.pause).toBeLessThan(1.3);
    expect([over.x, over.z, over.over]).toEqual([-26.5 + 0.9, 9.5, [-25, -19, 7.5, 11.5]]);
    expect([node.x, node.over]).toEqual([-26.5, undefined]);
    expect(last.x).toBe(-36);
    expect(Math.abs(last.z - 9.5)).toBeLessThanOrEqual(0.55);
    expect([p.node, p.prev].map((node = -1) => NAV.n[node].x)).toEqual([-36, -26.5]);
  });

  test('never walks a loop at a corner beside which something stands', () => {
    const { site } = emptySite();
    site.colliders.push({ x0: 17.01, x1: 18.71, z0: 10.1, z1: 10.7 });
    const { navGo, nearNode } = createWalkways(site);
    for (const [from, to] of [
      [
        [12, 9.5],
        [17.5, -22],
      ],
      [
        [17.5, -22],
        [12, 9.5],
      ],
    ]) {
      const p = somebody(from[0], from[1]);
      navGo(p, nearNode(to[0], to[1]));
      let turned = 0;
      let heading: number | undefined;
      let last = p.o.position;
      for (const point of p.path) {
        const next = Math.atan2(point.x - last.x, point.z - last.z);
        const turn = next - (heading ?? next);
        turned += Math.abs(Math.atan2(Math.sin(turn), Math.cos(turn)));
        heading = next;
        last = point;
      }
      expect(turned).toBeLessThan(Math.PI);
    }
  });

  test('strolls without turning back, except where the way ends', () => {
    const { navWander, nearNode, NAV } = city();
    const end = nearNode(37.3, -50);
    const p = somebody(37.3, -50, { node: end, prev: nearNode(37.3, -22) });
    navWander(p);
    expect(p.path).toHaveLength(3);
    expect(p.path[0].z).toBe(-22);
    expect(p.path[1].z).toBeGreaterThan(-23);
    // Over hours the strollers come to see the whole city.
    const seen = new Set<number>();
    for (let i = 0; i < 5000; i++) {
      navWander(p);
      seen.add(p.node ?? -1);
    }
    expect(seen.size).toBe(NAV.n.length);
  });

  test('leaves through a portal, and returns after a while', () => {
    const { goPortal, pedHide, PORTALS, NAV } = city();
    const p = somebody(0, 9.5);
    const [tunnel, tram] = [PORTALS[0], PORTALS[8]];
    goPortal(p, tunnel);
    expect([p.phase, p.portal, p.node]).toEqual(['exit', tunnel, tunnel.at]);
    expect(p.path.at(-1)).toEqual(tunnel.path?.at(-1));
    expect(p.path).not.toContain(tunnel.path?.at(-1));
    goPortal(p, tram);
    expect(p.path.at(-1)?.x).toBeCloseTo(NAV.n[tram.at].x, 0);
    pedHide(p);
    expect([p.phase, p.path, p.o.visible]).toEqual(['hidden', [], false]);
    expect(p.wait).toBeGreaterThanOrEqual(4);
    expect(p.wait).toBeLessThan(22);
  });

  test('strolls on when no way leads to where they were sent', () => {
    const { goPortal, goShop, PORTALS, NAV } = city();
    const island = NAV.n.push({ x: 0, z: 90, adj: [] }) - 1;
    const p = somebody(0, 90, { node: island });
    expect(goShop(p)).toBe(false);
    goPortal(p, PORTALS[0]);
    expect([p.phase, p.portal, p.toShop, p.node]).toEqual(['walk', undefined, undefined, island]);
  });
});
