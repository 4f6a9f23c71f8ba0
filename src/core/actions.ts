// What the player does with pots and plants. Every action looks whether it can be done; one that can't leaves the
// game as it is, with a word why where the player could not know.
import { inspect, npkStrip, PESTS, TREAT_FX, treat } from './care';
import { counted } from './decimals';
import { applyEnv, zoneOf } from './env';
import { VIABLE } from './genetics';
import { harvestActions } from './harvest';
import { host } from './host';
import { POTS, SOILS } from './items';
import { LAYOUT } from './layout';
import { esc, toast } from './ledger';
import { sevOf } from './plant/diagnosis';
import { emptySpot, newPlant, ownSeedId, takeSeed } from './planting';
import { burp, jarNeedsBurp } from './post';
import { RNG } from './rng';
import { preDay } from './sex';
import { add, flags, G, nextId, plainFeed, takeOne } from './state';
import type { SpotRecord } from './types';
import { irrigate } from './watering';

export { addSeeds, newPlant, takeSeed } from './planting';

/**
 * Counts just the seeds that are not done; finished ones may lie there until they are planted.
 */
const PLATE = 8;
const INCUBATOR = 6;
/** Days that a clone takes to root, and as many it is old when it is planted. */
const ROOTING = 10;
/**
 * In days: plantClone grows the clone through them at once, in 140 steps of 0.1.
 */
const CLONE_AGE = 14;

const warn = (text: string) => toast(text, false);
const labelOf = (spot: number) => LAYOUT.spots[spot].label;
/**
 * A pot without soil is not enough. Planting actions ask this before they take anything from the
 * stock.
 */
const ready = ({ pot, soil, plant }: SpotRecord) => Boolean(pot && soil && !plant);
const owns = (key: string) => (G.inv.gadgets[key] ?? 0) > 0;

/** Applies a remedy where it works: traps in the whole zone. Gives the kinds cured, null when nothing was used. */
function applyRemedy(spot: number, remedy: string): string[] | null {
  // The plant is looked for first, so an empty place uses up no remedy. One piece is taken even
  // when it serves a whole zone.
  if (!G.spots[spot].plant || !takeOne(G.inv.items, remedy)) return null;
  const { zone } = LAYOUT.spots[spot];
  const places = G.spots.filter(
    ({ plant }, i) => i === spot || (remedy === 'sticky' && plant && LAYOUT.spots[i].zone === zone),
  );
  // A pest cured on several plants is named once. An empty list means that the remedy was used but
  // helped against nothing, which callers tell apart from null.
  return [...new Set(places.flatMap((s) => treat(s, remedy)))];
}

