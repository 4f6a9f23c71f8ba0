// Lamps and neon that glow by themselves; none of them is a light source.
import { DoubleSide, type Group, MeshStandardMaterial, Shape, TorusGeometry } from 'three';
import { TAU } from '../../core/rng';
import { place } from '../models/kit';
import { cyl, drum, ring, tube } from '../models/shapes';
import { board } from './shapes';
import { roundFoot } from './stands';
import { shadeTex } from './textures';
import { piping } from './upholstery';
import { brass, dark, GLASS_ORDER, glass, neon, placeThin, shared } from './workshop';

export function floorlamp(g: Group) {
  roundFoot(g, dark(), [0.16, 0.18, 0.022], 0.014);
  place(g, cyl(0.014, 0.014, 1.5, 14), dark(), 0, 0.77, 0);
  place(g, drum(0.02, 0.02, 0.05, 0.003, 16), brass(), 0, 1.38, 0);
  const linen = shared(
    'lampshade',
    () =>
      new MeshStandardMaterial({
        color: '#f1dfb8',
        map: shadeTex(),
        emissiveMap: shadeTex(),
        emissive: '#ffc77a',
        emissiveIntensity: 0.6,
        roughness: 0.9,
        side: DoubleSide,
      }),
  );
  // The shade is open at both ends, so two thin discs close it a little inside its rims. They have
  // to fit within the inner folds: at the top these are 0.14 * 0.972 = 0.136 from the axis, and
  // the disc reaches 0.135. The brass rings then cover the zigzag of the edges.
  placeThin(g, pleated(0.14, 0.22, 0.256), linen, 0, 1.55, 0);
  placeThin(g, drum(0.134, 0.135, 0.004, 0, 36), linen, 0, 1.668, 0);
  placeThin(g, drum(0.211, 0.212, 0.004, 0, 36), linen, 0, 1.43, 0);
  placeThin(g, ring(0.1375, 0.003, 36, 6), brass(), 0, 1.677, 0);
  placeThin(g, ring(0.2165, 0.0035, 36, 6), brass(), 0, 1.4235, 0);
  const chain: [number, number, number][] = [
    [0.05, 1.43, 0.04],
    [0.05, 1.31, 0.04],
  ];
  placeThin(g, tube(chain, 0.0015, 1, 5), brass());
  placeThin(g, drum(0.005, 0.007, 0.02, 0.002, 10), brass(), 0.05, 1.3, 0.04);
}

/** An open cone of cloth in narrow folds. */
function pleated(top: number, bottom: number, height: number) {
  const folds = 36;
  const shade = cyl(top, bottom, height, 2 * folds, true);
  const { position } = shade.attributes;
  for (let i = 0; i < position.count; i++) {
    // A row has 73 vertices, the last on the same spot as the first. Odd ones move inwards, and
    // since 0 and 72 are both even, the seam stays shut.
    const inner = (i % (2 * folds + 1)) % 2 ? 0.972 : 1;
    position.setX(i, position.getX(i) * inner);
    position.setZ(i, position.getZ(i) * inner);
  }
  shade.computeVertexNormals();
  return shade;
}

/**
 * Radius shared by the leaflets, the ring and the scaling of v in `bentTube`, which have to agree.
 */
const TUBE = 0.012;

export function neonleaf(g: Group) {
  place(g, board(0.5, 0.04, 0.3, 0.006), dark(), 0, 0.02, 0);
  place(g, board(0.14, 0.05, 0.07, 0.006), dark(), 0.15, 0.065, -0.08);
  place(g, cyl(0.015, 0.015, 1.1, 14), dark(), 0, 0.57, 0);
  place(g, drum(0.022, 0.03, 0.03, 0.003, 16), dark(), 0, 0.053, 0);
  // The tubes are mounted on a clear disc that stands in a slot of the pole.
  const disc = placeThin(
    g,
    drum(0.39, 0.39, 0.005, 0.001, 36),
    glass('#e8f4ef', 0.1),
    0,
    1.35,
    0,
    Math.PI / 2,
  );
  disc.renderOrder = GLASS_ORDER;
  const green = neon('#7dff9a', '#3dff6e', 2.4);
  for (let k = 0; k < 7; k++) {
    const length = 0.32 - 0.05 * Math.abs(k - 3);
    const a = 0.42 * (k - 3);
    // Puts the leaflet's middle half its length away from (0, 1.3), so that the lower ends of the
    // seven meet there. For k = 5 the length is 0.22 and the angle 0.84, which gives x = 0.082 and
    // y = 0.073. The turn by -a points the leaflet the same way.
    const [x, y] = [(length / 2) * Math.sin(a), (length / 2) * Math.cos(a)];
    const loop = bentTube(leaflet(length));
    placeThin(g, loop, green, x, 1.3 + y, 0.02, 0, 0, -a);
  }
  placeThin(g, new TorusGeometry(0.4, TUBE, 8, 64), neon('#ff9ccc', '#ff4fa3', 2), 0, 1.35, 0);
}

/** A neon tube around a standing outline. */
function bentTube(outline: Shape) {
  const loop = piping(outline, TUBE, 9, 8).rotateX(Math.PI / 2);
  const { uv } = loop.attributes;
  // Divides by the tube's circumference, 0.0754, so that v counts turns around the tube, as
  // TorusGeometry does for the pink ring.
  for (let i = 0; i < uv.count; i++) uv.setY(i, uv.getY(i) / (TAU * TUBE));
  return loop;
}

/** The outline of a leaflet, upright and centred, 0.32 times as wide as long. */
function leaflet(length: number) {
  const y = length / 2;
  // A cubic curve gets only three quarters of the way to two equal control points. Dividing by
  // 0.75 makes up for it: a length of 0.32 gives x = 0.068 and a half width of 0.051.
  const x = (0.16 * length) / 0.75;
  const s = new Shape();
  s.moveTo(0, -y);
  s.bezierCurveTo(x, -0.45 * y, x, 0.45 * y, 0, y);
  s.bezierCurveTo(-x, 0.45 * y, -x, -0.45 * y, 0, -y);
  return s;
}
