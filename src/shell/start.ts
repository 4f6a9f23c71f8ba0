// A game begins: the saved one, a new garden behind the start screen, or the one that the player chose there.
import { catchUp, resetAcc, sleeping } from '../core/clock';
import { counted } from '../core/decimals';
import { inGrow, OFF } from '../core/layout';
import { holdToasts, toast } from '../core/ledger';
import {
  attachHandlers,
  holdSaves,
  isSilent,
  load,
  rejectLoaded,
  save,
  savedElsewhere,
  wipe,
} from '../core/save';
import { flags, G, nextId, setG } from '../core/state';
import { newState } from '../core/state/newgame';
import type { GameMode } from '../core/types';
import { breath } from '../room/breath';
import { beginWalk, select, setWalk } from './camera';
import { resetDay } from './daytime';
import { closeModal, openModal, renderModal } from './modals';
import { playedElsewhere } from './pages';
import { renderAll } from './panels';
import { parts } from './parts';
import { phoneLayout } from './phone';
import { applyLamps } from './picture/lights';
import { applyQuality } from './picture/quality';
import { compileScene, isCold, warmRoom, warmup } from './picture/warmup';
import { hideProgress, inProgress, showProgress } from './progress';
import { seedDemo } from './quickstart';
import { syncSpotVisual } from './spots';
import { view } from './view';

const DAY_MS = 86_400_000;
/** ms between two questions to a store that gives no answer. */
const ASK_AGAIN = 2000;

const GREETING = {
  kariera:
    'Kariera: otwórz lokal, odwracając plakietkę CLOSED na oknie przy drzwiach (E). Wstaw słoik do gabloty na ladzie, posadź nasiona na zapleczu. Laptop: sklep, finanse, pożyczka.',
  quick: 'Szybki start: kilka roślin już rośnie. Wybierz doniczkę, żeby ją obejrzeć.',
  ogrod: 'Nowa gra. Wybierz wolne miejsce, postaw doniczkę, wsyp ziemię i posadź nasiono.',
};

let first = true;
/** Where a new game finds its player, wherever the last one's stood. */
let entrance = { x: 0, z: 0, yaw: 0, pitch: 0 };
/** Set while what runs is no whole game, as a new one failed to begin: it must not be saved over the last one. */
let keepLast: (() => void) | null = null;

/** A game is being started, planted, slept or caught up: nothing may replace it now. */
export const busy = () => view.starting || sleeping();

/** The player's choice of a new game; refused while another one is being made. */
export async function newGame(quick: boolean, mode: GameMode) {
  if (busy()) return false;
  await start(quick, true, mode);
  return true;
}

export async function start(quick: boolean, fresh: boolean, mode: GameMode = 'ogrod') {
  const tell = holdToasts();
  try {
    await begin(quick, fresh, mode);
  } finally {
    tell();
  }
}

async function begin(quick: boolean, fresh: boolean, mode: GameMode) {
  view.starting = true;
  const release = holdSaves();
  let loaded = false;
  try {
    if (parts.city === 'building') {
      // The player was quick to choose, or the saved game turned up late.
      showProgress('Valtrop 3D', 'Wczytywanie gry…');
      await parts.cityBuilt;
    }
    if (fresh) await startFresh(quick, mode);
    else loaded = await startSaved();
    keepLast?.();
    keepLast = null;
  } catch (e) {
    keepLast ??= holdSaves();
    throw e;
  } finally {
    release();
    view.starting = false;
    hideProgress();
  }
  if (fresh) void save(true);
  view.untrodden = fresh;
  enterView();
  if (loaded) placePlayer();
  else if (fresh) stand(entrance);
  letOut();
  renderAll();
  if (parts.city !== 'expected') return warmup();
  await warmRoom();
  parts.cityBuilt = buildCity(async () => {
    parts.D?.reload();
    evictHidden();
    await warmup();
  });
}

/** Behind the card nobody sees the garden, and drawing it would hold the city up. */
export const waitsForCity = () => parts.city === 'building' && inProgress();

async function buildCity(join?: () => Promise<void>) {
  parts.city = 'building';
  try {
    await parts.makeCity();
    await join?.();
  } catch (e) {
    console.warn('dzielnica', e);
  }
  parts.city = parts.D ? 'there' : 'none';
}

async function startFresh(quick: boolean, mode: GameMode) {
  parts.D?.dismissCustomers();
  setG(newState(quick, mode));
  await boot();
  if (quick) await seedDemo();
  // Not before: the old game is still there if this one fails.
  if (!playedElsewhere()) await wipe();
  toast(GREETING[mode === 'kariera' ? 'kariera' : quick ? 'quick' : 'ogrod']);
}

/** True when a saved game goes on. */
async function startSaved() {
  const saved = await load();
  if (!saved) {
    await beginWithChoice();
    return false;
  }
  setG(saved);
  // Who was in the grow room goes on there while the city is still being built: its doors stay shut, and time stands.
  const outside = startsWalking() && !inGrow(saved.me ?? parts.fps.player.pos);
  if (outside && parts.city === 'expected') await buildCity();
  try {
    const away = saved.mode === 'kariera' ? 0 : Math.max(0, (Date.now() - saved.lastReal) / DAY_MS);
    attachHandlers();
    await boot();
    await catchUp(away);
    toast(
      away > 0.01 ? `Witaj z powrotem. Minęło ${(away * 24).toFixed(1)} h czasu gry.` : 'Wczytano zapis.',
    );
    return true;
  } catch (e) {
    console.error(e);
    rejectLoaded();
    await beginWithChoice();
    toast('Zapisu ze starszej wersji nie dało się wczytać. Zacznij nową grę.', false);
    return false;
  }
}

