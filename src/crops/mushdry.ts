// Drying mushrooms: the dehydrator and the mini fridge, as the player meets them.
import { counted } from '../core/decimals';
import type { FurnitureRecord, GameState } from '../core/types';
import type { CarryApi } from '../player/carry';
import type { FpsApi } from '../player/fps';
import { hintText, keyText } from '../player/hint';
import type { Furniture, Movable } from '../player/types';
import { registerFridge } from './mushdry/fridge';
import './mushdry/fridge-seeds';
import { createDryClock } from './mushdry/clock';
import { dryOf, isCrisp, TRAYS } from './mushdry/drying';
import { addFresh, freshOf } from './mushdry/fresh';
import { showDryer } from './mushdry/look';
import { createDryPanel } from './mushdry/panel';
import { createTrays } from './mushdry/trays';

export interface MushDryContext {
  G: () => GameState | undefined;
  stuff: { carry: Pick<CarryApi, 'movables'> };
  /** Markup. */
  toast: (markup: string, ok?: boolean) => void;
  esc: (value: unknown) => string;
  fps?: Pick<FpsApi, 'unlock' | 'lock'>;
  save?: () => unknown;
  /** zł. */
  priceKwh?: number;
  /** Money or stock may have changed. */
  onChange?: () => void;
}

export type MushDryApi = ReturnType<typeof createMushDry>;

/** Seconds between two looks at what the dehydrators show. */
const LOOK = 0.5;

export function createMushDry(ctx: MushDryContext) {
  const { G, toast, esc } = ctx;
  const { movables } = ctx.stuff.carry;
  registerFridge({ id: 'mush', title: 'Świeże grzyby', html: (_, { freshHtml }) => freshHtml() });
  const sim = createDryClock(ctx);
  let look = 0;
  const panel = createDryPanel({
    ...ctx,
    trays: createTrays(toast, esc),
    onAct() {
      look = 0;
    },
  });

  /** In the world or in the hands. */
  function is(m: Movable | null, type: string): m is Furniture {
    return m?.type === 'furn' && m.rec.type === type && m.obj.parent !== null;
  }

  function tick(_now: number, dt: number) {
    const g = G();
    if (!g) return;
    sim(g);
    look -= dt;
    if (look <= 0) {
      look = LOOK;
      for (const m of movables.values()) if (is(m, 'mushdry')) showDryer(m.obj, dryOf(m.rec));
    }
    panel.update(dt);
  }

  function furnHint(m: Movable | null): string | null {
    const g = G();
    if (!g) return null;
    if (is(m, 'mushdry')) return hintText('🍄 Suszarka do grzybów', dryerLine(g, m.rec), KEYS);
    if (is(m, 'fridge')) return hintText('🧊 Mini lodówka', fridgeLine(g), KEYS);
    return null;
  }

  function furnKey(m: Movable | null, code: string): boolean {
    const dryer = is(m, 'mushdry');
    if (!m || !(dryer || is(m, 'fridge'))) return false;
    if (code === 'KeyF') {
      panel.open(m);
      return true;
    }
    if (code !== 'KeyX' || !dryer || !dryOf(m.rec).trays.some(Boolean)) return false;
    toast('Najpierw zdejmij grzyby z tacek, potem spakujesz suszarkę.', false);
    return true;
  }

  const api = {
    /** Every frame of the room view. */
    tick,
    furnHint,
    furnKey,
    open: panel.open,
    close: panel.close,
    render: panel.render,
    get isOpen() {
      return panel.isOpen;
    },
    /** Takes a harvest from the grow boxes. */
    addFresh: (species: { id: string; name: string }, harvest: { fresh: number; q: number }) =>
      addFresh(G(), species, harvest),
  };
  globalThis.__mdry = api;
  return api;
}

declare global {
  /** For debugging. */
  var __mdry: MushDryApi | undefined;
}

const KEYS = `${keyText('F', 'otwórz')} · ${keyText('E', 'przenieś')} · ${keyText('X', 'spakuj do kartonu')}`;

const grams = (batches: { g: number }[]) => Math.round(batches.reduce((sum, b) => sum + b.g, 0));

function dryerLine(g: GameState, f: FurnitureRecord) {
  const { on, temp, trays } = dryOf(f);
  const parts = [on ? `pracuje · ${temp} °C` : 'wyłączona', `tacki ${trays.filter(Boolean).length}/${TRAYS}`];
  const crisp = trays.filter(isCrisp).length;
  if (crisp)
    parts.push(`<b style="color:#8fae62">${crisp} ${counted(crisp, 'gotowa', 'gotowe', 'gotowych')}</b>`);
  if (trays.some((t) => t?.ruined)) parts.push('<b style="color:#d9774a">pleśń!</b>');
  const fresh = freshOf(g);
  if (fresh.length) parts.push(`świeże czekają: ${grams(fresh)} g`);
  return parts.join(' · ');
}

function fridgeLine(g: GameState) {
  const fresh = freshOf(g).filter(({ fr }) => fr);
  const packs = (g.inv.seeds ?? []).filter(({ fr, n }) => fr && n > 0);
  const parts: string[] = [];
  if (fresh.length) parts.push(`świeże grzyby ${grams(fresh)} g`);
  if (packs.length) parts.push(`nasiona ${packs.reduce((sum, { n }) => sum + n, 0)} szt.`);
  if (!parts.length) parts.push('pusta');
  return [...parts, '4 °C'].join(' · ');
}
