import { expect, it } from 'vitest';
import { openStaffed } from '../staff.fixture';
import { distance, local } from './routes';

it.each([
  [0.45, false, 10],
  [1, false, 5],
  [1, true, 4],
])('a cashier of skill %d (bonus: %s) begins to serve at look number %i', (skill, boosted, looks) => {
  const { employ, run, bodyOf, city, guest } = openStaffed();
  const rec = employ('kasjer', { skill, boost: boosted ? 9 : undefined });
  run(5);
  const body = bodyOf(rec);
  expect(body.wait).toBe(0);
  city.waiting.mockClear().mockReturnValue(guest());
  run(4, () => body.cur !== null);
  expect(city.waiting).toHaveBeenCalledTimes(looks);
  // The sale fails, but somebody was served.
  city.serveAuto.mockReturnValue(guest());
  run(2, () => city.serveAuto.mock.calls.length > 0);
  expect([rec.stats, rec.today?.served]).toEqual([{ served: 1 }, 1]);
});

it('brings orders to tables before greeting guests, and greets each once', () => {
  const { staff, employ, run, bodyOf, city, guest } = openStaffed();
  const rec = employ('kelner');
  run(0.1);
  const seated = guest();
  const gone = guest({ waitWaiter: false });
  const order = guest({ waitWaiter: true });
  order.o.position.set(1.5, 0, 3.4);
  for (const p of [gone, order, order]) staff.tableOrder(p);
  city.tableServe.mockImplementation(() => {
    order.waitWaiter = false;
    return true;
  });
  run(20, () => city.tableServe.mock.calls.length > 0);
  expect(city.tableServe.mock.calls).toEqual([[order]]);
  expect(seated.cust?.greet).toBeUndefined();
  const body = bodyOf(rec);
  expect(distance(body.o.position, local(1.5, 2.65))).toBeLessThan(0.1);
  expect([rec.today?.tables, body.labTxt]).toEqual([1, '☕ Proszę bardzo!']);

  run(60, () => city.peds.every(({ cust }) => cust?.greet));
  expect(city.peds.every(({ cust }) => cust?.greet)).toBe(true);
  run(20);
  expect(body.cur).toBeNull();
});

it('forgets who has stopped waiting', () => {
  const { staff, employ, run, city, guest } = openStaffed();
  employ('kelner');
  run(0.1);
  const order = guest({ waitWaiter: true, phase: 'queue' });
  staff.tableOrder(order);
  staff.cancelTable(order);
  run(10);
  expect(city.tableServe).not.toHaveBeenCalled();
});
