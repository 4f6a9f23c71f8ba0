import { beforeEach, expect, it } from 'vitest';
import type { WorkerRecord } from '../../core/sections';
import { G } from '../../core/state';
import type { JarRecord } from '../../core/types';
import type { Movable } from '../../player/types';
import { openStaffed, toWorld } from '../staff.fixture';
import { distance, local } from './routes';

let shop: ReturnType<typeof openStaffed>;
let rec: WorkerRecord;

beforeEach(() => {
  shop = openStaffed();
  rec = shop.employ('magazynier', { name: 'Tim' });
  shop.run(0.1);
});

const body = () => shop.bodyOf(rec);
const onCounter = () => shop.furniture('case4', toWorld(2.1, 0.92, 1));
const inHall = () => shop.furniture('case8', toWorld(-2, 0, 4), { ry: 0 });
const shelved = (jar: JarRecord) => () => Boolean(jar.at) && !jar.staffHeld;
/** Sales look at what is on show now and then. */
const lookAround = () => shop.sales.tick(1);

it('brings jars one by one: into the case on the counter first, past the cashier', () => {
  inHall();
  onCounter();
  const jars = [0, 1, 2, 3, 4].map(() => shop.stored({ strain: 11 }));
  shop.run(60, () => Boolean(jars[0].staffHeld));
  expect(distance(body().o.position, { x: -4.05, z: 2.35 })).toBeLessThan(0.1);
  expect([shop.staff.nearest(), jars[0].at]).toEqual([null, undefined]);
  shop.run(60, shelved(jars[0]));
  expect(distance(body().o.position, local(1.4, 0.15))).toBeLessThan(0.1);
  expect(jars[0].at).toEqual({ p: [1.95, 0.953, 7.14], ry: 0 });

  shop.run(400, shelved(jars[4]));
  expect(jars.map(({ at }) => at?.p[0])).toEqual([1.95, 2.05, 2.15, 2.25, -2.42]);
  expect([rec.stats?.jars, rec.today?.jars]).toEqual([5, 5]);
});

it('chooses what is cured, sound and full enough, a new strain before better goods', () => {
  onCounter();
  G.hot = [200];
  shop.stored({ id: 200, q: 1 });
  shop.stored({ mold: 1 });
  shop.stored({ g: 0.5 });
  const fresh = shop.stored({ q: 1, cureQ: 0.25, strain: 13 });
  // On a table in the hall: the player wants it there.
  shop.jar({ id: 201, strain: 12, at: { p: toWorld(0, 0.75, 5), ry: 0 } }, toWorld(0, 0.75, 5));
  const plain = shop.stored({ q: 0.5, strain: 11 });
  const better = shop.stored({ q: 0.9, strain: 12 });
  lookAround();
  shop.run(90, shelved(plain));
  expect([better.at, fresh.at]).toEqual([undefined, undefined]);
  lookAround();
  shop.run(90, shelved(better));
  lookAround();
  shop.run(30);
  expect(fresh.at).toBeUndefined();
  G.staffCfg = { feed: true, fresh: true };
  shop.run(90, shelved(fresh));
  expect(shelved(fresh)()).toBe(true);
});

it.each([
  ['was moved', (m: Movable) => m.obj.position.set(...toWorld(1.6, 0.92, 1))],
  ['was carried off', (m: Movable) => m.obj.removeFromParent()],
])('finds another place when the case %s on the way', (_, change) => {
  const m = onCounter();
  inHall();
  const jar = shop.stored({});
  shop.run(60, () => Boolean(jar.staffHeld));
  change(m);
  shop.run(90, shelved(jar));
  const x = m.obj.parent ? 1.45 : -2.42;
  expect(jar.at?.p[0]).toBeCloseTo(x, 3);
});

it('brings a jar back for which there is no place, and never keeps one that was sold', () => {
  const m = onCounter();
  const jar = shop.stored({ at: { p: toWorld(-0.6, 1.2, -1.8), ry: 0 } });
  const carry = () => shop.run(90, () => Boolean(jar.staffHeld));
  carry();
  expect(distance(body().o.position, local(-0.6, -1.15))).toBeLessThan(0.1);
  m.obj.removeFromParent();
  shop.run(60, () => !jar.staffHeld);
  expect([jar.at, body().jar]).toEqual([null, undefined]);

  shop.scene.add(m.obj);
  carry();
  G.inv.jars = [];
  shop.run(60);
  expect([body().jar, rec.stats?.jars]).toEqual([undefined, undefined]);
});

it('finds the storage where the player has carried it', () => {
  onCounter();
  const off = shop.stored({ at: { p: [-4.6, 1, 2.3], ry: 0 } });
  shop.shelf.position.set(3, 0, 1);
  shop.shelf.rotation.y = Math.PI;
  const on = shop.stored({ at: { p: [3.5, 1, 1.1], ry: 0 } });
  shop.run(90, () => Boolean(on.staffHeld));
  expect(distance(body().o.position, { x: 3.15, z: 0.35 })).toBeLessThan(0.1);
  shop.run(90);
  expect(off.at?.p[0]).toBe(-4.6);
});

it('lets go of everything at the end of the shift', () => {
  onCounter();
  const jar = shop.stored({});
  shop.run(60, () => Boolean(jar.staffHeld));
  expect(shop.staff.freeSlot()?.p.x).toBeCloseTo(2.05);
  shop.at(3, 22.5);
  shop.run(0.1);
  expect([jar.staffHeld, jar.at, shop.staff.freeSlot()?.p.x]).toEqual([
    undefined,
    undefined,
    expect.closeTo(1.95),
  ]);
});

it('says once a day that there is nothing to put on show', () => {
  onCounter();
  shop.run(5);
  expect(shop.toasts).toEqual([
    '📦 Tim: w gablotach są wolne miejsca, ale na regale nie ma słoików do wystawienia (świeży susz czeka, aż poleży 7 h w słoiku).',
  ]);
  shop.at(4, 12);
  shop.run(5);
  expect(shop.toasts.filter((text) => text.startsWith('📦'))).toHaveLength(2);
});

it('fills up the drinks machines when no jar needs moving', () => {
  const machine = shop.furniture('drinkcooler', toWorld(-2, 0, 3));
  shop.vend.staffNeed.mockReturnValue(machine);
  G.inv.drinks = { redbud: 20 };
  shop.run(90, () => shop.vend.staffLoad.mock.calls.length > 0);
  expect(shop.vend.staffLoad).toHaveBeenCalledExactlyOnceWith(machine, 'redbud', 12, body().o.position);
  expect(rec.stats?.drinks).toBe(12);
  G.inv.drinks = {};
  shop.run(20);
  expect(shop.vend.staffLoad).toHaveBeenCalledTimes(1);
});
