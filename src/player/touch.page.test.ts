/*
 * Runs the touch controls against the game's own page markup in a real browser, with a mocked
 * walker and a recording shell in place of the game. One instance from createTouch serves all the
 * tests, which send it synthetic pointer events and hint markup and then read back the keys sent,
 * the walker's axes and look calls, and the page's elements. The page, local storage and that
 * instance are shared, so each test starts from the state that beforeEach restores and puts back
 * what else it changed if a later one needs it. Order matters in places: the request for full
 * screen and the permission to play upright each happen once per page.
 */
import { beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import html from '../../index.html?raw';
import '../shell/styles/page.css';
import { paused, view } from '../shell/view';
import { keyText as key, unbroken } from './hint';
import { createTouch, type TouchApi } from './touch';
import { enterFullScreen } from './touch/screen';
import { detectTouch } from './touch/settings';

/**
 * The storage key of the player's choice of mode. Without an entry the mode is automatic, which
 * beforeEach restores by removing it.
 */
const MODE = 'vt3d-touch';
const el = (id: string) => document.getElementById(id) as HTMLElement;
/**
 * The callbacks given to createTouch read this object at the moment they are called, so a test
 * switches screens by assigning a field and waiting for a frame. The object itself must stay the
 * same one; only its fields are replaced.
 */
const shell = { active: true, walking: true, calls: [] as string[] };
const called = (name: string) => () => {
  shell.calls.push(name);
};
/**
 * Stands in for the walker: `axis` and `keys` are written by the controls and read by the tests,
 * while the two mocks record their calls.
 */
const fps = {
  axis: { f: 0, s: 0, run: false },
  look: vi.fn<(dx: number, dy: number) => void>(),
  keys: {} as Record<string, boolean>,
  setTouch: vi.fn<(on: boolean) => void>(),
};
const fullScreen = vi.fn(() => Promise.resolve());
/** Keys and wheel steps as the game gets them. */
const sent: string[] = [];
let touch: TouchApi;

/** Longer than a tap. */
const held = () => new Promise((done) => setTimeout(done, 300));

/** The layer looks around once in every frame. */
const frame = () => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)));

/**
 * Coordinates count from the stage's top left corner, so the numbers in the tests hold wherever
 * the layout puts the stage. Dispatching is synchronous: the handlers have finished when this
 * returns.
 */
function pointer(target: Element | Window, type: string, pointerId: number, x = 0, y = 0) {
  const { left, top } = el('stage').getBoundingClientRect();
  const at = { clientX: left + x, clientY: top + y };
  const how = { bubbles: true, cancelable: true, pointerType: 'touch' };
  target.dispatchEvent(new PointerEvent(`pointer${type}`, { pointerId, ...at, ...how }));
}
const press = (target: Element | null, finger = 5) => target && pointer(target, 'down', finger);
/** The layer has captured the finger by then. */
const tap = (target: Element | null) => {
  // The lift goes to the layer and not to the button, because synthetic events are not redirected
  // by pointer capture as a real finger's would be.
  press(target);
  pointer(el('tc'), 'up', 5);
};

/**
 * Shows a new hint as the game would. The empty await lets pending microtasks run, so that the
 * buttons can follow the change before the test goes on.
 */
async function hint(markup: string) {
  el('fpsHint').hidden = !markup;
  el('fpsHint').innerHTML = unbroken(markup);
  await Promise.resolve();
}
const THROW = key('F', 'przytrzymaj: rzuć', true);
/**
 * The title is a `b` and the parts sit in a `span`, since readHint looks only at the spans that
 * are direct children and splits them at the dot.
 */
const line = (...parts: string[]) => `<b>Słoik · E</b><span>${parts.join(' · ')}</span>`;
/**
 * Queried anew on each call, because a new hint may replace the buttons.
 */
const buttons = () => [...el('tcSub').querySelectorAll('button')];

