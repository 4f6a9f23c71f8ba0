import { expect, it, vi } from 'vitest';
import { catchUp } from '../../core/clock';
import { setHost } from '../../core/host';
import { G } from '../../core/state';
import { openStaffed } from '../staff.fixture';
import { speedOf } from './pay';

const wages = () => G.fin.ledger.filter(({ c }) => c === 'Pensje').map(({ a, n }) => `${a} ${n}`);

it('pays each day at the end of its shift, and catches up on days that were slept through', () => {
  const { staff, at, employ, toasts, run, flags } = openStaffed({ hour: 22 });
  const balance = G.buds;
  employ('kasjer', { name: 'Ania', wage: 150 });
  employ('kelner', { name: 'Kuba', wage: 110 });
  run(2);
  expect(wages()).toEqual([]);

  at(3, 22.5);
  run(2);
  expect(wages()).toEqual(['150 Ania (kasjer)', '110 Kuba (kelner)']);
  // Time stands, and there is no city: wages are due all the same.
  flags.city = false;
  at(6, 9);
  for (let k = 0; k < 12; k++) staff.tick(0.1, 0);
  expect(wages()).toHaveLength(6);
  expect(G.buds).toBe(balance - 3 * 260);
  expect(toasts).toEqual([
    '💼 Wypłacono pensje: 260 zł (2 dniówki). Szczegóły: laptop → Finanse.',
    '💼 Wypłacono pensje: 520 zł (4 dniówki). Szczegóły: laptop → Finanse.',
  ]);
});

it('pays nobody for days on which the game was closed', async () => {
  const { staff, at, employ, run } = openStaffed({ mode: 'ogrod' });
  employ('kasjer', { name: 'Ania' });
  run(2);
  // Frames are drawn meanwhile.
  setHost({ showProgress: () => staff.tick(2, 0) });
  await catchUp(14);
  setHost({ showProgress() {} });
  run(2);
  expect([Math.floor(G.day), wages()]).toEqual([17, []]);
  at(18, 22.5);
  run(2);
  expect(wages()).toHaveLength(2);
});

it('gives bonuses and raises no oftener than agreed', () => {
  const { staff, at, employ, run, bodyOf, lookAt } = openStaffed();
  const rec = employ('kasjer', { name: 'Ania', skill: 0.98, wage: 130 });
  run(0.1);
  const body = bodyOf(rec);
  lookAt(body);
  staff.nearest()?.act?.();
  const talk = () => staff.nearest();

  // The second half of a double press.
  talk()?.act?.();
  expect(wages()).toEqual([]);
  const soon = vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 600);
  talk()?.act?.();
  expect([wages(), rec.boost]).toEqual([['70 Premia: Ania'], 6.5]);
  talk()?.act?.();
  expect([wages().length, body.labTxt]).toEqual([1, '😊 Premię już mam, dzięki!']);

  talk()?.key?.KeyF();
  expect([rec.wage, rec.skill, speedOf(rec, 4)]).toEqual([140, 1, 1.15]);
  expect(talk()?.text).toContain('szybkość 115% 🎁</b>');
  at(9, 12);
  talk()?.key?.KeyF();
  expect(rec.wage).toBe(140);
  at(10, 12);
  talk()?.key?.KeyF();
  expect([rec.wage, rec.skill]).toEqual([150, 1]);
  soon.mockRestore();
});
