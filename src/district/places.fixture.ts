import { Scene } from 'three';
import { createKit, type Kit } from './kit';
import { createSite, type Site } from './site';

/** Half the player's width. */
const PLAYER = 0.26;

/** A city with nothing in it but what these make; its frame is the world's. */
export function built(...makers: ((site: Site, kit: Kit) => unknown)[]) {
  const site = createSite({ scene: new Scene() } as never);
  site.world.position.set(0, 0, 0);
  const kit = createKit(site);
  for (const make of makers) make(site, kit);
  site.world.updateMatrixWorld(true);
  /** May the player stand there? */
  const free = (x: number, z: number) =>
    !site.colliders.some(
      (c) => x > c.x0 - PLAYER && x < c.x1 + PLAYER && z > c.z0 - PLAYER && z < c.z1 + PLAYER,
    );
  return { site, free };
}

/** The parts, each a run of values, of a way on which the test holds; in steps of `step`. */
export function runs(from: number, to: number, step: number, holds: (at: number) => boolean) {
  const out: [from: number, to: number][] = [];
  let open = false;
  for (let i = 0; from + i * step <= to; i++) {
    const at = Number((from + i * step).toFixed(3));
    const now = holds(at);
    if (now && !open) out.push([at, at]);
    else if (now) out[out.length - 1][1] = at;
    open = now;
  }
  return out;
}
