// Does a customer who has rested in the hall buy once more?
import { oneOf } from '../../core/chance';
import { clamp, type Random } from '../../core/rng';
import { moneyLeft } from './choice';
import { type Customer, ESPRESSO, TALK } from './customers';

const MOST = 2;
/** Least satisfaction. */
const CONTENT = 0.55;

/** Full marks up to 15 on the wait clock, none from 75 on. */
const service = ({ waits }: Customer) =>
  waits.length ? clamp(1 - (waits[waits.length - 1] - 15) / 60, 0, 1) : 0.5;

export function buysAgain(c: Customer, klimat: () => number, random: Random): { bubble: string } | null {
  if (c.rebuys >= MOST || !c.buys) return null;
  const satisfaction = 0.45 * (c.boughtJ ?? 0.5) + 0.25 * service(c) + 0.3 * klimat();
  if (satisfaction < CONTENT || random() > satisfaction) return null;
  c.frac = Math.min(1, c.frac + 0.3);
  c.rebuys++;
  return moneyLeft(c) < ESPRESSO.p ? null : { bubble: oneOf(random, TALK.again) };
}
