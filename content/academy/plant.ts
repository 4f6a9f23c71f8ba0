// The game's own plants, grown by its own rules and drawn in ink.
import { DOMMatrix, Path2D } from '@napi-rs/canvas';
import type { Plant } from '../../src/core/plant';
import type { Leaf, PlantNode } from '../../src/core/plant/parts';
import { sow as sowPlant } from '../../src/core/plant.fixture';
import { normalize, type Vec3, vec } from '../../src/core/rng';
import { dice } from '../kit/random';
import { finger } from '../pictures/kit/leaf';
import { INK, mix, type Pen } from './plate';

/** Grows the same way whenever it is sown. */
export const sow = (strain = 1) => sowPlant(strain, { ppfd: 650 });

export interface View {
  /** Where the plant leaves the soil. */
  x: number;
  y: number;
  /** Pixels a metre. */
  scale: number;
  yaw?: number;
  /** How far the eye looks down, radians. */
  pitch?: number;
  /** Lets the paper show through, for a plant as it was. */
  ghost?: number;
  /** Only what grows at these heights above the soil, m. */
  heights?: [from: number, to: number];
}

export type Spot = [x: number, y: number];

/** Where a point of the plant lies on the sheet, and how near it is. */
export function eye({ x, y, scale, yaw = 0.5, pitch = 0.45 }: View) {
  const [c, s, cp, sp] = [Math.cos(yaw), Math.sin(yaw), Math.cos(pitch), Math.sin(pitch)];
  // Turns the point about the upright axis by yaw, then tilts it by pitch, without perspective. A
  // larger near is closer to the viewer and gives drawPlant its order. With the default pitch and
  // a scale of 420, a point 0.5 m up the axis lands 189 pixels above the foot.
  return (p: Vec3): [...Spot, near: number] => {
    const near = p.z * c - p.x * s;
    return [x + scale * (p.x * c + p.z * s), y - scale * (p.y * cp - near * sp), near * cp + p.y * sp];
  };
}

/**
 * Entry i belongs to the fingers i places from the middle, on both sides, so five entries reach as
 * far as nine fingers.
 */
const FINGERS = [0, 0.6, 1.16, 1.75, 2.2];
const LENGTHS = [1, 0.87, 0.64, 0.38, 0.24];
/**
 * The paths are shared: callers copy them through a matrix into a path of their own and must leave
 * these unchanged.
 */
const blades = new Map<number, Path2D>();

/** A leaf with so many fingers, the middle one of length 1 and pointing up. */
export function blade(fingers: number): Path2D {
  const known = blades.get(fingers);
  if (known) return known;
  const path = new Path2D();
  // 7 gives 3: the middle finger and three pairs. 6 gives 3 as well, and so also seven fingers.
  const half = fingers >> 1;
  for (let i = half; i >= 0; i--)
    for (const side of i ? [-1, 1] : [1])
      path.addPath(
        finger(LENGTHS[i], fingers === 1 ? 0.27 : 0.125, Math.round(9 * LENGTHS[i]), side * FINGERS[i]),
      );
  blades.set(fingers, path);
  return path;
}

/**
 * Gathers stem pieces, leaves and flowers as closures with their nearness, and draws them only
 * after sorting from far to near, since the pen keeps no depth of its own.
 */
