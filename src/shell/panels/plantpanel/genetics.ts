// Genes, and the crossing of this plant with another.
import { LAYOUT } from '../../../core/layout';
import { esc } from '../../../core/ledger';
import type { Plant } from '../../../core/plant';
import { G } from '../../../core/state';
import { act, button, heading, note, off, row } from '../markup';
import type { Planted } from '../plantpanel';
import { geneRows, mutRows } from '../strainmarkup';

/** Days in flower from which a treated female gives pollen. */
const DONOR = 14;
/**
 * Shown as the reason on the disabled button when donors finds nothing to offer. Its 14 days are
 * plain text, so they have to be changed by hand together with DONOR.
 */
const NO_POLLEN =
  'Nie masz pyłku. Zbierz go z samca albo poczekaj, aż któraś samica będzie 14 dni w kwitnieniu (STS).';

/**
 * The index i is the plant's place in G.spots; it goes down to donors, which needs it to mark the
 * plant's own entry as selfing.
 */
export function geneticsTab({ plant }: Planted, i: number): string {
  return [
    heading('Genotyp', 'allel matki · allel ojca'),
    geneRows(plant.g),
    heading('Mutacje', 'geny recesywne: widać je tylko przy dwóch kopiach'),
    mutRows(plant.g),
    heading('Zapylenie', 'krzyżówka'),
    crossing(plant, i),
  ].join('');
}

/** Pollen takes from the first pistils on, as long as seeds still have time to ripen. */
export const canPollinate = (plant: Plant) =>
  plant.sex === 'F' && !plant.pollinated && plant.fDay >= 7 && plant.R < 0.6;

/**
 * The order of the checks picks the message. canPollinate is also false for males and for
 * pollinated plants, so both must be answered first, or they would be told about the time window
 * instead. A female at fDay 7 with R 0.59 gets the form; at fDay 6, or with R 0.6, she gets the
 * ochre note.
 */
function crossing(plant: Plant, i: number) {
  if (plant.sex === 'M') return note('To samiec: zbierz z niego pyłek (zakładka Stan) i zapyl nim samicę.');
  if (plant.pollinated)
    return note(
      `Roślina jest zapylona pyłkiem ${esc(plant.pollenName ?? '')} (${plant.pollFem ? 'nasiona feminizowane' : 'nasiona regularne'}). Nasiona wyjmiesz przy zbiorze, dojrzewają ok. 5 tygodni.`,
    );
  if (!canPollinate(plant))
    return note(
      'Samicę zapyla się od 7. dnia kwitnienia, zanim minie ok. 60% kwitnienia (nasiona muszą zdążyć dojrzeć).',
      'ochre',
    );
  // With no donors the select is still drawn, but empty, and the button is off. The STS stock is
  // only displayed here; fromFemale checks and spends it on the press.
  const options = donors(i);
  return [
    note(
      'Pyłek z samca daje nasiona regularne (♀ i ♂). Pyłek z samicy opryskanej srebrem koloidalnym (STS) daje nasiona feminizowane. Nasiona wyjmiesz przy zbiorze.',
    ),
    `<div class="ctl"><label for="donor">Pyłek</label><select id="donor">${options.join('')}</select></div>`,
    row(button('Zapyl pędzelkiem', act('cross') + off(!options.length, NO_POLLEN), 'pri')),
    note(`STS: ${G.inv.items.sts ?? 0} szt. w magazynie (zużywa 1).`),
  ].join('');
}

/** First the pollen bank, then the females that could be treated. */
function donors(self: number) {
  // The option's value is a contract with crossPlants: p and a pollen id, or s and a spot index.
  // Pollen past its life is listed too, with its age in whole days, and is refused by fromBank
  // when used.
  const bank = G.inv.pollen.map(
    ({ id, name, day }) =>
      `<option value="p${id}">🧪 bank pyłku: ${esc(name)} ♂ (${Math.floor(G.day - day)} d)</option>`,
  );
  const females = G.spots.flatMap(({ plant }, i) =>
    plant && plant.sex === 'F' && plant.fDay >= DONOR
      ? `<option value="s${i}">STS: ${LAYOUT.spots[i].label} · ${esc(plant.name)}${i === self ? ' (samozapylenie S1)' : ''}</option>`
      : [],
  );
  return [...bank, ...females];
}
