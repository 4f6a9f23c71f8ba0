// What the player does at the cactus rack: the place under the crosshair, and the keys that it offers.
import { type Camera, Vector3 } from 'three';
import { counted } from '../../core/decimals';
import { closest } from '../../player/crosshair';
import { hintText, keyLine } from '../../player/hint';
import type { NearHint } from '../../player/types';
import type { CactiContext, CactusBench } from '../cactus';
import { graftJob, SMALL } from './graft';
import { type Offers, plantHint, sizeTxt, trayHint } from './hint';
import { createKnife } from './knife';
import {
  type CactusPlant,
  type CactusTray,
  isTray,
  newPlant,
  newTray,
  seedlings,
  TRAY_SEEDS,
  water,
} from './plant';
import { type CactusRack, SLOTS } from './rack';
import { BY, floweringSize } from './species';
import type { CactusState } from './state';

const REACH = 1.8;
/** Cosines of the angle between the crosshair and a place that is aimed at. */
const CONE = { taken: 0.975, empty: 0.985 };
const MUTATION = 1 / 200;
/** Keys for which the player touches a plant, and what is done with water. */
const HANDS_ON = new Set(['E', 'R', 'X']);
const WATERING = new Set(['podlej', 'zrosz']);

/** A key, its label, and what it does; without a label it works unannounced. */
type Action = [key: string, label: string, run: () => void];

