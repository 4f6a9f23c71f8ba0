// The cashier: serves whoever stands at the register, as the player would.
import type { StaffContext } from '../staff';
import { type Pay, speedOf } from './pay';
import { distance, POST } from './routes';
import type { Plan, Stand, WorkerBody } from './worker';

/** Seconds between two looks at the register. */
export const BEAT = 0.25;
/** Metres from a post within which somebody is there; the second when the player stands on it. */
const THERE = { usually: 0.35, crowded: 0.95 };

export const isAt = ({ o, crowded }: WorkerBody, { go }: Stand) =>
  distance(o.position, go) < (crowded ? THERE.crowded : THERE.usually);

export function createCashier({ getD, cal, fast }: StaffContext, { bump }: Pay) {
  return function cashierTask(body: WorkerBody): Plan | null {
    const D = getD();
    // Nobody walks while time flies.
    if (!D || !(fast() || isAt(body, POST.kasjer))) return null;
    if (!D.waiting()) {
      body.wait = 0;
      return null;
    }
    body.wait += BEAT;
    if (body.wait < 3.2 - 2 * speedOf(body.rec, cal())) return null;
    body.wait = 0;
    return [
      {
        act: 1.3,
        clip: 'PickUp_Table',
        fn() {
          if (!getD()?.serveAuto()) return;
          bump(body, 'served');
        },
      },
    ];
  };
}
