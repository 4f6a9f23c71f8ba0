// The sound of a can that slides against the others.
import { between } from '../../core/chance';
import { audio } from '../../player/audio';
import { envelope, tone } from '../../player/synth';

export function clink() {
  const c = audio();
  if (!c) return;
  const t = c.currentTime;
  const volume = envelope(c, t, 0.045, [0.12, 0.0004]);
  for (const [type, low, high] of [
    ['triangle', 2400, 2900],
    ['sine', 3700, 4100],
  ] as const)
    tone(c, type, between(low, high), t, volume, 0.13);
}
