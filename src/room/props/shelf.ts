// What belongs to the storage shelf itself: the mesh at its back, the edges of its boards, and the tools. The tools stand
// on the top board, to the right of the bottles: the board below is for the jars.
import { type Box3, DoubleSide, type Group, Mesh, MeshStandardMaterial } from 'three';
import { drum, lathe, roundBox } from '../models/shapes';
import { canvasTex } from '../plant/kit';
import type { Finish } from '../solid';
import { tiled } from '../tiling';
import { PAINT, SCREEN } from './finishes';
import { Parts } from './parts';
import { veiled } from './pictures';
import { scissors } from './scissors';
import { sheet } from './shapes';

export interface ShelfSize {
  w: number;
  d: number;
  /** Heights of the boards, from the bottom up. */
  levels: number[];
}

const EDGE: Finish = { color: '#4a4d50', roughness: 0.45, metalness: 0.6 };
const BOTTLE = { color: '#eaeef0', roughness: 0.3, print: veiled(0.8) };
const BEAKER = { color: '#f4f4f2', roughness: 0.2, print: veiled(0.55) };
const METER: Finish = { color: '#f1c232', roughness: 0.45 };
const GLOVES: Finish = { color: '#4a7fb0', roughness: 0.75 };

/** Gives the room that the tools take up. */
export function furnishShelf(shelf: Group, SH: ShelfSize): Box3[] {
  const s = new Parts();
  for (const y of SH.levels)
    s.add(roundBox(SH.w + 0.03, 0.035, 0.012, 0.003, 2), EDGE, 0, y + 0.006, SH.d / 2);
  const top = SH.levels[SH.levels.length - 1] + 0.011;
  const clear = new Parts();
  const rooms: Box3[] = [];
  sprayBottle(s.standing(rooms, 0.55, top, 0.05), clear.standing(rooms, 0.55, top, 0.05));
  beaker(clear.standing(rooms, 0.7, top, -0.05));
  meter(s.standing(rooms, 0.84, top, 0.02));
  scale(s.standing(rooms, 0.33, top, 0));
  gloves(s.standing(rooms, 0.55, top, -0.14));
  scissors(s.standing(rooms, 0.7, top + 0.002, 0.14, 0, 0.9), 0.12, [0.15, -0.15], PAINT.black);
  s.joinTo(shelf);
  shelf.add(backMesh(SH), clear.clearMesh());
  return rooms;
}

/** Thin wires that fade with the distance; cut out sharply they would vanish there. */
function backMesh({ w, d }: ShelfSize) {
  const high = 1.9;
  const wires = canvasTex(128, 128, (g, size) => {
    g.fillStyle = '#3a3c3f';
    for (let at = 0; at <= size; at += 16) {
      g.fillRect(at - 1, 0, 2, size);
      g.fillRect(0, at - 1, size, 2);
    }
  });
  const material = new MeshStandardMaterial({
    map: tiled(wires, 4 * w, 4 * high),
    transparent: true,
    depthWrite: false,
    side: DoubleSide,
    forceSinglePass: true,
    roughness: 0.5,
    metalness: 0.6,
  });
  const mesh = new Mesh(sheet(w, high), material);
  mesh.position.set(0, high / 2, 0.005 - d / 2);
  // Jars of glass stand before it.
  mesh.renderOrder = -1;
  return mesh;
}

function sprayBottle(s: Parts, clear: Parts) {
  clear.add(
    lathe(
      [
        [0, 0],
        [0.035, 0],
        [0.035, 0.12],
        [0.014, 0.155],
        [0.014, 0.17],
        [0, 0.17],
      ],
      28,
      0.004,
    ),
    BOTTLE,
  );
  s.add(drum(0.017, 0.017, 0.02, 0.002, 20), PAINT.blue, 0, 0.17);
  s.add(roundBox(0.03, 0.05, 0.07, 0.008, 3), PAINT.blue, 0, 0.2, 0.012);
  s.add(roundBox(0.012, 0.05, 0.01, 0.004, 2), PAINT.blue, 0, 0.165, 0.04, 0.35);
  s.add(drum(0.007, 0.009, 0.014, 0.001, 14), PAINT.white, 0, 0.208, 0.053, Math.PI / 2);
}

function beaker(clear: Parts) {
  clear.add(
    lathe(
      [
        [0, 0],
        [0.04, 0],
        [0.045, 0.118],
        [0.049, 0.12],
        [0.043, 0.118],
        [0.038, 0.003],
        [0, 0.003],
      ],
      32,
      0.001,
    ),
    BEAKER,
  );
}

function meter(s: Parts) {
  s.add(drum(0.012, 0.01, 0.13, 0.003, 20), METER, 0, 0.095);
  s.add(drum(0.0085, 0.007, 0.03, 0.002, 16), PAINT.steel, 0, 0.015);
  s.add(roundBox(0.012, 0.026, 0.003, 0.001, 2), SCREEN, 0, 0.12, 0.0115);
}

function scale(s: Parts) {
  s.add(roundBox(0.2, 0.026, 0.2, 0.006, 3), PAINT.black, 0, 0.017);
  s.add(roundBox(0.15, 0.006, 0.13, 0.003, 2), PAINT.steel, 0, 0.034, -0.025);
  s.add(roundBox(0.07, 0.014, 0.003, 0.001, 2), SCREEN, 0, 0.017, 0.1);
}

/** An open box, one glove half out. */
function gloves(s: Parts) {
  s.add(roundBox(0.22, 0.12, 0.12, 0.003, 2), GLOVES, 0, 0.06);
  s.add(roundBox(0.13, 0.05, 0.002, 0.001, 2), PAINT.offwhite, -0.02, 0.06, 0.06);
  s.add(roundBox(0.11, 0.002, 0.04, 0.001, 2), PAINT.dark, 0, 0.12);
  s.add(
    roundBox(0.06, 0.04, 0.012, 0.006, 3),
    { color: '#7fb2dc', roughness: 0.6 },
    0.01,
    0.13,
    0,
    0.2,
    0,
    0.25,
  );
}
