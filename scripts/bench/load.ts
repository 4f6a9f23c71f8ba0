// From opening the built page to the first frame that can be played, and what is sent until then. Shaders and
// drawing are left out: how long they take depends on the player's graphics card, and in software they take longest. The
// wall clock is right on a quiet machine; processor time says the same on a busy one.
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Browser, chromium } from 'playwright';
import { build, preview } from 'vite';
import type { Figure } from '../bench';
import { findChromium, SOFTWARE_GL } from '../chromium.mjs';

const VISITS = 3;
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

async function visit(browser: Browser, address: string) {
  const context = await browser.newContext();
  const page = await context.newPage();
  // The compiler of these scripts marks named functions with it.
  await page.addInitScript('globalThis.__name = (f) => f');
  await page.addInitScript(withoutShaders);
  await page.addInitScript(waitForPlay);
  const network = await context.newCDPSession(page);
  await network.send('Network.enable');
  let bytes = 0;
  network.on('Network.loadingFinished', ({ encodedDataLength }) => {
    bytes += encodedDataLength;
  });
  await browser.startTracing(page, { categories: ['toplevel', 'devtools.timeline', 'blink.user_timing'] });
  // Asking the page would take its time.
  const play = page.waitForEvent('console', { predicate: (m) => m.text() === 'playable', timeout: 600_000 });
  await page.goto(address);
  await play;
  const ms = await page.evaluate(() => globalThis.playable);
  const work = measured(JSON.parse(String(await browser.stopTracing())).traceEvents);
  const figures = { seconds: Number(ms) / 1000, bytes, ...work };
  await context.close();
  return figures;
}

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
  try {
    const visits: Awaited<ReturnType<typeof visit>>[] = [];
    for (let i = 0; i < VISITS; i++) visits.push(await visit(browser, server.resolvedUrls?.local[0] ?? ''));
    // The quickest: the others were held up by whatever else the machine does.
    const least = (of: 'seconds' | 'work' | 'block') => Math.min(...visits.map((v) => v[of]));
    return [
      { what: 'from page load to the first playable frame', value: least('seconds'), unit: 's', limit: 3 },
      { what: 'the same, in processor time', value: least('work'), unit: 's', limit: 3 },
      { what: 'longest time that the loading card waits', value: least('block'), unit: 'ms', limit: 100 },
      { what: 'sent before the game can be played', value: visits[0].bytes / MB, unit: 'MB', limit: 12 },
    ];
  } finally {
    await browser.close();
    await server.close();
    await rm(outDir, { recursive: true });
  }
}
