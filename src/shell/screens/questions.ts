// Asked before a plant is harvested or thrown away.
import { harvestOf } from '../../core/harvest';
import { esc } from '../../core/ledger';
import { G } from '../../core/state';
import { act, button, note, num, percent, row, stats, titleRow } from '../panels/markup';
import { view } from '../view';

const cancel = () => button('Anuluj', act('close'));

export function harvestScreen(): string {
  const { sel } = view;
  const plant = sel === null ? null : G.spots[sel].plant;
  if (sel === null || !plant) return '';
  const { trich, R } = plant;
  const ripeness =
    R < 0.8
      ? 'Za wcześnie: kielichy nie nabrały masy, THC będzie niskie.'
      : R > 1.25
        ? 'Późno: efekt bardziej usypiający.'
        : 'Dobry moment zbioru.';
  const seeded = plant.pollinated ? ' Roślina jest zapylona: w szczytach znajdziesz nasiona.' : '';
  return [
    titleRow(`Zbiór: ${esc(plant.name)}`),
    stats([
      ['Mokra masa', `${num(plant.stats().wet)} g`],
      ['Po suszeniu ok.', `${num(harvestOf(sel))} g`],
      ['Dzień', `${Math.floor(plant.day)} (kw. ${Math.max(0, Math.floor(plant.fDay))})`],
      ['Trichomy', `${percent(trich.cloudy)}% mleczne, ${percent(trich.amber)}% bursztyn`],
    ]),
    note(ripeness + seeded, 'verdict'),
    note(
      '<b>Trym na sucho</b>: wieszasz całe gałęzie, schną wolniej i zachowują więcej aromatu. <b>Trym na mokro</b>: od razu obcinasz liście, schnie szybciej i mniej grozi pleśnią, ale łatwiej przesuszyć.',
    ),
    row(
      button('Zetnij całe gałęzie (trym na sucho)', act('harvest', { w: 0 }), 'pri'),
      button('Trym na mokro i powieś', act('harvest', { w: 1 })),
      cancel(),
    ),
  ].join('');
}

export const trashScreen = () =>
  [
    titleRow('Usunąć roślinę?'),
    note('Roślina i ziemia trafią do kosza. Doniczka zostaje.'),
    row(button('Usuń', act('trash'), 'danger'), cancel()),
  ].join('');
