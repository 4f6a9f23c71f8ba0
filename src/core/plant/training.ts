// What the player does to a plant with scissors and string, and where its nodes stand. The functions work on any
// plant of this shape; a refused treatment changes nothing and says why.
import { counted } from '../decimals';
import { blend, normalize, type Vec3, vec } from '../rng';
import type { Branch, Leaf, PlantNode } from './parts';
import { leanOver, type Space } from './space';

export interface PlantShape {
  /** Days since sowing. */
  day: number;
  /** Days in flower; −1 before. */
  fDay: number;
  /** In creation order, so a parent comes before its children; the main stem is first. */
  branches: Branch[];
  /** Height of the highest node. */
  top: number;
  leafArea: number;
  peakArea: number;
  /** Days of slowed growth left. */
  pause: number;
  /** What was done, each with the whole day. */
  trained: [string, number][];
  /** The mesh must be rebuilt. */
  dirty: boolean;
  /** What the tent around it leaves free. */
  space?: Space | null;
}

/** Pinching makes new shoots. */
export interface SproutingShape extends PlantShape {
  rng(): number;
  newBranch(parent: Branch | null, pNode: PlantNode | null, dir0: Vec3, az0: number): Branch;
}

/** A shoot that touches the roof is not bent anew, m. */
const TOUCH = 1e-6;

/** Whether it was done, and what to tell the player. */
export type TreatmentResult = [ok: boolean, message: string];

/**
 * Places all nodes, in a tent below its roof, and removes what grows from a removed shoot. Makes new points: see `pos`
 * of `PlantNode`.
 */
export function layout(p: PlantShape): void {
  const { space } = p;
  let top = 0;
  const branches = p.branches;
  for (let i = 0; i < branches.length; i++) {
    const b = branches[i];
    if (b.parent?.cut) b.cut = true;
    if (b.cut) continue;
    let x = 0;
    let y = 0;
    let z = 0;
    if (b.pNode) {
      x = b.pNode.pos.x + 0.003 * Math.cos(b.az0);
      y = b.pNode.pos.y;
      z = b.pNode.pos.z + 0.003 * Math.sin(b.az0);
    }
    b.start = { x, y, z };
    const nodes = b.nodes;
    for (let k = 0; k < nodes.length; k++) {
      const n = nodes[k];
      if (space && y + n.dir.y * n.len > space.roof + TOUCH) leanOver(n, x, y, z, space);
      x += n.dir.x * n.len;
      y += n.dir.y * n.len;
      z += n.dir.z * n.len;
      n.pos = { x, y, z };
      if (y > top) top = y;
    }
  }
  p.top = top;
}

/** Cuts the highest tips off; the two buds under each cut become the new tops. */
export function topping(p: PlantShape): TreatmentResult {
  if (p.fDay >= 10) return [false, 'Za późno. Topping robi się w wegetacji, przed stretchem.'];
  if (stemNodes(p) < 6) {
    return [false, 'Za wcześnie. Łodyga główna potrzebuje co najmniej 5 węzłów.'];
  }
  layout(p);
  const chosen = highest(candidates(p, 4), 0.86);
  if (!chosen.length) return [false, 'Brak wierzchołków do przycięcia.'];
  for (const b of chosen) {
    b.apex = false;
    b.topped = true;
    if (tip(b).age < 3 && b.nodes.length > 4) b.nodes.pop();
    wakeBuds(tip(b));
  }
  finish(p, 'Topping', 2);
  return [
    true,
    `Przycięto ${chosen.length} ${counted(chosen.length, 'wierzchołek', 'wierzchołki', 'wierzchołków')}. Dwa pąki pachwinowe pod cięciem stają się nowymi szczytami.`,
  ];
}

/** Pinches the two highest tips: the rest of each grows into several new tops. */
export function fim(p: SproutingShape): TreatmentResult {
  if (p.fDay >= 10) return [false, 'Za późno. FIM robi się w wegetacji, przed stretchem.'];
  if (stemNodes(p) < 5) {
    return [false, 'Za wcześnie. Łodyga główna potrzebuje co najmniej 4 węzłów.'];
  }
  layout(p);
  const chosen = highest(candidates(p, 4), 0.86).slice(0, 2);
  if (!chosen.length) return [false, 'Brak wierzchołków do uszczypnięcia.'];
  let tops = 0;
  for (const b of chosen) {
    b.apex = false;
    b.topped = true;
    b.fim = true;
    const last = tip(b);
    if (last.age < 2) last.tLen *= 0.4;
    wakeBuds(last);
    // Both numbers are drawn, whatever the first one gives.
    const third = p.rng() < 0.6 ? 1 : 0;
    const fourth = p.rng() < 0.25 ? 1 : 0;
    const extra = 2 + third + fourth;
    tops += last.buds.length + extra;
    for (let k = 0; k < extra; k++) {
      const spread = ((k - (extra - 1) / 2) * Math.PI) / (extra + 0.5);
      const az = last.az + Math.PI / 2 + spread + (p.rng() - 0.5) * 0.3;
      const th = 0.55 + 0.25 * p.rng();
      const shoot = p.newBranch(b, last, leaning(az, th), az);
      shoot.prog = 0.3 + 0.4 * p.rng();
      last.buds.push({ az, br: shoot, lost: false });
    }
  }
  finish(p, 'FIM', 1.2);
  return [
    true,
    `FIM na ${chosen.length} ${chosen.length === 1 ? 'szczycie' : 'szczytach'}: z resztki wierzchołka wyrośnie ok. ${tops} nowych topów. Przerwa we wzroście krótsza niż po toppingu.`,
  ];
}

