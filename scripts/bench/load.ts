// From opening the built page to the first frame that can be played, and what is sent until then. Compiling shaders is
// left out: how long it takes depends on the player's graphics card, and in software it takes longest of all.
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Browser, chromium } from 'playwright';
import { build, preview } from 'vite';
import type { Figure } from '../bench';
import { findChromium, SOFTWARE_GL } from '../chromium.mjs';

const VISITS = 3;
/** Without a graphics card, painted textures take half a minute otherwise. */
const CPU_CANVAS = '--disable-accelerated-2d-canvas';
const MB = 1_000_000;

declare global {
  /** When the game could be played, ms. */
  var playable: number | undefined;
}

/** Before the game loads: its shaders are empty, and nothing is drawn with them. */
function emptyShaders() {
  const { prototype } = WebGL2RenderingContext;
  const { shaderSource } = prototype;
  const nothing = () => {};
  Object.assign(prototype, {
    shaderSource(this: WebGL2RenderingContext, shader: WebGLShader) {
      shaderSource.call(this, shader, '#version 300 es\nvoid main() {}');
    },
    drawArrays: nothing,
    drawElements: nothing,
    drawArraysInstanced: nothing,
    drawElementsInstanced: nothing,
  });
}

/** Notes when the second frame begins with nothing covering the page: the first has then been drawn. */
function waitForPlay() {
  let frames = 0;
  const look = () => {
    if (globalThis.valtrop && document.getElementById('overlay')?.hidden) frames++;
    if (frames < 2) requestAnimationFrame(look);
    else globalThis.playable = performance.now();
  };
  look();
}

async function visit(browser: Browser, address: string) {
  const context = await browser.newContext();
  const page = await context.newPage();
  // The compiler of these scripts marks named functions with it.
  await page.addInitScript('globalThis.__name = (f) => f');
  await page.addInitScript(emptyShaders);
  await page.addInitScript(waitForPlay);
  const network = await context.newCDPSession(page);
  await network.send('Network.enable');
  let bytes = 0;
  network.on('Network.loadingFinished', ({ encodedDataLength }) => {
    bytes += encodedDataLength;
  });
  await page.goto(address);
  const ms = await page.waitForFunction(() => globalThis.playable, null, { timeout: 600_000 });
  const figures = { seconds: Number(await ms.jsonValue()) / 1000, bytes };
  await context.close();
  return figures;
}

export default async function load(): Promise<Figure[]> {
  const outDir = await mkdtemp(join(tmpdir(), 'valtrop-'));
  await build({ logLevel: 'error', build: { outDir } });
  const server = await preview({ build: { outDir }, preview: { port: 0, host: '127.0.0.1' } });
  const browser = await chromium.launch({
    executablePath: findChromium(),
    args: [...SOFTWARE_GL, CPU_CANVAS],
  });
  try {
    const visits = [];
    for (let i = 0; i < VISITS; i++) visits.push(await visit(browser, server.resolvedUrls?.local[0] ?? ''));
    // The quickest: the others were held up by whatever else the machine does.
    const seconds = Math.min(...visits.map((v) => v.seconds));
    return [
      { what: 'from page load to the first playable frame', value: seconds, unit: 's', limit: 3 },
      { what: 'sent before the game can be played', value: visits[0].bytes / MB, unit: 'MB', limit: 12 },
    ];
  } finally {
    await browser.close();
    await server.close();
    await rm(outDir, { recursive: true });
  }
}
