// What the player does with a grow box, and what can be read off it. The actions answer with what to tell the player, or
// with null when there is nothing to do.
import { clamp } from '../../core/rng';
import {
  type BoxEnv,
  bands,
  boxStage,
  isDead,
  type MushBox,
  ROOM_TEMP,
  STAGES,
  type StageMarks,
} from './box';
import { flushSet, growthOf } from './flush';
import { isBlob, speciesOf } from './species';

export interface FlushHarvest {
  /** Grams, and what will be left of them once dried. */
  fresh: number;
  dry: number;
  /** 0 to 1. */
  q: number;
  /** 1 to 5. */
  stars: number;
  /** The block is spent now. */
  last: boolean;
  /**
   * 0 until the window ends, then rising to 1 over 2.5 days.
   */
  over: number;
}

export interface BoxReport {
  st: StageMarks;
  stage: string;
  hum: 'sucho' | 'dobrze' | 'mokro';
  air: 'duszno' | 'świeże';
  temp: 'za zimno' | 'dobrze' | 'za ciepło';
  clean: 'czysto' | 'średnio' | 'brudno';
  /**
   * From the running quality alone; a harvest may earn fewer, since it also deducts for
   * overripeness, wet spots and long stems.
   */
  stars: number;
  problems: string[];
}

export function sprayBox(box: MushBox): string | null {
  if (isDead(box)) return null;
  box.hum = Math.min(100, box.hum + 5);
  // Warns a little before the harm: wet spots grow above 98.
  return box.hum > 97 ? 'Zroszone. Uwaga, robi się bardzo mokro.' : 'Zroszone ścianki pojemnika.';
}

/**
 * Fresh air costs 4 points of humidity, so frequent airing calls for spraying.
 */
export function airBox(box: MushBox, day = 0): string | null {
  if (isDead(box)) return null;
  box.air = Math.min(100, box.air + 45);
  box.hum = Math.max(0, box.hum - 4);
  box.lastAir = day;
  return 'Wywietrzone: pokrywa uchylona na chwilę.';
}

/**
 * Works on a spent block too, and leaves green mould as it is.
 */
export function cleanBox(box: MushBox): string | null {
  if (box.ruined) return null;
  box.clean = Math.min(100, box.clean + 18);
  if (!(box.web > 0)) return 'Ręce i pojemnik odkażone.';
  box.web = Math.max(0, box.web - 0.55);
  if (box.web >= 0.05) return 'Odkażone. Pajęczyna słabnie, powtórz jeszcze raz.';
  // A remnant must go to exactly 0, because any cobweb above that grows again by 0.3 a day.
  box.web = 0;
  return 'Pajęczyna usunięta, pojemnik odkażony.';
}

export function canHarvest(box: MushBox): boolean {
  if (isDead(box)) return false;
  const { ph, t, win } = boxStage(box);
  // Stages 4 and 8 are the growth before the window in a first and a later flush; their last 0.8
  // days count as ripe.
  return ph === 5 || ph === 6 || ((ph === 4 || ph === 8) && t > win - 0.8);
}

/** What a mushroom of size 1 weighs, grams. */
const WEIGHT = 9;
const FLUSHES = 4;

/** Picks the flush; only when `canHarvest` says so. */
export function harvestBox(box: MushBox): FlushHarvest {
  const species = speciesOf(box.s);
  const blob = isBlob(species);
  // Has to be read before the age is reset below, or the flush would weigh as if it had just
  // begun.
  const { t, pinAt, win, over } = boxStage(box);
  const span = Math.max(1, win - pinAt);
  let sum = 0;
  for (const m of flushSet(box)) {
    const gr = clamp(growthOf(m, t, pinAt, span), 0, 1);
    // Aborted mushrooms and those at most half grown weigh nothing. Weight rises faster than size:
    // at size 1.2 a full-grown one has about 13.4 g before the species' yield.
    if (!m.abort && gr > 0.5) sum += WEIGHT * m.size ** 2.2 * gr * species.yld * (blob ? 1.6 : 1);
  }
  const q = clamp(box.q * (1 - 0.25 * over) * (1 - 0.3 * box.wet) * (1 - 0.15 * box.leggy), 0, 1);
  // Uses `box.q` and not the reduced `q`, or overripeness would count twice. Quality 0 still gives
  // 0.55 of the sum, quality 1 gives 1.1.
  const fresh = Math.round(sum * (0.55 + 0.55 * box.q) * (1 - 0.35 * box.dryPins) * (1 - 0.15 * over));

  const last = blob || box.flush >= FLUSHES;
  if (last) box.done = true;
  else {
    box.flush++;
    box.age = 0;
  }
  box.clean = Math.max(0, box.clean - 4);
  // Damage belongs to the flush and leaves with it; mould and cobweb stay with the block.
  box.leggy = box.wet = box.dryPins = 0;
  box.q = 0.8;
  box.qN = 0;
  box.hum = Math.max(60, box.hum - 15);
  return { fresh, dry: fresh / 10, q, stars: starsOf(q), last, over };
}

/** Of a quality from 0 to 1: 1 to 5. */
export const starsOf = (q: number) => Math.round(1 + clamp(q, 0, 1) * 4);

export function boxInfo(box: MushBox, { temp = ROOM_TEMP }: BoxEnv = {}): BoxReport {
  const band = bands(speciesOf(box.s));
  const st = boxStage(box);
  // The limits are the marks at which `stepBox` reports the same damage, so news and report agree.
  const problems: [boolean, string][] = [
    [box.mold > 0, 'zielona zaraza'],
    [box.web > 0, 'pajęczyna'],
    [box.wet > 0.3, 'mokre plamy'],
    [box.dryPins > 0.25, 'zaschnięte zawiązki'],
    [box.leggy > 0.3, 'długie nogi'],
  ];
  return {
    st,
    stage: box.ruined ? 'Zniszczony' : STAGES[st.ph],
    hum: place(box.hum, band.hum, 'sucho', 'mokro'),
    air: box.air < band.air ? 'duszno' : 'świeże',
    temp: place(temp, band.temp, 'za zimno', 'za ciepło'),
    clean: box.clean > 80 ? 'czysto' : box.clean > 55 ? 'średnio' : 'brudno',
    stars: starsOf(box.q),
    problems: problems.filter(([on]) => on).map(([, word]) => word),
  };
}

/**
 * Both ends of the band still count as good.
 */
function place<A, B>(x: number, [low, high]: readonly [number, number], below: A, above: B) {
  if (x < low) return below;
  return x > high ? above : 'dobrze';
}
