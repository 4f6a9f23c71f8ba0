// Ways round what stands on the pavements: stairs of houses, shelters, trees, the metro's entrance.
import type { Collider } from '../../player/types';
import type { NavNode } from '../types';

/** A place on the way from one node to the next: metres along it, and to its side. */
export type Beside = readonly [along: number, aside: number];

/** What blocks a way, as a piece along it and a range to its side. */
interface Block {
  from: number;
  to: number;
  left: number;
  right: number;
}

/** Half a person, to the side and before turning aside. */
const BODY = 0.28;
const AHEAD = 1.3;
/** So far from the way's middle people may get: kerb stones and house fronts are farther off. */
const WIDE = 1.2;
const STEP = 0.5;
/**
 * Beside things there is a point after so many metres at most. In a crowd people go on to the next one before they have
 * reached it, and if that were far off they would cut the corner through a bicycle.
 */
const DENSE = 1;

/** `setDown` gives what stands there only for now. */
export function createDetours(
  nodes: readonly NavNode[],
  colliders: readonly Collider[],
  setDown: () => readonly Collider[] = () => [],
) {
  const known = new Map<string, Block[]>();
  /** Of these many; some come when people walk already. */
  let seen = 0;

  /** The points of the way between two nodes for somebody who walks `aside` of its middle where nothing stands. */
  return function detour(a: number, b: number, aside: number): Beside[] {
    if (seen !== colliders.length) known.clear();
    seen = colliders.length;
    const key = `${a} ${b}`;
    let blocks = known.get(key);
    if (!blocks) {
      blocks = blocksOf(nodes[a], nodes[b], colliders);
      known.set(key, blocks);
    }
    blocks = [...blocks, ...blocksOf(nodes[a], nodes[b], setDown())];
    const long = Math.hypot(nodes[b].x - nodes[a].x, nodes[b].z - nodes[a].z);
    const way: Beside[] = [];
    let last: Beside = [0, aside];
    const turn = (here: Beside) => {
      if (last[0] > 0 && way.at(-1) !== last) way.push(last);
      way.push(here);
    };
    for (let s = 0; s < long && blocks.length; s += STEP) {
      const here: Beside = [s, clear(blocks, s, aside)];
      if (here[1] !== last[1]) turn(here);
      // Also before the first thing: people come from another side of the pavement.
      else if (isBeside(blocks, s) && s - (way.at(-1)?.[0] ?? -DENSE) >= DENSE) way.push(here);
      last = here;
    }
    const end: Beside = [long, clear(blocks, long, aside)];
    if (end[1] !== last[1]) turn(end);
    else way.push(end);
    return way;
  };
}

const isBeside = (blocks: readonly Block[], s: number): boolean =>
  blocks.some(({ from, to }) => s > from && s < to);

/** The wanted place, or the free one nearest to the way's middle; the wanted one also when nothing is free. */
function clear(blocks: readonly Block[], s: number, aside: number): number {
  const here = blocks.filter(({ from, to }) => s > from && s < to);
  // Where it is narrow people squeeze through.
  for (const give of [0, 0.15]) {
    const free = (o: number) => here.every(({ left, right }) => o <= left + give || o >= right - give);
    if (free(aside)) return aside;
    const edges = here.flatMap(({ left, right }) => [left + give, right - give]);
    const open = edges.filter((o) => Math.abs(o) <= WIDE && free(o));
    // Near the middle, wherever people come from: two ways that meet beside a bicycle must pass it on one side.
    if (open.length) return open.reduce((a, b) => (Math.abs(a) <= Math.abs(b) ? a : b));
  }
  return aside;
}

/** All ways run along one of the axes, as do the sides of what blocks them. */
function blocksOf(a: NavNode, b: NavNode, colliders: readonly Collider[]): Block[] {
  const long = Math.hypot(b.x - a.x, b.z - a.z) || 1;
  const [ux, uz] = [(b.x - a.x) / long, (b.z - a.z) / long];
  const blocks: Block[] = [];
  for (const { x0, x1, z0, z1 } of colliders) {
    const x = (x0 + x1) / 2 - a.x;
    const z = (z0 + z1) / 2 - a.z;
    const [w, d] = [(x1 - x0) / 2, (z1 - z0) / 2];
    const along = x * ux + z * uz;
    const aside = z * ux - x * uz;
    const halfLong = Math.abs(ux) * w + Math.abs(uz) * d + AHEAD;
    const halfWide = Math.abs(ux) * d + Math.abs(uz) * w + BODY;
    if (along < -halfLong || along > long + halfLong || Math.abs(aside) > WIDE + halfWide) continue;
    blocks.push({
      from: along - halfLong,
      to: along + halfLong,
      left: aside - halfWide,
      right: aside + halfWide,
    });
  }
  return blocks;
}
