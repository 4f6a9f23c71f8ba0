// What the hall sees of a machine: its live screen, its moving parts and its bulbs.
import { type Camera, type MeshStandardMaterial, Vector3 } from 'three';
import type { FurnitureRecord, GameState } from '../../core/types';
import type { Furniture } from '../../player/types';
import { boxOf, topScore } from './cashbox';
import { GW } from './root';
import { attractDraw, rootDraw } from './root-draw';
import type { CabinetRuntime, MachineRuntime, SlotRuntime } from './runtime';
import { slotDraw } from './slot-draw';
import { BULB } from './slot-model';

/** Square metres from the camera: up to here a screen is alive, and up to here it runs at full speed. */
const NEAR = 110;
/**
 * Compared with squared distances, so no square root is needed: 30 is about 5.5 m, and NEAR's 110
 * about 10.5 m.
 */
const CLOSE = 30;
const FAST = 1 / 30;
const SLOW = 1 / 8;

/** Seconds between two steps of the bulbs. */
const BLINK = 0.45;
/**
 * The step while a reel spins or a win is shown.
 */
const RUSH = 0.09;

/**
 * Scratch vectors kept between calls, so that no frame allocates any. `begin` fills `eye` for the
 * whole round; `place` holds only until the next machine.
 */
const eye = new Vector3();
const place = new Vector3();

export function createLooks({ camera, G }: { camera: Camera; G: () => GameState }) {
  /** One clock for all machines, and which bulbs are lit. */
  let since = 0;
  let step = 0;
  let rushing = false;

  // Notes a spin before any early return, since `end` needs to know of it even when this machine
  // has no bulbs or is not due.
  function bulbs({ obj, game }: SlotRuntime) {
    const mats: MeshStandardMaterial[] | undefined = obj.userData.bulbMats;
    if (game.spin) rushing = true;
    if (!mats || since <= (game.spin || game.show > 0 ? RUSH : BLINK)) return;
    mats.forEach((material, i) => {
      // Neighbours are opposite: on an even step bulb 0 is lit and bulb 1 dim, on the next they
      // swap.
      const { color, emissive, intensity } = (i + step) % 2 ? BULB.dim : BULB.lit;
      material.color.set(color);
      material.emissive.set(emissive);
      material.emissiveIntensity = intensity;
    });
  }

  function screen(m: Furniture, r: MachineRuntime, dt: number) {
    const mine = Boolean(r.who?.player);
    const far = place.setFromMatrixPosition(m.obj.matrixWorld).distanceToSquared(eye);
    // Returns before the countdown, so a distant machine costs no drawing and its timer stands
    // still. The machine the player is at is drawn at any distance.
    if (!mine && far >= NEAR) return;
    r.drawT -= dt;
    if (r.drawT > 0) return;
    r.drawT = mine || far < CLOSE ? FAST : SLOW;
    if (r.k === 'arcade') cabinetScreen(r, m.rec);
    else slotScreen(r, G().buds);
    // Without this three.js would keep showing the picture it uploaded last.
    r.tx.needsUpdate = true;
  }

  return {
    begin(dt: number) {
      since += dt;
      rushing = false;
      eye.setFromMatrixPosition(camera.matrixWorld);
    },
    /** Once for each machine, after it has played. */
    show(m: Furniture, r: MachineRuntime, dt: number) {
      if (r.k === 'arcade') controls(r, dt);
      else {
        lever(r, dt);
        bulbs(r);
      }
      screen(m, r, dt);
    },
    // Must come after `show` has run for all machines: they compare the same `since` and paint the
    // same `step`, which change only here.
    end() {
      if (since <= (rushing ? RUSH : BLINK)) return;
      since = 0;
      step++;
    },
  };
}

function controls(r: CabinetRuntime, dt: number) {
  const { inp, stick, plunger } = r;
  if (stick) {
    const lean = 0.32 * (Number(inp.l) - Number(inp.r));
    // Eases towards the lean; the cap at 1 keeps a long frame (over 1/18 s) from swinging past it.
    stick.rotation.z += (lean - stick.rotation.z) * Math.min(1, 18 * dt);
  }
  if (inp.fire) r.btn = 0.15;
  if (plunger) plunger.position.y = r.btn > 0 ? 0.006 : 0.01;
  r.btn = Math.max(0, r.btn - dt);
}

function lever(r: SlotRuntime, dt: number) {
  r.lever = Math.max(0, r.lever - 1.6 * dt);
  // Half a sine wave: as `lever` falls from 1 to 0, in 0.625 s, the arm goes from rest to 1.1 rad
  // at 0.5 and back. Values above 1 leave it at rest.
  if (r.arm) r.arm.rotation.x = 1.1 * Math.sin(Math.min(1, r.lever) * Math.PI);
}

/**
 * Somebody other than the player who has arrived; one still walking up does not count yet.
 */
const visitor = ({ who }: MachineRuntime) => (who && !who.player && !who.walking ? who : null);

function cabinetScreen(r: CabinetRuntime, f: FurnitureRecord) {
  const { cx, game } = r;
  const top = topScore(f);
  if (game.mode === 'attract') {
    attractDraw(cx, game, top, boxOf(f).hi, r.who?.player ? r.credits : 0);
    return;
  }
  rootDraw(cx, game, top, r.credits);
  const who = visitor(r);
  if (!who) return;
  cx.fillStyle = 'rgba(0,0,0,.5)';
  cx.fillRect(0, 16, GW, 12);
  cx.font = 'bold 8px monospace';
  cx.textAlign = 'center';
  cx.fillStyle = '#ffd23a';
  cx.fillText(`GRA: ${who.name}`, GW / 2, 24);
}

function slotScreen(r: SlotRuntime, balance: number) {
  const who = visitor(r);
  // The player's credit is the game balance, a visitor's is their own bank, and with neither it is
  // null.
  const credit = r.who?.player ? balance : (who?.bank ?? null);
  slotDraw(r.cx, r.game, credit, who ? `GRA: ${who.name}` : undefined);
}
