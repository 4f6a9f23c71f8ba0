/*
 * Plays the carton rules through `stuff` in one world that is opened once for the file, with `G`
 * as the state they share. A test either has an order delivered, or writes records into `G` by
 * hand and calls `sync()` so that `thing(key)` finds an object for them. Then it takes, aims,
 * places or unpacks as a player would, and compares the records, the last toast, what fell and
 * what is in the storage. Keys are a letter and the record's id: `b` for cartons, `f` for
 * furniture, `u` for loose pieces, `j` for jars.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { G } from '../../core/state';
import type { BoxRecord, OrderLine } from '../../core/types';
import { FOLDED } from '../goods/cartons';
import { CARTON_N } from '../goods/machines';
import { jar, line, openWorld } from '../stuff.fixture';

const w = openWorld();
const { stuff, thing } = w;

beforeEach(() => {
  w.play();
});

/** Delivers an order, and gives the carton that came last. */
function order(...items: OrderLine[]): BoxRecord {
  // `deliver` only appends records with `p: null`; the `update` after it finds them a place.
  // Grouped goods are appended after lamps, drinks and furniture, so the last carton is the
  // grouped one wherever its line stood in the order.
  stuff.deliver({ id: 1, items });
  stuff.update();
  return G.boxes[G.boxes.length - 1];
}
/**
 * This is a toggle: a second call shuts the carton again, and on one without contents it folds.
 */
const open = (b: BoxRecord) => stuff.boxKey(thing(`b${b.id}`));

test('an order arrives in as many cartons as it needs', () => {
  // 2 lamps, 3 drinks, 1 chair and 1 display get a carton each, and seeds and fertiliser one per
  // category: 2 + 3 + 1 + 1 + 1 + 1 = 9. Papers count as a display because their `ACC` entry has
  // `disp`.
  const n = stuff.deliver({
    id: 5,
    items: [
      line('lamp', 'qb', { qty: 2 }),
      line('seed', 1, { pk: 0 }),
      line('drink', 'redbud', { qty: 3 }),
      line('furn', 'chair'),
      line('item', 'grow'),
      line('acc', 'papers'),
    ],
  });
  expect(n).toBe(9);
  expect(G.boxes.map((b) => b.cat).join(' ')).toBe(
    'lampa lampa napoje napoje napoje mebel akcesoria nasiona nawozy',
  );
  expect(G.boxes.every((b) => b.p === null)).toBe(true);
  // Furniture gets its own packed record next to its carton; only the display is given a count of
  // packs.
  expect(G.furn.map(({ type, packs }) => [type, packs])).toEqual([
    ['chair', undefined],
    ['cbsdisp', 20],
  ]);
  stuff.update();
  // Compared as text, since a Set holds two equal arrays as two entries and would hide cartons
  // that share a place.
  expect(new Set(G.boxes.map((b) => String(b.p))).size).toBe(9);
});

test('a carton that comes back to the entrance stands upright there', () => {
  // Tipped and turned on purpose: being set down has to drop both `q` and `ry`, or the carton
  // would stand at the entrance still lying on its side.
  G.boxes.push({ id: 3, cat: 'inne', p: null, ry: 0.7, q: [0.7, 0, 0, 0.7] });
  stuff.sync();
  expect(G.boxes[0]).toEqual({ id: 3, cat: 'inne', p: expect.any(Array) });
});

