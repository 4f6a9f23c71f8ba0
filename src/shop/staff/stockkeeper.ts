// The stock-keeper: brings jars from the storage into the display cases, the best first, and fills the drinks machines.
import { Vector3 } from 'three';
import { clamp } from '../../core/rng';
import type { JarRecord, XYZ } from '../../core/types';
import { OFF } from '../../district/frame';
import { rounded } from '../../player/carry/pose';
import { createPlaces } from '../places';
import { isFresh } from '../sales/quality';
import type { StaffContext } from '../staff';
import type { Bodies } from './bodies';
import { count, marksOf, type Pay } from './pay';
import { local, POST, rackStand } from './routes';
import { configOf } from './section';
import { createSlots } from './slots';
import type { CaseSlot, Plan, Stand, WorkerBody } from './worker';

/** Above the shelf, so that the surfaces do not flicker. */
const LIFT = 0.002;
const MOST_CANS = 12;
/** With fewer jars on show an empty storage is worth a word. */
const FEW = 2;
/** Metres: the arm's length between the cashier and whoever fills a case beside them, and the way round them. */
const ELBOW = 0.55;
const ASIDE = 0.6;
const BEFORE_CASE = 0.7;

const point = new Vector3();

export function createStockkeeper(ctx: StaffContext, { workers, say }: Bodies, { today, bump }: Pay) {
  const { G, W, stuff, getSales, getVend, toast, esc } = ctx;
  const { carry } = stuff;
  const places = createPlaces(ctx.scene, {});
  const { freeSlot, isOpen } = createSlots(ctx, places, workers);

  /** The player holds or has thrown it. */
  function outOfReach(jar: JarRecord): boolean {
    for (const m of carry.movables.values()) if (m.rec === jar) return m === carry.held || Boolean(m.flying);
    return false;
  }

  /** The jar to bring next: first of a strain that is not on show, then the best, then the fullest. */
  function pickJar(): JarRecord | null {
    const g = G();
    const sales = getSales();
    const { fresh } = configOf(g);
    const shown = new Set(sales?.offer.flatMap(({ j, out }) => (out ? [] : [j.strain])));
    const quality = (jar: JarRecord) => sales?.trueQ(jar) ?? 0;
    const better = (a: JarRecord, b: JarRecord) =>
      Number(shown.has(b.strain)) - Number(shown.has(a.strain)) || quality(a) - quality(b) || a.g - b.g;
    const fit = g.inv.jars.filter(
      (jar) =>
        !jar.staffHeld &&
        !g.hot?.includes(jar.id) &&
        jar.mold < 1 &&
        jar.g >= 1 &&
        (fresh || !isFresh(jar)) &&
        inStorage(jar) &&
        !outOfReach(jar),
    );
    return fit.length ? fit.reduce((best, jar) => (better(jar, best) > 0 ? jar : best)) : null;
  }

  /** What the worker has in the hands, unless the player has sold it meanwhile. */
  function letGo(body: WorkerBody): JarRecord | null {
    const { jar } = body;
    body.jar = undefined;
    if (!jar) return null;
    delete jar.staffHeld;
    stuff.markDirty();
    return G().inv.jars.includes(jar) ? jar : null;
  }

  function placeSteps(body: WorkerBody, slot: CaseSlot): Plan {
    body.slot = slot;
    return [
      slotStand(slot),
      {
        act: 1.2,
        fn() {
          body.slot = undefined;
          if (!body.jar) return;
          const target = isOpen(slot) ? slot : freeSlot();
          if (!target) return false;
          const jar = letGo(body);
          if (!jar) return;
          const { p, ry } = target;
          jar.at = { p: [rounded(p.x), rounded(p.y + LIFT), rounded(p.z)], ry: rounded(ry) };
          bump(body, 'jars');
          say(body, `🫙 ${jar.name}`, 2.5);
        },
      },
    ];
  }

  function fetchJar(body: WorkerBody, jar: JarRecord, slot: CaseSlot): Plan {
    return [
      jarStand(jar),
      {
        act: 1.2,
        clip: 'PickUp_Table',
        fn() {
          if (jar.staffHeld || !G().inv.jars.includes(jar) || outOfReach(jar) || G().hot?.includes(jar.id)) {
            body.slot = undefined;
            return false;
          }
          jar.staffHeld = true;
          body.jar = jar;
          stuff.markDirty();
        },
      },
      ...placeSteps(body, slot),
    ];
  }

  /** Back to the storage with a jar for which there is no place any more. */
  const bringBack = (body: WorkerBody, jar: JarRecord): Plan => [
    jarStand(jar),
    {
      act: 1,
      fn() {
        const carried = letGo(body);
        if (carried) carried.at = null;
      },
    },
  ];

  function restockJars(body: WorkerBody): Plan | null {
    const slot = freeSlot();
    if (body.jar) return slot ? placeSteps(body, slot) : bringBack(body, body.jar);
    if (!slot) return null;
    const jar = pickJar();
    if (jar) return fetchJar(body, jar, slot);
    nothingToShow(body);
    return null;
  }

  /** Once a day. */
  function nothingToShow({ rec }: WorkerBody) {
    const marks = marksOf(rec, today());
    const mark = `nojar${today()}`;
    if (marks[mark] || (getSales()?.offer.length ?? 0) >= FEW) return;
    marks[mark] = true;
    const wait = configOf(G()).fresh ? '' : ' (świeży susz czeka, aż poleży 7 h w słoiku)';
    toast(
      `📦 ${esc(rec.name)}: w gablotach są wolne miejsca, ale na regale nie ma słoików do wystawienia${wait}.`,
      false,
    );
  }

  function drinkTask(body: WorkerBody): Plan | null {
    const vend = getVend();
    const need = vend?.staffNeed();
    if (!vend || !need) return null;
    const { m, id } = need;
    const n = Math.min(MOST_CANS, G().inv.drinks?.[id] ?? 0);
    if (n <= 0) return null;
    const { p, f } = vend.standOf(m);
    return [
      rackStand(W.shelf),
      { act: 1, clip: 'PickUp_Table' },
      { go: p, face: f },
      {
        act: 1.6,
        fn() {
          if (!places.inWorld(m)) return false;
          count(body.rec, 'drinks', vend.staffLoad(m, id, n, body.o.position));
          say(body, '🥤 Zimne napoje dołożone!', 2.5);
        },
      },
    ];
  }

  /** On the storage rack, wherever that stands. */
  function onRack([x, , z]: XYZ): boolean {
    W.shelf.updateWorldMatrix(true, false);
    const at = W.shelf.worldToLocal(point.set(x, 0, z));
    return Math.abs(at.x) < W.SH.w / 2 && Math.abs(at.z) < W.SH.d / 2;
  }

  /** In the automatic places, on the storage rack, or on the shelf behind the counter. */
  const inStorage = ({ at }: JarRecord) => !at || onRack(at.p) || behindCounter(at.p);

  /** Where to take a jar from its place. */
  function jarStand({ at }: JarRecord): Stand {
    if (!at || !behindCounter(at.p)) return rackStand(W.shelf);
    return { go: local(clamp(at.p[0] - OFF.x, -1.25, 0.25), -1.15), face: Math.PI };
  }

  return {
    freeSlot,
    restockTask: (body: WorkerBody): Plan | null => restockJars(body) ?? (body.jar ? null : drinkTask(body)),
  };
}

/** On the shelf there. */
function behindCounter([x, y, z]: XYZ): boolean {
  const deep = z - OFF.z;
  return deep > -2 && deep < -1.5 && Math.abs(x - OFF.x + 0.5) < 0.95 && y > 0.6;
}

/** Behind the counter beside the cashier, or before the case. */
function slotStand({ m, ry, lada }: CaseSlot): Stand {
  const { x, z } = m.obj.position;
  if (!lada) {
    return {
      go: { x: x + BEFORE_CASE * Math.sin(ry), z: z + BEFORE_CASE * Math.cos(ry) },
      face: ry + Math.PI,
    };
  }
  const cashier = POST.kasjer.go.x;
  return { go: { x: Math.abs(x - cashier) < ELBOW ? cashier - ASIDE : x, z: local(0, 0.15).z }, face: 0 };
}
