// Full screen, held sideways: asked for once by itself, and by a button in the game menu.

/** Older browsers know only these. */
interface Prefixed {
  webkitRequestFullscreen?: Element['requestFullscreen'];
  webkitExitFullscreen?: Document['exitFullscreen'];
  webkitFullscreenElement?: Element | null;
}

const page = (): Document & Prefixed => document;
const root = (): HTMLElement & Prefixed => document.documentElement;

const possible = () => Boolean(root().requestFullscreen ?? root().webkitRequestFullscreen);
const isFull = () => Boolean(page().fullscreenElement ?? page().webkitFullscreenElement);
const installed = () => matchMedia('(display-mode: standalone), (display-mode: fullscreen)').matches;

const OPTIONS: FullscreenOptions = { navigationUI: 'hide' };
const ignore = () => {};

/** Only some phones can, and only in full screen. */
function holdSideways() {
  const { orientation } = screen as { orientation?: { lock?: (to: string) => Promise<void> } };
  orientation?.lock?.('landscape').catch(ignore);
}

/** Once, inside a gesture. `inApp`: the page has the whole screen already. */
export async function enterFullScreen(inApp: boolean) {
  if (inApp || installed() || isFull() || !root().requestFullscreen) return;
  try {
    await root().requestFullscreen(OPTIONS);
    holdSideways();
  } catch {
    // The browser refuses: the game goes on in its window.
  }
}

/** The menu's button. */
export async function toggleFullScreen(sideways: boolean) {
  try {
    if (isFull()) await (page().exitFullscreen ?? page().webkitExitFullscreen)?.call(page());
    else {
      await (root().requestFullscreen ?? root().webkitRequestFullscreen)?.call(root(), OPTIONS);
      if (sideways) holdSideways();
    }
  } catch {
    // Refused, and the button still says how it is.
  }
}

export function onFullScreen(changed: () => void) {
  for (const event of ['fullscreenchange', 'webkitfullscreenchange'])
    document.addEventListener(event, changed);
}

export function screenMenu(): string {
  const can = possible();
  const full = isFull();
  const note = can
    ? 'Klawisz F11 w przeglądarce działa tak samo.'
    : 'Ta przeglądarka nie obsługuje pełnego ekranu (w aplikacji na Androida gra i tak jest na cały ekran).';
  return [
    '<h3>Ekran</h3><div class="row">',
    `<button type="button" class="btn${full ? ' pri' : ''}" data-tset="full"${can ? '' : ' disabled'}>`,
    `⛶ Pełny ekran: ${full ? 'włączony' : 'wyłączony'}</button></div>`,
    `<p class="note">${note}</p>`,
  ].join('');
}
