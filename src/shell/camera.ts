// The ways to look at the game, overview, walking, close-up and microscope, and every switch between them.
import { Vector3 } from 'three';
import { LAYOUT, OFF } from '../core/layout';
import { toast } from '../core/ledger';
import { clamp } from '../core/rng';
import { G } from '../core/state';
import { freePointer, hidePause, holdBehindPause, pause, showPause, takePointer } from '../player/pausecard';
import { isShortcut, typing } from '../player/typing';
import { framePicture, HOME, homePlace, movePicture, OVERVIEW_FOV } from './framing';
import { enableMicro, setSample } from './microscope';
import { closeModal } from './modals';
import { renderAll } from './panels';
import { parts } from './parts';
import { layoutMode, phoneLayout, sheet } from './phone';
import { quality, resize } from './picture/quality';
import { showGrow, viewDistrict } from './picture/seen';
import { lacksCity } from './progress';
import { el, onFoot, view } from './view';

/** Keeps the overview's target over the room's floor. */
export function keepInside(target: Vector3) {
  target.x = clamp(target.x, -4.8, 4.8);
  target.z = clamp(target.z, -3.8, 3.8);
}

/** The pointer turns the picture in the overview and around a plant, unless it bends a branch. */
export function setOrbit() {
  const { mode, walk, closeUp, dragging } = view;
  parts.W.controls.enabled = mode === 'room' && (!walk || closeUp) && !dragging;
}

// Camera flights

let flight: { target: Vector3; camera: Vector3 } | null = null;

export function flyTo(target: Vector3, camera: Vector3) {
  flight = { target: target.clone(), camera: camera.clone() };
}

/** A step of the flight: `dt` seconds, or a fixed `share` of the way. */
export function flyCamera(dt: number, share = 1 - Math.exp(-5 * dt)) {
  movePicture(share);
  if (!flight) return;
  const { camera, controls } = parts.W;
  controls.target.lerp(flight.target, share);
  camera.position.lerp(flight.camera, share);
  if (camera.position.distanceTo(flight.camera) < 0.005) flight = null;
}

export function roomView() {
  flyTo(HOME.target, homePlace(home));
  select(null);
}

/** Where the room view has put the camera. */
const home = HOME.camera.clone();

/** A camera that nobody has moved since still shows the whole room when the stage gets another shape. */
function keepRoomInView() {
  const { position } = parts.W.camera;
  const untouched = !view.walk && !flight && position.distanceTo(home) < 0.01;
  homePlace(home);
  if (untouched) position.copy(home);
}

const target = new Vector3();
const away = new Vector3();

export function focusSpot(i: number) {
  const { W, views } = parts;
  const plant = G.spots[i].plant;
  const h = plant ? Math.max(0.25, plant.top) : 0.3;
  target.copy(views[i].g.position);
  target.y += 0.55 * h;
  away.copy(W.camera.position).sub(W.controls.target);
  away.y = Math.max(away.y, away.length() / 4);
  away.normalize();
  // A tent is looked into from its door.
  if (LAYOUT.spots[i].zone > 0 && away.z < 0.3) {
    away.z = 0.6;
    away.normalize();
  }
  flyTo(target, away.multiplyScalar(0.75 + 1.5 * h).add(target));
}

// What is selected

export function spotTitle(i: number): string {
  const { label } = LAYOUT.spots[i];
  const { plant, pot } = G.spots[i];
  if (plant) return `${label} · ${plant.name} · dzień ${Math.floor(plant.day)}`;
  return `${label} · ${pot ? 'pusta doniczka' : 'wolne miejsce'}`;
}

export function select(i: number | null) {
  view.sel = i;
  parts.W.potGroups.forEach(({ sel }, k) => {
    sel.visible = k === i;
  });
  if (i !== null) view.selZone = LAYOUT.spots[i].zone;
  view.bendMode = false;
  renderAll();
  if (phoneLayout()) sheet(i === null ? null : 'side');
  else framePicture();
}

/** The next (+1) or the previous (−1) plant. */
export function cyclePlant(dir: number) {
  if (view.walk && !view.plantUI) return;
  const planted = G.spots.flatMap(({ plant }, i) => (plant ? [i] : []));
  if (!planted.length) return;
  const at = view.sel === null ? -1 : planted.indexOf(view.sel);
  const next = planted[(at + dir + planted.length) % planted.length] ?? planted[0];
  select(next);
  focusSpot(next);
}

// Walking

