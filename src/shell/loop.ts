// What happens in a frame, in order.

import { Vector3 } from 'three';
import { statusIcons } from '../core/care';
import { advance, sleeping } from '../core/clock';
import { save } from '../core/save';
import { flags, G } from '../core/state';
import type { PosterPos } from '../core/types';
import { U } from '../room/plantkit';
import { walkTarget } from './aim';
import { flyCamera, keyMove } from './camera';
import { curSeason, dayFactor } from './daytime';
import {
  adoptLights,
  applyLamps,
  doors,
  inGrow,
  keepHidden,
  seen,
  updateDoors,
  updateLights,
} from './lights';
import { renderMicro } from './microscope';
import { renderAll, renderQbar, renderSide, renderTop, renderZoneList, updateHud } from './panels';
import { parts } from './parts';
import { quality, usesFx } from './quality';
import { soilLook } from './spots';
import { el, paused, view } from './view';
import { warmNew } from './warmup';

declare global {
  /** Set from outside: the loop does nothing; the hands are not drawn. */
  var __freeze: boolean | undefined;
  var __nohands: boolean | undefined;
}

/** A frame moves the game by at most this many seconds, however long it took. */
const LONGEST = 0.1;
const PANELS = 0.5;
const AUTOSAVE = 30;

let last = performance.now() / 1000;
let frameN = 0;
let uiT = 0;
let saveT = 0;
let fpsT = 0;
let fpsN = 0;
let trashG: typeof G | null = null;
const handsLast = { x: 0, z: 0 };
const noPosters: PosterPos[] = [];
const ahead = new Vector3();

export function loop() {
  requestAnimationFrame(loop);
  const now = performance.now() / 1000;
  const dt = Math.min(LONGEST, now - last);
  last = now;
  if (!G || globalThis.__freeze) return;

  const stands = paused();
  const simDt = stands || G.speed === 0 || sleeping() ? 0 : dt;
  if (!stands && view.modal !== 'harvest' && view.modal !== 'start') advance(dt);
  U.uTime.value = now;
  if (view.mode === 'room') room(now, dt, simDt, stands);
  else renderMicro();
  frameRate(dt);
  panels(dt);
  saveT += dt;
  if (saveT > AUTOSAVE) {
    saveT = 0;
    void save();
  }
}

function room(now: number, dt: number, simDt: number, stands: boolean) {
  const { W, stuff, fixtures, phys, tags, wdeco, fps, plantViews } = parts;
  const walking = view.walk && !view.closeUp;
  stuff.update();
  fixtures.tick();
  if (view.walk && !stands) phys.step(dt);
  tags.update(dt);
  wdeco.update();
  traffic(dt, stands);

  if (walking) {
    if (view.collDirty) {
      view.collDirty = false;
      fps.rebuild();
      fps.unstuck();
    }
    fps.update(dt, view.plantUI || Boolean(view.modal) || !(fps.locked || fps.dragLook));
    walkTarget(now);
  } else {
    flyCamera(dt);
    keyMove(dt);
  }
  updateDistrict(dt, now, simDt);
  if (!sleeping()) parts.staff?.tick(dt, stands || G.speed === 0 ? 0 : dt);

  frameN++;
  if (
    quality.Q.shadow &&
    view.sel !== null &&
    W.shadowSpot.intensity > 0 &&
    (view.dragging || frameN % 3 === 0)
  )
    W.renderer.shadowMap.needsUpdate = true;
  if (flags.lampsDirty) {
    flags.lampsDirty = false;
    applyLamps();
  }
  if (!walking) W.controls.update();
  W.updateWalls(walking);
  updateLights();
  W.animateProps(now, dt);
  if (W.setGadgets(G.zones)) fps.rebuild();
  W.setParcels(0);
  updateHud();

  plantViews.update(now);
  parts.mush.update(now, dt);
  parts.cacti.update(now, dt);
  parts.mushDry.tick(now, dt);
  parts.arcade.tick(now, dt);
  parts.vend.update(dt);
  if (flags.shelvesDirty) stuff.markDirty();
  rebuildDirty();
  W.dust.rotation.y = Math.sin(0.05 * now) * 0.03;
  keepHidden();
  draw(now);
  hands(dt);
}

function traffic(dt: number, stands: boolean) {
  if (!parts.D || !seen.district || stands) return;
  parts.traffic ??= parts.makeTraffic?.() ?? null;
  parts.traffic?.update(G.speed === 0 ? 0 : dt);
}

