// A plant in the saved game. Links between shoots, nodes and buds are written as ids and directions are rounded;
// everything else stays exact, so that a loaded plant goes on growing as if nothing had happened.
import type { SownSeed } from '../genetics';
import type { Plant } from '../plant';
import { type Vec3, vec } from '../rng';
import { type AxillaryBud, type Branch, ids, type Leaf, type PlantNode } from './parts';
import { layout } from './training';

type Triple = [x: number, y: number, z: number];

export interface SavedNode
  extends Omit<PlantNode, 'b' | 'dir' | 'rest' | 'leaves' | 'buds' | 'pos' | 'load'> {
  dir: Triple;
  rest: Triple | null;
  leaves: SavedLeaf[];
  buds: { az: number; br: number | null; lost: boolean }[];
}

/** A fallen leaf has only `gone`: the rest is never read again, and a plant that doesn't flower loses thousands. */
type SavedLeaf = Pick<Leaf, 'gone'> & Partial<Leaf>;

const FALLEN: SavedLeaf = { gone: true };

/** Older saves lack these. */
type LaterFlags = 'tied' | 'broken' | 'scrog' | 'fim';

export interface SavedBranch
  extends Omit<Branch, 'parent' | 'pNode' | 'dir0' | 'nodes' | 'start' | 'holding' | LaterFlags>,
    Partial<Pick<Branch, LaterFlags>> {
  parent: number | null;
  pNode: number | null;
  dir0: Triple;
  nodes: SavedNode[];
}

/** Besides the shoots every field of the plant, also those that others keep on it. */
export interface SavedPlant {
  seed: SownSeed;
  branches: SavedBranch[];
  [field: string]: unknown;
}

/** To be written as text at once: it shares records with the plant. */
export function toJSON(p: Plant): SavedPlant {
  const { branches, light, onWater, dirty, space, ...fields } = p;
  return { ...fields, branches: branches.map(saveBranch) };
}

/** Fills a plant that was just made from the saved seed. */
export function fromJSON(p: Plant, saved: SavedPlant): Plant {
  const { branches, ...fields } = saved;
  // No field is ever null: what a damaged one held is taken from the new plant.
  for (const [key, value] of Object.entries(fields)) if (value === null) delete fields[key];
  Object.assign(p, structuredClone(fields));

  const shoots = new Map<number, Branch>();
  const nodes = new Map<number, PlantNode>();
  for (const s of branches) {
    const b = loadBranch(s);
    p.branches.push(b);
    shoots.set(b.id, b);
    ids.above(b.id);
    for (const n of b.nodes) {
      nodes.set(n.id, n);
      ids.above(n.id);
    }
  }
  branches.forEach((s, i) => {
    const b = p.branches[i];
    b.parent = (s.parent !== null && shoots.get(s.parent)) || null;
    b.pNode = (s.pNode !== null && nodes.get(s.pNode)) || null;
    s.nodes.forEach((sn, k) => {
      sn.buds.forEach((bud, j) => {
        b.nodes[k].buds[j].br = (bud.br !== null && shoots.get(bud.br)) || null;
      });
    });
  });
  layout(p);
  p.dirty = true;
  return p;
}

// Shoots, nodes and leaves are written out field by field, both ways. To copy "all but a few" fields takes several
// times longer, and games are saved while they are played. A loaded node or leaf also has its fields in the order in
// which growth makes them, so that the engine lays out both alike: with copies of parsed records, which get many
// layouts, every step takes several times longer.

function saveBranch(b: Branch): SavedBranch {
  return {
    id: b.id,
    parent: b.parent ? b.parent.id : null,
    pNode: b.pNode ? b.pNode.id : null,
    order: b.order,
    apex: b.apex,
    topped: b.topped,
    lst: b.lst,
    prog: b.prog,
    dir0: rounded(b.dir0),
    az0: b.az0,
    cut: b.cut,
    tied: b.tied,
    broken: b.broken,
    fim: b.fim,
    scrog: b.scrog,
    nodes: b.nodes.map(saveNode),
  };
}

function saveNode(n: PlantNode): SavedNode {
  return {
    id: n.id,
    idx: n.idx,
    age: n.age,
    len: n.len,
    tLen: n.tLen,
    dir: rounded(n.dir),
    rest: n.rest && rounded(n.rest),
    az: n.az,
    opp: n.opp,
    leaves: n.leaves.map(saveLeaf),
    buds: n.buds.map(saveBud),
    site: n.site,
    mass: n.mass,
    flAge: n.flAge,
  };
}

const saveLeaf = (leaf: Leaf): SavedLeaf => (leaf.gone ? FALLEN : leaf);

function saveBud({ az, br, lost }: AxillaryBud): SavedNode['buds'][number] {
  return { az, br: br ? br.id : null, lost };
}

/** A shoot without its links to others. */
function loadBranch(s: SavedBranch): Branch {
  const b: Branch = {
    tied: false,
    broken: false,
    scrog: false,
    fim: false,
    ...s,
    parent: null,
    pNode: null,
    dir0: vec(...s.dir0),
    nodes: [],
    start: vec(),
    holding: false,
  };
  for (const n of s.nodes) b.nodes.push(loadNode(n, b));
  return b;
}

function loadNode(s: SavedNode, b: Branch): PlantNode {
  return {
    id: s.id,
    b,
    idx: s.idx,
    age: s.age,
    len: s.len,
    tLen: s.tLen,
    dir: vec(...s.dir),
    rest: s.rest && vec(...s.rest),
    az: s.az,
    opp: s.opp,
    leaves: s.leaves.map(loadLeaf),
    buds: s.buds.map(({ az, lost }) => ({ az, br: null, lost })),
    site: s.site,
    mass: s.mass,
    flAge: s.flAge,
    pos: vec(),
    load: 0,
  };
}

function loadLeaf(s: SavedLeaf): Leaf {
  return {
    az: s.az ?? 0,
    n: s.n ?? 0,
    size: s.size ?? 0,
    tSize: s.tSize ?? 0,
    y: s.y ?? 0,
    burn: s.burn ?? 0,
    pur: s.pur ?? 0,
    sen: s.sen ?? 0,
    cup: s.cup ?? 0,
    droop: s.droop ?? 0,
    gone: s.gone,
    tilt: s.tilt ?? 0,
  };
}

/** Five decimals: a hundredth of a millimetre on an internode of a metre. */
function rounded({ x, y, z }: Vec3): Triple {
  return [Math.round(x * 1e5) / 1e5, Math.round(y * 1e5) / 1e5, Math.round(z * 1e5) / 1e5];
}
