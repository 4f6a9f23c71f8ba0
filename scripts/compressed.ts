// `vite preview` compresses every file anew for every visitor, which holds a game of this size up by half a second. Here
// it is done once, as web hosts do.
import { readFile } from 'node:fs/promises';
import { extname, join, resolve } from 'node:path';
import { promisify } from 'node:util';
import { gzip } from 'node:zlib';
import type { Plugin } from 'vite';

const TYPES: Record<string, string> = {
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.json': 'application/json',
  '.wasm': 'application/wasm',
};

export function compressed(): Plugin {
  return {
    name: 'compressed',
    configurePreviewServer({ config, middlewares }) {
      const folder = resolve(config.root, config.build.outDir);
      const files = new Map<string, Promise<Buffer>>();
      middlewares.use(async ({ url = '', headers }, answer, next) => {
        const { pathname } = new URL(url, 'http://localhost');
        const type = TYPES[extname(pathname)];
        if (!type || !headers['accept-encoding']?.includes('gzip')) return next();
        if (!files.has(pathname)) files.set(pathname, readFile(join(folder, pathname)).then(promisify(gzip)));
        try {
          const body = await files.get(pathname);
          answer.setHeader('Content-Type', type);
          answer.setHeader('Content-Encoding', 'gzip');
          answer.end(body);
        } catch {
          // There is no such file; the server knows what to say then.
          files.delete(pathname);
          next();
        }
      });
    },
  };
}
