// The graph of ways that people walk: nodes at corners, links along the pavements, some of them crossings.
// Indices of nodes never change, for pedestrians and portals keep them; nodes are only added.
import type { NavEdge, NavLink, NavNode } from '../types';

/** Points closer than this in both x and z are one node. */
const SAME = 0.05;
/** A point that falls within this share of a link's end joins the node there. */
const END = 0.02;
const UNREACHED = 1e9;

export type Nav = ReturnType<typeof createNav>;

export function createNav() {
  const NAV = { n: [] as NavNode[], e: [] as NavEdge[] };

  /** The node at this place, made if there is none. */
  function navNode(x: number, z: number): number {
    const there = NAV.n.findIndex((node) => Math.abs(node.x - x) < SAME && Math.abs(node.z - z) < SAME);
    return there < 0 ? NAV.n.push({ x, z, adj: [] }) - 1 : there;
  }

  const linkOf = (a: number, b: number): NavLink | undefined => NAV.n[a].adj.find((link) => link.to === b);

  function navLink(a: number, b: number, zebra = false) {
    if (a === b || linkOf(a, b)) return;
    NAV.n[a].adj.push({ to: b, zebra });
    NAV.n[b].adj.push({ to: a, zebra });
    NAV.e.push([a, b, zebra]);
  }

  /** Links each point with the next. */
  function navLine(points: readonly (readonly [x: number, z: number])[], zebra = false) {
    for (let i = 1; i < points.length; i++) navLink(navNode(...points[i - 1]), navNode(...points[i]), zebra);
  }

  /** The place on a link that is nearest to a point, as a share of the link, and how far it is. */
  function footOn([a, b]: NavEdge, x: number, z: number) {
    const from = NAV.n[a];
    const dx = NAV.n[b].x - from.x;
    const dz = NAV.n[b].z - from.z;
    const t = Math.min(1, Math.max(0, ((x - from.x) * dx + (z - from.z) * dz) / (dx * dx + dz * dz)));
    const foot = { x: from.x + dx * t, z: from.z + dz * t };
    return { t, ...foot, far: Math.hypot(x - foot.x, z - foot.z) };
  }

  /** Joins a point into the nearest link closer than `maxD` that is no crossing. Its node, or -1. */
  function navInsert(x: number, z: number, maxD = 3): number {
    let near = maxD;
    let best: { edge: NavEdge; t: number; x: number; z: number } | null = null;
    for (const edge of NAV.e) {
      if (edge[2]) continue;
      const { far, ...foot } = footOn(edge, x, z);
      if (far >= near) continue;
      near = far;
      best = { edge, ...foot };
    }
    if (!best) return -1;
    const [a, b] = best.edge;
    if (best.t < END) return a;
    if (best.t > 1 - END) return b;
    const k = navNode(best.x, best.z);
    NAV.n[a].adj = NAV.n[a].adj.filter((link) => link.to !== b);
    NAV.n[b].adj = NAV.n[b].adj.filter((link) => link.to !== a);
    NAV.e.splice(NAV.e.indexOf(best.edge), 1);
    navLink(a, k);
    navLink(k, b);
    return k;
  }

  /** Whether the link is a crossing; undefined when there is none. */
  const navZebra = (a: number, b: number): boolean | undefined => linkOf(a, b)?.zebra;

  function nearNode(x: number, z: number): number {
    let best = -1;
    let near = Number.POSITIVE_INFINITY;
    NAV.n.forEach((node, i) => {
      const d = (node.x - x) ** 2 + (node.z - z) ** 2;
      if (d >= near) return;
      near = d;
      best = i;
    });
    return best;
  }

  /** The nearer end of the way on which somebody stands: the nearest node of all may lie behind a row of houses. */
  function nearEnd(x: number, z: number): number {
    let near = Number.POSITIVE_INFINITY;
    let end = -1;
    for (const edge of NAV.e) {
      const { t, far } = footOn(edge, x, z);
      if (far >= near) continue;
      near = far;
      end = edge[t < 0.5 ? 0 : 1];
    }
    return end;
  }

  /**
   * The nodes of the shortest way, without the first; null when there is none. With some 150 nodes, looking
   * through all of them for the next one is quicker than keeping a queue.
   */
  function navRoute(from: number, to: number): number[] | null {
    const { n } = NAV;
    const dist = new Float64Array(n.length).fill(UNREACHED);
    const pred = new Int32Array(n.length).fill(-1);
    const done = new Uint8Array(n.length);
    dist[from] = 0;
    for (;;) {
      let u = -1;
      for (let i = 0; i < n.length; i++) {
        if (!done[i] && dist[i] < (u < 0 ? UNREACHED : dist[u])) u = i;
      }
      if (u < 0 || u === to) break;
      done[u] = 1;
      for (const { to: v } of n[u].adj) {
        const d = dist[u] + Math.hypot(n[v].x - n[u].x, n[v].z - n[u].z);
        if (d >= dist[v]) continue;
        dist[v] = d;
        pred[v] = u;
      }
    }
    if (from !== to && pred[to] < 0) return null;
    const way: number[] = [];
    for (let at = to; at !== from; at = pred[at]) way.push(at);
    return way.reverse();
  }

  return { NAV, navNode, navLink, navLine, navInsert, navZebra, nearNode, nearEnd, navRoute };
}
