/*
 * Builds an open laptop from a base and a tilted lid, with pictures for keys and screen, as one
 * group that rests on y = 0.
 */
import { Group } from 'three';
import { drum, roundBox } from '../models/shapes';
import type { Finish } from '../solid';
import { glow, PAINT } from './finishes';
import { Parts } from './parts';
import { whole } from './pictures';
import { sheet } from './shapes';

const CASE: Finish = { color: '#8d9196', roughness: 0.35, metalness: 0.8 };

/** Open, with the shop on its screen; it faces whoever sits before it. */
export function laptop() {
  const s = new Parts();
  s.add(roundBox(0.34, 0.016, 0.24, 0.006, 3), CASE, 0, 0.008);
  s.add(
    sheet(0.31, 0.2),
    { color: '#ffffff', roughness: 0.5, print: whole('keys') },
    0,
    0.0165,
    0.005,
    -Math.PI / 2,
  );
  s.add(drum(0.006, 0.006, 0.26, 0.001, 12), PAINT.dark, 0, 0.016, -0.121, 0, 0, Math.PI / 2);
  // The frame's origin is at the hinge and the lid is built upwards from it, so the angle alone
  // opens or closes it; -0.28 leans it about 16 degrees back.
  const lid = s.in(0, 0.016, -0.12, -0.28);
  lid.add(roundBox(0.34, 0.23, 0.008, 0.004, 3), CASE, 0, 0.115, -0.004);
  // The lid's face is at z = 0; frame and picture lie 0.0003 and 0.0005 before it, and must keep
  // this order.
  lid.add(sheet(0.326, 0.215), PAINT.black, 0, 0.116, 0.0003);
  lid.add(sheet(0.31, 0.195), { ...glow('#ffffff'), print: whole('shop') }, 0, 0.118, 0.0005);
  const g = new Group();
  g.add(s.mesh(true));
  return g;
}