describe('a carton of goods', () => {
  test('gives its pieces one by one and takes them back, others too', () => {
    const b = order(line('pot', 'airpot', { qty: 3 }));
    const m = thing(`b${b.id}`);
    open(b);
    expect(stuff.take(m)).toBe(true);
    const { held } = stuff;
    // The piece leaves the count as it enters the hands, 3 - 1 = 2, and lives as a loose record
    // meanwhile. Putting it back must remove that record too, hence the empty `G.loose` below.
    expect([held?.unit?.key, b.lines?.[0].left]).toEqual(['pot:airpot', 2]);
    w.look([b.p?.[0] ?? 0, 1.5, 2], b.p ?? [0, 0, 0]);
    expect(stuff.placeHeld()).toBe(true);
    expect([stuff.held, b.lines?.[0].left, G.loose]).toEqual([null, 3, []]);

    const other = order(line('acc', 'lighter'));
    open(other);
    stuff.take(thing(`b${other.id}`));
    w.look([b.p?.[0] ?? 0, 1.5, 2], b.p ?? [0, 0, 0]);
    stuff.placeHeld();
    // The pots' carton has no line for lighters, so it gains a second one with the single piece.
    // The lighters' own carton had ten and keeps nine.
    expect(b.lines?.[1]).toMatchObject({ id: 'lighter', left: 1 });
    expect(other.lines?.[0].left).toBe(9);
  });

  test('takes no piece that is meant for a table before it', () => {
    const b = order(line('pot', 'airpot', { qty: 3 }));
    b.p = [0, 0, 0];
    G.furn = [{ id: 7, type: 'table', p: [0, 0, 0.9], ry: 0 }];
    open(b);
    stuff.take(thing(`b${b.id}`));
    // The view drops 0.54 over 0.9 m, so beyond the table top it would reach the floor at z = 2 -
    // 1.3 / 0.6, about -0.17, where the open carton stands. The table comes first on that line and
    // must win.
    w.look([0, 1.3, 2], [0, 0.76, 1.1]);
    expect(stuff.hint(null)).toContain('postaw na: Stolik');
    stuff.placeHeld();
    expect([b.lines?.[0].left, G.loose?.[0].p[1]]).toEqual([2, expect.closeTo(0.762)]);
  });

  test('gets a piece back on Q while it stands open, otherwise the piece falls', () => {
    const b = order(line('pot', 'airpot', { qty: 2 }));
    const m = thing(`b${b.id}`);
    open(b);
    stuff.take(m);
    stuff.back();
    expect([b.lines?.[0].left, stuff.held]).toEqual([2, null]);
    stuff.take(m);
    const { held } = stuff;
    // Shut in the record alone, while the piece is still in the hands: `back` has to look at the
    // carton's state now, not at the time of taking.
    b.open = false;
    stuff.back();
    expect(w.fell).toEqual([held]);
    expect(G.loose).toHaveLength(1);
  });

  test('takes what falls into it; anything else comes to lie on its flaps', () => {
    const b = order(line('pot', 'airpot', { qty: 2 }));
    const [x, , z] = b.p ?? [0, 0, 0];
    // Both lie at 0.34, the height of a carton's top, so they count as standing on it and its
    // flaps can't be opened.
    G.loose = [{ id: 70, l: line('drink', 'redbud'), p: [x, 0.34, z], ry: 0 }];
    G.inv.jars = [jar(71, { at: { p: [x + 0.1, 0.34, z], ry: 0 } })];
    stuff.sync();
    expect(stuff.boxKey(thing(`b${b.id}`))).toBe(false);
    expect([w.last, b.open]).toEqual(['Najpierw zdejmij to, co stoi na kartonie.', undefined]);
    // Set directly, because `boxKey` has just refused. The can is then swallowed and its loose
    // record goes, while the jar can't go in: the carton is shut beneath it and it rests at 0.34.
    b.open = true;
    for (const key of ['u70', 'j71']) stuff.landed(thing(key));
    expect([G.loose, b.lines?.[1]]).toMatchObject([[], { id: 'redbud', left: 1 }]);
    expect([b.open, G.inv.jars[0].at?.p[1]]).toEqual([false, 0.34]);
  });

  test('is cardboard once it is empty, though its flaps are shut', () => {
    // With `left: 0` the carton counts as empty though it was never opened, so unpacking folds it
    // and moves nothing to the storage.
    const b = order(line('pot', 'airpot', { left: 0 }));
    expect(stuff.hint(thing(`b${b.id}`))).toContain('Pusty karton');
    stuff.packUnpack(thing(`b${b.id}`));
    expect(b.folded).toBe(true);
  });

  test('goes into the storage with what is left in it', () => {
    const [pots, cans] = [G.inv.pots.airpot ?? 0, G.inv.drinks?.redbud ?? 0];
    const b = order(line('drink', 'redbud'), line('pot', 'airpot', { qty: 3 }));
    // Drinks are boxed before grouped goods, so the first carton is the cans and `b` holds the
    // pots.
    const [drinks] = G.boxes;
    open(b);
    stuff.take(thing(`b${b.id}`));
    stuff.packUnpack(stuff.held);
    // One pot went from the hands, two follow from the carton: 1 + 2 gives the `pots + 3` checked
    // at the end.
    expect(G.inv.pots.airpot).toBe(pots + 1);
    stuff.packUnpack(thing(`b${b.id}`));
    expect(w.last).toBe(
      'Rozpakowano karton: <span>2 szt. airpot</span>. Wszystko leży na regale w magazynie.',
    );
    stuff.packUnpack(thing(`b${drinks.id}`));
    expect([G.inv.pots.airpot, G.inv.drinks?.redbud, G.boxes]).toEqual([pots + 3, cans + CARTON_N, []]);
  });

  test('lets down the equipment that lay on it', () => {
    const b = order(line('pot', 'airpot'));
    const [x, , z] = b.p ?? [0, 0, 0];
    const can = w.equipment(x, 0.34, z);
    stuff.packUnpack(thing(`b${b.id}`));
    // The can isn't moved by the test; it must come down from 0.34 once the carton beneath it is
    // gone.
    expect(can.obj.position.y).toBeCloseTo(0);
    expect(w.asked).toEqual([['place', can]]);
    // The world outlives the test, so the can would otherwise stay registered for those that
    // follow.
    stuff.carry.unregister(can);
  });

  test('that finds no free place on the ground stands on what is really there', () => {
    // Eight cartons use up the free places on the ground, so a further one has to be stacked.
    order(...Array.from({ length: 8 }, () => line('drink', 'redbud')));
    const [first, second] = G.boxes;
    // It will come back: nothing takes its place, nor hangs in the air over it.
    stuff.take(thing(`b${first.id}`));
    // With the first carton in the hands its place looks free, but it stays reserved. The new one
    // therefore goes on top of the second.
    expect(order(line('drink', 'redbud')).p).toEqual([second.p?.[0], 0.34, second.p?.[2]]);
    stuff.back();
    // All on their sides, 38 cm high.
    const half = Math.SQRT1_2;
    // A quarter turn about x; `p` then holds the middle, 0.19, so the top is at 2 × 0.19 = 0.38.
    // Stacking has to use that height and not the 0.34 of an upright carton.
    for (const b of G.boxes) Object.assign(b, { p: [b.p?.[0], 0.19, b.p?.[2]], q: [half, 0, 0, half] });
    stuff.sync();
    expect(order(line('drink', 'redbud')).p?.[1]).toBe(0.38);
  });

  test('is emptied from the laptop even out of the hands, and nothing hangs where it stood', () => {
    order(...Array.from({ length: 9 }, () => line('drink', 'redbud')));
    // Without `lines` the ninth carton is passed over by `unpackAll`, so it is left to show what
    // happens above an emptied one.
    G.boxes[8].furn = 99;
    delete G.boxes[8].lines;
    const [first, above] = [G.boxes[0], G.boxes[8]];
    expect(above.p?.[1]).toBeCloseTo(0.34);
    stuff.take(thing(`b${G.boxes[1].id}`));
    expect(stuff.unpackAll()).toEqual(Array(8).fill('24 szt. redbud'));
    // `unpackAll` filters the records and marks the state dirty; the hands are emptied and the
    // ninth carton lowered only by this frame.
    stuff.update();
    expect([stuff.held, G.boxes]).toEqual([null, [above]]);
    expect(above.p).toEqual([first.p?.[0], 0, first.p?.[2]]);
  });

  test('unpacked whole gives as many cans as counted out', () => {
    const before = G.inv.drinks?.redbud ?? 0;
    // A line without `left` is handed to `ctx.give` whole, while a counted one goes piece by piece
    // through `giveOne`. Both ways must come to `CARTON_N` cans.
    G.boxes = [{ id: 3, cat: 'napoje', p: [0, 0, 0], lines: [line('drink', 'redbud')] }];
    stuff.unpackAll();
    expect((G.inv.drinks?.redbud ?? 0) - before).toBe(CARTON_N);
  });
});

