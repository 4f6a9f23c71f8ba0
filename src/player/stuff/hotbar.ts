// The pocket: six slots for jars and small things, chosen by key, wheel or touch.
import { ACC } from '../../core/acc';
import type { JarRecord } from '../../core/types';
import { FURNITURE } from '../../room/furniture';
import { JAR_G } from '../goods/jar';
import type { Movable } from '../types';
import { HOT_N, type Stuff, slotsOf, slotValue, thingIn } from './record';

/** What fits; furniture only when the catalogue calls it small. */
export function pocketable({ type, rec }: Movable): boolean {
  if (type === 'furn') return Boolean(FURNITURE[rec.type]?.small);
  return type !== 'fix' && type !== 'dist';
}

export const inHot = (s: Stuff, m: Movable): boolean =>
  m.type === 'jar' ? slotsOf(s).includes(m.rec.id) : Boolean(m.rec?.pocket);

/** Puts what the hands took from the world into a slot, `wish` if it is free. −1 when that can't be. */
function stash(s: Stuff, wish = -1): number {
  const { carry, ctx } = s;
  const { held } = carry;
  if (!held || inHot(s, held)) return -1;
  if (!pocketable(held)) {
    ctx.toast(
      `${ctx.esc(held.opt.name ?? 'To')} nie mieści się w ekwipunku: postaw to (E) albo odłóż (Q).`,
      false,
    );
    return -1;
  }
  const slots = slotsOf(s);
  const k = slots[wish] === null ? wish : slots.indexOf(null);
  if (k < 0) {
    ctx.toast('Ekwipunek pełny (6 miejsc): najpierw coś postaw.', false);
    return -1;
  }
  // Without a place to go back to it leaves the world.
  held.home = null;
  carry.stow();
  slots[k] = slotValue(held);
  if (held.type === 'jar') held.rec.at = null;
  else if (held.rec) held.rec.pocket = true;
  ctx.onMoved(held);
  return k;
}

/** A slot's key: takes its thing into the hands, or puts it back when it is the selected one. */
export function select(s: Stuff, k: number) {
  const { carry, ctx } = s;
  const { held } = carry;
  if (held && !inHot(s, held)) {
    const into = stash(s, k);
    if (into < 0) return;
    const name = ctx.esc(held.opt.name ?? 'Rzecz');
    ctx.toast(`🎒 ${name}: schowane do ekwipunku (slot ${into + 1}).`);
    if (into === k) {
      choose(s, -1);
      return;
    }
  }
  carry.stow();
  const m = thingIn(s, k);
  // What got into the selected slot since it was selected has not been in the hands yet.
  if (k === s.sel && (!m || m === held)) {
    choose(s, -1);
    return;
  }
  if (m) carry.hold(m);
  choose(s, k);
}

function choose(s: Stuff, k: number) {
  s.sel = k;
  drawHotbar(s);
}

/** On to the next slot that holds something; `d` is 1 or −1. */
export function wheel(s: Stuff, d: number) {
  const { held } = s.carry;
  let from = s.sel >= 0 ? s.sel : d > 0 ? -1 : HOT_N;
  if (held && !inHot(s, held)) {
    from = stash(s);
    if (from < 0) return;
    s.sel = -1;
  }
  for (let i = 1; i <= HOT_N; i++) {
    const k = (((from + d * i) % HOT_N) + HOT_N) % HOT_N;
    if (k === from || !thingIn(s, k)) continue;
    select(s, k);
    return;
  }
  choose(s, -1);
}

let drawn = '';

/** Rewrites the slots on the page when they look different. */
export function drawHotbar(s: Stuff) {
  const bar = typeof document === 'undefined' ? null : document.getElementById('hotbar');
  if (!bar) return;
  const markup = slotsOf(s)
    .map((value, k) => {
      const on = k === s.sel ? ' on' : '';
      return `<div class="hs${on}" data-k="${k}"><kbd>${k + 1}</kbd>${content(s, value)}</div>`;
    })
    .join('');
  if (markup === drawn && bar.childElementCount) return;
  drawn = markup;
  bar.innerHTML = markup;
}

function content(s: Stuff, value: number | string | null): string {
  const m = value === null ? undefined : s.objs.get(typeof value === 'number' ? `j${value}` : value);
  if (!m) return '';
  const { esc } = s.ctx;
  if (m.type === 'jar') {
    const { name, g } = m.rec;
    const fill = Math.min(1, g / JAR_G);
    const glass = `<i style="--c:${esc(jarCol(s, m.rec))};--f:${fill}"></i>`;
    return `${glass}<small>${esc(name.split(' ')[0])}<br>${Math.round(g)} g</small>`;
  }
  const caption = [...(m.opt.name ?? '').replace(/^Karton: /, '📦 ')].slice(0, 14).join('');
  return `<b style="font-size:20px">${emoji(m)}</b><small>${esc(caption)}</small>`;
}

function emoji({ type, rec }: Movable): string {
  if (type === 'lamp') return '💡';
  if (type === 'unit') return rec.l.kind === 'acc' ? (ACC[rec.l.id]?.emoji ?? '🧪') : '🧴';
  return (type === 'furn' && FURNITURE[rec.type]?.emoji) || '📦';
}

/** What a jar's buds look like; mould is grey. */
export function jarCol(s: Stuff, jar: JarRecord): string {
  return jar.mold >= 1 ? '#b9b8a8' : (jar.col ?? s.ctx.jarColor(jar));
}
