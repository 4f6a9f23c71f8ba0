// The files of the photo textures. They are large, and the first that the game needs: they are on their way before the 3D
// library is there, so this file does without it.
import { LITE } from './levels';

export const SETS = [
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

const asked = new Map<TexName, Promise<ImageBitmap[]>>();

/** Asks for all of them; whoever needs one hears whether it has come. */
export function askForTex() {
  for (const name of SETS) {
    const pictures = read(name);
    pictures.catch(() => {});
    asked.set(name, pictures);
  }
}

/** Colours and normals of a set, upside down; a set that failed is asked for again. */
export function texPictures(name: TexName): Promise<ImageBitmap[]> {
  const pictures = asked.get(name) ?? read(name);
  asked.delete(name);
  return pictures;
}

const read = (name: TexName) => Promise.all([load(`${name}${LITE ? '-s' : ''}.jpg`), load(`${name}-n.jpg`)]);

/** Turned over when they were made: any wish at decoding would hold the page up. */
const load = async (file: string) => light(await createImageBitmap(await fetchPicture(`img/tex/${file}`)));

/**
 * A picture for a texture, whose `flipY` has to be false then. A picture element would be decoded when it goes to the
 * graphics card, in the page's own time; this one is ready.
 */
export async function loadPicture(url: string): Promise<ImageBitmap> {
  return light(await createImageBitmap(await fetchPicture(url), { ...AS_IT_IS, imageOrientation: 'flipY' }));
}

const AS_IT_IS = { premultiplyAlpha: 'none', colorSpaceConversion: 'none' } as const;

/** Pixels from which on a picture counts as large. */
const LARGE = 512 * 512;
const SMALL = 0.5;
/** How many pixels each way large pictures get for each that they would have at quality high. */
export const SHARP = LITE ? SMALL : 1;

/** The picture as the quality wants it: a phone's memory is small, and on its screen nobody can tell. */
export async function light(picture: ImageBitmap, lite = LITE): Promise<ImageBitmap> {
  if (!lite || picture.width * picture.height < LARGE) return picture;
  const small = await createImageBitmap(picture, {
    ...AS_IT_IS,
    resizeWidth: picture.width * SMALL,
    resizeHeight: picture.height * SMALL,
    resizeQuality: 'medium',
  });
  picture.close();
  return small;
}

async function fetchPicture(url: string): Promise<Blob> {
  const response = await fetch(url);
  if (!response.ok) throw new Error(`${url}: ${response.status}`);
  return response.blob();
}
