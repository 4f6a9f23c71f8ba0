// Everything that can be bought: what is printed on it, and what is said of it in the world, in cartons and in the hands.
import { type Mesh, type Object3D, Texture } from 'three';
import { ACC_SHOP } from '../../../src/core/acc';
import { DECOS, GADGETS, LAMPS, POTS, SHOP_ITEMS, SOILS } from '../../../src/core/items';
import { STRAINS } from '../../../src/core/strains';
import type { GameState, OrderKind, OrderLine } from '../../../src/core/types';
import { DRINK_IDS } from '../../../src/player/goods/machines';
import { unitOf } from '../../../src/player/goods/units';
import { openWorld } from '../../../src/player/stuff.fixture';
import { FURNITURE, makeFurniture } from '../../../src/room/furniture';
import { lampModel } from '../../../src/room/models';
import { stockPrints } from '../../../src/room/prints';
import { line } from '../../../src/shop/laptop/lines';
import { hear } from './page';

const ids = (rows: readonly { id: string | number }[]) => rows.map(({ id }) => id);
/**
 * The type demands a list for every kind of order but furniture and lamps, which goods() walks on
 * their own. A new kind therefore fails the type check until it is added here.
 */
const IDS: Record<Exclude<OrderKind, 'furn' | 'lamp'>, readonly (string | number)[]> = {
  pot: Object.keys(POTS),
  soil: Object.keys(SOILS),
  gadget: Object.keys(GADGETS),
  deco: Object.keys(DECOS),
  drink: DRINK_IDS,
  acc: ids(ACC_SHOP),
  item: ids(SHOP_ITEMS),
  seed: ids(STRAINS),
};

/** Pictures are painted when somebody asks for them. */
function look(thing: Object3D) {
  thing.traverse((part) => {
    // A mesh may hold one material, several or none; flat() and the empty object below cover all
    // three. Reading `image` is enough to set off the painting.
    for (const material of [(part as Mesh).material].flat())
      for (const value of Object.values(material ?? {})) if (value instanceof Texture) void value.image;
  });
}

export function goods() {
  // One order line for each id of each kind, with a quantity of two.
  const lines = Object.entries(IDS).flatMap(([kind, all]) =>
    all.map((id): OrderLine => ({ ...line(kind as OrderKind, id), qty: 2 })),
  );
  void stockPrints().image;
  for (const one of lines) look(unitOf(one).build());
  for (const id in LAMPS) look(lampModel(id));
  for (const type in FURNITURE) look(makeFurniture(type));

  const { stuff, said, play } = openWorld();
  const at = { p: [0, 0, 0] as [number, number, number], ry: 0 };
  /** What is said of these things, lying and in the hands. */
  function handle(things: Partial<GameState>) {
    // The given lists replace those in the state, and sync() must follow before `objs` is read.
    Object.assign(play(), things);
    stuff.sync();
    // The loop runs over a copy, so that taking things up and putting them back can't disturb it.
    for (const m of [...stuff.objs.values()]) {
      hear(stuff.hint(m) ?? '');
      if (m.type === 'furn') hear(stuff.doorHint(m));
      stuff.take(m);
      // With null the hint is about what is held, so it has to be asked between take() and back().
      hear(stuff.hint(null) ?? '');
      stuff.back();
    }
    // Unpacking comes last, after the hints of the cartons have been heard.
    stuff.unpackAll();
    // The list isn't emptied here, but hear() skips markup it has already met.
    said.forEach(hear);
  }
  handle({ furn: Object.keys(FURNITURE).map((type, i) => ({ ...at, id: 200 + i, type })) });
  for (let i = 0; i < lines.length; i += 3) {
    const three = lines.slice(i, i + 3);
    // Each group of three lines comes twice: together in carton 5, and one by one in open cartons
    // 10, 11 and 12. A shorter last group just gives fewer open ones.
    const open = three.map((one, k) => ({ ...at, id: 10 + k, cat: 'inne', lines: [one], open: true }));
    handle({ boxes: [{ ...at, id: 5, cat: 'inne', lines: three }, ...open] });
  }
}
