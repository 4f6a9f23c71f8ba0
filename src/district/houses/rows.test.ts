/*
 * Checks how a frontage is cut into houses and what a row hands back for them. Where only the
 * cutting matters, fillRow gets an object whose add builds nothing, and the list it returns is
 * read. The other tests build houses through createRow and look at the doors, colliders, signs or
 * mesh that finish gives.
 */
import { Group, type Mesh } from 'three';
import { expect, test } from 'vitest';
import type { LitMaterial } from '../types';
import { amsPreset } from './designs';
import { createRow, fillRow, type RowSegment } from './rows';

const segment: RowSegment = { from: 0, to: 0, line: 0 };

test('houses fill a frontage to its end', () => {
  // The first two designs are 6 and 6.6 m wide. Of 8 m the first would leave 2, too narrow for a
  // house, so it takes all; of 9.5 m it leaves exactly 3.5, which stays empty. With modernEnd 13 a
  // rest of 13 m is under 13.1 and becomes one block, while at 13.2 m another house comes first.
  const cases: [Partial<RowSegment>, number[]][] = [
    [{ to: 3.5 }, []],
    [{ to: 3.8 }, [3.8]],
    [{ to: 8 }, [8]],
    [{ to: 9.5 }, [6]],
    [{ to: 10 }, [6, 4]],
    [{ from: 10, to: 0 }, [6, 4]],
    [{ to: 12, scaleW: 0.5 }, [3, 3.3, 5.7]],
    [{ to: 19, modernEnd: 13 }, [6, 13]],
    [{ to: 19.2, modernEnd: 13 }, [6, 6.6, 6.6]],
    [{ to: 20, modernEnd: 30 }, [16, 4]],
  ];
  for (const [given, widths] of cases) {
    const s = { ...segment, ...given };
    const houses = fillRow({ add: () => ({ width: 0, top: 0 }) }, s);
    expect(
      houses.map(({ h }) => Math.round(100 * h.w) / 100),
      JSON.stringify(given),
    ).toEqual(widths);
    // Walks the way the row runs, so that houses must touch: from 10 to 0 their centres are 7 and
    // 2.
    let at = s.from;
    for (const { h, c } of houses) {
      const way = Math.sign(s.to - s.from);
      expect(c).toBeCloseTo(at + (way * h.w) / 2);
      at += way * h.w;
    }
  }
});

test('designs follow one another, modern blocks change their floors and colour', () => {
  const row = { add: () => ({ width: 0, top: 0 }) };
  const houses = fillRow(row, { ...segment, to: 24, k0: 10 }).map(({ h }) => h);
  expect(houses.map((h) => h.seed)).toEqual([271, 288, 305, 322]);
  expect(houses.map((h) => h.sign)).toEqual([undefined, 'OPTYK', undefined, undefined]);
  expect(houses[0]).toMatchObject({ tint: 'krem', floors: 5 });
  // 10 m is under modernEnd + 0.1 from the start, so the very first house is the modern block.
  const last = (k0: number) => fillRow(row, { ...segment, to: 10, k0, modernEnd: 13 })[0].h;
  expect(last(3)).toMatchObject({ gable: 'nowoczesny', floors: 6, seed: 3 });
  expect(last(3).tint).toBeUndefined();
  expect(last(4)).toMatchObject({ floors: 5, tint: 'grafit' });
  expect(amsPreset(-1)).toMatchObject({ w: 4.6, ground: 'sklep' });
});

