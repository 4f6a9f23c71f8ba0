// What a strain, a seed and a plant's genes look like in panels, screens and the laptop.
import { type Genotype, LOCI, MUTS, mutOf } from '../../core/genetics';
import { esc } from '../../core/ledger';
import type { Plant } from '../../core/plant';
import { germination } from '../../core/planting';
import { preDay } from '../../core/sex';
import { strainTags } from '../../core/strains';
import type { SeedStack } from '../../core/types';
import { note, num, percent, tag } from './markup';

/** Seeds bred here show their mutations only once they have grown. */
const isShopSeed = (seed: { id: number }) => seed.id < 1000;

export function tagsHTML(g: Genotype, showMut = true): string {
  const { type, label, auto, vis } = strainTags(g);
  const tags = [
    tag(label.split(' · ')[0], `t-${type}`),
    auto ? tag('Auto', 't-auto') : tag('Foto'),
    ...(showMut ? vis.map((name) => tag(`🧬 ${name}`, 't-mut')) : []),
  ];
  return tags.join(' ');
}

/** Seeds in a stack, or one that has been taken out of it. */
type Seeds = Pick<SeedStack, 'seed' | 'vk'>;

export const seedTag = (seeds: Seeds) =>
  `${seeds.seed.fem === false ? tag('regularne ♀♂', 't-reg') : tag('feminizowane ♀')} <span class="whole">kiełkowanie ok. ${germination(seeds)}%</span>`;

/** What a stack of seeds is. Genes that its seeds will only roll when they are sown have no tags yet. */
export const seedLine = ({ seed, vk }: Seeds) =>
  `${seed.g ? `${tagsHTML(seed.g, isShopSeed(seed))} ` : ''}${esc(seed.gen)} · ${seedTag({ seed, vk })}`;

export function sexLine(plant: Plant): string {
  if (plant.sexKnown) {
    if (plant.sex === 'M') return tag('♂ samiec', 't-male');
    const herm = plant.herm && plant.hermKnown ? ` ${tag('🍌 hermafrodyta', 't-herm')}` : '';
    return tag('♀ samica', 't-fem') + herm;
  }
  const day = preDay(plant);
  return plant.day >= day ? 'płeć: obejrzyj węzły (🔍)' : `płeć: przedkwiaty ok. ${day}. dnia`;
}

const gene = (name: string, title: string, value: string) =>
  `<div class="gene"${title && ` title="${title}"`}><span>${name}</span>${value}</div>`;

export function geneRows(g: Genotype): string {
  const rows = LOCI.map(({ key, label, desc }) => {
    const [a, b] = g[key];
    const bars = [a, b].map((v) => `<i style="--v:${v.toFixed(2)}"></i>`).join('');
    return gene(label, desc, `${bars}<b>${percent((a + b) / 2)}</b>`);
  });
  const carriers = g.auto.filter((allele) => allele === 'a').length;
  const flowering = ['fotoperiod', 'nosiciel auto', 'autoflower'][carriers];
  rows.push(gene('Locus auto', '', `<b>${esc(g.auto.join(''))} · ${flowering}</b>`));
  return rows.join('');
}

export function mutRows(g: Genotype): string {
  const copies = mutOf(g);
  const rows = MUTS.filter(({ key }) => copies[key]).map(({ key, label, desc }) => {
    const pair = (g.mut?.[key] ?? [0, 0]).map((v) => num(v)).join('/');
    const seen = copies[key] === 2 ? '<b class="ochre">widoczna</b>' : 'nosiciel (ukryta)';
    return gene(label, desc, `<b>${pair} · ${seen}</b>`);
  });
  if (rows.length) return rows.join('');
  return note(
    'Brak genów mutacji. Przy każdej krzyżówce jest mała szansa (0,4% na allel) na nową, spontaniczną mutację.',
  );
}
