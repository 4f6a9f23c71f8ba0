// "KORZEŃ", the cabinet's own game: the tip of a root grows down through the soil, and the player steers it. Lengths
// are pixels of the screen; the depth grows downwards, the tip stays in one row and the soil scrolls past it.
import { clamp, parkMiller, type Random } from '../../core/rng';

export const GW = 192;
export const GH = 256;
/** Row of the tip. */
export const TIPY = 74;
/** Reach of the root hairs. */
export const PULSE_R = 52;
/** Seconds. */
export const PULSE = 0.45;
export const RING = 0.6;

const TRAIL = 140;

export interface RootItem {
  /** Stone, mole, water drop, gem (NPK). */
  k: 's' | 'm' | 'w' | 'n';
  x: number;
  y: number;
  r: number;
  /** The shape of a stone. */
  seed?: number;
  vx?: number;
  /** On its way to the tip. */
  suck?: boolean;
  dead?: boolean;
}

export interface RootInput {
  l: boolean;
  r: boolean;
  /** One press for the player, a level for the autopilot. */
  fire: boolean;
}

export interface RootGame {
  mode: 'attract' | 'play' | 'over';
  /** Seconds in the current attract or over mode. */
  at: number;
  seed: number;
  r: Random;
  /** Seconds in play. */
  t: number;
  depth: number;
  x: number;
  /** Pixels per second. */
  vx: number;
  /** Water, 0 to 100. */
  en: number;
  lives: number;
  /** Seconds for which nothing can hit. */
  inv: number;
  /** Whole only when the game is over. */
  score: number;
  items: RootItem[];
  /** Depth of the next thing to appear. */
  spawnY: number;
  trail: { x: number; y: number }[];
  fx: { x: number; y: number; t: number; c: string }[];
  pulse: number;
  /** The idle cabinet plays by itself. */
  demo: boolean;
  /** It has done so in this round of its screens. */
  dem: boolean;
}

export type RootSound = 'pulse' | 'drop' | 'gem' | 'hit' | 'over';

export const newRoot = (seed = Date.now() % 100_000): RootGame => ({
  mode: 'attract',
  at: 0,
  seed,
  r: parkMiller(seed + 1),
  dem: false,
  ...start(),
});

const start = () => ({
  t: 0,
  depth: 0,
  x: GW / 2,
  vx: 0,
  en: 100,
  lives: 3,
  inv: 0,
  score: 0,
  items: [],
  spawnY: 120,
  trail: [{ x: GW / 2, y: 0 }],
  fx: [],
  pulse: 0,
  demo: false,
});

export function rootStart(S: RootGame) {
  Object.assign(S, start());
  S.mode = 'play';
}

export function rootEnd(S: RootGame) {
  S.mode = 'over';
  S.at = 0;
  S.score = Math.round(S.score);
}

export function rootStep(S: RootGame, dt: number, inp: RootInput, sfx?: (name: RootSound) => void) {
  if (S.mode !== 'play') {
    S.at += dt;
    return;
  }
  S.t += dt;
  steer(S, dt, inp);
  while (S.spawnY < S.depth + GH) rootSpawn(S);
  S.en -= dt * (3.2 + S.depth / 2500);
  if (S.inv > 0) S.inv -= dt;
  if (S.pulse > 0) S.pulse -= dt;
  if (inp.fire && S.en > 14 && S.pulse <= 0) {
    S.en -= 12;
    S.pulse = PULSE;
    sfx?.('pulse');
    for (const it of S.items)
      if (it.k === 'w' && Math.hypot(it.x - S.x, it.y - S.depth) < PULSE_R) it.suck = true;
  }
  for (const it of S.items) meet(S, it, dt, sfx);
  sweep(S.items, gone);
  for (const ring of S.fx) ring.t += dt;
  sweep(S.fx, faded);
  if (S.en <= 0) {
    S.lives--;
    S.en = 60;
    S.inv = 1.2;
    sfx?.('hit');
  }
  if (S.lives <= 0) {
    rootEnd(S);
    sfx?.('over');
  }
}

function steer(S: RootGame, dt: number, { l, r }: RootInput) {
  const v = Math.min(78, 28 + 0.011 * S.depth);
  const dir = Number(r) - Number(l);
  S.vx = clamp((S.vx + dir * 260 * dt) * (dir ? 0.2 : 0.02) ** dt, -1.4 * v, 1.4 * v);
  S.x = clamp(S.x + S.vx * dt, 4, GW - 4);
  S.depth += v * dt;
  S.score += 0.1 * v * dt;
  if (S.depth <= (S.trail.at(-1)?.y ?? 0) + 3) return;
  // The oldest point is used again once the trail has its full length.
  const point = S.trail.length < TRAIL ? { x: 0, y: 0 } : S.trail.shift();
  if (!point) return;
  point.x = S.x;
  point.y = S.depth;
  S.trail.push(point);
}

