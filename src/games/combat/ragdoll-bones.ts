// How a falling body's joints carry its bones along.
import { type Bone, Matrix4, Quaternion, Vector3 } from 'three';
import { type Joint, SEG, TORSO_B } from './joints';
import type { Ragdoll } from './ragdoll';
import type { BoneRig } from './rig';

/** Where the joints are, in the world. */
type Joints = Readonly<Record<Joint, Spot>>;
interface Spot {
  x: Vector3;
}

export interface BoneDrive {
  b: Bone;
  /** Turn and size in the world when the body began to fall. */
  wq: Quaternion;
  ws: Vector3;
  /** It turns with the torso, or with the line between two joints, or with its parent. */
  kind: 'torso' | 'segment' | null;
  segment?: readonly [Spot, Spot];
  /** Undoes the line's turn at the beginning. */
  s0: Quaternion;
  /** The joint that it sits in. */
  pt?: Spot;
}

const x = new Vector3();
const y = new Vector3();
const z = new Vector3();
const axes = new Matrix4();

/** The turn whose y axis goes from a to b and whose x axis is as close to the reference as it can be. */
export function segQ(a: Vector3, b: Vector3, reference: Vector3, out = new Quaternion()): Quaternion {
  y.subVectors(b, a).normalize();
  x.copy(reference).addScaledVector(y, -reference.dot(y));
  if (x.lengthSq() < 1e-6) x.set(1, 0, 0).addScaledVector(y, -y.x);
  x.normalize();
  return out.setFromRotationMatrix(axes.makeBasis(x, y, z.crossVectors(x, y)));
}

/** To the body's own left. */
export const torsoLeft = (P: Joints, out = new Vector3()): Vector3 =>
  out.subVectors(P.LeftArm.x, P.RightArm.x).add(P.LeftUpLeg.x).sub(P.RightUpLeg.x).normalize();

const side = new Vector3();

/** The torso's turn: x to its left, y along the spine. */
export const torsoQ = (P: Joints, out = new Quaternion()): Quaternion =>
  segQ(P.Hips.x, P.Chest.x, torsoLeft(P, side), out);

/** One for each bone; to be called with fresh matrices. */
export function drivesOf({ bones, list }: BoneRig, P: Joints): BoneDrive[] {
  const names = new Map(Object.entries(bones).map(([name, bone]) => [bone, name]));
  const reference = torsoLeft(P, new Vector3());
  return list.map((b) => {
    const k = names.get(b) ?? '';
    const wq = new Quaternion();
    const ws = new Vector3();
    b.matrixWorld.decompose(place, wq, ws);
    const pt = P[k as Joint];
    const s0 = new Quaternion();
    if (TORSO_B.has(k) || b === bones.Chest || b === bones.Hips.parent) {
      return { b, wq, ws, kind: 'torso', s0, pt };
    }
    const ends = SEG[k];
    if (!ends) return { b, wq, ws, kind: null, s0, pt };
    const segment = [P[ends[0]], P[ends[1]]] as const;
    segQ(segment[0].x, segment[1].x, reference, s0).invert();
    return { b, wq, ws, kind: 'segment', segment, s0, pt };
  });
}

const place = new Vector3();
const size = new Vector3();
const turn = new Quaternion();
const torso = new Quaternion();
const wanted = new Matrix4();
const inverse = new Matrix4();

export function applyRagdoll({ shown: P, TI, drive }: Ragdoll, { m }: BoneRig) {
  torsoQ(P, torso).multiply(TI);
  torsoLeft(P, side);
  m.updateWorldMatrix(true, true);
  for (const { b, wq, ws, kind, segment, s0, pt } of drive) {
    if (!b.parent) continue;
    const { matrixWorld } = b.parent;
    if (kind || pt) {
      b.updateMatrix();
      wanted.multiplyMatrices(matrixWorld, b.matrix).decompose(place, turn, size);
      if (pt) place.copy(pt.x);
      if (segment) segQ(segment[0].x, segment[1].x, side, turn).multiply(s0).multiply(wq);
      else if (kind) turn.copy(torso).multiply(wq);
      wanted.compose(place, turn, ws).premultiply(inverse.copy(matrixWorld).invert());
      wanted.decompose(b.position, b.quaternion, b.scale);
    }
    b.updateMatrix();
    b.matrixWorld.multiplyMatrices(matrixWorld, b.matrix);
  }
}
