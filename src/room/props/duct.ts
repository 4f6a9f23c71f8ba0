// Flexible duct of corrugated aluminium.
import { CatmullRomCurve3, TubeGeometry, Vector3 } from 'three';
import type { Finish } from '../solid';
import { cut } from './pictures';

/** Distance from rib to rib, and how far they stand out. */
const PITCH = 0.018;
const DEPTH = 0.0028;
/** Rings for one rib: crest, slope, trough, slope. */
const RINGS = 4;
const SIDES = 14;

/** The picture of the flutes between a crest and the trough below it. */
export const alu = (): Finish => ({
  color: '#ffffff',
  roughness: 0.35,
  metalness: 0.75,
  print: cut('flute', 0, 4, 64, 8),
});

const out = new Vector3();

export function duct(points: [number, number, number][], radius: number) {
  const curve = new CatmullRomCurve3(points.map((p) => new Vector3(...p)));
  const rings = RINGS * Math.round(curve.getLength() / PITCH);
  const g = new TubeGeometry(curve, rings, radius, SIDES);
  const { position, normal, uv } = g.attributes;
  const steep = (DEPTH * 2 * Math.PI) / PITCH;
  for (let ring = 0, i = 0; ring <= rings; ring++) {
    const phase = (2 * Math.PI * ring) / RINGS;
    const height = Math.cos(phase);
    for (let side = 0; side <= SIDES; side++, i++) {
      out.fromBufferAttribute(normal, i);
      position.setXYZ(
        i,
        position.getX(i) + DEPTH * height * out.x,
        position.getY(i) + DEPTH * height * out.y,
        position.getZ(i) + DEPTH * height * out.z,
      );
      out.addScaledVector(g.tangents[ring], steep * Math.sin(phase)).normalize();
      normal.setXYZ(i, out.x, out.y, out.z);
      uv.setXY(i, side / SIDES, (height + 1) / 2);
    }
  }
  return g;
}
