import type { Page } from 'playwright';
import type { Valtrop } from '../src/shell/handle';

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

/**
 * Before the page's scripts run: the game draws nothing, for nobody looks at the picture. That spares the wait for every
 * shader of the city.
 */
export function drawNothing() {
  Object.defineProperty(globalThis, 'valtrop', {
    configurable: true,
    set(game: Valtrop) {
      Object.defineProperty(globalThis, 'valtrop', { value: game, writable: true, configurable: true });
      const { renderer } = game.W;
      renderer.render = (scene, camera) => {
        scene.updateMatrixWorld();
        camera.updateMatrixWorld();
      };
      renderer.compile = () => new Set();
      renderer.compileAsync = (scene) => Promise.resolve(scene);
      renderer.initTexture = () => {};
    },
  });
}
