// The picture of all leaves: a large cell for each kind in two rows, and below them the same for far away.
import { leafy } from './leafy';
import { type Cell, placeOf, saved, sheet } from './sheet';
import type { Spray } from './spray';

const NEAR = 512;
const FAR = 256;
const WIDTH = 2 * NEAR;
const HEIGHT = 2 * NEAR + FAR;
const QUALITY = 78;

const cell = (i: number, far: boolean): Cell =>
  far
    ? { x: i * FAR, y: 2 * NEAR, side: FAR }
    : { x: (i % 2) * NEAR, y: Math.floor(i / 2) * NEAR, side: NEAR };

export const leafPlace = (i: number, far: boolean) => placeOf(cell(i, far), WIDTH, HEIGHT);

export async function foliage(sprays: readonly Spray[]): Promise<Uint8Array> {
  const cells = [false, true].flatMap((far) =>
    sprays.map((spray, i) => ({ ...cell(i, far), far, picture: leafy(spray) })),
  );
  return saved(await sheet(cells, WIDTH, HEIGHT), WIDTH, HEIGHT, QUALITY);
}