/** A garden in the background, and the start screen before it. */
async function beginWithChoice() {
  setG(newState());
  await boot();
  openModal('start', () => {
    if (busy()) return;
    // Escape goes on with this garden: it begins like a chosen one.
    view.untrodden = true;
    if (view.walk) beginWalk();
    toast(GREETING.ogrod);
    void save(true);
  });
  if (isSilent()) void awaitStore();
}

/** When a silent store answers while nobody has chosen a game yet, the saved one goes on by itself. */
async function awaitStore() {
  for (;;) {
    await new Promise((resolve) => setTimeout(resolve, ASK_AGAIN));
    if (view.modal !== 'start') return;
    // The garden behind the screen is still being made.
    if (busy() || parts.city === 'expected') continue;
    const found = await savedElsewhere();
    if (view.modal !== 'start') return;
    if (found === undefined) continue;
    if (found) {
      void start(false, false);
      closeModal();
    } else renderModal();
    return;
  }
}

/** The first view: walking, but for phones that have no controls for it. */
export const startsWalking = () => !phoneLayout() || parts.touch.on;

function enterView() {
  if (first) {
    first = false;
    const { pos, yaw, pitch } = parts.fps.player;
    entrance = { x: pos.x, z: pos.z, yaw, pitch };
    if (startsWalking()) setWalk(true);
  } else if (view.walk) {
    select(null);
    beginWalk();
  }
}

/** Back to where the player stood when the game was saved, unless that was in a city that is not there. */
function placePlayer() {
  const { me } = G;
  if (!view.walk || !me || !Number.isFinite(me.x) || !(parts.D || inGrow(me))) return;
  stand({ x: me.x, z: me.z || 0, yaw: me.yaw || 0 });
}

function stand({ x, z, ...look }: { x: number; z: number; yaw: number; pitch?: number }) {
  const { fps } = parts;
  fps.player.pos.set(x, 0, z);
  Object.assign(fps.player, look);
  fps.rebuild();
  fps.unstuck();
}

/** The hall may have been larger when the game was saved: the player would stand behind its wall. */
function letOut() {
  const { D, fps } = parts;
  if (!D?.hiddenAt(fps.player.pos)) return;
  fps.player.pos.set(OFF.x, 0, OFF.z + 4);
  fps.unstuck();
}

/** Makes everything that is derived from the state anew. */
async function boot() {
  const { W, views, stuff, fixtures, D, laptop, combat } = parts;
  resetAcc();
  resetDay();
  laptop.emptyCart();
  combat.disarm();
  for (let i = 0; i < views.length; i++) {
    views[i].clear();
    syncSpotVisual(i);
  }
  stuff.back();
  for (const order of G.parcels) stuff.deliver(order);
  G.parcels = [];
  stuff.sync();
  // No frame is drawn before the first game is warm: only then may this take several turns.
  if (isCold()) await breath();
  fixtures.apply();
  view.collDirty = true;
  D?.reload();
  evictHidden();
  applyLamps();
  flags.shelvesDirty = true;
  flags.dryDirty = true;
  flags.decoDirty = true;
  select(null);
  applyQuality();
  try {
    compileScene();
  } catch (e) {
    console.warn('rozgrzewka', e);
  }
  W.renderer.shadowMap.needsUpdate = true;
  if (isCold()) await breath();
}

/** Things that stand where the hall, smaller now, has no room come back to its entrance. */
function evictHidden() {
  const { D, stuff } = parts;
  if (!D) return;
  const hidden = (p?: number[] | null) => Boolean(p && D.hiddenAt({ x: p[0], z: p[2] }));
  let n = 0;
  for (const f of G.furn) {
    if (f.packed || f.pocket || !hidden(f.p)) continue;
    f.packed = true;
    G.boxes.push({ id: nextId(), cat: 'mebel', furn: f.id, p: null });
    n++;
  }
  for (const b of G.boxes) {
    if (b.pocket || !hidden(b.p)) continue;
    b.p = null;
    n++;
  }
  for (const j of G.inv.jars) {
    if (!hidden(j.at?.p)) continue;
    j.at = null;
    n++;
  }
  for (const l of G.looseLamps ?? []) {
    if (l.pocket || !hidden(l.p)) continue;
    l.p = [OFF.x + 1.6, 0.12, OFF.z + 9.4];
    n++;
  }
  if (!n) return;
  stuff.sync();
  toast(
    `🏠 Coffee shop ma nowy, mniejszy układ na start. ${n} ${counted(n, 'rzecz', 'rzeczy', 'rzeczy')} spoza sali spakowałem do kartonów pod wejściem (słoiki są w magazynie). Rozbudowa: laptop → Lokal.`,
  );
}