/** The city lives only while the player walks. */
function updateDistrict(dt: number, now: number, simDt: number) {
  const { D, W } = parts;
  if (!D || !view.walk) return;
  const p = W.camera.position;
  updateDoors(p, dt);
  const outdoors = !inGrow(p) && !D.inSala(p);
  parts.seasons?.update(dt, curSeason(), { outdoors });
  D.update(simDt, now, { dayF: dayFactor(), inside: doors.inside });
  D.applySky(true);
  W.camera.getWorldDirection(ahead);
  D.sunFollow?.(p.x, p.z, ahead.x, ahead.z);
  adoptLights();
  void warmNew(dt);
  if (seen.district && quality.Q.shadow && frameN % 2 === 0) W.renderer.shadowMap.needsUpdate = true;
  parts.sales?.tick(simDt);
  parts.street?.tick(simDt);
}

function rebuildDirty() {
  const { W } = parts;
  if (flags.shelvesDirty) {
    flags.shelvesDirty = false;
    W.updateShelves(G.inv);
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
  const { W, fx, D } = parts;
  const { renderer, scene, camera } = W;
  if (!fx || !usesFx()) {
    renderer.render(scene, camera);
    return;
  }
  const grow = !view.walk || inGrow(camera.position);
  const hall = view.walk && Boolean(D?.inSala(camera.position));
  fx.mood(grow || hall ? 1 : 0, grow ? 0 : 1 - dayFactor(), grow);
  fx.render(now);
}

const DAY_LIGHT = '#fff4e6';
const NIGHT_LIGHT = '#a9bbdc';

/** The player's hands, drawn over the finished frame. */
function hands(dt: number) {
  const { W, D, fps, stuff, trash, combat, wdeco } = parts;
  if (trashG !== G) {
    trashG = G;
    trash.restore();
  }
  trash.tick(dt);
  const show =
    view.walk &&
    !view.closeUp &&
    !view.plantUI &&
    !view.modal &&
    !sleeping() &&
    !wdeco.held &&
    !globalThis.__nohands;
  const { pos } = fps.player;
  const speed = Math.hypot(pos.x - handsLast.x, pos.z - handsLast.z) / Math.max(dt, 0.001);
  handsLast.x = pos.x;
  handsLast.z = pos.z;
  const eye = W.camera.position;
  if (show) {
    if (inGrow(eye)) parts.hands.setLight(1.25, '#fff4ee');
    else if (D?.inSala(eye)) parts.hands.setLight(0.95, '#ffe0c0');
    else {
      const day = dayFactor();
      parts.hands.setLight(0.2 + 0.95 * day, day > 0.5 ? DAY_LIGHT : NIGHT_LIGHT);
    }
  }
  const { held, carry } = stuff;
  parts.hands.update(dt, {
    show,
    player: fps.player,
    moving: speed > 0.4,
    run: speed > 3,
    carry: held ? { obj: held.obj, target: carry.target } : null,
  });
  combat.update(dt);
  parts.hands.render();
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

const typing = () => /^(INPUT|SELECT|TEXTAREA)$/.test(document.activeElement?.tagName ?? '');

function panels(dt: number) {
  uiT += dt;
  if (uiT <= PANELS) return;
  uiT = 0;
  renderTop();
  refreshIcons();
  renderQbar();
  if (!typing()) {
    if (!el('side').matches(':hover') && !(view.sel !== null && view.tab === 'genetyka')) renderSide();
    renderZoneList();
  }
  for (let i = 0; i < G.spots.length; i++) if (G.spots[i].plant) parts.W.setSoil(i, soilLook(i));
}

function refreshIcons() {
  for (const spot of G.spots) spot._icons = statusIcons(spot);
}

// For tests: frames without the clocks.

export function frame(n = 1) {
  const { W, fps, plantViews } = parts;
  for (let k = 0; k < n; k++) {
    flyCamera(0, 0.25);
    if (!view.walk || view.closeUp) W.controls.update();
    W.updateWalls();
    updateLights();
    if (W.setGadgets(G.zones)) fps.rebuild();
    W.animateProps(k, 0.05);
    plantViews.update(performance.now() / 1000 + k);
    rebuildDirty();
  }
  keepHidden();
  if (view.mode === 'micro') renderMicro();
  else W.renderer.render(W.scene, W.camera);
  refreshIcons();
  renderAll();
  updateHud();
}

export function frameFX() {
  const { W, fx, D } = parts;
  keepHidden();
  if (!fx || !usesFx()) {
    W.renderer.render(W.scene, W.camera);
    return;
  }
  fx.mood(D?.inSala(W.camera.position) ? 1 : 0, 1 - dayFactor(), false);
  fx.render(0);
}
