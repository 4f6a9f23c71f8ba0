// The seeds on sale: every strain with its packs.
import { IMG, SEED_ICON } from '../../core/items';
import { esc } from '../../core/ledger';
import { packPrice, SEED_PACKS, STRAINS, type Strain, type StrainTags, strainTags } from '../../core/strains';
import { act, choice, itemCard, list, money, note } from './markup';
import type { LaptopContext, LaptopScreenState } from './types';

/**
 * The test sees only the tags derived from the genotype, never the strain itself.
 */
type Filter = [text: string, passes: (tags: StrainTags) => boolean];

/**
 * The keys travel in the buttons and are kept in `st.seedF`. Filters overlap: an autoflowering
 * Indica passes "ind" as well as "auto", while "auto" and "foto" divide the strains between them.
 */
const FILTERS: Record<string, Filter> = {
  all: ['Wszystkie', () => true],
  ind: ['Indiki', ({ type }) => type === 'Indica'],
  sat: ['Sativy', ({ type }) => type === 'Sativa'],
  hyb: ['Hybrydy', ({ type }) => type === 'Hybryda'],
  auto: ['Autoflowery', ({ auto }) => auto],
  foto: ['Foto', ({ auto }) => !auto],
  mut: ['🧬 Mutanty', ({ vis }) => vis.length > 0],
};

/**
 * Built once, because neither keys nor texts depend on the game.
 */
const BUTTONS = Object.entries(FILTERS).map(([key, [text]]) => [key, text] as const);

/** Alleles run from 0 to 1; the shop tells the mean of a pair in percent. */
const percent = ([a, b]: readonly [number, number]) => Math.round((a + b) * 50);

/**
 * Flowering time grows with `sat`: at 0.5 it is 7.5 + 2 = 9.5, shown as 10 weeks. Autoflowers get
 * a fixed text instead.
 */
function describe({ g, note: words }: Strain) {
  const { auto, sat } = strainTags(g);
  const weeks = auto ? '~7 tyg. (auto)' : `~${Math.round(7.5 + 4 * sat)} tyg.`;
  const first = words ? `${esc(words)} · ` : '';
  return `${first}kwitnienie ${weeks} · żywica ${percent(g.zywica)} · plon ${percent(g.plon)}`;
}

function packs(strain: Strain) {
  // The button sends the pack's position in `SEED_PACKS`, and `line` finds the pack by that same
  // index. Both sides call `packPrice`, so the price on the button is the one in the cart.
  const buttons = SEED_PACKS.map((pack, pk) => {
    const title = `${pack.fem ? 'feminizowane' : 'regularne'}, ${pack.n} szt.`;
    const more = act('lpAdd', { kind: 'seed', id: strain.id, pk });
    return `<button type="button" class="btn${pack.fem ? '' : ' reg'}" title="${title}"${more}>${pack.label}<small>${money(packPrice(strain, pack))}</small></button>`;
  });
  return `<div class="packs">${buttons.join('')}</div>`;
}

/** The packets look alike: a ground of its own behind each tells the strains apart at a glance. */
const onGround = ({ id }: Strain, row: string) =>
  `<div class="strain" style="--ground:hsl(${Math.round(137.5 * id) % 360} 42% 46%)">${row}</div>`;

/**
 * Needs `st.seedF` to be a key of `FILTERS`; any other value throws on the next line. The shop
 * checks with `isSeedFilter` before it stores one.
 */
export function seedBank(ctx: LaptopContext, st: LaptopScreenState): string {
  const [, passes] = FILTERS[st.seedF];
  const rows = STRAINS.filter(({ g }) => passes(strainTags(g))).map((strain) =>
    onGround(
      strain,
      itemCard(
        IMG + SEED_ICON,
        esc(strain.name),
        `${ctx.tagsHTML(strain.g)}<br>${describe(strain)}`,
        packs(strain),
      ),
    ),
  );
  // The filter buttons stay even when no strain passes, for `list` then gives an empty string.
  return [
    note(
      'Nasiona feminizowane dają prawie same samice. Regularne są tańsze, ale ok. połowa wyrośnie na samce: przydadzą się do krzyżówek, a w uprawie trzeba je wyłapać.',
    ),
    choice('lpSeedF', 't', BUTTONS, st.seedF),
    list(rows),
  ].join('');
}

/**
 * `hasOwn` turns down inherited names such as "constructor", which `in` would accept.
 */
export const isSeedFilter = (key: string) => Object.hasOwn(FILTERS, key);
