// The gardener: tells what can be harvested, airs the jars, sprays, waters, and looks for pests.
import type { Plant } from '../../core/plant';
import { createSeldom } from '../../core/seldom';
import type { StaffContext } from '../staff';
import type { Say } from './bodies';
import { count, marksOf, type Pay } from './pay';
import { rackStand } from './routes';
import { configOf } from './section';
import type { Plan, Stand, WorkerBody } from './worker';

/** Moisture: below the first a plant is watered, above the second it has had enough meanwhile, and below the last it cannot wait. */
const THIRSTY = 0.42;
const ENOUGH = 0.6;
const WILTING = 0.16;
/** Weaker pests are left alone. */
const WORTH_SPRAYING = 0.02;
/** Plant days: pests come from this age on, and this is how often it is looked for them. */
const OLD_ENOUGH = 10;
const LOOK_EVERY = 2;
const NEVER = -9;

interface Potted {
  i: number;
  plant: Plant;
}

/** Ripe and not past it. What else is wrong with the plant does not change that it should be harvested. */
const isRipe = (plant: Plant) =>
  plant.diagnose().some(([level, title]) => level === 'good' && title.startsWith('Gotowa'));

export function createGardener(ctx: StaffContext, say: Say, { today, bump }: Pay) {
  const { G, W, care, toast, esc } = ctx;
  const seldom = createSeldom();

  function plants(): Potted[] {
    return G().spots.flatMap(({ plant }, i) => (plant && !plant.harvested ? [{ i, plant }] : []));
  }

  /** Before the tents. */
  const standAt = (i: number): Stand => ({ go: { x: W.spots[i].pos.x, z: -2.15 }, face: Math.PI });
  const needsWater = ({ i, plant }: Potted, below: number) =>
    plant.water < below && !G().zones[W.spots[i].zone].gad.drip;

  function water(body: WorkerBody, i: number) {
    care.water(i, configOf(G()).feed);
    bump(body, 'watered');
  }

  function spray(body: WorkerBody, all: Potted[]): Plan | null {
    const name = esc(body.rec.name);
    for (const { i } of all) {
      for (const { t, sev, found, treated } of G().spots[i].issues ?? []) {
        if (!found || treated > 0 || sev < WORTH_SPRAYING) continue;
        const item = care.cureFor(t);
        if (item) {
          return [
            standAt(i),
            {
              act: 2.6,
              clip: 'Farm_Harvest',
              fn() {
                if (!care.treat(i, item)) return;
                count(body.rec, 'sprays');
                say(body, '💨 Oprysk');
              },
            },
          ];
        }
        const marks = marksOf(body.rec, today());
        const mark = `${i}:${t}`;
        if (marks[mark] || !seldom(mark)) continue;
        marks[mark] = true;
        say(body, '⚠️ Brak środka!');
        toast(
          `🌱 ${name}: ${care.pestName(t)} na ${W.spots[i].label}, a w magazynie nie ma środka (${care.cureNames(t)}). Zamów w laptopie.`,
          false,
        );
      }
    }
    return null;
  }

  function quench(body: WorkerBody, all: Potted[]): Plan | null {
    const thirsty = all.filter((one) => needsWater(one, THIRSTY));
    if (!thirsty.length) return null;
    const { i } = thirsty.reduce((a, b) => (b.plant.water < a.plant.water ? b : a));
    return [
      standAt(i),
      {
        act: 2.2,
        clip: 'Farm_Watering',
        fn() {
          const { plant } = G().spots[i];
          if (plant && !plant.harvested && plant.water < ENOUGH) water(body, i);
        },
      },
    ];
  }

  function inspect(body: WorkerBody, all: Potted[]): Plan | null {
    const seen = (i: number) => G().spots[i].lastInspect ?? NEVER;
    const due = all.filter(({ i, plant }) => plant.day >= OLD_ENOUGH && plant.day - seen(i) > LOOK_EVERY);
    if (!due.length) return null;
    const { i } = due.reduce((a, b) => (seen(b.i) < seen(a.i) ? b : a));
    return [
      standAt(i),
      {
        act: 1.6,
        clip: 'PickUp_Table',
        fn() {
          const found = care.inspect(i);
          if (!found.length) return;
          say(body, '🔍 Szkodniki!');
          const names = found.map(care.pestName).join(', ').toLowerCase();
          const soon = found.some(care.cureFor) ? ' Zaraz pryskam.' : '';
          const name = esc(body.rec.name);
          const { label } = W.spots[i];
          // All others are many by name.
          const isOne = found.join() === 'mildew';
          toast(
            isOne
              ? `🌱 ${name}: na ${label} jest ${names}.${soon}`
              : `🌱 ${name}: na ${label} są ${names}.${soon}`,
            false,
          );
        },
      },
    ];
  }

  function announce({ rec }: WorkerBody, all: Potted[]) {
    for (const { i, plant } of all) {
      if (plant._readyTold || !isRipe(plant)) continue;
      plant._readyTold = true;
      toast(
        `🌱 ${esc(rec.name)}: ${esc(plant.name)} na ${W.spots[i].label} nadaje się do zbioru. Zbiór zostawiam tobie.`,
      );
    }
  }

  function air(body: WorkerBody): Plan | null {
    if (!care.burpNeeded()) return null;
    return [
      rackStand(W.shelf),
      {
        act: 3,
        fn() {
          const n = care.burpAll();
          if (n) say(body, `🫙 Przewietrzone: ${n}`);
        },
      },
    ];
  }

  return {
    gardenTask(body: WorkerBody): Plan | null {
      const all = plants();
      announce(body, all);
      // A room full of plants always wants something, and a jar that has gone mouldy is lost.
      return air(body) ?? spray(body, all) ?? quench(body, all) ?? inspect(body, all);
    },

    /** What would not live until somebody comes with the can gets its water at once. */
    rescue(body: WorkerBody) {
      for (const one of plants()) if (needsWater(one, WILTING)) water(body, one.i);
    },
  };
}
