// What workers cost and what they have done: wages, bonuses, raises, and the counts of the day.
import { counted } from '../../core/decimals';
import { fmtB } from '../../core/ledger';
import { round } from '../../core/rng';
import type { WorkerRecord } from '../../core/sections';
import type { StaffContext } from '../staff';
import type { Say } from './bodies';
import { ROLES, shiftOver } from './roles';
import type { WorkerBody } from './worker';

const BOOST = 0.15;
const BOOST_DAYS = 3;
const FASTEST = 1.15;
const RAISE_EVERY = 7;

/** Wages are whole tens. */
export const tens = (amount: number) => 10 * Math.round(amount / 10);

export const boosted = ({ boost }: WorkerRecord, now: number) => boost !== undefined && boost > now;
export const bonusOf = ({ wage }: WorkerRecord) => tens(wage / 2);
export const raisedLately = ({ raised }: WorkerRecord, now: number) =>
  raised !== undefined && now - raised < RAISE_EVERY;
export const raiseOf = ({ wage }: WorkerRecord) => Math.max(10, tens(wage / 10));

/** How fast somebody works just now; 1 is as good as anybody gets without a bonus. */
export const speedOf = (rec: WorkerRecord, now: number) =>
  Math.min(FASTEST, rec.skill + (boosted(rec, now) ? BOOST : 0));

/** Counts that begin anew each day. */
export type Job = 'served' | 'watered' | 'jars' | 'tables';

export type Pay = ReturnType<typeof createPay>;

export function createPay({ G, cal, hour, book, toast, esc }: StaffContext, say: Say) {
  const today = () => Math.floor(cal());

  function take(amount: number, note: string) {
    G().buds -= amount;
    book('out', 'Pensje', amount, note);
  }

  /** One day's wage, now. */
  function pay(rec: WorkerRecord, note = '') {
    take(rec.wage, `${rec.name} (${ROLES[rec.role].word})${note && `, ${note}`}`);
    rec.paidTo = today();
  }

  /** Pays every day whose shift is over, however many have passed. */
  function payroll() {
    const due = shiftOver(hour()) ? today() : today() - 1;
    let sum = 0;
    let days = 0;
    for (const rec of G().staff ?? []) {
      rec.paidTo ??= due;
      for (; rec.paidTo < due; rec.paidTo++) {
        take(rec.wage, `${rec.name} (${ROLES[rec.role].word})`);
        sum += rec.wage;
        days++;
      }
    }
    if (!days) return;
    const wages = counted(days, 'dniówka', 'dniówki', 'dniówek');
    toast(`💼 Wypłacono pensje: ${fmtB(sum)} (${days} ${wages}). Szczegóły: laptop → Finanse.`);
  }

  return {
    today,
    pay,
    payroll,

    bonus(body: WorkerBody) {
      const { rec } = body;
      if (boosted(rec, cal())) {
        say(body, '😊 Premię już mam, dzięki!');
        return;
      }
      const amount = bonusOf(rec);
      take(amount, `Premia: ${rec.name}`);
      rec.boost = round(cal() + BOOST_DAYS, 3);
      say(body, '🤩 Dziękuję! Biorę się do roboty!');
      toast(`🎁 Premia ${fmtB(amount)}: ${esc(rec.name)} przez 3 dni pracuje szybciej (+15%).`);
    },

    raise(body: WorkerBody) {
      const { rec } = body;
      if (raisedLately(rec, cal())) {
        say(body, '🙂 Podwyżka była niedawno, jest OK.');
        return;
      }
      const more = raiseOf(rec);
      rec.wage += more;
      rec.skill = Math.min(1, round(rec.skill + 0.05, 2));
      rec.raised = round(cal(), 3);
      say(body, '😃 Super, dzięki szefie!');
      toast(
        `📈 Podwyżka: ${esc(rec.name)}, ${rec.wage} zł/dzień (+${more}). Pracuje trochę szybciej na stałe (+5%). Następna podwyżka za tydzień.`,
      );
    },

    /** One more job done, today and since hiring. */
    bump({ rec }: WorkerBody, job: Job) {
      count(rec, job);
      if (rec.today?.d !== today()) rec.today = { d: today() };
      rec.today[job] = doneToday(rec, job, today()) + 1;
    },
  };
}

/** Adds to the counts since hiring. */
export function count(rec: WorkerRecord, what: Job | 'sprays' | 'drinks', n = 1) {
  rec.stats ??= {};
  rec.stats[what] = (rec.stats[what] ?? 0) + n;
}

export const doneToday = ({ today }: WorkerRecord, job: Job, day: number) =>
  today?.d === day ? Number(today[job] ?? 0) : 0;

/** What somebody has told already, or does once a day: goes with the day's counts. */
export function marksOf(rec: WorkerRecord, day: number): Record<string, boolean | number> {
  if (rec.today?.d !== day) rec.today = { d: day };
  rec.today.done ??= {};
  return rec.today.done;
}
