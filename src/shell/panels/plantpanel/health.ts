// Pests, diseases, nutrients: what was found, and what helps.
import { PESTS } from '../../../core/care';
import { TREATMENTS } from '../../../core/items';
import { G } from '../../../core/state';
import type { PestIssue } from '../../../core/types';
import {
  act,
  button,
  heading,
  icon,
  itemCard,
  list,
  note,
  notice,
  off,
  percent,
  row,
  stats,
} from '../markup';
import type { Planted } from '../plantpanel';
import { diagnosis, NONE_LEFT } from './state';

/** Severity from which an unseen problem shows on the plant, and from which a seen one is grave. */
const SHOWS = 0.35;
const GRAVE = 0.5;
/** Days between two looks at the leaves; seedlings need none. */
const LOOK_EVERY = 4;
const SEEDLING = 10;

/**
 * A missing lastInspect means the leaves were never looked at, which the heading says in words.
 * Otherwise the age is counted in the plant's own days: day 12.5 with a look on day 9 gives 3.
 */
export function healthTab(spot: Planted): string {
  const { plant, lastInspect } = spot;
  const { gadgets, items } = G.inv;
  const last =
    lastInspect === undefined
      ? 'jeszcze nie oglądana'
      : `ostatnio ${Math.floor(plant.day - lastInspect)} d temu`;
  const strips = items.strips ?? 0;
  return [
    heading('Inspekcja liści', last),
    row(
      button(`🔍 Obejrzyj liście${gadgets.loupe > 0 ? ' z lupą' : ''}`, act('inspect'), 'pri'),
      button(`Pasek NPK (${strips})`, act('strips') + off(strips <= 0, NONE_LEFT)),
    ),
    reminder(spot),
    strip(spot),
    problems(spot),
    heading('Środki ochrony', 'z magazynu'),
    remedies(),
    diagnosis('Diagnoza uprawy', plant),
    row(button('Przepłucz podłoże', act('flush'))),
  ].join('');
}

/**
 * At most one note is given, and a hidden problem comes before the routine reminder. A plant never
 * inspected counts from day 0, so at day 10.5 it is reminded, while at day 10 it still passes as a
 * seedling.
 */
function reminder({ plant, issues = [], lastInspect = 0 }: Planted) {
  // The hint gives away only that something is wrong, not which pest it is. A severity of exactly
  // 0.35 stays silent.
  if (issues.some(({ found, sev }) => !found && sev > SHOWS))
    return note('Roślina wygląda gorzej niż wcześniej. Obejrzyj liście.', 'ochre');
  if (plant.day - lastInspect > LOOK_EVERY && plant.day > SEEDLING)
    return note('Oglądaj liście co kilka dni. Szkodniki złapane wcześnie łatwo wyleczyć.');
  return '';
}

function strip({ npk }: Planted) {
  if (!npk) return '';
  const figures = stats([
    ['Azot (N)', npk.N],
    ['Fosfor (P)', npk.P],
    ['Potas (K)', npk.K],
    ['Ca / Mg', npk.CaMg],
  ]);
  return figures + note(`Pasek z dnia ${Math.floor(npk.day)}.`);
}

/**
 * Issues not yet found are left out, so the good card means that nothing was discovered, not that
 * the plant is healthy; reminder covers the rest.
 */
function problems({ issues = [] }: Planted) {
  // An issue without an entry in PESTS is dropped here, because problem takes that entry apart and
  // would throw.
  const found = issues.filter((issue) => issue.found && PESTS[issue.t]);
  const cards = found.length
    ? found.map(problem)
    : [notice('good', 'Nic nie znaleziono', 'Zrób inspekcję, żeby sprawdzić liście.')];
  return heading('Problemy') + cards.join('');
}

/**
 * A severity of 0.5 is still a warning, 0.51 is critical. Each key in cure must exist in
 * TREATMENTS, since its name is read without a check.
 */
function problem({ t, sev, treated }: PestIssue) {
  const { icon: sign, name, hint, cure } = PESTS[t];
  const cures = cure.map((k) => TREATMENTS[k].name).join(' albo ');
  return notice(
    sev > GRAVE ? 'crit' : 'warn',
    `${sign} ${name} · ${percent(sev)}%${treated > 0 ? ' · leczone' : ''}`,
    `${hint} Pomaga: ${cures}.`,
  );
}

/**
 * Every treatment is listed even at zero stock, so the player sees what exists; the button is then
 * off and NONE_LEFT says where to buy it.
 */
const remedies = () =>
  list(
    Object.entries(TREATMENTS).map(([k, remedy]) => {
      const n = G.inv.items[k] ?? 0;
      const use = button(
        k === 'sticky' ? 'Zawieś' : 'Opryskaj',
        act('treat', { k }) + off(n <= 0, NONE_LEFT),
      );
      return itemCard(icon(remedy.icon), remedy.name, `${remedy.note} · masz ${n}`, use);
    }),
  );
