// How the plant is doing.
import { counted } from '../../../core/decimals';
import { harvestOf } from '../../../core/harvest';
import { esc } from '../../../core/ledger';
import type { Plant } from '../../../core/plant';
import { G } from '../../../core/state';
import { act, button, heading, notice, num, off, percent, row, stats, tag } from '../markup';
import type { Planted } from '../plantpanel';
import { sexLine, tagsHTML } from '../strainmarkup';

/** Days in flower from which pollen can be collected, and from which a male sheds it. */
const POLLEN = { ripe: 10, sheds: 14 };
/**
 * Ripeness from which the harvest button is highlighted; harvesting is offered earlier as well.
 */
const RIPE = 0.9;
/** Why a button can't be pressed. */
export const NONE_LEFT = 'Nie masz tego w magazynie. Kupisz to w laptopie (Sklep → Nawozy i środki).';
const SHUT = 'Woreczki pyłkowe jeszcze się nie otworzyły. Poczekaj do ok. 10–14 dnia kwitnienia.';
const HEADS = { clear: '#dfe8ea', cloudy: '#f3efe2', amber: '#d99b3c' };

/**
 * The cards about a male or a hermaphrodite wait until the player knows, so the panel does not
 * announce what has not been discovered. Notices come before the figures, and i is needed because
 * harvestOf forecasts by spot, not by plant. A negative fDay means the plant is not in flower,
 * which hides the trichomes.
 */
export function stateTab({ plant }: Planted, i: number): string {
  const { nodes, br, wet } = plant.stats();
  const kind = plant.auto ? 'autoflower' : 'fotoperiodyczna';
  return [
    `<h3 class="who">${esc(plant.name)} <small>${kind} · dzień ${Math.floor(plant.day)} · ${plant.phase()}</small></h3>`,
    `<p class="tags">${tagsHTML(plant.g)} ${sexLine(plant)}${plant.pollinated && plant.fDay >= 0 ? ` ${tag('🌰 zapylona')}` : ''}</p>`,
    plant.sex === 'M' && plant.sexKnown ? male(plant) : '',
    plant.herm && plant.hermKnown ? hermaphrodite() : '',
    stats([
      ['Wysokość', `${num(plant.top * 100)} cm`],
      ['Węzły / pędy', `${nodes} / ${br}`],
      ['Pow. liści', `${num(plant.leafArea * 10_000)} cm²`],
      ['Kwiatostany (mokre)', `${num(wet)} g`],
      ['Prognoza suszu', `${num(harvestOf(i))} g`],
      ['Tempo wzrostu', `${percent(plant.E)}%`],
    ]),
    diagnosis('Diagnoza', plant),
    plant.fDay >= 0 ? trichomes(plant) : '',
    buttons(plant),
  ].join('');
}

/**
 * Turns each level, name and text from diagnose into a notice, keeping their order. The health tab
 * uses it too, with its own title.
 */
export const diagnosis = (title: string, plant: Plant) =>
  heading(title) +
  plant
    .diagnose()
    .map(([level, name, text]) => notice(level, name, text))
    .join('');

function male({ fDay }: Plant) {
  // Clamping fDay at 0 gives a male that is not yet in flower the full 14 days. At fDay 10.5 the
  // remaining 3.5 are rounded up to 4.
  const left = Math.max(1, Math.ceil(POLLEN.sheds - Math.max(0, fDay)));
  const when =
    fDay >= POLLEN.sheds ? 'już pyli!' : `za ok. ${left} ${counted(left, 'dzień', 'dni', 'dni')} kwitnienia`;
  // Collecting opens at day 10 and shedding starts at day 14, so the player has about four days to
  // act before the females in the zone are at risk. Before day 10 the button is off and SHUT
  // explains why.
  return notice(
    'crit',
    'To samiec',
    `Nie da suszu, a jego pyłek zapyli samice w tej strefie (${when}). Zbierz pyłek do krzyżówek albo usuń roślinę.`,
    row(
      button('Zbierz pyłek i usuń', act('pollen') + off(fDay < POLLEN.ripe, SHUT), 'pri'),
      button('Usuń samca', act('trashAsk')),
    ),
  );
}

/**
 * Takes no plant: stateTab has already checked that the condition is present and known.
 */
const hermaphrodite = () =>
  notice(
    'warn',
    '🍌 Banany (hermafrodyta)',
    'Stres obudził pręciki. Wyskubuj je co kilka dni albo zbierz wcześniej, bo zapylą szczyty.',
    row(button('Wyskub banany', act('nana'))),
  );

function trichomes({ trich }: Plant) {
  const share = (colour: string, name: string, v: number) =>
    `<span><i class="dot" style="background:${colour}"></i>${name} ${percent(v)}%</span>`;
  return `${heading('Trichomy', 'główki gruczołów')}<p class="legend">${[
    share(HEADS.clear, 'przezroczyste', trich.clear),
    share(HEADS.cloudy, 'mleczne', trich.cloudy),
    share(HEADS.amber, 'bursztynowe', trich.amber),
  ].join('')}</p>`;
}

function buttons(plant: Plant) {
  const loupe = (G.inv.gadgets.loupe ?? 0) > 0;
  // A dud seed is reported only once its germination day has come; until then it looks like any
  // other seed.
  const dead = plant.dud && plant.day >= plant.germ;
  // Males get no harvest button, since male offers collecting or removal instead. At R 0.89 the
  // button is plain, at 0.9 it is highlighted. The microscope is always shown, but without a loupe
  // it is off and tells the player what to buy.
  return row(
    plant.fDay >= 0 && plant.sex !== 'M'
      ? button('Zbierz roślinę', act('harvestAsk'), plant.R >= RIPE ? 'pri' : '')
      : '',
    dead ? button('Wykop nasiono', act('trash')) : '',
    button('🔍 Lupa / mikroskop', act('micro') + off(!loupe, 'Kup lupę jubilerską w sklepie')),
  );
}
