// What happens in a frame, in order.
import { Vector3 } from 'three';
import { statusIcons } from '../core/care';
import { advance } from '../core/clock';
import { inGrow, ROOM } from '../core/layout';
import { save } from '../core/save';
import { flags, G } from '../core/state';
import type { PosterPos } from '../core/types';
import { environment } from '../district/sky/sunlight';
import { typing } from '../player/typing';
import { glide } from '../room/glide';
import { U } from '../room/plant/kit';
import { REFLECTED } from '../room/stage';
import { walkTarget } from './aim';
import { flyCamera, keyMove } from './camera';
import { curSeason, dayFactor } from './daytime';
import { eye, live, moveThings } from './life';
import { renderMicro } from './microscope';
import { renderAll, renderQbar, renderSide, renderTop, renderZoneList } from './panels';
import { updateHud } from './panels/hud';
import { parts } from './parts';
import { adoptLights } from './picture/citylights';
import { drawHands } from './picture/handspass';
import { applyLamps, updateLights } from './picture/lights';
import { keepSharp, quality, usesFx } from './picture/quality';
import { distOn, growHidden, hideUnseen, showUnseen } from './picture/seen';
import { gatherStill } from './picture/still/gather';
import { isCold, warmNew } from './picture/warmup';
import { soilLook } from './spots';
import { busy, waitsForCity } from './start';
import { acting, el, paused, view } from './view';

declare global {
  /** Set from outside: the loop does nothing. */
  var __freeze: boolean | undefined;
}

/** Seconds. A frame moves the game by at most this much, however long it took; all timers here count such frames. */
const LONGEST = 0.1;
const PANELS = 0.5;
const AUTOSAVE = 30;

let last = performance.now() / 1000;
let frameN = 0;
let uiT = 0;
let saveT = 0;
let fpsT = 0;
let fpsN = 0;

/** `time` is the frame's own, in milliseconds: when the code runs varies far more, and walking would judder. */
export function loop(time = performance.now()) {
  requestAnimationFrame(loop);
  const now = time / 1000;
  const dt = Math.max(0, Math.min(LONGEST, now - last));
  last = now;
  if (!G || globalThis.__freeze || isCold() || waitsForCity()) return;

  // Time without the city would pass without customers and employees.
  const held =
    paused() || busy() || view.modal === 'harvest' || view.modal === 'start' || parts.city === 'building';
  if (!held) advance(dt);
  U.uTime.value = now;
  parts.W.renderer.info.reset();
  keepSharp();
  if (view.mode === 'room') room(now, dt);
  else {
    live(now, dt);
    renderMicro(dt);
  }
  frameRate(dt);
  panels(dt);
  saveT += dt;
  if (saveT > AUTOSAVE) {
    saveT = 0;
    void save();
  }
}

function room(now: number, dt: number) {
  const { fps } = parts;
  moveThings(dt);
  if (view.walk && !view.closeUp) {
    if (view.collDirty) {
      view.collDirty = false;
      fps.rebuild();
      fps.unstuck();
    }
    fps.update(dt, !acting() || !(fps.locked || fps.dragLook));
    walkTarget(now);
  } else {
    flyCamera(dt);
    keyMove(dt);
  }
  live(now, dt);
  show(now, dt);
  draw(now);
  drawHands(dt);
}

/** Makes what is drawn from what is so. */
function show(now: number, dt: number) {
  const { W, stuff, fps, plantViews } = parts;
  const walking = view.walk && !view.closeUp;
  surround(dt);
  frameN++;
  const shaded = view.sel !== null && W.shadowSpot.intensity > 0;
  if (quality.Q.shadow && shaded && (view.dragging || frameN % 3 === 0))
    W.renderer.shadowMap.needsUpdate = true;
  if (flags.lampsDirty) {
    flags.lampsDirty = false;
    applyLamps();
  }
  if (!walking) glide(W.controls, dt);
  // The signs over the pots are placed before anything is drawn.
  W.camera.updateMatrixWorld();
  W.updateWalls(walking);
  // Its joists would hide a plant from a camera above them.
  parts.ceiling.visible = view.walk && W.camera.position.y < ROOM.h;
  updateLights();
  W.animateProps(now, dt);
  if (W.setGadgets(G.zones)) {
    fps.rebuild();
    // A tent may have been put up around the player, or taken down with posters on it.
    fps.unstuck();
    flags.decoDirty = true;
  }
  W.setParcels(0);
  updateHud();

  plantViews.update(now);
  parts.mush.update(now, dt);
  // They grow slowly: every frame would be too often when nobody sees them.
  const seen = !growHidden();
  if (seen || frameN % 10 === 0) parts.cacti.update(now, dt, seen);
  parts.mushDry.tick(now, dt);
  parts.arcade.tick(now, dt);
  parts.vend.update(dt);
  if (flags.shelvesDirty) stuff.markDirty();
  rebuildDirty();
  W.dust.rotation.y = Math.sin(0.05 * now) * 0.03;
  gatherStill();
}

