// The months of a cactus: drying, rot, frost, pests, healing, growth, pups, bloom and fruit.
import { counted } from '../../core/decimals';
import { clamp, type Random, RNG } from '../../core/rng';
import {
  type CactusEnv,
  type CactusPlant,
  type CactusTray,
  growRate,
  isTray,
  MOST_HEADS,
  type RackRecord,
  seedlings,
} from './plant';
import { BY, type CactusSpecies, floweringSize, ROOTS } from './species';

type EventKind =
  | 'dry'
  | 'rot'
  | 'dead'
  | 'frost'
  | 'pest'
  | 'pere'
  | 'pup'
  | 'flower'
  | 'noflower'
  | 'fruit'
  | 'graft'
  | 'root'
  | 'tray';

/** What happened, and a sentence that lacks its subject. */
export type CactusEvent = [kind: EventKind, text: string];

/** A Lophophora beyond this diameter, in cm, is too large for Pereskiopsis. */
const PERE_LIMIT = 1.6;
/**
 * The warning comes above this level; the plant dies only when its rot reaches 1.
 */
export const ROT_SHOWS = 0.45;
/** °C. */
export const FROST = 3;

/**
 * In cm, for a column without branches; branches aren't held to it.
 */
const LONGEST = 150;
/**
 * `trayHint` counts down from the same 6 months with a literal of its own, so the two must change
 * together.
 */
const MONTHS_TO_PRICK = 6;
const MONTHS_TO_RIPEN = 2.5;
/** Winter rest without which nothing blooms. */
const REST = 1.5;

/** It begins in the middle of December: only the rest after that counts for the next spring. */
export const restYear = (calendar: number) => Math.floor((calendar + 2.5) / 12);

/**
 * Winter wraps round the turn of the year, hence the "or": 11.5 and 1 are winter, 2.5 no longer
 * is.
 */
const isWinter = (m: number) => m >= 11 || m < 2.5;

/** The warmer, the faster a pot dries. */
const drying = (temp: number) => clamp((temp + 4) / 28, 0.25, 1.4);

/** Advances the record by `dt` months. */
export function stepPlant(P: RackRecord, dt: number, env: CactusEnv, random: Random = RNG): CactusEvent[] {
  // Trays have their own step. Past this line the record is known to be a cactus.
  if (isTray(P)) return stepTray(P, dt, env);
  if (P.dead) return [];
  const events: CactusEvent[] = [];
  P.age += dt;
  // Drying comes first, since rot, rest and growth all read the moisture that it leaves.
  dry(P, dt, env, events);
  rot(P, dt, env, events);
  if (P.dead) return events;
  freeze(P, dt, env, events);
  rest(P, dt, env);
  infest(P, dt, random, events);
  // The clamp makes the healing end on exactly 0, so `finishHeal` runs once. It may kill the
  // plant, which is why `dead` is checked again below.
  if (P.heal > 0) {
    P.heal = Math.max(0, P.heal - dt);
    if (P.heal === 0) events.push(...finishHeal(P));
  }
  // Frost and pests have only subtracted so far; the limits must hold before growth reads the
  // condition.
  P.cond = clamp(P.cond, 0.3, 1.1);
  if (P.dead) return events;

  const S = BY[P.s];
  // Worked out after the healing, so a plant that has just healed already grows in this step.
  const g = growthFactor(P, S, env, events);
  if (S.g === 'tr') lengthen(P, S, g * dt, env);
  else {
    swell(P, S, g, dt, env);
    branchOut(P, S, g, dt, random, events);
    bloom(P, S, dt, env, random, events);
    ripen(P, dt, events);
  }
  return events;
}

/**
 * At 24°C `drying` is 1 and a full pot lasts 1 / 1.9, about half a month; at 3°C it is 0.25 and
 * the pot lasts about 2.1 months. The message comes only in the step in which the last moisture
 * goes, and not during healing, when `water` refuses anyway.
 */
