/*
 * Plays through what a player does with things and checks that records and scene still agree. A
 * test writes records into `G`, lets `stuff.sync()` bring the objects in line, acts through calls
 * such as `take`, `select` or `placeHeld`, and then looks at records, objects and what the fixture
 * has collected in `said` and `fell`. Things go by a key of one letter and the record's id: f for
 * furniture, b for cartons, j for jars, u for loose pieces, l for lamps.
 */
import { Box3, Euler, type InstancedMesh, Matrix4, type Mesh, Quaternion, Vector3 } from 'three';
import { beforeEach, describe, expect, test } from 'vitest';
import { fromText, toText } from '../core/save';
import { G, nextId } from '../core/state';
import { newState } from '../core/state/newgame';
import { lowest } from './phys/shapes';
import { emptyGame, jar, line, openWorld } from './stuff.fixture';

/**
 * One world serves all tests. `play()` changes the game and empties the fixture's lists of
 * messages and events, but leaves the shelf's position, `walls` and added equipment alone, so a
 * test that touches those has to undo it.
 */
const w = openWorld();
const { stuff, thing } = w;
const keys = () => [...stuff.objs.keys()].sort();
/**
 * False both for a key without an object and for an object without a parent, as a thing in the
 * pocket has.
 */
const standing = (key: string) => Boolean(stuff.objs.get(key)?.obj.parent);
/**
 * Rounded to millimetres, so that places can be compared with `toEqual`.
 */
const placeOf = (key: string) =>
  thing(key)
    .obj.position.toArray()
    .map((v) => Number(v.toFixed(3)));

beforeEach(() => {
  w.play();
});

describe('what the records say is there', () => {
  test('stands there, each thing once, and goes with its record', () => {
    w.play(newState());
    const { furn, boxes } = G;
    const expected = [
      ...furn.filter((f) => !f.packed).map((f) => `f${f.id}`),
      ...boxes.map((b) => `b${b.id}`),
    ];
    // `sort()` works in place, so `expected` stays sorted for the next line, which doesn't sort it
    // again.
    expect(keys()).toEqual(expected.sort());
    expect(w.cols.map((c) => c.mov).sort()).toEqual(expected);
    const before = [...stuff.objs.values()];
    stuff.sync();
    expect([...stuff.objs.values()]).toEqual(before);
    // Emptied in place, for these are the arrays that `G` itself holds.
    furn.length = boxes.length = 0;
    stuff.sync();
    expect(keys()).toEqual([]);
    expect(w.cols).toEqual([]);
  });

  test('comes from the new game after a load, also under old ids', () => {
    const first = emptyGame();
    first.furn = [{ id: 7, type: 'chair', p: [1, 0, 1], ry: 0 }];
    first.inv.jars = [jar(8)];
    w.play(first);
    // The second game gives the same keys, f7 and j8, to other records. An object found by its key
    // alone would still be the chair, hence the check of the width and of `rec`.
    const second = emptyGame();
    second.furn = [{ id: 7, type: 'sofa', p: [-1, 0, 1], ry: 0 }];
    second.inv.jars = [jar(8, { name: 'Mglisty Haze', at: { p: [0, 0, 0], ry: 1 } })];
    w.play(second);
    const width = stuff.carry.footprint(thing('f7').obj);
    expect(width.x1 - width.x0).toBeGreaterThan(1.2);
    expect([thing('f7').opt.name, thing('j8').opt.name]).toEqual(['Kanapa dwuosobowa', 'Mglisty Haze']);
    expect(thing('j8').rec).toBe(second.inv.jars[0]);
    // The sofa's collider only: the chair's went with the chair, and the jar adds none.
    expect(w.cols).toHaveLength(1);
  });

  test('is left alone while it is in the hands or in the air', () => {
    G.furn = [{ id: 7, type: 'chair', p: [1, 0, 1], ry: 0 }];
    G.inv.jars = [jar(8, { at: { p: [0, 0, 2], ry: 0 } })];
    stuff.sync();
    stuff.carry.pick(thing('f7'));
    thing('j8').flying = true;
    thing('f7').obj.position.set(0, 1, 0);
    thing('j8').obj.position.set(0, 2, 0);
    // The pocket claims the jar while it is flying. A sync that believed the slot would take the
    // jar out of the scene in mid-air.
    G.hot = [8, null, null, null, null, null];
    stuff.sync();
    expect([placeOf('f7'), placeOf('j8')]).toEqual([
      [0, 1, 0],
      [0, 2, 0],
    ]);
    expect(standing('j8')).toBe(true);
    // It is not in the pocket, either.
    stuff.back();
    stuff.select(0);
    expect(stuff.held).toBeNull();
  });

  test('is seen outside the room, whatever hid the room', () => {
    G.inv.jars = [jar(8)];
    stuff.sync();
    thing('j8').obj.visible = false;
    G.inv.jars[0].at = { p: [0, 1.1, 7], ry: 0 };
    stuff.sync();
    expect(thing('j8').obj.visible).toBe(true);
  });
});

