// Pictures of the page samples: node scripts/run.mjs test/studio/page-shots.ts [samples] [--size=1440x900,844x390] [--out=shots]
// A size below 900 pixels is taken as a phone's.
import { mkdir } from 'node:fs/promises';
import { join } from 'node:path';
import { openPage } from '../../scripts/page';

const words = process.argv.slice(2);
/**
 * Finds the first word that starts with the name and an equals sign: --size=844x390 gives
 * "844x390". If there is none, the fallback counts.
 */
const option = (name: string, otherwise: string) =>
  words.find((w) => w.startsWith(`--${name}=`))?.split('=')[1] ?? otherwise;
/**
 * Whatever does not start with two dashes is the name of a sample.
 */
const samples = words.filter((w) => !w.startsWith('--'));
const out = option('out', 'shots');
await mkdir(out, { recursive: true });

const { page, origin, close } = await openPage();
/**
 * The opened page serves only to reach its browser; the pictures are taken in contexts of their
 * own.
 */
const browser = page.context().browser();
if (!browser) throw new Error('The page has no browser.');
for (const size of option('size', '1440x900').split(',')) {
  const [width, height] = size.split('x').map(Number);
  // The shorter side decides: 844x390 has 390 and counts as a phone, 1440x900 has 900 and does
  // not.
  const phone = Math.min(width, height) < 600;
  const deviceScaleFactor = Number(option('zoom', '1'));
  // Touch and mobile mode are fixed when a context is made, so each size needs a new one.
  const context = await browser.newContext({
    viewport: { width, height },
    deviceScaleFactor,
    hasTouch: phone,
    isMobile: phone,
    // Nothing is caught half way in.
    reducedMotion: 'reduce',
  });
  const tab = await context.newPage();
  tab.on('pageerror', (e) => console.error(e.message));
  for (const sample of samples) {
    await tab.goto(`${origin}/test/studio/page-samples.html?show=${sample}`);
    // The mere presence of data-ready is enough, even with an empty value.
    await tab.waitForFunction(() => document.documentElement.dataset.ready !== undefined);
    await tab.waitForTimeout(50);
    const file = join(out, `${sample}-${size}.png`);
    await tab.screenshot({ path: file });
    console.log(file);
  }
  await context.close();
}
await close();
