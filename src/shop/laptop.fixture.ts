// The laptop with the game's rules behind it, and nothing of the page or the world.
import { wholePrice } from '../core/harvest';
import { book } from '../core/ledger';
import { jarNote } from '../core/post';
import { G, setG } from '../core/state';
import { newState } from '../core/state/newgame';
import { cal, dayLabel, isKar, KAR, PRICE_KWH } from '../core/time';
import type { GameMode, GameState } from '../core/types';
import { createLaptop, type LaptopContext } from './laptop';

export function openLaptop(mode: GameMode = 'kariera', more: Partial<LaptopContext> = {}) {
  setG(newState(false, mode));
  const toasts: string[] = [];
  const laptop = createLaptop({
    G: () => G,
    cal,
    isKar,
    KAR,
    PRICE_KWH,
    lang: 'pl',
    toast: (markup) => toasts.push(markup),
    book,
    dayLabel,
    jarNote,
    wholePrice,
    tagsHTML: () => '',
    emojiImg: (emoji) => emoji,
    stat: (label, value) => `<div class="stat"><small>${label}</small><b>${value}</b></div>`,
    deliver: () => 1,
    unpackAll: () => [],
    sellFurn: () => 0,
    getExt: () => [],
    rerender() {},
    finExtra: () => '',
    shelves() {},
    ...more,
  });
  return {
    laptop,
    /** Everything that was said so far; read it after the deed. */
    toasts,
    press: (act: string, data: Record<string, string> = {}) =>
      laptop.act({ act, ...data }, { closest: () => null } as unknown as HTMLElement),
    /** What a tab says, without its markup. */
    read(tab: string, data: Partial<typeof laptop.st> = {}) {
      Object.assign(laptop.st, { tab, ...data });
      return laptop
        .html()
        .replace(/.*class="lbody">/s, '')
        .replace(/<[^>]+>/g, '|')
        .replace(/\u00a0/g, ' ')
        .replace(/\s*\|[|\s]*/g, '|');
    },
  };
}

export const game = (): GameState => G;
