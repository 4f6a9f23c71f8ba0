import { defineConfig, type Plugin } from 'vite';
import { compressed } from './scripts/compressed.ts';
import { manifest } from './scripts/manifest.ts';

/** The page asks for the game's modules one after the other; here the browser learns of all of them at once. */
const preloadGame: Plugin = {
  name: 'preload-game',
  transformIndexHtml: {
    order: 'post',
    handler(page, { bundle = {}, path }) {
      if (path !== '/index.html') return;
      const files = new Set<string>();
      for (const file of Object.values(bundle)) {
        if (file.type !== 'chunk' || !/src\/shell\/(renderer|game)\.ts$/.test(file.facadeModuleId ?? ''))
          continue;
        for (const name of [file.fileName, ...file.imports]) if (!page.includes(name)) files.add(name);
      }
      return [...files].map((name) => ({
        tag: 'link',
        injectTo: 'head',
        attrs: { rel: 'modulepreload', crossorigin: true, href: `./${name}` },
      }));
    },
  },
};

export default defineConfig({
  // Relative addresses: the built folder also runs from inside an app's web view.
  base: './',
  plugins: [compressed(), preloadGame, manifest()],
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
