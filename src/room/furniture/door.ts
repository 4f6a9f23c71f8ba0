import { Group, type Material, Mesh } from 'three';
import { place } from '../models/kit';
import { drum } from '../models/shapes';
import { board } from './shapes';
import { assemble, GLASS_ORDER, glass, paint } from './workshop';

/**
 * Hangs a glass door into a model and gives its hinge: turning that to −1.75 rad about y opens the door. The hinge
 * is at the left edge, seen from the front; (`hingeX`, `bottom`, `z`) is its lower end. The door is built shut.
 */
export function hingedDoor(
  group: Group,
  width: number,
  height: number,
  hingeX: number,
  bottom: number,
  z: number,
  frame: Material,
): Group {
  const hinge = new Group();
  hinge.name = 'doorPivot';
  hinge.position.set(hingeX, bottom, z);

  place(
    hinge,
    board(width, height, 0.008, 0.001),
    glass('#dbefff', 0.2),
    width / 2,
    height / 2,
    0,
  ).renderOrder = GLASS_ORDER;
  for (const y of [0.0125, height - 0.0125])
    place(hinge, board(width, 0.025, 0.014, 0.002), frame, width / 2, y, 0);
  for (const x of [0.0125, width - 0.0125])
    place(hinge, board(0.025, height, 0.014, 0.002), frame, x, height / 2, 0);

  const steel = paint('#c9ccd2', 0.25, 0.85);
  const gold = paint('#d4af37', 0.2, 0.9);
  const reach = width - 0.05;
  place(hinge, board(0.014, 0.16, 0.02, 0.004), steel, reach, height / 2, 0.018);
  for (const y of [-0.06, 0.06]) {
    place(hinge, drum(0.005, 0.005, 0.012, 0.001, 10), steel, reach, height / 2 + y, 0.006, Math.PI / 2);
  }
  const lock = height / 2 - 0.12;
  place(hinge, drum(0.009, 0.009, 0.012, 0.001, 18), gold, reach, lock, 0.012, Math.PI / 2);
  place(hinge, drum(0.013, 0.013, 0.003, 0.001, 18), gold, reach, lock, 0.0055, Math.PI / 2);

  assemble(hinge);
  for (const part of hinge.children) {
    part.name = 'door';
    if (part instanceof Mesh) part.castShadow = false;
  }
  group.add(hinge);
  group.userData.door = hinge;
  return hinge;
}
