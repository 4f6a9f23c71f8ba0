// What children fall on: rubber granulate, and sand.
import { once } from '../../room/lazy';
import { tex } from '../surfaces';

/**
 * Grains by chance: below the first number they have the first colour, and so on. Thousands of rectangles would take a
 * while, so the picture is put together here.
 */
function strewn(size: number, ground: number, count: number, grain: number, colors: [number, number][]) {
  return tex(
    size,
    size,
    (g, w, h) => {
      const picture = new ImageData(w, h);
      const pixels = new Uint32Array(picture.data.buffer).fill(opaque(ground));
      const grains = colors.map(([upTo, color]) => [upTo, opaque(color)]);
      for (let i = 0; i < count; i++) {
        const chance = Math.random();
        let k = 0;
        while (chance >= grains[k][0]) k++;
        const x = Math.floor(Math.random() * w);
        const y = Math.floor(Math.random() * h);
        for (let py = y; py < Math.min(h, y + grain); py++)
          for (let px = x; px < Math.min(w, x + grain); px++) pixels[py * w + px] = grains[k][1];
      }
      g.putImageData(picture, 0, 0);
    },
    [1, 1],
  );
}

/** As it lies in the memory of a picture. */
const opaque = (rgb: number) => ((255 << 24) | ((rgb & 255) << 16) | (rgb & 0xff00) | (rgb >> 16)) >>> 0;

/** Covers 1.2 m. */
export const epdm = once(() =>
  strewn(256, 0x6a3b33, 9000, 2, [
    [0.45, 0x5a2f29],
    [0.85, 0x7a4a3f],
    [0.97, 0x4a2723],
    [1, 0x8d5e4f],
  ]),
);

/** Covers half a sandpit each way. */
export const sandT = once(() =>
  strewn(128, 0xc9b28a, 3000, 1, [
    [0.5, 0xb89f76],
    [1, 0xd8c39c],
  ]),
);
