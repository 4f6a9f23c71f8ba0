/*
 * Checks how throwing acts on the game's records: what can be thrown and at what speed it breaks,
 * what breaking removes, and what is written when a thing lands or a save catches it in flight.
 * One world and the global `G` serve all tests, and the setup refills them before each. Records
 * count only once `sync` has turned them into things, so a test that changes `G` syncs before it
 * relies on the result.
 */
import { Vector3 } from 'three';
import { beforeEach, expect, test } from 'vitest';
import { fromText, toText } from '../../core/save';
import { G } from '../../core/state';
import type { XYZ } from '../../core/types';
import { cartonSize } from '../goods/cartons';
import { jar, line, openWorld } from '../stuff.fixture';
import type { Movable } from '../types';

const w = openWorld();
const { stuff, thing } = w;

beforeEach(() => {
  w.play();
  G.furn = [
    { id: 1, type: 'chair', p: [0, 0, 0], ry: 0 },
    { id: 2, type: 'sofa', p: [2, 0, 0], ry: 0 },
    { id: 3, type: 'chair', packed: true },
    { id: 4, type: 'sofa', packed: true },
  ];
  const goods = (id: number, pots: number) => ({
    id,
    cat: 'ziemia',
    lines: [line('pot', 'x', { qty: pots })],
  });
  // Cartons 13 and 14 hold the packed chair and sofa, which get no `f3` or `f4` of their own while
  // packed. 16 and 17 differ in their number of pots, and so in weight.
  G.boxes = [
    { id: 13, cat: 'mebel', furn: 3, p: [-3, 0, 0] },
    { id: 14, cat: 'mebel', furn: 4, p: [-3, 0, 1] },
    { id: 15, cat: 'lampa', lamp: 'qb', p: [-3, 0, 2] },
    { ...goods(16, 10), p: [-2, 0, 0] },
    { ...goods(17, 40), p: [-2, 0, 1] },
    { id: 18, cat: 'inne', folded: true, p: [-2, 0, 2] },
  ];
  G.inv.jars = [jar(5, { g: 46 }), jar(6, { g: 0.5, at: { p: [1, 0, 1], ry: 0 } })];
  G.looseLamps = [{ id: 7, type: 'qb', p: [1, 0, 2], ry: 0 }];
  G.loose = [{ id: 8, l: line('acc', 'bongL'), p: [1, 0, 3], ry: 0 }];
  // Jar 6 holds 0.5 g, and `sync` would turn it into a mere count of empty jars. Being in use for
  // rolling keeps it a thing.
  G.rollJob = { jarId: 6 } as typeof G.rollJob;
  stuff.sync();
});

/**
 * A bare type and options, without model or record, for kinds that the setup puts no record of
 * into the game.
 */
const other = (type: Movable['type'], opt: Movable['opt'] = {}) => ({ type, opt }) as Movable;

// The columns are the thing or its key, whether it can be thrown, its weight, and its breaking
// speed, 0 for what doesn't break.
test.each<[string | Movable, boolean, number, number]>([
  ['f1', true, 3, 0],
  ['f2', false, 3, 0],
  ['b13', true, 8, 0],
  ['b14', false, 8, 0],
  ['b15', true, 5, 0],
  ['b16', true, 3.3, 0],
  ['b17', true, 9, 0],
  ['b18', true, 0.5, 0],
  ['j5', true, 0.6, 4.2],
  ['l7', true, 4, 0],
  ['u8', true, 1.24, 2.8],
  [other('fix', { kg: 40 }), false, 40, 0],
  [other('fix', { small: true }), true, 2, 0],
  [other('dist'), false, 1, 0],
])('%o: thrown %s, %f kg, breaks at %f m/s', (key, thrown, kg, frag) => {
  const m = typeof key === 'string' ? thing(key) : key;
  expect(stuff.throwable(m) === true).toBe(thrown);
  expect([stuff.kgOf(m), stuff.fragOf(m)]).toEqual([expect.closeTo(kg), frag]);
});

test('a broken jar is lost with its buds, a bong with its water', () => {
  G.hot = [5, 'u8', null, null, null, null];
  // Slot and record must agree: without `pocket` here, `sync` would clear the slot again.
  G.loose = [{ ...(G.loose?.[0] as never as object), pocket: true } as never];
  stuff.sync();
  const { trim } = G.inv;
  const jars = G.inv.items.jarEmpty;
  expect(stuff.broke(thing('j5'), 6)).toEqual({ tint: '#e4eef2', n: 18, bud: '#7f9a4c', budN: 21 });
  expect(w.last).toBe('💥 Stłuczony słoik: Ochra Kush, 46 g suszu w szkle, do wyrzucenia.');
  expect(stuff.broke(thing('j6'), 6)).toMatchObject({ bud: null });
  expect(w.last).toBe('💥 Stłuczony słoik: Ochra Kush.');
  expect(stuff.broke(thing('u8'), 6)).toEqual({ tint: '#b49be0', n: 26, water: true });
  expect([G.inv.jars, G.loose, G.hot]).toEqual([[], [], Array(6).fill(null)]);
  // Neither the 46 g nor the glass is credited anywhere, unlike when `sync` takes out an emptied
  // jar.
  expect([G.inv.trim, G.inv.items.jarEmpty]).toEqual([trim, jars]);
});

