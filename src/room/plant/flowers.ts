// What grows at the flower sites: buds of calyxes, pistils and sugar leaves, or a male's pollen sacs.
import { Color, Vector3 } from 'three';
import type { PlantNode } from '../../core/plant/parts';
import { clamp, hashN, sstep, TAU, type Vec3 } from '../../core/rng';
import { type CalyxLook, drawCalyxes } from './calyxes';
import { type AxisPair, basis, frame } from './kit';
import { C, flowerPurple, type Looks, type PlantParts } from './parts';

export function drawFlowers(looks: Looks, parts: PlantParts) {
  const { p } = looks;
  if (p.fDay < 0) return;
  const bloom = bloomOf(looks);
  // First a few calyxes of every bud, which are enough from afar, then all the others. Pistils are too thin for it.
  parts.pist.mark();
  for (const few of [true, false]) {
    for (const b of p.branches) {
      if (b.cut) continue;
      for (const node of b.nodes) {
        if (!node.site) continue;
        frame(node.dir, TAU * hashN(node.id, 1), axes);
        if (p.sex === 'M') drawSacs(looks, node, parts, few);
        else {
          if (p.herm && !few && hashN(node.id, 0, 40) < 0.3) drawStamens(node, parts);
          drawBud(looks, bloom, node, parts, few);
        }
      }
    }
    if (few) parts.calyx.mark();
  }
}

/** What all buds of one plant share. */
interface Bloom extends CalyxLook {
  core: Color;
  /** The bracts on the core run from its colour to this one. Purple shows first at their tips. */
  tip: Color;
  /** Mean colour of the pistils, for the hairs on the cores. */
  hair: Color;
  sugar: Color;
  sugarPurple: number;
  sugarWithered: number;
}
const bloom: Bloom = {
  lo: false,
  R: 0,
  frost: 0,
  purple: 0,
  calyx: new Color(),
  calyxPurple: C.calyxP,
  freshPistil: C.pistW,
  ripePistil: new Color(),
  core: new Color(),
  tip: new Color(),
  hair: new Color(),
  sugar: new Color(),
  sugarPurple: 0,
  sugarWithered: 0,
};

function bloomOf(looks: Looks): Bloom {
  const { R } = looks;
  const { slupki, antocyjany } = looks.p.P;
  // Cold brings it out in full.
  const purple = flowerPurple(looks.p) * (looks.p.env.temp < 19.5 ? 1 : 0.75);
  bloom.lo = looks.lo;
  bloom.R = R;
  bloom.purple = purple;
  bloom.frost = clamp(1.1 * looks.resin, 0, 1);
  bloom.core.copy(C.core).lerp(C.coreP, purple);
  bloom.calyx.copy(C.calyx).lerp(C.calyxRipe, 0.5 * sstep(0.6, 1.1, R));
  if (slupki < 0.5) bloom.ripePistil.copy(C.pistO).lerp(C.pistR, 2 * slupki);
  else bloom.ripePistil.copy(C.pistR).lerp(C.pistPk, 2 * (slupki - 0.5));
  bloom.tip
    .copy(bloom.calyx)
    .lerp(C.calyxP, sstep(0, 0.6, purple))
    .multiplyScalar(0.7);
  bloom.hair.copy(C.pistW).lerp(bloom.ripePistil, clamp(2.6 * (R - 0.62), 0, 1));
  bloom.sugar.copy(looks.leaf).multiplyScalar(0.95);
  bloom.sugarPurple = Math.min(1, 1.2 * purple + (antocyjany > 0.55 ? 0.1 : 0));
  bloom.sugarWithered = 0.6 * sstep(1.05, 1.3, R);
  return bloom;
}

/** Across the shoot at the present node; its `dir` is the third axis. */
const axes: AxisPair = [new Vector3(), new Vector3()];
const part: AxisPair = [new Vector3(), new Vector3()];
const at = new Vector3();
const along = new Vector3();
const centre = new Vector3();
const across = new Vector3();
const face = new Vector3();
const colour = new Color();

