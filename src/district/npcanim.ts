// Animation of skinned characters: one library of clips for all of them, fitted once to each model's skeleton,
// and a clip player for each character.
import { type AnimationAction, AnimationMixer, LoopOnce, LoopRepeat, type Object3D } from 'three';
import { type AnimLibraryFile, checkLibrary } from './animlibrary';
import { type ClipSet, retarget } from './retarget';

export { canonBone } from './skeleton';
export type { ClipSet };

let library: AnimLibraryFile | null = null;

/** Loads the library for the whole page; answers whether there is one now. */
export async function loadUAL(url = 'models/anim-ual.json'): Promise<boolean> {
  try {
    const response = await fetch(url);
    if (!response.ok) throw new Error(`${url}: ${response.status}`);
    library = checkLibrary(await response.json());
  } catch (error) {
    console.warn('animacje UAL', error);
    library = null;
  }
  return library !== null;
}

/**
 * Every clip of the library for the skeleton below `root`, which already faces +Z in the space of `frame`.
 * Slow: do it once per model and let all its characters share the result. Null without a library, or when the
 * skeleton lacks its hips or an upper arm.
 */
export function bakeFor(root: Object3D, frame: Object3D): ClipSet | null {
  return library && retarget(library, root, frame);
}

export interface PlayOptions {
  /** Seconds of cross-fade from the clip before. */
  fade?: number;
  /** Plays through once and then holds the last frame. */
  once?: boolean;
  speed?: number;
  /** Where to begin, as a share of the clip's length. */
  offset?: number;
}

/** Plays, loops and cross-fades the clips of one character. */
export class Anim {
  /** The clip playing now. */
  name = '';
  private action: AnimationAction | null = null;
  private readonly actions = new Map<string, AnimationAction>();
  private readonly mixer: AnimationMixer;

  constructor(
    root: Object3D,
    private readonly clips: ClipSet,
  ) {
    this.mixer = new AnimationMixer(root);
  }

  /** False when there is no such clip: the current one then plays on. */
  play(name: string, { fade = 0.35, once = false, speed = 1, offset }: PlayOptions = {}): boolean {
    const next = this.actionOf(name);
    if (!next) return false;
    next.timeScale = speed;
    if (name === this.name && !once) return true;
    const before = this.action;
    // Asked before the reset: a clip that is still fading in leaves with the weight it has reached.
    const reached = before?.getEffectiveWeight() ?? 0;
    next.reset().setLoop(once ? LoopOnce : LoopRepeat, once ? 1 : Number.POSITIVE_INFINITY);
    next.clampWhenFinished = once;
    if (offset !== undefined) next.time = offset * next.getClip().duration;
    next.setEffectiveWeight(1).play();
    if (before && before !== next) {
      if (fade > 0) {
        before.crossFadeTo(next, fade, false);
        before.weight = reached;
      } else before.stop();
    }
    this.action = next;
    this.name = name;
    return true;
  }

  speed(scale: number) {
    if (this.action) this.action.timeScale = scale;
  }

  /** Seconds until the current clip ends, or begins anew. */
  left(): number {
    return this.action ? this.action.getClip().duration - this.action.time : 0;
  }

  update(dt: number) {
    this.mixer.update(dt);
  }

  private actionOf(name: string) {
    let action = this.actions.get(name);
    if (!action && Object.hasOwn(this.clips, name)) {
      action = this.mixer.clipAction(this.clips[name]);
      this.actions.set(name, action);
    }
    return action;
  }
}
