// The card that covers the stage while the walking player's pointer is free. Whoever opens a screen of its own or gives
// the pointer back hides it.

const card = () => document.getElementById('pause');

export const pauseShown = () => card()?.hidden === false;

export function hidePause() {
  const pause = card();
  if (pause) pause.hidden = true;
}
