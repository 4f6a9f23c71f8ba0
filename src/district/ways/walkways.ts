// The ways that people take through the city: pavements, crossings, and the portals where they come from and vanish.
import type { Collider } from '../../player/types';
import { R } from '../frame';
import { groundL } from '../ground';
import { offTramCorner, PARK, TRAM_CORNER, TSTOPS, TUNNELS, type TunnelKey, tunPts } from '../layout';
import { ground } from '../people/visitplaces';
import type { Site } from '../site';
import { zebraAt } from '../traffic/zebras';
import type { NavNode, PathPoint, PedRecord, PortalRecord, RowDoor, TramStop } from '../types';
import { createDetours } from './detours';
import { createNav, type Nav } from './nav';
import { setDown } from './setdown';

/** Pavements of the main street: the shop's side and the far one. */
const A = 9.5;
const B = 18.5;

type Point = readonly [x: number, z: number];
const PLAIN = false;
const ZEBRA = true;

const LINES: readonly (readonly [zebra: boolean, ...points: Point[]])[] = [
  // The shop's side of the main street, over the mouths of the loop and over the canal
  [PLAIN, [-46, A], [-36, A], [-26.5, A]],
  [ZEBRA, [-26.5, A], [-17.5, A]],
  [PLAIN, [-17.5, A], [-12, A], [0, A], [12, A], [17.5, A]],
  [ZEBRA, [17.5, A], [26.5, A]],
  [PLAIN, [26.5, A], [37.3, A], [50.2, A], [57.5, A]],
  // The far side, and the crossings to it
  [PLAIN, [-46, B], [-36, B], [-32, B], [-21, B], [-12, B], [10, B], [13, B], [37.3, B], [49.2, B]],
  [ZEBRA, [-36, A], [-36, B]],
  [ZEBRA, [-12, A], [-12, B]],
  [ZEBRA, [13, A], [13, B]],
  // Inner and outer pavement of the loop around the shop's block, and its crossings
  [PLAIN, [-17.5, A], [-17.5, -20], [-17.5, -35.5], [0, -35.5], [17.5, -35.5], [17.5, -22], [17.5, A]],
  [PLAIN, [-26.5, A], [-26.5, -20], [-26.5, -44.5], [0, -44.5], [26.5, -44.5], [26.5, -22], [26.5, A]],
  [ZEBRA, [-17.5, -20], [-26.5, -20]],
  [ZEBRA, [0, -35.5], [0, -44.5]],
  [ZEBRA, [17.5, -22], [26.5, -22]],
  // Walks along the canal
  [PLAIN, [37.3, A], [37.3, -22], [37.3, -50]],
  [PLAIN, [37.3, B], [37.3, 60]],
  [PLAIN, [50.2, A], [50.2, -22], [50.2, -50]],
  [PLAIN, [49.2, B], [49.2, 60]],
  [PLAIN, [57.5, A], [57.5, 60]],
  // Under the houses and over the footbridge
  [PLAIN, [26.5, -22], [32, -22], [37.3, -22], [44, -22], [50.2, -22], [55, -22]],
];

/** Into the tunnels, as far as people walk before they are hidden: which one, and how far off its middle. */
const TUNNEL_PORTALS: readonly (readonly [n: string, at: Point, tunnel: TunnelKey, offset: number])[] = [
  ['tunelZachA', [-46, A], 'W', -4.5],
  ['tunelZachB', [-46, B], 'W', 4.5],
  ['tunelNE', [57.5, 60], 'NE', 4.05],
  ['tunelNE2', [49.2, 60], 'NE', -4.25],
];
const TUNNEL_WALK = { from: 2, to: 40, step: 3 };

const STREET_PORTALS: readonly (readonly [n: string, at: Point, ...path: Point[]])[] = [
  ['metro', [7.9, B], [8.0, 19.1], [8.6, 19.1], [11.4, 19.1]],
  ['przejscie', [55, -22], [57.5, -22], [62.3, -22]],
  ['kanalPd', [37.3, -50], [37.3, -52.8]],
  ['kanalPd2', [50.2, -50], [50.2, -52.8]],
];

/** Cars that turn into the loop there swing their tails over the kerb. */
const TURNING: Collider = { x0: -25.5, x1: -22, z0: 17, z1: 18 };

/** A house door may lie this far from a pavement's middle. */
const DOOR_REACH = 2.2;

/** Where people stop before a crossing to look around, in metres from its node, and how wide they spread elsewhere. */
const LOOK_AT = 0.9;
const SPREAD = 1.1;
const CROSS_CHANCE = 0.35;
/** From the corner where the tram turns, people are on the lane beside the canal after so many metres. */
const TURN = 3.5;
const STROLL = 3;

