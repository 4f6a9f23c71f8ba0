// What the game waits for is asked for at once, the 3D library among it. The game's modules are loaded only when the page
// speaks the player's language: they paint labels as they load.
import { startLang } from '../lang/i18n';
import { askForTex } from '../room/texfiles';

const language = startLang();
askForTex();
const { prepareRenderer } = await import('./renderer');
prepareRenderer();
await language;
await import('./game');
