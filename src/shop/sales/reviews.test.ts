/*
 * Drives a customer's leaving through the sales built by the fixture and checks the review that
 * comes out. The cases pin the stars and wording, the odds that anything gets written, and the
 * delay before the shop reads it. Two further tests cover a second purchase after sitting down and
 * the atmosphere score that feeds the reviews. The tests fix the random draws and share the state
 * behind game(), so the clock or the furniture can be changed between calls.
 */
import { expect, test } from 'vitest';
import { draws, game, openShop } from '../sales.fixture';
import type { Customer } from './customers';

/** What somebody writes who leaves now; an atmosphere of 0.35. */
function review(c: Partial<Customer>, why = 'koniec', random = [0]) {
  const { sales, customer } = openShop({ random: draws(...random) });
  // A default draw of 0 gets past the chance of writing and picks the first text of a list, so the
  // expected wording is fixed.
  sales.leave(customer(c.type ?? 'turysta', c), why);
  return game().shop.pending?.[0]?.r;
}

// Stars can be traced by hand. The content tourist has towar 1 + 4 × 0.76 = 4.04, so 4; cena 1 +
// 2.2 × 1.45 = 4.19, so 4; a wait of 25 gives 4; klimat 1 + 4 × 0.35 = 2.4, so 2.
test.each<[string, Partial<Customer>, string, object, string]>([
  [
    'a content tourist',
    { buys: 1, boughtJ: 0.76, uBest: 1.45, waits: [25] },
    'koniec',
    { towar: 4, cena: 4, obsluga: 4, klimat: 2 },
    'Lokal mógłby być przytulniejszy.',
  ],
  [
    'a long queue',
    { uBest: 1.4 },
    'kolejka',
    { cena: 4, obsluga: 1, klimat: 2 },
    'Za długo stałem w kolejce.',
  ],
  ['empty cases', { noStock: true }, 'pusto', { towar: 2, obsluga: 2, klimat: 2 }, 'Gabloty były puste.'],
  [
    'a coffee before empty cases',
    { noStock: true, buys: 1, waits: [20] },
    'koniec',
    { obsluga: 4, klimat: 2 },
    'Lokal mógłby być przytulniejszy.',
  ],
  [
    'too strong a hope',
    { buys: 1, boughtJ: 0.45, uBest: 1.4, waits: [10] },
    'koniec',
    { towar: 2, cena: 4, obsluga: 5, klimat: 2 },
    'Słabo kopie.',
  ],
  [
    'a coffee, and dear jars',
    { type: 'student', buys: 1, uBest: 0.2, waits: [20] },
    'koniec',
    { cena: 1, obsluga: 4, klimat: 2 },
    'Za drogo za gram jak na studencką kieszeń.',
  ],
  [
    'a greeting at the table',
    { buys: 1, boughtJ: 1, uBest: 2, waits: [20], greet: true },
    'koniec',
    { towar: 5, cena: 5, obsluga: 5, klimat: 2 },
    'Lokal mógłby być przytulniejszy.',
  ],
  [
    'the taser',
    { buys: 1, boughtJ: 1, uBest: 2, waits: [1], greet: true },
    'paralizator',
    { towar: 5, cena: 5, obsluga: 1, klimat: 1 },
    'Porazili mnie prądem w lokalu! Omijać!',
  ],
  ['the bat', {}, 'pobicie', { obsluga: 1, klimat: 1 }, 'Pobili mnie kijem. Dzwonię na policję.'],
  [
    'somebody else was hurt, with whatever it was',
    {},
    'bójka',
    { obsluga: 1, klimat: 1 },
    'Na moich oczach kogoś tu zaatakowali. Dzwonię na policję.',
  ],
])('%s', (_, c, why, st, text) => {
  expect(review(c, why)).toMatchObject({ st, text, reply: null, d: 0.5 });
});

test('not everybody writes, but whoever was treated badly does', () => {
  expect(review({}, 'cena', [0.3])).toBeUndefined();
  expect(review({}, 'cena', [0.29])).toBeDefined();
  // With a purchase the draw must be below 0.4, without one below 0.3; a draw equal to the limit
  // writes nothing.
  expect(review({ buys: 1 }, 'koniec', [0.39])).toBeDefined();
  expect(review({ buys: 1 }, 'koniec', [0.4])).toBeUndefined();
  for (const why of ['kolejka', 'brak towaru', 'pobicie', 'bójka'])
    expect(review({}, why, [0.99])).toBeDefined();
});

test('a review arrives 2 to 6 hours later, and the oldest of 200 goes', () => {
  // A draw of 0 gives the shortest delay, 2 hours.
  const { sales, customer, reviewed, toasts } = openShop({ random: draws(0) });
  reviewed(1, ...Array(199).fill(3));
  sales.leave(customer('student', { buys: 1, uBest: 2 }), 'koniec');
  const g = game();
  // At 1.9 hours nothing is due; the next 0.2 make it 2.1, and the 201st review pushes out the
  // single 1 at the front.
  g.clk += 1.9 / 24;
  sales.tick(1);
  expect(g.shop.reviews?.[0].avg).toBe(1);
  g.clk += 0.2 / 24;
  sales.tick(1);
  expect(g.shop.reviews).toHaveLength(200);
  expect(g.shop.reviews?.[0].avg).toBe(3);
  expect(g.shop.pending).toEqual([]);
  const [said] = toasts;
  expect(said).toMatch(/^⭐ Nowa recenzja: ★★★☆☆ „.*” \(laptop → Opinie\)$/);
});

test('a content customer buys again, twice at most and while there is money', () => {
  const { sales, customer } = openShop({ random: draws(0.5) });
  const c = customer('turysta', { buys: 1, boughtJ: 1, waits: [15], budget: 100, frac: 0.3 });
  expect(sales.afterChill(c)?.bubble).toBe('😍 Muszę dokupić!');
  expect(c.frac).toBeCloseTo(0.6, 6);
  // With 82 of 100 spent the second call yields nothing but still counts, so the third fails even
  // with the money back.
  c.spent = 82;
  expect(sales.afterChill(c)).toBeNull();
  expect(c.rebuys).toBe(2);
  c.spent = 0;
  expect(sales.afterChill(c)).toBeNull();
  expect(sales.afterChill(customer('turysta'))).toBeNull();
  const waited = customer('turysta', { buys: 1, boughtJ: 0.6, waits: [75] });
  expect(sales.afterChill(waited)).toBeNull();
  expect(waited.rebuys).toBe(0);
});

test('what makes the hall cosy', () => {
  const district = { level: 3, ladaVibe: 0.02, queueLen: () => 0, setMenu() {} };
  const { sales, furniture } = openShop({ district, trashPenalty: () => 0.1 });
  // This sum, 0.42, is the base for the second check, which reaches 0.78.
  expect(sales.klimat()).toBeCloseTo(0.35 + 0.15 + 0.02 - 0.1, 6);
  furniture('armchair', [0, 0, 0]);
  furniture('ficus', [0, 0, 0], { packed: true });
  furniture('bench', [0, 0, 0]);
  game().decos = ['a', 'b', 'c', 'd', 'e'];
  game()._kelner = true;
  expect(sales.klimat()).toBeCloseTo(0.42 + 0.04 + 0.04 + 0.2 + 0.08, 6);
});