/** Why nothing of it can be bent yet, or an empty text. */
export const tooShort = (p: PlantShape): string =>
  stemNodes(p) < 4 ? 'Za wcześnie. Łodyga jest za krótka, żeby ją przygiąć.' : '';

/** Bends the highest shoots down to the side. */
export function lst(p: PlantShape): TreatmentResult {
  if (p.fDay >= 21) return [false, 'Za późno. Łodygi już zdrewniały.'];
  const short = tooShort(p);
  if (short) return [false, short];
  layout(p);
  const standing = candidates(p, 3).filter((b) => !b.lst);
  const chosen = highest(standing, 0.75).slice(0, 4);
  if (!chosen.length) return [false, 'Wszystkie główne pędy są już przygięte.'];
  for (const b of chosen) {
    b.lst = true;
    const stem = b.order === 0;
    const out = stem
      ? vec(Math.cos(b.az0 + 0.8), 0, Math.sin(b.az0 + 0.8))
      : normalize(vec(b.dir0.x, 0, b.dir0.z));
    for (const n of b.nodes.slice(stem ? 2 : 0)) {
      blend(n.dir, out, stem ? 0.92 : 0.75);
      n.dir.y += 0.12;
      normalize(n.dir);
    }
  }
  finish(p, 'LST', 0.5);
  return [
    true,
    `Przygięto ${chosen.length} ${counted(chosen.length, 'pęd', 'pędy', 'pędów')}. Hormon wzrostu (auksyna) rozkłada się równiej, boczne pędy dorównują szczytowi.`,
  ];
}

/** Takes the largest third of the fan leaves. */
export function defoliate(p: PlantShape): TreatmentResult {
  const fans: Leaf[] = [];
  for (const b of p.branches) {
    if (b.cut) continue;
    for (const n of b.nodes) {
      for (const leaf of n.leaves) if (!leaf.gone && leaf.n >= 5 && leaf.size > 0.05) fans.push(leaf);
    }
  }
  if (fans.length < 4) return [false, 'Za mało dużych liści wachlarzowych.'];
  fans.sort((a, b) => b.size - a.size);
  const k = Math.round((35 * fans.length) / 100);
  for (const leaf of fans.slice(0, k)) leaf.gone = true;
  finish(p, 'Defoliacja', 1.5);
  if (p.leafArea < 0.5 * p.peakArea) p.pause += 2;
  const leaves = counted(k, 'liść wachlarzowy', 'liście wachlarzowe', 'liści wachlarzowych');
  return [true, `Usunięto ${k} ${leaves}. Więcej światła dociera do niższych miejsc kwitnienia.`];
}

/** Clears the shaded lower part. */
export function lollipop(p: PlantShape): TreatmentResult {
  if (p.top < 0.15) return [false, 'Roślina jest za mała.'];
  layout(p);
  const limit = 0.38 * p.top;
  let c = 0;
  for (const b of p.branches) {
    if (b.cut || !b.parent || !b.pNode) continue;
    if (b.parent.cut || b.pNode.pos.y < limit) {
      b.cut = true;
      c++;
    }
  }
  for (const n of p.branches[0].nodes) {
    if (n.pos.y >= limit) continue;
    for (const leaf of n.leaves) if (leaf.n >= 1) leaf.gone = true;
    for (const bud of n.buds) if (!bud.br) bud.lost = true;
    n.site = false;
  }
  finish(p, 'Lollipopping', 1);
  return [
    true,
    `Oczyszczono dolne 38% rośliny (${c} ${counted(c, 'pęd', 'pędy', 'pędów')}). Energia idzie do szczytów zamiast do drobnicy w cieniu.`,
  ];
}

/** The unit direction at an azimuth, `th` radians from the vertical. */
export function leaning(az: number, th: number): Vec3 {
  return vec(Math.cos(az) * Math.sin(th), Math.cos(th), Math.sin(az) * Math.sin(th));
}

/** Writes a treatment into the history and slows growth for at least `days`. */
export function finish(p: PlantShape, name: string, days: number): void {
  p.pause = Math.max(p.pause, days);
  p.trained.push([name, Math.floor(p.day)]);
  p.dirty = true;
}

function stemNodes(p: PlantShape): number {
  return p.branches.length ? p.branches[0].nodes.length : 0;
}

function tip(b: Branch): PlantNode {
  return b.nodes[b.nodes.length - 1];
}

function wakeBuds(n: PlantNode): void {
  for (const bud of n.buds) bud.lost = false;
}

/** Growing shoots of the first two orders with at least so many nodes. */
function candidates(p: PlantShape, nodes: number): Branch[] {
  return p.branches.filter((b) => !b.cut && b.apex && b.order <= 1 && b.nodes.length >= nodes);
}

/** Those whose tips reach a share of the highest one's height. */
function highest(shoots: Branch[], share: number): Branch[] {
  const top = Math.max(...shoots.map((b) => tip(b).pos.y));
  return shoots.filter((b) => tip(b).pos.y >= share * top);
}
