// What passers-by are like when the player stops them, and what they say.

import type { PedRecord, PersonalityName } from '../../district/types';

/** As the player reads it. */
interface Title {
  icon: string;
  name: string;
}

/**
 * One entry is shared by all passers-by of a personality, so nothing about a single talk belongs
 * in it; that is kept in the passer-by's tk.
 */
export interface StreetPerson {
  title: Title;
  /** Of a woman. */
  her?: Title;
  /** Chance of stopping to talk. */
  talks: number;
  /** Quality from which on they like what they taste. */
  likes: number;
  /** Least and most zł for one talk. */
  budget: readonly [low: number, high: number];
  /**
   * The test beside this file takes only SAYS from here, so the shop's name in a greeting or a
   * refusal would go unchecked.
   */
  hello: readonly string[];
  refuse: readonly string[];
}

/**
 * Stands before the table because the table reads it while being built. Three personalities and
 * the fallback in whoIs share this one object, so a change to its numbers or lines reaches all of
 * them.
 */
const luzak: StreetPerson = {
  title: { icon: '😎', name: 'Luzak' },
  her: { icon: '😎', name: 'Luzaczka' },
  talks: 0.9,
  likes: 0.4,
  budget: [40, 140],
  hello: ['Siema, co tam?', 'No hej, mów śmiało 😎', 'Elo! Masz coś ciekawego?'],
  refuse: ['Sorry, nie teraz.'],
};

/**
 * The record type demands an entry for each personality, so a new name does not compile without
 * one. The numbers hang together: the harder somebody is to stop, the better the quality they ask
 * for, from 0.92 and 0.36 for imprezowicz to 0.3 and 0.55 for biznes, who also has the most to
 * spend. At the fallback price of 30 a gram, a budget of 70, the most for studentka, pays for 2 g
 * even if she loves it and would take 3.
 */
const WHO: Readonly<Record<PersonalityName, StreetPerson>> = {
  luzak,
  kurier: luzak,
  biegacz: luzak,
  imprezowicz: {
    title: { icon: '🎉', name: 'Imprezowicz' },
    her: { icon: '🎉', name: 'Imprezowiczka' },
    talks: 0.92,
    likes: 0.36,
    budget: [50, 180],
    hello: ['Ej, co jest? 🎶', 'Siema! Szukam czegoś na wieczór!', 'No dawaj, co masz?'],
    refuse: ['Lecę na after, sorry!'],
  },
  studentka: {
    title: { icon: '🎒', name: 'Studentka' },
    talks: 0.65,
    likes: 0.44,
    budget: [20, 70],
    hello: ['Hej, o co chodzi?', 'Tak? Tylko szybko, mam zajęcia.', 'Cześć!'],
    refuse: ['Nie, dzięki, spieszę się.', 'Mam kolokwium, sorry.'],
  },
  turysta: {
    title: { icon: '🧳', name: 'Turysta' },
    her: { icon: '🧳', name: 'Turystka' },
    talks: 0.8,
    likes: 0.4,
    budget: [80, 260],
    hello: ['Hello! Ojej, cześć!', 'Hi! Ty z tego coffee shopu?', 'Dzień dobry! Polecasz coś?'],
    refuse: ['Sorry, no time!'],
  },
  emeryt: {
    title: { icon: '👴', name: 'Emeryt' },
    her: { icon: '👵', name: 'Emerytka' },
    talks: 0.35,
    likes: 0.5,
    budget: [30, 90],
    hello: ['Słucham, młody człowieku?', 'Dzień dobry, w czym mogę pomóc?'],
    refuse: ['Ja tam takich rzeczy nie palę!', 'Za moich czasów to się nie zaczepiało ludzi!'],
  },
  biznes: {
    title: { icon: '💼', name: 'Biznesmen' },
    her: { icon: '💼', name: 'Bizneswoman' },
    talks: 0.3,
    likes: 0.55,
    budget: [100, 320],
    hello: ['Tak? Mam minutę.', 'Słucham, tylko konkretnie.'],
    refuse: ['Nie mam czasu!', '📞 Przepraszam, mam call.'],
  },
};

/** Whoever has no personality, or one that nobody knows, takes it easy. */
export const whoIs = ({ pers }: Pick<PedRecord, 'pers'>): StreetPerson => (pers && WHO[pers.n]) ?? luzak;

/**
 * Needs no talk to have begun, so the hint can name somebody who is only being aimed at.
 */
export function titleOf(p: Pick<PedRecord, 'pers' | 'who'>): Title {
  const { title, her } = whoIs(p);
  // The second form is used only for a woman whose entry has one; studentka has none and keeps the
  // same title for everybody. A woman of unknown personality becomes Luzaczka, and without who the
  // first form stands.
  return (p.who?.woman && her) || title;
}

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

/**
 * Each entry has to stay a list of strings, since the test flattens them all. The shop's name
 * appears here in inflected forms, in boughtGrams and invited, and said has to recognise them when
 * the shop is renamed.
 */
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
