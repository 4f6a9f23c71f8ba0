// The room at a glance: what the plant panel shows while nothing is selected.
import { counted } from '../../../core/decimals';
import { LAYOUT } from '../../../core/layout';
import { esc } from '../../../core/ledger';
import { sevOf } from '../../../core/plant/diagnosis';
import { G } from '../../../core/state';
import { act, heading, note, num, percent, stats } from '../markup';

export function overview(): string {
  // The index is taken before empty spots are dropped, because both the goto action and
  // LAYOUT.spots need the place in the room: a lone plant in the second spot keeps i = 1.
  const plants = G.spots.flatMap(({ plant }, i) => (plant ? [{ plant, i }] : []));
  // Starting the sum at 0 gives 0 g when there are no jars; without it, reduce would throw on an
  // empty list.
  const jars = G.inv.jars.reduce((sum, { g }) => sum + g, 0);
  // The plant's name goes through esc because the row is assembled as raw markup.
  const rows = plants.map(
    ({ plant, i }) =>
      `<button type="button" class="zone"${act('goto', { i })}><b>${LAYOUT.spots[i].label} · ${esc(plant.name)}</b><small>dzień ${Math.floor(plant.day)} · ${plant.phase()} · woda ${percent(plant.water)}%</small><i class="dot ${sevOf(plant)}"></i></button>`,
  );
  return [
    stats([
      ['Rośliny', `${plants.length} / ${G.spots.length}`],
      ['W suszarni', `${G.drying.length} ${counted(G.drying.length, 'partia', 'partie', 'partii')}`],
      ['Susz w słoikach', `${num(jars)} g`],
      ['Sprzedano', `${num(G.sold)} g`],
    ]),
    heading('Rośliny'),
    ...(rows.length ? rows : [note('Jeszcze nic nie rośnie.')]),
  ].join('');
}
