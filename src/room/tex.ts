// The photo textures of floors, walls and streets: loaded once before anything is built, handed out by name.
import { RepeatWrapping, SRGBColorSpace, Texture } from 'three';
import { LITE } from './levels';
import { SETS, type TexName, texPictures } from './texfiles';

export interface TexSet {
  map: Texture;
  normalMap: Texture;
}

const sets = new Map<TexName, Promise<void>>();
const loaded = new Map<TexName, TexSet>();

/** Always completes: a set of which a file is missing is then missing too. What is there or on its way is not asked for again. */
export async function preloadTex() {
  for (const name of SETS) if (!sets.has(name)) sets.set(name, preload(name));
  await Promise.all(sets.values());
}

async function preload(name: TexName) {
  try {
    const [map, normalMap] = (await texPictures(name)).map(texture);
    map.colorSpace = SRGBColorSpace;
    loaded.set(name, { map, normalMap });
  } catch {
    sets.delete(name);
    console.warn(`The texture set "${name}" is missing.`);
  }
}

function texture(picture: ImageBitmap): Texture {
  const made = new Texture(picture);
  // The files stand upside down already.
  made.flipY = false;
  made.wrapS = made.wrapT = RepeatWrapping;
  // Floors and streets are seen at a low angle, where they would blur into a grey band.
  made.anisotropy = LITE ? 2 : 8;
  made.needsUpdate = true;
  return made;
}

/**
 * Textures of the caller's own, repeated `f` times each way; the pair is kept in their user data as `f`. All of
 * them share the loaded pictures. Nothing when the set is missing: the caller then paints something itself.
 */
export function texSet(name: TexName, f: [number, number]): TexSet | undefined {
  const set = loaded.get(name);
  return set && { map: own(set.map, f), normalMap: own(set.normalMap, f) };
}

function own(texture: Texture, f: [number, number]) {
  const copy = texture.clone();
  copy.repeat.set(...f);
  copy.userData.f = f;
  return copy;
}
