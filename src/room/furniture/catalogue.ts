/** One kind of furniture. A flag that is missing means no. */
export interface FurnitureRow {
  name: string;
  /** zł; also what a piece is worth again, unless it is sold by the pack. */
  price: number;
  emoji: string;
  /** What the shop says about it. */
  note: string;
  /** Fits the hotbar and may be thrown. */
  small?: boolean;
  /** Jars that the display case holds. */
  slots?: number;
  /** The case has a glass door with a lock. */
  door?: boolean;
  /** The case also takes other goods; they don't count as jars. */
  units?: boolean;
  /** zł for each pack that is left in a counter display. */
  perPack?: number;
  /** Not on offer in the furniture shop; arrives with other orders. */
  hidden?: boolean;
  /** Kinds of accessories on show. */
  acc?: number;
  /** Share in the hall's atmosphere; those of all pieces together have a limit. */
  vibe?: number;
  /** Each piece adds to the atmosphere, without a limit. */
  cosy?: boolean;
  /** The game that a machine plays. */
  game?: string;
}

const ROWS = {
  chair: {
    name: 'Krzesło drewniane',
    price: 45,
    emoji: '🪑',
    small: true,
    note: 'zwykłe krzesło do stolika',
  },
  stool: { name: 'Stołek barowy', price: 35, emoji: '🪑', small: true, note: 'wysoki, metalowy' },
  table: {
    name: 'Stolik kawiarniany',
    price: 60,
    emoji: '🟫',
    note: 'okrągły blat, można na nim stawiać słoiki',
  },
  armchair: { name: 'Fotel', price: 120, emoji: '🛋️', cosy: true, note: 'miękki, zielony' },
  ficus: {
    name: 'Fikus w donicy',
    price: 40,
    emoji: '🪴',
    small: true,
    cosy: true,
    note: 'roślina ozdobna (nie do palenia)',
  },
  floorlamp: { name: 'Lampa stojąca', price: 55, emoji: '💡', cosy: true, note: 'ciepłe światło w kącie' },
  rack: { name: 'Mały regał', price: 70, emoji: '🗄️', note: 'trzy półki na słoiki i kartony' },
  case4: {
    name: 'Gablota na ladę',
    price: 180,
    emoji: '🫙',
    small: true,
    slots: 4,
    note: 'szklana gablota na 4 słoiki: postaw na ladzie, klienci kupują tylko to, co w gablocie',
  },
  case8: { name: 'Lada-witryna', price: 450, emoji: '🧊', slots: 8, note: 'stojąca witryna na 8 słoików' },
  case12: {
    name: 'Duża witryna',
    price: 800,
    emoji: '🏬',
    slots: 12,
    door: true,
    note: 'wysoka szafa z 3 szklanymi półkami i szklanymi drzwiami (E na drzwiach, L zamek), 12 słoików',
  },
  gablota: {
    name: 'Gablota szklana z zamkiem',
    price: 650,
    emoji: '🔒',
    slots: 16,
    door: true,
    units: true,
    note: 'cała ze szkła, podświetlana, 4 półki: słoiki, bonga i inne sztuki towaru; drzwi na zawiasie (E) i zamek (L)',
  },
  rolltable: {
    name: 'Stolik do skręcania',
    price: 150,
    emoji: '🌿',
    note: 'blat z tacką i młynkiem: podejdź i wciśnij R, żeby skręcić jointa (mini-gra)',
  },
  rollmachine: {
    name: 'Automat do skręcania',
    price: 1200,
    emoji: '⚙️',
    small: true,
    note: 'postaw na blacie: sam skręca jointy z bletek albo wypełnia cones, sztuka co ok. 5 s',
  },
  cbsdisp: {
    name: 'Display CBŚ na ladę',
    price: 120,
    emoji: '📜',
    small: true,
    perPack: 6,
    hidden: true,
    note: 'karton-display z 20 paczkami bletek CBŚ: postaw na ladzie, klienci sami wyciągają paczki',
  },
  mushdry: {
    name: 'Suszarka do grzybów',
    price: 290,
    emoji: '🍄',
    small: true,
    note: 'elektryczny dehydrator 250 W, 5 tacek, 30–70 °C i minutnik: F otwiera. Świeże grzyby suszysz do chrupkości i chowasz w słoikach',
  },
  fridge: {
    name: 'Mini lodówka',
    price: 420,
    emoji: '🧊',
    note: 'ok. 4 °C: świeże grzyby psują się 3× wolniej, nasiona prawie nie tracą zdolności kiełkowania. F otwiera, na górze postawisz suszarkę',
  },
  accrack: {
    name: 'Regał z akcesoriami',
    price: 260,
    emoji: '🧪',
    acc: 9,
    note: 'wystawia bletki, cones, filterki, młynki i bongi z magazynu: klienci dokupują je przy kasie',
  },
  sofa: {
    name: 'Kanapa dwuosobowa',
    price: 320,
    emoji: '🛋️',
    vibe: 0.07,
    note: 'welurowa, musztardowa: dużo klimatu',
  },
  hightable: {
    name: 'Stolik barowy wysoki',
    price: 90,
    emoji: '🍸',
    vibe: 0.02,
    note: 'wysoki blat do stania, można na nim stawiać rzeczy',
  },
  bench: { name: 'Ławka z poduchami', price: 140, emoji: '🪵', vibe: 0.04, note: 'drewniana, pod okno' },
  monstera: {
    name: 'Monstera w donicy',
    price: 85,
    emoji: '🌱',
    vibe: 0.04,
    note: 'duża roślina z dziurawymi liśćmi',
  },
  jukebox: {
    name: 'Szafa grająca',
    price: 650,
    emoji: '🎵',
    vibe: 0.1,
    note: 'świeci i gra reggae: mocno podnosi klimat lokalu',
  },
  neonleaf: {
    name: 'Neon z liściem',
    price: 180,
    emoji: '💚',
    vibe: 0.05,
    note: 'stojący neon, przyciąga wzrok',
  },
  bookcase: {
    name: 'Regał z planszówkami',
    price: 210,
    emoji: '🎲',
    vibe: 0.05,
    note: 'gry i książki dla gości przy stolikach',
  },
  coatrack: {
    name: 'Wieszak na kurtki',
    price: 40,
    emoji: '🧥',
    vibe: 0.015,
    note: 'drobiazg, ale goście to doceniają',
  },
  bin: {
    name: 'Kosz na śmieci',
    price: 25,
    emoji: '🗑️',
    small: true,
    vibe: 0.015,
    note: 'czysto w lokalu = lepszy klimat',
  },
  papbin: {
    name: 'Kosz na makulaturę',
    price: 30,
    emoji: '🗑️',
    small: true,
    vibe: 0.01,
    note: 'niebieski kosz: wrzucasz do niego złożone i puste kartony',
  },
} satisfies Record<string, FurnitureRow>;

/** The kinds that have their builders in furniture.ts. */
export type BuiltIn = keyof typeof ROWS;

/** In the order in which the shop lists them. Modules with furniture of their own add their rows when they load. */
export const FURNITURE: Record<string, FurnitureRow> = ROWS;

/**
 * The value of a piece in zł: a counter display by the packs in it (20 when nothing is recorded), everything else
 * by its price. Nothing, or a type that is not on the list, is worth 0.
 */
export function furnPrice(f: { type: string; packs?: number } | null | undefined): number {
  const row = f && Object.hasOwn(FURNITURE, f.type) ? FURNITURE[f.type] : undefined;
  if (!f || !row) return 0;
  return row.perPack ? row.perPack * (f.packs ?? 20) : row.price;
}
