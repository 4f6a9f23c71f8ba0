// A career's first day as a new player lives it, from the start screen to a customer who has paid; and the ground that
// can be walked on.
import { beforeAll, expect, test, vi } from 'vitest';
import type { Valtrop } from '../src/shell/handle';
import { openGame } from './game.fixture';

let game: Valtrop;
let loop: typeof import('../src/shell/loop').loop;
let busy: typeof import('../src/shell/start').busy;

beforeAll(async () => {
  game = await openGame(1000, 562, false);
  ({ loop } = await import('../src/shell/loop'));
  ({ busy } = await import('../src/shell/start'));
}, 240_000);

async function beginCareer() {
  const last = game.G;
  game.openModal('start');
  document.querySelector<HTMLElement>('#modalCard [data-mode=kariera]')?.click();
  await vi.waitFor(() => {
    expect(game.G).not.toBe(last);
    expect(busy()).toBe(false);
  }, 60_000);
}

/** Seconds of a frame. */
const STEP = 0.05;
let clock = 0;

/** Lets the game go on for so many seconds, or until `done`, without waiting for them. */
async function pass(seconds: number, done = () => false) {
  // The pointer is not captured here, so the game would rest.
  document.getElementById('pause')?.setAttribute('hidden', '');
  clock = Math.max(clock, performance.now());
  for (let left = Math.ceil(seconds / STEP); left > 0 && !done(); ) {
    const later = vi.spyOn(globalThis, 'requestAnimationFrame').mockReturnValue(0);
    globalThis.__freeze = false;
    for (let i = 0; i < 40 && left > 0 && !done(); i++, left--) {
      clock += STEP * 1000;
      loop(clock);
    }
    globalThis.__freeze = true;
    later.mockRestore();
    await new Promise((turn) => setTimeout(turn));
  }
}

function walk(...way: [x: number, z: number][]) {
  const { player, keys } = game.fps;
  for (const [x, z] of way) {
    const left = () => Math.hypot(x - player.pos.x, z - player.pos.z);
    keys.KeyW = true;
    for (let steps = left() / 0.08; steps > 0 && left() > 0.1; steps--) {
      player.yaw = Math.atan2(player.pos.x - x, player.pos.z - z);
      game.fps.update(STEP, false);
    }
    keys.KeyW = false;
    expect(left(), `on the way to ${x}, ${z}`).toBeLessThan(0.15);
  }
}

/** Turns the crosshair to a point; gives the hint that appears. */
async function look(x: number, y: number, z: number) {
  const { player } = game.fps;
  player.yaw = Math.atan2(player.pos.x - x, player.pos.z - z);
  player.pitch = Math.atan2(y - player.pos.y - 1.62, Math.hypot(x - player.pos.x, z - player.pos.z));
  await pass(0.2);
  return document.getElementById('fpsHint')?.textContent;
}

async function press(code: string) {
  document.body.dispatchEvent(new KeyboardEvent('keydown', { code, bubbles: true }));
  await pass(0.2);
}

test('the jar left behind goes into the display case, the shop opens, and a customer pays', {
  timeout: 180_000,
}, async () => {
  await beginCareer();
  game.fps.player.pos.set(-1.2, 0, 2.7);
  expect(game.G).toMatchObject({ mode: 'kariera', buds: 2500 });
  walk([-1.2, 1.6], [-3.7, 1.6], [-3.8, 2.9]);
  expect(await look(-4.79, 1.2, 3.32)).toContain('Leśny Kush');
  await press('KeyE');

  walk([-3.7, 1.6], [1.4, 1.8], [1.4, 5.4], [0.2, 6.2], [0, 8.6], [1.9, 8.7]);
  await press('Digit1');
  expect(await look(1.95, 1.131, 7.34)).toContain('postaw na: Gablota na ladę');
  await press('KeyE');
  // What is on show is counted a little later.
  await pass(0.5);
  expect(await look(1.95, 1.2, 7.34)).toContain('zdejmij z gabloty');

  walk([0.9, 10.4], [0.9, 13]);
  expect(await look(1.08, 1.6, 14.12)).toContain('otwórz lokal');
  await press('KeyE');
  expect(game.G.shop.open).toBe(true);

  // Right before the register, where the espresso machine is nearer.
  walk([0.9, 10.4], [0, 8.6], [0.2, 6.2], [2, 6.2]);
  await pass(900, () => Boolean(game.D?.waiting()));
  const order = game.D?.waiting()?.order;
  if (!order) throw new Error('Nobody has come to buy.');
  const { buds } = game.G;
  expect(await look(2, 1.6, 8.07)).toContain('obsłuż i pobierz');
  await press('KeyE');
  expect(game.G.buds).toBeCloseTo(buds + order.total);
  expect(game.G.fin.ledger.at(-1)).toMatchObject({ t: 'in', c: 'Coffee shop', a: order.total });
  expect(game.G.inv.jars[0].g).toBeCloseTo(40 - order.g);
});

