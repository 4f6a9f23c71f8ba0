// A floor, walls where a test wants them, and things to throw: the physics without a picture.
import * as R from '@dimforge/rapier3d-compat';
import {
  BoxGeometry,
  CylinderGeometry,
  Group,
  Mesh,
  MeshStandardMaterial,
  PerspectiveCamera,
  Scene,
  Vector3,
} from 'three';
import { plate } from '../room/targets';
import { createCarry } from './carry';
import type { Wreck } from './phys/shards';
import { createLoose, type LooseContext } from './phys/world';
import type { Collider, Movable, MovableOptions, SurfaceOptions } from './types';

const stone = new MeshStandardMaterial();

interface Thing extends MovableOptions {
  type?: Movable['type'];
  /** Round instead of square. */
  round?: boolean;
  /** Breaks at this speed in m/s. */
  frag?: number;
}

export async function openPhysics() {
  await R.init();
  const scene = new Scene();
  const camera = new PerspectiveCamera();
  const cols: Collider[] = [];
  const walls: Collider[] = [];
  const carry = createCarry({ scene, camera, colliders: cols });
  const rested: Movable[] = [];
  const broken: { m: Movable; v: number; wreck?: Wreck }[] = [];
  const heard: number[] = [];
  const weak = new Map<Movable, number>();
  const player = new Vector3(0, 0, 50);
  const heights = {
    ground: (_x: number, _z: number) => 0,
    ceiling: (_x: number, _z: number): number | null => null,
  };
  const shards: LooseContext['shards'] = {
    burst(_R, _world, _effect, wreck) {
      const last = broken.at(-1);
      if (last) last.wreck = { ...wreck, at: wreck.at.clone(), v: wreck.v.clone() };
    },
    falling: false,
    rest() {},
  };
  const ctx = {
    scene,
    camera,
    carry,
    shards,
    walls: () => walls,
    groundY: (x: number, z: number) => heights.ground(x, z),
    ceilingY: (x: number, z: number) => heights.ceiling(x, z),
    playerPos: () => player,
    sfx: { glass: () => {}, thud: (v = 0) => void heard.push(v) },
    kgOf: ({ opt }: Movable) => opt.kg ?? 1,
    fragileOf: (m: Movable) => weak.get(m) ?? 0,
    onRest(m: Movable) {
      rested.push(m);
      carry.addCol(m);
    },
    onBreak(m: Movable, v: number) {
      broken.push({ m, v });
      carry.unregister(m);
      m.obj.position.set(0, 0, 0);
      return { n: 3 };
    },
  };
  let loose = createLoose(ctx, R);

  return {
    R,
    ctx,
    scene,
    carry,
    cols,
    walls,
    player,
    heights,
    rested,
    broken,
    heard,
    get loose() {
      return loose;
    },
    /** All at rest: the next movement begins in a new world. */
    renew() {
      loose.free();
      loose = createLoose(ctx, R);
    },
    /** The sizes are width, height and depth; the place is the middle of its bottom. */
    thing([w, h, d]: [number, number, number], at: [number, number, number], opt: Thing = {}): Movable {
      const obj = new Group();
      const shape = opt.round ? new CylinderGeometry(w / 2, w / 2, h, 24) : new BoxGeometry(w, h, d);
      obj.add(new Mesh(shape.translate(0, h / 2, 0), stone));
      obj.position.set(...at);
      scene.add(obj);
      scene.updateMatrixWorld();
      const m = carry.registerMovable(obj, { kind: opt.type === 'box' ? 'box' : 'item', ...opt });
      m.type = opt.type ?? 'unit';
      if (opt.frag) weak.set(m, opt.frag);
      return m;
    },
    /** A plate whose top is at `y`. */
    surface(x: number, z: number, w: number, d: number, y: number, opt: SurfaceOptions = {}) {
      const mesh = plate(w, d, x, y, z);
      scene.add(mesh);
      return carry.registerSurface(mesh, opt);
    },
    run(seconds: number, each?: (time: number) => void) {
      for (let time = 0; time < seconds; time += 1 / 60) {
        each?.(time);
        loose.step(1 / 60);
        scene.updateMatrixWorld();
      }
    },
  };
}
export type TestPhysics = Awaited<ReturnType<typeof openPhysics>>;
