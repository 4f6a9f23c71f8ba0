/*
 * Follows one visit to the rolling table through the street's own interface, in a real document
 * with a pause card. The calls array records unlock, lock and save in the order they happen, so
 * the test covers the sequence as well as the outcome.
 */
import { Group, PerspectiveCamera } from 'three';
import { expect, test } from 'vitest';
import { jarColor } from '../core/harvest';
import { esc } from '../core/ledger';
import { G, setG } from '../core/state';
import { newState } from '../core/state/newgame';
import type { Movable } from '../player/types';
import { createStreet, type StreetContext } from './street';

test('R at the rolling table lets the pointer go and hides people; closing takes it back and saves', () => {
  const pause = Object.assign(document.createElement('div'), { id: 'pause' });
  document.body.append(pause);
  setG(newState(false, 'kariera'));
  const calls: string[] = [];
  const call = (name: string) => () => calls.push(name);
  // Somebody one and a half metres before the player, who stands in the middle of the city.
  const camera = new PerspectiveCamera();
  camera.position.set(0, 1.5, 6.12);
  const o = new Group();
  o.position.z = -1.5;
  // Holds just the parts that this path touches, hence the cast further down.
  const context = {
    G: () => G,
    D: { world: new Group(), peds: [{ o, phase: 'walk', stop: 0 }] },
    camera,
    toast() {},
    esc,
    jarColor,
    fps: { lock: call('lock'), unlock: call('unlock') },
    stuff: { carry: { movables: new Map() } },
    save: call('save'),
  };
  const street = createStreet(context as unknown as StreetContext);
  const table = { type: 'furn', rec: { type: 'rolltable' }, obj: { parent: {} } } as unknown as Movable;
  expect([street.busy, street.nearest()?.text]).toEqual([
    false,
    '<b>😎 Luzak</b><span><kbd>E</kbd> zagadaj</span>',
  ]);
  expect(street.furnHint(table)).toContain('Stolik do skręcania');

  pause.hidden = false;
  // The key reports that it was used. From then on the street is busy and offers no hint, though
  // somebody still stands in front of the camera.
  expect(street.furnKey(table, 'KeyR')).toBe(true);
  expect([street.busy, street.nearest(), pause.hidden, calls]).toEqual([true, null, true, ['unlock']]);
  // The browser tells of the free pointer later, and the card comes back behind the table.
  pause.hidden = false;
  // Closing hides the card again, and takes the pointer back before it saves.
  street.roll.close();
  expect([street.busy, pause.hidden, calls]).toEqual([false, true, ['unlock', 'lock', 'save']]);
});