function dry(P: CactusPlant, dt: number, { temp }: CactusEnv, events: CactusEvent[]) {
  const wasMoist = P.moist > 0;
  P.moist = Math.max(0, P.moist - 1.9 * drying(temp) * dt);
  P.dry = P.moist > 0 ? 0 : P.dry + dt;
  if (wasMoist && P.moist === 0 && P.heal <= 0)
    events.push([
      'dry',
      'podłoże wyschło. Możesz podlać (E), ale nic się nie stanie, jeśli poczeka kilka dni.',
    ]);
}

/**
 * Moisture in the cold is the worst: 1 at 5°C adds 0.9 a month, while in warmth anything above 0.6
 * adds 0.12. In all other cases rot recedes by 0.35 a month, but not below 0.
 */
function rot(P: CactusPlant, dt: number, { temp }: CactusEnv, events: CactusEvent[]) {
  if (P.moist > 0.25 && temp < 12) P.rot += 0.9 * P.moist * dt;
  else if (P.moist > 0.6) P.rot += 0.12 * dt;
  else P.rot = Math.max(0, P.rot - 0.35 * dt);
  // Receding rot doesn't clear the flag, so there is one warning until `cutRot` resets it.
  if (P.rot > ROT_SHOWS && !P.rotWarn) {
    P.rotWarn = true;
    events.push([
      'rot',
      'podstawa mięknie i ciemnieje: zaczyna gnić! Odstaw wodę, a jeśli się pogłębia, wytnij zgniliznę nożem (R).',
    ]);
  }
  if (P.rot < 1) return;
  P.dead = 'gnicie';
  events.push(['dead', 'zgnił. Zostaje tylko wyrzucić (X).']);
}

/**
 * Frost costs condition but doesn't kill. The flag is cleared once it is warm enough again, so
 * each new spell of frost warns once.
 */
function freeze(P: CactusPlant, dt: number, { temp }: CactusEnv, events: CactusEvent[]) {
  if (temp >= FROST) {
    P.frostWarn = false;
    return;
  }
  P.cond -= 0.25 * dt;
  if (!P.frostWarn) events.push(['frost', 'przemarza (poniżej 3°C)! Zostaw tryb zimowy, ale nie na mrozie.']);
  P.frostWarn = true;
}

function rest(P: CactusPlant, dt: number, { m, cal, temp }: CactusEnv) {
  if (!isWinter(m)) return;
  const year = restYear(cal);
  // A new rest year starts from nothing: rest gathered before its beginning doesn't carry over.
  if (P.dormY !== year) {
    P.dormY = year;
    P.dorm = 0;
  }
  // Only cool, nearly dry months count. `bloom` wants `REST` of them.
  if (temp >= 3 && temp <= 15 && P.moist < 0.15) P.dorm += dt;
}

function infest(P: CactusPlant, dt: number, random: Random, events: CactusEvent[]) {
  const { pest, seen } = P;
  // For its first 2 months a plant from a collector runs four times the risk. Without a recorded
  // `bought` the difference is 0, so it counts as fresh.
  const fresh = P.src === 'gielda' && P.age - (P.bought ?? P.age) < 2;
  const risk = dt * (fresh ? 4 : 1);
  // `random` is drawn only for a kind that is absent, so the number of draws depends on the state
  // of the plant. With `dt` 0.1 mealybugs have a chance of 0.0025, or 0.01 on a fresh plant.
  const start = (kind: 'mb' | 'rm', chance: number) => {
    if (pest[kind] > 0 || random() >= risk * chance) return;
    pest[kind] = 0.05;
    seen[kind] = false;
  };
  start('mb', 0.025);
  start('rm', 0.012);
  // From 0.05 a pest passes 0.7 after about a month and a half; from then on each kind wears the
  // condition down separately.
  for (const kind of ['mb', 'rm'] as const) {
    if (pest[kind] > 0) pest[kind] = Math.min(1, pest[kind] + 0.45 * dt);
    if (pest[kind] > 0.7) P.cond -= 0.06 * dt;
  }
  // Only `mb` is reported here, once, and `seen.mb` is also what lets the knife offer its brush.
  // `rm` grows without a message.
  if (pest.mb <= 0.3 || seen.mb) return;
  seen.mb = true;
  events.push([
    'pest',
    'w zagłębieniach widać biały puch: to wełnowce, nie naturalne włoski. Oczyść pędzelkiem z alkoholem (R).',
  ]);
}