// createTouch looks up its elements while it is being built, so the page must be in place first.
// It runs only once: it adds listeners to the window and starts a frame loop that never stops, so
// a second instance would answer every press as well.
beforeAll(() => {
  // Scripts that are inserted through innerHTML don't run, so only the markup arrives and the game
  // doesn't start.
  document.body.innerHTML = new DOMParser().parseFromString(html, 'text/html').body.innerHTML;
  // The way back shows only while the pause card and the modal are hidden, so both begin that way.
  for (const id of ['overlay', 'modal', 'pause']) el(id).hidden = true;
  el('hotbar').innerHTML = '<div class="hs" data-k="0"></div><div class="hs" data-k="1"><kbd>2</kbd></div>';
  // Not a number on purpose: the menu test expects the slider to stand at 1 in spite of it.
  localStorage.setItem('vt3d-touch-sens', 'szybko');
  Element.prototype.requestFullscreen = fullScreen;
  for (const type of ['keydown', 'keyup'] as const)
    addEventListener(type, (e) => sent.push(`${type} ${e.code} ${e.key}`));
  el('c').addEventListener('wheel', (e) => sent.push(`wheel ${e.deltaY}`));
  touch = createTouch({
    fps,
    stage: el('stage'),
    active: () => shell.active,
    walking: () => shell.walking,
    setWalk: (on) => shell.calls.push(`walk ${on}`),
    pause: called('pause'),
    back: called('back'),
    renderModal: called('render'),
    inApp: false,
  });
});

// Switching off frees the fingers and lets go of crouching; switching on again makes the next
// frame find out anew whether the controls show. The records are emptied last, so that nothing
// from this preparation counts in the test.
beforeEach(async () => {
  Object.assign(shell, { active: true, walking: true, calls: [] });
  localStorage.removeItem(MODE);
  document.body.classList.add('fps');
  touch.set(false);
  touch.set(true);
  await hint('');
  await frame();
  sent.length = 0;
  fps.look.mockClear();
});

// Has to come before the other tests that put a finger on the picture: the controls remember for
// good that they have asked. A dispatched event is no user activation, so the request waits for
// the lift, hence 0 calls after the first press, 1 after its lift and none added by the second
// touch.
it('asks for full screen once, when the first finger lifts', async () => {
  // As inside the installed app, this asks for nothing, which the leading 0 below confirms.
  await enterFullScreen(true);
  const asked: number[] = [];
  for (const type of ['down', 'up', 'down', 'up']) {
    pointer(el('tc'), type, 1, 100, 150);
    asked.push(fullScreen.mock.calls.length);
  }
  expect(asked).toEqual([0, 1, 1, 1]);
});

