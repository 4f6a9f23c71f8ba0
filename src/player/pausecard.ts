// The card that covers the stage while the walking player's pointer is free. Whoever opens a screen of its own or gives
// the pointer back hides it.

import { holdToasts } from '../core/ledger';

const card = () => document.getElementById('pause');

export const pauseShown = () => card()?.hidden === false;

export function hidePause() {
  const pause = card();
  if (pause) pause.hidden = true;
}

/** Messages last only seconds: those of a start wait until the card over them is gone. */
export function holdBehindPause() {
  const pause = card();
  if (!pause || pause.hidden) return;
  const tell = holdToasts();
  const watcher = new MutationObserver(() => {
    if (!pause.hidden) return;
    watcher.disconnect();
    tell();
  });
  watcher.observe(pause, { attributeFilter: ['hidden'] });
}
