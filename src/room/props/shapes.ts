// Shapes that only equipment has. All face +z.
import { CircleGeometry, PlaneGeometry, RingGeometry, SphereGeometry, TorusGeometry } from 'three';
import { G } from '../plant/kit';

/** A wire ring that one looks through along z. */
export const hoop = (radius: number, wire: number, arc = 2 * Math.PI, segments = 32) =>
  new TorusGeometry(radius, wire, 6, segments, arc);

export const sheet = (w: number, h: number) => new PlaneGeometry(w, h);
export const disc = (radius: number) => new CircleGeometry(radius, 28);
export const ball = (radius: number, segments = 14) => new SphereGeometry(radius, segments, segments / 2);

/** A trimmed bud, each of them turned in another way. */
export function bud(radius: number, k: number) {
  return G.coreTrimmed
    .clone()
    .rotateY(k)
    .rotateZ(0.9 * Math.sin(2 * k))
    .scale(radius, 1.15 * radius, radius);
}

/** A blade of a large fan: a sector that starts at the hub and is pitched against the air. */
export function fanBlade() {
  const { from, to, wide, pitch } = { from: 0.03, to: 0.155, wide: 0.9, pitch: 0.028 };
  const g = new RingGeometry(from, to, 10, 4, 0, wide);
  const { position } = g.attributes;
  for (let i = 0; i < position.count; i++) {
    const [x, y] = [position.getX(i), position.getY(i)];
    const round = Math.atan2(y, x) / wide - 0.5;
    const out = (Math.hypot(x, y) - from) / (to - from);
    // The corners of the outer edge are cut round.
    const k = 1 - 0.28 * out * Math.abs(2 * round) ** 3;
    position.setXYZ(i, k * x, k * y, pitch * round);
  }
  g.computeVertexNormals();
  return g;
}
