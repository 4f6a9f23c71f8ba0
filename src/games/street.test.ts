/*
 * Drives a street through its hints: a test places people with meet, fills the pocket with carry,
 * presses keys of the nearest hint, lets time pass with run, and reads the result from p.tk, the
 * spoken lines, the toasts and the game state. Two clocks are kept apart: run feeds seconds to
 * tick, while ms stands for performance.now and moves only by hand. chance.u replaces the street's
 * random draws and is 0.5 unless a test sets it.
 */
import { type Sprite, Vector3 } from 'three';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { game, jar, joint, openStreet } from './street.fixture';

// Their pages are tested in a browser.
vi.mock('./roll', () => ({ createRoll: () => ({ isOpen: false }) }));
vi.mock('./roll/furniture', () => ({ createRollFurniture: () => ({ tick() {} }) }));

let ms = 0;
beforeEach(() => {
  ms = 5000;
  vi.spyOn(performance, 'now').mockImplementation(() => ms);
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

// Columns are metres ahead, metres aside, what is laid over the person, and whether a hint is
// expected. At 1.5 ahead the aim ends between 0.37 and 0.4 aside. Leaving the city does not itself
// rule a person out; being in a doorway or boarding does.
test.each([
  ['before the player', 1.5, 0, {}, true],
  ['at the edge of the aim', 1.5, 0.37, {}, true],
  ['beside it', 1.5, 0.4, {}, false],
  ['out of reach', 2.9, 0, {}, false],
  ['behind the player', -1.5, 0, {}, false],
  ['a customer', 1.5, 0, { cust: {} }, false],
  ['on a bench', 1.5, 0, { phase: 'psit' }, false],
  ['on the way to one', 1.5, 0, { phase: 'park' }, true],
  ['on the way out of the city', 1.5, 0, { phase: 'exit' }, true],
  ['in the door of a house', 1.5, 0, { phase: 'exit', portal: { door: {} }, path: [{}] }, false],
  ['getting on the tram', 1.5, 0, { phase: 'exit', over: [-9, 9, 12, 14] }, false],
  ['hurt', 1.5, 0, { hurt: {} }, false],
])('somebody %s is aimed at or not', (_, ahead, aside, state, seen) => {
  const { meet, read } = openStreet();
  Object.assign(meet(0, ahead, aside), state);
  expect(read()).toBe(seen ? '😎 Luzak|E zagadaj|' : undefined);
});

test('of two the nearer one, and nobody who is out of sight', () => {
  const { meet, read } = openStreet({ people: 2 });
  meet(0, 2, 0, 'emeryt');
  const near = meet(1, 1, 0, 'kurier');
  expect(read()).toContain('Luzak');
  // The nearer one is still there but invisible, so the aim has to pass on to the one behind.
  near.o.visible = false;
  expect(read()).toContain('Emeryt');
});

// The person is put 1.5 straight ahead, a distance that is aimed at in the open, so what stands
// between them makes the difference.
test.each([
  ['in the hall, before its window', 0.9, 7.2],
  ['in the grow room, before the wall to the yard', -3, -9.9],
])('nobody outside is aimed at %s', (_, x, z) => {
  const { meet, stand, read } = openStreet();
  stand(x, z);
  meet().o.position.set(x, 0, z + 1.5);
  expect(read()).toBeUndefined();
});

test('through the open entrance people on the pavement are aimed at, also from the hall', () => {
  const { meet, stand, read } = openStreet();
  stand(0.2, 7.2);
  const p = meet();
  p.o.position.set(0.3, 0.12, 8.9);
  expect(read()).toContain('zagadaj');
  // Half a step aside the front is in the way.
  stand(0.9, 7.2);
  // Again 0.1 aside and 1.7 ahead, as in the first half; only the line of sight has changed.
  p.o.position.x = 1;
  expect(read()).toBeUndefined();
});

test('a refusal, and two minutes of the page until the next try', () => {
  const { meet, chance, press, said, read, run } = openStreet();
  const p = meet(0, 1.5, 0, 'biznes');
  // Just above the 0.3 at which this personality still agrees further down.
  chance.u = 0.301;
  press('E');
  expect(said).toEqual(['Nie mam czasu!']);
  expect([p.stop, p.idle, p.tk]).toEqual([1.5, 'Idle_No_Loop', undefined]);
  // The street alone does not count p.stop down; that takes a run with the whole city.
  run(1);
  expect(p.stop).toBe(1.5);

  chance.u = 0.3;
  // One millisecond short of two minutes. The refusal counted as a talk, while this early try adds
  // nothing, so talks stays at 1.
  ms += 119_999;
  press('E');
  expect([said.at(-1), game().street?.talks]).toEqual(['Już gadaliśmy 🙂', 1]);
  ms++;
  press('E');
  expect([said.at(-1), game().street?.talks]).toEqual(['Tak? Mam minutę.', 2]);
  expect(p.tk).toMatchObject({ st: 'hi', bud: 166 });
  expect(read()).toBe(
    '💼 Biznesmen|X pożegnaj się|Nie masz nic przy sobie: weź słoik z regału do ekwipunku (1–6) albo skręć jointa przy stoliku do skręcania.|',
  );
  // With an empty pocket E has nothing to hand over and only draws a remark.
  press('E');
  expect(said.at(-1)).toBe('No i? 🤷');
});

test('a refusal is read to its end, also when it breaks off a chat and they walk on', () => {
  const { meet, chance, press, said, run } = openStreet({ people: 2 });
  const p = meet(0, 1.5, 0, 'biznes');
  const friend = meet(1, 1.5, 1.1);
  // Both sides of the chat must point at each other, as the refusal has to break it off for a
  // person who is already standing still.
  Object.assign(p, { convo: { with: friend, t: 0.4 }, stop: 9, chatCd: 99 });
  Object.assign(friend, { convo: { with: p, t: 99 }, stop: 9, chatCd: 99 });
  chance.u = 0.9;
  press('E');
  // After 2.4 seconds the stop has run out but the words still hang there; they vanish within the
  // next 0.4.
  run(2.4, true);
  expect([said, p.stop > 0, p.bub?.visible]).toEqual([['📞 Przepraszam, mam call.'], false, true]);
  run(0.4, true);
  expect(p.bub?.visible).toBe(false);
});

test('a tasting from a jar, and grams sold', () => {
  const { meet, carry, press, read, run, said, toasts, calls, chance } = openStreet();
  const p = meet(0, 1.5, 0, 'turysta');
  // The first jar is a hair below the 0.3 g of a sample and the second is mouldy, so two of the
  // four are on offer. The third one's name carries a '<' to show where text is escaped.
  carry([jar(1, { g: 0.299 }), jar(2, { mold: 1 }), jar(3, { name: 'Kush <b>', q: 0.7, g: 2.8 }), jar(4)]);
  const { buds } = game();
  press('E');
  expect(read()).toBe('🧳 Turysta|E daj próbkę (0,3 g Kush &lt;b>) · Q inny towar (1/2) · X pożegnaj się|');
  press('Q');
  expect(read()).toContain('Leśny Kush) · Q inny towar (2/2)');
  // The choice wraps round: a second Q returns to the first jar on offer.
  press('Q');
  press('E');
  // 2.8 g less the sample of 0.3 g.
  expect(game().inv.jars[2].g).toBe(2.5);
  expect(p).toMatchObject({ idle: 'Consume', tk: { st: 'smoke', q: 0.7 } });
  expect(read()).toBe('🧳 Turysta · Kush &lt;b>|Próbuje… poczekaj chwilę.|');
  expect(calls).toEqual(['change', 'dirty']);

  // The verdict falls between 5.4 and 5.6 seconds after the sample.
  run(5.4);
  expect(p.tk?.st).toBe('smoke');
  run(0.2);
  expect(p).toMatchObject({ idle: 'Yes', tk: { st: 'liked', lv: 2, bud: 170 } });
  expect(read()).toBe(
    '🧳 Turysta · Kush &lt;b>|😍 bardzo mu smakuje · budżet ok. 170 zł|E sprzedaj 2 g za 80 zł · Q inny towar · X zaproś do lokalu|',
  );
  chance.u = 0;
  press('E');
  // Two grams at the fixture's 40 make 80, and 2.5 - 2 leaves 0.5 g in the jar.
  expect([game().inv.jars[2].g, game().buds - buds, game().sold]).toEqual([0.5, 80, 2]);
  // The ledger keeps the name as it is, while the toast below has it escaped. The strain is a text
  // here but a number in p.fan.
  expect(game().fin.ledger.at(-1)).toMatchObject({
    t: 'in',
    c: 'Ulica',
    a: 80,
    n: 'Turysta: 2 g Kush <b>',
    g: 2,
    s: '11',
  });
  expect(game().street).toEqual({ talks: 1, samples: 1, gifts: 0, g: 2, zl: 80, fans: 1 });
  expect(toasts).toEqual(['💶 Ulica: 2 g Kush &lt;b> za 80 zł.']);
  expect(said.at(-1)).toBe('💶 Dzięki! Wpadnę do lokalu.');
  expect(p).toMatchObject({ stop: 2.6, idle: 'Yes', met: ms, fan: { s: 11 }, fanT: 20, tk: { st: 'done' } });
  run(1);
  expect([p.stop, read()]).toEqual([2.6, '🧳 Turysta · Kush &lt;b>|E zagadaj|']);
});

// Columns are the liking, the budget, grams in the jar, the price of a gram and the offer. With
// 100 to spend at 40 a gram, two grams fit and a third would not. With plenty of both, lv 2 gets 3
// g and lv 1 gets 1 g; 3 × 33.5 = 100.5 is rounded to 101. A budget of 39 or a jar of 0.9 g cannot
// cover one gram, so nothing is for sale.
test.each([
  ['loved', 2, 100, 2.5, 40, '2 g za 80 zł'],
  ['loved, and much of it', 2, 500, 50, 33.5, '3 g za 101 zł'],
  ['liked', 1, 500, 50, 40, '1 g za 40 zł'],
  ['with a small budget', 2, 39, 50, 40, null],
  ['out of an almost empty jar', 2, 500, 0.9, 40, null],
] as const)('the offer to somebody who %s', (_, lv, bud, g, price, offer) => {
  const { meet, carry, sales, read, press } = openStreet();
  const p = meet();
  carry([jar(1, { g })]);
  sales.sugg.mockReturnValue(price);
  press('E');
  // Writes the verdict straight into the talk, which spares the tasting and fixes the liking and
  // budget.
  Object.assign(p.tk ?? {}, { st: 'liked', lv, bud });
  if (offer) expect(read()).toContain(`E sprzedaj ${offer} · X`);
  else expect(read()).toMatch(/zł\|X zaproś do lokalu\|$/);
});

test('the best joint as a gift; the next one is too dear, then sold', () => {
  const { meet, carry, sales, chance, press, read, run, said, toasts } = openStreet();
  const p = meet(0, 1.5, 0, 'biznes');
  const best = joint(2, { q: 1, roll: 1, name: 'Haze' });
  // The best one lies in the middle, so neither the first nor the last can be picked by accident.
  carry([], [joint(1), best, joint(3, { kind: 'cone', roll: 0.4 })]);
  chance.u = 0;
  press('E');
  expect(read()).toContain('|F daj jointa ★★★★★ · X pożegnaj się|');
  // With no jar on offer, E does what the hint shows for F.
  press('E');
  expect(game().inv.joints?.map(({ id }) => id)).toEqual([1, 3]);
  // The quality of a very well rolled joint may go above 1.
  expect(p.tk?.q).toBeCloseTo(1.14);
  run(5.6);
  expect(p.tk).toMatchObject({ lv: 2, bud: 100, name: 'Haze', strain: 7 });

  // One more than the budget of 100: the offer is turned down, but the talk stays open and the
  // joint in the pocket.
  sales.jointPrice.mockReturnValue(101);
  press('F');
  expect([said.at(-1), p.tk?.st, game().inv.joints?.length]).toEqual([
    '😅 Za drogo jak dla mnie…',
    'liked',
    2,
  ]);
  // A price equal to the budget is accepted. The shift drops joint 1, so the cone is the one sold.
  sales.jointPrice.mockReturnValue(100);
  game().inv.joints?.shift();
  expect(read()).toContain('|F sprzedaj jointa za 100 zł · X zaproś do lokalu|');
  press('E');
  expect(game().inv.joints).toEqual([]);
  expect(toasts).toEqual(['💶 Ulica: cone Mango za 100 zł.']);
  expect(game().fin.ledger.at(-1)).toMatchObject({ a: 100, n: 'Biznesmen: cone Mango', g: undefined });
  expect(game().street).toEqual({ talks: 1, samples: 0, gifts: 1, g: 0, zl: 100, fans: 1 });
  // sold counts grams of herb, so a joint leaves it at 0.
  expect([game().sold, p.tk?.st]).toEqual([0, 'done']);
});

test('bad herb: a shake of the head, and gone without a word after six seconds', () => {
  const { meet, carry, press, read, run, said } = openStreet();
  const p = meet();
  carry([jar(1, { q: 0.1 })]);
  press('E');
  press('E');
  run(5.6);
  expect([said.at(-1), p.idle]).toEqual(['🤢 Nie, nie, dzięki.', 'Idle_No_Loop']);
  expect(read()).toContain('|Nie zasmakowało. X pożegnaj się|');
  const words = said.length;
  // That makes 11.4 seconds since the sample and at most six since the verdict; the next 0.3 takes
  // it past six.
  run(5.8);
  expect(p.tk?.st).toBe('nope');
  run(0.3);
  expect([p.tk?.st, said.length]).toEqual(['done', words]);
});

test('a talk ends by itself when nothing is offered, or when the player walks off', () => {
  const { street, meet, press, read, run, said, stand, chance } = openStreet({ people: 2 });
  const p = meet();
  meet(1, 2.5, 9, 'emeryt');
  chance.u = 0.1;
  press('E');
  // Many frames without time must not use up any patience; it runs out by seconds, between 24.9
  // and 25.1.
  for (let i = 0; i < 300; i++) street.tick(0);
  run(24.9);
  expect(p.tk?.st).toBe('hi');
  run(0.2);
  expect([p.tk?.st, said.at(-1)]).toEqual(['done', 'Dobra, lecę. Na razie!']);

  // Without this the next E would only hear that they have just talked.
  ms += 120_000;
  press('E');
  // Still within earshot: wherever the player looks.
  stand(-6, 14.4);
  expect(read()).toContain('pożegnaj się');
  stand(-6, 14.6);
  expect(read()).toBeUndefined();
  run(0.1);
  expect(p.tk?.st).toBe('hi');
  stand(-6, 15.6);
  run(0.1);
  expect([p.tk?.st, said.at(-1)]).toEqual(['done', 'No to cześć…']);
});

test('nothing is given or sold through a hint whose moment has passed', () => {
  const { meet, carry, press, street, run, stand } = openStreet();
  const p = meet();
  carry([jar(1)], [joint(2)]);
  press('E');
  // Kept from before the player leaves. Its actions must check the talk again when called, or the
  // jar and the joint would still be used up.
  const old = street.nearest();
  stand(-6, 30);
  run(0.1);
  old?.act?.();
  old?.key?.KeyF();
  old?.key?.KeyX();
  expect([p.tk?.st, game().inv.jars[0].g, game().inv.joints?.length]).toEqual(['done', 50, 1]);
});

test('in the city: out of a chat into the talk, held as long as it lasts, and on the way after it', () => {
  const { site, meet, carry, press, run } = openStreet({ people: 2 });
  const p = meet();
  const friend = meet(1, 1.5, 1.1);
  Object.assign(p, { convo: { with: friend }, stop: 9, look: 0.9 });
  Object.assign(friend, { convo: { with: p }, stop: 9, chatCd: 99 });
  carry([jar(1)]);
  press('E');
  run(0.2, true);
  // Both sides are let go, and the friend no longer has to stand.
  expect([p.convo, friend.convo, friend.stop > 0]).toEqual([undefined, undefined, false]);

  const { x, z } = p.o.position;
  // Short enough for the 25 seconds of patience; the sample then opens a new stretch, of which
  // tasting takes about 5.5.
  run(20, true);
  press('E');
  run(20, true);
  expect(p.tk?.st).toBe('liked');
  expect(Math.hypot(p.o.position.x - x, p.o.position.z - z)).toBeLessThan(0.3);
  // Eye to eye.
  expect(Math.abs(Math.cos(p.o.rotation.y) + 1)).toBeLessThan(0.05);
  // The rotation was close to half a turn, facing back along -z to the player. X now ends the
  // talk.
  press('X');
  // Removes the friend, so nobody is left to start another chat with.
  site.peds.splice(1);
  run(2.4, true);
  expect(p.stop).toBeGreaterThan(0);
  run(3, true);
  expect(Math.hypot(p.o.position.x - x, p.o.position.z - z)).toBeGreaterThan(1);
});

test('whoever is stopped on the way out of the city goes on there', () => {
  const { meet, press, run } = openStreet();
  const p = meet();
  p.path = [new Vector3(4, 0, 9.5), new Vector3(9, 0, 9.5)];
  Object.assign(p, { phase: 'exit', wait: 0 });
  press('E');
  // Three seconds of the whole city pass and neither point of the path is used up: the talk holds
  // the walk without discarding the way.
  run(3, true);
  expect([p.tk?.st, p.path.length]).toEqual(['hi', 2]);
  press('X');
  // Moving from x = -6 towards the first point at x = 4 shows that the old path is taken up again.
  run(5, true);
  expect([p.phase, p.o.position.x > -5.5]).toEqual(['exit', true]);
});

test('a fan comes to the shop while it is open, as a better customer', () => {
  const { site, shop, sales, meet, carry, chance, press, run } = openStreet();
  // Passers-by do not enter.
  shop.sales.enterChance.mockReturnValue(0);
  shop.sales.newCustomer.mockReturnValue({ type: 'bywalec', budget: 99, frac: 0.9, spent: 0, buys: 0 });
  sales.enterChance.mockReturnValue(0);
  const p = meet();
  carry([jar(1)]);
  press('E');
  press('E');
  run(6);
  // An invitation after a good tasting makes a fan without any sale.
  press('X');
  expect([p.fan, p.fanT, game().street?.fans]).toEqual([{ s: 11 }, 50, 1]);
  chance.u = 0;
  run(49, true);
  expect(p.fanT).toBeGreaterThan(0);
  // Well past the 50 of fanT, but with an enterChance of 0 the fan stays outside and remains a fan
  // for later tries.
  run(120, true);
  expect([Boolean(p.toShop), p.fan]).toEqual([false, { s: 11 }]);

  sales.enterChance.mockReturnValue(0.01);
  // Ends as soon as the person is a customer; the 3000 seconds only keep a failure from running on
  // forever.
  for (let s = 0; s < 3000 && !p.cust; s++) run(1, true);
  // Being a fan lifts the budget from 99 to 129 and frac from 0.9 to 1, and the strain tasted
  // becomes the favourite.
  expect(p.cust).toMatchObject({ fan: true, fav: 11, budget: 129, frac: 1 });
  expect([p.fan, site.peds.length]).toEqual([null, 1]);
});

test('whoever is struck while tasting neither judges nor buys, and the talk is over without a word', () => {
  const { meet, carry, press, said, read, run } = openStreet();
  const p = meet();
  carry([jar(1)]);
  press('E');
  press('E');
  run(2);
  p.hurt = { mode: 'ko' };
  const lines = said.length;
  // Far beyond the end of a tasting, so a verdict would have been spoken by now.
  run(9);
  expect([p.tk?.st, said.length, read()]).toEqual(['done', lines, undefined]);
  expect([p.fan, game().street?.zl]).toEqual([undefined, 0]);
});

test('a fan who runs from a blow does not turn to the shop', () => {
  const { meet, run } = openStreet();
  const p = meet();
  Object.assign(p, { fan: { s: 11 }, fanT: 1, stop: 0, hurt: { mode: 'flee' } });
  const { path } = p;
  // Long enough for a fanT of 1 to run out; once hurt is cleared, two more seconds are enough to
  // turn to the shop.
  run(3);
  expect([p.toShop, p.path]).toEqual([undefined, path]);
  p.hurt = undefined;
  run(2);
  expect(p.toShop).toBe(true);
});

test('smoke rises from the mouths of those who taste, fourteen puffs at most', () => {
  const { site, meet, carry, press, run } = openStreet({ people: 9 });
  // Taken after the street was made, so the puffs, which are created up front, are already among
  // them.
  const before = new Set(site.world.children);
  const puffs = () =>
    site.world.children.filter(
      (o) => o.userData.noCollide && (o as Sprite).isSprite && o.visible,
    ) as Sprite[];
  const p = meet();
  carry([jar(1)]);
  press('E');
  press('E');
  // A puff needs more than 0.6 seconds on the count, so exactly 0.6 gives none and the next tick
  // gives the first.
  run(0.6);
  expect(puffs()).toHaveLength(0);
  run(0.1);
  const [first] = puffs();
  // Still at mouth height: within a tick the puffs in the air move before a new one is set off.
  expect(first.position.y).toBeCloseTo(0.12 + 1.55 * p.o.scale.y);
  run(1, false, 0.1);
  // One second at 0.35 a second lifts it from 0.12 to 0.47, the size grows to 0.12 + 0.22 = 0.34,
  // and 1.2 of its 2.2 seconds remain.
  expect(first.position.y).toBeCloseTo(0.47 + 1.55 * p.o.scale.y);
  expect(first.scale.x).toBeCloseTo(0.34);
  expect(first.material.opacity).toBeCloseTo((0.55 * 1.2) / 2.2);

  for (const other of site.peds) Object.assign(other, { tk: { ...p.tk, sm: 99 } });
  for (const [i] of site.peds.entries()) meet(i);
  // The count is shared, so nine smokers add 9 × 0.2 = 1.8 a tick. That asks for more puffs than
  // can fade in time, and further ones are dropped.
  run(4, false, 0.2);
  expect(puffs()).toHaveLength(14);
  for (const other of site.peds) Object.assign(other, { tk: undefined });
  // A little longer than the 2.2 seconds a puff lasts.
  run(2.3);
  expect(puffs()).toHaveLength(0);
  // Puffs are reused, so even the rush has added none to the world.
  expect(site.world.children.every((o) => before.has(o) || !o.userData.noCollide)).toBe(true);
});
