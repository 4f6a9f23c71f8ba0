// What is painted on the roads.
import type { Material } from 'three';
import type { Draw } from '../../room/plant/textures';
import { rng } from '../frame';
import { tex } from '../surfaces';
import { TRACK_Z } from '../tram/line';
import { Faces } from './faces';

/** A pedestrian crossing. `alongX`: its stripes are long along x, it leads over a road that runs along x. */
export interface Crossing {
  /** Where it crosses: x of a crossing over a road along x, else z. */
  axis: number;
  alongX: boolean;
  /** Its stripes lie between these, across the road. */
  from: number;
  to: number;
}

/** Over the main street, over the mouths of the loop streets and over the loop streets themselves. */
export const ZEB: readonly Crossing[] = [
  { axis: -12, alongX: true, from: 11, to: 17 },
  { axis: 13, alongX: true, from: 11, to: 17 },
  { axis: -36, alongX: true, from: 11, to: 17 },
  { axis: 9.5, alongX: false, from: -25, to: -19 },
  { axis: 9.5, alongX: false, from: 19, to: 25 },
  { axis: -20, alongX: false, from: -25, to: -19 },
  { axis: -22, alongX: false, from: 19, to: 25 },
  { axis: 0, alongX: true, from: -43, to: -37 },
];

/** Is there a crossing within `d` of the point? Its axis counts as an endless line. */
export const nearZ = (x: number, z: number, d = 2.6) =>
  ZEB.some(({ axis, alongX }) => Math.abs((alongX ? x : z) - axis) < d);

/** Lines beside the track, just off its bed. */
const BESIDE = [TRACK_Z - 1.17, TRACK_Z + 1.17];
const MAIN = ZEB.filter((c) => c.from === 11);

/** Middle, extent along x and along z. */
type Mark = [x: number, z: number, w: number, d: number];

export function stripes(): Mark[] {
  return ZEB.flatMap(({ axis, alongX, from, to }) => {
    const marks: Mark[] = [];
    for (let at = from + 0.5; at < to; at++) {
      // None on the track's bed
      if (from === 11 && Math.abs(at - TRACK_Z) < 1.47) continue;
      marks.push(alongX ? [axis, at, 4, 0.5] : [at, axis, 0.5, 4]);
    }
    return marks;
  });
}

/** Dashes in the middle of the loop streets. */
export function dashes(): Mark[] {
  const marks: Mark[] = [];
  for (const x of [-22, 22]) for (let z = -35.5; z < 8; z += 9) marks.push([x, z + 1.5, 0.12, 3]);
  for (let x = -17; x < 18; x += 9) marks.push([x + 1.5, -40, 3, 0.12]);
  return marks.filter(([x, z]) => !nearZ(x, z));
}

/** Solid along the track, broken where the loop streets cross it. */
export function trackLines(): Mark[] {
  const marks: Mark[] = [];
  for (const z of BESIDE) {
    for (let x = -47.5; x < 43; x++) {
      const junction = Math.abs(Math.abs(x) - 22) < 3.5;
      if (nearZ(x, z, 2.3) || (junction && Math.floor(x) % 3 !== 0)) continue;
      marks.push([x, z, 1.02, 0.12]);
    }
  }
  return marks;
}

const stopLines = (): Mark[] =>
  MAIN.flatMap(({ axis }): Mark[] => [
    [axis - 3, 11.9, 0.3, 1.75],
    [axis + 3, 16.1, 0.3, 1.75],
  ]);

/** All of them as one mesh, a little above the roads. */
export function markings(material: Material) {
  const faces = new Faces([2.6, 2.6]);
  const paint = (marks: Mark[], y: number) => {
    for (const [x, z, w, d] of marks) faces.rect(x - w / 2, x + w / 2, z - d / 2, z + d / 2, y);
  };
  paint([...stripes(), ...stopLines()], 0.005);
  paint([...dashes(), ...trackLines()], 0.004);
  return faces.mesh(material);
}

/** Paint that tyres and frost have worn thin; white, see-through where it is gone. */
export function wornPaint() {
  const worn: Draw = (g, w, h) => {
    const r = rng(41);
    g.fillStyle = '#fff';
    g.fillRect(0, 0, w, h);
    g.globalCompositeOperation = 'destination-out';
    // Each spot also on the other side of the edge: the picture repeats.
    const everywhere = (x: number, y: number, size: number, spot: (x: number, y: number) => void) => {
      for (const px of [x, x - w, x + w]) {
        for (const py of [y, y - h, y + h]) {
          if (px > -size && px < w + size && py > -size && py < h + size) spot(px, py);
        }
      }
    };
    for (let i = 0; i < 26; i++) {
      const size = 14 + 34 * r();
      const depth = 0.15 + 0.3 * r();
      everywhere(r() * w, r() * h, size, (x, y) => {
        const thin = g.createRadialGradient(x, y, 0, x, y, size);
        thin.addColorStop(0, `rgba(0,0,0,${depth})`);
        thin.addColorStop(1, 'rgba(0,0,0,0)');
        g.fillStyle = thin;
        g.fillRect(x - size, y - size, 2 * size, 2 * size);
      });
    }
    g.fillStyle = '#000';
    for (let i = 0; i < 1600; i++) {
      const size = 0.8 + 2 * r() ** 2;
      g.globalAlpha = 0.2 + 0.5 * r();
      everywhere(r() * w, r() * h, size, (x, y) => g.fillRect(x, y, size, size));
    }
  };
  return tex(256, 256, worn, [1, 1]);
}
