/*
 * Draws the shop's signs on canvases and saves them as three contact sheets: banners, plaques, and
 * the small cards for the glass. canvasOf gives each drawing function a fresh canvas of the right
 * size, and wall shrinks the results into a grid and saves it. Names, fonts, frames and icons are
 * dealt out in turn over the grounds, so one sheet shows many combinations.
 */
import { drawBanner } from '../../../src/district/signs/banner';
import { FONTS, loadFonts } from '../../../src/district/signs/fonts';
import { FRAMES } from '../../../src/district/signs/frames';
import { drawOpenSign, drawSticker } from '../../../src/district/signs/glass';
import { BGS } from '../../../src/district/signs/grounds';
import { drawPlaque } from '../../../src/district/signs/plaque';
import type { Studio } from '../studio';

type Draw = (canvas: HTMLCanvasElement) => void;

/**
 * The size is set before drawing, since changing a canvas's width or height wipes it.
 */
function canvasOf(w: number, h: number, draw: Draw) {
  const canvas = document.createElement('canvas');
  canvas.width = w;
  canvas.height = h;
  draw(canvas);
  return canvas;
}

/** The pictures side by side, each as wide as given. */
async function wall(
  studio: Studio,
  name: string,
  columns: number,
  width: number,
  pictures: HTMLCanvasElement[],
) {
  // Height of the tallest picture once it is scaled to the given width. All rows use it: on the
  // cards sheet the square sticker makes it 512, though the open signs need only 256.
  const height = Math.max(...pictures.map((p) => (width * p.height) / p.width));
  // Each cell has 8 spare pixels, 4 on either side. Three cards at 512 make a page of 1560 by 520.
  const page = canvasOf(columns * (width + 8), Math.ceil(pictures.length / columns) * (height + 8), () => {});
  const g = page.getContext('2d');
  if (!g) throw new Error('no 2D canvas');
  g.fillStyle = '#4a4740';
  g.fillRect(0, 0, page.width, page.height);
  g.imageSmoothingQuality = 'high';
  for (const [i, p] of pictures.entries()) {
    // Banner 4 of three columns at width 512 starts at x = 520 + 4 = 524 and y = 136 + 4 = 140.
    const x = (i % columns) * (width + 8) + 4;
    const y = Math.floor(i / columns) * (height + 8) + 4;
    g.drawImage(p, x, y, width, (width * p.height) / p.width);
  }
  await studio.save(name, page);
}

/**
 * Accented letters in most names, so that a font without them gives itself away. The plaques take
 * the first four.
 */
const NAMES = ['Żółta Łódź', 'Pod Świerkiem', 'Kącik Źrebięcia', 'Gęś i Ćma', 'Café Ńandu', 'Valtrop'];
/**
 * Seven icons against six names, so a pair comes back only after 42 banners. The empty one shows a
 * banner with nothing on the left.
 */
const ICONS = ['leaf', '☕', '🌿', '', '🐸', '🔥', '🌙'];

/** Every ground, font and frame of the sign over the entrance, and the small signs around it. */
export default async function signs(studio: Studio) {
  // Canvas text is drawn once with whatever font is ready and does not change later, so the fonts
  // must be there before the first sign.
  await loadFonts('/fonts/');
  const fonts = Object.keys(FONTS);
  const frames = Object.keys(FRAMES);
  // The subtitle appears on banners 1, 4, 7 and so on, the right icon on 3, 7, 11. Colours come
  // from the ground itself; without a glow or an outline the width is 0.
  const banners = Object.entries(BGS).map(([bg, { fg, glow, outline }], i) =>
    canvasOf(1024, 256, (c) =>
      drawBanner(c, {
        name: NAMES[i % NAMES.length],
        sub: i % 3 === 1 ? 'coffeeshop · łąka i żółw' : '',
        bg,
        fg,
        glow: glow ?? 0,
        outline: outline ? 2 : 0,
        outlineC: outline ?? '#111111',
        font: fonts[i % fonts.length],
        frame: frames[(i + 2) % frames.length],
        emoL: ICONS[i % ICONS.length],
        emoR: i % 4 === 3 ? '✨' : '',
      }),
    ),
  );
  await wall(studio, 'banners', 3, 512, banners);
  const plaques = ['georgia', 'bebas', 'lobster', 'elite'].map((font, i) =>
    canvasOf(1024, 560, (c) => drawPlaque(c, { name: NAMES[i], font })),
  );
  await wall(studio, 'plaques', 2, 700, plaques);
  await wall(studio, 'cards', 3, 512, [
    canvasOf(512, 512, drawSticker),
    canvasOf(512, 256, (c) => drawOpenSign(c, true)),
    canvasOf(512, 256, (c) => drawOpenSign(c, false)),
  ]);
}
