// Pictures of the game and of its parts. Without words it says what can be photographed.
import { mkdir, readdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { PLACES, shootGame } from './gameshots';
import { openPage } from './page';

const SETS = 'test/studio/sets';
const words = process.argv.slice(2);
const [set, ...places] = words.filter((w) => !w.startsWith('--'));
/**
 * Only the first = divides name from value, so a value may contain more of them: --size=960x540
 * becomes size and 960x540. The slice drops the empty piece that split leaves at the end.
 */
const options: Record<string, string> = Object.fromEntries(
  words.filter((w) => w.startsWith('--')).map((w) => w.slice(2).split(/=(.*)/s).slice(0, 2)),
);
const out = options.out ?? 'shots';

if (!set) {
  const names = (await readdir(SETS)).map((f) => f.replace('.ts', ''));
  console.log(`npm run shot -- game [PLACE …] [--size=1280x720] [--quality=high|low] [--hour=21] [--out=shots]
                [--game=quick|ogrod|kariera|FILE] (FILE: a saved game's text) [--stand='x,z,yaw,pitch;x,z,yaw']
Places: ${Object.keys(PLACES).join(', ')}

npm run shot -- SET [--size=960x540] [--out=shots] [--any=value for the set]
Sets: ${names.join(', ')}`);
  process.exit(0);
}

async function keep(name: string, picture: Buffer) {
  const file = join(out, `${name}.png`);
  await writeFile(file, picture);
  console.log(file);
}

// The folder has to be there before keep writes the first picture.
await mkdir(out, { recursive: true });
const [width, height] = (options.size ?? (set === 'game' ? '1280x720' : '960x540')).split('x').map(Number);
const { page, origin, close } = await openPage(width, height);

/** A studio set takes its own pictures and says when it is done. */
async function shootSet() {
  // Set up before the page is opened, so that neither its end nor an early error is missed. An
  // uncaught error in the page also ends the wait, with its stack as the result.
  const finished = new Promise<string>((resolve) => {
    void page.exposeFunction('pictureDone', resolve);
    page.on('pageerror', (e) => resolve(e.stack ?? e.message));
  });
  // The page hands over a data URL; the picture is the base64 text after the comma.
  await page.exposeFunction('keepPicture', (name: string, url: string) =>
    keep(name, Buffer.from(url.split(',')[1], 'base64')),
  );
  // The set's options travel in the query; set comes last, so an option of that name can't replace
  // it.
  await page.goto(`${origin}/test/studio/index.html?${new URLSearchParams({ ...options, set })}`);
  return finished;
}

/**
 * Both ways give a text, and an empty one means success; any other is printed and makes the exit
 * code 1.
 */
const error = await (set === 'game' ? shootGame(page, origin, places, options, keep) : shootSet());
await close();
if (error) console.error(error);
process.exit(error ? 1 : 0);
