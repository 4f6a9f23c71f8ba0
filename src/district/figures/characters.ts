// Loads the characters that walk the streets.
import {
  Box3,
  type Material,
  Matrix4,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  SkinnedMesh,
  Sphere,
  Vector3,
} from 'three';
import { type GLTF, GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { params } from '../frame';
import type { Site } from '../site';
import type { CharacterModel } from '../types';
import { loadUAL } from './npcanim';
import { joinParts, shareMaterial } from './paint';

const FOLDER = 'models/';
/** Several characters in each. */
const PACKS = ['mhp/p1.wasm', 'mhp/p2.wasm', 'mhp/p3.wasm'];
/**
 * Files in `mh/` count as well as those in `mhp/`. They keep their own materials and their own
 * size.
 */
const isPack = (file: string) => /^mhp?\//.test(file);

/** Metres that women, and all others, are tall. */
const HIGH = { women: 1.66, others: 1.76 };
const WEAPON = /pistol|gun|revolver/i;

/** Fills `site.MODELS`. Never fails: what cannot be loaded is left out, with a warning. */
export async function loadModels(site: Site, flags: URLSearchParams = params): Promise<void> {
  // `MODELS` stays empty, and then the faceted people are made instead.
  if (flags.has('proc')) return;
  const other = flags.has('tripo');
  const list = await listOf(other ? 'list.json' : 'list-p.json');
  if (!list) return;
  // Not awaited here, so that the clips and the characters load side by side; the wait comes
  // before `MODELS` is filled.
  const clips = flags.has('procanim') ? null : loadUAL();
  const packs = other || flags.has('bezmh') ? [] : PACKS;
  // `mh=tylko` has no effect together with `bezmh` or `tripo`, as there are no packs then and the
  // list is used.
  const files = packs.length && flags.get('mh') === 'tylko' ? packs : [...list, ...packs];
  const loader = new GLTFLoader();
  // The results keep the order of `files`, whichever arrives first. Person `i` takes model `i %
  // MODELS.length`, so the order decides who looks like whom.
  const loaded = await Promise.all(
    files.map(async (file) => {
      // Preparing the characters is inside the `try` as well: one that throws costs its own file,
      // which for a pack means everybody in it.
      try {
        return charactersOf(file, await loader.loadAsync(FOLDER + file));
      } catch (error) {
        console.warn('model', file, error);
        return [];
      }
    }),
  );
  await clips;
  site.MODELS.push(...loaded.flat());
}

/**
 * Answers null when the list cannot be had, which ends the loading. An empty list is no failure:
 * the packs still come.
 */
async function listOf(name: string): Promise<string[] | null> {
  try {
    const response = await fetch(FOLDER + name);
    if (!response.ok) throw new Error(`${name}: ${response.status}`);
    const list: unknown = await response.json();
    if (!Array.isArray(list)) throw new Error(`${name} is no list`);
    return list.filter((file) => typeof file === 'string');
  } catch (error) {
    console.warn('model', name, error);
    return null;
  }
}

function charactersOf(file: string, { scene, scenes }: GLTF): CharacterModel[] {
  if (scenes.length < 2) return [character(file, scene)];
  for (const root of scenes) {
    root.traverse((o) => {
      // Names that several scenes share were numbered by the loader.
      if ('isBone' in o) o.name = o.name.replace(/_\d+$/, '');
    });
  }
  return scenes.map((root) => character(file, root));
}

function character(file: string, root: Object3D): CharacterModel {
  // Collected first and removed afterwards, because taking children away during `traverse` would
  // disturb the arrays it is walking through.
  const armed: Object3D[] = [];
  root.traverse((o) => {
    if (WEAPON.test(o.name)) armed.push(o);
  });
  for (const o of armed) o.removeFromParent();

  const q = file.startsWith('p_');
  if (!isPack(file)) matte(root);
  if (q) joinParts(root);
  else shareMaterial(root);
  // Measured after the weapons are gone, or they could add to the height that the scale is made
  // from.
  const box = boundsOf(root);
  const high = box.max.y - box.min.y;
  const wanted = file.startsWith('p_w') ? HIGH.women : HIGH.others;
  // A moving body leaves the bounds of the still one, but not this, even when it lies on the ground.
  const reach = new Sphere(box.getCenter(new Vector3()), 1.25 * high);
  // A bounding sphere is kept in the mesh's own space, so the inverse of its world matrix takes
  // `reach` there.
  root.traverse((o) => {
    if (!(o instanceof Mesh)) return;
    o.castShadow = true;
    o.receiveShadow = false;
    if (o instanceof SkinnedMesh)
      o.boundingSphere = reach.clone().applyMatrix4(moved.copy(o.matrixWorld).invert());
    else o.frustumCulled = false;
  });
  // A woman from the list who measures 1.6 gets the scale 1.66 / 1.6 = 1.0375. `minY` is still in
  // the model's units, before that scale.
  return { root, scale: isPack(file) ? 1 : wanted / high, minY: box.min.y, q, f: file };
}

function boundsOf(root: Object3D): Box3 {
  root.updateMatrixWorld(true);
  root.traverse((o) => {
    if (!(o instanceof SkinnedMesh) || !isAsBound(o)) return;
    // Its skin lies as it was sewn: no need to bend every vertex to measure it.
    if (!o.geometry.boundingBox) o.geometry.computeBoundingBox();
    // A copy, since computing a skinned mesh's box again overwrites the box it holds, and the
    // geometry's must not change with it.
    o.boundingBox = o.geometry.boundingBox?.clone() ?? null;
  });
  const box = new Box3().setFromObject(root);
  if (box.isEmpty()) throw new Error(`Nobody stands in ${root.name || 'the scene'}.`);
  return box;
}

/**
 * Scratch for `character` and `isAsBound`; each use begins with a `copy`, so nothing carries over.
 */
const moved = new Matrix4();
const STILL = new Matrix4().elements;

/**
 * Multiplies out what skinning does to a vertex for each bone. If every product is the identity,
 * to within 1e-4 per element, the skin lies exactly where the geometry has it. A single bone out
 * of place sends the mesh the slow way, through `setFromObject`.
 */
function isAsBound({ skeleton, matrixWorld, bindMatrix }: SkinnedMesh): boolean {
  return skeleton.bones.every((bone, i) => {
    moved.copy(matrixWorld).invert().multiply(bone.matrixWorld).multiply(skeleton.boneInverses[i]);
    return moved.multiply(bindMatrix).elements.every((value, k) => Math.abs(value - STILL[k]) < 1e-4);
  });
}

function matte(root: Object3D) {
  root.traverse((o) => {
    if (!(o instanceof Mesh)) return;
    for (const m of [o.material].flat() as Material[]) {
      if (!(m instanceof MeshStandardMaterial)) continue;
      m.roughness = 0.85;
      m.metalness = 0;
    }
  });
}
