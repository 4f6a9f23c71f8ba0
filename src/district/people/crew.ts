// Three workers at the road works south of the block.
import { SkinnedMesh } from 'three';
import { dropParcel, type Figures } from '../figures';
import { holdThing } from '../figures/held';
import { speaks } from '../figures/poses';
import { CURB } from '../frame';
import type { Site } from '../site';
import type { PedRecord } from '../types';
import { ROOM, stepAside } from './peds';

const CREW = [
  { who: 'p_m_worker', x: -8.2, z: -44.6, ry: Math.PI, clip: 'Fixing_Kneeling' },
  { who: 'p_w_worker', x: -6.4, z: -45.2, ry: -Math.PI / 2 - 0.4, clip: 'Idle_FoldArms_Loop' },
  { who: 'p_m_worker', x: -10.6, z: -45.3, ry: 0.6, clip: 'Idle_TalkingPhone_Loop' },
];

/** Square metres around the camera within which they move. */
const NEAR = 2000;
/** And within which hands and faces show. */
const CLOSE = 100;

/**
 * To be called when the characters have been loaded. Its result moves the crew, once a frame, and makes passers-by walk
 * round them.
 */
export function createCrew({ MODELS, camL, peds }: Site, { makeTripoPed }: Figures) {
  const crew: PedRecord[] = MODELS.length ? CREW.map(worker) : [];

  function worker({ who, x, z, ry, clip }: (typeof CREW)[number]): PedRecord {
    const looks = Math.max(
      0,
      MODELS.findIndex(({ root }) => root.name === who),
    );
    // A number that no pedestrian has: other colours than theirs.
    const p = makeTripoPed(looks + 7 * MODELS.length);
    dropParcel(p);
    p.o.position.set(x, CURB, z);
    p.o.rotation.y = ry;
    p.anim?.play(clip, { fade: 0, offset: Math.random() });
    p.anim?.update(0);
    p.o.traverse((part) => {
      // They stay where they are, so their bounds hold.
      if (part instanceof SkinnedMesh) part.frustumCulled = true;
    });
    return p;
  }

  return (dt: number) => {
    for (const p of crew) {
      const { o, anim } = p;
      const from = (o.position.x - camL.x) ** 2 + (o.position.z - camL.z) ** 2;
      if (from >= NEAR) continue;
      anim?.update(dt);
      holdThing(p, from < CLOSE);
      if (from < CLOSE) p.mien?.update(dt, speaks(p, dt));
      for (const q of peds) {
        if (q.o.visible && !q.hurt && stepAside(q.o, o.position, ROOM.player, dt)) q.crowded = true;
      }
    }
  };
}
