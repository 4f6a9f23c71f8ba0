// Rolling by hand, as a game of skill: what the pointer does in each phase, and what the result is worth. Positions are
// in the units of a table of 1000 × 600 whose origin is its top left corner.
import { clamp, type Random, TAU } from '../../core/rng';
import type { JarRecord } from '../../core/types';
import { sfx } from '../../player/audio';
import { round3 } from './joint';

export type Phase = 'grind' | 'spread' | 'roll' | 'seal' | 'pack' | 'twist' | 'sealed' | 'done';
/** A phase in which there is something to do. */
export type Task = Exclude<Phase, 'sealed' | 'done'>;

/** x, y from 0 to 1, radius in table units, shade from 0 to 1. */
export type Dot = [x: number, y: number, r: number, shade: number];

export interface RollGame {
  ph: Phase;
  cone: boolean;
  j: JarRecord;
  /** Accessory ids. */
  sku: string;
  filt: string | null;
  /** Grams that go in. */
  g: number;
  /** Grams on each segment of the paper, and those still in the grinder. */
  fill: number[];
  herb: number;
  /** Scores of the presses while rolling, and of the layers packed into a cone. */
  tight: number[];
  layers: number[];
  /** The needle swings by the clock `t`; the green zone's centre is from 0 to 1. */
  zone: number;
  t: number;
  /** Glue cells that are wet, and the seconds that wetting them took. */
  seal: boolean[];
  sealT: number;
  /** Level of the layer being packed. */
  lv: number;
  hold: boolean;
  /** Angle circled in this phase; the same with its sign, since the game began. */
  acc: number;
  ang: number;
  /** Where the pointer was last: its angle about the circle's centre, and its x. */
  la: number | null;
  px: number;
  msg: string;
  msgT: number;
  /** Crumbs of each segment. */
  dots: Dot[][];
  /** Travelled since the last sound of grinding and of rustling; when licking was last heard, in ms. */
  snd: number;
  rT: number;
  lickT: number;
}

export interface HandContext {
  random: Random;
  /** Runs `then` after so many seconds if the game is still going on. */
  later: (seconds: number, then: () => void) => void;
  onTask: (task: Task) => void;
  /** Nothing is left to do. */
  onEnd: () => void;
}

export const SEGMENTS = 14;
const DOTS = 70;
export const CELLS = 12;
export const PAPER = { x: 150, y: 300, w: 700 };
export const GRINDER = { x: 500, y: 300, need: 4 * TAU };
export const CONE_END = { x: 820, y: 300, need: 1.5 * TAU };
/** The first segment lies under the filter. */
export const firstSegment = ({ filt }: RollGame) => (filt ? 1 : 0);
/** Presses while rolling, and layers in a cone. */
export const TRIES = 3;
/** Half the width of the green zone at each press. */
export const ZONES = [0.13, 0.1, 0.075];

/** Nearer to the centre than this, an angle says nothing. */
const DEAD = 30;
const CRUNCH = 0.35;
const RUSTLE = 90;
const LICK_MS = 380;
const FLASH = 1.3;
const LONGEST_STEP = 0.05;

export const needle = ({ t, tight }: RollGame) => 0.5 + 0.5 * Math.sin(t * (2.2 + 0.7 * tight.length));

type Start = Pick<RollGame, 'cone' | 'j' | 'sku' | 'filt' | 'g'>;

export function newRollGame(start: Start, random: Random): RollGame {
  return {
    ...start,
    ph: 'grind',
    fill: Array(SEGMENTS).fill(0),
    herb: start.g,
    tight: [],
    layers: [],
    zone: 0.5 + (random() - 0.5) * 0.3,
    t: 0,
    seal: Array(CELLS).fill(false),
    sealT: 0,
    lv: 0,
    hold: false,
    acc: 0,
    ang: 0,
    la: null,
    px: 0,
    msg: '',
    msgT: 0,
    dots: Array.from({ length: SEGMENTS }, () =>
      Array.from({ length: DOTS }, (): Dot => [random(), random(), 1.5 + 3.2 * random(), random()]),
    ),
    snd: 0,
    rT: 0,
    lickT: Number.NEGATIVE_INFINITY,
  };
}

