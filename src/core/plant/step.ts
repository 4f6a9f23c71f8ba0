// One step of a plant's growth. The order of its parts is fixed, as each reads what the ones before it wrote and
// what the last step left.
import type { Plant } from '../plant';
import { angle, blend, clamp, hashN, normalize, sstep, TAU, vec } from '../rng';
import { addNode, dom } from './growth';
import type { Branch, Leaf, PlantNode } from './parts';
import { layout, leaning } from './training';

/** Nodes that a shoot of each order can have. */
const MOST_NODES = [34, 20, 9];
/** From this flower day on shoots make no nodes. */
const LAST_NODE_DAY = 34;
/** From this flower day on buds no longer break. */
const LAST_BUD_DAY = 20;

export function step(p: Plant, dt: number): void {
  if (p.harvested) return;
  p.day += dt;
  if (p.dud || p.day < p.germ) {
    p.water = Math.max(0.4, p.water - 0.02 * dt);
    if (p.dud) p.day = Math.min(p.day, p.germ);
    return;
  }
  if (!p.branches.length) addNode(p, p.newBranch(null, null, vec(0, 1, 0), p.rng() * TAU));
  layout(p);
  // The whole step sees the ripeness at its start, although flowering moves on within it.
  const R = p.R;
  limit(p, dt, R);
  flower(p, dt);
  shade(p);
  const net = p.env.scrog ?? 0;
  if (net > 0 && p.fDay < 21) scrogTuck(p, net);
  if (p.fDay < LAST_NODE_DAY) growTips(p, dt);
  growParts(p, dt, R);
  ripen(p, R);
  p.dirty = true;
}

/** Finds the growth rate and everything that limits it; the plant drinks and feeds. */
function limit(p: Plant, dt: number, R: number): void {
  const { env, f } = p;
  const { ppfd, photo, temp, rh, ec } = env;
  const flowering = p.fDay >= 0;

  f.DLI = ppfd * photo * 0.0036;
  f.fL = clamp((1.45 * f.DLI) / (f.DLI + 20), 0.05, 1.12);
  f.fT = Math.exp(-(((temp - 25.5) / 7.5) ** 2));
  const saturated = 0.6108 * Math.exp((17.27 * temp) / (temp + 237.3));
  f.vpd = saturated * (1 - rh / 100);
  const best = flowering ? 1.3 : p.day < 16 ? 0.7 : 1.0;
  f.fV = 0.55 + 0.45 * Math.exp(-(((f.vpd - best) / 0.55) ** 2));

  const transpired = (0.2 + 9 * p.leafArea) * (0.4 + f.vpd) * (photo / 18) * Math.sqrt(ppfd / 600);
  p.water -= dt * 0.085 * transpired * (env.dry ?? 1);
  if (env.auto && p.water < 0.35) p.doWater(0.8);
  p.water = clamp(p.water, 0, 1);
  p.wet = p.water > 0.86 ? p.wet + dt * (env.wetK ?? 1) : Math.max(0, p.wet - 2 * dt);
  f.fW = p.water < 0.22 ? 0.15 + (0.85 * p.water) / 0.22 : p.wet > 3 ? 0.72 : 1;

  const need = p.day < 16 ? 0.6 : !flowering ? 1.4 : R < 0.85 ? 1.8 : 0.5;
  p.nStat += ((ec + 0.05) / need - p.nStat) * clamp(0.12 * dt * f.fW, 0, 1);
  f.def = clamp((0.72 - p.nStat) / 0.45, 0, 1);
  f.tox = Math.min(1, clamp((p.nStat - 1.4) / 0.6, 0, 1) + clamp((ec - 2.6) / 0.8, 0, 1));
  f.fN = 1 - 0.55 * f.def - 0.35 * f.tox - (env.cm === 0 && p.day > 18 ? 0.12 : 0);
  f.fA = clamp(0.35 + (0.65 * p.leafArea) / Math.max(p.peakArea, 0.0001), 0.3, 1);

  p.pause = Math.max(0, p.pause - dt);
  p.E =
    f.fL *
    f.fT *
    f.fV *
    f.fW *
    f.fN *
    f.fA *
    (p.pause > 0 ? 0.35 : 1) *
    (0.7 + 0.6 * p.P.wigor) *
    p.mutE() *
    (1 - 0.55 * Math.min(1, p.pestDmg ?? 0));
}

/** Autoflowering plants flower by age, the others after eight days with long nights. */
function flower(p: Plant, dt: number): void {
  if (p.fDay >= 0) {
    p.fDay += dt;
  } else if (p.auto) {
    if (p.day >= 24 + 8 * p.P.sativa) p.startFlower();
  } else {
    const counts = p.env.photo <= 12.5 && p.day >= 21;
    p.photoDays = counts ? p.photoDays + dt : Math.max(0, p.photoDays - 0.5 * dt);
    if (p.photoDays >= 8) p.startFlower();
  }
}

