// The lines under the crosshair: what the thing is, and which keys do what with it. The touch controls make buttons of
// the same markup, so every hint has this form: a title, and actions joined by " · ".
import { DISP_N } from '../../core/acc';
import type { BoxRecord, FurnitureRecord } from '../../core/types';
import { JAR_G } from '../goods/jar';
import { unitOf } from '../goods/units';
import { hintText, keyText as key, WHEEL } from '../hint';
import type { Carton, Furniture, Movable } from '../types';
import { nextBin } from './bins';
import { aimedCarton } from './cartons';
import { decimal, isDisplay, packPrice, packsOf } from './cases';
import { boxName, goodsIn, isEmptyBox, isGoods, isOpen, listed, nextLine, pieces } from './contents';
import { inHot, pocketable } from './hotbar';
import { type MountedLamp, mountSlot, zoneName } from './lamps';
import { gameOf, type Stuff } from './record';
import { throwable } from './throws';

const placeKey = (text: string) => `<kbd>E</kbd>/${key('LPM', text)}`;

type Segment = string | false | undefined;
/** The title is markup as well. */
export const lines = (title: string, ...segments: Segment[]) =>
  hintText(title, segments.filter(Boolean).join(' · '));

/** For the thing in the hands; with empty ones for the thing that is aimed at. */
export function hint(s: Stuff, m: Movable | MountedLamp | null): string | null {
  const { held } = s.carry;
  if (held?.type === 'lamp') return heldLamp(s, held);
  if (held) return heldThing(s, held);
  if (!m) return null;
  if (m.type === 'mounted') {
    const { esc } = s.ctx;
    return lines(`💡 ${esc(m.opt.name)} · ${esc(zoneName(s, m.ls))}`, key('E', 'zdejmij do rąk'));
  }
  return aimed(s, m);
}

// In the hands

const THROW = key('F', 'przytrzymaj: rzuć', true);
const POCKET = '<kbd>1</kbd>–<kbd>6</kbd>: do ekwipunku';

function heldLamp(s: Stuff, m: Movable): string {
  const { esc, W } = s.ctx;
  const slot = mountSlot(s);
  const several = slot && W.lampSlots.filter(({ zone }) => zone === slot.zone).length > 1;
  const place = several ? ` (miejsce ${slot.k + 1})` : '';
  const first = slot
    ? [key('E', `zamontuj: ${esc(zoneName(s, slot))}${place}`)]
    : s.carry.target?.ok
      ? [key('E', 'postaw'), 'wyceluj w pusty uchwyt nad roślinami, żeby zamontować']
      : ['wyceluj w pusty uchwyt nad roślinami (namiot, pokój) albo w podłogę'];
  return lines(
    `💡 ${esc(m.opt.name)}`,
    ...first,
    key('R', 'obróć'),
    key('Q', 'do magazynu'),
    !inHot(s, m) && POCKET,
  );
}

function heldThing(s: Stuff, m: Movable): string {
  const name = s.ctx.esc(m.opt.name ?? 'Przedmiot');
  const canThrow = throwable(s, m) === true;
  if (aimedCarton(s)) return lines(name, placeKey('włóż do kartonu'), THROW);
  if (nextBin(s)) return lines('Tektura', placeKey('wyrzuć do kosza'), THROW);
  const { target } = s.carry;
  return lines(
    name,
    placing(s),
    key('R', 'obróć'),
    canThrow && THROW,
    key('Q', canThrow ? 'upuść' : m.home ? 'odłóż z powrotem' : 'schowaj'),
    m.type === 'box' && isGoods(m.rec) && !m.rec.folded && key('T', cartonKey(m.rec)),
    m.type === 'box' && unpackKey(m.rec),
    m.type === 'unit' && target?.ok && !target.floor && key('P', 'cenówka'),
    !inHot(s, m) && pocketable(m) && POCKET,
  );
}

function placing({ carry, ctx }: Stuff): string {
  const { target } = carry;
  if (!target)
    return carry.looksFar()
      ? 'za daleko: podejdź bliżej albo spójrz niżej'
      : 'wyceluj w podłogę, półkę albo blat';
  if (!target.ok) return `⛔ ${ctx.esc(target.why ?? 'tu się nie zmieści')}`;
  if (target.edge) return placeKey('postaw na krawędzi (spadnie!)');
  const { name } = target.surface;
  return placeKey(name ? `postaw na: ${ctx.esc(name)}` : 'postaw');
}

function cartonKey(b: BoxRecord) {
  if (isEmptyBox(b)) return 'złóż';
  return b.open ? 'zamknij' : 'otwórz';
}

