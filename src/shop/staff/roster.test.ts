import { expect, it } from 'vitest';
import { G } from '../../core/state';
import { openStaffed } from '../staff.fixture';
import { figureOf } from './figure';

const wages = () => G.fin.ledger.filter(({ c }) => c === 'Pensje').map(({ a, n }) => `${a} ${n}`);

it.each([
  [21, 'Zaraz przyjdzie do lokalu.', 3],
  [23, 'Przyjdzie rano o 9:30.', 4],
  [8, 'Przyjdzie rano o 9:30.', 3],
])('pays who is hired at %i:00 from the right day on', (hour, when, firstPaid) => {
  const { staff, at, toasts } = openStaffed({ hour });
  const [one] = staff.market();
  staff.hire(one.id);
  expect(toasts[0]).toContain(when);
  for (let day = 3; day < 6; day++) {
    at(day, 22.5);
    for (let k = 0; k < 12; k++) staff.tick(0.1, 0);
    expect(wages()).toHaveLength(day < firstPaid ? 0 : day - firstPaid + 1);
  }
});

it.each([
  [8, []],
  [12, ['150 Ania (kasjer), wypłata za ostatni dzień']],
  [22.6, ['150 Ania (kasjer)']],
])('settles the wages of who is sacked at %d', (hour, paid) => {
  const { staff, employ, run } = openStaffed({ hour });
  const { id } = employ('kasjer', { name: 'Ania' });
  run(0.1);
  staff.fire(id);
  expect(wages()).toEqual(paid);
  expect([G.staff, staff.workers.size]).toEqual([[], 0]);
});

it('draws two candidates a role each day, hires one for each role, and never offers a name twice', () => {
  const { staff, at, toasts } = openStaffed();
  const first = staff.market();
  expect(first.map(({ role }) => role).join()).toBe(
    'kasjer,kasjer,ogrodnik,ogrodnik,magazynier,magazynier,kelner,kelner',
  );
  for (const { skill, wage } of first) {
    expect(skill).toBeGreaterThanOrEqual(0.45);
    expect(wage % 10).toBe(0);
  }
  staff.hire(first[0].id);
  staff.hire(first[0].id);
  expect(toasts.at(-1)).toBe('Masz już: kasjer. Zwolnij obecnego, żeby przyjąć kogoś nowego.');
  expect([staff.market().length, G.staff?.length]).toEqual([7, 1]);
  for (let day = 4; day < 30; day++) {
    at(day, 12);
    const names = [G.staff?.[0].name, ...staff.market().map(({ name }) => name)];
    expect(new Set(names).size).toBe(9);
  }
});

it('hires who was shown, however many days have passed since', () => {
  const { staff, at } = openStaffed({ mode: 'ogrod' });
  const { id, name } = staff.market()[3];
  at(9, 12);
  staff.hire(id);
  expect(G.staff).toMatchObject([{ name, hired: 9.5, paidTo: 8 }]);
});

it('never hires the same figure twice', () => {
  const { staff, at } = openStaffed();
  for (let day = 4; day < 60; day++) {
    at(day, 12);
    G.staff = [];
    for (const { id } of [...staff.market()]) staff.hire(id);
    expect(new Set(G.staff.map(figureOf)).size).toBe(4);
  }
});

it('gives somebody the first free role, and keeps them when there is none', () => {
  const { staff, employ, run, bodyOf, lookAt, guest, city, toasts } = openStaffed();
  const rec = employ('kelner', { name: 'Ola', wage: 120 });
  employ('kasjer');
  run(0.1);
  staff.tableOrder(guest({ waitWaiter: true }));
  lookAt(bodyOf(rec));
  staff.nearest()?.act?.();
  staff.nearest()?.key?.KeyG();
  expect(rec.role).toBe('ogrodnik');
  expect(toasts.at(-1)).toBe(
    '🔁 Ola: kelner → ogrodnik (pensja bez zmian, 120 zł/dzień). Idzie do pokoju upraw.',
  );

  employ('magazynier');
  employ('kelner');
  staff.nearest()?.key?.KeyG();
  expect([rec.role, bodyOf(rec).labTxt]).toEqual(['ogrodnik', '🤷 Wszystkie stanowiska zajęte.']);
  // What the one noted, the other doesn't know.
  run(20);
  expect(city.tableServe).not.toHaveBeenCalled();
});

it('lets somebody go home who gets another role on the way there', () => {
  const { staff, at, employ, run, bodyOf, lookAt } = openStaffed();
  const rec = employ('kelner');
  run(0.1);
  at(3, 22.5);
  run(2);
  lookAt(bodyOf(rec));
  staff.nearest()?.act?.();
  staff.nearest()?.key?.KeyG();
  staff.nearest()?.key?.KeyQ();
  run(60);
  expect([rec.role, staff.workers.size]).toEqual(['kasjer', 0]);
});
