// What lies over the picture: walking, quick bar, microscope, messages, loading card.
import { createTouch } from '../../../src/player/touch';
import { body, fill } from './markup';
import { panelSamples } from './panels';

/**
 * The key shown counts from 1 and data-k from 0: slot 2 carries data-k="1".
 */
const slot = (n: number, inside = '', on = false) =>
  `<div class="hs${on ? ' on' : ''}" data-k="${n - 1}"><kbd>${n}</kbd>${inside}</div>`;
/**
 * The share is a fraction, such as 0.36, handed to the style sheet as --f beside the colour in
 * --c.
 */
const jar = (colour: string, share: number, name: string, grams: number) =>
  `<i style="--c:${colour};--f:${share}"></i><small>${name}<br>${grams} g</small>`;
const thing = (emoji: string, name: string) => `<b style="font-size:20px">${emoji}</b><small>${name}</small>`;

const HINT =
  '<b>M1.2 · Mazurska Mgła · dzień 61</b><span><kbd>E</kbd> zajmij się · <kbd>F</kbd> podlej z nawozem · <kbd>G</kbd> wodą · <kbd>R</kbd> obejrzyj liście</span>';

/**
 * The second translate is measured in the bubble's own size, so (x, y) is the middle of its lower
 * edge. Bubbles are appended, and none is taken away here; without #hud3d nothing happens.
 */
function bubble(x: number, y: number, icons: string, level: string) {
  document
    .getElementById('hud3d')
    ?.insertAdjacentHTML(
      'beforeend',
      `<div class="hb ${level}" style="transform: translate(${x}px, ${y}px) translate(-50%, -100%)">${icons}</div>`,
    );
}

/**
 * Each new card goes in at the top, so the last message sent is the first one read.
 */
function message(html: string, ok = true) {
  const colour = ok ? '#8fae62' : '#c25f36';
  document
    .getElementById('toast')
    ?.insertAdjacentHTML('afterbegin', `<div class="card" style="border-color:${colour}">${html}</div>`);
}

/**
 * Builds on the career panel sample. The touch and pause samples call this first and then change
 * what it has set up.
 */
function walk() {
  panelSamples.career();
  body('fps');
  fill({
    cross: '',
    fpsHint: HINT,
    hotbar: [
      slot(1, jar('#7f9a4c', 0.92, 'Ochra', 46)),
      slot(2, jar('#6b5a86', 0.36, 'Mazurska', 18), true),
      slot(3, thing('📦', '📦 Nasiona')),
      slot(4),
      slot(5, thing('💡', 'LED Sunrise')),
      slot(6),
    ].join(''),
    walkBtn: '🗺 Widok z góry (M)',
  });
}

export const stageSamples = {
  walk,
  touch() {
    walk();
    body('rot-ok');
    // The touch controls get callbacks that do nothing and an axis and keys made for this call, so
    // using them moves no player. Both questions, active and walking, are answered with yes, and
    // set(true) then switches the controls on.
    const none = () => {};
    const fps = {
      axis: { f: 0, s: 0, run: false },
      look: none,
      keys: {} as Record<string, boolean>,
      setTouch: none,
    };
    const stage = document.getElementById('stage') as HTMLElement;
    const calls = { setWalk: none, pause: none, back: none, renderModal: none };
    createTouch({ fps, stage, active: () => true, walking: () => true, inApp: true, ...calls }).set(true);
  },
  pause() {
    walk();
    // The hint that walk has just filled in is emptied as well as hidden, and only then is the
    // pause card uncovered.
    fill({ fpsHint: '' });
    document.getElementById('fpsHint')?.setAttribute('hidden', '');
    document.getElementById('pause')?.removeAttribute('hidden');
  },
  quickbar() {
    panelSamples.room();
    document.getElementById('stage')?.classList.add('q');
    // Here the third argument is a class name, not a flag as in slot; left out, it gives an empty
    // class.
    const word = (emoji: string, text: string, on = '') =>
      `<button class="${on}"><b>${emoji}</b>${text}</button>`;
    fill({
      roomBtn: '⟵ Widok pokoju',
      stageHint: '✋ Tryb LST: złap gałąź i przeciągnij. Esc kończy.',
      qbar: [
        word('💧', 'Woda'),
        word('🧪', 'Nawóz'),
        word('🔍', 'Obejrzyj'),
        word('🧴', 'Leczenie'),
        word('✋', 'LST', 'on'),
        word('✂️', 'Zbierz'),
      ].join(''),
      hoverTip: 'M1.3 · Afgański Kamień · dzień 38',
      bendHud: '<b>47°</b> mocno<div class="meter warn"><i style="width:72%"></i></div>',
    });
    bubble(150, 240, '<span>💧</span><span>🐛</span>', 'crit');
    bubble(260, 230, '<span>✂️</span>', 'good');
    bubble(360, 250, '<span>🧪</span><span>❓</span>', 'warn');
    // The const assertion keeps each row a tuple, so that id is typed as a string and x and y as
    // numbers instead of a mix of both.
    for (const [id, x, y] of [
      ['hoverTip', 200, 330],
      ['bendHud', 300, 400],
    ] as const) {
      // Both tips are placed by hand in pixels, as no pointer or bent branch does it in a sample.
      const tip = document.getElementById(id);
      if (tip) [tip.style.left, tip.style.top] = [`${x}px`, `${y}px`];
    }
    // Of these three the courier's message ends on top, since each goes in above the one before.
    message('Podlano <b>Mazurska Mgła</b> mieszanką nawozów.');
    message('Brakuje srebra koloidalnego (STS). Zamów je w laptopie.', false);
    message(
      '📦 Kurier zostawił 3 kartony na chodniku przed coffee shopem. Podejdź, weź karton (E), wnieś gdzie chcesz i rozpakuj (X).',
    );
  },
  /** A phone's sheet with the quick bar beside it. */
  sheet() {
    // Called by the object's name and not through "this", because samples are also handed around
    // as bare functions, as the rolling samples do with walk and touch.
    stageSamples.quickbar();
    // The quick bar sample has just put its messages up; they are cleared before the sheet opens.
    document.getElementById('toast')?.replaceChildren();
    document.querySelector('.panel.right')?.classList.add('open');
  },
  microscope() {
    panelSamples.state();
    // The side panel is closed again in case the state sample has left it open.
    document.querySelector('.panel.right')?.classList.remove('open');
    fill({
      eyepiece: '',
      stageHint: 'Mikroskop: obracaj i przybliżaj. Esc wraca do pokoju.',
      legend: 'Kielich · główki: 22% szkliste · 66% mleczne · 12% bursztyn',
    });
    document.getElementById('microbar')?.removeAttribute('hidden');
  },
  // Changes nothing, so the page is shown just as it loads.
  loading() {},
  progress() {
    // The overlay is uncovered first and then gets a card in place of its former content.
    document.getElementById('overlay')?.removeAttribute('hidden');
    fill({
      overlay:
        '<div class="card"><h2>Mijał czas…</h2><p>Rośliny rosły, gdy cię nie było: 12,0 z 30,0 dnia.</p></div>',
    });
  },
};
