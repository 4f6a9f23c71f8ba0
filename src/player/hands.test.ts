// The hands with a renderer that only keeps a record of what it is told.
import {
  BoxGeometry,
  Group,
  type InstancedMesh,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  Object3D,
  PerspectiveCamera,
  Sprite,
  Vector3,
  type WebGLRenderer,
} from 'three';
import { beforeEach, expect, test, vi } from 'vitest';
import { createHands, type HandsApi, type HandsState } from './hands';

/**
 * Shared by all tests; `drawn` empties it before it renders, so that afterwards it holds the calls
 * of that one pass.
 */
const told: string[] = [];
const renderer = {
  autoClear: true,
  clearDepth: () => told.push('clear depth'),
  // Reads `autoClear` at the moment of drawing, which shows what the hands set it to before they
  // put it back.
  render: () => told.push(`draw, clearing: ${renderer.autoClear}`),
};
/**
 * With this view `SIDE` allows a free hand about 0.39 m to either side: 0.34 / 0.866.
 */
const camera = new PerspectiveCamera(60, 2, 0.05, 80);
const player = { pos: new Vector3(), yaw: 0, pitch: 0, bob: 0, crouch: 0 };
let hands: HandsApi;

beforeEach(() => {
  // With the shape hands nothing has to be loaded.
  vi.stubGlobal('location', { search: '?stareRece' });
  told.length = 0;
  Object.assign(player, { yaw: 0, pitch: 0 });
  // Away from the origin and turned, so that mixing up the world's frame and the camera's shows in
  // the results.
  camera.position.set(2, 1.6, 1);
  camera.rotation.set(0, 0.5, 0, 'YXZ');
  camera.updateMatrixWorld();
  hands = createHands({ renderer: renderer as unknown as WebGLRenderer, camera });
});

function wait(seconds: number, state: Partial<HandsState> = {}) {
  // Runs whole frames of 0.02 s, short enough not to be cut by `LONGEST`. The tiny margin keeps
  // rounding from adding a frame: 0.1 s is 5 frames.
  for (let t = 0; t < seconds - 1e-6; t += 0.02)
    hands.update(0.02, { show: true, player, moving: false, run: false, carry: null, ...state });
}

const drawn = () => {
  told.length = 0;
  hands.render();
  return told.length > 0;
};

function crate(size: number) {
  const thing = new Group();
  // Shifted up by half its size, so that the thing's origin is at the middle of its bottom.
  thing.add(new Mesh(new BoxGeometry(size, size, size).translate(0, size / 2, 0), new MeshBasicMaterial()));
  thing.position.copy(camera.localToWorld(new Vector3(0, -0.3, -0.75)));
  // The same turn as the camera's, so the box is seen square on and its width is `size`.
  thing.rotation.y = 0.5;
  return thing;
}

test('the second pass clears depth only, and is left out while nothing is to be seen', () => {
  wait(0.1);
  // Hands start lowered at -0.75, below `UNSEEN`, and nothing keeps them busy.
  expect(drawn()).toBe(false);
  wait(1, { carry: { obj: crate(0.1), target: null } });
  expect(drawn()).toBe(true);
  expect(told).toEqual(['clear depth', 'draw, clearing: false']);
  expect(renderer.autoClear).toBe(true);
  // Long enough for the empty hands to sink out of view; until then they would still be drawn.
  wait(1);
  expect(drawn()).toBe(false);
  wait(0.5, { carry: { obj: crate(0.1), target: null } });
  // Here the hands are still up, so it is `show` alone that stops the drawing, at once.
  wait(0.02, { show: false });
  expect(drawn()).toBe(false);
});

/** How high the wrists are, the right one first. */
function wrists() {
  // The shape hands draw both cuffs as instances of one torus, which is how they are found.
  const cuffs = hands.scene
    .getObjectsByProperty('isInstancedMesh', true)
    .find((o) => (o as InstancedMesh).geometry.type === 'TorusGeometry') as InstancedMesh;
  return [0, 1].map((i) => {
    cuffs.getMatrixAt(i, at);
    // The height in the matrix's translation, in the camera's frame.
    return at.elements[13];
  });
}
const at = new Matrix4();

