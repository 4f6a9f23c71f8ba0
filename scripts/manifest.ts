// The list of everything in the built folder. An app that carries the game can see by it what an update has changed.
import { createHash } from 'node:crypto';
import { readdir, readFile, writeFile } from 'node:fs/promises';
import { join, relative, resolve, sep } from 'node:path';
import type { Plugin } from 'vite';

const NAME = 'app-manifest.json';
/** Of this file, and of the oldest app that can run the game. */
const FORMAT = 1;
const MIN_APK = 1;

interface Listed {
  /** SHA-256. */
  h: string;
  /** Bytes. */
  s: number;
}

export function manifest(): Plugin {
  let root = '';
  let folder = '';
  return {
    name: 'manifest',
    apply: 'build',
    configResolved(config) {
      root = config.root;
      folder = resolve(root, config.build.outDir);
    },
    async writeBundle() {
      const { version } = JSON.parse(await readFile(join(root, 'package.json'), 'utf8'));
      const about = { format: FORMAT, build: new Date().toISOString(), game: version, minApk: MIN_APK };
      await writeFile(join(folder, NAME), JSON.stringify({ ...about, files: await filesIn(folder) }));
    },
  };
}

/** Every file in the folder but the list itself, by its path. */
async function filesIn(folder: string): Promise<Record<string, Listed>> {
  const found = await readdir(folder, { recursive: true, withFileTypes: true });
  const paths = found
    .filter((entry) => entry.isFile())
    .map((entry) => relative(folder, join(entry.parentPath, entry.name)).replaceAll(sep, '/'))
    .filter((path) => path !== NAME)
    .sort();
  const files: Record<string, Listed> = {};
  for (const path of paths) {
    const content = await readFile(join(folder, path));
    files[path] = { h: createHash('sha256').update(content).digest('hex'), s: content.length };
  }
  return files;
}
