// What a frame of the running game costs with twelve grown plants. Draw commands are counted and left out, so that
// software rendering does not slow the frames down; the time is processor time of the page's script, which waits for
// nobody and does not depend on what else the machine does.
import type { Page } from 'playwright';
import type { Figure } from '../bench';
import { openPage } from '../page';

const PATIENCE = { timeout: 600_000 };
const FRAMES = 600;
/** Draw calls at each quality. */
const MOST = { low: 350, high: 700 };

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
  });
}

/** A garden in which every place has a grown plant. */
async function plant(page: Page) {
  await page.waitForFunction(() => globalThis.valtrop?.view.modal === 'start', null, PATIENCE);
  await page.locator('#modalCard [data-demo="1"]').dispatchEvent('click', undefined, PATIENCE);
  await page.waitForFunction(() => (globalThis.valtrop?.G.inv.jars.length ?? 0) > 0, null, PATIENCE);
  await page.evaluate(async () => {
    for (let day = 0; day < 20; day += 0.1) globalThis.valtrop?.stepAll(0.1);
    await globalThis.valtrop?.save(true);
  });
}

/** The most draw calls of a frame, from where the player sees much. */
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

/** Milliseconds of each frame while the player walks about. */
async function walk(page: Page): Promise<number[]> {
  await page.evaluate(() => {
    const v = globalThis.valtrop;
    document.getElementById('pause')?.setAttribute('hidden', '');
    v?.fps.player.pos.set(0, 0, 2);
    setInterval(() => {
      if (v) v.fps.player.yaw += 0.02;
    }, 16);
  });
  // Takes hold of the pointer: without it the player stands still.
  await page.mouse.click(480, 270);
  await page.keyboard.down('w');
  const browser = page.context().browser();
  await browser?.startTracing(page, { categories: ['devtools.timeline'] });
  const times: number[] = [];
  await page.evaluate(async (n) => {
    for (let i = 0; i < n; i++) await new Promise(requestAnimationFrame);
  }, FRAMES);
  const trace = JSON.parse(String(await browser?.stopTracing()));
  for (const { name, args, tdur } of trace.traceEvents)
    if (name === 'FunctionCall' && args.data?.functionName === 'loop') times.push(tdur / 1000);
  return times.slice(FRAMES / 10).sort((a, b) => a - b);
}

export default async function frame(): Promise<Figure[]> {
  const { page, origin, close } = await openPage();
  try {
    // The compiler of these scripts marks named functions with it.
    await page.addInitScript('globalThis.__name = (f) => f');
    await page.addInitScript(prepare);
    await page.goto(origin);
    await plant(page);
    const high = await draws(page);
    const times = await walk(page);
    await page.evaluate(() => localStorage.setItem('vt3d-q', 'low'));
    await page.reload();
    await page.waitForFunction(() => globalThis.valtrop?.G?.spots[0].plant, null, PATIENCE);
    const low = await draws(page);
    const at = (share: number) => times[Math.floor(share * times.length)];
    return [
      { what: 'script of a frame, median', value: at(0.5), unit: 'ms', limit: 6 },
      { what: 'script of a frame, 95 of 100', value: at(0.95), unit: 'ms', limit: 12 },
      { what: 'draw calls of a frame, low', value: low, unit: '', limit: MOST.low },
      { what: 'draw calls of a frame, high', value: high, unit: '', limit: MOST.high },
    ];
  } finally {
    await close();
  }
}