/** The leaves above take light away; a net spreads them out. */
function shade(p: Plant): void {
  const top = canopy(p);
  const density = clamp(p.leafArea / 0.12, 0.3, 1.2) * ((p.env.scrog ?? 0) > 0 ? 0.5 : 1);
  p.light = (y) => clamp(1 - ((top - y) / top) * 0.5 * density, 0.25, 1);
}

function canopy(p: Plant): number {
  return Math.max(p.top, 0.05);
}

/** Bends the tips that stand above the net to the side, under it. */
export function scrogTuck(p: Plant, netY: number): void {
  for (const b of p.branches) {
    if (b.cut || !b.apex || b.order > 1 || b.nodes.length < 3) continue;
    const tip = b.nodes[b.nodes.length - 1].pos;
    if (tip.y < netY + 0.03) continue;
    const out = normalize(
      Math.hypot(tip.x, tip.z) < 0.01 ? vec(Math.cos(b.az0), 0, Math.sin(b.az0)) : vec(tip.x, 0, tip.z),
    );
    for (let i = b.nodes.length - 1; i >= 0 && b.nodes[i].pos.y > netY - 0.03; i--) {
      const n = b.nodes[i];
      blend(n.dir, out, 0.85);
      n.dir.y += 0.06;
      normalize(n.dir);
      n.rest = null;
    }
    if (!b.scrog) {
      b.scrog = true;
      if (!p.trained.some(([name]) => name === 'SCROG')) p.trained.push(['SCROG', Math.floor(p.day)]);
    }
    p.dirty = true;
  }
}

function growTips(p: Plant, dt: number): void {
  const daysPerNode = p.day < 14 ? 3.4 : p.fDay < 0 ? 2.5 : p.fDay < 20 ? 2.3 : 1.5;
  for (const b of p.branches) {
    const count = b.nodes.length;
    if (b.cut || !b.apex || b.broken || count >= MOST_NODES[b.order]) continue;
    const light = count ? p.lightAt(b.nodes[count - 1].pos) : p.light(b.pNode ? b.pNode.pos.y : 0);
    b.prog += (dt * p.E * dom(b) * light) / daysPerNode;
    if (b.prog >= 1) {
      b.prog -= 1;
      addNode(p, b);
    }
  }
}

/** What a step does to every leaf, found once. */
const now = {
  dt: 0,
  grow: 0,
  def: 0,
  tox: 0,
  pest: 0,
  heat: 0,
  glare: 0,
  cup: 0,
  droop: 0,
  sag: 0,
  sen: 0,
  pur: 0,
  area: 0,
};

function findNow(p: Plant, dt: number, R: number): void {
  const { env, f, E, P } = p;
  now.dt = dt;
  now.grow = clamp(dt * 0.28 * (0.3 + 0.7 * E), 0, 1);
  now.def = f.def;
  now.tox = f.tox;
  now.pest = p.pestDmg ?? 0;
  now.heat = clamp((env.temp - 29.5) / 5, 0, 1);
  now.glare = env.ppfd > 950 ? clamp((env.ppfd - 950) / 400, 0, 1) : 0;
  now.cup = clamp(0.5 * dt, 0, 1);
  now.droop = 0.08 + 1.1 * clamp((0.22 - p.water) / 0.22, 0, 1) + (p.wet > 3 ? 0.5 : 0);
  now.sag = clamp(0.8 * dt, 0, 1);
  now.sen = R > 0.7 ? dt * 0.013 * (1 + f.def + (env.ec < 0.25 ? 0.6 : 0)) : 0;
  const cold = env.temp < 19.5;
  const purples = P.antocyjany > 0.55 && p.fDay >= 0 && (cold || R > 0.7);
  now.pur = purples ? dt * 0.025 * (P.antocyjany - 0.45) * (cold ? 2 : 1) : 0;
  now.area = 0.12 * (p.mut.mono ? 3 : p.mut.duck ? 1.4 : 1);
}

/** What a flower site gains in this step, g, before its light and its place on the shoot. */
function flowerRate(p: Plant, dt: number, R: number): number {
  const curve = R < 0.08 ? 0.15 : R < 0.9 ? 1 : 0.3;
  return (
    dt *
    0.5 *
    p.E *
    (0.55 + 0.9 * p.P.plon) *
    curve *
    (1 / (1 + p.siteCount / 90)) *
    (p.pollinated ? 0.85 : 1) *
    (p.sex === 'M' ? 0.15 : 1) *
    (0.86 + 0.14 * (p.env.pk ?? 1))
  );
}

