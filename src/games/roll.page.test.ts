/*
 * Plays the rolling overlay in a real page, from the choice of jar and paper to the joint in the
 * pocket, and then the furniture that opens it. `openRolling` sets a new game and keeps the
 * messages and callbacks that the tests compare; the shared `table` must be assigned before any
 * helper is used, since they all read it. Several tests act in the gap between the last stroke and
 * the result, when nothing has been taken from the stock yet. Strokes and keys go through real
 * events, so layout and timing count.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { accInit, accLeft } from '../core/acc';
import { G, setG } from '../core/state';
import { newState } from '../core/state/newgame';
import type { Movable } from '../player/types';
import { makeFurniture } from '../room/furniture';
import '../shell/styles/page.css';
import { createRollFurniture } from './roll/furniture';
import { jarOf, openRolling } from './roll.fixture';

let table: ReturnType<typeof openRolling>;
/**
 * An element that isn't there reads as '', which lets `waitUntil` wait for one to appear.
 */
const text = (selector: string) => table.page.querySelector(selector)?.textContent ?? '';
/**
 * Values come in the order of the page: jar, paper, filter, grams. Without jars the list is one
 * shorter.
 */
const chosen = () => [...table.page.querySelectorAll('.on')].map((b) => (b as HTMLElement).dataset.v);
const wait = (seconds: number) => new Promise((done) => setTimeout(done, 1000 * seconds));

afterEach(() => {
  table.roll.close();
  table.page.remove();
});

/** To the end of the glue; the result comes 0.6 s later. */
async function rollPaper() {
  // Each stage takes only its own gesture, so the status line is awaited before the keys and
  // before the last stroke.
  const { click, circle, spread, key, stroke } = table;
  click('start');
  circle(500, 300, 4.1);
  spread();
  await vi.waitUntil(() => text('#rlS').startsWith('Zwijanie'));
  for (let n = 0; n < 3; n++) key('Space');
  await vi.waitUntil(() => text('#rlS').startsWith('Poliż'));
  // Fifteen points, 49 units apart, from 155 to 841.
  stroke(...Array.from({ length: 15 }, (_, i): [number, number] => [155 + 49 * i, 300]));
}

test('only what can be rolled is offered, and the choice outlives the overlay', () => {
  // Jar 1 is under the least amount of 0.5 g and jar 2 is mouldy, so neither is offered. The name
  // of jar 3 must show up as text, not as bold type.
  table = openRolling([
    jarOf(1, { g: 0.4 }),
    jarOf(2, { mold: 1 }),
    jarOf(3, { name: '<b>Mgła</b>', g: 0.6 }),
    jarOf(4),
  ]);
  const { click, roll, said } = table;
  const jars = [...table.page.querySelectorAll<HTMLElement>('[data-a="jar"]')].map((b) => b.textContent);
  expect(jars).toEqual(['<b>Mgła</b> · 0.6 g', 'Leśny Kush · 12.4 g']);
  expect(chosen()).toEqual(['3', 'papers', '', '0.7']);
  // Jar 3 holds 0.6 g and the size chosen at first is 0.7, so the start is refused.
  click('start');
  expect(said).toEqual(['! W słoiku jest tylko 0,6 g.']);

  click('jar', 4);
  click('sku', 'conesPk');
  click('sku', 'papersBr');
  click('filt', 'filt6k');
  click('g', 1);
  roll.close();
  roll.open();
  expect(chosen()).toEqual(['4', 'papersBr', 'filt6k', '1']);
  // The chosen paper and filter are gone from the stock: the choice falls back to what is left,
  // and only the size of 1 g stays.
  Object.assign(G.inv, { acc: { cones: 1 }, accOpen: {} });
  G.inv.jars = [];
  roll.open();
  expect(chosen()).toEqual(['cones', '', '1']);
  expect(text('#rlP')).toContain('Brak suszu w słoikach (min. 0,5 g).');
  expect(table.page.querySelector<HTMLButtonElement>('[data-a="start"]')?.disabled).toBe(true);
});

test('of a hundred jars the chosen one is in sight, and what is chosen besides moves none of them', async () => {
  table = openRolling(Array.from({ length: 100 }, (_, i) => jarOf(i + 1)));
  const { page, click, roll } = table;
  // Looked up anew each time, because a click may draw the list again and leave an old element
  // behind.
  const list = () => page.querySelector('.jars') as HTMLElement;
  const isInSight = () => {
    const { top, bottom } = (list().querySelector('.on') as HTMLElement).getBoundingClientRect();
    const frame = list().getBoundingClientRect();
    return top >= frame.top && bottom <= frame.bottom;
  };
  const frame = () => new Promise(requestAnimationFrame);
  list().scrollTop = 700;
  // Browsers send scroll events with the next frame, so the new position is known to listeners
  // only after it.
  await frame();
  // The first jar whose top edge isn't cut off; clicking it gives no reason to scroll.
  const [first] = [...list().children].filter(
    (jar) => jar.getBoundingClientRect().top >= list().getBoundingClientRect().top,
  );
  click('jar', (first as HTMLElement).dataset.v);
  click('g', 1);
  await frame();
  expect([list().scrollTop, isInSight()]).toEqual([700, true]);

  // Another look around, and the panel comes up again.
  list().scrollTop = 0;
  await frame();
  roll.close();
  roll.open();
  expect(isInSight()).toBe(true);

  // It is empty: the first one takes its place.
  G.inv.jars = G.inv.jars.filter(({ id }) => id !== Number((first as HTMLElement).dataset.v));
  // Any choice draws the panel again, and that is when the loss of the chosen jar shows.
  click('g', 0.5);
  await frame();
  expect([chosen()[0], list().scrollTop]).toEqual(['1', 0]);
});