/** Ends a healing. */
export function finishHeal(P: CactusPlant): CactusEvent[] {
  const kind = P.healKind;
  P.healKind = '';
  if (kind === 'graft') {
    // The outcome was settled beforehand in `graftOk`; if that is unset, the graft fails.
    if (P.graftOk) return [['graft', `szczep się przyjął! Rośnie teraz ${ROOTS[P.root].mult}× szybciej.`]];
    P.dead = 'szczep';
    return [['dead', 'szczep się nie przyjął: siewka zaschła na podkładce. Wyrzuć ją (X).']];
  }
  if (kind === 'degraft') {
    P.root = 'degraft';
    return [['root', 'ukorzenił się na swoich korzeniach. Kara ceny u kolekcjonerów spada z 40% do 10%.']];
  }
  if (kind === 'cut') return [['root', 'rana po wycięciu zgnilizny zaschła, roślina się ukorzeniła.']];
  if (kind === 'cutting') return [['root', 'sadzonka się ukorzeniła i zaczyna rosnąć.']];
  return [];
}

/**
 * The factors are multiplied, so a single 0 stops growth. Rot of 0.5 leaves 0.6 of it, a pest at 1
 * leaves 0.3, and only the worse of the two pests counts.
 */
function growthFactor(P: CactusPlant, S: CactusSpecies, { temp, light }: CactusEnv, events: CactusEvent[]) {
  if (P.heal > 0) return 0;
  let root = ROOTS[P.root].mult;
  if (isTooLarge(P, S)) {
    // Replaces the multiplier of the stock instead of reducing it.
    root = 0.3;
    if (!P.pereWarn)
      events.push([
        'pere',
        'jest już za duży na cienką Pereskiopsis i prawie stoi. Odszczep go albo przeszczep na pień Trichocereus (G).',
      ]);
    P.pereWarn = true;
  }
  // Full between 18 and 34°C, nothing at 12 or below and at 40 or above; 15 and 37 both give 0.5.
  const warmth = temp <= 34 ? clamp((temp - 12) / 6, 0, 1) : clamp((40 - temp) / 6, 0, 1);
  // Growth outlasts the moisture and fades over 0.7 months: after 0.35 dry months it is halved.
  const moisture = P.moist > 0 ? 1 : clamp(1 - P.dry / 0.7, 0, 1);
  const health = (1 - 0.8 * P.rot) * (1 - 0.7 * Math.max(P.pest.mb, P.pest.rm));
  return warmth * moisture * health * light * root;
}

export const isTooLarge = (P: CactusPlant, S: CactusSpecies) =>
  S.g === 'lo' && P.root === 'pere' && P.d > PERE_LIMIT;

/**
 * `g` already contains `dt`. With condition 1 and speed 1 a full month gives 2.4 cm. Once there
 * are branches the column stands still and they share 1.2 times that: two get 1.44 cm each.
 */
function lengthen(P: CactusPlant, { speed }: CactusSpecies, g: number, { m }: CactusEnv) {
  if (isWinter(m)) return;
  const cm = (1.6 + 0.8 * P.cond) * speed * g;
  if (P.br?.length) P.br = P.br.map((length, _, { length: n }) => length + (1.2 * cm) / n);
  else P.L = Math.min(LONGEST, (P.L ?? 0) + cm);
}

function swell(P: CactusPlant, S: CactusSpecies, g: number, dt: number, { light }: CactusEnv) {
  // Only a plant that grows gets drawn out, and nothing here reverses it.
  if (light < 0.5 && g > 0) P.etiol = Math.min(1, (P.etiol ?? 0) + 0.08 * (1 - light) * dt);
  // Each further head slows the clump by 5%, so nine heads grow at 0.6 of the rate.
  P.d = Math.min(S.maxD, P.d + growRate(S, P.d) * g * dt * (1 - 0.05 * (P.heads - 1)));
}