/** A way of so many metres at most that gets one on by less than this share of them. */
const LOOP = { long: 4, share: 0.6 };

export type Walkways = ReturnType<typeof createWalkways>;

/** To be called when `site.HOUSE_DOORS` is complete. */
export function createWalkways(site: Site) {
  const nav = createNav();
  const { NAV, navInsert, navZebra, nearNode, nearEnd, navRoute } = nav;
  for (const [zebra, ...points] of LINES) nav.navLine(points, zebra);

  const NAV_SHOP = navInsert(0, A);
  const NAV_PARK = navInsert(PARK.gx, B);
  const NAV_STOP = TSTOPS.map((stop) => navInsert(stop.x, stop.side ? B : A));
  const PORTALS = portalsOf(site, nav, NAV_STOP);
  const detour = createDetours(NAV.n, site.colliders, () => [TURNING, ...setDown(site)]);

  /** From one node to the next on a pavement, `o` metres beside its middle, and round what stands there. */
  function stretch(a: number, b: number, o: number): PathPoint[] {
    const from = NAV.n[a];
    const dx = NAV.n[b].x - from.x;
    const dz = NAV.n[b].z - from.z;
    const long = Math.hypot(dx, dz) || 1;
    let way = detour(a, b, o);
    if (dz) {
      // Whoever turns the tram's corner leaves the line of the lane beside the canal: only there, and not all along it.
      if (isTramCorner(from)) way = [[TURN, o], ...way.filter(([along]) => along > TURN)];
      if (isTramCorner(NAV.n[b]))
        way = [...way.filter(([along]) => along < long - TURN), [long - TURN, o], [long, o]];
    }
    return way.map(([along, aside]) => {
      const x = from.x + (dx * along - dz * aside) / long;
      const z = from.z + (dz * along + dx * aside) / long;
      return offTramCorner(x, z) ? ground(TRAM_CORNER.way.x, TRAM_CORNER.way.z) : ground(x, z);
    });
  }

  /** The points walked on the way along these nodes. */
  function navPts(p: Pick<PedRecord, 'node'>, nodes: readonly number[]): PathPoint[] {
    const points: PathPoint[] = [];
    let a = p.node ?? nodes[0];
    for (const b of nodes) {
      const from = NAV.n[a];
      const to = NAV.n[b];
      const dx = to.x - from.x;
      const dz = to.z - from.z;
      const long = Math.hypot(dx, dz) || 1;
      if (navZebra(a, b)) {
        const [x, z] = [(dx / long) * LOOK_AT, (dz / long) * LOOK_AT];
        const kerb: PathPoint = ground(from.x + x, from.z + z);
        kerb.pause = 0.5 + 0.8 * R();
        const across: PathPoint = ground(to.x - x, to.z - z);
        across.over = zebraAt((from.x + to.x) / 2, (from.z + to.z) / 2);
        points.push(kerb, across, ground(to.x, to.z));
      } else {
        const o = SPREAD * (R() - 0.5);
        points.push(...stretch(a, b, o));
      }
      a = b;
    }
    return points;
  }

  /** A stroll without a goal: a few links on, seldom over a street, back only from a dead end. */
  function navWander(p: PedRecord) {
    let node = p.node ?? nearNode(p.o.position.x, p.o.position.z);
    let prev = p.prev ?? -1;
    const nodes: number[] = [];
    for (let hop = 0; hop < STROLL; hop++) {
      const { adj } = NAV.n[node];
      const open = adj.filter((link) => link.to !== prev && (!link.zebra || R() < CROSS_CHANCE));
      const next = open.length ? open[Math.floor(R() * open.length)] : adj[0];
      if (!next) break;
      nodes.push(next.to);
      prev = node;
      node = next.to;
    }
    p.path = withoutLoops(p.o.position, navPts(p, nodes));
    p.prev = prev;
    p.node = node;
  }

  /** Sends somebody to a node. False when no way leads there: then nothing has changed. */
  function navGo(p: PedRecord, to: number): boolean {
    p.node ??= nearNode(p.o.position.x, p.o.position.z);
    const route = navRoute(p.node, to);
    if (!route) return false;
    p.path = withoutLoops(p.o.position, navPts(p, route));
    p.prev = route.length > 1 ? route[route.length - 2] : p.node;
    p.node = to;
    return true;
  }

  /** Puts somebody new anywhere on the walkways where nobody stands yet. */
  function navSpawn(p: PedRecord) {
    const drawn = Math.floor(R() * NAV.n.length);
    let node = drawn;
    let { x, z } = standOn(node);
    for (let i = 1; i < NAV.n.length && site.peds.some(({ o }) => isNear(o.position, x, z)); i++) {
      node = (drawn + i) % NAV.n.length;
      ({ x, z } = standOn(node));
    }
    p.o.position.set(x, groundL(x, z), z);
    p.node = node;
    p.prev = -1;
    p.path = [];
  }

  /** Beside what stands on the node itself. */
  function standOn(node: number): Pick<PathPoint, 'x' | 'z'> {
    const pavement = NAV.n[node].adj.find(({ zebra }) => !zebra);
    return (pavement && stretch(pavement.to, node, 0).at(-1)) ?? NAV.n[node];
  }

  /** Sends somebody away through a portal; when no way leads there, they stroll on. */
  function goPortal(p: PedRecord, portal: PortalRecord) {
    if (!navGo(p, portal.at)) {
      navWander(p);
      return;
    }
    if (!portal.tram) for (const point of portal.path ?? []) p.path.push(point.clone());
    p.portal = portal;
    p.phase = 'exit';
  }

  /** Sends somebody to the shop's door, where they will enter without being asked by chance. */
  function goShop(p: PedRecord): boolean {
    if (!navGo(p, NAV_SHOP)) return false;
    p.toShop = true;
    p.rolled = false;
    return true;
  }

  /** Out of sight; after the wait they come back through a portal. */
  function pedHide(p: PedRecord) {
    p.o.visible = false;
    p.phase = 'hidden';
    p.toShop = false;
    p.path = [];
    p.wait = 4 + 18 * R();
  }

  return {
    NAV,
    NAV_SHOP,
    NAV_PARK,
    NAV_STOP,
    PORTALS,
    nearNode,
    nearEnd,
    navZebra,
    navRoute,
    navPts,
    navWander,
    navGo,
    navSpawn,
    goPortal,
    goShop,
    pedHide,
  };
}