export function setWalk(on: boolean) {
  const { W, fps, stuff, wdeco } = parts;
  if (view.mode === 'micro') setMode('room');
  view.walk = on;
  view.closeUp = false;
  view.plantUI = false;
  document.body.classList.toggle('fps', on);
  document.body.classList.remove('plantui', 'closeup');
  framePicture(true);
  fps.enable(on);
  setOrbit();
  W.dust.visible = quality.Q.dust && !on;
  viewDistrict(on);
  if (!on) showGrow(true);
  el('cross').hidden = !on;
  el('fpsHint').hidden = true;
  if (on) {
    select(null);
    flight = null;
    // Who clicks while the game loads would otherwise face the start screen without a pointer.
    if (!view.modal) beginWalk();
  } else {
    wdeco.back();
    stuff.back();
    hidePause();
    roomView();
  }
  stuff.hotbar();
  resize();
  renderAll();
}

/** Takes the pointer. A new game's first walk begins with the card that lists the keys; touch has its buttons. */
export function beginWalk() {
  if (view.untrodden && !parts.fps.touch) pause(parts.fps);
  else takePointer(parts.fps);
  view.untrodden = false;
  holdBehindPause();
}

/** The orbit around the plant of a place, while walking. */
export function setCloseUp(on: boolean, i = view.sel) {
  const { W, fps } = parts;
  const { camera, controls } = W;
  view.closeUp = on;
  document.body.classList.toggle('closeup', on);
  setOrbit();
  freePointer(fps);
  framePicture(!on || !phoneLayout());
  if (on) {
    camera.fov = OVERVIEW_FOV;
    camera.updateProjectionMatrix();
    camera.getWorldDirection(away);
    controls.target.copy(camera.position).add(away);
    if (i !== null) focusSpot(i);
  } else {
    view.bendMode = false;
    flight = null;
    fps.enable(true);
  }
  el('cross').hidden = on;
  renderAll();
}

export function openPlantUI(i: number) {
  view.plantUI = true;
  document.body.classList.add('plantui');
  el('fpsHint').hidden = true;
  select(i);
  setCloseUp(true, i);
}

function closePlantUI() {
  view.plantUI = false;
  document.body.classList.remove('plantui');
  closeModal();
  select(null);
}

/** Back from a plant or a screen to walking or the overview; a walking player still has to take the pointer. */
export function closeAll() {
  if (view.mode === 'micro') leaveMicro();
  if (view.closeUp) setCloseUp(false);
  closePlantUI();
}

export function closeUI() {
  closeAll();
  if (view.walk) takePointer(parts.fps);
}

/**
 * The way out of the open screen, and back to what is behind it. A new player is to choose a game: without the Escape
 * key the start screen is left by its own buttons alone.
 */
export function leaveScreen(byEscape = false) {
  if (view.modal === 'start' && !byEscape) return;
  closeModal();
  if (!view.walk || view.plantUI) return;
  // For this key the browser captures no pointer.
  if (byEscape) pause(parts.fps);
  else takePointer(parts.fps);
}

/** Escape while walking: leaves what was opened last. */
export function walkEsc() {
  if (view.mode === 'micro') {
    leaveMicro();
    return;
  }
  if (view.bendMode && view.plantUI) {
    view.bendMode = false;
    renderAll();
    return;
  }
  if (view.closeUp) {
    setCloseUp(false);
    if (!view.plantUI) return;
  }
  if (view.modal && !view.plantUI) {
    leaveScreen(true);
    return;
  }
  if (view.plantUI) closePlantUI();
  // Otherwise the browser gives the captured pointer back, which pauses.
  else if (!parts.fps.dragLook) return;
  pause(parts.fps);
}

/** The pointer was locked or let go. The pause card shows when nothing else explains a free pointer. */
export function onLockChange(locked: boolean, failed = false) {
  showPause(!locked && !failed && !parts.fps.dragLook && onFoot());
  if (failed)
    toast(
      'Przeglądarka nie pozwala przechwycić myszy: rozglądaj się, przeciągając z wciśniętym przyciskiem.',
    );
}

// The microscope

export function setMode(mode: 'room' | 'micro') {
  const micro = mode === 'micro';
  view.mode = mode;
  if (micro) {
    view.closeUp = false;
    view.bendMode = false;
  }
  // While walking it hides what a close-up hides.
  document.body.classList.toggle('closeup', view.closeUp || (micro && view.walk));
  setOrbit();
  enableMicro(micro);
  el('eyepiece').hidden = !micro;
  el('microbar').hidden = !micro;
  // Frames of the microscope leave the bubbles over the pots as they are.
  el('hud3d').hidden = micro;
  // A sheet would cover half of what the microscope shows.
  if (phoneLayout()) sheet(mode === 'room' && view.sel !== null ? 'side' : null);
  renderAll();
}

/** Back to the plant that was looked at. */
export function leaveMicro() {
  setMode('room');
  if (view.plantUI) setCloseUp(true);
}

// Keys of the overview

