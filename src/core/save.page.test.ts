/*
 * Exercises saving, loading and wiping through IndexedDB, including stores that fail, stay silent
 * or are shared by two pages. Before each test the store is emptied, `G` gets a new game and a
 * page is opened; a further `openPage` plays the reload or the second tab. Results are read with
 * `raw`, which uses its own connection, so they show what was really stored. The game state `G` is
 * shared by the pages of a test, so tests with two games swap it by `setG`.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { host, setHost } from './host';
import { G, setG } from './state';
import { newState } from './state/newgame';
import { occupyStore, openPage, outwait } from './store.fixture';

/**
 * Copied while the module loads, before a test replaces anything, so `beforeEach` can hand the
 * same functions back.
 */
const idle = { ...host };
const saveStatus = vi.fn();

/** Runs one request on the store, past the code under test. */
function raw<T>(ask: (store: IDBObjectStore) => IDBRequest<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    const open = indexedDB.open('valtrop3d', 1);
    // Runs only when the database does not exist yet, so `raw` works even before a page has
    // created it.
    open.onupgradeneeded = () => open.result.createObjectStore('s');
    open.onerror = reject;
    open.onsuccess = () => {
      // Reads ask for `readwrite` too: such transactions on one store run one after another, so a
      // read waits for writes begun earlier.
      const transaction = open.result.transaction('s', 'readwrite');
      const request = ask(transaction.objectStore('s'));
      // Waiting for the transaction, not just the request, means that a change is committed when
      // the promise resolves.
      transaction.oncomplete = () => {
        open.result.close();
        resolve(request.result);
      };
    };
  });
}
const record = (key = 'save') => raw<string | undefined>((store) => store.get(key));
/**
 * Without a record this gives undefined, which no expected amount equals.
 */
const money = async () => JSON.parse((await record()) ?? '{}').buds;

let page: Awaited<ReturnType<typeof openPage>>;
beforeEach(async () => {
  await raw((store) => store.clear());
  setHost({ ...idle, saveStatus });
  saveStatus.mockClear();
  // Failures are told there, too.
  vi.spyOn(console, 'warn').mockReturnValue();
  setG(newState());
  page = await openPage();
});
// Spies on IndexedDB prototypes would otherwise break the `raw` call that prepares the next test.
afterEach(() => vi.restoreAllMocks());

test('a game survives a reload, with the place of the player and of what was in the air', async () => {
  expect(await page.load()).toBeNull();
  // `comeDown` moves the furniture during the save, so the new place in the record shows that it
  // ran before the state was written.
  setHost({
    playerPos: () => ({ x: 1.23456, z: -2, yaw: 0.12345 }),
    comeDown() {
      G.furn[0].p = [1, 0, 1];
    },
  });
  G.buds = 4321;
  await page.save(true);
  expect(saveStatus.mock.lastCall?.[0]).toMatch(/^zapisano \d\d:\d\d$/);

  const back = await (await openPage()).load();
  expect(back).toMatchObject({ buds: 4321, me: { x: 1.23, z: -2, yaw: 0.123 } });
  expect(back?.furn[0].p).toEqual([1, 0, 1]);
  expect(Date.now() - (back?.lastReal ?? 0)).toBeLessThan(10_000);
});

test('a burst of saves is written twice: at once, and with the newest state', async () => {
  const put = vi.spyOn(IDBObjectStore.prototype, 'put');
  const saves: Promise<boolean>[] = [];
  // Nothing is awaited here, so the 19 saves fall into one turn. The loop leaves `buds` at 20,
  // though the last call saw 19: the second write takes the state as it is when written.
  for (G.buds = 1; G.buds < 20; G.buds++) saves.push(page.save());
  await saves[0];
  expect(await money()).toBe(1);
  await Promise.all(saves);
  expect(await money()).toBe(20);
  expect(put).toHaveBeenCalledTimes(2);
});

test('a page that is being left writes before its last turn ends', async () => {
  // Opening a database is always asynchronous, so the page needs its connection beforehand to be
  // able to commit within one turn.
  await page.save(true);
  const commit = vi.spyOn(IDBTransaction.prototype, 'commit');
  G.buds = 7;
  // Deliberately not awaited: the next line must find the commit already called, as a closing page
  // gets no further turn.
  void page.save(true);
  expect(commit).toHaveBeenCalledOnce();
  await vi.waitFor(async () => expect(await money()).toBe(7));
});

