import {
  BoxGeometry,
  DirectionalLight,
  Group,
  Mesh,
  type Object3D,
  PerspectiveCamera,
  PointLight,
  Scene,
  SpotLight,
  Vector3,
} from 'three';
import { beforeEach, expect, test } from 'vitest';
import { OFF } from '../../core/layout';
import { QUAL } from '../../room/levels';
import { type Parts, parts } from '../parts';
import { view } from '../view';
import { adoptLights } from './citylights';
import { doors } from './doors';
import { quality } from './quality';
import { distOn, hideUnseen, setDistVisible, showGrow, showUnseen, thingsHere, updateDoors } from './seen';

const at = <T extends Object3D>(o: T, x: number, z: number, parent: Object3D = scene) => {
  o.position.set(x, 1, z);
  parent.add(o);
  return o;
};

let scene: Scene;
let world: Group;
let camera: PerspectiveCamera;

function drawn() {
  const names: string[] = [];
  let lights = 0;
  let light = 0;
  scene.traverseVisible((o) => {
    if (o.name) names.push(o.name);
    if (!(o instanceof PointLight || o instanceof SpotLight)) return;
    lights++;
    light += o.intensity;
  });
  return { names: names.sort().join(' '), lights, light };
}

const shape = new BoxGeometry(0.2, 0.2, 0.2);
const named = (name: string) => Object.assign(new Mesh(shape), { name });

beforeEach(() => {
  scene = new Scene();
  world = at(new Group(), 0, OFF.z);
  const door = at(new Group(), 1.4, 3.98);
  const door2 = at(new Group(), 2.45, -3.98);
  door.add(named('door'));
  door2.add(named('door2'));
  const lamp = at(new Group(), -3, -3);
  lamp.add(named('lamp'), new SpotLight('#fff', 3));
  at(named('desk'), -2, 1);
  at(named('yard'), 0, -6);
  Object.assign(at(named('snow'), 0, 0).userData, { everywhere: true });
  const tags = at(new Group(), 0, 0);
  at(named('tag-here'), 2, 2, tags);
  at(named('tag-hall'), 2, 8, tags);
  const park = new Group().add(named('park'));
  const D = { world, house: new Set(), outOfSight: () => [park], hallInSight: () => true };
  camera = new PerspectiveCamera(70, 1.8, 0.03, 160);
  const renderer = { shadowMap: { needsUpdate: false } };
  const W = { scene, door, door2, camera, renderer } as unknown as Parts['W'];
  Object.assign(parts, { D, distLights: null, W, stuff: { objs: new Map() }, views: [] });
  // In an empty city nothing is left of the last test's.
  adoptLights();
  world.add(named('street'), park, new PointLight('#fff', 5));
  adoptLights();
  Object.assign(view, { walk: true, closeUp: false });
  quality.Q = QUAL.high;
  showGrow(true);
  Object.assign(doors, { a: 0, b: 0, inside: 1 });
});

/** A second in this place, and the picture that is drawn then. */
function stand(x: number, z: number) {
  camera.position.set(x, 1.6, z);
  for (let i = 0; i < 60; i++) updateDoors(camera.position, 1 / 60);
  hideUnseen();
  const picture = drawn();
  showUnseen();
  return picture;
}

const ALL = 'desk door door2 lamp snow street tag-hall tag-here yard';
const ROOM = 'desk door door2 lamp snow tag-here';
const INDOORS = 'desk door door2 lamp snow tag-hall tag-here yard';
/** Of the room, what shows through its door. */
const HALL = 'door door2 lamp snow tag-hall tag-here yard';

test.each([
  ['in the room behind shut doors', -2, 0, ROOM, 3],
  ["in the room with one's back to the open door", 1.4, 3, ROOM, 8],
  ["in the doorway with one's back to the street", 1.4, 4.1, INDOORS, 8],
  ["in the hall with one's back to the street", 1.4, 5, HALL, 8],
  ['out on the street', 0, 20, 'door snow street tag-hall yard', 5],
  ['far out in the yard', 0, -15, 'door2 snow street tag-hall yard', 5],
  ['in the yard by the door', 2.45, -5, ALL, 8],
])('%s', (_, x, z, names, light) => {
  const before = drawn();
  expect(stand(x, z)).toEqual({ names, lights: 2, light });
  // Nobody but the picture finds anything hidden, except for the city.
  world.visible = true;
  expect(drawn()).toEqual(before);
});

test.each([
  ['from above', { walk: false }],
  ['around a plant', { closeUp: true }],
])('%s only the room and what stands in it', (_, how) => {
  Object.assign(view, how);
  setDistVisible(false);
  hideUnseen();
  expect(drawn()).toEqual({ names: 'desk door door2 lamp tag-here', lights: 2, light: 3 });
  showUnseen();
  expect(drawn().light).toBe(8);
});

test("houses hide the hall's things, but not the light that falls out of it", () => {
  const things = [at(named('jukebox'), 3, 9), at(named('floorlamp'), 2, 9), at(named('crate'), 3, 16)];
  things[1].add(new PointLight('#fff', 4));
  const objs = new Map(things.map((obj, i) => [`f${i}`, { obj }]));
  Object.assign(parts, { stuff: { objs } });
  const before = stand(0, 20);
  Object.assign(parts.D ?? {}, { hallInSight: () => false });
  expect(stand(0, 20)).toEqual({ ...before, names: before.names.replace('jukebox ', '') });
  expect(before.names).toContain('jukebox');
  expect(things[0].visible).toBe(true);
});

