import { Bone, Group, Vector3 } from 'three';
import { expect, test } from 'vitest';
import { passer } from './people.fixture';
import { aimBone, type BoneRig, bw, coverHead, refresh, rigOf } from './rig';

/** A forearm that points along +x, turned towards +z. */
function turned(w: number, target = new Vector3(0, 0, 1)) {
  const arm = new Bone();
  const hand = new Bone();
  hand.position.x = 1;
  arm.add(hand);
  new Group().add(arm).updateWorldMatrix(true, true);
  aimBone(arm, new Vector3(), bw(hand), target, w);
  return bw(hand);
}

test.each([
  ['not at all', 0, [1, 0, 0]],
  ['half way', 0.5, [Math.SQRT1_2, 0, Math.SQRT1_2]],
  ['fully', 1, [0, 0, 1]],
])('a bone turns %s', (_, w, [x, y, z]) => {
  expect(turned(w).distanceTo(new Vector3(x, y, z))).toBeLessThan(1e-6);
});

test('a bone without a direction stays', () => {
  expect(turned(1, new Vector3())).toEqual(new Vector3(1, 0, 0));
});

test('covered heads have both hands near them, whichever way the person looks', () => {
  for (const yaw of [0, 2]) {
    const p = passer(3, 4);
    p.o.rotation.y = yaw;
    const rig = rigOf(p) as BoneRig;
    refresh(rig);
    coverHead(rig, 0);
    expect(bw(rig.bones.LeftHand as Bone).y).toBeLessThan(1);
    coverHead(rig);
    for (const side of ['Left', 'Right']) {
      const hand = bw(rig.bones[`${side}Hand`] as Bone);
      expect(hand.y).toBeGreaterThan(1.6);
      expect(hand.distanceTo(bw(rig.bones.Head))).toBeLessThan(0.3);
    }
  }
});

test('figures without bones, or with too few, have no rig', () => {
  expect(rigOf(passer(0, 0, false))).toBeNull();
  const p = passer(0, 0);
  p.body.getObjectByName('LeftFoot')?.removeFromParent();
  expect(rigOf(p)).toBeNull();
});