describe('a new game or a load', () => {
  test('does not get what the hands held', () => {
    G.looseLamps = [{ id: 5, type: 'qb', p: [0, 0, 0], ry: 0 }];
    stuff.sync();
    stuff.carry.pick(thing('l5'));
    const lamps = { ...w.play().inv.lamps };
    expect(stuff.held).toBeNull();
    expect(G.inv.lamps).toEqual(lamps);
    expect(standing('l5')).toBe(false);
  });

  test('starts while a piece out of an open carton is in the hands', () => {
    stuff.deliver({ id: 1, items: [line('pot', 'airpot', { qty: 2 })] });
    stuff.update();
    const key = `b${G.boxes[0].id}`;
    stuff.boxKey(thing(key));
    stuff.take(thing(key));
    expect(stuff.held?.type).toBe('unit');
    // `play()` sets the new game before it calls `back()`, so the piece is let go when `G` is
    // already the new one. Neither a carton nor a loose piece may turn up there.
    const fresh = w.play();
    expect([stuff.held, fresh.boxes, fresh.loose]).toEqual([null, [], []]);
  });

  test('finds what was in the hands when the page ended, and not in the air', () => {
    G.boxes = [
      { id: 3, cat: 'ziemia', p: [1, 0, 1], open: true, lines: [line('pot', 'airpot', { qty: 2 })] },
    ];
    G.zones[2].lamps = ['qb'];
    // The same game once more, because `play()` also hangs the lamps: the one just written into
    // zone 2 gets its model and can be aimed at.
    w.play(G);
    stuff.take(thing('b3'));
    // Saved in the middle of the action, with the piece still in the hands.
    const withPiece = toText(G);
    stuff.back();
    w.look([-1.2, 1.6, -1], [-1.2, 1.7, -3.15]);
    stuff.take(stuff.look());
    expect(stuff.held?.type).toBe('lamp');
    const withLamp = toText(G);
    // Counted while the lamp is in the hands, so it is not among the spare ones yet.
    const spare = G.inv.lamps.qb ?? 0;

    w.play(fromText(withPiece));
    // After the load the piece is back in its carton, with 2 of 2 left, and doesn't lie about
    // loose.
    expect([G.loose, G.boxes[0].lines?.[0].left]).toEqual([[], 2]);
    w.play(fromText(withLamp));
    // The lamp doesn't return to its zone but joins the spare ones, hence one more than before.
    expect([G.looseLamps, G.inv.lamps.qb]).toEqual([[], spare + 1]);
  });

  test('finds things as they lay, and picked up they stand upright again', () => {
    G.furn = [{ id: 7, type: 'chair', p: [1, 0, 1], ry: 0 }];
    stuff.sync();
    const { obj } = thing('f7');
    obj.rotation.set(0, 0.5, Math.PI / 2);
    // Landing writes the full rotation into the record as the four numbers of `q`, since `ry`
    // alone cannot say that a chair lies on its side.
    stuff.landed(thing('f7'));
    expect(G.furn[0].q).toHaveLength(4);
    const lay = obj.quaternion.clone();
    w.play(fromText(toText(G)));
    expect(thing('f7').obj.quaternion.angleTo(lay)).toBeLessThan(0.001);
    stuff.take(thing('f7'));
    expect(G.furn[0].q).toBeUndefined();
    stuff.back();
    // The thing's own up axis, turned into the world, has to point up again.
    expect(new Vector3(0, 1, 0).applyQuaternion(thing('f7').obj.quaternion).y).toBeCloseTo(1);
  });
});

