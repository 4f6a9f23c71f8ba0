/*
 * Drives the shop's price tags in a test world: goods are set down, the camera is moved, and the
 * tags, cards, rings and toasts that follow are checked. The world and the tags object are made
 * once and shared, while every test starts from a fresh game with two tables and a rack. Goods
 * enter through put, which updates the world but not the tags, so tests sync the tags before they
 * look at them. Time is counted in syncs: one stands for 0.3 s of the 20 s after which an empty
 * automatic tag goes.
 */
import { type BufferAttribute, Color, type Mesh, Vector3 } from 'three';
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { esc } from '../core/ledger';
import { G } from '../core/state';
import type { XYZ } from '../core/types';
import { emptyGame, line, openWorld, type TestWorld } from '../player/stuff.fixture';
import { plate } from '../room/targets';
import { createTags, type TagsApi } from './tags';

/** In the hall: on the table, on the highest and the lowest shelf, and on the right half of the counter. */
const TABLE: XYZ = [0, 0.76, 6];
const SHELF: XYZ = [2, 0.932, 6];
const LOW: XYZ = [2, 0.092, 6];
const COUNTER: XYZ = [2.1, 1.102, 7.1];
const click = vi.fn();
let w: TestWorld;
let tags: TagsApi;

beforeAll(() => {
  w = openWorld();
  tags = createTags({
    scene: w.scene,
    camera: w.camera,
    stuff: w.stuff,
    G: () => G,
    toast: (text) => w.said.push(text),
    esc,
    sfx: { click },
    // Only z counts here: the table and the rack at z 6 are inside, the table at z 0 and the
    // counter at 7.1 are not.
    inSala: ({ z }) => z > 4 && z < 7,
  });
});

beforeEach(() => {
  const g = emptyGame();
  g.furn = [
    { id: 1, type: 'table', p: [0, 0, 6], ry: 0 },
    { id: 2, type: 'rack', p: [2, 0, 6], ry: 0 },
    { id: 3, type: 'table', p: [0, 0, 0], ry: 0 },
  ];
  w.play(g);
  w.look([0, 1.62, 8], [0, 0.8, 6]);
  tags.sync();
  click.mockClear();
});

/**
 * Not reset between tests, so ids stay apart; goods with id 101 are found as thing u101.
 */
let next = 100;
function put(kind: 'acc' | 'pot', id: string, p: XYZ): number {
  G.loose?.push({ id: ++next, l: line(kind, id, { price: 10 }), p, ry: 0 });
  w.stuff.sync();
  return next;
}
const besides = ([x, y, z]: XYZ, dx: number): XYZ => [x + dx, y, z];
const facts = () => tags.list().map(({ key, price, auto }) => [key, price, auto ?? false]);
const aimAtCard = (k = 0) => {
  const [x, y, z] = tags.list()[k].p;
  w.look([x, y + 0.6, z + 0.8], [x, y + 0.04, z]);
};

test('goods on furniture in the hall get a tag by themselves', () => {
  put('acc', 'bongS', TABLE);
  put('acc', 'bongS', [1, 0, 6]);
  put('acc', 'bongS', [0, 0.76, 0]);
  // 0.2 s is short of the 0.3 s period; the second call makes it 0.4 s and syncs.
  tags.update(0.2);
  expect(facts()).toEqual([]);
  tags.update(0.2);
  expect(facts()).toEqual([['acc:bongS', 139, true]]);
  expect(click.mock.calls).toEqual([[1200]]);
  // At 0.2 m it is within the 0.24 m radius of the first tag and shares it; the grinder is nearer
  // but has another key.
  put('acc', 'bongS', besides(TABLE, 0.2));
  put('acc', 'grinder', besides(TABLE, 0.1));
  tags.sync();
  expect(facts()).toEqual([
    ['acc:bongS', 139, true],
    ['acc:grinder', 79, true],
  ]);
});

test('the whole counter and the lowest shelf are on show', () => {
  // This one is past the hall's limit and counts only as standing on the counter. LOW is under
  // 0.25 m, yet not on the floor, because a shelf top lies beneath it.
  put('acc', 'bongS', COUNTER);
  put('acc', 'bongS', LOW);
  tags.sync();
  expect(tags.offer().map(({ c }) => c)).toEqual([COUNTER, LOW]);
});

