// The cash box of a machine. It lives in the saved record of the piece of furniture; customers' money stays in it, away
// from the player's balance, until the player empties it.
import { grosze } from '../../core/ledger';
import type { FurnitureRecord, GameState, MachineCashBox } from '../../core/types';
import { FURNITURE } from '../../room/furniture';
import { fmtZ } from './money';
import { BOX_CAP, TAX } from './rates';

/** Customer, player, guest. */
export type Payer = 'npc' | 'gracz' | 'gosc';

export type HighScore = MachineCashBox['hi'][number];

const FIGURES = ['cash', 'own', 'carry', 'plays', 'inTot', 'outTot', 'tax', 'net'] as const;
const BEST = 8;

export function boxOf(f: FurnitureRecord): MachineCashBox {
  f.gm ??= {} as MachineCashBox;
  for (const figure of FIGURES) f.gm[figure] ??= 0;
  f.gm.hi ??= [];
  return f.gm;
}

export function coinIn(f: FurnitureRecord, v: number, who: Payer) {
  const box = boxOf(f);
  box.cash += v;
  box.inTot += v;
  if (who === 'gracz') box.own += v;
}

/** Never refused: a box that pays out more than it holds owes the difference. */
export function payOut(f: FurnitureRecord, v: number, who: Payer) {
  if (!(v > 0)) return;
  const box = boxOf(f);
  box.cash -= v;
  box.outTot += v;
  if (who === 'gracz') box.own -= v;
}

export const full = (f: FurnitureRecord) => boxOf(f).cash >= BOX_CAP;

/** Less than a grosz either way. */
export const isEmpty = (f: FurnitureRecord) => Math.abs(boxOf(f).cash) < 0.01;

/** Of equal scores the older one stays ahead. */
export function addHi(f: FurnitureRecord, name: string, score: number) {
  const box = boxOf(f);
  box.hi.push({ n: name, s: score });
  box.hi.sort((a, b) => b.s - a.s);
  box.hi.length = Math.min(BEST, box.hi.length);
}

export const topScore = (f: FurnitureRecord) => boxOf(f).hi[0]?.s ?? 0;

export interface EmptyingContext {
  G: () => GameState;
  toast: (markup: string, ok?: boolean) => void;
  esc: (value: unknown) => string;
  book: (t: 'in' | 'out', category: string, amount: number, note: string) => void;
  save: () => Promise<unknown>;
  onChange: () => void;
}

/** Moves what is in the box to the player's balance, less the tax; an overdrawn box is filled up from the balance. */
export function empty(ctx: EmptyingContext, f: FurnitureRecord) {
  const { toast, esc, book } = ctx;
  const g = ctx.G();
  const box = boxOf(f);
  const { name } = FURNITURE[f.type];
  const cash = grosze(box.cash);
  if (Math.abs(cash) < 0.01) {
    toast('Kasetka jest pusta.', false);
    return;
  }
  if (cash < 0) {
    const loss = -cash;
    g.buds -= loss;
    book('out', 'Automaty: dopłata', loss, `${name}: wygrane przekroczyły wpłaty`);
    box.carry += loss;
    toast(
      `🎰 ${esc(name)}: wygrane były większe niż wpłaty, dopłacasz ${fmtZ(loss)}. Strata obniży podatek przy następnym opróżnieniu.`,
      false,
    );
  } else {
    // The player's own coins are no profit.
    const profit = cash - Math.min(Math.max(0, box.own), cash);
    const base = Math.max(0, profit - box.carry);
    const tax = grosze(base * TAX);
    const net = grosze(cash - tax);
    box.carry = Math.max(0, box.carry - profit);
    box.tax += tax;
    box.net += net;
    box.last = { d: g.day, cash, tax };
    g.buds += cash;
    book('in', 'Automaty', cash, `${name}: kasetka`);
    if (tax > 0) {
      g.buds -= tax;
      book('out', 'Podatek od automatów (35%)', tax, `dla miasta, od zysku ${fmtZ(base)}`);
    }
    toast(`💰 Kasetka: ${fmtZ(cash)}. Podatek 35% dla miasta: ${fmtZ(tax)}. Na konto: ${fmtZ(net)}.`);
  }
  box.cash = 0;
  box.own = 0;
  void ctx.save();
  ctx.onChange();
}