describe('the storage', () => {
  test('has forty places, which the empty jars share', () => {
    G.inv.jars = Array.from({ length: 41 }, () => jar(nextId()));
    stuff.sync();
    // With 40 places the jar at index 40 starts again at the first one.
    const [first, second, last] = [0, 1, 40].map((i) => placeOf(`j${G.inv.jars[i].id}`));
    expect(last).toEqual(first);
    expect(second).not.toEqual(first);
    const empties = () => (w.shelf.children[0].children[0] as never as { count: number }).count;
    expect(empties()).toBe(0);
    // 35 jars leave 5 of the 40 places, so of 30 empty jars only 5 are drawn.
    G.inv.jars.length = 35;
    G.inv.items.jarEmpty = 30;
    stuff.sync();
    expect(empties()).toBe(5);
  });

  test('takes back jars with less than a gram, but for those in use', () => {
    const [emptied, held, rolled] = [0.6, 0.4, 0.2].map((g, i) => jar(100 + i, { g }));
    const full = jar(103);
    G.inv.jars = [held, full];
    // Above a gram for the first sync, or the jar would be taken back before it can be picked up.
    held.g = 5;
    stuff.sync();
    stuff.carry.pick(thing('j101'));
    held.g = 0.4;
    G.inv.jars = [emptied, held, rolled, full];
    G.rollJob = { jarId: 102 } as typeof G.rollJob;
    const { trim } = G.inv;
    const jars = G.inv.items.jarEmpty;
    stuff.sync();
    // Of the three jars below a gram only the first goes: one is in the hands, and the roll job
    // names the other. Its 0.6 g become trim, and its glass counts as an empty jar.
    expect(G.inv.jars).toEqual([held, rolled, full]);
    expect(G.inv.trim).toBeCloseTo(trim + 0.6);
    expect(G.inv.items.jarEmpty).toBe(jars + 1);
  });

  test('stands around what the player has put on its board', () => {
    G.inv.jars = [jar(8), jar(9)];
    G.inv.items.jarEmpty = 40;
    stuff.sync();
    const places = () => ['j8', 'j9'].map((key) => thing(key).obj.position.clone());
    const [first, second] = places();
    // The carton is put exactly where the first jar stands, so that jar has to move.
    G.boxes = [{ id: 7, cat: 'inne', p: [first.x, first.y, first.z], ry: 0 }];
    stuff.sync();
    const carton = new Box3().setFromObject(thing('b7').obj);
    // The distance is 0 for a point inside the carton, so more than 0.04 means outside and clear
    // of it.
    for (const place of places()) expect(carton.distanceToPoint(place)).toBeGreaterThan(0.04);
    const empties = w.shelf.children[0].children[0] as InstancedMesh;
    const at = new Matrix4();
    for (let i = 0; i < empties.count; i++) {
      empties.getMatrixAt(i, at);
      // Instance matrices are relative to the shelf; its world matrix brings them into the frame
      // of the carton's box.
      const place = new Vector3().setFromMatrixPosition(at.premultiply(w.shelf.matrixWorld));
      expect(carton.distanceToPoint(place)).toBeGreaterThan(0.04);
    }
    // Without this the loop above would also pass with no empty jar drawn at all.
    expect(empties.count).toBeGreaterThan(20);
    G.boxes = [];
    stuff.sync();
    expect(places()).toEqual([first, second]);
  });

  test('follows its shelf', () => {
    G.inv.jars = [jar(8)];
    stuff.sync();
    const before = thing('j8').obj.position.clone();
    w.shelf.position.x += 2;
    stuff.sync();
    expect(thing('j8').obj.position.x).toBeCloseTo(before.x + 2);
    // The shelf outlives the test, so it goes back to where it was.
    w.shelf.position.x -= 2;
  });
});

