// Where people get on and off the tram.
import type { Site } from './site';
import type { TramStop } from './types';

/** Doors are open at this stop. */
export function isBoarding({ kiez }: Site, stop: TramStop): boolean {
  const { tram } = kiez;
  return tram?.boarding === true && tram.at === stop.k;
}

/** Beside the tram, on the stop's side of it. */
export const boardingZ = ({ side }: TramStop): number => (side ? 15.3 : 12.7);
