import { beforeAll, expect, test, vi } from 'vitest';
import { openGamePage } from './page.fixture';
import { hideProgress, installProgress, showProgress } from './progress';

beforeAll(openGamePage);

test('behind the card the game hears no key', () => {
  const heard = vi.fn();
  addEventListener('keydown', heard);
  installProgress();
  const press = () =>
    document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
  showProgress('Valtrop 3D');
  press();
  expect(heard).not.toHaveBeenCalled();
  hideProgress();
  press();
  expect(heard).toHaveBeenCalledOnce();
});
