// The shop's front in painted joinery: its windows, the entrance with the door that always stands open, the plaque.
import { type CanvasTexture, MeshStandardMaterial } from 'three';
import { drum } from '../../room/models/shapes';
import type { Finish } from '../../room/solid';
import { CURB } from '../frame';
import { tex } from '../kit';
import { BRASS, FRONT_OUT, FZ, H, PAINT, PANEL, Works } from './works';

/** The pictures on the front; the branding draws them anew. */
export interface FrontPictures {
  stickerT: CanvasTexture;
  plaqueT: CanvasTexture;
  sticker: MeshStandardMaterial;
  plaque: MeshStandardMaterial;
}

const STONE: Finish = { color: '#8f8a80', roughness: 0.85 };
const MAT_OUTSIDE: Finish = { color: '#2b2a27', roughness: 0.95 };
const SOFFIT: Finish = { color: '#050807', roughness: 1 };
const SKIRTING: Finish = { color: '#1a2c22', roughness: 0.6 };
const INNER: Finish = { color: '#e6dfd0', roughness: 0.85 };

export function frontPictures(): FrontPictures {
  // Painted with the rest of the shop's name.
  const stickerT = tex(512, 512, () => {});
  const plaqueT = tex(1024, 560, (g, w, h) => {
    g.fillStyle = '#b48a3e';
    g.fillRect(0, 0, w, h);
  });
  stickerT.anisotropy = plaqueT.anisotropy = 16;
  const sticker = new MeshStandardMaterial({ map: stickerT, roughness: 0.6, transparent: true });
  const plaque = new MeshStandardMaterial({ map: plaqueT, metalness: 0.55, roughness: 0.38 });
  plaque.userData.noStyle = true;
  return { stickerT, plaqueT, sticker, plaque };
}

/** The shop window of the span x0..x1. Frosted below, so that the street doesn't see who sits inside. */
export function shopWindow(works: Works, x0: number, x1: number, sticker?: MeshStandardMaterial) {
  const w = x1 - x0;
  const x = (x0 + x1) / 2;
  works.box(w, 0.55, 0.16, x, 0, 0);
  const panels = Math.max(1, Math.round(w / 0.95));
  for (let i = 0; i < panels; i++) {
    const at = x0 + (w * (i + 0.5)) / panels;
    for (const side of [-1, 1] as const) works.panel(w / panels - 0.16, 0.24, at, 0.33, side * 0.08, side);
  }
  works.box(w, 0.035, 0.21, x, 0.545, 0);
  works.box(w, 0.17, 0.16, x, 2.515, 0);
  for (const side of [-1, 1]) works.box(0.08, 2.05, 0.14, x + side * (w / 2 - 0.04), 0.55, 0);
  const lights = w > 1.6 ? 2 : 1;
  if (lights > 1) works.box(0.05, 2.05, 0.1, x, 0.55, 0);
  works.box(w, 0.05, 0.12, x, 1.525, 0);
  works.pane('clear', w - 0.12, 2.0, x, 1.58, 0);
  const light = (w - 0.12) / lights;
  for (let i = 0; i < lights; i++)
    works.pane('frost', light, 0.98, x + light * (i + 0.5 - lights / 2), 1.04, -0.012);
  if (sticker) works.sheet(sticker, 0.2, 0.2, x1 - 0.25, 1.85, 0.011, STUCK);
  innerFoot(works, x0, x1);
}

/** Hides the pavement's side, which ends where the joinery begins. */
function innerFoot(works: Works, x0: number, x1: number) {
  works.box(x1 - x0 + 0.04, CURB + 0.02, 0.05, (x0 + x1) / 2, 0, -FRONT_OUT - 0.02, SKIRTING, 0.008);
}

/** What the hall sees above its windows and its door. */
export function innerHead(works: Works, x0: number, x1: number) {
  const w = x1 - x0 + 0.06;
  const x = (x0 + x1) / 2;
  const back = -FRONT_OUT - 0.05;
  works.box(w, H - 2.68, 0.06, x, 2.68, back, INNER);
  works.box(w, 0.09, 0.09, x, 2.64, back - 0.01, PAINT, 0.012);
}