test('beside a small thing in the right hand the left one stays away; a large one takes both', () => {
  wait(1, { carry: { obj: crate(0.1), target: null } });
  // One digit means within 0.05. The left wrist is at the height of `LOWERED`.
  expect(wrists()).toEqual([expect.closeTo(-0.33, 1), expect.closeTo(-0.75, 1)]);
  wait(1, { carry: { obj: crate(0.4), target: null } });
  expect(Math.min(...wrists())).toBeGreaterThan(-0.5);
});

test('an action shows the right hand and takes it away again', () => {
  hands.play('pour');
  wait(0.5);
  expect([hands.busy, drawn()]).toEqual([true, true]);
  // Time for the action to end and then for the hand to sink; `busy` goes first, the drawing
  // later.
  wait(1.6);
  expect([hands.busy, drawn()]).toEqual([false, false]);
});

test('an empty hand waters with a can, and one that holds something without', () => {
  const can = hands.scene.getObjectByName('watering') ?? expect.fail();
  hands.play('pour');
  wait(0.5);
  expect(can.visible).toBe(true);
  // The spout points ahead and down.
  const spout = new Vector3(0, -0.012, -0.235).applyMatrix4(
    can.matrixWorld.compose(can.position, can.quaternion, can.scale),
  );
  // The matrix is put together by hand above, since this renderer updates none. Smaller z is
  // further ahead.
  expect(spout.z).toBeLessThan(can.position.z);
  expect(spout.y).toBeLessThan(can.position.y - 0.1);
  wait(1.5);
  expect(drawn()).toBe(false);
  // Must come before `play`, which decides there and then whether the can is shown.
  hands.setHeld(new Object3D());
  hands.play('pour');
  wait(0.5);
  expect(can.visible).toBe(false);
});

test('what is held is seen in the world where the hand is, and leaves when it is replaced', () => {
  const [bat, gun] = [new Object3D(), new Object3D()];
  // An unknown pose falls back to the idle one.
  hands.setHeld(bat, { pose: 'no such pose' });
  wait(2);
  const place = hands.heldWorld(new Vector3());
  const seen = place && camera.worldToLocal(place);
  expect(seen?.x).toBeGreaterThan(0.1);
  expect(seen?.z).toBeLessThan(-0.4);
  hands.setHeld(gun);
  expect([bat.parent, gun.parent, hands.held]).toEqual([null, hands.scene, gun]);
  hands.setHeld(null);
  expect([gun.parent, hands.held, hands.heldWorld(new Vector3())]).toEqual([null, null, null]);
});

test('the bag hangs from the right hand and swings when the player turns', () => {
  hands.setBag('papbin');
  wait(2);
  const bag = hands.scene.children.find((o) => o.scale.x === 0.75);
  // A copy, as the bag's own quaternion changes while it swings.
  const still = bag?.quaternion.clone();
  // Only the player's record turns, not the camera, so the swing must come from the sway.
  player.yaw = 0.6;
  wait(0.1);
  expect(bag && still?.angleTo(bag.quaternion)).toBeGreaterThan(0.01);
  expect(hands.bag).toBe('papbin');
  hands.setBag(null);
  expect([bag?.parent, hands.bag, hands.bagWorld()]).toEqual([null, null, null]);
});

test('turning round while the hands are away does not jerk them', () => {
  hands.setHeld(new Object3D());
  wait(2);
  const before = hands.heldWorld(new Vector3());
  // The turn falls into a frame that is not shown, in which `update` only makes the sway forget.
  // The two frames after it may move the object less than 2 mm.
  player.yaw = 2;
  wait(0.02, { show: false });
  wait(0.04);
  // Should the place be missing, the origin stands in, which is far enough off to fail.
  expect(before?.distanceTo(hands.heldWorld(new Vector3()) ?? new Vector3())).toBeLessThan(0.002);
});

test('a thing with a sign that turns to the player is carried like any other', () => {
  const shelf = crate(0.4);
  const sign = new Sprite();
  sign.position.y = 0.3;
  // As a child of the carried group the sign is met by whatever measures the group, though it is
  // no mesh.
  shelf.add(sign);
  wait(1, { carry: { obj: shelf, target: null } });
  expect(drawn()).toBe(true);
});
