// What comes with every tent: zip, vents, a clip fan, a thermo-hygrometer and the cable of the lamp.
import type { Group } from 'three';
import { ROOM, TENT, TENT_Z } from '../../core/layout';
import { roundBox, tube } from '../models/shapes';
import type { Finish } from '../solid';
import type { TentRecord } from '../types';
import { clipFan, hygro } from './devices';
import { PAINT } from './finishes';
import { Parts } from './parts';
import { socketAt } from './powerstrip';
import { hoop } from './shapes';

const ZIP: Finish = { color: '#5b5e62', roughness: 0.5, metalness: 0.4 };
const MESH: Finish = { color: '#0b0b0c', roughness: 0.95 };
const SLEEVE: Finish = { color: '#1c1d1f', roughness: 0.6 };

const { w, d, h } = TENT;
const [, FRONT, LEFT, RIGHT] = [0, 1, 2, 3];

/** Gives the blades of the tent's fan. */
export function fitTent({ g, panels }: TentRecord, index: number): Group {
  zipDoor().joinTo(panels[FRONT].g);
  for (const side of [LEFT, RIGHT]) vents().joinTo(panels[side].g);

  const s = new Parts();
  const blades = clipFan(s, g, 0.07 - w / 2, 1.15, 0.07 - d / 2, Math.PI / 4, 0.25);
  // The jaws around the pole.
  const jaws = s.in(0.012 - w / 2, 1.085, 0.012 - d / 2, 0, Math.PI / 4);
  jaws.add(roundBox(0.036, 0.04, 0.08, 0.006, 2), PAINT.dark, 0, 0, 0.03);
  hygro(s, w / 2 - 0.2, 1.25, 0.012 - d / 2, 0);
  s.joinTo(g);
  // On its way along the wall it passes other tents: nobody stumbles over it.
  const cable = new Parts().add(tube(lampCable(g.position.x, index), 0.005, 90, 6), PAINT.cable).mesh();
  cable.userData.noCollide = true;
  g.add(cable);
  return blades;
}

function zipDoor() {
  const s = new Parts();
  for (const x of [-0.44, 0.44]) s.add(roundBox(0.01, 0.86 * h, 0.008, 0.002, 2), ZIP, x, -0.06, -0.008);
  s.add(roundBox(0.89, 0.01, 0.008, 0.002, 2), ZIP, 0, 0.37 * h, -0.008);
  return s.add(roundBox(0.015, 0.035, 0.01, 0.003, 2), ZIP, 0.44, 0.2 * h, -0.014);
}

function vents() {
  const s = new Parts();
  s.add(roundBox(0.32, 0.2, 0.004, 0.002, 2), MESH, 0, 0.32 - h / 2, -0.007);
  return s.add(hoop(0.09, 0.012), SLEEVE, 0.25, h / 2 - 0.3, -0.012);
}

/** From the middle of the roof down the back right pole, out behind the tent, and along the wall to the power strip. */
function lampCable(tentX: number, index: number): [number, number, number][] {
  const pole = w / 2 - 0.02;
  const back = 0.02 - d / 2;
  const wall = -ROOM.d / 2 - TENT_Z + 0.035 + 0.012 * index;
  const [x, y, z] = socketAt([0, 1, 4][index]);
  const socket = x - tentX;
  const way = Math.sign(socket - w / 2);
  return [
    [0, h - 0.02, 0],
    [w / 2 - 0.05, h - 0.02, 0.05 - d / 2],
    [pole, h - 0.1, back],
    [pole, 0.05, back],
    [w / 2 + 0.08, 0.012, -d / 2 - 0.08],
    [w / 2 + 0.08 + 0.1 * way, 0.006, wall],
    [socket - 0.1 * way, 0.006, wall],
    [socket, 0.03, wall + 0.02],
    [socket, y + 0.05, z - TENT_Z - 0.02],
    [socket, y + 0.03, z - TENT_Z],
  ];
}
