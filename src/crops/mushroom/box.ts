// One grow box, a tub with a colonised block: how it ages through its flushes, and what neglect does to it. Time is in
// days of the plant clock.
import { clamp, type Random, sstep } from '../../core/rng';
import { fill } from '../../core/state';
import { byId, isBlob, MUSH, type MushSpecies, speciesOf } from './species';

/** Saved with the game. */
export interface MushBox {
  /** Species. */
  s: string;
  /** 1 to 4. */
  flush: number;
  /** Days of growth in this flush: plant days at the species' pace, slower when too cold or too hot. */
  age: number;
  /** The block is spent. */
  done: boolean;
  /** Green mould has eaten it. */
  ruined: boolean;
  seed: number;
  /** Humidity in %, fresh air and cleanliness: 0 to 100. */
  hum: number;
  air: number;
  clean: number;
  /** Quality of this flush so far, and the days that count in it. */
  q: number;
  qN: number;
  /** Long stems, wet spots, dried pins, green mould, cobweb: 0 to 1. */
  leggy: number;
  wet: number;
  dryPins: number;
  mold: number;
  web: number;
  /** Plant day of the last airing. */
  lastAir: number;
  /** Its place on the rack. */
  slot?: number;
  /** In place of `age` in older saves: the plant day on which the flush began. */
  fs?: number;
}

export interface StageMarks {
  /** Index of `STAGES`. */
  ph: number;
  t: number;
  /** Ages at which pins appear, and at which the time to harvest begins and ends. */
  pinAt: number;
  win: number;
  winEnd: number;
  /** How white the block is. */
  col: number;
  /** How far past its harvest. */
  over: number;
}

export interface BoxEnv {
  /** °C. */
  temp?: number;
}

export type BoxEventKind = keyof typeof SAID;
export type BoxEvent = [kind: BoxEventKind, message: string];

export const ROOM_TEMP = 23;

export const STAGES = [
  'Zestaw w kartonie',
  'Aktywacja',
  'Oczekiwanie',
  'Zawiązki',
  'Wzrost',
  'Okno zbioru',
  'Przejrzałe',
  'Odpoczynek',
  'Kolejny rzut',
  'Wyczerpany',
];

const SAID = {
  leggy: 'Grzyby wyciągają się na długich nogach: za mało świeżego powietrza.',
  dry: 'Zawiązki zasychają: za sucho w pojemniku.',
  wet: 'Brązowe, śliskie plamy na kapeluszach: za mokro.',
  web: 'Szary puch na podłożu: pajęczyna. Odkaź (R) i wietrz częściej.',
  mold: 'Zielona plama na bloku: zielona zaraza! Wyrzuć pojemnik (X), zanim przejdzie na sąsiednie.',
  ruined: 'Zielona zaraza zjadła blok. Pojemnik do wyrzucenia.',
};

/** What green mould starts with. */
export const FIRST_MOLD = 0.05;

export function newBox(s: string, seed = 1 + Math.floor(Math.random() * 99990)): MushBox {
  return {
    s,
    flush: 1,
    age: 0,
    done: false,
    ruined: false,
    seed,
    hum: 88,
    air: 70,
    clean: 96,
    q: 0.8,
    qN: 0,
    leggy: 0,
    wet: 0,
    dryPins: 0,
    mold: 0,
    web: 0,
    lastAir: -9,
  };
}

/** Brings a box of an older save up to date, in place. */
export function fixBox(box: MushBox, day = 0): MushBox {
  const { speed } = byId(box.s) ?? MUSH[0];
  box.age ??= Math.max(0, (day - (box.fs ?? day)) * speed);
  fill(box, newBox(box.s, box.seed ?? undefined));
  return box;
}

/** What a species is content with; the easy ones forgive more. */
export function bands({ diff, temp }: MushSpecies) {
  const w = (5 - diff) * 1.5;
  return { hum: [85 - w, 95 + 0.4 * w] as const, air: 40 - 2 * diff, temp };
}

export const isDead = (box: MushBox) => box.done || box.ruined;

export function boxStage(box: MushBox): StageMarks {
  const blob = isBlob(speciesOf(box.s));
  const first = box.flush === 1;
  const dead = isDead(box);
  const t = dead ? 0 : box.age;
  const pinAt = first ? 7 : 2;
  const win = blob ? 26 : pinAt + 4;
  const winEnd = win + (blob ? 4 : 1.5);
  return {
    ph: dead ? 9 : phase(t, first, pinAt, win, winEnd),
    t,
    pinAt,
    win,
    winEnd,
    col: first ? 0.45 + 0.55 * sstep(0, pinAt, t) : 1,
    over: dead ? 0 : clamp((t - winEnd) / 2.5, 0, 1),
  };
}