/** The band over the front, on which the signs hang. */
export function fascia(works: Works, x0: number, x1: number) {
  const w = x1 - x0;
  const x = (x0 + x1) / 2;
  works.box(w, 0.5, 0.1, x, 2.68, 0.13);
  works.box(w, 0.035, 0.15, x, 3.165, 0.15, PAINT, 0.01);
  // No lamp of the hall shines on its underside.
  works.box(w, 0.01, 0.098, x, 2.67, 0.13, SOFFIT, 0);
}

/** Over the panes. */
const STUCK = 4;

/** x -2.7 to 2.7 with the entrance from -0.55 to 0.55: the only way between street and hall. */
export function middleSegment({ sticker, plaque }: FrontPictures) {
  const works = new Works(0, 0, FZ + FRONT_OUT);
  const left = { x: -1.565, w: 2.03 };
  works.box(left.w, 2.685, 0.16, left.x, 0, 0);
  for (const x of [-2.07, -1.09])
    for (const side of [-1, 1] as const) works.panel(0.8, 0.9, x, 0.7, side * 0.08, side);
  for (const x of [-2.07, -1.09]) works.panel(0.8, 0.86, x, 1.95, -0.08, -1);
  works.panel(1.78, 1.2, left.x, 1.92, 0.08, 1);

  works.box(0.56, 0.307, 0.012, -1.57, 1.62 - 0.307 / 2, 0.087, {
    color: '#b48a3e',
    roughness: 0.3,
    metalness: 0.8,
  });
  works.sheet(plaque, 0.55, 0.3, -1.57, 1.62, 0.0945);
  works.sheet(sticker, 0.17, 0.17, -0.95, 1.6, 0.083, STUCK);

  entrance(works);
  shopWindow(works, 0.62, 2.58, sticker);
  fascia(works, -2.58, 2.58);
  innerHead(works, -2.58, 2.58);
  innerFoot(works, -2.58, -0.57);
  openDoor(works);
  return works.done();
}

function entrance(works: Works) {
  works.box(1.2, 0.3, 0.16, 0, 2.385, 0);
  for (const x of [-0.58, 0.58]) works.box(0.07, 2.4, 0.18, x, 0, 0);
  // The pavement lies a step above the hall's floor.
  works.box(1.09, CURB + 0.008, 0.24, 0, 0, -0.02, STONE, 0.012);
  works.box(1.0, 0.025, 0.5, 0, CURB, 0.45, MAT_OUTSIDE, 0.008);
}

/** The leaf stands open, flat against the inside of the panel beside it. */
function openDoor(works: Works) {
  works.frame.makeRotationY(0.985 * Math.PI).setPosition(-0.55, 0, FZ - 0.045);
  works.box(1.06, 0.12, 0.045, 0.53, 0.005, 0);
  works.box(0.92, 0.3, 0.035, 0.53, 0.07, 0, PANEL);
  works.box(0.92, 0.03, 0.045, 0.53, 0.36, 0);
  works.box(1.06, 0.1, 0.045, 0.53, 2.28, 0);
  for (const x of [0.04, 1.02]) works.box(0.08, 2.375, 0.045, x, 0.005, 0);
  works.add(drum(0.014, 0.014, 0.5, 0.002, 14), BRASS, 0.92, 1.05, 0.06);
  for (const y of [0.84, 1.26])
    works.add(drum(0.008, 0.008, 0.05, 0.001, 10), BRASS, 0.92, y, 0.04, Math.PI / 2);
  for (const y of [0.3, 1.2, 2.1]) works.add(drum(0.012, 0.012, 0.1, 0.002, 12), BRASS, -0.005, y, 0.01);
  works.pane('clear', 0.94, 1.94, 0.53, 1.33, 0);
}
