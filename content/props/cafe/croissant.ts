import { blend, clamp, key, lerp, radians, type Vec3 } from '../../kit/vector';
import type { Model } from '../model';
import { grid, mirrored, tinted } from '../shape/mesh';
import { smooth } from '../shape/smooth';
import { cafePalette } from './palette';

/** Where the folds of dough end, from the middle to the tip, and how thick the roll is there. */
const FOLDS = [
  { end: 0.17, radius: 0.0305 },
  { end: 0.39, radius: 0.0275 },
  { end: 0.6, radius: 0.0225 },
  { end: 0.8, radius: 0.0162 },
  { end: 1, radius: 0.008 },
];
const SIDES = 14;
/** Degrees from the middle to each tip, and the radius of the bend. */
const SWEEP = 100;
const BEND = 0.051;
/** How thick the next fold begins, as a part of the one that lies on it. */
const STEP = 0.88;

const PALE: Vec3 = [1, 1, 1];
const BROWN: Vec3 = [0.3, 0.17, 0.1];

interface Row {
  points: Vec3[];
  baked: number;
}

/** A crescent of rolled dough. Every fold lies on the next one with a browned edge. */
export function croissant(): Model {
  const half = [...rows(), tip()].reverse();
  const crust = new Map(half.flatMap(({ points, baked }) => points.map((p) => [key(p), baked] as const)));
  const skin = tinted(
    grid(
      'Pastry',
      half.map((row) => row.points),
      true,
    ),
    ({ at }) => colour(at, crust.get(key(at)) ?? 0),
  );
  const mesh = smooth([...skin, ...mirrored(skin)], 45);
  return { palette: cafePalette, mesh };
}

const rows = (): Row[] =>
  FOLDS.flatMap(({ end, radius }, i) => {
    const start = FOLDS[i - 1]?.end ?? 0;
    const before = FOLDS[i - 1]?.radius ?? radius * 1.04;
    return [
      { points: ring(start, i ? before * STEP : before), baked: i ? 0.05 : 0.45 },
      { points: ring(lerp(start, end, 0.55), lerp(before, radius, 0.45)), baked: 0.4 },
      { points: ring(end, radius), baked: 1 },
    ];
  });

const tip = (): Row => ({ points: ring(1.03, 0.0005), baked: 0.9 });

function ring(along: number, radius: number): Vec3[] {
  return Array.from({ length: SIDES }, (_, k) => {
    const turn = radians((360 / SIDES) * k);
    const slant = along > 0 && along < 1 ? 0.07 * Math.cos(turn) : 0;
    const angle = radians((along + slant) * SWEEP);
    const out = BEND + Math.cos(turn) * radius * 0.95;
    return [
      Math.sin(angle) * out * 1.17,
      (Math.max(-0.7, Math.sin(turn)) + 0.7) * radius,
      Math.cos(angle) * out - BEND * 0.5,
    ];
  });
}

const colour = (at: Vec3, baked: number) => blend(PALE, BROWN, clamp(baked * (0.35 + at[1] * 14), 0, 1));
