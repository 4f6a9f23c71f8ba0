import { expect, it } from 'vitest';
import { setG } from '../core/state';
import { newState } from '../core/state/newgame';
import type { Jar } from '../player/types';
import { distance, POST } from './staff/routes';
import { game, openStaffed } from './staff.fixture';

const ROLES = ['kasjer', 'ogrodnik', 'magazynier', 'kelner'] as const;

it('lets a day pass: in from the street, to the post, home at night', () => {
  const { staff, at, employ, run, bodyOf, scene, city } = openStaffed({ hour: 9 });
  const all = ROLES.map((role) => employ(role));
  const awayFrom = () => all.map((rec) => distance(bodyOf(rec).o.position, POST[rec.role].go));
  run(0.1);
  expect(staff.workers.size).toBe(0);

  at(3, 9.5);
  run(0.1);
  expect(Math.min(...awayFrom())).toBeGreaterThan(4);
  expect([staff.waiterOn(), game()._kelner]).toEqual([true, true]);
  run(40);
  expect(Math.max(...awayFrom())).toBeLessThan(0.35);
  for (const rec of all) expect(Math.cos(bodyOf(rec).o.rotation.y - POST[rec.role].face)).toBeCloseTo(1);

  at(3, 22.5);
  run(0.2);
  expect([staff.waiterOn(), bodyOf(all[0]).leaving]).toEqual([false, true]);
  run(60);
  expect(staff.workers.size).toBe(0);
  expect(scene.children.filter((o) => o.userData.noCollide)).toEqual([]);

  at(4, 9.6);
  run(0.1);
  expect(staff.workers.size).toBe(4);
  expect(city.makeNPC).toHaveBeenCalledTimes(4);
});

it('lets nobody spread their arms in a game that is loaded while it is paused', () => {
  const { staff, employ, bodyOf } = openStaffed();
  const rec = employ('kelner');
  staff.tick(0.05, 0);
  // A clip shows only when it has been moved on, if by nothing.
  expect(bodyOf(rec).anim?.update).toHaveBeenCalled();
});

it('has everybody at their post after a load, and on their way in after a night of sleep', () => {
  const { staff, employ, run, bodyOf, stored, carry, scene, syncJars } = openStaffed();
  const rec = employ('kelner');
  run(0.05);
  const post = POST.kelner.go;
  expect(distance(bodyOf(rec).o.position, post)).toBeLessThan(0.1);

  staff.sendHome();
  expect(staff.workers.size).toBe(0);
  run(0.05);
  expect(distance(bodyOf(rec).o.position, post)).toBeGreaterThan(4);

  stored({});
  const [m] = carry.movables.values() as Iterable<Jar>;
  const loaded = newState(false, 'kariera');
  Object.assign(loaded, { staff: [rec], clk: 3.5, day: 3.5 });
  m.rec = { ...m.rec, staffHeld: true };
  loaded.inv.jars = [m.rec];
  setG(loaded);
  syncJars();
  run(0.05);
  expect(distance(bodyOf(rec).o.position, post)).toBeLessThan(0.1);
  expect([m.rec.staffHeld, m.obj.parent]).toEqual([undefined, scene]);
});

it('shows everybody where they stand while time stands', () => {
  const { staff, employ, run, bodyOf, city } = openStaffed();
  const rec = employ('kelner');
  city.world = { visible: false } as never;
  run(0.1);
  const body = bodyOf(rec);
  expect([body.o.visible, body.lab.visible]).toEqual([false, false]);
  // The player walks into the hall.
  city.world = { visible: true } as never;
  const before = body.o.position.clone();
  staff.tick(0.1, 0);
  expect([body.o.visible, body.lab.visible, body.anim?.name]).toEqual([true, true, 'Idle_Loop']);
  expect(body.o.position).toEqual(before);
});

it('works unseen while days fly by, also for who was on the way home when they began to', () => {
  const { staff, at, employ, run, bodyOf, flags, city } = openStaffed({ mode: 'ogrod', hour: 22.5 });
  const rec = employ('kasjer');
  city.waiting.mockReturnValue({} as never);
  city.serveAuto.mockReturnValue({} as never);
  at(3, 12);
  run(0.1);
  at(3, 22.5);
  run(3);
  const body = bodyOf(rec);
  flags.fast = true;
  const before = body.o.position.clone();
  run(1);
  expect(body.o.visible).toBe(true);
  expect(distance(body.o.position, before)).toBeGreaterThan(0.5);

  at(4, 9.6);
  run(3);
  expect([body.o.visible, rec.stats?.served, staff.waiterOn()]).toEqual([false, 2, false]);
  at(4, 23);
  run(3);
  expect([staff.workers.size, rec.stats?.served]).toEqual([1, 2]);
  expect(staff.ext[0].html()).toContain('w domu (zmiana 9:30–22:30)');
  flags.fast = false;
  run(0.1);
  expect(body.leaving).toBe(true);
});