const potActions = {
  placePot(spot: number, key: string) {
    const record = G.spots[spot];
    if (record.pot) return;
    // The place is checked before this, because takeOne already removes the pot from the stock.
    if (!takeOne(G.inv.pots, key)) return warn('Nie masz takiej doniczki w magazynie.');
    record.pot = key;
    host.syncSpot(spot);
    toast(`Postawiono: ${POTS[key].name}.`);
  },

  removePot(spot: number) {
    const record = G.spots[spot];
    if (!record.pot || record.plant) return;
    // The key goes back into the stock before it is cleared from the record. Soil is not given
    // back.
    add(G.inv.pots, record.pot);
    record.pot = null;
    record.soil = null;
    host.syncSpot(spot);
    flags.shelvesDirty = true;
  },

  fillSoil(spot: number, key: string) {
    const record = G.spots[spot];
    if (!record.pot || record.soil) return;
    if (!takeOne(G.inv.soil, key)) return warn('Brak tej ziemi w magazynie.');
    record.soil = key;
    host.syncSpot(spot);
    toast(`Doniczka wypełniona: ${SOILS[key].name}.`);
  },

  plant(spot: number, stack: number) {
    // A stack that does not exist counts as empty. Both checks come before takeSeed, which takes
    // the seed out for good.
    if (!((G.inv.seeds[stack]?.n ?? 0) > 0) || !ready(G.spots[spot])) return;
    const seed = takeSeed(stack);
    const plant = newPlant(spot, seed);
    plant.germ = 4 + 3 * RNG();
    // Sown straight into soil, a seed has 0.93 of its viability: 0.94 gives about 0.874. On the
    // plate the full 0.94 counts.
    plant.dud = RNG() > (seed.viab ?? VIABLE) * 0.93;
    toast(
      `Posadzono: ${esc(seed.name)} w ${labelOf(spot)}. Kiełek wyjdzie z ziemi za ok. ${Math.round(plant.germ)} dni (jeśli nasiono jest zdrowe).`,
    );
  },

  germ(stack: number) {
    if (!((G.inv.seeds[stack]?.n ?? 0) > 0)) return;
    if (G.germ.filter(({ done }) => !done).length >= PLATE)
      return warn('Na talerzu mieści się 8 nasion naraz.');
    const seed = takeSeed(stack);
    const ok = RNG() < (seed.viab ?? VIABLE);
    const start = G.day;
    // A good seed is ready after 1 to 3 days, a bad one after 4.
    G.germ.push({ id: nextId(), seed, start, ready: start + (ok ? 1 + 2 * RNG() : 4), ok, done: false });
    flags.shelvesDirty = true;
    toast(
      `${esc(seed.name)}: nasiono moczy się w szklance, potem trafi na wilgotny ręcznik. Korzonek pojawi się za 1–3 dni.`,
    );
    host.renderModal();
  },

  plantSprout(spot: number, index: number) {
    const sprout = G.germ[index];
    if (!sprout?.done || !sprout.ok || !ready(G.spots[spot])) return;
    G.germ.splice(index, 1);
    // The sprout has its root already, so it needs 1.5 days instead of the 4 to 7 of a seed in
    // soil.
    newPlant(spot, sprout.seed).germ = 1.5;
    toast(`Posadzono kiełek ${esc(sprout.seed.name)} w ${labelOf(spot)}. Liścienie wyjdą za ok. 2 dni.`);
  },

  pollen(spot: number) {
    const { plant } = G.spots[spot];
    // Covers the empty place too, where the sex is undefined.
    if (plant?.sex !== 'M') return;
    if (plant.fDay < 10)
      return warn('Woreczki pyłkowe jeszcze się nie otworzyły. Poczekaj do ok. 10–14 dnia kwitnienia.');
    const { name, seed } = plant;
    // Stored before the place is emptied, with a copy of the genes that does not depend on the
    // plant.
    G.inv.pollen.push({ id: nextId(), name, gen: seed.gen, g: structuredClone(plant.g), day: G.day });
    emptySpot(spot);
    toast(
      `Zebrano pyłek ${esc(name)} do banku pyłku (w lodówce wytrzyma ok. 60 dni). Samiec usunięty. Zapylisz nim samicę w zakładce Genetyka.`,
    );
    host.closeModal();
  },

  nana(spot: number) {
    const { plant } = G.spots[spot];
    if (!plant?.herm) return;
    // The plant stays a hermaphrodite; the cut only holds until four days from now.
    plant.nanaCut = G.day + 4;
    toast('Wyskubano banany pęsetą. Wrócą za kilka dni, więc sprawdzaj roślinę i rozważ wcześniejszy zbiór.');
  },

  inspect(spot: number) {
    const record = G.spots[spot];
    const { plant } = record;
    if (!plant) return;
    const label = labelOf(spot);
    // Looks for pests before the messages on sex and bananas, but reports them last.
    const found = inspect(record, owns('loupe'));
    if (!plant.sexKnown && plant.day >= preDay(plant) && !plant.dud) {
      plant.sexKnown = true;
      if (plant.sex === 'M')
        warn(
          `♂ ${label}: w węzłach widać woreczki pyłkowe. To samiec! Usuń go albo zbierz pyłek, zanim zapyli samice.`,
        );
      else toast(`♀ ${label}: w węzłach widać białe włoski słupków. To samica.`);
    }
    // With a loupe the bananas are always seen and no chance is drawn; without one, six looks in
    // ten show them.
    if (plant.herm && !plant.hermKnown && (owns('loupe') || RNG() < 0.6)) {
      plant.hermKnown = true;
      warn(`🍌 ${label}: między kwiatami są banany! Roślina zrobiła się hermafrodytą ze stresu.`);
    }
    if (found.length) {
      const names = found.map((t) => `${PESTS[t].icon} ${PESTS[t].name}`).join(', ');
      warn(`Inspekcja ${label}: ${names}. Szczegóły w zakładce Zdrowie.`);
    } else if (record.issues?.some((issue) => !issue.found))
      toast('Coś tu nie gra, ale gołym okiem nic nie widać. Z lupą jubilerską zobaczysz więcej.');
    else toast(`Inspekcja ${label}: liście czyste, bez szkodników.`);
  },

  treat(spot: number, remedy: string) {
    const cured = applyRemedy(spot, remedy);
    // Null means that nothing was used, so there is nothing to tell. An empty list goes on to the
    // warning below.
    if (!cured) return;
    const done = `${TREAT_FX[remedy]}${remedy === 'sticky' ? ' w całej strefie' : ''}. `;
    if (cured.length)
      toast(`${done}Działa na: ${cured.map((t) => PESTS[t].name).join(', ')}. Za kilka dni problem zniknie.`);
    else warn(`${done}Ten środek nie pomaga na obecne problemy (albo roślina jest zdrowa).`);
  },

  strips(spot: number) {
    const record = G.spots[spot];
    const { plant } = record;
    if (!plant || !takeOne(G.inv.items, 'strips')) return;
    const npk = npkStrip(plant);
    // Stamped with the plant's age, not the day of the game.
    record.npk = { ...npk, day: plant.day };
    toast(`Pasek NPK: azot ${npk.N}, fosfor ${npk.P}, potas ${npk.K}, Ca/Mg ${npk.CaMg}.`);
  },

  flush(spot: number) {
    const record = G.spots[spot];
    const { plant } = record;
    if (!plant) return;
    // Nearly half of the nutrients are lost: 0.9 becomes 0.495. The water is set here directly
    // instead of through irrigate, so no mixture is used.
    plant.nStat *= 0.55;
    plant.water = 1;
    plant.wet += 0.8;
    record.feed = plainFeed();
    host.syncSpot(spot);
    toast('Przepłukano podłoże czystą wodą (3× objętość). Daj mu przeschnąć.');
  },

  clone(spot: number) {
    const { plant } = G.spots[spot];
    if (!plant) return;
    // The checks run in the order in which the player hears of them, and the gel is taken after
    // the last one, so a refusal costs nothing.
    if (!owns('incub')) return warn('Potrzebujesz inkubatora z pokrywą (sklep, Sprzęt).');
    // Rooted clones that wait to be planted take no room.
    if (G.inv.clones.filter((c) => c.ready > G.day).length >= INCUBATOR)
      return warn('Inkubator jest pełny (6 sadzonek). Poczekaj, aż się ukorzenią.');
    if (!(G.inv.items.gel > 0)) return warn('Potrzebujesz żelu do ukorzeniania (sklep, Nawozy i środki).');
    if (plant.fDay >= 0 || plant.day < 21)
      return warn('Sadzonki tnie się z rośliny w wegetacji, co najmniej 3-tygodniowej.');
    takeOne(G.inv.items, 'gel');
    // Cutting again does not add up, and a longer pause that already runs is not shortened.
    plant.pause = Math.max(plant.pause, 0.5);
    // A copy, so that the new id and name don't reach the mother's seed.
    const seed = {
      ...structuredClone(plant.seed),
      id: ownSeedId(),
      name: plant.name.endsWith(' (klon)') ? plant.name : `${plant.name} (klon)`,
    };
    // Kept beside the seed, because a new plant would otherwise draw its sex by chance.
    const { sex, sexKnown } = plant;
    G.inv.clones.push({ id: nextId(), seed, ready: G.day + ROOTING, sex, sexKnown });
    toast(
      `Sadzonka ${esc(plant.name)} jest w inkubatorze. Ukorzeni się za ok. 10 dni, potem posadzisz ją jak nasiono. Klon ma identyczne geny.`,
    );
  },

  plantClone(spot: number, index: number) {
    const clone = G.inv.clones[index];
    if (!clone || clone.ready > G.day || !ready(G.spots[spot])) return;
    G.inv.clones.splice(index, 1);
    const plant = newPlant(spot, clone.seed, clone.sex ?? 'F');
    plant.sexKnown = clone.sexKnown;
    // Without time to sprout, the steps below count as growth from the first one on.
    plant.germ = 0;
    const zone = zoneOf(spot);
    const { photo } = zone;
    // Lends the zone at least 18 hours of light, so the clone does not start to flower while it
    // grows. It must be set before applyEnv reads the zone. The zone's other plants are not
    // stepped meanwhile.
    zone.photo = Math.max(18, photo);
    for (let i = 0; i < CLONE_AGE * 10; i++) {
      // The surroundings are worked out anew once per simulated day, at every tenth step.
      if (i % 10 === 0) applyEnv(spot);
      plant.step(0.1);
    }
    // The zone gets its own hours back, and applyEnv has to follow so that the plant sees them
    // too: 12 hours in a flowering zone, not the lent 18.
    zone.photo = photo;
    applyEnv(spot);
    host.syncSpot(spot);
    toast(`Posadzono klona ${esc(clone.seed.name)} w ${labelOf(spot)}.`);
  },

  water(spot: number, withMix: boolean) {
    const record = G.spots[spot];
    if (!record.plant) return;
    irrigate(spot, withMix);
    host.syncSpot(spot);
    toast(withMix ? `Podlano mieszanką EC ${record.feed.ec.toFixed(1)}.` : 'Podlano czystą wodą.');
  },

  waterZone(zone: number, withMix: boolean) {
    let n = 0;
    G.spots.forEach(({ plant }, i) => {
      // Plants at 0.6 or more are left out, so a second click waters nobody twice.
      if (!plant || LAYOUT.spots[i].zone !== zone || plant.water >= 0.6) return;
      irrigate(i, withMix);
      host.syncSpot(i);
      n++;
    });
    toast(
      n
        ? `Podlano ${n} ${counted(n, 'roślinę', 'rośliny', 'roślin')} w strefie.`
        : 'Żadna roślina w strefie nie potrzebuje wody (podłoże > 60%).',
    );
  },

  trash(spot: number) {
    emptySpot(spot);
  },
};

