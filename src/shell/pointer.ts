// The pointer on the stage: names and picks places, and bends branches of the selected plant.
import { Plane, Raycaster, Vector2, Vector3 } from 'three';
import { toast } from '../core/ledger';
import type { Branch, Plant } from '../core/plant';
import { release } from '../core/plant/bending';
import type { Vec3 } from '../core/rng';
import { flags, G } from '../core/state';
import { meant } from '../player/meant';
import { preventClick } from '../player/touch/press';
import type { NodePick } from '../room/plant/render';
import type { ClickTarget, TargetKind } from '../room/types';
import { flyTo, focusSpot, keepInside, select, setOrbit, spotTitle } from './camera';
import { openModal } from './modals';
import { renderSide } from './panels';
import { parts } from './parts';
import { isLate, picksAnother } from './secondpress';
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
/** What a finger hides above the point that it touches, px. */
const FINGER = 44;
/** Two taps this soon (ms) and near (px) are a double tap. */
const DOUBLE = { ms: 350, px: 40 };
const REBUILD_MS = 35;

interface Drag {
  /** The finger that holds the branch; others may land meanwhile. */
  pointer: number;
  spot: number;
  plant: Plant;
  b: Branch;
  pivotIndex: number;
  /** The node that the branch turns about, and where the pointer moves, both in the room. */
  pivot: Vector3;
  plane: Plane;
  /** From the pointer to the node that it holds. */
  grip: Vector3;
  bent: boolean;
  /** When the plant was last drawn, ms. */
  built: number;
}

const ray = new Raycaster();
const pointer = new Vector2();
const point = new Vector3();
let drag: Drag | null = null;
let down: { x: number; y: number } | null = null;
/** The last one on the floor. */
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
  return meant(ray.ray, ray.intersectObjects(parts.W.hits, false));
}

/** A point of the plant on this place, in the room. */
const inRoom = (spot: number, { x, y, z }: Vec3, out = new Vector3()) =>
  out.set(x, y, z).add(parts.views[spot].g.position);

/** A stem bends above its second node, never from the base. */
const pivotOf = ({ b, i }: NodePick) => Math.max(b.order === 0 ? 2 : 0, i - 3);

/** The node of the selected plant that is nearest to the pointer, of those that something can turn about. */
function pickNode(e: PointerEvent, reach = GRAB_PX) {
  const { sel } = view;
  const plant = sel === null ? null : G.spots[sel].plant;
  if (sel === null || !plant) return null;
  const rect = setPtr(e);
  let best = reach;
  let found: NodePick | null = null;
  for (const pick of parts.views[sel].picks) {
    if (pick.b.cut || pick.i <= pivotOf(pick)) continue;
    inRoom(sel, pick.pos, point).project(parts.W.camera);
    if (point.z > 1) continue;
    const x = ((point.x + 1) / 2) * rect.width + rect.left - e.clientX;
    const y = ((1 - point.y) / 2) * rect.height + rect.top - e.clientY;
    const d = Math.hypot(x, y);
    if (d >= best) continue;
    best = d;
    found = pick;
  }
  if (!found) return null;
  const pivotIndex = pivotOf(found);
  const pivot = found.b.nodes[pivotIndex]?.pos;
  return pivot ? { spot: sel, plant, b: found.b, grab: found.pos, pivotIndex, pivot } : null;
}

function onDown(e: PointerEvent) {
  if (drag) return;
  // Whatever opens may lie over it.
  el('hoverTip').hidden = true;
  // A second finger makes a gesture of it, and other buttons turn the picture.
  down = e.isPrimary && e.button === 0 && !isLate() ? { x: e.clientX, y: e.clientY } : null;
  if (!down || !active() || !view.bendMode) return;
  const node = pickNode(e);
  if (!node) {
    // It was meant for the plant: the picture stays as it is.
    parts.W.controls.enableRotate = targetAt(e)?.id !== view.sel && !pickNode(e, 2 * GRAB_PX);
    return;
  }
  const { spot, plant, b, pivotIndex } = node;
  const grip = inRoom(spot, node.grab, new Vector3());
  const plane = new Plane().setFromNormalAndCoplanarPoint(parts.W.camera.getWorldDirection(point), grip);
  // Held a little below its node, a branch would else be turned right over by the first move.
  if (ray.ray.intersectPlane(plane, point)) grip.sub(point);
  const pivot = inRoom(spot, node.pivot);
  drag = { pointer: e.pointerId, spot, plant, b, pivotIndex, pivot, plane, grip, bent: false, built: 0 };
  view.dragging = true;
  setOrbit();
  parts.W.renderer.domElement.setPointerCapture(e.pointerId);
  el('bendHud').hidden = false;
}

function onMove(e: PointerEvent) {
  if (!drag) hover(e);
  else if (e.pointerId === drag.pointer) bendTo(e, drag);
}

function hover(e: PointerEvent) {
  const tip = el('hoverTip');
  if (e.pointerType === 'touch' || !active()) {
    tip.hidden = true;
    return;
  }
  const canvas = parts.W.renderer.domElement;
  if (view.bendMode && view.sel !== null) {
    canvas.style.cursor = 'grab';
    tip.hidden = true;
    return;
  }
  const target = targetAt(e);
  canvas.style.cursor = target ? 'pointer' : '';
  const text = target && (target.kind === 'spot' ? spotTitle(target.id ?? 0) : TIPS[target.kind]);
  tip.hidden = !text;
  if (!text) return;
  tip.textContent = text;
  place(tip, e, 14, 10);
}

