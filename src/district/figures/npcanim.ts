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

interface Track {
  readonly action: AnimationAction;
  /** Its share of the pose now, and when the current fade began. */
  share: number;
  from: number;
}

/**
 * Plays, loops and cross-fades the clips of one character. The shares of all clips always add up to 1: the mixer makes
 * up for what is missing with the T-pose, and arms would fly out whenever somebody changes their mind during a fade.
 */
export class Anim {
  /** The clip playing now. */
  name = '';
  private current: Track | null = null;
  private readonly tracks: Track[] = [];
  private readonly byName = new Map<string, Track>();
  /** Seconds that the fade takes, and how far it has come: 0 to 1. */
  private fade = 0;
  private faded = 1;
  private readonly mixer: AnimationMixer;

  constructor(
    root: Object3D,
    private readonly clips: ClipSet,
  ) {
    this.mixer = new AnimationMixer(root);
  }

  /** False when there is no such clip: the current one then plays on. */
  play(name: string, { fade = 0.35, once = false, speed = 1, offset }: PlayOptions = {}): boolean {
    const next = this.trackOf(name);
    if (!next) return false;
    const { action } = next;
    action.timeScale = speed;
    if (name === this.name && !once) {
      // It may have been played once so far, and hold its last frame.
      if (action.loop === LoopOnce) action.setLoop(LoopRepeat, Number.POSITIVE_INFINITY).paused = false;
      return true;
    }
    // A loop that has not quite faded out goes on where it is.
    if (next.share === 0 || once || action.loop === LoopOnce || offset !== undefined) {
      action.reset().setLoop(once ? LoopOnce : LoopRepeat, once ? 1 : Number.POSITIVE_INFINITY);
      action.clampWhenFinished = once;
      if (offset !== undefined) action.time = offset * action.getClip().duration;
    }
    action.play();
    for (const track of this.tracks) track.from = track.share;
    this.fade = this.current ? fade : 0;
    this.faded = 0;
    this.current = next;
    this.name = name;
    if (this.fade <= 0) this.blend(1);
    else next.action.setEffectiveWeight(next.share);
    return true;
  }

  speed(scale: number) {
    if (this.current) this.current.action.timeScale = scale;
  }

  /** Seconds until the current clip ends, or begins anew. */
  left(): number {
    const action = this.current?.action;
    return action ? action.getClip().duration - action.time : 0;
  }

  update(dt: number) {
    if (this.faded < 1) this.blend(Math.min(1, this.faded + dt / this.fade));
    this.mixer.update(dt);
  }

  private blend(faded: number) {
    this.faded = faded;
    for (const track of this.tracks) {
      if (track !== this.current && track.share === 0) continue;
      track.share = track.from * (1 - faded) + (track === this.current ? faded : 0);
      if (track.share > 0 || track === this.current) track.action.setEffectiveWeight(track.share);
      else track.action.stop();
    }
  }

  private trackOf(name: string): Track | undefined {
    let track = this.byName.get(name);
    if (!track && Object.hasOwn(this.clips, name)) {
      track = { action: this.mixer.clipAction(this.clips[name]), share: 0, from: 0 };
      this.byName.set(name, track);
      this.tracks.push(track);
    }
    return track;
  }
}
