/*
 * Plays the weapons through from drawing to hurting without rendering anything. `armed` sets one
 * passer before the camera and gives the combat code a small hands object around a real actor.
 * Drawing and the taser's shot act at once, while blows with the bat or stun gun and loading need
 * `wait`, which moves actor and combat on frame by frame. Results are read from the passer's hurt,
 * the toasts and the bar's slots in the document.
 */
import { type Object3D, PerspectiveCamera, Scene, Vector3 } from 'three';
import { afterEach, expect, test, vi } from 'vitest';
import type { HandsApi } from '../player/hands';
import { createActor, type HandState } from '../player/hands/action';
import { ACTIONS } from '../player/hands/poses';
import { type CombatContext, createCombat } from './combat';
import { passer, street } from './combat/people.fixture';
import { hurtOf } from './combat/state';

// `slot` finds the first bar in the document, so one left behind would answer for the next test's.
// The body's classes decide what the bar shows and how toasts are worded.
afterEach(() => {
  document.getElementById('weap')?.remove();
  document.body.className = '';
});

/** The player looks along -z at whoever stands there; a frame moves the hands first, as in the game. */
function armed(z = -1.2) {
  // At 1.2 m the passer is within reach of the bat (2) and the stun gun (1.35); tests that pass -6
  // leave him to the taser (7.5).
  const p = passer(0, z);
  const city = street([p]);
  const { D } = city;
  const camera = new PerspectiveCamera();
  camera.position.y = 1.62;
  camera.updateMatrixWorld();
  // `createCombat` adds the weapons' moves to this object. The actor must hold the same one to
  // play them, and the copy keeps them out of the shared `ACTIONS`.
  const ACTS = { ...ACTIONS };
  const actor = createActor(ACTS);
  let held: Object3D | null = null;
  const hands = {
    scene: new Scene(),
    POSE: {},
    ACTS,
    play: actor.play,
    setHeld(obj: Object3D | null) {
      held?.removeFromParent();
      held = obj;
      if (obj) hands.scene.add(obj);
    },
    // What is held lies in the camera's frame, hence two steps to the world. Null with empty
    // hands.
    heldWorld: (at: Vector3) => held && camera.localToWorld(held.localToWorld(at.clone())),
    get held() {
      return held;
    },
    get busy() {
      return actor.running;
    },
  };
  const toast = vi.fn();
  const may = { use: true };
  const combat = createCombat({
    ...(city.ctx as unknown as CombatContext),
    scene: new Scene(),
    camera,
    hands: hands as unknown as HandsApi,
    toast,
    // Reads `may` at each call, so a test can forbid weapons halfway.
    canUse: () => may.use,
  });
  const goal: HandState = { p: new Vector3(), f: new Vector3(0, 1), n: new Vector3(0, 0, 1), g: 0 };
  const wait = (seconds: number) => {
    // Ten times 0.01 adds up to slightly less than 0.1, so without the margin `wait(0.1)` would
    // run an eleventh frame.
    for (let t = 0; t < seconds - 1e-6; t += 0.01) {
      actor.advance(0.01);
      actor.bend(goal);
      combat.update(0.01);
    }
  };
  const slot = (id: string) => document.querySelector<HTMLElement>(`#weap [data-w="${id}"]`) as HTMLElement;
  return { p, D, combat, hands, toast, may, wait, slot };
}

test('the bat strikes a quarter of a second after the click, also when it was put away meanwhile', () => {
  const { p, combat, wait } = armed();
  combat.draw('kij');
  combat.attack();
  wait(0.2);
  expect(p.hurt).toBeUndefined();
  // Drawing the same weapon again puts it away; the swing's callback is already with the actor and
  // lands regardless.
  combat.draw('kij');
  expect(combat.weapon).toBeNull();
  wait(0.1);
  expect(hurtOf(p)?.hits).toBe(1.5);
});

test('one strike at a time', () => {
  const { p, combat, wait } = armed();
  combat.draw('kij');
  // Clicks fall at 0, 0.1 … 0.6 s. At the last one 0.15 of the bat's 0.75 s cooldown is still
  // left, so the first alone counts.
  for (let i = 0; i < 7; i++) {
    combat.attack();
    wait(0.1);
  }
  expect(hurtOf(p)?.hits).toBe(1.5);
});

