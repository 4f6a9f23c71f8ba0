// Long work at start-up is done in pieces, or the loading card would stand still and the browser call the page hung.

/** Milliseconds of work after which the page gets its turn. */
const LONG = 16;

let last = 0;

/** A message to oneself comes at once; timers that follow one another wait for 4 ms each. */
const turn = () =>
  new Promise((resolve) => {
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = resolve;
    port2.postMessage(null);
  });

/**
 * To be awaited between two pieces of long work: lets the page draw and answer when it has waited for a while. A page
 * that nobody looks at has nothing to draw, and its timers would hold the work up for a second each. In Node there is
 * no page at all.
 */
export async function breath() {
  if (globalThis.document?.hidden !== false || performance.now() - last < LONG) return;
  await turn();
  last = performance.now();
}
