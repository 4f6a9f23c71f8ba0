// Who comes into the shop, what they drink and what they say.
import type { CustomerRecord } from '../../district/hooks';

export type CustomerKind = 'turysta' | 'student' | 'bywalec' | 'koneser' | 'pacjent';

/** What the sales keep in a customer's record for themselves. */
export interface Customer extends CustomerRecord {
  type: CustomerKind;
  /** Personal bias: what the customer holds for the right price is this share above the suggested one. */
  fair: number;
  /** Time from each decision to its serving, on the wait clock. */
  waits: number[];
  /** How well the best jar of the last decision pleased; from 1 on it is bought. */
  uBest: number;
  /** Time of the last decision, on the wait clock. */
  t0: number;
  rebuys: number;
  /** The last decision found no jar with anything in it. */
  noStock?: boolean;
  /** True quality of the last jar bought. */
  boughtJ?: number;
}

interface CustomerType {
  name: string;
  /** Of all customers. */
  share: number;
  /** zł, lowest and highest. */
  budget: [number, number];
  /** How much a price above the right one puts them off. */
  e: number;
  /** Least utility at which they buy. */
  th: number;
  icon: string;
}

/** New customers are drawn in this order. */
export const TYPES: Readonly<Record<CustomerKind, CustomerType>> = {
  turysta: { name: 'Turysta', share: 0.35, budget: [80, 250], e: 0.6, th: 0.42, icon: '🧳' },
  student: { name: 'Student', share: 0.25, budget: [20, 60], e: 2, th: 0.36, icon: '🎒' },
  bywalec: { name: 'Stały bywalec', share: 0.15, budget: [50, 120], e: 1.1, th: 0.45, icon: '🧢' },
  koneser: { name: 'Koneser', share: 0.12, budget: [100, 300], e: 0.8, th: 0.55, icon: '🎩' },
  pacjent: { name: 'Pacjent', share: 0.13, budget: [40, 100], e: 1.1, th: 0.42, icon: '🩺' },
};
export const KINDS = Object.keys(TYPES) as CustomerKind[];

export const COFFEE = [
  { n: 'espresso', p: 9 },
  { n: 'latte', p: 12 },
] as const;
export const ESPRESSO = COFFEE[0];

export const TALK = {
  wow: ['😍 Za tyle? Biorę piątkę!', '😍 Petarda, biorę więcej!', '😍 Ale gablota!'],
  ok: ['🙂 Uczciwie.', '🙂 Dobra cena.', '🙂 Wezmę.'],
  meh: ['🤨 Trochę drogo… wezmę gram.', '🤨 Hmm, drogo.', '🤨 Na próbę gram.'],
  coffee: ['🤨 Drogo, tylko kawa.', '☕ Dziś tylko kawa.'],
  no: ['😤 Za takie pieniądze?', '😤 Nie, dziękuję.'],
  fresh: ['🤢 To jeszcze pachnie sianem.', '🤢 Niedojrzałe…'],
  empty: ['😕 Gabloty puste…', '😕 Nic nie ma?'],
  again: ['🙂 Dobre! Biorę jeszcze.', '😍 Muszę dokupić!'],
} as const;
