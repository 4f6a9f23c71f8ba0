// From the ripe plant to money: cut, dried, trimmed into jars, sold to the wholesaler.
import { counted } from './decimals';
import { potOf, zoneOf } from './env';
import { genN } from './genetics';
import { host } from './host';
import { LAMPS, SOILS } from './items';
import { book, earn, esc, fmtB, grosze, toast } from './ledger';
import type { Plant } from './plant';
import { emptySpot, joinSeeds, ownSeedId } from './planting';
import { burp, JAR_G, jarPrice, trimBatch } from './post';
import { clamp, lerp, round } from './rng';
import { add, flags, G, nextId } from './state';
import { STRAINS } from './strains';
import { cal, isKar, KAR } from './time';
import type { DryingBatch, JarRecord } from './types';

// Colours of buds

const GREEN = '#7f9a4c';
const PURPLE = '#5d4a78';
const LIME = '#a7a65c';

/** Red, green and blue as amounts of light, which mix as light does. */
const toLight = (hex: string) =>
  [1, 3, 5]
    .map((i) => Number.parseInt(hex.slice(i, i + 2), 16) / 255)
    .map((c) => (c <= 0.04045 ? c / 12.92 : ((c + 0.055) / 1.055) ** 2.4));

/**
 * The inverse of `toLight`. Amounts have to lie between 0 and 1, since nothing is clamped and a
 * channel outside would not fit two digits; small ones are padded, so 5 becomes `05`.
 */
const toHex = (light: number[]) =>
  `#${light
    .map((c) => (c <= 0.0031308 ? c * 12.92 : 1.055 * c ** (1 / 2.4) - 0.055))
    .map((c) =>
      Math.round(c * 255)
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')}`;

const mix = (a: number[], b: number[], k: number) => a.map((c, i) => lerp(c, b[i], k));

/**
 * Purple is mixed into the green first, then lime over the result, up to a quarter at `sativa` 1.
 * Purple sets in with a step: at 0.55 there is none, at 0.56 already 0.06 × 1.6, nearly a tenth,
 * and at 0.8 it is 0.48.
 */
export function budColor({ P }: Plant): string {
  const purple = P.antocyjany > 0.55 ? (P.antocyjany - 0.5) * 1.6 : 0;
  const base = mix(toLight(GREEN), toLight(PURPLE), purple);
  return toHex(mix(base, toLight(LIME), P.sativa * 0.25));
}

/** For jars that carry no colour of their own. */
export function jarColor(jar: { strain: number }): string {
  // An id that is not in `STRAINS` counts as 0 and gives green.
  const [a, b] = STRAINS.find(({ id }) => id === jar.strain)?.g.antocyjany ?? [0, 0];
  return (a + b) / 2 > 0.55 ? '#6b5a86' : GREEN;
}

// Harvest

/** Share of the quality that the moment of cutting leaves. */
function timing(R: number): number {
  // Both ends of the best window, 0.9 and 1.25, still leave the full quality.
  if (R < 0.8) return 0.6;
  return R < 0.9 || R > 1.25 ? 0.85 : 1;
}

/**
 * THC in percent. With `zywica` 0.79, full ripeness, no amber and a lamp of 0.97 it is (10 +
 * 12.64) × 0.97, about 22.
 */
function thcOf(spot: number, plant: Plant): number {
  const { R, trich, P } = plant;
  // The best lamp counts, not the sum. Empty slots and unknown lamps give 0, and 0.9 is the floor
  // even with no lamp at all.
  const lamp = Math.max(0.9, ...zoneOf(spot).lamps.map((l) => (l ? (LAMPS[l]?.q ?? 0) : 0)));
  // Rises from 0.35 at the start of flowering to 1 at R 0.9 and stays there; overripeness is
  // charged separately below.
  const ripe = clamp(0.35 + (0.65 * R) / 0.9, 0, 1);
  return (10 + 16 * P.zywica) * ripe * (1 - 0.4 * trich.amber) * (R > 1.25 ? 0.85 : 1) * lamp;
}

