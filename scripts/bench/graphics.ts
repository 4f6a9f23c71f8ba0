// What a frame costs the graphics card, and the memory that its textures take there. Without a card the picture is drawn
// in software, and the processor time of the browser's graphics process says how much there was to do. How long that
// takes depends on the machine, so it is given as a multiple of one frame that never changes, drawn in turns with the
// game's.
import type { CDPSession, Page } from 'playwright';
import type { Figure } from '../bench';
import { fullShop } from '../fullshop';
import { drawFrames, goTo, openGame, PLACES } from '../gameshots';
import { openPage } from '../page';

type Quality = 'low' | 'high';

/** Smaller than any screen: drawing in software takes long. */
const SIZE = [640, 360] as const;
/** Along the street, in the hall with one's back to the street, and across the grow room. */
const SEEN: { what: string; place: string; most: Record<Quality, number> }[] = [
  { what: 'street', place: 'west', most: { low: 3.2, high: 5 } },
  { what: 'hall', place: 'hall', most: { low: 1.3, high: 1.5 } },
  { what: 'grow room', place: 'door', most: { low: 4.5, high: 5 } },
];
const TEXTURES = {
  garden: { low: 70, high: 220 },
  /** Each kind of goods, each price tag and each machine has a picture of its own. */
  'full shop': { low: 110, high: 280 },
};
const NOON = '13';
/** Until doors, daylight and trees have come to rest. */
const SETTLE = 20;
const TURNS = 5;
const FRAMES = 2;
const MB = 1_000_000;

declare global {
  /** Bytes of every texture that the graphics card holds. */
  var textureBytes: Map<WebGLTexture, number>;
  /** Draws the frame that never changes, so many times, and waits for it. */
  var drawReference: (frames: number) => void;
}

/** Before the game loads. */
function countTextures() {
  const bytes = new Map<WebGLTexture, number>();
  globalThis.textureBytes = bytes;
  const { prototype: gl } = WebGL2RenderingContext;
  const sizes: Record<number, number> = {
    [gl.R8]: 1,
    [gl.RG8]: 2,
    [gl.R16F]: 2,
    [gl.DEPTH_COMPONENT16]: 2,
    [gl.RGBA16F]: 8,
    [gl.RGBA32F]: 16,
  };
  const bindings: Record<number, number> = {
    [gl.TEXTURE_2D]: gl.TEXTURE_BINDING_2D,
    [gl.TEXTURE_3D]: gl.TEXTURE_BINDING_3D,
    [gl.TEXTURE_2D_ARRAY]: gl.TEXTURE_BINDING_2D_ARRAY,
  };
  function note(
    card: WebGL2RenderingContext,
    kind: number,
    format: number,
    levels: number,
    w: number,
    h: number,
    layers = 1,
  ) {
    const texture: WebGLTexture | null = card.getParameter(bindings[kind] ?? gl.TEXTURE_BINDING_CUBE_MAP);
    if (!texture) return;
    let pixels = 0;
    for (let level = 0; level < levels; level++)
      pixels += Math.max(1, w >> level) * Math.max(1, h >> level) * layers;
    const sides = kind in bindings ? 1 : 6;
    bytes.set(texture, pixels * sides * (sizes[format] ?? 4));
  }
  const { texStorage2D, texStorage3D, texImage2D, deleteTexture } = gl;
  Object.assign(gl, {
    texStorage2D(
      this: WebGL2RenderingContext,
      ...[kind, levels, format, w, h]: Parameters<typeof texStorage2D>
    ) {
      note(this, kind, format, levels, w, h);
      texStorage2D.call(this, kind, levels, format, w, h);
    },
    texStorage3D(
      this: WebGL2RenderingContext,
      ...[kind, levels, format, w, h, layers]: Parameters<typeof texStorage3D>
    ) {
      note(this, kind, format, levels, w, h, layers);
      texStorage3D.call(this, kind, levels, format, w, h, layers);
    },
    // Only what is drawn into is made this way.
    texImage2D(this: WebGL2RenderingContext, ...all: number[]) {
      const [kind, level, format, w, h] = all;
      if (all.length === 9 && level === 0) note(this, kind, format, 1, w, h);
      texImage2D.apply(this, all as unknown as Parameters<typeof texImage2D>);
    },
    deleteTexture(this: WebGL2RenderingContext, texture: WebGLTexture | null) {
      if (texture) bytes.delete(texture);
      deleteTexture.call(this, texture);
    },
  });
}

