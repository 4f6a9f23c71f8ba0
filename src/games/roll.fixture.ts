// The rolling table over an empty page, with a player who has herb and papers, and a pointer that works on the table.
import { accInit } from '../core/acc';
import { jarColor } from '../core/harvest';
import type { Random } from '../core/rng';
import { G, setG } from '../core/state';
import { newState } from '../core/state/newgame';
import type { JarRecord } from '../core/types';
import { createRoll, type RollMode } from './roll';

/**
 * `more` is spread last, so it overrides any default.
 */
export const jarOf = (id: number, more: Partial<JarRecord> = {}): JarRecord => ({
  id,
  name: 'Leśny Kush',
  strain: 1,
  g: 12.4,
  thc: 21,
  q: 0.8,
  terp: 0.9,
  rh: 60,
  mold: 0,
  cureQ: 0.5,
  ...more,
});

/**
 * The game is set and stocked before the table opens. The constant `random` makes runs repeatable.
 */
export function openRolling(jars: JarRecord[], mode: RollMode = 'hand', random: Random = () => 0.5) {
  setG(newState(false, 'kariera'));
  G.inv.jars = jars;
  accInit(G).acc.papersBr = 1;
  const said: string[] = [];
  const calls: string[] = [];
  const roll = createRoll({
    G: () => G,
    // Refusals get a leading "! ", so that a test can tell them from good news.
    toast: (text, ok = true) => said.push(ok ? text : `! ${text}`),
    esc: (value) => String(value).replaceAll('&', '&amp;').replaceAll('<', '&lt;'),
    trueQ: ({ q }) => q,
    jarColor,
    onChange: () => calls.push('change'),
    onOpen: () => calls.push('open'),
    onClose: () => calls.push('close'),
    random,
  });
  roll.open(mode);
  // The last one is taken, in case an earlier overlay is still in the page.
  const page = [...document.querySelectorAll<HTMLElement>('#roll')].at(-1) as HTMLElement;
  const canvas = page.querySelector('canvas') as HTMLCanvasElement;
  // Pointers that a script makes cannot be captured.
  canvas.setPointerCapture = () => {};

  /** x and y are in the table's units. */
  function point(type: 'down' | 'move' | 'up', x = 0, y = 0) {
    const { left, top, width, height } = canvas.getBoundingClientRect();
    // The table of 1000 by 600 is fitted into the canvas and centred, and this is the way from its
    // units to the page. On 480 by 200 the scale is 1/3, so x = 851 lies 117 px right of the
    // middle.
    const scale = Math.min(width / 1000, height / 600);
    const clientX = left + width / 2 + (x - 500) * scale;
    const clientY = top + height / 2 + (y - 300) * scale;
    canvas.dispatchEvent(new PointerEvent(`pointer${type}`, { pointerId: 1, clientX, clientY }));
  }

  function stroke(...points: [x: number, y: number][]) {
    points.forEach(([x, y], i) => {
      point(i ? 'move' : 'down', x, y);
    });
    // The release carries the table's corner 0, 0, not the last point of the stroke.
    point('up');
  }

  return {
    roll,
    page,
    said,
    calls,
    point,
    stroke,
    circle(x: number, y: number, turns: number, radius = 90) {
      // There are 24 points to a turn, and two extra so that the path surely covers the whole
      // angle: 4.1 turns make 99 steps and 101 points, ending at about 4.17 turns.
      const steps = Math.ceil(turns * 24);
      stroke(
        ...Array.from({ length: steps + 2 }, (_, i): [number, number] => {
          const a = (i / 24) * 2 * Math.PI;
          return [x + radius * Math.cos(a), y + radius * Math.sin(a)];
        }),
      );
    },
    // Pressed at 851, the pointer jumps to 155 and then goes in steps of 5 to 845, back to 155,
    // and on to 495, where i is 344.
    spread() {
      stroke(
        [851, 300],
        ...Array.from({ length: 345 }, (_, i): [number, number] => [
          845 - 5 * Math.abs((i % 276) - 138),
          300,
        ]),
      );
    },
    // Both attributes must match, so buttons without a choice of their own are found by the value
    // 1. A button that isn't there is passed over silently.
    click(a: string, v: string | number = 1) {
      page.querySelector<HTMLElement>(`#rlP [data-a="${a}"][data-v="${v}"]`)?.click();
    },
    key(code: string, type = 'keydown') {
      // It bubbles from the body up to the window, and can be cancelled on the way.
      document.body.dispatchEvent(new KeyboardEvent(type, { code, bubbles: true, cancelable: true }));
    },
  };
}