/** Dry grams that the plant of this place gives when it is cut: pot and soil add to it, seeds take their share. */
export function harvestOf(spot: number): number {
  const { plant, soil } = G.spots[spot];
  if (!plant) return 0;
  // Self-pollination costs 8% of the weight, foreign pollen 20%. Missing pot or soil counts as
  // factor 1 in the product below.
  const seeded = !plant.pollinated ? 1 : plant.selfPoll ? 0.92 : 0.8;
  return plant.stats().dry * (potOf(spot)?.y ?? 1) * (SOILS[soil ?? '']?.y ?? 1) * seeded;
}

type Mother = Pick<Plant, 'name' | 'seed' | 'selfPoll' | 'pollenName'>;

/** Names a pollinated plant's seeds after their parents. The dictionaries take the form of such names from here. */
export function childName({ name, seed, selfPoll, pollenName = '' }: Mother): { name: string; gen: string } {
  // Selfing is settled first, as it needs no pollen name. An older S suffix is cut off, so that
  // repeated selfing doesn't pile them up.
  if (selfPoll) return { name: `${name.replace(/ S\d+$/, '')} S1`, gen: 'S1' };
  // Parents of the same name keep name and generation; otherwise the first word of each makes the
  // cross and the generation goes up by one.
  if (name === pollenName) return { name, gen: seed.gen };
  const [mother] = name.split(' ');
  const [father] = pollenName.split(' ');
  return { name: `${mother} × ${father}`, gen: `F${genN(seed) + 1}` };
}

/** Puts the seeds of a pollinated plant into the storage and tells of them. */
function takeSeeds(plant: Plant, dry: number): string {
  // The empty text lets the caller append the result to its message in any case.
  if (!plant.pollinated || !plant.pollenG) return '';
  // Seeds are fully ripe 35 days after pollination.
  const ripe = clamp((plant.fDay - (plant.pollDay ?? 0)) / 35, 0, 1);
  // `dry` is the plant's own weight, without the factors for pot, soil and seeds. 40 g give 36
  // seeds, or 11 after selfing; even a tiny plant gives 3, and none more than 80.
  const n = Math.round(clamp(dry * 0.9 * (plant.selfPoll ? 0.3 : 1), 3, 80));
  const fem = Boolean(plant.pollFem);
  const { name, gen } = childName(plant);
  const viab = round(0.15 + 0.8 * ripe, 2);
  // Copies, so that the seeds share no gene objects with the plant or its pollen.
  const parents = structuredClone([plant.g, plant.pollenG]) as [Plant['g'], Plant['g']];
  G.inv.seeds.push({ seed: { id: ownSeedId(), name, gen, fem, viab, parents }, n });
  joinSeeds();
  const kind = fem ? 'feminizowane' : 'regularne';
  const state = ripe > 0.85 ? 'dojrzałe' : ripe > 0.5 ? 'częściowo niedojrzałe' : 'w większości niedojrzałe';
  const were = counted(n, 'było', 'były', 'było');
  const seeds = counted(n, 'nasiono', 'nasiona', 'nasion');
  return ` W szczytach ${were} ${n} ${seeds} ${esc(name)} (${kind}, ${state}). Leżą na regale.`;
}

// Jars

const jarsText = (n: number) => (n === 1 ? 'słoiku' : `${n} słoikach`);

/** Empty jars that the batch will need. */
export function jarsNeeded(batch: DryingBatch, how: string): number {
  // A trial run of the trimming: id 0 keeps it from using up a real one. The 0.02 of a 50 g jar is
  // the extra gram that `intoJars` lets the last jar hold, so both have to change together.
  return Math.max(0, Math.ceil(trimBatch(batch, how, 0).jar.g / JAR_G - 0.02));
}

function jarsOk(batch: DryingBatch, how: string): boolean {
  const need = jarsNeeded(batch, how);
  const have = G.inv.items.jarEmpty;
  if (have >= need) return true;
  toast(
    `Potrzebujesz ${need} ${need === 1 ? 'pustego słoika' : 'pustych słoików'} (po 50 g), a masz ${have}. Zamów słoiki w laptopie: Sklep → Nawozy i środki.`,
    false,
  );
  return false;
}

