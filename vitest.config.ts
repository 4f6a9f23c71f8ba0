import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { findChromium, SOFTWARE_GL } from './scripts/chromium.mjs';

// Logic runs in Node. Whatever needs a canvas, WebGL or the page is named *.page.test.ts and runs in Chromium.
const PAGE = '**/*.page.test.ts';

export default defineConfig({
  test: {
    projects: [
      {
        extends: './vite.config.ts',
        test: {
          name: 'node',
          environment: 'node',
          include: ['{src,test,scripts,content}/**/*.test.ts'],
          exclude: [PAGE],
        },
      },
      {
        extends: './vite.config.ts',
        test: {
          name: 'page',
          include: [`{src,test}/${PAGE}`],
          testTimeout: 60_000,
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
    ],
  },
});
