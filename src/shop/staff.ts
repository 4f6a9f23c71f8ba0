// The shop's employees: four at most, one for each role. They come in the morning, work on their own, are paid for each
// day, and go home at night.
import { type PerspectiveCamera, type Scene, Vector3 } from 'three';
import type { StaffCareAdapter } from '../core/actions';
import { inGrow } from '../core/layout';
import type { Random } from '../core/rng';
import type { StaffRole, WorkerRecord } from '../core/sections';
import type { GameState } from '../core/types';
import type { DistrictApi } from '../district/district';
import type { CarryApi } from '../player/carry';
import type { StuffApi } from '../player/stuff';
import type { WorldApi } from '../room/types';
import type { SalesApi } from './sales';
import { createBodies } from './staff/bodies';
import { BEAT, createCashier, isAt } from './staff/cashier';
import { createGardener } from './staff/gardener';
import { liven, moveOn } from './staff/looks';
import { createPay } from './staff/pay';
import { onShift } from './staff/roles';
import { createRoster } from './staff/roster';
import { distance, POST, route, streetSpot } from './staff/routes';
import { staffOf } from './staff/section';
import { animate, createSteps, headingTo } from './staff/steps';
import { createStockkeeper } from './staff/stockkeeper';
import { createTab } from './staff/tab';
import { createTalk } from './staff/talk';
import { createWaiter } from './staff/waiter';
import type { Plan, WorkerBody } from './staff/worker';
import type { VendingApi } from './vending';

export interface StaffContext {
  /** The game in play; asked on every use, never kept. */
  G: () => GameState;
  scene: Scene;
  camera: PerspectiveCamera;
  W: Pick<WorldApi, 'spots' | 'shelf' | 'SH'>;
  /** Without a city nobody comes to work, but wages are due. */
  getD: () => Pick<
    DistrictApi,
    | 'world'
    | 'groundY'
    | 'inSala'
    | 'onLada'
    | 'makeNPC'
    | 'coworkers'
    | 'peds'
    | 'waiting'
    | 'serveAuto'
    | 'tableServe'
  > | null;
  getSales: () => Pick<SalesApi, 'cases' | 'offer' | 'trueQ'> | null;
  getVend: () => Pick<VendingApi, 'staffNeed' | 'staffLoad' | 'standOf'> | null;
  stuff: Pick<StuffApi, 'markDirty'> & { carry: Pick<CarryApi, 'movables' | 'held'> };
  /** Markup. */
  toast: (markup: string, ok?: boolean) => void;
  esc: (value: unknown) => string;
  book: (t: 'in' | 'out', c: string, amount: number, n: string) => void;
  /** Of the calendar day, 0 to 24; and calendar days. */
  hour: () => number;
  cal: () => number;
  /** Time flies: work is done without walking there. */
  fast: () => boolean;
  care: Omit<StaffCareAdapter, 'ready'>;
  /** Chance; tests bring their own. */
  random?: Random;
}

export type StaffApi = ReturnType<typeof createStaff>;

/** Real seconds between two looks at the wages due. */
const PAYROLL = 1;
const LABEL = { y: 2.08, seen: 9 };
/** The player has walked away from a conversation. */
const EARSHOT = 3.6;
/** Seconds that somebody waits at the register until the cashier ends one. */
const CUSTOMER_FIRST = 10;

