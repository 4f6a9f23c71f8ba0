import { BoxGeometry, Mesh } from 'three';
import { expect, test } from 'vitest';
import type { Saved } from '../../player/types';
import { FURNITURE } from '../../room/furniture';
import { game, openShop } from '../sales.fixture';
import { cardText } from './cards';

const CAN: Saved = {
  type: 'unit',
  rec: { id: 9, l: { kind: 'drink', id: 'redbud', label: 'Red Bud', price: 5 }, p: [0, 0, 0], ry: 0 },
};

test('on offer is what stands in cases and on furniture in the hall', () => {
  const { sales, jar, furniture, carry, menus } = openShop();
  furniture('case4', [0, 0.9, 0]);
  jar({ id: 1, name: 'w gablocie w uprawie' }, [0.1, 0.93, 0]);
  jar({ id: 2, name: 'na stoliku', g: 0.5 }, [0, 0.75, 6]);
  jar({ id: 3, name: 'na podłodze' }, [1, 0, 6]);
  jar({ id: 4, name: 'na zapleczu' }, [2, 0.75, -2]);
  jar({ id: 5, name: 'na ladzie' }, [0, 0.95, 3.5]);
  const board = new Mesh(new BoxGeometry(0.8, 0.02, 0.3).translate(3, 0.08, 6));
  carry.surfaces.push({ mesh: board, opt: {} });
  jar({ id: 8, name: 'na dolnej półce' }, [3, 0.092, 6]);
  const taken = jar({ id: 6, name: 'w ręku' }, [2, 0.75, 6]);
  const pocketed = jar({ id: 7, name: 'w kieszeni' }, [2, 0.75, 7]);
  pocketed.obj.removeFromParent();
  sales.tick(1);
  const names = () => sales.offer.map(({ j }) => j.name);
  expect(names()).toEqual(['w gablocie w uprawie', 'na stoliku', 'na ladzie', 'na dolnej półce', 'w ręku']);

  carry.held = taken;
  sales.tick(0);
  expect(names()).toHaveLength(5);
  sales.tick(0.5);
  expect(names()).not.toContain('w ręku');

  // The board is told once, and again when something has changed.
  expect(menus).toHaveLength(2);
  expect(menus[1]).toMatchObject([
    { name: 'w gablocie w uprawie', type: 'I', thc: 20, p1: '41,50', p5: '197', out: false },
    { out: true },
    {},
    {},
  ]);
  sales.tick(0.5);
  expect(menus).toHaveLength(2);
});

test.each<[string, (shop: ReturnType<typeof openShop>) => unknown, boolean]>([
  ['nothing', () => {}, true],
  ['the first jar behind the counter', ({ jar }) => jar({}, [0, 0.95, 2]), true],
  ['an empty jar', ({ jar }) => jar({ g: 0.9 }), true],
  [
    'cans and accessories alone',
    ({ cans, furniture }) => {
      cans.redbud = 9;
      game().inv.acc = { lighter: 9 };
      furniture('accrack', [2, 0, 7]);
    },
    true,
  ],
  ['a jar', ({ jar }) => jar(), false],
])('a shop that opens with %s on show, even while time stands', (_, stock, warns) => {
  const shop = openShop();
  stock(shop);
  shop.sales.opened();
  expect(shop.toasts.map((text) => text.slice(0, 18))).toEqual(warns ? ['Gabloty są puste. '] : []);
});

test('a case that is carried past stored jars does not put them up for sale', () => {
  const { sales, jar, furniture, carry } = openShop();
  carry.held = furniture('gablota', [0, 0, -2], {}, [0.9, 1.9, 0.45]);
  jar({}, [0, 0.75, -2]);
  sales.tick(1);
  expect(sales.offer).toEqual([]);
  carry.held = null;
  sales.tick(1);
  expect(sales.offer).toHaveLength(1);
});

test('a loaded game has its own offer, even while the game stands', () => {
  const { sales, jar } = openShop();
  jar();
  sales.tick(1);
  expect(sales.offer).toHaveLength(1);
  const next = openShop();
  sales.tick(0);
  expect(next.sales.offer).toHaveLength(0);
  next.jar({ g: 7 });
  next.sales.tick(0);
  expect(next.sales.offer[0].j).toBe(game().inv.jars[0]);
});

