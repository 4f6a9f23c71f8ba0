// Whether the finished models fit where the game puts them: its scales, its places, the names it looks for.
import { getBounds } from '@gltf-transform/core';
import { expect, test } from 'vitest';
import { io } from '../kit/gltf';
import { PUBLIC } from '../kit/publish';

const read = async (name: string) => (await io.read(`${PUBLIC}models/${name}.json`)).getRoot();
const CARS = ['normalcar1', 'normalcar2', 'taxi', 'suv', 'sportscar'].map((name) => `cars/${name}`);
const SKYLINE = ['Building_Large_2', 'Building_Medium_2_001', 'Building_Small_1'].map((n) => `city/${n}`);

/** The scale that the game gives them, and what they then measure: at most so many metres across, high and deep. */
const THINGS: [name: string, scale: number, most: [number, number, number]][] = [
  ...CARS.map((name): (typeof THINGS)[number] => [name, 1, [2.15, 1.8, 4.5]]),
  // One stands beside the other, a metre and a half apart.
  ['tamrel/construction-barrier', 7.5, [1.5, 1.1, 0.5]],
  ['tamrel/construction-cone', 7.5, [0.45, 0.8, 0.45]],
  ['tamrel/construction-light', 7, [0.4, 1.3, 0.5]],
  ['tamrel/dumpster', 7, [1.5, 1.45, 1.25]],
  ['tamrel/cup-saucer', 0.42, [0.17, 0.035, 0.17]],
  ['tamrel/cup-coffee', 0.6, [0.12, 0.1, 0.1]],
  ['tamrel/croissant', 0.38, [0.2, 0.07, 0.12]],
  ['tamrel/chairCushion', 1.95, [0.5, 0.95, 0.5]],
  ['ekspres', 1, [0.63, 0.6, 0.63]],
];

test.each(THINGS)('%s stands on the ground, centred, in its size', async (name, scale, most) => {
  const { min, max } = getBounds((await read(name)).listScenes()[0]);
  expect(Math.abs(min[1] * scale)).toBeLessThan(0.01);
  most.forEach((metres, axis) => {
    const size = (max[axis] - min[axis]) * scale;
    expect(size, `axis ${axis}`).toBeLessThan(metres);
    expect(size, `axis ${axis}`).toBeGreaterThan(metres * 0.6);
  });
});

test('all cars have the same materials, for the game draws them with those of the first', async () => {
  const looks = await Promise.all(
    CARS.map(async (name) =>
      (await read(name)).listMaterials().map((material) => ({
        name: material.getName(),
        colour: material.getBaseColorFactor(),
        picture: Buffer.from(material.getBaseColorTexture()?.getImage() ?? []).toString('base64'),
      })),
    ),
  );
  expect(looks[0].map(({ name }) => name)).toEqual(['Body', 'Lights', 'Windows']);
  for (const look of looks) expect(look).toEqual(looks[0]);
});

test.each(SKYLINE)('%s keeps its colours without vertex colours, and its rooms can be lit', async (name) => {
  const root = await read(name);
  const parts = root.listMeshes()[0].listPrimitives();
  expect(parts.map((part) => part.getAttribute('COLOR_0'))).toEqual([null, null]);
  const rooms = root.listMaterials().find((material) => material.getName().includes('Interior'));
  expect(rooms?.getBaseColorTexture()).toBeTruthy();
});
