// What the player has chosen to roll, and what there is to choose from.
import { ACC, accInit, accLeft, accOf } from '../../core/acc';
import type { GameState, JarRecord } from '../../core/types';

export interface RollChoice {
  /** Id of a jar; accessory ids of a paper or cone, and of a filter. */
  jar: number | null;
  sku: string | null;
  filt: string | null;
  /** Grams in each. */
  g: number;
  /** Size of the machine's batch. */
  n: number;
}

export interface Supplies {
  jars: JarRecord[];
  /** Accessory ids: papers, then cones. */
  skins: string[];
  filters: string[];
}

export const GRAMS = [0.5, 0.7, 1];
export const BATCHES = [5, 10, 20];

export const newChoice = (): RollChoice => ({ jar: null, sku: null, filt: null, g: 0.7, n: 10 });

export const isCone = (sku: string | null) => sku !== null && ACC[sku].use === 'cone';

/** Lists what can be rolled, and moves the choice from what has run out to what has not. */
export function takeStock(choice: RollChoice, g: GameState): Supplies {
  const { jars } = accInit(g);
  const usable = jars.filter((jar) => jar.g >= GRAMS[0] && !(jar.mold >= 1));
  const skins = [...accOf('paper'), ...accOf('cone')];
  const has = (id: string | null) => id !== null && accLeft(g, id) > 0;
  if (!usable.some(({ id }) => id === choice.jar)) choice.jar = usable[0]?.id ?? null;
  if (!has(choice.sku)) choice.sku = skins.find(has) ?? null;
  if (!has(choice.filt)) choice.filt = null;
  return { jars: usable, skins, filters: accOf('filt') };
}
