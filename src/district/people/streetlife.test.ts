import { afterEach, expect, test, vi } from 'vitest';
import type { Anim } from '../figures/npcanim';
import { lively } from '../life.fixture';
import { emptySite, somebody } from '../people.fixture';
import type { PedRecord, Personality } from '../types';
import { createSolid } from '../ways/solid';
import { createActs } from './acts';
import { parkWay } from './parkvisits';
import { REPLY } from './personalities';
import { createStreetLife } from './streetlife';

afterEach(() => vi.unstubAllGlobals());

const CHATTY: Personality = {
  n: 'luzak',
  sp: [1, 1],
  walk: '',
  chat: 1,
  solo: ['Idle_Loop'],
  lines: ['Siema!'],
};
const anim = {} as Anim;

function street(...who: PedRecord[]) {
  const { site } = emptySite();
  for (const p of who) site.peds.push(Object.assign(p, { anim, pers: CHATTY }));
  const bubble = vi.fn();
  const acts = createActs(site, { bubble, parkWay });
  return { bubble, ...acts, ...createStreetLife({ site, acts, bubble, solid: createSolid(site) }) };
}

test.each<[string, boolean, number, Partial<PedRecord>]>([
  ['an acquaintance', true, 1.4, { chatCd: 8 }],
  ['somebody too close', false, 0.7, {}],
  ['somebody too far away', false, 3, {}],
  ['somebody who talked a moment ago', false, 1.4, { chatCd: 8.1 }],
  ['somebody who stands', false, 1.4, { stop: 1 }],
  ['a customer', false, 1.4, { phase: 'enter' }],
  ['somebody who flees', false, 1.4, { hurt: {} }],
])('stops to talk to %s: %s', (_, talks, apart, more) => {
  const [a, b] = [somebody(12, 9.5), somebody(12 + apart, 9.5, more)];
  street(a, b).lifeTick(a, 0.1);
  expect(a.convo?.with === b).toBe(talks);
});

test.each([
  ['before the shop', 6.9, 9.5],
  ['on a crossing', 13, 14],
])('nobody stops %s', (_, x, z) => {
  const [a, b] = [somebody(x, z), somebody(x + 1, z)];
  const { lifeTick } = street(a, b);
  for (let i = 0; i < 200; i++) lifeTick(a, 0.1);
  expect([a.convo, a.idle]).toEqual([undefined, 'Idle_Loop']);
});

test('two who talk take turns: the opener begins, all else are replies', () => {
  const [a, b] = [somebody(12, 9.5), somebody(13.4, 9.5)];
  const { lifeTick, meet, convoTick, bubble } = street(a, b);
  lifeTick(a, 0.1);
  // They are on their way to each other until the meeting point has been dropped.
  meet(a);
  expect([a.stop, a.path.length]).toEqual([0, 1]);
  for (const p of [a, b]) {
    p.path.shift();
    meet(p);
    expect(p.stop).toBeGreaterThanOrEqual(7);
  }
  for (let i = 0; i < 120; i++) for (const p of [a, b]) convoTick(p, 0.1);
  const lines = bubble.mock.calls.map(([p, text]) => [p === a ? 'a' : 'b', text]);
  expect(lines[0]).toEqual(['a', 'Siema!']);
  expect(lines.map(([who]) => who).join('')).toMatch(/^(ab){1,2}a?$/);
  for (const [, text] of lines.slice(1)) expect(REPLY).toContain(text);
});

test('nobody waits where they were to meet somebody who has been called away', () => {
  const [a, b] = [somebody(12, 9.5), somebody(13.4, 9.5)];
  const { lifeTick, endStop, meet } = street(a, b);
  lifeTick(a, 0.1);
  endStop(b);
  b.path.shift();
  meet(b);
  expect(b.stop).toBe(0);
});

test('they stand an arm apart and look at each other, and walk on afterwards', () => {
  const { site, people } = lively(2);
  const [a, b] = site.peds;
  site.peds.forEach((p, i) => {
    p.o.position.set(12 + 2 * i, 0.12, 9.5);
    p.path = [p.o.position.clone().setX(30)];
    Object.assign(p, { pers: CHATTY, speed: 1, chatCd: i ? 5 : 0 });
  });
  const run = (sec: number) => {
    for (let i = 0; i < 20 * sec; i++) people.updatePeds(0.05, i / 20);
  };
  run(5);
  expect(b.o.position.x - a.o.position.x).toBeGreaterThan(0.8);
  expect(b.o.position.x - a.o.position.x).toBeLessThan(1.41);
  expect([a.o.rotation.y, b.o.rotation.y].map((ry) => Math.round(Math.sin(ry)))).toEqual([1, -1]);
  run(18);
  expect([a.convo, b.convo]).toEqual([undefined, undefined]);
  expect(a.o.position.x).toBeGreaterThan(14);
});