/** Puts a small sign beside the pointer, within what the plant panel leaves of the stage. */
function place(sign: HTMLElement, e: MouseEvent, dx: number, dy: number) {
  const stage = el('stage').getBoundingClientRect();
  const panel = document.querySelector('.panel.right')?.getBoundingClientRect().left ?? 0;
  const end = panel > e.clientX ? Math.min(panel, stage.right) : stage.right;
  const x = Math.min(e.clientX + dx, end - sign.offsetWidth - 8) - stage.left;
  sign.style.left = `${Math.max(8, x)}px`;
  sign.style.top = `${Math.max(8, e.clientY - stage.top + dy)}px`;
}

function bendTo(e: PointerEvent, d: Drag) {
  setPtr(e);
  if (!ray.ray.intersectPlane(d.plane, point)) return;
  point.add(d.grip).sub(d.pivot);
  if (point.length() < 0.001) return;
  point.normalize();
  const { x, y, z } = point;
  const result = d.plant.bend(d.b, d.pivotIndex, { x, y, z });
  if (result.broke) {
    endDrag(false);
    // The button is still down, and would now turn the picture.
    parts.W.controls.enableRotate = false;
    toast(
      'Trzask! Gałąź pękła, bo była zgięta za mocno. Zaklej ją taśmą w zakładce Trening, inaczej przestanie rosnąć.',
      false,
    );
    return;
  }
  if (!result.ok) return;
  showStrain(e, result.ang, result.strain);
  const now = performance.now();
  if (d.bent && now - d.built <= REBUILD_MS) return;
  d.bent = true;
  d.built = now;
  parts.views[d.spot].build(d.plant);
}

function showStrain(e: PointerEvent, angle: number, strain: number) {
  const hud = el('bendHud');
  const s = Math.min(1.3, Math.max(0, strain));
  const [word, colour] =
    s < 0.75 ? ['bezpiecznie', 'moss'] : s < 1 ? ['mocno', 'ochre'] : ['zaraz pęknie!', 'rust'];
  const width = Math.min(100, (s / 1.3) * 100);
  hud.innerHTML = `<b>${Math.round(angle * 57.3)}°</b> ${word}<i style="width:${width.toFixed(0)}%;background:var(--${colour})"></i>`;
  // A finger would cover it.
  if (e.pointerType === 'touch') place(hud, e, -hud.offsetWidth / 2, -hud.offsetHeight - FINGER);
  else place(hud, e, 16, -10);
}

/** What ties a branch down, from the storage. Hooks can be used again. */
function takeTie(spot: number) {
  const { gadgets, items } = G.inv;
  if (gadgets.hooks > 0) return 'haczykiem';
  if (items.clip > 0) {
    items.clip--;
    G.spots[spot].clips++;
    return 'spinaczem';
  }
  if (items.wire > 0) {
    items.wire--;
    return 'drutem';
  }
  return '';
}

/** The branch is tied down, if there is something to tie it with, or springs back. */
function endDrag(tie: boolean) {
  if (!drag) return;
  const { spot, plant, b } = drag;
  drag = null;
  view.dragging = false;
  setOrbit();
  el('bendHud').hidden = true;
  // Another game may have begun, or the plant may be gone.
  if (G.spots[spot].plant !== plant) return;
  const means = tie ? takeTie(spot) : '';
  release(plant, b, means !== '');
  if (means) toast(`Gałąź przywiązana ${means}. Pędy boczne dostaną więcej światła i hormonu wzrostu.`);
  else if (tie)
    toast('Nie masz czym przywiązać gałęzi (drut, spinacze albo haczyki). Gałąź wraca do pionu.', false);
  if (tie) flags.shelvesDirty = true;
  parts.views[spot].build(plant);
  renderSide();
}

function onUp(e: PointerEvent) {
  if (e.isPrimary) parts.W.controls.enableRotate = true;
  if (drag) {
    // A branch that was only touched needs no tie.
    if (e.pointerId === drag.pointer) endDrag(drag.bent);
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
  // A screen or panel may lie under the finger in a moment: its lift must not click there.
  if (touch) e.target?.addEventListener('touchend', preventClick, { once: true });
  if (target.kind === 'spot') {
    const i = target.id ?? 0;
    if (view.bendMode && view.sel === i) return;
    picksAnother();
    select(i);
    focusSpot(i);
  } else openModal(target.kind);
}

function tapFloor(e: PointerEvent) {
  const { clientX: x, clientY: y, timeStamp: t } = e;
  const again = lastTap && t - lastTap.t < DOUBLE.ms && Math.hypot(x - lastTap.x, y - lastTap.y) < DOUBLE.px;
  lastTap = again ? null : { t, x, y };
  if (again) flyFloor(e);
}

const floor = new Plane(new Vector3(0, 1, 0), -0.4);

function flyFloor(e: MouseEvent) {
  if (!G || view.mode !== 'room' || view.bendMode || view.walk || targetAt(e)) return;
  if (!ray.ray.intersectPlane(floor, point)) return;
  const { camera, controls } = parts.W;
  keepInside(point);
  flyTo(point, camera.position.clone().sub(controls.target).add(point));
}

export function installPointer() {
  const canvas = parts.W.renderer.domElement;
  canvas.addEventListener('pointerdown', onDown);
  canvas.addEventListener('pointermove', onMove);
  canvas.addEventListener('pointerup', onUp);
  canvas.addEventListener('pointercancel', (e) => {
    if (e.pointerId === drag?.pointer) endDrag(false);
    down = null;
    parts.W.controls.enableRotate = true;
  });
  canvas.addEventListener('pointerleave', () => {
    el('hoverTip').hidden = true;
  });
  canvas.addEventListener('dblclick', flyFloor);
}