describe('the hint becomes buttons', () => {
  const CARE = [
    key('E', 'zajmij się'),
    key('F', 'podlej z nawozem'),
    key('G', 'wodą'),
    key('R', 'obejrzyj liście'),
  ];
  // Each row gives the hint, then the class and text of the E button, then the small buttons. In
  // the row of repeated keys, F comes twice and its second text, 2, is dropped; X would be the
  // fifth button and gets none. In "longer ones" the text for X is cut to 26 signs: 25 of its own
  // and the ellipsis.
  it.each<[string, string, string, string[]]>([
    ['a pot', line(...CARE), 'act Ezajmij się', ['F podlej z nawozem', 'G wodą', 'R obejrzyj liście']],
    ['words alone', line('nikt nie czeka'), 'off EUżyj', []],
    ['no E', line(key('L', 'otwórz zamek')), 'off EUżyj', ['L otwórz zamek']],
    ['nothing', '', 'off EUżyj', []],
    ['two names for E', line('<kbd>E</kbd>/<kbd>LPM</kbd> wrzuć worek'), 'act Ewrzuć worek', []],
    ['the mouse in German', line('<kbd>RMT</kbd>/<kbd>B</kbd> Sack'), 'off EUżyj', ['RMT Sack']],
    [
      'the first of each key, four at most',
      line(...['F', 'G', 'F', 'R', 'Q', 'X'].map((name, i) => key(name, String(i)))),
      'off EUżyj',
      ['F 0', 'G 1', 'R 3', 'Q 4'],
    ],
    [
      'a price',
      line(key('Q', 'sugerowana'), key('kółko', `±0,50 zł (${key('Shift', '±2')})`)),
      'off EUżyj',
      ['−', '+', 'Q sugerowana'],
    ],
    [
      'long words',
      line(key('E', 'weź do rąk (zamontujesz w namiocie)'), key('X', 'rozpakuj na regał (3× Nawóz)')),
      'act Eweź do rąk',
      ['X rozpakuj na regał'],
    ],
    [
      'longer ones',
      line(key('E', 'weź do rąk: suszarnia ze stolikiem'), key('X', 'zamontuj w ustawieniach strefy')),
      'act Eweź do rąk: suszarnia ze stoli…',
      ['X zamontuj w ustawieniach s…'],
    ],
    [
      'a name that looks like markup',
      line(key('E', '&lt;img src=x&gt;'), key('X', '&lt;b onclick=1&gt;')),
      'act E<img src=x>',
      ['X <b onclick=1>'],
    ],
  ])('%s', async (_, markup, e, more) => {
    await hint(markup);
    expect(`${el('tcE').className} ${el('tcE').textContent}`).toBe(e);
    expect(buttons().map((b) => b.textContent)).toEqual(more);
    // Markup in a name must come out as plain text, so no element may have been made from it.
    expect(el('tc').querySelector('img, [onclick]')).toBeNull();
  });

  // The last column lists the rows left once the buttons have taken their words. A row with
  // nothing left disappears altogether, so the title may stand alone.
  it.each<[string, string, string[]]>([
    ['nothing that a button says', line(...CARE), []],
    [
      'words without keys',
      line(key('R', 'skręć'), 'bletki 3', key('X', 'spakuj'), 'cones 2'),
      ['bletki 3&nbsp;· cones 2'],
    ],
    [
      'what was too long for a button',
      `${line('<kbd>E</kbd>/<kbd>LPM</kbd> postaw na: podłoga', key('R', 'obróć'))}<span>${key('X', 'rozpakuj na regał (3× Nawóz)')}</span>`,
      ['rozpakuj na regał (3× Nawóz)'],
    ],
    ['colours', line('powietrze <i>świeże</i>', key('F', 'wietrz')), ['powietrze <i>świeże</i>']],
    ['what the wheel changes', line(key('kółko', 'cena (sugerowana 4 zł)')), ['cena (sugerowana 4 zł)']],
    ['no keys beside the pocket', line('<kbd>1</kbd>–<kbd>6</kbd>: do ekwipunku'), []],
  ])('and under the crosshair stays %s', async (_, markup, rest) => {
    await hint(markup);
    const [title, ...rows] = [...el('tcHint').children];
    expect(title.textContent).toBe('Słoik · E');
    expect(rows.map((row) => row.innerHTML)).toEqual(rest);
    await hint('');
    expect(getComputedStyle(el('tcHint')).display).toBe('none');
  });

  // The hint changes while the controls are hidden, and it is read again in the frame that finds
  // them active.
  it('and again after the controls were away', async () => {
    shell.active = false;
    await frame();
    expect(getComputedStyle(el('tc')).display).toBe('none');
    await hint(line(key('E', 'weź')));
    shell.active = true;
    await frame();
    expect(getComputedStyle(el('tc')).display).toBe('block');
    expect(el('tcE').textContent).toBe('Eweź');
  });
});

