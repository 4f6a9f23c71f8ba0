/*
 * Tests picking up, carrying and setting down with real three.js objects, but without drawing a
 * frame. Each test starts with an empty scene that has only a floor, registers things through the
 * helpers, points the camera and asks for the preview. The preview is worked out afresh from the
 * camera, the held thing and the obstacles at each `update`, so a test may change any of these and
 * ask again. Sizes are in metres and chosen close to the limits, so small changes to them can turn
 * a result round.
 */
import {
  Box3,
  BoxGeometry,
  CylinderGeometry,
  Group,
  Mesh,
  MeshStandardMaterial,
  PerspectiveCamera,
  Scene,
  Vector3,
} from 'three';
import { beforeEach, expect, test, vi } from 'vitest';
import { plate, unseen } from '../room/targets';
import { createCarry } from './carry';
import type { Collider, Movable, MovableOptions, SurfaceOptions } from './types';

/**
 * Counts as drawn, in contrast to `unseen()`, which is for boxes that only serve aiming. It is
 * shared by nearly all bodies, so a glow written into it would show on everything.
 */
const stone = new MeshStandardMaterial();

let scene: Scene;
let camera: PerspectiveCamera;
let colliders: Collider[];
let walls: Collider[];
let carry: ReturnType<typeof createCarry>;
const onChange = vi.fn();
const canPlace = vi.fn();

beforeEach(() => {
  scene = new Scene();
  camera = new PerspectiveCamera(70, 16 / 9, 0.03, 100);
  colliders = [];
  walls = [];
  onChange.mockReset();
  canPlace.mockReset().mockReturnValue(true);
  // `colliders` is handed over as the array itself, so the tests see the engine's changes in it.
  // `walls` is read through a function and can be filled later.
  carry = createCarry({ scene, camera, colliders, blockers: () => walls, onChange, canPlace });
  slab(scene, 20, 20, 0, { name: 'podłoga', floor: true });
});

/** An invisible plate whose top is at `y`. */
function slab(parent: Group | Scene, w: number, d: number, y: number, opt: SurfaceOptions) {
  const mesh = plate(w, d, 0, y, 0);
  parent.add(mesh);
  return carry.registerSurface(mesh, opt);
}

function thing(w: number, h: number, d: number, at: [number, number, number], opt: MovableOptions = {}) {
  const obj = new Group();
  const body = new Mesh(new BoxGeometry(w, h, d), stone);
  // Raised by half its height, so the group's origin lies at the foot and `at` says where the
  // thing stands.
  body.position.y = h / 2;
  obj.add(body);
  obj.position.set(...at);
  scene.add(obj);
  return carry.registerMovable(obj, { kind: 'item', ...opt });
}

/** A table of 1 × 0.6 m, 0.75 m high, with its top. */
function table(x: number, z: number, opt: MovableOptions = {}) {
  const obj = new Group();
  const body = new Mesh(new BoxGeometry(1, 0.75, 0.6), stone);
  body.position.y = 0.375;
  obj.add(body);
  // Has to hang under the table before the table is registered: `registerMovable` marks the parts
  // that are there at that moment, and that is how the top comes to belong to the table.
  slab(obj, 1, 0.6, 0.75, { name: 'Stolik' });
  obj.position.set(x, 0, z);
  scene.add(obj);
  return carry.registerMovable(obj, { kind: 'furniture', name: 'Stolik', ...opt });
}

function look(from: [number, number, number], at: [number, number, number]) {
  camera.position.set(...from);
  camera.lookAt(new Vector3(...at));
}

const EYE: [number, number, number] = [0, 1.62, 0];

/**
 * Recomputes the target first, since it is good only until the next `update`. Tests that expect no
 * target call `update` themselves, because this throws.
 */
function preview() {
  carry.update();
  if (!carry.target) throw new Error('no preview');
  return carry.target;
}

