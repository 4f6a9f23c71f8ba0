// A hand at rest: wrist at the origin, fingers along x, palm down, thumb ahead.
import { ellipsoid, type Field, rod, roundBox, tube, union } from '../shape/field';

type Ball = [x: number, y: number, z: number, radius: number];

/** `spread` is the angle to the side in radians, `bends` the joints' angles in degrees. */
function finger(z: number, bones: number[], spread: number, bends: number[], radius: number): Field {
  const points: Ball[] = [
    [0.08, 0.002, z * 0.92, radius],
    [0.092, 0, z, radius],
  ];
  let angle = 0;
  bones.forEach((length, i) => {
    const [x, y, at] = points[points.length - 1];
    angle += (bends[i] * Math.PI) / 180;
    points.push([
      x + length * Math.cos(angle) * Math.cos(spread),
      y - length * Math.sin(angle),
      at + length * Math.sin(spread),
      radius * (0.98 - 0.07 * (i + 1)),
    ]);
  });
  return tube(points);
}

export function hand(thick: number): Field {
  const fingers = [
    finger(0.0312, [0.042, 0.024, 0.017], 0.035, [14, 22, 16], 0.0094 * thick),
    finger(0.0104, [0.046, 0.028, 0.018], 0.01, [17, 25, 18], 0.0096 * thick),
    finger(-0.0104, [0.042, 0.026, 0.017], -0.018, [21, 28, 20], 0.0092 * thick),
    finger(-0.0302, [0.033, 0.019, 0.015], -0.045, [25, 31, 22], 0.0085 * thick),
  ];
  const thumb = tube(
    [
      [0.018, -0.004, 0.022, 0.013],
      [0.047, -0.013, 0.049, 0.0112],
      [0.074, -0.019, 0.061, 0.0094],
      [0.094, -0.022, 0.066, 0.0076],
    ],
    0.004,
  );
  const palm = roundBox([0.052, 0, 0], [0.048, 0.0135, 0.04], 0.0132);
  const ball = ellipsoid([0.034, -0.008, 0.02], [0.03, 0.014, 0.017], [0, -22, 0]);
  const wrist = rod([-0.02, 0, 0], [0.03, 0, 0], 0.018, 0.019);
  return (x, y, z) => {
    if (x < -0.06) return -x;
    let distance = union(palm(x, y, z), wrist(x, y, z), 0.022);
    distance = union(distance, ball(x, y, z), 0.014);
    // Fingers are kept apart from each other, and join the palm together.
    distance = union(distance, Math.min(...fingers.map((each) => each(x, y, z))), 0.006);
    return union(distance, thumb(x, y, z), 0.011);
  };
}
