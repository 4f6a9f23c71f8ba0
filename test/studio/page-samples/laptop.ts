// The laptop with its tabs, over a game of some weeks.
import { setG } from '../../../src/core/state';
import { newState } from '../../../src/core/state/newgame';
import type { JarRecord, LedgerLine, OrderKind } from '../../../src/core/types';
import { makeLaptop } from '../../../src/shell/laptop';
import { openModal } from '../../../src/shell/modals';
import { parts } from '../../../src/shell/parts';
import { CAT_OF, type LaptopTab } from '../../../src/shop/laptop';
import { btn, cnt, item, list } from './markup';

/**
 * Day 31 with 0.6 of a day gone, which is 14:24. The dates in open() and ledger() are chosen
 * around it: power falls due on day 33 and rent on day 35, both still ahead.
 */
const DAY = 31.6;

/** The game's pictures have addresses relative to its own page. */
const base = document.createElement('base');
base.href = '/';

function open(tab: string, data: Record<string, string>[] = []) {
  // Added when a laptop sample opens and not on loading the module, because a base also redirects
  // relative links such as the ?show= links in the list of samples. Prepending the same element
  // again would just move it.
  document.head.prepend(base);
  const g = newState(true, 'kariera');
  // The state is shared before it is filled in; the lines below change that same object, so the
  // laptop sees the result.
  setG(g);
  Object.assign(g, { clk: DAY, day: 400, kwhDay: 16.2 });
  Object.assign(g.fin, { rentDue: 35, powerDue: 33, kwhAcc: 112.4, powerAcc: 101.2 });
  g.inv.trim = 63.7;
  Object.assign(g.inv.lamps, { cheap: 2, led150: 1 });
  // The third jar copies the first and then overrides id, name and mold; the order matters, as
  // later keys win. Its long name tries out how a row wraps. The ids have to stay distinct,
  // because the cup sample picks a jar by id.
  g.inv.jars.push(...jars(), {
    ...jars()[0],
    id: 9003,
    name: 'Fioletowy Ekspres Auto × Jednolistny Mnich F3',
    mold: 1,
  });
  g.fin.ledger = ledger();
  g.cup = {
    round: 1,
    hist: [{ round: 1, place: 2, score: 78, name: 'Ochra Kush', table: ranking }],
    medals: [{ round: 1, place: 2, name: 'Ochra Kush' }],
  };
  parts.arcade = { finHtml: () => '' } as typeof parts.arcade;
  // The list of tabs goes in through the ext of the cacti, so makeLaptop() can find them although
  // none of the components behind them has been started.
  parts.cacti = { ext: LATER as unknown } as typeof parts.cacti;
  parts.laptop = makeLaptop();
  const press = (d: Record<string, string>) => parts.laptop.act(d, document.body);
  // The presses are replayed first and the tab is chosen after them, so the wanted tab is showing
  // at the end, wherever the presses led. The modal opens last, on the finished state.
  for (const d of data) press(d);
  press({ act: 'lpTab', t: tab });
  openModal('shop');
}

const jar = (id: number, name: string, g: number): JarRecord => ({
  id,
  name,
  strain: 11,
  g,
  thc: 19.4,
  q: 0.74,
  terp: 0.92,
  rh: 61,
  mold: 0,
  cureQ: 0.8,
});
/**
 * A function, so each call gives fresh objects: the copy made for the third jar shares nothing
 * with the first two.
 */
const jars = () => [jar(9001, 'Ochra Kush', 50), jar(9002, 'Mazurska Mgła', 31.2)];

/**
 * Sorted by score, with true marking the player's own row. That row has to agree with the history
 * in open(), which says place 2 with 78 points.
 */
const ranking: [string, number, boolean?][] = [
  ['Babcia Hela', 80],
  ['Ty (Ochra Kush)', 78, true],
  ['Zielony Janusz', 69],
  ['Kush Master 3000', 68],
  ['Dr Trichom', 67],
  ['Mazurski Farmer', 64],
  ['Leśny Dziadek', 61],
  ['Ciocia Indica', 54],
];

/**
 * Amounts are positive in both directions; the first field says whether money came in or went out.
 * The optional last number is a weight in grams: 40 g at 4.2 zł gives the 168 of the third line.
 */
const LINES: [t: LedgerLine['t'], c: string, n: string, a: number, g?: number][] = [
  ['out', 'Czynsz', 'Wynajem lokalu (tydzień)', 1260],
  ['in', 'Coffee shop', 'Ochra Kush 2 g, kawa', 36.5],
  ['in', 'Susz', 'Ochra Kush: 40 g po 4.2 zł/g', 168, 40],
  ['out', CAT_OF('lamp', 'pro'), 'Zamówienie #41', 1600],
  ['out', 'Dostawa', 'Kurier ekspres, zamówienie #41', 39],
  ['in', 'Ścinki', 'Ścinki 30 g', 18, 30],
  [
    'in',
    'Coffee shop',
    'Fioletowy Ekspres Auto × Jednolistny Mnich F3 3 g, dwie mrożone herbaty i bletki',
    1240,
  ],
  ['out', 'Prąd', 'Rachunek za prąd: 540 kWh', 486],
];

