// The pictures that a material may have on it, its colours first.
import type { Texture } from 'three';

export const PICTURES = [
  'map',
  'normalMap',
  'bumpMap',
  'roughnessMap',
  'metalnessMap',
  'emissiveMap',
  'alphaMap',
  'aoMap',
] as const;

export type Pictured = Partial<Record<(typeof PICTURES)[number], Texture | null>>;
