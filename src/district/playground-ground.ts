// What children fall on: rubber granulate, and sand.
import { once } from '../room/lazy';
import { tex } from './surfaces';

/** Grains by chance: below the first number they have the first colour, and so on. */
function strewn(size: number, ground: string, count: number, grain: number, colors: [number, string][]) {
  const last = colors[colors.length - 1][1];
  return tex(
    size,
    size,
    (g, w, h) => {
      g.fillStyle = ground;
      g.fillRect(0, 0, w, h);
      for (let i = 0; i < count; i++) {
        const chance = Math.random();
        g.fillStyle = colors.find(([upTo]) => chance < upTo)?.[1] ?? last;
        g.fillRect(Math.random() * w, Math.random() * h, grain, grain);
      }
    },
    [1, 1],
  );
}

/** Covers 1.2 m. */
export const epdm = once(() =>
  strewn(256, '#6a3b33', 9000, 1.6, [
    [0.45, '#5a2f29'],
    [0.85, '#7a4a3f'],
    [0.97, '#4a2723'],
    [1, '#8d5e4f'],
  ]),
);

/** Covers half a sandpit each way. */
export const sandT = once(() =>
  strewn(128, '#c9b28a', 3000, 1, [
    [0.5, '#b89f76'],
    [1, '#d8c39c'],
  ]),
);