test('a wall ends what can be taken and where things can be put', () => {
  G.furn = [{ id: 7, type: 'hightable', p: [-0.5, 0, 4.6], ry: 0 }];
  G.inv.jars = [jar(8, { at: { p: [2, 0, 2], ry: 0 } })];
  stuff.sync();
  // From z = 5.8 and from z = 3.4 the table is equally far, 1.2 m along z and about 1.34 m along
  // the ray. Only the wall makes the difference.
  const from = (z: number) => w.look([-0.5, 1.6, z], [-0.5, 1, 4.6]);
  from(5.8);
  expect(stuff.look()).toBe(thing('f7'));
  from(3.4);
  expect(stuff.look()).toBeNull();
  stuff.carry.pick(thing('j8'));
  from(3.4);
  expect(stuff.carry.target).toBeNull();
  from(5.8);
  expect(stuff.carry.target?.owner).toBe(thing('f7').obj);
  stuff.back();
});

test('what was put down stays there, and what fell off the pocket comes back to its place', () => {
  G.furn = [{ id: 7, type: 'stool', p: [1, 0, 1], ry: 0, pocket: true }];
  // 'u99' and 123 have no record, and 'b1' sits in a seventh slot. Sync clears the first two and
  // cuts the list to six.
  G.hot = ['f7', 'u99', 123, null, null, null, 'b1'];
  stuff.sync();
  expect(G.hot).toEqual(['f7', null, null, null, null, null]);
  expect(standing('f7')).toBe(false);
  stuff.select(0);
  w.look([0, 1.6, 3], [0.5, 0, 2]);
  expect(stuff.placeHeld()).toBe(true);
  expect(G.hot[0]).toBeNull();
  expect(G.furn[0]).toMatchObject({ p: [0.5, 0.002, 2] });
  expect(G.furn[0].pocket).toBeUndefined();
  // A save that lost the slot.
  Object.assign(G.furn[0], { pocket: true });
  // A record marked as pocketed that no slot names would be nowhere; sync drops the mark, and the
  // stool stands at its `p` again.
  stuff.sync();
  expect(standing('f7')).toBe(true);
  expect(G.furn[0].pocket).toBeUndefined();
});

