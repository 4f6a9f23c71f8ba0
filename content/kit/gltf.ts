// Models as glTF 2.0: what all makers of them share.
import {
  type Accessor,
  Document,
  Extension,
  Format,
  GLB_BUFFER,
  NodeIO,
  PropertyType,
  type ReaderContext,
  type TypedArray,
  type WriterContext,
} from '@gltf-transform/core';
import { publish } from './publish';
import type { Vec3 } from './vector';

/** Points and the like in fewer bits than glTF allows by itself. */
class Quantization extends Extension {
  static override readonly EXTENSION_NAME = 'KHR_mesh_quantization';
  override readonly extensionName = Quantization.EXTENSION_NAME;
  override read = () => this;
  override write = () => this;
}

/** Pictures as WebP, which a texture names in a place of its own. */
class WebpPictures extends Extension {
  static override readonly EXTENSION_NAME = 'EXT_texture_webp';
  override readonly extensionName = WebpPictures.EXTENSION_NAME;
  override readonly prereadTypes = [PropertyType.TEXTURE];
  override preread({ jsonDoc: { json } }: ReaderContext) {
    for (const texture of json.textures ?? []) {
      const own = texture.extensions?.[this.extensionName] as { source: number } | undefined;
      texture.source = own?.source ?? texture.source;
    }
    return this;
  }
  override read = () => this;
  override write({ jsonDoc: { json } }: WriterContext) {
    for (const texture of json.textures ?? []) {
      texture.extensions = { [this.extensionName]: { source: texture.source } };
      delete texture.source;
    }
    return this;
  }
}

export const io = new NodeIO().registerExtensions([Quantization, WebpPictures]);

/** For models with packed numbers and WebP pictures. */
export function createDocument(): Document {
  const document = new Document();
  document.createBuffer();
  document.createExtension(Quantization).setRequired(true);
  document.createExtension(WebpPictures).setRequired(true);
  return document;
}

export function accessor(
  document: Document,
  type: 'SCALAR' | 'VEC2' | 'VEC3' | 'VEC4' | 'MAT4',
  array: TypedArray,
): Accessor {
  const [buffer] = document.getRoot().listBuffers();
  return document.createAccessor().setType(type).setArray(array).setBuffer(buffer);
}

const TYPES = ['SCALAR', 'VEC2', 'VEC3', 'VEC4'] as const;
const PACKED = {
  int8: { Kind: Int8Array, most: 127 },
  uint8: { Kind: Uint8Array, most: 255 },
  int16: { Kind: Int16Array, most: 32767 },
  uint16: { Kind: Uint16Array, most: 65535 },
};

/** Rows of numbers from -1 to 1 (from 0, where there is no sign), each packed into a whole number. */
export function packed(
  document: Document,
  kind: keyof typeof PACKED,
  rows: readonly (readonly number[])[],
): Accessor {
  const { Kind, most } = PACKED[kind];
  const array = new Kind(rows.flatMap((row) => row.map((x) => Math.round(Math.min(1, x) * most))));
  return accessor(document, TYPES[rows[0].length - 1], array).setNormalized(true);
}

/** The cube around points: a node that carries them packed stands at its centre, as large as its half side. */
export function cubeAround(points: readonly Vec3[]) {
  const low = points.reduce((a, b) => [Math.min(a[0], b[0]), Math.min(a[1], b[1]), Math.min(a[2], b[2])]);
  const high = points.reduce((a, b) => [Math.max(a[0], b[0]), Math.max(a[1], b[1]), Math.max(a[2], b[2])]);
  const centre: Vec3 = [(low[0] + high[0]) / 2, (low[1] + high[1]) / 2, (low[2] + high[2]) / 2];
  return { centre, half: Math.max(...high.map((value, i) => value - centre[i])) };
}

/**
 * Writes a model as the game loads it: `models/NAME.json` with its numbers beside it. Servers deliver their ending
 * `.wasm` as binary; the content has nothing to do with it. Gives the bytes of both.
 */
export async function publishModel(name: string, document: Document): Promise<number> {
  // As for one binary file, pictures go in with the numbers.
  const { json, resources } = await io.writeJSON(document, { format: Format.GLB });
  const data = resources[GLB_BUFFER];
  json.buffers = [{ uri: `${name.split('/').at(-1)}.wasm`, byteLength: data.length }];
  const header = JSON.stringify(json);
  await publish(`models/${name}.json`, header);
  await publish(`models/${name}.wasm`, data);
  return header.length + data.length;
}
