// What the player reads with a passer-by before them, and what the keys do then.
import { fmtB } from '../../core/ledger';
import type { GameState } from '../../core/types';
import { hintText, keyLine } from '../../player/hint';
import type { NearHint } from '../../player/types';
import { decimal, jointStars } from '../roll/joint';
import type { StreetContext } from '../street';
import { SAMPLE, type StreetGoods } from './goods';
import { titleOf } from './people';
import type { Passerby, TalkState } from './state';
import type { Talks } from './talk';

/**
 * The letter becomes a key code in hint below, 'E' giving KeyE, so only letters fit here; a digit
 * would give a code that no keyboard sends.
 */
type Offer = [key: 'E' | 'F' | 'Q' | 'X', label: string, run: () => void];

/**
 * What is shown and what the keys do come from the same offers: keyLine writes them out and hint
 * binds them, so an offer added to the list has to be there before keyLine is called.
 */
interface Moment {
  lines: string[];
  offers: Offer[];
  /** What E does where it is not offered. */
  act?: () => void;
}

/**
 * Also read by those who carry only jars with less than SAMPLE grams or with mold of 1 or more, as
 * goods counts these as none.
 */
const EMPTY_HANDED =
  'Nie masz nic przy sobie: weź słoik z regału do ekwipunku (1–6) albo skręć jointa przy stoliku do skręcania.';

export function createStreetHint(esc: StreetContext['esc'], goods: StreetGoods, talks: Talks) {
  function offering(g: GameState, p: Passerby): Moment {
    // Besides reading, this brings the choice back into range: with three jars, Q at place 3
    // counts on to 3, and 3 % 3 = 0 shows place 1 again.
    const { jar, place, count } = goods.offered(g);
    const joint = goods.joint(g);
    const give = () => talks.giveJoint(p);
    const offers: Offer[] = [];
    if (jar) {
      const label = `daj próbkę (${decimal(SAMPLE)} g ${esc(jar.name)})`;
      offers.push(['E', label, () => talks.giveSample(p)]);
    }
    if (count > 1) offers.push(['Q', `inny towar (${place}/${count})`, goods.next]);
    if (joint) offers.push(['F', `daj jointa ${jointStars(joint.roll)}`, give]);
    offers.push(['X', 'pożegnaj się', () => talks.bye(p)]);
    // With a jar, E is taken by the sample and act goes unused. With only a joint, E gives it just
    // as F does.
    if (jar || joint) return { lines: [keyLine(offers)], offers, act: give };
    return { lines: [keyLine(offers), EMPTY_HANDED], offers, act: () => talks.emptyHanded(p) };
  }

  function selling(g: GameState, p: Passerby, tk: TalkState): Moment {
    // At 30 a gram, somebody who loves it (lv 2) with a budget of 140 and a jar of 5 g takes
    // min(3, 5, 4) = 3 g for 90; with a budget of 50 it is 1 g.
    const { n, total } = goods.grams(g, tk);
    const joint = goods.joint(g);
    const sell = () => talks.sellJoint(p);
    const invite = () => talks.invite(p);
    const offers: Offer[] = [];
    if (n) offers.push(['E', `sprzedaj ${n} g za ${fmtB(total)}`, () => talks.sellGrams(p)]);
    if (joint) offers.push(['F', `sprzedaj jointa za ${fmtB(goods.jointPrice(joint))}`, sell]);
    if (goods.offered(g).count > 1) offers.push(['Q', 'inny towar', goods.next]);
    offers.push(['X', 'zaproś do lokalu', invite]);
    const loves = tk.lv === 2;
    const his = loves ? '😍 bardzo mu smakuje' : '🙂 smakuje mu';
    const hers = loves ? '😍 bardzo jej smakuje' : '🙂 smakuje jej';
    const mood = p.who?.woman ? hers : his;
    const lines = [`${mood} · budżet ok. ${fmtB(Math.max(0, tk.bud))}`, keyLine(offers)];
    // Where no grams are offered, E falls to the joint and, without one, to the invitation.
    return { lines, offers, act: joint ? sell : invite };
  }

  function moment(g: GameState, p: Passerby): Moment {
    const { tk } = p;
    if (tk?.st === 'hi') return offering(g, p);
    // Neither offers nor act: until the tasting is over, the hint carries no action for any key.
    if (tk?.st === 'smoke') return { lines: ['Próbuje… poczekaj chwilę.'], offers: [] };
    if (tk?.st === 'liked') return selling(g, p, tk);
    if (tk?.st === 'nope') {
      const bye = () => talks.bye(p);
      const offers: Offer[] = [['X', 'pożegnaj się', bye]];
      return { lines: [`Nie zasmakowało. ${keyLine(offers)}`], offers, act: bye };
    }
    // Reached without a talk as well as in any state not named above.
    const offers: Offer[] = [['E', 'zagadaj', () => talks.greet(p)]];
    return { lines: [keyLine(offers)], offers };
  }

  return function hint(g: GameState, p: Passerby): NearHint {
    const { icon, name } = titleOf(p);
    const { lines, offers, act } = moment(g, p);
    const title = `${icon} ${name}${p.tk?.name ? ` · ${esc(p.tk.name)}` : ''}`;
    const runs = Object.fromEntries(offers.map(([key, , run]) => [`Key${key}`, run]));
    // The default steps in only where E was not offered, and the rest leaves E out of key. With a
    // joint and no jar, runs holds KeyF and KeyX, so act gives the joint and key keeps those two.
    const { KeyE = act, ...key } = runs;
    return { text: hintText(title, ...lines), act: KeyE, key };
  };
}
