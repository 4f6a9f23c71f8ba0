import { Box3, type Object3D } from 'three';
import { beforeEach, expect, test } from 'vitest';
import { yawOf } from '../../player/carry/placing';
import type { Movable } from '../../player/types';
import { openHall } from '../hall.fixture';
import { somebody } from '../people.fixture';

const { site, hall, carry, scene, game, load, lookDown } = openHall();
const piece = (id: string) => carry.movables.get(id) as Movable;
const at = (id: string) => piece(id).obj.position.toArray();
const HOME = { mv2: [-0.58, 0, 5.3], mv4: [-1.3, 0, 5.3] };

beforeEach(() => load());

test('its furniture can be carried, but never packed', () => {
  const known = ['mv0', 'mv1', 'mv2', 'mv3', 'mv4'].map((id) => {
    const { type, opt } = piece(id);
    return [opt.name, opt.block, opt.packable, type];
  });
  expect(known).toEqual([
    ['Kubek kawy', false, false, 'dist'],
    ['Ciastko', false, false, 'dist'],
    ['Krzesło', true, false, 'dist'],
    ['Krzesło', true, false, 'dist'],
    ['Stolik', true, false, 'dist'],
  ]);
  expect(site.colliders).not.toContain(site.TABLES[0].userData.col);
  expect(carry.pick(piece('mv4'))).toBe('busy');
});

test('pieces stay where they were put, in every game in its own place', () => {
  carry.pick(piece('mv2'));
  expect(piece('mv2').obj.parent).toBe(scene);
  lookDown(1.2, 6);
  expect([carry.target?.surface.name, carry.target?.why]).toEqual(['podłoga lokalu', undefined]);
  expect(game.shop.layout2).toBeUndefined();
  carry.place();
  const { layout2 = [] } = game.shop;
  expect(layout2).toHaveLength(5);
  expect(layout2.find(([id]) => id === 'mv2')).toEqual(['mv2', [1.2, 0.002, 6], -1.571]);
  expect(piece('mv2').obj.parent).toBe(site.world);

  load();
  expect(at('mv2')).toEqual(HOME.mv2.map((v) => expect.closeTo(v)));
  load({ layout2: [...layout2.slice(0, 3), ['mv77', [0, 0, 0], 0]] });
  expect(at('mv2')).toEqual([1.2, 0.002, 6]);
  expect(at('mv4')).toEqual(HOME.mv4);

  // Turned past a quarter.
  carry.pick(piece('mv2'));
  piece('mv2').obj.rotation.set(0, 3, 0);
  carry.release();
  hall.onCarry('place', piece('mv2'));
  load({ layout2: game.shop.layout2 });
  expect(yawOf(piece('mv2').obj)).toBeCloseTo(3);
});

test('what is carried into the grow room is seen there while the city is hidden', () => {
  carry.pick(piece('mv2'));
  piece('mv2').obj.position.set(1, 0, -2);
  carry.release();
  hall.onCarry('place', piece('mv2'));
  expect(piece('mv2').obj.parent).toBe(scene);
  const { layout2 = [] } = game.shop;
  expect(layout2.find(([id]) => id === 'mv2')?.[1]).toEqual([1, 0, -8.12]);

  load();
  expect(piece('mv2').obj.parent).toBe(site.world);
  load({ layout2 });
  expect([piece('mv2').obj.parent, at('mv2')]).toEqual([scene, [1, 0, expect.closeTo(-2)]]);
  load();
});

test('without the models the table keeps its place, and the chairs’ places are not forgotten', () => {
  const bare = openHall({ props: false });
  const rows = ['mv0', 'mv1', 'mv2', 'mv3', 'mv4'].map((id, i) => [id, [i, 0, 6], 0] as const);
  bare.load({ layout2: rows.map(([id, [x, y, z], ry]) => [id, [x, y, z], ry]) });
  const table = bare.carry.movables.get('mv4') as Movable;
  expect(table.obj.position.x).toBe(4);
  table.obj.position.x = 1;
  bare.hall.onCarry('place', table);
  expect(bare.game.shop.layout2).toEqual([...rows.slice(0, 4), ['mv4', [1, 0, 6], 0]]);
});

test('nothing is taken from under somebody', () => {
  const [chair, other] = site.CHAIRS;
  const sofa = { id: 'f12', type: 'furn', obj: {} as Object3D } as Movable;
  const may = (m: Movable) => hall.canTake(m);
  expect([may(piece('mv2')), may(piece('mv4')), may(sofa)]).toEqual([true, true, true]);

  site.seatBusy.add(chair.uuid).add('ff12:1');
  const p = somebody(0, 0, { seat: chair.uuid, seatAt: { k: chair.uuid, x: -0.58, z: 5.3, ry: 0 } });
  site.peds.push(p);
  expect(may(piece('mv2'))).toBe('Ktoś na nim siedzi. Poczekaj, aż wstanie.');
  expect(may(piece('mv3'))).toBe(true);
  expect(may(sofa)).toBe('Ktoś na tym siedzi. Poczekaj, aż wstanie.');
  expect(may({ ...sofa, id: 'f1' })).toBe(true);
  expect(may(piece('mv4'))).toBe('Przy tym stoliku ktoś siedzi.');
  expect(other.uuid).not.toBe(chair.uuid);

  // Having left, the person still remembers where the seat was.
  p.seat = null;
  expect(may(piece('mv4'))).toBe(true);
  site.peds.length = 0;
  site.seatBusy.clear();
});

test('things can be set down on floor, pavement, counter, shelf and table', () => {
  const tops = () =>
    carry.surfaces.map(({ mesh, opt }) => {
      scene.updateMatrixWorld();
      const { min, max } = new Box3().setFromObject(mesh);
      return [opt.name, ...[min.x, max.x, max.y].map((v) => Math.round(1000 * v) / 1000 + 0)];
    });
  const fixed = [
    ['chodnik przed lokalem', -5.9, 5.9, 0.12],
    ['lada', 1, 2.4, 1.1],
    ['półka za ladą 1', -1.37, 0.37, 0.75],
    ['półka za ladą 2', -1.37, 0.37, 1.25],
    ['półka za ladą 3', -1.37, 0.37, 1.75],
    ['stolik', -1.69, -0.91, 0.76],
  ];
  expect(tops()).toEqual([['podłoga lokalu', -2.61, 2.61, 0], ...fixed]);
  load({ level: 4, lada: 'bar' });
  expect(tops()[0]).toEqual(['podłoga lokalu', -4.31, 5.83, 0]);
  expect(tops()[2]).toEqual(['lada', -1.4, 2.4, 1.1]);

  carry.pick(piece('mv0'));
  for (const [x, z, name] of [
    [-1.2, 1, 'lada'],
    [-1.3, 5.55, 'stolik'],
    [-4, 7, 'podłoga lokalu'],
    [3, 9, 'chodnik przed lokalem'],
  ] as const) {
    lookDown(x, z);
    expect([carry.target?.surface.name, carry.target?.ok]).toEqual([name, true]);
  }
  carry.cancel();

  const shadow = piece('mv3').obj.children.at(-1);
  carry.pick(piece('mv3'));
  const seen = [6, 4.5].map((z) => {
    lookDown(z === 6 ? 1 : -0.45, z === 6 ? 6 : 1);
    hall.update(0);
    return shadow?.visible;
  });
  expect(seen).toEqual([true, false]);
  carry.cancel();
  expect(at('mv0')).toEqual([-1.45, 0.76, 5.4]);
});
