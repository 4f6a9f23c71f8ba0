// What a frame of the running game costs, in the grow room with twelve grown plants and in the city with its tram, cars
// and people, also when the shop is full of everything. Draw commands are counted and left out, and so is whatever else
// fills pixels: software rendering would take most of a frame, and a script that runs twelve times a second finds the
// processor's caches cold and takes twice as long as at sixty. The time is processor time of the page's script, which
// waits for nobody and does not depend on what else the machine does.
import type { Page } from 'playwright';
import type { Figure } from '../bench';
import { fullShop } from '../fullshop';
import { openGame, PLACES } from '../gameshots';
import { openPage } from '../page';

const PATIENCE = { timeout: 600_000 };
const FRAMES = 600;
const CITY_FRAMES = 100;
/**
 * Each place of the city is visited so often, and the best visit counts: what else the machine does only adds to it, and
 * may do so for half a minute. So all places are visited in turns.
 */
const VISITS = 6;
/** Until what has just been loaded is warmed up, and what stands still is drawn together. */
const SETTLE = 400;
const MOST = { draws: { low: 350, high: 700 }, median: 6, p95: 12 };
/** Where much of the city is seen. */
const CITY = ['front', 'west', 'east', 'bridge', 'hall', 'yard'];
/** Where much of the shop is seen. */
const SHOP = ['hall', 'counter', 'front'];

type Quality = 'low' | 'high';
type Stand = NonNullable<(typeof PLACES)[string]['stand']>;

declare global {
  /** Draw commands since the page was opened. */
  var drawn: number;
}

/** Before the game loads. */
function prepare() {
  localStorage.setItem('vt3d-q', localStorage.getItem('vt3d-q') ?? 'high');
  globalThis.drawn = 0;
  const count = () => {
    globalThis.drawn++;
  };
  const { prototype } = WebGL2RenderingContext;
  Object.assign(prototype, {
    drawArrays: count,
    drawElements: count,
    drawArraysInstanced: count,
    drawElementsInstanced: count,
    clear() {},
    blitFramebuffer() {},
  });
}

/** The game has started, and nothing covers it. */
const ready = (page: Page) =>
  page.waitForFunction(
    () => globalThis.valtrop?.G && document.getElementById('overlay')?.hidden,
    null,
    PATIENCE,
  );

/** A garden in which every place has a grown plant. */
async function plant(page: Page) {
  await ready(page);
  await page.locator('#modalCard [data-demo="1"]').dispatchEvent('click', undefined, PATIENCE);
  await page.waitForFunction(() => (globalThis.valtrop?.G.inv.jars.length ?? 0) > 0, null, PATIENCE);
  await page.evaluate(async () => {
    for (let day = 0; day < 20; day += 0.1) globalThis.valtrop?.stepAll(0.1);
    await globalThis.valtrop?.save(true);
  });
}

/** The most draw calls of a frame in the grow room, from where the player sees much. */
const draws = (page: Page) =>
  page.evaluate(async () => {
    const v = globalThis.valtrop;
    if (!v) throw new Error('The game has not started.');
    const frame = () => new Promise(requestAnimationFrame);
    let most = 0;
    async function look() {
      // Shadows are drawn every third frame, and new things at first sight.
      for (let i = 0; i < 40; i++) {
        const before = globalThis.drawn;
        await frame();
        if (i > 20) most = Math.max(most, globalThis.drawn - before);
      }
    }
    v.setWalk(false);
    v.select(9);
    await look();
    v.setWalk(true);
    const { pos } = v.fps.player;
    for (const [x, z, yaw] of [
      [1.4, 3.4, 0.35],
      [4, 3.4, 0.8],
      [-4, -1, -1.9],
    ]) {
      pos.set(x, 0, z);
      v.fps.player.yaw = yaw;
      await look();
    }
    return most;
  });

/** Milliseconds of each frame while `work` goes on, the shortest first. */
async function timed(page: Page, work: () => Promise<unknown>): Promise<number[]> {
  const browser = page.context().browser();
  await browser?.startTracing(page, { categories: ['devtools.timeline'] });
  await work();
  const trace = JSON.parse(String(await browser?.stopTracing()));
  const times: number[] = [];
  for (const { name, args, tdur } of trace.traceEvents)
    if (name === 'FunctionCall' && args.data?.functionName === 'loop') times.push(tdur / 1000);
  return times.slice(times.length / 10).sort((a, b) => a - b);
}

/** The player walks about in the grow room. */
async function walk(page: Page) {
  await page.evaluate(() => {
    const v = globalThis.valtrop;
    document.getElementById('pause')?.setAttribute('hidden', '');
    v?.fps.player.pos.set(0, 0, 2);
    setInterval(() => {
      if (v && Math.abs(v.fps.player.pos.z) < 4) v.fps.player.yaw += 0.02;
    }, 16);
  });
  // Takes hold of the pointer: without it the player stands still.
  await page.mouse.click(480, 270);
  await page.keyboard.down('w');
  const times = await timed(page, () =>
    page.evaluate(async (n) => {
      for (let i = 0; i < n; i++) await new Promise(requestAnimationFrame);
    }, FRAMES),
  );
  await page.keyboard.up('w');
  return times;
}

