// What the selected plant has inherited, whom it can be crossed with, and the seeds there are to sow.
import { CATALOG, type Genotype, isAuto, LOCI, type SownSeed } from '../core/genetics';
import type { BankEntry } from './breeding';
import { esc, percent } from './markup';
import { alive, fertile, type Plant } from './plant';

/**
 * Gives markup only and attaches no listeners: the caller has to act on `data-seed`, `#donor` and
 * `#crossBtn` after inserting it.
 */
export function geneticsTab(plants: (Plant | null)[], sel: number, bank: readonly BankEntry[]): string {
  const plant = plants[sel];
  const genotype = alive(plant)
    ? `<h2>Genotyp <small>allel matki · allel ojca</small></h2>${geneRows(plant.g)}`
    : '';
  // The last argument lets a seed be sown only where no living plant stands, so sowing from this
  // list can't replace one.
  const founders = CATALOG.map((seed) => seedRow(seed, 'katalog', `data-seed="${seed.id}"`, !alive(plant)));
  const bred = bank.map(({ seed, count }) =>
    seedRow(seed, `${count} szt.`, `data-seed="${seed.id}"`, !alive(plant)),
  );
  return `${genotype}
<h3>Zapylenie <small>krzyżówka</small></h3>
<p class="note">Dawca jest poddany rewersji srebrem koloidalnym (STS), więc tworzy pyłek. Nasiona są feminizowane. Obie rośliny muszą kwitnąć co najmniej 14 dni.</p>
${fertile(plant) ? donors(plants, sel) : '<p class="when">Wybierz doniczkę z rośliną kwitnącą min. 14 dni jako matkę.</p>'}
<h3>Bank nasion</h3>
<ul class="seeds">${founders.join('')}${bred.join('')}</ul>
${alive(plant) ? '<p class="note">Aby posadzić, wybierz pustą doniczkę albo zbierz obecną roślinę.</p>' : ''}`;
}

function geneRows(g: Genotype): string {
  const rows = LOCI.map(({ key, label, desc }) => {
    // The mother's allele comes first in each pair. Both get a bar, and the figure is their mean:
    // 0.4 and 0.7 show as 55%.
    const [mother, father] = g[key];
    return `<div class="gene" title="${esc(desc)}"><span>${label}</span>
<span class="alleles"><i style="width:${percent(mother)}"></i><i style="width:${percent(father)}"></i></span>
<b>${percent((mother + father) / 2)}</b></div>`;
  });
  // `isAuto` has to be asked first, because a plant with the allele twice also passes
  // `includes('a')` and would be called a carrier.
  const kind = isAuto(g) ? 'autoflower' : g.auto.includes('a') ? 'nosiciel auto' : 'fotoperiod';
  return `${rows.join('')}<div class="gene"><span>Locus auto</span><b>${g.auto.join('')} · ${kind}</b></div>`;
}

/**
 * Expects a fertile plant at `sel`, which then is itself among the choices, so the list has at
 * least one entry and selfing is possible.
 */
function donors(plants: (Plant | null)[], sel: number) {
  // Unfit pots become empty strings instead of being filtered out first, so `i` remains the pot's
  // index. The option's value counts from 0, its text from 1.
  const choices = plants.map((plant, i) =>
    fertile(plant)
      ? `<option value="${i}">${i + 1} · ${esc(plant.name)}${i === sel ? ' (samozapylenie S1)' : ''}</option>`
      : '',
  );
  return `<label for="donor">Dawca pyłku dla doniczki ${sel + 1}</label>
<select id="donor">${choices.join('')}</select>
<button type="button" class="btn wide main" id="crossBtn">Zapyl i zbierz nasiona</button>`;
}

/**
 * `action` goes into the tag as raw attributes, so it must be built from ids and not from names.
 */
function seedRow({ name, gen, g }: SownSeed, stock: string, action: string, free: boolean) {
  const sativa = percent((g.sativa[0] + g.sativa[1]) / 2);
  return `<li><span><b>${esc(name)}</b><small>${gen} · ${stock} · ${isAuto(g) ? 'auto' : 'foto'} · sativa ${sativa}</small></span>
${free ? `<button type="button" class="btn" ${action}>Posadź</button>` : ''}</li>`;
}
