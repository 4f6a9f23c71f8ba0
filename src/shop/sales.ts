// The coffee shop's business with its customers: who comes in, what they buy, at which price, and what they think of it.
import type { Object3D } from 'three';
import { type Random, RNG } from '../core/rng';
import { isKar, KAR_MAX } from '../core/time';
import type { GameState, JarRecord } from '../core/types';
import type { MenuRow } from '../district/hooks';
import type { Sfx } from '../player/audio';
import type { CarryApi } from '../player/carry';
import type { StuffApi } from '../player/stuff';
import { createPlaces, type Hall } from './places';
import { createAccessories } from './sales/accessories';
import { buysAgain } from './sales/again';
import { createArrivals } from './sales/arrivals';
import { atmosphere } from './sales/atmosphere';
import { createCards } from './sales/cards';
import { BULK, createChoice, moneyLeft } from './sales/choice';
import type { Customer } from './sales/customers';
import { createExtras, type DrinkGoods, type ShelfGoods } from './sales/extras';
import { cents, whole } from './sales/format';
import { createOffer, NOTHING_SHOWN, type OfferItem } from './sales/offer';
import { createPrices } from './sales/prices';
import { createPricing } from './sales/pricing';
import { trueQ, typeOf } from './sales/quality';
import { createReviews } from './sales/reviews';
import { shopOf } from './sales/section';
import { createTabs } from './sales/tabs';
import { createTaste } from './sales/taste';
import { createTill } from './sales/till';

export type { DisplayCase, OfferItem } from './sales/offer';

export interface SalesContext {
  /** The game in play; asked on every use, never kept. */
  G: () => GameState;
  /** The price cards stand in it. */
  scene: Object3D;
  stuff: Pick<StuffApi, 'closedCase'> & { carry: Pick<CarryApi, 'movables' | 'held' | 'surfaces'> };
  /** zł per gram that the wholesaler reckons with. */
  jarPrice: (jar: JarRecord) => number;
  money: {
    /** Into the balance; the sales book it themselves. */
    earn(amount: number): void;
    /** Out of the balance, however little is in it, and booked. */
    spend(amount: number, category: string, note: string): void;
  };
  /** The text is markup. */
  toast: (markup: string, ok?: boolean) => void;
  book: (t: 'in' | 'out', c: string, amount: number, n: string, g?: number, s?: string) => void;
  /** Of the calendar day, 0 to 24. */
  hour: () => number;
  district: Hall & { queueLen(): number; setMenu(rows: MenuRow[]): void };
  /** Goods have left the shop. */
  onSold: () => void;
  tags: ShelfGoods;
  sfx: Pick<Sfx, 'cash'>;
  /** What rubbish takes from the atmosphere, 0 to 0.2. */
  trashPenalty: () => number;
  onLeave: (c: Customer, why: string) => void;
  drinks: () => DrinkGoods;
  /** Chance; tests bring their own. */
  random?: Random;
}

/** Seconds of simulated time between two looks at what is on show. */
const EVERY = 0.4;

export function createSales(ctx: SalesContext) {
  const { G, scene, stuff, district, hour, tags, drinks, toast, random = RNG } = ctx;
  let timer = 0;
  /** What waiting is measured with: seconds for which customers could move, in a career as many times as time is faster. */
  let clock = 0;
  let game: GameState | null = null;
  const refreshSoon = () => {
    timer = 0;
  };

  const places = createPlaces(scene, district);
  const prices = createPrices({ G, jarPrice: ctx.jarPrice, refresh: refreshSoon });
  const { rep, repMult, sugg } = prices;
  const offer = createOffer({ stuff, places, prices });
  const accessories = createAccessories({ G, carry: stuff.carry, places });
  const taste = createTaste({ rep, hour });
  const now = () => clock;
  const klimat = () => atmosphere(G(), district, ctx.trashPenalty());

  const arrivals = createArrivals({
    G,
    random,
    hour,
    rep,
    hallLevel: () => district.level ?? 1,
    anythingLeft: () => offer.items.some(isLeft),
  });
  const choose = createChoice({
    random,
    taste,
    offer: () => offer.items,
    now,
    lost: () => shopOf(G()).stats.lost++,
  });
  const extras = createExtras({ G, random, repMult, accessories, tags, drinks });
  const till = createTill({
    G,
    offer: offer.build,
    accessories,
    tags,
    drinks,
    earn: ctx.money.earn,
    book: ctx.book,
    chime: () => ctx.sfx.cash(),
    now,
    queueLen: () => district.queueLen(),
    sold() {
      ctx.onSold();
      refreshSoon();
    },
  });
  const reviews = createReviews({ G, random, klimat, toast });
  const showCards = createCards(scene, places);

  let board = '';
  function showMenu(items: readonly OfferItem[]) {
    const rows = items.map(menuRow);
    const text = JSON.stringify(rows);
    if (text === board) return;
    board = text;
    district.setMenu(rows);
  }

  return {
    /** Every frame while the player walks, with the seconds that the game went on. */
    tick(simDt: number) {
      // What is on show belongs to the game it was found in.
      if (game !== G()) refreshSoon();
      game = G();
      clock += simDt * (isKar() ? Math.min(game.speed, KAR_MAX) : 1);
      timer -= simDt;
      if (timer > 0) return;
      timer = EVERY;
      const items = offer.build();
      showCards(items);
      showMenu(items);
      reviews.deliver();
    },

    // For the city: the course of a visit

    enterChance: arrivals.enterChance,
    missing: arrivals.missing,
    newCustomer: arrivals.newCustomer,
    decide(c: Customer) {
      const decision = choose(c);
      const { order } = decision;
      if (order) extras.add(c, order, moneyLeft(c) + 15 - order.total);
      return decision;
    },
    serve: till.serve,
    registerHint: till.registerHint,
    afterChill: (c: Customer) => buysAgain(c, klimat, random),
    leave(c: Customer | undefined, why: string) {
      if (!c) return;
      ctx.onLeave(c, why);
      reviews.left(c, why);
    },

    // For whoever sets out goods and prices

    /** The shop opens. Customers who find no jar write about it, whatever else there is to buy. */
    opened() {
      // Looked at now: with time stopped, what was found last is old.
      if (!offer.build().some(isLeft)) toast(NOTHING_SHOWN, false);
    },
    canPlace: offer.canPlace,
    lookJar: offer.look,
    ...createPricing({ look: offer.look, prices, taste, toast }),
    ext: createTabs({
      G,
      random,
      offer,
      prices,
      enterChance: arrivals.enterChance,
      spend: ctx.money.spend,
      toast,
    }),

    // For employees and the street

    cases: offer.cases,
    get offer() {
      return offer.items;
    },
    trueQ,
    sugg,
    rep,
    klimat,
    jointPrice: extras.jointPrice,
    accRacks: accessories.accRacks,
    accShown: accessories.accShown,
    dispShown: accessories.dispShown,
  };
}
export type SalesApi = ReturnType<typeof createSales>;

const isLeft = ({ out }: OfferItem) => !out;

function menuRow({ j, price, out }: OfferItem): MenuRow {
  return {
    name: j.name,
    type: typeOf(j),
    thc: j.thc ?? '?',
    p1: cents(price),
    p5: whole(5 * price * BULK),
    out,
  };
}