test('a thing lands where the preview showed it, with its turn kept relative to the view', () => {
  const jar = thing(0.1, 0.17, 0.1, [0.3, 0, -1]);
  jar.obj.rotation.y = 0.4;
  look(EYE, [0.3, 0, -1]);
  // With the order YXZ the y angle is the pure heading, whatever the tilt of the view. `pick`
  // remembers the thing's turn against that heading, so the difference has to be the same after
  // looking elsewhere.
  const turn = jar.obj.rotation.y - camera.rotation.reorder('YXZ').y;
  expect(carry.lookMovable()).toBe(jar);
  expect(carry.pick(jar)).toBe(true);
  look(EYE, [-1, 0, -0.2]);
  const { x, y, z, ry } = preview();
  expect(new Vector3(x, y, z).distanceTo(new Vector3(-1, 0, -0.2))).toBeLessThan(0.001);
  expect(ry - camera.rotation.reorder('YXZ').y).toBeCloseTo(turn);
  const shown = jar.obj.position.clone();
  expect(carry.place()).toBe(true);
  expect(jar.obj.position).toEqual(shown);
  expect(jar.obj.rotation.y).toBeCloseTo(ry);
  expect(jar.surface).toBe('podłoga');
  expect(onChange.mock.calls.map(([event]) => event)).toEqual(['pick', 'place']);
});

test('turning comes full circle, and the grid is 5 cm', () => {
  const jar = thing(0.1, 0.17, 0.1, [0.3, 0, -1]);
  carry.pick(jar);
  look(EYE, [0.437, 0, -1.219]);
  const { ry } = preview();
  carry.rotate();
  expect(preview().ry).toBeCloseTo(ry + Math.PI / 2);
  // Six steps of 15 degrees undo the quarter turn.
  for (let i = 0; i < 6; i++) carry.rotateFine(-1);
  expect(preview().ry).toBeCloseTo(ry);
  carry.grid = true;
  // 0.437 / 0.05 is 8.74, so it goes to the ninth line at 0.45; -1.219 goes to -1.2.
  expect(preview().x).toBeCloseTo(0.45);
  expect(preview().z).toBeCloseTo(-1.2);
});

// All three reasons to refuse hold at once at the start. Taking away the foremost each time brings
// up the next: a thing in the way, then a wall, then the answer of `canPlace`.
test('refusals come in their order', () => {
  const held = thing(0.2, 0.2, 0.2, [0, 0, 1]);
  const box = thing(0.4, 0.3, 0.4, [0, 0, -1.2], { kind: 'box', name: 'Karton: nasiona' });
  walls.push({ x0: -0.5, x1: 0.5, z0: -2, z1: -1 });
  canPlace.mockReturnValue('nie tutaj');
  carry.pick(held);
  look(EYE, [0, 0, -1.2]);
  expect(preview()).toMatchObject({ ok: false, why: 'zawadza: karton nasiona' });
  expect(carry.place()).toBe(false);
  expect(carry.held).toBe(held);
  // A flying thing no longer takes up its place, so the wall behind it becomes the reason.
  box.flying = true;
  expect(preview().why).toBe('zawadza: ściana albo mebel');
  walls.length = 0;
  expect(preview().why).toBe('nie tutaj');
  canPlace.mockReturnValue(true);
  expect(preview()).toMatchObject({ ok: true, why: undefined });
});

test('no thing is put through a board above, or through what the room itself shows', () => {
  const shelf = new Group();
  for (const y of [0.6, 1.1]) slab(shelf, 2, 0.4, y, { name: `półka ${y}` });
  shelf.position.set(0, 0, -1);
  shelf.rotation.y = Math.PI;
  scene.add(shelf);
  // In the shelf's own coordinates. After the half turn below, x from 0.5 to 0.7 lies at -0.7 to
  // -0.5 in the world.
  const rooms = [new Box3(new Vector3(0.5, 0.6, -0.1), new Vector3(0.7, 0.9, 0.1))];
  carry = createCarry({ scene, camera, clutter: [{ on: shelf, rooms }] });
  // The boards were registered with the former engine, and the new one knows none of them. The
  // options are still in each plate's user data. The floor is not carried over.
  shelf.traverse((o) => o instanceof Mesh && carry.registerSurface(o, o.userData.surface));
  const at = (x: number, y: number) => {
    look([x, y + 0.3, 0], [x, y, -1]);
    return preview();
  };
  // There are 0.5 m between the boards: 0.45 fits, while 0.55 further down does not. On the upper
  // board nothing is above it but the ceiling.
  carry.hold(thing(0.3, 0.45, 0.3, [0, 0, 2]));
  expect(at(0, 0.6).ok).toBe(true);
  // The shelf is turned round.
  expect(at(-0.6, 0.6).why).toBe('zawadza: inna rzecz');
  expect(at(0.6, 0.6).ok).toBe(true);
  carry.hold(thing(0.3, 0.55, 0.3, [0, 0, 2]));
  expect(at(0, 0.6).why).toBe('za wysokie na tę półkę');
  expect(at(0, 1.1).ok).toBe(true);
  // Would reach up to 1.1 + 1.65 = 2.75 m.
  carry.hold(thing(0.3, 1.65, 0.3, [0, 0, 2]));
  // There is a ceiling.
  expect(at(0, 1.1).ok).toBe(false);
});

