// The machine's screen across the page, with its controls and its cash box beside it.
import type { FurnitureRecord, GameState } from '../../core/types';
import { createScreen } from '../../player/screen';
import type { Furniture } from '../../player/types';
import { controls, info } from './overlay-info';
import { STYLE } from './overlay-style';
import type { MachineRuntime } from './runtime';
import type { Session } from './session';

export interface OverlayContext {
  G: () => GameState;
  session: Session;
  rt: (m: Furniture) => MachineRuntime;
  esc: (value: unknown) => string;
  empty: (f: FurnitureRecord) => void;
  onOpen: () => void;
  onClose: () => void;
}

export function createOverlay(ctx: OverlayContext) {
  const { session, esc } = ctx;
  const { keys } = session;

  // Keyed by the `data-a` of a button. The first two are handed over as they are and so get `data`
  // and `m` as arguments; `sSpin` is wrapped because it takes a number of its own.
  const acts: Record<string, (data: DOMStringMap, m: Furniture) => void> = {
    coin: session.insertCoin,
    start: session.pStart,
    spin: () => session.sSpin(),
    bet: ({ v }) => session.sBet(Number(v)),
    max: () => session.sSpin(10),
    empty: (_, { rec }) => ctx.empty(rec),
  };

  const screen = createScreen<Furniture>({
    id: 'arcov',
    style: STYLE,
    frame:
      '<div class="scr"></div><div class="side dialog"><div class="fixed"></div><div class="live"></div></div>',
    exits: ['Escape', 'KeyE', 'KeyF'],
    tapCloses: false,
    G: ctx.G,
    onOpen(m) {
      ctx.onOpen();
      // A key still held from the machine before would otherwise steer this one.
      letGo();
      const r = ctx.rt(m);
      // Chooses the style rules for the kind of machine, and tells `press` which keys apply.
      page.dataset.k = r.k;
      part('.scr').replaceChildren(r.cv);
      part('.fixed').innerHTML = controls(m.rec, esc);
    },
    onClose: ctx.onClose,
    content: ({ buds }, m) => info(ctx.rt(m), m.rec, buds, esc),
    act(a, data, _, m) {
      // Own entries only: an unknown act, such as `x`, does nothing here, nor does an inherited
      // name like `constructor`.
      if (Object.hasOwn(acts, a)) acts[a](data, m);
    },
    key(e) {
      // A button that was clicked before would take the space key for itself.
      if (e.type === 'keyup' ? release(e) : press(e)) e.preventDefault();
    },
  });
  // `onOpen` uses these two as well, so it must not run before `createScreen` has returned.
  const { page, part } = screen;

  // Steering

  type Way = 'l' | 'r';
  /** The keys and the pointers that steer now. */
  const held = new Map<string | number, Way>();
  // Sets what one key or pointer steers, or forgets it when `way` is left out. With A and ← both
  // down, releasing A leaves ← in `held`, so `keys.l` stays true.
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
    // The button now gets this pointer's events even when the thumb is off it, so a release
    // elsewhere still ends the steering.
    button.setPointerCapture(e.pointerId);
    steer(e.pointerId, button.dataset.h as Way);
  });
  page.addEventListener('pointermove', ({ pointerId, clientX, clientY }) => {
    if (!held.has(pointerId)) return;
    // A thumb slides from one arrow to the other, and past the button between them.
    const way = padButton(document.elementFromPoint(clientX, clientY))?.dataset.h;
    // Over the fire button or a gap nothing changes, and the last direction holds.
    if (way === 'l' || way === 'r') steer(pointerId, way);
  });
  for (const end of ['pointerup', 'pointercancel', 'lostpointercapture'] as const)
    page.addEventListener(end, ({ pointerId }) => steer(pointerId));
  // A window without focus hears no key going up, and the root would steer on for ever.
  addEventListener('blur', letGo);

  const arrows: Record<string, Way> = { KeyA: 'l', ArrowLeft: 'l', KeyD: 'r', ArrowRight: 'r' };

  // Returns whether the key was used; the caller then stops the browser's own response.
  function press({ code, repeat }: KeyboardEvent): boolean {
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

  function release({ code }: KeyboardEvent): boolean {
    steer(code);
    // Browsers click a focused button when the space bar comes up, so that has to be stopped as
    // well.
    return code === 'Space';
  }

  return screen;
}

const CABINET_KEYS: Record<string, 'fire' | 'pStart' | 'insertCoin'> = {
  Space: 'fire',
  KeyW: 'fire',
  ArrowUp: 'fire',
  Enter: 'pStart',
  KeyC: 'insertCoin',
};
