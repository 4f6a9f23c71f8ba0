/**
 * The saved game: one JSON text in the browser's indexed store.
 *
 * Four things must never cost anybody a game. A record that could not be read is kept under a second key before
 * anything takes its place. Writes never overtake one another. A page in the background leaves alone what a second page
 * with the game has written since. And a store that never answers, as some phones' do, keeps nobody from playing.
 */

import { host } from './host';
import { Plant, type SavedPlant } from './plant';
import { round } from './rng';
import { G } from './state';
import { migrate } from './state/upgrade';
import type { GameState } from './types';
import { onWater } from './watering';

const DB = 'valtrop3d';
const STORE = 's';
const KEY = 'save';
/** The last record that could not be read. */
const SPARE_KEY = 'save-unread';

/** Saving is asked for on every touch and a game is over a megabyte: one write per this many ms is enough. */
const GAP_MS = 1000;

/**
 * How long the store may take for one answer, in turns of the page: while the page itself stands still, its answers wait
 * in line.
 */
const PATIENCE = { turns: 12, ms: 250 };

interface Waiting {
  /** Written without waiting for the gap. */
  now: boolean;
  done: Promise<boolean>;
  settle: (written: boolean) => void;
}

let waiting: Waiting | null = null;
let writing: Promise<void> | null = null;
let timer: ReturnType<typeof setTimeout> | undefined;
let lastWrite = Number.NEGATIVE_INFINITY;

let holds = 0;
/** A save was asked for during a hold. */
let missed = false;

/** The last write failed; the console is told of the first failure, not of one every half minute. */
let failing = false;

/** The record as this page last read or wrote it. */
let stored: string | undefined;
/** The record could not be read, or its game did not start. */
let unread = false;
/** The store did not say what it holds when it was last asked. */
let silent = false;
/** A new game has begun meanwhile: whatever the store holds is older. */
let overtaken = false;

/** Stays open: a page that is being left can still write, but has no turn left to open the store. */
let db: IDBDatabase | null = null;

/**
 * Saves the game, at once or within about a second. Settles when the game, as it then is, has been written, with true;
 * a failure shows in the status line. During a hold nothing is written.
 */
export function save(now = false): Promise<boolean> {
  if (holds > 0) missed = true;
  if (holds > 0 || !G) return Promise.resolve(false);
  waiting ??= newWaiting();
  waiting.now ||= now;
  const { done } = waiting;
  schedule();
  return done;
}

/**
 * Nothing is saved until the returned function is called: while the start screen stands over a game that nobody chose,
 * or a long job has the game half changed. A save that was asked for meanwhile follows then.
 */
export function holdSaves(): () => void {
  let held = true;
  holds++;
  return () => {
    if (!held) return;
    held = false;
    holds--;
    if (holds > 0 || !missed) return;
    missed = false;
    save();
  };
}

/** The saved game, brought up to date; null when there is none or it cannot be read. */
export async function load(): Promise<GameState | null> {
  try {
    stored = await readRecord();
    const game = stored === undefined ? null : fromText(stored);
    unread = false;
    return game;
  } catch (e) {
    console.warn('zapis', e);
    unread = true;
    return null;
  }
}

/** The loaded game did not start: its record is treated like one that could not be read. */
export function rejectLoaded(): void {
  unread = true;
}

/** There is a saved game that could not be read or did not start; the next save takes its place. */
export const hasUnread = () => unread;

/** The store gives no answer, so nobody knows whether there is a saved game. */
export const isSilent = () => silent;

/** Deletes the saved game; where the store is silent, the new game's first save takes its place. */
export async function wipe(): Promise<void> {
  clearTimeout(timer);
  waiting?.settle(false);
  waiting = null;
  if (!silent) {
    await writing;
    try {
      await replaceRecord();
      return;
    } catch {
      // As if it had been silent before.
    }
  }
  overtaken = true;
}

/**
 * There is a saved game that this page has neither read nor written: what shows here is older. Undefined when the store
 * doesn't tell.
 */
export async function savedElsewhere(): Promise<boolean | undefined> {
  await writing;
  try {
    const current = await readRecord();
    // Where nothing is stored any more, this page has the only copy.
    return current !== undefined && current !== stored && !overtaken;
  } catch {
    host.saveStatus('zapis niedostępny', false);
    return undefined;
  }
}

/** Gives every plant its watering hook again, which is not saved. */
export function attachHandlers(): void {
  G.spots.forEach(({ plant }, i) => {
    if (plant) plant.onWater = (p, gained) => onWater(i, p, gained);
  });
}

/** The game as it is stored. */
export function toText(g: GameState): string {
  return JSON.stringify({ ...g, spots: g.spots.map((s) => ({ ...s, _nut: undefined, _icons: undefined })) });
}

/** Throws when the text is no game. */
export function fromText(text: string): GameState {
  const g: GameState = JSON.parse(text);
  for (const spot of g.spots) {
    if (spot.plant) spot.plant = Plant.fromJSON(spot.plant as unknown as SavedPlant);
  }
  return migrate(g);
}

