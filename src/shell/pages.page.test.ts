import { beforeAll, expect, test, vi } from 'vitest';
import { holdSaves, load, save, wipe } from '../core/save';
import { G, setG } from '../core/state';
import { newState } from '../core/state/newgame';
import { occupyStore, openPage, outwait } from '../core/store.fixture';
import { playedElsewhere, watchPages } from './pages';

const reload = vi.fn();
let choosing = false;
const stored = async () => (await load())?.buds;
const press = () => dispatchEvent(new KeyboardEvent('keydown', { code: 'KeyW' }));
/** The player begins to use another window with the game. */
const useOther = () => dispatchEvent(new StorageEvent('storage', { key: 'vt3d-window' }));
const waitABit = (ms = 100) => new Promise((done) => setTimeout(done, ms));

beforeAll(async () => {
  await wipe();
  setG(newState());
  watchPages({ busy: () => false, choosing: () => choosing, reload });
});

test('hiding the page saves, and not again at once', async () => {
  const put = vi.spyOn(IDBObjectStore.prototype, 'put');
  const start = performance.now();
  const hideAt = async (ms: number) => {
    const now = vi.spyOn(performance, 'now').mockReturnValue(start + ms);
    dispatchEvent(new Event('pagehide'));
    now.mockRestore();
    await waitABit();
    return put.mock.calls.length;
  };
  expect([await hideAt(0), await hideAt(1400), await hideAt(1600)]).toEqual([1, 1, 2]);
  put.mockRestore();
});

test('when the graphics card comes back, the page is loaded again, but never without a saved game', async () => {
  const comeBack = () => document.body.dispatchEvent(new Event('webglcontextrestored'));
  const release = holdSaves();
  comeBack();
  await waitABit();
  expect(reload).not.toHaveBeenCalled();
  // There is none to lose yet.
  choosing = true;
  comeBack();
  expect(reload).toHaveBeenCalledOnce();
  choosing = false;
  reload.mockClear();
  release();
  comeBack();
  await vi.waitFor(() => expect(reload).toHaveBeenCalledOnce());
  reload.mockClear();
});

test('the window that the player leaves saves once more and stands back; when nobody played on, it goes on', async () => {
  press();
  G.buds = 11;
  useOther();
  await vi.waitFor(async () => expect(await stored()).toBe(11));
  G.buds = 12;
  expect(await save(true)).toBe(false);

  press();
  await vi.waitFor(async () => expect(await save(true)).toBe(true), 3000);
  expect([await stored(), reload.mock.calls.length]).toEqual([12, 0]);
});

test('a window that the player leaves at once again does not begin to save beside the other', async () => {
  useOther();
  press();
  useOther();
  await waitABit(800);
  expect([await save(true), playedElsewhere()]).toEqual([false, true]);
});

test('a window that shows again is the one that saves, and tells the others', async () => {
  const tell = vi.spyOn(Storage.prototype, 'setItem');
  document.dispatchEvent(new Event('visibilitychange'));
  expect(tell).toHaveBeenCalledOnce();
  tell.mockRestore();
  await vi.waitFor(async () => expect(await save(true)).toBe(true), 3000);
});

test('a window does not go on before the store tells whether another one has a newer game', async () => {
  useOther();
  await waitABit();
  const free = await occupyStore();
  await outwait(async () => {
    press();
    press();
    await waitABit(800);
  });
  free();
  expect([await save(true), playedElsewhere()]).toEqual([false, true]);
  press();
  await vi.waitFor(async () => expect(await save(true)).toBe(true), 3000);
});

test('a window that is used again goes on with the newest game, and writes nothing before', async () => {
  useOther();
  await waitABit();
  const mine = G;
  const other = await openPage();
  await other.load();
  setG(Object.assign(newState(), { buds: 5000 }));
  await other.save(true);

  setG(mine);
  press();
  await vi.waitFor(() => expect(reload).toHaveBeenCalledOnce(), 3000);
  dispatchEvent(new Event('pagehide'));
  expect([await save(true), await stored(), playedElsewhere()]).toEqual([false, 5000, true]);
});