test('a lost connection costs no more than one save', async () => {
  await page.save(true);
  // Only the next transaction throws. That save reports false, and the one after it has to succeed
  // without a reload.
  vi.spyOn(IDBDatabase.prototype, 'transaction').mockImplementationOnce(() => {
    throw new DOMException('lost', 'InvalidStateError');
  });
  expect(await page.save(true)).toBe(false);
  G.buds = 8;
  expect(await page.save(true)).toBe(true);
  expect(await money()).toBe(8);
});

test('a game is found although the connection is lost while it is read', async () => {
  await page.save(true);
  const next = await openPage();
  // Set after the page is opened, so that the failure meets `load`, which must still come back
  // with the game.
  vi.spyOn(IDBDatabase.prototype, 'transaction').mockImplementationOnce(() => {
    throw new DOMException('lost', 'InvalidStateError');
  });
  expect(await next.load()).not.toBeNull();
});

test('when the browser has cleared its store, the open page still has the game and saves it again', async () => {
  await page.save(true);
  await raw((store) => store.clear());
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  // An emptied store does not count as a game saved elsewhere, even for a hidden page. The awaits
  // run in order, so the money is read after the save.
  expect([await page.savedElsewhere(), await page.save(true), await money()]).toEqual([false, true, 800]);
});

test('saving now does not wait, and never falls behind an older write', async () => {
  const started = performance.now();
  G.buds = 1;
  void page.save();
  G.buds = 2;
  void page.save();
  G.buds = 3;
  // This save overtakes the two that were not awaited, and neither may put its older state back
  // afterwards.
  await page.save(true);
  expect(await money()).toBe(3);
  expect(performance.now() - started).toBeLessThan(900);
});

describe('a record that cannot be read', () => {
  const broken = '{"day":12,"buds":99999,"spo';

  test('is kept aside when the next game is saved', async () => {
    await raw((store) => store.put(broken, 'save'));
    expect(await page.load()).toBeNull();
    // Loading alone leaves the unreadable text where it was; it is moved aside only by a save or a
    // wipe.
    expect(await record()).toBe(broken);
    await page.save(true);
    // The second save must not replace the text kept aside with the game that the first one wrote.
    await page.save(true);
    expect(await money()).toBe(800);
    expect(await record('save-unread')).toBe(broken);
  });

  test('is kept aside when it is wiped', async () => {
    await raw((store) => store.put(broken, 'save'));
    await page.load();
    await page.wipe();
    expect([await record(), await record('save-unread')]).toEqual([undefined, broken]);
  });

  test('is no newer game, but what is saved in its place is', async () => {
    await raw((store) => store.put(broken, 'save'));
    await page.load();
    expect(await page.savedElsewhere()).toBe(false);
    // Another page writes over the broken record, and that readable game does count as newer.
    await (await openPage()).save(true);
    expect(await page.savedElsewhere()).toBe(true);
  });

  test('is found once the store opens again', async () => {
    await page.save(true);
    const next = await openPage();
    const open = vi.spyOn(indexedDB, 'open').mockImplementation(() => {
      throw new DOMException('no', 'UnknownError');
    });
    // Null here means that the store could not be opened, not that there is no game; the page must
    // notice the game later.
    expect(await next.load()).toBeNull();
    open.mockRestore();
    expect(await next.savedElsewhere()).toBe(true);
  });

  test('counts as one when its game does not start', async () => {
    G.buds = 77;
    await page.save(true);
    const next = await openPage();
    expect(await next.load()).not.toBeNull();
    // The record was readable, but its game is refused afterwards, so the next save has to keep it
    // aside like a broken one.
    next.rejectLoaded();
    setG(newState());
    await next.save(true);
    expect(JSON.parse((await record('save-unread')) ?? '{}').buds).toBe(77);
  });
});