export function createCare(
  ctx: CactiContext,
  bench: CactusBench,
  rack: CactusRack,
  graftUI: (P: CactusPlant) => void,
) {
  const { st, build, done, env, mk, random, toggleWinter } = bench;
  const { esc } = ctx;
  const knife = createKnife(ctx, bench);
  const lookSlot = aiming(ctx.camera, bench, rack);

  const toWinter: Action = ['T', 'tryb zimowy', toggleWinter];

  /** The hint's keys as the shell wants them: E apart. */
  function near(text: string, actions: Action[]): NearHint {
    const key: Record<string, () => void> = {};
    let act: (() => void) | undefined;
    for (const [name, label, run] of actions) {
      const press = () => {
        if (label && HANDS_ON.has(name)) ctx.hand?.(WATERING.has(label) ? 'pour' : 'reach');
        run();
      };
      if (name === 'E') act = press;
      else key[`Key${name}`] = press;
    }
    return { text, act, key };
  }
  const labels = (actions: Action[]): Offers =>
    actions.filter(([, label]) => label).map(([key, label]) => [key, label]);

  function nearest(): NearHint | null {
    const state = st();
    const i = state ? lookSlot(state) : -1;
    if (!state || i < 0) return null;
    const P = state.slots[i];
    if (!P) return emptyPlace(state, i);
    if (isTray(P)) {
      const actions = tray(state, P, i);
      return near(trayHint(P, esc, labels(actions)), actions);
    }
    const actions = plant(state, P, i);
    return near(plantHint(P, env(), mk(), esc, labels(actions)), actions);
  }

  // An empty place

  function emptyPlace(state: CactusState, i: number): NearHint {
    const { big } = SLOTS[i];
    const { stock, seeds } = state;
    const fitting = stock.filter(({ s }) => (BY[s].g === 'tr') === big);
    const [first] = fitting;
    const sort = big ? undefined : Object.keys(seeds).find((s) => seeds[s] > 0);
    const actions: Action[] = [];
    if (first) {
      actions.push([
        'E',
        `wstaw ${esc(BY[first.s].name)} (${sizeTxt(first)})`,
        () => setOut(state, first, i),
      ]);
      if (fitting.length > 1)
        actions.push([
          'Q',
          `następna (${fitting.length})`,
          () => {
            stock.push(...stock.splice(stock.indexOf(first), 1));
          },
        ]);
    } else if (sort) actions.push(['E', 'wysiej nasiona (mini-szklarenka)', () => sow(state, sort, i)]);
    else actions.push(['E', '', () => done('Nie masz roślin ani nasion. Laptop → 🌵 Kaktusy.', false)]);
    actions.push(toWinter);

    const { winter, temp } = env();
    const about = [`W magazynie: ${stock.length} ${counted(stock.length, 'roślina', 'rośliny', 'roślin')}`];
    if (sort) about.push(`nasiona ${esc(BY[sort].name)}: ${seeds[sort]}`);
    about.push(`regał: ${winter ? '❄ tryb zimowy' : '☀ sezon'}`, `${Math.round(temp)}°C`);
    const buy = first || sort ? [] : ['Kup rośliny w laptopie: zakładka 🌵 Kaktusy'];
    return near(
      hintText(
        `🌵 Puste miejsce ${big ? 'na dużą donicę (San Pedro)' : 'na regale kaktusów'}`,
        about.join(' · '),
        ...buy,
        keyLine(labels(actions)),
      ),
      actions,
    );
  }

  function setOut({ slots, stock }: CactusState, P: CactusPlant, i: number) {
    stock.splice(stock.indexOf(P), 1);
    slots[i] = P;
    build();
    done(`${BY[P.s].name} stoi na regale. Podlewaj dopiero, gdy podłoże wyschnie.`);
  }

  function sow({ slots, seeds }: CactusState, s: string, i: number) {
    const n = Math.min(TRAY_SEEDS, seeds[s]);
    seeds[s] -= n;
    slots[i] = newTray(s, n, random);
    build();
    done(
      `Wysiane ${n} ${counted(n, 'nasiono', 'nasiona', 'nasion')} ${BY[s].name} pod pokrywką. Pierwsze 3 miesiące zraszaj (E), żeby nie wyschły.`,
    );
  }

  // Seedlings

  function tray(state: CactusState, T: CactusTray, i: number): Action[] {
    return [
      T.ready
        ? ['E', 'pikuj do doniczek (do magazynu)', () => prick(state, T, i)]
        : ['E', 'zrosz', () => done(water(T))],
      [
        'X',
        'wyrzuć',
        () => {
          state.slots[i] = null;
          build();
          done('Siewki wyrzucone.');
        },
      ],
      ['T', '', toggleWinter],
    ];
  }

  function prick({ slots, stock }: CactusState, T: CactusTray, i: number) {
    const n = seedlings(T);
    let mutants = 0;
    for (let k = 0; k < n; k++) {
      const mutant = T.mut === 1 && random() < MUTATION;
      if (mutant) mutants++;
      const s = mutant ? (random() < 0.5 ? 'var' : 'cri') : T.s;
      stock.push(newPlant(s, { age: T.age, d: 0.4 + 0.15 * random(), seed: T.seed + 7 * k }));
    }
    slots[i] = null;
    build();
    const few = counted(mutants, 'Jedna siewka jest', `${mutants} siewki są`, `${mutants} siewek jest`);
    const luck = mutants ? ` 🎉 ${few} mutacją: pstra albo grzebieniasta!` : '';
    done(`Spikowano ${n} ${counted(n, 'siewkę', 'siewki', 'siewek')} do małych doniczek (magazyn).${luck}`);
  }

  // A plant

  function plant(state: CactusState, P: CactusPlant, i: number): Action[] {
    const look: Action = ['F', P.dead ? '' : 'oględziny z lupą', () => inspect(P)];
    if (P.dead) return [['X', 'wyrzuć', () => putAway(state, P, i)], look, ['T', '', toggleWinter]];
    const actions: Action[] = [tend(state, P), look];
    const job = knife(P);
    if (job) actions.push(['R', job.label, job.run]);
    const graft = graftLabel(P, state);
    if (graft) actions.push(['G', graft, () => graftUI(P)]);
    actions.push(['X', 'do magazynu', () => putAway(state, P, i)], toWinter);
    return actions;
  }

  function tend(state: CactusState, P: CactusPlant): Action {
    const { name } = BY[P.s];
    const { fruit } = P;
    if (fruit?.ripe)
      return [
        'E',
        'zbierz owoc z nasionami',
        () => {
          state.seeds[P.s] = (state.seeds[P.s] ?? 0) + fruit.n;
          P.fruit = null;
          done(`${name}: ${fruit.n} ${counted(fruit.n, 'nasiono', 'nasiona', 'nasion')} do magazynu nasion.`);
        },
      ];
    if (P.flower > 0 && !fruit) {
      const mate = state.slots.find(
        (other): other is CactusPlant =>
          other !== null && other !== P && !isTray(other) && !other.dead && other.flower > 0,
      );
      const label = mate ? 'zapyl pędzelkiem (krzyżowo)' : 'zapyl własnym pyłkiem';
      return ['E', label, () => pollinate(P, mate)];
    }
    return ['E', 'podlej', () => done(`${name}: ${water(P)}`)];
  }

  function pollinate(P: CactusPlant, mate?: CactusPlant) {
    const { name } = BY[P.s];
    const many = () => 10 + Math.floor(21 * random());
    const n = mate ? many() : Math.floor(4 * random());
    if (n === 0) {
      done(`${name}: samopylenie się nie udało. Potrzebny drugi kwitnący pejotl.`, false);
      return;
    }
    P.fruit = { t: 0, n, ripe: false };
    if (mate) mate.fruit ??= { t: 0, n: many(), ripe: false };
    done(`${name}: zapylony. Owoc dojrzeje za ok. 2,5 miesiąca (2-3 dni gry).`);
  }

  function putAway({ slots, stock }: CactusState, P: CactusPlant, i: number) {
    slots[i] = null;
    if (!P.dead) stock.push(P);
    build();
    done(
      P.dead
        ? 'Martwa roślina wyrzucona.'
        : `Kaktus ${BY[P.s].name} odstawiony do magazynu (nie rośnie tam). Sprzedasz go w laptopie.`,
    );
  }

  /** The loupe finds pests before they show. */
  function inspect(P: CactusPlant) {
    const S = BY[P.s];
    const { pest, seen, rot, scars, dorm } = P;
    const found: string[] = [];
    for (const [kind, where] of PESTS) {
      if (pest[kind] <= 0.05) continue;
      seen[kind] = true;
      found.push(where);
    }
    if (rot > 0.15)
      found.push(rot > 0.45 ? 'miękka, ciemna podstawa: gnicie' : 'podstawa lekko szklista: za mokro');
    if (scars) found.push(`blizny: ${scars}`);
    const health = found.length ? `${found.join('; ')}. ` : 'zdrowy, bez szkodników. ';
    const grown =
      P.d >= floweringSize(S) ? 'dość duży, by kwitnąć po zimowym spoczynku' : 'jeszcze za mały na kwiaty';
    const ribs = S.g === 'lo' ? `Żeber ${S.look.ribs}, ${grown}.` : '';
    const rest = dorm > 0 ? ` Spoczynek tej zimy: ${dorm.toFixed(1)} mies.` : '';
    done(`${S.name}: ${health}${ribs}${rest}`, !found.length);
  }

  return { nearest };
}

