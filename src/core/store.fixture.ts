// Several pages with the game, and a store that gives no answer: for tests in a browser.
import { onTestFinished, vi } from 'vitest';

let pages = 0;

/** The saving of another page, as it is right after loading. All pages here share one `G`. */
export const openPage = (): Promise<typeof import('./save')> =>
  import(/* @vite-ignore */ `./save.ts?page=${++pages}`);

/** Somebody keeps the store to himself until the returned function is called, or the test ends. */
export async function occupyStore() {
  const db = await new Promise<IDBDatabase>((resolve) => {
    const open = indexedDB.open('valtrop3d', 1);
    open.onsuccess = () => resolve(open.result);
  });
  const store = db.transaction('s', 'readwrite').objectStore('s');
  let busy = true;
  const stay = () => {
    if (busy) store.get('').onsuccess = stay;
  };
  stay();
  const free = () => {
    busy = false;
    db.close();
  };
  // Also after a failure, or every later test would wait.
  onTestFinished(free);
  return free;
}

/** What comes of it once patience with the store has run out; nobody has to wait for that. */
export async function outwait<T>(ask: () => Promise<T>): Promise<T> {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  let settled = false;
  const answer = ask().finally(() => {
    settled = true;
  });
  while (!settled) {
    vi.advanceTimersByTime(250);
    await new Promise((resolve) => setTimeout(resolve, 5));
  }
  vi.useRealTimers();
  return answer;
}
