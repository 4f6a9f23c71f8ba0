import { beforeEach, expect, test, vi } from 'vitest';
import type { PriceTag } from '../core/sections';
import { setG } from '../core/state';
import { newState } from '../core/state/newgame';
import type { GameState } from '../core/types';
import { type AimTarget, aim } from './aim';
import { type Parts, parts } from './parts';
import { view } from './view';
import { components, holding, log, near, type Told, thing, told } from './walk.fixture';
import { installWalkKeys } from './walkkeys';

vi.mock('./camera', async () => {
  const { told } = await import('./walk.fixture');
  const { view } = await import('./view');
  return {
    closeUI: told('closeUI', () => Object.assign(view, { modal: null, plantUI: false, closeUp: false })),
    leaveScreen: told('leaveScreen', () => Object.assign(view, { modal: null })),
    openPlantUI: told('openPlantUI'),
    setWalk: told('setWalk'),
  };
});
vi.mock('../player/typing', async (original) => ({ ...(await original<object>()), typing: () => false }));
vi.mock('./modals', async () => ({ openModal: (await import('./walk.fixture')).told('openModal') }));
vi.mock('./panels', () => ({ renderTop: () => {} }));
vi.mock('../core/save', async () => ({ save: (await import('./walk.fixture')).told('save') }));
vi.mock('../core/ledger', async (original) => ({
  ...(await original<object>()),
  toast: (await import('./walk.fixture')).told('toast'),
}));

const page = new EventTarget();
const canvas = new EventTarget();
vi.stubGlobal('addEventListener', page.addEventListener.bind(page));
const pause = { hidden: true };
vi.stubGlobal('document', { getElementById: () => pause });
parts.W = { renderer: { domElement: canvas } } as unknown as Parts['W'];
installWalkKeys();

const send = (to: EventTarget, type: string, data: object) =>
  to.dispatchEvent(Object.assign(new Event(type, { cancelable: true }), data));
const press = (code: string, data = {}) => send(page, 'keydown', { code, ...data });

const WALKING = { ...view, walk: true };
let game: GameState;

/** What is under the crosshair, what the components answer, and how the game is looked at. */
interface Start {
  at?: AimTarget;
  by?: Told;
  view?: Partial<typeof view>;
}

function begin({ at, by, view: how }: Start = {}) {
  components(by);
  Object.assign(view, WALKING, how);
  aim.at = at ?? null;
  log.length = 0;
}

beforeEach(() => {
  game = newState();
  setG(game);
  begin();
});

const mov = (type: string, rec = {}): AimTarget => ({ kind: 'mov', m: thing(type, rec) });
const SHELF: AimTarget = { kind: 'fix', m: thing('fix'), use: 'storage' };
const DOOR: AimTarget = { kind: 'door', m: thing('furn') };
const TAG: AimTarget = { kind: 'tag', tag: {} as PriceTag };
const GUEST: AimTarget = { kind: 'near', near: near('guest') };
const SPOT: AimTarget = { kind: 'spot', id: 3 };

const yes = () => true;
const BAG = { trash: { bag: {} } };
const BIN = { trash: { canGrab: yes } };
const POSTER = { wdeco: { held: {} } };
const TAKES = { stuff: { take: told('take', yes) } };
const LIGHT = holding('jar', { throwable: yes });
const PLANT = { plantUI: true, closeUp: true };
const SHOP = { modal: 'shop' };

