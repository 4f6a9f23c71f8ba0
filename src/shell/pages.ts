// The page is left and comes back, and the game may be open in several windows. Of those the one that was shown or used
// last saves. It tells the others, which stand back until their own turn comes, and then go on with the newest game.
import { remember } from '../core/browserstore';
import { sleeping } from '../core/clock';
import { holdSaves, save, savedElsewhere } from '../core/save';
import { G } from '../core/state';

/** Written by the window whose turn it is. */
const IN_USE = 'vt3d-window';
/** ms; what another window saves when it is told has been written by then. */
const HANDOVER = 500;
/** ms between two saves on hiding. */
const HIDE_PAUSE = 1500;

let used = false;
/** Set while another window saves and this one does not. */
let standBack: (() => void) | null = null;
/** The standing back whose end is being looked into. */
let asking: (() => void) | null = null;
let lastHide = Number.NEGATIVE_INFINITY;

/** The player has gone on in another window: the saved game is not this page's to change. */
export const playedElsewhere = () => standBack !== null;

interface PagesContext {
  /** A game is being started, slept or caught up. */
  busy: () => boolean;
  /** The start screen stands over a game that nobody has chosen yet. */
  choosing: () => boolean;
  /** Loads the page again, and with it the saved game. */
  reload: () => void;
}

/** Called before the page looks for its saved game: another window that is in use saves first. */
export function watchPages({ busy, choosing, reload }: PagesContext) {
  async function goOnWithNewest() {
    const release = standBack;
    if (!G || busy() || (release && release === asking)) return;
    const game = G;
    asking = release;
    if (release) await new Promise((resolve) => setTimeout(resolve, HANDOVER));
    const newer = await savedElsewhere();
    if (asking === release) asking = null;
    // Another window is in use again, or this one goes on already, perhaps with a game that has begun since.
    if (release !== standBack || game !== G || busy()) return;
    // Who stands back does so until the store tells: it may hold a newer game. The next press asks again.
    if (newer === undefined) return;
    if (newer) {
      // Else the end of the page would save.
      holdSaves();
      reload();
      return;
    }
    standBack = null;
    release?.();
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
  // Phones take the graphics card away from a page that is left. What was drawn there only once, like the light of the
  // surroundings, doesn't come back with it.
  addEventListener(
    'webglcontextrestored',
    async () => {
      if (choosing() || (await save(true))) reload();
    },
    true,
  );
  document.addEventListener('visibilitychange', () => {
    if (document.visibilityState === 'hidden') {
      saveOnHide();
      used = false;
      return;
    }
    // It may have been uncovered beside the one in use: never do two save.
    tellOthers();
    void goOnWithNewest();
  });
}

const tellOthers = () => remember(IN_USE, String(Math.random()));

async function makeWay() {
  const last = used;
  used = false;
  if (last) await save(true);
  if (used) return;
  // Each time another hold: a going on that has begun before is off.
  const release = standBack;
  standBack = holdSaves();
  release?.();
}

/** A phone often ends the page without warning: whatever hides it saves first. */
function saveOnHide() {
  const now = performance.now();
  if (!G || sleeping() || now - lastHide < HIDE_PAUSE) return;
  lastHide = now;
  void save(true);
}
