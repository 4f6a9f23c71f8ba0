// The finished characters as tests see them: loaded from public/models in Node, by the game's own loader.
import { readFile } from 'node:fs/promises';
import { type Document, NodeIO } from '@gltf-transform/core';
import type { Object3D } from 'three';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';

export const MODELS = 'public/models/';

/** A character's file, or a pack. */
export async function readModel(name: string): Promise<Document> {
  const io = new NodeIO();
  return name.endsWith('.json')
    ? io.read(MODELS + name)
    : io.readBinary(new Uint8Array(await readFile(MODELS + name)));
}

/** One scene for each person, with the bones of packs named as the game names them. */
export async function loadPeople(name: string): Promise<Object3D[]> {
  const { buffer } = await new NodeIO().writeBinary(await readModel(name));
  const { scenes } = await new GLTFLoader().parseAsync(buffer as ArrayBuffer, '');
  if (scenes.length > 1) {
    for (const scene of scenes) {
      scene.traverse((object) => {
        object.name = object.name.replace(/_\d+$/, '');
      });
    }
  }
  return scenes;
}
