// What customers write about their visit, and when the shop gets to read it.
import { between, oneOf } from '../../core/chance';
import { esc, grosze } from '../../core/ledger';
import { clamp, type Random } from '../../core/rng';
import type { ReviewRecord } from '../../core/sections';
import { cal } from '../../core/time';
import type { GameState } from '../../core/types';
import type { Customer } from './customers';
import { ofFive } from './format';
import { shopOf } from './section';

type Stars = ReviewRecord['st'];
/**
 * An aspect that a visit gave no grounds to judge is left out of the record, and so counts neither
 * in the average nor in the search for the worst.
 */
export type Aspect = keyof Stars;

/** Reasons for leaving that the player's weapons give. */
const HURT = new Set(['pobicie', 'paralizator', 'bójka']);
/**
 * These reasons skip the draw in left(), so such a visit is written about whatever the odds.
 */
const BAD = new Set([...HURT, 'kolejka', 'brak towaru']);

const KEPT = 200;
/** Hours of the calendar. */
const DELAY: [number, number] = [2, 6];

/**
 * The keys obsluga and klimat must match the aspect names, because words() looks the text up by
 * the worst aspect.
 */
const TEXTS = {
  shocked: ['Porazili mnie prądem w lokalu! Omijać!', 'Właściciel ma paralizator i go używa. Nigdy więcej.'],
  beaten: [
    'Pobili mnie kijem. Dzwonię na policję.',
    'Ochrona z kijem bejsbolowym?! Omijać szerokim łukiem.',
    'Przyszedłem po towar, wyszedłem z guzem.',
  ],
  // From whoever saw it and ran, whatever the weapon was.
  fled: [
    'Na moich oczach kogoś tu zaatakowali. Dzwonię na policję.',
    'Bójka w lokalu?! Omijać szerokim łukiem.',
    'Przyszedłem po towar, a musiałem uciekać.',
  ],
  great: ['Najlepszy coffee shop w dzielnicy!', 'Towar petarda, wrócę.', 'Świetny klimat i szybka obsługa.'],
  fair: ['W porządku, wrócę.', 'Spoko miejsce.', 'Nieźle, bez rewelacji.'],
  obsluga: ['Za długo stałem w kolejce.', 'Obsługa się nie spieszy.'],
  klimat: [
    'Lokal mógłby być przytulniejszy.',
    'Towar spoko, ale wnętrze gołe.',
    'Brakuje tu klimatu, jakiejś kanapy czy roślin.',
    'Ciasno i pusto, ale obsługa miła.',
  ],
};

const star = (value: number) => clamp(Math.round(value), 1, 5);

interface ReviewsContext {
  G: () => GameState;
  random: Random;
  klimat: () => number;
  toast: (markup: string, ok?: boolean) => void;
}

/**
 * Reviews pass through two lists in the saved game: left() puts a finished one in pending with a
 * due time, and deliver() later moves it to reviews, where it starts to count for the reputation.
 */
export function createReviews({ G, random, klimat, toast }: ReviewsContext) {
  /** Aspects in the order in which the worst one is looked for. */
  function rate(c: Customer, why: string): Stars {
    const { boughtJ, uBest, waits } = c;
    const hurt = HURT.has(why);
    const st: Partial<Stars> = {};
    if (boughtJ !== undefined) {
      // Costs a tourist one star when the hope was high and the jar weak: boughtJ 0.45 gives 2.8 -
      // 1 = 1.8, so 2 stars instead of 3.
      const letDown = c.type === 'turysta' && uBest > 1.3 && boughtJ < 0.5;
      st.towar = star(1 + 4 * boughtJ - Number(letDown));
    }
    if (foundNothing(c)) st.towar = 2;
    // Empty cases say nothing about the prices, whoever had a coffee before them included.
    else if (!c.noStock || uBest) st.cena = star(1 + 2.2 * uBest);
    // Without a recorded wait the mean would divide by zero; 60 stands in for it and gives 2
    // stars.
    const wait = waits.length ? waits.reduce((sum, w) => sum + w, 0) / waits.length : 60;
    const service = wait < 20 ? 5 : wait < 35 ? 4 : wait < 50 ? 3 : 2;
    const obsluga = hurt || why === 'kolejka' ? 1 : Math.min(5, service + Number(c.greet ?? false));
    // The spread comes first, so ties for the worst aspect go to towar, then cena, obsluga and
    // klimat.
    return { ...st, obsluga, klimat: hurt ? 1 : star(1 + 4 * klimat()) };
  }

  // A coffee counts as a purchase, so its buyer did not find nothing.
  const foundNothing = ({ noStock, buys }: Customer) => Boolean(noStock) && !buys;

  function words(c: Customer, why: string, st: Stars, avg: number): string {
    // The two special reasons are also in HURT, so they must be tested before it; what is left
    // there is the bat.
    if (why === 'paralizator') return oneOf(random, TEXTS.shocked);
    if (why === 'bójka') return oneOf(random, TEXTS.fled);
    if (HURT.has(why)) return oneOf(random, TEXTS.beaten);
    // A high average hides a single poor aspect, but 5, 5, 5 and 2 make 4.25, just short, and the
    // complaint about the 2 is written.
    if (avg >= 4.3) return oneOf(random, TEXTS.great);
    // The strict comparison keeps the earlier aspect on a tie.
    const [worst, least] = entries(st).reduce((a, b) => (b[1] < a[1] ? b : a));
    if (least > 2) return oneOf(random, TEXTS.fair);
    if (worst === 'cena')
      return c.type === 'student' ? 'Za drogo za gram jak na studencką kieszeń.' : 'Ceny z kosmosu.';
    if (worst !== 'towar') return oneOf(random, TEXTS[worst]);
    if (foundNothing(c)) return 'Gabloty były puste.';
    return c.type === 'koneser' ? 'Mało terpenów, za krótko leżakowało.' : 'Słabo kopie.';
  }

  return {
    /** A customer has left. */
    left(c: Customer, why: string) {
      if (!BAD.has(why) && random() >= (c.buys ? 0.4 : 0.3)) return;
      const st = rate(c, why);
      const all = entries(st);
      const avg = grosze(all.reduce((sum, [, n]) => sum + n, 0) / all.length);
      const text = words(c, why, st, avg);
      const d = cal();
      const r: ReviewRecord = { d, type: c.type, st, avg, text, reply: null };
      // The calendar counts in days, hence the division: 6 hours are 0.25.
      shopOf(G()).pending.push({ due: d + between(...DELAY, random) / 24, r });
    },

    /** Brings what is due. */
    deliver() {
      const shop = shopOf(G());
      const now = cal();
      if (!shop.pending.some(({ due }) => due <= now)) return;
      const due = shop.pending.filter((one) => one.due <= now);
      // Both lists are split by the same moment, so a review is either delivered now or kept, not
      // both.
      shop.pending = shop.pending.filter((one) => one.due > now);
      for (const { r } of due) {
        shop.reviews.push(r);
        toast(`⭐ Nowa recenzja: ${ofFive(r.avg)} „${esc(r.text)}” (laptop → Opinie)`);
      }
      // New reviews join at the end, so the oldest are cut from the front. Below 200 the count is
      // negative, which splice treats as 0, and nothing goes.
      shop.reviews.splice(0, shop.reviews.length - KEPT);
    },
  };
}

export const entries = (st: Stars) => Object.entries(st) as [Aspect, number][];
