import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { G, setG } from '../../core/state';
import { newState } from '../../core/state/newgame';
import { lively, ORDER } from '../life.fixture';
import type { PedRecord } from '../types';

let now = 0;
beforeEach(() => {
  vi.spyOn(performance, 'now').mockImplementation(() => now * 1000);
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

/** Somebody at the door, and time that runs until something has come about. */
function atDoor(count = 1) {
  const city = lively(count);
  const { site, people } = city;
  const [p] = site.peds;
  for (const q of site.peds) Object.assign(q, { phase: 'hidden', wait: 1e9 }).o.visible = false;
  const bring = (q: PedRecord) => {
    q.o.position.set(0.3, 0.12, 9.6);
    q.o.visible = true;
    Object.assign(q, { phase: 'walk', wait: 0, rolled: false });
  };
  bring(p);
  function until(done: () => boolean, most = 200) {
    const from = now;
    while (!done()) {
      if (now - from > most) throw new Error(`After ${most} s still in ${p.phase}.`);
      now += 0.1;
      people.updatePeds(0.1, now);
    }
    return now - from;
  }
  const phase = (name: PedRecord['phase'], most?: number) => until(() => p.phase === name, most);
  const wait = (sec: number) => {
    const end = now + sec;
    until(() => now >= end, sec + 1);
  };
  return { ...city, p, bring, until, phase, wait };
}

test('a visit that goes well: menu, register, chair, door', () => {
  const { p, phase, until, people, shop, site } = atDoor();
  phase('menu');
  until(() => !p.path.length);
  // Alone, one takes the second place before the board.
  expect(Math.hypot(p.o.position.x - 0.15, p.o.position.z - 2.95)).toBeLessThan(0.16);
  phase('order');
  expect([shop.sales.decide.mock.calls.length, p.order]).toEqual([1, ORDER]);
  expect(people.queueLen()).toBe(1);
  until(() => people.waiting() === p);
  people.serve();
  expect(shop.sales.serve).toHaveBeenCalledExactlyOnceWith(p.cust, ORDER);
  expect([people.waiting(), p.oneShot]).toEqual([null, 1.5]);
  phase('chill');
  expect([...site.seatBusy]).toEqual([p.seat]);
  phase('leave');
  expect(site.seatBusy.size).toBe(0);
  expect(shop.sales.leave).toHaveBeenCalledExactlyOnceWith(p.cust, 'koniec');
  until(() => p.phase !== 'leave');
  expect(p.cust).toBeUndefined();
  expect(p.o.position.z).toBeGreaterThan(8.2);
});

test('who has sat by the window leaves beside the chair, and not by way of the counter', () => {
  const { p, phase, until, people } = atDoor();
  until(() => people.waiting() === p);
  people.serve();
  phase('leave');
  const { x, z } = p.seatAt ?? { x: 0, z: 0 };
  let [back, chair] = [0, 9];
  until(() => {
    back = Math.max(back, z - p.o.position.z);
    chair = Math.min(chair, Math.hypot(x - p.o.position.x, z + 0.2 - p.o.position.z));
    return p.phase !== 'leave';
  });
  expect(back).toBeLessThan(0.8);
  expect(chair).toBeGreaterThan(0.2);
});

test('once the calendar stands at midnight, who is inside is served and nobody else comes, sent or not', () => {
  const { site, bring, phase, until, wait, people } = atDoor(3);
  const [, sent, passing] = site.peds;
  phase('menu');
  setG(newState(false, 'kariera'));
  Object.assign(G, { clk: 1 - 1e-6, shop: { level: 1, open: true } });
  for (const q of [sent, passing]) bring(q);
  sent.toShop = true;
  wait(3);
  expect([sent.cust, passing.cust]).toEqual([undefined, undefined]);
  until(() => people.waiting() !== null);
  G.clk = 1.5;
  bring(passing);
  until(() => passing.cust !== undefined, 3);
});

test('nobody walks through the player to a seat', () => {
  const { p, phase, until, people, site } = atDoor();
  until(() => people.waiting() === p);
  people.serve();
  phase('sit');
  const from = p.o.position;
  site.camL.lerpVectors(from, p.path[0], 0.5);
  let near = 9;
  until(() => {
    near = Math.min(near, Math.hypot(from.x - site.camL.x, from.z - site.camL.z));
    return p.phase === 'chill';
  }, 20);
  expect(near).toBeGreaterThan(0.25);
});

test('a player on the first place in the queue leaves room for whoever is next', () => {
  const { p, phase, wait, people, site } = atDoor();
  site.camL.set(2, 1.7, 1.95);
  phase('order');
  wait(3);
  expect([people.waiting(), p.mv]).toEqual([p, 0]);
});

test('with a box on the back nobody sits down', () => {
  const { p, phase, until, people, shop, site } = atDoor();
  p.who = { pers: 'kurier', box: true };
  until(() => people.waiting() === p);
  people.serve();
  phase('leave');
  expect(site.seatBusy.size).toBe(0);
  expect(shop.sales.leave).toHaveBeenCalledExactlyOnceWith(p.cust, 'koniec');
  site.tod.dayF = 1;
  expect(people.goPark(p, true)).toBe(false);
});

test('nobody served for a minute at the register stays', () => {
  const { phase, shop, p } = atDoor();
  phase('order');
  const waited = phase('leave');
  expect(waited).toBeGreaterThan(59.8);
  expect(waited).toBeLessThan(60.3);
  expect(shop.sales.leave).toHaveBeenCalledExactlyOnceWith(p.cust, 'kolejka');
});

test('a player on the second place in the queue keeps nobody from the register', () => {
  const { site, people, bring, wait, shop } = atDoor(3);
  site.camL.set(1.85, 1.7, 2.65);
  for (const q of site.peds) {
    bring(q);
    wait(4);
  }
  for (let i = 0; i < 20; i++) {
    wait(5);
    people.serveAuto();
  }
  expect(shop.sales.serve).toHaveBeenCalledTimes(3);
});

test('somebody who plays a machine stands before it, and returns when pushed aside', () => {
  const { p, phase, wait, shop, site } = atDoor();
  shop.sales.decide.mockReturnValue({});
  shop.games.chance.mockReturnValue(1);
  const off = () => Math.hypot(p.o.position.x - shop.machine.spot.x, p.o.position.z - shop.machine.spot.z);
  phase('playing');
  expect(off()).toBeLessThan(0.16);
  const { face } = p;
  site.camL.set(p.o.position.x - 0.3, 1.7, p.o.position.z);
  wait(2);
  expect(off()).toBeGreaterThan(0.3);
  site.camL.set(0, 1.7, -5);
  wait(3);
  expect([off() < 0.16, p.face, p.phase]).toEqual([true, face, 'playing']);
});

describe('at the door', () => {
  test('one chance to enter for each time somebody passes', () => {
    const { p, wait, shop } = atDoor();
    shop.sales.enterChance.mockReturnValue(0);
    p.stop = 5;
    wait(4);
    expect(shop.sales.enterChance).toHaveBeenCalledTimes(1);
    p.o.position.x = 4.5;
    wait(0.1);
    p.o.position.x = 1;
    wait(0.1);
    expect(shop.sales.enterChance).toHaveBeenCalledTimes(2);
  });

  test('whoever was sent needs no luck, but room among nine customers', () => {
    const { site, bring, wait, shop, people } = atDoor(11);
    shop.sales.enterChance.mockReturnValue(0);
    for (const q of site.peds) {
      bring(q);
      q.node = undefined;
      expect(people.goShop(q)).toBe(true);
      wait(0.1);
    }
    expect(site.peds.filter((q) => q.cust)).toHaveLength(9);
    expect(site.peds.some((q) => q.toShop)).toBe(false);
  });

  test('nobody comes in after closing time, whoever has sent them', () => {
    const { p, wait, shop, people } = atDoor();
    expect(people.goShop(p)).toBe(true);
    shop.state.mockReturnValue({ open: false });
    wait(0.2);
    expect([p.cust, p.toShop, p.phase]).toEqual([undefined, false, 'walk']);
  });
});

test.each<[string, (city: ReturnType<typeof atDoor>) => void, string]>([
  ['nothing to their taste', ({ shop }) => shop.sales.decide.mockReturnValue({ why: 'cena' }), 'cena'],
  ['no reason given', ({ shop }) => shop.sales.decide.mockReturnValue({}), 'nic'],
  [
    'the goods are gone',
    ({ shop }) => shop.sales.serve.mockReturnValue({ ok: false, leave: true }),
    'brak towaru',
  ],
  ['nowhere to sit', ({ site }) => site.CHAIRS.splice(0), 'brak miejsc'],
  [
    'only there to play',
    ({ shop }) => {
      shop.sales.decide.mockReturnValue({ why: 'cena' });
      shop.games.chance.mockReturnValue(1);
    },
    'koniec',
  ],
])('%s: the customer leaves', (_, arrange, why) => {
  const city = atDoor();
  arrange(city);
  const { p, people, until, shop } = city;
  until(() => {
    people.serveAuto();
    return p.phase === 'leave';
  });
  expect(shop.sales.leave.mock.calls.map(([, reason]) => reason)).toEqual([why]);
  expect(shop.machine.by).toBeNull();
});

test('a sale that fails for another reason leaves the customer waiting', () => {
  const { p, people, until, shop } = atDoor();
  shop.sales.serve.mockReturnValueOnce(null);
  until(() => people.serveAuto() === p);
  expect([p.phase, people.waiting()]).toEqual(['order', p]);
});

test('with nobody at the register the player hears so, and a cashier does not', () => {
  const { people, shop } = atDoor();
  expect(people.serveAuto()).toBeNull();
  expect(shop.toast).not.toHaveBeenCalled();
  people.serve();
  expect(shop.toast).toHaveBeenCalledExactlyOnceWith('Nikt nie czeka przy kasie.', false);
});

describe('with a waiter', () => {
  function ordered() {
    const city = atDoor();
    const { p, people, until, shop } = city;
    shop.staff.waiterOn.mockReturnValue(true);
    shop.sales.afterChill.mockReturnValueOnce({ bubble: 'x' });
    until(() => {
      people.serveAuto();
      return p.waitWaiter === true;
    });
    expect(shop.staff.tableOrder).toHaveBeenCalledExactlyOnceWith(p);
    expect([p.phase, city.site.seatBusy.size]).toEqual(['chill', 1]);
    return city;
  }

  test('a guest orders at the table, is served there and stays', () => {
    const { p, people, phase } = ordered();
    expect(people.tableServe(p)).toBe(true);
    expect([people.tableServe(p), p.phase, p.order]).toEqual([false, 'chill', undefined]);
    expect(phase('leave')).toBeGreaterThan(13.9);
  });

  test('a guest whom no waiter comes to takes the order to the register', () => {
    const { p, site, phase, shop } = ordered();
    expect(phase('queue')).toBeCloseTo(45, 0);
    expect(shop.staff.cancelTable).toHaveBeenCalledExactlyOnceWith(p);
    expect([p.order, p.waitWaiter, site.seatBusy.size]).toEqual([ORDER, false, 0]);
  });
});

describe('cut short', () => {
  test('at closing time everybody goes, without an opinion', () => {
    const { p, people, phase, shop, until } = atDoor();
    shop.sales.decide.mockReturnValue({});
    shop.games.chance.mockReturnValue(1);
    phase('playing');
    people.dismissCustomers();
    expect([shop.machine.by, p.cust, p.phase]).toEqual([null, undefined, 'leave']);
    until(() => p.phase === 'walk', 30);
    expect(shop.sales.leave).not.toHaveBeenCalled();
  });

  test('nothing of it is left for the next visit', () => {
    const { p, people, phase, until, bring, shop } = atDoor();
    until(() => people.serveAuto() === p);
    people.pedRelease(p, 'pobicie');
    expect(shop.sales.leave).toHaveBeenCalledExactlyOnceWith(p.cust, 'pobicie');
    // Walks out through the door at once, and not when the wait at the register would have been over.
    until(() => p.phase !== 'leave', 20);
    expect(p.o.position.z).toBeGreaterThan(8.2);
    bring(p);
    phase('order');
    expect(phase('leave')).toBeGreaterThan(59);
  });

  test('somebody knocked down in the hall gets out through the door', () => {
    const { p, people, until, phase } = atDoor();
    until(() => people.serveAuto() === p);
    phase('chill');
    people.pedRelease(p);
    p.path = [];
    expect(people.pedFlee(p, 0, 0)).toBe(true);
    until(() => {
      const { x, z } = p.o.position;
      if (z > 7.8 && z < 8.2) expect(Math.abs(x)).toBeLessThan(0.6);
      return p.phase !== 'leave';
    }, 30);
    expect(p.cust).toBeUndefined();
  });
});
