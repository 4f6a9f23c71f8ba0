/**
 * Everything for growing that the player can own. A key names the row, the count in the inventory, the shop line,
 * the icon and the 3D model alike. Prices in zł; screens show the rows in this order; nothing changes them.
 */

/** Folder of the pictures named by the `icon` fields. */
export const IMG = 'img/';
/** Pictures that have no row of their own: any seed, any bag of soil. */
export const SEED_ICON = 'i-seeds.webp';
export const SOIL_ICON = 'i-soil.webp';

export type Table<Row> = Readonly<Record<string, Readonly<Row>>>;

export interface Pot {
  name: string;
  note: string;
  price: number;
  /** How fast the substrate dries, as a factor. */
  dry: number;
  /** Yield factor. */
  y: number;
  /** Sensitivity to overwatering, as a factor. */
  wet: number;
  /** Litres; the pot in the room grows with their cube root. */
  L: number;
  icon: string;
  tex: 'plastic' | 'felt' | 'air' | 'ceramic';
}

export const POTS: Table<Pot> = {
  plastic: {
    name: 'Plastikowa doniczka 11 l',
    note: 'tania, korzenie słabo oddychają',
    price: 15,
    dry: 1,
    y: 1,
    wet: 1,
    L: 11,
    icon: 'pot-plastic.webp',
    tex: 'plastic',
  },
  fabric: {
    name: 'Doniczka materiałowa 15 l',
    note: 'korzenie oddychają, +8% plonu',
    price: 60,
    dry: 1.2,
    y: 1.08,
    wet: 0.6,
    L: 15,
    icon: 'pot-fabric.webp',
    tex: 'felt',
  },
  airpot: {
    name: 'Air-Pot 20 l',
    note: 'przycinanie korzeni powietrzem, +15% plonu',
    price: 140,
    dry: 1.35,
    y: 1.15,
    wet: 0.35,
    L: 20,
    icon: 'pot-airpot.webp',
    tex: 'air',
  },
  ceramic: {
    name: 'Ceramiczna 25 l',
    note: 'trzyma wilgoć, +10% plonu',
    price: 110,
    dry: 0.75,
    y: 1.1,
    wet: 1.2,
    L: 25,
    icon: 'pot-ceramic.webp',
    tex: 'ceramic',
  },
};

export interface Soil {
  name: string;
  /** pH that a newly planted pot starts with. */
  ph: number;
  note: string;
  /** Of one shop line, which brings `pack` bags. */
  price: number;
  pack: number;
  /** Starting nitrogen. */
  n: number;
  /** Calcium and magnesium; from 0.4 on they last the plant's first 30 days. */
  cm: number;
  /** Drying factor, multiplied with the pot's. */
  dry: number;
  /** Yield factor. */
  y: number;
}

/** One bag fills one pot. */
export const SOILS: Table<Soil> = {
  cheap: {
    name: 'Tania ziemia z marketu',
    ph: 7.0,
    note: 'mało składników, zbita',
    price: 12,
    pack: 3,
    n: 0.6,
    cm: 0.2,
    dry: 1.1,
    y: 0.92,
  },
  uni: {
    name: 'Ziemia uniwersalna Plus',
    ph: 6.5,
    note: 'dobra na start',
    price: 30,
    pack: 3,
    n: 1,
    cm: 0.4,
    dry: 1,
    y: 1,
  },
  light: {
    name: 'Light Mix + perlit',
    ph: 6.3,
    note: 'przewiewna, trudniej przelać',
    price: 45,
    pack: 3,
    n: 0.7,
    cm: 0.4,
    dry: 1.15,
    y: 1.04,
  },
  super: {
    name: 'Super Soil',
    ph: 6.6,
    note: 'pełna składników na pół uprawy, +8% plonu',
    price: 90,
    pack: 2,
    n: 2.2,
    cm: 0.9,
    dry: 0.95,
    y: 1.08,
  },
};

