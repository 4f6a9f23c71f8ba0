// How the selected plant is doing, and what is left of it after the harvest.
import { clamp } from '../core/rng';
import { esc, figures, percent } from './markup';
import { alive, type Plant, wholeDays } from './plant';

/**
 * Returns markup only; the panels listen for its buttons by id. Trichomes and the harvest button
 * appear once fDay reaches 0, as it is -1 before flowering.
 */
export function stateTab(plant: Plant | null): string {
  if (!alive(plant)) return '<p>Doniczka jest pusta. Wybierz nasiono w zakładce Genetyka.</p>';
  const { nodes, br, tops, wet, dry } = plant.stats();
  const lines = plant
    .diagnose()
    .map(([level, title, text]) => `<p class="line ${level}"><b>${title}</b> ${text}</p>`);
  // The plant measures in metres: a top of 0.8 reads 80 cm, and a leaf area of 0.25 reads 2500
  // cm².
  return `<h2>${esc(plant.name)} <small>${plant.auto ? 'autoflower' : 'fotoperiodyczna'} · ${plant.seed.gen}</small></h2>
${figures([
  ['Wysokość', `${Math.round(100 * plant.top)} cm`],
  ['Węzły / pędy', `${nodes} / ${br}`],
  ['Pow. liści', `${Math.round(10_000 * plant.leafArea)} cm²`],
  ['Szczyty', `${tops}`],
  ['Kwiatostany (mokre)', `${Math.round(wet)} g`],
  ['Prognoza suszu', `${Math.round(dry)} g`],
])}
<h3>Diagnoza</h3>
${lines.join('')}
${plant.fDay >= 0 ? trichomes(plant) : ''}`;
}

/**
 * The shares serve directly as flex weights, so 0.2, 0.7 and 0.1 fill 20, 70 and 10 % of the bar.
 * The bar is hidden from screen readers because the text below repeats it. The harvest button
 * stands out from R = 0.9.
 */
function trichomes({ trich, R }: Plant) {
  return `<h3>Trichomy <small>główki gruczołów</small></h3>
<div class="shares" aria-hidden="true">
<i style="flex:${trich.clear.toFixed(3)};background:#dfe9e4"></i>
<i style="flex:${trich.cloudy.toFixed(3)};background:#c9c3b2"></i>
<i style="flex:${trich.amber.toFixed(3)};background:#d08a35"></i>
</div>
<p class="keys">
<span><i style="background:#dfe9e4"></i>przezroczyste ${percent(trich.clear)}</span>
<span><i style="background:#c9c3b2"></i>mleczne ${percent(trich.cloudy)}</span>
<span><i style="background:#d08a35"></i>bursztynowe ${percent(trich.amber)}</span>
</p>
<button type="button" class="btn wide${R >= 0.9 ? ' main' : ''}" id="harvestBtn">Zbierz roślinę</button>
<button type="button" class="btn wide" id="toMicro">Obejrzyj pod mikroskopem</button>`;
}

/** The estimated THC content of the dry flower, in per cent. */
export function thcOf({ P, R, trich }: Plant) {
  // Resin sets the ceiling, ripeness raises the result from 35 % of it at R = 0 to all of it at R
  // = 0.9, and amber heads take up to 40 % away. Past R = 1.25 another 15 % goes. With zywica
  // 0.83, R 0.95 and amber 0.1 this is 23.28 × 1 × 0.96, about 22.3.
  return (
    (10 + 16 * P.zywica) *
    clamp(0.35 + (0.65 * R) / 0.9, 0, 1) *
    (1 - 0.4 * trich.amber) *
    (R > 1.25 ? 0.85 : 1)
  );
}

export function harvestDialog(plant: Plant): string {
  const { trich, R } = plant;
  const { wet, dry } = plant.stats();
  let verdict = 'Dobry moment zbioru.';
  // Both limits count as a good moment: 0.8 and 1.25 themselves keep the first verdict. The upper
  // one is also where thcOf starts its late loss.
  if (R < 0.8) verdict = 'Zebrano za wcześnie: kielichy nie nabrały masy.';
  else if (R > 1.25) verdict = 'Zebrano późno: efekt bardziej usypiający.';
  // Before flowering fDay is -1, which the dialog shows as 0. The ids of the two buttons are what
  // harvest() in the panels binds to.
  return `<h2>Zbiór: ${esc(plant.name)}</h2>
${figures([
  ['Mokra masa', `${Math.round(wet)} g`],
  ['Po suszeniu', `${Math.round(dry)} g`],
  ['Szacowane THC', `${thcOf(plant).toFixed(1)} %`],
  ['Dzień', `${wholeDays(plant.day)} (kw. ${Math.max(0, wholeDays(plant.fDay))})`],
])}
<p>Trichomy: ${percent(trich.clear)} przezroczystych, ${percent(trich.cloudy)} mlecznych, ${percent(trich.amber)} bursztynowych. ${verdict}</p>
<div class="row">
<button type="button" class="btn main" id="harvestYes">Zbierz</button>
<button type="button" class="btn" id="harvestNo">Anuluj</button>
</div>`;
}