/**
 * One flat table. On a shared name the harvest action would win, as it is spread last.
 */
export const A = { ...potActions, ...harvestActions };
export type ActionTable = typeof A;

/** The gardener does what the player does, without a message for every plant. */
export const staffCare = {
  water(spot: number, withMix: boolean) {
    if (!G.spots[spot].plant) return;
    irrigate(spot, withMix);
    host.syncSpot(spot);
  },
  inspect: (spot: number): string[] => (G.spots[spot].plant ? inspect(G.spots[spot], owns('loupe')) : []),
  // The first remedy in the pest's own order that is in stock; null for an unknown pest as well.
  cureFor: (pest: string): string | null =>
    PESTS[pest]?.cure.find((remedy) => G.inv.items[remedy] > 0) ?? null,
  pestName: (pest: string): string => PESTS[pest]?.name ?? pest,
  // Names the cures whether in stock or not, without the leading word of the message: "Oprysk
  // olejem neem" becomes "olejem neem".
  cureNames: (pest: string): string =>
    (PESTS[pest]?.cure ?? [])
      .map((remedy) => TREAT_FX[remedy].replace(/^(Oprysk|Zawieszenie) /, ''))
      .join(' albo '),
  // True means that a remedy was used up, even if it cured nothing.
  treat: (spot: number, remedy: string): boolean => applyRemedy(spot, remedy) !== null,
  ready(spot: number): boolean {
    const { plant } = G.spots[spot];
    return plant ? sevOf(plant) === 'ready' : false;
  },
  burpNeeded: (): boolean => G.inv.jars.some((jar) => jarNeedsBurp(jar, G.day)),
  // Opens just the jars that are due today and gives their number, so the caller can report it.
  burpAll(): number {
    const jars = G.inv.jars.filter((jar) => jarNeedsBurp(jar, G.day));
    for (const jar of jars) burp(jar);
    return jars.length;
  },
};
export type StaffCareAdapter = typeof staffCare;
