import type { Page } from 'playwright';

/** Lets a game that stands still in this page run for some frames. */
export const frames = (n = 3) =>
  new Promise<void>((done) => {
    globalThis.__freeze = false;
    const next = (left: number) => {
      globalThis.__freeze = left === 0;
      if (left) requestAnimationFrame(() => next(left - 1));
      else done();
    };
    next(n);
  });

/** The same from outside, in a browser of the test's own. */
export const runFrames = (page: Page, n = 3) => page.evaluate(frames, n);