/** In the page: three times a wavy sheet of 150,000 triangles, and under it every pixel shaded once more. */
function makeReference() {
  const canvas = Object.assign(document.createElement('canvas'), { width: 640, height: 360 });
  const gl = canvas.getContext('webgl2');
  if (!gl) throw new Error('There is no WebGL 2.');
  const program = gl.createProgram();
  const add = (kind: number, text: string) => {
    const shader = gl.createShader(kind);
    if (!shader) return;
    gl.shaderSource(shader, `#version 300 es\nprecision highp float;\n${text}`);
    gl.compileShader(shader);
    gl.attachShader(program, shader);
  };
  add(
    gl.VERTEX_SHADER,
    `uniform int across;
    out vec3 at;
    void main() {
      int quad = gl_VertexID / 6;
      int corner = int[6](0, 1, 2, 2, 1, 3)[gl_VertexID % 6];
      vec2 p = vec2(quad % across + corner % 2, quad / across + corner / 2) / float(across) * 2.0 - 1.0;
      at = vec3(p, 0.2 * sin(9.0 * p.x) * cos(7.0 * p.y));
      gl_Position = vec4(p, at.z, 1.0);
    }`,
  );
  add(
    gl.FRAGMENT_SHADER,
    `in vec3 at;
    out vec4 color;
    void main() {
      vec3 normal = normalize(cross(dFdx(at), dFdy(at)));
      float light = 0.0;
      for (int i = 0; i < 12; i++) {
        vec3 lamp = vec3(sin(float(i)), cos(float(i)), 1.0) - at;
        light += max(0.0, dot(normal, normalize(lamp))) / (1.0 + dot(lamp, lamp));
      }
      color = vec4(vec3(pow(light, 0.45)), 1.0);
    }`,
  );
  gl.linkProgram(program);
  gl.useProgram(program);
  const across = gl.getUniformLocation(program, 'across');
  const pixel = new Uint8Array(4);
  globalThis.drawReference = (frames) => {
    for (let i = 0; i < frames; i++) {
      for (const n of [1, 274, 1, 274, 1, 274]) {
        gl.uniform1i(across, n);
        gl.drawArrays(gl.TRIANGLES, 0, 6 * n * n);
      }
    }
    gl.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, pixel);
  };
}

/** In the page: pixels drawn for each of the screen's. */
function sharpness(ratio: number) {
  const v = globalThis.valtrop;
  if (!v) return;
  const { renderer } = v.W;
  renderer.setPixelRatio(ratio);
  v.fx?.setSize(renderer.domElement.clientWidth, renderer.domElement.clientHeight);
}

/** In the page: the game's picture as it stands, with its shadows as often as in play, and waits for it. */
function drawGame(frames: number) {
  const v = globalThis.valtrop;
  if (!v) return;
  const { renderer } = v.W;
  for (let i = 0; i < frames; i++) {
    if (renderer.shadowMap.enabled && i % 2 === 0) renderer.shadowMap.needsUpdate = true;
    v.frameFX();
  }
  const gl = renderer.getContext();
  gl.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, new Uint8Array(4));
}

/** Seconds that the graphics process has worked so far. */
async function worked(browser: CDPSession) {
  const { processInfo } = await browser.send('SystemInfo.getProcessInfo');
  return processInfo.find(({ type }) => type === 'GPU')?.cpuTime ?? 0;
}

async function multiple(page: Page, browser: CDPSession) {
  const work = async (draw: () => Promise<void>) => {
    const before = await worked(browser);
    await draw();
    return (await worked(browser)) - before;
  };
  const multiples: number[] = [];
  for (let turn = 0; turn <= TURNS; turn++) {
    const reference = await work(() => page.evaluate((n) => globalThis.drawReference(n), FRAMES));
    const game = await work(() => page.evaluate(drawGame, FRAMES));
    // The first turn uploads what has not been seen before.
    if (turn) multiples.push(game / reference);
  }
  return multiples.sort((a, b) => a - b)[TURNS >> 1];
}

/** Before the game loads. */
async function prepare(page: Page) {
  // The compiler of these scripts marks named functions with it.
  await page.addInitScript('globalThis.__name = (f) => f');
  await page.addInitScript(countTextures);
}

async function textures(page: Page, game: keyof typeof TEXTURES, quality: Quality): Promise<Figure> {
  const bytes = await page.evaluate(() =>
    [...globalThis.textureBytes.values()].reduce((sum, n) => sum + n, 0),
  );
  return {
    what: `textures, ${game}, ${quality}`,
    value: bytes / MB,
    unit: 'MB',
    limit: TEXTURES[game][quality],
  };
}

async function garden(quality: Quality): Promise<Figure[]> {
  const { page, origin, close } = await openPage(...SIZE);
  try {
    const browser = await page.context().browser()?.newBrowserCDPSession();
    if (!browser) throw new Error('The browser has gone.');
    await prepare(page);
    await openGame(page, origin, { quality });
    await page.evaluate(makeReference);
    const figures: Figure[] = [];
    for (const { what, place, most } of SEEN) {
      await page.evaluate(sharpness, 0.1);
      await page.evaluate(goTo, { ...PLACES[place], hour: NOON });
      await page.evaluate(drawFrames, SETTLE);
      await page.evaluate(sharpness, 1);
      figures.push({
        what: `graphics work, ${what}, ${quality}`,
        value: await multiple(page, browser),
        unit: '×',
        limit: most[quality],
      });
    }
    return [...figures, await textures(page, 'garden', quality)];
  } finally {
    await close();
  }
}

async function shop(quality: Quality): Promise<Figure> {
  const { page, origin, close } = await openPage(...SIZE);
  try {
    await prepare(page);
    // Most textures come one by one while the game is already being played; then it says so.
    const all = page.waitForEvent('console', {
      predicate: (message) => message.text().startsWith('rozgrzewka shaderów:'),
      timeout: 600_000,
    });
    await openGame(page, origin, { saved: fullShop(), quality });
    await all;
    await page.evaluate(goTo, { ...PLACES.hall, hour: NOON });
    await page.evaluate(drawFrames, SETTLE);
    return await textures(page, 'full shop', quality);
  } finally {
    await close();
  }
}

export default async (): Promise<Figure[]> => [
  ...(await garden('low')),
  await shop('low'),
  ...(await garden('high')),
  await shop('high'),
];
