// From opening the built page to the first frame that can be played, for a new player and for one who comes back, and
// what is sent until then. Shaders and drawing are left out: how long they take depends on the player's graphics card, and in software they take longest. The
// wall clock is right on a quiet machine; processor time says the same on a busy one.
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Browser, type BrowserContext, chromium, type Page } from 'playwright';
import { build, preview } from 'vite';
import type { Figure } from '../bench';
import { findChromium, SOFTWARE_GL } from '../chromium.mjs';

const VISITS = 4;
/** The card's moving light would go through the software graphics driver too, 60 times a second. */
const PLAIN_PAGE = '--disable-gpu-compositing';
const MB = 1_000_000;

/** Names of threads and events in the browser's trace. */
const PAGE = 'CrRendererMain';
const NETWORK = /^(Chrome_IOThread|NetworkService|ThreadPoolSingleThreadSharedForegroundBlocking)/;
const TASK = 'ThreadControllerImpl::RunTask';
const DECODE = /^(Decode Image|Decode LazyPixelRef)$/;

declare global {
  /** When the game could be played, ms. */
  var playable: number | undefined;
}

/** Before the game loads: it has no shaders, and nothing is drawn. */
function withoutShaders() {
  const { prototype } = WebGL2RenderingContext;
  const ask = prototype.getProgramParameter;
  const nothing = () => {};
  Object.assign(prototype, {
    compileShader: nothing,
    linkProgram: nothing,
    useProgram: nothing,
    getProgramInfoLog: () => '',
    getShaderInfoLog: () => '',
    getProgramParameter(this: WebGL2RenderingContext, program: WebGLProgram, what: number) {
      if (what === this.LINK_STATUS) return true;
      const lists: readonly number[] = [
        this.ACTIVE_UNIFORMS,
        this.ACTIVE_ATTRIBUTES,
        this.ACTIVE_UNIFORM_BLOCKS,
      ];
      return lists.includes(what) ? 0 : ask.call(this, program, what);
    },
    clear: nothing,
    blitFramebuffer: nothing,
    generateMipmap: nothing,
    drawArrays: nothing,
    drawElements: nothing,
    drawArraysInstanced: nothing,
    drawElementsInstanced: nothing,
  });
}

/** Notes when the second frame begins with nothing covering the page: the first has then been drawn. */
function waitForPlay() {
  const free = () => globalThis.valtrop && document.getElementById('overlay')?.hidden;
  // Asking in every frame would make frames while the page loads.
  new MutationObserver(() => {
    if (!free() || globalThis.playable) return;
    requestAnimationFrame(() =>
      requestAnimationFrame(() => {
        if (!free() || globalThis.playable) return;
        globalThis.playable = performance.now();
        performance.mark('playable');
        console.info('playable');
      }),
    );
  }).observe(document, { subtree: true, attributeFilter: ['hidden'] });
}

/** Where the player who comes back was: within the grow room, and in the hall. */
const PLACES = { room: [0, 2], hall: [0.5, 10] } as const;
type Place = keyof typeof PLACES;

async function newPlayer(browser: Browser, address: string, traced: boolean) {
  const context = await newContext(browser);
  const figures = await visit(browser, context, address, traced);
  await context.close();
  return figures;
}

async function newContext(browser: Browser) {
  const context = await browser.newContext();
  // The compiler of these scripts marks named functions with it.
  await context.addInitScript('globalThis.__name = (f) => f');
  await context.addInitScript(withoutShaders);
  await context.addInitScript(waitForPlay);
  return context;
}

/** A career is begun, saved at this place and left. */
async function playerBack(browser: Browser, address: string, traced: boolean, place: Place) {
  const context = await newContext(browser);
  const page = await context.newPage();
  await open(page, address);
  // A new game waits for the city, and begins at the entrance.
  await page.waitForFunction(() => Boolean(globalThis.valtrop?.street), null, { polling: 100 });
  await page.locator('#modalCard [data-mode=kariera]').dispatchEvent('click');
  await page.waitForTimeout(3000);
  await page.evaluate(async ([x, z]) => {
    globalThis.valtrop?.fps.player.pos.set(x, 0, z);
    await globalThis.valtrop?.save(true);
  }, PLACES[place]);
  // Its window stays, or the browser would be busy with opening another.
  await page.goto('about:blank');
  const figures = await visit(browser, context, address, traced);
  await context.close();
  return figures;
}