describe('an empty carton', () => {
  // Leaves a carton that stands open with nothing in it: its only piece is taken out and sent from
  // the hands to the storage.
  function emptied() {
    const b = order(line('pot', 'airpot'));
    open(b);
    stuff.take(thing(`b${b.id}`));
    stuff.packUnpack(stuff.held);
    return b;
  }

  test('is folded, once nothing stands on it', () => {
    const b = emptied();
    const m = thing(`b${b.id}`);
    const [x, , z] = b.p ?? [0, 0, 0];
    G.inv.jars = [{ id: 77, at: { p: [x, 0.34, z], ry: 0 }, g: 20, name: 'x', mold: 0, strain: 1 } as never];
    stuff.sync();
    // The carton is open, yet the key is refused: folding needs a free top just as opening does.
    expect(stuff.boxKey(m)).toBe(false);
    expect(w.last).toBe('Najpierw zdejmij to, co stoi na kartonie.');
    G.inv.jars = [];
    stuff.sync();
    expect(w.cols).toHaveLength(1);
    expect(stuff.boxKey(m)).toBe(true);
    expect([b.folded, b.open, b.lines]).toEqual([true, false, undefined]);
    // Folded cardboard has no collider, so the one that the standing carton had must be gone.
    expect(w.cols).toHaveLength(0);
    // The key still counts as handled on folded cardboard, though it only shows a hint.
    expect(stuff.boxKey(m)).toBe(true);
    expect(w.last).toContain('To już złożona tektura');
  });

  test('lies flat once it is folded, though it lay on its side', () => {
    const b = emptied();
    const half = Math.SQRT1_2;
    // On its side `p` is the middle of the carton. Folding adds the lowest point of the body, 0.19
    // - 0.19 = 0, and drops `q`; otherwise the flat cardboard would hang in the air.
    Object.assign(b, { p: [1, 0.19, 1], q: [half, 0, 0, half] });
    stuff.sync();
    open(b);
    stuff.update();
    const { y0, y1 } = stuff.carry.footprint(thing(`b${b.id}`).obj);
    expect([y0, y1]).toEqual([expect.closeTo(0), expect.closeTo(FOLDED)]);
  });

  test('fits a bin nine times, and a full bin takes none', () => {
    G.furn = [{ id: 7, type: 'papbin', p: [1, 0, 0], ry: 0 }];
    G.boxes = Array.from({ length: 10 }, (_, k) => ({
      id: 20 + k,
      cat: 'inne',
      p: [-3 + 0.6 * k, 0, 3],
      folded: true,
    }));
    stuff.sync();
    // Each carton adds 0.12. After eight the bin is at 0.96 and not yet full, so it takes a ninth,
    // capped at 1 instead of 1.08; the tenth is refused and stays in the hands.
    for (let k = 0; k < 10; k++) {
      stuff.take(thing(`b${20 + k}`));
      w.look([1, 1.5, 1.2], [1, 0.2, 0]);
      expect(stuff.placeHeld()).toBe(k < 9);
    }
    expect(w.last).toContain('Kosz pełny');
    expect([G.furn[0].fill, G.boxes.length]).toEqual([1, 1]);
    stuff.back();
    // Thrown onto the full bin it stays on top.
    const m = thing('b29');
    // Only the object is moved; `landed` has to copy the position into the record.
    m.obj.position.set(1, 0.6, 0);
    stuff.landed(m);
    expect(G.boxes[0].p).toEqual([1, 0.6, 0]);
    G.furn[0].fill = 0;
    stuff.landed(m);
    expect(G.boxes).toEqual([]);
  });

  test('comes with a bin when a game has none', () => {
    // The gift needs both: no flag in the inventory and no bin among the furniture.
    G.inv.papbinGift = 0;
    const b = order(line('pot', 'airpot'));
    open(b);
    expect(G.furn).toMatchObject([{ type: 'papbin', packed: true }]);
    // Shuts the carton; the next call opens it a second time, which must not bring another bin.
    open(b);
    open(b);
    expect(G.furn).toHaveLength(1);
  });
});

