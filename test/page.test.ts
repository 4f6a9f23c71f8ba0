// The whole page as a player's browser opens it, from its own origin alone.
import type { Browser, BrowserContextOptions, Page } from 'playwright';
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { openPage } from '../scripts/page';
import { drawNothing } from './frames';

let studio: Awaited<ReturnType<typeof openPage>>;
/**
 * One browser serves the visits, but each visit opens its own context in it, so neither storage
 * nor routes pass from one test to the next.
 */
let browser: Browser;

beforeAll(async () => {
  studio = await openPage();
  browser = studio.page.context().browser() as Browser;
}, 60_000);
// `studio` is still undefined when `beforeAll` fails, and `?.` keeps that first error from being
// followed by a second.
afterAll(() => studio?.close());

/** Opens the page in a browser of its own. Whatever goes wrong there is listed in `faults`. */
async function visit(prepare: (page: Page) => Promise<unknown>, options: BrowserContextOptions = {}) {
  const context = await browser.newContext({ viewport: { width: 480, height: 270 }, ...options });
  const page = await context.newPage();
  const faults: string[] = [];
  page.on('pageerror', (e) => faults.push(`error: ${e.message}`));
  page.on('console', (m) => {
    if (m.type() === 'error') faults.push(`console: ${m.text()}`);
  });
  page.on('requestfailed', (r) => faults.push(`failed: ${r.url()} ${r.failure()?.errorText}`));
  // A module that does not exist can come back with status 200 and the page's HTML, so the status
  // alone would not show it. Only the document itself may be exactly `text/html`.
  page.on('response', (r) => {
    // The development server answers with the page itself when it has no such file.
    const lost = r.request().resourceType() !== 'document' && r.headers()['content-type'] === 'text/html';
    if (r.status() >= 400 || lost) faults.push(`missing: ${r.url()}`);
  });
  // Addresses such as `data:` and `blob:` do not start with `http` and pass. A request that is
  // stopped here is listed twice, as `elsewhere` and, through `requestfailed`, as `failed`.
  await page.route(
    (url) => url.origin !== studio.origin && url.protocol.startsWith('http'),
    (route) => {
      faults.push(`elsewhere: ${route.request().url()}`);
      return route.abort();
    },
  );
  // Init scripts, routes and listeners must be in place before `goto`, or the first requests and
  // scripts would slip past them.
  await prepare(page);
  await page.goto(studio.origin);
  // `faults` is the live array and goes on filling after the return, so compare it after the waits
  // of a test.
  return { page, faults, close: () => context.close() };
}

it('starts without asking anyone else, and every file is there', { timeout: 300_000 }, async () => {
  const { page, faults, close } = await visit((p) =>
    p.addInitScript(() => localStorage.setItem('vt3d-q', 'low')),
  );
  await page.waitForSelector('#overlay', { state: 'hidden', timeout: 280_000 });
  // The city comes behind the start screen.
  await page.waitForFunction(() => globalThis.valtrop?.street, null, { timeout: 280_000 });
  // A family appears once for each loaded face and its name may carry quotes. Hence the quotes go,
  // and the check asks only that both names are among the rest.
  const fonts = await page.evaluate(async () => {
    await document.fonts.ready;
    return [...document.fonts].filter((f) => f.status === 'loaded').map((f) => f.family.replaceAll('"', ''));
  });
  expect(fonts).toEqual(expect.arrayContaining(['IBM Plex Sans', 'Fraunces']));
  expect(faults).toEqual([]);
  await close();
});

it('who comes back to a start screen finds the game that was begun in another tab', {
  timeout: 120_000,
}, async () => {
  const { page, close } = await visit((p) => p.addInitScript(drawNothing));
  await page.waitForSelector('#overlay', { state: 'hidden', timeout: 60_000 });
  await page.evaluate(async () => {
    // 4321 is a mark: it tells the save written here from the state the page already holds.
    const text = JSON.stringify({ ...valtrop?.G, buds: 4321 });
    const store = indexedDB.open('valtrop3d');
    await new Promise((opened) => {
      store.onsuccess = opened;
    });
    const transaction = store.result.transaction('s', 'readwrite');
    transaction.objectStore('s').put(text, 'save');
    // The success of `put` comes before the commit. Only `oncomplete` means that another
    // connection can read the text.
    await new Promise((written) => {
      transaction.oncomplete = written;
    });
    store.result.close();
    // The page was visible all along, so the event is sent by hand to stand for coming back to the
    // tab.
    document.dispatchEvent(new Event('visibilitychange'));
  });
  await page.waitForFunction(() => valtrop?.G?.buds === 4321 && !valtrop.view.modal, null, {
    timeout: 60_000,
  });
  await close();
});

