/*
 * Moves things between the hands and the six pocket slots, by slot index or by wheel, and compares
 * `G.hot`, the held thing, the selected slot and the message with what is expected. One world
 * serves all tests; before each, the game gets a chair, a sofa and a jar in slot 2 again. New
 * records go through `sync` before `thing` looks them up.
 */
import { beforeEach, expect, test } from 'vitest';
import { G } from '../../core/state';
import { jar, openWorld } from '../stuff.fixture';

document.body.innerHTML = '<div id="hotbar"></div>';
const w = openWorld();
const { stuff, thing } = w;
/**
 * Queried afresh at each call, since a redraw replaces the elements inside the bar.
 */
const slots = () => [...document.querySelectorAll<HTMLElement>('#hotbar .hs')];
const selected = () => slots().findIndex((slot) => slot.classList.contains('on'));

beforeEach(() => {
  w.play();
  G.furn = [
    { id: 7, type: 'chair', p: [1, 0, 1], ry: 0 },
    { id: 9, type: 'sofa', p: [-2, 0, 1], ry: 0 },
  ];
  G.inv.jars = [jar(8, { name: '<i>Ochra</i> Kush', g: 25 })];
  G.hot = [null, null, 8, null, null, null];
  stuff.sync();
});

test('a thing goes into the slot whose key is pressed', () => {
  stuff.take(thing('f7'));
  stuff.select(4);
  expect([G.hot, stuff.held, stuff.sel]).toEqual([[null, null, 8, null, 'f7', null], null, -1]);
  expect(w.last).toBe('🎒 Krzesło drewniane: schowane do ekwipunku (slot 5).');
  expect(thing('f7').obj.parent).toBeNull();
  expect(w.cols.map((c) => c.mov)).toEqual(['f9']);
});

test('when the slot is taken it goes into the first free one, and that of the slot comes out', () => {
  stuff.take(thing('f7'));
  // Slot 2 holds jar 8, so the chair falls back to the first null, slot 0, and `select` goes on to
  // bring out the jar.
  stuff.select(2);
  expect([G.hot?.[0], stuff.held, stuff.sel]).toEqual(['f7', thing('j8'), 2]);
  // The same key again puts it away.
  stuff.select(2);
  expect([stuff.held, stuff.sel, G.hot?.[2]]).toEqual([null, -1, 8]);
});

test('a jar that went into the selected slot comes out at the first press', () => {
  stuff.select(0);
  G.inv.jars.push(jar(4, { at: { p: [0, 0, 1], ry: 0 } }));
  stuff.sync();
  stuff.take(thing('j4'));
  expect([G.hot?.[0], stuff.held, stuff.sel]).toEqual([4, null, 0]);
  // Slot 0 is already selected, but its jar has not been in the hands yet, so this press must not
  // deselect it.
  stuff.select(0);
  expect([stuff.held, stuff.sel]).toEqual([thing('j4'), 0]);
});

test('what is too large, or has no free slot, stays in the hands', () => {
  stuff.take(thing('f9'));
  stuff.select(0);
  expect(w.last).toBe('Kanapa dwuosobowa nie mieści się w ekwipunku: postaw to (E) albo odłóż (Q).');
  expect(stuff.held).toBe(thing('f9'));
  stuff.back();
  G.inv.jars.push(...[1, 2, 3, 4, 5].map((id) => jar(id)));
  G.hot = [1, 2, 8, 3, 4, 5];
  stuff.sync();
  stuff.take(thing('f7'));
  stuff.select(0);
  expect(w.last).toBe('Ekwipunek pełny (6 miejsc): najpierw coś postaw.');
  expect(stuff.held).toBe(thing('f7'));
});

test('a carton fits whatever is in it', () => {
  stuff.packUnpack(thing('f9'));
  const key = `b${G.boxes[0].id}`;
  stuff.take(thing(key));
  stuff.select(0);
  expect([G.hot?.[0], G.boxes[0].pocket]).toEqual([key, true]);
});

test('the wheel goes from thing to thing, round and round', () => {
  G.inv.jars.push(jar(4));
  G.hot = [null, 4, 8, null, null, null];
  stuff.sync();
  const turn = (d: number) => {
    stuff.wheel(d);
    return stuff.sel;
  };
  // From no selection the search starts at −1 and finds 1, then 2; from 2 it passes 3, 4, 5 and 0
  // to reach 1, and backwards from 1 it wraps round to 2.
  expect([turn(1), turn(1), turn(1), turn(-1)]).toEqual([1, 2, 1, 2]);
  stuff.select(2);
  expect(turn(-1)).toBe(2);
  // With nowhere to go on to, the thing stays in the hands.
  G.hot = [null, null, 8, null, null, null];
  expect([turn(1), stuff.held]).toEqual([-1, thing('j8')]);
});

test('the page shows what is in the slots', () => {
  stuff.take(thing('f7'));
  stuff.select(0);
  stuff.select(2);
  const [chair, , glass] = slots();
  expect(chair.textContent).toBe('1🪑Krzesło drewni');
  // The name is cut at its first space and escaped, so its tags show up as text.
  expect(glass.querySelector('small')?.textContent).toBe('<i>Ochra</i>25 g');
  expect(glass.querySelector('i')?.style.getPropertyValue('--f')).toBe('0.5');
  expect([slots().length, selected(), glass.dataset.k]).toEqual([6, 2, '2']);
});