/** Splits a trimmed batch into jars; the last one may hold a gram more. Gives their number. */
function intoJars(jar: JarRecord): number {
  // 101 g become 50 and 51, as the rest fits within the extra gram; 51.5 g become 50 and 1.5. What
  // is left by rounding, up to 0.05 g, fills no jar.
  let left = jar.g;
  let n = 0;
  while (left > 0.05) {
    const g = left <= JAR_G + 1 ? left : JAR_G;
    // The first jar keeps the id it came with, the others draw new ones, so ids stay unique.
    G.inv.jars.push({ ...jar, id: n ? nextId() : jar.id, g, g0: g, at: null });
    left -= g;
    n++;
  }
  G.inv.items.jarEmpty = Math.max(0, G.inv.items.jarEmpty - n);
  return n;
}

/** Trims and fills; gives what the messages tell. */
function fill(batch: DryingBatch, how: string) {
  // Takes the batch as it is: callers check the empty jars with `jarsOk` and remove the batch from
  // its list before.
  const { jar, trim } = trimBatch(batch, how, nextId());
  const n = intoJars(jar);
  G.inv.trim += trim;
  flags.shelvesDirty = true;
  return { n, trim, g: jar.g, rh: jar.rh };
}

// Selling

export const wholePrice = (jar: JarRecord): number => jarPrice(jar) * (isKar() ? KAR.wholeMult : 1);

/** What the wholesaler still takes today. */
function wholesaleLeft(): number {
  if (!isKar()) return Number.POSITIVE_INFINITY;
  const today = Math.floor(G.clk);
  // The first question on a new day resets the count, and also creates it, which `sellJar` relies
  // on when it adds to it.
  if (G.whole?.d !== today) G.whole = { d: today, g: 0 };
  return KAR.wholeCap - G.whole.g;
}