export function createHand(game: RollGame, ctx: HandContext) {
  const { random, later } = ctx;
  /** The pointer that is down went down at the grinder. It may still circle when the herb is ground. */
  let grinding = false;

  function flash(text: string) {
    game.msg = text;
    game.msgT = FLASH;
  }

  function next(task: Task) {
    game.ph = task;
    game.la = null;
    game.acc = 0;
    ctx.onTask(task);
  }

  function end(text: string) {
    flash(text);
    game.ph = 'sealed';
    later(0.6, ctx.onEnd);
  }

  // Grinding, and twisting a cone's end

  /** Back and forth counts as well. True when the need is met. */
  function circle(x: number, y: number, centre: typeof GRINDER): boolean {
    const dx = x - centre.x;
    const dy = y - centre.y;
    if (Math.hypot(dx, dy) < DEAD) {
      game.la = null;
      return false;
    }
    const angle = Math.atan2(dy, dx);
    if (game.la !== null) {
      const way = angle - game.la;
      const turn = way - TAU * Math.round(way / TAU);
      game.acc += Math.abs(turn);
      game.ang += turn;
      game.snd += Math.abs(turn);
    }
    game.la = angle;
    return game.acc >= centre.need;
  }

  function grind(x: number, y: number) {
    const done = circle(x, y, GRINDER);
    if (game.snd >= CRUNCH) {
      game.snd = 0;
      sfx.grind(1 - (0.6 * game.acc) / GRINDER.need);
    }
    if (!done) return;
    flash('Zmielone!');
    next(game.cone ? 'pack' : 'spread');
  }

  // Spreading the herb

  function spread(x: number, y: number, way: number) {
    const first = firstSegment(game);
    const x0 = PAPER.x + (first * PAPER.w) / SEGMENTS;
    if (!game.herb || y <= 220 || y >= 380 || x <= x0 || x >= PAPER.x + PAPER.w) return;
    const grams = Math.min(game.herb, (way * game.g) / 1500);
    if (!grams) return;
    game.fill[clamp(part(x, SEGMENTS), first, SEGMENTS - 1)] += grams;
    game.herb -= grams;
    game.rT += way;
    if (game.rT >= RUSTLE) {
      game.rT = 0;
      sfx.rustle();
    }
    if (game.herb > 0.0005) return;
    game.herb = 0;
    flash('Rozsypane');
    later(0.4, () => next('roll'));
  }

  // Rolling

  function roll() {
    const n = game.tight.length;
    if (n >= TRIES) return;
    const half = ZONES[n];
    const at = needle(game);
    const off = Math.abs(at - game.zone);
    const hit = off <= half;
    game.tight.push(hit ? 1 - (0.3 * off) / half : Math.max(0, 0.7 - 3 * (off - half)));
    if (hit) flash(off <= 0.4 * half ? 'Idealnie!' : 'Dobrze');
    else flash(at < game.zone ? 'Za luźno' : 'Za ciasno');
    game.zone = 0.5 + (random() - 0.5) * 0.4;
    game.t = 6 * random();
    if (n + 1 === TRIES) later(0.5, () => next('seal'));
  }

  // Licking the glue

  function lick(x: number, y: number) {
    const cell = part(x, CELLS);
    if (y <= 255 || y >= 345 || cell < 0 || cell >= CELLS || game.seal[cell]) return;
    game.seal[cell] = true;
    const now = performance.now();
    if (now - game.lickT >= LICK_MS) {
      game.lickT = now;
      sfx.lick();
    }
    if (game.seal.every(Boolean)) end('Sklejone!');
  }

  // Packing a cone

  function pack() {
    const [score, text] = layerScore(game.lv);
    game.layers.push(score);
    flash(text);
    game.lv = 0;
    if (game.layers.length === TRIES) later(0.5, () => next('twist'));
  }

  return {
    next,

    press() {
      if (game.ph === 'roll') roll();
      if (game.ph === 'pack' && game.layers.length < TRIES) game.hold = true;
    },

    release() {
      if (!game.hold) return;
      game.hold = false;
      pack();
    },

    /** Forgets where the pointer was: the next drag begins here. */
    lift(x: number) {
      grinding = game.ph === 'grind';
      game.la = null;
      game.px = x;
    },

    drag(x: number, y: number) {
      const way = Math.abs(x - game.px);
      game.px = x;
      if (game.ph === 'grind') grind(x, y);
      else if (game.ph === 'spread' && !grinding) spread(x, y, way);
      else if (game.ph === 'seal') lick(x, y);
      else if (game.ph === 'twist' && circle(x, y, CONE_END)) end('Skręcone!');
    },

    /** Every frame. */
    step(seconds: number) {
      const dt = Math.min(LONGEST_STEP, seconds);
      game.t += dt;
      game.msgT = Math.max(0, game.msgT - dt);
      if (game.ph === 'seal') game.sealT += dt;
      if (game.ph === 'pack' && game.hold) game.lv = Math.min(1.05, game.lv + 0.55 * dt);
    },
  };
}
export type Hand = ReturnType<typeof createHand>;

/** Which of so many equal parts of the paper an x lies in. */
const part = (x: number, parts: number) => Math.floor(((x - PAPER.x) / PAPER.w) * parts);

function layerScore(level: number): [score: number, text: string] {
  if (level > 0.95) return [0.2, 'Wysypało się!'];
  if (level > 0.86) return [0.6, 'Trochę za dużo'];
  if (level >= 0.68) return [1 - 1.5 * Math.abs(level - 0.77), 'Idealnie ubite'];
  return [Math.max(0.1, (0.7 * level) / 0.68), 'Za luźno'];
}

export interface RollScore {
  /** All from 0 to 1. */
  even: number;
  tight: number;
  seal: number;
  roll: number;
}

export function scoreOf(game: RollGame): RollScore {
  if (game.cone) {
    const tight = mean(game.layers);
    return { even: 1, tight, seal: 1, roll: round3(clamp(0.35 + 0.5 * tight + 0.15, 0, 1)) };
  }
  const fill = game.fill.slice(firstSegment(game));
  const m = mean(fill);
  const sd = Math.sqrt(mean(fill.map((v) => (v - m) ** 2)));
  const even = clamp(1 - (1.1 * sd) / (m || 1), 0, 1);
  const tight = mean(game.tight);
  const seal = clamp(1.15 - game.sealT / 8, 0.6, 1);
  return { even, tight, seal, roll: round3(clamp(0.4 * even + 0.45 * tight + 0.15 * seal, 0, 1)) };
}

const mean = (list: number[]) => list.reduce((sum, v) => sum + v, 0) / list.length;