test('doors, colliders and signs stand where the house was turned to', () => {
  // A quarter turn sends the front's +z to +x and its +x to -z: a door 2 m along and 0.7 m before
  // the facade lands at (35.7, -2).
  const row = createRow();
  row.add({ w: 6, depth: 6.8 }, 35, 0, Math.PI / 2);
  row.add({ w: 6, depth: 10, ground: 'schodki' }, 0, 20, Math.PI);
  row.add({ w: 5, depth: 10, ground: 'sklep', doorLeft: true, sign: 'WINA' }, 10, 8, 0, 2);
  const { doors, colliders, signs } = row.finish();

  const rounded = (v: object) =>
    JSON.parse(JSON.stringify(v, (_, n) => (typeof n === 'number' ? Math.round(100 * n) / 100 + 0 : n)));
  expect(rounded(doors)).toEqual([
    { x: 35.7, z: -2, in: [34.4, -2], ry: 1.57, shop: false, stoop: false },
    { x: -0.15, z: 18.15, in: [-0.15, 20.6], ry: 3.14, shop: false, stoop: true },
    { x: 8.25, z: 8.7, in: [8.25, 7.4], ry: 0, shop: true, stoop: false },
  ]);
  // Three houses give four boxes. The raised door is 0.15 along its front, so its stairs span 0.15
  // - 1.05 = -0.9 to 0.15 + 2.75 = 2.9, which the half turn mirrors.
  expect(rounded(colliders)).toEqual([
    { x0: 28.2, x1: 35.12, z0: -3, z1: 3 },
    { x0: -3, x1: 3, z0: 19.88, z1: 30 },
    // Its stairs
    { x0: -2.9, x1: 0.9, z0: 18.7, z1: 30 },
    { x0: 7.5, x1: 12.5, z0: -2, z1: 8.12 },
  ]);
  expect(rounded(signs)).toEqual([{ x: 10, y: 5.3, z: 8.16, w: 4.2, ry: 0, text: 'WINA' }]);
});

test('backs have one door each and no shop', () => {
  const row = createRow();
  const houses = fillRow(row, { ...segment, to: 60, depth: 0.4, rear: true });
  const { doors, signs } = row.finish();
  expect(doors).toHaveLength(houses.length);
  expect(doors.some((d) => d.shop || d.stoop)).toBe(false);
  expect(signs).toHaveLength(0);
});

test('all rows glow through the same two materials, and each is one mesh', () => {
  const lit: LitMaterial[] = [];
  const parent = new Group();
  // The second row finds both glowing materials in the list already and must not add them again.
  for (let i = 0; i < 2; i++) {
    const row = createRow({ parent, lit });
    fillRow(row, { ...segment, to: 30 });
    expect(row.finish().group.children).toHaveLength(1);
  }
  expect(lit).toHaveLength(2);
  expect(parent.children).toHaveLength(2);
});

test('at a corner the side of the last house is a facade, whichever way the row runs', () => {
  // The row's end lies on the houses' own +x side in the first two cases and on their -x side in
  // the last two.
  const cases: Partial<RowSegment>[] = [
    { from: 0, to: 12, ry: 0 },
    { from: 0, to: -12, ry: Math.PI },
    { from: 0, to: 12, axis: 'z', ry: Math.PI / 2 },
    { from: 0, to: -12, axis: 'z', ry: -Math.PI / 2 },
  ];
  for (const given of cases) {
    for (const corner of ['from', 'to'] as const) {
      const row = createRow();
      fillRow(row, { ...segment, ...given, corner });
      const { position } = (row.finish().group.children[0] as Mesh).geometry.attributes;
      const { to = 0, axis = 'x', ry = 0 } = given;
      const stickingOut = { from: 0, to: 0 };
      for (let i = 0; i < position.count; i++) {
        const [x, z] = [position.getX(i), position.getZ(i)];
        // Window sills, well behind the front
        if (x * Math.sin(ry) + z * Math.cos(ry) > -2) continue;
        // Measured along the run, every case spans 0 to 12, whatever its axis and sign.
        const along = (axis === 'x' ? x : z) * Math.sign(to);
        if (along < -0.1) stickingOut.from++;
        if (along > 12.1) stickingOut.to++;
      }
      expect(stickingOut[corner], JSON.stringify({ given, corner })).toBeGreaterThan(20);
      expect(stickingOut[corner === 'to' ? 'from' : 'to'], JSON.stringify({ given, corner })).toBe(0);
    }
  }
});
