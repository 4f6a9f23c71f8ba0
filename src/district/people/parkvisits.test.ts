import { afterEach, expect, test, vi } from 'vitest';
import { PARK } from '../layout';
import { lively } from '../life.fixture';
import type { PedRecord } from '../types';
import { parkWay } from './parkvisits';

afterEach(() => vi.unstubAllGlobals());

test.each([
  [
    'beside the fountain',
    { x: -35.8, z: 27, ry: Math.PI / 2 },
    [
      [-35, 24.2],
      [-35.05, 27],
    ],
  ],
  [
    'behind it',
    { x: -31.6, z: 31.2, ry: Math.PI },
    [
      [-29, 24.2],
      [-29, 27.4],
      [-29.4, 30.1],
      [-31.6, 30.45],
    ],
  ],
])('the way to a bench %s keeps off the water', (_, seat, way) => {
  const points = parkWay({ k: 'park0', ...seat }).map(({ x, z }) =>
    [x, z].map((n) => Math.round(n * 100) / 100),
  );
  expect(points).toEqual(way);
});

test('by day people sit down until the benches are full, and nobody does at night', () => {
  const { site, people } = lively(11);
  const sit = (p: PedRecord) => people.goPark(p);
  site.tod.dayF = 0.24;
  expect(site.peds.some(sit)).toBe(false);
  site.tod.dayF = 0.25;
  expect(site.peds.map(sit)).toEqual([...Array(10).fill(true), false]);
  expect(new Set(site.peds.map((p) => p.seat)).size).toBe(11);
});

test('smoke rises from a buyer who sits, and from nobody else', () => {
  const { site, people } = lively(2);
  const [buyer, other] = site.peds;
  const before = new Set(site.world.children);
  const puffs = site.world.children.filter((o) => o.userData.noCollide);
  expect([puffs.length, before.size > 10]).toEqual([10, true]);
  people.goPark(buyer, true);
  people.goPark(other);
  for (const p of [buyer, other]) {
    const end = p.path[p.path.length - 1];
    p.o.position.copy(end);
    p.path = [end];
  }
  const run = (sec: number) => {
    for (let i = 0; i < 10 * sec; i++) people.updatePeds(0.1, i / 10);
  };
  run(0.3);
  expect([buyer.phase, puffs.filter((o) => o.visible).length]).toEqual(['psit', 0]);
  run(10);
  const shown = puffs.filter((o) => o.visible);
  expect(shown.length).toBeGreaterThan(0);
  for (const { position } of shown) {
    expect(Math.hypot(position.x - buyer.o.position.x, position.z - buyer.o.position.z)).toBeLessThan(0.6);
  }
});

test.each([false, true])(
  'somebody attacked on a bench runs out through the gate (knocked down: %s)',
  (down) => {
    const { site, people } = lively(10);
    site.peds.forEach((q) => {
      people.goPark(q);
      q.o.position.copy(q.path[q.path.length - 1]);
      q.phase = 'psit';
      q.path = [];
      people.pedRelease(q);
      if (down) q.path = [];
      expect(people.pedFlee(q, q.o.position.x + 1, q.o.position.z)).toBe(true);
    });
    const before = new Map<PedRecord, number>();
    const gaps: number[] = [];
    for (let i = 0; i < 600; i++) {
      people.updatePeds(0.1, i / 10);
      for (const q of site.peds) {
        const { x, z } = q.o.position;
        if ((before.get(q) ?? 0) > PARK.z0 && z <= PARK.z0) gaps.push(Math.abs(x - PARK.gx));
        before.set(q, z);
      }
    }
    expect(gaps.length).toBeGreaterThanOrEqual(10);
    expect(Math.max(...gaps)).toBeLessThan(1);
  },
);
