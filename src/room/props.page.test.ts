/*
 * Builds the furnished room anew for every test and looks at the resulting scene: which gadgets
 * are visible, how far the drip line reaches, how fans turn, where things stand and how many
 * meshes it takes. The furniture, tents and door come first, because buildProps is handed them.
 * Heights are measured on the geometry itself, with boxes and with a ray from above, so that a
 * changed model shows up here.
 */
import { Box3, type Group, Mesh, type Object3D, Raycaster, Scene, Vector3 } from 'three';
import { beforeEach, describe, expect, test } from 'vitest';
import { ROOM, TENT_Z } from '../core/layout';
import type { ZoneRecord } from '../core/types';
import { buildDesk } from './desk';
import { buildDoor } from './doors';
import { buildDryingRack } from './drying';
import { buildProps, type PropsApi } from './props';
import { buildShelf, SH } from './stock';
import { buildTents } from './tents';

let scene: Scene;
let shelf: Group;
let desk: Group;
let dry: Group;
let props: PropsApi;
let before: number;

function meshes(root: Object3D) {
  const all: Mesh[] = [];
  root.traverseVisible((o) => {
    // An InstancedMesh is a Mesh too and counts once, however many copies it draws.
    if (o instanceof Mesh) all.push(o);
  });
  return all;
}

beforeEach(async () => {
  scene = new Scene();
  const tents = buildTents(scene);
  ({ shelf } = buildShelf(scene));
  ({ dry } = buildDryingRack(scene));
  ({ desk } = buildDesk(scene));
  const door = buildDoor();
  scene.add(door);
  // Taken before buildProps runs, so that the last test counts only what the props add to the
  // scene.
  before = meshes(scene).length;
  const { w: W, d: D, h: Hh } = ROOM;
  props = await buildProps({ scene, W, D, Hh, tents, desk, dry, shelf, SH, door });
  // A Raycaster uses the world matrices as it finds them, so they have to be up to date before a
  // test measures anything.
  scene.updateMatrixWorld(true);
});

const zone = (id: number, ...installed: string[]) =>
  ({ id, gad: Object.fromEntries(installed.map((g) => [g, true])) }) as unknown as ZoneRecord;

/**
 * One string for each set, with the ids in the order of the set's keys; the expected strings have
 * to keep to that order.
 */
const shown = () =>
  props.gadgetSets.map((set) =>
    Object.keys(set)
      .filter((id) => set[id].visible)
      .join(' '),
  );

describe('gadgets', () => {
  test.each<[string, ZoneRecord[], string[]]>([
    ['nothing installed', [zone(0), zone(1), zone(2), zone(3)], ['', '', '', '']],
    ['a tent is no gadget of theirs', [zone(0), zone(1, 'tent')], ['', '', '', '']],
    ['one place only', [zone(0), zone(1), zone(2, 'tent', 'scrog'), zone(3)], ['', '', 'scrog', '']],
    [
      'everything',
      [0, 1, 2].map((id) => zone(id, 'carbon', 'dehum', 'drip', 'doser', 'scrog')),
      ['carbon dehum', 'carbon dehum drip doser scrog', 'carbon dehum drip doser scrog', ''],
    ],
    [
      'unknown and broken zones',
      [zone(9, 'drip'), undefined, { id: 2 }, zone(3, 'drip')] as ZoneRecord[],
      ['', '', '', 'drip'],
    ],
  ])('%s', (_, zones, expected) => {
    props.setGadgets(zones);
    expect(shown()).toEqual(expected);
  });

  test('follow the flags, and rest while these stay as they are', () => {
    const zones = [zone(0), zone(1, 'drip')];
    props.setGadgets(zones);
    props.gadgetSets[1].carbon.visible = true;
    props.setGadgets(structuredClone(zones));
    // The carbon filter was switched on by hand. It stays on because the cloned flags are equal,
    // though not the same objects; the changed drip flag below makes the set follow its flags
    // again.
    expect(shown()[1]).toBe('carbon drip');
    zones[1].gad.drip = false;
    props.setGadgets(zones);
    expect(shown()[1]).toBe('');
  });
});

