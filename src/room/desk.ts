/*
 * Builds the desk at its fixed place in the room, turned half round so that its local +z looks
 * along −z of the room, and returns it with the target that catches the aim.
 */
import { Group, type Scene } from 'three';
import { board } from './furniture/shapes';
import { wood } from './furniture/workshop';
import { sign } from './label';
import { place } from './models/kit';
import { shade } from './shade';
import { Solid } from './solid';
import { boxTarget } from './targets';
import { METAL } from './tents';

/** The desk without what stands on it: that is props. */
export function buildDesk(scene: Scene) {
  const desk = new Group();
  desk.position.set(-2.6, 0, 3.45);
  desk.rotation.y = Math.PI;
  place(desk, board(1.4, 0.04, 0.7), wood('#5a4630', 0.6), 0, 0.75, 0);
  const legs = new Solid();
  // Each leg is centred at 0.375, so it runs from the floor to 0.75, the middle of the top's
  // thickness.
  for (const x of [-0.66, 0.66])
    for (const z of [-0.31, 0.31]) legs.box(0.04, 0.75, 0.04, METAL, x, 0.375, z);
  desk.add(legs.mesh(), shade(1.4, 0.7));
  const hit = boxTarget('shop', desk, [1.4, 1.1, 0.8], [0, 0.55, 0]);
  desk.add(sign('SKLEP · RYNEK', 320, '#cf9d4a', [0, 1.25, 0], 0.7));
  scene.add(desk);
  return { desk, hit };
}
