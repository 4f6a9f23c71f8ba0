// What a standing machine has besides its saved cash box: its screen, its game, and who is at it. Lost on every load.
import {
  CanvasTexture,
  LinearFilter,
  type Material,
  Mesh,
  MeshBasicMaterial,
  NearestFilter,
  type Object3D,
  type Scene,
  SRGBColorSpace,
} from 'three';
import type { Random } from '../../core/rng';
import type { FurnitureRecord, GameState } from '../../core/types';
import type { CustomerRecord } from '../../district/hooks';
import type { PedRecord } from '../../district/types';
import type { CarryApi } from '../../player/carry';
import type { Furniture, Movable } from '../../player/types';
import { boxOf } from './cashbox';
import { ARCADE_FURN, isGame } from './catalogue';
import { freshRandom, GH, GW, newRoot, type RootGame, type RootInput, rootStart } from './root';
import { newSlot, type SlotState, slotStep } from './slot';
import { SH, SHARP, SW } from './slot-draw';

/** One stay of a customer, a guest or the player at a machine. */
export interface MachineTurn {
  /** On the screen and in the table of scores. */
  name: string;
  player?: true;
  /** Plays without a body in the hall. */
  guest?: true;
  npc?: PedRecord;
  cust?: CustomerRecord;
  /** On the way to the machine. */
  walking: boolean;
  /** Waits for the city to lead the customer away. */
  done: boolean;
  /** zł put in and paid out, and the best score. */
  res: { paid: number; won: number; best: number };
  // At the cabinet
  /** Seconds played, over all credits. */
  t: number;
  credits: number;
  skill: number;
  scored: boolean;
  // At the slot machine; zł, and spins planned and finished
  bank: number;
  bet: number;
  spins: number;
  n: number;
  /** Seconds until the next spin. */
  next: number;
}

export const newTurn = (turn: Partial<MachineTurn> & { name: string }): MachineTurn => ({
  walking: false,
  done: false,
  res: { paid: 0, won: 0, best: 0 },
  t: 0,
  credits: 0,
  skill: 0.7,
  scored: false,
  bank: 0,
  bet: 2,
  spins: 0,
  n: 0,
  next: 0,
  ...turn,
});

interface Runtime {
  obj: Object3D;
  cv: HTMLCanvasElement;
  cx: CanvasRenderingContext2D;
  tx: CanvasTexture;
  /** Seconds until the screen is drawn again. */
  drawT: number;
  who: MachineTurn | null;
  inp: RootInput;
  /** 1 at a pull, falling to 0. */
  lever: number;
  /** Seconds for which the fire button stays down. */
  btn: number;
  /** Bought by the player and not yet played. */
  credits: number;
  /** Parts that move. */
  stick?: Object3D;
  plunger?: Object3D;
  arm?: Object3D;
}
export type CabinetRuntime = Runtime & { k: 'arcade'; game: RootGame };
export type SlotRuntime = Runtime & { k: 'slot'; game: SlotState };
export type MachineRuntime = CabinetRuntime | SlotRuntime;

export interface RuntimesContext {
  G: () => GameState;
  carry: Pick<CarryApi, 'movables' | 'held'>;
}
export type Runtimes = ReturnType<typeof createRuntimes>;

export function createRuntimes({ G, carry }: RuntimesContext) {
  const runtimes = new Map<number, MachineRuntime>();
  let game: GameState | null = null;

  /** True once after another game was begun or loaded: nobody of the old one plays on. */
  function renewed(): boolean {
    const now = G();
    const before = game;
    game = now;
    if (!before || before === now) return false;
    for (const r of runtimes.values()) {
      dismiss(r);
      scrap(r);
    }
    runtimes.clear();
    return true;
  }

  const inPlay = (m: Movable): m is Furniture =>
    isMachine(m) && !m.rec.packed && !m.rec.pocket && m !== carry.held && inWorld(m.obj);

  /** Fills the list with the machines that stand ready, in the order in which they came. */
  function machines(list: Furniture[] = []): Furniture[] {
    list.length = 0;
    for (const m of carry.movables.values()) if (inPlay(m)) list.push(m);
    return list;
  }

  function rt(m: Furniture): MachineRuntime {
    const f = m.rec;
    const former = runtimes.get(f.id);
    if (former?.obj === m.obj) return former;
    if (former) {
      dismiss(former);
      scrap(former);
    }
    const made = make(m.obj, f);
    runtimes.set(f.id, made);
    return made;
  }

  return { runtimes, renewed, machines, rt };
}

export const isMachine = (m: Movable): m is Furniture => m.type === 'furn' && isGame(m.rec.type);

function inWorld(o: Object3D) {
  for (let up: Object3D | null = o; up; up = up.parent) if ((up as Scene).isScene) return true;
  return false;
}

/** The city leads the customer away as soon as it looks. */
export function finishNpc(turn: MachineTurn) {
  turn.done = true;
  if (turn.npc) turn.npc.wait = 0.05;
}

/** Ends the turn at a machine that is gone. */
export function dismiss(r: MachineRuntime) {
  if (r.who) finishNpc(r.who);
  free(r);
}

export function free(r: MachineRuntime) {
  r.who = null;
  r.inp.l = r.inp.r = r.inp.fire = false;
}

/** Somebody begins to play. A spin that was left running by somebody else ends here, so that nobody inherits its win. */
export function seat(r: MachineRuntime, turn: MachineTurn) {
  r.who = turn;
  if (r.k === 'slot' && r.game.spin) slotStep(r.game, Number.POSITIVE_INFINITY);
}

/** Begins a game that somebody has paid for. */
export function startPaid({ game }: CabinetRuntime, f: FurnitureRecord, random: Random) {
  rootStart(game);
  game.r = freshRandom(random);
  boxOf(f).plays++;
}

function make(obj: Object3D, f: FurnitureRecord): MachineRuntime {
  const slot = ARCADE_FURN[f.type].game === 'slot';
  const cv = document.createElement('canvas');
  cv.width = slot ? SW * SHARP : GW;
  cv.height = slot ? SH * SHARP : GH;
  // What lets nothing show through goes to the graphics card in a third of the time.
  const cx = cv.getContext('2d', { alpha: false });
  if (!cx) throw new Error('A machine has no screen: there is no 2D canvas.');
  if (slot) cx.scale(SHARP, SHARP);
  const tx = new CanvasTexture(cv);
  tx.colorSpace = SRGBColorSpace;
  if (!slot) {
    // The game's pixels stay pixels.
    tx.magFilter = NearestFilter;
    tx.minFilter = LinearFilter;
    tx.generateMipmaps = false;
  }
  const screen = obj.getObjectByName('screen');
  if (screen instanceof Mesh) {
    (screen.material as Material).dispose();
    screen.material = new MeshBasicMaterial({ map: tx, toneMapped: false });
    screen.material.color.setScalar(0.92);
  }
  const common = {
    obj,
    cv,
    cx,
    tx,
    drawT: 0,
    who: null,
    inp: { l: false, r: false, fire: false },
    lever: 0,
    btn: 0,
    credits: 0,
    stick: obj.getObjectByName('stickPivot'),
    plunger: obj.getObjectByName('plunger'),
    arm: obj.getObjectByName('arm'),
  };
  return slot
    ? { ...common, k: 'slot', game: newSlot() }
    : { ...common, k: 'arcade', game: newRoot(31 * f.id) };
}

function scrap({ obj, tx }: MachineRuntime) {
  const screen = obj.getObjectByName('screen');
  if (screen instanceof Mesh) (screen.material as Material).dispose();
  tx.dispose();
}
