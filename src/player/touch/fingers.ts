// Two thumbs on the picture: the left one is a stick that walks, the right one looks around.
import type { FpsApi } from '../fps';
import { sensitivity } from '../sensitivity';

/** How far the knob goes, in pixels. */
const R = 64;
/** Shares of `R`: less does not count, and beyond the rim the player runs. */
const DEAD = 0.14;
const RIM = 1.05;
const RUN_FORWARD = 0.5;
/** Share of the width, from the left, where a finger takes the stick. */
const STICK_SIDE = 0.42;
/** Pixels that a finger may tremble on a button, and how long it does so until that is more than a tap. */
const STILL = 10;
const HOLD_MS = 220;
/** Radians per pixel, and how much less the view turns up and down. */
const TURN = 0.0052;
const PITCH = 0.85;
/** The walker turns by this for each pixel of a mouse. */
const MOUSE_TURN = 0.0022;

export function createFingers(
  overlay: HTMLElement,
  { axis, look }: Pick<FpsApi, 'axis' | 'look'>,
  /** A finger has come down. */
  onPress: (e: PointerEvent) => void,
) {
  const base = overlay.querySelector('#tcJ') as HTMLElement;
  const knob = overlay.querySelector('#tcK') as HTMLElement;
  let stick: number | null = null;
  let eye: number | null = null;
  const centre = { x: 0, y: 0 };
  const last = { x: 0, y: 0 };
  /** A finger on a button, as long as it has not moved. */
  let tap: { finger: number; x: number; y: number; tapped?: () => void } | null = null;

  /** The overlay hears of a finger wherever it goes, and whatever becomes of what it came down on. */
  function capture({ pointerId }: PointerEvent) {
    try {
      overlay.setPointerCapture(pointerId);
    } catch {
      // The finger is up again already.
    }
  }

  function touched(e: PointerEvent, tapped?: () => void) {
    capture(e);
    tap = { finger: e.pointerId, x: e.clientX, y: e.clientY, tapped };
    return tap;
  }

  function lookFrom(e: PointerEvent) {
    eye = e.pointerId;
    last.x = e.clientX;
    last.y = e.clientY;
  }

  function push(e: PointerEvent) {
    let x = e.clientX - centre.x;
    let y = e.clientY - centre.y;
    const d = Math.hypot(x, y) / R;
    if (d > 1) {
      x /= d;
      y /= d;
    }
    const m = Math.min(1, d);
    const k = m < DEAD ? 0 : (m - DEAD) / (1 - DEAD) / m / R;
    axis.f = -y * k;
    axis.s = x * k;
    axis.run = d > RIM && axis.f > RUN_FORWARD;
    show(x, y);
  }

  function show(x: number, y: number) {
    knob.style.transform = `translate(${x}px, ${y}px)`;
    knob.classList.toggle('run', axis.run);
    knob.textContent = axis.run ? '🏃' : '';
  }

  /** The stick stands still where the stylesheet has its place. */
  function letGo() {
    stick = null;
    axis.f = 0;
    axis.s = 0;
    axis.run = false;
    base.removeAttribute('style');
    base.classList.remove('on');
    show(0, 0);
  }

  overlay.addEventListener('pointerdown', (e) => {
    // A press on a button is the button's.
    if (e.target !== overlay) return;
    capture(e);
    const { left, top, width } = overlay.getBoundingClientRect();
    if (stick === null && e.clientX - left < STICK_SIDE * width) {
      stick = e.pointerId;
      centre.x = e.clientX;
      centre.y = e.clientY;
      base.style.left = `${e.clientX - left}px`;
      base.style.top = `${e.clientY - top}px`;
      base.classList.add('on');
      push(e);
    } else if (eye === null) lookFrom(e);
    onPress(e);
    e.preventDefault();
  });

  overlay.addEventListener('pointermove', (e) => {
    if (e.pointerId === stick) push(e);
    else if (e.pointerId === eye) {
      const k = (TURN * sensitivity()) / MOUSE_TURN;
      look((e.clientX - last.x) * k, (e.clientY - last.y) * PITCH * k);
      last.x = e.clientX;
      last.y = e.clientY;
    } else if (e.pointerId === tap?.finger && Math.hypot(e.clientX - tap.x, e.clientY - tap.y) > STILL) {
      tap = null;
      if (eye === null) lookFrom(e);
    }
  });

  const lift = ({ pointerId, type }: PointerEvent) => {
    if (pointerId === stick) letGo();
    else if (pointerId === eye) eye = null;
    else if (pointerId === tap?.finger) {
      const { tapped } = tap;
      tap = null;
      if (type === 'pointerup') tapped?.();
    }
  };
  overlay.addEventListener('pointerup', lift);
  overlay.addEventListener('pointercancel', lift);
  overlay.addEventListener('lostpointercapture', lift);

  return {
    /** Forgets all fingers, though they may still be down. */
    free() {
      eye = tap = null;
      letGo();
    },
    /** For a button where the right thumb looks around: a finger that moves does so here as well, and is no tap. */
    onTap(e: PointerEvent, tapped: () => void) {
      touched(e, tapped);
    },
    /** The same for a button that is held. From then on the finger may look around as well. */
    onHold(e: PointerEvent, held: () => void) {
      const mine = touched(e);
      setTimeout(() => {
        if (tap === mine) held();
      }, HOLD_MS);
    },
  };
}
export type FingersApi = ReturnType<typeof createFingers>;
