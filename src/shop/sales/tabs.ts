// The sales' tabs of the laptop: the menu with its prices, and the reviews.
import { esc } from '../../core/ledger';
import type { Random } from '../../core/rng';
import type { ReviewRecord } from '../../core/sections';
import type { GameState } from '../../core/types';
import { actions } from '../laptop/actions';
import { act, button, count, entry, group, heading, list, note } from '../laptop/markup';
import type { LaptopTab } from '../laptop/types';
import { TYPES } from './customers';
import { cents, ofFive, stars, whole } from './format';
import { NOTHING_SHOWN, type Offer, type OfferItem } from './offer';
import type { Prices } from './prices';
import { isFresh, starsOf, typeOf } from './quality';
import { type Aspect, entries } from './reviews';
import { shopOf } from './section';

/** zł that an apology costs. */
const DISCOUNT = 10;
/**
 * Limits the list alone; the count above it covers all the reviews kept.
 */
const LISTED = 40;

const ASPECTS: Record<Aspect, string> = {
  towar: 'Towar',
  cena: 'Cena',
  obsluga: 'Obsługa',
  klimat: 'Klimat',
};

interface TabsContext {
  G: () => GameState;
  random: Random;
  offer: Offer;
  prices: Prices;
  enterChance: () => number;
  spend: (amount: number, category: string, note: string) => void;
  toast: (markup: string, ok?: boolean) => void;
}

const figures = (...texts: string[]) =>
  `<div class="stats">${texts.map((text) => `<b class="stat">${text}</b>`).join('')}</div>`;

/**
 * The tabs hold no state of their own: html() reads the game afresh, and the buttons carry an
 * action name with its data, which the shared handler turns into a change of prices or reviews. A
 * name used in act() must therefore match a key given to actions().
 */
