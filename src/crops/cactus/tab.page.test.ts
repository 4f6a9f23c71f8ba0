/*
 * Plays the cactus tab as the page does: `click` sends an action with its data, `page` opens a tab
 * and returns its HTML. Each test starts from a new career game in `w`, then checks the money
 * booked, the saved state and the words shown. Clicks build on one another within a test, so their
 * order matters.
 */
import { beforeEach, expect, test } from 'vitest';
import { grosze } from '../../core/ledger';
import { openCacti } from '../cactus.fixture';
import { offers } from './offers';
import { newPlant } from './plant';
import { price } from './price';

let w: ReturnType<typeof openCacti>;
beforeEach(() => {
  w = openCacti('kariera');
});

/**
 * Empties the messages first, so the result holds only what this click said. Values become
 * strings, as data attributes would give them.
 */
const click = (op: string, data: Record<string, string | number> = {}) => {
  w.said.length = 0;
  const all = Object.entries({ act: 'lpCact', op, ...data }).map(([k, v]) => [k, String(v)]);
  expect(w.cacti.ext.act?.(Object.fromEntries(all), document.body)).toBe(true);
  return w.said.join();
};
const page = (t: string) => {
  click('tab', { t });
  return w.cacti.ext.html();
};

test('the shop sells plants, seeds and stocks, the finer ones to larger coffee shops', () => {
  expect(w.cacti.ext.html().match(/data-op="buy"/g)).toHaveLength(8);
  w.world.game.shop = { level: 2 };
  expect(w.cacti.ext.html().match(/data-op="buy"/g)).toHaveLength(13);
  click('buy', { k: 3 });
  click('buy', { k: 0 });
  expect(click('buy', { k: 11 })).toContain('Kupione: Podkładki');
  expect(w.state).toMatchObject({ seeds: { wil: 20 }, items: { pere: 5, trich: 0 } });
  expect(w.state.stock.at(-1)).toMatchObject({ s: 'wil', age: 36, moist: 0, bought: 36 });
  expect([w.world.cash, w.booked[1]]).toEqual([850, [-25, 'Kaktusy', 'Nasiona L. williamsii ×20']]);
  // Less than the 25 zł that the seeds cost: the purchase is refused and the seeds stay at 20.
  w.world.cash = 10;
  expect(click('buy', { k: 0 })).toBe('! Za mało pieniędzy.');
  expect(w.state.seeds.wil).toBe(20);
  // An action with another `act` is left unhandled, even if its `op` is known here.
  expect(w.cacti.ext.act?.({ act: 'lpBuy', op: 'buy', k: '0' }, document.body)).toBe(false);
});

test('a wholesaler pays half, a collector more, and each order once', () => {
  const week = Math.floor(w.world.now / 7);
  // The offers stay in the state for their week, so the order written into `want` is the one the
  // page shows and the click fulfils.
  const { want } = offers(w.state, week);
  want[0] = { s: 'wil', minD: 2, own: true, mult: 1.5 };
  w.state.stock = [newPlant('wil', { d: 3 }), newPlant('wil', { d: 3 })];
  w.state.slots[4] = newPlant('jou', { d: 3 });
  w.cacti.rebuild();
  const [first] = w.state.stock;
  expect(page('mine').match(/data-op="order"/g)).toHaveLength(2);
  // The page prints the week's market factor, and the expected value takes it from there.
  const value = price(first) * Number(/×(\d\.\d\d)\./.exec(w.cacti.ext.html())?.[1]);
  click('order', { k: 0, o: 0 });
  expect(w.booked).toEqual([[grosze(1.5 * value), 'Kaktusy', 'Lophophora williamsii (kolekcjoner)']]);
  expect(click('order', { k: 0, o: 0 })).toBe('');
  expect(page('coll')).toContain('zrealizowane');
  click('sell', { k: 0 });
  expect(w.booked[1][0]).toBeCloseTo(value / 2);
  // With the stock sold out, index 0 now means the plant on the rack; its place and its view must
  // both be emptied.
  click('sell', { k: 0 });
  expect([w.state.slots[4], w.cacti.views[4], w.state.sold]).toEqual([null, null, 3]);
  expect(page('mine')).toContain('Nie masz jeszcze kaktusów.');
});

test('nobody buys a dead plant', () => {
  w.state.stock = [Object.assign(newPlant('wil', { d: 3 }), { dead: 'gnicie' as const })];
  expect(page('mine')).toContain(' · martwy');
  expect(w.cacti.ext.html()).not.toContain('data-op="sell"');
  // Sent although the page has no such button: the handler itself must refuse.
  click('sell', { k: 0 });
  expect(w.state.stock).toHaveLength(1);
});

test('a rare plant is sold once, and lives on its own', () => {
  w.world.cash = 1e5;
  // Opening this tab is what fills `orders`, so it comes before the offer is read.
  page('coll');
  const [offer] = w.state.orders?.sell ?? [];
  click('buyRare', { k: 0 });
  click('buyRare', { k: 0 });
  const bought = w.state.stock.at(-1);
  // Three plants from the start of a career and one bought: the second click neither adds a plant
  // nor takes money.
  expect([w.state.stock.length, w.world.cash]).toEqual([4, 1e5 - offer.cost]);
  expect(bought).toMatchObject({ s: offer.P.s, src: 'gielda', bought: offer.P.age });
  expect(bought).not.toBe(offer.P);
  expect(bought?.id).toMatch(/^\d+-r$/);
  expect(page('coll')).toContain('kupione');
});

test('without a state there is nothing but an ellipsis', () => {
  w.world.game.cact = undefined;
  expect(w.cacti.ext.html()).toBe('…');
});
