// The game's modules are loaded only when the page speaks the player's language: they paint labels as they load. The
// styler comes before them, so that it sees every material when it enters the scene.
import { startLang } from '../lang/i18n';
import { preloadTex } from '../room/tex';
import { shortenLightLoops } from './lightloops';
import { installAutoStyle } from './style';

const language = startLang();
// Large, and the first that the game needs.
void preloadTex();
await language;
shortenLightLoops();
installAutoStyle();
await import('./game');
