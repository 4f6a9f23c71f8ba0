/*
 * Two sliders are pressed and moved, then one touch is cancelled and the other ends normally, to
 * show which value is undone.
 */
import { expect, it } from 'vitest';
import { keepFromScrolls } from './sliders';

it('a slider keeps its value when the finger on it turns out to scroll', () => {
  document.body.innerHTML = '<input type="range" value="20"><input type="range" value="50">';
  const [first, second] = document.querySelectorAll('input');
  const heard: string[] = [];
  document.body.addEventListener('input', ({ target }) => heard.push((target as HTMLInputElement).value));
  const finger = (slider: Element, type: string) =>
    slider.dispatchEvent(new PointerEvent(`pointer${type}`, { bubbles: true }));
  keepFromScrolls();

  finger(first, 'down');
  finger(second, 'down');
  first.value = '70';
  second.value = '90';
  finger(first, 'cancel');
  finger(second, 'up');
  // Setting value from code fires no input event, so the single '20' heard comes from the restore
  // itself.
  expect([first.value, second.value, heard]).toEqual(['20', '90', ['20']]);
});