/** Closed green sacs on short stalks that hang in bunches, and open yellow. */
function drawSacs({ p, lo }: Looks, { id, pos, dir }: PlantNode, { calyx }: PlantParts, few: boolean) {
  const [X, Z] = axes;
  const open = sstep(12, 18, p.fDay);
  const count = Math.round(clamp(3 + 0.5 * p.fDay, 3, 16) * (lo ? 0.5 : 1));
  const first = Math.ceil(count / 2);
  for (let i = few ? 0 : first; i < (few ? first : count); i++) {
    around(along, hashN(id, i, 31), -0.2 - 1.1 * hashN(id, i, 32), X, dir, Z);
    at.copy(pos).addScaledVector(along, 0.006 + 0.012 * hashN(id, i, 33));
    along.negate().addScaledVector(dir, -0.6).normalize();
    const size = (0.0034 + 0.0016 * hashN(id, i, 34)) * (lo ? 1.2 : 1);
    frame(along, TAU * hashN(id, i, 35), part);
    colour.copy(C.sacG).lerp(C.sacY, open * (0.6 + 0.4 * hashN(id, i, 36)));
    calyx.add(basis(at, part[0], along, part[1], 0.8 * size, size, 0.8 * size), colour, 0);
  }
}

/** Two bare yellow stamens that stick out of the bud. */
function drawStamens({ id, pos, dir }: PlantNode, { calyx }: PlantParts) {
  const [X, Z] = axes;
  for (let i = 0; i < 2; i++) {
    around(along, hashN(id, i, 41), 0, X, dir, Z);
    along.addScaledVector(dir, 0.8).normalize();
    frame(along, 0, part);
    at.copy(pos).addScaledVector(along, 0.012);
    calyx.add(basis(at, part[0], along, part[1], 0.0022, 0.009, 0.0022), C.sacY, 0);
  }
}

function drawBud(looks: Looks, bloom: Bloom, node: PlantNode, parts: PlantParts, few: boolean) {
  const { pos, dir, mass } = node;
  // An ellipsoid 1.4 times as tall as it is wide, of 0.3 g per cm³, and 3 mm around it.
  const r = Math.cbrt((3 * (mass / 0.3)) / (4 * Math.PI * 1.4)) / 100 + 0.003;
  centre.copy(pos).addScaledVector(dir, 0.35 * r);
  drawCalyxes(bloom, node.id, centre, r, axes[0], dir, axes[1], parts, few);
  if (few) return;
  if (mass > 0.05) {
    const matrix = basis(centre, axes[0], dir, axes[1], 0.92 * r, 1.3 * r, 0.92 * r);
    const { core, frost, tip, hair } = bloom;
    parts.core.add(matrix, core, 0.8 * frost, tip.r, tip.g, tip.b, hair.r, hair.g, hair.b);
  }
  if (looks.p.fDay > 4) drawSugarLeaves(bloom, node, r, parts);
}

/** Small resinous leaves that stick out between the calyxes. */
function drawSugarLeaves(bloom: Bloom, { id, dir, mass }: PlantNode, r: number, { leaves }: PlantParts) {
  const [X, Z] = axes;
  const count = Math.round(clamp(0.35 * mass, 1, 7));
  for (let j = 0; j < count; j++) {
    around(along, hashN(id, j, 20), 0.2 + 0.9 * hashN(id, j, 21), X, dir, Z);
    at.copy(centre).addScaledVector(along, 0.45 * r);
    const length = 0.014 + 0.018 * hashN(id, j, 22) + 0.7 * r;
    // Along × up; the x axis where the leaf stands upright.
    across.set(-along.z, 0, along.x);
    if (across.lengthSq() < 1e-8) across.set(1, 0, 0);
    else across.normalize();
    face.crossVectors(across, along);
    leaves.add(
      basis(at, across, along, face, 0.26 * length, length, length),
      bloom.sugar,
      0,
      0,
      bloom.sugarPurple,
      bloom.sugarWithered,
      0.35,
      0.05,
      clamp(1.2 * bloom.frost, 0, 1),
    );
  }
}

/** The direction at a part `turn` of the way around Y that rises by the angle `rise` from the plane across it. */
function around(out: Vector3, turn: number, rise: number, X: Vec3, Y: Vec3, Z: Vec3) {
  const level = Math.cos(rise);
  const x = Math.cos(TAU * turn) * level;
  const y = Math.sin(rise);
  const z = Math.sin(TAU * turn) * level;
  out.set(X.x * x + Y.x * y + Z.x * z, X.y * x + Y.y * y + Z.y * z, X.z * x + Y.z * y + Z.z * z);
}
