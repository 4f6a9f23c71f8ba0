import { unit, type Vec2, type Vec3 } from '../../kit/vector';

/** What is drawn in a view is cut into the faces that look back. */
export interface View {
  /** The way from a point to the viewer; nothing for points that the view leaves out. */
  from: (p: Vec3) => Vec3;
  flat: (p: Vec3) => Vec2;
}

export const front: View = { from: (p) => [0, 0, p[2] > 0 ? 1 : 0], flat: (p) => [p[0], p[1]] };
export const rear: View = { from: (p) => [0, 0, p[2] < 0 ? -1 : 0], flat: (p) => [p[0], p[1]] };
export const left: View = { from: (p) => [p[0] > 0 ? 1 : 0, 0, 0], flat: (p) => [p[2], p[1]] };
export const right: View = { from: (p) => [p[0] < 0 ? -1 : 0, 0, 0], flat: (p) => [p[2], p[1]] };
export const above: View = { from: () => [0, 1, 0], flat: (p) => [p[0], p[2]] };

/**
 * Looks at the end of a long body from all around an upright axis a metre inside it, so that a drawing
 * wraps around the corners. End is the z of the body's front (positive) or rear (negative).
 */
export const wrapped = (end: number): View => {
  const way = Math.sign(end);
  const ahead = ([, , z]: Vec3) => (z - end) * way + 1;
  return {
    from: (p) => (ahead(p) > -0.2 ? unit([p[0], 0, ahead(p) * way]) : [0, 0, 0]),
    flat: (p) => [Math.atan2(p[0], ahead(p)), p[1]],
  };
};
