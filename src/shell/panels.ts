// Redraws everything around the stage that depends on the game, the selection and the view.
import { renderTop } from './panels/header';
import { renderSide } from './panels/plantpanel';
import { renderQbar } from './panels/qbar';
import { write } from './panels/write';
import { renderZones } from './panels/zonepanel';
import { byTouch, el, view } from './view';

export { renderTop } from './panels/header';
export { renderSide } from './panels/plantpanel';
export { renderQbar } from './panels/qbar';
export { renderZoneList } from './panels/zonepanel';

export function renderAll() {
  renderQbar();
  renderTop();
  renderZones();
  renderSide();
  const { walk, closeUp, mode, sel } = view;
  el('roomBtn').hidden = mode === 'room' && (sel === null || (walk && !closeUp));
  const other = walk ? '🗺 Widok z góry (M)' : '🚶 Chodzenie (M)';
  write('walkBtn', other);
  // In a narrow window the button shows its sign alone.
  el('walkBtn').title = other;
  const hint = stageHint();
  if (hint) write('stageHint', hint);
  el('stageHint').hidden = !hint;
}

/** What to do here, and how it ends: without keys by one of the buttons on the screen. */
function stageHint() {
  const { walk, mode, bendMode } = view;
  if (bendMode) {
    if (!byTouch()) return '✋ Tryb LST: złap gałąź i przeciągnij. Esc kończy.';
    if (walk) return '✋ Tryb LST: złap gałąź i przeciągnij. „Wróć” kończy.';
    return '✋ Tryb LST: złap gałąź i przeciągnij. Przycisk „LST” kończy.';
  }
  if (mode === 'room') return '';
  if (!byTouch()) return 'Mikroskop: obracaj i przybliżaj. Esc wraca do pokoju.';
  if (walk) return 'Mikroskop: obracaj i przybliżaj. Przycisk „Wróć” go zamyka.';
  if (document.body.classList.contains('m'))
    return 'Mikroskop: obracaj i przybliżaj. Przycisk „Pokój” go zamyka.';
  return 'Mikroskop: obracaj i przybliżaj. Przycisk „Widok pokoju” go zamyka.';
}
