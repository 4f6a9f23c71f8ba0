// What the game waits for is asked for at once, the 3D library among it. The game's modules are loaded only when the page
// speaks the player's language: they paint labels as they load.
import { startLang } from '../lang/i18n';
import { askForTex } from '../room/texfiles';

try {
  const language = startLang();
  askForTex();
  const { prepareRenderer } = await import('./renderer');
  prepareRenderer();
  await language;
  await import('./game');
} catch (error) {
  explain();
  throw error;
}

/** The loading card would promise a game for ever. */
function explain() {
  if (document.createElement('canvas').getContext('webgl2')) {
    // The page has the words for a missing script, in every language: the dictionary may be missing, too.
    document.querySelector('script[type=module]')?.dispatchEvent(new Event('error'));
    return;
  }
  const line = document.querySelector('#overlay p');
  if (!line) return;
  line.parentElement?.classList.add('failed');
  line.textContent =
    'Ta przeglądarka nie pokaże grafiki 3D (WebGL 2). Włącz w jej ustawieniach akcelerację sprzętową albo otwórz grę w innej przeglądarce.';
}
