import type { InstancedMesh } from 'three';
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { esc } from '../core/ledger';
import { G } from '../core/state';
import type { BoxRecord, FurnitureRecord } from '../core/types';
import { pieces } from '../player/stuff/contents';
import { emptyGame, line, openWorld, type TestWorld } from '../player/stuff.fixture';
import type { Furniture } from '../player/types';
import { createVending, type VendingApi } from './vending';
import { countOf, lanesOf } from './vending/lanes';

const fps = { lock: vi.fn(), unlock: vi.fn() };
const save = vi.fn(async () => {});
let w: TestWorld;
let vending: VendingApi;
let cooler: FurnitureRecord;
let carton: BoxRecord;

beforeAll(() => {
  w = openWorld();
  vending = createVending({
    scene: w.scene,
    camera: w.camera,
    G: () => G,
    stuff: w.stuff,
    toast: (text) => w.said.push(text),
    esc,
    fps,
    save,
    sfx: { tape() {} },
    inSala: ({ z }) => z > 4,
    random: () => 0.5,
  });
});

beforeEach(() => {
  const g = emptyGame();
  cooler = { id: 1, type: 'drinkcooler', p: [0, 0, 5], ry: 0 };
  const drinks = [line('drink', 'redbud'), line('item', 'ties'), line('drink', 'konopton', { left: 3 })];
  carton = { id: 2, cat: 'napoje', p: [2, 0, 6], lines: drinks };
  g.furn = [cooler];
  g.boxes = [carton];
  g.loose = [{ id: 3, l: line('drink', 'redbud'), p: [-2, 0, 6], ry: 0 }];
  w.play(g);
  save.mockClear();
});

/** Takes a thing and looks at the cooler with it. */
function bring(key: string) {
  const m = w.thing(key);
  expect(w.stuff.take(m, true)).toBe(true);
  lookAtCooler();
  return m;
}
const onShelves = () => w.thing('f1').obj.getObjectByName('vitems')?.children as InstancedMesh[];
const lookAtCooler = (away = 1.5) => w.look([0, 1.6, 5.3 + away], [0, 1, 5.3]);

function wait(seconds: number) {
  for (let k = 0; k < seconds * 20; k++) {
    w.stuff.update();
    vending.update(0.05);
  }
}

test('a carton is emptied into the machine, drink by drink', () => {
  expect(vending.hint(w.thing('f1'))).toContain('pusta: przynieś karton napojów');
  bring('b2');
  expect(vending.hint(null)).toContain('0/120 puszek · wolne 120</b>');
  expect(vending.hint(null)).toContain('przełóż puszki z kartonu (27)');
  expect(vending.heldKey('KeyG')).toBe(false);
  expect(vending.heldKey('KeyE')).toBe(true);
  expect(vending.busy).toBe(true);
  wait(1);
  const moved = Number(/Przekładam puszki… (\d+)/.exec(vending.hint(null) ?? '')?.[1]);
  expect(moved).toBeGreaterThanOrEqual(10);
  expect(moved).toBeLessThanOrEqual(12);
  wait(2.5);
  expect(vending.busy).toBe(false);
  expect(w.last).toBe(
    '🥤 Przełożono 27 puszek do lodówki. Karton pusty: T składa go na płasko, potem do kosza na makulaturę.',
  );
  expect([countOf(cooler, 'redbud'), countOf(cooler, 'konopton')]).toEqual([24, 3]);
  expect(lanesOf(cooler)[6]).toEqual({ id: 'konopton', n: 3 });
  expect(carton.lines?.map(({ left }) => left)).toEqual([0, undefined, 0]);
  expect(onShelves().map(({ name, count }) => [name, count])).toEqual([
    ['redbud', 24],
    ['konopton', 3],
  ]);
});

