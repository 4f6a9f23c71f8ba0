/*
 * Covers the lazy picture of `canvasTex`: reading `image` paints it, assigning `image` first
 * cancels that.
 */
import { expect, test, vi } from 'vitest';
import { canvasTex } from './textures';

test('a picture is painted once, when somebody asks for it first', () => {
  const draw = vi.fn((g: CanvasRenderingContext2D) => g.fillRect(0, 0, 8, 8));
  const texture = canvasTex(8, 8, draw);
  // Clones share the original's `source`, so one painting serves both.
  const copy = texture.clone();
  expect(draw).not.toHaveBeenCalled();
  const canvas = copy.image as HTMLCanvasElement;
  // Alpha is 0 on an unpainted canvas.
  expect(canvas.getContext('2d')?.getImageData(3, 3, 1, 1).data[3]).toBe(255);
  expect(texture.image).toBe(canvas);
  expect(draw).toHaveBeenCalledOnce();
});

test('a picture that takes its place is never painted over', () => {
  const draw = vi.fn();
  const texture = canvasTex(8, 8, draw);
  const other = document.createElement('canvas');
  // The setter swaps the painting getter for a plain value.
  texture.image = other;
  expect(texture.image).toBe(other);
  expect(draw).not.toHaveBeenCalled();
});