describe('presses arrive as keys', () => {
  it('of the buttons, the pocket and the wheel', async () => {
    await hint(line(key('G', 'wodą'), key('kółko', 'cena')));
    // A press is enough for E and for the pocket, which send the key down and up at once; the
    // small buttons wait for the lift and so get a full tap.
    press(el('tcE'));
    tap(el('tcSub').querySelector('[data-k=KeyG] kbd'));
    tap(el('tcSub').querySelector('[data-k="w+"]'));
    tap(el('tcSub').querySelector('[data-k="w-"]'));
    // Slots count from 0 and digit keys from 1, so slot 1 sends Digit2. The press lands on the
    // inner `kbd` and has to find its slot from there.
    press(el('hotbar').querySelector('[data-k="1"] kbd'));
    expect(sent).toEqual([
      'keydown KeyE e',
      'keyup KeyE e',
      'keydown KeyG g',
      'keyup KeyG g',
      'wheel -100',
      'wheel 100',
      'keydown Digit2 2',
      'keyup Digit2 2',
    ]);
    expect(fps.axis).toEqual({ f: 0, s: 0, run: false });
  });

  it('of a small button only when the finger lifts there, and it still does the same', async () => {
    await hint(line(key('X', 'spakuj')));
    press(buttons()[0]);
    // About 8.5 pixels from where it was pressed, the finger still counts as pressing the button.
    // At 20 pixels it becomes a looking finger, and its lift sends no key.
    pointer(el('tc'), 'move', 5, 6, 6);
    expect([sent, fps.look.mock.calls]).toEqual([[], []]);
    pointer(el('tc'), 'move', 5, 20, 6);
    pointer(el('tc'), 'move', 5, 30, 6);
    pointer(el('tc'), 'up', 5);
    expect(fps.look).toHaveBeenCalledOnce();
    press(buttons()[0]);
    pointer(el('tc'), 'cancel', 5);
    press(buttons()[0]);
    // The same key now does something else, so lifting must not trigger what the player never
    // pressed. Below, only the text beside the button changes, and the lift counts.
    await hint(line(key('X', 'wyrzuć')));
    pointer(el('tc'), 'up', 5);
    expect(sent).toEqual([]);
    press(buttons()[0]);
    await hint(line('12 g', key('X', 'wyrzuć')));
    pointer(el('tc'), 'up', 5);
    expect(sent).toEqual(['keydown KeyX x', 'keyup KeyX x']);
  });

  it('a throw begins once its finger has been still for a while, and not where it looks around', async () => {
    await hint(line(THROW));
    // A short tap on a button that wants holding sends nothing at all.
    press(buttons()[0]);
    pointer(el('tc'), 'up', 5);
    press(buttons()[0]);
    pointer(el('tc'), 'move', 5, 20, 6);
    pointer(el('tc'), 'move', 5, 30, 6);
    await held();
    pointer(el('tc'), 'up', 5);
    expect(fps.look).toHaveBeenCalledOnce();
    // It has left the hands meanwhile, and the key does another thing.
    press(buttons()[0]);
    await hint(line(key('F', 'podlej')));
    await held();
    pointer(el('tc'), 'up', 5);
    expect(sent).toEqual([]);
  });

  it('and lasts as long as the finger, whatever becomes of the button', async () => {
    await hint(line(THROW));
    press(buttons()[0], 7);
    await held();
    await hint(line(key('F', 'Werfen', true)));
    // A second finger on the same key sends no second keydown, and its lift must not end the
    // throw, which belongs to finger 7.
    press(buttons()[0], 8);
    await held();
    pointer(document.body, 'up', 8);
    await hint('');
    expect(sent).toEqual(['keydown KeyF f']);
    // Lifted over the body, as the button is gone by now. The repeated lift must not send another
    // keyup.
    pointer(document.body, 'up', 7);
    pointer(document.body, 'up', 7);
    expect(sent).toEqual(['keydown KeyF f', 'keyup KeyF f']);
  });

  it('crouching stays until the next press, or until the walker lets go of it', async () => {
    // The mark is set from `keys.KeyC` once per frame, so it can be read only after one has
    // passed.
    const marked = async () => {
      await frame();
      return el('tcC').classList.contains('on');
    };
    press(el('tcC'));
    expect([fps.keys.KeyC, await marked()]).toEqual([true, true]);
    // Plays the walker letting go of its keys; the mark has to follow although nobody touched the
    // button.
    fps.keys.KeyC = false;
    expect(await marked()).toBe(false);
    press(el('tcC'));
    press(el('tcC'));
    expect([fps.keys.KeyC, await marked()]).toEqual([false, false]);
  });
});

