// The storage: what lies on the shelves, what sprouts on the plate, and the curing jars.
import { sproutLeft } from '../../core/clock';
import {
  DECOS,
  GADGETS,
  itemInfo,
  LAMPS,
  NUTRIENTS,
  POTS,
  SEED_ICON,
  SOIL_ICON,
  SOILS,
  SUPPLIES,
} from '../../core/items';
import { esc } from '../../core/ledger';
import { jarNeedsBurp, jarNote } from '../../core/post';
import { G } from '../../core/state';
import type { GermRecord, JarRecord } from '../../core/types';
import {
  act,
  button,
  choice,
  count,
  emojiImg,
  heading,
  icon,
  itemCard,
  list,
  note,
  num,
  off,
  row,
  titleRow,
} from '../panels/markup';
import { POLLEN_DAYS } from '../panels/plantwork';
import { seedLine } from '../panels/strainmarkup';

const ALL = 'all';
/** The category that shows; stays from one opening to the next. */
let shown = ALL;

export function showCategory(category: string) {
  shown = category;
}

export function storageScreen(): string {
  const rows = shelves();
  const categories = [...new Set(rows.map(([category]) => category))];
  const filter = [['Wszystko', ALL], ...categories.map((c) => [c, c])].map(
    ([name, t]): [string, string, boolean] => [name, act('invTab', { t }), t === shown],
  );
  const cards = rows.filter(([category]) => shown === ALL || category === shown).map(([, card]) => card);
  return [
    titleRow('Magazyn'),
    choice(filter, 'wrap'),
    `<div class="cols"><div class="list scroll">${cards.join('')}</div><div>`,
    heading('Kiełkownik', 'talerz z wilgotnym ręcznikiem'),
    plate(),
    heading('Słoiki z suszem'),
    jars(),
    '</div></div>',
    note('Sprzedaż suszu, zawody i finanse są w laptopie na biurku.'),
  ].join('');
}

// What lies on the shelves

type Row = [category: string, card: string];

function shelves(): Row[] {
  const { inv } = G;
  return [
    ...seeds(),
    ...pollen(),
    ...(inv.nut.phdown === undefined
      ? []
      : [
          goods(
            'Nawozy',
            SUPPLIES.phdown.icon,
            'pH Down',
            'obniża pH wody (regulacja w sterowniku strefy)',
            `${num(inv.nut.phdown)} ml`,
          ),
        ]),
    ...(inv.trim >= 1 ? [trimmings()] : []),
    ...owned(POTS, inv.pots).map(({ row: pot, n }) =>
      goods('Doniczki', pot.icon, pot.name, pot.note, `${n}`),
    ),
    ...owned(SOILS, inv.soil).map(({ row: soil, n }) =>
      goods('Ziemia', SOIL_ICON, soil.name, soil.note, `worków: ${n}`),
    ),
    ...owned(LAMPS, inv.lamps).map(({ row: lamp, n }) =>
      goods('Lampy', lamp.icon, lamp.name, 'zamontuj w ustawieniach strefy', `${n}`),
    ),
    ...Object.entries(NUTRIENTS).map(([k, nutrient]) =>
      goods('Nawozy', nutrient.icon, nutrient.name, nutrient.note, `${num(inv.nut[k])} ml`),
    ),
    ...supplies(),
    ...owned(GADGETS, inv.gadgets).map(({ row: gadget, n }) =>
      goods(
        'Sprzęt',
        gadget.icon,
        gadget.name,
        `${gadget.note}${gadget.zone ? ' · zamontuj w ustawieniach strefy' : ''}`,
        `${n}`,
      ),
    ),
    ...decorations(),
  ];
}

const goods = (category: string, file: string, name: string, text: string, amount: string): Row => [
  category,
  itemCard(icon(file), name, text, count(amount)),
];

const owned = <T>(table: Readonly<Record<string, T>>, counts: Record<string, number>) =>
  Object.entries(table).flatMap(([k, row]) => (counts[k] > 0 ? [{ row, n: counts[k] }] : []));

