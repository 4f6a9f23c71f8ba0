// A whole garden, from the start screen to a cured jar, by clicks. Only the waiting is done for the player.
import { Vector3 } from 'three';
import { beforeAll, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { mulberry } from '../src/core/rng';
import type { Valtrop } from '../src/shell/handle';
import { openGame } from './game.fixture';

let game: Valtrop;

const element = (selector: string) => {
  const found = document.querySelector<HTMLElement>(selector);
  if (!found) throw new Error(`There is no ${selector} on the page.`);
  return found;
};

/** Clicks like a player: fails when the button cannot be seen, is disabled or lies under something else. */
const click = (selector: string) => userEvent.click(element(selector), { timeout: 10_000 });

/** Clicks the picture where a point of the room is seen. */
async function clickRoom(point: { x: number; y: number; z: number }) {
  game.frame(12);
  const canvas = element('#c');
  const { x, y } = new Vector3().copy(point).project(game.camera);
  const { clientWidth: w, clientHeight: h } = canvas;
  const position = { x: ((x + 1) / 2) * w, y: ((1 - y) / 2) * h };
  await userEvent.click(canvas, { position, timeout: 10_000 });
}

const fixture = (kind: string) => {
  const target = game.W.hits.find((hit) => hit.userData.kind === kind);
  if (!target) throw new Error(`The room has no ${kind}.`);
  return target.getWorldPosition(new Vector3());
};

/** Time passes; nothing is drawn meanwhile. */
function wait(days: number) {
  for (let i = 0; i < days * 10; i++) game.stepAll(0.1);
}

beforeAll(async () => {
  // The same luck in every run: events draw from streams that begin with the time, and from the platform's.
  vi.useFakeTimers({ toFake: ['Date'], now: 1_800_000_000_000 });
  vi.spyOn(Math, 'random').mockImplementation(mulberry(1));
  game = await openGame(1700, 640, false);
}, 120_000);

test('a garden from the start screen to a cured jar', { timeout: 240_000 }, async () => {
  const old = game.G;
  await click('#modal [data-act=newGame][data-demo="0"]:not([data-mode])');
  await expect.poll(() => game.G !== old && element('#modal').hidden).toBe(true);
  // The pointer is locked while walking.
  await userEvent.keyboard('m');

  // Three seeds on the plate, in case one is dead.
  await click('#invBtn');
  const auto = game.G.inv.seeds.findIndex(({ seed }) => seed.name === 'Rdzawa Auto');
  for (let i = 0; i < 3; i++) await click(`#modal [data-act=germ][data-k="${auto}"]`);
  await click('#modal [data-act=close]');
  wait(3);

  await clickRoom({ ...game.W.spots[3].pos, y: 0.05 });
  expect(element('#side h2').textContent).toBe('M1.4 Miejsce 1');
  await click('#side [data-act=placePot][data-k=plastic]');
  await click('#side [data-act=soil][data-k=uni]');
  await click('#side [data-act=plantSprout]');
  const spot = game.G.spots[3];
  // One seed in 250 is a male, and he has no buds. How much luck the city has used by now differs from run to run.
  if (spot.plant) spot.plant.sex = 'F';

  for (let day = 0; day < 120 && (spot.plant?.R ?? 1) < 0.95; day += 2) {
    wait(2);
    if ((spot.plant?.water ?? 1) < 0.5) await click('#qbar [data-act=water][data-n="1"]');
  }
  game.frame();
  expect(element('#side').textContent).toContain('Gotowa do zbioru');
  await click('#qbar [data-act=harvestAsk]');
  await click('#modal [data-act=harvest][data-w="0"]');
  expect(spot.plant).toBeNull();

  await click('#dryBtn');
  while (game.G.drying[0].moist > 0.13) wait(1);
  game.renderModal();
  await click('#modal [data-act=takeDown].pri');
  await click('#modal [data-act=close]');
  await click('#roomBtn');
  await clickRoom(fixture('trim'));
  await click('#modal [data-act=trimB][data-h=hand]');
  await click('#modal [data-act=close]');

  await click('#invBtn');
  for (let day = 0; day < 26; day++) {
    if (day < 14) await click('#modal [data-act=burp]:not([data-k])');
    wait(1);
  }
  game.renderModal();
  expect(element('#modal').textContent).toMatch(/Rdzawa Auto · \d+ g.*leżakowanie 100%/);
});