describe('taking', () => {
  // Runs after the outer `beforeEach`, thus on an empty game: a high table with a jar on its top.
  beforeEach(() => {
    G.furn = [{ id: 7, type: 'hightable', p: [0, 0, 0], ry: 0 }];
    G.inv.jars = [jar(8, { at: { p: [0, 1.05, 0], ry: 0 } })];
    stuff.sync();
  });

  test('leaves what carries something', () => {
    expect(stuff.take(thing('f7'))).toBe(false);
    expect(w.last).toBe('Najpierw zdejmij rzeczy, które na tym stoją.');
    stuff.packUnpack(thing('f7'));
    expect(w.last).toBe('Najpierw zdejmij rzeczy z mebla.');
    expect(G.furn[0].packed).toBeFalsy();
  });

  test.each<[string, string, () => unknown]>([
    ['into the pocket', 'j8', () => stuff.take(thing('j8'))],
    ['into the storage', 'u9', () => stuff.packUnpack(thing('u9'))],
    ['into the storage', 'l10', () => stuff.packUnpack(thing('l10'))],
  ])('straight %s lets down what stood on it: %s', (_, key, takeAway) => {
    // Starts over without the table: a jar, a pot and a lamp stand a metre apart on the floor, and
    // the can is set on the middle of whichever the row names.
    G.furn = [];
    G.inv.jars = [jar(8, { at: { p: [0, 0, 0], ry: 0 } })];
    G.loose = [{ id: 9, l: line('pot', 'ceramic'), p: [1, 0, 0], ry: 0 }];
    G.looseLamps = [{ id: 10, type: 'qb', p: [2, 0, 0], ry: 0 }];
    stuff.sync();
    const { x0, x1, y1, z0, z1 } = stuff.carry.footprint(thing(key).obj);
    G.loose.push({ id: 11, l: line('drink', 'redbud'), p: [(x0 + x1) / 2, y1, (z0 + z1) / 2], ry: 0 });
    stuff.sync();
    takeAway();
    expect(standing(key)).toBe(false);
    expect(placeOf('u11')[1]).toBeCloseTo(0);
  });

  test('what it lay on, a bin on its side comes down to the ground with what is seen of it', () => {
    G.boxes = [{ id: 11, cat: 'ziemia', p: [1, 0, 0], lines: [line('pot', 'ceramic')] }];
    // Rolled by an eighth of a turn, so that its box for aiming stands on an edge.
    const q = new Quaternion().setFromEuler(new Euler(0, Math.PI / 4, Math.PI / 2, 'ZYX')).toArray();
    G.furn = [{ id: 9, type: 'bin', p: [1, 1, 0], ry: 0, q }];
    stuff.sync();
    const low = lowest(thing('f9').obj);
    // `low` is the lowest visible point measured from the bin's origin. This puts that point 0.34
    // m up, level with the carton's top, and after the fall the origin's height plus `low` must be
    // 0.
    G.furn[0].p = [1, 0.34 - low, 0];
    stuff.sync();
    stuff.packUnpack(thing('b11'));
    expect(placeOf('f9')[1] + low).toBeCloseTo(0);
  });

  test('twice between two frames gives a thing once', () => {
    G.looseLamps = [{ id: 10, type: 'qb', p: [2, 0, 0], ry: 0 }];
    G.boxes = [{ id: 11, cat: 'ziemia', p: [1, 0, 0], lines: [line('pot', 'ceramic', { qty: 3 })] }];
    stuff.sync();
    const { lamps, pots } = G.inv;
    const [before, spare] = [lamps.qb ?? 0, pots.ceramic ?? 0];
    // Both objects are fetched before the loop, so the second call gets one whose record is
    // already gone. It must add nothing: one lamp and three pots, not two and six.
    for (const m of [thing('l10'), thing('b11')]) {
      stuff.packUnpack(m);
      stuff.packUnpack(m);
    }
    expect([lamps.qb, pots.ceramic]).toEqual([before + 1, spare + 3]);
  });

  test('lets fall what lay across it and its neighbour', () => {
    const table = stuff.carry.footprint(thing('f7').obj);
    G.inv.jars[0].at = { p: [table.x1 + 0.02, table.y1, 0], ry: 0 };
    stuff.sync();
    // The can is 0.2 wide and reaches from 0.15 beyond the table's edge to 0.05 over it.
    const can = w.equipment(table.x0 - 0.05, table.y1, 0);
    expect(stuff.take(thing('f7'))).toBe(true);
    expect(w.fell).toEqual([thing('j8'), can]);
    stuff.back();
    // Equipment has no record in `G`, so it is signed off by hand.
    stuff.carry.unregister(can);
  });

  test('lets fall what lay on it below its top, and what that carried', () => {
    G.furn = [{ id: 7, type: 'sofa', p: [0, 0, 0], ry: 0 }];
    G.inv.jars = [];
    stuff.sync();
    const { x1 } = stuff.carry.footprint(thing('f7').obj);
    // Mostly beyond the seat.
    G.furn.push({ id: 9, type: 'stool', p: [x1 + 0.1, 0.45, 0], ry: 0 });
    stuff.sync();
    const { y1 } = stuff.carry.footprint(thing('f9').obj);
    // The first jar stands on the stool; the second is on the floor close to the sofa and must not
    // be reported.
    G.inv.jars = [
      jar(8, { at: { p: [x1 + 0.1, y1, 0], ry: 0 } }),
      jar(10, { at: { p: [x1 + 0.02, 0, 0.2], ry: 0 } }),
    ];
    stuff.sync();
    expect(stuff.take(thing('f7'))).toBe(true);
    // The jar goes down with the stool.
    expect(w.fell).toEqual([thing('f9')]);
    stuff.back();
    G.furn.pop();
    stuff.sync();
    G.boxes = [{ id: 9, cat: 'inne', p: [x1 + 0.1, 0.45, 0], ry: 0 }];
    G.inv.jars[0].at = { p: [x1 + 0.1, 0.79, 0], ry: 0 };
    stuff.sync();
    // No new game starts within the test, so the stool's fall is still in the list.
    w.fell.length = 0;
    expect(stuff.take(thing('f7'))).toBe(true);
    // On a carton the jar, at 0.45 + 0.34 = 0.79, is reported as well, unlike the one on the
    // stool. The sets leave the order open.
    expect(new Set(w.fell)).toEqual(new Set([thing('b9'), thing('j8')]));
    stuff.back();
  });

  test('lets nothing fall that stands beside a sheet of cardboard or on a rug’s edge', () => {
    G.furn = [{ id: 7, type: 'gablota', p: [0, 0, 0], ry: 0 }];
    G.boxes = [{ id: 9, cat: 'inne', folded: true, p: [0.7, 0.002, 0.4], ry: 0.7 }];
    stuff.sync();
    const [sheet, case_] = ['b9', 'f7'].map((key) => stuff.carry.footprint(thing(key).obj));
    // Makes sure that the case is a real one: without overlapping footprints nothing could be
    // mistaken for lying on the other.
    expect(Math.min(sheet.x1, case_.x1) - Math.max(sheet.x0, case_.x0)).toBeGreaterThan(0.05);
    expect(stuff.take(thing('b9'))).toBe(true);
    expect(w.fell).toEqual([]);
    stuff.back();
  });

  test.each(['empty', 'taken by the stockkeeper'])(
    'a jar with a full pocket takes it into the hands, and from there it goes to the storage (its place is %s)',
    (place) => {
      const { at } = G.inv.jars[0];
      G.inv.jars.push(...Array.from({ length: 6 }, (_, k) => jar(20 + k)));
      // All six slots are full, so the jar can only go into the hands.
      G.hot = [20, 21, 22, 23, 24, 25];
      stuff.sync();
      expect(stuff.take(thing('j8'))).toBe(true);
      expect(stuff.held).toBe(thing('j8'));
      if (place !== 'empty') G.inv.jars.push(jar(30, { at }));
      stuff.sync();
      stuff.back();
      stuff.update();
      expect(G.inv.jars[0].at).toBeNull();
      // The shelf is at x = -4.7 and the jar's old place at x = 0, so this tells storage from
      // table.
      expect(placeOf('j8')[0]).toBeLessThan(-4);
    },
  );

  test('without a place for it says why it stays in the hands', () => {
    stuff.take(thing('j8'));
    stuff.select(0);
    w.look([0, 1.6, 1], [0, 3, 0]);
    expect(stuff.placeHeld()).toBe(false);
    expect(w.last).toBe('Wyceluj w podłogę, półkę albo blat.');
    // This collider covers the point aimed at, z = 2.4, but not the player at z = 1. It is removed
    // at the end because `play()` wouldn't do it.
    w.walls.push({ x0: -1, x1: 1, z0: 2, z1: 4 });
    w.look([0, 1.6, 1], [0, 0, 2.4]);
    expect(stuff.placeHeld()).toBe(false);
    expect(w.last).toBe('Tu się nie zmieści: coś stoi na drodze.');
    w.walls.length = 0;
  });

  test('a jar set on the edge is left to the physics', () => {
    stuff.take(thing('j8'));
    stuff.select(0);
    const edge = new Box3().setFromObject(stuff.carry.surfMeshes.at(-1) as Mesh).max;
    // Aims 4 cm inside the rim of the surface registered last, at the height of its top.
    w.look([edge.x + 1.2, edge.y + 0.7, 0], [edge.x + 0.04, edge.y, 0]);
    // The place is allowed and marked as an edge at once, so putting the jar down succeeds but
    // ends in `onEdge`, which fills `fell`.
    expect(stuff.carry.target).toMatchObject({ ok: true, edge: true });
    stuff.placeHeld();
    expect(w.fell).toEqual([thing('j8')]);
    // It is not written down where it cannot stay.
    expect([G.inv.jars[0].at, G.hot?.[0]]).toEqual([null, 8]);
  });
});
