// The physics engine, fetched when it is asked for.
import type * as Rapier from '@dimforge/rapier3d-compat';

export type Engine = typeof Rapier;

export async function loadEngine(): Promise<Engine> {
  const { R, address, rehearse } = await import('./rapier');
  const stop = await rehearseAside(address);
  await R.init();
  // What is compiled by now takes no time; without a worker it has to be done here, rather than at the first throw.
  rehearse();
  stop();
  return R;
}

/** Milliseconds after which the page does without the worker. */
const PATIENCE = 10_000;

/** What the worker has compiled stays until it is stopped. */
async function rehearseAside(address: string) {
  try {
    const worker = new Worker(address, { type: 'module' });
    await new Promise((done) => {
      worker.onmessage = done;
      worker.onerror = done;
      setTimeout(done, PATIENCE);
    });
    return () => worker.terminate();
  } catch {
    return () => {};
  }
}
