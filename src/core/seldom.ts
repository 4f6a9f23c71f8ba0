// Some news comes with every day or every year. Where a garden's days fly by, it would come many times a second.

/** Milliseconds of the player's time. */
const PAUSE = 60_000;

/** Answers whether it is time to tell `what`, at most once a minute; a yes counts as told. */
export function createSeldom() {
  const next = new Map<string, number>();
  return (what: string): boolean => {
    const now = performance.now();
    if (now < (next.get(what) ?? 0)) return false;
    next.set(what, now + PAUSE);
    return true;
  };
}
