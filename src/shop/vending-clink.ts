// The sound of a can that slides against the others.
let context: AudioContext | null = null;

const between = (a: number, b: number) => a + Math.random() * (b - a);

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
  const volume = c.createGain();
  volume.gain.setValueAtTime(0.045, t);
  volume.gain.exponentialRampToValueAtTime(0.0004, t + 0.12);
  volume.connect(c.destination);
  for (const [type, low, high] of [
    ['triangle', 2400, 2900],
    ['sine', 3700, 4100],
  ] as const) {
    const tone = c.createOscillator();
    tone.type = type;
    tone.frequency.value = between(low, high);
    tone.connect(volume);
    tone.start(t);
    tone.stop(t + 0.13);
  }
  return true;
}
