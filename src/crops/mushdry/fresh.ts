// Harvested mushrooms that wait to be dried: they darken after a day, turn slimy and are lost after three, some three
// times later in the fridge.
import { clamp } from '../../core/rng';
import { nextId } from '../../core/state';
import type { FreshBatch, GameState } from '../../core/types';
import { fridgeOn, stands } from './fridge';

export type Say = (markup: string, ok?: boolean) => void;
type Esc = (value: unknown) => string;

/** Ages, in calendar days at room temperature. */
export const DARK = 1;
export const SLIMY = 2.3;
export const LOST = 3;
const COLD = 0.33;

/** The list, made on first use. */
export function freshOf(g: GameState): FreshBatch[] {
  g.mushFresh ??= [];
  return g.mushFresh;
}

/** How fast a batch ages. */
export const coolF = (b: FreshBatch, cold: boolean) => (b.fr && cold ? COLD : 1);

export const freshQ = ({ q, ea }: FreshBatch) => q * (ea < DARK ? 1 : clamp(1 - 0.25 * (ea - DARK), 0.5, 1));

/** A harvest comes in; the answer goes with the news of it. */
export function addFresh(
  g: GameState | undefined,
  { id: s, name }: { id: string; name: string },
  { fresh, q }: { fresh: number; q: number },
): string | undefined {
  if (!g || !(fresh > 0)) return undefined;
  const cold = fridgeOn(g);
  freshOf(g).push({ id: nextId(g), s, name, g: fresh, q, day0: g.day, ea: 0, fr: cold });
  const where = cold ? 'Świeże grzyby w lodówce. ' : '';
  if (g.furn.some((f) => stands(f, 'mushdry'))) return `${where}Czekają na suszarkę (F przy suszarce).`;
  return `${where}Bez suszarki zepsują się w ok. ${cold ? 9 : 3} dni: kup „Suszarkę do grzybów” w laptopie (Sklep → Meble).`;
}

export function freshStep(g: GameState, dd: number, say: Say, esc: Esc) {
  const cold = fridgeOn(g);
  const batches = freshOf(g);
  for (const b of batches) {
    const f = coolF(b, cold);
    const before = b.ea ?? 0;
    b.ea = before + dd * f;
    const passes = (mark: number) => before < mark && b.ea >= mark;
    if (passes(DARK)) {
      const tip = f === 1 ? ' (albo trzymaj w lodówce)' : '';
      say(`🍄 ${esc(b.name)}: świeże grzyby ciemnieją i siniaczą. Wysusz je jak najszybciej${tip}.`, false);
    }
    if (passes(SLIMY))
      say(`🍄 ${esc(b.name)}: grzyby robią się śliskie. Ostatni dzwonek na suszarkę!`, false);
  }
  for (const b of batches)
    if (b.ea >= LOST)
      say(`🦠 ${esc(b.name)}: ${Math.round(b.g)} g świeżych grzybów spleśniało. Poszły do kosza.`, false);
  g.mushFresh = batches.filter((b) => b.ea < LOST);
}
