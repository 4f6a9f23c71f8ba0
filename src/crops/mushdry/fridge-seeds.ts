// Seeds in the fridge: packs lose their strength with age, and hardly any of it in the cold. Whoever sows a seed reads
// `vk` off its pack.
import { esc } from '../../core/ledger';
import { germination } from '../../core/planting';
import type { GameState, SeedStack } from '../../core/types';
import { fridgeOn, registerFridge } from './fridge';

/** Share of its viability that a pack loses a day. */
export const SEED_K = { room: 0.0012, cold: 0.0002 };

const packs = (g: GameState) => g.inv.seeds ?? [];

function age(pack: SeedStack, dd: number, cold: boolean) {
  const { n, _n: before } = pack;
  pack.vk ??= 1;
  // New seeds have come to the old ones.
  if (before !== undefined && n > before) pack.vk = (pack.vk * before + (n - before)) / n;
  pack._n = n;
  pack.vk *= (1 - (pack.fr && cold ? SEED_K.cold : SEED_K.room)) ** dd;
}

function row(pack: SeedStack, i: number, cold: boolean) {
  const kept =
    pack.fr && cold
      ? '<span class="moss">w lodówce, prawie się nie starzeją</span>'
      : 'w temperaturze pokojowej, powoli tracą siłę';
  const move = `<button type="button" class="btn" data-a="seeds.mv" data-v="${i}">${pack.fr ? 'Wyjmij' : 'Do lodówki'}</button>`;
  return [
    `<div class="it"><i>🫘</i><div><b>${esc(pack.seed.name)} · ${pack.n} szt.</b>`,
    `<small>kiełkowanie ok. ${germination(pack)}% · ${kept}</small></div>`,
    `<span>${cold ? move : ''}</span></div>`,
  ].join('');
}

export const seedSection = registerFridge({
  id: 'seeds',
  title: 'Nasiona',
  step(g, dd, cold) {
    for (const pack of packs(g)) age(pack, dd, cold);
  },
  html(g) {
    const cold = fridgeOn(g);
    const rows = packs(g).map((pack, i) => (pack.n > 0 ? row(pack, i, cold) : ''));
    const listed = packs(g).filter(({ n }) => n > 0);
    if (!listed.length) return '<p class="note">Nie masz nasion. Kupisz je w laptopie (Sklep → Nasiona).</p>';
    const all = cold && listed.some(({ fr }) => !fr);
    const button =
      '<div class="row wrap"><button type="button" class="btn" data-a="seeds.all">Wszystkie nasiona do lodówki</button></div>';
    return (all ? button : '') + rows.join('');
  },
  act: {
    mv(g: GameState, v?: string) {
      const pack = packs(g)[Number(v)];
      if (!pack) return undefined;
      pack.fr = !pack.fr;
      const name = esc(pack.seed.name);
      return pack.fr
        ? `🫘 ${name}: nasiona w lodówce, w szczelnym pojemniku z żelem krzemionkowym.`
        : `🫘 ${name}: wyjęte z lodówki.`;
    },
    all(g: GameState) {
      for (const pack of packs(g)) pack.fr = true;
      return '🫘 Wszystkie nasiona schowane do lodówki.';
    },
  },
});
