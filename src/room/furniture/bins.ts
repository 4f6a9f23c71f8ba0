// Their insides stay free: the contents are somebody else's, and rise there.
import {
  BackSide,
  CylinderGeometry,
  DoubleSide,
  type Group,
  MeshStandardMaterial,
  Path,
  PlaneGeometry,
} from 'three';
import { place } from '../models/kit';
import { drum, lathe, ring } from '../models/shapes';
import { board, cutOut, roundedRectangle } from './shapes';
import { paint, placeThin, shared } from './workshop';

export function bin(g: Group) {
  const body = shared(
    'bin|body',
    () => new MeshStandardMaterial({ color: '#59c27a', roughness: 0.5, metalness: 0.2, side: DoubleSide }),
  );
  const lining = shared(
    'bin|lining',
    () => new MeshStandardMaterial({ color: '#17181a', roughness: 0.5, side: BackSide }),
  );
  // Radius and height of a point on the slanted wall: 0.13 at the floor, 0.15 at y = 0.42. `out`
  // pushes it 3 mm outwards for the two ribs.
  const wall = (y: number, out = 0): [number, number] => [0.13 + (0.02 * y) / 0.42 + out, y];
  const profile = [
    wall(0),
    wall(0.03),
    wall(0.036, 0.003),
    wall(0.05, 0.003),
    wall(0.056),
    wall(0.3),
    wall(0.306, 0.003),
    wall(0.318, 0.003),
    wall(0.324),
    wall(0.42),
  ];
  place(g, lathe(profile, 36, 0), body);
  // The profile stays away from the axis, so the turned wall is open at both ends; this disc
  // closes the lower one.
  place(g, drum(0.129, 0.127, 0.014, 0.002, 32), paint('#59c27a', 0.5, 0.2), 0, 0.007, 0);
  // Runs 2.5 to 3 mm inside the wall and, with BackSide, shows from within, where it covers the
  // green.
  placeThin(g, new CylinderGeometry(0.147, 0.128, 0.41, 28, 1, true), lining, 0, 0.215, 0);
  const bag = paint('#141517', 0.36);
  placeThin(g, ring(0.151, 0.009, 36, 7), bag, 0, 0.42, 0);
  placeThin(g, bagSkirt(), bag);
}

/** What of the bag hangs over the rim. */
function bagSkirt() {
  const skirt = new CylinderGeometry(0.1565, 0.1535, 0.055, 36, 2, true).translate(0, 0.392, 0);
  const { position } = skirt.attributes;
  for (let i = 0; i < position.count; i++) {
    const [x, y, z] = [position.getX(i), position.getY(i), position.getZ(i)];
    const a = Math.atan2(z, x);
    // About 0 at the rim and 1 at the hem: the folds grow downwards and the top edge keeps to the
    // ring.
    const low = (0.42 - y) / 0.055;
    // Whole multiples of the angle let the wave close where atan2 jumps from π to −π. It moves the
    // hem by less than 2 mm, and the wall is 6 mm away.
    const fold = 1 + 0.012 * low * Math.sin(11 * a) * Math.cos(4 * a);
    position.setXYZ(i, x * fold, y - 0.009 * low * Math.sin(5 * a + 1), z * fold);
  }
  skirt.computeVertexNormals();
  return skirt;
}

export function papbin(g: Group) {
  const blue = paint('#2f6fd0', 0.55, 0.1);
  place(g, board(0.44, 0.04, 0.34, 0.004), blue, 0, 0.02, 0);
  for (const z of [-0.16, 0.16]) place(g, board(0.44, 0.58, 0.02, 0.004), blue, 0, 0.31, z);
  for (const x of [-0.21, 0.21]) {
    const side = roundedRectangle(0.34, 0.58, 0.002);
    const grip = roundedRectangle(0.11, 0.034, 0.017).getPoints(5).reverse();
    // In the side's own coordinates: 0.21 above a middle that is placed at y = 0.31 puts the grip
    // at 0.52. The hole must be in before `cutOut` takes the shape.
    side.holes.push(new Path(grip.map((p) => p.setY(p.y + 0.21))));
    place(g, cutOut(side, 0.02, 0.003), blue, x, 0.31, 0, 0, Math.PI / 2);
  }
  const white = paint('#f4f6fa', 0.6);
  placeThin(g, new PlaneGeometry(0.3, 0.02), white, 0, 0.5, 0.172);
  placeThin(g, new PlaneGeometry(0.02, 0.08), white, 0, 0.45, 0.172);
}
