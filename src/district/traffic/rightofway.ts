// Whether somebody who wants to walk over a road has to wait.
import type { Site } from '../site';
import { tramComes } from '../tram/motion';
import type { Rect } from '../types';
import { carComes } from './halts';

/** Is nothing on this part of the road, and nothing about to be? `part` is one of those in zebras.ts. */
export function roadFree({ kiez }: Pick<Site, 'kiez'>, part: Rect): boolean {
  if (tramComes(kiez.tram, part)) return false;
  for (const car of kiez.traffic) if (carComes(car, part)) return false;
  return true;
}
