/*
 * Draws signs on a real canvas and reads the pixels back, to see in which columns text ends up.
 */
import type { CanvasTexture } from 'three';
import { expect, test } from 'vitest';
import { makeLabel } from './label';

/** Columns of the sign in which something brighter than its plate is written, its border left out. */
function written(text: string, w: number, font?: number) {
  const { map } = makeLabel(text, w, 48, '#ffffff', font).material;
  const canvas = (map as CanvasTexture).image as HTMLCanvasElement;
  const pixels = canvas.getContext('2d')?.getImageData(0, 8, w, 32).data ?? [];
  const columns = new Set<number>();
  // Only the red byte is read: the plate's is 20, far below the limit.
  for (let i = 0; i < pixels.length; i += 4) if (pixels[i] > 120) columns.add((i / 4) % w);
  return [...columns].filter((x) => x > 4 && x < w - 5);
}

test('a text too long for its sign is written smaller', () => {
  for (const [text, w] of [
    ['UPRAWA · tylko personel', 360],
    ['PODWÓRKO · mini park', 320],
    ['a text that is far too long for any sign', 200],
  ] as const) {
    const columns = written(text, w);
    expect(Math.min(...columns)).toBeGreaterThan(10);
    expect(Math.max(...columns)).toBeLessThan(w - 11);
  }
});

test('a short text keeps its size', () => {
  const width = (font: number) => written('MAGAZYN', 256, font).length;
  // Unshrunk, the widths are about as 30 to 20, so 1.5; the lower factor leaves room for rounding
  // and the gaps between letters.
  expect(width(30)).toBeGreaterThan(1.3 * width(20));
});
