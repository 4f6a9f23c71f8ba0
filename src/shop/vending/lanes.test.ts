import { expect, test } from 'vitest';
import type { FurnitureRecord } from '../../core/types';
import { addTo, countOf, laneFor, lanesOf, roomIn, sortLanes, takeFrom } from './lanes';

const cooler = (lanes: [id: string | null, n: number][] = []): FurnitureRecord => ({
  id: 1,
  type: 'drinkcooler',
  vend: { lanes: lanes.map(([id, n]) => ({ id, n })) },
});

function put(f: FurnitureRecord, id: string, n: number) {
  for (let k = 0; k < n; k++) addTo(f, laneFor(f, id), id);
}

/** The lanes that hold something: number, id, pieces. */
const held = (f: FurnitureRecord) =>
  lanesOf(f).flatMap(({ id, n }, k) => (id || n ? [`${k} ${id} ${n}`] : []));

test('a carton fills the lowest shelf, and the next drink begins on one of its own', () => {
  const f = cooler();
  put(f, 'redbud', 24);
  expect(held(f)).toEqual([0, 1, 2, 3, 4, 5].map((k) => `${k} redbud 4`));
  put(f, 'konopton', 5);
  expect(held(f).slice(6)).toEqual(['6 konopton 4', '7 konopton 1']);
  expect([countOf(f), countOf(f, 'konopton'), roomIn(f)]).toEqual([29, 5, 91]);
});

test.each<[string, [string | null, number][], number]>([
  [
    'the lane that is begun and fullest comes first',
    [
      ['redbud', 1],
      ['redbud', 3],
      ['redbud', 4],
      ['redbud', 3],
    ],
    1,
  ],
  [
    'then a free lane on a shelf that has the drink',
    [...Array(7).fill([null, 0]), ['redbud', 4], ...Array(22).fill([null, 0])],
    6,
  ],
  [
    'without a wholly empty shelf any free lane will do',
    [0, 1, 2, 3, 4].flatMap((): [string | null, number][] => [
      ['konopton', 4],
      [null, 0],
      ...Array(4).fill(['konopton', 4]),
    ]),
    1,
  ],
  ['a full machine has none', Array(30).fill(['konopton', 4]), -1],
  ['nor has one whose room belongs to other drinks', Array(30).fill(['konopton', 3]), -1],
])('%s', (_, lanes, lane) => {
  expect(laneFor(cooler(lanes), 'redbud')).toBe(lane);
});

test('a lane that is sold out is free for other goods', () => {
  const f = cooler([['redbud', 1], ...Array(29).fill(['konopton', 4])]);
  expect(laneFor(f, 'bongacola')).toBe(-1);
  takeFrom(f, 0);
  expect(laneFor(f, 'bongacola')).toBe(0);
});

test('sorting gives each drink lanes of its own and loses no can', () => {
  const mixed = cooler([
    ['bongacola', 3],
    ...Array(9).fill(['konopton', 3]),
    ['bongacola', 4],
    ['bongacola', 3],
    ['konopton', 3],
  ]);
  sortLanes(mixed);
  expect(held(mixed)).toEqual([
    ...[0, 1, 2, 3, 4, 5, 6].map((k) => `${k} konopton 4`),
    '7 konopton 2',
    '12 bongacola 4',
    '13 bongacola 4',
    '14 bongacola 2',
  ]);
  // The catalogue may lose a drink that an old game still has.
  const old = cooler([
    ['gone', 2],
    ['redbud', 1],
  ]);
  sortLanes(old);
  expect(held(old)).toEqual(['0 redbud 1', '6 gone 2']);
});

test.each([undefined, {}])('a machine whose stock is missing from the save is empty (%o)', (vend) => {
  const f = { id: 1, type: 'drinkcooler', vend } as FurnitureRecord;
  expect([countOf(f), roomIn(f)]).toEqual([0, 120]);
});
