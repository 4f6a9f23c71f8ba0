// Loose things in motion, as strips of frames from a standing player's eyes.
//   --only=jar,edge,stack   these scenes only; see SCENES
//   --columns=4             frames in a row
import { Vector3 } from 'three';
import { give } from '../../../src/core/give';
import { jarColor } from '../../../src/core/harvest';
import { esc } from '../../../src/core/ledger';
import { G } from '../../../src/core/state';
import type { BoxRecord, GameState, JarRecord, LooseUnit, XYZ } from '../../../src/core/types';
import { createPhys } from '../../../src/player/phys';
import { createStuff } from '../../../src/player/stuff';
import type { Collider, Movable } from '../../../src/player/types';
import { emptyRoom, growRoom } from '../growroom';
import type { Studio } from '../studio';

/**
 * Taken from what `openRoom` returns, so a member added there is at once available to the scenes.
 */
type Room = Awaited<ReturnType<typeof openRoom>>;

/**
 * `fill` writes records into the state before the room is shown; `start` then acts on the objects
 * made from them.
 */
interface Scene {
  /** Where the player stands and looks. */
  from: XYZ;
  at: XYZ;
  /** Seconds at which a frame is kept. */
  frames: number[];
  /**
   * The state comes with no boxes, jars or furniture, so a scene holds just what it adds here.
   */
  fill: (state: GameState) => void;
  /** Sets things going; gives what happens in every step of the given length after it. */
  start: (room: Room) => ((time: number, dt: number) => void) | undefined;
}

/**
 * With a null `p`, `at` is null as well and the jar has no place in the room; the first scene
 * takes such a jar straight into the hand.
 */
const jar = (id: number, p: XYZ | null, g = 42): JarRecord =>
  ({
    id,
    name: 'Ochra Kush',
    strain: 1,
    g,
    thc: 18,
    q: 0.8,
    terp: 0.9,
    rh: 60,
    mold: 0,
    at: p && { p, ry: 0 },
  }) as JarRecord;
const carton = (id: number, p: XYZ, ry = 0, cat = 'inne'): BoxRecord =>
  ({
    id,
    cat,
    p,
    ry,
    lines: [{ kind: 'item', id: 'strips', label: 'Paski', price: 1, qty: 8 }],
  }) as BoxRecord;

/**
 * Both ends are included: from 0 to 2.2 by 0.2 gives 11 + 1 = 12 times. Rounding absorbs the small
 * error of the division, which could otherwise lose the last one. If the step does not fit the
 * span evenly, the last time falls beside `to`.
 */
const every = (from: number, to: number, step: number) =>
  Array.from({ length: Math.round((to - from) / step) + 1 }, (_, i) => from + i * step);

