// The player's bank statement.
import { RENT } from '../../core/items';
import { esc, grosze } from '../../core/ledger';
import { powerADay } from '../../core/time';
import type { LedgerLine } from '../../core/types';
import { COFFEE } from '../sales/customers';
import { actions } from './actions';
import { createLoan } from './loan';
import {
  act,
  bar,
  button,
  choice,
  count,
  entry,
  heading,
  list,
  money,
  note,
  notice,
  off,
  oneDecimal,
} from './markup';
import type { LaptopContext, LaptopScreenState } from './types';

/**
 * Draws the statement anew from the ledger each time, with no totals kept between drawings. The
 * lines of the chosen period are split into income and spending, and each line becomes a named
 * sum, which `sumUp` merges by name. Income passes through twice, once by category and once by
 * goods sold. The bills and the loan come from the current state instead and don't depend on the
 * period.
 */
const PERIODS = [
  [7, '7 dni'],
  [30, '30 dni'],
  [0, 'Od początku'],
] as const;
/**
 * The cap is on the listed operations only; the sums above them count the whole period.
 */
const HISTORY = 60;

/**
 * One named amount, used both for a single ledger line and for the merged result, so that `sumUp`
 * takes and returns the same shape.
 */
interface Sum {
  name: string;
  /** zł and grams. */
  a: number;
  g: number;
}

/** The largest first. */
function sumUp(parts: Sum[]): Sum[] {
  const sums = new Map<string, Sum>();
  for (const { name, a, g } of parts) {
    // The first time a name appears it starts from a fresh object, so the parts passed in are
    // never altered.
    const sum = sums.get(name) ?? { name, a: 0, g: 0 };
    sum.a += a;
    sum.g += g;
    sums.set(name, sum);
  }
  return [...sums.values()].sort((a, b) => b.a - a.a);
}

const categoryOf = ({ c, a, g = 0 }: LedgerLine): Sum => ({ name: c, a, g });

const total = (sums: Sum[]) => grosze(sums.reduce((sum, { a }) => sum + a, 0));

/**
 * What customers and passers-by buy is written down as "Student: 3 g Ochra Kush + latte + …", in one sum with the
 * coffee. Its strain is a number there, which says nothing of those that were bred here.
 */
const BY_THE_GRAM = /^[^:]+: [\d.]+ g (.+?)(?: \+ (.*))?$/;

/** Bud and trimmings, wherever they were sold. */
function goodsOf({ c, a, g = 0, s, n }: LedgerLine): Sum[] {
  // Trimmings and bud have categories of their own. Other lines count only if they have grams and
  // their note fits the pattern; the rest give an empty list, which `flatMap` drops.
  if (c === 'Ścinki') return [{ name: 'Ścinki (trim)', a, g }];
  if (c === 'Susz') return [{ name: s ?? c, a, g }];
  // With "Student: 3 g Ochra Kush + latte" the name is "Ochra Kush" and the remainder "latte". The
  // name ends at the first " + ", so a strain whose name contained one would be cut short.
  const [, name, more = ''] = (g && BY_THE_GRAM.exec(n)) || [];
  if (!name) return [];
  const coffee = COFFEE.find((one) => more.split(' + ')[0] === one.n);
  // The coffee was paid for in the same sum, so its price is taken off to leave what the bud
  // brought in: 100 zł with a coffee of 12 counts as 88. Only the first extra is looked up.
  return [{ name, a: a - (coffee?.p ?? 0), g }];
}