describe('fingers on the picture', () => {
  const stick = (dx: number, dy: number) => {
    pointer(el('tc'), 'down', 1, 100, 150);
    pointer(el('tc'), 'move', 1, 100 + dx, 150 + dy);
  };

  // Columns are the finger's way in pixels, then forward, sideways and running. The stick reaches
  // its rim at 64 pixels and ignores the first 0.14 of that: 8 pixels are 0.125 and give 0, while
  // 32 are 0.5 and give 0.36 / 0.86, about 0.42. Past the rim only the direction counts: 90 and
  // -120 are 150 pixels long, hence 0.6 sideways and 0.8 forward. Running needs a push beyond the
  // rim that leads forward, so sideways and back never run.
  it.each([
    ['a trembling thumb', 8, 0, 0, 0, false],
    ['half way', 0, -32, (0.5 - 0.14) / 0.86, 0, false],
    ['to the rim', 0, -64, 1, 0, false],
    ['beyond it', 0, -70, 1, 0, true],
    ['sideways', 70, 0, 0, 1, false],
    ['back', 0, 90, -1, 0, false],
    ['far off, slanting', 90, -120, 0.8, 0.6, true],
  ])('the stick: %s', (_, dx, dy, f, s, run) => {
    stick(dx, dy);
    expect(fps.axis).toEqual({ f: expect.closeTo(f), s: expect.closeTo(s), run });
    pointer(el('tc'), 'up', 1);
    expect(fps.axis).toEqual({ f: 0, s: 0, run: false });
  });

  it('each has its own work, and a third one none', () => {
    stick(0, -64);
    // This finger lands on the left as well, but the stick is taken, so it looks around instead.
    pointer(el('tc'), 'down', 2, 90, 100);
    pointer(el('tc'), 'down', 3, 400, 100);
    pointer(el('tc'), 'move', 3, 440, 100);
    expect(fps.look).not.toHaveBeenCalled();
    pointer(el('tc'), 'move', 2, 100, 120);
    // The finger went 10 pixels right and 20 down. With the factor applied that is 0.0052 for a
    // pixel across and 0.00442 for one down, so looking up and down is slower by 0.85.
    const [right, below] = fps.look.mock.calls[0].map((v) => v * 0.0022);
    expect([right, below]).toEqual([expect.closeTo(0.052, 6), expect.closeTo(0.0884, 6)]);
    pointer(el('tc'), 'up', 2);
    pointer(el('tc'), 'up', 3);
    // The stick's finger is still down, so the lifts of the others must not stop the walk.
    expect(fps.axis.f).toBe(1);
  });

  it('are forgotten when a screen opens', async () => {
    stick(0, -70);
    shell.active = false;
    await frame();
    expect(fps.axis).toEqual({ f: 0, s: 0, run: false });
    // The finger never lifted, but it was let go when the screen opened, so its further moves
    // steer nothing.
    pointer(el('tc'), 'move', 1, 100, 80);
    expect(fps.axis.f).toBe(0);
  });
});

it('offers the way back where nothing else does', async () => {
  const shown = async () => {
    await frame();
    return getComputedStyle(el('tcBack')).display !== 'none';
  };
  expect(await shown()).toBe(false);
  shell.active = false;
  expect(await shown()).toBe(true);
  el('tcBack').click();
  expect(shell.calls).toEqual(['back']);
  el('pause').hidden = false;
  expect(await shown()).toBe(false);
  el('pause').hidden = true;
  shell.walking = false;
  expect(await shown()).toBe(false);
});

it.each([
  [375, 667],
  [667, 375],
])('in training messages leave the way back free at %i × %i', async (width, height) => {
  await page.viewport(width, height);
  document.body.classList.add('m', 'closeup', 'plantui');
  shell.active = false;
  await frame();
  el('stageHint').hidden = false;
  el('toast').innerHTML = '<div class="card">Gałąź przywiązana haczykiem.</div>';
  const { bottom } = el('tcBack').getBoundingClientRect();
  expect(el('toast').getBoundingClientRect().top).toBeGreaterThan(bottom);
  el('stageHint').hidden = true;
  el('toast').replaceChildren();
  // beforeEach doesn't remove these classes, and they would change the layout for the tests that
  // follow.
  document.body.classList.remove('m', 'closeup', 'plantui');
});

