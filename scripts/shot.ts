// Pictures of the game and of its parts. Without words it says what can be photographed.
import { mkdir, readdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { openPage } from './page';

const SETS = 'test/studio/sets';
const words = process.argv.slice(2);
const [set] = words.filter((w) => !w.startsWith('--'));
const options = Object.fromEntries(
  words.filter((w) => w.startsWith('--')).map((w) => w.slice(2).split(/=(.*)/s).slice(0, 2)),
);
const out = options.out ?? 'shots';

if (!set) {
  const names = (await readdir(SETS)).map((f) => f.replace('.ts', ''));
  console.log(
    `npm run shot -- SET [--size=960x540] [--out=shots] [--any=value for the set]\nSets: ${names.join(', ')}`,
  );
  process.exit(0);
}

await mkdir(out, { recursive: true });
const { page, origin, close } = await openPage();
const finished = new Promise<string>((resolve) => {
  void page.exposeFunction('pictureDone', resolve);
  page.on('pageerror', (e) => resolve(e.stack ?? e.message));
});
await page.exposeFunction('keepPicture', async (name: string, url: string) => {
  const file = join(out, `${name}.png`);
  await writeFile(file, Buffer.from(url.split(',')[1], 'base64'));
  console.log(file);
});
await page.goto(`${origin}/test/studio/index.html?${new URLSearchParams({ ...options, set })}`);
const error = await finished;
await close();
if (error) {
  console.error(error);
  process.exit(1);
}
process.exit(0);
