// Presses keys at random: in whatever order things are taken, thrown, kicked, packed and put down, and wherever the page
// ends, nothing is lost, doubled or left in the air.
import { beforeAll, expect, test } from 'vitest';
import { mulberry } from '../../core/rng';
import { fromText, toText } from '../../core/save';
import { G } from '../../core/state';
import type { XYZ } from '../../core/types';
import { setPose } from '../carry/pose';
import { createPhys, type PhysApi } from '../phys';
import { emptyGame, jar, line, openWorld } from '../stuff.fixture';
import type { Collider, Movable } from '../types';
import { piecesIn } from './contents';

const w = openWorld();
const { stuff } = w;
const { carry, objs } = stuff;
let phys: PhysApi;
/** Equipment has no record, and flies and falls like all else. */
const can = w.equipment(0, 0, 0);

beforeAll(async () => {
  phys = createPhys({
    scene: w.scene,
    camera: w.camera,
    carry,
    // A bare room: no walls, a flat floor at 0 and a ceiling at 2.7, so that things can only come
    // to rest on the floor or on each other.
    walls: () => [],
    hitWall: () => false,
    groundY: () => 0,
    ceilingY: () => 2.7,
    playerPos: () => ({ ...w.camera.position, y: 0 }),
    sfx: { glass: () => {}, thud: () => {} },
    toast: () => {},
    isThrowable: stuff.throwable,
    kgOf: stuff.kgOf,
    fragileOf: () => 0,
    onRest: stuff.landed,
    onBreak: stuff.broke,
    setDown: stuff.settle,
  });
  // The physics loads asynchronously, and no seed may start before it is ready.
  await phys.load();
});

/** All goods by kind, wherever they are. */
function goods() {
  const n: Record<string, number> = { furniture: G.furn.length, jars: G.inv.jars.length };
  const add = (key: string, count = 1) => {
    // Zero counts leave no key, because `toEqual` would tell a stock of 0 from a missing one.
    if (count) n[key] = (n[key] ?? 0) + count;
  };
  const { pots, lamps, drinks = {} } = G.inv;
  for (const [kind, stock] of Object.entries({ pot: pots, lamp: lamps, drink: drinks }))
    for (const [id, count] of Object.entries(stock)) add(`${kind} ${id}`, count);
  // A lamp has the same key in storage, in a carton, loose or mounted, so moving it from one to
  // another leaves the total as it was.
  for (const { lamp, lines = [] } of G.boxes) {
    if (lamp) add(`lamp ${lamp}`);
    for (const l of lines) add(`${l.kind} ${l.id}`, piecesIn(l));
  }
  for (const { l } of G.loose ?? []) add(`${l.kind} ${l.id}`);
  for (const { type } of G.looseLamps ?? []) add(`lamp ${type}`);
  for (const lamp of G.zones.flatMap((zone) => zone.lamps)) if (lamp) add(`lamp ${lamp}`);
  return n;
}

/** What is wrong with the world, in words. */
function* faults() {
  const records = { f: G.furn, b: G.boxes, u: G.loose ?? [], l: G.looseLamps ?? [] };
  for (const [letter, list] of Object.entries(records)) {
    for (const record of list) {
      const key = letter + record.id;
      const m = objs.get(key);
      const packed = 'packed' in record && Boolean(record.packed);
      // A packed record must have no object and an unpacked one must have one; equal values mean
      // that one of these is broken.
      if (packed === Boolean(m)) yield `${key} is there: ${!packed}`;
      // What is in the hands is exempt: taken out of the pocket, it keeps its slot while it is
      // held.
      if (!m || m === carry.held) continue;
      if (Boolean(record.pocket) !== G.hot?.includes(key)) yield `${key} is in the pocket without a slot`;
      // Pocketed things must be out of the scene, all others in it.
      if (Boolean(record.pocket) === Boolean(m.obj.parent)) yield `${key} is in two places, or none`;
    }
  }
  const standing = [...carry.movables.values()].filter((m) => m !== carry.held && m.obj.parent);
  // Compared as sorted lists of ids, so a collider that was left behind, is missing or was added
  // twice shows up, whatever the order.
  const blocking = standing.filter((m) => m.opt.block).map((m) => m.id);
  if (
    w.cols
      .map((c) => c.mov)
      .sort()
      .join() !== blocking.sort().join()
  )
    yield 'something blocks the way';
  // The storage's shelf has no boards here.
  const put = standing.filter(({ type, rec }) => type !== 'jar' || rec.at);
  for (const m of put) if (hangs(m, standing)) yield `${m.id} hangs in the air`;
}

function hangs(m: Movable, standing: Movable[]) {
  const at = carry.footprint(m.obj);
  const under = (o: Collider) => o.x1 > at.x0 && o.x0 < at.x1 && o.z1 > at.z0 && o.z0 < at.z1;
  // On a top, or leaning on something.
  const held = [...standing.filter((o) => o !== m).map((o) => o.obj), ...carry.surfMeshes]
    .map((o) => carry.footprint(o))
    .some((o) => under(o) && o.y0 < at.y0 && o.y1 > at.y0 - 0.06);
  // A bottom up to 0.06 counts as on the floor. For one at 1.06, something below with its top at
  // 1.02 is enough, as that is above 1.00; a top at 0.9 leaves it hanging.
  return at.y0 > 0.06 && !held;
}