test('a centimetre of overlap is no obstacle, more is', () => {
  const held = thing(0.2, 0.2, 0.2, [0, 0, 1]);
  thing(0.2, 0.2, 0.2, [0, 0, -1], { name: 'Lampa' });
  carry.pick(held);
  // Both things are 0.2 wide, so centres 0.191 apart overlap by 9 mm, and 0.188 apart by 12 mm.
  // The tiny step in z gives the downward view a heading, on which the held thing's turn depends.
  look([0.191, 1.62, -1], [0.191, 0, -1.00001]);
  expect(preview().ok).toBe(true);
  look([0.188, 1.62, -1], [0.188, 0, -1.00001]);
  expect(preview().why).toBe('zawadza: Lampa');
});

test('a round thing takes the same room whichever way it is turned', () => {
  const jar = new Group();
  jar.add(new Mesh(new CylinderGeometry(0.05, 0.05, 0.15, 32), stone));
  // An eighth of a turn is where a box drawn around the jar would be widest, about 0.141 instead
  // of 0.1.
  jar.rotation.y = Math.PI / 4;
  scene.add(jar);
  const { x0, x1 } = carry.footprint(jar);
  expect(x1 - x0).toBeCloseTo(0.1, 3);
});

test('on a top: not in the way of itself, walls do not count, beyond the edge it tips', () => {
  table(0, -1.2);
  const jar = thing(0.1, 0.17, 0.1, [1, 0, 1]);
  // Covers the whole table. Walls only matter for what is set down on the floor.
  walls.push({ x0: -2, x1: 2, z0: -3, z1: -0.5 });
  carry.pick(jar);
  look(EYE, [0.2, 0.75, -1.2]);
  expect(preview()).toMatchObject({ ok: true, floor: false, edge: false, surface: { name: 'Stolik' } });
  // 2 mm above the top at 0.75.
  expect(jar.obj.position.y).toBeCloseTo(0.752);

  // Past the far edge there is no floor within reach; 0.8 of the half width is the limit.
  carry.surfMeshes[0].visible = false;
  look(EYE, [0, 0.75, -1.539]);
  expect(preview()).toMatchObject({ ok: true, edge: true });
  look(EYE, [0, 0.75, -1.541]);
  carry.update();
  expect(carry.target).toBeNull();
  look(EYE, [0, 0.75, -1.52]);
  // At -1.52 it could still tip off, but such a thing is not offered the edge at all. Without a
  // target `place` does nothing.
  jar.noEdge = true;
  carry.update();
  expect(carry.target).toBeNull();
  expect(carry.place()).toBe(false);
});

test('half of a thing has to lie on the top, but beyond the edge it may tip off', () => {
  table(0, -1.2);
  // In the middle, 1 × 0.6 of its 1.1 × 1 m is borne, about 55%. Moved 0.2 aside it is roughly
  // 0.85 × 0.6, or 46%, leaving out the slight turn with the view. At 0.6 its middle is past the
  // edge at 0.5, and the rule of half no longer applies.
  const held = thing(1.1, 0.1, 1, [0, 0, 2]);
  carry.pick(held);
  look(EYE, [0, 0.75, -1.2]);
  expect(preview()).toMatchObject({ ok: true, why: undefined });
  look(EYE, [0.2, 0.75, -1.2]);
  expect(preview()).toMatchObject({ ok: false, why: 'za mały blat' });
  look(EYE, [0.6, 0.75, -1.2]);
  expect(preview()).toMatchObject({ ok: true, edge: true });
});