export function createStaff(ctx: StaffContext) {
  const { G, getD, hour, fast, random = Math.random } = ctx;
  const bodies = createBodies(ctx);
  const { workers, spawn, remove, abort, setLabel, say } = bodies;
  const pay = createPay(ctx, say);
  const waiter = createWaiter(ctx, say, pay, random);
  const gardener = createGardener(ctx, say, pay);
  const stockkeeper = createStockkeeper(ctx, bodies, pay);
  const roster = createRoster(ctx, bodies, pay, waiter.clearTables, random);
  const talk = createTalk(ctx, bodies, pay, roster, random);
  const steps = createSteps(ctx);

  const BRAIN: Record<StaffRole, (body: WorkerBody) => Plan | null> = {
    ogrodnik: gardener.gardenTask,
    magazynier: stockkeeper.restockTask,
    kelner: waiter.waiterTask,
    kasjer: createCashier(ctx, pay),
  };

  let game: GameState | null = null;
  /** After a load everybody is at work already; later they come in from the street. */
  let lastSpawnAtPost = true;
  let payT = 0;
  let brainT = 0;
  const eye = new Vector3();

  function sendAway() {
    for (const body of workers.values()) remove(body);
    waiter.clearTables();
  }

  function sync(g: GameState) {
    if (g !== game) {
      sendAway();
      game = g;
      lastSpawnAtPost = true;
      // Jars that were carried when the game was saved are back in their places.
      for (const jar of g.inv.jars) delete jar.staffHeld;
      ctx.stuff.markDirty();
    }
    const staff = staffOf(g);
    for (const body of workers.values()) if (!staff.includes(body.rec)) remove(body);
  }

  function waiterOn(): boolean {
    if (!onShift(hour()) || fast()) return false;
    for (const { rec, leaving } of workers.values()) if (rec.role === 'kelner' && !leaving) return true;
    return false;
  }

  // Coming and going

  function arrive(rec: WorkerRecord) {
    const post = POST[rec.role];
    const body = spawn(rec, lastSpawnAtPost ? post.go : streetSpot(random));
    if (!body) return;
    body.face = post.face;
    if (lastSpawnAtPost) body.o.rotation.y = post.face;
  }

  function goHome(body: WorkerBody) {
    abort(body);
    body.leaving = true;
    body.steps = [{ go: streetSpot(random) }, { fn: () => remove(body) }];
  }

  /**
   * When days pass in seconds, nobody could walk home and back in a night: then everybody stays, unseen, and whoever
   * is still on the way when the next shift begins turns round.
   */
  function comeAndGo(working: boolean) {
    for (const rec of staffOf(G())) {
      const body = workers.get(rec.id);
      if (working && !body) arrive(rec);
      else if (working && body?.leaving) abort(body);
      else if (!working && body && !body.leaving && !fast()) goHome(body);
    }
    if (getD()) lastSpawnAtPost = false;
  }

  // Work

  function think(body: WorkerBody) {
    const { rec } = body;
    const plan = BRAIN[rec.role](body);
    if (plan) body.steps = plan;
    else {
      const post = rec.role === 'kelner' ? waiter.post() : POST[rec.role];
      if (isAt(body, post)) body.face = post.face;
      else body.steps = [post];
    }
  }

  function converse(body: WorkerBody, dt: number) {
    if (distance(eye, body.o.position) > EARSHOT) {
      talk.endTalk(body);
      return;
    }
    if (body.rec.role === 'kasjer') {
      body.wait = getD()?.waiting() ? body.wait + dt : 0;
      if (body.wait > CUSTOMER_FIRST) {
        talk.takeLeave(body);
        return;
      }
    }
    body.face = headingTo(body.o.position, eye);
    body.anim?.play('Idle_Talking_Loop', { fade: 0.3 });
  }

  /** With `dt` 0 time stands: the player may walk about all the same, and sees everybody where they are. */
  function live(body: WorkerBody, dt: number, beat: boolean) {
    const { o, lab } = body;
    const D = getD();
    o.visible = inGrow(o.position) || Boolean(D?.world.visible);
    if (beat && !body.cur && !body.steps.length && !body.leaving) think(body);
    if (body.talk) converse(body, dt);
    if (body.talk || dt <= 0) body.mv = 0;
    else steps.advance(body, dt);
    if (!workers.has(body.rec.id)) return;
    if (dt > 0) body.crowded = D?.coworkers.makeRoom(body, workers.values(), dt) ?? false;

    o.position.y += ((D?.groundY(o.position.x, o.position.z) ?? 0) - o.position.y) * Math.min(1, 10 * dt);
    const turn = body.face - o.rotation.y;
    o.rotation.y += Math.atan2(Math.sin(turn), Math.cos(turn)) * Math.min(1, 7 * dt);
    if (body.talk) moveOn(body, dt);
    else animate(body, dt, eye);
    liven(body, dt, eye);

    if (body.sayT > 0) {
      body.sayT -= dt;
      if (body.sayT <= 0) setLabel(body);
    }
    lab.position.set(o.position.x, o.position.y + LABEL.y, o.position.z);
    lab.visible = o.visible && eye.distanceTo(o.position) < LABEL.seen;
    if (beat && !fast() && body.rec.role === 'ogrodnik') gardener.rescue(body);
  }

  function workUnseen(body: WorkerBody, beat: boolean) {
    body.o.visible = body.lab.visible = false;
    if (body.talk) talk.endTalk(body);
    abort(body);
    const plan = beat && BRAIN[body.rec.role](body);
    if (plan) steps.instant(plan);
  }

  /** Every frame, with the real seconds and those that the game went on. */
  function tick(dt: number, simDt: number) {
    const g = G();
    if (!g) return;
    sync(g);
    payT -= dt;
    if (payT <= 0) {
      payT = PAYROLL;
      pay.payroll();
    }
    const working = onShift(hour());
    g._kelner = waiterOn();
    comeAndGo(working);
    ctx.camera.getWorldPosition(eye);
    brainT -= simDt;
    const beat = simDt > 0 && brainT <= 0;
    if (beat) brainT = BEAT;
    for (const body of workers.values()) {
      if (fast() && !body.leaving) workUnseen(body, beat && working);
      else live(body, simDt, beat);
    }
  }

  return {
    tick,
    /** The player sleeps: in the morning everybody comes in from the street. */
    sendHome() {
      sendAway();
      lastSpawnAtPost = false;
    },

    // For guests at their tables
    waiterOn,
    tableOrder: waiter.tableOrder,
    cancelTable: waiter.cancelTable,

    // For the player
    nearest: talk.nearest,
    get talking() {
      return talk.talking;
    },
    ext: [createTab(ctx, bodyOf, pay, roster)],

    market: roster.market,
    hire: roster.hire,
    fire: roster.fire,
    freeSlot: stockkeeper.freeSlot,
    route,
    get workers() {
      return workers;
    },
  };

  /** Who stays unseen over a short night is at home. */
  function bodyOf({ id }: WorkerRecord): WorkerBody | undefined {
    const body = workers.get(id);
    return body && (onShift(hour()) || body.leaving) ? body : undefined;
  }
}
