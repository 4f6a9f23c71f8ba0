// The way of the one tram line: out of the west tunnel, along the main street, over the canal, north on the far bank
// and into the second tunnel. Metres along it count from the west tunnel's blind end.
import { Vector3 } from 'three';
import { LX, TUNNELS, tunPts } from '../layout';

const { W, NE } = TUNNELS;

/** Middle of the street and of the track along it. */
export const TRACK_Z = W.z;

/** Where the line leaves the main street, around which point and how tightly. */
export const BEND = { x: 43, z: 24, r: 10, steps: 12 };

/** Through the west tunnel, from its blind end to its mouth. */
export const TRAM_W_PTS = tunPts(W, 0, W.L, 0);

export const TRAM_PATH: readonly Vector3[] = [
  ...TRAM_W_PTS,
  [BEND.x, TRACK_Z],
  ...Array.from({ length: BEND.steps }, (_, i) => {
    const a = -Math.PI / 2 + ((i + 1) * Math.PI) / 2 / BEND.steps;
    return [BEND.x + BEND.r * Math.cos(a), BEND.z + BEND.r * Math.sin(a)];
  }),
  ...tunPts(NE, -0.45, 0, NE.L),
].map(([x, z]) => new Vector3(x, 0, z));

type Segment = readonly [a: Vector3, b: Vector3, length: number];

export const tramCurve = measured(TRAM_PATH);

function measured(path: readonly Vector3[]) {
  const segs: Segment[] = path.slice(1).map((b, i) => [path[i], b, path[i].distanceTo(b)]);
  let L = 0;
  const len = segs.map((s) => {
    L += s[2];
    return L;
  });
  return { segs, len, L };
}

/** The point `s` metres along the line, on the ground. */
export function tramAt(s: number, out = new Vector3()): Vector3 {
  const { segs, len, L } = tramCurve;
  const at = Math.min(Math.max(s, 0), L);
  let i = 0;
  while (i < segs.length - 1 && len[i] < at) i++;
  const [a, b, length] = segs[i];
  return out.lerpVectors(a, b, 1 - (len[i] - at) / length);
}

/** Metres along the line at a point of the main street. */
export const tramS = (x: number) => tramCurve.len[TRAM_W_PTS.length - 2] + x - LX.W;

/** How far a point lies from the track. */
export function tramDist(x: number, z: number): number {
  let least = Number.POSITIVE_INFINITY;
  for (const [a, b, length] of tramCurve.segs) {
    const dx = (b.x - a.x) / length;
    const dz = (b.z - a.z) / length;
    const along = Math.min(Math.max((x - a.x) * dx + (z - a.z) * dz, 0), length);
    const d = (x - a.x - along * dx) ** 2 + (z - a.z - along * dz) ** 2;
    if (d < least) least = d;
  }
  return Math.sqrt(least);
}
