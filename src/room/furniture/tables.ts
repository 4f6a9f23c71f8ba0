import { type Group, IcosahedronGeometry } from 'three';
import { hashN } from '../../core/rng';
import { place } from '../models/kit';
import { drum, lathe } from '../models/shapes';
import { board, plate, sawn } from './shapes';
import { footRing, pedestal } from './stands';
import { brass, chrome, dark, paint, placeThin, wood } from './workshop';

export function table(g: Group) {
  // Round: nothing may stand beside it.
  Object.assign(g.userData, { surfY: [0.758], surfW: 0.5, surfD: 0.5 });
  place(g, sawn(drum(0.36, 0.36, 0.035, 0.006, 36)), wood(), 0, 0.74, 0);
  place(g, drum(0.14, 0.1, 0.014, 0.003, 28), dark(), 0, 0.7155, 0);
  pedestal(g, dark(), 0.035, 0.72, [0.22, 0.24, 0.03]);
}

export function hightable(g: Group) {
  Object.assign(g.userData, { surfY: [1.058], surfW: 0.42, surfD: 0.42 });
  place(g, drum(0.3, 0.3, 0.035, 0.006, 36), paint('#3b3530', 0.45), 0, 1.04, 0);
  place(g, drum(0.13, 0.09, 0.014, 0.003, 28), chrome(), 0, 1.0155, 0);
  pedestal(g, chrome(), 0.03, 1.02, [0.22, 0.24, 0.025]);
  footRing(g, 0.16, 0.03);
}

/** A table with everything on it that a joint takes. */
export function rolltable(g: Group) {
  g.userData.surfY = [0.76];
  const oak = wood();
  place(g, plate(0.9, 0.04, 0.56, 0.02, 0.005), oak, 0, 0.74, 0);
  place(g, board(0.82, 0.02, 0.48), oak, 0, 0.2, 0);
  for (const x of [-0.4, 0.4]) {
    for (const z of [-0.24, 0.24]) place(g, board(0.04, 0.72, 0.04), dark(), x, 0.36, z);
    place(g, board(0.02, 0.035, 0.44), dark(), x, 0.7, 0);
  }
  for (const z of [-0.24, 0.24]) place(g, board(0.76, 0.035, 0.02), dark(), 0, 0.7, z);

  place(g, plate(0.36, 0.015, 0.25, 0.02, 0.002), brass(), -0.12, 0.768, 0.03);
  for (const z of [0.155, -0.095]) place(g, board(0.36, 0.025, 0.012, 0.004), brass(), -0.12, 0.773, z);
  for (const x of [-0.294, 0.054]) place(g, board(0.012, 0.025, 0.25, 0.004), brass(), x, 0.773, 0.03);

  place(g, lathe(grinderBody, 28, 0.0015), paint('#8fae62', 0.35, 0.7), 0.22, 0.76, 0.05);
  place(g, lathe(grinderLid, 28, 0.0015), chrome(), 0.22, 0.82, 0.05);

  place(g, board(0.075, 0.012, 0.045, 0.001), paint('#f4f0e6'), 0.25, 0.766, -0.14);
  place(g, board(0.075, 0.012, 0.045, 0.001), paint('#c94b3a'), 0.25, 0.779, -0.14, 0, 0.2);
  const joint = drum(0.0055, 0.003, 0.09, 0.0008, 9);
  placeThin(g, joint, paint('#f4f0e6'), -0.16, 0.781, 0.075, 0, 0.25, Math.PI / 2);
  for (const [x, z, turn] of [
    [-0.03, 0.1, 0.4],
    [-0.012, 0.085, 1.3],
  ]) {
    placeThin(g, drum(0.003, 0.003, 0.018, 0, 8), paint('#d9b98a'), x, 0.7785, z, 0, turn, Math.PI / 2);
  }
  // Ground and ready.
  for (let k = 0; k < 34; k++) {
    const a = 2.4 * k;
    const r = 0.0058 * Math.sqrt(k);
    const crumb = new IcosahedronGeometry(0.0026 + 0.0022 * hashN(k), 0);
    const y = 0.7765 + 0.007 * Math.max(0, 1 - r / 0.03);
    placeThin(g, crumb, paint('#6c8a45'), -0.1 + 1.5 * r * Math.cos(a), y, -0.01 + r * Math.sin(a), k, k);
  }
}

const grinderBody: [number, number][] = [
  [0, 0],
  [0.045, 0],
  [0.045, 0.026],
  [0.0425, 0.028],
  [0.0425, 0.031],
  [0.045, 0.033],
  [0.045, 0.06],
  [0, 0.06],
];
const grinderLid: [number, number][] = [
  [0, 0],
  [0.043, 0],
  [0.043, 0.006],
  [0.036, 0.01],
  [0, 0.01],
];