test.each<[what: string, start: Start, code: string, ...calls: string[]]>([
  ['M leaves', { by: BAG }, 'KeyM', 'setWalk(false)'],
  ['E closes a screen and reaches nothing behind it', { view: SHOP, at: SHELF }, 'KeyE', 'leaveScreen()'],
  ['other keys stay with the screen', { view: SHOP, at: SHELF }, 'KeyF'],
  ['E closes the plant panel', { view: PLANT, at: SHELF }, 'KeyE', 'closeUI()'],
  ['a branch in the hand keeps it open', { view: { ...PLANT, dragging: true } }, 'KeyE'],
  ['the microscope takes all keys', { view: { plantUI: true, mode: 'micro' }, at: SHELF }, 'KeyE'],

  ['a bag is thrown', { by: BAG }, 'KeyE', 'trash.throwBag()'],
  ['a bag is silent on B', { by: BAG, at: mov('furn') }, 'KeyB'],
  ['a bag leaves the pocket alone', { by: BAG }, 'Digit6', 'stuff.select(5)'],
  ['B empties a bin', { by: BIN, at: mov('furn') }, 'KeyB', 'trash.grab(furn)'],
  ['a poster is hung', { by: POSTER }, 'KeyE', 'wdeco.hang()'],
  ['a poster takes all other keys', { by: POSTER }, 'Digit1'],

  ['a machine comes before the hands', { by: { ...LIGHT, vend: { heldKey: yes } } }, 'KeyE'],
  ['a thing is put down', { by: LIGHT }, 'KeyE', 'stuff.placeHeld()'],
  ['a throw begins', { by: LIGHT }, 'KeyF', 'phys.startCharge()'],
  ['a light thing is dropped', { by: { ...LIGHT, phys: { drop: told('drop', yes) } } }, 'KeyQ', 'drop()'],
  ['or put back', { by: LIGHT }, 'KeyQ', 'phys.drop()', 'stuff.back()'],
  ['a lamp is never dropped', { by: holding('lamp', { throwable: yes }) }, 'KeyQ', 'stuff.back()'],
  ['nor a heavy thing', { by: holding('furn', { throwable: () => 'nie' }) }, 'KeyQ', 'stuff.back()'],
  ['is unpacked', { by: holding('box') }, 'KeyX', 'stuff.packUnpack(box)', 'save()'],
  ['a held carton opens', { by: holding('box', { boxKey: yes }) }, 'KeyT', 'save()'],
  ['full hands leave what is aimed at', { by: LIGHT, at: mov('furn') }, 'KeyX'],

  ['F opens the screen of a fixture', { at: SHELF }, 'KeyF', 'fps.unlock()', 'openModal(storage)'],
  ['E lifts it', { at: SHELF, by: TAKES }, 'KeyE', 'take(fix,false)', 'hands.play(reach)'],
  ['a door that knows the key saves', { at: DOOR, by: { stuff: { doorKey: yes } } }, 'KeyL', 'save()'],
  ['a tag that does not know it', { at: TAG }, 'KeyT', 'tags.key(…,KeyT)'],
  ['E acts and saves', { at: GUEST }, 'KeyE', 'act()', 'save()'],
  ['other keys only act', { at: GUEST }, 'KeyF', 'F()'],
  ['a machine may know the key', { at: mov('furn'), by: { ...TAKES, arcade: { furnKey: yes } } }, 'KeyE'],
  ['a seat in use', { at: mov('dist'), by: { D: { canTake: () => 'nie' } } }, 'KeyE', 'toast(nie,false)'],
  ['R on a closed carton', { at: mov('box'), by: TAKES }, 'KeyR'],
  ['on an open one', { at: mov('box', { open: true }) }, 'KeyR', 'stuff.take(box,true)'],
  ['X packs and saves', { at: mov('furn') }, 'KeyX', 'stuff.packUnpack(furn)', 'save()'],
  ['E opens the plant panel', { at: SPOT }, 'KeyE', 'openPlantUI(3)'],
  ['E opens a screen', { at: { kind: 'drying' } }, 'KeyE', 'fps.unlock()', 'openModal(drying)'],
  ['a place without a plant is not watered', { at: SPOT }, 'KeyF'],

  ['a weapon is drawn', {}, 'Digit8', 'combat.draw(paralizator)'],
  ['an empty taser is loaded', { by: { combat: { weapon: 'taser', W: {} } } }, 'KeyR', 'combat.reload()'],
  ['a loaded one is not', { by: { combat: { weapon: 'taser', W: { taser: { ammo: 1 } } } } }, 'KeyR'],
])('%s', (_, start, code, ...calls) => {
  begin(start);
  press(code, { repeat: true });
  expect(log).toEqual([]);
  press(code);
  expect(log).toEqual(calls);
});

test('behind the pause card keys only lead away', () => {
  begin({ at: GUEST, by: ARMED });
  pause.hidden = false;
  for (const key of ['KeyE', 'KeyF', 'Digit1', 'Digit7', 'KeyM']) press(key);
  pause.hidden = true;
  expect(log).toEqual(['setWalk(false)']);
});

test.each<[what: string, data: object, sign: boolean, acts: boolean]>([
  ['Ctrl', { ctrlKey: true, key: 'e' }, false, false],
  ['Cmd', { metaKey: true, key: '[' }, false, false],
  ['Alt', { altKey: true, key: 'e' }, false, false],
  ['Shift', { shiftKey: true, key: 'E' }, false, true],
  ['AltGr', { ctrlKey: true, altKey: true, key: '€' }, true, true],
  ["a Mac's Alt", { altKey: true, key: '[' }, false, true],
])('a key with %s', (_, data, sign, acts) => {
  begin({ at: GUEST });
  press('KeyE', { ...data, getModifierState: () => sign });
  press('Digit7', { ...data, getModifierState: () => sign });
  expect(log).toEqual(acts ? ['act()', 'save()', 'combat.draw(kij)'] : []);
});

