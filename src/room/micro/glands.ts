// The trichomes of a sample: where they stand, how large they are, which heads are ripe. The same seed always
// gives the same layout.
import { InstancedMesh, Matrix4, type Object3D, Quaternion, Vector3 } from 'three';
import type { TrichomeState } from '../../core/plant';
import { mulberry, type Random, sstep } from '../../core/rng';
import type { SampleKind } from './epidermis';
import { bump, GLAZE, SHAPES } from './parts';

export interface Sample {
  kind: SampleKind;
  /** The plant seed's id. */
  seed: number;
  trich: TrichomeState;
  /** Ripeness. */
  R: number;
  /** The resin gene, 0 to 1. */
  resin: number;
}

/** Glands of each kind, hairs, and heads in each state; a ripe gland that lost its head counts as amber. */
export interface GlandCounts {
  stalked: number;
  sessile: number;
  bulbous: number;
  hairs: number;
  clear: number;
  cloudy: number;
  amber: number;
}

export const NO_GLANDS: Readonly<GlandCounts> = {
  stalked: 0,
  sessile: 0,
  bulbous: 0,
  hairs: 0,
  clear: 0,
  cloudy: 0,
  amber: 0,
};

/** How many stand on a sample: stalked at full density, sessile at first and gained, bulbous, hairs. */
const DENSITY: Record<SampleKind, [number, number, number, number, number]> = {
  kielich: [230, 40, 100, 130, 20],
  cukrowy: [140, 50, 70, 110, 60],
  wachlarz: [14, 40, 0, 100, 120],
};

type Part = 'stalk' | 'disc' | 'hair' | 'clear' | 'cloudy' | 'amber';
const PARTS: Part[] = ['stalk', 'disc', 'hair', 'clear', 'cloudy', 'amber'];

/** Adds the glands to `group`, one instanced mesh for each part that there is. */
export function growGlands(group: Object3D, { kind, seed, trich, R, resin }: Sample): GlandCounts {
  const [stalked, sessile, gained, bulbous, hairs] = DENSITY[kind];
  const counts: GlandCounts = {
    stalked: Math.round(stalked * trich.stalk),
    sessile: Math.round(sessile + gained * sstep(0, 0.4, R) * resin),
    bulbous,
    hairs,
    clear: 0,
    cloudy: 0,
    amber: 0,
  };
  const r = mulberry(1234 + seed);
  const placed: Record<Part, Matrix4[]> = { stalk: [], disc: [], hair: [], clear: [], cloudy: [], amber: [] };

  /** A stalk with a head; the sizes are drawn in the order of the arguments. */
  function gland(tilt: number, height: () => number, head: () => number, width: () => number) {
    const foot = place(r);
    const axis = new Vector3(tilt * (r() - 0.5), 1, tilt * (r() - 0.5)).normalize();
    const h = height();
    const size = head();
    const w = width();
    // The flattest stay in the skin: their beads would be a frill around the head.
    placed.stalk.push(stand(foot, axis, h < 0.1 ? -2 * h : 0, w, h));
    const draw = r();
    const state = draw < trich.amber ? 'amber' : draw < trich.amber + trich.cloudy ? 'cloudy' : 'clear';
    counts[state]++;
    if (state === 'amber' && r() < 0.08) return;
    placed[state].push(stand(foot, axis, h + 0.78 * size, size, 0.86 * size));
    placed.disc.push(stand(foot, axis, h + 0.22 * size, 0.52 * size, 0.1 * size));
  }

  for (let i = 0; i < counts.stalked; i++)
    gland(
      0.55,
      () => 1.3 + 1.3 * r(),
      () => 0.32 + 0.16 * r(),
      () => 1 + 0.25 * r(),
    );
  for (let i = 0; i < counts.sessile; i++)
    gland(
      0.3,
      () => 0.05,
      () => 0.2 + 0.16 * r(),
      () => 1.6,
    );
  for (let i = 0; i < counts.bulbous; i++)
    gland(
      0.6,
      () => 0.1 + 0.06 * r(),
      () => 0.06 + 0.06 * r(),
      () => 0.5,
    );
  for (let i = 0; i < hairs; i++) {
    const foot = place(r);
    const axis = new Vector3(0.2 + 0.25 * r(), 1, 0.3 * (r() - 0.5)).normalize();
    placed.hair.push(stand(foot, axis, 0, 0.22, 0.8 + 0.8 * r()));
  }

  for (const part of PARTS) {
    const matrices = placed[part];
    if (!matrices.length) continue;
    const shape = part === 'clear' || part === 'cloudy' || part === 'amber' ? 'head' : part;
    const mesh = new InstancedMesh(SHAPES[shape], GLAZE[part], matrices.length);
    for (let i = 0; i < matrices.length; i++) mesh.setMatrixAt(i, matrices[i]);
    group.add(mesh);
  }
  return counts;
}

function place(r: Random) {
  const x = -12 + 24 * r();
  const z = -12 + 24 * r();
  return new Vector3(x, bump(x, z), z);
}

const UP = new Vector3(0, 1, 0);
const turn = new Quaternion();
const size = new Vector3();

/** Something `up` along the axis above its foot, `width` across and `height` long. */
function stand(foot: Vector3, axis: Vector3, up: number, width: number, height: number) {
  const at = foot.clone().addScaledVector(axis, up);
  return new Matrix4().compose(at, turn.setFromUnitVectors(UP, axis), size.set(width, height, width));
}
