// Rolling joints: the overlay with the table on which the player rolls by hand, and the rolling machine.
import { accInit, accLeft, accUse } from '../core/acc';
import type { Random } from '../core/rng';
import { createScreen } from '../player/screen';
import { isCone, newChoice, takeStock } from './roll/choice';
import { createHand, type Hand, newRollGame, type RollGame, scoreOf, type Task } from './roll/hand';
import { createJarList } from './roll/jarlist';
import { decimal, makeJoint, round3 } from './roll/joint';
import { createRollMachine, type MachineContext } from './roll/machine';
import { HEADS, type RollMode, resultCard, setupCard } from './roll/panel';
import { STYLE } from './roll/style';
import { createTable } from './roll/table';

export { jointStars } from './roll/joint';
export type { RollMode } from './roll/panel';

/**
 * The same object is handed on whole to the machine, the setup card and makeJoint, so it must also
 * carry everything that MachineContext asks for.
 */
export interface RollContext extends MachineContext {
  /** The overlay has come up over the game, or gone. */
  onOpen: () => void;
  onClose: () => void;
  /**
   * Math.random serves when this is left out. The new game and the hand draw from the same source,
   * so a fixed one makes a round repeatable.
   */
  random?: Random;
}

export type RollApi = ReturnType<typeof createRoll>;