export function drawPlant(pen: Pen, plant: Plant, view: View) {
  const see = eye(view);
  const parts: [near: number, draw: () => void][] = [];
  const { scale, heights: [low, high] = [-1, 9] } = view;
  for (const b of plant.branches) {
    if (b.cut) continue;
    let from = see(b.start);
    b.nodes.forEach((n, i) => {
      const [a, to] = [from, see(n.pos)];
      // Moves on before the height test, so that the first piece above a skipped stretch still
      // starts at the node below it.
      from = to;
      // The lower height counts and the upper doesn't, so adjoining ranges share no node.
      if (n.pos.y < low || n.pos.y >= high) return;
      // Nodes from here to the end of the branch, 1 at the last, so stems thin towards their ends.
      // With order 0, day 40 and 9 above, 0.0022 + 0.00085 · 3 · 1.41 is 0.0058 m, or 2.4 pixels
      // at scale 420.
      const above = b.nodes.length - i;
      const width =
        scale * (0.0022 + (b.order ? 0.0005 : 0.00085) * Math.sqrt(above) * Math.sqrt(1 + plant.day / 40));
      // The small offsets settle ties at a node: the stem goes slightly behind, the flower
      // slightly in front.
      parts.push([to[2] - 0.004, () => stem(pen, a, to, width, mix(INK.young, '#7f7a45', above / 18))]);
      for (const leaf of n.leaves)
        if (!leaf.gone && leaf.size > 0.006) parts.push(leafPart(pen, leaf, n, see, scale, plant.top));
      if (n.site && n.mass > 0.02) parts.push([to[2] + 0.012, () => flower(pen, n, to, scale, plant)]);
    });
  }
  pen.save();
  pen.globalAlpha = view.ghost ?? 1;
  for (const [, draw] of parts.sort(([a], [b]) => a - b)) draw();
  pen.restore();
}

function stem(
  pen: Pen,
  [x0, y0]: readonly number[],
  [x1, y1]: readonly number[],
  width: number,
  colour: string,
) {
  for (const [w, c] of [
    [width + 1.6, INK.line],
    [width, colour],
  ] as const) {
    pen.strokeStyle = c;
    pen.lineWidth = w;
    pen.beginPath();
    pen.moveTo(x0, y0);
    pen.lineTo(x1, y1);
    pen.stroke();
  }
}

/**
 * Finds where base, tip and flank of the flat blade land on the sheet, lets these three points fix
 * the matrix of the shape, and returns the drawing for later, with the mean nearness of base and
 * tip.
 */
function leafPart(
  pen: Pen,
  leaf: Leaf,
  n: PlantNode,
  see: ReturnType<typeof eye>,
  scale: number,
  top: number,
): [number, () => void] {
  // Radians above the horizontal for the stalk: a droop of 0.5 brings 0.62 down to 0.02. The blade
  // hangs 0.45 lower still.
  const lift = (leaf.n ? 0.62 : 0.3) - 1.2 * leaf.droop;
  const out = (e: number) =>
    vec(Math.cos(leaf.az) * Math.cos(e), Math.sin(e), Math.sin(leaf.az) * Math.cos(e));
  const along = (from: Vec3, dir: Vec3, by: number) =>
    vec(from.x + dir.x * by, from.y + dir.y * by, from.z + dir.z * by);
  const base = along(n.pos, out(lift), leaf.n > 1 ? leaf.size * 0.42 : 0.004);
  const dir = out(lift - 0.45);
  const side = normalize(vec(-dir.z, leaf.tilt, dir.x));
  const length = leaf.n ? leaf.size : leaf.size * 1.3;
  const [x, y, near] = see(base);
  const tip = see(along(base, dir, length));
  const flank = see(along(base, side, length));
  const foot = see(n.pos);
  const shape = new Path2D();
  // In the blade's own space up is −1, so the second column runs from tip to base: (0, −1) lands
  // on tip, (1, 0) on flank and the origin on the end of the stalk.
  shape.addPath(
    blade(leaf.n || 1),
    new DOMMatrix([flank[0] - x, flank[1] - y, x - tip[0], y - tip[1], x, y]),
  );
  // From 0.25 at the soil to 1 at the top; the floor of 0.05 keeps a plant without height from
  // dividing by zero.
  const light = 0.25 + 0.75 * (n.pos.y / Math.max(top, 0.05));
  const green = mix(mix(INK.deep, INK.leaf, light), INK.young, n.age < 8 ? 0.5 : 0.12 * light);
  const colour = mix(mix(green, INK.straw, leaf.y + 0.8 * leaf.sen), INK.plum, 0.8 * leaf.pur);
  return [
    (near + tip[2]) / 2,
    () => {
      if (leaf.n > 1) stem(pen, foot, [x, y], scale * 0.0016, colour);
      pen.fillStyle = colour;
      pen.strokeStyle = INK.line;
      pen.lineWidth = 0.9;
      pen.fill(shape);
      pen.stroke(shape);
      pen.lineWidth = 0.7;
      pen.strokeStyle = mix(colour, INK.white, 0.45);
      const half = leaf.n >> 1;
      pen.beginPath();
      for (let i = -half; i <= half; i++) {
        const [a, l] = [FINGERS[Math.abs(i)] * Math.sign(i), LENGTHS[Math.abs(i)] * 0.82];
        // The matrix worked by hand: u is the share towards the flank, v towards the tip, for ribs
        // 0.82 as long as their fingers.
        const [u, v] = [Math.sin(a) * l, Math.cos(a) * l];
        pen.moveTo(x, y);
        pen.lineTo(x + u * (flank[0] - x) + v * (tip[0] - x), y + u * (flank[1] - y) + v * (tip[1] - y));
      }
      pen.stroke();
    },
  ];
}

