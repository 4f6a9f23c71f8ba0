// The level at which the game is drawn just now, and the size of the picture.
import type { Mesh } from 'three';
import { levelOf, QUAL, type QualityChoice, storeChoice, storedChoice } from '../../room/levels';
import { parts } from '../parts';
import { el, view } from '../view';

export const quality = { choice: storedChoice(), Q: QUAL.high };

/** Takes the level that the player's choice and the device give. */
export function chooseQuality() {
  quality.Q = levelOf(quality.choice);
}

export function setQuality(choice: QualityChoice) {
  quality.choice = choice;
  storeChoice(choice);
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

/** Pixels drawn for each of the page's. */
const sharpness = () => Math.min(devicePixelRatio, quality.Q.ratio);

/** Called every frame: a window that moves to a sharper screen keeps its size, and no event tells. */
export function keepSharp() {
  if (sharpness() !== fitted.ratio) resize();
}

/** Fits the picture to the stage. */
export function resize() {
  const { renderer } = parts.W;
  const stage = el('stage');
  const w = Math.max(1, stage.clientWidth);
  const h = Math.max(1, stage.clientHeight);
  const ratio = sharpness();
  // A canvas that is given a size, even its own, is emptied and waits for all that the graphics card still has to do.
  if (w === fitted.w && h === fitted.h && ratio === fitted.ratio) return;
  // A ratio that tests or benchmarks have set by hand stays.
  if (ratio !== fitted.ratio) renderer.setPixelRatio(ratio);
  Object.assign(fitted, { w, h, ratio });
  renderer.setSize(w, h, false);
  parts.fx?.setSize(w, h);
  for (const camera of stageCameras) {
    camera.aspect = w / h;
    camera.updateProjectionMatrix();
  }
}
