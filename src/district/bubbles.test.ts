import { afterEach, expect, test, vi } from 'vitest';
import { createBubbles } from './bubbles';
import { paper } from './life.fixture';
import { emptySite, somebody } from './people.fixture';

afterEach(() => vi.unstubAllGlobals());

test('speech is over its speaker, and read from close by until its time is up', () => {
  paper();
  const { site } = emptySite();
  const { bubble, bubbleTick } = createBubbles(site);
  const p = somebody(20, 9.5);
  site.camL.set(12, 1.7, 9.5);
  bubble(p, 'Siema!', 1);
  const { bub } = p;
  expect([bub?.visible, bub?.position.toArray()]).toEqual([true, [20, 2.15, 9.5]]);
  p.o.position.x = 22;
  bubbleTick(p, 0.5);
  expect([bub?.visible, bub?.position.x]).toEqual([false, 22]);
  site.camL.x = 21;
  bubbleTick(p, 0.4);
  expect(bub?.visible).toBe(true);
  bubbleTick(p, 0.2);
  expect(bub?.visible).toBe(false);
  bubble(p, 'Siema!');
  expect(p.bub).toBe(bub);
});

test('texts share their textures, and the oldest of more than 80 is given up', () => {
  paper();
  const { bubbleTex } = createBubbles(emptySite().site);
  const first = bubbleTex('0');
  const freed = vi.spyOn(first, 'dispose');
  for (let i = 1; i < 80; i++) bubbleTex(`${i}`);
  expect(bubbleTex('0')).toBe(first);
  bubbleTex('80');
  expect(freed).toHaveBeenCalledOnce();
  expect(bubbleTex('0')).not.toBe(first);
});
