// What passers-by are like when the player stops them, and what they say.

export interface StreetPerson {
  /** As the player reads it. */
  name: string;
  icon: string;
  /** Chance of stopping to talk. */
  talks: number;
  /** Quality from which on they like what they taste. */
  likes: number;
  /** Least and most zł for one talk. */
  budget: readonly [low: number, high: number];
  hello: readonly string[];
  refuse: readonly string[];
}

const luzak: StreetPerson = {
  name: 'Luzak',
  icon: '😎',
  talks: 0.9,
  likes: 0.4,
  budget: [40, 140],
  hello: ['Siema, co tam?', 'No hej, mów śmiało 😎', 'Elo! Masz coś ciekawego?'],
  refuse: ['Sorry, nie teraz.'],
};

/** By the city's personalities. */
const WHO: Readonly<Record<string, StreetPerson>> = {
  luzak,
  imprezowicz: {
    name: 'Imprezowicz',
    icon: '🎉',
    talks: 0.92,
    likes: 0.36,
    budget: [50, 180],
    hello: ['Ej, co jest? 🎶', 'Siema! Szukam czegoś na wieczór!', 'No dawaj, co masz?'],
    refuse: ['Lecę na after, sorry!'],
  },
  studentka: {
    name: 'Studentka',
    icon: '🎒',
    talks: 0.65,
    likes: 0.44,
    budget: [20, 70],
    hello: ['Hej, o co chodzi?', 'Tak? Tylko szybko, mam zajęcia.', 'Cześć!'],
    refuse: ['Nie, dzięki, spieszę się.', 'Mam kolokwium, sorry.'],
  },
  turysta: {
    name: 'Turysta',
    icon: '🧳',
    talks: 0.8,
    likes: 0.4,
    budget: [80, 260],
    hello: ['Hello! Ojej, cześć!', 'Hi! Ty z tego coffee shopu?', 'Dzień dobry! Polecasz coś?'],
    refuse: ['Sorry, no time!'],
  },
  emeryt: {
    name: 'Emeryt',
    icon: '👴',
    talks: 0.35,
    likes: 0.5,
    budget: [30, 90],
    hello: ['Słucham, młody człowieku?', 'Dzień dobry, w czym mogę pomóc?'],
    refuse: ['Ja tam takich rzeczy nie palę!', 'Za moich czasów to się nie zaczepiało ludzi!'],
  },
  biznes: {
    name: 'Biznesmen',
    icon: '💼',
    talks: 0.3,
    likes: 0.55,
    budget: [100, 320],
    hello: ['Tak? Mam minutę.', 'Słucham, tylko konkretnie.'],
    refuse: ['Nie mam czasu!', '📞 Przepraszam, mam call.'],
  },
};

/** Couriers and joggers take it easy, too. */
export const whoIs = (pers?: { n: string }): StreetPerson => WHO[pers?.n ?? ''] ?? luzak;

/** After tasting. */
export const TASTED = {
  wow: [
    '😍 Ale to mocne! Ile chcesz za więcej?',
    '😍 Petarda! Sprzedasz mi trochę?',
    '😍 O kurczę, to jest to!',
  ],
  ok: ['🙂 Dobre, naprawdę dobre.', '🙂 Smakuje mi. Gdzie to kupię?', '🙂 Nieźle, nieźle!'],
  meh: ['🤨 Takie sobie…', '🤨 Nie mój smak, sorry.', '😵 Trochę za mocne dla mnie.'],
  bad: ['🤢 Bleh, to siano?', '🤢 Nie, nie, dzięki.', '😖 Drapie w gardło…'],
} as const;

export const SAYS = {
  again: ['Już gadaliśmy 🙂', 'Siema znowu!', 'Na razie!'],
  joint: ['O, dzięki! Odpalam 🔥', 'Joint gratis? Szacun!', 'No to spróbujmy 😏'],
  sample: ['Dzięki, zaraz spróbuję.', 'Darmowa próbka? Jasne!', 'Dobra, kręcę i sprawdzam.'],
  boughtGrams: [
    '💶 Dzięki! Wpadnę do lokalu.',
    '💶 Super, do zobaczenia w Valtropie!',
    '💶 Elegancko, dzięki!',
  ],
  boughtJoint: ['💶 Dzięki, idealny na wieczór!', '💶 Biorę, dzięki!'],
  invited: ['Jasne, wpadnę do Valtropa!', 'Gdzie to? Aha, tu obok. Wpadnę!'],
  bye: ['Na razie!', 'Cześć!', 'Miłego dnia!'],
  leaves: ['Dobra, lecę. Na razie!', 'Muszę iść, cześć!'],
} as const;
