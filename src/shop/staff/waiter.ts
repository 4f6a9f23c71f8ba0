// The waiter: brings what guests order at their tables, and has a word with those who have just sat down.
import { oneOf } from '../../core/chance';
import type { Random } from '../../core/rng';
import type { PedRecord } from '../../district/types';
import type { StaffContext } from '../staff';
import type { Say } from './bodies';
import type { Pay } from './pay';
import { distance, local } from './routes';
import type { FloorPoint, Plan, TaskStep, WorkerBody } from './worker';

const AISLE = 3.4;
/** Metres from a guest. */
const BESIDE = 0.75;
/** From here on somebody has sat down. */
const SEATED = 0.5;

const GREETINGS = ['🙂 Wszystko w porządku?', '🙂 Coś jeszcze podać?', '🙂 Smakuje?'];

export function createWaiter({ getD }: StaffContext, say: Say, { bump }: Pay, random: Random) {
  /** Guests who have ordered at their table; the first has waited longest. */
  let tables: PedRecord[] = [];

  /** Who waits no longer has gone, or was served. */
  function nextTable(): PedRecord | undefined {
    for (;;) {
      const p = tables.shift();
      if (!p || p.waitWaiter) return p;
    }
  }

  return {
    waiterTask(body: WorkerBody): Plan | null {
      const D = getD();
      if (!D) return null;
      const p = nextTable();
      if (p) {
        return [
          toSeat(p),
          {
            act: 1.4,
            fn() {
              if (!getD()?.tableServe(p)) return;
              bump(body, 'tables');
              say(body, '☕ Proszę bardzo!', 2.5);
            },
          },
        ];
      }
      const guest = D.peds.find(
        ({ cust, phase, seat, sitW }) => cust && phase === 'chill' && seat && !cust.greet && sitW > SEATED,
      );
      if (!guest) return null;
      return [
        toSeat(guest),
        {
          act: 1.2,
          clip: 'Idle_Talking_Loop',
          fn() {
            if (!guest.cust) return;
            guest.cust.greet = true;
            say(body, oneOf(random, GREETINGS), 2.5);
          },
        },
      ];
    },

    tableOrder(p: PedRecord) {
      if (!tables.includes(p)) tables.push(p);
    },
    cancelTable(p: PedRecord) {
      tables = tables.filter((one) => one !== p);
    },
    clearTables() {
      tables = [];
    },
  };
}

/** Beside the guest, on the side of the aisle. */
function toSeat({ o }: PedRecord): TaskStep {
  const guest: FloorPoint = local(o.position.x, o.position.z);
  const aisle = local(o.position.x, AISLE);
  const d = distance(guest, aisle);
  const towards = d > 0.1 ? (aisle.z - guest.z) / d : -1;
  return { go: { x: guest.x, z: guest.z + BESIDE * towards }, look: guest };
}
