// The laptop as part of the running game.
import { wholePrice } from '../core/harvest';
import { book, toast } from '../core/ledger';
import { jarNote } from '../core/post';
import { flags, G } from '../core/state';
import { cal, dayLabel, isKar, KAR, PRICE_KWH } from '../core/time';
import { lang } from '../lang/i18n';
import { createLaptop } from '../shop/laptop';
import { renderModal } from './modals';
import { emojiImg, stat } from './panels/markup';
import { tagsHTML } from './panels/strainmarkup';
import { parts } from './parts';
import { lacksCity } from './progress';

export const makeLaptop = () =>
  createLaptop({
    G: () => G,
    cal,
    isKar,
    KAR,
    PRICE_KWH,
    lang,
    toast,
    book,
    dayLabel,
    jarNote,
    wholePrice,
    tagsHTML,
    emojiImg,
    stat,
    // The laptop is made first: the others are there when it is used.
    deliver: (order) => parts.stuff.deliver(order),
    // What stands on a carton comes down, and in the city there is no ground yet.
    unpackAll: () => (lacksCity() ? [] : parts.stuff.unpackAll()),
    sellFurn: (carton, share) => (lacksCity() ? 0 : parts.stuff.sellFurn(carton, share)),
    getExt: () => [parts.D, parts.sales, parts.staff, parts.cacti].flatMap((owner) => owner?.ext ?? []),
    rerender: renderModal,
    finExtra: () => parts.arcade.finHtml(),
    shelves() {
      flags.shelvesDirty = true;
    },
  });
