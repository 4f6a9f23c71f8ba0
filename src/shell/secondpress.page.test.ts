import { beforeAll, beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { G } from '../core/state';
import { select } from './camera';
import { openModal } from './modals';
import { press as click, newGameOnPage, openGamePage } from './page.fixture';
import { parts } from './parts';
import { installSecondPress } from './secondpress';
import { view } from './view';
import './styles/page.css';

beforeAll(async () => {
  await page.viewport(1280, 720);
  openGamePage();
  installSecondPress();
});
/** ms; each test comes too late for a double click with the one before. */
let time = 0;
beforeEach(() => {
  newGameOnPage();
  time += 2000;
});

const middle = (selector: string) => {
  const { left, top, width, height } = (
    document.querySelector(selector) as HTMLElement
  ).getBoundingClientRect();
  return { clientX: left + width / 2, clientY: top + height / 2 };
};

/** What a mouse or a finger does there, `after` ms later than the last press. */
function press(at: { clientX: number; clientY: number }, after: number, slip = 0) {
  time += after;
  const data = {
    bubbles: true,
    cancelable: true,
    detail: 1,
    clientX: at.clientX,
    clientY: at.clientY + slip,
  };
  const target = document.elementFromPoint(data.clientX, data.clientY) ?? document.body;
  for (const event of [new PointerEvent('pointerdown', data), new MouseEvent('click', data)]) {
    Object.defineProperty(event, 'timeStamp', { value: time });
    target.dispatchEvent(event);
  }
}

test('what has come up under the pointer is pressed half a second later at the soonest', () => {
  select(0);
  const place = middle('#side [data-act=placePot]');
  press(place, 0);
  expect(G.spots[0].pot).toBe('plastic');
  const soil = middle('#side [data-act=soil]:not(:disabled)');
  expect(Math.abs(soil.clientY - place.clientY)).toBeLessThan(30);
  press(soil, 150);
  press(soil, 150);
  expect(G.spots[0].soil).toBeNull();
  press(soil, 250);
  expect(G.spots[0].soil).toBe('cheap');
});

/** A double tap while the page is busy: both presses come down before the first click is heard. */
function pressTwiceAtOnce(at: { clientX: number; clientY: number }) {
  const data = { bubbles: true, cancelable: true, detail: 1, ...at };
  for (const [kind, after] of [
    ['pointerdown', 0],
    ['pointerdown', 150],
    ['click', 50],
    ['click', 0],
  ] as const) {
    time += after;
    const event = kind === 'click' ? new MouseEvent(kind, data) : new PointerEvent(kind, data);
    Object.defineProperty(event, 'timeStamp', { value: time });
    document.elementFromPoint(at.clientX, at.clientY)?.dispatchEvent(event);
  }
}

test('nor is it clicked when the page was busy between the presses and their clicks', () => {
  select(0);
  pressTwiceAtOnce(middle('#side [data-act=placePot]'));
  expect(G.spots[0]).toMatchObject({ pot: 'plastic', soil: null });
  openModal('drying');
  G.dryRoom.temp = 18;
  time += 1000;
  pressTwiceAtOnce(middle('#modal [data-k=temp][data-v="1"]'));
  expect(G.dryRoom.temp).toBe(20);
});

test('a key has no place: it presses what has come up at once', () => {
  select(0);
  press(middle('#side [data-act=placePot]'), 0);
  press(middle('#side [data-act=soil]:not(:disabled)'), 100);
  document.querySelector<HTMLElement>('#side [data-act=soil]:not(:disabled)')?.click();
  expect(G.spots[0].soil).toBe('cheap');
});

test('what was there already is pressed as fast as one likes, though its panel is written anew', () => {
  openModal('drying');
  G.dryRoom.temp = 18;
  const more = middle('#modal [data-k=temp][data-v="1"]');
  for (let i = 0; i < 4; i++) press(more, 80, i);
  expect(G.dryRoom.temp).toBe(22);
  openModal('shop');
  time += 1000;
  // Near the edge between them.
  for (const [t, slip] of [
    ['cart', -9],
    ['shop', 9],
    ['cart', -9],
  ] as const) {
    press(middle(`#modal [data-act=lpTab][data-t=${t}]`), 80, slip);
    expect(parts.laptop.st.tab).toBe(t);
  }
});

test('a double press takes the last one of a line out of the cart, and none of the line that moves up', () => {
  openModal('shop');
  for (const id of ['tent', 'loupe']) click('lpAdd', { kind: 'gadget', id });
  click('lpTab', { t: 'cart' });
  const less = middle('#modal [data-act=lpQty][data-d="-1"]');
  press(less, 0);
  press(less, 150);
  expect(parts.laptop.st.cart).toMatchObject([{ id: 'loupe', qty: 1 }]);
});

test('a thumb that comes down on a new button looks around all the same', () => {
  const overlay = document.createElement('div');
  overlay.id = 'tc';
  overlay.style.cssText = 'display: block; position: fixed; inset: 0; z-index: 99';
  document.body.append(overlay);
  const heard: EventTarget[] = [];
  overlay.addEventListener('pointerdown', ({ target }) => heard.push(target as EventTarget));
  const at = { clientX: 500, clientY: 300 };
  press(at, 0);
  overlay.innerHTML = '<button style="position: absolute; inset: 0">F</button>';
  press(at, 200);
  press(at, 400);
  expect(heard).toEqual([overlay, overlay, overlay.firstChild]);
  overlay.remove();
});

test('a double press on a switch turns it on, not on and off again', () => {
  select(0);
  const tab = document.querySelector('#mtabs [data-p=side]') as HTMLElement;
  tab.parentElement?.setAttribute('style', 'position: fixed; display: flex; left: 0; bottom: 0; z-index: 99');
  tab.addEventListener('click', () => tab.classList.toggle('on'));
  for (const after of [0, 200]) press(middle('#mtabs [data-p=side]'), after);
  expect(tab.classList.contains('on')).toBe(true);
  press(middle('#mtabs [data-p=side]'), 600);
  expect(tab.classList.contains('on')).toBe(false);
  time += 1000;
  pressTwiceAtOnce(middle('#mtabs [data-p=side]'));
  expect(tab.classList.contains('on')).toBe(true);
  tab.parentElement?.removeAttribute('style');
});

test('neither the page beside a screen that has opened nor what one that has closed lay over', () => {
  const menu = middle('#menuBtn');
  press(menu, 0);
  expect(view.modal).toBe('menu');
  press(menu, 120);
  expect(view.modal).toBe('menu');

  const card = document.getElementById('modalCard') as HTMLElement;
  const cross = card.querySelector('[data-act=close]') as HTMLElement;
  // Where the button is that would open it again.
  cross.style.cssText = `position: fixed; left: ${menu.clientX - 15}px; top: ${menu.clientY - 15}px`;
  press(menu, 800);
  expect(view.modal).toBeNull();
  press(menu, 120);
  expect(view.modal).toBeNull();
});

test("a click on a box's words switches it", async () => {
  const label = document.createElement('label');
  label.style.cssText = 'position:fixed;left:300px;top:300px;width:300px;z-index:99;background:#fff';
  label.innerHTML = '<input type="checkbox"><span style="margin-left:200px">wentylator</span>';
  document.body.append(label);
  const words = label.querySelector('span') as HTMLElement;
  for (const on of [true, false]) {
    await userEvent.click(words);
    expect(label.querySelector('input')?.checked).toBe(on);
    await new Promise((done) => setTimeout(done, 600));
  }
  label.remove();
});