test.each<[string, () => void, string]>([
  ['Q', () => vending.heldKey('KeyQ'), 'przerwano'],
  ['walking off', () => lookAtCooler(3), 'odszedłeś od lodówki'],
  ['letting go of the carton', () => w.stuff.back(), 'przerwano'],
])('%s ends it, and no can is lost', (_, end, reason) => {
  bring('b2');
  vending.heldKey('KeyE');
  wait(0.3);
  end();
  wait(1);
  const n = countOf(cooler);
  expect(n).toBeGreaterThan(0);
  expect(w.last).toContain(`do lodówki: ${reason}. W kartonie zostało ${27 - n}.`);
  expect(save).toHaveBeenCalled();
});

test('a can in the air is in the machine already, for the game may be saved and left at any moment', () => {
  bring('b2');
  vending.heldKey('KeyE');
  const all = pieces(carton);
  let flying = 0;
  for (let k = 0; k < 20; k++) {
    wait(0.05);
    expect(countOf(cooler) + pieces(carton)).toBe(all);
    flying = Math.max(flying, countOf(cooler) - onShelves().reduce((n, { count }) => n + count, 0));
  }
  expect(flying).toBeGreaterThan(2);
});

test('another game ends it without a word', () => {
  bring('b2');
  vending.heldKey('KeyE');
  w.play();
  wait(0.2);
  expect(vending.busy).toBe(false);
  expect(w.said).toEqual([]);
});

test('after a stall the cans do not come all at once', () => {
  bring('b2');
  vending.heldKey('KeyE');
  vending.update(5);
  expect(vending.hint(null)).toContain('Przekładam puszki… 6<');
  vending.update(0.01);
  expect(vending.hint(null)).toContain('Przekładam puszki… 7<');
  vending.update(0.01);
  expect(vending.hint(null)).toContain('Przekładam puszki… 7<');
});

test('a single can goes in at once, unless no lane takes it', () => {
  cooler.vend = { lanes: Array.from({ length: 30 }, () => ({ id: 'konopton', n: 3 })) };
  bring('u3');
  vending.heldKey('KeyE');
  expect(w.last).toBe('Lodówka z napojami: pełna, nie ma gdzie włożyć.');
  expect(w.stuff.held).not.toBeNull();
  for (const lane of cooler.vend.lanes) lane.n = 4;
  expect(vending.hint(null)).toContain('⛔ lodówka pełna');
  vending.heldKey('KeyE');
  expect(w.last).toBe('Lodówka z napojami: pełna.');
  cooler.vend.lanes[29] = { id: null, n: 0 };
  expect(vending.heldKey('KeyE')).toBe(true);
  expect(w.stuff.held).toBeNull();
  wait(0.5);
  expect(cooler.vend.lanes[29]).toEqual({ id: 'redbud', n: 1 });
  expect(G.loose).toEqual([]);
  expect(w.stuff.objs.has('u3')).toBe(false);
});

test('the panel puts in what the storage has, beside an employee who does the same, and no can is lost', () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const lane = (n: number) => ({ id: n ? 'konopton' : null, n });
  cooler.vend = { lanes: Array.from({ length: 30 }, (_, k) => lane(k < 26 ? 4 : 0)) };
  const m = w.thing('f1') as Furniture;
  vending.open(m);
  const button = () => document.querySelector<HTMLElement>('#vend [data-a=fill]');
  expect(button()).toBeNull();
  const drinks: Record<string, number> = { konopton: 30, redbud: 9 };
  G.inv.drinks = drinks;
  wait(1);
  button()?.click();
  vending.staffLoad(m, 'redbud', 12, m.obj.position);
  button()?.click();
  expect(w.last).toBe('Chwila, puszki jeszcze lecą.');
  for (let k = 0; k < 20; k++) {
    expect(countOf(cooler) + drinks.konopton + drinks.redbud).toBe(104 + 39);
    vi.advanceTimersByTime(50);
    wait(0.05);
  }
  vi.useRealTimers();
  wait(1);
  // Each drink got some of the room, and there is none left.
  expect([countOf(cooler), countOf(cooler, 'redbud')]).toEqual([120, 8]);
  expect(drinks).toEqual({ konopton: 22, redbud: 1 });
  expect(button()).toBeNull();
});