async function open(page: Page, address: string) {
  // Asking the page would take its time.
  const play = page.waitForEvent('console', { predicate: (m) => m.text() === 'playable', timeout: 600_000 });
  await page.goto(address);
  await play;
}

/** Tracing tells the processor time, and takes some itself. */
async function visit(browser: Browser, context: BrowserContext, address: string, traced: boolean) {
  const page = await context.newPage();
  // The browser is still busy with the new window.
  await page.waitForTimeout(1000);
  const network = await context.newCDPSession(page);
  await network.send('Network.enable');
  let bytes = 0;
  network.on('Network.loadingFinished', ({ encodedDataLength }) => {
    bytes += encodedDataLength;
  });
  if (traced)
    await browser.startTracing(page, { categories: ['toplevel', 'devtools.timeline', 'blink.user_timing'] });
  await open(page, address);
  const seconds = Number(await page.evaluate(() => globalThis.playable)) / 1000;
  const trace = traced ? measured(JSON.parse(String(await browser.stopTracing())).traceEvents) : NO_TRACE;
  return { seconds, bytes, ...trace };
}

const NO_TRACE = { work: Number.POSITIVE_INFINITY, block: Number.POSITIVE_INFINITY };

interface TraceEvent {
  name: string;
  ph: string;
  pid: number;
  tid: number;
  /** Microseconds: when it began, and its processor time. */
  ts: number;
  tdur?: number;
  args: { name?: string };
}

/** Processor time of the page, of decoding and of the network until play, and the page's longest block. */
function measured(events: TraceEvent[]) {
  const thread = ({ pid, tid }: TraceEvent) => `${pid}/${tid}`;
  const names = new Map<string, string>();
  for (const e of events) if (e.name === 'thread_name') names.set(thread(e), e.args.name ?? '');
  const end = events.find((e) => e.name === 'playable')?.ts ?? Number.POSITIVE_INFINITY;
  let work = 0;
  let block = 0;
  for (const e of events) {
    if (e.ph !== 'X' || !e.tdur || e.ts > end) continue;
    const name = names.get(thread(e)) ?? '';
    const task = e.name === TASK;
    if (task && name === PAGE) block = Math.max(block, e.tdur);
    if (task ? name === PAGE || NETWORK.test(name) : name !== PAGE && DECODE.test(e.name)) work += e.tdur;
  }
  return { work: work / 1_000_000, block: block / 1000 };
}

export default async function load(): Promise<Figure[]> {
  const outDir = await mkdtemp(join(tmpdir(), 'valtrop-'));
  await build({ logLevel: 'error', build: { outDir } });
  const server = await preview({ build: { outDir }, preview: { port: 0, host: '127.0.0.1' } });
  const browser = await chromium.launch({
    executablePath: findChromium(),
    args: [...SOFTWARE_GL, PLAIN_PAGE],
  });
  const address = server.resolvedUrls?.local[0] ?? '';
  /** Of several visits the quickest: the others were held up by whatever else the machine does. */
  async function quickest(once: (traced: boolean) => ReturnType<typeof visit>) {
    const visits: Awaited<ReturnType<typeof visit>>[] = [];
    for (let i = 0; i < VISITS; i++) visits.push(await once(i === 0));
    const least = (of: 'seconds' | 'work' | 'block') => Math.min(...visits.map((v) => v[of]));
    return { seconds: least('seconds'), work: least('work'), block: least('block'), bytes: visits[0].bytes };
  }
  const times = (who: string, { seconds, work }: { seconds: number; work: number }): Figure[] => [
    { what: `from page load to the first playable frame, ${who}`, value: seconds, unit: 's', limit: 3 },
    { what: 'the same, in processor time', value: work, unit: 's', limit: 3 },
  ];
  try {
    const fresh = await quickest((traced) => newPlayer(browser, address, traced));
    return [
      ...times('new player', fresh),
      { what: 'longest time that the loading card waits', value: fresh.block, unit: 'ms', limit: 100 },
      { what: 'sent before the game can be played', value: fresh.bytes / MB, unit: 'MB', limit: 12 },
      ...times(
        'back in the grow room',
        await quickest((traced) => playerBack(browser, address, traced, 'room')),
      ),
      ...times('back in the hall', await quickest((traced) => playerBack(browser, address, traced, 'hall'))),
    ];
  } finally {
    await browser.close();
    await server.close();
    await rm(outDir, { recursive: true });
  }
}