const standOf = (place: string): Stand => PLACES[place].stand ?? [0, 0, 0];

/** The most draw calls of a frame at a place of the city, once the tram is there. */
const visit = (page: Page, [x, z, yaw, pitch = 0]: Stand, frames = CITY_FRAMES) =>
  page.evaluate(
    async ({ x, z, yaw, pitch, frames }) => {
      const v = globalThis.valtrop;
      if (!v?.D) throw new Error('There is no city.');
      const { D, fps } = v;
      v.setWalk(true);
      document.getElementById('pause')?.setAttribute('hidden', '');
      fps.player.pos.set(x, 0, z);
      Object.assign(fps.player, { yaw, pitch });
      fps.update(0.01, true);
      const [tram] = D.tramCars ?? [];
      const near = () =>
        tram?.parent?.visible && Math.hypot(tram.position.x - x, tram.position.z + D.OFF.z - z) < 20;
      // Two minutes are more than the tram is ever away.
      for (let t = 0; t < 120 && !near(); t += 0.1) D.update(0.1, t);
      for (const p of D.peds.slice(0, 6)) if (p.phase === 'walk') D.goShop(p);
      let most = 0;
      for (let i = 0; i < frames; i++) {
        const before = globalThis.drawn;
        await new Promise(requestAnimationFrame);
        if (i > frames / 4) most = Math.max(most, globalThis.drawn - before);
      }
      return most;
    },
    { x, z, yaw, pitch, frames },
  );

/** The worst of the city's places for each budget. */
async function city(page: Page, quality: Quality, name = 'city', places = CITY): Promise<Figure[]> {
  const found = places.map((place) => ({
    place,
    calls: 0,
    median: Number.POSITIVE_INFINITY,
    p95: Number.POSITIVE_INFINITY,
  }));
  await visit(page, standOf(places[0]), SETTLE);
  for (let i = 0; i < VISITS; i++) {
    for (const at of found) {
      const times = await timed(page, async () => {
        at.calls = Math.max(at.calls, await visit(page, standOf(at.place)));
      });
      at.median = Math.min(at.median, share(times, 0.5));
      at.p95 = Math.min(at.p95, share(times, 0.95));
    }
  }
  const worst = (what: string, part: 'calls' | 'median' | 'p95', unit: string, limit: number): Figure => {
    const at = found.reduce((a, b) => (b[part] > a[part] ? b : a));
    return { what: `${what}, ${name}, ${quality} (${at.place})`, value: at[part], unit, limit };
  };
  return [
    worst('draw calls', 'calls', '', MOST.draws[quality]),
    worst('script, median', 'median', 'ms', MOST.median),
    worst('script, 95 of 100', 'p95', 'ms', MOST.p95),
  ];
}

const share = (sorted: number[], part: number) => sorted[Math.floor(part * sorted.length)];

/** The fullest shop that there can be, and the grow room beside it. */
async function shop(quality: Quality): Promise<Figure[]> {
  const { page, origin, close } = await openPage();
  try {
    await page.addInitScript('globalThis.__name = (f) => f');
    await page.addInitScript(prepare);
    await openGame(page, origin, { saved: fullShop(), quality });
    await page.waitForFunction(() => globalThis.valtrop?.D, null, PATIENCE);
    await visit(page, standOf(SHOP[0]), SETTLE);
    const inside = await draws(page);
    return [
      {
        what: `draw calls, beside a full shop, ${quality}`,
        value: inside,
        unit: '',
        limit: MOST.draws[quality],
      },
      ...(await city(page, quality, 'full shop', SHOP)),
    ];
  } finally {
    await close();
  }
}

export default async function frame(): Promise<Figure[]> {
  return [...(await garden()), ...(await shop('high')), ...(await shop('low'))];
}

async function garden(): Promise<Figure[]> {
  const { page, origin, close } = await openPage();
  try {
    // The compiler of these scripts marks named functions with it.
    await page.addInitScript('globalThis.__name = (f) => f');
    await page.addInitScript(prepare);
    await page.goto(origin);
    await plant(page);
    const high = await draws(page);
    const times = await walk(page);
    const cityHigh = await city(page, 'high');
    await page.evaluate(() => localStorage.setItem('vt3d-q', 'low'));
    await page.reload();
    await ready(page);
    const low = await draws(page);
    return [
      { what: 'script of a frame, median', value: share(times, 0.5), unit: 'ms', limit: MOST.median },
      { what: 'script of a frame, 95 of 100', value: share(times, 0.95), unit: 'ms', limit: MOST.p95 },
      { what: 'draw calls of a frame, low', value: low, unit: '', limit: MOST.draws.low },
      { what: 'draw calls of a frame, high', value: high, unit: '', limit: MOST.draws.high },
      ...cityHigh,
      ...(await city(page, 'low')),
    ];
  } finally {
    await close();
  }
}
