// What the shop has to pay: power by its meters, rent and loan on their calendar days, and interest on an overdraft.
import { LAMPS, POWER_EVERY, RENT } from './items';
import { pay, toast } from './ledger';
import { G } from './state';
import { cal, isKar, KAR, PRICE_KWH } from './time';

/** Gadgets that run all day, with their watts. */
const ALWAYS_ON: [gadget: string, watts: number][] = [
  ['carbon', 40],
  ['dehum', 250],
  ['drip', 5],
];
/** What an overdraft costs a week. */
const INTEREST = 0.02;
/** zł of an overdraft that interest is taken on: it would soon grow by itself, beyond what any harvest can pay. */
const MOST_DEBT = 5000;

/** The meters run for `dt` plant days. */
export function usePower(dt: number) {
  let kwh = 0;
  for (const { lamps, dim, photo, gad } of G.zones) {
    for (const lamp of lamps) if (lamp) kwh += (((LAMPS[lamp].W * dim) / 100) * photo * dt) / 1000;
    for (const [gadget, watts] of ALWAYS_ON) if (gad[gadget]) kwh += (watts * 24 * dt) / 1000;
  }
  G.kwhDay = kwh / dt;
  G.fin.powerAcc += kwh * PRICE_KWH;
  G.fin.kwhAcc += kwh;
}

/** What has fallen due since the calendar stood at `before`. */
export function payBills(before: number) {
  const now = cal();
  const { fin } = G;
  if (now >= fin.powerDue) {
    const bill = Math.round(fin.powerAcc);
    const kwh = fin.kwhAcc.toFixed(0);
    if (bill > 0) {
      pay(bill, 'Prąd', `Rachunek za prąd: ${kwh} kWh`);
      toast(`⚡ Rachunek za prąd: ${bill} zł (${kwh} kWh). Szczegóły w laptopie, zakładka Finanse.`);
    }
    fin.powerAcc = 0;
    fin.kwhAcc = 0;
    fin.powerDue += POWER_EVERY;
  }
  if (now >= fin.rentDue) {
    const rent = isKar() ? KAR.rentDay * RENT.every : RENT.amt;
    pay(rent, 'Wynajem', RENT.name);
    toast(`🏠 Pobrano czynsz za lokal: ${rent} zł.`);
    fin.rentDue += RENT.every;
  }
  if (G.loan && now >= G.loan.due) {
    const { back } = G.loan;
    pay(back, 'Pożyczka', 'Spłata pożyczki z laptopa');
    toast(`🏦 Spłacono pożyczkę: ${back} zł.`);
    G.loan = null;
  }
  // The dust that sums of money gather must not cost a whole złoty.
  const interest = Math.ceil(Math.min(-G.buds, MOST_DEBT) * INTEREST - 1e-6);
  if (interest > 0 && Math.floor(now / 7) > Math.floor(before / 7)) {
    pay(interest, 'Odsetki', 'Odsetki za debet (2% tygodniowo)');
    toast('Saldo jest pod kreską: bank pobrał odsetki. Sprzedaj susz w laptopie.', false);
  }
}