describe('a store that gives no answer', () => {
  test('hides the saved game, which the new one then never costs', async () => {
    G.buds = 77;
    await page.save(true);
    const next = await openPage();
    const free = await occupyStore();
    expect([await outwait(() => next.load()), next.isSilent(), next.hasUnread()]).toEqual([null, true, true]);
    // Undefined, not false: without an answer the page cannot tell whether there is another game.
    expect(await outwait(() => next.savedElsewhere())).toBeUndefined();

    await next.wipe();
    setG(newState());
    // False says that the write was not confirmed in time; it still goes through once the store is
    // free, as the 800 below shows.
    expect(await outwait(() => next.save(true))).toBe(false);
    free();
    // The player's new game is no older one, whatever the store held; and it has been written meanwhile.
    expect(await next.savedElsewhere()).toBe(false);
    expect(await money()).toBe(800);
    vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
    G.buds = 801;
    expect([await next.save(true), await money()]).toEqual([true, 801]);
    expect(JSON.parse((await record('save-unread')) ?? '{}').buds).toBe(77);
  });

  test('is left with one text, however often the game is saved, and takes the newest when it answers', async () => {
    const put = vi.spyOn(IDBObjectStore.prototype, 'put');
    const free = await occupyStore();
    for (G.buds = 1; G.buds < 4; G.buds++) expect(await outwait(() => page.save(true))).toBe(false);
    // Three saves leave a single `put` waiting. The loop ends with `buds` at 4, which the save
    // after `free` writes.
    expect(put).toHaveBeenCalledOnce();
    free();
    expect([await page.save(true), await money()]).toEqual([true, 4]);
  });

  test('writes nothing old when it opens after all', async () => {
    // The first opening gets a request that never reports anything; the second save has to open
    // the database anew.
    const open = vi.spyOn(indexedDB, 'open').mockReturnValueOnce({} as IDBOpenDBRequest);
    G.buds = 1;
    expect(await outwait(() => page.save(true))).toBe(false);
    G.buds = 2;
    expect(await page.save(true)).toBe(true);

    const late = open.mock.results[0].value;
    const other = indexedDB.open('valtrop3d', 1);
    await new Promise((resolve) => {
      other.onsuccess = resolve;
    });
    // The forgotten request is now given a real database and answered by hand. The save that
    // waited for it held 1, which must not replace the 2.
    late.result = other.result;
    late.onsuccess();
    expect(await money()).toBe(2);
    G.buds = 3;
    expect([await page.save(true), await money()]).toEqual([true, 3]);
  });
});

test('a wiped game is gone, also for a save that was still waiting', async () => {
  await page.save(true);
  const waiting = page.save();
  await page.wipe();
  // The waiting save must still settle, but without bringing the wiped game back.
  await waiting;
  expect(await record()).toBeUndefined();
  expect(await record('save-unread')).toBeUndefined();
});

test('during a hold nothing is written; what was asked for follows', async () => {
  await page.save(true);
  G.buds = 5;
  void page.save();
  const one = page.holdSaves();
  const two = page.holdSaves();
  await page.save(true);
  one();
  // Releasing the same hold twice counts once, so the second hold still blocks writing.
  one();
  // Long enough for the delayed save to come due, so the unchanged 800 is owed to the hold.
  await new Promise((resolve) => setTimeout(resolve, 1200));
  expect(await money()).toBe(800);
  two();
  await page.save(true);
  expect(await money()).toBe(5);
});

test('a full or forbidden store leaves the game and the last record alone', async () => {
  await page.save(true);
  G.buds = 1;
  const put = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (this: IDBObjectStore) {
    // Aborting the transaction undoes its writes, which is why the earlier record with 800
    // survives.
    this.transaction.abort();
    return {} as IDBRequest<IDBValidKey>;
  });
  await page.save(true);
  expect(saveStatus.mock.lastCall).toEqual(['zapis niedostępny', false]);
  put.mockRestore();
  expect(await money()).toBe(800);

  const open = vi.spyOn(indexedDB, 'open').mockImplementation(() => {
    throw new DOMException('no', 'SecurityError');
  });
  saveStatus.mockClear();
  await page.save(true);
  await page.wipe();
  expect(await page.load()).toBeNull();
  // Saving, wiping and loading all meet the closed store, yet together they give just one message.
  expect(saveStatus.mock.calls).toEqual([['zapis niedostępny', false]]);
  open.mockRestore();

  await page.save(true);
  expect(await money()).toBe(1);
});

test('of two pages the one that is played wins, not the one that is closed last', async () => {
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  G.buds = 10;
  await page.save(true);
  hidden.mockReturnValue(false);

  const second = await openPage();
  // `setG` puts another state in place of `G`, so the first page's game is held here to be put
  // back later.
  const old = G;
  setG((await second.load()) ?? newState());
  // Loading a game does not make a page the newer one; saving it does, as the end of the test
  // shows.
  expect(await page.savedElsewhere()).toBe(false);
  G.buds = 5000;
  await second.save(true);

  setG(old);
  hidden.mockReturnValue(true);
  // The hidden page saves last, with its 10, and must leave the 5000 of the page that was played.
  await page.save(true);
  expect(await money()).toBe(5000);
  expect(await page.savedElsewhere()).toBe(true);
  expect(await second.savedElsewhere()).toBe(false);
});
