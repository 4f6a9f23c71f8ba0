import { BoxGeometry } from 'three';
import { drum } from '../models/shapes';
import type { Finish } from '../solid';
import { PAINT } from './finishes';
import type { Parts } from './parts';
import { hoop } from './shapes';

/** Lies flat and points along its own −z: blades of this length, turned by the two angles, and two finger rings. */
export function scissors(s: Parts, length: number, open: [number, number], grips: Finish) {
  for (const [i, angle] of open.entries()) {
    const half = s.in(0, 0.003 * i, 0, 0, angle);
    half.add(pointed(0.016, 0.003, length), PAINT.chrome, 0, 0, -length / 2);
    half.add(hoop(0.014, 0.004, 2 * Math.PI, 20), grips, (i ? -1 : 1) * 0.012, 0, 0.045, Math.PI / 2);
    half.add(new BoxGeometry(0.008, 0.004, 0.036), grips, (i ? -1 : 1) * 0.004, 0, 0.016);
  }
  s.add(drum(0.005, 0.005, 0.009, 0.001, 12), PAINT.steel, 0, 0.002, -0.006);
}

/** A blade that runs out to a point. */
function pointed(width: number, thickness: number, length: number) {
  const g = new BoxGeometry(width, thickness, length);
  const { position } = g.attributes;
  for (let i = 0; i < position.count; i++)
    if (position.getZ(i) < 0) position.setX(i, 0.15 * position.getX(i));
  g.computeVertexNormals();
  return g;
}
