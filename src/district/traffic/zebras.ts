// The parts of the roads that people walk over: crossings, and the lanes between the tram's doors and the pavement.
// Whoever drives waits for those who are on them; people wait at the kerb for what comes.
import { inR } from '../frame';
import { TSTOPS } from '../layout';
import { ZEB } from '../streets/marks';
import type { Rect } from '../types';

/** Half the length of the stripes. */
const HALF = 2;

export const ZEBRAS: readonly Rect[] = ZEB.map(({ axis, alongX, from, to }) =>
  alongX ? [axis - HALF, axis + HALF, from, to] : [from, to, axis - HALF, axis + HALF],
);

/** From a tram stop's middle to the nearest door. */
export const DOOR = 3.1;

/** By the number of the stop. */
export const LANES: readonly Rect[] = TSTOPS.map(({ x, side }) =>
  side ? [x + DOOR - 1, x + DOOR + 1, 15.2, 17] : [x + DOOR - 1, x + DOOR + 1, 11, 12.8],
);

export const zebraAt = (x: number, z: number): Rect | undefined => ZEBRAS.find((part) => inR(part, x, z));
