// The icons of the catalogues in public/img/, photographed from the game's own models.
import sharp from 'sharp';
import { openPage } from '../../scripts/page';
import { publish } from '../kit/publish';
import { choose } from '../kit/tools';
import type { Icons } from './page';

const SIDE = 256;
const BORDER = 6;

export default async function makeIcons(names: string[]) {
  const { page, origin, close } = await openPage();
  try {
    await page.goto(`${origin}/content/icons/page.html`);
    await page.waitForFunction(() => 'icons' in window);
    const all = await page.evaluate(() => (window as unknown as { icons: Icons }).icons.names());
    for (const name of choose(names, all)) {
      const url = await page.evaluate((n) => (window as unknown as { icons: Icons }).icons.take(n), name);
      await publish(`img/${name}.webp`, await icon(Buffer.from(url.split(',')[1], 'base64')));
      console.log(`${name}.webp`);
    }
  } finally {
    await close();
  }
}

/** Cuts off what is empty and fits the rest into the square. */
async function icon(photograph: Buffer) {
  const thing = await sharp(photograph).trim().toBuffer();
  const inner = SIDE - 2 * BORDER;
  return sharp(thing)
    .resize(inner, inner, { fit: 'contain', background: '#0000' })
    .extend({ top: BORDER, bottom: BORDER, left: BORDER, right: BORDER, background: '#0000' })
    .webp({ quality: 88, alphaQuality: 95, effort: 6 })
    .toBuffer();
}
