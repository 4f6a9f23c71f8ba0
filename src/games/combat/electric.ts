// The electricity that is seen: between the stun gun's electrodes, over the bodies of the stunned, and the taser's
// wires. Its clocks run on real time.
import { type Scene, Vector3 } from 'three';
import { between, oneOf } from '../../core/chance';
import { clamp } from '../../core/rng';
import type { PedRecord } from '../../district/types';
import type { HandsApi } from '../../player/hands';
import { type Arc, makeArcs } from './arcs';
import type { Electric } from './models';
import { bw, rigOf } from './rig';
import { hurtOf } from './state';
import { createWireLines, exits, type TaserWire } from './wire';

export interface Shots {
  /** The weapon in the hand. */
  weapon: string | null;
  /** Seconds for which the stun gun still crackles. */
  zapT: number;
  wire: TaserWire | null;
}

interface ElectricContext {
  scene: Scene;
  hands: HandsApi;
  hurtList: ReadonlySet<PedRecord>;
  stunGun: Electric;
  taser: Electric;
  shots: Shots;
}

const MOST = 14;
/** Seconds that the arcs over bodies keep their shape. */
const KEEP = 0.045;
const CARRY = [
  'Head',
  'Chest',
  'Hips',
  'LeftHand',
  'RightHand',
  'LeftForeArm',
  'RightForeArm',
  'LeftLeg',
  'RightLeg',
  'LeftFoot',
  'RightFoot',
];

export function createElectric({ scene, hands, hurtList, stunGun, taser, shots }: ElectricContext) {
  const body = makeArcs(MOST);
  const hand = makeArcs(3, '#bfe6ff');
  hand.glow.material.size = 0.012;
  // From behind, the gun would hide them.
  hand.lines.material.depthTest = hand.glow.material.depthTest = false;
  const wires = createWireLines();
  for (const o of [body.lines, body.glow, wires.lines]) {
    // They stand at the origin, which is in the grow room, but are seen outside.
    o.userData.everywhere = true;
    scene.add(o);
  }
  hands.scene.add(hand.lines, hand.glow);
  body.show(false);
  hand.show(false);

  const [tipA, tipB] = [new Vector3(), new Vector3()];
  const spark: Arc[] = [
    [tipA, tipB],
    [tipA, tipB],
    [tipB, tipA],
  ];

  function handArc(dt: number) {
    const on = shots.zapT > 0 && shots.weapon === 'paralizator' && hands.held !== null;
    if (on) {
      shots.zapT -= dt;
      const { tips } = stunGun.userData;
      stunGun.localToWorld(tipA.copy(tips[0]));
      stunGun.localToWorld(tipB.copy(tips[1]));
      hand.set(spark, 0.006);
    }
    hand.show(on);
  }

  const ends = Array.from({ length: MOST }, () => [new Vector3(), new Vector3()] as const);
  const arcs: Arc[] = [];
  const carriers: Vector3[] = [];
  const places = CARRY.map(() => new Vector3());
  let clock = 0;

  function bodyArcs(dt: number) {
    clock -= dt;
    if (clock > 0) return;
    clock = KEEP;
    arcs.length = 0;
    let strongest = 0;
    for (const p of hurtList) strongest = Math.max(strongest, crackle(p));
    body.show(arcs.length > 0, 0.55 + 0.45 * strongest);
    if (arcs.length) body.set(arcs, 0.07);
  }

  /** Adds the arcs of somebody who is stunned, and says how strong they are. */
  function crackle(p: PedRecord): number {
    const h = hurtOf(p);
    const rig = h?.mode === 'stun' && rigOf(p);
    if (!h?.stun || !rig) return 0;
    const fades = h.t - h.stun.fallT - 1;
    const k = fades < 0 ? 1 : clamp(1 - fades / (h.dur - 1), 0.15, 1);
    if (Math.random() < 0.35 + 0.65 * k) {
      carriers.length = 0;
      CARRY.forEach((name, i) => {
        const bone = rig.bones[name];
        if (bone) carriers.push(bw(bone, places[i]));
      });
      for (let n = k > 0.6 ? 6 : 3; n > 0 && arcs.length < MOST; n--) {
        const arc = ends[arcs.length];
        const [a, b] = arc;
        a.copy(oneOf(Math.random, carriers));
        b.copy(oneOf(Math.random, carriers));
        if (a.distanceTo(b) < 0.15) b.add(stray.set(between(-0.2, 0.2), between(0, 0.2), between(-0.2, 0.2)));
        arcs.push(arc);
      }
    }
    const { wire } = shots;
    if (wire?.p === p && arcs.length < MOST && Math.random() < 0.8) arcs.push([wire.hitA, wire.hitB]);
    return k;
  }

  function wire(dt: number) {
    const { wire: w } = shots;
    if (w) {
      w.t += dt;
      if (w.t > w.dur) shots.wire = null;
      else {
        if (shots.weapon === 'taser') w.from = exits(hands, taser.userData.tips);
        wires.draw(w);
      }
    }
    if (!shots.wire) wires.lines.visible = false;
  }

  return function update(dt: number) {
    handArc(dt);
    bodyArcs(dt);
    wire(dt);
  };
}

const stray = new Vector3();
