// The page over the game in which the player runs a dehydrator or looks into the fridge.

import type { FurnitureRecord, GameState } from '../core/types';
import { hidePause } from '../player/pausecard';
import type { Movable } from '../player/types';
import { FRIDGE_SECTIONS } from './fridge';
import type { MushDryContext } from './mushdry';
import { dryerPanel, fridgePanel } from './mushdry-markup';
import { STYLE } from './mushdry-style';
import type { TraysApi } from './mushdry-trays';

/**
 * Seconds between two redraws of an open panel.
 */
const PERIOD = 0.5;
const CLOSING = ['Escape', 'KeyE', 'KeyF'];

interface Context extends MushDryContext {
  trays: TraysApi;
  /** After every button. */
  onAct: () => void;
}

/**
 * Makes one page and one set of listeners for the whole session; every machine and fridge opened
 * later is shown in the same card.
 */
export function createDryPanel(ctx: Context) {
  const { G, trays, fps } = ctx;
  let shown: Movable | null = null;
  // The game in which the panel was opened, so that `update` can tell when another has taken its
  // place.
  let game: GameState | undefined;
  let since = 0;
  // The markup now in the card. It is kept after closing too, since the card still holds it.
  let markup = '';
  /** A button that is written anew between press and release would lose its click. */
  let pressed = false;

  const page = document.createElement('div');
  page.id = 'mdry';
  page.hidden = true;
  const card = document.createElement('div');
  card.className = 'dialog';
  card.role = 'dialog';
  page.append(card);
  const style = document.createElement('style');
  style.textContent = STYLE;
  document.head.append(style);
  document.body.append(page);

  function open(m: Movable) {
    shown = m;
    game = G();
    page.hidden = false;
    fps?.unlock();
    hidePause();
    render();
    card.scrollTop = 0;
  }

  // Only takes the page away. Saving and locking the pointer belong to `close`, and `update`
  // leaves them out when the game has changed.
  function hide() {
    page.hidden = true;
    shown = null;
  }

  function close() {
    // Closing a closed panel must neither save nor lock the pointer.
    if (!shown) return;
    hide();
    hidePause();
    if (fps && !fps.touch) fps.lock();
    void ctx.save?.();
  }

  function render() {
    // Set back before any return, so the next redraw is a full period away even if nothing was
    // written.
    since = 0;
    const g = G();
    if (!shown || !g) return;
    const { rec } = shown;
    const next = rec.type === 'fridge' ? fridgePanel(g, ctx.esc) : dryerPanel(g, rec, ctx.esc);
    // Writing the same markup again would replace every element in the card for nothing.
    if (next === markup) return;
    markup = next;
    card.innerHTML = next;
  }

  // Buttons

  const dryer: Record<string, (g: GameState, rec: FurnitureRecord, n: number) => void> = {
    pow: (_, rec) => trays.power(rec),
    t: (_, rec, n) => trays.heat(rec, n),
    tm: (_, rec, n) => trays.setTimer(rec, n),
    flip: (_, rec) => trays.swap(rec),
    load: trays.loadTrays,
    take: trays.takeTray,
    all: trays.takeAll,
  };

  function act(g: GameState, { rec }: Movable, a: string, v?: string) {
    // NaN for buttons without a value; the entries that need no number ignore it.
    const n = Number(v);
    if (rec.type === 'mushdry' && Object.hasOwn(dryer, a)) dryer[a](g, rec, n);
    if (a === 'cold') trays.cool(g, n);
    if (a === 'toss') trays.toss(g, n);
    // A dotted name belongs to a section of the fridge: "seeds.all" calls `all` of the section
    // "seeds". Names without a dot, such as "pow", leave `name` undefined and go no further.
    const [section, name] = a.split('.');
    const acts = name ? FRIDGE_SECTIONS.find(({ id }) => id === section)?.act : undefined;
    const message = acts && Object.hasOwn(acts, name) ? acts[name](g, v) : undefined;
    if (message) ctx.toast(message);
  }

  page.addEventListener('click', ({ target }) => {
    const g = G();
    if (!(target instanceof Element) || !shown || !g) return;
    const button = target.closest<HTMLElement>('[data-a]');
    const a = button?.dataset.a;
    if (target === page || a === 'x') {
      close();
      return;
    }
    if (!button || !a) return;
    act(g, shown, a, button.dataset.v);
    // With the focus on a button the panel would stand still.
    button.blur();
    ctx.onAct();
    void ctx.save?.();
    ctx.onChange?.();
    render();
  });
  page.addEventListener('pointerdown', () => {
    pressed = true;
  });
  // Heard on the window and in the capture phase, so that a release outside the page also clears
  // the flag; otherwise the panel would stop following the game.
  for (const end of ['pointerup', 'pointercancel'])
    addEventListener(
      end,
      () => {
        pressed = false;
      },
      true,
    );

  // Keys: none of them reaches the game

  for (const kind of ['keydown', 'keyup'] as const)
    addEventListener(
      kind,
      (e) => {
        // The listeners stay for good, so a hidden page has to let the keys through.
        if (page.hidden) return;
        e.stopPropagation();
        // Releases are stopped like presses, but only a press closes.
        if (kind === 'keyup' || !CLOSING.includes(e.code)) return;
        e.preventDefault();
        // The key that has opened the panel may still be held.
        if (!e.repeat) close();
      },
      true,
    );

  return {
    open,
    close,
    render,
    get isOpen() {
      return !page.hidden;
    },
    /** Every frame. */
    update(dt: number) {
      if (!shown) return;
      // The open machine belongs to the last game, so the panel goes without saving or locking
      // anything in the new one.
      if (G() !== game) {
        hide();
        return;
      }
      since += dt;
      // A redraw waits for three things: half a second has gone by, no button is being pressed and
      // nothing in the card has the focus.
      if (since >= PERIOD && !pressed && !card.contains(document.activeElement)) render();
    },
  };
}
