// What the player reads with a place of the cactus rack under the crosshair.
import { counted } from '../../core/decimals';
import { fmtB } from '../../core/ledger';
import { hintText, keyLine } from '../../player/hint';
import { type CactusEnv, type CactusPlant, type CactusTray, seedlingsUp, wholeLength } from './plant';
import { info } from './price';
import { BY, RARITY, ROOTS } from './species';

/**
 * Comes from the caller; species names go through it before they enter the markup.
 */
type Esc = (text: string) => string;

const GOOD = '#8fae62';
const BAD = '#d9774a';

/** Keys and what they do, in the order in which they are offered. */
export type Offers = [key: string, label: string][];

const tag = (text: string, fine: boolean) => `<b style="color:${fine ? GOOD : BAD}">${text}</b>`;

/** Months as the player counts them. */
function ageTxt(age: number): string {
  // The small addition makes up for rounding in an age summed from many steps: 2.9999999 shows as
  // 3.
  if (age < 12) return `${Math.floor(age + 1e-6)} mies.`;
  // `Number` drops a trailing ".0", so 12.3 months give 1 and a counted form, while 18 give 1.5
  // and "roku".
  const years = Number((age / 12).toFixed(1));
  return `${years} ${Number.isInteger(years) ? counted(years, 'rok', 'lata', 'lat') : 'roku'}`;
}

/** In cm: the diameter of a Lophophora, the whole length of a Trichocereus. */
export const sizeTxt = (P: CactusPlant) =>
  `${BY[P.s].g === 'tr' ? Math.round(wholeLength(P)) : P.d.toFixed(1)} cm`;

export function trayHint(T: CactusTray, esc: Esc, keys: Offers): string {
  // The wait stops at 0 for a tray that is old enough but hasn't been stepped to `ready` yet.
  const wait = T.ready ? 'gotowe do pikowania' : `pikowanie za ${Math.max(0, 6 - T.age).toFixed(1)} mies.`;
  const wet = T.moist > 0.3;
  return hintText(
    `🌱 Siewki ${esc(BY[T.s].name)} · ${seedlingsUp(T)} z ${T.n}`,
    `${ageTxt(T.age)} · podłoże ${tag(wet ? 'wilgotne' : 'przesycha', wet)} · ${wait}`,
    keyLine(keys),
  );
}

export function plantHint(P: CactusPlant, env: CactusEnv, market: number, esc: Esc, keys: Offers): string {
  // Moisture word, problems and price come from `info`, so the hint shows the same judgement as
  // the price.
  const { S, probs, moist, price } = info(P, env, market);
  const { name, color } = RARITY[S.rar];
  const about = [fullSize(P), ageTxt(P.age), ROOTS[P.root].name];
  if (P.heal > 0)
    about.push(`${P.healKind === 'graft' ? 'szczep się goi' : 'ukorzenia się'} (${P.heal.toFixed(1)} mies.)`);
  about.push(`wartość ok. <b>${fmtB(price)}</b>`);
  // For a dead plant the cause of death takes the place of the whole state line.
  return hintText(
    `🌵 ${esc(S.name)} · <span style="color:${color}">${name}</span>`,
    about.join(' · '),
    P.dead ? tag(`nie żyje (${P.dead})`, false) : state(P, env, moist, probs),
    keyLine(keys),
  );
}

function fullSize(P: CactusPlant) {
  const { L = 0, br = [], heads } = P;
  if (BY[P.s].g === 'lo') return `${sizeTxt(P)}${heads > 1 ? ` · kępa ${heads} główek` : ''}`;
  const shoots = br.map((length) => length.toFixed(0)).join('/');
  // Without branches `shoots` is empty and nothing is added; a column of 60 with branches of 12.4
  // and 8 reads "60 cm + pędy 12/8 cm".
  return `${L.toFixed(0)} cm${shoots && ` + pędy ${shoots} cm`}`;
}

function state(P: CactusPlant, { temp }: CactusEnv, moist: string, probs: string[]) {
  // Wet substrate is marked as bad only together with rot of 0.2 or more; alone it is normal after
  // watering.
  const words = [
    `podłoże ${tag(moist, !(moist === 'mokro' && P.rot >= 0.2))}`,
    `${Math.round(temp)}°C`,
    `kondycja ${Math.round(100 * P.cond)}%`,
  ];
  if (P.flower > 0) words.push('🌸 kwitnie');
  if (P.fruit) words.push(P.fruit.ripe ? 'owoc dojrzały' : 'owoc dojrzewa');
  if (probs.length) words.push(`⚠ ${tag(probs.join(', '), false)}`);
  return words.join(' · ');
}
