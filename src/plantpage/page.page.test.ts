/*
 * Runs the real page in a browser: its markup is put into the document, `main` is imported once,
 * and the tests work it through clicks, events and `window.ostrel`. They share that one page and
 * depend on their order, since plants sown or harvested in one test are still so in the next. Time
 * stands still except for a few frames in the harvest test, so the plants change only where a test
 * changes them.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import html from '../../zrodlo-ostrel.html?raw';
import '../shell/styles/theme.css';
import './style.css';

/**
 * Throws instead of giving null, so a missing element fails with its selector in the message.
 */
const $ = <T extends HTMLElement = HTMLElement>(selector: string) => {
  const found = document.querySelector<T>(selector);
  if (!found) throw new Error(`no ${selector}`);
  return found;
};
const press = (selector: string) => $(selector).click();
/**
 * Resolves after `n` animation frames: `next` runs once at the start without a frame, and every
 * further run takes one.
 */
const frames = (n: number) =>
  new Promise<void>((done) => {
    const next = () => (n-- ? requestAnimationFrame(next) : done());
    next();
  });

beforeAll(async () => {
  document.body.innerHTML = new DOMParser().parseFromString(html, 'text/html').body.innerHTML;
  // Imported only now because `main` looks up its elements while it loads; a static import would
  // run before the markup is there.
  await import('./main');
  window.ostrel.setPlaying(false);
});
// The microscope tests may leave the page in the other mode, in which clicks on the canvas select
// nothing.
beforeEach(() => window.ostrel.mode('plant'));

test('three plants in different phases await the user', () => {
  const { pots } = window.ostrel;
  expect(pots.map(({ plant }) => plant?.phase())).toEqual([
    'kwitnienie · nabieranie masy',
    'wegetacja',
    'kwitnienie · nabieranie masy',
    undefined,
  ]);
  expect($('#pots .on').textContent).toContain('Fioletowa Zorza');
  expect($('#tabStan h2').textContent).toContain('Fioletowa Zorza');
  expect(pots[0].view.calyx.count).toBeGreaterThan(1000);
});

test('an empty pot switches its controls off, and a seed switches them on', () => {
  const { pots, select } = window.ostrel;
  select(3);
  expect([$('#ppfd'), $('#waterBtn'), $('#autoW')].every((e) => e.matches(':disabled'))).toBe(true);
  expect($('#vpdNote').textContent).toBe('');
  expect($('#dayT').textContent).toBe('—');

  press('[data-tab=tabGenetyka]');
  press('[data-seed="4"]');
  expect(pots[3].plant?.name).toBe('Rdzawa Auto');
  expect(pots[3].view.seedMesh.visible).toBe(true);
  expect($('#toast').textContent).toBe('Posadzono: Rdzawa Auto w doniczce 4.');
  // The pot is now taken, so the list offers no sowing at all.
  expect(document.querySelector('[data-seed]')).toBeNull();

  const light = $<HTMLInputElement>('#ppfd');
  light.value = '1100';
  // Setting `value` from a script fires no event, so the listener needs this one.
  light.dispatchEvent(new Event('input'));
  press('#photo [data-v="12"]');
  expect(pots[3].plant?.env).toMatchObject({ ppfd: 1100, photo: 12 });
  expect($('#photoV').textContent).toBe('12/12 h');
});

test('a harvest takes the plant of the dialog, whatever is selected by then', async () => {
  const { pots, select, setPlaying } = window.ostrel;
  select(2);
  press('[data-tab=tabStan]');
  press('#harvestBtn');
  press('#speed [data-v="3"]');
  // Time is running, yet the day must not move: the loop grows the plants only while the dialog is
  // hidden.
  setPlaying(true);
  const day = pots[1].plant?.day;
  await frames(5);
  expect(pots[1].plant?.day).toBe(day);
  setPlaying(false);
  // The dialog was opened for pot index 2; selecting another pot behind it must not change what
  // gets harvested.
  select(1);
  press('#harvestYes');
  expect(pots.map(({ plant }) => plant?.harvested)).toEqual([false, false, true, false]);
  expect(pots[2].view.leaves.count).toBe(0);
  expect($('#toast').textContent).toMatch(/^Zebrano \d+ g suszu z doniczki 3\.$/);
});

test('a harvest switches the controls of its pot off', () => {
  const { pots, select } = window.ostrel;
  select(0);
  press('#harvestBtn');
  press('#harvestYes');
  expect($('#ppfd').matches(':disabled')).toBe(true);
  // Brings the plant back to life by hand, as the crossing test further down needs it as a mother.
  // Selecting the pot again then unlocks its controls.
  if (pots[0].plant) pots[0].plant.harvested = false;
  select(0);
  expect($('#ppfd').matches(':disabled')).toBe(false);
});

