// A week of a career at its highest speed, with a room full of plants and all employees.
import { expect, it } from 'vitest';
import { advance } from '../../core/clock';
import { booked, put } from '../../core/garden.fixture';
import { Plant } from '../../core/plant';
import { flowering } from '../../core/plant.fixture';
import { G } from '../../core/state';
import { cal, hourNow } from '../../core/time';
import type { Customer } from '../sales/customers';
import { openStaffed, toWorld } from '../staff.fixture';

const DAYS = 7;
/** Seconds: a frame, the time between two customers, and for how long somebody may be on the way and not move. */
const STEP = 0.1;
const EVERY = 9;
const LONG = 2;

it('leaves nobody stuck and no jar mouldy, and the account book agrees with the balance', () => {
  const shop = openStaffed({ hour: 8 });
  const { staff, city, sales, stored } = shop;
  const roles = ['kasjer', 'ogrodnik', 'magazynier', 'kelner'] as const;
  const team = roles.map((role) => shop.employ(role));
  shop.furniture('case12', toWorld(-2, 0, 4), {}, [0.8, 1.8, 0.4]);
  for (let i = 0; i < 20; i++) stored({ g: 100, strain: i });
  const grown = JSON.stringify(flowering(20));
  for (let i = 0; i < G.spots.length; i++) put(i, Plant.fromJSON(JSON.parse(grown)));
  G.speed = 3;
  G.shop.open = false;
  const before = G.buds;

  /** Those who wait at the till. */
  const queue = city.peds;
  city.waiting.mockImplementation(() => queue[0] ?? null);
  city.serveAuto.mockImplementation(() => {
    const p = queue.pop();
    if (p?.order) sales.serve(p.cust as Customer, p.order);
    return p ?? null;
  });
  function comeIn() {
    const cust = sales.newCustomer();
    const { order } = sales.decide(cust);
    if (order) shop.guest({ cust, order, phase: 'queue' });
  }

  const stuck = new Set<string>();
  const seen = new Map<string, { place: string; t: number }>();
  let humid = 0;
  let customer = 0;
  for (let t = 0, end = cal() + DAYS; cal() < end; t += STEP) {
    advance(STEP);
    sales.tick(STEP);
    staff.tick(STEP, STEP);
    if (hourNow() > 12 && humid < cal() - 1) {
      humid = Math.floor(cal());
      stored({ rh: 70, cure0: G.day, cureQ: 0.1 });
    }
    if (staff.workers.size && !queue.length && t > customer) {
      customer = t + EVERY;
      comeIn();
    }
    for (const { rec, cur, o } of staff.workers.values()) {
      const place = cur && 'go' in cur ? `${o.position.x} ${o.position.z}` : `${t}`;
      const last = seen.get(rec.name);
      if (place !== last?.place) seen.set(rec.name, { place, t });
      else if (t - last.t > LONG) stuck.add(rec.name);
    }
  }

  expect([...stuck]).toEqual([]);
  expect(staff.workers.size).toBe(0);
  expect(G.inv.jars.filter(({ mold }) => mold >= 1)).toEqual([]);
  expect(G.inv.jars.filter(({ cure0 }) => cure0).length).toBeGreaterThanOrEqual(DAYS);
  expect(Math.round(100 * (G.buds - before))).toBe(booked());
  const [till, garden, stock] = team.map(({ stats = {} }) => stats);
  expect(till.served).toBeGreaterThan(20 * DAYS);
  expect(garden.watered).toBeGreaterThan(10 * DAYS);
  expect(stock.jars).toBe(12);
});
