// The card that covers the stage while the walking player's pointer is free. Whoever opens a screen of its own or gives
// the pointer back hides it.
import { holdToasts } from '../core/ledger';

const card = () => document.getElementById('pause');

export const pauseShown = () => card()?.hidden === false;

export function hidePause() {
  const pause = card();
  if (pause) pause.hidden = true;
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
