// The wholesaler takes bud and trimmings at once, for little money.
import { esc, grosze } from '../../core/ledger';
import type { JarRecord } from '../../core/types';
import { actions } from './actions';
import { act, button, entry, group, heading, list, money, note, off, oneDecimal } from './markup';
import type { LaptopContext } from './types';

/** zł per gram of trimmings. */
const TRIM = 0.6;
/**
 * Grams sent by the button that sells the whole jar: the action carries an amount either way, so
 * "everything" is expressed as a very large one.
 */
const ALL = 99_999;

/**
 * Jars and trimmings part ways here: a jar's buttons send `sell`, which this tab does not handle,
 * while `lpTrim` is carried out below.
 */
export function createMarket(ctx: LaptopContext) {
  function offer() {
    const { whole } = ctx.G();
    // The running total belongs to one calendar day. With the calendar at 12.7 the day is 12, so a
    // record from day 11 counts as 0 g sold today.
    const today = whole?.d === Math.floor(ctx.cal()) ? whole.g : 0;
    const cap = ctx.isKar()
      ? `Hurtownik bierze najwyżej ${ctx.KAR.wholeCap} g dziennie (dziś sprzedane: ${Math.round(today)} g). `
      : '';
    return note(
      `${cap}Hurtownik kupuje susz od ręki, ale płaci dużo mniej niż klienci w coffee shopie (tam sprzedajesz z gablot przy kasie). Rynek z innymi graczami dojdzie razem z serwerem gry.`,
    );
  }

  // The row shows rounded grams, yet the buttons send the jar's id and an amount, so the rounding
  // never enters a sale.
  function jarRow(jar: JarRecord) {
    // Carried out by the game, not by the laptop.
    const sell = (text: string, g: number) => button(text, act('sell', { k: jar.id, g }));
    // From a `mold` of 1 upwards the jar gets the microbe icon; below that it is an ordinary jar.
    return entry(
      jar.mold >= 1 ? '🦠' : '🫙',
      `${esc(jar.name)} · ${Math.round(jar.g)} g`,
      `${ctx.jarNote(jar)} · hurtownik płaci <b>${oneDecimal(ctx.wholePrice(jar))} zł/g</b>`,
      group(sell('Sprzedaj 10 g', 10), sell('Wszystko', ALL)),
    );
  }

  // Only whole grams are sold and the fraction stays: of 7.8 g, 7 are sold at 0.6 for 4.20 zł and
  // 0.8 remain. Below 1 g nothing happens, the same limit at which the button is switched off. The
  // rate is also written out in the row's text, so a change of `TRIM` has to be made there as
  // well.
  function sellTrim() {
    const g = ctx.G();
    const amount = Math.floor(g.inv.trim);
    if (amount < 1) return;
    const price = grosze(amount * TRIM);
    g.inv.trim -= amount;
    g.buds += price;
    ctx.book('in', 'Ścinki', price, `Ścinki ${amount} g`, amount);
    ctx.toast(`Sprzedano ${amount} g ścinek za ${money(price)}.`);
  }

  // The page is built from the current inventory on each call, so nothing drawn earlier is kept
  // between sales.
  return {
    html() {
      const { jars, trim } = ctx.G().inv;
      return [
        offer(),
        heading('Słoiki'),
        jars.length
          ? list(jars.map(jarRow))
          : note('Brak suszu. Zbierz roślinę, wysusz, przytnij i zamknij w słoiku.'),
        heading('Ścinki z trymowania', 'na ekstrakty'),
        entry(
          '✂️',
          `Ścinki: ${Math.floor(trim)} g`,
          'listki cukrowe z żywicą, hurtownik płaci 0,6 zł/g',
          button(
            'Sprzedaj wszystkie',
            act('lpTrim') + off(trim < 1, 'Nie masz ścinek. Zostają, gdy trymujesz susz.'),
          ),
        ),
      ].join('');
    },
    act: actions({ lpTrim: sellTrim }),
  };
}
