import { expect, it, vi } from 'vitest';
import { G } from '../../core/state';
import { openStaffed } from '../staff.fixture';

it('starts over the crosshair, and ends with a word, a walk or a second thought', () => {
  const { staff, employ, run, bodyOf, lookAt, camera } = openStaffed();
  const rec = employ('kasjer', { name: '<Ania>', wage: 120 });
  run(0.1);
  const body = bodyOf(rec);
  expect(staff.nearest()).toBeNull();
  lookAt(body);
  const greet = () => staff.nearest()?.act?.();
  expect(staff.nearest()?.text).toBe(
    '<b>💶 &lt;Ania&gt; · kasjer</b><span>przy kasie · obsłużeni dziś: 0 · 120 zł/dzień</span><span><kbd>E</kbd> zagadaj</span>',
  );
  greet();
  expect(staff.talking).toBe(true);
  expect(staff.nearest()?.text).toBe(
    '<b>💬 &lt;Ania&gt; · kasjer · 120 zł/dzień · szybkość 100%</b>' +
      '<span><kbd>E</kbd> premia 60 zł · <kbd>F</kbd> podwyżka +10 zł/dzień · <kbd>G</kbd> zmień na: ogrodnik</span>' +
      '<span><kbd>X</kbd> zwolnij · <kbd>Q</kbd> koniec rozmowy</span>',
  );
  run(1);
  // The worker turns to the player.
  expect(Math.sin(body.o.rotation.y)).toBeCloseTo(0, 1);
  staff.nearest()?.key?.KeyQ();
  expect(staff.talking).toBe(false);

  greet();
  camera.position.z += 2;
  camera.updateMatrixWorld();
  run(0.1);
  expect(staff.talking).toBe(false);
});

it('ends when somebody has waited at the register for ten seconds', () => {
  const { staff, employ, run, bodyOf, lookAt, city, guest } = openStaffed();
  const rec = employ('kasjer');
  run(0.1);
  lookAt(bodyOf(rec));
  staff.nearest()?.act?.();
  run(30);
  expect(staff.talking).toBe(true);
  city.waiting.mockReturnValue(guest());
  run(9.5);
  expect([staff.talking, city.serveAuto.mock.calls.length]).toEqual([true, 0]);
  run(3);
  expect([staff.talking, city.serveAuto.mock.calls.length]).toEqual([false, 1]);
});

it('does not start through the wall of the grow room', () => {
  const { staff, employ, run, bodyOf, lookAt } = openStaffed();
  const rec = employ('ogrodnik');
  run(0.1);
  lookAt(bodyOf(rec), 2);
  expect(staff.nearest()).toBeNull();
  lookAt(bodyOf(rec), 1);
  expect(staff.nearest()).not.toBeNull();
});

it('sacks on the second press, unless that comes late or belongs to the first', () => {
  const { staff, employ, run, bodyOf, lookAt } = openStaffed();
  const clock = vi.spyOn(performance, 'now').mockReturnValue(1000);
  const rec = employ('kelner');
  run(0.1);
  lookAt(bodyOf(rec));
  staff.nearest()?.act?.();
  const press = () => staff.nearest()?.key?.KeyX();
  press();
  expect(staff.nearest()?.text).toContain('potwierdź zwolnienie');
  clock.mockReturnValue(1150);
  press();
  expect(G.staff).toHaveLength(1);
  clock.mockReturnValue(6000);
  press();
  expect(G.staff).toHaveLength(1);
  clock.mockReturnValue(9000);
  press();
  expect([G.staff?.length, staff.talking, staff.nearest()]).toEqual([0, false, null]);
  clock.mockRestore();
});
