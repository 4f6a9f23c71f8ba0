import { add, cross, key, scale, subtract, unit, type Vec3 } from '../../kit/vector';
import type { Cut, Edge } from './cut';
import { type Corner, type Mesh, polygon } from './mesh';
import { smooth } from './smooth';

/** A step of a moulding: how far it lies inwards from the seam, how high above the skin, and what it is made of. */
export type Step = readonly [inwards: number, height: number, material: string];

interface Frame {
  inwards: Vec3;
  outwards: Vec3;
}

/** Runs a moulding around a panel, and sets the panel at the moulding's last step. */
export function relief({ panel, seam }: Cut, steps: readonly Step[]): { rim: Mesh; panel: Mesh } {
  const frames = framed(seam);
  const shifted = ({ at, normal }: Corner, [width, height]: Step): Vec3 => {
    const { inwards, outwards } = frames.get(key(at)) ?? { inwards: [0, 0, 0], outwards: normal };
    return add(at, add(scale(inwards, width), scale(outwards, height)));
  };
  const levels: Step[] = [[0, 0, ''], ...steps];
  const rim = steps.flatMap((step, i) =>
    smooth(
      seam.map(({ from, to }) =>
        polygon(step[2], [
          shifted(from, levels[i]),
          shifted(to, levels[i]),
          shifted(to, step),
          shifted(from, step),
        ]),
      ),
    ),
  );
  const sunk = panel.map((face) => ({
    ...face,
    corners: face.corners.map((corner) => ({ ...corner, at: shifted(corner, levels[levels.length - 1]) })),
  }));
  return { rim, panel: sunk };
}

/** The ways into the panel and out of the skin at every corner of the seam. */
function framed(seam: readonly Edge[]): Map<string, Frame> {
  const frames = new Map<string, Frame>();
  for (const { from, to } of seam) {
    const inwards = unit(cross(from.normal, subtract(to.at, from.at)));
    for (const { at, normal } of [from, to]) {
      const known = frames.get(key(at));
      frames.set(key(at), { inwards: known ? unit(add(known.inwards, inwards)) : inwards, outwards: normal });
    }
  }
  return frames;
}