test('only a machine that stands in the hall sells', () => {
  cooler.vend = { lanes: [{ id: 'redbud', n: 2 }] };
  expect(vending.shownIds()).toEqual(['redbud']);
  expect(vending.takeOne('redbud')).toBe(true);
  vending.update(0.3);
  expect(w.thing('f1').obj.getObjectByName('vdoor')?.rotation.y).toBeCloseTo(-1.25);
  w.stuff.take(w.thing('f1'));
  expect(vending.takeOne('redbud')).toBe(false);
  w.stuff.back();
  w.stuff.carry.restorePose('f1', [0, 0, 0], 0);
  expect(vending.shownIds()).toEqual([]);
  expect(vending.hint(w.thing('f1'))).toContain('<b>poza salą, klienci jej nie widzą</b>');
});

test('the owner sets prices and sorts the shelves', () => {
  const lanes = ['konopton', 'redbud', 'konopton'].map((id) => ({ id, n: 2 }));
  cooler.vend = { lanes };
  const m = w.thing('f1');
  expect(vending.furnKey(m, 'KeyE')).toBe(false);
  expect(vending.furnKey(m, 'KeyF')).toBe(true);
  const panel = document.getElementById('vend') as HTMLElement;
  const press = (selector: string, times = 1) => {
    for (let k = 0; k < times; k++) panel.querySelector<HTMLElement>(selector)?.click();
  };
  expect(panel.hidden).toBe(false);
  const heard = vi.fn();
  document.addEventListener('keydown', heard);
  const type = () =>
    document.body.dispatchEvent(new KeyboardEvent('keydown', { code: 'KeyX', bubbles: true }));
  type();
  expect(heard).not.toHaveBeenCalled();
  expect(fps.unlock).toHaveBeenCalled();
  expect(panel.textContent).toContain('Lodówka z napojami · 6/120 puszek');
  expect(panel.textContent).toContain('hurt 2,60 zł, marża 68%');

  const cheaper = '[data-id=konopton][data-v="-0.5"]';
  const dearer = '[data-id=konopton][data-v="0.5"]';
  press(cheaper);
  expect(G.drinkPrice).toEqual({ konopton: 7.5 });
  press(dearer);
  expect(G.drinkPrice).toEqual({});
  press(cheaper, 20);
  expect(G.drinkPrice).toEqual({ konopton: 1 });
  press(dearer, 80);
  expect(G.drinkPrice).toEqual({ konopton: 32 });
  press('[data-a=sugg]');
  expect(G.drinkPrice).toEqual({});

  vending.takeOne('redbud');
  press('[data-a=sort]');
  expect(w.last).toBe('Chwila, puszki jeszcze lecą.');
  wait(1);
  expect(panel.textContent).toContain('Red Bud · 1 szt.');
  press('[data-a=sort]');
  expect(w.last).toBe('🥤 Półki poukładane.');
  expect(cooler.vend.lanes.flatMap(({ id, n }, k) => (id ? [[k, id, n]] : []))).toEqual([
    [0, 'konopton', 4],
    [6, 'redbud', 1],
  ]);
  press('h2');
  expect(panel.hidden).toBe(false);
  panel.click();
  expect(panel.hidden).toBe(true);
  type();
  expect(heard).toHaveBeenCalledOnce();
  expect(fps.lock).toHaveBeenCalledOnce();
  for (const code of ['Escape', 'KeyE', 'KeyF']) {
    vending.furnKey(m, 'KeyF');
    document.body.dispatchEvent(new KeyboardEvent('keydown', { code, bubbles: true }));
    expect(panel.hidden).toBe(true);
  }
  expect(heard).toHaveBeenCalledOnce();
  document.removeEventListener('keydown', heard);
});
