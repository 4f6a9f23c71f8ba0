// Fan leaves on their stalks, and the seedling's cotyledons.
import { Color } from 'three';
import type { Leaf, PlantNode } from '../../core/plant/parts';
import { clamp, hashN, TAU, type Vec3, vec } from '../../core/rng';
import { basis, type IM } from './kit';
import { C, type Looks, type PlantParts } from './parts';

/** Angle between the outer leaflets by their number, in radians. */
const SPREAD = [0, 0, 1.4, 1.4, 2.8, 2.8, 4.0, 4.0, 4.36, 4.36, 4.5];
const CREAM = new Color().setRGB(1.5, 1.48, 1.05);

export function drawLeaves(looks: Looks, parts: PlantParts) {
  stalkColour.copy(C.pet).lerp(C.petP, looks.purple);
  for (const b of looks.p.branches) {
    if (b.cut) continue;
    for (const node of b.nodes) {
      for (let i = 0; i < node.leaves.length; i++) {
        const leaf = node.leaves[i];
        if (leaf.gone) continue;
        colour.copy(looks.leaf).multiplyScalar(0.9 + 0.2 * hashN(node.id, i, 3));
        if (node.age < 6) colour.multiplyScalar(1.12);
        if (leaf.n === 0) {
          drawCotyledons(node, leaf, looks.p.fDay < 0 ? parts.coty : parts.leaves);
          break;
        }
        drawLeaf(looks, node, leaf, i, parts);
      }
    }
  }
}

const colour = new Color();
const stalkColour = new Color();
const streaked = new Color();
const X = vec();
const Y = vec();
const Z = vec();

/**
 * The pair stands at the azimuth of the one leaf. Under a plant in flower, where hardly anyone looks, it joins the
 * leaves: a mesh less to draw.
 */
function drawCotyledons(node: PlantNode, leaf: Leaf, mesh: IM) {
  const tilt = 0.35 - 0.3 * leaf.droop;
  for (const az of [leaf.az, leaf.az + TAU / 2]) {
    bladeAxes(az, tilt);
    mesh.add(
      basis(node.pos, X, Y, Z, 0.62 * leaf.size, leaf.size, leaf.size),
      colour,
      clamp(leaf.y, 0, 1),
      leaf.burn,
      leaf.pur,
      clamp(leaf.sen, 0, 1),
      0.25,
      leaf.droop,
    );
  }
}

const base = vec();
const middle = vec();
const stalk: Vec3[] = [base, base, base];
const stalkRadii = [0, 0, 0];
const stalkColours = [stalkColour, stalkColour, stalkColour];

function drawLeaf(looks: Looks, node: PlantNode, leaf: Leaf, index: number, { leaves, tube }: PlantParts) {
  const { mut, P } = looks.p;
  const { n, size, az, droop } = leaf;
  const { id, age, pos } = node;
  // The stalk rises steeply at first and sinks with age and thirst.
  const rise = 0.8 - 0.55 * clamp(age / 18, 0, 1) - 0.55 * droop;
  const length = (n >= 3 ? 0.62 : 0.08) * size;
  const out = length * Math.cos(rise);
  const up = length * Math.sin(rise);
  const cosAz = Math.cos(az);
  const sinAz = Math.sin(az);
  base.x = pos.x + cosAz * out;
  base.y = pos.y + up - 0.08 * length * droop;
  base.z = pos.z + sinAz * out;
  if (n >= 3) {
    middle.x = pos.x + 0.5 * cosAz * out;
    middle.y = pos.y + 0.5 * up + 0.06 * length;
    middle.z = pos.z + 0.5 * sinAz * out;
    stalk[0] = pos;
    stalk[1] = middle;
    const radius = 0.0006 + 0.0045 * size;
    stalkRadii[0] = radius;
    stalkRadii[1] = 0.8 * radius;
    stalkRadii[2] = 0.55 * radius;
    tube.add(stalk, stalkRadii, stalkColours, 4);
  }

  // Young leaves hold their leaflets folded together and upright.
  const open = clamp(age / 4, 0, 1);
  const tilt = 0.3 - 0.42 * clamp(age / 15, 0, 1) - 0.7 * droop + 0.3 * leaf.tilt + 0.9 * (1 - open);
  const spread = (SPREAD[n] ?? 4.5) * (mut.duck ? 0.5 : 1);
  const width = 1.25 * (0.25 - 0.13 * P.sativa) * (mut.duck ? 2.1 : 1) * (mut.mono ? 2.4 : 1);
  const full = size * (1 + 0.12 * P.sativa) * (mut.duck ? 0.85 : 1) * (mut.curly ? 0.9 : 1);
  const yellow = clamp(leaf.y, 0, 1);
  const withered = clamp(leaf.sen, 0, 1);
  const cup = leaf.cup * (0.6 + 0.4 * open) + (mut.curly ? 0.55 : 0);
  const mildew = Math.min(1, looks.p.mildew ?? 0);
  let frost = 0.12 * looks.resin * (node.site ? 1 : 0.3);
  if (mildew > 0 && hashN(id, index, 17) < 0.3 + 0.6 * mildew) frost += 0.9 * mildew;

  const blades = mut.duck && n >= 3 ? n + 1 : n;
  for (let k = 0; k < blades; k++) {
    // The last blade of a duck's foot is the web between the others.
    const web = k === n;
    const phi = web || n === 1 ? 0 : ((k - (n - 1) / 2) * spread) / (n - 1);
    const blade = full * (1 - 0.62 * (Math.abs(phi) / 2.3) ** 1.6) * (web ? 0.55 : 1);
    bladeAxes(az + phi * (0.3 + 0.7 * open), tilt);
    if (mut.curly) twist(1.6 * (hashN(id, 11 * index + k, 5) - 0.5));
    let shade = colour;
    if (mut.varie) {
      const v = hashN(id, 13 * index + k, 9);
      if (v > 0.45) shade = streaked.copy(colour).lerp(CREAM, 0.35 + (0.5 * (v - 0.45)) / 0.55);
    }
    leaves.add(
      basis(base, X, Y, Z, blade * width * (web ? 2.6 : 1), blade, blade),
      shade,
      yellow,
      leaf.burn,
      leaf.pur,
      withered,
      cup,
      droop,
      frost,
    );
  }
}

/** Sets Y along a blade that points to `az` and rises by `tilt`, X across it and level, Z out of its upper face. */
function bladeAxes(az: number, tilt: number) {
  const x = Math.cos(az);
  const z = Math.sin(az);
  const level = Math.cos(tilt);
  const side = Math.sign(level);
  Y.x = x * level;
  Y.y = Math.sin(tilt);
  Y.z = z * level;
  X.x = -z * side;
  X.y = 0;
  X.z = x * side;
  Z.x = -X.z * Y.y;
  Z.y = X.z * Y.x - X.x * Y.z;
  Z.z = X.x * Y.y;
}

/** Turns X and Z about Y. */
function twist(by: number) {
  const cos = Math.cos(by);
  const sin = Math.sin(by);
  for (const axis of ['x', 'y', 'z'] as const) {
    const x = X[axis];
    X[axis] = x * cos + Z[axis] * sin;
    Z[axis] = Z[axis] * cos - x * sin;
  }
}
