// Bubbles over the pots that tell how the plants are doing.
import { Vector2, Vector3 } from 'three';
import { LAYOUT } from '../../core/layout';
import { G } from '../../core/state';
import type { StatusIcon } from '../../core/types';
import { behindWall } from '../../player/sight';
import { focusSpot, openPlantUI, select } from '../camera';
import { parts } from '../parts';
import { picksAnother } from '../secondpress';
import { el, view } from '../view';

/** While walking: a bubble is kept up to a little farther than where it appears, so that none flickers. */
const REACH = { shown: 4.4, hidden: 4 };
/** Without a pot, and above the plant. */
const BARE = 0.2;
const ABOVE = 0.1;
/** A bubble may lie this far outside the picture, in normalised screen units. */
const EDGE = 1.05;

interface Bubble {
  at: HTMLElement;
  /** What it shows: the list itself, and its signs and levels. */
  icons: StatusIcon[] | null;
  key: string;
  x: number;
  y: number;
}

let bubbles: Bubble[] = [];
const point = new Vector3();
const size = new Vector2();

function makeBubbles() {
  const layer = el('hud3d');
  bubbles = LAYOUT.spots.map((_, i) => {
    const at = document.createElement('div');
    at.className = 'hb';
    at.hidden = true;
    at.addEventListener('click', () => open(i));
    layer.appendChild(at);
    return { at, icons: null, key: '', x: Number.NaN, y: Number.NaN };
  });
}

function open(i: number) {
  picksAnother();
  view.tab = G.spots[i].issues?.length ? 'zdrowie' : 'stan';
  if (view.walk) {
    openPlantUI(i);
    return;
  }
  select(i);
  focusSpot(i);
}

/** Every frame of the room. */
export function updateHud() {
  if (!bubbles.length) makeBubbles();
  parts.W.renderer.getSize(size);
  const on = view.mode === 'room' && !view.bendMode;
  for (let i = 0; i < bubbles.length; i++) {
    const bubble = bubbles[i];
    const show = on && place(bubble, i);
    if (bubble.at.hidden === show) bubble.at.hidden = !show;
  }
}

/** Puts a bubble over its plant; false when there is nothing to show or it cannot be seen. */
function place(bubble: Bubble, i: number): boolean {
  const { plant, _icons } = G.spots[i];
  if (!plant || !_icons?.length) return false;
  const { camera, spots, potGroups } = parts.W;
  const { pos } = spots[i];
  point.set(pos.x, (potGroups[i].soilY || BARE) + plant.top + ABOVE, pos.z);
  if (view.walk && !view.closeUp) {
    const reach = bubble.at.hidden ? REACH.hidden : REACH.shown;
    if (point.distanceTo(camera.position) > reach || behindWall(camera.position, point)) return false;
  }
  point.project(camera);
  if (point.z > 1 || Math.abs(point.x) > EDGE || Math.abs(point.y) > EDGE) return false;
  if (bubble.icons !== _icons) fill(bubble, _icons, i);
  const x = Math.round(((point.x + 1) / 2) * size.x);
  const y = Math.round(((1 - point.y) / 2) * size.y);
  if (x === bubble.x && y === bubble.y) return true;
  bubble.x = x;
  bubble.y = y;
  bubble.at.style.transform = `translate(${x}px, ${y}px) translate(-50%, -100%)`;
  return true;
}

function fill(bubble: Bubble, icons: StatusIcon[], i: number) {
  bubble.icons = icons;
  const key = icons.map(([sign, level]) => sign + level).join();
  if (key === bubble.key) return;
  bubble.key = key;
  const { at } = bubble;
  const has = (wanted: string) => icons.some(([, level]) => level === wanted);
  at.className = `hb ${has('crit') ? 'crit' : has('warn') ? 'warn' : 'good'}`;
  at.title = `${LAYOUT.spots[i].label}: ${icons.map(([, , text]) => text).join(', ')}`;
  at.innerHTML = icons
    .slice(0, 4)
    .map(([sign, , text]) => `<span title="${text}">${sign}</span>`)
    .join('');
}