test('the keyboard stays on a pot while its figures change', () => {
  const { pots, select } = window.ostrel;
  const button = () => $('[data-pot="1"]');
  button().focus();
  const before = button();
  if (pots[1].plant) pots[1].plant.day += 1;
  select(1);
  // The list is drawn anew, so the focused button is gone and the focus has to be passed on to its
  // successor.
  expect(button()).not.toBe(before);
  expect(document.activeElement).toBe(button());
});

test('bred seeds are sown once each', () => {
  const { pots, select } = window.ostrel;
  select(0);
  press('[data-tab=tabGenetyka]');
  // Only the first pot can give pollen by now: the second plant is in its vegetative phase, the
  // third is harvested and the fourth was just sown.
  expect([...$<HTMLSelectElement>('#donor').options].map((o) => o.text)).toEqual([
    '1 · Ochra Kush (samozapylenie S1)',
  ]);
  press('#crossBtn');
  select(2);
  const ids = () => [...document.querySelectorAll<HTMLElement>('[data-seed]')].map((b) => b.dataset.seed);
  const before = ids();
  // Four founders, then the bank. This is the page's first crossing, whose returned seed took id
  // 10, so the bank begins at 11.
  expect(before.slice(0, 5)).toEqual(['1', '2', '3', '4', '11']);
  press('[data-seed="12"]');
  expect(pots[2].plant?.seed).toMatchObject({ id: 12, name: 'Ochra Kush S1', gen: 'S1' });
  // A living plant hides the sow buttons, so it is marked as harvested to make the list of ids
  // readable again.
  if (pots[2].plant) pots[2].plant.harvested = true;
  select(2);
  expect(ids()).toEqual(before.filter((id) => id !== '12'));
});

test('a click selects a pot, a drag and a click under the microscope do not', async () => {
  const { select, mode, camera, controls } = window.ostrel;
  const canvas = $('#c');
  // Presses `to` px left of the middle and lets go in the middle, so 0 is a click and 8 a drag.
  const click = (to = 0) => {
    const box = canvas.getBoundingClientRect();
    const at = { clientX: box.left + box.width / 2, clientY: box.top + box.height / 2, pointerId: 1 };
    canvas.dispatchEvent(new PointerEvent('pointerdown', { ...at, clientX: at.clientX - to }));
    canvas.dispatchEvent(new PointerEvent('pointerup', at));
    return $('#pots .on b').textContent;
  };
  // No frame is awaited in this test, so the camera's matrices, which a render would bring up to
  // date, are updated by hand.
  const look = (x: number, from: [number, number, number]) => {
    controls.target.set(x, 1, 0);
    camera.position.set(...from);
    camera.lookAt(controls.target);
    camera.updateMatrixWorld();
  };
  select(0);
  look(-0.5, [-0.5, 1, 3]);
  expect(click(8)).toBe('1');
  mode('micro');
  expect(click()).toBe('1');
  mode('plant');
  expect(click()).toBe('2');
  // Along the row, close past the second plant.
  look(0.5, [-2.5, 1, 0.6]);
  // At x = -0.5 the line of sight still has z = 0.2, so it passes in front of the second plant and
  // meets the third at x = 0.5.
  expect(click()).toBe('3');
});

test('labels that would lie over each other keep their numbers', async () => {
  const { select, camera, controls } = window.ostrel;
  // True for a label cut down to its number, which is a single character with four pots.
  const labels = () => [...$('#labels').children].map(({ textContent }) => textContent?.length === 1);
  select(2);
  controls.target.set(0.5, 0.5, 0);
  camera.position.set(0.5, 0.8, 1.5);
  await frames(2);
  expect(labels()).toEqual([false, false, false, false]);
  // Seen from the end of the row the pots crowd together, and only the selected one keeps its full
  // label.
  camera.position.set(-5, 0.6, 0.5);
  await frames(2);
  expect(labels()).toEqual([true, true, false, true]);
});

test('the microscope shows the glands of the selected plant', async () => {
  const { select, mode, snap } = window.ostrel;
  select(1);
  mode('micro');
  expect(snap()).toMatch(/^data:image\/png;base64,.{2000}/);
  // The frame loop writes the legend, not `snap`, so the text has to be waited for.
  await expect.poll(() => $('#legend').textContent, { timeout: 60_000 }).toContain('Wegetacja');
  // The `s` flag lets the dots run across the line breaks between the rows. A vegetative plant has
  // no stalked glands, hence the 0.
  expect($('#legend').textContent).toMatch(/stalked\): 0.*sessile\): 40.*bulbous\): 130.*gruczołu\): 20/s);
  expect($('#legend').textContent).toContain('100% szkliste');
  expect($('#labels').hidden).toBe(true);
});
