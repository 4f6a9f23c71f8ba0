import { expect, test } from 'vitest';
import { difference, picture } from '../shell/picture.fixture';
import { leanShadowMaps } from './shadowmaps';

/** What a light's shadow map measures each way. */
const SIZE = 512;

test('shadows fall as before, and the colour of their maps takes a byte for each pixel', () => {
  const { texImage2D } = WebGL2RenderingContext.prototype;
  let formats: number[] = [];
  WebGL2RenderingContext.prototype.texImage2D = function (this: WebGL2RenderingContext, ...all: unknown[]) {
    if (all[3] === SIZE) formats.push(all[2] as number);
    texImage2D.apply(this, all as Parameters<typeof texImage2D>);
  };
  const before = picture();
  const usual = formats;
  formats = [];
  const after = picture(leanShadowMaps);
  WebGL2RenderingContext.prototype.texImage2D = texImage2D;
  expect(difference(after, before)).toBe(0);
  const { RGBA8, R8 } = WebGL2RenderingContext;
  expect([usual, formats]).toEqual([
    [RGBA8, RGBA8],
    [R8, R8],
  ]);
});