function flower(pen: Pen, n: PlantNode, [x, y]: readonly number[], scale: number, plant: Plant) {
  // Seeded by the node, so a flower keeps its husks from one drawing to the next.
  const roll = dice(n.id * 7 + 3);
  const r = scale * 0.0105 * Math.cbrt(n.mass + 0.15);
  const ripe = plant.R;
  const tone = mix(mix('#a8bb66', '#8fa35a', ripe), INK.plum, Math.max(0, plant.P.antocyjany - 0.55) * 2.4);
  const count = Math.min(16, Math.round(5 + 5 * Math.cbrt(n.mass)));
  for (let i = 0; i < count; i++) {
    const a = roll(0, 2 * Math.PI);
    // The square root spreads the husks evenly over the disc instead of crowding its middle.
    const d = r * Math.sqrt(roll()) * 0.9;
    calyx(
      pen,
      x + d * Math.cos(a),
      y - r * 0.3 + d * Math.sin(a) * 1.15,
      r * 0.52,
      a,
      mix(tone, INK.white, roll(0, 0.28)),
    );
    // Hairs stay white until ripe passes about 0.23, where 1.1 · ripe − 0.25 turns positive, and
    // are 85% rust at 1.
    if (i % 2)
      hair(
        pen,
        x + d * Math.cos(a),
        y - r * 0.3 + d * Math.sin(a),
        a + roll(-0.5, 0.5),
        r * 0.75,
        mix(INK.white, INK.rust, ripe * 1.1 - 0.25),
      );
  }
}

/** One seed husk, pointing along the angle. */
export function calyx(pen: Pen, x: number, y: number, r: number, angle: number, colour: string) {
  pen.save();
  pen.translate(x, y);
  pen.rotate(angle);
  pen.beginPath();
  pen.moveTo(r * 1.5, 0);
  pen.bezierCurveTo(r * 0.7, -r * 0.95, -r * 0.9, -r * 0.9, -r * 0.9, 0);
  pen.bezierCurveTo(-r * 0.9, r * 0.9, r * 0.7, r * 0.95, r * 1.5, 0);
  pen.fillStyle = colour;
  pen.fill();
  pen.strokeStyle = mix(colour, INK.line, 0.6);
  pen.lineWidth = Math.max(0.6, r * 0.09);
  pen.stroke();
  pen.restore();
}

/**
 * Leaves its colour and line width set on the pen, unlike calyx, so whoever strokes next must
 * choose their own. The end bends 0.5 radians off the starting angle.
 */
export function hair(pen: Pen, x: number, y: number, angle: number, length: number, colour: string) {
  pen.strokeStyle = colour;
  pen.lineWidth = Math.max(0.9, length * 0.09);
  pen.beginPath();
  pen.moveTo(x, y);
  pen.quadraticCurveTo(
    x + length * 0.7 * Math.cos(angle),
    y + length * 0.7 * Math.sin(angle),
    x + length * Math.cos(angle + 0.5),
    y + length * Math.sin(angle + 0.5),
  );
  pen.stroke();
}
