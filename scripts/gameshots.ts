// Pictures of the running game from places where a player stands or looks.
import { readFile } from 'node:fs/promises';
import type { Page } from 'playwright';

interface Place {
  /** Where the player stands and looks: x, z, yaw and pitch in radians. Missing: the overview. */
  stand?: [x: number, z: number, yaw: number, pitch?: number];
  /** A pot place seen from the overview's flight to it. */
  spot?: number;
  /** The plant panel's tab. */
  tab?: string;
  /** A screen over the page. */
  screen?: string;
  /** With the panels, as the player sees the page. */
  page?: boolean;
}

export const PLACES: Record<string, Place> = {
  page: { page: true },
  overview: {},
  plant: { spot: 9 },
  'plant-page': { spot: 9, page: true },
  ...Object.fromEntries(
    ['zdrowie', 'opieka', 'trening', 'genetyka'].map((tab) => [tab, { spot: 9, tab, page: true }]),
  ),
  ...Object.fromEntries(
    ['storage', 'drying', 'trim', 'shop', 'menu'].map((screen) => [screen, { screen, page: true }]),
  ),
  door: { stand: [1.4, 3.4, 0.35, -0.12] },
  desk: { stand: [-1.0, 1.6, 2.5, -0.3] },
  shelf: { stand: [-2.6, 2.0, 1.57, -0.15] },
  rack: { stand: [2.4, 2.0, -1.57, -0.05] },
  tent1: { stand: [-3.6, -1.1, 0, -0.3] },
  tent2: { stand: [-1.2, -1.1, 0, -0.3] },
  tent3: { stand: [1.2, -1.1, 0, -0.3] },
  backdoor: { stand: [2.4, -2.6, 0, 0] },
  // The city
  hall: { stand: [0.3, 13.2, 0.15, -0.05] },
  counter: { stand: [0.6, 5.9, Math.PI - 0.2, -0.05] },
  front: { stand: [3.5, 22.5, 0.25, 0.08] },
  west: { stand: [14, 24.3, 1.45, 0.02] },
  east: { stand: [14, 24.3, -1.5, 0.02] },
  bridge: { stand: [43.7, 15.6, 0.1, -0.03] },
  park: { stand: [-32, 25.5, Math.PI, 0] },
  yard: { stand: [0, -5.5, 0.2, -0.03] },
  loop: { stand: [17.3, -8, 0.2, 0] },
};

/** Places of the caller's own: `x,z,yaw,pitch` for each, with a semicolon between; called stand1, stand2 … */
const stands = (list = ''): Record<string, Place> =>
  Object.fromEntries(
    list
      .split(';')
      .filter(Boolean)
      .map((text, i) => [`stand${i + 1}`, { stand: text.split(',').map(Number) as Place['stand'] }]),
  );

/** The start screen's buttons. */
const GAMES: Record<string, string> = {
  quick: '[data-demo="1"]',
  ogrod: '[data-demo="0"]:not([data-mode])',
  kariera: '[data-mode="kariera"]',
};
const PATIENCE = { timeout: 300_000 };

/** Puts a saved game where the page looks for it. */
async function store(page: Page, text: string) {
  await page.evaluate(
    (save) =>
      new Promise<void>((resolve, reject) => {
        const open = indexedDB.open('valtrop3d', 1);
        open.onupgradeneeded = () => open.result.createObjectStore('s');
        open.onerror = () => reject(open.error);
        open.onsuccess = () => {
          const work = open.result.transaction('s', 'readwrite');
          work.objectStore('s').put(save, 'save');
          work.oncomplete = () => {
            open.result.close();
            resolve();
          };
        };
      }),
    text,
  );
}

const isReady = () => globalThis.valtrop?.G && document.getElementById('overlay')?.hidden;
/** A saved game may be walked in before there is a city, behind the loading card. */
const hasCity = () => globalThis.valtrop?.D && document.getElementById('overlay')?.hidden;

