// The machine's screen across the page, with its controls and its cash box beside it.
import type { FurnitureRecord } from '../../core/types';
import type { Movable } from '../../player/types';
import { controls, info } from './overlay-info';
import { STYLE } from './overlay-style';
import type { MachineRuntime } from './runtime';
import type { Session } from './session';

export interface OverlayContext {
  session: Session;
  rt: (m: Movable) => MachineRuntime;
  balance: () => number;
  esc: (value: unknown) => string;
  empty: (f: FurnitureRecord) => void;
  close: () => void;
  /** The player plays with thumbs. */
  touch: () => boolean;
}

const PERIOD = 0.5;

export function createOverlay(ctx: OverlayContext) {
  const { session } = ctx;
  const { keys } = session;
  const page = document.createElement('div');
  page.id = 'arcov';
  page.hidden = true;
  const style = document.createElement('style');
  style.textContent = STYLE;
  const screen = document.createElement('div');
  screen.className = 'scr';
  const side = document.createElement('div');
  side.className = 'side dialog';
  const fixed = document.createElement('div');
  const words = document.createElement('div');
  side.append(fixed, words);
  page.append(style, screen, side);
  document.body.append(page);

  let since = 0;
  let markup = '';

  /** `whole` also makes the controls anew. */
  function render(whole = false) {
    since = 0;
    const m = session.cur;
    if (!m) return;
    const r = ctx.rt(m);
    if (whole || r.cv.parentNode !== screen) {
      screen.replaceChildren(r.cv);
      page.dataset.k = r.k;
      fixed.innerHTML = controls(m.rec, ctx.esc);
      side.scrollTop = 0;
    }
    const next = info(r, m.rec, ctx.balance(), ctx.esc);
    // Words that are written anew under the pointer would lose the click.
    if (next === markup) return;
    markup = next;
    words.innerHTML = next;
  }

  // Buttons

  const acts: Record<string, (data: DOMStringMap) => void> = {
    coin: session.insertCoin,
    start: session.pStart,
    spin: () => session.sSpin(),
    bet: ({ v }) => session.sBet(Number(v)),
    max: () => session.sSpin(10),
    empty() {
      if (session.cur) ctx.empty(session.cur.rec);
    },
  };

  page.addEventListener('click', ({ target }) => {
    if (!(target instanceof Element)) return;
    const button = target.closest<HTMLElement>('[data-a]');
    const a = button?.dataset.a ?? '';
    // A thumb that misses the pad must not end the game.
    if (a === 'x' || (target === page && !ctx.touch())) {
      ctx.close();
      return;
    }
    if (!button || !Object.hasOwn(acts, a)) return;
    acts[a](button.dataset);
    render();
  });

  type Way = 'l' | 'r';
  /** The keys and the pointers that steer now. */
  const held = new Map<string | number, Way>();
  function steer(by: string | number, way?: Way) {
    if (way) held.set(by, way);
    else held.delete(by);
    const ways = [...held.values()];
    keys.l = ways.includes('l');
    keys.r = ways.includes('r');
  }
  function letGo() {
    for (const by of [...held.keys()]) steer(by);
  }

  const padButton = (at: EventTarget | null) =>
    at instanceof Element ? at.closest<HTMLElement>('#arcov [data-h]') : null;

  page.addEventListener('pointerdown', (e) => {
    const button = padButton(e.target);
    if (!button) return;
    e.preventDefault();
    if (button.dataset.h === 'fire') {
      keys.fireEdge = true;
      return;
    }
    button.setPointerCapture(e.pointerId);
    steer(e.pointerId, button.dataset.h as Way);
  });
  page.addEventListener('pointermove', ({ pointerId, clientX, clientY }) => {
    if (!held.has(pointerId)) return;
    // A thumb slides from one arrow to the other, and past the button between them.
    const way = padButton(document.elementFromPoint(clientX, clientY))?.dataset.h;
    if (way === 'l' || way === 'r') steer(pointerId, way);
  });
  for (const end of ['pointerup', 'pointercancel', 'lostpointercapture'] as const)
    page.addEventListener(end, ({ pointerId }) => steer(pointerId));
  addEventListener('blur', letGo);

  // Keys: none of them reaches the rest of the game while the machine is open

  const arrows: Record<string, Way> = { KeyA: 'l', ArrowLeft: 'l', KeyD: 'r', ArrowRight: 'r' };

  function press({ code, repeat }: KeyboardEvent): boolean {
    if (code === 'Escape' || code === 'KeyE' || code === 'KeyF') {
      // The F that opened the machine may still be held down.
      if (!repeat) ctx.close();
      return true;
    }
    const way = Object.hasOwn(arrows, code) ? arrows[code] : null;
    if (page.dataset.k === 'slot') {
      if (way) session.sBet(way === 'l' ? -1 : 1);
      else if (code !== 'Space') return false;
      else if (!repeat) session.sSpin();
      return true;
    }
    if (way) {
      steer(code, way);
      return true;
    }
    const act = Object.hasOwn(CABINET_KEYS, code) ? CABINET_KEYS[code] : null;
    if (act && !repeat) session[act]();
    return Boolean(act);
  }

  addEventListener(
    'keydown',
    (e) => {
      if (page.hidden) return;
      e.stopPropagation();
      // A button that was clicked before would take the space key for itself.
      if (press(e)) e.preventDefault();
    },
    true,
  );
  addEventListener(
    'keyup',
    (e) => {
      if (page.hidden) return;
      e.stopPropagation();
      steer(e.code);
      if (e.code === 'Space') e.preventDefault();
    },
    true,
  );

  return {
    get shown() {
      return !page.hidden;
    },
    show() {
      letGo();
      page.hidden = false;
      render(true);
    },
    hide() {
      page.hidden = true;
      screen.replaceChildren();
    },
    render,
    /** Every frame. */
    update(dt: number) {
      if (page.hidden) return;
      since += dt;
      if (since >= PERIOD) render();
    },
  };
}

const CABINET_KEYS: Record<string, 'fire' | 'pStart' | 'insertCoin'> = {
  Space: 'fire',
  KeyW: 'fire',
  ArrowUp: 'fire',
  Enter: 'pStart',
  KeyC: 'insertCoin',
};