test('what stands on a thing holds it down, unless it rides along or stands one shelf higher', () => {
  const rack = table(0, -1.2, { carries: (m: Movable) => m.id === 'rider' });
  // Stands inside the table's footprint, well below the top. The rider above it is too high to be
  // standing on it, so the jar can be taken, yet the jar itself keeps the rack from being lifted.
  const jar = thing(0.1, 0.17, 0.1, [0, 0.1, -1.2]);
  thing(0.1, 0.17, 0.1, [0, 0.752, -1.2], { id: 'rider' });
  expect(carry.pick(jar)).toBe(true);
  carry.cancel();
  expect(carry.pick(rack)).toBe('busy');
  carry.unregister(jar);
  expect(carry.pick(rack)).toBe(true);
  look(EYE, [0, 0, -1.5]);
  expect(preview().ok).toBe(true);
});

test('of two things that lean against each other one can be taken', () => {
  const long = thing(0.92, 0.21, 0.38, [-0.3, 0.33, -1.2]);
  const short = thing(0.46, 0.34, 0.38, [0, 0.165, -1.2]);
  for (const { obj } of [long, short]) obj.rotation.z = 0.8;
  // The things were turned after they were registered, so their world matrices have to be brought
  // up to date before they are compared.
  scene.updateMatrixWorld();
  // If each counted as standing on the other, `pick` would answer "busy" for both and neither
  // could ever be moved.
  expect([long, short].map((m) => carry.onTop(m).length)).not.toEqual([1, 1]);
});

test('what lies on its side under a table does not hold it down', () => {
  const desk = table(0, -1.2);
  // Tipped over, it is 0.07 high and lies between 0.002 and 0.072, within the table's footprint.
  thing(0.07, 0.17, 0.07, [0.1, 0.037, -1.2]).obj.rotation.z = Math.PI / 2;
  scene.updateMatrixWorld();
  expect(carry.pick(desk)).toBe(true);
});

test('whoever looks into a case with a jar means its shelf, not the top behind it', () => {
  table(0, -1.2);
  const box = new Group();
  box.add(new Mesh(new BoxGeometry(0.5, 0.25, 0.26), unseen()));
  slab(box, 0.33, 0.1, 0.03, { name: 'Gablota', cse: true, room: 0.19 });
  box.position.set(0, 0.75, -1.1);
  box.rotation.y = Math.PI / 2;
  scene.add(box);
  carry.registerMovable(box, { kind: 'furniture', name: 'Gablota' });
  const jar = thing(0.1, 0.17, 0.1, [1, 0, 1]);
  carry.pick(jar);
  // Anything else goes where the crosshair meets a top.
  look([0, 1.11, 0.2], [0, 0.79, -1.265]);
  expect(preview().surface.name).toBe('Stolik');
  // The view stays the same; only the type decides that the case now comes first. The place is
  // then drawn back to the shelf's far end, the nearest point to the aim.
  jar.type = 'jar';
  // Turned as it is, the shelf is 0.1 wide and 0.33 deep, from -1.265 to -0.935.
  expect(preview()).toMatchObject({ ok: true, surface: { cse: true }, y: expect.closeTo(0.78) });
  expect(carry.target?.z).toBeCloseTo(-1.265);
  look([0, 1.6, -0.6], [0, 0.78, -1]);
  expect(preview()).toMatchObject({ surface: { cse: true }, z: expect.closeTo(-1) });
  // Over it, and past it.
  look([0, 1.6, 0.2], [0, 1.2, -0.95]);
  carry.update();
  expect(carry.target?.surface.cse).toBeUndefined();
  // Passes beside the case, which after its turn is only 0.13 wide on each side of its middle.
  look([0.3, 1.6, 0.2], [0.2, 0.75, -0.95]);
  expect(preview().surface.name).toBe('Stolik');
});