test('a card faces whoever set the goods down, and its foot is on the shelf', () => {
  put('acc', 'bongS', TABLE);
  w.look([2, 1.62, 8], SHELF);
  put('acc', 'grinder', SHELF);
  tags.sync();
  const [onTable, onShelf] = tags.list();
  // The board is 34 cm deep: 22 cm before its middle there is only air.
  expect(onShelf.ry).toBeCloseTo(0);
  // The card goes round the goods in steps of 10°, still 0.22 m away. At 40° its foot would reach
  // 0.169 + 0.015 m, past the edge at 0.17; at 50° it reaches 0.141 + 0.015 m and fits.
  expect(onShelf.p[2] - 6).toBeLessThan(0.17 - 0.015);
  expect(Math.hypot(onShelf.p[0] - 2, onShelf.p[2] - 6)).toBeCloseTo(0.22);
  expect(onTable.p[1]).toBeCloseTo(TABLE[1]);
});

test('an empty place turns red; only an automatic tag leaves it', () => {
  put('acc', 'bongS', TABLE);
  put('acc', 'bongS', besides(TABLE, 0.1));
  tags.sync();
  tags.list().push({ ...tags.list()[0], id: 7, auto: undefined, c: [2, 0.93, 6], p: [2, 0.93, 6.1] });
  tags.sync();
  /** Of the first tag. */
  const ring = () => {
    // Rings on one side of the wall are merged in list order, so vertex 0 belongs to the first
    // tag.
    const zone = w.scene.getObjectsByProperty('name', 'zone').find((o) => o.visible) as Mesh;
    return new Color()
      .fromBufferAttribute(zone.geometry.attributes.color as BufferAttribute, 0)
      .getHexString();
  };
  const colours = [ring()];
  const [{ id }] = tags.list();
  expect(tags.offer().map((tag) => tag.id)).toEqual([id]);
  for (let k = 0; k < 2; k++) {
    expect(tags.takeOne(id)).toBe(true);
    colours.push(ring());
  }
  expect(colours).toEqual(['3bb273', 'f0a020', 'd64545']);
  expect(tags.takeOne(id)).toBe(false);
  expect(G.loose).toEqual([]);
  expect(tags.offer()).toEqual([]);
  // The second takeOne has already synced once without goods, so 60 more make 61 × 0.3 = 18.3 s,
  // still under 20; ten more make 21.3 s.
  for (let k = 0; k < 60; k++) tags.sync();
  expect(tags.list()).toHaveLength(2);
  for (let k = 0; k < 10; k++) tags.sync();
  expect(tags.list().map((tag) => tag.id)).toEqual([7]);
});

test('the player changes prices and takes tags down', () => {
  put('acc', 'bongS', TABLE);
  tags.sync();
  aimAtCard();
  const tag = tags.aim();
  if (!tag) throw new Error('The card is not under the crosshair.');
  expect(tag).toBe(tags.list()[0]);
  expect(tags.hint(tag)).toContain('<b>🏷️ Bongo szklane mini (20 cm) · 139 zł · 1 szt.</b>');
  expect(tags.hint(tag)).not.toContain('poza salą');
  tags.wheel(tag, 1, false);
  expect(tag.price).toBe(134);
  expect(tags.key(tag, 'KeyQ')).toBe(true);
  expect(tag.price).toBe(139);
  expect(tags.key(tag, 'KeyE')).toBe(false);
  tags.key(tag, 'KeyX');
  expect(w.last).toBe('🏷️ Cenówka zdjęta (towar zostaje na półce).');
  tags.sync();
  expect(tags.list()).toEqual([]);
  w.play(JSON.parse(JSON.stringify(G)));
  tags.sync();
  expect(tags.list()).toEqual([]);
  // Once it has been in the hands, the goods are like any others.
  const bong = w.thing(`u${next}`);
  w.stuff.take(bong);
  // This sync sees the bong in the hands and drops the mark that KeyX left on it; without that it
  // would get no new tag.
  tags.sync();
  w.stuff.back();
  w.stuff.carry.restorePose(bong.id, TABLE, 0);
  tags.sync();
  expect(tags.list()).toHaveLength(1);
});

