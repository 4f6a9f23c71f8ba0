/*
 * Plays the cabinet and the slot machine by script, so that a still page shows them in the middle
 * of a game. Each sample opens fresh machines, sends the keys a player would press and lets time
 * run on.
 */
import { boxOf } from '../../../src/games/arcade/cashbox';
import { openMachines, press } from '../../../src/games/arcade/shop.fixture';

const SCORES = [
  { n: 'ZUZA', s: 1804 },
  { n: 'TY', s: 1120 },
  { n: 'RYSIEK', s: 955 },
];

/** The player at the arcade cabinet and at the slot machine. */
export const machineSamples: Record<string, () => void> = {
  cabinet() {
    const { arcade, cabinet, run } = openMachines(2500);
    arcade.open(cabinet);
    boxOf(cabinet.rec).hi.push(...SCORES);
    press('Enter');
    press('KeyD');
    run(0.6);
    // Without the release KeyD would still count as held during the eight seconds that follow.
    press('KeyD', 'keyup');
    run(8);
  },
  slot() {
    const { arcade, slot, run } = openMachines(2500);
    arcade.open(slot);
    press('Space');
    run(3);
  },
};
