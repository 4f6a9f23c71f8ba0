import type { Design } from './design';
import { cherry } from './designs/cherry';
import { elm } from './designs/elm';
import { lime } from './designs/lime';
import { plane } from './designs/plane';

/** In the order in which the game numbers them. */
export const catalogue: Record<string, Design> = { elm, lime, plane, cherry };
