/*
 * Notes each audio context built and each oscillator started, and plays the same four sounds
 * before and after a real click, to compare silence with sound.
 */
import { expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { beep } from '../src/games/arcade/beeps';
import { SND } from '../src/games/combat/sounds';
import { sfx } from '../src/player/audio';
import { clink } from '../src/shop/vending/clink';

// Phones let a page make sound only in an audio context that was woken inside a gesture.
it('every sound of the game plays in the one audio context that a press wakes', async () => {
  const woken: AudioContext[] = [];
  const Real = AudioContext;
  vi.stubGlobal(
    'AudioContext',
    class extends Real {
      constructor() {
        super();
        woken.push(this);
      }
    },
  );
  const played = vi.spyOn(OscillatorNode.prototype, 'start');
  const playAll = () =>
    [sfx.click, SND.click, clink, () => beep('coin')].map((sound) => {
      // Cleared before each sound, so a list holds that sound's oscillators alone, each as the
      // index of its context in `woken`; -1 would be a context built elsewhere.
      played.mockClear();
      sound();
      return (played.mock.contexts as OscillatorNode[]).map(({ context }) =>
        woken.indexOf(context as AudioContext),
      );
    });
  expect(playAll()).toEqual([[], [], [], []]);

  const button = document.body.appendChild(document.createElement('button'));
  button.textContent = 'E';
  // As the touch controls do.
  for (const type of ['pointerdown', 'pointerup']) button.addEventListener(type, (e) => e.stopPropagation());
  await userEvent.click(button);
  // A context starts running a little later, hence the wait; a second context would fail the
  // comparison.
  await vi.waitFor(() => expect(woken.map(({ state }) => state)).toEqual(['running']));
  expect(playAll()).toEqual([[0], [0], [0, 0], [0]]);
});