/**
 * The eight lines twice over give sixteen entries, on days 12 to 27, all before DAY. The strain is
 * set just where there is a weight; otherwise g and s are both undefined.
 */
const ledger = (): LedgerLine[] =>
  [...LINES, ...LINES].map(
    ([t, c, n, a, g], i) => ({ t, c, n, a, d: 12 + i, g, s: g && 'Ochra Kush' }) as LedgerLine,
  );

/**
 * Gives the data of a press on an add button. Values are strings, as they would be when read from
 * data attributes.
 */
const add = (kind: OrderKind, id: string, more = {}) => ({ act: 'lpAdd', kind, id, ...more });
/**
 * The same seed is added twice on purpose of the sample: the cart has to deal with a repeated
 * article.
 */
const CART = [
  add('lamp', 'pro'),
  add('seed', '33', { pk: '4' }),
  add('seed', '33', { pk: '4' }),
  add('soil', 'uni'),
  add('drink', 'bongacola'),
  add('acc', 'papers'),
];
/**
 * Opens the shop tab after a press that picks the category t.
 */
const category = (t: string) => open('shop', [{ act: 'lpShop', t }]);

// Tabs of components that are still to come

const bay = (width: number, kind: string, text: string, level: string) =>
  `<div class="${kind}" style="flex:${width}"><b>${text}</b><small>${level}</small></div>`;

const LATER: LaptopTab[] = [
  {
    k: 'lokal',
    label: () => '🏠 Lokal',
    // The widths are flex shares that add up to 12.2, so the own shop with 5.4 takes about 44% of
    // the front and each of the other four bays about 14%.
    html: () =>
      [
        '<div class="stats"><b class="stat">Poziom lokalu: 2/5</b><b class="stat">Sala: ok. 68 m²</b><b class="stat">Lada: Lada dębowa</b></div>',
        '<h2>Rozbudowa</h2><div class="front">',
        bay(1.7, '', 'sąsiad', 'poziom 5') +
          bay(1.7, 'next', 'do kupienia', 'poziom 3') +
          bay(5.4, 'own', 'Valtrop', 'start') +
          bay(1.7, 'own', '✓ twój', 'poziom 2') +
          bay(1.7, '', 'sąsiad', 'poziom 4'),
        '</div>',
        list(
          item(
            '🏺',
            'Lokal obok po lewej · poziom 3',
            'zamknięty sklep z antykami · sala 68 → 85 m²',
            cnt('3000 zł') + btn('Kup', 'pri'),
          ),
          item(
            '🧺',
            'Narożnik po prawej · poziom 4',
            'dawna pralnia · sala 85 → 100 m²',
            cnt('5500 zł') + btn('najpierw poziom 3', '', 'disabled'),
          ),
        ),
      ].join(''),
  },
  { k: 'menu', label: () => '🫙 Menu', html: () => '' },
  {
    k: 'opinie',
    label: () => '⭐ Opinie 4.3',
    html: () =>
      '<div class="stats"><b class="stat">Reputacja: 4.3 ★★★★☆</b><b class="stat">Recenzji: 87</b><b class="stat">Szansa wejścia: 31%</b><b class="stat">Mnożnik ceny: ×1.08</b></div>' +
      list(
        item(
          '🙂',
          '★★★★☆ „Dobry towar, miła obsługa, kawa jeszcze lepsza.”',
          'Turysta · Towar ★★★★★ · Cena ★★★☆☆ · Obsługa ★★★★☆ · Klimat ★★★★☆',
          btn('Podziękuj') + btn('Przeproś (rabat)'),
        ),
      ),
  },
  { k: 'staff', label: () => '👥 Personel 2', html: () => '' },
  { k: 'cact', label: () => '🌵 Kaktusy', html: () => '' },
];

export const laptopSamples = {
  shop: () => open('shop'),
  lamps: () => category('lamp'),
  furniture: () => category('furn'),
  accessories: () => category('acc'),
  drinks: () => category('drink'),
  decorations: () => category('deco'),
  resell: () => category('resell'),
  cart: () => open('cart', CART),
  // Fills the cart and pays for it before the tab opens, so the order comes out of the laptop's
  // own handling and is not typed in.
  orders: () => open('orders', [...CART, { act: 'lpPay' }]),
  finances: () => open('fin'),
  market: () => open('market'),
  // The id, as a string, of the second jar from jars(); change both together.
  cup: () => open('cup', [{ act: 'lpCup', k: '9002' }]),
  academy: () => open('ak'),
  article: () => open('ak', [{ act: 'lpAk', k: 'trening-topping' }]),
  guide: () => open('ak', [{ act: 'lpAk', k: 'pierwsza-roslina' }]),
  atlas: () => open('ak', [{ act: 'lpAk', k: 'atlas-problemow' }]),
  glossary: () => open('ak', [{ act: 'lpAk', k: 'slownik' }]),
  hall: () => open('lokal'),
  reviews: () => open('opinie'),
};
