// Redraws everything around the stage that depends on the game, the selection and the view.
import { renderTop } from './header';
import { renderSide } from './plantpanel';
import { renderQbar } from './qbar';
import { el, view } from './view';
import { write } from './write';
import { renderZones } from './zonepanel';

export { renderTop } from './header';
export { renderSide } from './plantpanel';
export { renderQbar } from './qbar';
export { renderZoneList } from './zonepanel';

export function renderAll() {
  renderQbar();
  renderTop();
  renderZones();
  renderSide();
  const { walk, closeUp, mode, sel, bendMode } = view;
  el('roomBtn').hidden = mode === 'room' && (sel === null || (walk && !closeUp));
  const other = walk ? '🗺 Widok z góry (M)' : '🚶 Chodzenie (M)';
  write('walkBtn', other);
  // In a narrow window the button shows its sign alone.
  el('walkBtn').title = other;
  const hint = bendMode
    ? '✋ Tryb LST: złap gałąź i przeciągnij. Esc kończy.'
    : mode === 'micro'
      ? 'Mikroskop: obracaj i przybliżaj. Esc wraca do pokoju.'
      : '';
  if (hint) write('stageHint', hint);
  el('stageHint').hidden = !hint;
}