describe('a piece of furniture', () => {
  test('keeps what is in it through the carton', () => {
    G.furn = [{ id: 7, type: 'bin', p: [1, 0, 1], ry: 0.5, fill: 0.5 }];
    stuff.sync();
    stuff.packUnpack(thing('f7'));
    // The furniture record stays in `G.furn` with its fill, and only its object goes. The carton
    // refers to it by id and takes over place and turn.
    expect(G.boxes).toMatchObject([{ furn: 7, p: [1, 0, 1], ry: 0.5 }]);
    expect(stuff.objs.has('f7')).toBe(false);
    stuff.packUnpack(thing(`b${G.boxes[0].id}`));
    expect([stuff.held, G.boxes, G.furn[0].fill]).toEqual([thing('f7'), [], 0.5]);
    expect(G.furn[0].p).toEqual([1, 0, 1]);
  });

  test('out of a stacked carton goes back to the floor beside it, and the carton above comes down', () => {
    G.furn = [{ id: 7, type: 'sofa', packed: true }];
    G.boxes = [
      { id: 20, cat: 'inne', p: [1, 0, 1], lines: [line('pot', 'airpot')] },
      { id: 21, cat: 'mebel', p: [1, 0.34, 1], furn: 7 },
      { id: 22, cat: 'inne', p: [1, 0.68, 1], lines: [line('pot', 'airpot')] },
    ];
    stuff.sync();
    stuff.packUnpack(thing('b21'));
    expect(stuff.held).toBe(thing('f7'));
    // The hole in the stack closes at once: the top carton drops from 0.68 to 0.34 while the sofa
    // is in the hands.
    expect(G.boxes.map((b) => b.p?.[1])).toEqual([0, 0.34]);
    // The sofa's old height is now filled by the carton that came down, so going back means the
    // floor beside the stack.
    stuff.back();
    stuff.update();
    // A sofa is 80 cm deep.
    expect(G.furn[0].p).toEqual([1, 0, 1.6]);
    // Half its depth is 0.4, so it begins at z = 1.2, clear of the cartons at z = 1. Record and
    // object have to agree.
    expect(thing('f7').obj.position.toArray()).toEqual([1, 0, 1.6]);
  });

  test('whose carton lost what it stood on, while it was carried, falls where it goes back to', () => {
    G.furn = [{ id: 7, type: 'sofa', packed: true }];
    G.boxes = [
      { id: 20, cat: 'inne', p: [1, 0, 1], lines: [line('pot', 'airpot')] },
      { id: 21, cat: 'mebel', p: [1, 0.34, 1], furn: 7 },
    ];
    const [below, carton] = G.boxes;
    stuff.sync();
    stuff.take(thing('b21'));
    // Nothing has changed below yet, so the carried carton keeps its height.
    stuff.comeDown();
    expect(carton.p).toEqual([1, 0.34, 1]);
    below.p = [3, 0, 1];
    stuff.sync();
    w.look([-2, 1.6, 1], [-3, 0, 1]);
    // Now the support is away, and the record of the carried carton drops to the floor.
    stuff.comeDown();
    expect(carton.p?.[1]).toBe(0);
    stuff.back();
    // The object still goes back to where it was taken from, 0.34, and falls from there; the
    // record already holds the height where it ends.
    expect(thing('b21').obj.position.toArray()).toEqual([1, 0.34, 1]);
    expect(w.fell).toEqual([thing('b21')]);
  });

  test('taken off a table leaves its carton beside the table', () => {
    G.furn = [
      { id: 6, type: 'table', p: [1, 0, 1], ry: 0 },
      { id: 7, type: 'case4', p: [1, 0.76, 1], ry: 0 },
    ];
    stuff.sync();
    w.look([1, 1.6, 3], [1, 0.8, 1]);
    stuff.packUnpack(thing('f7'));
    const [x, y, z] = G.boxes[0].p ?? [];
    expect([x, y]).toEqual([1, 0]);
    // The table's middle is at z = 1, so the carton has to lie well out from it, on the floor and
    // not on the table top.
    expect(z).toBeGreaterThan(1.5);
  });

  test('is sold for half its value, a display by the packs in it', () => {
    G.furn = [
      { id: 7, type: 'cbsdisp', packed: true, packs: 5 },
      { id: 8, type: 'sofa', packed: true },
    ];
    G.boxes = [7, 8, 99].map((furn) => ({ id: furn + 20, cat: 'mebel', furn, p: [0, 0, 0] }));
    // Carton 119 points to furniture without a record, and 5 is no carton at all; both bring 0.
    // Carton 119 is removed all the same.
    expect([27, 28, 119, 5].map((id) => stuff.sellFurn(id))).toEqual([15, 160, 0, 0]);
    expect([G.furn, G.boxes]).toEqual([[], []]);
  });

  test('a fridge is sold without its cans', () => {
    const lanes = [
      { id: 'cola', n: 5 },
      { id: null, n: 0 },
      { id: 'cola', n: 2 },
    ];
    G.furn = [{ id: 7, type: 'drinkcooler', packed: true, vend: { lanes } }];
    G.boxes = [{ id: 27, cat: 'mebel', furn: 7, p: [0, 0, 0] }];
    stuff.sellFurn(27);
    // Lanes of the same drink add up, 5 + 2 = 7, and the lane with a null id must leave no entry.
    expect(G.inv.drinks).toEqual({ cola: 7 });
  });

  test('an empty display is thrown away', () => {
    // The zero has to be written out: `packsOf` reads a missing count as a full display.
    G.furn = [{ id: 7, type: 'cbsdisp', p: [0, 0, 0], ry: 0, packs: 0 }];
    stuff.sync();
    stuff.packUnpack(thing('f7'));
    expect([G.furn, G.boxes]).toEqual([[], []]);
  });
});
