// Where the streets lie: the tables from which ground, kerbs, walkways, the tram and the people's ways are made, so
// that they agree. Metres in the district's frame. No meshes here.
//
// The main street runs along x before the shop and over the canal; a loop of streets rings the shop's block. Two bent
// tunnels end the map: whoever drives or walks in is gone behind the bend.
import type { Rect, TramStop } from './types';

/** Landmarks along x: the west tunnel's portal, the canal's banks, the edges of the road on the far bank. */
export const LX = { W: -48, KX0: 39.6, KX1: 47.9, FW: 50, FE: 56 } as const;
export const { KX0, KX1 } = LX;

/** What crosses the canal, from z to z. */
export const BRIDGES = { road: [8, 20], foot: [-23.25, -20.75] } as const;

/**
 * Passages under the houses lead to the footbridge from both sides, as wide as it is. The far one ends in a yard that is
 * not there, and its pavement before that. `top`: the roof of what is built over them.
 */
export const PASSAGES = [
  { x0: 28, x1: 35, paved: 35, top: 13.5, open: true },
  { x0: 52.5, x1: 62, paved: 58, top: 14.5, open: false },
] as const;

export interface Road {
  x0: number;
  x1: number;
  z0: number;
  z1: number;
}

/** Carriageways, at level 0. */
export const ROADS: readonly Road[] = [
  // The main street up to the far bank, and there
  { x0: LX.W, x1: KX1, z0: 11, z1: 17 },
  { x0: 47.8, x1: LX.FE, z0: 11, z1: 17 },
  // North to the second tunnel
  { x0: LX.FW, x1: LX.FE, z0: 11, z1: 62 },
  // The loop: west, east, south
  { x0: -25, x1: -19, z0: -43, z1: 11.1 },
  { x0: 19, x1: 25, z0: -43, z1: 11.1 },
  { x0: -25, x1: 25, z0: -43, z1: -37 },
];

/** Pavements, promenades and walks on the bridges, at the height `CURB`. */
export const WALKS: readonly Rect[] = [
  // Main street, the shop's side: west of the loop, before the block, east of the loop
  [LX.W, -25, 8, 11],
  [-19, 19, 8, 11],
  [25, KX0, 8, 11],
  // Main street, the far side
  [LX.W, KX0, 17, 20],
  // Inside the loop: west, east, south
  [-19, -16, -37, 8],
  [16, 19, -37, 8],
  [-19, 19, -37, -34],
  // Outside the loop: west, east, south
  [-28, -25, -46, 8],
  [25, 28, -46, 8],
  [-28, 28, -46, -43],
  // The canal's west bank, south and north of the main street
  [35, KX0, -52, 8],
  [35, KX0, 20, 62],
  // Over the canal: both sides of the bridge, and the footbridge
  [KX0, KX1, 8, 11],
  [KX0, KX1, 17, 20],
  [KX0, KX1, ...BRIDGES.foot],
  // The far bank: south, along the main street, east of its road, between canal and road
  [KX1, 52.5, -52, 8],
  [KX1, 59, 8, 11],
  [LX.FE, 59, 11, 62],
  [KX1, LX.FW, 17, 62],
  ...PASSAGES.map(({ x0, paved }) => [x0, paved, ...BRIDGES.foot] as const),
];

/** The opening of the metro's stairs in the far pavement. */
export const METRO: Rect = [8.5, 11.6, 18.35, 19.85];

/**
 * The pavement's corner between canal and far-bank road lies where the tram turns north: it is rounded off so far that
 * the tram passes it, and the ground beyond is as low as the road. Whoever turns the corner walks by `way`.
 */
export const TRAM_CORNER = { x: LX.FW, z: 17, r: 5.5, way: { x: 48.6, z: 19.6 } } as const;

export function offTramCorner(x: number, z: number): boolean {
  const { r } = TRAM_CORNER;
  const dx = x - (TRAM_CORNER.x - r);
  const dz = TRAM_CORNER.z + r - z;
  return dx > 0 && dx < r && dz > 0 && dz < r && Math.hypot(dx, dz) > r;
}

/** The park across the main street: its gate and its fountain stand at x `gx`, the fountain at z `cz`. */
export const PARK = { x0: -38, x1: -26, z0: 20, z1: 34, gx: -32, cz: 27.4 } as const;

/** The yard behind the shop. */
export const YARD = { x0: -10, x1: 10, z0: -24, z1: -6 } as const;

