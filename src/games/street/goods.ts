// What the player has to offer in the street: the jars in the hotbar and the joints in the pocket.
import type { JointRecord } from '../../core/sections';
import type { GameState, JarRecord } from '../../core/types';
import type { StreetContext } from '../street';
import type { TalkState } from './state';

/** Grams of a tasting. Jars with less are as good as empty. */
export const SAMPLE = 0.3;

/** zł, where no shop knows better. */
const PRICE = { gram: 30, joint: 20 };

/** Grams wanted by those who like it, and by those who love it. */
const WANTED = { 1: 1, 2: 3 };

export type StreetGoods = ReturnType<typeof createGoods>;

export function createGoods({ sales }: Pick<StreetContext, 'sales'>) {
  let selected = 0;

  /** What is offered out of the jars, and its place among them. */
  function offered(g: GameState): { jar: JarRecord | undefined; place: number; count: number } {
    const jars = carried(g);
    if (jars.length) selected %= jars.length;
    return { jar: jars[selected], place: selected + 1, count: jars.length };
  }

  return {
    offered,
    next() {
      selected++;
    },

    /** The best one. */
    joint(g: GameState): JointRecord | undefined {
      let best: JointRecord | undefined;
      for (const joint of g.inv.joints ?? []) if (!best || worth(joint) > worth(best)) best = joint;
      return best;
    },

    /** The whole grams that somebody would take now, and what they cost together. */
    grams(g: GameState, { lv = 1, bud }: TalkState): { n: number; total: number } {
      const { jar } = offered(g);
      if (!jar) return { n: 0, total: 0 };
      const price = sales?.sugg(jar) ?? PRICE.gram;
      const n = Math.min(WANTED[lv], Math.floor(jar.g), Math.floor(bud / price));
      return { n, total: Math.round(n * price) };
    },

    jointPrice: (joint: JointRecord): number => sales?.jointPrice(joint) ?? PRICE.joint,
  };
}

const worth = ({ q, roll }: JointRecord) => q * (0.7 + 0.3 * roll);

function carried({ hot = [], inv }: GameState): JarRecord[] {
  const jars = hot.map((id) => inv.jars.find((jar) => jar.id === id));
  return jars.filter((jar) => jar !== undefined && jar.g >= SAMPLE && !(jar.mold >= 1)) as JarRecord[];
}