test('a jar goes into a case that stands in a rack', () => {
  const rack = new Group();
  // Encloses the whole case, yet neither box may count as an obstacle to a jar that goes onto the
  // shelf inside.
  rack.add(new Mesh(new BoxGeometry(1, 2.4, 0.6), unseen()));
  scene.add(rack);
  rack.position.set(0, 0, -1.2);
  carry.registerMovable(rack, { kind: 'furniture', name: 'Regał' });
  const box = new Group();
  box.add(new Mesh(new BoxGeometry(0.5, 0.5, 0.3), unseen()));
  slab(box, 0.4, 0.2, 0, { name: 'Gablota', cse: true });
  box.position.set(0, 0.8, -1.2);
  scene.add(box);
  carry.registerMovable(box, { kind: 'furniture', name: 'Gablota' });
  carry.pick(thing(0.1, 0.17, 0.1, [1, 0, 1]));
  look(EYE, [0, 0.8, -1.2]);
  expect(preview()).toMatchObject({ ok: true, owner: box, surface: { cse: true } });
});

test('the aim passes through boxes for aiming and glass, but not through solid things', () => {
  const shown = new Group();
  const glass = new Mesh(new BoxGeometry(0.8, 1.5, 0.4), stone);
  // The name marks a part that is drawn but lets the aim through.
  glass.name = 'pick';
  shown.add(glass, new Mesh(new BoxGeometry(0.8, 1.5, 0.4), unseen()));
  shown.position.set(0, 1.5, -1);
  scene.add(shown);
  const display = carry.registerMovable(shown, { kind: 'furniture' });
  const jar = thing(0.1, 0.17, 0.1, [0, 1.55, -1]);
  // Its front is at z = -1.75, 0.95 behind the pane at -0.8 and so past the half metre. At z = -3
  // the front is 2.75 away, beyond the reach of 2.6.
  const far = thing(0.5, 1, 0.5, [0, 1.2, -2]);
  look(EYE, [0, 1.62, -1]);
  expect(carry.lookMovable()).toBe(jar);
  carry.unregister(jar);
  // More than half a metre behind the pane: it is the pane that is aimed at.
  expect(carry.lookMovable()).toBe(display);
  shown.visible = false;
  expect(carry.lookMovable()).toBe(far);
  far.obj.position.z = -3;
  expect(carry.lookMovable()).toBeNull();
});

test('only what is held glows, and its own materials come back', () => {
  // A part may have a list of materials. Each needs a copy of its own to glow, as the second one
  // here also dresses other things.
  const metal = [new MeshStandardMaterial({ emissive: '#000102' }), stone];
  const jar = thing(0.1, 0.17, 0.1, [0, 0, -1]);
  const lid = new Mesh(new BoxGeometry(0.1, 0.02, 0.1), metal);
  jar.obj.add(lid);
  carry.pick(jar);
  look(EYE, [0, 0, -1]);
  carry.update();
  // The copy worn during the carrying. It is kept to check at the end that its own glow has been
  // put back as well.
  const worn = lid.material[0];
  expect(worn.emissive.getHexString()).toBe('2a6a2a');
  expect(metal[0].emissive.getHexString()).toBe('000102');
  // A component that refills the jar meanwhile keeps what it has put on.
  const other = new MeshStandardMaterial();
  const [body] = jar.obj.children as Mesh[];
  body.material = other;
  carry.update();
  expect(body.material).not.toBe(other);
  carry.place();
  expect(body.material).toBe(other);
  expect(lid.material).toEqual(metal);
  expect(worn.emissive.getHexString()).toBe('000102');
});

test('walkers are blocked by what stands, not by what is held or by an open door', () => {
  const obj = new Group();
  const door = new Group();
  door.name = 'doorPivot';
  const leaf = new Mesh(new BoxGeometry(0.8, 1.5, 0.01), stone);
  leaf.position.x = 0.4;
  door.add(leaf);
  door.position.set(-0.4, 0.8, 0.2);
  // Open by about 100 degrees, so the leaf stands out in front of the body. The footprint expected
  // below is that of the body alone.
  door.rotation.y = -1.75;
  obj.add(new Mesh(new BoxGeometry(0.8, 1.5, 0.4), stone), door);
  scene.add(obj);
  const display = carry.registerMovable(obj, { id: 'f1', kind: 'furniture' });
  expect(colliders).toEqual([
    {
      x0: expect.closeTo(-0.4),
      x1: expect.closeTo(0.4),
      z0: expect.closeTo(-0.2),
      z1: expect.closeTo(0.2),
      mov: 'f1',
    },
  ]);
  carry.pick(display);
  expect(colliders).toEqual([]);
  carry.cancel();
  expect(colliders).toHaveLength(1);
  // The footprint is measured again at the new place: 2 - 0.4 = 1.6.
  carry.restorePose('f1', [2, 0, 0], 0);
  expect(colliders[0].x0).toBeCloseTo(1.6);
  carry.unregister(display);
  expect(colliders).toEqual([]);
  expect(obj.parent).toBeNull();
});

