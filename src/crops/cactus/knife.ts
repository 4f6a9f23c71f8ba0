// What the knife does to a cactus, or the brush with alcohol: the first job that the plant calls for.
import type { CactiContext, CactusBench } from '../cactus';
import { type CactusPlant, newPlant } from './plant';
import { BY } from './species';

interface Job {
  label: string;
  run(): void;
}

const CATEGORY = 'Kaktusy';
/** cm: branches, and columns without any, from which cuttings are taken. */
const BRANCH = 25;
const COLUMN = 45;

export function createKnife({ money }: Pick<CactiContext, 'money'>, bench: CactusBench) {
  const { st, build, done, random } = bench;

  const pay = (amount: number, note: string) => {
    const paid = money.spend(amount, CATEGORY, note);
    if (!paid) done('Brak pieniędzy.', false);
    return paid;
  };

  function cutRot(P: CactusPlant) {
    const { name, g } = BY[P.s];
    if (g === 'lo') P.d = Math.max(0.3, 0.72 * P.d);
    P.scars++;
    P.cond = Math.max(0.3, P.cond - 0.12);
    // A graft that heals still has to take, and a plant off its stock to root.
    const healKind = P.heal > 0 ? P.healKind : 'cut';
    Object.assign(P, { rot: 0, rotWarn: false, heal: Math.max(2, P.heal), healKind, moist: 0 });
    done(
      `${name}: wycięta zgnilizna do zdrowej tkanki. Teraz 2 miesiące bez wody: rana zaschnie i roślina się ukorzeni.`,
    );
  }

  function brush(P: CactusPlant) {
    if (!pay(1, 'Alkohol izopropylowy')) return;
    P.pest.mb = 0;
    P.seen.mb = false;
    done(`${BY[P.s].name}: wełnowce zebrane pędzelkiem z alkoholem. Sprawdź za kilka dni (F).`);
  }

  function repot(P: CactusPlant) {
    if (!pay(6, 'Świeże podłoże i doniczka')) return;
    P.pest.rm = 0;
    P.seen.rm = false;
    P.moist = 0;
    done(`${BY[P.s].name}: korzenie umyte, roślina w świeżym mineralnym podłożu.`);
  }

  /** To the store, where it waits for its roots. */
  function keep(P: CactusPlant, months: number) {
    Object.assign(P, { heal: months, healKind: 'cutting', moist: 0 });
    st()?.stock.push(P);
    build();
  }

  function takeCutting(P: CactusPlant) {
    const { L = 0, br = [] } = P;
    let length = Math.min(30, L - 15);
    if (br.length) {
      length = Math.max(...br);
      br.splice(br.indexOf(length), 1);
    } else {
      P.L = L - length;
      P.br = random() < 0.6 ? [0.3, 0.2] : [0.3];
    }
    const cm = Math.round(length);
    const seed = P.seed + 17 + Math.floor(1e5 * random());
    keep(newPlant(P.s, { L: cm, cond: P.cond, seed }, random), 1.5);
    done(
      `${BY[P.s].name}: ucięta sadzonka ${cm} cm (do magazynu). Ukorzeni się po ok. 1,5 miesiąca od posadzenia, a z pnia wyrosną nowe pędy.`,
    );
  }

  function takePup(P: CactusPlant) {
    P.heads--;
    const pup = { d: Math.max(0.8, 0.35 * P.d), age: Math.max(12, 0.3 * P.age), seed: P.seed + 31 * P.heads };
    keep(newPlant(P.s, pup, random), 2);
    done(`${BY[P.s].name}: odrost odcięty (do magazynu). Ukorzeni się po ok. 2 miesiącach.`);
  }

  const canBeCut = ({ s, L = 0, br = [] }: CactusPlant) =>
    BY[s].g === 'tr' && (br.length ? Math.max(...br) >= BRANCH : L >= COLUMN);

  const JOBS: [when: (P: CactusPlant) => boolean, label: string, run: (P: CactusPlant) => void][] = [
    [({ rot }) => rot > 0.35, 'wytnij zgniliznę', cutRot],
    [({ pest, seen }) => pest.mb > 0.2 && seen.mb, 'oczyść z wełnowców (1 zł)', brush],
    [({ pest, seen }) => pest.rm > 0.2 && seen.rm, 'umyj korzenie i przesadź (6 zł)', repot],
    [canBeCut, 'utnij sadzonkę', takeCutting],
    [({ heads }) => heads > 1, 'odetnij odrost', takePup],
  ];

  /** None for a dead plant, and for one that lacks nothing and has nothing to spare. */
  return function knife(P: CactusPlant): Job | null {
    const job = P.dead ? undefined : JOBS.find(([when]) => when(P));
    return job ? { label: job[1], run: () => job[2](P) } : null;
  };
}
