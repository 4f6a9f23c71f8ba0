// The employees' way along the pavement before the shop: round the neighbours' stairs, and what the courier has left there.
import { PAVEMENT_Z } from '../people/visitplaces';
import type { Site } from '../site';
import type { PathPoint } from '../types';
import { createDetours } from './detours';
import { setDown } from './setdown';

type Spot = Pick<PathPoint, 'x' | 'z'>;

/** Farther than anybody goes. */
const ENDS = [-12, 12].map((x) => ({ x, z: PAVEMENT_Z, adj: [] }));

export function createFrontWay(site: Pick<Site, 'ctx' | 'colliders'>) {
  const detour = createDetours(ENDS, site.colliders, () => setDown(site));

  /** What the way between two places leads by. */
  return (from: Spot, to: Spot): Spot[] => {
    const way = Math.sign(to.x - from.x);
    const [a, b] = way > 0 ? [0, 1] : [1, 0];
    return detour(a, b, 0)
      .map(([along, aside]) => ({ x: ENDS[a].x + way * along, z: PAVEMENT_Z + way * aside }))
      .filter(({ x }) => way * x > way * from.x && way * x < way * to.x);
  };
}