const seeds = () =>
  G.inv.seeds.flatMap((stack, k): Row[] => {
    const { seed, n } = stack;
    if (n <= 0) return [];
    const soak = button('Kiełkuj', `${act('germ', { k })} title="Namocz i połóż na wilgotnym ręczniku"`);
    return [
      ['Nasiona', itemCard(icon(SEED_ICON), esc(seed.name), seedLine(stack), count(`${n} szt.`) + soak)],
    ];
  });

const pollen = () =>
  G.inv.pollen.map(({ name, day }): Row => {
    const age = G.day - day;
    const state = age > POLLEN_DAYS ? 'za stary' : `żywy jeszcze ok. ${Math.ceil(POLLEN_DAYS - age)} d`;
    return [
      'Pyłek',
      itemCard(emojiImg('🧪'), `Pyłek ${esc(name)} ♂`, `w lodówce od ${Math.floor(age)} d · ${state}`),
    ];
  });

const trimmings = (): Row => [
  'Susz',
  itemCard(
    emojiImg('✂️'),
    'Ścinki z trymowania',
    'na ekstrakty, sprzedasz w laptopie',
    count(`${num(G.inv.trim)} g`),
  ),
];

const supplies = () =>
  Object.entries(G.inv.items).flatMap(([k, n]): Row[] => {
    const info = n > 0 ? itemInfo(k) : null;
    return info ? [goods(info.cat, info.icon, info.name, info.note, `${n} szt.`)] : [];
  });

const decorations = () =>
  [...new Set(G.inv.decos)].flatMap((k): Row[] => {
    const deco = DECOS[k];
    if (!deco) return [];
    const on = G.decos.includes(k);
    const picture = deco.icon ? icon(deco.icon) : emojiImg(deco.emoji ?? '🖼️');
    const hang = button(on ? 'Zdejmij' : 'Powieś', act('deco', { k }));
    return [['Dekoracje', itemCard(picture, deco.name, on ? 'na ścianie / podłodze' : 'w pudle', hang)]];
  });

// What sprouts

function plate() {
  if (!G.germ.length)
    return note(
      'Pusto. Przy nasionach w magazynie kliknij „Kiełkuj”. Kiełek z ręcznika rośnie pewniej niż nasiono wsadzone prosto do ziemi.',
    );
  return list(G.germ.map(sprout));
}

function sprout(germ: GermRecord) {
  const { seed, done, ok, ready } = germ;
  const name = esc(seed.name);
  if (!done)
    return itemCard(emojiImg('🫘'), name, `kiełkuje… sprawdź za ${num(Math.max(0, ready - G.day), 1)} d`);
  if (!ok) return itemCard(emojiImg('🥀'), name, 'nie wykiełkowało');
  const left = Math.max(0, Math.ceil(sproutLeft(germ)));
  return itemCard(
    emojiImg('🌱'),
    name,
    `korzonek gotowy, posadź w ciągu ${left} d (kliknij pustą doniczkę z ziemią)`,
  );
}

// The jars

function jars() {
  const { jars: all, items } = G.inv;
  const sachets = items.boveda ?? 0;
  const top = row(
    button(
      'Przewietrz wszystkie słoiki',
      act('burp') + off(!all.length, 'Pusto. Zbierz roślinę, wysusz w suszarni i przytnij na stole.'),
    ),
    `<span class="note">Boveda: ${sachets} szt.</span>`,
  );
  if (!all.length) return top + note('Pusto. Zbierz roślinę, wysusz w suszarni i przytnij na stole.');
  return top + list(all.map((jar) => jarCard(jar, sachets > 0)));
}

function jarCard(jar: JarRecord, sachets: boolean) {
  const mouldy = jar.mold >= 1;
  const wants = jarNeedsBurp(jar, G.day) ? ' · <span class="ochre">przewietrz!</span>' : '';
  const k = jar.id;
  const sachet = !jar.boveda && sachets && !mouldy ? button('Boveda', act('boveda', { k })) : '';
  return itemCard(
    emojiImg(mouldy ? '🦠' : '🫙'),
    `${esc(jar.name)} · ${num(jar.g)} g${wants}`,
    jarNote(jar),
    button('Przewietrz', act('burp', { k })) + sachet,
  );
}