export const TSTOPS: readonly TramStop[] = [
  { x: -21, side: 1, k: 0, sign: 'TRAMWAJ 10 · Park Fontanny\n→ Tunel Zachodni' },
  { x: 12, side: 0, k: 1, sign: 'TRAMWAJ 10 · Plac Targowy\n→ Most Kanałowy / Tunel' },
];

/** A point in a tunnel, and the heading into the tunnel there. */
export interface TunnelPoint {
  x: number;
  z: number;
  f: number;
}

/** A tunnel runs straight from its mouth, turns by 90° and runs straight to a blind end. */
export interface Tunnel {
  /** The mouth. */
  x: number;
  z: number;
  /** Heading into the tunnel. Sideways offsets count along (cos, -sin) of the heading: the side to which it bends. */
  phi: number;
  /** Inner width. */
  span: number;
  /** Sideways range of the carriageway; raised walks lie outside it. */
  road: readonly [from: number, to: number];
  /** Straight length before the bend, the bend's radius, and the straight length after it. */
  a: number;
  R: number;
  tail: number;
  /** The whole length. */
  L: number;
  /** The middle line at every whole metre. */
  smp: (TunnelPoint & { s: number })[];
}

export type TunnelKey = 'W' | 'NE';

export const TUNNELS: Readonly<Record<TunnelKey, Tunnel>> = {
  W: tunnel({ x: LX.W, z: 14, phi: -Math.PI / 2, span: 12, road: [-3, 3] }),
  NE: tunnel({ x: 53.45, z: 62, phi: 0, span: 11.4, road: [-3.45, 2.55] }),
};

/** The point `s` metres into the tunnel, `o` metres off its middle line. */
export function tunAt(T: Omit<Tunnel, 'smp'>, s: number, o = 0): TunnelPoint {
  const along = Math.min(Math.max(s, 0), T.L);
  const straight = Math.min(along, T.a);
  let x = T.x + straight * Math.sin(T.phi);
  let z = T.z + straight * Math.cos(T.phi);
  let f = T.phi;
  if (along > T.a) {
    const bend = (T.R * Math.PI) / 2;
    const inBend = Math.min(along - T.a, bend);
    f += inBend / T.R;
    x += T.R * (Math.cos(T.phi) - Math.cos(f));
    z += T.R * (Math.sin(f) - Math.sin(T.phi));
    const after = Math.max(0, along - T.a - bend);
    x += after * Math.sin(f);
    z += after * Math.cos(f);
  }
  return { x: x + o * Math.cos(f), z: z - o * Math.sin(f), f };
}

/** Points along a tunnel at one offset, from `s0` to `s1` in either direction, about `step` metres apart. */
export function tunPts(T: Tunnel, o: number, s0: number, s1: number, step = 2): [x: number, z: number][] {
  const n = Math.max(1, Math.round(Math.abs(s1 - s0) / step));
  return Array.from({ length: n + 1 }, (_, i) => {
    const p = tunAt(T, s0 + ((s1 - s0) * i) / n, o);
    return [p.x, p.z];
  });
}

/** A lane through a tunnel, every 2 m: out of its depth to the mouth, or from the mouth into it. */
export function tunnelLane(k: TunnelKey, o: number, out: boolean): [x: number, z: number][] {
  const T = TUNNELS[k];
  return out ? tunPts(T, o, T.L, 0) : tunPts(T, o, 0, T.L);
}

/** In which tunnel a point lies, how deep and how far off the middle line; null outside. */
export function tunLocal(x: number, z: number): { T: Tunnel; s: number; o: number } | null {
  for (const T of [TUNNELS.W, TUNNELS.NE]) {
    let best: Tunnel['smp'][number] | undefined;
    let near = (T.span / 2 + 1.5) ** 2;
    for (const p of T.smp) {
      const d = (x - p.x) ** 2 + (z - p.z) ** 2;
      if (d < near) {
        near = d;
        best = p;
      }
    }
    if (!best || best.s < 0.3) continue;
    const o = (x - best.x) * Math.cos(best.f) - (z - best.z) * Math.sin(best.f);
    if (Math.abs(o) <= T.span / 2 + 0.5) return { T, s: best.s, o };
  }
  return null;
}

function tunnel(mouth: Pick<Tunnel, 'x' | 'z' | 'phi' | 'span' | 'road'>): Tunnel {
  const [a, R, tail] = [6, 16, 30];
  const line = { ...mouth, a, R, tail, L: a + (R * Math.PI) / 2 + tail };
  const smp = Array.from({ length: Math.floor(line.L) + 1 }, (_, s) => ({ s, ...tunAt(line, s) }));
  return { ...line, smp };
}
