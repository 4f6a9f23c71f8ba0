// The game on a phone: from the start screen to a jar in another place, with nothing but fingers on the screen.
import type { CDPSession, Page } from 'playwright';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { openPage } from '../scripts/page';
import { runFrames } from './frames';

type Point = [x: number, y: number];
const PATIENCE = { timeout: 280_000 };
/** The first jar's place on the storage shelf, and the floor in the middle of the room. */
const SHELF = { x: -4.79, y: 1.2, z: 3.32 };
const FLOOR = { x: -1.4, y: 0, z: 1.4 };
/** Where the thumbs come down: beside all buttons. */
const STICK: Point = [120, 250];
const VIEW: Point = [400, 120];

let studio: Awaited<ReturnType<typeof openPage>>;
let page: Page;
let screen: CDPSession;

// A browser for each try: the last one's saved game would be in the way.
beforeEach(async () => {
  studio = await openPage();
  const phone = { viewport: { width: 667, height: 375 }, hasTouch: true, isMobile: true, locale: 'pl-PL' };
  const context = await studio.page.context().browser()?.newContext(phone);
  if (!context) throw new Error('There is no browser.');
  page = await context.newPage();
  screen = await context.newCDPSession(page);
}, 60_000);
afterEach(() => studio?.close());

const down = new Map<number, Point>();

async function touch(type: 'touchStart' | 'touchMove' | 'touchEnd') {
  const touchPoints = [...down].map(([id, [x, y]]) => ({ id, x, y }));
  await screen.send('Input.dispatchTouchEvent', { type, touchPoints });
}
async function press(finger: number, at: Point) {
  const type = down.has(finger) ? 'touchMove' : 'touchStart';
  down.set(finger, at);
  await touch(type);
}
async function lift(finger: number) {
  down.delete(finger);
  await touch('touchEnd');
}

/** A finger in the middle of what the player sees there; something else in front of it gets the tap. */
async function tap(selector: string) {
  const box = await page.locator(selector).first().boundingBox(PATIENCE);
  if (!box) throw new Error(`There is no ${selector} to be seen.`);
  await page.evaluate(() => {
    globalThis.__freeze = false;
  });
  // Short, however busy the page is: a long press would not click.
  const pressed = press(3, [box.x + box.width / 2, box.y + box.height / 2]);
  await page.waitForTimeout(100);
  await Promise.all([pressed, lift(3)]);
  await frames();
}

const frames = (n?: number) => runFrames(page, n);

const player = () =>
  page.evaluate(() => {
    const { pos, yaw, pitch } = (globalThis.valtrop as NonNullable<typeof valtrop>).fps.player;
    return { x: pos.x, z: pos.z, yaw, pitch };
  });

/** Drags the view until the crosshair is on a point. */
async function lookAt({ x, y, z }: typeof FLOOR) {
  const me = await player();
  const [dx, dz] = [x - me.x, z - me.z];
  const right = (me.yaw - Math.atan2(-dx, -dz)) / 0.0052;
  const below = (me.pitch - Math.atan2(y - 1.62, Math.hypot(dx, dz))) / (0.0052 * 0.85);
  const drags = Math.ceil(Math.abs(right) / 150) || 1;
  for (let i = 0; i < drags; i++) {
    await press(2, VIEW);
    await press(2, [VIEW[0] + right / drags, VIEW[1] + below / drags]);
    await lift(2);
  }
  await frames();
}

async function walkTo(x: number, z: number) {
  await lookAt({ x, y: 1.2, z });
  const left = async () => {
    const me = await player();
    return Math.hypot(me.x - x, me.z - z);
  };
  await press(1, STICK);
  await press(1, [STICK[0], STICK[1] - 60]);
  for (let steps = 0; steps < 200 && (await left()) > 0.2; steps++) await frames(2);
  await lift(1);
  expect(await left()).toBeLessThan(0.3);
}

const hint = () => page.locator('#fpsHint').textContent();
const jar = () => page.evaluate(() => globalThis.valtrop?.G.inv.jars[0]);

it('plays by touch alone', { timeout: 300_000 }, async () => {
  await page.addInitScript(() => localStorage.setItem('vt3d-q', 'low'));
  await page.goto(studio.origin);
  const started = () => document.getElementById('overlay')?.hidden && globalThis.valtrop?.G;
  await page.waitForFunction(started, null, PATIENCE);
  await page.evaluate(() => {
    // Nobody looks at the picture.
    const { renderer, scene } = (globalThis.valtrop as NonNullable<typeof valtrop>).W;
    renderer.render = () => scene.updateMatrixWorld();
  });

  await tap('#modalCard [data-mode=kariera]');
  // It waits for the city.
  const begun = () => globalThis.valtrop?.G.mode === 'kariera' && document.getElementById('overlay')?.hidden;
  await page.waitForFunction(begun, null, PATIENCE);
  await page.waitForFunction(() => document.body.classList.contains('tc-on'), null, PATIENCE);
  // Around the desk.
  await walkTo(-2.1, 1.9);
  await walkTo(-3.7, 1.9);
  await walkTo(-3.7, 2.9);
  await lookAt(SHELF);
  expect(await hint()).toContain('Słoik: Leśny Kush');
  await tap('#tcE');
  await tap('.hs[data-k="0"]');
  await walkTo(-2.8, 1.7);
  await lookAt(FLOOR);
  expect(await hint()).toContain('postaw na: podłoga');
  expect((await jar())?.at).toBeFalsy();
  await tap('#tcE');
  const [x, y, z] = (await jar())?.at?.p ?? [9, 9, 9];
  expect(Math.hypot(x - FLOOR.x, y, z - FLOOR.z)).toBeLessThan(0.1);

  // The storage opens under the finger, on a button that is gone before the finger lifts.
  await walkTo(-3.7, 1.9);
  await lookAt({ x: -4.79, y: 0.9, z: 2.6 });
  await page.evaluate(() => {
    addEventListener('click', () => document.body.classList.add('clicked'), true);
  });
  // A tap right after a drag only stops the drag's swing: it would not click anyway.
  await page.waitForTimeout(1000);
  await tap('#tcSub [data-k=KeyF]');
  await page.waitForTimeout(300);
  const after = () => [globalThis.valtrop?.view.modal, document.body.classList.contains('clicked')];
  expect(await page.evaluate(after)).toEqual(['storage', false]);
});