const surroundings = { outdoors: false };
/** Frames between two pictures of the sun's shadows: indoors they are seen through windows only. */
const SUN_SHADOWS = { outdoors: 2, indoors: 4 };
const ahead = new Vector3();

/** Season, sky and light around the walking player. */
function surround(dt: number) {
  const { D, W } = parts;
  // When the city comes, the light in the grow room is not to change.
  if (!D) W.scene.environmentIntensity = view.walk ? environment(dayFactor()) : REFLECTED;
  if (!D || !view.walk) return;
  const p = eye();
  surroundings.outdoors = !inGrow(p) && !D.inShop(p);
  parts.seasons?.update(dt, curSeason(), surroundings);
  // Around a plant the camera also looks in from behind the walls. Once the doors are shut, it sees there what the
  // overview sees.
  const sky = !view.closeUp || distOn();
  D.applySky(sky);
  // The room stays as bright as it was for the walking player.
  if (!sky) W.scene.environmentIntensity = environment(dayFactor());
  W.surround.visible = !sky;
  W.camera.getWorldDirection(ahead);
  D.sunFollow?.(p.x, p.z, ahead.x, ahead.z);
  adoptLights();
  void warmNew(dt);
  const every = surroundings.outdoors ? SUN_SHADOWS.outdoors : SUN_SHADOWS.indoors;
  if (distOn() && quality.Q.shadow && frameN % every === 0) W.renderer.shadowMap.needsUpdate = true;
}

const noPosters: PosterPos[] = [];

function rebuildDirty() {
  const { W } = parts;
  if (flags.shelvesDirty) {
    flags.shelvesDirty = false;
    W.updateShelves(G.inv, parts.stuff.onShelf());
  }
  if (flags.dryDirty) {
    flags.dryDirty = false;
    W.updateDrying(G.drying);
  }
  if (flags.decoDirty) {
    flags.decoDirty = false;
    W.updateDecos(G.decos, G.decoPos ?? noPosters);
  }
}

function draw(now: number) {
  const { W, fx, D, street } = parts;
  // The rolling table covers everything, and its needle must not stutter.
  if (street?.roll.isOpen) return;
  const { renderer, scene, camera } = W;
  hideUnseen();
  if (fx && usesFx()) {
    const grow = !view.walk || inGrow(eye());
    const inside = grow || Boolean(D?.inShop(camera.position));
    fx.mood(inside ? 1 : 0, grow ? 0 : 1 - dayFactor(), grow);
    fx.render(now);
  } else renderer.render(scene, camera);
  showUnseen();
}

function frameRate(dt: number) {
  fpsN++;
  fpsT += dt;
  if (fpsT <= 1) return;
  const triangles = parts.W.renderer.info.render.triangles.toLocaleString('pl-PL');
  el('fps').textContent = `${Math.round(fpsN / fpsT)} kl/s · ${triangles} trójk.`;
  fpsN = 0;
  fpsT = 0;
}

function panels(dt: number) {
  uiT += dt;
  if (uiT <= PANELS) return;
  uiT = 0;
  renderTop();
  refreshIcons();
  renderQbar();
  if (!typing()) {
    // A finger that has tapped counts as hovering for ever.
    const pointed = el('side').matches(':hover') && matchMedia('(hover: hover)').matches;
    const seen = !view.walk || view.plantUI;
    if (seen && !pointed && !(view.sel !== null && view.tab === 'genetyka')) renderSide();
    renderZoneList();
  }
  for (let i = 0; i < G.spots.length; i++) if (G.spots[i].plant) parts.W.setSoil(i, soilLook(i));
}

function refreshIcons() {
  for (const spot of G.spots) spot._icons = statusIcons(spot);
}

// For tests: frames without the clocks.

export function frame(n = 1) {
  for (let k = 0; k < n; k++) {
    flyCamera(0, 0.25);
    show(performance.now() / 1000 + k, 0.05);
  }
  if (view.mode === 'micro') renderMicro(0.05);
  else {
    const { renderer, scene, camera } = parts.W;
    hideUnseen();
    renderer.render(scene, camera);
    showUnseen();
  }
  refreshIcons();
  renderAll();
  updateHud();
}

export function frameFX() {
  const { W, fx, D } = parts;
  hideUnseen();
  if (fx && usesFx()) {
    fx.mood(D?.inShop(W.camera.position) ? 1 : 0, 1 - dayFactor(), false);
    fx.render(0);
  } else W.renderer.render(W.scene, W.camera);
  showUnseen();
}
