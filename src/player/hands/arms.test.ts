// The shipped arm model, posed.
import { readFileSync } from 'node:fs';
import { Vector3 } from 'three';
import { expect, test } from 'vitest';
import { type ArmModelFile, createArms, type Side } from './arms';

/**
 * The path is relative, so the tests have to run from the project's root.
 */
const file = (ending: string) => readFileSync(`public/models/player/arms.${ending}`);
const header: ArmModelFile = JSON.parse(file('json').toString());
const bytes = file('wasm');
/**
 * Node may keep a file's bytes inside a larger shared buffer, so just the file's own part is
 * copied out.
 */
const data = bytes.buffer.slice(bytes.byteOffset, bytes.byteOffset + bytes.length) as ArrayBuffer;
/**
 * Shared by all tests. `pose` moves its bones, so a test must pose the arm before it reads them.
 */
const arms = createArms(header, data);
const SIDES: Side[] = ['R', 'L'];

const bone = (name: string) => {
  const found = arms.bones.find((b) => b.name === name);
  if (!found) throw new Error(name);
  return found;
};
/** How the hand is held in the model, seen as the player sees it. */
const held = (side: Side) => {
  const { y, n } = header.rest[side];
  // Half a turn about the y axis, from the model's frame to the player's.
  const around = ([a, b, c]: number[]) => new Vector3(-a, b, -c);
  return { y: around(y), n: around(n) };
};

test('every vertex hangs on bones that are there, with its whole weight', () => {
  for (const { geometry } of [arms.skin, arms.sleeve]) {
    const { position, skinIndex, skinWeight } = geometry.attributes;
    const last = Math.max(...(geometry.index?.array ?? []));
    expect(last).toBeLessThan(position.count);
    for (let i = 0; i < position.count; i++) {
      let sum = 0;
      for (let k = 0; k < 4; k++) {
        sum += skinWeight.getComponent(i, k);
        // Holds for slots of no weight too, as their index is looked up all the same.
        expect(skinIndex.getComponent(i, k)).toBeLessThan(48);
      }
      // With less than the whole weight, skinning would pull the vertex towards the origin.
      expect(sum).toBeCloseTo(1, 3);
    }
  }
});

test.each(SIDES)('posed as it was modelled, arm %s is the modelled arm', (side) => {
  const { S, E, W } = arms.rest[side];
  const { y, n } = held(side);
  expect(Math.sign(S.x)).toBe(side === 'R' ? 1 : -1);
  // A grip of 0.3 is how far the modelled hand is closed; another value would move the finger
  // bones off their places.
  arms.pose(side, S, E, W, y, n, 0.3);
  for (const { name, position, userData } of arms.bones)
    if (name.endsWith(side)) expect(position.distanceTo(userData.head), name).toBeLessThan(0.02);
});

test.each(SIDES)('hand %s reaches its wrist and closes towards its palm', (side) => {
  const { L1, L2 } = arms.rest[side];
  const S = new Vector3(0.2, -0.3, 0);
  // Both directions have length 1 (0.6² + 0.8² = 1), so the elbow and wrist lie exactly one bone
  // length on and can be reached.
  const E = S.clone().add(new Vector3(0, -0.6, -0.8).multiplyScalar(L1));
  const T = E.clone().add(new Vector3(0, 0.6, -0.8).multiplyScalar(L2));
  const y = new Vector3(0, 0, -1);
  // The palms face each other: -x for the right hand, +x for the left.
  const n = new Vector3(side === 'R' ? -1 : 1, 0, 0);
  const tip = (grip: number) => {
    const wrist = arms.pose(side, S, E, T, y, n, grip);
    expect(wrist.distanceTo(T)).toBeLessThan(0.05);
    expect(bone(`lowerarm01.${side}`).position.distanceTo(E)).toBeLessThan(1e-4);
    // The copy matters: `sub` on the bone's own position would move the bone, and the next pose
    // would overwrite the result.
    return bone(`finger3-3.${side}`).position.clone().sub(wrist);
  };
  const [open, rest, fist] = [0, 0.3, 1].map(tip);
  // Closing draws the fingertip back by more than 3 cm along the fingers and, below, more than 2
  // cm towards the palm.
  expect(open.dot(y)).toBeGreaterThan(fist.dot(y) + 0.03);
  expect(fist.dot(n)).toBeGreaterThan(open.dot(n) + 0.02);
  expect(rest.dot(n)).toBeGreaterThan(open.dot(n));
});

test('a straight arm stays well defined', () => {
  const { L1, L2 } = arms.rest.R;
  const at = (z: number) => new Vector3(0.2, -0.3, -z);
  // Shoulder, elbow and wrist in one line leave no plane for the elbow to bend in, a case where a
  // direction of zero length easily turns into NaN.
  arms.pose('R', at(0), at(L1), at(L1 + L2), new Vector3(0, 0, -1), new Vector3(-1, 0, 0), 0.5);
  for (const b of arms.bones) expect(b.matrix.elements.every(Number.isFinite), b.name).toBe(true);
});

test('a file cut short is refused', () => {
  // The header still describes the whole file, so half the data must throw on creation and not
  // give a broken mesh.
  expect(() => createArms(header, data.slice(0, data.byteLength / 2))).toThrow();
});