const SCENES: Record<string, Scene> = {
  jar: {
    from: [3.2, 1.62, 2.5],
    at: [3.4, 0.85, 4],
    frames: [0.02, 0.07, 0.12, 0.17, 0.22, 0.28, 0.35, 0.45, 0.55, 0.7, 0.9, 2.6],
    fill: (state) => state.inv.jars.push(jar(900, null)),
    start({ stuff, phys }) {
      // Objects are found by a letter and the record's id: `j` for jars, `b` for boxes, `u` for
      // loose units.
      stuff.carry.hold(stuff.objs.get('j900') as Movable);
      stuff.update();
      phys.startCharge();
      // Charges for 0.9 seconds before the filmed time begins, so the first frame already shows
      // the jar let go.
      for (let i = 0; i < 9; i++) phys.step(0.1);
      phys.releaseCharge();
      return undefined;
    },
  },
  // A bong is let go: it holds water.
  drop: {
    from: [3.2, 1.62, 2.2],
    at: [3.3, 0.5, 3.4],
    frames: every(0, 0.9, 0.1).concat(2, 4),
    fill(state) {
      state.loose = [{ id: 906, l: { kind: 'acc', id: 'bongL' }, p: [3, 0, 3], ry: 0 } as LooseUnit];
    },
    start({ stuff, phys }) {
      stuff.carry.hold(stuff.objs.get('u906') as Movable);
      stuff.update();
      phys.drop();
      return undefined;
    },
  },
  // What the player sees while the arm draws back; then a carton flies.
  carton: {
    from: [3.2, 1.62, 0.6],
    at: [3.3, 1.3, 3.9],
    frames: [0.02, 0.45, 0.88].concat(every(0.95, 1.8, 0.1)),
    fill: (state) => state.boxes.push(carton(907, [3, 0, 3])),
    start({ stuff, phys }) {
      stuff.carry.hold(stuff.objs.get('b907') as Movable);
      phys.startCharge();
      return (time) => {
        stuff.update();
        // Here the charging is filmed: the frames at 0.02, 0.45 and 0.88 fall before the release,
        // those from 0.95 on after it. Asking for `charging` keeps the release from being repeated
        // in later steps.
        if (time > 0.9 && phys.charging) phys.releaseCharge();
      };
    },
  },
  edge: {
    from: [-1.2, 1.62, 1.9],
    at: [-2.1, 0.6, 3.2],
    frames: every(0, 1.65, 0.15),
    // The carton's middle, at x −1.72, is 0.18 beyond the end of the last of the `walls`, at −1.9.
    fill: (state) => state.boxes.push(carton(901, [-1.72, 0.772, 3.4], 0.1)),
    start({ stuff, phys }) {
      phys.settle(stuff.objs.get('b901') as Movable);
      return undefined;
    },
  },
  stack: {
    from: [0.2, 1.62, 3.1],
    at: [0.9, 0.4, 0.6],
    frames: every(0, 2.2, 0.2),
    fill(state) {
      // Heights rise by 0.342 each time, 0.002, 0.344, 0.686 and then 1.028 for the jar, so each
      // thing starts on top of the one before. Small shifts and turns keep the pile uneven.
      state.boxes.push(carton(902, [0.6, 0.002, 1.4]), carton(903, [0.62, 0.344, 1.42], 0.1, 'nawozy'));
      state.boxes.push(carton(904, [0.58, 0.686, 1.38], -0.1, 'sloiki'));
      state.inv.jars.push(jar(905, [0.6, 1.028, 1.4]));
    },
    start({ player }) {
      player.set(0.6, 0, 3.2);
      // The player runs at the stack with 4.2 units a second and stops after some 20 steps, a
      // third of a second, near z 1.8. The camera stays where `play` put it.
      return (_, dt) => {
        if (player.z > 1.85) player.z -= 4.2 * dt;
      };
    },
  },
};

/**
 * One room serves all the scenes in turn; `play` gives each a state of its own.
 */
export default async function phys(studio: Studio) {
  const room = await openRoom(studio);
  for (const name of studio.args.only?.split(',') ?? Object.keys(SCENES)) await play(studio, room, name);
}

const STEP = 1 / 60;

/**
 * The order matters: the state is filled and shown, camera and player are placed, and the objects
 * are synced before `start`, which looks them up in `stuff.objs`.
 */
