// What is left of broken glass: shards, the buds that were in the jar, splashed water. The pieces fall as bodies in the
// physics' world.
import type * as Rapier from '@dimforge/rapier3d-compat';
import { type Box3, type ColorRepresentation, Group, Quaternion, type Scene, Vector3 } from 'three';
import { between } from '../../core/chance';
import { GLASS_ORDER } from '../../room/furniture/workshop';
import { budMaterial } from '../goods/jar-print';
import type { BreakEffect } from '../stuff/throws';
import type { Engine } from './engine';
import { createPieces, type Pieces } from './pieces';
import {
  crumbShape,
  dropShape,
  dropWater,
  puddleShape,
  puddleWater,
  shardGlass,
  shardShape,
} from './shardshapes';

/** What broke: its pose, its bounds around its own origin, and where the pieces fly. */
export interface Wreck {
  at: Vector3;
  turn: Quaternion;
  box: Box3;
  v: Vector3;
}

/** In kg: nothing is moved by a shard. */
const LIGHT = 0.002;
const DROPS = 40;

export function createShards(scene: Scene) {
  const glass = createPieces(shardShape(), shardGlass(), { most: 120, stays: 30 });
  const buds = createPieces(crumbShape(), budMaterial('#ffffff'), { most: 96, stays: 30 });
  const drops = createPieces(dropShape(), dropWater(), { most: 80, stays: 0.4 });
  const puddles = createPieces(puddleShape(), puddleWater(), { most: 6, stays: 45, grows: 0.7 });
  const kinds = [glass, buds, drops, puddles];
  for (const { mesh } of [glass, drops]) mesh.renderOrder = GLASS_ORDER;
  buds.mesh.receiveShadow = true;
  const group = new Group();
  // In the room and in the street; nobody stumbles over them.
  Object.assign(group.userData, { everywhere: true, noCollide: true });
  group.add(...kinds.map(({ mesh }) => mesh));
  scene.add(group);

  /** A piece flies off from somewhere within the wreck. `size` is its half size along each axis. */
  function fling(
    R: Engine,
    to: Pieces,
    colour: ColorRepresentation,
    wreck: Wreck,
    size: Vector3,
    force: number,
  ) {
    if (!to.world) return;
    const { min, max } = wreck.box;
    const at = new Vector3(between(min.x, max.x), between(min.y, max.y), between(min.z, max.z));
    const v = at.clone().sub(wreck.box.getCenter(centre)).multiplyScalar(8).applyQuaternion(wreck.turn);
    v.add(wreck.v).add(any.randomDirection().multiplyScalar(force * Math.random()));
    at.applyQuaternion(wreck.turn).add(wreck.at);
    const turn = new Quaternion().random();
    const rb = to.world.createRigidBody(
      R.RigidBodyDesc.dynamic()
        .setTranslation(at.x, at.y, at.z)
        .setRotation(turn)
        .setLinvel(v.x, v.y, v.z)
        .setAngvel(any.randomDirection().multiplyScalar(20 * Math.random()))
        .setAngularDamping(1.5),
    );
    const shape = R.ColliderDesc.cuboid(0.8 * size.x, Math.max(0.1 * size.y, 0.002), 0.8 * size.z);
    shape.setMass(LIGHT).setFriction(0.6).setRestitution(0.25).setCollisionGroups(PIECES);
    to.world.createCollider(shape, rb);
    to.add({ rb, at, turn, size }, colour);
  }

  /** Water spreads on whatever is below the place to which it flies. */
  function spill(R: Engine, { at, v }: Wreck) {
    const from = v.clone().setY(0).multiplyScalar(0.25).add(at);
    const hit = puddles.world?.castRay(new R.Ray(from, DOWN), 5, true, undefined, PIECES);
    if (!hit) return;
    from.y += 0.003 - hit.timeOfImpact;
    const size = new Vector3(between(0.2, 0.3), 1, between(0.2, 0.3));
    puddles.add({ rb: null, at: from, turn: new Quaternion().setFromAxisAngle(UP, between(0, 6)), size });
  }

  return {
    burst(R: Engine, world: Rapier.World, effect: BreakEffect, wreck: Wreck) {
      for (const one of kinds) one.world = world;
      const { tint = '#ffffff', n = 0, bud, budN = 0 } = effect;
      const whole = wreck.box.getSize(centre).length() / 2;
      for (let i = 0; i < n; i++) {
        const r = whole * between(0.15, 0.4);
        fling(R, glass, tint, wreck, new Vector3(r, r, r * between(0.5, 1)), 2.4);
      }
      for (let i = 0; bud && i < budN; i++) {
        const r = between(0.01, 0.016);
        fling(R, buds, bud, wreck, new Vector3(r, r, 1.3 * r), 1.4);
      }
      if (!effect.water) return;
      for (let i = 0; i < DROPS; i++) {
        const r = between(0.005, 0.013);
        fling(R, drops, '#ffffff', wreck, new Vector3(r, r, r), 2.2);
      }
      spill(R, wreck);
    },
    update(dt: number) {
      for (const one of kinds) one.update(dt);
    },
    get falling() {
      return kinds.some(({ falling }) => falling);
    },
    rest() {
      for (const one of kinds) one.rest();
    },
  };
}
export type Shards = ReturnType<typeof createShards>;

/** Pieces meet everything but each other: they are members of the second collision group and meet the first. */
const PIECES = 0x0002_0001;

const UP = new Vector3(0, 1, 0);
const DOWN = new Vector3(0, -1, 0);
const centre = new Vector3();
const any = new Vector3();
