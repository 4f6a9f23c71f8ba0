// Textures that repeat.
import { DataTexture, LinearFilter, LinearMipmapLinearFilter, RepeatWrapping, type Texture } from 'three';

/** The same texture, repeated so many times across and up. */
export function tiled<T extends Texture>(texture: T, across: number, up = 1): T {
  texture.wrapS = texture.wrapT = RepeatWrapping;
  texture.repeat.set(across, up);
  return texture;
}

/** A copy that repeats as it is, whatever others do with theirs; null where there is no picture. */
export const ownTile = (texture?: Texture) => (texture ? tiled(texture.clone(), 1) : null);

/** A texture of computed pixels, four bytes each, that repeats and stays smooth from afar. */
export function pixelTex(data: Uint8Array<ArrayBuffer>, width: number, height: number): DataTexture {
  const texture = tiled(new DataTexture(data, width, height), 1);
  texture.magFilter = LinearFilter;
  texture.minFilter = LinearMipmapLinearFilter;
  texture.generateMipmaps = true;
  texture.anisotropy = 4;
  texture.needsUpdate = true;
  return texture;
}
