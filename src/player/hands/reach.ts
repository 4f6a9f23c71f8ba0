// How an arm bends so that its hand gets where it should.
import { Vector3 } from 'three';
import { clamp } from '../../core/rng';

/** Lengths of the upper arm and the forearm, in metres. */
export interface ArmLengths {
  upper: number;
  fore: number;
}

/** A little short of straight: the elbow must know which way to bend. */
const STRETCH = 0.995;

const way = new Vector3();
const pole = new Vector3();

/**
 * Puts the elbow where shoulder `S` and wrist `T` want it: down, outwards and a little back. A wrist out of reach comes
 * as near as the arm allows. `side` is 1 for the right arm, -1 for the left.
 */
export function solve(S: Vector3, T: Vector3, side: number, { upper, fore }: ArmLengths, E: Vector3) {
  way.subVectors(T, S);
  const longest = STRETCH * (upper + fore);
  if (way.length() > longest) {
    way.setLength(longest);
    T.addVectors(S, way);
  }
  const l = way.length();
  way.normalize();
  const cos = clamp((upper * upper + l * l - fore * fore) / (2 * upper * l), -1, 1);
  pole.set(0.7 * side, -1, 0.35);
  pole.addScaledVector(way, -pole.dot(way)).normalize();
  E.copy(S)
    .addScaledVector(way, upper * cos)
    .addScaledVector(pole, upper * Math.sqrt(1 - cos * cos));
}

/** An arm that carries is a little bent. */
const BENT = 0.94;

/**
 * Brings the shoulder forward until the wrist is within reach: things are carried farther before the eyes than arms are
 * long. `share` from 0 to 1 lets it follow softly.
 */
export function lean(S: Vector3, T: Vector3, { upper, fore }: ArmLengths, share: number) {
  way.subVectors(T, S);
  const missing = way.length() - BENT * (upper + fore);
  if (missing > 0) S.addScaledVector(way.normalize(), missing * share);
}
