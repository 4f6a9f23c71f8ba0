// The player's hands, drawn over the finished frame by a scene and a camera of their own, so that they never sink into
// a wall. Everything here is in the camera's frame: metres, x to the right, y up, -z ahead.
import {
  DirectionalLight,
  type Group,
  HemisphereLight,
  type Object3D,
  PerspectiveCamera,
  Quaternion,
  Scene,
  Vector3,
  type WebGLRenderer,
} from 'three';
import { clamp } from '../core/rng';
import type { PlayerRecord } from './fps';
import { createActor, type HandState } from './hands/action';
import { type ArmsApi, basis, loadArms, type Side } from './hands/arms';
import { bagMesh, createSwing } from './hands/bag';
import { createHold } from './hands/carry';
import { createCover } from './hands/cover';
import { ACTIONS, type HandTarget, POSES } from './hands/poses';
import { type ArmLengths, lean, solve } from './hands/reach';
import { createShapeHands } from './hands/shapes';
import { createSway } from './hands/sway';
import { createPouring } from './hands/wateringcan';
import type { CarryTarget } from './types';

export interface HandsContext {
  renderer: WebGLRenderer;
  /** The game's own; the hands follow its view. */
  camera: PerspectiveCamera;
}

export interface HandsState {
  show: boolean;
  player: PlayerRecord;
  moving: boolean;
  run: boolean;
  /** What is carried, and where it would stand. */
  carry: { obj: Object3D; target: CarryTarget | null } | null;
}

export interface HeldOptions {
  /** Key of `POSE`. */
  pose?: string;
  offP?: Vector3;
  offQ?: Quaternion;
}

/** A longer frame slows the hands instead of making them jump. */
const LONGEST = 0.05;
/** Below this height a hand is out of view. */
const UNSEEN = -0.6;
/** So far out a hand may be, as a share of half the picture's width one metre ahead. */
const SIDE = 0.34;
/** Milliseconds after which the game has begun, and there is time for what is needed later. */
const LATER = 8000;
/** Both hands rest here, below the screen, with nothing to do. */
const LOWERED = { y: -0.75, z: -0.3 };

export type HandsApi = ReturnType<typeof createHands>;

