import { expect, it } from 'vitest';
import { G } from '../../core/state';
import { openStaffed } from '../staff.fixture';

it('tells who works here, who could, and what they are to do', () => {
  const { staff, at, employ, run } = openStaffed();
  const [tab] = staff.ext;
  expect([tab.label(), tab.html()]).toEqual(['👥 Personel', expect.stringContaining('Zatrudnieni: 0/4')]);
  const press = (act: string, k: string | number) => tab.act?.({ act, k: String(k) }, {} as HTMLElement);

  const [one] = staff.market();
  expect(press('lpStHire', one.id)).toBe(true);
  employ('ogrodnik', { name: '<Ola>', skill: 0.45, wage: 140, stats: { watered: 7, sprays: 2 } });
  expect(tab.label()).toBe('👥 Personel 2');
  expect(tab.html()).toContain('w drodze do pracy');
  run(0.1);
  const open = tab.html();
  expect(open).toContain(
    '<b>&lt;Ola&gt; · Ogrodnik · ★★★☆☆</b><small>w pokoju upraw · podlane dziś: 0 · razem: 7 podlewań, 2 opryski</small>',
  );
  expect(open).toContain(`Pensje: ${one.wage + 140} zł/dzień`);
  expect(open).toContain('💶 Kasjer · zatrudniony');
  // The other cashier and both gardeners.
  expect(open.match(/ disabled/g)).toHaveLength(3);

  at(3, 23);
  staff.sendHome();
  expect(tab.html()).toContain('w domu (zmiana 9:30–22:30)');

  press('lpStCfg', 'fresh');
  press('lpStCfg', 'toString');
  expect(G.staffCfg).toEqual({ feed: true, fresh: true });
  press('lpStFire', one.id);
  expect(G.staff).toHaveLength(1);
  expect(press('lpBuy', 1)).toBe(false);
});
