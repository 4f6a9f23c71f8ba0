// The photo textures of floors, walls and streets: loaded once before anything is built, handed out by name.
import { RepeatWrapping, SRGBColorSpace, Texture } from 'three';
import { recall } from '../core/browserstore';

const SETS = [
  'posadzka',
  'wallgrow',
  'wood',
  'brick',
  'plaster',
  'beton',
  'chodnik',
  'asfalt',
  'bruk',
] as const;
export type TexName = (typeof SETS)[number];

export interface TexSet {
  map: Texture;
  normalMap: Texture;
}

const page = typeof window === 'object';

/** A finger for a pointer, or a screen too small for anything else. */
export const PHONE =
  page && (matchMedia('(pointer: coarse)').matches || Math.min(screen.width, screen.height) < 700);

/** Small textures, light trees and fewer things along the street; fixed until the next page load. */
export const LITE = PHONE || (page && recall('vt3d-q') === 'low');

const sets = new Map<TexName, Promise<void>>();
const loaded = new Map<TexName, TexSet>();

/** Always completes: a set of which a file is missing is then missing too. What is there or on its way is not asked for again. */
export async function preloadTex() {
  for (const name of SETS) if (!sets.has(name)) sets.set(name, preload(name));
  await Promise.all(sets.values());
}

async function preload(name: TexName) {
  try {
    const [map, normalMap] = await Promise.all([
      load(`${name}${LITE ? '-s' : ''}.jpg`),
      load(`${name}-n.jpg`),
    ]);
    map.colorSpace = SRGBColorSpace;
    for (const texture of [map, normalMap]) {
      texture.wrapS = texture.wrapT = RepeatWrapping;
      // Floors and streets are seen at a low angle, where they would blur into a grey band.
      texture.anisotropy = LITE ? 2 : 8;
    }
    loaded.set(name, { map, normalMap });
  } catch {
    sets.delete(name);
    console.warn(`The texture set "${name}" is missing.`);
  }
}

/** These files stand upside down, ready for the graphics card: any wish at decoding would hold the page up. */
async function load(file: string): Promise<Texture> {
  const texture = new Texture(await createImageBitmap(await fetchPicture(`img/tex/${file}`)));
  texture.flipY = false;
  texture.needsUpdate = true;
  return texture;
}

/**
 * A picture for a texture, whose `flipY` has to be false then. A picture element would be decoded when it goes to the
 * graphics card, in the page's own time; this one is ready.
 */
export async function loadPicture(url: string): Promise<ImageBitmap> {
  return createImageBitmap(await fetchPicture(url), {
    imageOrientation: 'flipY',
    premultiplyAlpha: 'none',
    colorSpaceConversion: 'none',
  });
}

async function fetchPicture(url: string): Promise<Blob> {
  const response = await fetch(url);
  if (!response.ok) throw new Error(`${url}: ${response.status}`);
  return response.blob();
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
