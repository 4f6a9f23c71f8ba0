// The player's body: walks at eye height, slides along what stands in the way, looks around with the captured mouse or
// by dragging, and knows which pot or piece of furniture the crosshair points at.
import {
  Box3,
  Camera,
  InstancedMesh,
  Light,
  Mesh,
  type Object3D,
  type PerspectiveCamera,
  Points,
  Raycaster,
  type Scene,
  Vector2,
  Vector3,
} from 'three';
import type { ClickTarget } from '../room/types';
import { drawn } from './carry/things';
import { closest } from './crosshair';
import { meant } from './meant';
import { sensitivity } from './sensitivity';
import { behindWall, sight } from './sight';
import type { Collider } from './types';
import { typing } from './typing';

export interface FpsContext {
  camera: PerspectiveCamera;
  canvas: HTMLCanvasElement;
  scene: Scene;
  /** The room's click targets; others add and remove some. */
  hits: ClickTarget[];
  /** The world ends here. */
  bounds: Collider;
  /** Top-level objects that never block. */
  skip: (o: Object3D) => boolean;
  /** Footprints of movable things. */
  extra?: Collider[];
  /** Walls and the city. */
  statics?: () => Collider[];
  /**
   * How deep a round body is in something that drives, 0 when it touches nothing; `aside` gets the way out to the nearer
   * side.
   */
  driving?: (x: number, z: number, r: number, aside?: Vector2) => number;
  groundY?: (x: number, z: number) => number;
  /** `failed`: the browser refuses to capture the mouse. */
  onLockChange?: (locked: boolean, failed?: boolean) => void;
}

/** Changed in place: others keep a reference. Yaw 0 looks along −z and grows to the left. */
export interface PlayerRecord {
  /** The feet. */
  pos: Vector3;
  yaw: number;
  pitch: number;
  /** Phase of the walk, 3.4 per metre. */
  bob: number;
  /** 0 standing, 1 crouched. */
  crouch: number;
}

const RAD = 0.26;
const EYE = 1.62;
const CROUCH = 0.55;
const REACH = 2.5;
const WALK = 2;
const RUN = 4.2;
/** So fast whoever is brushed by a car or the tram gets out of its way. */
const DODGE = 5;
/** Whoever goes along the side of one doesn't get deeper into it than that. */
const EVEN = 1e-6;
const TURN = 0.0022;
const PITCH = 1.4;
/** A pot is hit within this cosine of the view direction, and a little farther than the ray reaches. */
const ASSIST = { cone: 0.97, reach: REACH + 0.3 };
/**
 * After Escape browsers refuse a new capture for about a second; a refusal this soon only brings the pause card back.
 */
const COOL_DOWN = 2000;

const FORWARD = ['KeyW', 'ArrowUp'];
const BACK = ['KeyS', 'ArrowDown'];
const RIGHT = ['KeyD', 'ArrowRight'];
const LEFT = ['KeyA', 'ArrowLeft'];
const SHIFT = ['ShiftLeft', 'ShiftRight'];

const part = new Box3();

/** In the mesh's own frame; instances may have moved since the last call. */
function boundsOf(mesh: Mesh): Box3 | null {
  if (mesh instanceof InstancedMesh) {
    if (!mesh.count) return null;
    mesh.computeBoundingBox();
    return mesh.boundingBox;
  }
  if (!mesh.geometry.boundingBox) mesh.geometry.computeBoundingBox();
  return mesh.geometry.boundingBox;
}

/** Grows `box` by everything below `o` that is drawn and may block. */
function growByDrawn(o: Object3D, box: Box3) {
  if (!o.visible) return;
  if (o instanceof Mesh && !o.userData.noCollide && drawn(o)) {
    const bounds = boundsOf(o);
    if (bounds && !bounds.isEmpty()) box.union(part.copy(bounds).applyMatrix4(o.matrixWorld));
  }
  for (const child of o.children) growByDrawn(child, box);
}

