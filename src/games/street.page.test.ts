import { afterEach, expect, test, vi } from 'vitest';
import type { Movable } from '../player/types';
import { jar, openStreet } from './street.fixture';

afterEach(() => {
  vi.unstubAllGlobals();
});

test('R at the rolling table lets the pointer go and hides people; closing takes it back and saves', () => {
  const pause = Object.assign(document.createElement('div'), { id: 'pause' });
  document.body.append(pause);
  const { street, meet, carry, read, calls } = openStreet();
  meet();
  carry([jar(1)]);
  const table = { type: 'furn', rec: { type: 'rolltable' }, obj: { parent: {} } } as unknown as Movable;
  expect([street.busy, read()]).toEqual([false, '😎 Luzak|E zagadaj|']);
  expect(street.furnHint(table)).toContain('Stolik do skręcania');

  pause.hidden = false;
  expect(street.furnKey(table, 'KeyR')).toBe(true);
  expect([street.busy, read(), pause.hidden, calls]).toEqual([true, undefined, true, ['unlock']]);
  // The browser tells of the free pointer later, and the card comes back behind the table.
  pause.hidden = false;
  street.roll.close();
  expect([street.busy, pause.hidden, calls]).toEqual([false, true, ['unlock', 'lock', 'save']]);
});
