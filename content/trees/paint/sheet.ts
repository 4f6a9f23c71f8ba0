import sharp from 'sharp';
import { pixels, tag } from './svg';

/** Something to paint on a card, in a square from 0 to 1 with y up. */
export interface Picture {
  /** The colour around it, which is never seen but mixes into its edges. */
  ground: string;
  /** Gives SVG. The cover is white where there is something. What is far away may be painted coarser. */
  paint(cover: boolean, far: boolean): string;
}

/** A square place on a sheet, in pixels. */
export interface Cell {
  x: number;
  y: number;
  side: number;
}

/** Pixels between a picture and the edge of its cell. */
const MARGIN = 8;

/** What a picture covers of its sheet, in shares of it: left, top, width and height. */
export const placeOf = ({ x, y, side }: Cell, width: number, height: number) => [
  (x + MARGIN) / width,
  (y + MARGIN) / height,
  (side - 2 * MARGIN) / width,
  (side - 2 * MARGIN) / height,
];

/** Paints a sheet as rows of RGBA pixels. */
export async function sheet(
  pictures: readonly (Cell & { picture: Picture; far: boolean })[],
  width: number,
  height: number,
): Promise<Buffer> {
  const painted = (cover: boolean) => {
    const cells = pictures.map(({ picture, far, x, y, side }) => {
      const inner = side - 2 * MARGIN;
      const place = { transform: `translate(${MARGIN} ${side - MARGIN}) scale(${inner} ${-inner})` };
      const ground = tag('rect', { width: side, height: side, fill: cover ? '#000' : picture.ground });
      const content = tag('g', place, picture.paint(cover, far));
      return tag('svg', { x, y, width: side, height: side }, ground, content);
    });
    return pixels(cells.join(''), width, height);
  };
  const [colours, cover] = await Promise.all([painted(false), painted(true)]);
  const result = Buffer.alloc(width * height * 4);
  for (let i = 0; i < width * height; i++) {
    result.set([colours[i * 3], colours[i * 3 + 1], colours[i * 3 + 2], cover[i * 3]], i * 4);
  }
  return result;
}

/** As a WebP file that keeps the colours of what is not seen: they mix into the edges. */
export const saved = (pixels: Buffer, width: number, height: number, quality: number): Promise<Uint8Array> =>
  sharp(pixels, { raw: { width, height, channels: 4 } })
    .webp({ quality, exact: true, effort: 6 })
    .toBuffer();
