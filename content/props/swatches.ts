// A small picture with all colours of a palette side by side, each from black at the top to its full light at the foot.
import sharp from 'sharp';
import { linear } from '../kit/colour';
import type { Vec2 } from '../kit/vector';
import type { Palette } from './model';

const HEIGHT = 64;

const display = (light: number) =>
  Math.round(255 * (light <= 0.0031308 ? light * 12.92 : 1.055 * light ** (1 / 2.4) - 0.055));

/** Where the picture has a colour in so much light. */
export function swatchAt(palette: Palette, name: string, light: number): Vec2 {
  const names = Object.keys(palette);
  return [(names.indexOf(name) + 0.5) / names.length, (0.5 + light * (HEIGHT - 1)) / HEIGHT];
}

export function swatches(palette: Palette): Promise<Uint8Array> {
  const colours = Object.values(palette).map(({ colour }) => linear(colour));
  const pixels = Array.from({ length: HEIGHT }, (_, row) =>
    colours.map((colour) => colour.map((value) => display((value * row) / (HEIGHT - 1)))),
  );
  return sharp(Uint8Array.from(pixels.flat(2)), {
    raw: { width: colours.length, height: HEIGHT, channels: 3 },
  })
    .webp({ lossless: true })
    .toBuffer();
}
