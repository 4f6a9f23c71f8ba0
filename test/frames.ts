import type { Page } from 'playwright';

/** Lets a game that stands still run for some frames. */
export const runFrames = (page: Page, n = 3) =>
  page.evaluate(
    (count) =>
      new Promise<void>((done) => {
        globalThis.__freeze = false;
        const next = (left: number) => {
          globalThis.__freeze = left === 0;
          if (left) requestAnimationFrame(() => next(left - 1));
          else done();
        };
        next(count);
      }),
    n,
  );