export function createFinances(ctx: LaptopContext, st: LaptopScreenState) {
  const loan = createLoan(ctx);

  function bills() {
    const { fin } = ctx.G();
    const { KAR, PRICE_KWH } = ctx;
    // One case multiplies a daily rate by the days between payments, the other has a fixed amount
    // for the whole interval.
    const rent = ctx.isKar() ? KAR.rentDay * RENT.every : RENT.amt;
    const due = (amount: number, when: string) => `<div class="due">${count(money(amount))}<br>${when}</div>`;
    const rows = [
      entry(
        '⚡',
        'Prąd',
        `naliczone od ostatniego rachunku: ${Math.round(fin.kwhAcc || 0)} kWh · teraz zużywasz ok. ${oneDecimal(powerADay(ctx.G()))} zł/dzień (${PRICE_KWH.toLocaleString('pl-PL')} zł/kWh)`,
        due(fin.powerAcc || 0, `rachunek ${ctx.dayLabel(fin.powerDue)}`),
      ),
      entry(
        '🏠',
        RENT.name,
        `pokój upraw z zapleczem, co ${RENT.every} dni`,
        due(rent, `płatność ${ctx.dayLabel(fin.rentDue)}`),
      ),
    ];
    if (ctx.isKar()) rows.push(loanRow(due));
    return list(rows, 'one');
  }

  // Without an open loan the row offers one; with one it shows the debt and early repayment, which
  // is switched off while the balance is below the debt.
  function loanRow(due: (amount: number, when: string) => string) {
    const { loan: open, buds } = ctx.G();
    const { KAR } = ctx;
    if (!open)
      return entry(
        '🏦',
        `Pożyczka ${money(KAR.loan)}`,
        `oddajesz ${money(loan.back)} w ciągu ${KAR.loanDays} dni, pobierze się sama`,
        button('Weź pożyczkę', act('lpLoan')),
      );
    return entry(
      '🏦',
      'Pożyczka',
      `do spłaty ${money(open.back)}, pobierze się sama`,
      due(open.back, `spłata ${ctx.dayLabel(open.due)}`) +
        button('Spłać teraz', act('lpRepay') + off(buds < open.back, 'Za mało pieniędzy.')),
    );
  }

  /** A bar for each category. */
  function column(title: string, sums: Sum[], kind: string) {
    // Each bar is the category's share of the column: 300 zł out of 1200 gives 0.25. With no
    // categories nothing is divided and the note stands in.
    const all = total(sums);
    const bars = sums.map(
      ({ name, a }) =>
        `<div class="fbar"><span>${esc(name)}</span>${count(money(a))}${bar(a / all, kind)}</div>`,
    );
    return heading(title, money(all)) + (bars.join('') || note('Brak.'));
  }

  // The price per gram appears only when there are grams to divide by: 300 zł for 10 g shows 30
  // zł/g.
  function goodsRow({ name, a, g }: Sum) {
    const amount = g > 0 ? `${Math.round(g)} g · ${money(a)} · ${oneDecimal(a / g)} zł/g` : money(a);
    return `<div class="tr"><span>${esc(name)}</span>${count(amount)}</div>`;
  }

  const historyRow = ({ d, t, c, a, n }: LedgerLine) =>
    `<div class="tr"><span>${ctx.dayLabel(d, true)}</span><b>${esc(c)}</b><small>${esc(n)}</small><span class="cnt ${t}">${t === 'in' ? '+' : '−'}${money(a)}</span></div>`;

  function html() {
    const { buds, fin } = ctx.G();
    // A period of 0 means no lower limit, and minus infinity lets every line pass. On day 45.5 a
    // period of 30 keeps lines from day 15.5 onwards.
    const since = st.fin ? ctx.cal() - st.fin : Number.NEGATIVE_INFINITY;
    const lines = fin.ledger.filter(({ d }) => d >= since);
    const came = lines.filter(({ t }) => t === 'in');
    const income = sumUp(came.map(categoryOf));
    const spending = sumUp(lines.filter(({ t }) => t === 'out').map(categoryOf));
    const sold = sumUp(came.flatMap(goodsOf)).map(goodsRow);
    // May be negative, so the sign is written separately and the amount is shown without its own.
    const balance = grosze(total(income) - total(spending));
    // This counts on new lines being added at the end of the ledger: the last ones are cut off
    // first and then turned round, which puts the latest on top.
    const history = lines.slice(-HISTORY).reverse().map(historyRow);
    return [
      '<div class="stats fin3">',
      ctx.stat('Saldo', money(buds)),
      ctx.stat('Przychody', `+${money(total(income))}`),
      ctx.stat('Wydatki', `−${money(total(spending))}`),
      ctx.stat('Bilans', `${balance >= 0 ? '+' : '−'}${money(Math.abs(balance))}`),
      '</div>',
      choice('lpFin', 'v', PERIODS, st.fin),
      buds < 0
        ? notice(
            'crit',
            'Debet',
            'Saldo jest pod kreską. Sprzedaj susz, zanim przyjdzie następny rachunek. Co tydzień debetu bank dolicza 2% odsetek.',
          )
        : '',
      heading('Rachunki', 'płatne automatycznie'),
      bills(),
      '<div class="fin2"><div>',
      column('Wydatki', spending, 'crit'),
      '</div><div>',
      column('Przychody', income, 'good'),
      heading('Sprzedaż według towaru'),
      sold.join('') || note('Jeszcze nic nie sprzedano.'),
      '</div></div>',
      ctx.finExtra(),
      heading('Historia operacji'),
      `<div class="ledger">${history.join('') || note('Brak operacji w tym okresie.')}</div>`,
    ].join('');
  }

  return {
    html,
    act: actions({
      // The value arrives as text and must become a number: "0" as text is truthy, so `html` would
      // take it for a period of no days instead of the whole history.
      lpFin({ v }) {
        st.fin = Number(v);
      },
      lpLoan: loan.take,
      lpRepay: loan.repay,
    }),
  };
}
