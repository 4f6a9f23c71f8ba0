// Rolling joints: the overlay with the table on which the player rolls by hand, and the rolling machine.
import { accInit, accLeft, accUse } from '../core/acc';
import type { Random } from '../core/rng';
import type { GameState } from '../core/types';
import { isCone, newChoice, takeStock } from './roll-choice';
import { createHand, type Hand, newRollGame, type RollGame, scoreOf, type Task } from './roll-hand';
import { decimal, makeJoint, round3 } from './roll-joint';
import { createRollMachine, type MachineContext } from './roll-machine';
import { HEADS, type RollMode, resultCard, setupCard } from './roll-panel';
import { STYLE } from './roll-style';
import { createTable } from './roll-table';

export { jointStars } from './roll-joint';
export type { RollMode } from './roll-panel';

export interface RollContext extends MachineContext {
  /** The overlay has come up over the game, or gone. */
  onOpen: () => void;
  onClose: () => void;
  random?: Random;
}

export type RollApi = ReturnType<typeof createRoll>;

export function createRoll(ctx: RollContext) {
  const { G, toast, esc, random = Math.random } = ctx;
  const machine = createRollMachine(ctx);
  const choice = newChoice();
  let mode: RollMode = 'hand';
  let game: RollGame | null = null;
  let hand: Hand | null = null;
  /** The state that the overlay was opened on. */
  let state: GameState | null | undefined;

  const page = document.createElement('div');
  page.id = 'roll';
  page.hidden = true;
  page.innerHTML = [
    '<header><b id="rlT">Stolik do skręcania</b><span id="rlS"></span>',
    '<button type="button" class="btn" id="rlX">✕ Zamknij</button></header>',
    '<canvas id="rlC"></canvas><div id="rlP"><div></div></div>',
  ].join('');
  const style = document.createElement('style');
  style.textContent = STYLE;
  document.head.append(style);
  document.body.append(page);
  const part = <T extends HTMLElement>(selector: string) => page.querySelector(selector) as T;
  const title = part('#rlT');
  const subtitle = part('#rlS');
  const canvas = part<HTMLCanvasElement>('#rlC');
  const panel = part('#rlP');
  const card = part('#rlP > div');
  const table = createTable(canvas, ctx.jarColor);

  // Opening and closing

  let frameId = 0;
  let last = 0;

  function frame(now: number) {
    if (G() !== state) {
      hide();
      return;
    }
    frameId = requestAnimationFrame(frame);
    hand?.step(Math.max(0, now - last) / 1000);
    last = now;
    table.draw(game);
  }

  function open(m: RollMode = 'hand') {
    mode = m;
    state = G();
    page.hidden = false;
    ctx.onOpen();
    setup();
    panel.scrollTop = 0;
    cancelAnimationFrame(frameId);
    last = performance.now();
    frameId = requestAnimationFrame(frame);
  }

  function hide() {
    page.hidden = true;
    drop();
    cancelAnimationFrame(frameId);
  }

  function close() {
    if (page.hidden) return;
    hide();
    ctx.onClose();
  }

  function drop() {
    game = null;
    hand = null;
  }

  // Choosing

  function show(markup: string, result = false) {
    card.innerHTML = markup;
    card.className = result ? 'result' : '';
    panel.hidden = false;
  }

  function setup() {
    const g = G();
    drop();
    if (!g) return;
    const supplies = takeStock(choice, g);
    title.textContent = HEADS[mode].title;
    subtitle.textContent = HEADS[mode].text;
    show(setupCard(g, mode, choice, supplies, ctx));
    table.draw(null);
  }

  const acts: Record<string, (v: string) => void> = {
    jar(v) {
      choice.jar = Number(v);
      setup();
    },
    sku(v) {
      choice.sku = v;
      setup();
    },
    filt(v) {
      choice.filt = v || null;
      setup();
    },
    g(v) {
      choice.g = Number(v);
      setup();
    },
    n(v) {
      choice.n = Number(v);
      setup();
    },
    start,
    auto() {
      if (machine.start(choice)) close();
    },
    stop() {
      machine.stop();
      setup();
    },
    again() {
      mode = 'hand';
      setup();
    },
    close,
  };

  panel.addEventListener('click', ({ target }) => {
    const button = target instanceof Element ? target.closest<HTMLButtonElement>('[data-a]') : null;
    const { a = '', v = '' } = button?.dataset ?? {};
    if (button && !button.disabled && Object.hasOwn(acts, a)) acts[a](v);
  });
  part('#rlX').addEventListener('click', close);

  // Rolling by hand

  function start() {
    const jar = G()?.inv.jars.find(({ id }) => id === choice.jar);
    const { sku, filt, g: grams } = choice;
    if (!jar || !sku) return;
    if (jar.g < grams) {
      toast(`W słoiku jest tylko ${decimal(jar.g)} g.`, false);
      return;
    }
    const begun = newRollGame({ cone: isCone(sku), j: jar, sku, filt, g: grams }, random);
    game = begun;
    hand = createHand(begun, {
      random,
      later(seconds, then) {
        setTimeout(() => {
          if (game === begun && G() === state) then();
        }, 1000 * seconds);
      },
      onTask(task) {
        subtitle.textContent = TASKS[task];
      },
      onEnd: () => finish(begun),
    });
    panel.hidden = true;
    subtitle.textContent = TASKS.grind;
  }

  /** Only now is anything used up: the machine or a customer may have been quicker. */
  function finish(done: RollGame) {
    const g = G();
    if (!g) return;
    done.ph = 'done';
    const score = scoreOf(done);
    const { j, g: grams, sku, filt, cone } = done;
    const there = g.inv.jars.includes(j) && j.g >= grams && accLeft(g, sku) > 0;
    if (!there || (filt && accLeft(g, filt) < 1)) {
      toast('Zabrakło suszu, bletek albo filterków.', false);
      setup();
      return;
    }
    accUse(g, sku);
    if (filt) accUse(g, filt);
    j.g = round3(j.g - grams);
    const { joints } = accInit(g);
    joints.push(makeJoint(ctx, g, j, grams, score.roll, cone ? 'cone' : 'paper', sku, filt));
    g.rolled = (g.rolled ?? 0) + 1;
    ctx.onChange();
    subtitle.textContent = '';
    show(resultCard(done, score, joints.length, esc), true);
  }

  // The finger that went down last steers; the others only press.
  let pointer: number | null = null;

  canvas.addEventListener('pointerdown', (e) => {
    if (!hand || game?.ph === 'done') return;
    pointer = e.pointerId;
    canvas.setPointerCapture(e.pointerId);
    const [x, y] = table.at(e);
    hand.lift(x);
    hand.press();
    hand.drag(x, y);
  });
  canvas.addEventListener('pointermove', (e) => {
    if (e.pointerId === pointer) hand?.drag(...table.at(e));
  });
  for (const end of ['pointerup', 'pointercancel'] as const)
    canvas.addEventListener(end, (e) => {
      if (e.pointerId !== pointer) return;
      pointer = null;
      hand?.release();
    });

  // Whatever is held down when another window comes up is not seen to be let go.
  addEventListener('blur', () => hand?.release());

  // Keys: none of them reaches the game

  for (const kind of ['keydown', 'keyup'] as const)
    addEventListener(
      kind,
      (e) => {
        if (page.hidden) return;
        e.stopImmediatePropagation();
        if (kind === 'keydown' && e.code === 'Escape') {
          e.preventDefault();
          close();
        } else if (hand && game?.ph !== 'done' && (e.code === 'Space' || e.code === 'KeyE')) {
          // Or the space key would also press the button that was clicked last.
          e.preventDefault();
          if (kind === 'keyup') hand.release();
          else if (!e.repeat) hand.press();
        }
      },
      true,
    );

  return {
    open,
    close,
    /** The machine's step: every frame, with its simulated seconds. */
    tick: machine.tick,
    get isOpen() {
      return !page.hidden;
    },
    makeJoint: makeJoint.bind(null, ctx),
  };
}

const TASKS: Record<Task, string> = {
  grind: 'Kręć młynkiem: zataczaj koła palcem albo myszką (wciśnięty przycisk).',
  spread: 'Rozsyp susz: przeciągaj wzdłuż bletki. Im równiej, tym lepiej się pali.',
  roll: 'Zwijanie: kliknij albo dotknij (albo spacja), gdy wskazówka jest w zielonym polu. 3 razy.',
  seal: 'Poliż klej: przeciągnij palcem wzdłuż paska kleju od lewej do prawej.',
  pack: 'Ubijanie: przytrzymaj, żeby sypać i ubijać, puść w zielonym polu. 3 warstwy.',
  twist: 'Skręć końcówkę: zatocz półtora koła wokół końca cone’a.',
};