function branchOut(
  P: CactusPlant,
  { pups }: CactusSpecies,
  g: number,
  dt: number,
  random: Random,
  events: CactusEvent[],
) {
  // A species without `pups` must be wider than 5 cm and then has a chance of 0.04 a month, or
  // 0.012 on a grafting stock.
  if (P.heads >= MOST_HEADS || g <= 0.3 || P.d <= (pups ? 2.2 : 5)) return;
  const grafted = P.root === 'pere' || P.root === 'trich';
  if (random() >= (pups ?? 0.04) * (grafted ? 0.3 : 1) * dt) return;
  P.heads++;
  const heads = counted(P.heads, 'główkę', 'główki', 'główek');
  events.push(['pup', `wypuścił odrost: kępa ma już ${P.heads} ${heads} (cena +35% za każdą).`]);
}

function bloom(
  P: CactusPlant,
  S: CactusSpecies,
  dt: number,
  { m, cal }: CactusEnv,
  random: Random,
  events: CactusEvent[],
) {
  const year = restYear(cal);
  // An open flower only runs down. The year is noted again when it closes, so no second bloom
  // follows in that rest year.
  if (P.flower > 0) {
    P.flower = Math.max(0, P.flower - dt);
    if (P.flower === 0) P.flY = year;
    return;
  }
  const able = P.d >= floweringSize(S) && P.heal <= 0 && P.rot < 0.3;
  if (P.flY === year || m < 3.5 || m >= 7.5 || !able) return;
  if (P.dorm >= REST) {
    // The chance is 1.2 a month, spread over the steps; a second draw sets the length, 0.8 to 1.2
    // months.
    if (random() >= 1.2 * dt) return;
    P.flower = 0.8 + 0.4 * random();
    P.flY = year;
    events.push([
      'flower',
      'zakwitł! Kwiat zostaje ok. 1 dnia. Zapyl go z innym kwitnącym pejotlem pędzelkiem (E), żeby mieć nasiona.',
    ]);
  } else if (m >= 6.5 && P.noFlWarn !== year) {
    // Told late in the season and once per rest year, and only for a plant that was otherwise able
    // to bloom.
    P.noFlWarn = year;
    events.push([
      'noflower',
      'nie zakwitnie w tym roku: zimą nie miał chłodnego, suchego spoczynku (tryb zimowy regału, T).',
    ]);
  }
}

function ripen({ fruit }: CactusPlant, dt: number, events: CactusEvent[]) {
  if (!fruit) return;
  fruit.t += dt;
  // `ripe` keeps the message from coming again while the fruit stays on the plant.
  if (fruit.ripe || fruit.t < MONTHS_TO_RIPEN) return;
  fruit.ripe = true;
  const seeds = counted(fruit.n, 'nasionem', 'nasionami', 'nasionami');
  events.push(['fruit', `dojrzał różowy owoc z ok. ${fruit.n} ${seeds}. Zbierz go (E).`]);
}

export function stepTray(T: CactusTray, dt: number, { temp }: CactusEnv): CactusEvent[] {
  T.age += dt;
  T.moist = Math.max(0, T.moist - 1.1 * drying(temp) * dt);
  // Seedlings are lost only in their first 3 months: quickly when dry, slowly when soaked above
  // 26°C. The clamp keeps `seedlings` from going negative.
  if (T.age < 3) {
    if (T.moist === 0) T.loss += 0.5 * dt;
    else if (T.moist > 0.85 && temp > 26) T.loss += 0.12 * dt;
    T.loss = clamp(T.loss, 0, 1);
  }
  if (T.ready || T.age < MONTHS_TO_PRICK) return [];
  // Set once and kept, so the tray is announced a single time.
  T.ready = true;
  const n = seedlings(T);
  const plants = counted(n, 'roślinki', 'roślinek', 'roślinek');
  return [['tray', `siewki są gotowe do pikowania (E): ok. ${n} ${plants} do własnych doniczek.`]];
}
