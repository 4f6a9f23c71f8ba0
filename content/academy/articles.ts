// What the articles share in all languages: their order, pictures and figures. Their words are in texts/.

interface Article {
  id: string;
  dzial: 'pierwsze-kroki' | 'encyklopedia' | 'treningi';
  ikona: string;
  trudnosc: 1 | 2;
  /** The plates "NAME-1" to "NAME-n", one for each step or section. */
  plates?: [name: string, count: number];
  /** A plate for the card alone. */
  cover?: string;
  /** Minutes. */
  czas_min?: number;
  stres?: 'niski' | 'sredni';
  dla_automatow?: boolean;
  przed_po?: string;
  /** Related terms of the glossary. */
  slownik?: string[];
}

export const ARTICLES: Article[] = [
  {
    id: 'pierwsza-roslina',
    dzial: 'pierwsze-kroki',
    ikona: '🌱',
    trudnosc: 1,
    plates: ['pierwsza', 10],
    cover: 'pierwsza-okladka',
  },
  {
    id: 'cykl-zycia',
    dzial: 'encyklopedia',
    ikona: '🔄',
    trudnosc: 1,
    plates: ['cykl', 6],
    slownik: ['kielkowanie', 'siewka', 'wegetacja', 'stretch', 'kwitnienie', 'okno-zbioru'],
  },
  {
    id: 'budowa-rosliny',
    dzial: 'encyklopedia',
    ikona: '🌿',
    trudnosc: 1,
    plates: ['budowa', 6],
    slownik: ['korzen', 'wezel', 'lisc-wachlarzowy', 'pak-pachwinowy', 'kielich', 'trichomy'],
  },
  { id: 'atlas-problemow', dzial: 'encyklopedia', ikona: '🐛', trudnosc: 2, cover: 'problem-gasienice' },
  {
    id: 'trening-lst',
    dzial: 'treningi',
    ikona: '🪢',
    trudnosc: 1,
    plates: ['lst', 5],
    czas_min: 10,
    stres: 'niski',
    dla_automatow: true,
    przed_po: 'lst-przed-po',
  },
  {
    id: 'trening-topping',
    dzial: 'treningi',
    ikona: '✂️',
    trudnosc: 1,
    plates: ['topping', 4],
    czas_min: 5,
    stres: 'sredni',
    dla_automatow: false,
    przed_po: 'topping-przed-po',
  },
  {
    id: 'trening-fim',
    dzial: 'treningi',
    ikona: '🤏',
    trudnosc: 2,
    plates: ['fim', 4],
    czas_min: 5,
    stres: 'sredni',
    dla_automatow: false,
    przed_po: 'fim-przed-po',
  },
  {
    id: 'trening-scrog',
    dzial: 'treningi',
    ikona: '🕸️',
    trudnosc: 2,
    plates: ['scrog', 5],
    czas_min: 20,
    stres: 'niski',
    dla_automatow: false,
    przed_po: 'scrog-przed-po',
  },
  {
    id: 'trening-defoliacja',
    dzial: 'treningi',
    ikona: '🍃',
    trudnosc: 2,
    plates: ['defoliacja', 4],
    czas_min: 15,
    stres: 'sredni',
    dla_automatow: true,
    przed_po: 'defoliacja-przed-po',
  },
];

/** The entries of the atlas, each with the plate of its name and the terms that explain it. */
export const PROBLEMS: Record<string, string[]> = {
  azot: ['azot', 'ec'],
  przenawozenie: ['przenawozenie', 'ec'],
  ph: ['ph', 'blokada-ph'],
  susza: ['podlewanie'],
  przelanie: ['przelanie'],
  lampa: ['lampa-led', 'ppfd'],
  przedziorki: ['przedziorki'],
  mszyce: ['mszyce'],
  wciornastki: ['wciornastki'],
  gasienice: ['gasienice'],
  ziemiorki: ['ziemiorki'],
  maczniak: ['maczniak'],
};
