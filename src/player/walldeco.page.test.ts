import { Mesh, type MeshStandardMaterial, PerspectiveCamera, PlaneGeometry, Scene, Vector3 } from 'three';
import { beforeEach, expect, test } from 'vitest';
import { G, setG } from '../core/state';
import { newState } from '../core/state/newgame';
import { buildPosters } from '../room/posters';
import { createWallDeco } from './walldeco';

const scene = new Scene();
const camera = new PerspectiveCamera(70, 16 / 9, 0.03, 100);
const W = buildPosters(scene);
/** The left wall, and one in the hall that is seen from the room's side. */
const left = new Mesh(new PlaneGeometry(40, 5));
left.position.x = -5;
left.rotation.y = Math.PI / 2;
const hall = new Mesh(new PlaneGeometry(40, 5));
hall.position.z = 9;
hall.rotation.y = Math.PI;
const cabinet = new Mesh(new PlaneGeometry(1, 3));
cabinet.rotation.y = Math.PI / 2;
scene.add(left, hall, cabinet);

const said: string[] = [];
let changes = 0;
const deco = createWallDeco({
  scene,
  camera,
  W,
  G: () => G,
  toast: (text) => said.push(text),
  sfx: { click: () => {} },
  onChange() {
    changes++;
    hangUp();
  },
});
const hangUp = () => W.updateDecos(G.decos, G.decoPos);

beforeEach(() => {
  const state = newState();
  state.decos = ['pCalm', 'pSun'];
  delete state.decoPos;
  setG(state);
  deco.back();
  hangUp();
  cabinet.position.x = -20;
  changes = said.length = 0;
});

function look(from: [number, number, number], at: [number, number, number]) {
  camera.position.set(...from);
  camera.lookAt(...at);
  scene.updateMatrixWorld();
  deco.update();
}
/** The first poster hangs at (−4.98, 1.55, −1.6), the second one 1.2 m beside it. */
const lookAtFirst = () => look([-3.5, 1.6, -1.6], [-4.98, 1.55, -1.6]);

function takeFirst() {
  lookAtFirst();
  const m = deco.aim();
  if (!m) throw new Error('There is no poster.');
  expect(deco.take(m)).toBe(true);
  return m;
}

/** Where the posters hang, by ordinal. */
function hung() {
  scene.updateMatrixWorld();
  const all = [...W.decoGroup.children, ...W.decoOut.children];
  return all.map((o) => [o.userData.wi, ...o.getWorldPosition(new Vector3()).toArray()]);
}
const near = (...p: number[]) => p.map((v) => expect.closeTo(v));
const FIRST = near(0, -4.98, 1.55, -1.6);
const SECOND = near(1, -4.98, 1.55, -0.4);

test('a poster moves to another wall, and hangs there after a load', () => {
  const m = takeFirst();
  expect(deco.aim()).toBeNull();
  look([-3.5, 1.6, 2], [-5, 1.6, 2]);
  expect(deco.hint(null)).toContain('powieś tutaj');
  expect(deco.hang()).toBe(true);
  expect([m.parent, deco.held, changes]).toEqual([null, null, 1]);
  expect(hung()).toEqual([near(0, -4.988, 1.6, 2), SECOND]);
  setG(JSON.parse(JSON.stringify(G)));
  hangUp();
  expect(hung()).toEqual([near(0, -4.988, 1.6, 2), SECOND]);
});

test('a poster in the hall stays when the grow room is hidden, and can be taken from there', () => {
  takeFirst();
  look([0, 1.6, 7], [0, 1.6, 9]);
  deco.hang();
  expect(W.decoOut.children).toHaveLength(1);
  expect(hung()).toContainEqual(near(0, 0, 1.6, 8.988));
  W.decoGroup.visible = false;
  const m = deco.aim();
  expect(m?.userData.wi).toBe(0);
  if (m) deco.take(m);
  expect(m?.position.z).toBeCloseTo(8.988);
  W.decoGroup.visible = true;
});

test('without a wall it stays in the hands, and goes back to where it hung', () => {
  const m = takeFirst();
  look([0, 1.6, 0], [0, 0, 0.1]);
  expect(deco.hint(null)).toContain('wyceluj w ścianę');
  expect(deco.hang()).toBe(true);
  expect(said).toEqual(['Wyceluj w ścianę, żeby powiesić plakat.']);
  expect(deco.held?.m).toBe(m);
  expect(deco.back()).toBe(true);
  expect(hung()).toEqual([FIRST, SECOND]);
  expect(G.decoPos).toBeUndefined();
  expect([deco.hang(), deco.back()]).toEqual([false, false]);
});

test('only the poster in the hands glows: the others wear the same material', () => {
  G.decos = ['pCalm', 'pCalm'];
  hangUp();
  const m = takeFirst() as Mesh<PlaneGeometry, MeshStandardMaterial>;
  lookAtFirst();
  expect(m.material.emissive.g).toBeGreaterThan(0);
  const other = W.decoGroup.children.find((o) => o !== m) as typeof m;
  expect(other.material.emissive.g).toBe(0);
  deco.back();
  for (const o of W.decoGroup.children as (typeof m)[]) expect(o.material.emissive.g).toBe(0);
});

test('a delivery of new posters does not hang up a second one of what is in the hands', () => {
  takeFirst();
  G.decos.push('pChill');
  hangUp();
  lookAtFirst();
  expect(hung().map(([wi]) => wi)).toEqual([1, 2]);
});

test('a cabinet before a poster hides it', () => {
  cabinet.position.set(-4.2, 1.5, -1.6);
  lookAtFirst();
  expect(deco.aim()).toBeNull();
});

test('a poster from the last game is gone from the hands, and leaves no trace in this one', () => {
  const m = takeFirst();
  look([-3.5, 1.6, 2], [-5, 1.6, 2]);
  setG(newState());
  expect(deco.hang()).toBe(false);
  expect([m.parent, deco.held, changes, G.decoPos]).toEqual([null, null, 0, newState().decoPos]);
});
