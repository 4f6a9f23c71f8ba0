import { Box3, InstancedMesh, Matrix4 } from 'three';
import { expect, test } from 'vitest';
import { ROADS, WALKS } from '../layout';
import { built } from '../places.fixture';
import { car, loadProps } from '../streets/parkedcars';
import { loadTamrel } from '../streets/props';
import { loadCity } from './backdrop';

test('no house of the skyline stands in a street, and their windows can be lit', async () => {
  const { site } = built();
  await loadCity(site);
  const streets = [...WALKS, ...ROADS.map(({ x0, x1, z0, z1 }) => [x0, x1, z0, z1] as const)];
  const place = new Matrix4();
  let houses = 0;
  for (const part of site.world.children) {
    if (!(part instanceof InstancedMesh)) continue;
    part.geometry.computeBoundingBox();
    for (let i = 0; i < part.count; i++) {
      part.getMatrixAt(i, place);
      const { min, max } = new Box3().copy(part.geometry.boundingBox as Box3).applyMatrix4(place);
      for (const [x0, x1, z0, z1] of streets)
        expect(max.x > x0 && min.x < x1 && max.z > z0 && min.z < z1).toBe(false);
      houses++;
    }
  }
  expect(houses).toBeGreaterThan(40);
  expect(site.cityWin).toHaveLength(3);
  expect(site.blink).toHaveLength(1);
});

test('parked cars stand as their boxes stood, and share their materials', async () => {
  const { site } = built();
  car(site, -24.05, -15, '#7d2f2a', 'normalcar1', 0);
  car(site, 24.05, 1.5, '#2f4f6b', 'taxi', Math.PI);
  car(site, -15, -42.05, '#b9b4a8', 'suv');
  const [alongZ, , alongX] = site.colliders;
  expect(alongZ.x1 - alongZ.x0).toBeCloseTo(1.8);
  expect(alongX.x1 - alongX.x0).toBeCloseTo(4.2);
  await loadProps(site);
  for (const [i, { model, g }] of site.carSlots.entries()) {
    if (!model) throw new Error(`Car ${i} has no model.`);
    expect(g.children.filter((part) => part.visible)).toEqual([model]);
    const { min, max } = new Box3().setFromObject(model);
    const { x0, x1, z0, z1 } = site.colliders[i];
    expect(max.x - min.x > max.z - min.z).toBe(x1 - x0 > z1 - z0);
    expect(min.y).toBeCloseTo(0, 1);
  }
  const materials = new Set<unknown>();
  site.world.traverse((part) => {
    if (part.visible && 'material' in part) materials.add(part.material);
  });
  // Bodies, lights, windows, and the three hidden boxes
  expect(materials.size).toBeLessThanOrEqual(6);
});

test('the hall gets its chairs, its cup and its pastry, in the order in which their places are saved', async () => {
  const { site } = built();
  const stool = built().site.world;
  site.TABLES.push(Object.assign(stool, {}) as never);
  stool.position.set(-1.3, 0, 5.3);
  const slots = [1, -1].map((side) => ({ x: -1.3 + side * 0.72, z: 5.3, ry: -side, ph: [stool.clone()] }));
  const placed = loadTamrel(site, slots);
  // Nothing stands before everything has come.
  expect(site.MOVABLE).toEqual([]);
  await placed;
  expect(site.MOVABLE.map(([, { name }]) => name)).toEqual(['Kubek kawy', 'Ciastko', 'Krzesło', 'Krzesło']);
  expect(site.CHAIRS.map(({ position }) => position.x)).toEqual([slots[0].x, slots[1].x]);
  expect(slots.every(({ ph }) => !ph[0].visible)).toBe(true);
  const cup = new Box3().setFromObject(site.MOVABLE[0][0]);
  expect(cup.min.y).toBeCloseTo(0.76);
  expect((cup.min.x + cup.max.x) / 2).toBeCloseTo(-1.45, 1);
});
