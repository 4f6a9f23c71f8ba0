/*
 * Builds single houses, each into a batch of its own, and checks what comes out: the doors and the
 * wall's height that buildHouse reports, the vertices of the resulting mesh, and the board's place
 * written into the record. A helper turns a record into those figures, and the tests vary a few of
 * its fields.
 */
import { Group, type Mesh, type MeshStandardMaterial } from 'three';
import { expect, test } from 'vitest';
import { Batch } from '../facade/batch';
import { amsMaterials } from '../facade/materials';
import { facadePaint } from '../facade/paint';
import { buildHouse, type HouseOutput, type HouseRecord } from './house';

const M = amsMaterials();

function build(h: HouseRecord) {
  const B = new Batch(M);
  const group = new Group();
  const out: HouseOutput = { doors: [], top: 0 };
  buildHouse(B, M, h, out);
  B.build(group);
  const { attributes } = (group.children[0] as Mesh).geometry;
  const { position, skin } = attributes;
  const uses = (m: MeshStandardMaterial) => {
    // Materials share a mesh, so the x of a vertex's skin tells which one it belongs to.
    for (let i = 0; i < skin.count; i++) if (skin.getX(i) === facadePaint(M).member(m).number) return true;
    return false;
  };
  let [highest, foremost] = [0, 0];
  for (let i = 0; i < position.count; i++) {
    highest = Math.max(highest, position.getY(i));
    foremost = Math.max(foremost, position.getZ(i));
  }
  return { ...out, shape: [...position.array], uses, highest, foremost };
}

test('a seed makes one house, and no seed counts as 1', () => {
  const h: HouseRecord = { w: 6 };
  const one = build({ ...h, seed: 1 }).shape;
  expect(build(h).shape).toEqual(one);
  expect(build({ ...h, seed: 0 }).shape).toEqual(one);
  expect(build({ ...h, seed: 2 }).shape).not.toEqual(one);
});

test('walls are as high as their floors', () => {
  // Stoop and ground floor take 1.25 + 3.3, and three floors of 2.85 to 3.05, as the seed decides,
  // come on top.
  const raised = build({ w: 6, ground: 'schodki' }).top;
  expect(raised).toBeGreaterThanOrEqual(13.1);
  expect(raised).toBeLessThanOrEqual(13.7);
  // With a single floor the random storey height is multiplied by 0, which leaves the shop's 3.6.
  expect(build({ w: 6, floors: 1, ground: 'sklep' }).top).toBeCloseTo(3.6);
  expect(build({ w: 12, gable: 'nowoczesny' }).top).toBeCloseTo(16.8);
  expect(build({ w: 12, gable: 'nowoczesny', floors: 6 }).top).toBeCloseTo(20);
});

test('each ground floor has its doors', () => {
  // A width of 6 has three columns, 2 apart, with the door in the last; 4.8 has two columns, 7.2
  // already four.
  const cases: [Partial<HouseRecord>, object[]][] = [
    [{ w: 6 }, [{ x: 2, z: 0.7 }]],
    [{ w: 4.8, doorLeft: true }, [{ x: -1.2, z: 0.7 }]],
    [{ w: 7.2 }, [{ x: 2.7, z: 0.7 }]],
    [{ w: 6, ground: 'schodki' }, [{ x: 0.15, z: 1.85, stoop: true }]],
    [{ w: 6, ground: 'schodki', doorLeft: true }, [{ x: -0.15, z: 1.85, stoop: true }]],
    [
      { w: 4.8, ground: 'magazyn' },
      [
        { x: -1.2, z: 0.7 },
        { x: 1.2, z: 0.7 },
      ],
    ],
    [{ w: 6.6, ground: 'magazyn' }, [{ x: 0, z: 0.7 }]],
    [{ w: 5, ground: 'sklep', doorLeft: false }, [{ x: 1.75, z: 0.7, shop: true }]],
    [{ w: 6, ground: 'schodki', rear: true }, [{ x: 2, z: 0.6 }]],
    [{ w: 12, gable: 'nowoczesny' }, [{ x: -4.8, z: 0.7 }]],
  ];
  for (const [h, doors] of cases) {
    // Rounded to centimetres, since toEqual compares numbers exactly.
    const found = build({ w: 6, ...h }).doors.map((d) => ({ ...d, x: Math.round(100 * d.x) / 100 }));
    expect(found, JSON.stringify(h)).toEqual(doors);
  }
});

test('a back has neither stoop nor gable, however its front looks', () => {
  // A depth of 0.4 leaves the back without a roof slab, which takes more than 0.5, so its highest
  // point is the trim, 0.25 above the wall.
  const h: HouseRecord = { w: 6, ground: 'schodki', gable: 'schodkowy', depth: 0.4 };
  const front = build({ ...h, depth: 11 });
  const back = build({ ...h, rear: true });
  expect(front.foremost).toBeGreaterThan(1.2);
  expect(front.highest).toBeGreaterThan(front.top + 3);
  expect(front.uses(M.iron)).toBe(true);
  expect(back.foremost).toBeLessThan(0.3);
  expect(back.highest).toBeCloseTo(back.top + 0.25);
  expect(back.uses(M.iron)).toBe(false);
});

test('a shop says where its board hangs, with or without a name', () => {
  // This must stay one object throughout: the board's place is found in it, not in the output.
  const h: HouseRecord = { w: 5, ground: 'sklep' };
  build(h);
  expect(h._sign?.w).toBeCloseTo(4.2);
  expect(h._sign?.y).toBeCloseTo(3.3);
});
