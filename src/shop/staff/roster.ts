// Who works in the shop: candidates, hiring, dismissal, and a change of role.
import { oneOf } from '../../core/chance';
import { type Random, round } from '../../core/rng';
import type { StaffRole, WorkerRecord } from '../../core/sections';
import type { GameState } from '../../core/types';
import type { StaffContext } from '../staff';
import type { Bodies } from './bodies';
import { figureOf } from './figure';
import { type Pay, tens } from './pay';
import {
  FIGURES,
  NAMES,
  onShift,
  ROLE_KEYS,
  ROLES,
  SHIFT,
  shiftBegun,
  shiftOver,
  TRAITS,
  taken,
} from './roles';
import { staffOf } from './section';
import type { WorkerBody } from './worker';

/** For each role, every day. */
const CANDIDATES = 2;
/** A name that is in use is drawn again so many times. */
const TRIES = 20;

const NO_JOBS = { served: 0, watered: 0, jars: 0, tables: 0, sprays: 0 };

export type Roster = ReturnType<typeof createRoster>;

export function createRoster(
  { G, cal, hour, toast, esc }: StaffContext,
  { workers, remove, abort, setLabel, say }: Bodies,
  { today, pay }: Pay,
  clearTables: () => void,
  random: Random,
) {
  function draw(g: GameState, role: StaffRole, used: Set<string>): WorkerRecord {
    let name = oneOf(random, NAMES);
    for (let k = 0; k < TRIES && used.has(name); k++) name = oneOf(random, NAMES);
    used.add(name);
    const skill = round(0.45 + 0.55 * random(), 2);
    const [least, most] = ROLES[role].wage;
    const wage = tens(least + (most - least) * skill);
    const trait = oneOf(random, TRAITS);
    const model = Math.floor(FIGURES * random());
    return { id: g.seq++, role, name, skill, wage, trait, model };
  }

  /** Today's candidates. */
  function market(): WorkerRecord[] {
    const g = G();
    const d = today();
    if (g.staffMarket?.d !== d) {
      const used = new Set(staffOf(g).map(({ name }) => name));
      const list = ROLE_KEYS.flatMap((role) => Array.from({ length: CANDIDATES }, () => draw(g, role, used)));
      g.staffMarket = { d, list };
    }
    return g.staffMarket.list;
  }

  /** Nobody gets a colleague with their own face. */
  function unlikeOthers({ id, name, model = id }: WorkerRecord): number {
    const others = staffOf(G()).map(figureOf);
    while (others.includes(figureOf({ id, name, model }))) model++;
    return model % FIGURES;
  }

  const isHeld = (role: StaffRole) => staffOf(G()).some((rec) => rec.role === role);

  /** What the worker could do instead: the first role that nobody has. */
  const freeRole = ({ role }: WorkerRecord) => ROLE_KEYS.find((key) => key !== role && !isHeld(key));

  return {
    market,
    isHeld,
    freeRole,

    hire(id: number) {
      // Not today's: in a garden days may have passed since they were shown.
      const list = G().staffMarket?.list ?? [];
      const one = list.find((candidate) => candidate.id === id);
      if (!one) return;
      const { word } = ROLES[one.role];
      if (isHeld(one.role)) {
        toast(taken(ROLES[one.role]), false);
        return;
      }
      const d = today();
      staffOf(G()).push({
        ...one,
        model: unlikeOthers(one),
        hired: round(cal(), 3),
        paidTo: shiftOver(hour()) ? d : d - 1,
        stats: { ...NO_JOBS },
        today: { d },
      });
      list.splice(list.indexOf(one), 1);
      const when = onShift(hour()) ? 'Zaraz przyjdzie do lokalu.' : `Przyjdzie rano o ${SHIFT.from}.`;
      toast(`👋 ${esc(one.name)} zaczyna pracę (${word}, ${one.wage} zł/dzień). ${when}`);
    },

    fire(id: number) {
      const staff = staffOf(G());
      const rec = staff.find((one) => one.id === id);
      if (!rec) return;
      if ((rec.paidTo ?? today()) < today() && shiftBegun(hour())) pay(rec, 'wypłata za ostatni dzień');
      const body = workers.get(id);
      if (body) remove(body);
      staff.splice(staff.indexOf(rec), 1);
      toast(`${esc(rec.name)} kończy pracę. Pensja rozliczona.`);
    },

    moveRole(body: WorkerBody) {
      const { rec } = body;
      const role = freeRole(rec);
      if (!role) {
        say(body, '🤷 Wszystkie stanowiska zajęte.');
        return;
      }
      abort(body);
      const before = ROLES[rec.role].word;
      if (rec.role === 'kelner') clearTables();
      rec.role = role;
      rec.stats = { ...NO_JOBS, ...rec.stats };
      setLabel(body);
      const { word, way } = ROLES[role];
      say(body, `👍 OK, teraz ${word}!`);
      toast(
        `🔁 ${esc(rec.name)}: ${before} → ${word} (pensja bez zmian, ${rec.wage} zł/dzień). Idzie ${way}.`,
      );
    },
  };
}
