// The pointer on the stage: names and picks places, and bends branches of the selected plant.
import { Plane, Raycaster, Vector2, Vector3 } from 'three';
import { release } from '../core/bending';
import { toast } from '../core/ledger';
import type { Branch, Plant } from '../core/plant';
import { flags, G } from '../core/state';
import type { ClickTarget, TargetKind } from '../room/types';
import { flyTo, focusSpot, LIMITS, select, spotTitle } from './camera';
import { openModal } from './modals';
import { renderSide } from './panels';
import { parts } from './parts';
import { el, view } from './view';

const TIPS: Partial<Record<TargetKind, string>> = {
  storage: 'Magazyn (regały)',
  drying: 'Suszarnia',
  shop: 'Sklep i rynek',
  trim: 'Stół do trymowania',
};

/** Pixels that a press may move and still be a click. */
const STILL = { mouse: 5, touch: 14 };
const GRAB_PX = 26;
const REBUILD_MS = 35;

interface Drag {
  b: Branch;
  pivotIndex: number;
  plant: Plant;
  pivot: Vector3;
  plane: Plane;
  built: number;
}

const ray = new Raycaster();
const pointer = new Vector2();
const point = new Vector3();
let drag: Drag | null = null;
let down: { x: number; y: number } | null = null;
let lastTap: { t: number; x: number; y: number } | null = null;

/** The pointer works on the stage: in the overview and around a plant. */
const active = () => Boolean(G) && view.mode === 'room' && (!view.walk || view.closeUp);

function setPtr(e: MouseEvent) {
  const rect = parts.W.renderer.domElement.getBoundingClientRect();
  pointer.set(((e.clientX - rect.left) / rect.width) * 2 - 1, 1 - ((e.clientY - rect.top) / rect.height) * 2);
  ray.setFromCamera(pointer, parts.W.camera);
  return rect;
}

function targetAt(e: MouseEvent): ClickTarget['userData'] | null {
  setPtr(e);
  const hit = ray.intersectObjects(parts.W.hits, false)[0];
  return hit ? (hit.object as ClickTarget).userData : null;
}

/** The node of the selected plant that is nearest to the pointer. */
function pickNode(e: PointerEvent) {
  const { sel } = view;
  const plant = sel === null ? null : G.spots[sel].plant;
  if (sel === null || !plant) return null;
  const rect = setPtr(e);
  const v = parts.views[sel];
  let best = GRAB_PX;
  let found: { b: Branch; i: number } | null = null;
  for (const { b, i, pos } of v.picks) {
    if (b.cut || i === 0) continue;
    point.set(pos.x, pos.y, pos.z).add(v.g.position).project(parts.W.camera);
    if (point.z > 1) continue;
    const x = ((point.x + 1) / 2) * rect.width + rect.left - e.clientX;
    const y = ((1 - point.y) / 2) * rect.height + rect.top - e.clientY;
    const d = Math.hypot(x, y);
    if (d >= best) continue;
    best = d;
    found = { b, i };
  }
  if (!found) return null;
  const { b, i } = found;
  const pivotIndex = Math.max(b.order === 0 ? 2 : 0, i - 3);
  return b.nodes[pivotIndex] ? { b, i, pivotIndex, plant, v } : null;
}

function onDown(e: PointerEvent) {
  if (drag) return;
  down = { x: e.clientX, y: e.clientY };
  if (!active() || !view.bendMode) return;
  const node = pickNode(e);
  if (!node) return;
  const { b, i, pivotIndex, plant, v } = node;
  const at = (k: number) => {
    const { x, y, z } = b.nodes[k].pos ?? v.g.position;
    return new Vector3(x, y, z).add(v.g.position);
  };
  const plane = new Plane().setFromNormalAndCoplanarPoint(parts.W.camera.getWorldDirection(point), at(i));
  drag = { b, pivotIndex, plant, pivot: at(pivotIndex), plane, built: 0 };
  view.dragging = true;
  parts.W.controls.enabled = false;
  parts.W.renderer.domElement.setPointerCapture(e.pointerId);
  el('bendHud').hidden = false;
  el('hoverTip').hidden = true;
}

function onMove(e: PointerEvent) {
  if (drag) bendTo(e, drag);
  else hover(e);
}

function hover(e: PointerEvent) {
  const tip = el('hoverTip');
  if (e.pointerType === 'touch' || !active()) {
    tip.hidden = true;
    return;
  }
  const canvas = parts.W.renderer.domElement;
  const target = targetAt(e);
  if (view.bendMode && view.sel !== null) {
    canvas.style.cursor = 'grab';
    tip.hidden = true;
    return;
  }
  canvas.style.cursor = target ? 'pointer' : '';
  const text = target && (target.kind === 'spot' ? spotTitle(target.id ?? 0) : TIPS[target.kind]);
  tip.hidden = !text;
  if (!text) return;
  tip.textContent = text;
  place(tip, e, 14, 10);
}

