// Pots of the cacti, and the mineral grit in them.
import { type BufferGeometry, CylinderGeometry, PlaneGeometry, RingGeometry } from 'three';
import { isTray, type RackRecord } from './plant';
import { CLAY, GRIT } from './prints';
import { join, plain } from './sculpt';
import { BY } from './species';

/** Edge in metres by size in cm. */
export const POTS: Readonly<Record<number, number>> = { 5: 0.05, 7: 0.07, 9: 0.09, 12: 0.12, 20: 0.2 };
const SMALL = [5, 7, 9, 12];
const RIM = 0.008;
/** The grit ends below the rim. */
const SUNK = 0.004;
/** Metres of grit that its picture shows. */
const GRIT_METRES = 0.16;

export function potFor(P: RackRecord): number {
  if (isTray(P)) return 12;
  if (BY[P.s].g === 'tr') return 20;
  // The trunk under a graft is wider than what it bears.
  const trunk = P.root === 'trich' ? 7.5 : 0;
  const room = Math.max(trunk, P.d * (P.heads > 1 ? 1.6 : 1)) + 1.2;
  return SMALL.find((size) => size >= room) ?? 12;
}

interface PotShape {
  /** Edge, height of the rim, and of the grit. */
  s: number;
  h: number;
  soil: number;
  geo: BufferGeometry;
}

const made = new Map<number, PotShape>();

/** The same for all pots of the size: the geometry is copied, never changed. */
export function potGeo(size: number): PotShape {
  let pot = made.get(size);
  if (!pot) {
    const s = POTS[size];
    const h = (size === 20 ? 0.9 : 0.8) * s;
    const soil = h - SUNK;
    pot = { s, h, soil, geo: join([...walls(s, h), grit(s, soil)]) };
    made.set(size, pot);
  }
  return pot;
}

function walls(s: number, h: number): BufferGeometry[] {
  const square = (top: number, bottom: number, height: number, y: number) =>
    new CylinderGeometry(top * s, bottom * s, height, 4, 1, true).translate(0, y, 0);
  const lip = (y: number) =>
    new RingGeometry(0.7 * s, 0.75 * s, 4, 1).rotateX(-Math.PI / 2).translate(0, y, 0);
  const parts = [
    square(0.72, 0.58, h, h / 2),
    square(0.75, 0.75, RIM, h - RIM / 2),
    // What joins the two at the top and under the rim.
    lip(h),
    lip(h - RIM),
  ];
  return parts.map((part) => {
    const flat = part.rotateY(Math.PI / 4).toNonIndexed();
    flat.computeVertexNormals();
    flat.setIndex(Array.from({ length: flat.attributes.position.count }, (_, i) => i));
    return s < 0.12 ? plain(flat, '#2a2a2a', 0.75) : plain(flat, '#b46a44', 0.85, CLAY);
  });
}

function grit(s: number, y: number) {
  const part = new PlaneGeometry(s, s).rotateX(-Math.PI / 2).translate(0, y, 0);
  const [left, bottom, right, top] = GRIT;
  const share = Math.min(1, s / GRIT_METRES);
  return plain(part, '#ffffff', 0.95, [
    left,
    bottom,
    left + share * (right - left),
    bottom + share * (top - bottom),
  ]);
}
