// Pests and diseases of a pot: how they come and grow, how they are found and fought, and what shows over the pot.
import type { Plant } from './plant';
import type { Random } from './rng';
import type { NpkLevel, NpkReading, PestIssue, PlantEnv, SpotRecord, StatusIcon, ZoneRecord } from './types';

export interface Pest {
  name: string;
  icon: string;
  /** Remedies, keys of `TREATMENTS`. */
  cure: readonly string[];
  hint: string;
}

export const PESTS: Readonly<Record<string, Pest>> = {
  mites: {
    name: 'Przędziorki',
    icon: '🕷️',
    cure: ['neem', 'soap'],
    hint: 'Drobne jasne kropki na liściach, pod spodem delikatne pajęczynki.',
  },
  aphids: {
    name: 'Mszyce',
    icon: '🐜',
    cure: ['soap', 'neem'],
    hint: 'Skupiska małych zielonych owadów przy nerwach, lepki nalot.',
  },
  thrips: {
    name: 'Wciornastki',
    icon: '🦟',
    cure: ['neem', 'sticky'],
    hint: 'Srebrzyste smugi i czarne kropeczki na górnej stronie liści.',
  },
  caterp: {
    name: 'Gąsienice',
    icon: '🐛',
    cure: ['bt'],
    hint: 'Wygryzione dziury w liściach i ciemne odchody, mogą wejść w szczyty.',
  },
  gnats: {
    name: 'Ziemiórki',
    icon: '🪰',
    cure: ['sticky'],
    hint: 'Małe czarne muszki nad mokrą ziemią, larwy podgryzają korzenie.',
  },
  mildew: {
    name: 'Mączniak',
    icon: '🍄',
    cure: ['sulfur'],
    hint: 'Biały, mączny nalot na liściach. Lubi wilgoć i słaby przewiew.',
  },
};

/** What was done, by remedy. */
export const TREAT_FX: Readonly<Record<string, string>> = {
  neem: 'Oprysk olejem neem',
  soap: 'Oprysk mydłem potasowym',
  bt: 'Oprysk Bacillus (BT)',
  sticky: 'Zawieszenie tablic lepowych',
  sulfur: 'Oprysk sodą',
};

/** Days that a remedy works. */
const TREATED = 6;
/** Until this age pests neither come nor do harm. */
const FREE_DAYS = 10;
/** Severity at which an issue is over. */
const GONE = 0.004;

/** Daily chance of each kind, in the order in which they are drawn. */
const ARISE: [kind: string, chance: number][] = [
  ['mites', 0.012],
  ['aphids', 0.01],
  ['thrips', 0.008],
  ['caterp', 0.006],
  ['gnats', 0.018],
  ['mildew', 0.012],
];

const platform: Random = () => Math.random();

/** `dt` days in a pot. Gives the kinds that arose. */
export function pestTick(
  spot: SpotRecord,
  zone: ZoneRecord,
  env: PlantEnv,
  dt: number,
  random: Random = platform,
): string[] {
  const { plant } = spot;
  if (!plant || plant.harvested || plant.day < FREE_DAYS) return [];
  spot.issues ??= [];
  const arisen = arise(plant, spot.issues, zone, env, dt, random);
  for (const kind of arisen) spot.issues.push(newIssue(kind));
  for (const issue of spot.issues) develop(issue, dt);
  spot.issues = spot.issues.filter(({ sev }) => sev > GONE);
  harm(plant, spot.issues);
  return arisen;
}

export const newIssue = (t: string): PestIssue => ({ t, sev: 0.03, found: false, treated: 0 });

/** The kinds that come over a plant now. */
function arise(
  plant: Plant,
  issues: PestIssue[],
  zone: ZoneRecord,
  env: PlantEnv,
  dt: number,
  random: Random,
): string[] {
  const arisen: string[] = [];
  const { carbon, dehum } = zone.gad;
  const pestResist = 0.5 + (carbon ? 0.3 : 0);
  const mouldResist = 0.5 + (carbon ? 0.15 : 0) + (dehum ? 0.5 : 0) - Math.max(0, (env.rh - 60) / 40);

  for (const [kind, base] of ARISE) {
    if (kind === 'gnats' && plant.water <= 0.7) continue;
    if (kind === 'mildew' && plant.fDay < 0) continue;
    const c = base * (kind === 'mildew' ? 1.3 - mouldResist : 1.2 - pestResist);
    if (random() < 1 - (1 - c) ** dt && !issues.some(({ t }) => t === kind)) arisen.push(kind);
  }
  return arisen;
}