const PESTS = [
  ['mb', 'wełnowce w zagłębieniach'],
  ['rm', 'wełnowce na korzeniach (wyjmujesz roślinę z doniczki)'],
] as const;

/** Empty when the plant can neither be grafted nor taken off its stock now. */
export function graftLabel(P: CactusPlant, state: CactusState): string {
  const { items } = state;
  if (BY[P.s].g !== 'lo' || P.dead || P.heal > 0 || P.root === 'degraft') return '';
  const { stock, again } = graftJob(P, state);
  if (!stock) return P.d >= 1.4 ? 'odszczep (ukorzeni się sam)' : '';
  if (again) return 'przeszczep na Trichocereus';
  if (items[stock] < 1 || P.d >= 4) return '';
  return P.d <= SMALL
    ? `zaszczep na Pereskiopsis (${items.pere} szt.)`
    : `zaszczep na pień Trichocereus (${items.trich} szt.)`;
}

/** Finds the place under the crosshair, or −1. */
function aiming(camera: Camera, bench: CactusBench, rack: CactusRack) {
  const spots = SLOTS.map((slot) => {
    const parent = rack.parentOf(slot);
    parent.updateWorldMatrix(true, false);
    const spot = parent.localToWorld(new Vector3(slot.x, slot.y, slot.z));
    spot.y += slot.big ? 0.3 : 0.06;
    return spot;
  });
  const placeOf = (i: number) => bench.views[i]?.wp ?? spots[i];

  return ({ slots }: CactusState): number => {
    const cone = (i: number) => (slots[i] ? CONE.taken : CONE.empty);
    return closest(camera, slots.keys(), placeOf, { reach: REACH, cone }) ?? -1;
  };
}
