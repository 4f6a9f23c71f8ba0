/*
 * Grows the same strain with and without a tent and looks at where its nodes end up. `grown` sets
 * the space before the first step, so the roof counts during the whole growth; positions are read
 * only after a layout.
 */
import { expect, test } from 'vitest';
import type { Plant } from '../plant';
import { grow, sow } from '../plant.fixture';
import { bend, release } from './bending';
import { type Space, tentSpace } from './space';
import { layout } from './training';

const OCHRE = 1;
const HAZE = 2;
const SPOT = 3;

/** Three months from sowing, the second half with long nights. */
function grown(strain: number, space: Space | null): Plant {
  const plant = sow(strain);
  plant.space = space;
  grow(plant, 45);
  return grow(plant, 45, { photo: 12 });
}

const nodes = (plant: Plant) => plant.branches.filter((b) => !b.cut).flatMap((b) => b.nodes);

test('a tall plant grows on below the roof of its tent, between the walls', () => {
  // Without this the test could pass with a plant that never reaches the roof.
  expect(grown(HAZE, null).top).toBeGreaterThan(1.8);
  const space = tentSpace(SPOT, 'plastic');
  const plant = grown(HAZE, space);
  expect(plant.top).toBeCloseTo(space.roof, 3);
  const level = nodes(plant).filter(({ pos }) => pos.y > space.roof - 0.01);
  expect(level.length).toBeGreaterThan(10);
  for (const { pos } of level) {
    expect(pos.x).toBeGreaterThan(space.x0 - 0.001);
    expect(pos.x).toBeLessThan(space.x1 + 0.001);
    expect(pos.z).toBeGreaterThan(space.z0 - 0.001);
    expect(pos.z).toBeLessThan(space.z1 + 0.001);
  }
});

test('one that stays lower grows and is saved as without a tent', () => {
  // `space` is left out of the saved text, so the two texts differ only if the tent changed the
  // growth.
  const saved = (space: Space | null) => JSON.stringify(grown(OCHRE, space));
  expect(saved(tentSpace(SPOT, 'plastic'))).toBe(saved(null));
});

test('a shoot that was held against the roof gets its shape back', () => {
  const plant = grown(HAZE, tentSpace(SPOT, 'plastic'));
  const shape = () => {
    // Layout puts new points in place of the old ones, so the positions kept in `before` don't
    // move with later bends.
    layout(plant);
    return nodes(plant).map(({ pos }) => pos);
  };
  const before = shape();
  const [stem] = plant.branches;
  const held = stem.nodes.length - 5;
  // Both directions have length 1: straight up, and 0.3 to the side with √0.91 ≈ 0.954 up.
  for (const x of [0, 0.3]) {
    expect(bend(plant, stem, held, { x, y: Math.sqrt(1 - x * x), z: 0 }).ok).toBe(true);
    expect(shape()).not.toEqual(before);
  }
  release(plant, stem, false);
  expect(shape()).toEqual(before);
});
