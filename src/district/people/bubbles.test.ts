/*
 * Checks when speech bubbles show, where they sit in the picture and how long their textures are
 * kept. Most tests place speakers and `camL`, call `bubble`, and read the sprite it leaves in
 * `p.bub`; `bubbleTick` then moves time on. Place and visibility are worked out in those two
 * calls, so a moved speaker or camera has no effect before the next one.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { OFF } from '../frame';
import { paper } from '../life.fixture';
import { emptySite, somebody } from '../people.fixture';
import { createBubbles } from './bubbles';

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
  // From x 12 the camera was 8 m away, within the 9 m for reading. Now it is 10 m: the sprite
  // hides, but still follows.
  p.o.position.x = 22;
  bubbleTick(p, 0.5);
  expect([bub?.visible, bub?.position.x]).toEqual([false, 22]);
  site.camL.x = 21;
  bubbleTick(p, 0.4);
  expect(bub?.visible).toBe(true);
  // Of the one second, 0.5 and 0.4 are gone; another 0.2 takes the rest below zero.
  bubbleTick(p, 0.2);
  expect(bub?.visible).toBe(false);
  bubble(p, 'Siema!');
  expect(p.bub).toBe(bub);
});

// Each eye is less than 6 m from its speaker, so distance hides nobody here and the walls decide.
test.each([
  ['in the hall, from the pavement before the window', [1.5, 6], [1.5, 10], false],
  ['through the open entrance', [0.3, 6], [0, 10], true],
  ['on the pavement, from the hall', [-2, 9.5], [-2, 5], false],
  ['in the hall, from within', [1.5, 6], [-1, 3], true],
  ['in the hall, from the grow room beside its door', [2, 2], [0.3, -3.2], false],
  ['through the door to the grow room', [1.6, 2], [1.4, -3.2], true],
  ['further down the street, past the corner', [22, 6], [20, 10], true],
])('speech %s', (_, [x, z], [eyeX, eyeZ], seen) => {
  paper();
  const { site } = emptySite();
  const { bubble } = createBubbles(site);
  const p = somebody(x, z);
  site.camL.set(eyeX, 1.7, eyeZ);
  bubble(p, 'Siema!');
  expect(p.bub?.visible).toBe(seen);
});

test('in a queue no bubble covers another, and each keeps its place over its speaker', () => {
  paper();
  const { site, camera } = emptySite();
  const { bubble, bubbleTick } = createBubbles(site);
  const eye = { x: 0, y: 1.62, z: 7 };
  camera.position.copy(eye).add(OFF);
  camera.updateMatrixWorld();
  site.camL.copy(eye);
  // All stand on one line of sight, so that their bubbles would lie behind one another.
  const queue = [1.6, 2.3, 3, 3.7, 4.4].map((away) => somebody(0.1 * away, eye.z - away));
  for (const p of queue) bubble(p, 'Ale kolejka…', 9);
  for (let i = 0; i < 60; i++) for (const p of queue) bubbleTick(p, 0.03);
  // Lower and upper edge of the text's frame in the picture, the nearest one's first.
  const frames = queue.map(({ bub }) => {
    if (!bub) return expect.fail();
    const { y, z } = bub.position;
    const middle = y - eye.y + (0.5 - bub.center.y) * bub.scale.y;
    // The painted frame spans rows 8 to 92 of 128: on a sprite 0.4 high, about 0.17 above and 0.08
    // below its middle. Division by depth makes heights comparable. Unshifted, the last one's top
    // at 0.70 / 4.4 = 0.16 would overlap the bottom of the one before, 0.45 / 3.7 = 0.12.
    return [middle - 0.08, middle + 0.17].map((edge) => edge / (eye.z - z));
  });
  for (let i = 1; i < frames.length; i++) expect(frames[i][1]).toBeLessThan(frames[i - 1][0]);
  expect(queue[4].bub?.center.y).toBe(0.5);
  expect(queue[0].bub?.position.y).toBe(2.15);
});

test('whom one stands before speaks within the picture, and over the head as soon as there is room', () => {
  paper();
  const { site, camera } = emptySite();
  const { bubble, bubbleTick } = createBubbles(site);
  camera.fov = 70;
  camera.updateProjectionMatrix();
  site.camL.set(0, 1.62, 9.5);
  camera.position.copy(site.camL).add(OFF);
  const p = somebody(0, 0);
  bubble(p, 'Nie mam czasu!', 9);
  /** Where the text's upper edge is in the picture, 1 at its top, with the crosshair on the speaker's chest. */
  const edge = (away: number) => {
    p.o.position.z = site.camL.z - away;
    camera.lookAt(
      p.o.position
        .clone()
        .add(OFF)
        .setY(OFF.y + 1.25),
    );
    camera.updateMatrixWorld();
    bubbleTick(p, 0.01);
    const { position, center, scale } = p.bub ?? expect.fail();
    const at = position.clone().add(OFF).applyMatrix4(camera.matrixWorldInverse);
    // A sprite faces the camera, so its height can be added in view space.
    at.y += (0.5 - center.y + 0.45) * scale.y;
    return at.applyMatrix4(camera.projectionMatrix).y;
  };
  for (const away of [0.75, 1, 1.4, 1.8]) expect(edge(away), `${away} m`).toBeLessThan(1.01);
  edge(4);
  expect(p.bub?.center.y).toBe(0.5);
});

test('texts share their textures, and the oldest of more than 80 is given up', () => {
  paper();
  const { bubbleTex } = createBubbles(emptySite().site);
  const first = bubbleTex('0');
  const freed = vi.spyOn(first, 'dispose');
  for (let i = 1; i < 80; i++) bubbleTex(`${i}`);
  // Being asked for again makes no text younger: the map keeps the order of insertion, so '0' is
  // the first to go.
  expect(bubbleTex('0')).toBe(first);
  bubbleTex('80');
  expect(freed).toHaveBeenCalledOnce();
  expect(bubbleTex('0')).not.toBe(first);
});
