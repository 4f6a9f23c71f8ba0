// The rolling machine: a batch that is kept in the game and makes one joint after the other.
import { ACC, accInit, accLeft, accUse } from '../../core/acc';
import type { GameState } from '../../core/types';
import { isCone, type RollChoice } from './choice';
import { decimal, type HerbContext, makeJoint, round3 } from './joint';

/**
 * It extends the herb context so that the whole of it can be handed to `makeJoint`.
 */
export interface MachineContext extends HerbContext {
  G: () => GameState | null | undefined;
  /** Markup. */
  toast: (markup: string, ok?: boolean) => void;
  esc: (value: unknown) => string;
  /** After every joint. */
  onChange: () => void;
}

/** Seconds to the first joint, and between two. */
const FIRST = 2;
const PERIOD = 5;
const ROLL = { paper: 0.78, cone: 0.85 };

/**
 * The machine holds no state of its own: the batch lives in `rollJob` of whatever game `G`
 * returns, and without a game the calls do nothing.
 */
export function createRollMachine(ctx: MachineContext) {
  const { G, toast, esc } = ctx;

  /** False when there is nothing to roll. A batch that runs makes way. */
  function start({ jar: jarId, sku, filt, g: grams, n }: RollChoice): boolean {
    const g = G();
    const jar = g?.inv.jars.find(({ id }) => id === jarId);
    if (!g || !jar || !sku) return false;
    // Paper, filter and grams aren't checked here but in `tick`, before each joint, so a batch can
    // start and still halt at its first one.
    g.rollJob = { jarId: jar.id, name: jar.name, sku, filt, g: grams, left: n, t: FIRST };
    toast(
      `⚙️ Automat skręca ${n} szt. (${esc(jar.name)}, ${decimal(grams)} g). Jedna co ok. 5 s, jointy trafiają do kieszeni.`,
    );
    return true;
  }

  function stop() {
    const g = G();
    if (!g) return;
    g.rollJob = null;
    toast('Automat zatrzymany.');
  }

  /** Every frame, with its simulated seconds. */
  function tick(dt: number) {
    const g = G();
    const job = g?.rollJob;
    if (!g || !job) return;
    job.t -= dt;
    if (job.t > 0) return;
    // Set anew, not added to, so one call makes at most one joint: 12 s in a single tick give one,
    // and the next is due in 5 s.
    job.t = PERIOD;

    const halt = (why: string) => {
      g.rollJob = null;
      toast(why, false);
    };
    const jar = g.inv.jars.find(({ id }) => id === job.jarId);
    if (!jar || jar.g < job.g) {
      halt('⚙️ Automat stanął: skończył się susz w słoiku.');
      return;
    }
    // All the checks come before the first use, so a missing filter doesn't cost a paper.
    if (accLeft(g, job.sku) < 1) {
      halt(`⚙️ Automat stanął: brak (${esc(ACC[job.sku].name)}). Dokup w laptopie.`);
      return;
    }
    if (job.filt && accLeft(g, job.filt) < 1) {
      halt('⚙️ Automat stanął: skończyły się filterki.');
      return;
    }

    accUse(g, job.sku);
    if (job.filt) accUse(g, job.filt);
    // Rounding to milligrams keeps float remainders from piling up and upsetting the comparison
    // with `job.g`.
    jar.g = round3(jar.g - job.g);
    const kind = isCone(job.sku) ? 'cone' : 'paper';
    const { joints } = accInit(g);
    joints.push({ ...makeJoint(ctx, g, jar, job.g, ROLL[kind], kind, job.sku, job.filt), auto: true });
    g.rolled = (g.rolled ?? 0) + 1;
    job.left--;
    if (job.left <= 0) {
      g.rollJob = null;
      // The number is that of the whole pocket, not of this batch.
      toast(`⚙️ Automat skończył. Jointów przy sobie: ${joints.length}.`);
    }
    // Called after the batch is cleared, so on the last joint the listener already finds `rollJob`
    // null.
    ctx.onChange();
  }

  return { start, stop, tick };
}
