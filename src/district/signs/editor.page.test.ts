/*
 * Drives the sign editor as a player would, through clicks and input events on real markup, and
 * checks what gets saved, shown and painted. Variables outside the tab stand for the game: the
 * tab's callbacks read and write them, and each test starts with fresh ones. A handled click
 * redraws the markup, while an input event only changes the tab's draft and pictures. Since the
 * fields are brought up to date after a redraw, the helpers that click also wait before anything
 * is checked.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { SignConfig } from '../../core/sections';
import { write } from '../../shell/panels/write';
import { DEFAULT } from './config';
import { bannerEditor } from './editor';

let saved: Partial<SignConfig> | undefined;
let open = true;
let kar = false;
let tab: ReturnType<typeof bannerEditor>;

/** The laptop around the tab: handled clicks redraw it, live edits don't. */
const draw = () => write('laptop', tab.html());
/**
 * `html()` queues its refresh as a microtask, and a timer fires only after those have run. Without
 * this wait a check could meet fields and canvases that still show the former draft.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));

beforeEach(async () => {
  // Only half a config, so the tab has to fill in the rest from the defaults.
  saved = { name: 'Pod Lipą' };
  open = true;
  kar = false;
  document.body.innerHTML = '<div id="laptop"></div>';
  tab = bannerEditor({
    cfg: () => saved,
    save: (cfg) => {
      saved = cfg;
    },
    isOpen: () => open,
    toggleOpen: () => {
      open = !open;
    },
    kar: () => kar,
  });
  const laptop = find('#laptop');
  // Listening on the container outlasts redraws of what is inside it. `closest` also finds the
  // button when the click lands on a picture within it.
  laptop.addEventListener('click', ({ target }) => {
    const button = (target as HTMLElement).closest<HTMLElement>('button[data-act]');
    if (button && tab.act(button.dataset, button)) draw();
  });
  laptop.addEventListener('input', ({ target }) => {
    const field = target as HTMLElement;
    expect(tab.input(field.dataset, field)).toBe(true);
  });
  draw();
  await settled();
});
afterEach(() => {
  document.body.innerHTML = '';
});

function find<T extends HTMLElement>(selector: string) {
  const found = document.querySelector<T>(selector);
  if (!found) throw new Error(`Nothing is "${selector}".`);
  return found;
}

async function press(text: string) {
  // The whole text must match, so "Neon nocą" is not taken for the font "Neon". Of several matches
  // the first in the page wins: "bez znaczka" is the icon before the name.
  const button = [...document.querySelectorAll('button')].find(
    (b) => b.textContent === text || b.title === text,
  );
  if (!button) throw new Error(`There is no button "${text}".`);
  button.click();
  await settled();
}

function enter(field: string, value: string) {
  const input = find<HTMLInputElement>(field);
  input.focus();
  input.value = value;
  // Setting `value` from a script fires no event, and this one must bubble to reach the listener
  // on the laptop.
  input.dispatchEvent(new Event('input', { bubbles: true }));
  return input;
}

const picture = () => find<HTMLCanvasElement>('#bnPrev').toDataURL();

/** What the design is now, as saving keeps it. */
async function design() {
  // Saving also drops the draft, so whatever a test presses next starts from the saved sign.
  await press('💾 Zapisz szyld');
  return saved as SignConfig;
}

test('a ground brings its colour and its effects, and leaves the others', async () => {
  await press('Neon nocą');
  // Cream asks for no glow, so the 1 that the neon ground set stays, while the text colour is
  // replaced.
  await press('Kremowy');
  expect(await design()).toMatchObject({ bg: 'krem', fg: '#1f3a2b', glow: 1, outline: 0 });
  await press('Rasta');
  expect(await design()).toMatchObject({ fg: '#ffffff', outline: 2, outlineC: '#111111' });
  await press('Paski markizy');
  await press('Czerń');
  expect(await design()).toMatchObject({ bg: 'noc', fg: '#f2efe6', outline: 2, outlineC: '#ffffff' });
});

test('each control changes its own part of the sign', async () => {
  await press('Surf');
  await press('Żarówki');
  await press('bez znaczka');
  for (const icon of document.querySelectorAll<HTMLElement>('[data-s="R"][data-k="🐸"]')) icon.click();
  find('[data-f="outlineC"][data-k="#59d8ff"]').click();
  enter('[data-act="lpBnColIn"][data-f="fg"]', '#123456');
  enter('#bn-shadow', '3');
  // A checkbox is no button, so the click listener passes it over; the input event that follows
  // the click makes the edit.
  find('[data-k="glow"]').click();
  enter('#bn-sub', 'kawa "i" <ciasto>');
  // Comparing with the whole default also catches a control that changes a field other than its
  // own.
  expect(await design()).toEqual({
    ...DEFAULT,
    name: 'Pod Lipą',
    sub: 'kawa "i" <ciasto>',
    font: 'pacifico',
    frame: 'zarowki',
    emoL: '',
    emoR: '🐸',
    outlineC: '#59d8ff',
    fg: '#123456',
    shadow: 3,
    glow: 1,
  });
  expect(find<HTMLInputElement>('#bn-sub').value).toBe('kawa "i" <ciasto>');
});

test('typing redraws the pictures and leaves the field alone; undoing brings the saved sign back', async () => {
  const first = picture();
  const field = enter('#bn-name', 'Żabi Raj');
  enter('#bn-size', '130');
  expect(picture()).not.toBe(first);
  expect(find('#bnv-size').textContent).toBe('130%');
  expect(saved).toEqual({ name: 'Pod Lipą' });

  await press('Cofnij zmiany');
  expect(picture()).toBe(first);
  // The draft is back to what the markup was last written from, so the same input element has to
  // remain and the refresh has to restore its value.
  expect(find('#bn-name')).toBe(field);
  expect(field.value).toBe('Pod Lipą');
  expect(find('#bnv-size').textContent).toBe('100%');
});

test('a design in work survives the closing of the laptop, but not another game', async () => {
  enter('#bn-name', 'Żabi Raj');
  const drawn = picture();
  write('laptop', '');
  draw();
  await settled();
  expect(find<HTMLInputElement>('#bn-name').value).toBe('Żabi Raj');
  expect(picture()).toBe(drawn);

  saved = { name: 'Druga gra' };
  // The draft is read from the config only when there is none, so without this the old name would
  // stay although `saved` has changed.
  tab.reset();
  draw();
  await settled();
  expect(find<HTMLInputElement>('#bn-name').value).toBe('Druga gra');
});

test('the default sign is only shown, until it is saved', async () => {
  await press('Domyślny Valtrop');
  expect(find<HTMLInputElement>('#bn-name').value).toBe('Valtrop');
  expect(saved).toEqual({ name: 'Pod Lipą' });
  expect(await design()).toEqual(DEFAULT);
});

test('the shop opens and closes at once, whatever is in work', async () => {
  enter('#bn-name', 'Żabi Raj');
  await press('Zamknij lokal');
  expect(open).toBe(false);
  expect(find('#laptop').textContent).toContain('🔴 zamknięty');
  expect(find<HTMLInputElement>('#bn-name').value).toBe('Żabi Raj');
  expect(saved).toEqual({ name: 'Pod Lipą' });
  expect(find('#laptop').textContent).not.toContain('W Karierze');
  kar = true;
  await press('Otwórz lokal');
  expect(open).toBe(true);
  expect(find('#laptop').textContent).toContain('W Karierze o północy');
});