test('a tag put up by hand', () => {
  expect(tags.create()).toBe(false);
  put('acc', 'bongS', [0, 0.002, 1]);
  const bong = w.thing(`u${next}`);
  w.stuff.take(bong);
  const at = (p: XYZ) => {
    w.look([p[0], 1.62, p[2] + 1], p);
    // The answer is true even where a toast refuses the place; false is for hands without goods.
    expect(tags.create()).toBe(true);
    return w.last;
  };
  const aimed = 'Wyceluj w półkę, blat albo gablotę: tam stanie cenówka.';
  expect(at([-2, 0, 0])).toBe(aimed);
  expect(at([0, 0.76, 0])).toContain('🏷️ Cenówka: Bongo szklane mini (20 cm) za 139 zł. Postaw towar');
  // 0.1 m is less than the 0.384 m (1.6 × 0.24) that tags put up by hand keep apart.
  expect(at([0.1, 0.76, 0])).toBe('Tu już stoi cenówka: przesuń się kawałek dalej.');
  expect(w.stuff.held).toBe(bong);
  expect(tags.aim()).toBeNull();
  expect(facts()).toEqual([['acc:bongS', 139, false]]);
  const [tag] = tags.list();
  expect(tags.hint(tag)).toContain('⚠ poza salą: klienci tego nie zobaczą');
  expect(tags.offer()).toEqual([]);
});

test('a tag goes with its table, and is gone when that is packed', () => {
  put('acc', 'bongS', [0, 0.002, 1]);
  w.stuff.take(w.thing(`u${next}`));
  w.look([0, 1.62, 7.5], [0.1, 0.76, 6]);
  // create syncs too, which records the table as the tag's owner before it is carried off.
  tags.create();
  w.look([0, 1.62, 1.5], [0, 0, 0.8]);
  w.stuff.placeHeld();
  const [tag] = tags.list();
  const table = w.thing('f1');
  const onTable = () => [tag.c, tag.p].map((at) => table.obj.worldToLocal(new Vector3(...at)).toArray());
  const before = onTable().flat();
  const cards = () => w.scene.getObjectsByProperty('name', 'tag').length;

  expect(w.stuff.take(table)).toBe(true);
  tags.sync();
  expect(cards()).toBe(0);
  w.look([-2, 1.62, 1], [-2, 0, 2.2]);
  expect(w.stuff.placeHeld()).toBe(true);
  tags.sync();
  expect(cards()).toBe(1);
  expect(tag.c[2]).toBeLessThan(3);
  expect(onTable().flat()).toEqual(before.map((v) => expect.closeTo(v, 6)));

  w.stuff.packUnpack(table);
  tags.sync();
  expect(tags.list()).toEqual([]);
});

test('a tag by hand that hangs in the air goes, once the hall with its furniture is there', () => {
  const tag = { key: 'acc:bongS', name: 'Bongo', ry: 0, price: 139, base: 139 };
  const by = (id: number, c: XYZ) => ({ ...tag, id, c, p: c });
  tags.list().push(by(1, [1, 0.76, 6]), by(2, TABLE));
  const wait = () => {
    // 70 syncs are 21 s, enough to drop a hanging tag, but none counts as hanging until a counter
    // is registered.
    for (let k = 0; k < 70; k++) tags.sync();
    return tags.list().map(({ id }) => id);
  };
  expect(wait()).toEqual([1, 2]);
  const { carry } = w.stuff;
  carry.registerSurface(plate(1.4, 0.56, 5, 1.1, 7), { name: 'lada' });
  expect(wait()).toEqual([2]);
  // The world is shared, so this counter must not stay behind for the next test.
  carry.surfaces.pop();
});

test('another game has its own cards', () => {
  put('acc', 'bongS', TABLE);
  tags.sync();
  const cards = () => w.scene.getObjectsByProperty('name', 'tag').length;
  expect(cards()).toBe(1);
  w.play();
  tags.sync();
  expect(cards()).toBe(0);
});
