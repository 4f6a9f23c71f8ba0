// Walking on a touch screen: a stick under the left thumb, looking around under the right one, and buttons for what
// the crosshair offers. They send the keys that they stand for; nothing in the game knows of them.
import { keepFromScrolls } from '../core/sliders';
import type { FpsApi } from './fps';
import { createActions } from './touch/actions';
import { createFingers } from './touch/fingers';
import { tapKey } from './touch/keys';
import { onLift, preventClick, takePress } from './touch/press';
import { enterFullScreen } from './touch/screen';
import { allowUpright, createSettings, detectTouch, mayStandUpright, touchMode } from './touch/settings';

export interface TouchContext {
  fps: Pick<FpsApi, 'axis' | 'look' | 'keys' | 'setTouch'>;
  /** Holds the 3D canvas; the controls lie over it. */
  stage: HTMLElement;
  /** Walking, and nothing covers the view. */
  active: () => boolean;
  walking: () => boolean;
  setWalk: (on: boolean) => void;
  /** Shows the pause card. */
  pause: () => void;
  /** What Escape does while walking, without the pause card after it. */
  back: () => void;
  renderModal: () => void;
  /** The page runs inside the installed app, which has the whole screen. */
  inApp: boolean;
}

const CONTROLS = `
  <div id="tcJ"><span id="tcK"></span></div>
  <div id="tcSub"></div>
  <button type="button" id="tcC" aria-label="Kucnij">🧎</button>
  <button type="button" id="tcE" aria-label="Użyj"><b>E</b><span>Użyj</span></button>
  <button type="button" id="tcM" aria-label="Widok z góry">🗺</button>
  <button type="button" id="tcP" aria-label="Pauza">❚❚</button>`;
const TURN_PHONE = `
  <span>📱</span>
  <h2>Obróć telefon poziomo</h2>
  <p>Chodzenie po lokalu jest wygodniejsze w poziomie: lewy kciuk chodzi, prawy się rozgląda.</p>
  <button type="button" class="btn pri" id="tcRotOk">Graj pionowo</button>`;
const HELP =
  'Dotknij, aby grać.<br>Lewy kciuk: chodzenie (wychyl do krawędzi, żeby biec) · prawy kciuk: przeciągaj, żeby się rozglądać · <b>E</b>: użyj tego, na co patrzysz · małe przyciski nad E: podlej, obejrzyj, obróć, spakuj · 🧎 kucnij · 🗺 widok z góry · ❚❚ pauza. Czułość ustawisz w menu ☰.';

const BUZZ_MS = 12;

