// The ways of the cars that drive: on the right of the tram's track, out of one tunnel and into the other, or round the
// shop's block first. Metres in the district's frame.
import { RNG } from '../../core/rng';
import type { TunnelKey } from '../layout';

type Point = readonly [x: number, z: number];

interface Line {
  pts: readonly Point[];
  /** Metres from the start to each point. */
  len: readonly number[];
  L: number;
}

export interface TrafficRoute extends Line {
  /** Its share among the routes. */
  w: number;
  /** The places at every whole metre. */
  way: readonly RoutePoint[];
}

/** A place on a route, and where the road leads there: 0 along +z, π/2 along +x. */
export interface RoutePoint {
  x: number;
  z: number;
  h: number;
}

/** A lane through a tunnel, from its depth to the mouth when `out`, else the other way. */
export type TunnelLane = (k: TunnelKey, offset: number, out: boolean) => readonly Point[];

const { PI } = Math;

/** The ends of the table's routes: straight on from the tunnels' mouths. */
const WEST = -78;
const NORTH = 82;

/** Lanes of the main street, and of the road on the far bank. */
const EASTWARD = 16.1;
const WESTWARD = 11.8;
const NORTHWARD = 50.9;
const SOUTHWARD = 55.1;

/** Points of an arc but for the first, which repeats the one before it. */
const arc = (cx: number, cz: number, r: number, from: number, to: number, steps: number): Point[] =>
  Array.from({ length: steps }, (_, i) => {
    const a = from + ((to - from) * (i + 1)) / steps;
    return [cx + r * Math.cos(a), cz + r * Math.sin(a)];
  });

const OVER_THE_BRIDGE: readonly Point[] = [
  [48.5, EASTWARD],
  ...arc(48.5, 18.6, 2.5, -PI / 2, 0, 5),
  [NORTHWARD, NORTH],
];

const TABLE: readonly Pick<TrafficRoute, 'w' | 'pts'>[] = [
  { w: 4, pts: [[WEST, EASTWARD], ...OVER_THE_BRIDGE] },
  {
    w: 4,
    pts: [[SOUTHWARD, NORTH], [SOUTHWARD, 20.8], ...arc(46.1, 20.8, 9, 0, -PI / 2, 8), [WEST, WESTWARD]],
  },
  {
    w: 2,
    pts: [
      [WEST, EASTWARD],
      [-24, EASTWARD],
      ...arc(-24, 13.1, 3, PI / 2, 0, 5),
      [-21, -37],
      ...arc(-19, -37, 2, PI, 1.5 * PI, 4),
      [19, -39],
      ...arc(19, -37, 2, -PI / 2, 0, 4),
      [21, 13.1],
      ...arc(24, 13.1, 3, PI, PI / 2, 5),
      ...OVER_THE_BRIDGE,
    ],
  },
];

const measured = ({ w, pts }: (typeof TABLE)[number]): TrafficRoute => {
  let L = 0;
  const len = pts.map(([x, z], i) => {
    if (i) L += Math.hypot(x - pts[i - 1][0], z - pts[i - 1][1]);
    return L;
  });
  const line = { pts, len, L };
  const way = Array.from({ length: Math.floor(L) + 1 }, (_, s) => at(line, s, { x: 0, z: 0, h: 0 }));
  return { w, ...line, way };
};

/** The routes as they are without tunnels. */
export const ROUTES: readonly TrafficRoute[] = TABLE.map(measured);

/** The routes with the lanes of the tunnels in the place of their ends: they bend, so cars come and go out of sight. */
export const throughTunnels = (lane: TunnelLane): TrafficRoute[] =>
  TABLE.map(({ w, pts }) => {
    const first = pts[0][0] === WEST ? lane('W', 2.1, true) : lane('NE', 1.65, true);
    const last = pts[pts.length - 1][0] === WEST ? lane('W', -2.2, false) : lane('NE', -2.55, false);
    return measured({ w, pts: [...first, ...pts.slice(1, -1), ...last] });
  });

/** The place `s` metres along the route, written into `out`. */
export function at({ pts, len, L }: Line, s: number, out: RoutePoint): RoutePoint {
  const along = Math.min(Math.max(s, 0), L);
  let i = 1;
  while (i < len.length - 1 && len[i] < along) i++;
  const [ax, az] = pts[i - 1];
  const [bx, bz] = pts[i];
  const t = (along - len[i - 1]) / (len[i] - len[i - 1]);
  out.x = ax + (bx - ax) * t;
  out.z = az + (bz - az) * t;
  out.h = Math.atan2(bx - ax, bz - az);
  return out;
}

/** One of the routes by chance, each as often as its weight says. */
export function pickRoute(routes: readonly TrafficRoute[] = ROUTES): TrafficRoute {
  let left = RNG() * routes.reduce((sum, { w }) => sum + w, 0);
  for (const route of routes) {
    left -= route.w;
    if (left < 0) return route;
  }
  return routes[0];
}
