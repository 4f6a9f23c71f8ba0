import { Group, MeshStandardMaterial, PlaneGeometry } from 'three';
import { place } from '../models/kit';
import { SERIF } from '../models/print';
import { canvasTex } from '../plant/kit';
import { board } from './shapes';
import { dark, placeThin, wood } from './workshop';

export function rack(g: Group) {
  g.userData.surfY = [0.09, 0.51, 0.93];
  const steel = dark();
  for (const x of [-1, 1]) {
    for (const z of [-1, 1]) {
      // Angle iron, its corner outwards.
      place(g, board(0.003, 1.2, 0.03, 0.0008), steel, x * 0.3935, 0.6, z * 0.17);
      place(g, board(0.03, 1.2, 0.003, 0.0008), steel, x * 0.38, 0.6, z * 0.1835);
    }
  }
  for (const y of [0.08, 0.5, 0.92]) {
    place(g, board(0.8, 0.02, 0.36), wood(), 0, y, 0);
    for (const z of [-0.174, 0.174]) place(g, board(0.75, 0.03, 0.004, 0.001), steel, 0, y - 0.024, z);
    for (const x of [-0.386, 0.386]) place(g, board(0.004, 0.03, 0.33, 0.001), steel, x, y - 0.024, 0);
  }
  const slant = Math.atan2(0.75, 0.75);
  for (const turn of [slant, -slant]) {
    place(g, board(1.05, 0.016, 0.003, 0.0008), steel, 0, 0.5, -0.1835, 0, 0, turn);
  }
}

export function accrack(g: Group) {
  g.userData.accShelves = [0.063, 0.613, 1.063];
  const frame = wood('#2b2622', 0.7);
  for (let k = 0; k < 8; k++)
    place(g, board(0.125, 1.7, 0.03, 0.004), frame, -0.4375 + 0.125 * k, 0.85, -0.17);
  for (const x of [-0.49, 0.49]) place(g, board(0.025, 1.7, 0.36), frame, x, 0.85, 0);
  for (const y of [0.05, 0.6, 1.05, 1.5]) place(g, board(0.96, 0.025, 0.34), wood(), 0, y, 0);
  place(g, board(0.955, 0.18, 0.02), frame, 0, 1.61, 0.157);
  place(g, board(0.955, 0.014, 0.315), frame, 0, 1.693, 0.003);
  const sign = canvasTex(256, 48, (c) => {
    c.fillStyle = '#1b1a17';
    c.fillRect(0, 0, 256, 48);
    c.fillStyle = '#f2c46d';
    c.font = `bold 30px ${SERIF}`;
    c.textAlign = 'center';
    c.fillText('AKCESORIA', 128, 35);
  });
  const face = new MeshStandardMaterial({
    map: sign,
    emissiveMap: sign,
    emissive: '#ffffff',
    emissiveIntensity: 0.35,
    roughness: 0.7,
  });
  placeThin(g, new PlaneGeometry(0.9, 0.17), face, 0, 1.62, 0.17);
  // What is on offer stands in here.
  const display = new Group();
  display.name = 'disp';
  g.add(display);
}
