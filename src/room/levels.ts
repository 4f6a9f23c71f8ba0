// The two levels at which picture and speed are traded. Phones get the light one unless the player says otherwise. The
// textures read this before the 3D library is there, so it does without it.
import { recall, remember } from '../core/browserstore';

export type QualityChoice = 'auto' | keyof typeof QUAL;

interface Level {
  // These can change at any time.
  /** Upper limit of the pixel ratio. */
  ratio: number;
  shadow: boolean;
  /** `low` keeps all plants but a near selected one in coarse detail. */
  lod: 'auto' | 'low';
  /** Stretches the intervals between rebuilds of a plant. */
  rebuild: number;
  dust: boolean;
  fx: boolean;
  // What follows holds until the page is loaded again, and always on a phone: its memory is small.
  /** Small textures, light trees and fewer things along the street. */
  lite: boolean;
}

export const QUAL: Record<'high' | 'low', Level> = {
  high: { ratio: 1.5, shadow: true, lod: 'auto', rebuild: 1, dust: true, fx: true, lite: false },
  low: { ratio: 1, shadow: false, lod: 'low', rebuild: 2.5, dust: false, fx: false, lite: true },
};

const page = typeof window === 'object';

/** A finger for a pointer, or a screen too small for anything else. */
export const PHONE =
  page && (matchMedia('(pointer: coarse)').matches || Math.min(screen.width, screen.height) < 700);

const KEY = 'vt3d-q';

export function storedChoice(): QualityChoice {
  const q = (page && recall(KEY)) || 'auto';
  return Object.hasOwn(QUAL, q) ? (q as QualityChoice) : 'auto';
}

export const storeChoice = (choice: QualityChoice) => remember(KEY, choice);

export const levelOf = (choice: QualityChoice): Level =>
  QUAL[choice === 'auto' ? (PHONE ? 'low' : 'high') : choice];

export const LITE = PHONE || levelOf(storedChoice()).lite;

/** Edges of a round part of which there are many. */
export const edges = (n: number) => (LITE ? Math.ceil(0.55 * n) : n);
