/*
 * Each sample here is a function without arguments that opens a rolling table from the fixture
 * with three jars and then sets up one page state. The machine samples also click the automatic
 * mode. The walking ones lay a stage sample over the page, run the furniture's tick and write its
 * own hint there.
 */
import { G } from '../../../src/core/state';
import type { RollMode } from '../../../src/games/roll';
import { createRollFurniture } from '../../../src/games/roll/furniture';
import { jarOf, openRolling } from '../../../src/games/roll.fixture';
import type { Movable } from '../../../src/player/types';
import { fill } from './markup';
import { stageSamples } from './stage';

const open = (mode?: RollMode) =>
  openRolling(
    [
      jarOf(901, { name: 'Leśny Kush', col: '#7f9a4c' }),
      jarOf(902, { name: 'Fioletowa Mgła', g: 3.1, col: '#6b5a86' }),
      jarOf(903, { name: 'Cytrynowy Dym', g: 28, col: '#a3b04f' }),
    ],
    mode,
  );

function busy() {
  const table = open('machine');
  table.click('auto');
  return table;
}

/** Before the rolling machine, which works. */
function walk(show: () => void) {
  const { roll } = busy();
  // The stage sample writes a hint of its own into fpsHint, so it has to come before the fill at
  // the end.
  show();
  const { tick, furnHint } = createRollFurniture({
    G: () => G,
    roll,
    stuff: { deliver: () => 1, carry: { movables: new Map() } },
    toast() {},
    esc: String,
  });
  // Time passes in small steps of 0.1 up to about 8, not in one jump.
  for (let t = 0; t < 8; t += 0.1) tick(0.1);
  const machine = { type: 'furn', rec: { type: 'rollmachine' }, obj: { parent: {} } };
  fill({ fpsHint: furnHint(machine as unknown as Movable) ?? '' });
}

/** Choosing what to roll, by hand and by machine; the machine's hint, and the joints carried. */
export const rollingSamples: Record<string, () => void> = {
  rolling: () => open(),
  rollingMachine: () => busy().roll.open('machine'),
  rollingWalk: () => walk(stageSamples.walk),
  rollingTouch: () => walk(stageSamples.touch),
};
