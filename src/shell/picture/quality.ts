// Two levels trade picture for speed: phones get the light one unless the player says otherwise.
import type { Mesh } from 'three';
import { recall, remember } from '../../core/browserstore';
import { PHONE } from '../../room/texfiles';
import { parts } from '../parts';
import { el, view } from '../view';

export type QualityChoice = 'auto' | 'high' | 'low';

interface Level {
  /** Upper limit of the pixel ratio. */
  ratio: number;
  shadow: boolean;
  /** `low` keeps all plants but a near selected one in coarse detail. */
  lod: 'auto' | 'low';
  /** Stretches the intervals between rebuilds of a plant. */
  rebuild: number;
  dust: boolean;
  fx: boolean;
}

export const QUAL: Record<'high' | 'low', Level> = {
  high: { ratio: 1.5, shadow: true, lod: 'auto', rebuild: 1, dust: true, fx: true },
  low: { ratio: 1, shadow: false, lod: 'low', rebuild: 2.5, dust: false, fx: false },
};

const KEY = 'vt3d-q';

function stored(): QualityChoice {
  const q = recall(KEY);
  return q === 'high' || q === 'low' ? q : 'auto';
}

export const quality = { choice: stored(), Q: QUAL.high };

/** Takes the level that the player's choice and the device give. */
export function chooseQuality() {
  const { choice } = quality;
  quality.Q = QUAL[choice === 'auto' ? (PHONE ? 'low' : 'high') : choice];
}

export function setQuality(choice: QualityChoice) {
  quality.choice = choice;
  remember(KEY, choice);
  applyQuality();
}

declare global {
  /** Set from outside: never post-process. */
  var __nofx: boolean | undefined;
}

/** The frame goes through the finishing chain. */
export const usesFx = () => Boolean(parts.fx && quality.Q.fx && !globalThis.__nofx);

export function applyQuality() {
  chooseQuality();
  const { renderer, scene, dust } = parts.W;
  const ratio = Math.min(devicePixelRatio, quality.Q.ratio);
  if (renderer.getPixelRatio() !== ratio) renderer.setPixelRatio(ratio);
  dust.visible = quality.Q.dust && !view.walk;
  if (renderer.shadowMap.enabled !== quality.Q.shadow) {
    renderer.shadowMap.enabled = quality.Q.shadow;
    renderer.shadowMap.needsUpdate = true;
    scene.traverse((o) => {
      for (const m of [(o as Partial<Mesh>).material ?? []].flat()) m.needsUpdate = true;
    });
  }
  resize();
}

/** Cameras that show the whole stage; the microscope adds its own. */
export const stageCameras: { aspect: number; updateProjectionMatrix(): void }[] = [];

const fitted = { w: 0, h: 0, ratio: 0 };

/** Fits the picture to the stage. */
export function resize() {
  const { renderer } = parts.W;
  const stage = el('stage');
  const w = Math.max(1, stage.clientWidth);
  const h = Math.max(1, stage.clientHeight);
  const ratio = renderer.getPixelRatio();
  // A canvas that is given a size, even its own, is emptied and waits for all that the graphics card still has to do.
  if (w === fitted.w && h === fitted.h && ratio === fitted.ratio) return;
  Object.assign(fitted, { w, h, ratio });
  renderer.setSize(w, h, false);
  parts.fx?.setSize(w, h);
  for (const camera of stageCameras) {
    camera.aspect = w / h;
    camera.updateProjectionMatrix();
  }
}
