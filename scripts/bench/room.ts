// How many things the graphics card is told to draw for the grow room at its fullest: every place planted, shelves, rack
// and walls full, one plant selected and throwing its shadow.
import type { Figure } from '../bench';
import { openPage } from '../page';

export default async function (): Promise<Figure[]> {
  const { page, origin, close } = await openPage(480, 270);
  try {
    // Any page of the server that runs nothing of its own.
    await page.goto(`${origin}/package.json`);
    const calls = await page.evaluate(async () => {
      const studio = '/test/studio/growroom.ts';
      const { growRoom, fullRoom, OVERVIEW } = (await import(
        studio
      )) as typeof import('../../test/studio/growroom');
      const { show, draw } = await growRoom(480, 270);
      await show(fullRoom(), 9);
      return draw(OVERVIEW, false);
    });
    return [{ what: 'draw calls of the full grow room', value: calls, unit: '', limit: 250 }];
  } finally {
    await close();
  }
}