/** Nodes, leaves, buds and flowers; the work of a step, so nothing in here makes objects. */
function growParts(p: Plant, dt: number, R: number): void {
  const { E } = p;
  const flowering = p.fDay >= 0;
  findNow(p, dt, R);
  const top = canopy(p);
  const stretch = clamp(dt * 0.32 * (0.4 + 0.6 * E), 0, 1);
  const budding = p.fDay < LAST_BUD_DAY;
  const gain = flowerRate(p, dt, R);
  let area = 0;
  let sites = 0;

  // Shoots that break in this pass join the list; they have no nodes yet.
  for (let i = 0; i < p.branches.length; i++) {
    const b = p.branches[i];
    if (b.cut) continue;
    const nodes = b.nodes;
    const buds = budding && b.order <= 1;
    for (let k = 0; k < nodes.length; k++) {
      const n = nodes[k];
      n.age += dt;
      if (n.rest && !b.tied && !b.holding) springBack(n, dt);
      n.len += (n.tLen - n.len) * stretch;
      const low = 1 - n.pos.y / top;
      const leaves = n.leaves;
      for (let j = 0; j < leaves.length; j++) {
        if (!leaves[j].gone) area += growLeaf(leaves[j], n, low, top);
      }
      if (buds && k >= 1) breakBuds(p, b, n, dt);
      if (flowering && n.site) {
        sites++;
        n.flAge += dt;
        n.mass += gain * p.lightAt(n.pos) ** 2 * (k >= nodes.length - 6 ? 1.6 : 1) * p.brokenMass(b);
      }
    }
  }
  p.siteCount = sites;
  p.leafArea = area;
  p.peakArea = Math.max(p.peakArea, area);
}

function springBack(n: PlantNode, dt: number): void {
  if (!n.rest) return;
  normalize(blend(n.dir, n.rest, clamp(3 * dt, 0, 1)));
  if (angle(n.dir, n.rest) < 0.01) {
    n.dir = n.rest;
    n.rest = null;
  }
}

/** Ages a leaf and gives the area that it adds, m². `low` is 0 at the top of the plant and 1 at the soil. */
function growLeaf(leaf: Leaf, n: PlantNode, low: number, top: number): number {
  const { dt, def, tox, pest } = now;
  leaf.size += (leaf.tSize - leaf.size) * now.grow;
  if (def > 0) leaf.y += dt * def * 0.12 * (0.25 + 1.5 * low);
  else leaf.y = Math.max(0, leaf.y - 0.004 * dt);
  if (tox > 0) leaf.burn = Math.min(1, leaf.burn + dt * tox * 0.08 * (1 - 0.5 * low));
  if (pest > 0 && hashN(n.id, Math.trunc(leaf.az * 100), 5) < 0.55) {
    leaf.y += dt * pest * 0.05 * (0.4 + low);
  }
  let heat = now.heat;
  if (now.glare > 0) heat += now.glare * clamp(1 - (top - n.pos.y) / 0.15, 0, 1);
  leaf.cup += (0.12 + 0.9 * heat - leaf.cup) * now.cup;
  leaf.droop += (now.droop + 0.15 * Math.min(n.age / 40, 1) - leaf.droop) * now.sag;
  if (leaf.n >= 3) leaf.sen += now.sen * (0.3 + 1.7 * low);
  if (now.pur > 0) leaf.pur = Math.min(1, leaf.pur + now.pur);
  if (leaf.sen > 1.15 || leaf.y > 1.4) {
    leaf.gone = true;
    return 0;
  }
  const square = leaf.size * leaf.size;
  if (leaf.n === 0) return square * 0.6;
  return square * now.area * leaf.n * (1 - 0.6 * Math.min(leaf.y, 1)) * (1 - 0.7 * Math.min(leaf.sen, 1));
}

/** Lets the buds of a node grow into side shoots, or gives them up for good. */
function breakBuds(p: Plant, b: Branch, n: PlantNode, dt: number): void {
  const fromTop = b.nodes.length - 1 - n.idx;
  if (n.age <= 4 || (b.apex && fromTop < 2)) return;
  for (const bud of n.buds) {
    if (bud.br || bud.lost) continue;
    let rate = 0.35;
    if (b.order === 1) rate = n.idx >= 2 && hashN(n.id, 7) < 0.4 + 0.35 * p.P.sativa ? 0.12 : 0;
    if (!b.apex && fromTop <= 1) rate = 3;
    if (rate <= 0) {
      bud.lost = true;
    } else if (p.rng() < rate * dt * p.E * 1.5) {
      const th = 0.72 + 0.18 * p.P.sativa + (p.rng() - 0.5) * 0.2;
      bud.br = p.newBranch(b, n, leaning(bud.az, th), bud.az);
    }
  }
}

function ripen(p: Plant, R: number): void {
  const cloudy = sstep(0.45, 0.9, R);
  const heat = 1 + clamp((p.env.temp - 28) / 8, 0, 0.5);
  const amber = Math.min(cloudy, 0.6 * sstep(0.84, 1.35, R) * heat);
  p.trich.stalk = p.P.zywica * sstep(0.04, 0.5, R);
  p.trich.clear = 1 - cloudy;
  p.trich.cloudy = cloudy - amber;
  p.trich.amber = amber;
}
