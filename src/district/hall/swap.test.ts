/*
 * Presses the counter's buttons in an opened hall and checks payment, messages, what blocks a swap
 * and how the new counter grows. The hall is opened once for the whole run and loaded anew before
 * each test, while `lada` stays the same object and shows the counter now standing. Things
 * registered with the carry are therefore taken out again at the end.
 */
import { BoxGeometry, Mesh, Object3D, Vector3 } from 'three';
import { beforeEach, expect, test } from 'vitest';
import { ROOM_X } from '../building/bays';
import { OFF, SHOPG } from '../frame';
import { openHall } from '../hall.fixture';
import { LADY } from './counters';

const { interior, hall, carry, scene, game, spend, load, goIn, pass, press, said } = openHall();
const { lada } = interior;

beforeEach(() => load());

test('a counter is paid for once and stays the player’s', () => {
  load({}, 1600);
  press('lpLada', 'dab');
  expect(spend).toHaveBeenCalledWith(1600, 'Wyposażenie', 'Lada dębowa');
  expect([game.balance, game.shop.lada, lada.type, hall.ladaVibe]).toEqual([0, 'dab', 'dab', 0.03]);
  goIn();
  // The small counter belongs to the player from the start, and the oak one is in the list after
  // its purchase, so neither press costs anything.
  press('lpLada', 'maly');
  press('lpLada', 'dab');
  expect(spend).toHaveBeenCalledOnce();
  expect(game.shop.ladyOwned).toEqual(['maly', 'dab']);
  expect(said()).toEqual([
    '🪵 Lada dębowa stoi w lokalu. Zobacz w sali.',
    '🪵 Mała lada ze sklejki stoi w lokalu.',
    '🪵 Lada dębowa stoi w lokalu.',
  ]);
});

test('refused without money, and when nobody makes it', () => {
  // One zł short of the bar's price. The other two names are turned away before any message, even
  // `constructor`, which plain objects inherit.
  load({}, 7499);
  for (const type of ['bar', 'marmur', 'constructor']) press('lpLada', type);
  expect([game.balance, game.shop.lada, lada.type]).toEqual([7499, undefined, 'maly']);
  expect(said()).toEqual(['Za mało pieniędzy: Bar premium kosztuje 7500 zł.']);
});

test('a shorter one waits until its missing end is cleared', () => {
  load({ lada: 'bar', ladyOwned: ['maly', 'bar'] });
  const jar = new Mesh(new BoxGeometry(0.1, 0.17, 0.1).translate(0, 0.085, 0));
  scene.add(jar);
  const m = carry.registerMovable(jar, { kind: 'item' });
  const swaps = (x: number, y = 1.1) => {
    // A successful swap leaves the small counter standing, so each try puts the long one back from
    // the state, which the last try has reset to `bar`.
    hall.reload();
    jar.position.set(x, y, 1.1).add(OFF);
    press('lpLada', 'maly');
    const done = lada.type === 'maly';
    game.shop.lada = 'bar';
    return done;
  };
  // In turn: on the end that goes, at its far left, on the part that stays, and on the floor below
  // the top.
  expect([swaps(0), swaps(-1.42), swaps(2), swaps(0, 0)]).toEqual([false, false, true, true]);
  expect(said()[0]).toBe('Najpierw zdejmij rzeczy z lewego końca lady (ta jest krótsza).');
  // A long case would stand with one end in the air.
  jar.scale.x = 6;
  // The case is now 0.6 wide, so its left edge is at 0.9 and then at 1.05. Its middle is over the
  // small counter both times; the edge decides.
  expect([swaps(1.2), swaps(1.35)]).toEqual([false, true]);
  swaps(0, 0);
  carry.hold(m);
  // A held thing is passed over before its place is even looked at.
  expect(swaps(0)).toBe(true);
  carry.unregister(m);
});

test('a longer one waits until its place is cleared', () => {
  const things = { chair: [0.4, 0.9, 0.4], leaf: [0.3, 0.02, 0.3] } as const;
  const swaps = (size: readonly [number, number, number], x: number, y = 0, z = 1) => {
    // Both counters are owned, so a refusal can come only from what stands in the way and not from
    // money.
    load({ ladyOwned: ['maly', 'dab'] });
    const obj = new Mesh(new BoxGeometry(...size).translate(0, size[1] / 2, 0));
    obj.position.set(x, y, z).add(OFF);
    scene.add(obj);
    const m = carry.registerMovable(obj);
    press('lpLada', 'dab');
    carry.unregister(m);
    return lada.type === 'dab';
  };
  expect(swaps(things.chair, 0.5)).toBe(false);
  expect(said()).toEqual(['Najpierw odsuń to, co stoi na lewo od lady (ta jest dłuższa).']);
  // Before it, beyond its end, and on the counter as it is.
  expect([swaps(things.chair, 0.5, 0, 1.6), swaps(things.chair, -0.1), swaps(things.leaf, 1, 1.1)]).toEqual([
    true,
    true,
    true,
  ]);
});

test('beside the longest one people still get behind it, however small the hall', () => {
  // The hall is smallest where its left wall stands furthest right, hence the greatest of the left
  // edges.
  const left = Math.max(...Object.values(ROOM_X).map(([x]) => x)) + 0.08;
  for (const { w } of Object.values(LADY)) expect(SHOPG.ladaR - w - left).toBeGreaterThanOrEqual(0.9);
});

test('while time stands, a new one is there at once', () => {
  press('lpLada', 'maly');
  // With a step of 0 the growth jumps to 1 at once instead of staying near nothing.
  hall.update(0);
  expect([lada.g?.scale.x, lada.pop]).toEqual([1, undefined]);
});

test('a new one grows to its full size in less than half a second in place of the last one', () => {
  const last = lada.g;
  const jar = new Object3D();
  jar.position.set(2, 1.1, 1).add(OFF);
  scene.add(jar);
  const m = carry.registerMovable(jar, { kind: 'item' });
  press('lpLada', 'maly');
  expect(last?.parent).toBeNull();
  expect(lada.g?.scale.x).toBeLessThan(0.01);
  // 0.2 s at 2.5 growths a second is half way; the swell beyond its size makes that about 0.53.
  pass(0.2);
  expect(lada.g?.scale.x).toBeGreaterThan(0.5);
  // The machine stands on its top all the while; goods come back to it in the end.
  expect(jar.visible).toBe(false);
  const machine = interior.espresso.g.getWorldPosition(new Vector3());
  expect(machine.y).toBeCloseTo(1.1 * (lada.g?.scale.x ?? 0));
  // Full size comes at 0.4 s, but the goods are shown again one frame later, so the time must run
  // a little past it.
  pass(0.25);
  expect([lada.g?.scale.x, lada.pop, jar.visible]).toEqual([1, undefined, true]);
  carry.unregister(m);
  expect(interior.espresso.g.getWorldPosition(machine).y).toBeCloseTo(1.1);
});
