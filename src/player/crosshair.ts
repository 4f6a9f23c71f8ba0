// What the crosshair means without meeting it: small or slender things, and people. Walls always end the aim.
import { type Camera, Vector3 } from 'three';
import { behindWall } from './sight';

const eye = new Vector3();
const ahead = new Vector3();
const to = new Vector3();

/** In the world's frame and good until the next call; nothing for what can't be meant. */
type PlaceOf<T> = (thing: T) => Vector3 | null | undefined;

interface Cone<T> {
  /** Metres from the eyes. */
  reach: number;
  from?: number;
  /** Cosine of the angle to the view direction, of all things or of each. */
  cone: number | ((thing: T) => number);
}

/** The thing in the direction that is closest to the view's. */
export function closest<T>(
  camera: Camera,
  things: Iterable<T>,
  placeOf: PlaceOf<T>,
  { reach, from = 0, cone }: Cone<T>,
): T | null {
  look(camera);
  let found: T | null = null;
  let most = -1;
  for (const thing of things) {
    const place = placeOf(thing);
    if (!place) continue;
    const distance = to.subVectors(place, eye).length();
    if (distance > reach || distance < from) continue;
    const cosine = to.dot(ahead) / distance;
    if (cosine <= most || cosine <= (typeof cone === 'number' ? cone : cone(thing))) continue;
    if (behindWall(eye, place)) continue;
    most = cosine;
    found = thing;
  }
  return found;
}

interface Beam {
  /** Metres along the view. */
  from: number;
  to: number;
  /** Metres to its sides right before the eyes. */
  wide: number;
}
/** By how much it widens with every metre. */
const WIDENS = 0.06;

/** Who stands under the crosshair; of several the one in front. */
export function facing<T>(camera: Camera, people: Iterable<T>, chestOf: PlaceOf<T>, beam: Beam): T | null {
  look(camera);
  let found: T | null = null;
  let least = Number.POSITIVE_INFINITY;
  for (const person of people) {
    const chest = chestOf(person);
    if (!chest) continue;
    const along = to.subVectors(chest, eye).dot(ahead);
    if (along < beam.from || along > beam.to || along >= least) continue;
    if (to.addScaledVector(ahead, -along).length() > beam.wide + WIDENS * along) continue;
    if (behindWall(eye, chest)) continue;
    least = along;
    found = person;
  }
  return found;
}

function look(camera: Camera) {
  camera.getWorldPosition(eye);
  camera.getWorldDirection(ahead);
}
