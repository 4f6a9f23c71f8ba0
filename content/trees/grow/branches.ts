import { add, blend, type Vec3 } from '../../kit/vector';
import type { Shoot } from './grow';

export interface Branch {
  path: Vec3[];
  radii: number[];
  /** The branch that bears it; the trunk has none. */
  bearer?: Branch;
}

/** Metres; thinner twigs are only painted. */
const THIN = 0.009;
const ROUNDS = 4;
/** How much wider a branch begins. */
const COLLAR = 2;

/** Takes the tree apart into branches: at every fork the thickest shoot goes on, the others begin one of their own. */
export function branches(shoots: readonly Shoot[], girth: number): Branch[] {
  const radii = thickness(shoots, girth);
  const children = shoots.map((): number[] => []);
  for (let i = 1; i < shoots.length; i++) children[shoots[i].parent].push(i);
  for (const row of children) row.sort((a, b) => radii[b] - radii[a]);

  let places = shoots.map((shoot) => shoot.at);
  for (let round = 0; round < ROUNDS; round++) {
    places = places.map((at, i) => {
      const [heir] = children[i];
      return i && heir ? blend(at, blend(places[shoots[i].parent], places[heir], 0.5), 0.5) : at;
    });
  }

  const found: Branch[] = [];
  const follow = (first: number, bearer?: Branch) => {
    const line = [first];
    while (children[line[line.length - 1]].length) line.push(children[line[line.length - 1]][0]);
    const branch: Branch = { path: line.map((i) => places[i]), radii: line.map((i) => radii[i]), bearer };
    if (bearer) {
      const { parent } = shoots[first];
      branch.path.unshift(places[parent]);
      branch.radii.unshift(Math.min(radii[parent] * 0.95, radii[first] * COLLAR));
    }
    found.push(branch);
    for (const i of line) for (const other of children[i].slice(1)) follow(other, branch);
  };
  follow(0);
  return found;
}

/** Branches get thicker towards the trunk: where they meet, their cross-sections add up. */
function thickness(shoots: readonly Shoot[], girth: number): number[] {
  const load = shoots.map(() => 0);
  for (let i = shoots.length - 1; i > 0; i--) {
    load[i] = Math.max(load[i], 1);
    load[shoots[i].parent] += load[i];
  }
  return load.map((carried) => Math.max(THIN, girth * Math.sqrt(carried / load[0])));
}

/** How much wider the trunk gets towards the ground, by metres of height. */
const FOOT = [
  [0, 1.42],
  [0.09, 1.2],
  [0.28, 1.07],
] as const;

export function rooted({ path: [foot, ...path], radii }: Branch): Branch {
  const rings = FOOT.map(([height]) => add(foot, [0, height, 0]));
  return {
    path: [...rings, ...path],
    radii: [...FOOT.map(([, wider]) => radii[0] * wider), ...radii.slice(1)],
  };
}