describe('speaks the language of', { timeout: 60_000 }, () => {
  /** Stands where the game would start: what a first module sees and may ask for. */
  const GAME = `
    import { langMenuHtml, setLang } from '/src/lang/i18n.ts';
    const row = document.createElement('div');
    row.innerHTML = langMenuHtml();
    setLang('auto');
    globalThis.found = {
      lang: document.documentElement.lang,
      first: row.querySelector('button').textContent,
      on: row.querySelector('.on').dataset.v,
      hooked: !/native code/.test(CanvasRenderingContext2D.prototype.fillText),
      kept: localStorage.getItem('vt3d-lang'),
    };`;
  const playGame = (page: Page) =>
    page.route('**/src/shell/game.ts*', (r) => r.fulfill({ contentType: 'text/javascript', body: GAME }));

  // Columns: title, browser locale, stored choice, then the expected page language, text of the
  // first button and marked button. The brackets name what automatic would give: with `en` stored
  // over `de-DE` the page is English, yet the button says Deutsch.
  it.each([
    ['the browser', 'de-DE', null, 'de', 'Automatisch (Deutsch)', 'auto'],
    ['the browser, when the game knows it', 'fr-FR', null, 'en', 'Automatic (English)', 'auto'],
    ['the player', 'de-DE', 'en', 'en', 'Automatic (Deutsch)', 'en'],
    ['the player, Polish', 'de-DE', 'pl', 'pl', 'Automatycznie (Deutsch)', 'pl'],
  ])('%s', async (_, locale, stored, lang, first, on) => {
    const asked: string[] = [];
    const { page, faults, close } = await visit(
      async (p) => {
        p.on('request', (r) => asked.push(r.url()));
        await playGame(p);
        // The function runs in the page and cannot see `stored`, so it comes as an argument. Null
        // writes nothing, like a first visit.
        await p.addInitScript((s) => s && localStorage.setItem('vt3d-lang', s), stored);
      },
      { locale },
    );
    const found = await (await page.waitForFunction('globalThis.found')).jsonValue();
    // `first` and `on` come from a menu built before `setLang('auto')`, `lang` and `kept` are read
    // after it. So the stored choice is gone at once, while the running page keeps its language.
    expect(found).toEqual({ lang, first, on, hooked: lang !== 'pl', kept: null });
    // Polish needs no dictionary request. The others fetch exactly one, so a German page must not
    // load English too.
    expect(asked.filter((url) => /lang\/(en|de)\.ts/.test(url))).toHaveLength(lang === 'pl' ? 0 : 1);
    expect(faults).toEqual([]);
    await close();
  });

  // The language stays `en` while the words fall back to Polish. `faults` is not compared, since
  // the aborted request is bound to be in it.
  it('nobody without its dictionary, and starts all the same', async () => {
    const { page, close } = await visit(
      async (p) => {
        await playGame(p);
        await p.route('**/src/lang/en.ts*', (route) => route.abort());
      },
      { locale: 'en-GB' },
    );
    const found = await (await page.waitForFunction('globalThis.found')).jsonValue();
    expect(found).toMatchObject({ lang: 'en', first: 'Automatycznie (English)' });
    await close();
  });
});

describe('says on the loading card what is wrong', { timeout: 60_000 }, () => {
  const missing = (file: string) => (p: Page) =>
    p.route(`**/src/shell/${file}.ts*`, (route) => route.fulfill({ status: 404 }));

  it.each([
    [
      'without WebGL',
      (p: Page) =>
        p.addInitScript(() => {
          // Only kinds such as `webgl` and `webgl2` give null. A `2d` context still comes from the
          // real method, called on the same canvas.
          HTMLCanvasElement.prototype.getContext = new Proxy(HTMLCanvasElement.prototype.getContext, {
            apply: (get, canvas, [kind, ...more]) =>
              kind.startsWith('webgl') ? null : Reflect.apply(get, canvas, [kind, ...more]),
          });
        }),
      /^This browser .* another browser\.$/,
    ],
    ['when a module is missing', missing('game'), /Wczytaj stronę .* reload the page\..* Seite neu\.$/],
    ['when every module is missing', missing('main'), /Wczytaj stronę .* reload the page\..* Seite neu\.$/],
  ])('%s', async (_, prepare, words) => {
    const { page, close } = await visit(prepare, { locale: 'en-GB' });
    const line = page.locator('#overlay p');
    await expect.poll(() => line.textContent(), { timeout: 40_000 }).toMatch(words);
    // `textContent` also reads hidden elements, so matching words do not prove that the player
    // sees them.
    expect(await line.isVisible()).toBe(true);
    await close();
  });
});
