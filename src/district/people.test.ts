/*
 * Runs the simulated crowd in small time steps and checks what must hold on the way or at the end:
 * phases, seats, distances and times. `lively` gives each test a world of its own with the wanted
 * number of people, and the tests then set places, paths and the player by hand. The clock and
 * Math.random are replaced before each test, so that a run repeats exactly. Only the first two
 * tests move the shared clock; the others count their own time and pass it to `updatePeds`.
 */
import { Group, type Object3D, Vector3 } from 'three';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { mulberry } from '../core/rng';
import { inR } from './frame';
import { PARK } from './layout';
import { lively, ORDER } from './life.fixture';
import type { PedPhase } from './people/phases';
import { ground } from './people/visitplaces';
import { ZEBRAS } from './traffic/zebras';
import { tramS } from './tram/line';
import { newTram } from './tram/motion';
import type { PathPoint, PedRecord, TramState } from './types';
import { createWalkways } from './ways/walkways';

/**
 * In seconds, while performance.now gives milliseconds, hence the factor of 1000 below.
 */
let now = 0;
beforeEach(() => {
  now = 0;
  vi.spyOn(performance, 'now').mockImplementation(() => now * 1000);
  // A new generator with the same seed each time, so that a test does not depend on how many
  // numbers the tests before it drew.
  vi.spyOn(Math, 'random').mockImplementation(mulberry(1));
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

const HOURS = 1;

/** Seconds that a phase may last: its own waits and the way to its place, with the player standing in it. */
const LONGEST: Partial<Record<PedPhase, number>> = {
  hidden: 23,
  enter: 40,
  menu: 40,
  queue: 40,
  order: 65,
  play: 40,
  playing: 51,
  sit: 40,
  leave: 60,
  psit: 81,
  pleave: 40,
};
const CUSTOMERS: readonly PedPhase[] = ['enter', 'menu', 'queue', 'order', 'play', 'playing', 'sit', 'chill'];

// Random events disturb 26 people for a simulated hour, and after every step the books of seats,
// machine and customers must agree.
test('whatever happens, people move on, and leave no seat taken and no machine claimed', () => {
  const { site, people, shop } = lively(26);
  const { peds, seatBusy, camL } = site;
  // The events draw from their own generator, not from Math.random. One more or one less call of
  // `r` shifts every event after it, and with them the whole run.
  const r = mulberry(5);
  const anybody = () => peds[Math.floor(r() * peds.length)];
  const tables: PedRecord[] = [];
  let open = true;
  shop.sales.enterChance.mockImplementation(() => (open ? 0.5 : 0));
  shop.sales.decide.mockImplementation(() => (r() < 0.8 ? { order: ORDER } : { why: 'cena' }));
  shop.sales.afterChill.mockImplementation(() => (r() < 0.5 ? {} : null));
  shop.sales.serve.mockImplementation(() => (r() < 0.8 ? { ok: true } : { ok: false, leave: r() < 0.5 }));
  shop.games.chance.mockReturnValue(0.3);
  shop.games.start.mockImplementation(() => 50 * r());
  shop.staff.waiterOn.mockImplementation(() => now % 900 < 450);
  shop.staff.tableOrder.mockImplementation((p: PedRecord) => tables.push(p));
  const tram = { boarding: false, at: 0 } as TramState;
  site.kiez.tram = tram;

  // Half are knocked down, lose their path and flee. Of the others 70 % flee, so about 15 % of all
  // are only released and must find their own way on.
  function attack(p: PedRecord) {
    if (!p.o.visible) return;
    people.pedRelease(p, 'pobicie');
    const knockedDown = r() < 0.5;
    if (knockedDown) p.path = [];
    if (knockedDown || r() < 0.7) people.pedFlee(p, p.o.position.x + 1, p.o.position.z);
  }
  function sendToShop(p: PedRecord) {
    if (p.phase === 'walk') people.goShop(p);
  }
  // A chair somebody has taken stays where it is; a free one lands anywhere within x -2 to 2 and z
  // 3.5 to 6.5.
  function moveChair(chair: Object3D) {
    if (!seatBusy.has(chair.uuid)) chair.position.set(4 * (r() - 0.5), 0, 3.5 + 3 * r());
  }
  // A step lasts a tenth of a second, so a rate is divided by ten: 0.3 means a chance of 0.03 per
  // step, about 1080 times in the hour.
  const EVENTS: readonly [perSecond: number, event: () => void][] = [
    [0.3, () => now % 1200 < 700 && people.serveAuto()],
    [0.1, () => tables.length && people.tableServe(tables.splice(0, 1)[0])],
    [0.3, () => sendToShop(anybody())],
    [0.005, () => (open = !open)],
    [0.002, people.dismissCustomers],
    [0.02, () => attack(anybody())],
    [0.02, () => moveChair(site.CHAIRS[Math.floor(2 * r())])],
    // The player stands in everybody's way.
    [0.02, () => camL.set(4 * (r() - 0.5), 1.7, 10 * r())],
    [0.002, () => (site.tod.dayF = r())],
    [0.05, () => Object.assign(tram, { boarding: r() < 0.5, at: Math.floor(2 * r()) })],
  ];

  const since = new Map<PedRecord, { phase: PedPhase; t: number }>();
  const seen = new Set<PedPhase>();
  // Gives the first broken rule, or undefined. The time in a phase counts from the step in which
  // it was first seen; phases without an entry in LONGEST may last 900 s.
  function faultOf(p: PedRecord): string | undefined {
    const last = since.get(p);
    if (last?.phase !== p.phase) since.set(p, { phase: p.phase, t: now });
    else if (now - last.t > (LONGEST[p.phase] ?? 900)) return 'is stuck';
    seen.add(p.phase);
    if (p.seat && !seatBusy.has(p.seat)) return 'sits on a free seat';
    if (p.game && shop.machine.by !== p) return "plays another's machine";
    // Whoever is in a customer's phase must have `cust`, and nobody else may. While leaving, both
    // are allowed.
    if (p.phase !== 'leave' && CUSTOMERS.includes(p.phase) !== (p.cust !== undefined))
      return 'is no customer, or one outside';
    return undefined;
  }

  for (let i = 0; i < HOURS * 36_000; i++) {
    now += 0.1;
    people.updatePeds(0.1, now);
    // Events come after the update and before the checks, so damage done by an event shows in the
    // same step and not some time later.
    for (const [perSecond, event] of EVENTS) if (r() < perSecond / 10) event();
    for (const p of peds) {
      const fault = faultOf(p);
      if (fault) throw new Error(`${now.toFixed()} s: ${peds.indexOf(p)} ${fault} in ${p.phase}`);
    }
    // Two on one seat would make two holders for one taken seat; a seat left taken by somebody who
    // is gone would make the set the larger one.
    const holders = peds.filter((p) => p.seat).length;
    if (holders !== seatBusy.size)
      throw new Error(`${now.toFixed()} s: ${holders} sit, ${seatBusy.size} seats are taken`);
    // The other direction of the check in `faultOf`: there a player must hold the machine, here
    // the holder must be playing.
    if (shop.machine.by && !shop.machine.by.game)
      throw new Error(`${now.toFixed()} s: the machine waits for nobody`);
  }
  // Proves that the run got into all these phases, since rules about a phase nobody enters would
  // pass unnoticed. A new phase changes the number.
  expect(seen.size).toBe(16);
  // The second argument of each `leave` call is the reason. The sorted list must match exactly, so
  // a missing reason fails as much as an unknown one.
  const reasons = new Set(shop.sales.leave.mock.calls.map(([, why]) => why));
  expect([...reasons].sort()).toEqual(['brak miejsc', 'brak towaru', 'cena', 'kolejka', 'koniec', 'pobicie']);
});

test('people keep to the walkways, also when they run', () => {
  const { site, people } = lively(26);
  const { NAV } = createWalkways(site);
  const r = mulberry(3);
  // Distance to the nearest edge of the walkways. The foot of the perpendicular is kept within the
  // edge: from (0, 0) to (10, 0), the point (13, 4) has t = 1.3, is measured from the end and
  // gives 5.
  const offWay = (x: number, z: number) =>
    Math.min(
      ...NAV.e.map(([a, b]) => {
        const [from, to] = [NAV.n[a], NAV.n[b]];
        const [dx, dz] = [to.x - from.x, to.z - from.z];
        const t = ((x - from.x) * dx + (z - from.z) * dz) / (dx * dx + dz * dz);
        const k = Math.min(1, Math.max(0, t));
        return Math.hypot(from.x + dx * k - x, from.z + dz * k - z);
      }),
    );
  // Collected and compared at the end, so that a failure lists every stray place at once.
  const far: string[] = [];
  for (let i = 0; i < 18_000; i++) {
    now += 0.1;
    people.updatePeds(0.1, now);
    // One person is looked at per step, so each has a turn every 2.6 s of the half hour.
    const p = site.peds[i % 26];
    const { x, z } = p.o.position;
    if (i % 50 === 0 && p.phase === 'walk') people.pedFlee(p, x + r(), z + r());
    if (i % 70 === 0 && p.phase === 'walk') people.goShop(p);
    const elsewhere =
      Math.abs(x) < 6.1 || inR([PARK.x0, PARK.x1, PARK.z0, PARK.z1], x, z) || x < -47 || x > 55 || z > 60;
    if (p.o.visible && !elsewhere && offWay(x, z) > 4.6)
      far.push(`${p.phase} at ${x.toFixed()}, ${z.toFixed()}`);
  }
  expect(far).toEqual([]);
});

test('two who come towards each other pass, without bumping or going back', () => {
  const { site, people } = lively(2);
  // Far from the two walkers at z = 30, so that the player has no part in it.
  site.camL.set(0, 1.7, -40);
  const [a, b] = site.peds;
  const ways = [
    { p: a, from: 10, to: 16 },
    { p: b, from: 16, to: 10 },
  ];
  for (const { p, from, to } of ways) {
    p.anim = undefined;
    p.speed = 1.3;
    p.path = [new Vector3(to, 0, 30)];
    p.o.position.set(from, 0, 30);
    p.o.rotation.y = p.face = (Math.sign(to - from) * Math.PI) / 2;
  }
  let nearest = 9;
  // At 1.3 m/s each they meet after about 2.3 s. In 4 s nobody gets farther than 5.2 m of the 6,
  // so `a` has no reason to stop and x must grow in every step.
  for (let t = 0; t < 4; t += 1 / 30) {
    const before = a.o.position.x;
    people.updatePeds(1 / 30, t);
    expect(a.o.position.x).toBeGreaterThan(before);
    nearest = Math.min(nearest, a.o.position.distanceTo(b.o.position));
  }
  expect(nearest).toBeGreaterThan(0.4);
});

test('nobody slows down where the way goes straight on', () => {
  const { site, people } = lively(1);
  const [p] = site.peds;
  site.camL.set(0, 1.7, -40);
  Object.assign(p, { anim: undefined, speed: 1.3, path: [11, 12, 13, 14, 15].map((x) => ground(x, 30)) });
  p.o.position.set(10, 0, 30);
  // Ends when only the last point is left, because slowing down before the goal is not what is
  // tested.
  for (let t = 0; p.path.length > 1; t += 1 / 30) {
    people.updatePeds(1 / 30, t);
    expect(p.mv).toBe(1.3);
  }
});

test.each([-0.25, 0, 0.25])('a player who stands %f m beside the way holds nobody up', (aside) => {
  const { site, people } = lively(1);
  const [p] = site.peds;
  site.camL.set(12, 1.7, 30 + aside);
  Object.assign(p, { anim: undefined, speed: 1.3, path: [ground(16, 30)], face: Math.PI / 2 });
  p.o.position.set(10, 0, 30);
  p.o.rotation.y = Math.PI / 2;
  let t = 0;
  // The 20 s only keep the loop from running for ever. Unhindered, the 4 m take about 3.1 s, so
  // the limit of 3.5 leaves less than half a second for going round the player.
  for (; t < 20 && p.o.position.x < 14; t += 1 / 30) people.updatePeds(1 / 30, t);
  expect(t).toBeLessThan(3.5);
});

test.each([
  {
    way: 'between a bin and a shelter',
    from: ground(8, 9.78),
    to: ground(11.5, 9.78),
    player: ground(9.9, 9.9),
    solid: [
      { x0: 10.38, x1: 10.43, z0: 8.4, z1: 9.5 },
      { x0: 9.78, x1: 10.22, z0: 10.28, z1: 10.72 },
      { x0: 6.35, x1: 10.15, z0: -5.8, z1: 9.3 },
    ],
  },
  {
    way: 'into the shop',
    from: ground(-0.14, 9.22),
    to: ground(0, 7.4),
    player: ground(0, 8.4),
    solid: [
      { x0: -2.6, x1: -0.55, z0: 7.9, z1: 8.1 },
      { x0: 0.55, x1: 2.6, z0: 7.9, z1: 8.1 },
    ],
  },
])('a player who stands in a narrow place stops nobody for long $way', ({ from, to, player, solid }) => {
  const { site, people } = lively(1);
  const [p] = site.peds;
  site.colliders.push(...solid);
  site.camL.copy(player);
  Object.assign(p, { phase: 'exit', anim: undefined, speed: 0.7, path: [to] });
  p.o.position.copy(from);
  let t = 0;
  // `to` is compared as an object: the walk counts as done once that very point is no longer first
  // in the path.
  for (; t < 60 && p.path[0] === to; t += 1 / 30) people.updatePeds(1 / 30, t);
  expect(t).toBeLessThan(10);
});

test('a player who pushes from behind gets nobody at a kerb onto the road', () => {
  const { site, people } = lively(1);
  const [p] = site.peds;
  const across: PathPoint = ground(-12, 17.6);
  [across.over] = ZEBRAS;
  p.path = [across];
  p.o.position.set(-12, 0.12, 9.5);
  // The tram stands on the crossing.
  site.kiez.tram = Object.assign(newTram(new Group(), []), { st: 'stop', s: tramS(-21) });
  for (let t = 0; t < 20; t += 0.1) {
    // Set anew before every step, 0.3 m behind somebody who walks towards +z, so the pushing never
    // lets up.
    site.camL.set(p.o.position.x + 0.1, 1.7, p.o.position.z - 0.3);
    people.updatePeds(0.1, t);
  }
  // The point across the road is still ahead, and the walker has gone from 9.5 towards the kerb
  // but not beyond 10.7.
  expect(p.path).toEqual([across]);
  expect(p.o.position.z).toBeGreaterThan(10);
  expect(p.o.position.z).toBeLessThan(10.7);
});

test('at the start nobody stands in anybody else', () => {
  const { peds } = lively(40).site;
  // With k < i each pair is looked at once, and nobody is compared with themselves.
  const near = peds.filter((p, i) =>
    peds.some((q, k) => k < i && p.o.position.distanceTo(q.o.position) < 0.9),
  );
  expect(near).toHaveLength(0);
});

test.each([
  ['on a corner', 0, 9.5],
  ['at a kerb', -12, 10.4],
  ['in the gate', -32, 20.8],
])('a player who stands %s stops nobody on the way to a bench', (_, x, z) => {
  const { site, people } = lively(1);
  const [p] = site.peds;
  site.camL.set(x, 1.7, z);
  p.o.position.set(12, 0.12, 9.5);
  // The person was moved by hand, so the node has to be set to fit the new place.
  p.node = createWalkways(site).nearNode(12, 9.5);
  expect(people.goPark(p)).toBe(true);
  for (let t = 0; t < 120 && p.phase === 'park'; t += 0.1) people.updatePeds(0.1, t);
  expect(p.phase).toBe('psit');
  // The height is taken from the person, so only the distance on the ground counts.
  expect(p.o.position.distanceTo(new Vector3(p.seatAt?.x, p.o.position.y, p.seatAt?.z))).toBeLessThan(0.2);
});