export function createRoll(ctx: RollContext) {
  const { G, toast, esc, random = Math.random } = ctx;
  const machine = createRollMachine(ctx);
  const choice = newChoice();
  let mode: RollMode = 'hand';
  // Set together with `hand` by start and cleared together by setup. After the end both stay set
  // while `result` is filled, which is why key and pointer handlers look at `result` too.
  let game: RollGame | null = null;
  let hand: Hand | null = null;
  /** The card that shows how the last joint turned out. */
  let result = '';

  // Looked up by the action name that a click in the panel brings. Values arrive as strings, hence
  // the conversions to numbers.
  const acts: Record<string, (v: string) => void> = {
    jar(v) {
      choice.jar = Number(v);
    },
    sku(v) {
      choice.sku = v;
    },
    filt(v) {
      choice.filt = v || null;
    },
    g(v) {
      choice.g = Number(v);
    },
    n(v) {
      choice.n = Number(v);
    },
    start,
    // Closes only when the machine has taken the batch; otherwise the card stays up with the
    // choice as it was.
    auto() {
      if (machine.start(choice)) screen.close();
    },
    stop: machine.stop,
    again() {
      mode = 'hand';
      setup();
    },
    // Wrapped in a function because `screen` is declared further down: reading it here at once
    // would throw. `machine.stop` needs no such wrapping.
    close: () => screen.close(),
  };

  const screen = createScreen({
    id: 'roll',
    style: STYLE,
    frame: [
      '<header><b id="rlT">Stolik do skręcania</b><span id="rlS"></span>',
      '<button type="button" class="btn" id="rlX" data-a="x">✕ Zamknij</button></header>',
      '<canvas id="rlC"></canvas><div id="rlP"><div class="live"></div></div>',
    ].join(''),
    exits: ['Escape'],
    tapCloses: false,
    G,
    // A filled `result` wins over the setup card. Otherwise takeStock runs as an argument, so it
    // has already corrected `choice` by the time setupCard reads the same object.
    content: (g) => result || setupCard(g, mode, choice, takeStock(choice, g), ctx),
    act(a, { v = '' }) {
      // Own names only: an action called like an inherited method, say toString, must not be run.
      if (Object.hasOwn(acts, a)) acts[a](v);
    },
    key(e) {
      // With no game running, or with the result card up, the keys keep their usual effect on the
      // page.
      if (!hand || result || (e.code !== 'Space' && e.code !== 'KeyE')) return;
      // Or the space key would also press the button that was clicked last.
      e.preventDefault();
      // A held key repeats its keydown; only the first counts as a press, and the keyup ends it.
      if (e.type === 'keyup') hand.release();
      else if (!e.repeat) hand.press();
    },
    onOpen: ctx.onOpen,
    onClose: ctx.onClose,
  });
  const { part } = screen;
  const title = part('#rlT');
  const subtitle = part('#rlS');
  const canvas = part<HTMLCanvasElement>('#rlC');
  const panel = part('#rlP');
  const table = createTable(canvas, ctx.jarColor);
  const jarList = createJarList(part('.live'));

  let frameId = 0;
  let last = 0;

  // The time of an animation frame may lie before the performance.now() that open took, so a
  // negative step is cut to 0. The loop ends by itself: once the screen is closed after its
  // update, no further frame is asked for.
  function frame(now: number) {
    const dt = Math.max(0, now - last) / 1000;
    last = now;
    screen.update(dt);
    if (!screen.isOpen) return;
    jarList.keep();
    hand?.step(dt);
    table.draw(game);
    frameId = requestAnimationFrame(frame);
  }

  // setup comes first, so that the card shown belongs to the new mode. Cancelling the pending
  // frame prevents two loops when the overlay is opened again quickly, and the fresh `last` makes
  // the first step 0 instead of the whole time it was closed.
  function open(m: RollMode = 'hand') {
    mode = m;
    setup();
    screen.open();
    jarList.open();
    cancelAnimationFrame(frameId);
    last = performance.now();
    frame(last);
  }

  // Drops a running game at no cost, since stock is taken only in finish. It does not redraw the
  // card; finish calls render after it for that.
  function setup() {
    game = null;
    hand = null;
    result = '';
    panel.className = '';
    panel.hidden = false;
    title.textContent = HEADS[mode].title;
    subtitle.textContent = HEADS[mode].text;
  }

  // Rolling by hand

  function start() {
    const jar = G()?.inv.jars.find(({ id }) => id === choice.jar);
    const { sku, filt, g: grams } = choice;
    if (!jar || !sku) return;
    // The stock may have shrunk since the card was drawn, so the jar is looked up and weighed
    // again.
    if (jar.g < grams) {
      toast(`W słoiku jest tylko ${decimal(jar.g)} g.`, false);
      return;
    }
    // The callbacks below hold on to this constant, not to `game`, which may already belong to
    // another round when they run.
    const begun = newRollGame({ cone: isCone(sku), j: jar, sku, filt, g: grams }, random);
    game = begun;
    hand = createHand(begun, {
      random,
      // A timer outlives its round. If the player has closed the overlay or begun again, `game` is
      // no longer `begun` and the step is dropped.
      later(seconds, then) {
        setTimeout(() => {
          if (game === begun && screen.isOpen) then();
        }, 1000 * seconds);
      },
      onTask(task) {
        subtitle.textContent = TASKS[task];
      },
      onEnd: () => finish(begun),
    });
    panel.hidden = true;
    // The hand announces the tasks that follow through onTask, but not the first one, so its text
    // is set here.
    subtitle.textContent = TASKS.grind;
  }

  /** Only now is anything used up: the machine or a customer may have been quicker. */
  function finish(done: RollGame) {
    const g = G();
    if (!g) return;
    done.ph = 'done';
    const score = scoreOf(done);
    const { j, g: grams, sku, filt, cone } = done;
    // The jar is compared as an object, so one that has left the inventory fails even though the
    // game still holds it. The filter is checked only if one was chosen.
    const there = g.inv.jars.includes(j) && j.g >= grams && accLeft(g, sku) > 0;
    if (!there || (filt && accLeft(g, filt) < 1)) {
      toast('Zabrakło suszu, bletek albo filterków.', false);
      // The round is lost but nothing has been deducted: all checks come before the first accUse.
      setup();
      screen.render();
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
    // The new joint is already in the list, so the count on the card includes it. `result` has to
    // be set before render, because the screen's content reads it.
    result = resultCard(done, score, joints.length, esc);
    panel.className = 'result';
    panel.hidden = false;
    screen.render();
  }

  // The finger that went down last steers; the others only press.
  let pointer: number | null = null;

  canvas.addEventListener('pointerdown', (e) => {
    if (!hand || result) return;
    pointer = e.pointerId;
    // Capture keeps the moves and the release coming when the finger slides off the canvas.
    canvas.setPointerCapture(e.pointerId);
    const [x, y] = table.at(e);
    // The stroke starts at the new place before anything is pressed, so the way from the last
    // finger's position is not taken for a movement.
    hand.lift(x);
    hand.press();
    hand.drag(x, y);
  });
  canvas.addEventListener('pointermove', (e) => {
    if (e.pointerId === pointer) hand?.drag(...table.at(e));
  });
  for (const end of ['pointerup', 'pointercancel'] as const)
    canvas.addEventListener(end, (e) => {
      // Lifting an earlier finger does not let go for the one that steers now.
      if (e.pointerId !== pointer) return;
      pointer = null;
      hand?.release();
    });

  // Whatever is held down when another window comes up is not seen to be let go.
  addEventListener('blur', () => hand?.release());

  return {
    open,
    close: screen.close,
    /** The machine's step: every frame, with its simulated seconds. */
    tick: machine.tick,
    // A getter, so that callers see the present state and not the one at creation.
    get isOpen() {
      return screen.isOpen;
    },
    makeJoint: makeJoint.bind(null, ctx),
  };
}

/**
 * The counts in these texts (three presses, three layers, one and a half turns) have to agree with
 * the rules in hand.ts, which hand.test.ts checks.
 */
const TASKS: Record<Task, string> = {
  grind: 'Kręć młynkiem: zataczaj koła palcem albo myszką (wciśnięty przycisk).',
  spread: 'Rozsyp susz: przeciągaj wzdłuż bletki. Im równiej, tym lepiej się pali.',
  roll: 'Zwijanie: kliknij albo dotknij (albo spacja), gdy wskazówka jest w zielonym polu. 3 razy.',
  seal: 'Poliż klej: przeciągnij palcem wzdłuż paska kleju od lewej do prawej.',
  pack: 'Ubijanie: przytrzymaj, żeby sypać i ubijać, puść w zielonym polu. 3 warstwy.',
  twist: 'Skręć końcówkę: zatocz półtora koła wokół końca cone’a.',
};
