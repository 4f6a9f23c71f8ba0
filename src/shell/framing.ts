// What the player looks at, fitted into the free part of the stage: the whole room however narrow the stage is, and a
// plant beside the panel that lies over the picture.
import { Vector3 } from 'three';
import { ROOM } from '../core/layout';
import { parts } from './parts';
import { el, view } from './view';

/** Degrees, seen from above and around a plant. */
export const OVERVIEW_FOV = 40;

// The room from above

export const HOME = { target: new Vector3(0, 0.6, -0.6), camera: new Vector3(0.5, 6.2, 8.2) };
/** The controls zoom out no farther. */
const FARTHEST = 15;

const back = HOME.camera.clone().sub(HOME.target);
const nearest = back.length();
back.normalize();
const right = new Vector3(0, 1, 0).cross(back).normalize();
/** The front corners of the floor leave the picture first, and shelf and rack stand a little farther out than they. */
const corners = [-0.5, 0.5].map((s) => new Vector3(s * (ROOM.w + 0.4), 0, ROOM.d / 2).sub(HOME.target));

/** Half the width that is seen at a distance of one metre. */
function slope() {
  const { clientWidth, clientHeight } = el('stage');
  const half = Math.tan((OVERVIEW_FOV / 2) * (Math.PI / 180));
  return Math.max(0.01, (half * clientWidth) / Math.max(1, clientHeight));
}

/** Where the overview's camera stands: on a narrow stage farther off, along the same line of sight. */
export function homePlace(out = new Vector3()): Vector3 {
  const wide = slope();
  let off = nearest;
  for (const corner of corners) off = Math.max(off, Math.abs(corner.dot(right)) / wide + corner.dot(back));
  if (off === nearest) return out.copy(HOME.camera);
  return out.copy(back).multiplyScalar(Math.min(off, FARTHEST)).add(HOME.target);
}

// What the stage shows of the picture

/** Its corner in x and y and its size in z, as shares of the stage. */
const WHOLE = new Vector3(0, 0, 1);
const shown = WHOLE.clone();
const wanted = WHOLE.clone();
/** Nothing is drawn smaller than by this. */
const SMALLEST = 0.45;

/** As large as the camera sees it. */
const frameAll = () => wanted.copy(WHOLE);

/** Smaller where the room is too wide for the stage even from the farthest place. */
function frameRoom() {
  const wide = slope();
  let size = 1;
  for (const corner of corners)
    size = Math.max(size, Math.abs(corner.dot(right)) / (FARTHEST - corner.dot(back)) / wide);
  frame(Math.min(size, 1 / SMALLEST), 0.5, 0.5);
}

/** With its middle in the middle of what the panel leaves free. */
function frameBeside(panel: HTMLElement) {
  const { clientWidth, clientHeight } = el('stage');
  const w = panel.offsetWidth / Math.max(1, clientWidth);
  // A sheet as wide as the stage covers its lower part, and what is left is too low for the picture.
  const free = Math.max(0, 1 - panel.offsetHeight / Math.max(1, clientHeight));
  if (w < 0.8) frame(1, (1 - w) / 2, 0.5);
  else frame(1 / Math.max(SMALLEST, free), 0.5, free / 2);
}

/** Puts the picture's middle at this place of the stage. */
const frame = (size: number, x: number, y: number) => wanted.set(0.5 - size * x, 0.5 - size * y, size);

/** Moves the picture by a share of the way to where it was put last. */
export function movePicture(share: number) {
  if (share < 1 && shown.equals(wanted)) return;
  shown.lerp(wanted, share);
  if (shown.distanceTo(wanted) < 0.0005) shown.copy(wanted);
  const { camera } = parts.W;
  const { clientWidth: w, clientHeight: h } = el('stage');
  if (shown.equals(WHOLE)) camera.clearViewOffset();
  else camera.setViewOffset(w, h, shown.x * w, shown.y * h, shown.z * w, shown.z * h);
}

/** What is looked at from above or around a plant has its place beside the panel that covers a part of the stage. */
export function framePicture(atOnce = false) {
  const panel = document.querySelector<HTMLElement>(view.plantUI ? '.panel.right' : '.panel.open');
  if (view.walk && !view.closeUp) frameAll();
  else if (view.sel === null) frameRoom();
  else if (panel) frameBeside(panel);
  else frameAll();
  if (atOnce) movePicture(1);
}
