// Water, food and climate at the plant.
import { zoneOf } from '../../../core/env';
import { POTS, SOILS } from '../../../core/items';
import { soilHeight } from '../../../core/layout';
import { G } from '../../../core/state';
import { mixEC, mixFor } from '../../../core/watering';
import { act, bar, button, heading, note, notice, num, percent, row, stats } from '../markup';
import type { Planted } from '../plantpanel';

/** µmol/m²/s over hours, as mol/m² a day. */
const TO_DLI = 0.0036;
/** The share of the food that a bad pH may lock away before it matters. */
const LOCKED = 0.15;

/**
 * Joins the parts into one string of markup; a part that does not apply gives an empty string. The
 * label of the feeding button shows the EC of the mix worked out for this very place.
 */
export function careTab(spot: Planted, i: number): string {
  const { plant, pot, soil } = spot;
  return [
    heading('Wilgotność podłoża', `${percent(plant.water)}%`),
    bar(plant.water),
    row(
      button('Podlej wodą', act('water', { n: 0 })),
      button(`Podlej z nawozem (EC ${num(mixEC(mixFor(i)), 1)})`, act('water', { n: 1 }), 'pri'),
    ),
    note(drip(i)),
    heading('Warunki przy roślinie'),
    stats(climate(spot, i)),
    (plant.env.burn ?? 0) > 0
      ? notice(
          'crit',
          'Lampa za nisko',
          'Szczyt jest bliżej niż bezpieczna odległość. Podnieś lampy w ustawieniach strefy.',
        )
      : '',
    note([POTS[pot ?? '']?.name, SOILS[soil ?? '']?.name].filter(Boolean).join(' · ')),
    row(button('Usuń roślinę', act('trashAsk'), 'danger')),
  ].join('');
}

/**
 * The doser counts only where there is a dripper; without one the player is told to water by hand.
 */
function drip(i: number) {
  const { gad } = zoneOf(i);
  if (!gad.drip) return 'Brak kroplownika w tej strefie: pilnuj podlewania sam.';
  return gad.doser
    ? 'Kroplownik podlewa sam mieszanką z dozownika.'
    : 'Kroplownik podlewa sam czystą wodą (bez dozownika nawozu).';
}

/**
 * A place without a pH of its own is shown as 6.5.
 */
function climate({ plant, pot, ph = 6.5 }: Planted, i: number): [string, string][] {
  const zone = zoneOf(i);
  const { env, f } = plant;
  // Without a meter, EC and pH of the soil read as unknown instead of showing their values.
  const meter = (G.inv.gadgets.meter ?? 0) > 0;
  const unknown = '? (miernik)';
  // Metres from the top of the plant to the lamps: 1.9 less 0.3 of soil height and 0.6 of plant
  // leaves 1, shown as 100 cm. A plant above the lamp reads 0.
  const gap = zone.lampY - soilHeight(pot) - plant.top;
  // As an example for DLI, 600 µmol over 12 hours gives 600 * 12 * 0.0036 = 25.92, shown as 25,9.
  return [
    ['Światło (PPFD)', `${num(env.ppfd)} µmol`],
    ['DLI', `${num(env.ppfd * env.photo * TO_DLI, 1)} mol`],
    ['Temperatura', `${env.temp.toLocaleString('pl-PL')} °C`],
    ['Wilgotność', `${num(env.rh)}%`],
    ['VPD', `${num(f.vpd, 2)} kPa`],
    ['EC podłoża', meter ? num(env.ec, 2) : unknown],
    ['pH podłoża', meter ? `${num(ph, 1)}${(env.lock ?? 0) > LOCKED ? ' ⚠' : ''}` : unknown],
    ['pH wody', zone.phOn ? `${num(zone.phT, 1)} (pH Down ${num(G.inv.nut.phdown)} ml)` : '7,4 (kranówka)'],
    ['Do lampy', zone.lamps.some(Boolean) ? `${num(Math.max(0, gap * 100))} cm` : 'brak lampy'],
  ];
}
