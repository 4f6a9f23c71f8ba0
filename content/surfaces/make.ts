// The seamless textures in public/img/tex/.
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { PUBLIC } from '../kit/publish';
import { choose, python } from '../kit/tools';

export default async function makeSurfaces(names: string[]) {
  const here = import.meta.dirname;
  const all = readdirSync(join(here, 'surfaces'))
    .filter((file) => file.endsWith('.py'))
    .map((file) => file.replace('.py', ''));
  python(join(here, 'make.py'), [join(PUBLIC, 'img/tex'), ...choose(names, all)]);
}
