// The player's talks with passers-by: a greeting, a tasting, perhaps a sale, a goodbye.
import { type Camera, Vector3 } from 'three';
import { oneOf } from '../../core/chance';
import { fmtB } from '../../core/ledger';
import type { Random } from '../../core/rng';
import type { JointRecord } from '../../core/sections';
import type { GameState } from '../../core/types';
import { OFF } from '../../district/frame';
import { facePt } from '../../district/people/acts';
import { hush } from '../../district/people/bubbles';
import { round3 } from '../roll/joint';
import type { StreetContext } from '../street';
import type { Fans } from './fans';
import { SAMPLE, type StreetGoods } from './goods';
import { SAYS, TASTED, titleOf, whoIs } from './people';
import type { StreetSmoke } from './smoke';
import { inTalk, type Passerby, statsOf, type TalkState } from './state';

/** Seconds that somebody waits for an offer, and for a goodbye after disliking it. */
const PATIENCE = { usual: 25, disliked: 6 };
const SMOKING = 5.5;
/** Milliseconds of the page's clock between two talks with the same person. */
const AGAIN = 120_000;
/** Metres from the player at which a talk ends. */
const LOST = 4.5;
/** A standing time in the city that no talk outlasts, and from which on it counts as such. */
const HELD = 999;
const HOLDS = 900;
/** By how much the same goods taste better to one than to the next, from worst to best. */
const TASTE = 0.22;

export type Talks = ReturnType<typeof createTalks>;

