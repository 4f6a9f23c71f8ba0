// Names of goods as components shorten and join them. Their translations follow from those of the whole names.
import { ACC } from '../../src/core/acc';
import { DECOS, GADGETS, itemInfo, LAMPS, POTS, SHOP_ITEMS, SOILS } from '../../src/core/items';
import { STRAINS } from '../../src/core/strains';
import { MUSH } from '../../src/crops/mushroom-species';
import { FURNITURE } from '../../src/room/furniture';
import type { Table } from './tables';

/** Signs of a name that a caption in the pocket or a price card shows; "📦 " in front of it takes two of them. */
const SHOWN = [14, 12];

const goods = [ACC, DECOS, FURNITURE, GADGETS, LAMPS, POTS, SOILS].flatMap((table) => Object.values(table));
const items = SHOP_ITEMS.flatMap(({ id }) => itemInfo(id) ?? []);

/** What the dictionary needs beside its own texts. */
export function nameForms(dictionary: Table): Table {
  const forms: Table = {};
  const add = (name: string, form: (text: string) => string) => {
    const key = form(name);
    const pair = dictionary[name];
    if (pair && !dictionary[key]) forms[key] ??= [form(pair[0]), form(pair[1])];
  };
  for (const { name } of [...goods, ...items, ...STRAINS])
    for (const signs of SHOWN) add(name, (text) => [...text].slice(0, signs).join('').trim());
  for (const { name } of STRAINS) {
    // A jar in the pocket.
    add(name, (text) => text.split(' ')[0]);
    // A cross, named after its parents.
    add(name, (text) => `${text} × {0}`);
  }
  // Their messages begin with the name; the rest is a text of its own.
  for (const { name } of MUSH) forms[`${name}: {0}`] = [`${name}: {0}`, `${name}: {0}`];
  for (const { id, n } of SHOP_ITEMS) {
    const name = n && itemInfo(id)?.name;
    const pair = name && dictionary[name];
    if (pair) forms[`${name} (${n} szt.)`] = [`${pair[0]} (${n} pcs)`, `${pair[1]} (${n} Stk.)`];
  }
  return forms;
}