test('a shop that opens while its only jar is still in the grow room is told so', async () => {
  await beginCareer();
  await pass(0.3);
  game.D?.setOpen(true);
  expect(document.getElementById('toast')?.textContent).toContain('Gabloty są puste.');
});

test('the game behind the start screen gives no presents', async () => {
  game.G.inv.rollGift = undefined;
  game.openModal('start');
  await pass(0.3);
  expect(game.G.inv.rollGift).toBeUndefined();
  await beginCareer();
  await pass(0.3);
  expect(game.G.inv.rollGift).toBe(1);
});

test('traffic goes on while the player works behind shut doors, for customers wait at the kerb for it', async () => {
  const { parts } = await import('../src/shell/parts');
  const places = () => parts.traffic?.cars.map(({ s, wait }) => s - wait);
  game.fps.player.pos.set(-1.2, 0, 1.6);
  await pass(3);
  expect(game.D?.world.visible).toBe(false);
  const before = places();
  await pass(1);
  expect(places()).not.toEqual(before);
});

/** Metres between two points that are tried, and how many of them the map has each way. */
const GRID = 0.1;
const SIZE = 2400;
const cell = (x: number, z: number) =>
  (Math.round(z / GRID) + SIZE / 2) * SIZE + Math.round(x / GRID) + SIZE / 2;

/** Every point that the player can get to from the grow room. */
function walkable() {
  const RADIUS = 0.26;
  const map = new Uint8Array(SIZE * SIZE);
  const [BLOCKED, REACHED] = [1, 2];
  for (const { x0, x1, z0, z1 } of [...game.fps.colliders, ...game.movCols, ...game.statics()])
    for (let z = Math.ceil((z0 - RADIUS) / GRID); z * GRID < z1 + RADIUS; z++)
      for (let x = Math.ceil((x0 - RADIUS) / GRID); x * GRID < x1 + RADIUS; x++)
        map[cell(x * GRID, z * GRID)] = BLOCKED;
  const open = [cell(-1.2, 1.6)];
  for (let at = open.pop(); at !== undefined; at = open.pop()) {
    if (map[at]) continue;
    map[at] = REACHED;
    open.push(at - 1, at + 1, at - SIZE, at + SIZE);
  }
  return (x: number, z: number) => map[cell(x, z)] === REACHED;
}

test('all of the city can be reached, and nobody gets out of it', () => {
  const reached = walkable();
  const PLACES = {
    hall: [0, 9],
    'pavement before the shop': [0, 16],
    yard: [2, -8],
    playground: [-6, -12],
    'behind the block': [0, -30],
    park: [-32, 27],
    bridge: [43, 15.6],
    'far bank': [51, 40],
    'passage to the footbridge': [58, -15.9],
    'canal, north': [38, 50],
    'canal, south': [37, -40],
  };
  expect(Object.entries(PLACES).filter(([, [x, z]]) => !reached(x, z))).toEqual([]);
  // Between the walls of the shop's house: whoever a piece of furniture pushes aside must not land there.
  const gaps = [-5.6, 5.6].map((x) => [x, 0]).concat([-4, 4].map((x) => [x, 9]));
  expect(gaps.filter(([x, z]) => !game.fps.hit(x, z))).toEqual([]);
  // Around the city: beyond the houses, the tunnels' bends and the ends of the canal.
  const outside: string[] = [];
  for (let k = -110; k <= 110; k++)
    for (const [x, z] of [[k, -70], [k, 110], [-100, k], [90, k]]) // biome-ignore format: four sides
      if (reached(x, z)) outside.push(`${x}, ${z}`);
  expect(outside).toEqual([]);
});

test('who stood in a large hall is not walled in when the next career begins in a small one', async () => {
  game.G.shop.level = 5;
  game.D?.reload();
  const { pos } = game.fps.player;
  pos.set(-5, 0, 9);
  expect(game.fps.hit(pos.x, pos.z)).toBe(false);
  await beginCareer();
  expect(game.D?.level).toBe(1);
  expect(walkable()(pos.x, pos.z)).toBe(true);
});

test('the shaders of the start screen have as many lights as those of the city', async () => {
  const { parts } = await import('../src/shell/parts');
  const { standIns } = await import('../src/shell/picture/citylights');
  const kinds = (lights: readonly { type: string; castShadow: boolean }[] = []) =>
    lights.map(({ type, castShadow }) => `${type} ${castShadow}`).sort();
  expect(kinds(standIns())).toEqual(kinds(parts.distLights?.children));
});