async function play({ args, width, height, save }: Studio, room: Room, name: string) {
  const { from, at, frames, fill, start } = SCENES[name];
  const state = emptyRoom();
  state.boxes = [];
  state.inv.jars = [];
  state.furn = [];
  fill(state);
  await room.show(state);
  room.W.camera.position.set(...from);
  room.W.camera.lookAt(...at);
  room.player.set(from[0], 0, from[2]);
  room.stuff.sync();
  // Nothing has been rendered from the new camera place yet, so the world matrices are brought up
  // to date by hand.
  room.W.scene.updateMatrixWorld();
  room.phys.step(STEP);
  const move = start(room);
  const columns = Number(args.columns ?? 4);
  const strip = document.createElement('canvas');
  strip.width = columns * width;
  strip.height = Math.ceil(frames.length / columns) * height;
  const pen = strip.getContext('2d');
  let time = 0;
  let slowest = 0;
  for (const [i, until] of frames.entries()) {
    // Time moves in fixed steps and carries over from frame to frame. A frame is taken at the
    // first step that reaches its time: 0.02 needs two steps and falls at 0.033, while a frame at
    // 0 shows the things before any filmed step.
    for (; time < until; time += STEP) {
      move?.(time, STEP);
      const before = performance.now();
      room.phys.step(STEP);
      // Covers the physics alone, without `move` or the drawing.
      slowest = Math.max(slowest, performance.now() - before);
    }
    room.draw({ from, at, walking: true }, false);
    const [x, y] = [(i % columns) * width, Math.floor(i / columns) * height];
    pen?.drawImage(room.W.renderer.domElement, x, y);
    if (pen) {
      pen.fillStyle = '#fff';
      pen.fillText(`${until.toFixed(2)} s`, x + 6, y + 12);
    }
  }
  // `splice(0)` hands over the messages and empties the same array that `toast` and `onRest` push
  // to, so the next scene reports just its own.
  console.warn(`${name}: slowest step ${slowest.toFixed(1)} ms; ${room.told.splice(0).join(' | ')}`);
  await save(name, strip);
}

/**
 * Joins the two halves: `phys` carries, weighs and breaks things through `stuff`, and tells it
 * when they have landed. `player` is one vector that `phys` reads through a function, so it has to
 * be moved in place and not replaced.
 */
async function openRoom({ width, height }: Studio) {
  const { W, show, draw } = await growRoom(width, height);
  const cols: Collider[] = [];
  const told: string[] = [];
  const player = new Vector3();
  // The room's walls and what the walker finds standing in it.
  const walls: Collider[] = [
    { x0: -5.2, x1: 5.2, z0: -4.2, z1: -4 },
    { x0: -5.2, x1: -5, z0: -4.2, z1: 4.2 },
    { x0: 5, x1: 5.2, z0: -4.2, z1: 4.2 },
    { x0: -5.2, x1: 5.2, z0: 3.98, z1: 4.12 },
    { x0: -3.3, x1: -1.9, z0: 3.1, z1: 3.8 },
  ];
  const toast = (text: string) => void told.push(text);
  const nothing = () => {};
  const stuff = createStuff({
    cols,
    scene: W.scene,
    camera: W.camera,
    W,
    // A function, because the imported `G` may be given another state; calling it gives the one
    // that is current.
    G: () => G,
    toast,
    esc,
    jarColor,
    give,
    blockers: () => walls,
    groundY: () => 0,
    onMoved: nothing,
    canPlace: () => true,
    onOther: nothing,
    onLamp: nothing,
    onEdge: nothing,
    onBin: nothing,
  });
  const phys = createPhys({
    scene: W.scene,
    camera: W.camera,
    carry: stuff.carry,
    walls: () => walls,
    // Treats the walker as a point and widens each wall by `r` on all four sides. With an `r` of
    // 0.1, a wall from −3.3 to −1.9 blocks from −3.4 to −1.8. Touching the widened edge exactly is
    // no hit.
    hitWall: (x, z, r) => walls.some((c) => x > c.x0 - r && x < c.x1 + r && z > c.z0 - r && z < c.z1 + r),
    groundY: () => 0,
    ceilingY: () => 2.7,
    playerPos: () => player,
    sfx: { glass: nothing, thud: nothing },
    toast,
    isThrowable: stuff.throwable,
    kgOf: stuff.kgOf,
    fragileOf: stuff.fragOf,
    // Noted for the closing message first, then passed on to `stuff`.
    onRest(m) {
      told.push(`${m.id} rests`);
      stuff.landed(m);
    },
    onBreak: stuff.broke,
    setDown: stuff.settle,
  });
  // The scenes step the physics as soon as they have the room, so loading has to be finished
  // before it is returned.
  await phys.load();
  return { W, show, draw, stuff, phys, player, told };
}
