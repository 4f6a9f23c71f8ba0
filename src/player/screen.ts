// A page over the game, in which the player works with a machine. Until it is closed no key reaches the game, where it
// would do something to what is behind the page.
import type { GameState } from '../core/types';
import type { FpsApi } from './fps';
import { freePointer, takePointer } from './pausecard';
import { isShortcut } from './typing';

/** Seconds between two looks at what the page shows. */
const PERIOD = 0.5;

const CARD = '<div class="dialog" role="dialog"><div class="live"></div></div>';

/** `T` is what it is opened for. */
interface ScreenOptions<T> {
  id: string;
  style: string;
  /** The part of the class "live" follows the game; the one around it scrolls. */
  frame?: string;
  /** Keys that close it. */
  exits: readonly string[];
  G: () => GameState | null | undefined;
  /** Markup of the part that follows the game. */
  content: (g: GameState, at: T) => string;
  /** A button's `data-a`; "x" closes the screen by itself. */
  act: (a: string, data: DOMStringMap, g: GameState, at: T) => void;
  /** For a game that is played here: every other key, pressed and let go. */
  key?: (e: KeyboardEvent) => void;
  /** False where thumbs play: one that misses its button must not end the game. A click beside the card always closes. */
  tapCloses?: boolean;
  onOpen: (at: T) => void;
  onClose: () => void;
}

export function createScreen<T = void>(options: ScreenOptions<T>) {
  const { id, style, frame = CARD, exits, G, content, act, key, tapCloses = true, onOpen, onClose } = options;
  let at: T;
  let game: GameState | null = null;
  let since = 0;
  let markup = '';
  /** A button that is written anew between press and release would lose its click. */
  let pressed = false;
  /** For the browser a press that only ends beside the card is a click there, too. */
  let beside = true;

  const sheet = document.createElement('style');
  sheet.textContent = style;
  document.head.append(sheet);
  const page = document.createElement('div');
  page.id = id;
  page.hidden = true;
  page.innerHTML = frame;
  document.body.append(page);
  const part = <E extends HTMLElement = HTMLElement>(selector: string) => page.querySelector(selector) as E;
  const live = part('.live');

  /** The game that it is open in. With another one it is about to vanish. */
  const current = () => (page.hidden || G() !== game ? null : game);

  function open(subject: T) {
    at = subject;
    game = G() ?? null;
    page.hidden = false;
    onOpen(at);
    render();
    if (live.parentElement) live.parentElement.scrollTop = 0;
  }

  function close() {
    if (!current()) return;
    page.hidden = true;
    onClose();
  }

  function render() {
    const g = current();
    if (!g || pressed) return;
    since = 0;
    const next = content(g, at);
    if (next === markup) return;
    markup = next;
    live.innerHTML = next;
  }

  page.addEventListener('click', ({ target }) => {
    const g = current();
    if (!g || !(target instanceof Element)) return;
    const button = target.closest<HTMLElement>('[data-a]:not(:disabled)');
    const { a } = button?.dataset ?? {};
    const missed = !tapCloses && document.body.classList.contains('touch');
    if (a === 'x' || (target === page && beside && !missed)) close();
    else if (button && a) act(a, button.dataset, g, at);
    // With the focus on a button the page would stand still.
    button?.blur();
    render();
  });
  page.addEventListener('pointerdown', ({ target }) => {
    beside = target === page;
    pressed = live.contains(target as Node);
  });
  const letGo = () => {
    pressed = false;
  };
  for (const end of ['pointerup', 'pointercancel']) addEventListener(end, letGo, true);
  // What is let go over another window is not heard here.
  addEventListener('blur', letGo);

  for (const kind of ['keydown', 'keyup'] as const)
    addEventListener(
      kind,
      (e) => {
        if (!current()) return;
        e.stopPropagation();
        if (kind === 'keydown' && isShortcut(e)) return;
        if (kind === 'keyup' || !exits.includes(e.code)) {
          key?.(e);
          return;
        }
        e.preventDefault();
        // The key that has opened it may still be held.
        if (!e.repeat) close();
      },
      true,
    );

  return {
    page,
    /** An element of the frame. */
    part,
    open,
    close,
    render,
    get isOpen() {
      return current() !== null;
    },
    /** Every frame. */
    update(dt: number) {
      if (page.hidden) return;
      if (!current()) page.hidden = true;
      since += dt;
      if (since >= PERIOD && !live.contains(document.activeElement)) render();
    },
  };
}

/** A screen takes the pointer from the walking player, and gives it back. */
export const overWalk = ({ fps, save }: Walk) => ({
  onOpen() {
    if (fps) freePointer(fps);
  },
  onClose() {
    if (fps) takePointer(fps);
    void save?.();
  },
});

interface Walk {
  fps?: Pick<FpsApi, 'unlock' | 'lock'>;
  save?: () => unknown;
}
