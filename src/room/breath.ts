// Long work at start-up is done in pieces, or the loading card would stand still and the browser call the page hung.

/** Milliseconds of work after which the page gets its turn. */
const LONG = 30;

let last = 0;

/**
 * To be awaited between two pieces of long work: lets the page draw and answer when it has waited for a while. A page
 * that nobody looks at has nothing to draw, and its timers would hold the work up for a second each. In Node there is
 * no page at all.
 */
export async function breath() {
  if (globalThis.document?.hidden !== false || performance.now() - last < LONG) return;
  await new Promise((resolve) => setTimeout(resolve));
  last = performance.now();
}
