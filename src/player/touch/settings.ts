// What the player chose for touch, kept by the browser, and its part of the game menu.
import { recall, remember } from '../../core/browserstore';
import { sensitivity, setSensitivity } from '../sensitivity';
import { onFullScreen, screenMenu, toggleFullScreen } from './screen';

const MODE = 'vt3d-touch';
const UPRIGHT = 'vt3d-touch-rot';

const MODES = [
  ['auto', 'Automatycznie'],
  ['on', 'Włączone'],
  ['off', 'Wyłączone'],
];
/** The menu is drawn anew when the browser has had time to switch. */
const SWITCH_MS = 150;

export function touchMode() {
  const mode = recall(MODE);
  return mode === 'on' || mode === 'off' ? mode : 'auto';
}

/** Whether the game starts with touch controls. */
export function detectTouch(): boolean {
  const mode = touchMode();
  if (mode !== 'auto') return mode === 'on';
  if (new URLSearchParams(location.search).getAll('touch').includes('1')) return true;
  const fine = matchMedia('(any-pointer: fine)').matches;
  return matchMedia('(pointer: coarse)').matches || (navigator.maxTouchPoints > 0 && !fine);
}

/** The phone may be held upright: once said, for good. */
export const mayStandUpright = () => recall(UPRIGHT) === '1';
export const allowUpright = () => remember(UPRIGHT, '1');

const times = (v: number) => `${v.toFixed(1).replace('.', ',')}×`;

export interface SettingsContext {
  isOn: () => boolean;
  set: (on: boolean) => void;
  renderModal: () => void;
  /** The player switches full screen by hand from now on. */
  onFullScreenButton: () => void;
}

export function createSettings(ctx: SettingsContext) {
  const setting = ({ target }: Event) =>
    target instanceof Element ? target.closest<HTMLElement>('[data-tset]') : null;

  document.addEventListener('click', (e) => {
    const button = setting(e);
    if (button?.dataset.tset === 'mode') {
      remember(MODE, button.dataset.v ?? 'auto');
      ctx.set(detectTouch());
      ctx.renderModal();
    } else if (button?.dataset.tset === 'full') {
      ctx.onFullScreenButton();
      void toggleFullScreen(ctx.isOn()).then(() => setTimeout(ctx.renderModal, SWITCH_MS));
    }
  });
  document.addEventListener('input', (e) => {
    const slider = setting(e);
    if (!(slider instanceof HTMLInputElement)) return;
    setSensitivity(slider.value);
    const figure = slider.closest('.ctl')?.querySelector('b');
    if (figure) figure.textContent = times(sensitivity());
  });
  // While a field has the focus the game takes no keys, and the controls send keys.
  document.addEventListener('change', (e) => {
    const slider = setting(e);
    if (slider && !slider.matches(':focus-visible')) slider.blur();
  });
  onFullScreen(() => {
    if (document.querySelector('[data-tset="full"]')) ctx.renderModal();
  });

  function menuHtml() {
    const chosen = touchMode();
    const modes = MODES.map(
      ([mode, text]) =>
        `<button type="button"${mode === chosen ? ' class="on"' : ''} data-tset="mode" data-v="${mode}">${text}</button>`,
    );
    return [
      `<h3>Sterowanie dotykowe</h3><div class="seg">${modes.join('')}</div>`,
      `<div class="ctl"><label>Czułość rozglądania <b>${times(sensitivity())}</b></label>`,
      '<input type="range" aria-label="Czułość rozglądania" data-tset="sens" min="0.4" max="2.5" step="0.1"',
      ` value="${sensitivity()}"></div>`,
      screenMenu(),
    ].join('');
  }

  return { menuHtml };
}
