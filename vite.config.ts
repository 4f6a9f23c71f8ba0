import { defineConfig } from 'vite';

export default defineConfig({
  // Relative addresses: the built folder also runs from inside an app's web view.
  base: './',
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