export interface Lamp {
  name: string;
  note: string;
  price: number;
  /** Electrical power, watts. */
  W: number;
  /** µmol of light per joule. */
  eff: number;
  /** Resin quality: the best of a zone's lamps multiplies the THC at harvest. */
  q: number;
  /** Closer to the canopy than this it burns the leaves, cm. */
  burn: number;
  icon: string;
}

export const LAMPS: Table<Lamp> = {
  cheap: {
    name: 'Tani LED 50 W',
    note: 'słabe światło, małe plony',
    price: 40,
    W: 50,
    eff: 1.9,
    q: 0.9,
    burn: 15,
    icon: 'it-lamp-cheap.webp',
  },
  led150: {
    name: 'LED 150 W',
    note: 'solidna lampa do małego namiotu',
    price: 220,
    W: 150,
    eff: 2.5,
    q: 0.97,
    burn: 18,
    icon: 'it-lamp-150.webp',
  },
  qb: {
    name: 'Quantum Board 300 W',
    note: 'równe, mocne światło',
    price: 600,
    W: 300,
    eff: 2.8,
    q: 1.02,
    burn: 22,
    icon: 'it-lamp-qb.webp',
  },
  pro: {
    name: 'Full Spectrum PRO 600 W',
    note: 'UV i IR, więcej żywicy',
    price: 1600,
    W: 600,
    eff: 2.9,
    q: 1.08,
    burn: 28,
    icon: 'it-lamp-pro.webp',
  },
};

export interface Gadget {
  name: string;
  note: string;
  price: number;
  /** Installed into one zone; the others work by being owned. */
  zone?: boolean;
  /** What has to be installed in the same zone before. */
  needs?: string;
  icon: string;
}

export const GADGETS: Table<Gadget> = {
  tent: {
    name: 'Namiot 120×120',
    note: 'stawiasz w wolnym miejscu na 4 doniczki: odbija światło, cieplej i wilgotniej, lampa świeci mocniej na rośliny',
    price: 450,
    zone: true,
    icon: 'it-mtent.webp',
  },
  drip: {
    name: 'Kroplownik z timerem',
    note: 'sam podlewa wodą, gdy ziemia przeschnie',
    price: 260,
    zone: true,
    icon: 'it-drip.webp',
  },
  doser: {
    name: 'Dozownik nawozu',
    note: 'kroplownik podaje twoją mieszankę nawozów (wymaga kroplownika)',
    price: 420,
    zone: true,
    needs: 'drip',
    icon: 'it-doser.webp',
  },
  carbon: {
    name: 'Wentylator z filtrem węglowym',
    note: 'chłodzi namiot, mniej szkodników i pleśni',
    price: 180,
    zone: true,
    icon: 'it-carbon.webp',
  },
  dehum: {
    name: 'Osuszacz powietrza',
    note: 'wilgotność −12 punktów',
    price: 240,
    zone: true,
    icon: 'it-dehum.webp',
  },
  scrog: {
    name: 'Siatka SCROG',
    note: 'równy baldach, +7% plonu',
    price: 90,
    zone: true,
    icon: 'it-scrog.webp',
  },
  hooks: {
    name: 'Haczyki na krawędź doniczki',
    note: 'stałe mocowanie do LST, bez zużycia',
    price: 60,
    icon: 'it-hooks.webp',
  },
  loupe: {
    name: 'Lupa jubilerska 60×',
    note: 'oglądanie trichomów (mikroskop)',
    price: 40,
    icon: 'it-loupe.webp',
  },
  meter: { name: 'Miernik EC/pH', note: 'pokazuje EC i pH podłoża', price: 70, icon: 'i-ph.webp' },
  incub: {
    name: 'Inkubator z pokrywą',
    note: 'propagator na 6 sadzonek (klony, etap 2)',
    price: 120,
    icon: 'it-incub.webp',
  },
  mtent: {
    name: 'Namiot dla matek 60×60',
    note: 'roślina matka do klonów (etap 2)',
    price: 350,
    icon: 'it-mtent.webp',
  },
};

