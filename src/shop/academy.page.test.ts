/*
 * Checks in a document that the glossary's search field keeps its text, focus and caret when
 * typing redraws the page. The laptop only returns markup; `draw` puts it into the body and is
 * also passed as `rerender`, so handling the input replaces the very field it came from.
 */
import { afterEach, expect, test } from 'vitest';
import { openLaptop } from './laptop.fixture';

afterEach(() => document.body.replaceChildren());

test('typing in the glossary goes on where it was, although the page is drawn anew', () => {
  const draw = () => {
    document.body.innerHTML = laptop.html();
  };
  const { laptop } = openLaptop('ogrod', { rerender: draw });
  const hasla = [{ id: '1', kat: 'a', t: 'Korzeń', d: 'Pije wodę' }];
  Object.assign(laptop.st, {
    tab: 'ak',
    ak: 'slownik',
    data: { arts: [], slownik: { kat: { a: 'A' }, hasla } },
  });
  draw();
  const field = () => document.querySelector('input.search') as HTMLInputElement;
  const first = field();
  first.focus();
  // A bare quote would end a `value` attribute early, and a caret at 2 of 4 differs from both
  // ends.
  first.value = 'ko"x';
  first.setSelectionRange(2, 2);
  expect(laptop.input(first.dataset, first)).toBe(true);
  expect(field()).not.toBe(first);
  expect(document.activeElement).toBe(field());
  expect([field().value, field().selectionStart, laptop.st.akQ]).toEqual(['ko"x', 2, 'ko"x']);
  expect(document.body.textContent).toContain('Nic nie znaleziono.');
});