export function createTalks(
  ctx: StreetContext,
  { goods, fans, smoke }: { goods: StreetGoods; fans: Fans; smoke: StreetSmoke },
  random: Random,
) {
  const { G, D, sales, camera, toast, esc, stuff } = ctx;
  let partner: Passerby | null = null;

  const any = (lines: readonly string[]) => oneOf(random, lines);

  const say = D.bubble;

  function face(p: Passerby) {
    const { x, z } = eyeInCity(camera);
    facePt(p, x, z);
  }

  /** With somebody else, who goes on. */
  function leaveChat(p: Passerby) {
    const other = p.convo?.with;
    p.convo = undefined;
    p.convoGo = 0;
    if (other?.convo?.with !== p) return;
    other.convo = undefined;
    other.stop = 0.01;
    hush(other);
  }

  /** Still until the talk is over. */
  function hold(p: Passerby) {
    leaveChat(p);
    p.stop = HELD;
    p.idle = 'Idle_Loop';
    p.mv = 0;
    p.look = 0;
    face(p);
  }

  /** The talk is over; the other one nods and goes. */
  function release(p: Passerby, text?: string) {
    if (!p.tk || !inTalk(p)) return;
    if (text) say(p, text, 2.6);
    // Whoever is hurt has other things to do.
    if (!p.hurt) {
      p.stop = 2.6;
      p.idle = 'Yes';
    }
    p.tk.st = 'done';
    p.met = performance.now();
    if (partner === p) partner = null;
  }

  function greet(p: Passerby) {
    const g = G();
    if (!g || inTalk(p)) return;
    if (p.met !== undefined && performance.now() - p.met < AGAIN) {
      say(p, any(SAYS.again), 2);
      return;
    }
    statsOf(g).talks++;
    const { talks, budget, hello, refuse } = whoIs(p);
    if (random() > talks) {
      leaveChat(p);
      say(p, any(refuse), 2.6);
      p.met = performance.now();
      p.stop = 1.5;
      p.idle = 'Idle_No_Loop';
      face(p);
      return;
    }
    hold(p);
    const [low, high] = budget;
    p.tk = { st: 'hi', t: PATIENCE.usual, bud: Math.round(low + random() * (high - low)), sm: 0 };
    say(p, any(hello), 4);
    partner = p;
  }

  // Tasting

  function taste(p: Passerby, q: number, { name, strain }: { name: string; strain: number }, text: string) {
    Object.assign(p.tk as TalkState, { q, name, strain, st: 'smoke', sm: SMOKING });
    p.idle = 'Consume';
    say(p, text, 3);
    ctx.onChange();
    stuff.markDirty();
  }

  function giveJoint(p: Passerby) {
    const g = G();
    const joint = g && goods.joint(g);
    if (!joint || p.tk?.st !== 'hi') return;
    hand(g, joint);
    statsOf(g).gifts++;
    taste(p, joint.q * (0.85 + 0.25 * joint.roll) + 0.04, joint, any(SAYS.joint));
  }

  function giveSample(p: Passerby) {
    const g = G();
    const jar = g && goods.offered(g).jar;
    if (!jar || p.tk?.st !== 'hi') return;
    const q = sales?.trueQ(jar) ?? 0.6;
    jar.g = round3(jar.g - SAMPLE);
    statsOf(g).samples++;
    taste(p, q, jar, any(SAYS.sample));
  }

  function judge(p: Passerby, tk: TalkState) {
    const s = (tk.q ?? 0) + (random() - 0.5) * TASTE;
    const { likes } = whoIs(p);
    p.idle = 'Idle_Loop';
    tk.t = PATIENCE.usual;
    if (s >= likes) {
      const loved = s >= likes + 0.2;
      tk.st = 'liked';
      tk.lv = loved ? 2 : 1;
      say(p, any(loved ? TASTED.wow : TASTED.ok), 4.5);
      if (loved) p.idle = 'Yes';
      return;
    }
    tk.st = 'nope';
    tk.t = PATIENCE.disliked;
    p.idle = 'Idle_No_Loop';
    say(p, any(s < likes - 0.15 ? TASTED.bad : TASTED.meh), 4);
  }

  // Selling

  function earn(g: GameState, p: Passerby, zl: number, what: string, grams?: number, strain?: number) {
    g.buds += zl;
    ctx.book('in', 'Ulica', zl, `${titleOf(p).name}: ${what}`, grams, strain?.toString());
    statsOf(g).zl += zl;
    fans.win(g, p);
  }

  /** Works the offer out anew: the hint may be older than the stock. */
  function sellGrams(p: Passerby) {
    const g = G();
    const jar = g && goods.offered(g).jar;
    if (!jar || p.tk?.st !== 'liked') return;
    const { n, total } = goods.grams(g, p.tk);
    if (!n) {
      say(p, '😅 Nie mam tyle kasy…', 2.5);
      return;
    }
    jar.g = round3(jar.g - n);
    g.sold += n;
    statsOf(g).g += n;
    earn(g, p, total, `${n} g ${jar.name}`, n, jar.strain);
    toast(`💶 Ulica: ${n} g ${esc(jar.name)} za ${fmtB(total)}.`);
    ctx.onChange();
    stuff.markDirty();
    release(p, any(SAYS.boughtGrams));
  }

  function sellJoint(p: Passerby) {
    const g = G();
    const joint = g && goods.joint(g);
    if (!joint || p.tk?.st !== 'liked') return;
    const price = goods.jointPrice(joint);
    if (price > p.tk.bud) {
      say(p, '😅 Za drogo jak dla mnie…', 2.5);
      return;
    }
    hand(g, joint);
    const kind = joint.kind === 'cone' ? 'cone' : 'joint';
    earn(g, p, price, `${kind} ${joint.name}`);
    toast(`💶 Ulica: ${kind} ${esc(joint.name)} za ${fmtB(price)}.`);
    ctx.onChange();
    release(p, any(SAYS.boughtJoint));
  }

  return {
    /** Whom the player greeted last, while they talk. */
    get partner() {
      return partner;
    },
    greet,
    giveSample,
    giveJoint,
    sellGrams,
    sellJoint,
    invite(p: Passerby) {
      const g = G();
      if (!g || p.tk?.st !== 'liked') return;
      fans.win(g, p);
      release(p, any(SAYS.invited));
    },
    bye: (p: Passerby) => release(p, p.tk?.st === 'nope' ? 'Na razie.' : any(SAYS.bye)),
    emptyHanded: (p: Passerby) => say(p, 'No i? 🤷', 2),

    /** Metres over the ground from the player. */
    distance,

    /** Every frame for everybody, after the city has moved them. */
    tick(p: Passerby, dt: number) {
      const { tk } = p;
      if (!tk || !inTalk(p)) return;
      if (p.hurt) {
        release(p);
        return;
      }
      if (tk.st === 'smoke') {
        smoke.smoke(p, dt);
        tk.sm -= dt;
        if (tk.sm <= 0) judge(p, tk);
      } else {
        tk.t -= dt;
        if (tk.t <= 0) {
          release(p, tk.st === 'nope' ? undefined : any(SAYS.leaves));
          return;
        }
      }
      if (p.stop > 0 && p.stop < HOLDS) p.stop = HELD;
      if (distance(p) > LOST) release(p, 'No to cześć…');
    },
  };

  function distance({ o: { position } }: Passerby): number {
    const { x, z } = eyeInCity(camera);
    return Math.hypot(x - position.x, z - position.z);
  }
}

function hand({ inv: { joints = [] } }: GameState, joint: JointRecord) {
  joints.splice(joints.indexOf(joint), 1);
}

const eye = new Vector3();

/** Overwritten by the next call. */
export const eyeInCity = (camera: Camera): Vector3 => camera.getWorldPosition(eye).sub(OFF);
