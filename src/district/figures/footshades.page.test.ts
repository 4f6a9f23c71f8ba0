/*
 * Moves, hides, hurts and removes two people, one in the shifted world and one directly in the
 * scene, and reads from the instance matrices who has a patch and where.
 */
import { Group, Matrix4, Scene, Vector3 } from 'three';
import { expect, test } from 'vitest';
import { CURB, OFF } from '../frame';
import { createFootShades } from './footshades';

const somebody = (x: number, z: number) => {
  const o = new Group();
  o.position.set(x, 0, z);
  return { o, body: new Group(), hurt: undefined as unknown };
};

test('whoever is in the picture has a patch under their feet, and takes it along', () => {
  const scene = new Scene();
  const world = new Group();
  world.position.copy(OFF);
  const stroller = somebody(-8, 9.5);
  const worker = somebody(2, 9);
  world.add(stroller.o);
  scene.add(world, worker.o);
  const everybody = new Set([stroller, worker]);
  const patches = createFootShades(everybody);
  scene.add(patches);
  const place = new Matrix4();
  // Updating the scene's matrices is what lays the patches anew, so it must come before `count` is
  // read.
  const seen = () => {
    scene.updateMatrixWorld();
    return Array.from({ length: patches.count }, (_, i) => {
      patches.getMatrixAt(i, place);
      return new Vector3()
        .setFromMatrixPosition(place)
        .toArray()
        .map((v) => Math.round(100 * v) / 100);
    });
  };

  // The world's shift takes the stroller's z from 9.5 to 15.62, and the pavement lifts the patch
  // by `CURB`.
  const [onPavement, inHall] = [
    [-8, CURB + 0.01, 15.62],
    [2, 0.01, 9],
  ];
  expect(seen()).toEqual([onPavement, inHall]);
  stroller.o.position.x = -7;
  expect(seen()[0][0]).toBe(-7);
  stroller.hurt = {};
  expect(seen()).toEqual([inHall]);
  stroller.hurt = undefined;
  world.visible = false;
  expect(seen()).toEqual([inHall]);
  // Hiding the world left the worker's patch alone, as he hangs from the scene; without a parent
  // he loses it.
  worker.o.removeFromParent();
  expect(seen()).toEqual([]);
});