test('what cannot break comes back where it stood', () => {
  const chair = thing('f1');
  chair.obj.position.set(3, 1, 3);
  expect(stuff.broke(chair, 9)).toEqual({});
  // The thing is made anew from its record, which still says [0, 0, 0]; only the model had been
  // moved.
  expect(thing('f1')).not.toBe(chair);
  expect(thing('f1').obj.position.toArray()).toEqual([0, 0, 0]);
});

test('what is in the air when the game is saved has a place on the ground below', () => {
  const inAir = ['f1', 'b16', 'j5', 'u8'].map(thing);
  G.hot = [null, 'u8', null, null, null, null];
  G.loose = [{ ...(G.loose?.[0] as never as object), pocket: true } as never];
  stuff.sync();
  for (const [k, m] of inAir.entries()) {
    m.obj.position.set(k, 1.5, 3);
    m.flying = true;
  }
  const [unit] = G.loose;
  const before = structuredClone(unit);
  w.ground.y = 0.12;
  stuff.comeDown();
  w.ground.y = 0;
  // x and z come from the model, the height from the ground: the chair at (0, 1.5, 3) gets 0.12
  // for its y.
  expect(G.furn[0].p).toEqual([0, 0.12, 3]);
  expect(G.boxes[3].p).toEqual([1, 0.12, 3]);
  // The storage and the pocket have them.
  expect([G.inv.jars[0].at, unit]).toEqual([undefined, before]);
  for (const m of inAir) m.flying = false;
});

test.each([
  ['cartons in a stack', undefined, 0],
  ['long ones half over each other', 'qb', 0.5],
])('%s that fall just then have a place each', (_, lamp, aside) => {
  for (const b of G.boxes.slice(3, 5)) b.lamp = lamp;
  // A lamp makes a carton wide and so changes its model. `sync` then builds another thing, so the
  // keys are looked up only afterwards.
  stuff.sync();
  for (const [k, m] of ['b16', 'b17'].map(thing).entries()) {
    m.obj.position.set(1 + aside * k, 0.34 * k, -2);
    m.flying = true;
  }
  stuff.comeDown();
  const [one, two] = [G.boxes[3], G.boxes[4]].map(({ p }) => new Vector3(...(p as XYZ)));
  const apart = one.sub(two);
  // They may overlap by a centimetre.
  const size = cartonSize(lamp !== undefined);
  // Boxes are apart if they clear each other along one axis, hence the larger value. Two in the
  // same spot would give minus the shorter side; one centimetre of overlap gives −0.01 and passes.
  expect(Math.max(Math.abs(apart.x) - size.w, Math.abs(apart.z) - size.d)).toBeGreaterThan(-0.011);
  for (const key of ['b16', 'b17']) thing(key).flying = false;
});

test('a piece in the hands goes back into its carton after a reload, wherever that is by then', () => {
  Object.assign(G.boxes[3], { open: true });
  stuff.sync();
  stuff.take(thing('b16'));
  expect([stuff.held?.type, G.boxes[3].lines?.[0].left]).toEqual(['unit', 9]);
  const carton = thing('b16');
  carton.obj.position.set(3, 0, 3);
  stuff.landed(carton);
  stuff.comeDown();
  w.play(fromText(toText(G)));
  // The piece is put back only if its saved place matches the carton's new one exactly. Then 9
  // become 10, and only unit 8 stays loose.
  expect([G.boxes[3].lines?.[0].left, G.loose?.length]).toEqual([10, 1]);
});

test('a landing is written down, unless the thing is gone by then', () => {
  G.hot = [5, null, null, null, null, null];
  stuff.sync();
  stuff.select(0);
  const m = thing('j5');
  stuff.carry.release();
  m.flying = true;
  stuff.sync();
  // A jar in flight keeps its slot; landing is what frees it.
  expect(G.hot[0]).toBe(5);
  m.obj.position.set(2, 0, 2);
  m.flying = false;
  stuff.landed(m);
  expect([G.inv.jars[0].at?.p, G.hot[0]]).toEqual([[2, 0, 2], null]);

  // A sofa was put over it, and pressed it down.
  m.obj.position.y = -0.2;
  stuff.landed(m);
  // The height of −0.2 doesn't reach the record, which keeps 0.
  expect(G.inv.jars[0].at?.p).toEqual([2, 0, 2]);

  const gone = thing('l7');
  G.looseLamps = [];
  stuff.sync();
  w.saves.length = 0;
  stuff.landed(gone);
  expect(w.saves).toEqual([]);
});