export interface Deco {
  slot: 'wall' | 'floor';
  name: string;
  price: number;
  /** Also the face of a wall poster. */
  icon?: string;
  /** In place of an icon. */
  emoji?: string;
}

export const DECOS: Table<Deco> = {
  pBob: { slot: 'wall', name: 'Plakat „Uśmiechnięty Liść”', price: 40, icon: 'deco-pBob.webp' },
  pCalm: { slot: 'wall', name: 'Plakat „Keep Calm & Grow On”', price: 35, icon: 'deco-pCalm.webp' },
  pWanted: { slot: 'wall', name: 'Plakat „Poszukiwany: Przędziorek”', price: 50, icon: 'deco-pWanted.webp' },
  pCat: { slot: 'wall', name: 'Plakat „Kot Kosmonauta”', price: 60, icon: 'deco-pCat.webp' },
  pRasta: { slot: 'wall', name: 'Flaga rasta', price: 45, icon: 'deco-pRasta.webp' },
  pChill: { slot: 'wall', name: 'Plakat „Tu się nie spieszy”', price: 30, icon: 'deco-pChill.webp' },
  pSun: { slot: 'wall', name: 'Plakat „Retro słońce”', price: 40, icon: 'deco-pSun.webp' },
  lava: { slot: 'floor', name: 'Lampa lava', price: 80, emoji: '🫧' },
  radio: { slot: 'floor', name: 'Boombox', price: 120, emoji: '📻' },
  cactus: { slot: 'floor', name: 'Kaktus kolega', price: 25, emoji: '🌵' },
  lights: { slot: 'floor', name: 'Girlanda LED', price: 70, emoji: '✨' },
};

export interface Nutrient {
  name: string;
  note: string;
  /** Swatch beside the dose slider. */
  color: string;
  /** mS/cm that 1 ml per litre adds. */
  ec: number;
  icon: string;
}

/** Stored and dosed in millilitres. */
export const NUTRIENTS: Table<Nutrient> = {
  grow: { name: 'Grow (N)', note: 'azot na wzrost', color: '#5fbf4a', ec: 0.5, icon: 'it-grow.webp' },
  bloom: {
    name: 'Bloom (P-K)',
    note: 'fosfor i potas na kwitnienie',
    color: '#c46ad8',
    ec: 0.45,
    icon: 'it-bloom.webp',
  },
  calmag: { name: 'CalMag', note: 'wapń i magnez', color: '#e8e2c8', ec: 0.3, icon: 'it-calmag.webp' },
  pk: {
    name: 'PK Booster',
    note: 'mocny dopalacz kwitnienia',
    color: '#e8a23a',
    ec: 0.5,
    icon: 'it-pk.webp',
  },
};

export interface Supply {
  name: string;
  note: string;
  icon: string;
  unit?: 'ml';
}

/** Remedies; one piece is one application. */
export const TREATMENTS: Table<Supply> = {
  neem: { name: 'Olej neem', note: 'przędziorki, mszyce, wciornastki', icon: 'it-neem.webp' },
  soap: { name: 'Mydło potasowe', note: 'mszyce, przędziorki', icon: 'it-soap.webp' },
  bt: { name: 'Bacillus (BT)', note: 'gąsienice', icon: 'it-bt.webp' },
  sticky: { name: 'Żółte tablice lepowe', note: 'ziemiórki, wciornastki', icon: 'it-sticky.webp' },
  sulfur: { name: 'Spray z sodą', note: 'mączniak', icon: 'it-sulfur.webp' },
};