/** Puts a small sign beside the pointer, within the stage. */
function place(sign: HTMLElement, e: MouseEvent, dx: number, dy: number) {
  const stage = el('stage').getBoundingClientRect();
  const x = Math.min(e.clientX - stage.left + dx, stage.width - sign.offsetWidth - 8);
  sign.style.left = `${Math.max(8, x)}px`;
  sign.style.top = `${e.clientY - stage.top + dy}px`;
}

function bendTo(e: PointerEvent, d: Drag) {
  setPtr(e);
  if (!ray.ray.intersectPlane(d.plane, point)) return;
  point.sub(d.pivot);
  if (point.length() < 0.001) return;
  point.normalize();
  const { x, y, z } = point;
  const result = d.plant.bend(d.b, d.pivotIndex, { x, y, z });
  if (result.broke) {
    endDrag(false);
    toast(
      'Trzask! Gałąź pękła, bo była zgięta za mocno. Zaklej ją taśmą w zakładce Trening, inaczej przestanie rosnąć.',
      false,
    );
    return;
  }
  if (!result.ok) return;
  showStrain(e, result.ang, result.strain);
  const now = performance.now();
  if (now - d.built <= REBUILD_MS || view.sel === null) return;
  d.built = now;
  parts.views[view.sel].build(d.plant);
}

function showStrain(e: PointerEvent, angle: number, strain: number) {
  const hud = el('bendHud');
  const s = Math.min(1.3, Math.max(0, strain));
  const [word, colour] =
    s < 0.75 ? ['bezpiecznie', 'moss'] : s < 1 ? ['mocno', 'ochre'] : ['zaraz pęknie!', 'rust'];
  const width = Math.min(100, (s / 1.3) * 100);
  hud.innerHTML = `<b>${Math.round(angle * 57.3)}°</b> ${word}<i style="width:${width.toFixed(0)}%;background:var(--${colour})"></i>`;
  place(hud, e, 16, -10);
}

/** Ties the held branch down with what the storage has, or lets it spring back. */
function endDrag(tie: boolean) {
  if (!drag) return;
  const { b, plant } = drag;
  const { sel } = view;
  const { gadgets, items } = G.inv;
  let means = '';
  if (tie && sel !== null) {
    if (gadgets.hooks > 0) means = 'haczykiem';
    else if (items.clip > 0) {
      items.clip--;
      G.spots[sel].clips++;
      means = 'spinaczem';
    } else if (items.wire > 0) {
      items.wire--;
      means = 'drutem';
    }
    if (means) toast(`Gałąź przywiązana ${means}. Pędy boczne dostaną więcej światła i hormonu wzrostu.`);
    else toast('Nie masz czym przywiązać gałęzi (drut, spinacze albo haczyki). Gałąź wraca do pionu.', false);
    flags.shelvesDirty = true;
  }
  release(plant, b, Boolean(means));
  drag = null;
  view.dragging = false;
  parts.W.controls.enabled = true;
  el('bendHud').hidden = true;
  if (sel !== null && G.spots[sel].plant === plant) parts.views[sel].build(plant);
  renderSide();
}

function onUp(e: PointerEvent) {
  if (drag) {
    endDrag(true);
    down = null;
    return;
  }
  const from = down;
  down = null;
  if (!from || !active()) return;
  const touch = e.pointerType === 'touch';
  if (Math.hypot(e.clientX - from.x, e.clientY - from.y) > (touch ? STILL.touch : STILL.mouse)) return;
  const target = targetAt(e);
  if (!target) {
    if (touch) tapFloor(e);
    return;
  }
  if (target.kind === 'spot') {
    const i = target.id ?? 0;
    if (view.bendMode && view.sel === i) return;
    select(i);
    focusSpot(i);
  } else openModal(target.kind);
}

function tapFloor(e: PointerEvent) {
  const t = performance.now();
  const last = lastTap;
  const twice = last && t - last.t < 350 && Math.hypot(e.clientX - last.x, e.clientY - last.y) < 40;
  lastTap = twice ? null : { t, x: e.clientX, y: e.clientY };
  if (twice) flyFloor(e);
}

const floor = new Plane(new Vector3(0, 1, 0), -0.4);

function flyFloor(e: MouseEvent) {
  if (!G || view.mode !== 'room' || view.bendMode || view.walk || targetAt(e)) return;
  if (!ray.ray.intersectPlane(floor, point)) return;
  const { camera, controls } = parts.W;
  point.x = Math.max(-LIMITS.x, Math.min(LIMITS.x, point.x));
  point.z = Math.max(-LIMITS.z, Math.min(LIMITS.z, point.z));
  flyTo(point, camera.position.clone().sub(controls.target).add(point));
}

export function installPointer() {
  const canvas = parts.W.renderer.domElement;
  canvas.addEventListener('pointerdown', onDown);
  canvas.addEventListener('pointermove', onMove);
  canvas.addEventListener('pointerup', onUp);
  canvas.addEventListener('pointercancel', () => {
    endDrag(false);
    down = null;
  });
  canvas.addEventListener('pointerleave', () => {
    el('hoverTip').hidden = true;
  });
  canvas.addEventListener('dblclick', flyFloor);
}
