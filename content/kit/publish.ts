import { mkdir, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

export const PUBLIC = fileURLToPath(new URL('../../public/', import.meta.url));

/** Writes a finished file to the path under which the game loads it. */
export async function publish(path: string, content: string | Uint8Array) {
  const file = join(PUBLIC, path);
  await mkdir(dirname(file), { recursive: true });
  await writeFile(file, content);
}
