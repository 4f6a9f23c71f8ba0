import { expect, test } from 'vitest';
import { createNotch } from './notch';

/** Notches of so many equal events, so many ms apart, on a wheel that has rested. */
function turn(px: number, events: number, every: number, data = {}) {
  const notch = createNotch();
  let sum = 0;
  for (let i = 0; i < events; i++)
    sum += notch({ deltaY: px, deltaMode: 0, timeStamp: i * every, ...data } as WheelEvent, null);
  return sum;
}

test.each<[what: string, px: number, events: number, every: number, notches: number, data?: object]>([
  ['a fast mouse', 100, 30, 8, 30],
  ['the other way', -100, 3, 8, -3],
  ["a mouse's lines", 1, 10, 8, 10, { deltaMode: 1 }],
  ['the first notches of a mouse that speeds up', 4, 5, 110, 5],
  ['sideways with Shift', 0, 3, 8, 3, { deltaX: 100, shiftKey: true }],
  ['sideways without', 0, 3, 8, 0, { deltaX: 100 }],
  ['a swipe on a trackpad', 6, 40, 8, 4],
  ['a finer wheel until it clicks', 15, 8, 15, 1],
])('%s', (_, px, events, every, notches, data) => {
  expect(turn(px, events, every, data)).toBe(notches);
});

test('what was left of a notch counts neither the other way nor on another thing', () => {
  const notch = createNotch();
  let timeStamp = 0;
  const swipe = (px: number, events: number, thing = 'jar') => {
    let sum = 0;
    for (let i = 0; i < events; i++) {
      timeStamp += 8;
      sum += notch({ deltaY: px, deltaMode: 0, timeStamp } as WheelEvent, thing);
    }
    return sum;
  };
  expect(swipe(10, 17)).toBe(2);
  expect(swipe(-10, 4)).toBe(0);
  expect(swipe(-10, 1)).toBe(-1);
  expect(swipe(-10, 4)).toBe(0);
  expect(swipe(-10, 4, 'tag')).toBe(0);
  expect(swipe(-10, 1, 'tag')).toBe(-1);
});