export function createTouch(ctx: TouchContext) {
  const { fps, stage } = ctx;
  const { keys } = fps;
  const { body } = document;
  const overlay = add(stage, 'div', 'tc', CONTROLS);
  const back = add(stage, 'button', 'tcBack', '⟵ Wróć');
  const pauseScreen = document.getElementById('pause') as HTMLElement;
  const modal = document.getElementById('modal') as HTMLElement;
  const crouch = overlay.querySelector('#tcC') as HTMLElement;
  let on = false;
  /** Whether the controls show; null when that has to be found out anew. */
  let live: boolean | null = null;
  let fullTried = false;

  const settings = createSettings({
    isOn: () => on,
    set,
    renderModal: ctx.renderModal,
    onFullScreenButton() {
      fullTried = true;
    },
  });
  const fingers = createFingers(overlay, fps, tryFullScreen);
  const actions = createActions(overlay, fingers);

  /** A finger's press is no gesture that allows full screen, but its lift is. */
  function tryFullScreen(e: PointerEvent) {
    if (fullTried) return;
    fullTried = true;
    const enter = () => void enterFullScreen(ctx.inApp);
    if (navigator.userActivation?.isActive) enter();
    else onLift(e, enter);
  }

  // Buttons

  const PRESSES: Record<string, () => void> = {
    tcE() {
      tapKey('KeyE');
      try {
        navigator.vibrate?.(BUZZ_MS);
      } catch {}
    },
    // The walker lets go of all keys now and then; the button shows in every frame how it is.
    tcC() {
      keys.KeyC = !keys.KeyC;
    },
    tcP: ctx.pause,
    tcM: () => ctx.setWalk(false),
  };
  for (const [id, press] of Object.entries(PRESSES)) {
    const button = overlay.querySelector(`#${id}`) as HTMLElement;
    const release = () => button.classList.remove('down');
    for (const end of ['pointerup', 'pointercancel', 'pointerleave']) button.addEventListener(end, release);
    button.addEventListener('pointerdown', (e) => {
      takePress(e);
      button.classList.add('down');
      press();
    });
  }
  back.addEventListener('click', ctx.back);

  const hotbar = document.getElementById('hotbar');
  hotbar?.addEventListener('pointerdown', (e) => {
    const slot = e.target instanceof Element ? e.target.closest<HTMLElement>('.hs') : null;
    if (!on || !slot) return;
    takePress(e);
    tapKey(`Digit${Number(slot.dataset.k) + 1}`);
  });

  // A lift must not click into a screen that the touch has opened.
  for (const area of [overlay, hotbar])
    area?.addEventListener('touchend', (e) => {
      if (on) preventClick(e);
    });

  // Elsewhere on the page

  const tabs = document.getElementById('mtabs');
  if (tabs) add(tabs, 'button', 'tcWalk', '🚶 Chodź').addEventListener('click', () => ctx.setWalk(true));
  const pauseCard = pauseScreen.querySelector('.card');
  if (pauseCard) add(pauseCard, 'p', '', HELP).className = 'tkeys';
  const turnPhone = add(body, 'div', 'tcRot', TURN_PHONE);
  const upright = matchMedia('(orientation: portrait)');
  turnPhone.querySelector('#tcRotOk')?.addEventListener('click', () => {
    body.classList.add('rot-ok');
    allowUpright();
  });
  if (mayStandUpright()) body.classList.add('rot-ok');
  keepFromScrolls();

  // On and off

  function set(v: boolean) {
    on = v;
    live = null;
    body.classList.toggle('touch', v);
    fps.setTouch(v);
    if (v) return;
    turnPhone.hidden = true;
    body.classList.remove('tc-on', 'tc-back');
    fingers.free();
    keys.KeyC = false;
  }

  function tick() {
    requestAnimationFrame(tick);
    if (!on) return;
    turnPhone.hidden =
      !upright.matches || !ctx.walking() || body.classList.contains('rot-ok') || isScreenOpen();
    const active = ctx.active();
    if (active !== live) {
      live = active;
      body.classList.toggle('tc-on', active);
      fingers.free();
      if (active) actions.reread();
    }
    body.classList.toggle('tc-back', !active && ctx.walking() && Boolean(pauseScreen.hidden && modal.hidden));
    crouch.classList.toggle('on', Boolean(keys.KeyC));
  }

  addEventListener(
    'pointerdown',
    ({ pointerType }) => {
      if (!on && pointerType === 'touch' && touchMode() === 'auto') set(true);
    },
    true,
  );
  set(detectTouch());
  tick();

  return {
    get on() {
      return on;
    },
    set,
    menuHtml: settings.menuHtml,
  };
}
export type TouchApi = ReturnType<typeof createTouch>;

/** Screens read more easily upright. */
const isScreenOpen = () => document.querySelector('[role="dialog"]:not([hidden] *)') !== null;

/** `markup` is our own: names and hints never come this way. */
function add(parent: Element, tag: string, id: string, markup: string): HTMLElement {
  const element = document.createElement(tag);
  if (id) element.id = id;
  if (element instanceof HTMLButtonElement) element.type = 'button';
  element.innerHTML = markup;
  parent.append(element);
  return element;
}
