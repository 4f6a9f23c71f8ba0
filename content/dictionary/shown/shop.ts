// The coffee shop: what the crosshair says of its furniture and machines, and customers who order, pay and leave.
import { childName } from '../../../src/core/harvest';
import { esc } from '../../../src/core/ledger';
import { jarPrice } from '../../../src/core/post';
import { G } from '../../../src/core/state';
import { STRAINS } from '../../../src/core/strains';
import type { XYZ } from '../../../src/core/types';
import { createArcade } from '../../../src/games/arcade';
import { createStreet } from '../../../src/games/street';
import { jar, openWorld } from '../../../src/player/stuff.fixture';
import { FURNITURE } from '../../../src/room/furniture';
import { createSales } from '../../../src/shop/sales';
import { createTrash } from '../../../src/shop/trash';
import { createVending } from '../../../src/shop/vending';
import { hear, partly } from './page';

const VISITS = 400;

export function shop() {
  const { scene, camera, stuff, play } = openWorld();
  play();
  // Messages go straight to hear(), so whatever these parts announce is collected without a
  // screen.
  const ctx = { G: () => G, scene, camera, stuff, toast: hear, esc, jarPrice, inSala: () => true };
  const vending = createVending(partly(ctx));
  const arcade = createArcade(partly(ctx));
  const street = createStreet(partly(ctx));
  const trash = createTrash(partly(ctx));
  const sales = createSales(
    partly({
      ...ctx,
      district: partly({ inSala: () => true, onLada: () => false, level: 1 }),
      tags: partly({ offer: () => [] }),
      drinks: () => partly({ pick: () => null }),
      // The clock stands at noon for the whole run.
      hour: () => 12,
      trashPenalty: () => 0,
    }),
  );

  const at = (i: number): { p: XYZ; ry: number } => ({ p: [i, 0, 0], ry: 0 });
  // Every other one is of the player's own breeding.
  G.inv.jars = STRAINS.map((seed, i) => {
    // Crosses the strain with the first one in the list. For odd indexes the next line selfs that
    // cross, which gives the longer names of second-generation breeding; even ones keep the
    // strain's own name.
    const cross = childName({ name: seed.name, pollenName: STRAINS[0].name, selfPoll: false, seed }).name;
    const name = i % 2 ? childName({ name: cross, selfPoll: true, seed }).name : seed.name;
    return { ...jar(500 + i, { name, strain: seed.id }), at: at(i) };
  });
  // Furniture is numbered from 200 and jars from 500, so the ids stay apart up to 300 kinds of
  // furniture.
  G.furn = Object.keys(FURNITURE).map((type, i) => ({ ...at(i), id: 200 + i, type }));
  // Jars and furniture must both be in the state by now, because the loop below reads the objects
  // that stand in the world.
  stuff.sync();
  for (const m of stuff.objs.values()) {
    // Every thing is put to all four, whatever its type; an answer that is empty counts as no
    // text.
    const hints = [vending.hint(m), arcade.furnHint(m), street.furnHint(m), sales.jarHint(m)];
    for (const hint of hints) hear(hint || '');
    // The grab hint is asked for only where grabbing is possible.
    if (trash.canGrab(m)) hear(trash.grabHint(m));
  }

  sales.tick(1);
  for (let i = 0; i < VISITS; i++) {
    const customer = sales.newCustomer();
    // Every second customer gets a budget of 900 and a frac of 1, the others stay as they were
    // drawn. This way both kinds pass through decide().
    if (i % 2) Object.assign(customer, { budget: 900, frac: 1 });
    const { order, bubble, why = '' } = sales.decide(customer);
    hear(bubble ?? '');
    if (order) {
      // The hint at the register is read before serve() deals with the order.
      hear(sales.registerHint(customer, order) ?? '');
      hear(sales.serve(customer, order)?.bubble ?? '');
    }
    hear(sales.afterChill(customer)?.bubble ?? '');
    // Customers without an order leave too, with the reason from decide() or an empty one.
    sales.leave(customer, why);
  }
}
