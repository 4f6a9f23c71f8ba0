// The cashier: serves whoever stands at the register, as the player would.
import type { StaffContext } from '../staff';
import { type Pay, speedOf } from './pay';
import { distance, POST } from './routes';
import type { Plan, WorkerBody } from './worker';

/** Seconds between two looks at the register. */
export const BEAT = 0.25;
const AT_POST = 0.35;

export const atPost = ({ rec, o }: WorkerBody) => distance(o.position, POST[rec.role].go) < AT_POST;

export function createCashier({ getD, cal, fast }: StaffContext, { bump }: Pay) {
  return function cashierTask(body: WorkerBody): Plan | null {
    const D = getD();
    // Nobody walks while time flies.
    if (!D || !(fast() || atPost(body))) return null;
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