test('the taser has one shot, and R loads another', () => {
  const { p, combat, toast, wait, slot } = armed(-6);
  combat.draw('taser');
  const count = () => slot('taser').querySelector('.am')?.textContent;
  expect(count()).toBe('1/1');
  // Refused, as the taser is loaded. Had the move begun, busy hands would block the shot that
  // follows.
  combat.reload();
  wait(0.1);
  combat.attack();
  expect(hurtOf(p)).toMatchObject({ mode: 'stun', dur: 5 });
  expect(count()).toBe('0/1');
  // Outlasts the taser's cooldown of 0.5 s; otherwise the click would be dropped before it reaches
  // the empty cartridge's toast.
  wait(0.6);
  combat.attack();
  expect(toast).toHaveBeenLastCalledWith('Kartridż zużyty: <b>R</b> zakłada nowy.', false);
  wait(0.6);
  combat.reload();
  wait(0.4);
  expect(combat.W.taser.ammo).toBe(0);
  wait(0.2);
  expect(combat.W.taser.ammo).toBe(1);
});

test('the next game begins with empty hands and a loaded taser', () => {
  const { combat, hands, slot } = armed(-6);
  combat.draw('taser');
  combat.attack();
  combat.disarm();
  expect([combat.weapon, hands.held]).toEqual([null, null]);
  // The bat was never drawn here, so its slot shows how an unlit one looks.
  expect([combat.W.taser.ammo, slot('taser').className]).toEqual([1, slot('kij').className]);
});

test('on a touch screen the button that shoots also loads, and the card says so', () => {
  const { combat, toast, wait, slot } = armed(-6);
  document.body.className = 'fps touch';
  const press = () => slot('fire').dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
  combat.draw('taser');
  expect(toast).toHaveBeenCalledWith(expect.stringContaining('<b>👊</b> nowy kartridż'));
  press();
  expect(combat.W.taser.ammo).toBe(0);
  wait(0.6);
  press();
  wait(1.1);
  expect(combat.W.taser.ammo).toBe(1);
});

test('a weapon goes away when there is no hand for it, and none can be drawn then', () => {
  const { combat, hands, toast, may, wait, slot } = armed();
  combat.draw('kij');
  expect(toast).toHaveBeenCalledWith('🏏 Kij baseballowy: <b>LPM</b> zamach. Ten sam klawisz chowa.');
  combat.draw('paralizator');
  expect(combat.weapon).toBe('paralizator');
  expect(hands.held).toBe(combat.W.paralizator.mesh);
  may.use = false;
  // One frame is enough: `update` asks `canUse` and holsters.
  wait(0.01);
  expect(combat.weapon).toBeNull();
  expect(hands.held).toBeNull();
  combat.draw('kij');
  expect(combat.weapon).toBeNull();
  expect(slot('kij').classList).not.toContain('on');
});

test('the city learns whom to ask about the hurt', () => {
  const { D, wait } = armed();
  expect(D.HURT).toEqual({});
  wait(0.01);
  expect(D.HURT).toEqual({ tick: expect.any(Function), post: expect.any(Function) });
});

test('a finger on a slot draws, and strikes beside it; the page hears nothing of it', () => {
  const { combat, p, wait, slot } = armed();
  const heard = vi.fn();
  document.addEventListener('pointerdown', heard);
  document.body.className = 'fps touch';
  expect(slot('fire').checkVisibility()).toBe(false);
  const press = (id: string) =>
    slot(id).dispatchEvent(new PointerEvent('pointerdown', { bubbles: true, cancelable: true }));
  press('paralizator');
  expect(combat.weapon).toBe('paralizator');
  expect(slot('fire').checkVisibility()).toBe(true);
  press('fire');
  wait(0.2);
  expect(hurtOf(p)).toMatchObject({ mode: 'stun', dur: 4.5 });
  press('paralizator');
  expect(combat.weapon).toBeNull();
  // The bar stops the event on its way up to the document.
  expect(heard).not.toHaveBeenCalled();
  document.removeEventListener('pointerdown', heard);
});
