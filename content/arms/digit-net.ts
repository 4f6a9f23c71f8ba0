// The net over a finger or the thumb: rings of twelve points that follow its joints.
import { skinOf } from './hand-shape';
import { type Net, surfaceFrom, TEXTURE, type TexturePlace } from './net';
import { boneLengths, digits } from './skeleton';
import { add, between, clamp, type Frame, frame, scale, toWorld, type Vec } from './vec';

// Places along a digit: 0 is its first joint, 1 and 2 the next ones, 3 the tip of the last bone.
// Two rings stand close on both sides of a joint, so that the skin creases between them.
const FINGER_RINGS = [
  0.44, 0.58, 0.73, 0.87, 0.97, 1.05, 1.17, 1.4, 1.66, 1.84, 1.955, 2.06, 2.2, 2.42, 2.64, 2.85, 3.02, 3.14,
];
const THUMB_RINGS = [0.78, 1, 1.15, 1.35, 1.58, 1.8, 1.96, 2.05, 2.18, 2.36, 2.52, 2.72, 2.9, 3.04, 3.14];
const AROUND = 12;

/**
 * Where on a digit a point of the net lies; `back` runs from -1 on its pad to 1 on its knuckles.
 * Points of the palm have no place.
 */
export type Places = Map<number, { digit: number; place: number; back: number }>;

/** Grows a digit out of the ring at its root and closes its tip. */
export function growDigit(net: Net, places: Places, digit: number, root: number[]) {
  const ringsAt = digit ? FINGER_RINGS : THUMB_RINGS;
  const uv = (step: number, place: number): TexturePlace => [(step * 5) / TEXTURE, (place * 32) / TEXTURE];

  let ring = root;
  for (let r = 1; r < ringsAt.length; r++) {
    const place = ringsAt[r];
    const next = ring.map((_, step) => net.add(ringPoint(digit, place, step)));
    next.forEach((point, step) => {
      places.set(point, { digit, place, back: Math.sin((step / AROUND) * 2 * Math.PI) });
    });
    net.band(ring, next, (step, up) => uv(step, ringsAt[r - 1 + up]));
    ring = next;
  }

  const end = axisAt(digit, 3.1);
  const tip = net.add(surfaceFrom(skinOf(digit), end.at, end.y));
  places.set(tip, { digit, place: 3, back: 0 });
  ring.forEach((point, step) => {
    net.faces.push([
      { point, uv: uv(step, 3.14) },
      { point: ring[(step + 1) % AROUND], uv: uv(step + 1, 3.14) },
      { point: tip, uv: uv(step + 0.5, 3.3) },
    ]);
  });
}

/** A point of the ring from which a digit grows. */
export const rootPoint = (digit: number, step: number) =>
  ringPoint(digit, (digit ? FINGER_RINGS : THUMB_RINGS)[0], step);

const ringPoint = (digit: number, place: number, step: number) => skinAt(digit, place, (step * 360) / AROUND);

/** The skin beside a place on a digit's axis. */
export function skinAt(digit: number, place: number, degrees: number) {
  const axis = axisAt(digit, place);
  return surfaceFrom(skinOf(digit), axis.at, outward(axis, degrees), 18);
}

/** Degrees run from the thumb's side over the back (90) to the little finger's side. */
export function outward({ x, z }: Frame, degrees: number): Vec {
  const angle = (degrees * Math.PI) / 180;
  return add(scale(x, Math.cos(angle)), scale(z, -Math.sin(angle)));
}

/** The middle of a digit at a place, turning gradually from bone to bone. */
export function axisAt(digit: number, place: number): Frame {
  const bones = digits[digit];
  const bone = clamp(Math.floor(place), 0, 2);
  const at = toWorld(bones[bone], [0, boneLengths[digit][bone] * (place - bone), 0]);
  const joint = Math.round(place);
  const [before, after] = [bones[clamp(joint - 1, 0, 2)], bones[clamp(joint, 0, 2)]];
  const turn = clamp((place - joint) / 0.48 + 0.5);
  return frame(at, between(before.y, after.y, turn), between(before.z, after.z, turn));
}
