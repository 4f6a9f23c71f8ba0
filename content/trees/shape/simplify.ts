import { blend, clamp, distance, dot, lerp, subtract } from '../../kit/vector';
import type { Branch } from '../grow/branches';

/** Leaves out points of a branch as long as neither path nor radius changes by more metres than the tolerance. */
export function simplified(branch: Branch, tolerance: number): Branch {
  const { path, radii } = branch;
  const kept = new Set([0, path.length - 1]);

  const error = (i: number, from: number, to: number) => {
    const line = subtract(path[to], path[from]);
    const part = clamp(dot(subtract(path[i], path[from]), line) / (dot(line, line) || 1));
    return (
      distance(path[i], blend(path[from], path[to], part)) +
      Math.abs(radii[i] - lerp(radii[from], radii[to], part))
    );
  };
  const split = (from: number, to: number) => {
    let [worst, at] = [tolerance, 0];
    for (let i = from + 1; i < to; i++) {
      if (error(i, from, to) > worst) [worst, at] = [error(i, from, to), i];
    }
    if (!at) return;
    kept.add(at);
    split(from, at);
    split(at, to);
  };
  split(0, path.length - 1);
  const order = [...kept].sort((a, b) => a - b);
  return { ...branch, path: order.map((i) => path[i]), radii: order.map((i) => radii[i]) };
}