function newWaiting(): Waiting {
  let settle: Waiting['settle'] = () => {};
  const done = new Promise<boolean>((resolve) => {
    settle = resolve;
  });
  return { now: false, done, settle };
}

function schedule() {
  if (!waiting || writing) return;
  clearTimeout(timer);
  const ms = waiting.now ? 0 : lastWrite + GAP_MS - performance.now();
  if (ms > 0) timer = setTimeout(write, ms);
  else write();
}

function write() {
  if (!waiting) return;
  const { settle } = waiting;
  waiting = null;
  if (holds > 0) {
    missed = true;
    settle(false);
    return;
  }
  lastWrite = performance.now();
  writing = put().then((written) => {
    writing = null;
    settle(written);
    schedule();
  });
}

async function put(): Promise<boolean> {
  try {
    G.lastReal = Date.now();
    host.comeDown();
    const me = host.playerPos();
    if (me) G.me = { x: round(me.x, 2), z: round(me.z, 2), yaw: round(me.yaw, 3) };
    if (!(await replaceRecord(toText(G)))) return false;
    const time = new Date().toLocaleTimeString('pl-PL', { hour: '2-digit', minute: '2-digit' });
    host.saveStatus(`zapisano ${time}`, true);
    failing = false;
    return true;
  } catch (e) {
    if (!failing) console.warn('zapis', e);
    failing = true;
    host.saveStatus('zapis niedostępny', false);
    return false;
  }
}

/** Puts the text, or nothing, in the record's place; false when the record is another page's and was left alone. */
async function replaceRecord(text?: string): Promise<boolean> {
  // The text that was given up may still wait in line: others would pile up behind it.
  if (failing) await inStore('readonly', (store) => store.count());
  let free = true;
  const replaced = () => {
    if (!free) return;
    stored = text;
    unread = silent = overtaken = failing = false;
  };
  const work = (store: IDBObjectStore) => {
    const replace = () => {
      if (text === undefined) store.delete(KEY);
      else store.put(text, KEY);
      // Else it would wait for this page's next turn.
      store.transaction.commit();
    };
    if (!unread && !inBackground()) {
      replace();
      return;
    }
    const current = store.get(KEY);
    current.onsuccess = () => {
      if (!unread) free = current.result === undefined || current.result === stored;
      else if (current.result !== undefined) store.put(current.result, SPARE_KEY);
      if (free) replace();
    };
  };
  await inStore('readwrite', work, replaced);
  return free;
}

async function readRecord(): Promise<string | undefined> {
  let record: string | undefined;
  const read = () =>
    inStore('readonly', (store) => {
      const request = store.get(KEY);
      request.onsuccess = () => {
        record = request.result;
      };
    });
  try {
    // Some phones lose the connection once, or never open the first one: the second try opens another.
    await read().catch(read);
    silent = false;
    if (record === undefined) unread = false;
    return record;
  } catch (e) {
    silent = true;
    throw e;
  }
}

/**
 * Runs `work` in a transaction of its own; settles once everything is in the store, or nothing. `done` is called then,
 * too, and also when that happens after it was given up.
 */
async function inStore(
  mode: IDBTransactionMode,
  work: (store: IDBObjectStore) => void,
  done = () => {},
): Promise<void> {
  // Given up here, it writes nothing when the store opens after all: newer games may be there by then.
  const opened = db ?? (await patiently(openStore()));
  try {
    await patiently(
      new Promise<void>((resolve, reject) => {
        const transaction = opened.transaction(STORE, mode);
        transaction.oncomplete = () => {
          done();
          resolve();
        };
        transaction.onabort = () => reject(transaction.error);
        work(transaction.objectStore(STORE));
      }),
    );
  } catch (e) {
    // Some phones cut the connection of a sleeping page without a word: the next save opens another.
    opened.close();
    if (db === opened) db = null;
    throw e;
  }
}

/** Fails when no answer comes. */
function patiently<T>(answer: Promise<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    let turns = 0;
    const clock = setInterval(() => {
      if (++turns < PATIENCE.turns) return;
      clearInterval(clock);
      reject(new Error('The store gives no answer.'));
    }, PATIENCE.ms);
    answer.then(resolve, reject).finally(() => clearInterval(clock));
  });
}

function openStore(): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    const request = indexedDB.open(DB, 1);
    request.onupgradeneeded = () => request.result.createObjectStore(STORE);
    request.onerror = () => reject(request.error);
    request.onsuccess = () => {
      const opened = request.result;
      // One that was asked for later may have opened sooner.
      db?.close();
      db = opened;
      const forget = () => {
        opened.close();
        if (db === opened) db = null;
      };
      opened.onclose = forget;
      // Somebody wants to delete the store.
      opened.onversionchange = forget;
      resolve(opened);
    };
  });
}

function inBackground() {
  return typeof document !== 'undefined' && document.hidden;
}
