// The waiter: brings what guests order at their tables, and has a word with those who have just sat down.
import { oneOf } from '../../core/chance';
import type { Random } from '../../core/rng';
import type { PedRecord } from '../../district/types';
import type { StaffContext } from '../staff';
import type { Say } from './bodies';
import type { Pay } from './pay';
import { distance, local, POST } from './routes';
import type { FloorPoint, Plan, Stand, TaskStep, WorkerBody } from './worker';

const AISLE = 3.4;
/** Metres from a guest: the nearest free place of these circles is taken. */
const BESIDE = [0.75, 0.95, 1.2];
/** Of the circles around a guest or the post. */
const PLACES = 16;
/** From here on somebody has sat down. */
const SEATED = 0.5;

const GREETINGS = ['🙂 Wszystko w porządku?', '🙂 Coś jeszcze podać?', '🙂 Smakuje?'];

export function createWaiter({ getD }: StaffContext, say: Say, { bump }: Pay, random: Random) {
  /** Guests who have ordered at their table; the first has waited longest. */
  let tables: PedRecord[] = [];

  /** Beside the guest: towards the aisle or, where something stands there, on the free floor nearest to the waiter. */
  function toSeat({ o }: PedRecord, { o: { position } }: WorkerBody): TaskStep {
    const guest: FloorPoint = local(o.position.x, o.position.z);
    const aisle = local(o.position.x, AISLE).z - guest.z;
    const usual = { x: guest.x, z: guest.z + (aisle > 0.1 ? BESIDE[0] : -BESIDE[0]) };
    const nearest = (a: FloorPoint, b: FloorPoint) => distance(a, position) - distance(b, position);
    const around = BESIDE.flatMap((far) => circle(guest, far).sort(nearest));
    return { go: getD()?.coworkers.freeSpot([usual, ...around]) ?? usual, look: guest };
  }

  /** Who waits no longer has gone, or was served. */
  function nextTable(): PedRecord | undefined {
    for (;;) {
      const p = tables.shift();
      if (!p || p.waitWaiter) return p;
    }
  }

  return {
    /** Where to wait: not in furniture that has come to stand there. */
    post(): Stand {
      const { go, face } = POST.kelner;
      const free = getD()?.coworkers.freeSpot;
      const near = () => [0.5, 1, 1.5, 2].flatMap((far) => circle(go, far));
      return { go: free?.([go]) ?? free?.(near()) ?? go, face };
    },

    waiterTask(body: WorkerBody): Plan | null {
      const D = getD();
      if (!D) return null;
      const p = nextTable();
      if (p) {
        return [
          toSeat(p, body),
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
        toSeat(guest, body),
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

/** The places around one, so many metres from it. */
const circle = ({ x, z }: FloorPoint, far: number): FloorPoint[] =>
  Array.from({ length: PLACES }, (_, i) => {
    const turn = (2 * Math.PI * i) / PLACES;
    return { x: x + far * Math.sin(turn), z: z + far * Math.cos(turn) };
  });
