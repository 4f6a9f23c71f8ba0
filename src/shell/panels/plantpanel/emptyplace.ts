// A pot place without a plant: what can be put there next.
import { GADGETS, POTS, SEED_ICON, SOIL_ICON, SOILS } from '../../../core/items';
import { esc } from '../../../core/ledger';
import { G } from '../../../core/state';
import type { SpotRecord } from '../../../core/types';
import { act, button, emojiImg, icon, itemCard, list, note, off, row } from '../markup';
import { seedLine, seedTag } from '../strainmarkup';

/**
 * Goes by what is still missing: without a pot it offers pots, without soil it offers soils, and
 * with both it offers whatever can be planted.
 */
export function emptyPlace({ pot, soil }: SpotRecord): string {
  if (!pot) return note('Wolne miejsce. Postaw doniczkę z magazynu.') + pots();
  const name = POTS[pot].name;
  if (!soil)
    return [
      note(`${name}. Wsyp ziemię.`),
      soils(),
      row(button('Zabierz doniczkę do magazynu', act('removePot'))),
    ].join('');
  // Sprouts come first, then seeds, then clones. When there are none of them, list gives an empty
  // string and the note stands alone.
  return (
    note(
      `${name} · ${SOILS[soil].name}. Posadź kiełek z kiełkownika (pewniej) albo nasiono prosto do ziemi.`,
    ) + list([...sprouts(), ...seeds(), ...clones()])
  );
}

const pots = () =>
  list(
    Object.entries(POTS).map(([k, pot]) => {
      // A kind that the storage has no entry for counts as 0, so it is listed with its button off.
      const n = G.inv.pots[k] ?? 0;
      const place = button(
        'Postaw',
        act('placePot', { k }) + off(n <= 0, 'Nie masz takiej doniczki w magazynie.'),
      );
      return itemCard(icon(pot.icon), pot.name, `${pot.note} · w magazynie: ${n}`, place);
    }),
  );

const soils = () =>
  list(
    Object.entries(SOILS).map(([k, soil]) => {
      const n = G.inv.soil[k] ?? 0;
      const fill = button('Wsyp', act('soil', { k }) + off(n <= 0, 'Brak tej ziemi w magazynie.'));
      return itemCard(icon(SOIL_ICON), soil.name, `${soil.note} · worków: ${n}`, fill);
    }),
  );

/**
 * k is the index in G.germ itself, not among the cards shown. If only the second of three sprouts
 * is ready, its button carries 1.
 */
const sprouts = () =>
  G.germ.flatMap((sprout, k) =>
    sprout.done && sprout.ok
      ? itemCard(
          emojiImg('🌱'),
          `${esc(sprout.seed.name)} · kiełek`,
          `korzonek gotowy · ${seedTag(sprout)}`,
          button('Posadź kiełek', act('plantSprout', { k }), 'pri'),
        )
      : [],
  );

/**
 * Used-up stacks are skipped without shifting k, which stays the index in the storage.
 */
const seeds = () =>
  G.inv.seeds.flatMap((stack, k) =>
    stack.n > 0
      ? itemCard(
          icon(SEED_ICON),
          esc(stack.seed.name),
          `${seedLine(stack)} · ${stack.n} szt.`,
          button('Do ziemi', act('plant', { k })),
        )
      : [],
  );

const clones = () =>
  G.inv.clones.map(({ seed, ready }, k) => {
    // Part of a day counts as a whole one: ready at 12 on day 10.5 leaves 2. At 0 or below the
    // clone can be planted.
    const left = Math.ceil(ready - G.day);
    const state = left <= 0 ? 'ukorzeniony, gotowy' : `ukorzenia się jeszcze ${left} d`;
    // The state text serves twice, as the line on the card and as the reason given on a disabled
    // button.
    return itemCard(
      icon(GADGETS.incub.icon),
      esc(seed.name),
      state,
      button('Posadź', act('plantClone', { k }) + off(left > 0, state), 'pri'),
    );
  });
