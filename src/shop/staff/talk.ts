// The player's conversation with a worker, and what the crosshair shows of workers.
import { Vector3 } from 'three';
import { oneOf } from '../../core/chance';
import type { Random } from '../../core/rng';
import type { WorkerRecord } from '../../core/sections';
import { hintText, keyText as key } from '../../player/hint';
import { behindWall } from '../../player/sight';
import type { NearHint } from '../../player/types';
import type { StaffContext } from '../staff';
import type { Bodies } from './bodies';
import { bonusOf, boosted, doneToday, type Job, type Pay, raisedLately, raiseOf, speedOf } from './pay';
import { ROLES } from './roles';
import type { Roster } from './roster';
import type { WorkerBody } from './worker';

/** Milliseconds within which the second press means it. */
const SURE = 4000;
/** The aim goes for the chest. */
const CHEST = 1.2;
const REACH = { from: 0.3, to: 4 };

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

export function createTalk(
  { camera, cal, esc }: StaffContext,
  { workers, say }: Bodies,
  { today, bonus, raise }: Pay,
  { freeRole, moveRole, fire }: Roster,
  random: Random,
) {
  const eye = new Vector3();
  const ahead = new Vector3();
  const chest = new Vector3();

  /** Who stands under the crosshair. */
  function look(): WorkerBody | null {
    camera.getWorldPosition(eye);
    camera.getWorldDirection(ahead);
    let nearest: WorkerBody | null = null;
    let least = REACH.to;
    for (const body of workers.values()) {
      if (!body.o.visible) continue;
      chest.copy(body.o.position);
      chest.y += CHEST;
      if (behindWall(eye, chest)) continue;
      const t = chest.sub(eye).dot(ahead);
      if (t < REACH.from || t > least) continue;
      if (chest.addScaledVector(ahead, -t).length() > 0.45 + 0.06 * t) continue;
      nearest = body;
      least = t;
    }
    return nearest;
  }

  function partner(): WorkerBody | null {
    for (const body of workers.values()) if (body.talk) return body;
    return null;
  }

  function endTalk(body: WorkerBody) {
    body.talk = false;
    body.fireArm = 0;
  }

  function startTalk(body: WorkerBody) {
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
      act: () => bonus(body),
      key: {
        KeyF: () => raise(body),
        KeyG: () => moveRole(body),
        KeyX: () => fireW(body),
        KeyQ() {
          endTalk(body);
          say(body, oneOf(random, BYE), 2);
        },
      },
    };
  }

  return {
    endTalk,
    get talking() {
      return partner() !== null;
    },

    nearest(): NearHint | null {
      const inTalk = partner();
      if (inTalk) return conversation(inTalk);
      const body = look();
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
