// What people have in their right hand while they phone, smoke or work.
import { Matrix4, type Mesh, Vector3 } from 'three';
import { wateringCan } from '../../player/hands/wateringcan';
import { once } from '../../room/lazy';
import { Solid } from '../../room/solid';
import type { PedRecord } from '../types';

const STEEL = { color: '#8d9298', roughness: 0.35, metalness: 0.8 };

/** In the frame of the hand: the fingers point along -x, the palm looks down, the thumb lies ahead. */
const THINGS: Record<string, () => Mesh> = {
  Idle_TalkingPhone_Loop: once(() =>
    new Solid()
      .box(0.145, 0.009, 0.07, { color: '#1b1d22', roughness: 0.35, metalness: 0.3 }, -0.085, -0.034, 0.004)
      .mesh(),
  ),
  Consume: once(() =>
    new Solid().box(0.008, 0.07, 0.008, { color: '#efe9dc', roughness: 0.9 }, -0.158, 0.012, 0.012).mesh(),
  ),
  Fixing_Kneeling: once(() =>
    new Solid()
      .box(0.022, 0.01, 0.19, STEEL, -0.085, -0.034, 0.05)
      .box(0.05, 0.014, 0.045, STEEL, -0.085, -0.034, 0.16)
      .mesh(),
  ),
  // By the handle behind it, with the spout ahead.
  Farm_Watering: once(() => {
    const can = wateringCan();
    can.rotation.setFromRotationMatrix(
      new Matrix4().makeBasis(new Vector3(0, 1, 0), new Vector3(0, 0, 1), new Vector3(1, 0, 0)),
    );
    can.position.set(-0.19, -0.02, 0.105);
    return can;
  }),
};

/** Whoever is struck lets go of it. */
export function dropThing(p: PedRecord) {
  p.held?.removeFromParent();
  p.held = p.heldFor = undefined;
}

type Holder = Pick<PedRecord, 'anim' | 'hands' | 'held' | 'heldFor' | 'smoke'> & { sitW?: number };

/** To be called every frame for whoever is `near` enough for it to be seen. */
export function holdThing(p: Holder, near: boolean) {
  // On a bench the smoke comes from something, too.
  const clip = !near ? undefined : p.smoke && Number(p.sitW) > 0.5 ? 'Consume' : p.anim?.name;
  if (p.heldFor === clip) return;
  p.heldFor = clip;
  p.held?.removeFromParent();
  p.held = clip ? THINGS[clip]?.().clone() : undefined;
  if (!p.held) return;
  p.held.castShadow = false;
  p.hands?.[1]?.add(p.held);
}
