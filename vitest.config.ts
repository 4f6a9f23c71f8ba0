import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { findChromium, SOFTWARE_GL } from './scripts/chromium.mjs';

// Logic runs in Node. Whatever needs a canvas, WebGL or the page is named *.page.test.ts and runs in Chromium. Tests in
// test/ without that name drive a browser of their own. These kinds follow one another: all of them draw in software,
// and would keep each other waiting.
const PAGE = '**/*.page.test.ts';

export default defineConfig({
  test: {
    projects: [
      {
        extends: './vite.config.ts',
        test: {
          name: 'node',
          environment: 'node',
          include: ['{src,scripts,content}/**/*.test.ts'],
          exclude: [PAGE],
          testTimeout: 30_000,
          // No test may lean on the one before it.
          sequence: { groupOrder: 0, shuffle: { tests: true } },
        },
      },
      {
        extends: './vite.config.ts',
        test: {
          name: 'page',
          include: [`{src,test}/${PAGE}`],
          // They share the browser's storage, focus and pointer.
          fileParallelism: false,
          testTimeout: 120_000,
          hookTimeout: 240_000,
          // A machine without a graphics card may stall for longer than a test waits.
          retry: 1,
          sequence: { groupOrder: 1 },
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            viewport: { width: 480, height: 270 },
            provider: playwright({ launchOptions: { executablePath: findChromium(), args: SOFTWARE_GL } }),
            instances: [{ browser: 'chromium' }],
          },
        },
      },
      {
        extends: './vite.config.ts',
        test: {
          name: 'game',
          environment: 'node',
          include: ['test/**/*.test.ts'],
          exclude: [PAGE],
          fileParallelism: false,
          retry: 2,
          testTimeout: 300_000,
          hookTimeout: 120_000,
          sequence: { groupOrder: 2 },
        },
      },
    ],
  },
});
