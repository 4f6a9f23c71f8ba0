// How the sales write money and stars.
import { decimals } from '../../core/decimals';

/** Without the unit: "1250", "12 500". Adding 0 turns −0 into 0. */
export const whole = (amount: number) => decimals(Math.round(amount) + 0, 0);
/** "41,50". */
export const cents = (amount: number) => decimals(amount, 2);

/** Filled stars alone. */
export const stars = (n: number) => '★'.repeat(n);
/** Out of five. */
export const ofFive = (value: number) => {
  const n = Math.max(0, Math.min(5, Math.round(value)));
  return '★'.repeat(n) + '☆'.repeat(5 - n);
};
