/*
 * Loads the photo textures in a real page and checks what callers get from them. The loader keeps
 * its sets for the whole module, so the order of the tests counts: nothing is loaded at first,
 * then everything but one spoilt set, and the later tests build on that. The last test needs no
 * files and hands a drawn picture straight to `light`.
 */
import { LinearSRGBColorSpace, NoColorSpace, RepeatWrapping, SRGBColorSpace } from 'three';
import { beforeAll, describe, expect, test, vi } from 'vitest';
import { LITE } from './levels';
import { preloadTex, texSet } from './tex';
import { light } from './texfiles';

beforeAll(() => {
  // The test page lies in a folder of its own; the game stands at the root.
  document.head.append(Object.assign(document.createElement('base'), { href: '/' }));
});

test('a set whose file is missing is left out, the others load', async () => {
  expect(texSet('wood', [1, 1])).toBeUndefined();
  const ask = fetch;
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  // One lost normal map is enough to lose `brick`: both pictures are awaited together.
  const blocked = vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation((url) => ask(String(url).replace('brick-n.jpg', 'no-such-file.jpg')));
  await preloadTex();
  blocked.mockRestore();
  expect(warn).toHaveBeenCalledOnce();
  warn.mockRestore();
  expect(texSet('brick', [1, 1])).toBeUndefined();
  expect(texSet('bruk', [1, 1])).toBeDefined();
});

describe('loaded sets', () => {
  // Asks for `brick` alone, since a failed set is forgotten and the others are kept.
  beforeAll(preloadTex);

  test('the colour map is in sRGB, the normal map linear, and both repeat', () => {
    const set = texSet('posadzka', [5, 4]);
    expect(set?.map.colorSpace).toBe(SRGBColorSpace);
    expect([NoColorSpace, LinearSRGBColorSpace]).toContain(set?.normalMap.colorSpace);
    expect(set?.map.width).toBe(LITE ? 256 : 1024);
    for (const texture of [set?.map, set?.normalMap]) {
      expect([texture?.wrapS, texture?.wrapT]).toEqual([RepeatWrapping, RepeatWrapping]);
      expect(texture?.repeat.toArray()).toEqual([5, 4]);
      expect(texture?.userData.f).toEqual([5, 4]);
    }
  });

  test('a caller may turn its textures without turning those of others, and all share one picture', () => {
    const door = texSet('wood', [0.5, 1]);
    const bench = texSet('wood', [1, 1]);
    if (!door || !bench) throw new Error('wood did not load');
    door.map.rotation = 1;
    door.map.repeat.set(7, 7);
    expect(bench.map.rotation).toBe(0);
    expect(bench.map.repeat.toArray()).toEqual([1, 1]);
    expect(texSet('wood', [1, 1])?.map.rotation).toBe(0);
    expect(bench.map.source).toBe(door.map.source);
  });
});

test('at quality low a large picture has half its pixels each way, the right way up', async () => {
  // 1024 × 512 is 524288 pixels, above the limit of 262144, so both sides are halved.
  const canvas = new OffscreenCanvas(1024, 512);
  const pen = canvas.getContext('2d');
  if (!pen) throw new Error('This page has no 2D canvas.');
  pen.fillStyle = '#ff0000';
  pen.fillRect(0, 0, 1024, 256);
  const small = await light(await createImageBitmap(canvas), true);
  expect([small.width, small.height]).toEqual([512, 256]);
  pen.clearRect(0, 0, 1024, 512);
  pen.drawImage(small, 0, 0);
  expect([...pen.getImageData(100, 100, 1, 1).data]).toEqual([255, 0, 0, 255]);
  expect(pen.getImageData(100, 200, 1, 1).data[3]).toBe(0);
  // 65536 pixels are below the limit: the very same picture comes back, still open.
  const few = await createImageBitmap(canvas, 0, 0, 256, 256);
  expect(await light(few, true)).toBe(few);
});
