// A street with people of bare bones, for tests of what weapons do to them.
import { Bone, Group, Object3D, Vector3 } from 'three';
import { vi } from 'vitest';
import type { Anim } from '../../district/figures/npcanim';
import { PARENT } from '../../district/figures/skeleton';
import type { PedRecord } from '../../district/types';
import type { Collider } from '../../player/types';
import { createHurt } from './hurt';
import type { CombatCity } from './state';

/** Where the joints of somebody who stands are; the right side mirrors the left. */
const JOINTS: Record<string, [x: number, y: number, z: number]> = {
  Hips: [0, 0.95, 0],
  Spine: [0, 1.05, 0],
  Spine1: [0, 1.17, 0],
  Spine2: [0, 1.3, 0],
  Neck: [0, 1.45, 0],
  Head: [0, 1.55, 0.02],
  LeftShoulder: [0.06, 1.42, 0],
  LeftArm: [0.18, 1.42, 0],
  LeftForeArm: [0.24, 1.15, 0],
  LeftHand: [0.27, 0.9, 0.03],
  LeftUpLeg: [0.09, 0.92, 0],
  LeftLeg: [0.1, 0.5, 0.02],
  LeftFoot: [0.1, 0.08, 0],
  LeftToeBase: [0.1, 0.02, 0.12],
};

function skeleton(): Group {
  const bones = new Map<string, Bone>();
  for (const name of ['Hips', ...Object.keys(PARENT)]) {
    const [x, y, z] = JOINTS[name.replace('Right', 'Left')];
    const bone = new Bone();
    bone.name = name;
    bone.position.set(name.startsWith('Right') ? -x : x, y, z);
    bones.set(name, bone);
  }
  const root = new Group();
  for (const [name, bone] of [...bones].reverse()) {
    const parent = bones.get(PARENT[name as keyof typeof PARENT]);
    if (parent) bone.position.sub(parent.position);
    (parent ?? root).add(bone);
  }
  return root;
}

/** Somebody with a skeleton and a clip player whose clips hold still; without `bones`, a figure that can't be posed. */
export function passer(x: number, z: number, bones = true): PedRecord {
  const o = new Group();
  const body = new Group();
  o.add(body);
  body.add(bones ? skeleton() : new Object3D());
  o.position.set(x, 0, z);
  const anim = { name: '', play: vi.fn(() => true), update: vi.fn(), speed() {}, left: () => 1 };
  const still = { gait: 0, walkW: 0, sitW: 0, wait: 0, mv: 1, stop: 0, idle: 'Idle_Loop' };
  return {
    ...{ o, body, speed: 1.2, phase: 'walk', path: [new Vector3(9, 0, 9)], ...still },
    anim: bones ? (anim as unknown as Anim) : undefined,
  };
}

/** `run` says whether there is a way to flee. */
export function street(peds: PedRecord[], { run = true, walls = [] as Collider[] } = {}) {
  const D = {
    world: new Group(),
    peds,
    HURT: {},
    colliders: () => walls,
    groundL: () => 0,
    bubble: vi.fn(),
    pedRelease: vi.fn(),
    pedFlee: vi.fn((p: PedRecord) => {
      if (run) p.path = [new Vector3(20, 0, 20)];
      return run;
    }),
  };
  const player = { pos: new Vector3(0, 0, 0) };
  const OFF = { x: 0, y: 0, z: 0 };
  const camera = new Object3D();
  const ctx = { D: () => D as unknown as CombatCity, OFF, player, camera: camera as never };
  return { D, player, ctx, ...createHurt(ctx, vi.fn()) };
}
