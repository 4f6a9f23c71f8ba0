/*
 * Runs write against a real document and checks what survives when a panel is written again. Most
 * tests write once, keep hold of an element or change it as a player would, then write a second
 * time and compare. Identity matters as much as the resulting markup: a button may be kept only
 * while it stands for the same action. The last two tests cover form fields, where some values
 * must return to the state and others must stay with the player.
 */
import { beforeEach, expect, test } from 'vitest';
import { write } from './write';

let box: HTMLElement;
// A new box for each test matters because write remembers its last markup per element; with a
// fresh one, the first write starts from nothing.
beforeEach(() => {
  document.body.innerHTML = '<div id="box"></div>';
  box = document.querySelector('#box') as HTMLElement;
});

const rows = (...names: [string, number][]) =>
  names.map(([name, k]) => `<p>${name}<button data-k="${k}">Weź</button></p>`).join('');

test('a pressed button stays the same one while texts around it change', () => {
  write('box', rows(['woda 64%', 1], ['woda 20%', 2]));
  const [first, second] = box.querySelectorAll('button');
  write('box', rows(['woda 63%', 1], ['woda 19%', 2], ['nowa', 3]));
  // toEqual compares the elements with those taken before the second write, while the third row is
  // simply appended.
  expect([...box.querySelectorAll('button')].slice(0, 2)).toEqual([first, second]);
  expect(box.innerHTML).toBe(rows(['woda 63%', 1], ['woda 19%', 2], ['nowa', 3]));
});

test('a pressed button never becomes the one of another thing', () => {
  write('box', rows(['a', 1], ['b', 2]));
  const [first] = box.querySelectorAll('button');
  write('box', rows(['b', 2]));
  // The first paragraph is reused and its text becomes b, but its button had k 1 and now needs 2,
  // so it is replaced rather than relabelled.
  expect(first.isConnected).toBe(false);
  expect(box.innerHTML).toBe(rows(['b', 2]));
});

test('what the page translates or somebody else writes is left alone until its own text changes', () => {
  write('box', '<b>Słoiki</b><i>1</i>');
  const b = box.querySelector('b') as HTMLElement;
  // Stands in for a page translator: the text changes behind the back of write, which compares new
  // markup with its own last tree and so sees no change in this element.
  (b.firstChild as Text).data = 'Jars';
  write('box', '<b>Słoiki</b><i>2</i>');
  expect(box.innerHTML).toBe('<b>Jars</b><i>2</i>');
  // Emptying the box leaves no children where two were written. That mismatch makes patch rebuild
  // everything.
  box.innerHTML = '';
  write('box', '<b>Nasiona</b><i>2</i>');
  expect(box.innerHTML).toBe('<b>Nasiona</b><i>2</i>');
});

test('a free choice stays while it is offered, wherever in its list', () => {
  const list = (...values: string[]) =>
    `<select>${values.map((v) => `<option value="${v}">${v}</option>`).join('')}</select>`;
  write('box', list('a', 'b'));
  const select = box.querySelector('select') as HTMLSelectElement;
  const after = (...values: string[]) => {
    write('box', list(...values));
    return select.value;
  };
  select.value = 'b';
  // The choice follows b to third place, then to being the only option. Once b is gone, the first
  // option, a, is taken.
  expect([after('a', 'new', 'b'), after('b'), after('a', 'c')]).toEqual(['b', 'b', 'a']);
});

test('fields show the state again, and what is being typed or was chosen freely stays', () => {
  const fields = (ticked: string, height: number, text: string) =>
    `<input type="checkbox" ${ticked}><input type="range" min="0" max="2" step="0.1" value="${height}"><select><option value="">—</option><option value="led" selected>LED</option></select><select id="free"><option>a</option><option>b</option></select><input type="text" value="${text}">`;
  write('box', fields('', 1.5, ''));
  const [tick, height, text] = box.querySelectorAll('input');
  const [lamp, free] = box.querySelectorAll('select');
  tick.checked = true;
  height.value = '0.3';
  lamp.value = '';
  free.value = 'b';
  text.focus();
  text.value = 'trich';
  // The markup is identical to the last, so no node is patched; the fields return to the state
  // only because they are reset on every write. The free list has no option marked as selected and
  // the text field is not reset, so both keep the player's input.
  write('box', fields('', 1.5, ''));
  expect([tick.checked, height.value, lamp.value, free.value, text.value]).toEqual([
    false,
    '1.5',
    'led',
    'b',
    'trich',
  ]);
  // The new text equals what was typed, so the value is not assigned again and the focus stays.
  write('box', fields('checked', 0.7, 'trich'));
  expect([tick.checked, height.value, text.value]).toEqual([true, '0.7', 'trich']);
  expect(document.activeElement).toBe(text);
});
