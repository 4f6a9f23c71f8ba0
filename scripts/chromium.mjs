// Finds the Chromium that tests, pictures and benchmarks drive.
import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome', 'chrome'];

/** WebGL 2 without a graphics card. */
export const SOFTWARE_GL = [
  '--use-angle=swiftshader',
  '--enable-unsafe-swiftshader',
  '--ignore-gpu-blocklist',
  // Textures are painted by the processor anyway: through the software graphics driver they take many times as long.
  '--disable-accelerated-2d-canvas',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-sync',
  '--disable-quic',
  '--no-first-run',
];

function runnable(file) {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

/** The setting CHROMIUM wins, then the PATH; undefined when there is none. */
export function findChromium() {
  const chosen = process.env.CHROMIUM;
  if (chosen) return runnable(chosen) ? chosen : undefined;
  for (const folder of (process.env.PATH ?? '').split(delimiter))
    for (const name of NAMES) if (folder && runnable(join(folder, name))) return join(folder, name);
  return undefined;
}
