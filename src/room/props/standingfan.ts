/*
 * Builds a pedestal fan as nested groups, so that a caller can move its parts separately. The
 * stand is fixed, the head sits on top of it, and the cage inside the head holds the guard and the
 * blades. Everything in the cage is modelled facing +z and turned to −x once. What moves
 * differently needs a mesh of its own; the rest is merged.
 */
import { Group } from 'three';
import { drum, roundBox } from '../models/shapes';
import { inwards } from '../pots';
import { shade } from '../shade';
import { PAINT } from './finishes';
import { Parts } from './parts';
import { veiled } from './pictures';
import { fanBlade, hoop } from './shapes';

const ACROSS = Math.PI / 2;
const { dark, chrome } = PAINT;

/** Blows along −x. `head` swings about y, `blades` turn about their z. */
export function standingFan() {
  const fan = new Group();
  const stand = new Parts();
  stand.add(drum(0.18, 0.2, 0.04, 0.01, 40), dark, 0, 0.02);
  stand.add(drum(0.015, 0.015, 1, 0.002, 20), chrome, 0, 0.52);
  stand
    .add(drum(0.024, 0.026, 0.05, 0.004, 20), dark, 0, 0.06)
    .add(drum(0.02, 0.02, 0.05, 0.004, 20), dark, 0, 0.7);

  const head = new Group();
  head.name = 'head';
  head.position.y = 1.05;
  const cage = new Group();
  // Kept on the cage, so that the head's own turn about y starts from 0 and is free for swinging.
  cage.rotation.y = -ACROSS;
  const blades = new Group();
  blades.name = 'blades';
  // The pitched blades then fill z 0.016 to 0.044, between the motor's front at 0.01 and the
  // wires.
  blades.position.z = 0.03;
  blades.add(rotor());
  cage.add(guard(), blades);
  head.add(cage);
  fan.add(stand.mesh(true), shade(0.4, 0.4), head);
  return { fan, head, blades };
}

function guard() {
  const s = new Parts();
  s.add(hoop(0.2, 0.008, 2 * Math.PI, 48), chrome, 0, 0, 0.04).add(hoop(0.1, 0.004), chrome, 0, 0, 0.07);
  s.add(drum(0.035, 0.035, 0.006, 0.002, 24), dark, 0, 0, 0.074, ACROSS);
  for (let k = 0; k < 12; k++) {
    const wire = s.in(0, 0, 0, 0, 0, (k * Math.PI) / 6);
    // Over the inner ring to the outer one, and behind the blades back to the motor.
    wire.add(drum(0.0015, 0.0015, 0.1, 0, 6), chrome, 0, 0.05, 0.071);
    // Runs from radius 0.1 at z 0.07 to radius 0.2 at z 0.04, exactly where the two hoops are.
    wire.add(drum(0.0015, 0.0015, 0.105, 0, 6), chrome, 0, 0.15, 0.055, -0.29);
    wire.add(drum(0.0015, 0.0015, 0.17, 0, 6), chrome, 0, 0.128, -0.005, 0.55);
  }
  s.add(drum(0.045, 0.06, 0.1, 0.015, 28), dark, 0, 0, -0.04, -ACROSS);
  s.add(roundBox(0.036, 0.09, 0.036, 0.008, 2), dark, 0, -0.05, -0.05);
  return s.mesh(true);
}

function rotor() {
  const s = new Parts();
  const plastic = { color: '#9fb6c2', roughness: 0.35, print: veiled(0.8) };
  s.add(drum(0.035, 0.035, 0.03, 0.006, 24), plastic, 0, 0, 0, ACROSS);
  for (let k = 0; k < 3; k++) {
    const blade = s.in(0, 0, 0, 0, 0, (2 * Math.PI * k) / 3);
    // `add` frees what it is given, so each layer gets a fresh blade.
    blade.add(fanBlade(), plastic).add(inwards(fanBlade()), plastic);
  }
  return s.clearMesh();
}