test('a paper is rolled from jar to pocket', async () => {
  // Exactly one joint's worth, so the jar ends at 0.
  table = openRolling([jarOf(4, { g: 0.7 })]);
  table.click('filt', 'filt6k');
  // The joint takes its id from the counter as it stood before rolling.
  const { seq } = G;
  await rollPaper();
  // The glue is done, but herb and papers are still untouched; they go down together with the
  // result.
  expect([G.inv.jars[0].g, accLeft(G, 'papers')]).toEqual([0.7, 64]);
  await vi.waitUntil(() => text('h2'));
  expect(text('h2')).toBe('Gotowe: joint Leśny Kush 0,7 g');
  expect(text('#rlP')).toContain('Masz przy sobie: 1 jointa.');
  expect([G.inv.jars[0].g, accLeft(G, 'papers'), accLeft(G, 'filt6k'), G.rolled]).toEqual([0, 63, 59, 1]);
  const [joint] = accInit(G).joints;
  expect(joint).toMatchObject({
    id: seq,
    name: 'Leśny Kush',
    g: 0.7,
    q: 0.8,
    kind: 'paper',
    fcol: '#26231f',
  });
  expect(joint.roll).toBeGreaterThan(0.3);
  // The key must be absent altogether, not merely false.
  expect('auto' in joint).toBe(false);
  table.click('again');
  expect(text('#rlT')).toBe('🌿 Stolik do skręcania');
  expect(table.calls).toEqual(['open', 'change']);
});

test('what was taken meanwhile makes no joint, and what is left stays', async () => {
  table = openRolling([jarOf(4)]);
  table.click('filt', 'filt6k');
  await rollPaper();
  // Swapped before the result comes: papers remain, but the chosen filter does not. One thing
  // lacking is enough to refuse, and then neither the herb nor the 32 papers are touched.
  Object.assign(G.inv, { acc: { papers: 1 }, accOpen: {} });
  await vi.waitUntil(() => table.said.length);
  expect(table.said).toEqual(['! Zabrakło suszu, bletek albo filterków.']);
  expect([G.inv.jars[0].g, accLeft(G, 'papers'), accInit(G).joints.length]).toEqual([12.4, 32, 0]);
  expect(chosen()).toContain('papers');
});

test('Escape closes at any time, also while the result is on its way', async () => {
  table = openRolling([jarOf(4)]);
  const heard = vi.fn();
  // Listens on the window, where a key arrives only if the overlay lets it through. While it is
  // open, neither W nor the Escape that closes it may get there; afterwards W does.
  addEventListener('keydown', heard);
  await rollPaper();
  table.key('KeyW');
  table.key('Escape');
  expect(table.roll.isOpen).toBe(false);
  // Longer than the 0.6 s the result takes, so a joint that was still coming would have arrived.
  await wait(0.8);
  expect([accInit(G).joints.length, G.inv.jars[0].g, table.calls]).toEqual([0, 12.4, ['open', 'close']]);
  expect(heard).not.toHaveBeenCalled();
  table.key('KeyW');
  expect(heard).toHaveBeenCalledOnce();
  removeEventListener('keydown', heard);
});

test('what is held down is let go with the window', async () => {
  table = openRolling([jarOf(4)]);
  table.click('sku', 'cones');
  table.click('start');
  table.circle(500, 300, 4.1);
  for (let layer = 0; layer < 3; layer++) {
    table.key('Space');
    // No keyup is ever sent; the blur alone ends each press before the next begins.
    dispatchEvent(new Event('blur'));
  }
  await vi.waitUntil(() => text('#rlS').startsWith('Skręć końcówkę'));
});

test('another game takes the overlay away with what was going on', async () => {
  table = openRolling([jarOf(4)]);
  await rollPaper();
  // Both games are looked at afterwards: the pending result may land neither in the one it began
  // in nor in the new one.
  const old = G;
  setG(newState(false, 'kariera'));
  await wait(0.8);
  expect([table.roll.isOpen, accInit(old).joints.length, accInit(G).joints.length]).toEqual([false, 0, 0]);
});

