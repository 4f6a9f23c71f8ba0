// The columns of a Trichocereus: ribs, spines and a rounded or cut top. Metres; they stand on the origin.
import {
  BufferGeometry,
  Color,
  ConeGeometry,
  Float32BufferAttribute,
  Matrix4,
  Quaternion,
  Vector3,
} from 'three';
import { mulberry, TAU } from '../core/rng';
import { join, paint, plain, smooth } from './cactus-paint';
import type { CactusSpecies } from './cactus-species';

const SEGMENTS = 32;
const TOP_RINGS = 3;
const AREOLES = 0.035;
const CUT = new Color('#c9c08e');
const UP = new Vector3(0, 1, 0);

/** `length` in cm. A column is cut where branches or a graft stand on it. */
export function trColumn(S: CactusSpecies, length: number, seed: number, cut = false): BufferGeometry {
  const { body, ribs, shape, spine = 0, rad = 0.032 } = S.look;
  const random = mulberry(seed);
  const phase = TAU * random();
  const height = length / 100;
  // Thirty rings to the metre, but at least 4: a column of 50 cm has 15 steps.
  const rings = Math.max(4, Math.floor(30 * height));
  const monster = shape === 'monst';
  // Share by which the radius swells or shrinks. Theta has whole factors, so the surface closes
  // after a turn. The amplitudes 0.35 and 0.16 come back in the colouring below and must change
  // together with it.
  const bulge = (theta: number, y: number) =>
    monster
      ? 0.35 * Math.sin(3 * theta + 40 * y + phase) * Math.sin(31 * y + 2 * theta)
      : 0.16 * Math.cos(ribs * theta);

  const positions: number[] = [];
  const index: number[] = [];
  const row = SEGMENTS + 1;
  const ring = (y: number, share: number, relief = 1) => {
    for (let k = 0; k <= SEGMENTS; k++) {
      const theta = (TAU * (k % SEGMENTS)) / SEGMENTS;
      const r = rad * share * (1 + relief * bulge(theta, y));
      positions.push(Math.cos(theta) * r, y, Math.sin(theta) * r);
    }
  };
  for (let i = 0; i <= rings; i++) ring((height * i) / rings, 1);
  // A flat cut has a ring of its own, for its edge is sharp.
  if (cut) {
    // Same place as the last ring of the wall, but painted as cut; the different colour keeps
    // `smooth` from welding the two.
    ring(height, 1);
    ring(height, 0);
  } else
    for (let i = 1; i <= TOP_RINGS; i++) {
      // A quarter ellipse 0.7 radii high. It starts at 1, for step 0 would repeat the top of the
      // wall.
      const a = (i / TOP_RINGS) * (Math.PI / 2);
      ring(height + 0.7 * rad * Math.sin(a), Math.cos(a));
    }
  const count = positions.length / 3 / row;
  for (let i = 0; i < count - 1; i++) {
    // These two rings coincide, so faces between them would have no area.
    if (cut && i === rings) continue;
    for (let k = 0; k < SEGMENTS; k++) {
      const at = i * row + k;
      index.push(at, at + row, at + 1, at + 1, at + row, at + row + 1);
    }
  }
  const skin = new BufferGeometry();
  skin.setAttribute('position', new Float32BufferAttribute(positions, 3));
  skin.setIndex(index);

  const color = new Color(body);
  const deep = color.clone().multiplyScalar(0.75);
  paint(skin, (i, out) => {
    const theta = TAU * ((i % row) / SEGMENTS);
    // The first rings + 1 rings are wall; the corners after them belong to the cut.
    if (cut && i >= (rings + 1) * row) out.copy(CUT);
    else
      out.lerpColors(deep, color, 0.5 + 0.5 * (bulge(theta, positions[3 * i + 1]) / (monster ? 0.35 : 0.16)));
  });
  const parts = [smooth(skin)];
  if (!monster) {
    const tint = spine > 0.6 ? '#c9a24a' : '#7a5a3a';
    // From 3 cm above the foot, every 3.5 cm: a column of 9 cm gets two rows. The thorns stand at
    // 1.16 radii because the ridges, at the same angles, swell by 0.16.
    for (let y = 0.03; y < height; y += AREOLES)
      for (let k = 0; k < ribs; k++)
        parts.push(thorn((TAU * k) / ribs, y, 1.16 * rad, 0.004 + 0.01 * spine, tint));
  }
  return join(parts);
}

/**
 * Scratch objects for `thorn`, overwritten by each call.
 */
const out = new Vector3();
const at = new Vector3();
const turn = new Quaternion();
const size = new Vector3(1, 1, 1);
const matrix = new Matrix4();

function thorn(theta: number, y: number, r: number, length: number, color: string) {
  // The base of the cone moves to the origin, so that it turns and stands on its foot.
  const shape = plain(new ConeGeometry(0.0007, length, 4, 1, true).translate(0, length / 2, 0), color);
  out.set(Math.cos(theta), 0.25, Math.sin(theta)).normalize();
  at.set(Math.cos(theta) * r, y, Math.sin(theta) * r);
  return shape.applyMatrix4(matrix.compose(at, turn.setFromUnitVectors(UP, out), size));
}
