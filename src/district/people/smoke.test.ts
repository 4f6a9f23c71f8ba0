import { Sprite } from 'three';
import { expect, test } from 'vitest';
import { pSmokeUpdate } from './smoke';

test('smoke grows as it fades, and is gone after 3.2 seconds', () => {
  const puff = { s: new Sprite(), age: 0 };
  const sizes = Array.from({ length: 31 }, () => {
    pSmokeUpdate([puff], 0.1);
    return puff.s.scale.x;
  });
  expect(sizes[30]).toBeCloseTo(0.88, 1);
  expect([puff.s.position.y, puff.s.material.opacity].map((n) => Math.round(n * 100))).toEqual([99, 2]);
  pSmokeUpdate([puff], 0.15);
  expect(puff.s.visible).toBe(false);
});