it.each([
  [568, 320],
  [640, 360],
])('the stick at rest lies beside the pocket at %i × %i', async (width, height) => {
  await page.viewport(width, height);
  document.body.classList.add('m');
  const pocket = el('hotbar').innerHTML;
  el('hotbar').innerHTML = '<div class="hs"></div>'.repeat(6);
  const stick = el('tcJ').getBoundingClientRect();
  const { left, top } = (el('hotbar').firstElementChild as Element).getBoundingClientRect();
  const r = stick.width / 2;
  // The stick is a circle, so the distance from its centre to the first slot's top left corner is
  // compared with its radius; their bounding boxes may overlap.
  expect(Math.hypot(left - stick.left - r, top - stick.top - r)).toBeGreaterThan(r);
  el('hotbar').innerHTML = pocket;
  document.body.classList.remove('m');
});

it('a walk waits until the phone is turned, or the player wants it upright', async () => {
  view.walk = true;
  const waits = async (width: number, height: number) => {
    await page.viewport(width, height);
    await frame();
    return [paused(), el('tcRot').checkVisibility()];
  };
  expect(await waits(375, 667)).toEqual([true, true]);
  expect(await waits(667, 375)).toEqual([false, false]);
  expect(await waits(375, 667)).toEqual([true, true]);
  // An open screen reads more easily upright.
  el('modal').hidden = false;
  expect(await waits(375, 667)).toEqual([false, false]);
  el('modal').hidden = true;
  // The permission stays on the page as a class on the body that nothing here takes away, so the
  // card can't be tested after this point.
  el('tcRotOk').click();
  expect(await waits(375, 667)).toEqual([false, false]);
  view.walk = false;
});

describe('the menu', () => {
  // The menu is markup made from the present state, so it is rendered anew for every look at it
  // and every click.
  const menu = () => {
    el('modalCard').innerHTML = touch.menuHtml();
    return el('modalCard');
  };
  const chosen = () => menu().querySelector('[data-tset=mode].on')?.textContent;

  it('switches touch on and off', () => {
    // Automatic although beforeEach has called `set`: switching the controls doesn't store a
    // choice, only the menu does.
    expect(chosen()).toBe('Automatycznie');
    menu().querySelector<HTMLElement>('[data-v=off]')?.click();
    expect([touch.on, document.body.classList.contains('touch'), chosen()]).toEqual([
      false,
      false,
      'Wyłączone',
    ]);
    expect(fps.setTouch).toHaveBeenLastCalledWith(false);
    // Once the player has chosen "off", a touch no longer switches the controls on.
    press(el('stage'));
    expect(touch.on).toBe(false);
    menu().querySelector<HTMLElement>('[data-v=on]')?.click();
    expect([touch.on, chosen()]).toEqual([true, 'Włączone']);
  });

  it('left to itself, the first touch switches it on', () => {
    touch.set(false);
    press(el('stage'));
    expect(touch.on).toBe(true);
  });

  it('makes the view turn faster, and keeps that', () => {
    const slider = menu().querySelector('input') as HTMLInputElement;
    expect([slider.value, slider.closest('.ctl')?.textContent]).toEqual(['1', 'Czułość rozglądania 1,0×']);
    slider.value = '2.5';
    slider.dispatchEvent(new Event('input', { bubbles: true }));
    expect(slider.closest('.ctl')?.textContent).toBe('Czułość rozglądania 2,5×');
    expect(localStorage.getItem('vt3d-touch-sens')).toBe('2.5');
    // 10 pixels at 0.0052 each and 2.5 times the speed make 0.13.
    pointer(el('tc'), 'down', 2, 400, 100);
    pointer(el('tc'), 'move', 2, 410, 100);
    pointer(el('tc'), 'up', 2);
    expect(fps.look.mock.calls[0][0] * 0.0022).toBeCloseTo(0.13);
  });
});

// A stored choice goes before the address, and only the exact value 1 counts there, so `touch=10`
// does nothing.
it.each([
  [null, '', false],
  [null, '?touch=1', true],
  [null, '?a=2&touch=10', false],
  ['on', '', true],
  ['off', '?touch=1', false],
])('starts with touch controls: chosen %s, address "%s": %s', (mode, query, on) => {
  const before = location.href;
  if (mode) localStorage.setItem(MODE, mode);
  // An empty address would resolve to the present one with its query, so the bare path is given
  // instead. Replacing the entry changes the address without loading the page again.
  history.replaceState(null, '', query || location.pathname);
  expect(detectTouch()).toBe(on);
  history.replaceState(null, '', before);
});
