/*
 * Checks what the hall offers from a given spot: the hints and actions of the till and the coffee
 * machine, the cash drawer and the names of the zones. The tests share a single hall and steer it
 * by the camera, the mocked `people.waiting` and the passing of time. `beforeEach` sends the
 * customer away, drops the sales hooks and loads a level 1 shop with an empty purse, but what a
 * test adds to `site.interact` it must take out itself.
 */
import { Vector3 } from 'three';
import { beforeEach, expect, test, vi } from 'vitest';
import { OFF } from './frame';
import { zoneName } from './hall';
import { openHall } from './hall.fixture';
import type { CustomerRecord } from './hooks';
import { ORDER } from './life.fixture';
import { somebody } from './people.fixture';

const { site, interior, house, hall, people, load, pass, said } = openHall();
type Place = [x: number, y: number, z: number];
const TILL: Place = [2, 1.2, 0.85];
const MACHINE: Place = [1.3, 1.4, 0.85];
/** The hint for eyes there that look at a place. */
const hintAt = (x: number, y: number, z: number, at = TILL) => {
  // `camL` is in the district's frame and the camera in the world's, `OFF` apart. `nearest`
  // measures reach from the first and the line of sight from the second, so both must move
  // together.
  const { camera } = site.ctx;
  site.camL.set(x, y, z);
  camera.position.copy(site.camL).add(OFF);
  camera.lookAt(new Vector3(...at).add(OFF));
  return hall.nearest();
};

beforeEach(() => {
  people.waiting.mockReset();
  delete site.ctx.sales;
  load();
});

test('the nearest offer counts', () => {
  expect(hintAt(0, 1.7, 5)).toBeNull();
  expect(hintAt(2, 1.7, 2)?.text).toBe('<b>Kasa</b><span>nikt nie czeka w kolejce</span>');
  const machine = hintAt(1.2, 1.6, 0, MACHINE);
  expect(machine?.text).toBe('<b>Ekspres: kawę parzysz, obsługując klienta przy kasie</b>');
  machine?.act?.();
  expect(said()).toEqual(['Kawa idzie do zamówienia klienta: podejdź do kasy.']);

  // As far away as the register.
  const card = { pos: new Vector3(2, 1.2, 0.85), r: 1.9, text: '<b>Plakietka OPEN</b>' };
  // On a tie the earlier entry wins, and the register is first in the list. Moved 0.1 m closer,
  // the card is 1.16 m from the eyes against the register's 1.25.
  site.interact.push(card);
  expect(hintAt(2, 1.7, 2)?.text).toContain('Kasa');
  card.pos.z += 0.1;
  expect(hintAt(2, 1.7, 2)?.text).toBe('<b>Plakietka OPEN</b>');
  site.interact.pop();
});

test('till and coffee machine speak to whoever looks at them, and a waiting customer from everywhere near', () => {
  const DOOR: Place = [1.4, 1.5, -2];
  const behindCounter = (at: Place) => hintAt(1.6, 1.62, 0.1, at)?.text;
  expect(behindCounter(DOOR)).toBeUndefined();
  expect(behindCounter([4, 1.6, 0.1])).toBeUndefined();
  expect(behindCounter(MACHINE)).toContain('Ekspres');
  expect(behindCounter(TILL)).toContain('Kasa');
  // A waiting customer skips the test of the gaze, so even eyes turned to the door get the
  // register.
  people.waiting.mockReturnValue(somebody(2, 1.95, { order: ORDER }));
  expect(behindCounter(DOOR)).toContain('Kasa');
});

test('the register tells what the customer wants, and serves', () => {
  const cust = { type: 'student' } as CustomerRecord;
  const registerHint = vi.fn(() => '<b>Kasa</b><span>E: sprzedaj</span>');
  site.ctx.sales = { registerHint } as never;
  hintAt(2, 1.7, 2);
  expect(registerHint).toHaveBeenLastCalledWith(undefined, undefined);
  people.waiting.mockReturnValue(somebody(2, 1.95, { cust, order: ORDER }));
  const hint = hintAt(2, 1.7, 2);
  expect(registerHint).toHaveBeenLastCalledWith(cust, ORDER);
  expect(hint?.text).toBe('<b>Kasa</b><span>E: sprzedaj</span>');
  hint?.act?.();
  expect(people.serve).toHaveBeenCalledOnce();

  // Behind the counter the espresso machine is a little nearer.
  expect(hintAt(2, 1.62, 0.08, MACHINE)?.text).toBe(hint?.text);
  people.waiting.mockReturnValue(null);
  expect(hintAt(2, 1.62, 0.08, MACHINE)?.text).toContain('Ekspres');
});

test.each([true, false])('the register opens when somebody has paid: %s', (served) => {
  const { position } = interior.register.drawer;
  const shut = position.z;
  const somebodyWaits = somebody(2, 1.95, { order: ORDER });
  people.waiting.mockReturnValue(somebodyWaits);
  pass(1);
  expect(position.z).toBe(shut);
  // No frame runs between this and the customer's leaving, so the register has to read `served`
  // from the record it was handed earlier.
  somebodyWaits.served = served;
  people.waiting.mockReturnValue(null);
  pass(0.5);
  expect(position.z < shut - 0.1).toBe(served);
  pass(1.5);
  expect(position.z).toBeCloseTo(shut);
});

test.each([
  ['Podwórko', 0, -15],
  ['Zaplecze z uprawą', 3, -5],
  ['Coffee shop · za ladą', 2, 0],
  ['Coffee shop', 0, 5],
  ['Ulica', 5, 5],
  ['Ulica', 0, 9],
])('%s', (name, x, z) => {
  // x = 5 counts as street only while the right wall stands where level 1 has it.
  expect(zoneName(new Vector3(x, 1, z).add(OFF))).toBe(name);
});

test('what comes into the hall stands in it: whatever is at the origin is left out with the streets', () => {
  const later = site.world.children.filter((o) => !house.has(o));
  // Keeps the loop below from passing on an empty list.
  expect(later.length).toBeGreaterThan(5);
  for (const { position } of later) expect(position.length()).toBeGreaterThan(0);
});
