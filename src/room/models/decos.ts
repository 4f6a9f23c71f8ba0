import type { Group } from 'three';
import { copyOf } from './copies';
import { boombox, cactus, fairyLights, lavaLamp, posterTube } from './ornaments';

const BUILDERS = new Map<string, () => Group>([
  ['lava', lavaLamp],
  ['radio', boombox],
  ['cactus', cactus],
  ['lights', fairyLights],
]);

/** Ids of posters: a p and the poster's name with its capital letter. */
const DECO_POSTER = /^p[A-Z]/;

/** The model of a row of `DECOS`: what stands on the floor as it is, a poster rolled up; null for other ids. */
export function decoModel(id: string): Group | null {
  if (DECO_POSTER.test(id)) return copyOf('poster', posterTube);
  const build = BUILDERS.get(id);
  return build ? copyOf(`deco:${id}`, build) : null;
}
