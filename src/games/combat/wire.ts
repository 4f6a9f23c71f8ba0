// The taser's two wires, from the cartridge to the probes.
import {
  BufferAttribute,
  BufferGeometry,
  LineBasicMaterial,
  LineSegments,
  type Object3D,
  Vector3,
} from 'three';
import { clamp } from '../../core/rng';
import type { PedRecord } from '../../district/types';
import type { HandsApi } from '../../player/hands';
import { rigOf } from './rig';

export interface TaserWire {
  /** Who was hit. */
  p: PedRecord | null;
  /** Seconds since the shot, and how many the wires last. */
  t: number;
  dur: number;
  /** Where the wires begin, in the world. */
  from: [Vector3, Vector3] | null;
  hitA: Vector3;
  hitB: Vector3;
  /** What the probes stick in, and where in its own frame. */
  local: { bone: Object3D; at: Vector3 }[];
}

const PIECES = 15;
const FLIGHT = 0.08; // s
const FADE = 0.4; // s
const CATCHES = ['Chest', 'Hips', 'Head', 'LeftUpLeg', 'RightUpLeg', 'LeftArm', 'RightArm'];

const joint = new Vector3();

/** Sticks the probes into the nearest bones, so that they go with the body. */
export function attach(wire: TaserWire, p: PedRecord) {
  p.o.updateWorldMatrix(true, false);
  const rig = rigOf(p);
  rig?.m.updateWorldMatrix(true, true);
  wire.p = p;
  wire.local = [wire.hitA, wire.hitB].map((hit) => {
    let bone: Object3D = p.o;
    let nearest = Number.POSITIVE_INFINITY;
    for (const name of CATCHES) {
      const b = rig?.bones[name];
      if (!b) continue;
      const d = joint.setFromMatrixPosition(b.matrixWorld).distanceTo(hit);
      if (d >= nearest) continue;
      nearest = d;
      bone = b;
    }
    return { bone, at: bone.worldToLocal(hit.clone()) };
  });
}

/** The wires of somebody who gets up go soon. */
export function letGo(wire: TaserWire | null, p: PedRecord) {
  if (wire?.p === p) wire.t = Math.max(wire.t, wire.dur - FADE);
}

/** Where two points of what the hands hold are in the world; null when they hold nothing. */
export function exits(hands: HandsApi, [a, b]: readonly [Vector3, Vector3]): [Vector3, Vector3] | null {
  const from = hands.heldWorld(a);
  const to = hands.heldWorld(b);
  return from && to && [from, to];
}

const end = new Vector3();

export function createWireLines() {
  const at = new BufferAttribute(new Float32Array(2 * PIECES * 2 * 3), 3);
  const lines = new LineSegments(
    new BufferGeometry().setAttribute('position', at),
    new LineBasicMaterial({ color: '#d8d2c4', transparent: true, opacity: 0.85 }),
  );
  lines.frustumCulled = false;
  lines.visible = false;

  /** Draws the wires of this moment. */
  function draw({ t, dur, from, hitA, hitB, local }: TaserWire) {
    lines.visible = from !== null;
    if (!from) return;
    local.forEach(({ bone, at: inBone }, i) => {
      bone.localToWorld((i ? hitB : hitA).copy(inBone));
    });
    const flown = clamp(t / FLIGHT, 0, 1);
    let k = 0;
    for (let w = 0; w < 2; w++) {
      const start = from[w];
      end.lerpVectors(start, w ? hitB : hitA, flown);
      const sag = Math.min(0.5, 0.05 * start.distanceTo(end)) * (t > 0.1 ? 1 : 0.2);
      for (let i = 0; i < 2 * PIECES; i++) {
        // Each point but the first and the last ends one piece and begins the next.
        const f = Math.ceil(i / 2) / PIECES;
        const y = start.y + (end.y - start.y) * f - Math.sin(Math.PI * f) * sag;
        at.setXYZ(k++, start.x + (end.x - start.x) * f, y, start.z + (end.z - start.z) * f);
      }
    }
    at.needsUpdate = true;
    lines.material.opacity = 0.85 * clamp((dur - t) / FADE, 0, 1);
  }

  return { lines, draw };
}
