// The picture of all wood: barks side by side, each of which repeats upwards, and beside them bare twigs, near and far.
import type { Bark } from './bark';
import { type Cell, placeOf, saved, sheet } from './sheet';
import { twig } from './twig';

const COLUMN = 256;
const HEIGHT = 1024;
/** Pixels beyond each side of a bark where it goes on, so that no neighbour shows at its edge from far away. */
const MARGIN = 8;
const QUALITY = 74;

const widthFor = (count: number) => count * COLUMN + 512;

/** The part of the sheet's width that a bark covers, of so many side by side. */
export const barkPlace = (i: number, count: number) => ({
  left: (i * COLUMN + MARGIN) / widthFor(count),
  right: ((i + 1) * COLUMN - MARGIN) / widthFor(count),
  height: HEIGHT / (COLUMN - 2 * MARGIN),
});

const twigs = (count: number, far: boolean): Cell =>
  far ? { x: count * COLUMN, y: 512, side: 256 } : { x: count * COLUMN, y: 0, side: 512 };

export const twigPlace = (count: number, far: boolean) => placeOf(twigs(count, far), widthFor(count), HEIGHT);

export async function wood(barks: readonly Bark[]): Promise<Uint8Array> {
  const width = widthFor(barks.length);
  const cells = [false, true].map((far) => ({ ...twigs(barks.length, far), far, picture: twig }));
  const pixels = await sheet(cells, width, HEIGHT);
  for (let y = 0; y < HEIGHT; y++) {
    for (let x = 0; x < barks.length * COLUMN; x++) {
      const around = ((x % COLUMN) - MARGIN + 0.5) / (COLUMN - 2 * MARGIN);
      const colour = barks[Math.floor(x / COLUMN)]((around + 1) % 1, 1 - (y + 0.5) / HEIGHT);
      pixels.set([...colour.map((value) => Math.min(255, value)), 255], (y * width + x) * 4);
    }
  }
  return saved(pixels, width, HEIGHT, QUALITY);
}