export function createFPS(ctx: FpsContext) {
  const { camera, canvas, scene, hits, bounds, extra = [], onLockChange } = ctx;
  const statics = ctx.statics ?? (() => []);
  const driving = ctx.driving ?? (() => 0);
  const groundY = ctx.groundY ?? (() => 0);
  const player: PlayerRecord = { pos: new Vector3(-1.2, 0, 2.7), yaw: 0.25, pitch: -0.12, bob: 0, crouch: 0 };
  const keys: Record<string, boolean> = {};
  /** The touch stick: forward and right, −1 to 1. */
  const axis = { f: 0, s: 0, run: false };

  let colliders: Collider[] = [];
  let on = false;
  /** The player is to look around: since `lock`, until `unlock`. Browsers may grant a capture later than that. */
  let wanted = false;
  let locked = false;
  let pending = false;
  let lostAt = Number.NEGATIVE_INFINITY;
  let dragLook = false;
  let touch = false;
  let drag: { x: number; y: number } | null = null;

  // Obstacles

  const box = new Box3();

  function rebuild() {
    colliders = [];
    for (const o of scene.children) {
      if (o instanceof Light || o instanceof Points || o instanceof Camera) continue;
      if (o.userData.movable || o.userData.noCollide || ctx.skip(o)) continue;
      o.updateMatrixWorld();
      growByDrawn(o, box.makeEmpty());
      if (box.isEmpty() || box.min.y > 0.7 || box.max.y < 0.12) continue;
      const { x: x0, z: z0 } = box.min;
      const { x: x1, z: z1 } = box.max;
      const w = x1 - x0;
      const d = z1 - z0;
      if (w > 4.5 || d > 4.5 || (w < 0.02 && d < 0.02)) continue;
      colliders.push({ x0, x1, z0, z1 });
    }
  }

  function overlaps(list: Collider[], x: number, z: number) {
    for (const c of list)
      if (x > c.x0 - RAD && x < c.x1 + RAD && z > c.z0 - RAD && z < c.z1 + RAD) return true;
    return false;
  }

  /** A player who stands here would touch something that stands. */
  function solid(x: number, z: number) {
    if (x < bounds.x0 + RAD || x > bounds.x1 - RAD || z < bounds.z0 + RAD || z > bounds.z1 - RAD) return true;
    return overlaps(colliders, x, z) || overlaps(extra, x, z) || overlaps(statics(), x, z);
  }

  /** The same for everything. Whom a car or the tram has caught may still go where it is no deeper. */
  function hit(x: number, z: number) {
    return solid(x, z) || driving(x, z, RAD) > driving(player.pos.x, player.pos.z, RAD) + EVEN;
  }

  const aside = new Vector2();

  /** Makes room for a car or the tram, which sweep over more than their way in bends. */
  function dodge(dt: number) {
    const { pos } = player;
    const deep = driving(pos.x, pos.z, RAD, aside);
    if (deep <= 0) return;
    if (solid(pos.x + aside.x, pos.z + aside.y)) {
      // Whoever only stands close, before a lamp post perhaps, is passed.
      if (deep < RAD) return;
      // To the other side, then.
      const across = aside.normalize().negate();
      let far = 0;
      while (driving(pos.x + far * across.x, pos.z + far * across.y, RAD) > 0) far += 0.1;
      across.multiplyScalar(far);
      if (solid(pos.x + across.x, pos.z + across.y)) return;
    }
    aside.clampLength(0, DODGE * dt);
    if (solid(pos.x + aside.x, pos.z + aside.y)) return;
    pos.x += aside.x;
    pos.z += aside.y;
  }

  function unstuck() {
    const { x, z } = player.pos;
    if (!hit(x, z)) return;
    for (let ring = 1; ring < 30; ring++)
      for (let k = 0; k < 16; k++) {
        const px = x + ring * 0.1 * Math.cos(k * 0.4);
        const pz = z + ring * 0.1 * Math.sin(k * 0.4);
        if (hit(px, pz) || behindWall(player.pos, at.set(px, player.pos.y, pz))) continue;
        player.pos.x = px;
        player.pos.z = pz;
        return;
      }
  }

  // Movement

  const held = (codes: string[]) => (keys[codes[0]] || keys[codes[1]] ? 1 : 0);

  function move(dt: number) {
    const run = held(SHIFT) || axis.run;
    let step = (run ? RUN : WALK) * dt;
    let f = held(FORWARD) - held(BACK);
    let s = held(RIGHT) - held(LEFT);
    if (!f && !s && (axis.f || axis.s)) {
      f = axis.f;
      s = axis.s;
      if (!axis.run) step *= Math.min(1, Math.hypot(f, s) / 0.7);
    }
    if (f || s) {
      const { pos, yaw } = player;
      const k = step / Math.hypot(f, s);
      const dx = (-Math.sin(yaw) * f + Math.cos(yaw) * s) * k;
      const dz = (-Math.cos(yaw) * f - Math.sin(yaw) * s) * k;
      if (!hit(pos.x + dx, pos.z)) pos.x += dx;
      if (!hit(pos.x, pos.z + dz)) pos.z += dz;
      player.bob += step * 3.4;
    }
    player.crouch += ((keys.KeyC ? 1 : 0) - player.crouch) * Math.min(1, dt * 10);
  }

  /** `frozen`: the player doesn't walk. */
  function update(dt: number, frozen: boolean) {
    if (!on) return;
    if (!frozen) move(dt);
    dodge(dt);
    const { pos, yaw, pitch, bob, crouch } = player;
    pos.y += (groundY(pos.x, pos.z) - pos.y) * Math.min(1, dt * 12);
    camera.position.set(pos.x, pos.y + EYE - CROUCH * crouch + Math.sin(bob) * 0.018, pos.z);
    camera.rotation.set(pitch, yaw, 0, 'YXZ');
  }

  /** Turns by pixels. */
  function look(dx: number, dy: number) {
    player.yaw -= dx * TURN;
    player.pitch = Math.max(-PITCH, Math.min(PITCH, player.pitch - dy * TURN));
  }

  function lookByMouse(dx: number, dy: number) {
    const k = sensitivity();
    look(dx * k, dy * k);
  }

  // The captured pointer

  function refused() {
    if (!pending) return;
    pending = false;
    if (performance.now() - lostAt < COOL_DOWN) {
      onLockChange?.(false);
      return;
    }
    dragLook = true;
    onLockChange?.(false, true);
  }

  function lock() {
    wanted = on;
    if (dragLook || !on || touch) return;
    if (navigator.userActivation && !navigator.userActivation.isActive) {
      onLockChange?.(false);
      return;
    }
    pending = true;
    try {
      // Older browsers answer with an event instead of a promise.
      const answer = canvas.requestPointerLock() as Promise<void> | undefined;
      answer?.catch(refused);
    } catch {
      refused();
    }
  }

  function releaseKeys() {
    for (const k of Object.keys(keys)) keys[k] = false;
  }

  function unlock() {
    wanted = pending = false;
    if (document.pointerLockElement) document.exitPointerLock();
    releaseKeys();
  }

  function enable(v: boolean) {
    on = v;
    // The space key would press the button that began the walk once more.
    if (v && document.activeElement instanceof HTMLElement) document.activeElement.blur();
    if (v && !colliders.length) rebuild();
    if (!v) unlock();
    camera.fov = v ? 70 : 40;
    camera.near = v ? 0.03 : 0.02;
    camera.updateProjectionMatrix();
  }

  function setTouch(v: boolean) {
    touch = v;
    dragLook = v;
    if (v) unlock();
  }

  addEventListener('keydown', (e) => {
    if (on && !typing()) keys[e.code] = true;
  });
  addEventListener('keyup', (e) => {
    keys[e.code] = false;
  });
  addEventListener('blur', releaseKeys);
  document.addEventListener('pointerlockchange', () => {
    const granted = document.pointerLockElement === canvas;
    if (granted) pending = false;
    if (granted && !wanted) {
      document.exitPointerLock();
      return;
    }
    if (locked && !granted) lostAt = performance.now();
    locked = granted;
    onLockChange?.(locked);
  });
  document.addEventListener('pointerlockerror', refused);
  addEventListener('mousemove', (e) => {
    if (!on) return;
    if (locked) lookByMouse(e.movementX, e.movementY);
    else if (dragLook && drag) {
      lookByMouse(e.clientX - drag.x, e.clientY - drag.y);
      drag.x = e.clientX;
      drag.y = e.clientY;
    }
  });
  canvas.addEventListener('mousedown', (e) => {
    if (wanted && dragLook && !touch) drag = { x: e.clientX, y: e.clientY };
  });
  addEventListener('mouseup', () => {
    drag = null;
  });

  // The crosshair

  const ray = new Raycaster();
  const centre = new Vector2();
  const found: ReturnType<Raycaster['intersectObjects']> = [];
  const at = new Vector3();
  const placeOf = ({ userData, parent, matrixWorld }: ClickTarget) =>
    userData.kind === 'spot' && parent?.visible ? at.setFromMatrixPosition(matrixWorld) : null;

  /** What the crosshair points at; near pots are easy to hit, for plants outgrow their pot's outline. */
  function target(): ClickTarget['userData'] | null {
    camera.updateMatrixWorld();
    ray.setFromCamera(centre, camera);
    ray.far = sight(ray.ray, REACH);
    found.length = 0;
    ray.intersectObjects(hits, false, found);
    if (found.length) return meant(ray.ray, found);
    return closest(camera, hits, placeOf, ASSIST)?.userData ?? null;
  }

  return {
    axis,
    look,
    setTouch,
    get touch() {
      return touch;
    },
    get colliders() {
      return colliders;
    },
    hit,
    player,
    keys,
    update,
    target,
    enable,
    lock,
    unlock,
    rebuild,
    unstuck,
    get on() {
      return on;
    },
    get locked() {
      return locked;
    },
    get dragLook() {
      return dragLook;
    },
  };
}
export type FpsApi = ReturnType<typeof createFPS>;
