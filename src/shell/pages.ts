// The page is left and comes back, and the game may be open in several windows. Of those the one that was used last
// saves. Its first input tells the others, which stand back until they are used themselves, and then go on with the
// newest game.
import { remember } from '../core/browserstore';
import { sleeping } from '../core/clock';
import { holdSaves, save, savedElsewhere } from '../core/save';
import { G } from '../core/state';

/** Written by the window that is used. */
const IN_USE = 'vt3d-window';
/** ms; what another window saves when it is told has been written by then. */
const HANDOVER = 500;
/** ms between two saves on hiding. */
const HIDE_PAUSE = 1500;

let used = false;
/** Set while another window saves and this one does not. */
let standBack: (() => void) | null = null;
let lastHide = Number.NEGATIVE_INFINITY;

/** The player has gone on in another window: the saved game is not this page's to change. */
export const playedElsewhere = () => standBack !== null;

interface PagesContext {
  /** A game is being started, slept or caught up. */
  busy: () => boolean;
  /** Loads the page again, and with it the saved game. */
  reload: () => void;
}

/** Called before the page looks for its saved game: another window that is in use saves first. */
export function watchPages({ busy, reload }: PagesContext) {
  async function goOnWithNewest() {
    if (!G || busy()) return;
    const release = standBack;
    if (release) await new Promise((resolve) => setTimeout(resolve, HANDOVER));
    if (await savedElsewhere()) {
      // Else the end of the page would save.
      holdSaves();
      reload();
      return;
    }
    if (!release || release !== standBack) return;
    standBack = null;
    release();
  }

  function use() {
    if (used && !standBack) return;
    used = true;
    tellOthers();
    if (standBack) void goOnWithNewest();
  }

  tellOthers();
  addEventListener('storage', ({ key }) => {
    if (key === IN_USE) void makeWay();
  });
  addEventListener('pointerdown', use, true);
  addEventListener('keydown', use, true);
  addEventListener('pagehide', saveOnHide);
  document.addEventListener('visibilitychange', () => {
    if (document.visibilityState === 'hidden') {
      saveOnHide();
      used = false;
    } else void goOnWithNewest();
  });
}

const tellOthers = () => remember(IN_USE, String(Math.random()));

async function makeWay() {
  const last = used;
  used = false;
  if (last) await save(true);
  if (!used) standBack ??= holdSaves();
}

/** A phone often ends the page without warning: whatever hides it saves first. */
function saveOnHide() {
  const now = performance.now();
  if (!G || sleeping() || now - lastHide < HIDE_PAUSE) return;
  lastHide = now;
  void save(true);
}