test('drippers reach only for pots with soil', () => {
  const line = props.gadgetSets[1].drip.children[1];
  const reach = () => {
    const { min, max } = new Box3().setFromObject(line, true);
    // An empty box has its minimum at +Infinity and its maximum at -Infinity, which means that no
    // dripper is there.
    return min.z > max.z ? null : [min.z - TENT_Z, max.z - TENT_Z];
  };
  expect(reach()).toBeNull();
  props.setSoil(0, true);
  expect(reach()).toEqual([expect.closeTo(-0.2, 1), expect.closeTo(0.05, 1)]);
  props.setSoil(2, true);
  props.setSoil(0, false);
  expect(reach()).toEqual([expect.closeTo(-0.05, 1), expect.closeTo(0.2, 1)]);
  props.setSoil(2, false);
  expect(reach()).toBeNull();
});

test('five fans turn, and the standing one swings', () => {
  const blades: Object3D[] = [];
  // Walks the whole scene, hidden objects included, and finds the fans by name alone: a renamed
  // part would be missing from the five angles.
  scene.traverse((o) => {
    if (o.name === 'blades') blades.push(o);
  });
  const head = props.fx.fan.getObjectByName('head');
  const angles = () => blades.map((b) => b.rotation.z);
  props.animate(0, 0);
  expect(angles()).toEqual([0, 0, 0, 0, 0]);
  expect(head?.rotation.y).toBe(0);
  props.animate(Math.PI / 0.8, 0.1);
  for (const angle of angles()) expect(angle).toBeCloseTo(1.4);
  expect(head?.rotation.y).toBeCloseTo(0.8);
});

test('what can be carried stands on its place', () => {
  const { laptop, chair, rug, ...free } = props.fx;
  for (const thing of [laptop, chair, rug]) expect(thing.parent).toBe(desk);
  for (const thing of Object.values(free)) expect(thing.parent).toBe(scene);
  for (const [name, thing] of Object.entries(props.fx)) {
    const { min } = new Box3().setFromObject(thing, true);
    expect(min.y, name).toBeCloseTo(name === 'laptop' ? 0.77 : 0, 2);
  }
});

/** The height at which something stands in a piece of furniture, when looked at from above. */
function heightAt(furniture: Object3D, x: number, z: number, from: number) {
  const eye = furniture.localToWorld(new Vector3(x, from, z));
  // A ray also hits surfaces whose material is invisible, so these are left out, as is everything
  // below the direct children. Whatever stands higher than the starting height is not seen, and a
  // ray that hits nothing makes the test fail on the missing point.
  const [hit] = new Raycaster(eye, new Vector3(0, -1, 0)).intersectObjects(
    furniture.children.filter((o) => o instanceof Mesh && o.material.visible),
    false,
  );
  return hit.point.y;
}

test('the trimming table is as high as what is put down on it expects', () => {
  expect(heightAt(dry, -1.25 + 0.26, 0.05, 1)).toBeCloseTo(0.735, 4);
});

test('nothing stands where the jars go', () => {
  // The ray starts at 1.6, so anything between there and the board at 1.13 would be hit first and
  // give a greater height.
  for (let x = -1.12; x < 1.15; x += 0.05)
    for (const z of [-0.13, -0.09, -0.05, 0.05, 0.1, 0.14])
      expect(heightAt(shelf, x, z, 1.6), `${x} ${z}`).toBeCloseTo(1.13, 3);
});

test('the whole equipment is drawn with few calls', () => {
  props.setGadgets([0, 1, 2, 3].map((id) => zone(id, 'carbon', 'dehum', 'drip', 'doser', 'scrog')));
  expect(meshes(scene).length - before).toBeLessThanOrEqual(40);
});
