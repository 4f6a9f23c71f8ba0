// The grow room's ceiling with its joists. From the overview one looks into the room without it.
import {
  BufferAttribute,
  type BufferGeometry,
  Color,
  Mesh,
  MeshStandardMaterial,
  PlaneGeometry,
  Vector3,
} from 'three';
import { ROOM, TENT_X } from '../core/layout';
import { bounced } from './bounce';
import { board } from './furniture/shapes';
import { woodTex } from './furniture/textures';
import { finished, Solid } from './solid';
import { ROOM_LIGHT } from './stage';

const PLASTER = '#8f887b';
const JOIST = { w: 0.13, h: 0.15, color: '#6d5238' };
/** Squares of the plane whose corners carry the light. */
const CELLS = [40, 32];

export function makeCeiling(): Mesh {
  const { w, d, h } = ROOM;
  const plane = new PlaneGeometry(w, d, CELLS[0], CELLS[1]).rotateX(Math.PI / 2).translate(0, h, 0);
  const ceiling = new Mesh(
    lit(plane),
    new MeshStandardMaterial({ color: PLASTER, roughness: 0.95, vertexColors: true }),
  );
  const joists = new Solid();
  // Lamps without a tent hang from them.
  for (const x of [...TENT_X, -TENT_X[0]])
    joists.add(
      board(JOIST.w, JOIST.h, d, 0.006),
      { color: JOIST.color, roughness: 0.8 },
      x,
      h - JOIST.h / 2,
      0,
    );
  const wood = joists.mesh(finished({ map: woodTex() }), false);
  lit(wood.geometry);
  ceiling.add(wood);
  return ceiling;
}

const point = new Vector3();
const light = new Color();
const tint = new Color();

/**
 * The room's light hangs so high that hardly any falls on the ceiling: what makes a ceiling bright comes back from the
 * floor. So all that faces down is turned towards the light.
 */
function lit(geometry: BufferGeometry) {
  const { position, normal } = geometry.attributes;
  const color =
    geometry.attributes.color ?? new BufferAttribute(new Float32Array(3 * position.count).fill(1), 3);
  for (let i = 0; i < position.count; i++) {
    point.fromBufferAttribute(position, i);
    tint.fromBufferAttribute(color, i).multiply(bounced(point, light));
    color.setXYZ(i, tint.r, tint.g, tint.b);
    if (normal.getY(i) > -0.5) continue;
    point.subVectors(ROOM_LIGHT, point).normalize();
    normal.setXYZ(i, point.x, point.y, point.z);
  }
  geometry.setAttribute('color', color);
  return geometry;
}
