// How a plant makes new shoots and nodes. Every random number comes from the plant's own stream, in a fixed order:
// one draw more or less would change all that grows later.
import type { LocusKey, MutKey } from '../genetics';
import type { PlantEnv } from '../plant';
import { blend, clamp, normalize, sstep, type Vec3, vec } from '../rng';
import { tropTo } from './light';
import { type AxillaryBud, type Branch, ids, type Leaf, type PlantNode } from './parts';

/** What the growth of new parts depends on. */
export interface GrowingShape {
  branches: Branch[];
  P: Record<LocusKey, number>;
  mut: Record<MutKey, boolean>;
  auto: boolean;
  fDay: number;
  /** Growth rate of the last step. */
  E: number;
  env: PlantEnv;
  dirty: boolean;
  rng(): number;
}

export function newBranch(
  p: { branches: Branch[] },
  parent: Branch | null,
  pNode: PlantNode | null,
  dir0: Vec3,
  az0: number,
): Branch {
  const b: Branch = {
    id: ids.next++,
    parent,
    pNode,
    order: parent ? parent.order + 1 : 0,
    nodes: [],
    apex: true,
    topped: false,
    lst: false,
    prog: 0.5,
    dir0: { ...dir0 },
    az0,
    cut: false,
    start: vec(),
    tied: false,
    broken: false,
    holding: false,
    scrog: false,
    fim: false,
  };
  p.branches.push(b);
  return b;
}

/** Leaflets of the leaves at a node about to be made. */
export function leafletsFor(p: GrowingShape, b: Branch, idx: number): number {
  if (p.mut.mono) return 1;
  if (p.fDay >= 0) return p.fDay < 8 ? 5 : p.fDay < 18 ? 3 : 1;
  const most = p.P.sativa > 0.62 && idx > 7 ? 9 : 7;
  return clamp(b.order === 0 ? 2 * idx - 1 : 2 * idx + 3, 1, most);
}

/** Length to which the leaves of a node about to be made grow, m. */
export function leafSizeFor(p: GrowingShape, b: Branch, idx: number): number {
  const full = (0.105 + 0.05 * p.P.wigor) * (1.08 - 0.12 * p.P.sativa);
  let s = b.order === 0 ? full * (1 - Math.exp(-idx / 2)) : 0.78 * full * (1 - Math.exp(-(idx + 1.5) / 2.2));
  if (b.order === 2) s *= 0.75;
  if (p.mut.dwarf) s *= 0.72;
  if (p.mut.mono) s *= 1.18;
  if (p.fDay >= 0) s *= clamp(0.62 - 0.02 * p.fDay, 0.14, 0.62);
  s *= clamp(0.6 + 0.4 * p.E, 0.5, 1.05);
  return Math.max(0.012, s);
}

/** Adds a node at the tip of a shoot. */
export function addNode(p: GrowingShape, b: Branch): PlantNode {
  const idx = b.nodes.length;
  const prev = idx ? b.nodes[idx - 1] : null;
  const stem = b.order === 0;
  const flowering = p.fDay >= 0;
  const cotyledons = stem && idx === 0;

  const dir = { ...(prev ? prev.dir : b.dir0) };
  blend(dir, tropTo(p.env, prev?.pos), stem || flowering ? 0.42 : 0.26);
  dir.x += (p.rng() - 0.5) * 0.07;
  dir.z += (p.rng() - 0.5) * 0.07;
  normalize(dir);

  const opp = idx < (stem ? 6 : 3) && !flowering;
  let az = b.az0;
  if (prev) az = prev.opp && opp ? prev.az + Math.PI / 2 : prev.az + 2.4 + (p.rng() - 0.5) * 0.5;

  const tLen = (cotyledons ? 0.032 : internode(p, b, idx)) * (0.85 + 0.3 * p.rng());
  const leaflets = cotyledons ? 0 : leafletsFor(p, b, idx);
  const leafSize = cotyledons ? 0.014 : leafSizeFor(p, b, idx);

  const leaves: Leaf[] = [];
  const buds: AxillaryBud[] = [];
  const count = cotyledons || opp ? 2 : 1;
  for (let j = 0; j < count; j++) {
    const leafAz = az + j * Math.PI;
    leaves.push({
      az: leafAz,
      n: leaflets,
      size: 0.002,
      tSize: leafSize * (0.9 + 0.2 * p.rng()),
      y: 0,
      burn: 0,
      pur: 0,
      sen: 0,
      cup: 0.12,
      droop: 0.08,
      gone: false,
      tilt: (p.rng() - 0.5) * 0.4,
    });
    if (!cotyledons) buds.push({ az: leafAz, br: null, lost: false });
  }

  const node: PlantNode = {
    id: ids.next++,
    b,
    idx,
    age: 0,
    len: 0.001,
    tLen,
    dir,
    rest: null,
    az,
    opp,
    leaves,
    buds,
    site: flowering,
    mass: 0,
    flAge: 0,
    pos: vec(),
    load: 0,
  };
  b.nodes.push(node);
  p.dirty = true;
  return node;
}

/** Mean length of an internode, m: longer in weak light, in heat and in the stretch at the start of flowering. */
function internode(p: GrowingShape, b: Branch, idx: number): number {
  const { sativa, wigor, stretch } = p.P;
  let L = (0.022 + 0.032 * sativa) * (0.75 + 0.5 * wigor);
  L *= 0.45 + 0.55 * sstep(0, 4, idx);
  L *= 1 + 0.9 * clamp((520 - p.env.ppfd) / 420, 0, 1);
  L *= 1 + clamp((p.env.temp - 27) / 12, 0, 0.3);
  if (b.order > 0) L *= 0.8;
  if (p.fDay >= 20) L *= 0.12;
  else if (p.fDay >= 0) L *= p.auto ? 1.1 : 1.1 + stretch;
  if (p.mut.dwarf) L *= 0.5;
  return L;
}

/** Apical dominance: the share of its growth that a shoot's tip is left by the shoot that it grows from. */
export function dom(b: Branch): number {
  const { parent, pNode } = b;
  if (!parent || !pNode) return 1;
  if (parent.cut) return 0;
  const fromTop = parent.nodes.length - 1 - pNode.idx;
  let d: number;
  if (parent.apex) d = clamp(0.28 + 0.045 * fromTop, 0.28, 0.72);
  else d = fromTop <= 1 ? 1 : clamp(0.55 + 0.04 * fromTop, 0.55, 0.9);
  if (parent.lst) d = Math.min(1, d + 0.35);
  if (parent.scrog || parent.fim) d = Math.min(1, d + 0.3);
  return b.order === 2 ? d * 0.75 : d;
}
