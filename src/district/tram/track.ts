// The tram's track: a bed of setts with two rails in it, along the whole line and into both tunnels.
import type { Mesh } from 'three';
import type { Kit } from '../kit';
import { TUNNELS, type Tunnel, tunAt } from '../layout';
import { Faces, type Profile, tracks, type WayPoint } from '../streets/faces';
import { BEND } from './line';

const BED: Profile = [
  [-1.1, 0.004],
  [1.1, 0.004],
];
const GAUGE = 1.44;
const RAIL: Profile = [
  [-0.04, 0],
  [-0.04, 0.034],
  [-0.032, 0.04],
  [0.032, 0.04],
  [0.04, 0.034],
  [0.04, 0],
];
/** Beside each rail's inner edge runs the groove for the wheels. */
const GROOVE = 0.045;

export function layBed(setts: Faces) {
  setts.along(line, BED);
}

export function rails(kit: Kit): Mesh {
  const faces = new Faces([1, 1], tracks);
  for (const side of [-1, 1]) {
    const at = (profile: Profile): Profile => profile.map(([o, y]) => [o + (side * GAUGE) / 2, y]);
    faces.paint('#ffffff').along(line, at(RAIL));
    const inner = -side * 0.04;
    const groove = [inner, inner - side * GROOVE].sort((a, b) => a - b);
    faces.paint('#1c1b1a').along(line, at(groove.map((o) => [o, 0.006])));
  }
  return faces.mesh(kit.mat({ color: '#9a9a96', metalness: 0.7, roughness: 0.35, vertexColors: true }));
}

/** The tram's line with more points in its bends, where the rails would look broken. */
const line: WayPoint[] = smooth();

function smooth(): WayPoint[] {
  const { W, NE } = TUNNELS;
  const inTunnel = (T: Tunnel, o: number, steps: number[]) =>
    steps.map((s): WayPoint => {
      const { x, z, f } = tunAt(T, s, o);
      return { x, z, rx: Math.cos(f), rz: -Math.sin(f) };
    });
  const steps = (T: Tunnel) => [...Array.from({ length: Math.ceil(T.L / 0.7) }, (_, i) => 0.7 * i), T.L];
  // The way out of the west tunnel runs against its heading.
  const out = inTunnel(W, 0, steps(W).reverse()).map((p) => ({ ...p, rx: -p.rx, rz: -p.rz }));
  const { x, z, r } = BEND;
  const bend = Array.from({ length: 31 }, (_, i): WayPoint => {
    const a = (i / 30) * (Math.PI / 2);
    return { x: x + r * Math.sin(a), z: z - r * Math.cos(a), rx: Math.sin(a), rz: -Math.cos(a) };
  });
  return [...out, ...bend, ...inTunnel(NE, -0.45, steps(NE))];
}
