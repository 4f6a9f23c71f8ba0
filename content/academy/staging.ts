// How plants stand on a plate: in their pots, under their lamps, as large as the sheet allows.
import type { Plant } from '../../src/core/plant';
import { topping } from '../../src/core/plant/training';
import { grow } from '../../src/core/plant.fixture';
import { type Vec3, vec } from '../../src/core/rng';
import { ellipse, type Point } from '../pictures/kit/curve';
import { drawPlant, eye, type Spot, sow, type View } from './plant';
import { INK, PATCH, type Pen } from './plate';
import { lamp, line, pot } from './things';

export interface Stand extends Partial<View> {
  /** Its lamp hangs above it. */
  lit?: boolean;
  /** Soil and pot; left out where only the plant matters. */
  bare?: boolean;
  /** A plant drawn pale behind it: the same one as it was. */
  was?: Plant;
}

/** Draws a potted plant and says where each of its points lies on the sheet. */
export function stand(pen: Pen, plant: Plant, { lit, bare, was, ...more }: Stand = {}): (p: Vec3) => Spot {
  const height = Math.max(plant.top, was?.top ?? 0) + 0.06;
  const scale = more.scale ?? Math.min(2300, (lit ? 205 : 250) / height);
  const view: View = { x: 320, y: 306, scale, ...more };
  if (lit) lamp(pen, view.x, 62, Math.min(230, 150 + scale * 0.1), view.y);
  if (!bare) pot(pen, view.x, view.y, Math.min(330, Math.max(100, 0.27 * scale)));
  if (was) drawPlant(pen, was, { ...view, ghost: 0.28 });
  drawPlant(pen, plant, view);
  const see = eye(view);
  return (p) => {
    const [x, y] = see(p);
    return [x, y];
  };
}

/** The top of a plant, cut off by the frame. */
export function closeUp(pen: Pen, plant: Plant, scale: number, x = 320) {
  pen.save();
  pen.clip(PATCH);
  const see = stand(pen, plant, { x, y: 105 + plant.top * scale * 0.9, scale });
  pen.restore();
  return see;
}

/** The highest point of a shoot that still grows; the main stem's when nothing else is said. */
export const tipOf = (plant: Plant, shoot = 0): Vec3 => plant.branches[shoot].nodes.at(-1)?.pos ?? vec();

/** A ring about something worth looking at. */
export function ring(pen: Pen, [x, y]: Point, r: number) {
  for (const [ink, width] of [
    [INK.white, 7],
    [INK.rust, 3.5],
  ] as const) {
    pen.strokeStyle = ink;
    pen.lineWidth = width;
    pen.stroke(ellipse(x, y, r, r));
  }
}

/** The net of a screen of green, `half` metres to each side, at a height above the soil. */
export function net(pen: Pen, see: (p: Vec3) => Spot, height: number, half: number) {
  const steps = 8;
  for (let i = 0; i <= steps; i++) {
    const at = -half + (2 * half * i) / steps;
    for (const ends of [
      [vec(at, height, -half), vec(at, height, half)],
      [vec(-half, height, at), vec(half, height, at)],
    ]) {
      const edge = i % steps === 0;
      line(pen, ends.map(see), INK.line, edge ? 6 : 3);
      line(pen, ends.map(see), edge ? INK.ochre : INK.white, edge ? 3.4 : 1.5);
    }
  }
}

/** Plants that several plates show. */
export const young = (days: number) => grow(sow(1), days);

export function blooming(days: number, before = 40, strain = 1): Plant {
  const plant = grow(sow(strain), before);
  plant.startFlower();
  return grow(plant, days, { photo: 12 });
}

export function topped(after: number, at = 32): Plant {
  const plant = young(at);
  topping(plant);
  return grow(plant, after);
}
