// What stands on the accessory rack for each kind of accessory in stock.
import { ConeGeometry, Group, type MeshStandardMaterial, SphereGeometry } from 'three';
import { ACC, type Accessory } from '../../core/acc';
import { TAU } from '../../core/rng';
import { assemble } from '../../room/furniture/workshop';
import { once } from '../../room/lazy';
import { add, own, plainMaterials } from '../../room/models/kit';
import { cyl, drum, roundBox } from '../../room/models/shapes';

/** Shared by all goods, one for each colour. */
const paint = plainMaterials(0.5, false);
/**
 * Made on first use and then shared by the jars. It writes no depth, so the filters inside are not
 * hidden by the glass around them.
 */
const glass = once(() =>
  own({ color: '#dff0f4', roughness: 0.05, transparent: true, opacity: 0.35, depthWrite: false }),
);
/**
 * One glass for each colour, kept for good: whoever frees a model must leave the materials alone,
 * as other bongs use them too.
 */
const bongGlass = new Map<string, MeshStandardMaterial>();

/** Stands on its origin. Its shapes are its own, so its owner may free them. */
export function goodsModel(id: string): Group {
  // The id has to be in ACC, or reading its kind throws. The builder is chosen by kind, then by
  // id, and what neither table knows becomes a tray.
  const row = ACC[id];
  const model = new Group();
  const build = KINDS[row.kind] ?? IDS[id] ?? tray;
  build(model, row);
  return assemble(model);
}

type Build = (model: Group, row: Accessory) => void;

const box = (w: number, h: number, d: number) => roundBox(w, h, d, 0.0015, 2);

const KINDS: Record<string, Build> = {
  bletki(model, { col }) {
    // Two stacks of two packs, the left in a fixed red and the right in the accessory's colour.
    // The packs are 0.012 high with centres at 0.006 and 0.019, which leaves a gap of 0.001
    // between them.
    for (const [x, colour] of [
      [-0.04, '#c94b3a'],
      [0.04, col],
    ] as const)
      for (const y of [0.006, 0.019]) add(model, box(0.075, 0.012, 0.045), paint(colour), x, y);
  },

  cones(model, { col }) {
    add(model, box(0.1, 0.03, 0.12), paint('#1b1a17'), 0, 0.015);
    // Six cones turned point down. Each reaches from 0.015 to 0.125, so its point is sunk in the
    // box, whose top is at 0.03.
    for (const z of [-0.025, 0.025])
      for (const x of [-0.04, 0, 0.04])
        add(model, new ConeGeometry(0.012, 0.11, 8), paint(col), x, 0.07, z, Math.PI);
  },

  filterki(model, { col }) {
    for (const x of [0, 0.07]) {
      add(model, cyl(0.03, 0.03, 0.07, 14), glass(), x, 0.035, 0, 0, 0, 0, false);
      add(model, cyl(0.026, 0.026, 0.05, 12), paint(col), x, 0.027);
    }
    add(model, drum(0.031, 0.031, 0.012, 0.0015, 14), paint('#2e2b28', 0.5, 0.5), 0, 0.074);
  },

  bongi(model, { col, h = 0.2 }) {
    let material = bongGlass.get(col);
    if (!material) {
      material = own({ color: col, roughness: 0.08, transparent: true, opacity: 0.6 });
      bongGlass.set(col, material);
    }
    // Its foot is flat, and its mouth as high as the bong: the largest just fits under the next shelf.
    const r = 0.055 + 0.08 * h;
    // The sphere is cut off 0.05 below its centre, which is exactly the ground. For h = 0.2 the
    // radius is 0.071. It never falls below 0.055 for a positive height, so the argument of acos
    // stays above -1.
    const bowl = new SphereGeometry(r, 14, 10, 0, TAU, 0, Math.acos(-0.05 / r));
    add(model, bowl, material, 0, 0.05);
    // The neck runs from 0.04 up to h: at h = 0.2 it is 0.16 long with its centre at 0.12.
    add(model, cyl(0.022, 0.03, h - 0.04, 14), material, 0, h / 2 + 0.02);
    add(model, cyl(0.006, 0.006, 0.09, 6), paint('#c9c2b4', 0.5, 0.6), 0.04, 0.09, 0, 0, 0, 0.8);
  },
};

const LIGHTERS = ['#e85d4a', '#f2b134', '#3fa7d6', '#59c27a', '#a46cd6'];

/**
 * Asked only when the kind has no builder in KINDS.
 */
const IDS: Record<string, Build> = {
  grinder(model, { col }) {
    add(model, drum(0.04, 0.04, 0.06, 0.003, 18), paint(col, 0.5, 0.7), 0, 0.03);
    add(model, drum(0.04, 0.04, 0.06, 0.003, 18), paint('#3fa7d6', 0.5, 0.7), 0.09, 0.03);
  },

  lighter(model) {
    // Five lighters from -0.05 to 0.05 in fixed colours; the accessory's own colour is not used.
    LIGHTERS.forEach((colour, k) => {
      add(model, box(0.022, 0.07, 0.012), paint(colour), -0.05 + 0.025 * k, 0.035);
    });
  },
};

function tray(model: Group, { col }: Accessory) {
  add(model, box(0.2, 0.012, 0.14), paint(col, 0.5, 0.5), 0, 0.006);
}
