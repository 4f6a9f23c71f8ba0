/*
 * Hangs bulbs in the city, has the lamp map drawn from them and reads light vectors back at single
 * places. `lightOf` makes a new map for each set of bulbs, so the same lamps can be compared as
 * single, joined and instanced meshes.
 */
import {
  type DataTexture,
  DataUtils,
  InstancedMesh,
  Material,
  Matrix4,
  Mesh,
  SphereGeometry,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { expect, test } from 'vitest';
import { OFF } from '../frame';
import { createLamplight } from './lamplight';

const LAMPS = [new Vector3(-30, 4.5, 10.6), new Vector3(-26, 4.5, 17.4), new Vector3(20, 4.5, -30)];
const bulb = () => new SphereGeometry(0.13);
const material = new Material();

/** Light from the lamps, as a vector towards them, at a point of the city. */
function lightOf(bulbs: Mesh[]) {
  const { uLampMap, uLampArea, shine } = createLamplight();
  // `shine` expects bulbs in the world and takes OFF away again, while the tests give places in
  // the city's frame.
  for (const mesh of bulbs) mesh.position.add(OFF);
  shine([bulbs], 1);
  const { data, width, height } = (uLampMap.value as DataTexture).image;
  const { x, y, z, w } = uLampArea.value;
  return (px: number, pz: number) => {
    const i = Math.floor((px + OFF.x - x) * z * width);
    const j = Math.floor((pz + OFF.z - y) * w * height);
    const value = (k: number) => DataUtils.fromHalfFloat((data as Uint16Array)[4 * (j * width + i) + k]);
    return new Vector3(value(0), value(1), value(2));
  };
}

const apart = () => {
  const mesh = LAMPS.map((at) =>
    new Mesh(bulb(), material).translateX(at.x).translateY(at.y).translateZ(at.z),
  );
  return lightOf(mesh);
};

test('a lamp lights the ground under it and the walls around it, and little far away', () => {
  const light = apart();
  const under = light(20, -30);
  expect(under.y).toBeGreaterThan(1);
  // Not straight up: the middle of the texel lies half a metre off along both x and z, about 0.7 m
  // aside for 4.1 m of height.
  expect(Math.hypot(under.x, under.z)).toBeLessThan(0.2 * under.y);
  const aside = light(24, -30);
  expect(aside.x).toBeLessThan(-0.5 * aside.y);
  expect(aside.length()).toBeLessThan(under.length());
  expect(light(20, -5).length()).toBe(0);
});

test('it finds the lamps in joined and in instanced bulbs as well', () => {
  // Here a new lamp is found wherever a vertex lies more than 1 m from the last lamp; of instanced
  // bulbs the first vertex of each instance counts.
  const joined = new Mesh(mergeGeometries(LAMPS.map((at) => bulb().translate(at.x, at.y, at.z))), material);
  const many = new InstancedMesh(bulb(), material, LAMPS.length);
  for (const [i, at] of LAMPS.entries()) many.setMatrixAt(i, new Matrix4().setPosition(at));
  const expected = apart();
  for (const light of [lightOf([joined]), lightOf([many])]) {
    for (const [x, z] of [
      [-30, 11],
      [-27, 14],
      [21, -28],
    ]) {
      // biome-ignore format: points
      expect(light(x, z).distanceTo(expected(x, z))).toBeLessThan(0.05 * expected(x, z).length());
    }
  }
});

test('a lamp in a passage under a house lights the passage, not the fronts outside', () => {
  const lamp = new Mesh(bulb(), material).translateX(30).translateY(3).translateZ(-22);
  const light = lightOf([lamp]);
  expect(light(30.5, -22).y).toBeGreaterThan(1);
  // The texel's middle, x = 27.5, is just 2.5 m from the lamp and well within its reach, but
  // outside the passage, where the fade is clamped to 0.
  for (const z of [-26, -22, -18]) expect(light(27.9, z).length()).toBe(0);
});
