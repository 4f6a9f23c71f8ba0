/*
 * Paints signs in a browser and compares their pixels, or spies on the canvas methods to measure
 * what is drawn. banner() brings a sign of any width to 1024 by 256, so that difference() can
 * compare two of them channel by channel. The fonts must be loaded first, or the letters would be
 * painted and measured in a fallback.
 */
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import type { SignConfig } from '../../core/sections';
import { drawBanner } from './banner';
import { FONTS, loadFonts } from './fonts';
import { drawPlaque } from './plaque';

beforeAll(() => loadFonts('/fonts/'));
afterEach(() => vi.restoreAllMocks());

/**
 * The spies sit on the prototype, since drawBanner() gets its context itself; they must be
 * restored after each test.
 */
const pen = CanvasRenderingContext2D.prototype;

function canvasOf(w: number, h: number) {
  const canvas = document.createElement('canvas');
  canvas.width = w;
  canvas.height = h;
  return canvas;
}

/** The sign's pixels on a canvas `w` wide, brought to a width of 1024. */
function banner(cfg: Partial<SignConfig>, w = 1024) {
  const canvas = canvasOf(w, w / 4);
  drawBanner(canvas, cfg);
  const shown = canvasOf(1024, 256);
  const g = shown.getContext('2d', { willReadFrequently: true }) as CanvasRenderingContext2D;
  g.drawImage(canvas, 0, 0, 1024, 256);
  return g.getImageData(0, 0, 1024, 256).data;
}

/** Mean difference of the channels, of 255. */
const difference = (a: Uint8ClampedArray, b: Uint8ClampedArray) =>
  a.reduce((sum, v, i) => sum + Math.abs(v - b[i]), 0) / a.length;

test('the same sign is painted alike each time, and a larger canvas shows the same picture', () => {
  for (const bg of ['drewno', 'tablica']) {
    const cfg = { bg, glow: 1, shadow: 3, name: 'Łąka' };
    expect(difference(banner(cfg), banner(cfg))).toBe(0);
  }
  // Canvas shadows ignore the scale of the drawing, so a heavy shadow and glow are where a sign
  // twice as wide would first look different.
  const shaded = { bg: 'krem', font: 'playfair', shadow: 3, glow: 1, name: 'WWWWWWW' };
  expect(difference(banner(shaded), banner(shaded, 2048))).toBeLessThan(0.5);
  const [a, b] = [1, 2].map(() => {
    const canvas = canvasOf(1024, 560);
    drawPlaque(canvas, {});
    return canvas.toDataURL();
  });
  expect(a).toBe(b);
});

// Both records of a pair must end as the same sign: sizes are held between 60 and 130, and a name
// is cut after 22 units.
test.each<[Partial<SignConfig>, Partial<SignConfig>]>([
  [{ size: 200 }, { size: 130 }],
  [{ size: 10 }, { size: 60 }],
  [
    { font: 'bebas', name: 'Łąka' },
    { font: 'bebas', name: 'ŁĄKA' },
  ],
  [{ name: 'i'.repeat(30) }, { name: 'i'.repeat(22) }],
])('%o is drawn as %o', (a, b) => {
  expect(difference(banner(a), banner(b))).toBe(0);
});

// The room is 1024 less a margin on both sides, 56 with a frame and 40 without, and less 112 for
// each icon: 1024 - 112 - 224 = 688, 1024 - 80 - 224 = 720, and 1024 - 80 = 944.
test.each([
  ['cienka', '🌿', 688],
  ['brak', '🌿', 720],
  ['brak', '', 944],
])('with the frame %s and the icon "%s" a long name is %i wide', (frame, icon, width) => {
  let drawn = 0;
  vi.spyOn(pen, 'fillText').mockImplementation(function (this: CanvasRenderingContext2D, text) {
    // Icons go through fillText() too, so only the name, which begins with W, is measured, while
    // its font and spacing are still set.
    if (text.startsWith('W')) drawn = this.measureText(text).width;
  });
  banner({ name: 'W'.repeat(22), frame, emoL: icon, emoR: icon, spacing: 30 });
  expect(drawn).toBeCloseTo(width, 0);
});

test('no accent is cut off, whatever the font', () => {
  for (const font of Object.keys(FONTS)) {
    const sign = { font, sub: 'Ż', emoL: '', frame: 'brak', shadow: 0, size: 130 };
    // The bytes of the top four rows, 1024 pixels of four channels each. Letters keep 8 away from
    // the edge, so a sign with a name must match an empty one here.
    const rows = 4 * 1024 * 4;
    const [full, empty] = ['Śpiew Żab', ''].map((name) => banner({ ...sign, name }).slice(0, rows));
    expect(difference(full, empty), font).toBe(0);
  }
});

test('the frame of light bulbs has 58', () => {
  const bulbs = vi.spyOn(pen, 'arc');
  banner({ frame: 'zarowki' });
  expect(bulbs).toHaveBeenCalledTimes(58);
});

test('every font has the Polish letters', () => {
  const g = canvasOf(1, 1).getContext('2d') as CanvasRenderingContext2D;
  // A letter that comes from the next family is as wide as that family's.
  const width = (font: string, letter: string) => {
    g.font = font;
    return g.measureText(letter).width;
  };
  for (const { fam, w, file } of Object.values(FONTS)) {
    const family = fam.split(',')[0];
    // A letter the font has is equally wide whichever family follows; a missing one takes its
    // width from monospace or serif, and these differ.
    const missing = [...'ĄĆĘŁŃÓŚŹŻąćęłńóśźż'].filter(
      (letter) =>
        width(`${w} 100px ${family}, monospace`, letter) !== width(`${w} 100px ${family}, serif`, letter),
    );
    if (file) expect(missing, file).toEqual([]);
  }
});

test('fonts that cannot be had keep nobody waiting', async () => {
  // loadFonts() keeps its first promise, which beforeAll() has already made; only a fresh module
  // tries the other path.
  vi.resetModules();
  const { loadFonts } = await import('./fonts');
  const loading = loadFonts('/nowhere/');
  expect(loadFonts()).toBe(loading);
  await expect(loading).resolves.toBeUndefined();
});
