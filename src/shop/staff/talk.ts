// The player's conversation with a worker, and what the crosshair shows of workers.
import { Vector3 } from 'three';
import { oneOf } from '../../core/chance';
import type { Random } from '../../core/rng';
import type { WorkerRecord } from '../../core/sections';
import { facing } from '../../player/crosshair';
import { hintText, keyText as key } from '../../player/hint';
import type { NearHint } from '../../player/types';
import type { StaffContext } from '../staff';
import type { Bodies } from './bodies';
import { bonusOf, boosted, doneToday, type Job, type Pay, raisedLately, raiseOf, speedOf } from './pay';
import { ROLES } from './roles';
import type { Roster } from './roster';
import type { WorkerBody } from './worker';

/** Milliseconds within which the second press means it. */
const SURE = 4000;
/** And those within which it is the second half of a double press, and means nothing. */
const DOUBLE = 500;
/** The aim goes for the chest. */
const CHEST = 1.2;
const AIM = { from: 0.3, to: 4, wide: 0.45 };

const HELLO = ['🙂 Tak, szefie?', '🙂 Słucham?', '🙂 Coś się stało?'];
const BYE = ['👋 Wracam do pracy.', '👍 Jasne.'];

const COUNTS: Record<WorkerRecord['role'], [words: string, job: Job]> = {
  kasjer: ['obsłużeni dziś:', 'served'],
  ogrodnik: ['podlane dziś:', 'watered'],
  magazynier: ['słoiki do gablot dziś:', 'jars'],
  kelner: ['dokładki przy stolikach dziś:', 'tables'],
};

export function todayTxt(rec: WorkerRecord, day: number): string {
  const [words, job] = COUNTS[rec.role];
  return `${words} ${doneToday(rec, job, day)}`;
}

const chest = new Vector3();
const chestOf = ({ o }: WorkerBody) => (o.visible ? chest.copy(o.position).setY(o.position.y + CHEST) : null);

export function createTalk(
  { camera, cal, esc }: StaffContext,
  { workers, say }: Bodies,
  { today, bonus, raise }: Pay,
  { freeRole, moveRole, fire }: Roster,
  random: Random,
) {
  /** The page's clock when the last talk began. */
  let began = 0;

  function partner(): WorkerBody | null {
    for (const body of workers.values()) if (body.talk) return body;
    return null;
  }

  function endTalk(body: WorkerBody) {
    body.talk = false;
    body.fireArm = 0;
  }

  function takeLeave(body: WorkerBody) {
    endTalk(body);
    say(body, oneOf(random, BYE), 2);
  }

  function startTalk(body: WorkerBody) {
    began = performance.now();
    const before = partner();
    if (before) endTalk(before);
    body.talk = true;
    body.fireArm = 0;
    say(body, oneOf(random, HELLO), 2.5);
  }

  const isArmed = ({ fireArm }: WorkerBody) => fireArm > 0 && performance.now() - fireArm <= SURE;

  function fireW(body: WorkerBody) {
    if (!isArmed(body)) {
      body.fireArm = performance.now();
      say(body, '😟 Szefie… na pewno?');
      return;
    }
    if (performance.now() - body.fireArm < DOUBLE) return;
    endTalk(body);
    say(body, '😢 Szkoda… powodzenia.');
    fire(body.rec.id);
  }

  function conversation(body: WorkerBody): NearHint {
    const { rec } = body;
    const now = cal();
    const gift = boosted(rec, now);
    const free = freeRole(rec);
    const speed = Math.round(100 * speedOf(rec, now));
    const title = `💬 ${esc(rec.name)} · ${ROLES[rec.role].word} · ${rec.wage} zł/dzień · szybkość ${speed}%${gift ? ' 🎁' : ''}`;
    const offers = [
      key('E', `premia ${gift ? '(już ma)' : `${bonusOf(rec)} zł`}`),
      key('F', `podwyżka ${raisedLately(rec, now) ? '(za tydzień)' : `+${raiseOf(rec)} zł/dzień`}`),
      key('G', free ? `zmień na: ${ROLES[free].word}` : 'zmiana stanowiska (brak wolnych)'),
    ];
    const ends = [key('X', isArmed(body) ? 'potwierdź zwolnienie' : 'zwolnij'), key('Q', 'koniec rozmowy')];
    return {
      text: hintText(title, offers.join(' · '), ends.join(' · ')),
      act() {
        if (performance.now() - began > DOUBLE) bonus(body);
      },
      key: {
        KeyF: () => raise(body),
        KeyG: () => moveRole(body),
        KeyX: () => fireW(body),
        KeyQ: () => takeLeave(body),
      },
    };
  }

  return {
    endTalk,
    takeLeave,
    get talking() {
      return partner() !== null;
    },

    nearest(): NearHint | null {
      const inTalk = partner();
      if (inTalk) return conversation(inTalk);
      const body = facing(camera, workers.values(), chestOf, AIM);
      if (!body) return null;
      const { rec } = body;
      const { icon, word } = ROLES[rec.role];
      return {
        text: hintText(
          `${icon} ${esc(rec.name)} · ${word}`,
          `${status(body, esc)} · ${todayTxt(rec, today())} · ${rec.wage} zł/dzień`,
          key('E', 'zagadaj'),
        ),
        act: () => startTalk(body),
      };
    },
  };
}

/** What somebody is doing, as markup. */
export function status({ rec, talk, leaving, jar, cur }: WorkerBody, esc: StaffContext['esc']): string {
  if (talk) return 'rozmawia z tobą';
  if (leaving) return 'idzie do domu';
  if (jar) return `niesie słoik ${esc(jar.name)}`;
  if (cur) return 'go' in cur ? 'w drodze' : 'pracuje';
  return ROLES[rec.role].post;
}