/** What one thing in the soil does in this step, and what the tip does to it. */
function meet(S: RootGame, it: RootItem, dt: number, sfx?: (name: RootSound) => void) {
  if (it.vx) it.x += it.vx * dt;
  if (it.suck) {
    const k = Math.min(1, 9 * dt);
    it.x += (S.x - it.x) * k;
    it.y += (S.depth - it.y) * k;
  }
  const d = Math.hypot(it.x - S.x, it.y - S.depth);
  if (it.k === 'w' || it.k === 'n') {
    if (d < it.r + 4) {
      const gem = it.k === 'n';
      S.en = Math.min(100, S.en + (gem ? 8 : 18));
      S.score += gem ? 150 : 25;
      S.fx.push({ x: it.x, y: it.y, t: 0, c: gem ? '#b8ff7a' : '#7fd0ff' });
      it.dead = true;
      sfx?.(gem ? 'gem' : 'drop');
    }
  } else if (S.inv <= 0 && d < (it.k === 's' ? 0.85 * it.r + 2 : it.r + 3)) {
    S.lives--;
    S.inv = 1.6;
    S.vx *= -0.6;
    S.fx.push({ x: S.x, y: S.depth, t: 0, c: '#ff6a4a' });
    it.dead = it.k === 'm';
    sfx?.('hit');
  }
  if (it.y < S.depth - TIPY - 20 || it.x < -30 || it.x > GW + 30) it.dead = true;
}

const gone = ({ dead }: RootItem) => Boolean(dead);
const faded = ({ t }: { t: number }) => t >= RING;

/** Takes things out of a list without making a new one. */
function sweep<T>(list: T[], out: (one: T) => boolean) {
  let kept = 0;
  for (const one of list) if (!out(one)) list[kept++] = one;
  list.length = kept;
}

/** The next thing in the soil. The order of the draws decides what a seed grows. */
function rootSpawn(S: RootGame) {
  const { r, spawnY: y } = S;
  const stone = Math.min(0.55, 0.22 + y / 6000);
  const mole = y > 500 ? Math.min(0.18, 0.05 + y / 15_000) : 0;
  const v = r();
  if (v < stone) {
    const x = 12 + r() * 168;
    const radius = 8 + r() * (8 + Math.min(10, y / 400));
    S.items.push({ k: 's', x, y, r: radius, seed: Math.floor(r() * 1000) });
  } else if (v < stone + mole) {
    const left = r() < 0.5;
    // Once its direction; a mole always walks into the picture.
    r();
    const speed = 18 + r() * 22;
    S.items.push({ k: 'm', x: left ? -10 : GW + 10, y, r: 7, vx: left ? speed : -speed });
  } else if (v < 0.92) S.items.push({ k: 'w', x: 10 + r() * 172, y, r: 5 });
  else S.items.push({ k: 'n', x: 14 + r() * 164, y, r: 6 });
  S.spawnY += 16 + r() * 22 - Math.min(8, y / 1500);
}

/** Plays by itself; skill 0 to 1. Writes into `inp`. */
export function rootAI(S: RootGame, skill: number, inp: RootInput = { l: false, r: false, fire: false }) {
  let wanted = S.x;
  let nearest = Number.POSITIVE_INFINITY;
  let push = 0;
  let around = 0;
  for (const it of S.items) {
    const dy = it.y - S.depth;
    const dx = S.x - it.x;
    if (it.k === 'w' || it.k === 'n') {
      const far = dy + 1.3 * Math.abs(dx);
      if (dy >= 4 && dy <= 120 && far < nearest) {
        nearest = far;
        wanted = it.x;
      }
      if (it.k === 'w' && Math.abs(dy) < 40 && Math.abs(dx) < 46) around++;
    } else {
      const R = it.r + 10;
      if (dy > -2 && dy < 26 + 30 * skill && Math.abs(dx) < R)
        push += (dx >= 0 ? 1 : -1) * (R - Math.abs(dx)) * (1.4 + skill);
    }
  }
  if (S.x < 14) push += 8;
  if (S.x > GW - 14) push -= 8;
  const slip = (1 - skill) * 22 * Math.sin(1.3 * S.t + S.seed);
  const off = wanted + 2 * push + slip - S.x;
  inp.l = off < -3;
  inp.r = off > 3;
  inp.fire = around >= 2 && S.en > 30 && S.r() < 0.05 + 0.1 * skill;
  return inp;
}

/** Seconds of one round of the idle cabinet's screens, and where in it the demo starts and ends. */
export const ROUND = 18;
const DEMO_AT = 6;
const DEMO_END = 7;
const DEMO = 28;

/** A cabinet that nobody plays: title, demo, best players, how to play. */
export function rootIdle(S: RootGame, dt: number, inp: RootInput, random: Random) {
  if (S.mode === 'play') {
    rootStep(S, dt, rootAI(S, 0.7, inp));
    // Typed anew: the step may have ended the game.
    const { mode } = S as RootGame;
    if (mode === 'over' || (S.demo && S.t > DEMO)) toAttract(S, DEMO_END);
    return;
  }
  inp.l = inp.r = inp.fire = false;
  rootStep(S, dt, inp);
  if (S.mode === 'over') {
    if (S.at > 3) toAttract(S, DEMO_END);
    return;
  }
  const phase = S.at % ROUND;
  if (phase < 1) S.dem = false;
  if (phase < DEMO_AT || phase >= DEMO_END || S.dem) return;
  S.dem = true;
  rootStart(S);
  S.demo = true;
  S.r = freshRandom(random);
}

export function toAttract(S: RootGame, at = 0) {
  S.mode = 'attract';
  S.at = at;
}

/** Every game that somebody starts has soil of its own. */
export const freshRandom = (random: Random) => parkMiller(Math.floor(random() * 1e6));
