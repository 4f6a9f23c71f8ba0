// Who people are and what they say: how fast they walk, whether they like company, what they do alone.
import { oneOf } from '../../core/chance';
import { R } from '../frame';
import type { Personality } from '../types';
import type { Character } from './cast';

/** The first six also suit characters whom nobody knows. */
export const PERS: readonly Personality[] = [
  {
    n: 'luzak',
    sp: [0.95, 1.2],
    walk: 'Walk_Loop',
    chat: 0.75,
    solo: ['Consume', 'Idle_FoldArms_Loop', 'Idle_Loop', 'Idle_TalkingPhone_Loop'],
    lines: [
      'Siema! Co tam?',
      'Spokojnie, bez spiny 😎',
      'Byłeś w tym Valtropie?',
      'Mają tam dobre zioło 🌿',
      'Ale pogoda dziś!',
      'Wpadniesz wieczorem?',
    ],
  },
  {
    n: 'biznes',
    sp: [1.35, 1.6],
    walk: 'Walk_Formal_Loop',
    chat: 0.25,
    solo: ['Idle_TalkingPhone_Loop', 'Idle_TalkingPhone_Loop'],
    lines: [
      'Mam call za 5 minut.',
      'Wyślij mi to mailem.',
      'Spotkanie przesunięte?',
      'Nie mam czasu, sorry!',
    ],
    phone: ['📞 Tak, tak, slajdy są gotowe.', '📞 Kupuj! Znaczy… sprzedawaj!', '📞 Będę za 10 minut.'],
  },
  {
    n: 'studentka',
    sp: [1.2, 1.5],
    walk: 'Walk_Loop',
    chat: 0.6,
    // The last one ties a shoe.
    solo: ['Idle_TalkingPhone_Loop', 'Idle_Loop', 'Idle_TalkingPhone_Loop', 'Crouch_Idle_Loop'],
    lines: [
      'Jutro kolokwium 😩',
      'Idziemy na kawę?',
      'Widziałaś ten tramwaj? Znowu spóźniony.',
      'Ten mural jest piękny!',
      'Masz notatki?',
    ],
    phone: ['📞 Mamo, jem, jem…', '📞 Gdzie jesteście?'],
  },
  {
    n: 'turysta',
    sp: [0.85, 1.05],
    walk: 'Walk_Loop',
    chat: 0.4,
    solo: ['Idle_Loop', 'Idle_FoldArms_Loop', 'Yes', 'Idle_TalkingPhone_Loop'],
    lines: [
      'Entschuldigung… gdzie jest metro?',
      'Wow, jaki klimat tutaj!',
      'Zrobisz nam zdjęcie?',
      'Polecasz coś w okolicy?',
    ],
  },
  {
    n: 'imprezowicz',
    sp: [1.0, 1.3],
    walk: 'Walk_Loop',
    chat: 0.7,
    solo: ['Dance_Loop', 'Consume', 'Dance_Loop'],
    lines: ['Dziś impreza pod mostem! 🎶', 'Ej, znasz DJ-a z kanału?', 'Haha, serio?!', 'Jedziemy na after?'],
  },
  {
    n: 'emeryt',
    sp: [0.7, 0.9],
    walk: 'Walk_Loop',
    chat: 0.65,
    solo: ['Idle_FoldArms_Loop', 'Idle_No_Loop', 'Idle_Loop'],
    lines: [
      'Za moich czasów to było…',
      'Znowu podnieśli czynsze!',
      'Dzień dobry, dzień dobry.',
      'Ten tramwaj kiedyś jeździł punktualnie.',
    ],
  },
  {
    n: 'kurier',
    sp: [1.3, 1.5],
    walk: 'Walk_Carry_Loop',
    chat: 0.2,
    carry: true,
    solo: ['Idle_TalkingPhone_Loop', 'Idle_Loop'],
    lines: [
      'Trzecie piętro bez windy…',
      'Jeszcze 40 paczek dziś 😩',
      'Podpis tutaj, proszę.',
      'Pan Nowak? To pana paczka?',
    ],
  },
  {
    n: 'biegacz',
    sp: [2.7, 3.1],
    walk: 'Walk_Loop',
    chat: 0.05,
    solo: ['Idle_Loop'],
    lines: ['Uff… jeszcze 5 km!', 'Nie mogę gadać, biegam!'],
  },
];

const ANYBODY = 6;

/** The personality of pedestrian `i`, of as many `models` one after the other. */
export function persFor(who: Character | undefined, i: number, models: number): Personality {
  const isNext = Math.floor(i / Math.max(1, models)) % 2 === 1;
  const name = isNext ? (who?.next ?? who?.pers) : who?.pers;
  const pers = PERS.find((row) => row.n === name) ?? PERS[i % ANYBODY];
  // What they deliver is on their backs, and their hands are free.
  return who?.box ? { ...pers, carry: false, walk: 'Walk_Loop' } : pers;
}

/** What is answered in a talk. */
export const REPLY = [
  'Haha, no właśnie!',
  'Serio? 😄',
  'Nie gadaj!',
  'Mhm, wiem.',
  'No to lecimy!',
  'Dokładnie tak.',
  'Ej, nie przesadzaj 😅',
  'Też tak myślę.',
] as const;

/** Said to a player who walks into somebody. */
export const SORRY = ['Przepraszam!', 'Ups, sorry 😅', 'Uważaj!', 'Pardon!', 'Ej, ostrożnie!'] as const;

/** Said on a park bench; the second list with a smoke. */
export const PARK_LINES = [
  'Ale tu spokojnie 😌',
  'Chwila odpoczynku…',
  'Ładnie tu posadzili kwiatki',
  'Uff, nogi bolą',
  'Ptaszki śpiewają 🐦',
  'Dobre miejsce na przerwę',
] as const;
export const PARK_HIGH = [
  '🌿 Mmm, dobre z tego Valtropa',
  '🌿 Ale chill…',
  '😌 Teraz to się żyje',
  '🌿 Polecam ten coffee shop',
  '😄 Chmurki jak baranki',
] as const;

/** Any entry of the list, by the city's own chance. */
export const pick = <T>(list: readonly T[]): T => oneOf(R, list);