test('a pointer works where the table shows it, on a wide and on a tall canvas', async () => {
  table = openRolling([jarOf(4)]);
  // The first canvas leaves empty bands at the sides, the second above and below. At 200 by 480
  // the scale is 0.2, so the table is 120 px high with 180 px free on either side of it; a mapping
  // that ignored the bands would miss the small circle.
  for (const [width, height] of [
    [480, 200],
    [200, 480],
  ]) {
    table.page.style.cssText = `right:auto;bottom:auto;width:${width}px;height:${height}px`;
    table.click('start');
    await vi.waitUntil(() => table.page.querySelector('canvas')?.clientWidth === width);
    // The style has taken effect by now, but the table needs a moment to follow its new size.
    await wait(0.1);
    table.circle(500, 300, 4.1, 31);
    expect(text('#rlS')).toContain('Rozsyp susz');
    // Back to the choice, so that the next size can start afresh.
    table.roll.open();
  }
});

test('the machine is set up, shown and stopped in the same overlay', () => {
  table = openRolling([jarOf(4)], 'machine');
  const { click, roll } = table;
  expect(text('#rlT')).toBe('⚙️ Automat do skręcania');
  click('n', 20);
  click('auto');
  // Starting the machine closes the overlay, while the job lives on in the game.
  expect([roll.isOpen, G.rollJob?.left, table.calls]).toEqual([false, 20, ['open', 'close']]);
  roll.open('machine');
  expect(text('.job span')).toBe('Automat pracuje: Leśny Kush · zostało 20 szt.');
  click('stop');
  expect([G.rollJob, text('.job')]).toEqual([null, '']);
});

test('table, machine and rack answer when they stand; the gift comes once', () => {
  table = openRolling([jarOf(4)]);
  table.roll.close();
  document.body.className = 'fps';
  const movables = new Map<string, Movable>();
  const put = (type: string) => {
    const m = { type: 'furn', rec: { type }, obj: makeFurniture(type) } as unknown as Movable;
    movables.set(type, m);
    // Having a parent is what makes a piece count as standing; the bench around it serves only as
    // that parent. Taking the desk out of it further down silences its key and its hint.
    makeFurniture('bench').add(m.obj);
    return m;
  };
  const [desk, machine, rack, bench] = ['rolltable', 'rollmachine', 'accrack', 'bench'].map(put);
  const gifts: unknown[] = [];
  const shop = { accShown: () => ['papers'], accRacks: () => 0 };
  const furniture = createRollFurniture({
    G: () => G,
    roll: table.roll,
    sales: shop,
    stuff: { deliver: (order) => gifts.push(order), carry: { movables } },
    toast: (markup) => table.said.push(markup),
    esc: String,
  });
  // Every tag turns into a bar, so two bars in a row are two tags with nothing between them.
  const hint = (m: Movable) => furniture.furnHint(m)?.replace(/<[^>]+>/g, '|');
  expect(hint(desk)).toContain('|R| skręć jointa · bletki 96 · cones 6 · filterki 60 · przy sobie 0|');
  expect(hint(machine)).toContain('||R| ustaw partię · bletki 96 · cones 6|');
  expect(hint(rack)).toContain(
    '|wystawione: 1 rodzaj · klienci dokupują przy kasie · postaw go w sali lokalu|',
  );
  expect([furniture.furnHint(bench), furniture.furnHint(null)]).toEqual([null, null]);

  const chip = document.getElementById('jChip') as HTMLElement;
  const told = () => table.said.filter((text) => text.includes('Prezent')).length;
  // A message is already on the screen. The gift is delivered at once, but word of it waits until
  // that message is gone, and two more ticks tell it only once.
  document.body.insertAdjacentHTML('beforeend', '<div id="toast"><div class="card">Kariera: …</div></div>');
  furniture.tick(0.1);
  expect([gifts.length, told()]).toEqual([1, 0]);
  document.getElementById('toast')?.remove();
  furniture.tick(0.1);
  furniture.tick(0.1);
  expect(told()).toBe(1);
  expect(gifts).toMatchObject([{ id: 0, items: [{ kind: 'furn', id: 'rolltable', qty: 1 }] }]);
  // With no joints and no job there is nothing to show; a job alone brings the chip up, even at 0
  // joints.
  expect(getComputedStyle(chip).display).toBe('none');
  G.rollJob = { jarId: 4, name: 'Kush', sku: 'papers', filt: null, g: 0.5, left: 4, t: 9 };
  furniture.tick(0.1);
  expect([getComputedStyle(chip).display, chip.textContent]).toEqual([
    'block',
    '🚬 0 jointów przy sobie · ⚙️ automat: 4',
  ]);
  expect(hint(machine)).toContain('|pracuje: Kush, zostało 4 szt. · |R| zmień partię · bletki 96');

  // A key that isn't used is answered with false, and so is the right key at the wrong piece.
  expect([furniture.furnKey(machine, 'KeyE'), furniture.furnKey(bench, 'KeyR')]).toEqual([false, false]);
  expect(table.roll.isOpen).toBe(false);
  expect(furniture.furnKey(machine, 'KeyR')).toBe(true);
  expect(text('#rlT')).toBe('⚙️ Automat do skręcania');
  desk.obj.removeFromParent();
  expect([furniture.furnKey(desk, 'KeyR'), furniture.furnHint(desk)]).toEqual([false, null]);
  document.body.className = '';
  // The chip hangs outside the overlay's page, so `afterEach` would leave it behind.
  chip.remove();
});