/** Opens the game that was asked for: one of the start screen's, or a saved one from its file or its text. */
export async function openGame(
  page: Page,
  origin: string,
  { game = 'quick', saved, quality = 'high' }: Options,
) {
  await page.addInitScript((q) => {
    localStorage.setItem('vt3d-q', q);
    localStorage.setItem('vt3d-lang', 'pl');
  }, quality);
  await page.goto(origin);
  await page.waitForFunction(isReady, null, PATIENCE);
  if (!saved && GAMES[game]) {
    await page.locator(`#modalCard ${GAMES[game]}`).dispatchEvent('click', undefined, PATIENCE);
    await page.waitForTimeout(500);
  } else {
    await store(page, saved ?? (await readFile(game, 'utf8')));
    await page.reload();
    await page.waitForFunction(isReady, null, PATIENCE);
  }
  await page.waitForFunction(
    () => document.getElementById('overlay')?.hidden && !globalThis.valtrop?.view.modal,
    null,
    PATIENCE,
  );
}

/** In the page: stops the game and brings the player, or the overview's camera, to a place. */
export function goTo({ stand, spot, tab, screen, hour }: Place & { hour?: string }) {
  const v = globalThis.valtrop;
  if (!v) return;
  globalThis.__freeze = true;
  if (hour) {
    const at = Math.floor(v.G.day) + Number(hour) / 24;
    v.G.day = at;
    v.G.clk = at;
  }
  document.querySelector<HTMLElement>('#modalCard [data-act=close]')?.click();
  if (v.walk !== Boolean(stand)) v.setWalk(Boolean(stand));
  for (const card of ['pause', 'toast']) document.getElementById(card)?.setAttribute('hidden', '');
  if (!stand && spot === undefined) document.getElementById('roomBtn')?.click();
  if (spot !== undefined) {
    v.view.tab = (tab ?? 'stan') as typeof v.view.tab;
    v.select(spot);
    v.focusSpot(spot);
  }
  if (stand) {
    const [x, z, yaw, pitch = 0] = stand;
    Object.assign(v.fps.player, { yaw, pitch });
    v.fps.player.pos.set(x, 0, z);
    v.fps.update(0.01, true);
  }
  v.G.speed = 0;
  v.frame(stand ? 2 : 40);
  if (screen) v.openModal(screen);
}

/** In the page: lets the game draw as it does for the player, for so many frames, and stops it again. */
export async function drawFrames(n: number) {
  globalThis.__freeze = false;
  for (let i = 0; i < n; i++) await new Promise(requestAnimationFrame);
  globalThis.__freeze = true;
  // Nobody holds the pointer here.
  document.getElementById('pause')?.setAttribute('hidden', '');
}
/** Daylight follows the hour slowly. */
const DAYLIGHT = 25;

type Options = Record<string, string>;

/** Gives what is wrong with the names, or nothing. */
export async function shootGame(
  page: Page,
  origin: string,
  names: string[],
  options: Options,
  keep: (name: string, picture: Buffer) => Promise<void>,
): Promise<string> {
  const own = stands(options.stand);
  const places = { ...PLACES, ...own };
  const wrong = names.find((n) => !places[n]);
  if (wrong) return `There is no place named "${wrong}". There are: ${Object.keys(places).join(', ')}`;
  await openGame(page, origin, options);
  const { hour } = options;
  const chosen = [...names, ...Object.keys(own).filter((n) => !names.includes(n))];
  for (const name of chosen.length ? chosen : Object.keys(PLACES)) {
    const place = places[name];
    await page.evaluate(goTo, { ...place, hour });
    if (place.stand) await page.waitForFunction(hasCity, null, PATIENCE);
    await page.evaluate(drawFrames, hour && place.stand ? DAYLIGHT : 2);
    // What is prepared between frames would leave a game that stands still without a picture.
    await page.evaluate(() => {
      globalThis.__freeze = false;
    });
    const target = place.page ? page : page.locator('#c');
    await keep(`game-${name}`, await target.screenshot(PATIENCE));
  }
  return '';
}