export function createHands({ renderer, camera }: HandsContext) {
  const POSE = { ...POSES };
  const ACTS = { ...ACTIONS };
  const scene = new Scene();
  const eye = new PerspectiveCamera(camera.fov, camera.aspect, 0.01, 6);
  const sky = new HemisphereLight('#fff3e2', '#3b3128', 1.1);
  const sun = new DirectionalLight('#ffffff', 1.2);
  sun.position.set(-0.6, 1, 0.4);
  const shapes = createShapeHands();
  const cover = createCover();
  const burden = createHold(camera);
  const pouring = createPouring();
  pouring.group.visible = false;
  scene.add(sky, sun, shapes.group, cover.group, pouring.group);

  const right = createHand('R');
  const left = createHand('L');
  const hands = [right, left];
  const lengths: ArmLengths = { upper: 0.3, fore: 0.28 };
  let arms: ArmsApi | null = null;

  const actor = createActor(ACTS);
  const sway = createSway();
  const swing = createSwing();
  let held: Held | null = null;
  let bag: { obj: Group; kind: string } | null = null;
  let visible = false;
  let hidden = true;

  /** Until then, and where the model is missing, they are put together from a few shapes. */
  async function load() {
    if (new URLSearchParams(location.search).has('stareRece')) return;
    try {
      arms = await loadArms();
    } catch (error) {
      console.warn('ręce', error);
      return;
    }
    lengths.upper = arms.rest.R.L1;
    lengths.fore = arms.rest.R.L2;
    shapes.remove();
    scene.add(arms.skin, arms.sleeve);
    // Otherwise the game would stand still while the hands are drawn for the first time.
    void renderer.compileAsync(scene, eye);
    setTimeout(() => {
      pouring.make();
      void renderer.compileAsync(scene, eye);
    }, LATER);
  }

  /** Every frame, also while the hands are not shown. */
  function update(dt: number, { show, player, moving, run, carry }: HandsState) {
    visible = show;
    if (!show) {
      sway.forget();
      return;
    }
    const step = Math.min(dt, LONGEST);
    sway.update(step, player, moving, run);
    camera.updateWorldMatrix(true, false);

    const holding = choosePose(carry);
    actor.advance(step);
    const acting = actor.running;
    if (acting) actor.bend(right.goal);
    const busy = Boolean(bag || held || acting || (carry && !carry.target));
    if (!busy) lower(right.goal);
    // Beside a jar in the right hand, an empty one would hover in the air.
    if (!bag && !held && holding < 2) lower(left.goal);

    follow(holding, 1 - Math.exp(-step * (acting ? 22 : 14)));
    hidden = !busy && right.cur.p.y < UNSEEN && left.cur.p.y < UNSEEN;
    if (hidden) return;
    cover.update(holding && carry ? carry.obj : null, camera);
    for (const hand of hands) place(hand);
    if (held) hold(held);
    if (bag) hang(bag.obj, step);
    if (bag || held || carry) pouring.group.visible = false;
    if (pouring.group.visible) pouring.update(step, right.grip, worldDown());
  }

  /** The can comes into view with an empty hand, and leaves with it. */
  function play(name: string, on?: (event: string) => void) {
    actor.play(name, on);
    pouring.group.visible = name === 'pour' && !bag && !held;
    if (pouring.group.visible) pouring.begin();
  }

  const worldDown = () => down.set(0, -1, 0).transformDirection(camera.matrixWorldInverse);

  /** Sets where both hands want to be; gives how many of them hold the carried thing. */
  function choosePose(carry: HandsState['carry']): number {
    const pose = (bag ? POSE.bag : held && POSE[held.pose]) || POSE.idle;
    for (const { side, goal } of hands) aim(goal, pose[side]);
    if (!carry || bag) return 0;
    const holding = carry.target ? 0 : burden.take(carry.obj, right.goal, left.goal);
    if (!holding) for (const { goal } of hands) goal.p.y -= 0.03;
    return holding;
  }

  /** Brings the hands a `share` of the way to where they want to be. */
  function follow(holding: number, share: number) {
    for (const hand of hands) {
      const holds = holding === 2 || (holding === 1 && hand === right);
      // What is held takes the hand along when the player looks up or down.
      if (holds) hand.cur.p.addScaledVector(burden.moved, hand.hold);
      approach(hand.cur, hand.goal, share);
      hand.hold += ((holds ? 1 : 0) - hand.hold) * share;
    }
  }

  function place(hand: Hand) {
    const { side, s, S, E, T, cur, turn, grip } = hand;
    const { bob, sway: lag } = sway;
    // A hand doesn't slide about on what it holds.
    const free = 1 - hand.hold;
    T.copy(cur.p);
    T.x += (bob.x * (s > 0 ? 1 : 0.8) - lag.x) * free;
    T.y += (bob.y - lag.y) * free;
    // On a phone held upright, what the hand holds would be beside the picture.
    const edge = SIDE / camera.projectionMatrix.elements[0];
    T.x += (clamp(T.x, -edge, edge) - T.x) * free;
    lean(S.copy(hand.shoulder), T, lengths, hand.hold);
    solve(S, T, s, lengths, E);
    fore.subVectors(T, E).normalize();
    fingers.copy(cur.f).lerp(fore, 0.35).normalize();
    palm.copy(cur.n).addScaledVector(fingers, -cur.n.dot(fingers)).normalize();
    basis(fingers, palm, turn);
    const closed = clamp(cur.g, 0, 1);
    if (arms) {
      arms.pose(side, S, E, T, fingers, palm, closed);
      grip.copy(T).addScaledVector(fingers, 0.085).addScaledVector(palm, 0.03);
    } else shapes.pose(hand, fore, closed);
  }

  function hold({ obj, offP, offQ }: Held) {
    obj.position.copy(offP).applyQuaternion(right.turn).add(right.grip);
    obj.quaternion.copy(right.turn).multiply(offQ);
  }

  function hang(obj: Group, dt: number) {
    obj.position.copy(right.grip);
    swing.update(dt, obj, worldDown(), sway.push);
  }

  /** The second pass: over the picture that is there, in front of everything in it. */
  function render() {
    if (!visible || hidden) return;
    if (eye.fov !== camera.fov || eye.aspect !== camera.aspect) {
      eye.fov = camera.fov;
      eye.aspect = camera.aspect;
      eye.updateProjectionMatrix();
    }
    const { autoClear } = renderer;
    renderer.autoClear = false;
    renderer.clearDepth();
    renderer.render(scene, eye);
    renderer.autoClear = autoClear;
  }

  function setHeld(obj: Object3D | null, { pose = 'idle', offP, offQ }: HeldOptions = {}) {
    if (held) scene.remove(held.obj);
    held = obj && { obj, pose, offP: offP ?? new Vector3(), offQ: offQ ?? new Quaternion() };
    if (!held) return;
    scene.add(held.obj);
    hold(held);
  }

  function setBag(kind: string | null) {
    if (bag) scene.remove(bag.obj);
    bag = kind === null ? null : { kind, obj: bagMesh(kind) };
    if (!bag) return;
    swing.stop();
    scene.add(bag.obj);
    hang(bag.obj, 0);
  }

  let light = '';

  /** Matches the hands to the light where the player stands. */
  function setLight(i: number, col = '#fff3e2') {
    sky.intensity = 0.25 + 0.75 * i;
    sun.intensity = 0.15 + 0.95 * i;
    if (arms) arms.skinMat.userData.light.value = Math.min(1, i);
    if (col === light) return;
    light = col;
    sky.color.set(col);
    sun.color.set(col);
  }

  return {
    /** Others add what belongs in the hands' picture. */
    scene,
    load,
    update,
    render,
    /** `on` hears the action's events. Does nothing for an unknown name. */
    play,
    /** Hangs a new bag from the right hand, `bin` or `papbin`, or takes it away. */
    setBag,
    /** Gives the right hand something to hold instead of what it held. */
    setHeld,
    /** Where a point of the held object's own frame is in the world. */
    heldWorld: (local: Vector3) => held && camera.localToWorld(held.obj.localToWorld(local.clone())),
    POSE,
    ACTS,
    get held() {
      return held?.obj ?? null;
    },
    setLight,
    /** Where the bag's knot is in the world. */
    bagWorld: () => bag && camera.localToWorld(bag.obj.position.clone()),
    bagMesh,
    /** The kind of the bag in the hand. */
    get bag() {
      return bag?.kind ?? null;
    },
    /** An action is running. */
    get busy() {
      return actor.running;
    },
    get visible() {
      return visible;
    },
  };
}