/**
 * Two pavements that meet at a corner each lead round what stands there, and whoever turns would walk round themselves.
 * Of such a loop only its end is left.
 */
function withoutLoops(from: PathPoint, points: readonly PathPoint[]): PathPoint[] {
  const way: PathPoint[] = [];
  let last = from;
  for (let i = 0; i < points.length; i++) {
    let long = last.distanceTo(points[i]);
    for (let k = i + 1; k < points.length && !points[k - 1].pause && !points[k].over; k++) {
      long += points[k - 1].distanceTo(points[k]);
      if (long > LOOP.long) break;
      if (last.distanceTo(points[k]) < LOOP.share * long) i = k;
    }
    last = points[i];
    way.push(last);
  }
  return way;
}

const isTramCorner = ({ x, z }: NavNode) => offTramCorner(x, z);
const isNear = (p: PathPoint, x: number, z: number) => Math.hypot(p.x - x, p.z - z) < 1;

/** A tram stop's glass stands before that door. */
const isBehindShelter = (door: RowDoor, { x, side }: TramStop) =>
  Math.abs(door.x - x) < 2 && Math.abs(door.z - (side ? B : A)) < 2;

function portalsOf(site: Site, { navNode, navInsert }: Nav, stops: readonly number[]): PortalRecord[] {
  const portals: PortalRecord[] = [];
  for (const [n, node, tunnel, offset] of TUNNEL_PORTALS) {
    const { from, to, step } = TUNNEL_WALK;
    const lane = tunPts(TUNNELS[tunnel], offset, from, to, step);
    portals.push({ n, at: navNode(...node), path: lane.map(([x, z]) => ground(x, z)) });
  }
  for (const [n, node, ...path] of STREET_PORTALS) {
    portals.push({ n, at: navInsert(...node), path: path.map(([x, z]) => ground(x, z)) });
  }
  for (const tram of TSTOPS) portals.push({ n: `tram${tram.k}`, at: stops[tram.k], tram });
  // Every second door is enough, and nobody climbs steps.
  const doors = site.HOUSE_DOORS.filter((door) => !door.stoop).filter((_, i) => i % 2 === 0);
  for (const door of doors) {
    if (TSTOPS.some((stop) => isBehindShelter(door, stop))) continue;
    const node = navInsert(door.x, door.z, DOOR_REACH);
    if (node >= 0)
      portals.push({ n: 'dom', at: node, path: [ground(door.x, door.z), ground(...door.in)], door });
  }
  return portals;
}