export const harvestActions = {
  harvest(spot: number, wet: boolean) {
    const record = G.spots[spot];
    const { plant } = record;
    if (!plant) return;
    if (plant.sex === 'M') {
      toast('Samiec nie daje suszu. Zbierz z niego pyłek albo usuń roślinę.', false);
      return;
    }
    const stats = plant.stats();
    const thc = thcOf(spot, plant);
    const g = harvestOf(spot);
    // Mildew takes up to half of the quality; values above 1 count as 1.
    const care = timing(plant.R) * (1 - 0.5 * Math.min(1, plant.mildew ?? 0));
    const q = clamp(thc / 26, 0, 1) * care * (plant.pollinated ? 0.82 : 1);
    // Runs before the weight is judged, so a plant with too little to dry still yields its seeds.
    const seeds = takeSeeds(plant, stats.dry);
    if (g < 0.5) toast(`Z tej rośliny nie było czego zebrać.${seeds}`);
    else {
      G.drying.push({
        id: nextId(),
        name: plant.name,
        strain: plant.seed.id,
        col: budColor(plant),
        g,
        thc: round(thc, 1),
        q: round(q, 2),
        day0: G.day,
        progress: 0,
        moist: 0.75,
        terp: 1,
        mold: 0,
        wetTrim: wet,
        cbn: plant.trich.amber,
      });
      toast(
        `Zebrano: ${esc(plant.name)}, ${stats.wet.toFixed(0)} g mokrej masy${wet ? ', przycięte na mokro' : ''}. Wisi w suszarni. Pilnuj temperatury i wilgotności, a gdy łodyżki zaczną pękać, zdejmij i przytnij.${seeds}`,
      );
    }
    // Comes last, because all the values above are read from the plant in this place. A male
    // returns earlier and stays where it is.
    emptySpot(spot);
    flags.dryDirty = true;
    host.closeModal();
  },

  takeDown(id: number) {
    const batch = G.drying.find((b) => b.id === id);
    // Only a batch trimmed wet goes straight into jars, so only that one is checked here. The rest
    // moves to `toTrim` and meets the same check in `trim`. A refusal leaves the batch hanging.
    if (!batch || (batch.wetTrim && !jarsOk(batch, 'hand'))) return;
    G.drying = G.drying.filter((b) => b !== batch);
    flags.dryDirty = true;
    const name = esc(batch.name);
    if (batch.wetTrim) {
      const { n, g } = fill(batch, 'hand');
      toast(
        `${name}: ${g.toFixed(0)} g suszu w ${jarsText(n)} na regale. Wietrz słoiki codziennie przez 2 tygodnie.`,
      );
    } else {
      G.toTrim.push(batch);
      toast(`${name}: gałęzie zdjęte. Zanieś je na stół do trymowania przy suszarni.`);
    }
    host.renderModal();
  },

  trim(id: number, how: string) {
    const batch = G.toTrim.find((b) => b.id === id);
    if (!batch || !jarsOk(batch, how)) return;
    G.toTrim = G.toTrim.filter((b) => b !== batch);
    const { n, g, trim, rh } = fill(batch, how);
    const advice =
      rh > 66
        ? 'Susz był jeszcze wilgotny, więc wietrz słoik często!'
        : 'Wietrz słoik codziennie przez pierwsze 2 tygodnie.';
    toast(
      `Przycięto: ${esc(batch.name)}, ${g.toFixed(0)} g szczytów w ${jarsText(n)} i ${trim.toFixed(0)} g ścinek. ${advice}`,
    );
    host.renderModal();
  },

  jarsNeeded,

  burp(id?: number) {
    // The inner `burp` is the imported function for one jar, not this method, which is reachable
    // only through its object.
    for (const jar of G.inv.jars) if (id === undefined || jar.id === id) burp(jar);
    toast(id === undefined ? 'Przewietrzono wszystkie słoiki.' : 'Przewietrzono słoik.');
    host.renderModal();
  },

  boveda(id: number) {
    const jar = G.inv.jars.find((j) => j.id === id);
    // Written as a negated comparison so that a missing count is refused like zero.
    if (!jar || jar.boveda || !(G.inv.items.boveda > 0)) return;
    G.inv.items.boveda--;
    jar.boveda = true;
    toast('Włożono saszetkę Boveda 62%. Ten słoik nie wymaga już wietrzenia.');
    host.renderModal();
  },

  sellJar(id: number, grams: number) {
    const jar = G.inv.jars.find((j) => j.id === id);
    if (!jar || !(grams > 0)) return;
    // The least of what is asked for, what the jar holds and what the day still allows; outside
    // the career the last is infinite.
    const g = Math.min(grams, jar.g, wholesaleLeft());
    if (isKar() && g < 0.5) {
      toast(
        `Hurtownik bierze najwyżej ${KAR.wholeCap} g dziennie. Wróć jutro albo sprzedaj w gablocie.`,
        false,
      );
      return;
    }
    // `wholesaleLeft` above has already made this today's record.
    if (isKar() && G.whole) G.whole.g += g;
    const each = wholePrice(jar);
    const price = grosze(g * each);
    G.buds += price;
    jar.g -= g;
    G.sold += g;
    book('in', 'Susz', price, `${jar.name}: ${g.toFixed(0)} g po ${each.toFixed(1)} zł/g`, g, jar.name);
    // Less than a gram isn't kept as a jar: the crumbs join the trimmings and the jar becomes an
    // empty one again.
    if (jar.g < 1) {
      G.inv.trim += Math.max(0, jar.g);
      G.inv.jars = G.inv.jars.filter((j) => j !== jar);
      add(G.inv.items, 'jarEmpty');
    }
    flags.shelvesDirty = true;
    toast(`Sprzedano ${g.toFixed(0)} g za ${fmtB(price)}.`);
    host.renderModal();
  },
};

/** For testing: money, or a cured jar. */
export function cheat(what: number | 'jar'): void {
  if (what === 'jar') {
    // Picks among the first ten strains, so the table must have at least that many.
    const strain = STRAINS[Math.floor(Math.random() * 10)];
    G.inv.jars.push({
      id: nextId(),
      name: strain.name,
      strain: strain.id,
      g: JAR_G,
      thc: 20,
      q: 0.8,
      cure0: cal() - 20,
      cureQ: 1,
      terp: 0.95,
      rh: 60,
      mold: 0,
      cbn: 0.05,
    });
    host.itemsDirty();
    flags.shelvesDirty = true;
    toast(`🧪 Test: słoik ${esc(strain.name)} 50 g na regale w magazynie.`);
  } else if (what > 0) {
    earn(what, 'Test', 'Cheat do testów');
    toast(`🧪 Test: +${what.toLocaleString('pl-PL')} zł.`);
    host.renderTop();
  }
}
