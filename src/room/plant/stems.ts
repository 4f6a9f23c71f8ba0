// Stems as thick as the weight they carry.
import { Color } from 'three';
import type { Branch, PlantNode } from '../../core/plant/parts';
import { clamp, type Vec3 } from '../../core/rng';
import { C, type Looks, type PlantParts } from './parts';

/** Sums up leaves, flowers and side shoots above every node, from the tips down to the soil. */
export function weigh(branches: readonly Branch[]) {
  for (const b of branches) for (const node of b.nodes) node.load = 0;
  // Side shoots are made after their parents, so backwards every shoot finds its own already summed up.
  for (let i = branches.length - 1; i >= 0; i--) {
    const b = branches[i];
    if (b.cut) continue;
    let sum = 0;
    for (let k = b.nodes.length - 1; k >= 0; k--) {
      const node = b.nodes[k];
      // Until here `load` holds what the shoots that grow from this node weigh.
      sum += node.load + 0.06 * node.mass;
      for (const leaf of node.leaves) sum += leaf.gone ? 0.25 : leaf.n ? Math.min(leaf.n, 5) / 5 : 0.2;
      node.load = sum;
    }
    if (b.pNode) b.pNode.load += sum;
  }
}

export function drawStems(looks: Looks, { tube }: PlantParts) {
  for (const b of looks.p.branches) {
    const count = b.nodes.length;
    if (b.cut || !count) continue;
    const main = b.order === 0;
    points.length = radii.length = colours.length = count + 1;
    while (shades.length <= count) shades.push(new Color());
    for (let i = 0; i < count; i++) {
      const node = b.nodes[i];
      points[i + 1] = node.pos;
      radii[i + 1] = radiusOf(node);
      colours[i + 1] = paint(shades[i], node, main, looks);
    }
    points[0] = b.start;
    radii[0] = radii[1] * (main ? 1.25 : 1.05);
    colours[0] = colours[1];
    if (b.apex) radii[count] *= 0.55;
    tube.add(points, radii, colours, (main ? 8 : 6) - (looks.lo ? 2 : 0));
  }
}

const points: Vec3[] = [];
const radii: number[] = [];
const colours: Color[] = [];
const shades: Color[] = [];

function radiusOf(node: PlantNode) {
  return (0.0009 + 0.00075 * Math.sqrt(node.load)) * (0.65 + 0.35 * clamp(node.age / 25, 0, 1));
}

function paint(colour: Color, node: PlantNode, main: boolean, { purple, R }: Looks) {
  const wood = clamp((node.age - 25) / 50, 0, 1) * (main ? 1 : 0.6);
  return colour
    .copy(C.stemG)
    .lerp(C.stemP, purple * (0.4 + 0.6 * R))
    .lerp(C.stemW, 0.7 * wood);
}
