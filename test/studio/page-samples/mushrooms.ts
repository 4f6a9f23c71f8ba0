/*
 * Opens the dryer and the fridge with the game's own panel code, and shows the hint the game
 * writes for a grow box. game() makes a state with fixed contents, and open() hands it to the
 * panels through a getter, without touching the shared state. The hint needs no game: it is worked
 * out from a single box and laid over the touch sample.
 */
import { esc } from '../../../src/core/ledger';
import { newState } from '../../../src/core/state/newgame';
import type { DryerTray, GameState } from '../../../src/core/types';
import { createMushDry } from '../../../src/crops/mushdry';
import { newBox } from '../../../src/crops/mushroom/box';
import { boxHint } from '../../../src/crops/mushroom/hint';
import { speciesOf } from '../../../src/crops/mushroom/species';
import type { Furniture } from '../../../src/player/types';
import { fill } from './markup';
import { stageSamples } from './stage';

/**
 * A sound tray by default; more is spread last, so a caller names just what differs.
 */
const tray = (name: string, more: Partial<DryerTray> = {}): DryerTray => ({
  s: 'gt',
  name,
  g0: 80,
  m: 0.9,
  q: 0.8,
  pot: 1,
  mold: 0,
  seed: 1,
  ...more,
});

function game(): GameState {
  const g = newState(false, 'ogrod');
  const trays = [
    tray('Golden Teacher', { m: 0.08 }),
    tray('Golden Teacher', { m: 0.3 }),
    tray('Blue Meanie', { mold: 0.4, pot: 0.9 }),
    tray('Blue Meanie', { ruined: true }),
    null,
  ];
  // open() finds the furniture by its place in this list, not by id: 0 is the dryer, 1 the fridge.
  g.furn = [
    { id: 1, type: 'mushdry', dry: { on: true, temp: 45, timer: 8, left: 5.2, flip: false, trays } },
    { id: 2, type: 'fridge' },
  ];
  // Shared by both fresh batches, which differ in id, ea and fr.
  const batch = { s: 'enigma', name: 'Enigma', g: 150, q: 0.95, day0: 0 };
  g.mushFresh = [
    { ...batch, id: 3, ea: 1.4 },
    { ...batch, id: 4, ea: 0.2, fr: true },
  ];
  g.mushDry = [{ id: 5, s: 'pe', name: 'Penis Envy', g: 12.34, q: 0.86, day: 1 }];
  g.inv.seeds[1].fr = true;
  return g;
}

function open(k: number) {
  // One state for both the record and the getter, so that the panel's changes to the record show
  // up in G().
  const g = game();
  const m = { type: 'furn', rec: g.furn[k], obj: { parent: {} } } as unknown as Furniture;
  createMushDry({ G: () => g, stuff: { carry: { movables: new Map() } }, toast() {}, esc }).open(m);
}

/** The panels of the dehydrator and the fridge, and the longest hint of a grow box. */
export const mushroomSamples: Record<string, () => void> = {
  dryer: () => open(0),
  fridge: () => open(1),
  growbox() {
    // The page is prepared first; the hint is written into it afterwards and replaces what fpsHint
    // held.
    stageSamples.touch();
    const box = { ...newBox('tc', 1), age: 12, mold: 0.2, web: 0.3, wet: 0.4 };
    fill({ fpsHint: boxHint(box, speciesOf('tc'), {}, esc) });
  },
};
