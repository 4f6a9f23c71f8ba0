// Names of goods as components shorten and join them. Their translations follow from those of the whole names.
import { ACC } from '../../src/core/acc';
import { childName } from '../../src/core/harvest';
import { DECOS, GADGETS, itemInfo, LAMPS, POTS, SHOP_ITEMS, SOILS } from '../../src/core/items';
import { STRAINS } from '../../src/core/strains';
import { MUSH } from '../../src/crops/mushroom/species';
import { short } from '../../src/player/goods/units';
import { FURNITURE } from '../../src/room/furniture';
import { TYPES } from '../../src/shop/sales/customers';
import type { Table } from './tables';

/** Signs of a name that a caption in the pocket or a price card shows; "📦 " in front of it takes two of them. */
const SHOWN = [14, 12];

const goods = [ACC, DECOS, FURNITURE, GADGETS, LAMPS, POTS, SOILS].flatMap((table) => Object.values(table));
const items = SHOP_ITEMS.flatMap(({ id }) => itemInfo(id) ?? []);

/** The name of a plant's seeds, from whatever pollen or from its own. */
const bred = (name: string, selfPoll = false) =>
  childName({ name, selfPoll, pollenName: '{0}', seed: STRAINS[0] }).name;

/** At the till: bud by the gram, a coffee and more, or some of it. */
const ORDERS = [1, 2, 3, 4, 5].flatMap((n) => {
  const goods = Array.from({ length: n }, (_, i) => `{${i}}`).join(' + ');
  return [goods, `{5} g ${goods}`];
});

type Form = (text: string) => string;

/** What the dictionary needs beside its own texts. */
export function nameForms(dictionary: Table): Table {
  const forms: Table = {};
  const add = (name: string, form: Form) => {
    const key = form(name);
    const pair = dictionary[name];
    if (pair && !dictionary[key]) forms[key] ??= [form(pair[0]), form(pair[1])];
  };
  // First of all: cut off after so many signs, a short first word would bring the beginning of the next.
  for (const { name } of STRAINS) {
    const [en, de] = dictionary[name] ?? [name, name];
    const [first] = name.split(' ');
    // A jar in the pocket. German joins the word to the next with a hyphen.
    const pair = dictionary[first] ?? [en.split(' ')[0], de.split(/[ -]/)[0]];
    forms[first] ??= pair;
    const crossed: Form[] = [(word) => bred(word), (word) => bred(bred(word), true)];
    for (const form of crossed) forms[form(first)] ??= [form(pair[0]), form(pair[1])];
  }
  // A price card ends in the middle of the father's name.
  for (const { name } of STRAINS) {
    const [first] = name.split(' ');
    for (let signs = 3; signs < first.length; signs++) {
      const key = first.slice(0, signs);
      if (!dictionary[key]) forms[key] ??= forms[first];
    }
  }
  const self = bred('{0}', true);
  forms[self] = [self, self];
  for (const { name } of [...goods, ...items, ...STRAINS])
    for (const signs of SHOWN) add(name, (text) => [...text].slice(0, signs).join('').trim());
  for (const { name } of Object.values(TYPES))
    for (const order of ORDERS) add(name, (who) => `${who}: ${order}`);
  // A piece out of its pack.
  for (const { name } of items) add(name, short);
  // Their messages begin with the name; the rest is a text of its own.
  for (const { name } of MUSH) forms[`${name}: {0}`] = [`${name}: {0}`, `${name}: {0}`];
  for (const { id, n } of SHOP_ITEMS) {
    const name = n && itemInfo(id)?.name;
    // Some are called the same everywhere.
    const pair = name && (dictionary[name] ?? [name, name]);
    if (pair) forms[`${name} (${n} szt.)`] = [`${pair[0]} (${n} pcs)`, `${pair[1]} (${n} Stk.)`];
  }
  return forms;
}
