// A small city whose people live without bodies to animate, and a shop whose answers the tests choose.
import { Object3D } from 'three';
import { vi } from 'vitest';
import type { Furniture } from '../player/types';
import type { Anim } from './figures/npcanim';
import type { ArcadeSpot, CustomerOrder, CustomerRecord, SaleDecision, ServeResult } from './hooks';
import { createPeople } from './people';
import { PERS } from './people/personalities';
import { emptySite } from './people.fixture';
import type { PedRecord } from './types';

/**
 * One gram at 10 makes the total of 10. `decide` answers with this same object each time, so a
 * test that changes it also changes later orders.
 */
export const ORDER: CustomerOrder = { jarId: 1, name: 'Mango', g: 1, ppg: 10, coffee: null, total: 10 };

/** Stands in for canvases where there is no page. */
export function paper() {
  // Whatever is read from this pen is a function, so drawing calls work without being listed. Text
  // measures 99 wide; other calls return an object with `addColorStop`, enough to build gradients.
  const pen = new Proxy(
    {},
    {
      get: (_, name) => () => (name === 'measureText' ? { width: 99 } : { addColorStop() {} }),
      // A set trap must answer true, or assigning something like `fillStyle` throws in strict
      // code.
      set: () => true,
    },
  );
  vi.stubGlobal('document', { createElement: () => ({ getContext: () => pen }) });
}

export function lively(count: number) {
  paper();
  const { site, carry } = emptySite();
  for (const x of [-15, -9, 9, 15]) site.HOUSE_DOORS.push({ x, z: 8, in: [x, 7] });
  for (let i = 0; i < 10; i++) {
    // Even numbers sit in the west and face +X, odd ones in the east and face -X, in pairs half a
    // metre apart: number 7 gets x -28.2 and z 26 + 0.5 * 3 = 27.5.
    const east = i % 2;
    const ry = (east ? -1 : 1) * (Math.PI / 2);
    site.PSEATS.push({ k: `park${i}`, x: east ? -28.2 : -35.8, z: 26 + 0.5 * Math.floor(i / 2), ry });
  }
  for (const x of [-2, -0.6]) {
    const chair = new Object3D();
    chair.position.set(x, 0, 5.3);
    site.world.add(chair);
    site.CHAIRS.push(chair);
  }
  site.camL.set(0, 1.7, -5);
  const people = createPeople(site);
  people.populate(count);
  // `play` succeeds for whatever name it gets and `left` stays at one second, so no clip ever runs
  // out by itself. Personalities go round by index, which makes them the same in each run.
  site.peds.forEach((p, i) => {
    const anim = { name: '', play: () => true, update() {}, speed() {}, left: () => 1 };
    p.anim = anim as unknown as Anim;
    p.pers = PERS[i % PERS.length];
  });
  const shop = openShop();
  Object.assign(site.ctx, shop);
  return { site, carry, people, shop };
}

/** One machine, no waiter; everybody who passes comes in, buys, and stays for nothing more. */
function openShop() {
  const spot: ArcadeSpot = { id: 'm', x: 1.9, z: 6, ry: -1.5, m: {} as Furniture };
  const machine = { spot, by: null as PedRecord | null };
  // Only the holder can free the machine; a call for somebody else leaves the claim alone.
  const release = vi.fn((p: PedRecord) => {
    if (machine.by === p) machine.by = null;
  });
  return {
    machine,
    state: vi.fn(() => ({ open: true })),
    toast: vi.fn(),
    sales: {
      enterChance: vi.fn(() => 1),
      missing: vi.fn(() => 0),
      newCustomer: vi.fn((): CustomerRecord => ({ type: 'student', budget: 99, frac: 1, spent: 0, buys: 0 })),
      decide: vi.fn((): SaleDecision => ({ order: ORDER, bubble: '🌿 Gram Mango' })),
      serve: vi.fn((c?: CustomerRecord): ServeResult | null => {
        if (c) c.buys = Number(c.buys) + 1;
        return { ok: true, bubble: '💶 +10 zł · dzięki!' };
      }),
      afterChill: vi.fn((): { bubble?: string } | null => null),
      leave: vi.fn(),
      registerHint: () => '',
    },
    games: {
      chance: vi.fn(() => 0),
      claim: vi.fn((p: PedRecord, okAt: (x: number, z: number) => boolean) => {
        // Null when the machine is taken, even by the same person, or when `okAt` refuses its
        // place.
        if (machine.by || !okAt(spot.x, spot.z)) return null;
        machine.by = p;
        return spot;
      }),
      release,
      start: vi.fn((): number | undefined => 20),
      end: vi.fn((p: PedRecord): { bubble?: string } | null => {
        // This calls the spy itself, so ending a game also counts as a call of `release`.
        release(p);
        return { bubble: '🎮' };
      }),
    },
    staff: { waiterOn: vi.fn(() => false), tableOrder: vi.fn(), cancelTable: vi.fn() },
  };
}