test('lights that come with a late model stay when the city is hidden', () => {
  const blockade = new PointLight('#fff', 1);
  world.add(named('blockade'), blockade);
  adoptLights();
  expect(blockade.getWorldPosition(new Vector3()).z).toBe(OFF.z);
  expect(stand(-2, 0)).toMatchObject({ lights: 3, light: 3 });
  expect(distOn()).toBe(false);
  expect(blockade.intensity).toBe(1);
});

test('where there are no shadows the sun stays out of the grow room all the same', () => {
  const sun = new DirectionalLight('#fff', 3);
  world.add(sun);
  adoptLights();
  const seen = (z: number) => {
    for (let i = 0; i < 200; i++) updateDoors(new Vector3(1.4, 1.6, z), 1 / 60);
    hideUnseen();
    const { intensity } = sun;
    showUnseen();
    return intensity;
  };
  quality.Q = QUAL.low;
  expect(seen(3)).toBeCloseTo(0, 2);
  expect(seen(5)).toBeCloseTo(3, 2);
  expect(sun.intensity).toBe(3);
});

test('with shadows the sun goes with the houses that keep it out, and comes back with new shadows', () => {
  const sun = new DirectionalLight('#fff', 3);
  world.add(sun);
  adoptLights();
  const { shadowMap } = parts.W.renderer;
  const seen = (x: number, z: number, towards: number) => {
    camera.position.set(x, 1.6, z);
    camera.lookAt(x, 1.6, towards);
    for (let i = 0; i < 60; i++) updateDoors(camera.position, 1 / 60);
    shadowMap.needsUpdate = false;
    hideUnseen();
    const { intensity } = sun;
    showUnseen();
    return [intensity, shadowMap.needsUpdate];
  };
  expect(seen(1.4, 7, -20)).toEqual([0, false]);
  expect(seen(1.4, 7, 20)).toEqual([3, true]);
  expect(seen(1.4, 7, 20)).toEqual([3, false]);
  // It shines in through the back door.
  expect(seen(2.45, -3, 0)).toEqual([3, false]);
});

test.each(['low', 'high'] as const)('quality %s: streets show only where a way out is in sight', (q) => {
  quality.Q = QUAL[q];
  const seen = (z: number, towards: number) => {
    camera.position.set(1.4, 1.6, z);
    camera.lookAt(1.4, 1.6, towards);
    return stand(1.4, z).names.includes('street');
  };
  expect([seen(2.5, 8), seen(2.5, -8), distOn()]).toEqual([true, false, true]);
  // With a phone's wide picture, right before the front.
  camera.aspect = 2.8;
  camera.updateProjectionMatrix();
  expect([seen(13.5, 20), seen(13.5, -8), distOn()]).toEqual([true, false, true]);
});

test("what is made ready for a start in the hall includes the street behind one's back and what a wall hides", () => {
  camera.position.set(1.4, 1.6, 5);
  Object.assign(parts, { fps: { player: { pos: camera.position } } });
  expect(stand(1.4, 5).names).not.toMatch(/street|desk/);
  expect(thingsHere().map(({ name }) => name)).toEqual(expect.arrayContaining(['street', 'desk']));
});

test('without shadows, who sees only a side wall of the hall through its door is spared the street', () => {
  const house = at(named('house'), 0, 0, world);
  at(named('guest'), 1, 4, world);
  at(named('passer-by'), 1, 12, world);
  parts.D?.house.add(house);
  quality.Q = QUAL.low;
  const seen = (x: number, z: number) => {
    camera.position.set(x, 1.6, z);
    camera.lookAt(1.4, 1.6, 4.1);
    Object.assign(doors, { a: 0.5, b: 0 });
    hideUnseen();
    const { names } = drawn();
    showUnseen();
    return names.split(' ').filter((name) => /house|guest|passer-by|street/.test(name));
  };
  expect(seen(4, 3.4)).toEqual(['guest', 'house']);
  expect(seen(1.6, 1)).toEqual(['guest', 'house', 'passer-by', 'street']);
});

test('from the hall, the grow room shows what can be seen through its door', () => {
  const plant = at(new Group().add(named('plant')), -4, 0);
  const bound = { c: new Vector3(0, 0.5, 0), r: 0.4 };
  Object.assign(parts, { views: [{ g: plant, bound }] });
  Object.assign(at(named('rack'), 0, 3), { geometry: new BoxGeometry(2, 1, 0.3) });
  at(named('pot'), 0, 3);
  const seen = (x: number, z: number) =>
    stand(x, z)
      .names.match(/desk|plant|pot|rack|tag-here/g)
      ?.join(' ');
  expect(seen(1.4, 5)).toBe('rack tag-here');
  expect(seen(2.6, 4.6)).toBe('desk plant pot rack');
  expect(seen(0, 5)).toBeUndefined();
  // In the doorway one may turn round to all of it.
  expect(seen(1.4, 4.2)).toBe('desk plant pot rack tag-here');
});

test('what lies in the doorway or is held out of it is seen from the hall', () => {
  at(named('jar'), 1.4, 4.1).scale.setScalar(0.5);
  at(named('tray'), 0, 0.5, at(new Group(), 1.4, 4));
  expect(stand(1.4, 5.5).names).toMatch(/jar.*tray/);
  expect(stand(3, 4.8).names).toMatch(/jar.*tray/);
});