function develop(issue: PestIssue, dt: number) {
  if (issue.treated > 0) {
    issue.treated = Math.max(0, issue.treated - dt);
    issue.sev = Math.max(0, issue.sev - 0.35 * dt);
  } else issue.sev = Math.min(1, issue.sev + (issue.t === 'mildew' ? 0.07 : 0.08) * dt);
}

function harm(plant: Plant, issues: PestIssue[]) {
  plant.pestDmg = 0;
  plant.mildew = 0;
  for (const { t, sev } of issues) {
    if (t === 'mildew') plant.mildew = sev;
    else plant.pestDmg += 0.6 * sev;
  }
}

/** A look at the leaves; with the loupe nothing stays hidden. Gives the kinds found now. */
export function inspect(spot: SpotRecord, loupe: boolean, random: Random = platform): string[] {
  const found: string[] = [];
  for (const issue of spot.issues ?? []) {
    if (issue.found || !(loupe || issue.sev > 0.12 || random() < 0.5)) continue;
    issue.found = true;
    found.push(issue.t);
  }
  spot.lastInspect = spot.plant?.day ?? 0;
  return found;
}

/** Applies a remedy to the pot. Gives the kinds that it cures. */
export function treat(spot: SpotRecord, remedy: string): string[] {
  const cured = (spot.issues ?? []).filter(({ t }) => PESTS[t]?.cure.includes(remedy));
  for (const issue of cured) {
    issue.treated = TREATED;
    issue.found = true;
  }
  if (spot.plant && remedy !== 'sticky') spot.plant.pause = Math.max(spot.plant.pause, 0.3);
  return cured.map(({ t }) => t);
}

const level = (v: number): NpkLevel => (v < 0.55 ? 'niski' : v > 1.35 ? 'wysoki' : 'dobry');

/** Reads a test strip in a plant's pot. */
export function npkStrip(plant: Plant): Omit<NpkReading, 'day'> {
  const { pk = 1, cm } = plant.env;
  return {
    N: level(plant.nStat),
    P: level(pk * (plant.fDay >= 0 ? 1 : 1.1)),
    K: level(pk * 0.95 + 0.05),
    CaMg: cm ? 'dobry' : 'niski',
  };
}

/** What the player should know about a pot, the most important first. */
export function statusIcons(spot: SpotRecord): StatusIcon[] {
  const { plant, issues = [] } = spot;
  if (!plant || plant.harvested) return [];
  if (plant.dud && plant.day >= plant.germ) return [['🥀', 'warn', 'Nasiono nie wykiełkowało']];

  const icons: StatusIcon[] = [];
  const add = (...icon: StatusIcon) => icons.push(icon);
  const { env, f, R, water, fDay } = plant;
  const { lock = 0, burn = 0 } = env;
  const male = plant.sex === 'M';

  if (male && plant.sexKnown) {
    if (fDay >= 14) add('♂', 'crit', 'Samiec sypie pyłek!');
    else add('♂', 'warn', 'Samiec');
  }
  if (plant.herm && plant.hermKnown) add('🍌', 'warn', 'Hermafrodyta');
  if (male && !plant.sexKnown && fDay >= 8) add('❓', 'warn', 'Dziwne kwiaty, obejrzyj węzły');
  if (lock > 0.25) add('⚗️', 'warn', 'Złe pH, blokada składników');
  if (water < 0.22) add('💧', 'crit', 'Przesuszona, podlej');
  else if (water < 0.35 && !env.auto) add('💧', 'warn', 'Ziemia przesycha');
  if (plant.wet > 3) add('🌊', 'warn', 'Przelana');
  if (f.def > 0.15 && R <= 0.8) add('🧪', 'warn', 'Niedobór azotu');
  if (f.tox > 0.15) add('🔥', 'warn', 'Przenawożona');
  if (burn > 0) add('☀️', 'crit', 'Lampa za nisko');

  for (const { t, sev, found } of issues)
    if (found) add(PESTS[t].icon, sev > 0.5 ? 'crit' : 'warn', PESTS[t].name);
  if (issues.some(({ found, sev }) => !found && sev > 0.35))
    add('❓', 'warn', 'Coś jest nie tak, obejrzyj liście');

  if (!male && R >= 0.9) {
    if (R < 1.25) add('✂️', 'good', 'Gotowa do zbioru');
    else add('✂️', 'warn', 'Przejrzała, zbierz');
  }
  return icons;
}
