// A delivery in the running game, with the player's own keys: from the door to its place, and still there after a
// reload.
import type { Page } from 'playwright';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { openPage } from '../scripts/page';
import { drawNothing, runFrames } from './frames';

type Point = [x: number, y: number, z: number];
const PATIENCE = { timeout: 280_000 };
const RACK: Point = [-4.62, 0.93, 0.55];

let studio: Awaited<ReturnType<typeof openPage>>;
let page: Page;

// A browser for each try: the last one's saved game would be in the way.
beforeEach(async () => {
  studio = await openPage(480, 270);
  page = studio.page;
}, 60_000);
afterEach(() => studio?.close());

async function enter() {
  await page.waitForFunction(
    () => globalThis.valtrop?.G && document.getElementById('overlay')?.hidden,
    null,
    PATIENCE,
  );
  await page.evaluate(() => {
    const game = globalThis.valtrop;
    if (!game) return;
    globalThis.__freeze = true;
    game.closeUI();
    game.G.speed = 0;
    if (!game.walk) game.setWalk(true);
    // The first walk begins with the list of keys.
    document.getElementById('pause')?.click();
  });
}

const frames = (n?: number) => runFrames(page, n);

/** Stands at a place of the floor, the crosshair on a point. */
async function aim([x, z]: [x: number, z: number], at: Point) {
  await page.evaluate(
    ({ x, z, at }) => {
      const player = globalThis.valtrop?.fps.player;
      if (!player) return;
      player.pos.set(x, 0, z);
      player.yaw = Math.atan2(x - at[0], z - at[2]);
      player.pitch = Math.atan2(at[1] - 1.62, Math.hypot(x - at[0], z - at[2]));
    },
    { x, z, at },
  );
  // The hint follows the crosshair a little later.
  await frames(8);
}

/** On the street side of a carton before the shop; and a point of the carton. */
const before = ([x, , z]: Point): [x: number, z: number] => [x, z + 1.3];
const above = ([x, y, z]: Point): Point => [x, y + 0.15, z];

async function press(...codes: string[]) {
  for (const code of codes) {
    await page.keyboard.press(code);
    await frames();
  }
}

const hint = () => page.locator('#fpsHint').textContent();

/** Everything in the world, and where the player sees it. */
const world = () =>
  page.evaluate(() => {
    const game = globalThis.valtrop;
    const things = [...(game?.stuff.objs.values() ?? [])].map((m) => {
      const { x, y, z } = m.obj.position;
      return [m.id, m.opt.name, ...[x, y, z].map((v) => Number(v.toFixed(2)))];
    });
    things.sort();
    return { things, lamps: game?.W.lampSlots.map(({ type }) => type), pots: game?.G.inv.pots.airpot };
  });

it('a delivery finds its place', { timeout: 600_000 }, async () => {
  await page.addInitScript('globalThis.__name = (f) => f');
  await page.addInitScript(drawNothing);
  await page.addInitScript(() => {
    localStorage.setItem('vt3d-q', 'low');
    localStorage.setItem('vt3d-lang', 'pl');
  });
  await page.goto(studio.origin);
  // No choice counts while a card says that the game is loading.
  await page.waitForSelector('#overlay', { state: 'hidden', ...PATIENCE });
  await page.locator('#modalCard [data-demo="0"]:not([data-mode])').dispatchEvent('click');
  await page.waitForFunction(() => !globalThis.valtrop?.view.modal, null, PATIENCE);
  await enter();

  const [goods, lamp, jar] = await page.evaluate(() => {
    const game = globalThis.valtrop;
    if (!game) throw new Error('no game');
    const { G, stuff } = game;
    G.boxes.length = 0;
    stuff.deliver({
      id: 1,
      items: [
        { kind: 'pot', id: 'airpot', label: 'Air-Pot 20 l', price: 140, qty: 3 },
        { kind: 'lamp', id: 'qb', label: 'Quantum Board 300 W', price: 600 },
      ],
    });
    G.inv.jars.push({
      id: G.seq++,
      name: 'Ochra Kush',
      strain: 1,
      g: 42,
      thc: 18,
      q: 0.8,
      terp: 0.9,
      rh: 60,
      mold: 0,
      cureQ: 1,
    });
    stuff.sync();
    const at = (key: string) => stuff.objs.get(key)?.obj.position.toArray() as Point;
    return [at(`b${G.boxes[1].id}`), at(`b${G.boxes[0].id}`), at(`j${G.inv.jars[0].id}`)] as const;
  });

  // The carton of pots from the pavement into the room, open, one pot out of it and onto the rack, the others into the storage.
  await aim(before(goods), above(goods));
  expect(await hint()).toContain('Karton: ziemia');
  await press('KeyE');
  await aim([2, 0.5], [2, 0, -1]);
  await press('KeyE', 'KeyT', 'KeyE');
  expect(await hint()).toContain('Air-Pot 20 l');
  await aim([-3.4, 0.55], [RACK[0], 0.51, RACK[2]]);
  await press('KeyE');
  await aim([2, 0.5], [2, 0.2, -1]);
  expect(await hint()).toContain('Otwarty karton · 2 szt.');
  await press('KeyX');

  // A jar from the storage onto the rack, through the pocket.
  await aim([-3.4, jar[2]], [jar[0], jar[1] + 0.1, jar[2]]);
  await press('KeyE', 'Digit1');
  await aim([-3.6, 0.55], RACK);
  await press('KeyE');

  // The lamp over the second place.
  await aim(before(lamp), above(lamp));
  await press('KeyX');
  await aim([-1.2, -1.4], [-1.2, 1.7, -3.15]);
  await press('KeyE');

  const placed = await world();
  const inRack = placed.things.filter(
    ([, , x, , z]) => Math.hypot(Number(x) - RACK[0], Number(z) - RACK[2]) < 0.4,
  );
  expect(inRack.map(([, name]) => name).sort()).toEqual(['Air-Pot 20 l', 'Mały regał', 'Ochra Kush']);
  expect(placed).toMatchObject({ lamps: ['led150', 'qb', null], pots: 2 });

  await page.evaluate(() => globalThis.valtrop?.save(true));
  await page.reload();
  await enter();
  await frames();
  expect(await world()).toEqual(placed);
});