export function createTabs({
  G,
  random,
  offer,
  prices,
  enterChance,
  spend,
  toast,
}: TabsContext): LaptopTab[] {
  function row({ j, price, sugg, out }: OfferItem): string {
    // A jar that is not fresh leaves false in this list, which the filter drops before joining.
    const about = [
      typeOf(j),
      `THC ${j.thc ?? '?'}%`,
      stars(starsOf(j)),
      isFresh(j) && 'świeży',
      `sugerowana ${cents(sugg)} zł/g`,
    ];
    // The button carries a difference, not a target price, so a press works from the price in
    // force at that moment.
    const change = (text: string, d: number) => button(text, act('lpSlP', { k: j.id, d }));
    return entry(
      '🫙',
      `${esc(j.name)} · ${whole(j.g)} g${out ? ' (wyprzedane)' : ''}`,
      about.filter(Boolean).join(' · '),
      group(count(`${cents(price)} zł/g`), change('−', -0.5), change('+', 0.5)),
    );
  }

  // The offer is built anew for each rendering, so sold-out jars and changed prices show at once.
  function menu(): string {
    const items = offer.build();
    const cases = offer.cases();
    const { stats } = shopOf(G());
    return [
      note(
        'Klienci kupują to, co jest wystawione w sali: słoiki w gablotach i na meblach (półki, regały, blaty, stoliki), sztuki towaru z kartonów i display CBŚ. Wszystko, co postawisz na meblu w sali (nie na podłodze i nie na zapleczu), od razu dostaje cenówkę ze standardową ceną. Cenę zmieniasz, patrząc na cenówkę: Q = sugerowana, kółko myszy ±0,50 zł. Gabloty (4, 8 albo 12 słoików) kupisz w Sklepie → Meble, magazynier sam wstawia do nich słoiki.',
      ),
      figures(
        `Gablot w lokalu: ${cases.length}`,
        `Miejsc: ${cases.reduce((sum, { slots }) => sum + slots, 0)}`,
        `Klientów: ${stats.cust}`,
        `Sprzedano: ${whole(stats.g)} g`,
        `Utarg: ${whole(stats.zl)} zł`,
      ),
      heading('W gablotach'),
      list(items.map(row)) || note(NOTHING_SHOWN),
      button('Wszystkie na sugerowane', act('lpSlAll'), 'pri'),
    ].join('');
  }

  // The number k is the review's index in the whole saved list, not its place on the page; reply()
  // looks it up by that.
  function review(r: ReviewRecord, k: number): string {
    // The type is read from the saved game as plain text. Checking own keys keeps an unknown one,
    // or an inherited name such as toString, from being taken for a kind of customer; it gets a
    // neutral icon and no name.
    const type = Object.hasOwn(TYPES, r.type)
      ? TYPES[r.type as keyof typeof TYPES]
      : { icon: '🙂', name: '' };
    const aspects = entries(r.st).map(([aspect, n]) => ` · ${ASPECTS[aspect]} ${ofFive(n)}`);
    const reply = r.reply ? ` · odpowiedź: ${esc(r.reply)}` : '';
    const answer = (text: string, kind: string) => button(text, act('lpSlRe', { k, r: kind }));
    return entry(
      type.icon,
      `${ofFive(r.avg)} „${esc(r.text)}”`,
      type.name + aspects.join('') + reply,
      r.reply ? '' : group(answer('Podziękuj', 'dzięki'), answer('Przeproś (rabat)', 'rabat')),
    );
  }

  function reviews(): string {
    const all = shopOf(G()).reviews;
    const r = prices.rep();
    // Indexes are attached before the list is cut and reversed. Of 45 reviews the page shows 44
    // down to 5, and its buttons still point at the right records.
    const rows = all.map((one, k) => [one, k] as const).slice(-LISTED);
    return [
      figures(
        `Reputacja: ${r.toFixed(1)} ${ofFive(r)}`,
        `Recenzji: ${all.length}`,
        `Szansa wejścia: ${Math.round(100 * enterChance())}%`,
        `Mnożnik ceny: ×${prices.repMult().toFixed(2)}`,
      ),
      note(
        'Reputacja to średnia z 30 ostatnich recenzji (nowsze ważą więcej). Wyższa ściąga więcej przechodniów i podnosi cenę sugerowaną. Recenzje przychodzą 2–6 godzin gry po wizycie.',
      ),
      list(rows.reverse().map(([one, k]) => review(one, k))) || note('Jeszcze nikt nie wystawił recenzji.'),
    ].join('');
  }

  function reply(k: number, kind: string | undefined) {
    const one = shopOf(G()).reviews[k];
    // A review takes one answer: an index without a review, or one already answered, is ignored,
    // so a repeated press cannot charge twice.
    if (!one || one.reply) return;
    // Whatever is not the discount counts as thanks, which cost nothing.
    if (kind !== 'rabat') {
      one.reply = 'podziękowanie';
      return;
    }
    // The sum is written out in this text, so it has to be changed together with DISCOUNT.
    one.reply = 'przeprosiny + rabat 10 zł';
    spend(DISCOUNT, 'Coffee shop', 'Rabat za recenzję');
    if (random() < 0.5) toast('Klient doceni przeprosiny: wróci jako stały bywalec.');
  }

  const handle = actions({
    lpSlP({ k, d }) {
      // The id may arrive from the markup as text, so it is made a number before the strict
      // comparison. A jar that has gone meanwhile is passed over.
      const jar = G().inv.jars.find(({ id }) => id === Number(k));
      // A jar without a price of its own starts from the suggested one: 38 and a press of + store
      // 38.5. From then on it no longer follows the reputation until it is reset; setPrice() keeps
      // it at 1 or more.
      if (jar) prices.setPrice(jar, prices.priceOf(jar) + Number(d));
    },
    lpSlAll() {
      // Without a jar this empties the whole price list, entries for jars no longer there
      // included.
      prices.resetPrice();
      toast('Wszystkie ceny ustawione na sugerowane.');
    },
    // A missing k becomes NaN, which finds no review, so reply() does nothing.
    lpSlRe: ({ k, r }) => reply(Number(k), r),
  });

  return [
    { k: 'menu', label: () => '🫙 Menu', html: menu, act: handle },
    {
      k: 'opinie',
      // With no reviews rep() falls back to 3, which nobody gave, so the label leaves the figure
      // out.
      label: () => `⭐ Opinie${shopOf(G()).reviews.length ? ` ${prices.rep().toFixed(1)}` : ''}`,
      html: reviews,
      act: handle,
    },
  ];
}
