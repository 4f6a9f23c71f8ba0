// The player's hands over the grow room, as the game draws them.
//   --only=jar,carton   these pictures only; see SCENES
import { Object3D, Vector3 } from 'three';
import { type CarryApi, createCarry } from '../../../src/player/carry';
import { makeBox } from '../../../src/player/goods/cartons';
import { makeJar, setJarFill } from '../../../src/player/goods/jar';
import { canModel, DRINK_IDS } from '../../../src/player/goods/machines';
import { createHands, type HandsApi, type HandsState } from '../../../src/player/hands';
import { type HandTarget, POSES, type XYZ } from '../../../src/player/hands/poses';
import { makeFurniture } from '../../../src/room/furniture';
import { emptyRoom, growRoom } from '../growroom';
import type { Studio } from '../studio';

/**
 * What a scene may use to bring the hands into position. Time passes only through wait(), so a
 * scene decides exactly at which instant it is photographed.
 */
interface Hall {
  hands: HandsApi;
  carry: CarryApi;
  /** Lets the hands move for so many seconds. */
  wait(seconds: number, more?: Partial<HandsState>): void;
  look(yaw: number, pitch?: number): void;
}

const jar = () => {
  const model = makeJar();
  setJarFill(model, 38, '#7f9a4c');
  return model;
};

/**
 * Returns a scene and builds nothing yet; the thing is made when the scene runs. Two seconds then
 * let the hands settle around it.
 */
const holding =
  (make: () => Object3D, pitch = 0.05, turns = 0) =>
  ({ carry, wait, look }: Hall) => {
    look(0.35, pitch);
    carry.hold(carry.registerMovable(make(), { kind: 'item' }));
    for (let i = 0; i < turns; i++) carry.rotateFine();
    wait(2);
  };

/** An action stopped after so many seconds. */
const during =
  (action: string, seconds: number, bag: string | null = null) =>
  ({ hands, wait }: Hall) => {
    // The bag gets two seconds to settle before the action starts, so that the picture shows the
    // action and not the bag being taken up. With 0 seconds no step follows play().
    hands.setBag(bag);
    wait(2);
    hands.play(action);
    wait(seconds);
  };

/** Both hands held up alike, around nothing. */
const showing =
  ({ p, f, n, g }: HandTarget) =>
  ({ hands, wait }: Hall) => {
    // Flips x alone: [0.12, -0.13, -0.34] becomes [-0.12, -0.13, -0.34]. The grip g has no side
    // and is the same for both hands.
    const mirrored = ([x, y, z]: XYZ): XYZ => [-x, y, z];
    // Registers the pose under a name, since setHeld picks poses by name. Each scene of this kind
    // overwrites the one before.
    hands.POSE.shown = { R: { p, f, n, g }, L: { p: mirrored(p), f: mirrored(f), n: mirrored(n), g } };
    hands.setHeld(new Object3D(), { pose: 'shown' });
    wait(2);
  };

/**
 * The order here is the order on the page. After the maker, holding() takes the pitch of the view
 * and the number of turns: cartonTurned looks at 0.05 and turns three times.
 */
const SCENES: Record<string, (hall: Hall) => void> = {
  rest: showing(POSES.idle.R),
  palm: showing({ p: [0.12, -0.13, -0.34], f: [0, 1, -0.05], n: [0, 0, 1], g: 0.2 }),
  back: showing({ p: [0.12, -0.13, -0.34], f: [0, 1, -0.1], n: [0, 0, -1], g: 0.05 }),
  pinch: showing({ p: [0.13, -0.17, -0.4], f: [-0.35, 0.45, -1], n: [-0.9, -0.4, 0.2], g: 0.65 }),
  fist: showing({ p: [0.15, -0.16, -0.42], f: [-0.2, 0.5, -1], n: [-0.9, -0.3, 0], g: 1 }),
  jar: holding(jar),
  jarUp: holding(jar, 0.5),
  can: holding(() => canModel(DRINK_IDS[0])),
  carton: holding(() => makeBox('nasiona')),
  cartonUp: holding(() => makeBox('nasiona'), 0.4),
  cartonTurned: holding(() => makeBox('nasiona'), 0.05, 3),
  lamp: holding(() => makeBox('lampa', true)),
  cooler: holding(() => makeFurniture('drinkcooler')),
  table: holding(() => makeFurniture('table')),
  reach: during('reach', 0.18),
  pour: during('pour', 0.5),
  grab: during('grab', 0.3),
  bag: during('', 0, 'bin'),
  paper: during('', 0, 'papbin'),
  lift: during('throw', 0.22, 'bin'),
  throw: during('throw', 0.36, 'bin'),
};

/**
 * Plays each scene in one and the same room with one pair of hands, copies the picture to a page
 * and clears up for the next.
 */
export default async function hands(studio: Studio) {
  const { args, width, height, save } = studio;
  const { W, show, draw } = await growRoom(width, height);
  await show(emptyRoom());
  const { renderer, scene, camera } = W;
  const api = createHands({ renderer, camera });
  await api.load();
  const carry = createCarry({ scene, camera });
  // One object for the whole run: look() changes its angles, and each step of wait() passes it on.
  // Its place matches the camera's x and z, with y on the floor.
  const player = { pos: new Vector3(1.4, 0, 2.4), yaw: 0, pitch: 0, bob: 0, crouch: 0 };

  const hall: Hall = {
    hands: api,
    carry,
    wait(seconds, more) {
      // The small margin keeps rounding in the sum from adding a step: 2 seconds are 100 steps,
      // and 0.18 are 9.
      for (let t = 0; t < seconds - 1e-6; t += 0.02) {
        // Moves the carried thing first, so that the hands reach for where it is in this step and
        // not in the last.
        carry.update();
        const thing = carry.held && { obj: carry.held.obj, target: carry.target };
        // `more` comes last and so overrides any of these.
        api.update(0.02, { show: true, player, moving: false, run: false, carry: thing, ...more });
      }
    },
    look(yaw, pitch = 0) {
      Object.assign(player, { yaw, pitch });
      // In the order YXZ the pitch follows the yaw, which keeps the horizon level.
      camera.rotation.set(pitch, yaw, 0, 'YXZ');
      // Brings the camera's matrix up to date at once, as steps of wait() run before anything is
      // drawn.
      camera.updateMatrixWorld();
    },
  };

  const names = args.only?.split(',') ?? Object.keys(SCENES);
  const columns = Math.min(3, names.length);
  const page = document.createElement('canvas');
  page.width = columns * width;
  page.height = Math.ceil(names.length / columns) * height;
  const pen = page.getContext('2d');
  for (const [i, name] of names.entries()) {
    camera.position.set(1.4, 1.62, 2.4);
    hall.look(0.35, 0.05);
    SCENES[name](hall);
    const { x, y, z } = camera.position;
    const ahead = camera.getWorldDirection(new Vector3());
    // draw() wants a point to look at, so one is taken a metre ahead of the camera.
    draw({ from: [x, y, z], at: [x + ahead.x, y + ahead.y, z + ahead.z], walking: true });
    api.setLight(1.25, '#fff4ee');
    // Comes after the room, so that the hands lie over it in the same picture.
    api.render();
    pen?.drawImage(renderer.domElement, (i % columns) * width, Math.floor(i / columns) * height);
    // Whatever a scene leaves in the hands would show up in the next one. Thing, bag and pose are
    // all taken away, and two seconds let the hands come to rest.
    if (carry.held) carry.unregister(carry.held);
    api.setBag(null);
    api.setHeld(null);
    hall.wait(2);
  }
  await save('hands', page);
}