function phase(t: number, first: boolean, pinAt: number, win: number, winEnd: number) {
  if (t >= winEnd) return 6;
  if (t >= win) return 5;
  if (!first) return t < pinAt ? 7 : 8;
  if (t < 2) return 1;
  if (t < pinAt) return 2;
  return t < pinAt + 2 ? 3 : 4;
}

const STEP = 0.25;
const MOST = 60;

/** Lets a box live through so many days; in the order of their coming, what the player has to hear of. */
export function stepBox(
  box: MushBox,
  dDays: number,
  { temp = ROOM_TEMP }: BoxEnv = {},
  random: Random = Math.random,
): BoxEvent[] {
  const events: BoxEvent[] = [];
  if (isDead(box) || !(dDays > 0)) return events;
  const tell = (kind: BoxEventKind) => events.push([kind, SAID[kind]]);
  for (let left = Math.min(dDays, MOST); left > 1e-9 && !box.ruined; left -= STEP)
    live(box, Math.min(left, STEP), temp, random, tell);
  return events;
}

function live(box: MushBox, d: number, temp: number, random: Random, tell: (kind: BoxEventKind) => void) {
  const species = speciesOf(box.s);
  const band = bands(species);
  const { ph, over } = boxStage(box);
  const hot = Math.max(0, temp - band.temp[1]);
  const cold = Math.max(0, band.temp[0] - temp);
  const fruiting = (ph >= 3 && ph <= 6) || ph === 8;

  box.hum = clamp(box.hum - d * (7 + 1.5 * hot) * (ph >= 3 ? 1.3 : 1), 40, 100);
  box.air = clamp(box.air - d * 22 * (fruiting ? 1.6 : 1), 0, 100);
  box.clean = clamp(box.clean - d * (0.6 + 5 * over + (box.wet > 0.3 ? 1.5 : 0)), 0, 100);
  box.age += d * species.speed * pace(hot, cold);
  if (ph === 1 || ph === 7) return;

  const score = 0.4 * humScore(box.hum, band.hum) + 0.3 * Math.min(1, box.air / band.air);
  const sc = score + 0.3 * Math.max(0, 1 - 0.2 * (hot + cold));
  box.q = (box.q * box.qN + sc * d) / (box.qN + d);
  box.qN += d;

  /** Damage grows; the player hears of it when it passes `mark`. */
  function harm(what: 'leggy' | 'dryPins' | 'wet', by: number, kind: BoxEventKind, mark: number) {
    const before = box[what];
    box[what] = Math.min(1, before + by);
    if (before < mark && box[what] >= mark) tell(kind);
  }
  if ([3, 4, 5, 8].includes(ph) && box.air < 0.7 * band.air) harm('leggy', 0.35 * d, 'leggy', 0.3);
  if (ph === 3 && box.hum < band.hum[0] - 6) harm('dryPins', 0.5 * d, 'dry', 0.25);
  if (box.hum > 98) harm('wet', 0.4 * d, 'wet', 0.3);
  else box.wet = Math.max(0, box.wet - 0.05 * d);

  if (!box.web && box.air < 25 && box.hum > 94 && random() < d * 0.25 * (1 + 0.2 * species.diff)) {
    box.web = 0.1;
    tell('web');
  }
  if (box.web > 0) box.web = Math.min(1, box.web + 0.3 * d);

  if (box.mold > 0) {
    box.mold = Math.min(1, box.mold + 0.22 * d);
    if (box.mold >= 1) {
      box.ruined = true;
      tell('ruined');
    }
    return;
  }
  const dirt = Math.max(0, 92 - box.clean) / 25;
  if (random() < d * 0.012 * dirt ** 2 * (1 + 0.5 * hot) * (0.6 + 0.2 * species.diff)) {
    box.mold = FIRST_MOLD;
    tell('mold');
  }
}

function pace(hot: number, cold: number) {
  if (cold > 0) return Math.max(0.35, 1 - 0.15 * cold);
  return hot > 0 ? Math.max(0.6, 1 - 0.06 * hot) : 1;
}

function humScore(hum: number, [low, high]: readonly [number, number]) {
  return Math.max(0, 1 - Math.max(0, low - hum, hum - high) / 15);
}
