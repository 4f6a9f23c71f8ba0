// The page over the game in which the player runs a dehydrator or looks into the fridge.
import type { FurnitureRecord, GameState } from '../../core/types';
import { createScreen, overWalk } from '../../player/screen';
import type { Furniture } from '../../player/types';
import type { MushDryContext } from '../mushdry';
import { FRIDGE_SECTIONS } from './fridge';
import { dryerPanel, fridgePanel } from './markup';
import { STYLE } from './style';
import type { TraysApi } from './trays';

/**
 * What the panel needs beyond the shared context: the tray actions that its buttons call, and a
 * hook that runs after them.
 */
interface Context extends MushDryContext {
  trays: TraysApi;
  /** After every button. */
  onAct: () => void;
}

export function createDryPanel(ctx: Context) {
  const { trays, esc } = ctx;

  // The keys are the `data-a` values of the dehydrator's buttons, so renaming one means changing
  // both places. `n` is the button's `data-v`: a step, a batch id or a tray index. Actions without
  // a value ignore it.
  const dryer: Record<string, (g: GameState, rec: FurnitureRecord, n: number) => void> = {
    pow: (_, rec) => trays.power(rec),
    t: (_, rec, n) => trays.heat(rec, n),
    tm: (_, rec, n) => trays.setTimer(rec, n),
    flip: (_, rec) => trays.swap(rec),
    load: trays.loadTrays,
    take: trays.takeTray,
    all: trays.takeAll,
  };

  return createScreen<Furniture>({
    ...overWalk(ctx),
    id: 'mdry',
    style: STYLE,
    exits: ['Escape', 'KeyE', 'KeyF'],
    G: ctx.G,
    content: (g, { rec }) => (rec.type === 'fridge' ? fridgePanel(g, esc) : dryerPanel(g, rec, esc)),
    act(a, { v }, g, { rec }) {
      const n = Number(v);
      // Own keys only, so an inherited name such as "toString" can't be called as an action.
      if (rec.type === 'mushdry' && Object.hasOwn(dryer, a)) dryer[a](g, rec, n);
      if (a === 'cold') trays.cool(g, n);
      if (a === 'toss') trays.toss(g, n);
      // Fridge sections name their actions "section.name". A plain action has no dot, leaves
      // `name` undefined and skips the lookup. These handlers get the raw `v` and return the text
      // to show, if any.
      const [section, name] = a.split('.');
      const acts = name ? FRIDGE_SECTIONS.find(({ id }) => id === section)?.act : undefined;
      const message = acts && Object.hasOwn(acts, name) ? acts[name](g, v) : undefined;
      if (message) ctx.toast(message);
      // This and the two calls below run after every action that arrives here, even one that
      // changed nothing.
      ctx.onAct();
      void ctx.save?.();
      ctx.onChange?.();
    },
  });
}