/** Cardboard goes into a bin instead. */
function unpackKey(b: BoxRecord) {
  if (!isGoods(b)) return key('X', 'rozpakuj');
  return !isEmptyBox(b) && key('X', isOpen(b) ? 'resztę na regał' : 'rozpakuj na regał');
}

// Under the crosshair

function aimed(s: Stuff, m: Movable): string | null {
  const name = s.ctx.esc(m.opt.name);
  switch (m.type) {
    case 'jar':
      return lines(
        `Słoik: ${s.ctx.esc(m.rec.name)} · ${Math.round(m.rec.g)} g z ${JAR_G}`,
        key('E', 'weź do ekwipunku'),
        m.rec.mold >= 1 && 'spleśniały',
      );
    case 'lamp':
      return lines(
        `💡 ${name}`,
        key('E', 'weź do rąk (zamontujesz w namiocie albo nad miejscem w pokoju)'),
        key('X', 'odłóż do magazynu'),
      );
    case 'unit':
      return lines(
        s.ctx.esc(m.unit?.name ?? 'Sztuka towaru'),
        key('E', 'weź'),
        key('X', 'odłóż do magazynu'),
        Boolean(m.unit?.frag) && 'szkło: nie upuszczaj',
      );
    case 'furn':
      if (isDisplay(m)) return display(m.rec);
      return lines(name, key('E', 'przenieś'), key('X', 'spakuj do kartonu'));
    case 'box':
      return carton(s, m);
    case 'fix':
    case 'dist':
      return lines(name, key('E', 'przenieś'));
    default:
      return null;
  }
}

function display(rec: FurnitureRecord): string {
  const n = packsOf(rec);
  const what = n
    ? [
        key(WHEEL, 'cena ±0,50 zł'),
        key('Q', 'cena sugerowana'),
        'klienci biorą paczki przy kasie, gdy stoi na ladzie albo w sali',
      ]
    : ['pusty: zamów nowy karton w laptopie (Sklep → Akcesoria)'];
  return lines(
    `📜 Display CBŚ · ${n} z ${DISP_N} paczek · ${decimal(packPrice(rec))} zł/szt.`,
    ...what,
    key('E', 'przenieś'),
    key('X', n ? 'spakuj do kartonu' : 'wyrzuć pusty karton'),
  );
}

function carton(s: Stuff, m: Carton): string {
  const { esc } = s.ctx;
  const b = m.rec;
  if (b.folded) {
    const way = 'wrzuć do kosza na makulaturę (wyceluj w kosz i E albo rzuć)';
    return lines('Złożona tektura', key('E', 'weź'), way);
  }
  const name = esc(boxName(gameOf(s), b));
  if (!isGoods(b)) return lines(name, key('E', 'przenieś'), key('X', 'rozpakuj'));
  const next = isOpen(b) && nextLine(b);
  if (next) {
    return lines(
      `📦 Otwarty karton · ${pieces(b)} szt.`,
      key('E', `wyjmij: ${esc(cut(unitOf(next).name, 34))}`),
      key('R', 'przenieś karton'),
      key('T', 'zamknij'),
      key('X', 'resztę na regał'),
    );
  }
  if (isEmptyBox(b))
    return lines('📦 Pusty karton', key('T', 'złóż na płasko'), key('E', 'przenieś (do kosza)'));
  const inside = b.lines ? ` (${listed(fitting(goodsIn(b), 60))})` : '';
  return lines(name, key('E', 'przenieś'), key('T', 'otwórz'), key('X', `rozpakuj na regał${inside}`));
}

/** As many whole names as make a text of at most so many signs, or the first one. */
function fitting(names: string[], most: number): string[] {
  let signs = 0;
  const tooMany = names.findIndex((name, i) => {
    signs += name.length;
    return i > 0 && signs + 2 * i > most;
  });
  return tooMany < 0 ? names : [...names.slice(0, tooMany), '…'];
}

/** Never through the middle of a sign. */
const cut = (text: string, most: number) => [...text].slice(0, most).join('');

export function doorHint(s: Stuff, { opt, rec }: Furniture): string {
  const { door, lock } = rec;
  const state = door ? 'otwarte' : lock ? 'zamknięte na klucz' : 'zamknięte';
  const title = `🚪 ${s.ctx.esc(opt.name)}: drzwi ${state}`;
  if (lock) return lines(title, key('L', 'otwórz zamek'));
  const swing = key('E', door ? 'zamknij drzwi' : 'otwórz drzwi');
  return lines(title, swing, !door && key('L', 'zamknij na klucz'));
}