interface Held {
  obj: Object3D;
  pose: string;
  offP: Vector3;
  offQ: Quaternion;
}

type Hand = ReturnType<typeof createHand>;

function createHand(side: Side) {
  const { p, f, n, g } = POSES.idle[side];
  const start = (): HandState => ({
    p: new Vector3(p[0], LOWERED.y, LOWERED.z),
    f: new Vector3(...f).normalize(),
    n: new Vector3(...n).normalize(),
    g,
  });
  const s = side === 'R' ? 1 : -1;
  return {
    side,
    /** 1 on the right, -1 on the left. */
    s,
    /** Behind the camera, out of view. */
    shoulder: new Vector3(0.21 * s, -0.34, 0.06),
    cur: start(),
    goal: start(),
    /** Shoulder, elbow and wrist as they are drawn. */
    S: new Vector3(),
    E: new Vector3(),
    T: new Vector3(),
    /** The hand's frame: y along the fingers, z out of the palm. */
    turn: new Quaternion(),
    /** The middle of what the hand closes on. */
    grip: new Vector3(),
    /** 1 while it holds what is carried, eased. */
    hold: 0,
  };
}

const fore = new Vector3();
const fingers = new Vector3();
const palm = new Vector3();
const down = new Vector3();

function aim(goal: HandState, { p, f, n, g }: HandTarget) {
  goal.p.set(...p);
  goal.f.set(...f).normalize();
  goal.n.set(...n).normalize();
  goal.g = g;
}

function lower({ p }: HandState) {
  p.y = LOWERED.y;
  p.z = LOWERED.z;
}

function approach(cur: HandState, goal: HandState, a: number) {
  cur.p.lerp(goal.p, a);
  cur.f.lerp(goal.f, a).normalize();
  cur.n.lerp(goal.n, a).normalize();
  cur.g += (goal.g - cur.g) * a;
}
