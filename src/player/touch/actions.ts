// The buttons that follow the crosshair's hint: the big one for E, and a column of small ones above it. What they don't
// say stays under the crosshair.
import type { FingersApi } from './fingers';
import { type HintAction, readHint } from './hint';
import { sendKey, tapKey, turnWheel } from './keys';
import { onLift, takePress } from './press';

/** Small buttons besides the price's. */
const MOST = 4;

export function createActions(overlay: HTMLElement, { onTap, onHold }: Pick<FingersApi, 'onTap' | 'onHold'>) {
  const line = document.getElementById('fpsHint') as HTMLElement;
  const use = overlay.querySelector('#tcE') as HTMLElement;
  const label = use.querySelector('span') as HTMLElement;
  const column = overlay.querySelector('#tcSub') as HTMLElement;
  const words = document.createElement('div');
  words.id = 'tcHint';
  // Translated already, where it was read.
  words.dataset.noi18n = '';
  overlay.prepend(words);
  let read: string | null = null;
  let holding = false;

  /** Draws what the hint offers now, if it offers anything else than before. */
  function refresh() {
    const markup = line.hidden ? '' : line.innerHTML;
    if (markup === read) return;
    read = markup;
    const { use: text, price, more, rest } = readHint(line);
    use.classList.toggle('off', !text);
    use.classList.toggle('act', Boolean(text));
    label.textContent = text || 'Użyj';
    column.replaceChildren(...(price ? [priceButtons()] : []), ...more.slice(0, MOST).map(actionButton));
    words.replaceChildren(rest);
  }

  column.addEventListener('pointerdown', (e) => {
    const button = e.target instanceof Element ? e.target.closest('button') : null;
    if (!button) return;
    takePress(e);
    // The crosshair may be on something else by then, where the key does another thing.
    const isOffered = () => [...column.querySelectorAll('button')].some((b) => b.isEqualNode(button));
    const { k: code = '', held } = button.dataset;
    if (held)
      onHold(e, () => {
        if (isOffered()) hold(code, e);
      });
    else
      onTap(e, () => {
        if (isOffered()) act(code);
      });
  });

  function act(code: string) {
    if (code === 'w+') turnWheel(1);
    else if (code === 'w-') turnWheel(-1);
    else tapKey(code);
  }

  /** The key stays down as long as this finger, though its button may be another one or gone by then. */
  function hold(code: string, e: PointerEvent) {
    if (holding) return;
    holding = true;
    sendKey('keydown', code);
    onLift(e, () => {
      holding = false;
      sendKey('keyup', code);
    });
  }

  new MutationObserver(refresh).observe(line, {
    childList: true,
    characterData: true,
    subtree: true,
    attributeFilter: ['hidden'],
  });

  return {
    /** Reads the hint anew, whatever was read before. */
    reread() {
      read = null;
      refresh();
    },
  };
}

function makeButton(code: string, ...content: (Node | string)[]) {
  const button = document.createElement('button');
  button.type = 'button';
  button.dataset.k = code;
  button.append(...content);
  return button;
}

function actionButton({ code, key, text, held }: HintAction) {
  const kbd = document.createElement('kbd');
  kbd.textContent = key;
  const button = makeButton(code, kbd, ` ${text}`);
  if (held) button.dataset.held = 'true';
  return button;
}

function priceButtons() {
  const pair = document.createElement('div');
  const less = makeButton('w-', '−');
  less.ariaLabel = 'Obniż cenę';
  const more = makeButton('w+', '+');
  more.ariaLabel = 'Podnieś cenę';
  pair.append(less, more);
  return pair;
}
