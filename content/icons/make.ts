// The icons of the catalogues in public/img/, photographed from the game's own models.
import sharp from 'sharp';
import { openPage } from '../../scripts/page';
import { publish } from '../kit/publish';
import { choose } from '../kit/tools';
import type { Icons } from './page';

const SIDE = 256;
const BORDER = 8;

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

/** Cuts off what is empty, fits the rest into the square and lets its outline glow. */
async function icon(photograph: Buffer) {
  const inner = SIDE - 2 * BORDER;
  const thing = await sharp(await sharp(photograph).trim().toBuffer())
    .resize(inner, inner, { fit: 'contain', background: '#0000' })
    .extend({ top: BORDER, bottom: BORDER, left: BORDER, right: BORDER, background: '#0000' })
    .png()
    .toBuffer();
  // On the shop's dark panels a black thing would otherwise have no edge. Glass stays clear: only the outside glows.
  const outside = await sharp(thing)
    .extractChannel('alpha')
    .threshold(30)
    .negate()
    .blur(0.8)
    .png()
    .toBuffer();
  const glow = await sharp(await sharp(thing).extractChannel('alpha').blur(5).linear(0.4, 0).png().toBuffer())
    .composite([{ input: outside, blend: 'multiply' }])
    .extractChannel(0)
    .toBuffer();
  const halo = await sharp({ create: { width: SIDE, height: SIDE, channels: 3, background: '#ebe3d0' } })
    .joinChannel(glow)
    .png()
    .toBuffer();
  return sharp(halo)
    .composite([{ input: thing }])
    .webp({ quality: 88, alphaQuality: 95, effort: 6 })
    .toBuffer();
}
