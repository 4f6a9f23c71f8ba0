import { expect, test } from 'vitest';
import { OFF } from '../core/layout';
import { G } from '../core/state';
import type { XYZ } from '../core/types';
import type { PedRecord } from '../district/types';
import { livingCity } from './city.fixture';
import { parts } from './parts';
import { doors } from './picture/doors';

const FRAME = 1 / 20;
/** From noon until the shop shuts, in seconds at the slowest speed. */
const AFTERNOON = 600;
/** Nobody's middle comes so close to the player's. */
const BODY = 0.25;
/** Nobody's middle gets so far into what stands in the way; people brush corners while they make room for each other. */
const DEEP = { carton: 0.05, other: 0.2 };
/** Seconds. Who waits, sits, plays or talks stands still for a while, but nobody for so long. */
const STUCK = 240;

/** On the last steps into a doorway where people vanish, or out of it, or onto a seat or off it. */
const isOff = ({ phase, path, portal, seatAt, hurt }: PedRecord) =>
  hurt ||
  seatAt ||
  (phase === 'exit' && path.length <= (portal?.path?.length ?? 0)) ||
  /^(arrive|park|psit|pleave|sit|chill|play|playing)$/.test(phase);

function stock(g: typeof G) {
  const jar = { name: 'Ochra', strain: 1, thc: 20, q: 0.9, terp: 0.9, cureQ: 1, rh: 60, mold: 0 };
  const onCounter: XYZ = [OFF.x + 1.95, 1.13, OFF.z + 1.22];
  g.inv.jars.push({ ...jar, id: g.seq++, g: 500, at: { p: onCounter, ry: 0 } });
  for (let i = 0; i < 6; i++) {
    g.inv.jars.push({ ...jar, id: g.seq++, g: 40 });
    g.boxes.push({ id: g.seq++, cat: 'akc', p: null, lines: [] });
  }
}

test('an afternoon with guests, employees, traffic and six cartons before the shop', {
  timeout: 120_000,
}, async () => {
  const { D, live, player, solid, staff } = await livingCity(stock);
  for (const role of ['kasjer', 'ogrodnik', 'magazynier', 'kelner']) {
    const found = staff.market().find((one) => one.role === role);
    if (found) staff.hire(found.id);
  }
  const cash = G.buds;
  // At the till, on the guests' side.
  player.pos.set(OFF.x + 1.2, 0, OFF.z + 2.3);
  const faults = new Set<string>();
  const guests = new Set<object>();
  const still = new Map<PedRecord, { x: number; z: number; since: number }>();
  /** Who sat or came through a door a moment ago may still be in the chair or in the wall. */
  const coming = new Set<PedRecord>();
  const rooms = new Map<object, number>();
  const passed = { doors: 0 };
  const things = () => {
    let n = 0;
    parts.W.scene.traverse(() => n++);
    return n;
  };
  // The employees come.
  live(FRAME);
  const before = things();

  for (let t = 0; t < AFTERNOON; t += FRAME) {
    live(FRAME);
    const standing = solid();
    for (const p of D.peds) {
      if (p.cust) guests.add(p.cust);
      if (!p.o.visible) {
        still.delete(p);
        continue;
      }
      const x = p.o.position.x + OFF.x;
      const z = p.o.position.z + OFF.z;
      if (Math.hypot(x - player.pos.x, z - player.pos.z) < BODY) faults.add(`${p.phase}: through the player`);
      const last = still.get(p);
      if (!last || Math.hypot(x - last.x, z - last.z) > 0.5) still.set(p, { x, z, since: t });
      else if (t - last.since > STUCK && !isOff(p)) faults.add(`${p.phase}: stuck at ${x}, ${z}`);
      const inside = standing.filter(({ x0, x1, z0, z1, mov }) => {
        const deep = Math.min(x - x0, x1 - x, z - z0, z1 - z);
        return deep > (mov?.startsWith('b') ? DEEP.carton : DEEP.other);
      });
      if (isOff(p)) coming.add(p);
      else if (!inside.length) coming.delete(p);
      else if (!coming.has(p))
        for (const { mov, x0, z0 } of inside)
          faults.add(`${p.phase}: inside ${mov ?? 'a wall'} at ${x0}, ${z0}`);
    }
    for (const { o, rec } of staff.workers.values()) {
      const { x, z } = o.position;
      if (Math.hypot(x - player.pos.x, z - player.pos.z) < BODY)
        faults.add(`${rec.role}: through the player`);
      const side = Math.sign(z - 4);
      if (side * (rooms.get(o) ?? side) < 0) {
        passed.doors++;
        if (doors.a < 0.5) faults.add(`${rec.role}: through the shut door`);
      }
      rooms.set(o, side);
    }
  }

  expect([...faults]).toEqual([]);
  expect(guests.size).toBeGreaterThan(5);
  expect(passed.doors).toBeGreaterThan(2);
  const booked = G.fin.ledger.reduce((sum, { t, a }) => sum + (t === 'in' ? a : -a), 0);
  expect(booked).toBeGreaterThan(0);
  expect(G.buds).toBeCloseTo(cash + booked, 2);
  expect(things()).toBeLessThan(1.1 * before);
});
