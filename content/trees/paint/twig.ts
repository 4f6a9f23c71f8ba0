import { dice } from '../../kit/random';
import { radians, type Vec2 } from '../../kit/vector';
import type { Picture } from './sheet';
import { line, tag } from './svg';

const LIGHT = '#b9b2aa';
const STEP = 0.07;
const THINNEST = 0.004;

/** Bare twigs that fork and fork again. They are painted light, for each tree gives them its own colour. */
export const twig: Picture = {
  ground: LIGHT,
  paint(cover, far) {
    const chance = dice(5);
    const lines: string[] = [];
    const grow = (from: Vec2, turn: number, length: number, width: number) => {
      const steps = Math.max(2, Math.round(length / STEP));
      let at = from;
      for (let i = 1; i <= steps; i++) {
        const bend = radians(turn + (i % 2 ? 7 : -7));
        const next: Vec2 = [
          at[0] + (Math.sin(bend) * length) / steps,
          at[1] + (Math.cos(bend) * length) / steps,
        ];
        const thick = width * (1.1 - (0.8 * i) / steps) * (far ? 2.6 : 1);
        lines.push(tag('path', { d: line([at, next]), 'stroke-width': thick }));
        at = next;
        if (width < (far ? 2 * THINNEST : THINNEST) || i === steps) continue;
        const side = (i % 2 ? 1 : -1) * chance(28, 50);
        grow(at, turn * 0.8 + side, length * (1 - i / steps) * 0.55 + 0.09, width * 0.55);
      }
    };
    grow([0.5, 0], 0, 0.9, 0.018);
    return tag('g', { stroke: cover ? '#fff' : LIGHT, 'stroke-linecap': 'round' }, ...lines);
  },
};
