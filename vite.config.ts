import { defineConfig, type Plugin } from 'vite';
import { compressed } from './scripts/compressed.ts';

/** The page asks for the game's modules once it knows its language; here the browser learns of them at once. */
const preloadGame: Plugin = {
  name: 'preload-game',
  transformIndexHtml: {
    order: 'post',
    handler(_page, { bundle = {}, path }) {
      if (path !== '/index.html') return;
      const game = Object.values(bundle).find(
        (file) => file.type === 'chunk' && file.facadeModuleId?.endsWith('src/shell/game.ts'),
      );
      return (
        game && [
          {
            tag: 'link',
            injectTo: 'head',
            attrs: { rel: 'modulepreload', crossorigin: true, href: `./${game.fileName}` },
          },
        ]
      );
    },
  },
};

export default defineConfig({
  // Relative addresses: the built folder also runs from inside an app's web view.
  base: './',
  plugins: [compressed(), preloadGame],
  // Served as they are: they are modules already, and nothing has to be bundled anew when an import is added.
  optimizeDeps: { exclude: ['three', '@dimforge/rapier3d-compat'] },
  build: {
    target: 'es2022',
    assetsInlineLimit: 0,
    // The physics engine carries its binary in its module; it is loaded once the room is up.
    chunkSizeWarningLimit: 4500,
    rollupOptions: { input: { game: 'index.html', plant: 'zrodlo-ostrel.html' } },
  },
});