const MOVES = new Set([
  'w',
  'a',
  's',
  'd',
  'q',
  'e',
  'shift',
  'arrowup',
  'arrowdown',
  'arrowleft',
  'arrowright',
]);
/** Those that are down, and on which physical key: with another one its name may have changed until it is let go. */
const keys = new Map<string, string>();
const held = (key: string, arrow: string) => (keys.has(key) || keys.has(arrow) ? 1 : 0);
const ahead = new Vector3();
const move = new Vector3();
const UP = new Vector3(0, 1, 0);
/** Radians a second. */
const TURN = 1.2;

/** Moves the overview by the held keys. */
export function keyMove(dt: number) {
  if (!keys.size || view.mode !== 'room' || view.walk) return;
  const { camera, controls } = parts.W;
  camera.getWorldDirection(ahead).setY(0).normalize();
  const f = held('w', 'arrowup') - held('s', 'arrowdown');
  const r = held('d', 'arrowright') - held('a', 'arrowleft');
  move.set(ahead.x * f - ahead.z * r, 0, ahead.z * f + ahead.x * r);
  if (keys.has('q') || keys.has('e')) {
    away.copy(camera.position).sub(controls.target);
    away.applyAxisAngle(UP, keys.has('q') ? TURN * dt : -TURN * dt);
    camera.position.copy(controls.target).add(away);
    flight = null;
  }
  if (!move.lengthSq()) return;
  flight = null;
  const distance = camera.position.distanceTo(controls.target);
  move.setLength((keys.has('shift') ? 4 : 2) * dt * Math.max(0.4, distance / 4));
  away.copy(controls.target).add(move);
  keepInside(away);
  // The camera goes along only as far as its target may.
  camera.position.add(away).sub(controls.target);
  controls.target.copy(away);
}

function onKey(e: KeyboardEvent) {
  // A screen may ask about the selected plant: it has to stay the same one.
  if (!G || typing() || isShortcut(e) || view.modal) return;
  const key = e.key.toLowerCase();
  if (MOVES.has(key)) {
    keys.set(key, e.code);
    if (key.startsWith('arrow')) e.preventDefault();
  }
  const next = key === ']' || (key === 'tab' && !e.shiftKey);
  if (!next && key !== '[' && key !== 'tab') return;
  e.preventDefault();
  cyclePlant(next ? 1 : -1);
}

function onEscape(e: KeyboardEvent) {
  if (e.key !== 'Escape' || !G) return;
  if (view.walk) walkEsc();
  else if (view.modal) leaveScreen(true);
  else if (view.mode === 'micro') setMode('room');
  else roomView();
}

// The window and its buttons

function fitWindow() {
  layoutMode();
  keepRoomInView();
}

function toCoffee() {
  if (lacksCity()) return;
  if (!parts.D) {
    toast('Ulica i coffee shop nie wczytały się: nie ma dokąd pójść.', false);
    return;
  }
  if (!view.walk) setWalk(true);
  const { player } = parts.fps;
  const z = OFF.z + 3.2;
  player.pos.set(0.3, parts.D.groundY(0.3, z), z);
  player.yaw = Math.PI;
  // Furniture may stand there.
  parts.fps.unstuck();
}

/** A phone's layout without touch controls has no other way back from walking. */
function toRoom() {
  if (view.mode === 'micro') leaveMicro();
  else if (view.walk) setWalk(false);
  else roomView();
  if (phoneLayout()) sheet(null);
}

function goOn() {
  // Nobody walks in a game that is still being made.
  if (onFoot() && !parts.fps.locked && !view.starting) takePointer(parts.fps);
}

export function installCamera() {
  const canvas = parts.W.renderer.domElement;
  addEventListener('keydown', (e) => {
    if (e.code !== 'KeyM' || e.repeat || !G || view.walk || view.mode !== 'room' || typing() || isShortcut(e))
      return;
    // Whoever hears the key after this would take it for the one that ends the walk.
    e.stopImmediatePropagation();
    setWalk(true);
  });
  addEventListener('keydown', onKey);
  addEventListener('keydown', onEscape);
  addEventListener('keyup', (e) => {
    for (const [key, code] of keys) if (code === e.code) keys.delete(key);
  });
  addEventListener('blur', () => keys.clear());
  canvas.addEventListener('contextmenu', (e) => {
    if (view.walk) e.preventDefault();
  });
  canvas.addEventListener('click', goOn);
  el('pause').addEventListener('click', goOn);
  el('roomBtn').addEventListener('click', toRoom);
  el('mRoom').addEventListener('click', () => el('roomBtn').click());
  el('coffeeBtn').addEventListener('click', toCoffee);
  el('sample').addEventListener('click', (e) => {
    const sample = e.target instanceof HTMLElement ? e.target.dataset.s : undefined;
    if (sample) setSample(sample as Parameters<typeof setSample>[0]);
  });
  addEventListener('resize', fitWindow);
  fitWindow();
}
