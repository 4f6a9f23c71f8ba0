// What the laptop is given, what it remembers, and what a tab is.
import type { Genotype } from '../../core/genetics';
import type { KAR } from '../../core/time';
import type { GameState, JarRecord, OrderLine } from '../../core/types';
import type { StuffApi } from '../../player/stuff';

export interface LaptopContext {
  /** The game in play; asked on every use, never kept. */
  G: () => GameState;
  /** Calendar days. */
  cal: () => number;
  isKar: () => boolean;
  KAR: typeof KAR;
  PRICE_KWH: number;
  /** The language of the page, "pl", "en" or "de". */
  lang: string;

  /** The text is markup. */
  toast: (markup: string, ok?: boolean, topic?: string) => void;
  /** Writes a movement of money down; the balance itself is changed by the caller. */
  book: (t: 'in' | 'out', c: string, amount: number, n: string, g?: number, s?: string) => void;
  dayLabel: (day: number, short?: boolean) => string;
  jarNote: (jar: JarRecord) => string;
  /** zł per gram. */
  wholePrice: (jar: JarRecord) => number;

  tagsHTML: (g: Genotype) => string;
  emojiImg: (emoji: string) => string;
  /** A figure under its small label, as markup. */
  stat: (label: string, value: string) => string;

  /** Cartons of the world: these are asked for when they are needed, for the world's things are made later. */
  deliver: StuffApi['deliver'];
  unpackAll: StuffApi['unpackAll'];
  sellFurn: StuffApi['sellFurn'];

  /** Tabs of other components that exist just now. */
  getExt: () => LaptopTab[];
  /** Redraws the screen that is open. */
  rerender: () => void;
  /** The machines' part of the finances, as markup. */
  finExtra: () => string;
  /** Shelves with jars and stock are rebuilt in the next frame. */
  shelves: () => void;
}

/** Kept in memory only: a reload empties the cart. */
export interface LaptopScreenState {
  /** Key of the open tab, one of the laptop's own or a contributed one. */
  tab: string;
  /** Category of the shop. */
  shop: string;
  seedF: string;
  cart: CartLine[];
  /** Key of `DELIVERY`. */
  deliv: string;
  /** Days that the finances look back; 0 is from the start. */
  fin: number;
  /** Page of the knowledge base: none for its home, "slownik", or an article's id. */
  ak: string | null;
  akQ: string;
  akKat: string;
  /** The knowledge base once it is loaded, or that it could not be. */
  data: Akademia | 'failed' | null;
  loading: boolean;
}

export type CartLine = OrderLine & { qty: number };

/** The body of a tab, and what its buttons and fields do; `act` and `input` answer true when the event was theirs. */
export interface LaptopPage {
  html(): string;
  act?(d: DOMStringMap, el: HTMLElement): boolean;
  input?(d: DOMStringMap, el: HTMLElement): boolean;
}

/** A tab that another component adds. Names of its actions begin with "lp". */
export interface LaptopTab extends LaptopPage {
  k: string;
  label(): string;
}

/** The file of the knowledge base. */
export interface Akademia {
  arts: AkademiaArticle[];
  slownik: {
    /** Names by category key. */
    kat: Record<string, string>;
    hasla: GlossaryTerm[];
  };
}

export interface AkademiaArticle {
  id: string;
  dzial: string;
  ikona: string;
  tytul: string;
  jednym_zdaniem: string;
  trudnosc?: number;
  /** File names; the i-th belongs to the i-th step or section, the first is also the cover. */
  obrazki?: string[];
  obrazki_dodatkowe?: { okladka?: string };
  czas?: string | Record<string, string>;
  /** Minutes. */
  czas_min?: number;
  stres?: string;
  dla_automatow?: boolean;
  dlaczego?: string;
  kiedy?: string;
  potrzebujesz?: string[];
  kroki?: AkademiaStep[];
  sekcje?: AkademiaStep[];
  problemy?: AkademiaProblem[];
  przed_po?: string;
  /** Texts by days after the work. */
  po_zabiegu?: Record<string, string>;
  bledy?: string[];
  zaawansowane?: string;
  wiecej?: string;
  uwaga_prawna?: string;
}

export interface AkademiaStep {
  tytul: string;
  tekst: string;
}

export interface AkademiaProblem {
  id: string;
  obrazek?: string;
  tytul: string;
  objawy: string;
  przyczyna: string;
  co_zrobic: string;
}

export interface GlossaryTerm {
  id: string;
  kat: string;
  /** The term and what it means. */
  t: string;
  d: string;
}
