// The walking player's pointer: captured while he looks around, free while a screen is open, and free behind the pause
// card, which covers the stage, while he rests. Whoever changes that does so here.
import { holdToasts } from '../core/ledger';
import type { FpsApi } from './fps';

type Walker = Pick<FpsApi, 'lock' | 'unlock'>;

const card = () => document.getElementById('pause');

export const pauseShown = () => card()?.hidden === false;

export function showPause(on: boolean) {
  const pause = card();
  if (pause) pause.hidden = !on;
}

export const hidePause = () => showPause(false);

/** The player goes on. Where the browser refuses, the walker brings the card back. */
export function takePointer(fps: Walker) {
  hidePause();
  fps.lock();
}

/** For a screen. */
export function freePointer(fps: Walker) {
  fps.unlock();
  hidePause();
}

/** Only a free pointer can click on the card, and so go on. */
export function pause(fps: Walker) {
  fps.unlock();
  showPause(true);
}

/**
 * Messages last only seconds: those of a start wait until the card is gone. A screen that opens over the card shows
 * them as well, for what is pressed there has its answer in a message.
 */
export function holdBehindPause() {
  const pause = card();
  const screen = document.getElementById('modal');
  if (!pause || !screen || pause.hidden) return;
  const tell = holdToasts();
  const watcher = new MutationObserver(() => {
    if (!pause.hidden && screen.hidden) return;
    watcher.disconnect();
    tell();
  });
  for (const layer of [pause, screen]) watcher.observe(layer, { attributeFilter: ['hidden'] });
}