/** Consumables, counted in pieces unless they carry a unit. */
export const SUPPLIES: Table<Supply> = {
  wire: {
    name: 'Miękki drut ogrodniczy',
    note: 'wiązanie gałęzi przy LST, zużywa się',
    icon: 'it-wire.webp',
  },
  clip: { name: 'Spinacze roślinne', note: 'wiązanie wielokrotnego użytku', icon: 'it-clip.webp' },
  tape: { name: 'Taśma ogrodnicza', note: 'ratuje złamaną gałąź', icon: 'it-tape.webp' },
  strips: { name: 'Paski testowe NPK', note: 'przybliżony poziom N, P i K w ziemi', icon: 'it-strips.webp' },
  gel: { name: 'Żel do ukorzeniania', note: 'do klonów', icon: 'it-gel.webp' },
  phdown: {
    name: 'pH Down',
    note: 'obniża pH wody do podlewania (kranówka ma ok. 7,4)',
    icon: 'i-ph.webp',
    unit: 'ml',
  },
  boveda: {
    name: 'Saszetka Boveda 62%',
    note: 'trzyma wilgotność w słoiku, nie trzeba wietrzyć',
    icon: 'i-seeds.webp',
  },
  jarEmpty: {
    name: 'Pusty słoik 0,7 l',
    note: 'mieści 50 g suszu; przy trymowaniu każde 50 g trafia do osobnego słoika',
    icon: 'it-jar.webp',
  },
  sts: {
    name: 'Srebro koloidalne (STS)',
    note: 'samica z tym opryskiem robi pyłek: nasiona feminizowane',
    icon: 'it-soap.webp',
  },
};

export interface ShopItem {
  /** Key of `NUTRIENTS`, `TREATMENTS` or `SUPPLIES`. */
  id: string;
  /** Pieces in one line … */
  n?: number;
  /** … or millilitres. */
  ml?: number;
  price: number;
}

/** Shop lines of consumables, in the order shown. */
export const SHOP_ITEMS: readonly ShopItem[] = [
  { id: 'wire', n: 5, price: 10 },
  { id: 'clip', n: 4, price: 25 },
  { id: 'tape', n: 2, price: 15 },
  { id: 'strips', n: 3, price: 25 },
  { id: 'grow', ml: 500, price: 40 },
  { id: 'bloom', ml: 500, price: 45 },
  { id: 'calmag', ml: 250, price: 30 },
  { id: 'pk', ml: 250, price: 35 },
  { id: 'neem', n: 3, price: 25 },
  { id: 'soap', n: 3, price: 15 },
  { id: 'bt', n: 3, price: 30 },
  { id: 'sticky', n: 3, price: 15 },
  { id: 'sulfur', n: 3, price: 25 },
  { id: 'gel', n: 5, price: 30 },
  { id: 'phdown', ml: 250, price: 18 },
  { id: 'boveda', n: 4, price: 24 },
  { id: 'sts', n: 2, price: 40 },
  { id: 'jarEmpty', n: 6, price: 30 },
];

export interface Delivery {
  name: string;
  /** Whole calendar days. */
  days: number;
  price: number;
  /** Cart total from which the fee is waived. */
  free?: number;
}

export const DELIVERY: Table<Delivery> = {
  std: { name: 'Kurier standard', days: 2, price: 19, free: 300 },
  exp: { name: 'Kurier ekspres', days: 1, price: 39 },
  lock: { name: 'Kurier ekonomiczny', days: 3, price: 9 },
};

/** Rent of the garden game; the career takes `every` and `name` with a daily rate of its own. */
export const RENT = { amt: 70, every: 7, name: 'Wynajem lokalu (tydzień)' } as const;

/** Days between two power bills. */
export const POWER_EVERY = 7;

/** A consumable as the storage and the shop list it. */
export interface ItemInfo {
  name: string;
  note: string;
  icon: string;
  unit: 'ml' | 'szt.';
  cat: 'Nawozy' | 'Środki ochrony' | 'Akcesoria';
}

/** A copy that the caller may change; null for whatever is no nutrient, remedy or supply. */
export function itemInfo(id: string): ItemInfo | null {
  if (Object.hasOwn(NUTRIENTS, id)) return { ...NUTRIENTS[id], unit: 'ml', cat: 'Nawozy' };
  if (Object.hasOwn(TREATMENTS, id)) return { ...TREATMENTS[id], unit: 'szt.', cat: 'Środki ochrony' };
  if (Object.hasOwn(SUPPLIES, id)) return { unit: 'szt.', ...SUPPLIES[id], cat: 'Akcesoria' };
  return null;
}