function start() {
  const g = emptyGame();
  g.furn = ['chair', 'sofa', 'hightable', 'table', 'papbin', 'gablota'].map((type, i) => ({
    id: 901 + i,
    type,
    p: [i - 3, 0, i % 2 ? 2 : -1],
    ry: 0,
  }));
  // The third jar stands on the high table, which the list above puts at x −1, z −1.
  g.inv.jars = [jar(911), jar(912), jar(913, { at: { p: [-1, 1.06, -1], ry: 0 } })];
  w.play(g);
  // The equipment has no record that `play` could restore, so each seed puts it back by hand.
  setPose(carry, can, { p: [2, 0, 2.5], ry: 0 });
  stuff.deliver({
    id: 1,
    items: [
      line('pot', 'airpot', { qty: 3 }),
      line('drink', 'redbud'),
      line('lamp', 'qb', { qty: 2 }),
      line('furn', 'stool'),
    ],
  });
  stuff.update();
}

function pass(steps: number) {
  for (let i = 0; i < steps; i++) {
    stuff.update();
    phys.step(0.05);
    // `splice(0)` empties the list as it hands it over, so each fallen thing is settled once.
    for (const m of w.fell.splice(0)) phys.settle(m);
  }
}

test.each([1338, 1, 2, 3, 4, 5, 29, 127, 143])('keys in the order %i', (seed) => {
  const random = mulberry(seed);
  // `random()` stays below 1, so the index stays within the list; an empty list would give
  // undefined.
  const any = <T>(list: readonly T[]) => list[Math.floor(random() * list.length)];

  function lookSomewhere() {
    const thing = any([...carry.movables.values()].filter((m) => m.obj.parent)).obj.position;
    // A thing is listed twice and so gets half of the looks; a lamp slot and a random point on the
    // floor get a quarter each.
    const [x, y, z] = any<XYZ>([
      [thing.x, thing.y + 0.12, thing.z],
      [thing.x, thing.y + 0.12, thing.z],
      [any(w.lampSlots).g.position.x, 1.7, any(w.lampSlots).g.position.z],
      [8 * random() - 4, 0, 6 * random() - 3],
    ]);
    const angle = 2 * Math.PI * random();
    const away = 0.6 + random();
    w.look([x + away * Math.cos(angle), 1.62, z + away * Math.sin(angle)], [x, y, z]);
  }

  /** Into something on the floor. */
  function run() {
    const low = ({ obj }: Movable) => obj.parent && obj !== stuff.held?.obj && obj.position.y < 0.05;
    const { x, z } = any([...carry.movables.values()].filter(low)).obj.position;
    const angle = 2 * Math.PI * random();
    // Eight steps from 1.6 m down to 0.2 m, each followed by one pass of 0.05 s: a run at 4 m/s,
    // which the physics sees as movement and not as a jump.
    for (let away = 1.6; away > 0.1; away -= 0.2) {
      w.look([x + away * Math.cos(angle), 1.62, z + away * Math.sin(angle)], [x, 1, z]);
      pass(1);
    }
  }

  // A mounted lamp is no `Movable`; `take` accepts it, but packing and the carton key need a real
  // thing.
  const seen = () => {
    const m = stuff.look();
    return m?.type === 'mounted' ? null : m;
  };
  const free: (() => unknown)[] = [
    () => stuff.take(stuff.look()),
    () => stuff.take(stuff.look()),
    () => stuff.take(stuff.look(), true),
    () => stuff.packUnpack(seen()),
    () => seen() && stuff.boxKey(seen() as Movable),
  ];
  // Entries that are listed twice are twice as likely: putting the thing down gets two chances in
  // eight.
  const full: ((held: Movable) => unknown)[] = [
    () => stuff.placeHeld(),
    () => stuff.placeHeld(),
    () => stuff.back(),
    () => phys.drop(),
    () => phys.startCharge(),
    () => phys.releaseCharge(),
    () => carry.rotate(),
    stuff.boxKey,
  ];
  const always = [
    () => stuff.select(Math.floor(6 * random())),
    () => stuff.wheel(any([1, -1])),
    () => pass(80),
    run,
    () => {
      stuff.deliver({ id: 1, items: [line('pot', 'airpot')] });
      // The delivery really adds a pot, so the expected count grows with it. `before` is declared
      // further down, but this runs only once it is set.
      before['pot airpot']++;
    },
    () => {
      // Whatever is in the air comes down before the game is turned into text and loaded again, as
      // when the page ends.
      stuff.comeDown();
      w.play(fromText(toText(G)));
    },
  ];

  start();
  // Counted after the first delivery, so its goods belong to what must be kept.
  const before = goods();
  for (let i = 0; i < 250; i++) {
    lookSomewhere();
    const { held } = stuff;
    if (random() < 0.2) any(always)();
    else if (held) any(full)(held);
    else any(free)();
    pass(2);
    // The goods must add up after each action, even in mid-flight; places, slots and colliders are
    // checked only once nothing flies, since a flying thing rightly hangs in the air.
    expect(goods()).toEqual(before);
    if (![...carry.movables.values()].some((m) => m.flying)) expect([...faults()]).toEqual([]);
  }
});
