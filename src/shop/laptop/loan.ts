// The loan of a career: one sum, paid back with a flat fee. The simulation collects it on the day that it is due.
import { money } from './markup';
import type { LaptopContext } from './types';

/** 9:36. */
const HOUR = 0.4;

export function createLoan(ctx: LaptopContext) {
  const { KAR } = ctx;
  const back = Math.round(KAR.loan * (1 + KAR.loanFee));

  return {
    /** What a new loan will cost. */
    back,

    take() {
      const g = ctx.G();
      if (g.loan) return;
      g.loan = { back, due: Math.floor(ctx.cal()) + KAR.loanDays + HOUR };
      g.buds += KAR.loan;
      ctx.book('in', 'Pożyczka', KAR.loan, 'Pożyczka z laptopa');
      ctx.toast(`🏦 Pożyczka ${money(KAR.loan)} na koncie. Spłata ${money(back)} za ${KAR.loanDays} dni.`);
    },

    repay() {
      const g = ctx.G();
      if (!g.loan || g.buds < g.loan.back) return;
      g.buds -= g.loan.back;
      ctx.book('out', 'Pożyczka', g.loan.back, 'Spłata pożyczki');
      g.loan = null;
      ctx.toast('🏦 Pożyczka spłacona.');
    },
  };
}
