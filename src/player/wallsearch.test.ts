/*
 * Checks which surfaces the wall search accepts, by the place it gives a poster there. Each case
 * puts objects before a plain wall in a new scene and searches once along the view. The first
 * table expects a spot 0.012 off the surface that was hit, the second expects null.
 */
import {
  BoxGeometry,
  DoubleSide,
  Group,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  PerspectiveCamera,
  PlaneGeometry,
  Scene,
} from 'three';
import { expect, test } from 'vitest';
import { createWallSearch } from './wallsearch';

const poster = new Mesh(new PlaneGeometry(0.4, 0.6));

/** The eyes at a height of 1.6 look along −z, at a wall two metres away unless told otherwise. */
function search(before: Object3D[], { wall = 2, down = 0, eye = 1.6 } = {}) {
  const scene = new Scene();
  const plane = new Mesh(new PlaneGeometry(6, 6));
  plane.position.z = -wall;
  // It hangs nearer than everything else, as it does while it is carried.
  poster.position.set(0, eye, -0.5);
  scene.add(plane, poster, ...before);
  // The search brings only the camera's matrix up to date, so the objects need theirs before the
  // ray is cast.
  scene.updateMatrixWorld();
  const camera = new PerspectiveCamera();
  camera.position.y = eye;
  camera.rotation.x = -down;
  return createWallSearch({ scene, camera });
}

const box = (size: [number, number, number], z: number, y = 1.6, material = new MeshBasicMaterial()) => {
  const m = new Mesh(new BoxGeometry(...size), material);
  m.position.set(0, y, z);
  return m;
};
const SLAB: [number, number, number] = [1, 1, 0.1];
const glass = () => new MeshBasicMaterial({ transparent: true, opacity: 0.2 });
const unseen = () => new MeshBasicMaterial({ visible: false });
const hidden = () => {
  const g = new Group().add(box(SLAB, -1));
  g.visible = false;
  return g;
};
const movable = () => {
  const g = new Group().add(box(SLAB, -1));
  // The mark sits on the group, while the ray hits the box inside it.
  g.userData.movable = {};
  return g;
};
const door = () => {
  const hinge = new Group().add(box(SLAB, -1));
  const g = new Group().add(hinge);
  // The search has to climb from the box to the hinge, which its parent names here.
  g.userData.hinge = hinge;
  return g;
};
/** Its face looks away from the eyes. */
const cloth = () => {
  // With one side only, the ray would pass through. The normal points along the view and must be
  // reversed to give a turn of 0.
  const m = new Mesh(new PlaneGeometry(1, 1), new MeshBasicMaterial({ side: DoubleSide }));
  m.position.set(0, 1.6, -1);
  m.rotation.y = Math.PI;
  return m;
};
/** One mesh, with a panel off to the side and one before the eyes that is turned by 0.5. */
const panels = () => {
  const m = new InstancedMesh(new PlaneGeometry(1, 1), new MeshBasicMaterial(), 2);
  m.setMatrixAt(0, new Matrix4().setPosition(5, 1.6, -1));
  m.setMatrixAt(1, new Matrix4().makeRotationY(0.5).setPosition(0, 1.6, -1));
  return m;
};

// The slab's front lies at −1 + 0.05 = −0.95, so the poster hangs at −0.938.
test.each<[string, () => Object3D[], number, number]>([
  ['a bare wall', () => [], -1.988, 0],
  ['a wall behind glass', () => [box(SLAB, -1, 1.6, glass())], -1.988, 0],
  ['a wall behind a click target', () => [box(SLAB, -1, 1.6, unseen())], -1.988, 0],
  ['a wall behind something hidden', () => [hidden()], -1.988, 0],
  ['the nearest wall', () => [box(SLAB, -1)], -0.938, 0],
  ['the side of a cloth that one sees', () => [cloth()], -0.988, 0],
  ['one panel of many', () => [panels()], -1 + 0.012 * Math.cos(0.5), 0.5],
])('%s will do', (_, before, z, ry) => {
  const place = search(before()).find(poster);
  expect(place?.p.z).toBeCloseTo(z);
  expect(place?.ry).toBeCloseTo(ry);
});

// The table top is hit at a height of 1.025, within 0.6 to 2.6, so its upward normal alone rules
// it out. The wall at 2.85 lies past the reach of 2.8.
test.each<[string, () => Object3D[], Parameters<typeof search>[1]]>([
  ['a table top before a wall', () => [box([2, 0.05, 1], -1, 1)], { down: 0.5 }],
  ['a thing that can be carried', () => [movable()], {}],
  ['a door', () => [door()], {}],
  ['a wall out of reach', () => [], { wall: 2.85 }],
  ['right above the floor', () => [], { eye: 0.55 }],
  ['right below the ceiling', () => [], { eye: 2.65 }],
])('%s is no place', (_, before, view) => {
  expect(search(before(), view).find(poster)).toBeNull();
});
