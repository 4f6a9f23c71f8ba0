/*
 * Works display cases and the paper display through `stuff`, frame by frame, in one world that is
 * opened once for the file. Records in `G.furn` are what doors and packs follow: a test changes
 * them by key or by hand, lets `update()` run, and reads the door's angle, the visible packs or
 * the pixels of the price card. Aim tests depend on the order of objects along the view, so the
 * positions of eye and target matter.
 */
import type { Mesh } from 'three';
import { beforeEach, describe, expect, test } from 'vitest';
import { G } from '../../core/state';
import { jar, openWorld } from '../stuff.fixture';
import type { Furniture } from '../types';

const w = openWorld();
const { stuff, thing } = w;

beforeEach(() => {
  w.play();
});

test('no case is taken or packed with a jar in it, however low its shelf', () => {
  // The jar's base is just 0.033 above that of the case. Taking and packing check separately, each
  // with its own message, so both are tried.
  G.furn = [{ id: 7, type: 'case4', p: [0, 1.1, 0], ry: 0 }];
  G.inv.jars = [jar(8, { at: { p: [0, 1.133, 0], ry: 0 } })];
  stuff.sync();
  expect(stuff.take(thing('f7'))).toBe(false);
  stuff.packUnpack(thing('f7'));
  expect(w.said).toEqual([
    'Najpierw zdejmij rzeczy, które na tym stoją.',
    'Najpierw zdejmij rzeczy z mebla.',
  ]);
});

describe('a case with a door', () => {
  beforeEach(() => {
    G.furn = [{ id: 7, type: 'gablota', p: [0, 0, 0], ry: 0 }];
    stuff.sync();
    w.look([0, 1.4, 2], [0, 1.2, 0]);
  });
  const state = () => [G.furn[0].door, Boolean(G.furn[0].lock)];

  test('stands open at first; shut it can be locked, and locked it stays shut', () => {
    const m = thing('f7') as Furniture;
    const angle = () => m.obj.userData.door.rotation.y;
    // Each frame leaves 82% of the way. From 1.75 it takes 35 frames to get under 0.002, and the
    // next one covers the rest, so 60 are enough.
    for (let i = 0; i < 60; i++) stuff.update();
    expect(angle()).toBeCloseTo(-1.75);
    expect(stuff.closedCase(m.obj)).toBeNull();
    stuff.doorKey(m, 'KeyL');
    expect(w.last).toBe('Najpierw zamknij drzwi (E), potem zamek (L).');
    expect(state()).toEqual([true, false]);
    stuff.doorKey(m, 'KeyE');
    // Right after the key, before any frame: the case counts as shut by its record, not by the
    // door's angle.
    expect(stuff.closedCase(m.obj)).toBe(m);
    for (let i = 0; i < 60; i++) stuff.update();
    // Exactly 0, as the last step adds the whole remainder instead of a share of it.
    expect(angle()).toBe(0);
    stuff.doorKey(m, 'KeyL');
    stuff.doorKey(m, 'KeyE');
    expect(w.last).toBe('🔒 Zamknięte na klucz: L otwiera zamek.');
    expect(state()).toEqual([false, true]);
    expect(stuff.doorKey(m, 'KeyX')).toBe(false);
  });

  const swing = (door: boolean) => {
    G.furn[0].door = door;
    for (let i = 0; i < 60; i++) stuff.update();
    // Rays are tested against world matrices, which no renderer refreshes here; without this the
    // door would be hit where it was before.
    w.scene.updateMatrixWorld();
  };

  test('leaves its keys to what stands before its door', () => {
    swing(false);
    G.furn.push({ id: 8, type: 'hightable', p: [0, 0, 1], ry: 0 });
    G.inv.jars = [jar(9, { at: { p: [0, 1.06, 1], ry: 0 } })];
    stuff.sync();
    // This line goes on to the case at z = 0, but the jar comes first. Only the first thing hit
    // counts for the door keys.
    w.look([0, 1.3, 2], [0, 1.12, 1]);
    expect([stuff.doorAim(), stuff.look()?.opt.name]).toEqual([null, 'Ochra Kush']);
    // From here the view passes z = 1 at height 1.45, above the jar, and reaches the door.
    w.look([0, 1.6, 2], [0, 1.3, 0]);
    expect(stuff.doorAim()?.id).toBe('f7');
  });

  test('has its door found through glass, and only the door', () => {
    swing(true);
    expect(stuff.doorAim()?.id).toBeUndefined();
    swing(false);
    expect(stuff.doorAim()?.id).toBe('f7');
    // From behind, through the pane at the back.
    w.look([0, 1.3, -2], [0, 1.3, 0]);
    expect(stuff.doorAim()?.id).toBe('f7');
    // A view that ends 5 cm above the floor meets the case but not its door, so the keys don't
    // apply.
    w.look([0, 0.3, 2], [0, 0.05, 0]);
    expect(stuff.doorAim()?.id).toBeUndefined();
  });
});

test('a display shows the packs that are left, the back row last, and its price', () => {
  G.furn = [{ id: 7, type: 'cbsdisp', p: [0, 0, 0], ry: 0, packs: 20 }];
  stuff.sync();
  const { obj } = thing('f7');
  const shown = () => obj.getObjectByName('packs')?.children.flatMap((p, k) => (p.visible ? [k] : []));
  const card = (obj.getObjectByName('ptag') as Mesh).userData.cv as HTMLCanvasElement;
  // Pixel (4, 4) lies in the coloured band, the top 16 rows of the card; the alpha byte is cut
  // off.
  const band = () => [...(card.getContext('2d')?.getImageData(4, 4, 1, 1).data ?? [])].slice(0, 3);
  expect(shown()).toHaveLength(20);
  expect(band()).toEqual([0x3b, 0xb2, 0x73]);
  // Customers take packs without telling anyone.
  G.furn[0].packs = 3;
  // The count was changed without a `sync`, so the frames themselves have to notice it, within
  // these 15.
  for (let i = 0; i < 15; i++) stuff.update();
  // A pack shows when its index is at least 20 - 3 = 17. The band turns orange at three packs or
  // fewer, and red at none.
  expect(shown()).toEqual([17, 18, 19]);
  expect(band()).toEqual([0xf0, 0xa0, 0x20]);
  G.furn[0].packs = 0;
  stuff.sync();
  expect(shown()).toEqual([]);
  expect(band()).toEqual([0xd6, 0x45, 0x45]);
});