test('a display case takes as many jars as it has places', () => {
  const { sales, jar, furniture, carry, shelf } = openShop();
  const small = furniture('case4', [0, 0.9, 5]);
  const [first] = [1, 2, 3, 4].map((id) => jar({ id }, [id / 10 - 0.25, 0.93, 5]));
  const fifth = jar({ id: 5 });
  carry.held = fifth;
  expect(sales.canPlace(fifth, shelf(small))).toBe('gablota pełna (4 miejsca)');
  expect(sales.canPlace(fifth, shelf(small, false))).toBe(true);
  carry.held = first;
  expect(sales.canPlace(first, shelf(small))).toBe(true);
  first.rec.mold = 1;
  expect(sales.canPlace(first, shelf(small))).toBe('spleśniałego słoika nie wystawisz');
  const can = { ...first, ...CAN };
  expect(sales.canPlace(can, shelf(small))).toBe('w gablocie stawiasz tylko słoiki');
});

test('the glass cabinet takes other goods as well, once its door is open', () => {
  const { sales, jar, furniture, shelf } = openShop();
  const cabinet = furniture('gablota', [0, 0, 5], { door: false }, [0.9, 1.9, 0.45]);
  cabinet.obj.userData.door = cabinet.obj;
  const thing = { ...jar(), ...CAN };
  expect(sales.canPlace(thing, shelf(cabinet))).toBe('drzwi gabloty są zamknięte: E na drzwiach je otwiera');
  cabinet.rec.door = true;
  expect(sales.canPlace(thing, shelf(cabinet))).toBe(true);
  expect(sales.cases().map(({ slots }) => slots)).toEqual([FURNITURE.gablota.slots]);
});

test.each([
  [[1], 37.5],
  [[], 41.5],
  [[5], 48],
])('after reviews %j the suggested price is %f', (marks, price) => {
  const { sales, reviewed, jar } = openShop();
  reviewed(...marks);
  const { rec } = jar();
  expect(sales.sugg(rec)).toBe(price);
  expect(sales.trueQ(rec)).toBeCloseTo(0.76, 6);
});

test('new reviews count more, and only the last 30 count', () => {
  const { sales, reviewed } = openShop();
  reviewed(...Array(50).fill(1), ...Array(29).fill(4), 5);
  expect(sales.rep()).toBeCloseTo(4 + (0.5 + 29 / 30) / (15 + 14.5), 6);
});

test('mould is worth next to nothing', () => {
  const { sales, jar } = openShop();
  const { rec } = jar({ mold: 1 });
  expect([sales.trueQ(rec), sales.sugg(rec)]).toEqual([0.05, 3]);
});

test('the wheel and Q set the price of a jar', () => {
  const { sales, jar, toasts } = openShop();
  const m = jar({ name: 'A & B' });
  sales.tick(1);
  const turn = (from: number, dir: number, shift = false) => {
    game().shop.prices = { 1: from };
    expect(sales.priceWheel(m, dir, shift)).toBe(true);
    sales.tick(0);
    return sales.lookJar(m)?.price;
  };
  expect([turn(1.5, 1), turn(1, 1), turn(10, -1, true), turn(14.2, 1)]).toEqual([1, 1, 12, 13.5]);
  expect(sales.priceKey(m, 'KeyX', false)).toBe(false);
  expect(sales.priceKey(m, 'KeyQ', false)).toBe(true);
  expect(game().shop.prices).toEqual({});
  expect(toasts).toEqual(['A &amp; B: cena sugerowana 41,50 zł/g.']);
});

test('a display of papers has its own price', () => {
  const { sales, furniture, jar } = openShop();
  const m = furniture('cbsdisp', [0, 0.95, 3.5]);
  sales.priceWheel(m, -1, false);
  expect(m.rec.price).toBe(12.5);
  sales.priceWheel(m, 1, false);
  expect(m.rec).not.toHaveProperty('price');
  for (let i = 0; i < 30; i++) sales.priceWheel(m, -1, true);
  expect(m.rec.price).toBe(48);
  expect(sales.priceKey(m, 'KeyQ', false)).toBe(true);
  expect(m.rec).not.toHaveProperty('price');
  const stored = jar({}, [0, 0.75, -2]);
  sales.tick(1);
  expect([sales.priceKey(stored, 'KeyQ', false), sales.priceWheel(stored, 1, false)]).toEqual([false, false]);
});

test.each([
  [0.91, 50, '#4f9a3b'],
  [1, 50, '#d9a92a'],
  [1.11, 50, '#c2412d'],
  [1, 0.5, '#777'],
])('the card of a jar at %f of the suggested price with %f g has the band %s', (share, g, band) => {
  const { sales, jar } = openShop();
  jar({ g, cureQ: 0.2 });
  sales.tick(1);
  const [item] = sales.offer;
  const text = cardText({ ...item, price: share * item.sugg });
  expect(text.band).toBe(band);
  expect(text.about).toBe('I · THC 20% · ★★★★ · świeży');
  expect(text.price === 'WYPRZEDANE').toBe(g < 1);
});