test('two presses before the next frame take an offer once', () => {
  for (const key of ['KeyE', 'KeyF']) {
    begin({ at: GUEST });
    press('KeyW');
    press(key);
    press(key);
    expect(log.filter((call) => call !== 'save()')).toHaveLength(1);
  }
});

test('a bag warns of the keys that it blocks', () => {
  begin({ by: BAG, at: mov('furn') });
  for (const key of 'FGRTXQ') press(`Key${key}`);
  const warning = 'toast(Masz w ręce worek ze śmieciami: najpierw wynieś go do kontenera na podwórku.,false)';
  expect(log).toEqual(Array(6).fill(warning));
});

test('the brackets set the speed of a garden, but step through the plants with their panel open', () => {
  const speeds = (...keys: string[]) =>
    keys.map((key) => {
      press(`Bracket${key}`);
      return game.speed;
    });
  game.speed = 4;
  expect(speeds('Right', 'Right', 'Left')).toEqual([5, 5, 4]);
  begin({ view: PLANT });
  expect(speeds('Right')).toEqual([4]);
  begin();
  game.mode = 'kariera';
  expect(speeds('Left')).toEqual([4]);
});

test('T puts up a tent where there is none', () => {
  begin({ at: { kind: 'spot', id: 0 } });
  const zone = game.zones[1];
  const { gadgets } = game.inv;
  zone.lampY = 2.2;
  zone.gad.tent = false;
  gadgets.tent = 0;
  press('KeyT');
  expect(log).toEqual(['toast(Nie masz namiotu: kup „Namiot 120×120” w laptopie.,false)']);
  log.length = 0;
  gadgets.tent = 2;
  press('KeyT');
  press('KeyT');
  expect([gadgets.tent, zone.gad.tent, zone.lampY]).toEqual([1, true, 1.9]);
  expect(log).toEqual([
    'stuff.makeWay(…)',
    'toast(🏕️ Namiot stoi w miejscu 1: 4 miejsca na doniczki są teraz w środku.)',
    'save()',
  ]);
});

const ARMED = { combat: { weapon: 'kij' } };
const DRAG = { fps: { locked: false, dragLook: true } };

test.each<[what: string, start: Start, button: number, ...calls: string[]]>([
  ['a weapon strikes', { by: ARMED }, 0, 'combat.attack()'],
  ['also while the view is dragged', { by: { ...ARMED, ...DRAG } }, 0, 'combat.attack()'],
  ['not with a poster in the hands', { by: { ...ARMED, ...POSTER } }, 0],
  ['not on a screen', { by: ARMED, view: SHOP }, 0],
  ['a thing is put down', { by: { ...ARMED, ...LIGHT } }, 0, 'stuff.placeHeld()'],
  ['not while the view is dragged', { by: { ...LIGHT, ...DRAG } }, 0],
  ['a bag is thrown', { by: { ...ARMED, ...BAG } }, 0, 'trash.throwBag()'],
  ['the right button empties a bin', { by: BIN, at: mov('furn') }, 2, 'trash.grab(furn)'],
])('mouse: %s', (_, start, button, ...calls) => {
  begin(start);
  send(canvas, 'mousedown', { button });
  expect(log).toEqual(calls);
});

const SHIFT = { shiftKey: true };
const PRICED = { sales: { priceWheel: told('price', yes) } };

test.each<[what: string, start: Start, wheel: object, ...calls: string[]]>([
  ['the pocket', {}, { deltaY: 100 }, 'stuff.wheel(1)'],
  ['Shift turns what is held', { by: LIGHT }, { deltaY: -100, ...SHIFT }, 'carry.rotateFine(-1)'],
  ['also when it comes sideways', { by: LIGHT }, { deltaY: 0, deltaX: 100, ...SHIFT }, 'carry.rotateFine(1)'],
  ['a tag', { at: TAG }, { deltaY: 100, ...SHIFT }, 'tags.wheel(…,1,true)', 'save()'],
  ['a price', { at: mov('jar'), by: PRICED }, { deltaY: 100, shiftKey: false }, 'price(jar,1,false)'],
  ['nothing with a poster in the hands', { by: POSTER }, { deltaY: 100 }],
  ['the pocket while the view is dragged', { by: DRAG }, { deltaY: 100 }, 'stuff.wheel(1)'],
  ['nothing with Ctrl', {}, { deltaY: 100, ctrlKey: true }],
  ['nothing with a free pointer', { by: { fps: { locked: false } } }, { deltaY: 100 }],
])('wheel: %s', (_, start, wheel, ...calls) => {
  begin(start);
  send(canvas, 'wheel', wheel);
  expect(log).toEqual(calls);
});
