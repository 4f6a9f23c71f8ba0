// The project served by Vite and a Chromium to look at it: what pictures and page benchmarks start from.
import { chromium } from 'playwright';
import { createServer } from 'vite';
import { findChromium, SOFTWARE_GL } from './chromium.mjs';

export async function openPage(width = 960, height = 540) {
  const server = await createServer({
    logLevel: 'error',
    server: { port: 0, host: '127.0.0.1', hmr: false, watch: null },
  });
  await server.listen();
  const address = server.httpServer?.address();
  if (!address || typeof address === 'string') throw new Error('The server has no port.');
  const browser = await chromium.launch({ executablePath: findChromium(), args: SOFTWARE_GL });
  // However small the window, the screen is a computer's: a phone's would take from the picture at quality high.
  const page = await browser.newPage({ viewport: { width, height }, screen: { width: 1920, height: 1080 } });
  page.on('console', (m) => {
    if (m.type() === 'error' || m.type() === 'warning') console.error(`[page] ${m.text()}`);
  });
  return {
    page,
    origin: `http://127.0.0.1:${address.port}`,
    async close() {
      await browser.close();
      await server.close();
    },
  };
}