test('a thing out of the pocket leaves the world when it is put back, one from a shelf returns', () => {
  const shelf = new Group();
  shelf.position.set(1, 0, 0);
  scene.add(shelf);
  const can = thing(0.06, 0.1, 0.06, [0, 1, 0]);
  // Now at x = 0 within the shelf, which is x = 1 in the world. Picking it up hangs it under the
  // scene without moving it, and putting it back restores the parent together with the position
  // inside it.
  shelf.add(can.obj);
  carry.pick(can);
  expect(can.obj.parent).toBe(scene);
  expect(can.obj.position.x).toBe(1);
  const jar = thing(0.1, 0.17, 0.1, [0, 0, -1]);
  // Full hands are emptied first: the can goes home without an event. The jar was held without a
  // home, so `cancel` takes it out of the world, while `release` leaves it in the scene.
  carry.hold(jar);
  expect(can.obj.parent).toBe(shelf);
  expect(can.obj.position.x).toBe(0);
  carry.cancel();
  expect(jar.obj.parent).toBeNull();
  expect(onChange).toHaveBeenLastCalledWith('cancel', jar);
  carry.hold(jar);
  expect(carry.release()).toBe(jar);
  expect(jar.obj.parent).toBe(scene);
  expect(carry.stow()).toBeNull();
});

test('what lay on its side comes back standing, and not in the air', () => {
  // On its side the box reaches 0.2 below its origin, so it lies on the ground at y = 0.2. That
  // depth is taken off when it is picked up; otherwise it would come back standing 0.2 in the air.
  const box = thing(0.4, 0.3, 0.4, [0, 0.2, -1], { kind: 'box' });
  box.obj.rotation.z = Math.PI / 2;
  carry.remCol(box);
  carry.addCol(box);
  carry.pick(box);
  carry.cancel();
  expect(carry.footprint(box.obj)).toMatchObject({ y0: expect.closeTo(0), y1: expect.closeTo(0.3) });
});

test('a round thing that lay on its side does not come back into the ground, though its box for aiming has corners', () => {
  const drum = thing(0.4, 0.3, 0.4, [0, 0.2, -1]);
  const [box] = drum.obj.children as Mesh[];
  box.material = unseen();
  drum.obj.add(new Mesh(new CylinderGeometry(0.2, 0.2, 0.3, 32).translate(0, 0.15, 0), stone));
  // In the order ZYX the drum is first spun about its own axis and then tipped. The corners of the
  // aiming box then reach 0.283 below the origin, the drum itself only 0.2. Measured by the
  // corners, it would return at about -0.083.
  drum.obj.rotation.set(0, Math.PI / 4, Math.PI / 2, 'ZYX');
  carry.pick(drum);
  carry.cancel();
  expect(drum.obj.position.y).toBeCloseTo(0);
});

test('automatic ids pass by the numbered ones that callers give', () => {
  const ids = ['m7', undefined, 'mv90', undefined, 'm2', undefined].map(
    (id) => thing(1, 1, 1, [0, 0, 0], { id }).id,
  );
  // A given "m7" moves the counter to 8, and a later "m2" does not move it back. "mv90" is not an
  // m with a number and leaves it alone.
  expect(ids).toEqual(['m7', 'm8', 'mv90', 'm9', 'm2', 'm10']);
});

test('a packed table offers no top', () => {
  const desk = table(0, -0.8);
  carry.pick(thing(0.1, 0.17, 0.1, [1, 0, 1]));
  look(EYE, [0.2, 0.75, -0.8]);
  expect(preview().surface.name).toBe('Stolik');
  // Only out of the scene, still registered. Its top must no longer catch the aim, which goes on
  // to the floor.
  desk.obj.removeFromParent();
  expect(preview().surface.name).toBe('podłoga');
  carry.unregister(desk);
  expect(carry.surfaces).toHaveLength(1);
});
