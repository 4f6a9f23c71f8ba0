import { beforeEach, expect, test, vi } from 'vitest';
import { setG } from '../core/state';
import { newState } from '../core/state/newgame';
import type { GameState } from '../core/types';
import { MUSHROOM_RACK } from '../player/fixtures';
import { aim, refreshAim, walkTarget } from './aim';
import { view } from './view';
import { components, holding, near, type Told, thing } from './walk.fixture';

vi.mock('./camera', () => ({ spotTitle: (i: number) => `Miejsce ${i}` }));
vi.mock('./modals', () => ({}));

const line = { hidden: true, innerHTML: '' };
vi.stubGlobal('document', { getElementById: () => line });

let game: GameState;
beforeEach(() => {
  game = newState();
  setG(game);
  view.modal = null;
});

/** What the crosshair is on with these answers; of a neighbour, who it is. */
function look(answers: Told) {
  components(answers);
  refreshAim();
  walkTarget(100);
  return aim.at?.kind === 'near' ? aim.at.near.text : aim.at?.kind;
}

/** Each of these hides all below it. */
const ORDER: [found: string | undefined, by: Told][] = [
  ['worker', { staff: { talking: true, nearest: () => near('worker') } }],
  ['bag', { trash: { bag: {} } }],
  ['poster', { wdeco: { aim: () => ({}) } }],
  ['tag', { tags: { aim: () => ({}) } }],
  ['door', { stuff: { doorAim: () => thing('furn') } }],
  ['mov', { stuff: { look: () => thing('jar') } }],
  ['drying', { fps: { target: () => ({ kind: 'drying' }) } }],
  ['box', { mush: { nearest: () => near('box') } }],
  ['cactus', { cacti: { nearest: () => near('cactus') } }],
  ['guest', { staff: { nearest: () => near('guest') } }],
  ['passer-by', { street: { nearest: () => near('passer-by') } }],
  ['till', { D: { nearest: () => near('till') } }],
  [undefined, { fps: { target: () => ({ kind: 'parcel' }) } }],
];

const CROPS = ['box', 'cactus'];

test('everybody is asked in a fixed order', () => {
  const found = ORDER.map(([top], first) => {
    const answers: Told = {};
    for (const [what = '', by] of ORDER.slice(first)) {
      if (top === 'poster' && CROPS.includes(what)) continue;
      for (const [name, own] of Object.entries(by)) answers[name] = { ...own, ...answers[name] };
    }
    return look(answers);
  });
  expect(found).toEqual(ORDER.map(([what]) => what));
  expect(line.hidden).toBe(true);
});

test.each(CROPS)('a %s on a rack hides the poster behind it', (what) => {
  const [, by] = ORDER.find(([found]) => found === what) ?? [];
  expect(look({ wdeco: { aim: () => ({}) }, ...by })).toBe(what);
});

test('a fixture offers the screen of its part under the crosshair', () => {
  const m = { id: 'x:dry', type: 'fix', use: 'drying', opt: { name: 'Suszarnia ze stolikiem' } };
  const use = (fix: string) => {
    look({ stuff: { look: () => m }, fps: { target: () => ({ kind: 'trim', fix }) } });
    return aim.at?.kind === 'fix' && aim.at.use;
  };
  expect([use('x:desk'), use('x:dry')]).toEqual(['drying', 'trim']);
  expect(line.innerHTML).toBe(
    '<b>stół do trymowania</b><span><kbd>F</kbd>\u00A0otwórz\u00A0· <kbd>E</kbd>\u00A0weź do rąk: suszarnia ze stolikiem</span>',
  );
});

test('a mushroom box goes before its rack', () => {
  const rack = { id: MUSHROOM_RACK, type: 'fix', opt: { name: 'Regał' } };
  const nearest = { nearest: () => near('box') };
  expect([
    look({ stuff: { look: () => rack } }),
    look({ stuff: { look: () => rack }, mush: nearest }),
  ]).toEqual(['mov', 'box']);
});

test('a place without a plant says what it lacks, one without a tent how to get it', () => {
  const spot = game.spots[0];
  const text = () => {
    look({ fps: { target: () => ({ kind: 'spot', id: 0 }) } });
    return line.innerHTML
      .replace(/<\/?(kbd|b)>/g, '')
      .replaceAll('\u00A0', ' ')
      .split(/<\/?span>/)
      .filter(Boolean);
  };
  game.zones[1].gad.tent = true;
  Object.assign(spot, { plant: null, pot: null, soil: null });
  expect(text()).toEqual(['Miejsce 0', 'E postaw doniczkę']);
  spot.pot = 'plastic';
  expect(text()[1]).toBe('E wsyp ziemię');
  spot.soil = 'light';
  game.zones[1].gad.tent = false;
  game.inv.gadgets.tent = 0;
  expect(text().slice(1)).toEqual(['E posadź', 'bez namiotu: namiot 120×120 kupisz w laptopie (Sprzęt)']);
  game.inv.gadgets.tent = 2;
  expect(text()[2]).toBe('T postaw tu namiot (masz 2)');
});

test('the hint is renewed at most every 0.08 s, with full hands every frame, and never behind a screen', () => {
  const asked = vi.fn(() => null);
  const frames = (answers: Told) => {
    components({ ...answers, tags: { aim: asked } });
    asked.mockClear();
    refreshAim();
    for (const now of [50, 50.05, 50.09]) walkTarget(now);
    return asked.mock.calls.length;
  };
  expect([frames({}), frames(holding('jar'))]).toEqual([2, 3]);
  expect([line.hidden, aim.at]).toEqual([false, null]);
  look({ stuff: { look: () => thing('jar') } });
  view.modal = 'shop';
  expect([frames({}), line.hidden, aim.at]).toEqual([0, true, null]);
});
