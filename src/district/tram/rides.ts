// Where people get on and off the tram.
import { ground } from '../people/visitplaces';
import type { Site } from '../site';
import { DOOR, LANES } from '../traffic/zebras';
import type { PathPoint, TramStop } from '../types';
import { TRACK_Z } from './line';

/** From the track to where people wait at the kerb. */
const KERB = 3.9;

/** Doors are open at this stop. */
export function isBoarding({ kiez }: Site, stop: TramStop): boolean {
  const { tram } = kiez;
  return tram?.boarding === true && tram.at === stop.k;
}

/** A place at the kerb before the door, and one behind it. */
export function doorAt({ x, side, k }: TramStop) {
  const door = x + DOOR;
  const inside: PathPoint = ground(door, TRACK_Z);
  inside.over = LANES[k];
  const kerb: PathPoint = ground(door, TRACK_Z + (side ? KERB : -KERB));
  return { kerb, inside };
}
