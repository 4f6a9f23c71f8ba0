// People made of the loaded characters: each a copy with a size, colours and a bearing of its own.
import { type Bone, Group, type Object3D, Quaternion, SkinnedMesh, Vector3 } from 'three';
import { clone } from 'three/addons/utils/SkeletonUtils.js';
import { R } from '../frame';
import type { CharacterModel, PedRecord, PedRig } from '../types';
import { Mien } from './mien';
import { Anim, bakeFor, canonBone } from './npcanim';
import { recolor } from './paint';
import { bindMatrices } from './retarget';

/** Joints that others look for: heads turn on top of what clips do, and cars mind whatever lies on the road. */
const JOINTS = [
  'LeftUpLeg',
  'RightUpLeg',
  'LeftLeg',
  'RightLeg',
  'LeftArm',
  'RightArm',
  'LeftForeArm',
  'RightForeArm',
  'LeftHand',
  'RightHand',
  'LeftFoot',
  'RightFoot',
  'Head',
  'Spine1',
];

const UP = new Vector3(0, 1, 0);
/** People are found by where they stand, never by a ray. */
const unseen = () => {};

/** Nobody asks where the bones of somebody are who is not drawn, and they are most of the scene. */
class Body extends Group {
  override updateMatrixWorld(force?: boolean) {
    if (this.visible && this.parent?.visible !== false) super.updateMatrixWorld(force);
  }
}

type Figure = Pick<PedRecord, 'o' | 'body' | 'rig' | 'hands' | 'anim' | 'mien'>;

export function skinnedFigure(model: CharacterModel, i: number): Figure {
  const o = new Group();
  const body = new Body();
  const figure = clone(model.root);
  o.add(body);
  body.add(figure);
  const size = model.scale * (0.93 + 0.12 * R());
  figure.scale.setScalar(size);
  figure.position.y = -model.minY * size;
  figure.traverse((part) => {
    if (part instanceof SkinnedMesh) part.raycast = unseen;
  });
  if (model.q) recolor(figure, i);

  const bones = new Map<string, Bone>();
  figure.traverse((part) => {
    if ('isBone' in part) bones.set(canonBone(part.name), part as Bone);
  });
  o.updateMatrixWorld(true);
  const turn = turnToFront(figure, bones, model.q);
  const rig = rigFor(figure, bones, turn);
  figure.rotation.y = turn;
  o.updateMatrixWorld(true);

  if (model.clips === undefined) model.clips = bakeFor(figure, body);
  const anim = model.clips ? new Anim(figure, model.clips) : undefined;
  anim?.play('Walk_Loop', { fade: 0, offset: R() });
  const hands: Figure['hands'] = [bones.get('LeftHand'), bones.get('RightHand')];
  passOver(figure, hands);
  return {
    o,
    body,
    rig,
    hands,
    anim,
    mien: new Mien(figure),
  };
}

/**
 * Bones are most of what the renderer looks through for things to draw, and there is nothing unless a hand holds
 * something.
 */
function passOver(figure: Object3D, [left, right]: NonNullable<Figure['hands']>) {
  const held = () => (left?.children.length ?? 0) + (right?.children.length ?? 0);
  const fingers = held();
  const visible = { get: () => held() > fingers, set() {} };
  figure.traverse((part) => {
    if ('isBone' in part && part.parent && !('isBone' in part.parent))
      Object.defineProperty(part, 'visible', visible);
  });
}

/** The turn about the vertical after which the character looks along +z. */
function turnToFront(figure: Object3D, bones: ReadonlyMap<string, Bone>, inBindPose: boolean): number {
  const left = bones.get('LeftArm');
  const right = bones.get('RightArm');
  if (!left || !right) return 0;
  // The pose that some files keep their character in twists its trunk.
  const bound = inBindPose ? bindMatrices(figure) : null;
  const placeOf = (bone: Bone) =>
    figure.worldToLocal(new Vector3().setFromMatrixPosition(bound?.get(bone) ?? bone.matrixWorld));
  const across = placeOf(left).sub(placeOf(right));
  return Math.atan2(across.z, across.x);
}

function rigFor(figure: Object3D, bones: ReadonlyMap<string, Bone>, turn: number): PedRig {
  const own = new Quaternion().setFromAxisAngle(UP, -turn);
  const axis = (x: number, y: number, z: number) => new Vector3(x, y, z).applyQuaternion(own);
  const rig: PedRig = { ax: { x: axis(1, 0, 0), y: axis(0, 1, 0), z: axis(0, 0, 1) } };
  const toFigure = figure.getWorldQuaternion(new Quaternion()).invert();
  for (const name of JOINTS) {
    const b = bones.get(name);
    if (!b?.parent) continue;
    const P = b.parent.getWorldQuaternion(new Quaternion()).premultiply(toFigure);
    rig[name] = { b, q0: b.quaternion.clone(), P, Pi: P.clone().invert() };
  }
  return rig;
}
