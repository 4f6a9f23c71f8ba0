/*
 * Delivers orders into one shared world, which `play` sets up again before each test, and measures
 * with footprints whether cartons end up inside other things. The tests first write records into
 * `G` and let `sync` show them, then order more and compare the overlaps. Cases cover things lying
 * on the drop spots, a carton in the hands during a delivery, and gaps left by removed cartons.
 */
import { beforeEach, expect, test } from 'vitest';
import { fromText, toText } from '../../core/save';
import { G } from '../../core/state';
import type { BoxRecord, GameState } from '../../core/types';
import { line, openWorld } from '../stuff.fixture';
import { INDOORS } from './drop';

const w = openWorld();
const { stuff, thing } = w;
const { carry } = stuff;

beforeEach(() => {
  w.play();
});

function order(cartons: number, lamps = 0) {
  const items = [line('lamp', 'qb', { qty: lamps }), line('drink', 'redbud', { qty: cartons })];
  stuff.deliver({ id: 1, items });
  stuff.update();
}

/** Pairs of which one reaches into the other. */
function collisions(): string[] {
  // Held, hidden and unplaced things take up no room here. A pair counts only if it overlaps by
  // more than 0.011 on all three axes, so a carton resting on another is no collision.
  const all = [...carry.movables.values()]
    .filter((m) => m !== carry.held && m.obj.parent && (m.type !== 'jar' || m.rec.at))
    .map((m) => ({ m, at: carry.footprint(m.obj) }));
  return all.flatMap(({ m, at }, i) =>
    all
      .slice(0, i)
      .filter(
        ({ at: b }) =>
          Math.min(at.x1, b.x1) - Math.max(at.x0, b.x0) > 0.011 &&
          Math.min(at.z1, b.z1) - Math.max(at.z0, b.z0) > 0.011 &&
          Math.min(at.y1, b.y1) - Math.max(at.y0, b.y0) > 0.011,
      )
      .map((other) => `${other.m.id} and ${m.id}`),
  );
}

const HALF = Math.SQRT1_2;
const spots = INDOORS.spots.map(([x, z], i) => ({ x, z, id: 100 + i }));
/**
 * The record's point is at the bottom of an upright carton. One turned by half a turn about x, `q`
 * [1, 0, 0, 0], therefore needs it at 0.34 to lie on the ground.
 */
const boxes = (more: Partial<BoxRecord>, y = 0) =>
  spots.map(({ x, z, id }) => ({ id, cat: 'inne', p: [x, y, z], ry: 0, ...more }) as BoxRecord);

test.each<[string, Partial<GameState>]>([
  ['cartons upside down', { boxes: boxes({ q: [1, 0, 0, 0] }, 0.34) }],
  ['cartons on their sides', { boxes: boxes({ q: [0, 0, HALF, HALF] }, 0.23) }],
  ['a carton that leans', { boxes: boxes({ q: [0, 0, 0.38, 0.92] }, 0.1).slice(0, 1) }],
  ['long ones across', { boxes: boxes({ lamp: 'qb', ry: 1.571 }).slice(0, 4) }],
  ['cardboard', { boxes: boxes({ folded: true }).filter((_, i) => i % 2) }],
  ['open cartons', { boxes: boxes({ open: true, lines: [line('pot', 'airpot')] }) }],
  ['a can', { loose: [{ id: 99, l: line('drink', 'redbud'), p: [-1.5, 0.002, 3.6], ry: 0 }] }],
  ['furniture', { furn: spots.map(({ x, z, id }) => ({ id, type: 'stool', p: [x + 0.1, 0, z], ry: 0 })) }],
])('where there is %s by now, dozens of cartons stand beside or on it', (_, there) => {
  Object.assign(G, there);
  stuff.sync();
  // The things set out may already overlap each other, so the deliveries are only required to add
  // no pair.
  const before = collisions();
  for (const [cartons, lamps] of [[1], [2, 1], [15, 5], [0, 10], [30]]) order(cartons, lamps);
  expect(collisions()).toEqual(before);
  const tops = G.boxes.map(({ id }) => carry.footprint(thing(`b${id}`).obj).y1);
  expect(Math.max(...tops)).toBeLessThan(2.3);
});

test('the place of a carton in the hands stays its own, also when the game ends there', () => {
  order(8);
  const [first] = G.boxes;
  const { p } = first;
  stuff.take(thing(`b${first.id}`));
  // `arrive` keeps the held carton's home occupied and lets nothing be stacked there.
  order(1);
  stuff.comeDown();
  w.play(fromText(toText(G)));
  expect([collisions(), G.boxes[0].p]).toEqual([[], p]);
});

test('whoever takes some away makes room for the next delivery', () => {
  order(22, 8);
  const taken = new Set([1, 4, 5, 11, 17, 22].map((i) => G.boxes[i].id));
  G.boxes = G.boxes.filter(({ id }) => !taken.has(id));
  // `arrive` measures the registered things, not the records, so the removed cartons have to leave
  // the world too.
  stuff.sync();
  const before = G.boxes.length;
  order(8, 2);
  expect(G.boxes.length).toBe(before + 10);
  expect(collisions()).toEqual([]);
});
