// The laptop's tab in which the hall is enlarged and counters are bought.
import { fmtB } from '../../core/ledger';
import { act, count, entry, group, note, off, button as plain } from '../../core/markup';
import { BAYS } from '../building/bays';
import type { Lada } from '../interior';
import { said } from '../people/shopname';
import type { DistrictContext } from '../site';
import { LADY, type LadaType } from './counters';
import { EXP, type Expansion, MAXLV, roomArea } from './expansion';

interface LokalContext {
  ctx: Pick<DistrictContext, 'state'>;
  SHOP: Expansion['SHOP'];
  lada: Lada;
  buyExp(level: number): boolean;
  useLada(type: string): boolean;
}

/** The front from the left: segment, width in metres, level from which it is the shop's. */
const FRONT = [...BAYS, { k: 'C', x0: -2.7, x1: 2.7, lvl: 1 }].sort((a, b) => a.x0 - b.x0);

export function createLokal({ ctx, SHOP, lada, buyExp, useLada }: LokalContext) {
  const sign = () => ctx.state().banner;
  /** Bought, but its wall has not moved yet. */
  const busy = (level: number) => SHOP.pending.includes(level) || SHOP.anim?.lv === level;

  const html = () =>
    [
      '<div class="stats">',
      stat(`Poziom lokalu: ${SHOP.level}/${MAXLV}`),
      stat(`Sala: ok. ${roomArea(SHOP.level)} m²`),
      stat(`Lada: ${LADY[lada.type].name}`),
      '</div><h2>Rozbudowa</h2>',
      `<div class="front">${FRONT.map(segment).join('')}</div>`,
      note(
        said(
          'Widok frontu od ulicy. Każdy zakup przesuwa ścianę boczną sali w głąb lokalu obok i zamienia jego witrynę w okno Valtropa.',
          sign,
        ),
      ),
      list(Object.keys(EXP).map((level) => expansion(Number(level)))),
      '<h2>Lady</h2>',
      note(
        'Lada stoi zawsze w tym samym miejscu przed drzwiami na zaplecze; dłuższa rośnie w lewo (więcej miejsca na gabloty, display i automat). Kupione lady zostają twoje: możesz wrócić do każdej.',
      ),
      list((Object.keys(LADY) as LadaType[]).map(counter)),
      note(
        'Meble (stoliki, krzesła, kanapy, gabloty) kupujesz w zakładce Sklep → Meble. Klienci siadają na każdym krześle, stołku, fotelu, kanapie i ławce w sali.',
      ),
    ].join('');

  function segment({ k, x0, x1, lvl }: (typeof FRONT)[number]) {
    const own = SHOP.level >= lvl;
    const next = lvl === SHOP.level + 1;
    let title = next ? 'do kupienia' : 'sąsiad';
    if (own) title = busy(lvl) ? '🧱 remont' : '✓ twój';
    if (k === 'C') title = said('Valtrop', sign);
    const place = k === 'C' ? 'start' : `poziom ${lvl}`;
    const look = own ? ' class="own"' : next ? ' class="next"' : '';
    return `<div style="flex:${(x1 - x0).toFixed(2)}"${look}><b>${title}</b><small>${place}</small></div>`;
  }

  function expansion(level: number) {
    const { emo, name, was, cost } = EXP[level];
    const waits = busy(level) ? ' · <b>czeka na ekipę: wejdź do sali</b>' : '';
    let right = count('✓ twój');
    if (level > SHOP.level) {
      const next = level === SHOP.level + 1;
      const text = next ? 'Kup' : `najpierw poziom ${level - 1}`;
      right = offer(cost, button(text, 'lpExpBuy', level, next, !next));
    }
    return entry(
      emo,
      `${name} · poziom ${level}`,
      `${was} · sala ${roomArea(level - 1)} → ${roomArea(level)} m²${waits}`,
      right,
    );
  }

  function counter(type: LadaType) {
    const { name, w, price, vibe, note } = LADY[type];
    const here = lada.type === type;
    const owned = (ctx.state().ladyOwned ?? ['maly']).includes(type);
    let right = offer(price, button('Kup i ustaw', 'lpLada', type, true));
    if (owned) right = button('Ustaw', 'lpLada', type);
    if (here) right = count('stoi w lokalu');
    return entry(
      here ? '🟩' : '🪵',
      `${name} · ${w.toFixed(1).replace('.', ',')} m`,
      vibe ? `${note} · klimat +${Math.round(100 * vibe)}` : note,
      right,
    );
  }

  return {
    k: 'lokal',
    label: () => (SHOP.level >= MAXLV ? '🏠 Lokal ✓' : '🏠 Lokal'),
    html,
    /** True for its own actions, whether or not anything was bought. */
    act({ act, k = '' }: DOMStringMap): boolean {
      if (act === 'lpExpBuy') buyExp(Number(k));
      else if (act === 'lpLada') useLada(k);
      else return false;
      return true;
    },
  };
}

const stat = (text: string) => `<div class="stat">${text}</div>`;
const offer = (price: number, buy: string) => group(count(fmtB(price)), buy);
const list = (rows: string[]) => `<div class="list scroll">${rows.join('')}</div>`;

const button = (text: string, name: string, k: string | number, primary = false, shut = false) =>
  plain(text, act(name, { k }) + off(shut), primary ? 'pri' : '');
