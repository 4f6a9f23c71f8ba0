// The sound of a can that slides against the others.
import { between } from '../../core/chance';
import { envelope, tone } from '../../player/synth';

let context: AudioContext | null = null;

/** Browsers let sound begin only with what the player does: called then, the first clink is heard. */
export function readyClink() {
  try {
    context ??= new AudioContext();
    if (context.state !== 'running') void context.resume().catch(() => {});
  } catch {
    context = null;
  }
}

/** False while there is no sound. */
export function clink(): boolean {
  // An employee may have put the first can in.
  if (!context) readyClink();
  const c = context;
  if (c?.state !== 'running') return false;
  const t = c.currentTime;
  const volume = envelope(c, t, 0.045, [0.12, 0.0004]);
  for (const [type, low, high] of [
    ['triangle', 2400, 2900],
    ['sine', 3700, 4100],
  ] as const)
    tone(c, type, between(low, high), t, volume, 0.13);
  return true;
}
