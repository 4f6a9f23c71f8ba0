// The second half of a double click or a double tap never acts on what has come up with the first: a question, a screen,
// another plant. For a moment a press counts only where the same thing lay already when the last one came down.

/** Two presses this near to each other, in ms and px, may be one double click. */
const SOON = 500;
const NEAR = 40;
/** px between the points around a press at which it is noted what lies there, and how far each of them speaks for. */
const STEP = 10;
const REACH = 15;

const CONTROLS = 'button, a, label, input, select, [data-act], .hs';

/**
 * A control by its data and words, for panels are written anew at any time. The page's other elements stand for
 * themselves.
 */
type Thing = string | Element | null;

interface Press {
  time: number;
  x: number;
  y: number;
  /** What it came down on, and whether that was on. */
  thing: Thing;
  on: boolean;
  /** What lay around it. */
  around: { thing: Thing; x: number; y: number }[];
}

let last: Press | null = null;
let late = false;
/** A finger's press on its way to what lies behind the button. */
let passedOn: Event | null = null;

/** Just now the pointer presses something that came up with the press before: the stage only lets itself be turned. */
export const isLate = () => late;

/** The picture flies on because of this press: whatever lies near it in a moment will be something else. */
export function picksAnother() {
  if (last) last.around = [];
}

export function installSecondPress() {
  addEventListener('pointerdown', onDown, true);
  for (const kind of ['mousedown', 'click', 'dblclick'] as const) addEventListener(kind, keepOut, true);
}

function onDown(e: PointerEvent) {
  if (e === passedOn) return;
  const { clientX: x, clientY: y, timeStamp: time } = e;
  const target = e.target instanceof Element ? e.target : null;
  const thing = thingOf(target);
  const on = isOn(target);
  late = Boolean(last && isNear(last, x, y, time) && isAnother(last, thing, on, x, y));
  if (!late) last = { time, x, y, thing, on, around: [{ thing, x, y }, ...lookAround(x, y)] };
  // To look around is to do nothing.
  else if (!target?.matches('#c, #tc')) {
    e.preventDefault();
    e.stopImmediatePropagation();
    // A thumb that looks around comes down where it did before, whatever the crosshair has brought up there.
    passedOn = new PointerEvent(e.type, e);
    target?.closest('#tc')?.dispatchEvent(passedOn);
  }
}

/** A click from the keyboard or a script has no place, and no press before it. */
function keepOut(e: MouseEvent) {
  if (!e.detail || !(late || cameUp(e))) return;
  e.preventDefault();
  e.stopImmediatePropagation();
}

/**
 * While the page is busy, both presses of a double tap come down before the first click is heard: then the second click
 * finds what has come up, or what the first one has turned on.
 */
function cameUp({ clientX: x, clientY: y, timeStamp: time }: MouseEvent): boolean {
  if (!last || !isNear(last, x, y, time)) return false;
  // Not the click's target: a label hands its click on to its box.
  const element = document.elementFromPoint(x, y);
  const thing = thingOf(element);
  return typeof thing === 'string' && isAnother(last, thing, isOn(element), x, y);
}

const isNear = (press: Press, x: number, y: number, time: number) =>
  time - press.time < SOON && Math.hypot(x - press.x, y - press.y) < NEAR;

/** It has come up since that press, or been turned on: this one would turn it off again. */
const isAnother = (press: Press, thing: Thing, on: boolean, x: number, y: number) =>
  !wasThere(press, thing, x, y) || (thing === press.thing && on !== press.on);

const isOn = (element: Element | null) => Boolean(element?.closest(CONTROLS)?.classList.contains('on'));

const wasThere = ({ around }: Press, thing: Thing, x: number, y: number) =>
  around.some((seen) => seen.thing === thing && Math.hypot(seen.x - x, seen.y - y) < REACH);

function lookAround(x: number, y: number) {
  const around: Press['around'] = [];
  const far = NEAR + STEP;
  for (let dx = -far; dx <= far; dx += STEP)
    for (let dy = -far; dy <= far; dy += STEP)
      if (Math.hypot(dx, dy) <= far)
        around.push({ thing: thingOf(document.elementFromPoint(x + dx, y + dy)), x: x + dx, y: y + dy });
  return around;
}

function thingOf(element: Element | null): Thing {
  const control = element?.closest<HTMLElement>(CONTROLS);
  if (!control) return element;
  // Counts and prices change with every press.
  const words = control.textContent?.replace(/[\d\s.,]+/g, '');
  return `${control.id} ${JSON.stringify(control.dataset)} ${words}`;
}
