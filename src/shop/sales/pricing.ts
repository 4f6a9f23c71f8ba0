// Prices set while walking, with the crosshair on a jar or on a counter display.
import { ACC } from '../../core/acc';
import { esc } from '../../core/ledger';
import type { FurnitureRecord } from '../../core/types';
import { hintText, keyLine, keyText, WHEEL } from '../../player/hint';
import type { Movable } from '../../player/types';
import { isDisplay } from './accessories';
import { cents, stars, whole } from './format';
import type { OfferItem } from './offer';
import { displayPrice, levelOf, type Prices, toStep } from './prices';
import { isFresh, starsOf } from './quality';
import type { Taste } from './taste';

interface PricingContext {
  look: (m: Movable) => OfferItem | null;
  prices: Prices;
  taste: Taste;
  toast: (markup: string, ok?: boolean) => void;
}

const keys = (take: string) =>
  keyLine([
    ['Q', 'sugerowana'],
    [WHEEL, `±0,50 zł (${keyText('Shift', '±2')})`],
    ['E', take],
  ]);
const IN_CASE = keys('zdejmij z gabloty');
const ON_SHELF = keys('zdejmij');

/** A turn of the wheel, in zł. */
const step = (dir: number, shift: boolean) => dir * (shift ? 2 : 0.5);

/** What the packs of a display cost unless the player says otherwise. */
const USUAL = ACC.papers.sell;

function setDisplay(rec: FurnitureRecord, price: number) {
  const set = displayPrice(price, USUAL);
  if (set === undefined) delete rec.price;
  else rec.price = set;
}

export function createPricing({ look, prices, taste, toast }: PricingContext) {
  return {
    jarHint(m: Movable): string | null {
      const item = look(m);
      if (!item) return null;
      const { j, c, price, sugg } = item;
      const title = [esc(j.name), `${whole(j.g)} g`, stars(starsOf(j)), isFresh(j) && 'świeży'];
      const offer = [
        `cena <b>${cents(price)} zł/g</b> (sugerowana ${cents(sugg)}, ${levelOf(price, sugg)})`,
        `kupi ok. ${taste.buyers('student', item)}% studentów, ${taste.buyers('koneser', item)}% koneserów`,
      ];
      return hintText(
        title.filter(Boolean).join(' · '),
        offer.join(' · '),
        'shelf' in c ? ON_SHELF : IN_CASE,
      );
    },

    /** True when the key was for the price. */
    priceKey(m: Movable, code: string, _shift: boolean): boolean {
      if (code !== 'KeyQ') return false;
      if (isDisplay(m)) {
        setDisplay(m.rec, USUAL);
        toast(`📜 Bletki CBŚ: cena sugerowana ${cents(USUAL)} zł/szt.`);
        return true;
      }
      const item = look(m);
      if (!item) return false;
      prices.resetPrice(item.j);
      toast(`${esc(item.j.name)}: cena sugerowana ${cents(item.sugg)} zł/g.`);
      return true;
    },

    /** `dir` is 1 for the wheel turned down, which lowers the price. */
    priceWheel(m: Movable, dir: number, shift: boolean): boolean {
      if (isDisplay(m)) {
        setDisplay(m.rec, (m.rec.price ?? USUAL) - step(dir, shift));
        return true;
      }
      const item = look(m);
      if (!item) return false;
      // The offer may be older than the last turn of the wheel.
      prices.setPrice(item.j, toStep(prices.priceOf(item.j) - step(dir, shift)));
      return true;
    },
  };
}
