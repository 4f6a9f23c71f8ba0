// Where customers stand and walk in the shop, in the district's frame.
import { Vector3 } from 'three';
import { clamp } from '../../core/rng';
import { SHOPG } from '../frame';
import type { Site } from '../site';
import type { PathPoint, PedRecord } from '../types';

type Place = readonly [x: number, z: number];

/** From the register back towards the door. */
export const QUEUE: readonly Place[] = [
  [SHOPG.regX, 1.95],
  [1.85, 2.65],
  [1.55, 3.3],
  [1.2, 3.9],
  [0.85, 4.5],
];

/** Does the player stand on the place, so that nobody else can? */
export const keptOff = ({ camL }: Pick<Site, 'camL'>, x: number, z: number): boolean =>
  Math.hypot(x - camL.x, z - camL.z) < 0.5;

/** Before the menu board. */
export const MENU_SPOTS: readonly Place[] = [
  [-0.6, 2.6],
  [0.15, 2.95],
  [-1.35, 3.05],
  [-0.45, 3.55],
];

/** The pavement before the shop lies about this line. */
export const PAVEMENT_Z = 9.5;

/** The near edge of the aisle before the counter: whoever turns back from the hall's depth steps here first. */
export const AISLE = 3.4;

/** The same place in the aisle's band, for ways that lead along the counter. */
export const inAisle = (z: number): number => clamp(z, 2.3, AISLE);

export const ground = (x: number, z: number): PathPoint => new Vector3(x, 0, z);

export const wayIn = (): PathPoint[] => [ground(0, 9.3), ground(0, 7.4)];

/** Out onto the pavement; nobody walks back into the hall for that. */
export function wayOut({ x, z }: Vector3): PathPoint[] {
  const atDoor = z > 7.2 && Math.abs(x) < 0.6;
  if (atDoor || !indoors(x, z)) return [ground(0, PAVEMENT_Z)];
  const out = [ground(0, 7.3), ground(0, PAVEMENT_Z)];
  return z > AISLE ? out : [ground(x, AISLE), ...out];
}

/** Within the shop's building, whose back wall the yard and the streets behind it lie beyond. */
export const indoors = (x: number, z: number): boolean => Math.abs(x) < 6.1 && z < 8.2 && z > -2;

/** How many stand before somebody at the register. Whoever has not joined the queue yet is behind everybody. */
export function qIndex(peds: readonly PedRecord[], p: PedRecord): number {
  const since = p.qT ?? 1e12;
  let n = 0;
  for (const q of peds) if (q !== p && queues(q) && (q.qT ?? 0) < since) n++;
  return n;
}

export const queues = ({ phase }: PedRecord): boolean => phase === 'queue' || phase === 'order';
