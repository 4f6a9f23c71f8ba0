// A city bicycle with a low top tube, mudguards and a rack, and the steel hoop it stands at. Metres: a bicycle lies
// along x with its front at +x, its wheels on the ground at y 0, its middle plane at z 0.
import {
  BoxGeometry,
  type BufferGeometry,
  CylinderGeometry,
  Quaternion,
  SphereGeometry,
  TorusGeometry,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { edges } from '../../room/levels';
import { bevelled } from '../building/works';

type Point = readonly [x: number, y: number, z?: number];

// Bicycles are many, and thin.
const SIDES = edges(7);
/** Of the frame's tubes. */
const R = 0.017;

const HUBS: readonly Point[] = [
  [-0.54, 0.34],
  [0.56, 0.34],
];
const [REAR, FRONT] = HUBS;
const PEDALS: Point = [-0.04, 0.29];
const SEAT: Point = [-0.2, 0.86];
const HEAD: Point = [0.36, 0.96];
const CROWN: Point = [0.42, 0.68];

export interface BikeGeometries {
  /** What is painted in the bicycle's colour. */
  frame: BufferGeometry;
  dark: BufferGeometry;
  basket: BufferGeometry;
}

export const bikeGeo = (): BikeGeometries => ({
  frame: joined([
    tube(SEAT, PEDALS, R),
    tube(CROWN, PEDALS, 1.15 * R),
    tube([0.39, 0.82], [-0.12, 0.6], 0.9 * R),
    tube(REAR, PEDALS, 0.8 * R),
    tube(REAR, [-0.19, 0.82], 0.8 * R),
    tube(HEAD, CROWN, 1.2 * R),
    ...[-0.04, 0.04].map((z) => tube([CROWN[0], CROWN[1], z], [FRONT[0], FRONT[1], z], 0.8 * R)),
    tube([REAR[0], REAR[1], 0.04], [PEDALS[0], PEDALS[1], 0.04], 0.6 * R),
    ...HUBS.map(([x, y]) =>
      new TorusGeometry(0.38, 0.012, edges(5), edges(16), 0.75 * Math.PI)
        .scale(1, 1, 3.2)
        .rotateZ(0.12 * Math.PI)
        .translate(x, y, 0),
    ),
    bevelled(0.42, 0.02, 0.16, 0.006).translate(-0.42, 0.78, 0),
    tube([-0.6, 0.78], REAR, 0.6 * R),
  ]),
  dark: joined([
    ...HUBS.flatMap(wheel),
    saddle(),
    tube(HEAD, [0.32, 1.06], 0.016),
    tube([0.26, 1.07, -0.3], [0.26, 1.07, 0.3], 0.012),
    ...[-1, 1].map((side) => tube([0.26, 1.07, 0.3 * side], [0.14, 1.06, 0.33 * side], 0.018, SIDES, true)),
    tube([PEDALS[0], PEDALS[1], -0.09], [PEDALS[0], PEDALS[1], 0.09], 0.03, SIDES, true),
    tube([0.04, 0.2, 0.1], [-0.12, 0.38, 0.1], 0.01),
    bevelled(0.1, 0.02, 0.06, 0.005).translate(0.04, 0.2, 0.13),
    tube([-0.12, 0.29, -0.04], [-0.12, 0.02, -0.12], 0.008),
  ]),
  basket: basket(),
});

/** A half ring on two legs, in its x-y plane. */
export const standGeo = (): BufferGeometry =>
  joined([
    new TorusGeometry(0.38, 0.024, SIDES, edges(16), Math.PI).translate(0, 0.42, 0),
    ...[-0.38, 0.38].map((x) => tube([x, 0], [x, 0.42], 0.024)),
  ]);

function wheel([x, y]: Point): BufferGeometry[] {
  const spokes = Array.from({ length: 6 }, (_, i) => {
    const a = (i * Math.PI) / 6;
    const [dx, dy] = [0.3 * Math.cos(a), 0.3 * Math.sin(a)];
    return tube([x - dx, y - dy], [x + dx, y + dy], 0.002, 3);
  });
  return [
    new TorusGeometry(0.325, 0.022, edges(6), edges(26)).translate(x, y, 0),
    new TorusGeometry(0.3, 0.006, 3, edges(26)).translate(x, y, 0),
    ...spokes,
  ];
}

/** 26 cm long, wide behind and narrow in front. */
function saddle() {
  const shape = new SphereGeometry(0.5, edges(12), edges(6));
  const { position } = shape.attributes;
  for (let i = 0; i < position.count; i++) {
    const front = position.getX(i) + 0.5;
    position.setZ(i, position.getZ(i) * (1 - 0.65 * front ** 0.8) * 1.25);
    position.setY(i, Math.max(position.getY(i), -0.2));
  }
  shape.computeVertexNormals();
  return shape.scale(0.26, 0.06, 0.15).translate(SEAT[0] - 0.03, SEAT[1] + 0.03, 0);
}

const BASKET = { w: 0.3, h: 0.2, d: 0.36, x: 0.62, y: 0.98 };
const BANDS = 7;

/** Woven bands around an open top; a bracket holds it at the head tube. */
function basket() {
  const { w, h, d, x, y } = BASKET;
  const high = h / BANDS;
  const parts: BufferGeometry[] = [
    new BoxGeometry(w - 0.02, 0.01, d - 0.02).translate(x, y - h / 2 + 0.01, 0),
  ];
  for (let i = 0; i < BANDS; i++) {
    const rim = i === BANDS - 1;
    // The weave goes in and out; towards the bottom it gets narrower.
    const back = rim ? 0 : 0.006 + 0.005 * (i % 2) + 0.02 * (1 - i / BANDS);
    const thick = rim ? 0.022 : 0.012;
    const at = y - h / 2 + (i + 0.5) * high;
    const [bw, bd] = [w - 2 * back, d - 2 * back];
    const band = (w: number, d: number) => bevelled(w, high, d, rim ? 0.005 : 0);
    for (const side of [-1, 1]) {
      parts.push(
        band(bw, thick).translate(x, at, (side * (bd - thick)) / 2),
        band(thick, bd).translate(x + (side * (bw - thick)) / 2, at, 0),
      );
    }
  }
  parts.push(...[-0.05, 0.05].map((z) => tube([HEAD[0], 0.9, 0], [x - w / 2 + 0.03, 0.91, z], 0.008, 5)));
  return joined(parts);
}

const UP = new Vector3(0, 1, 0);
const way = new Vector3();
const turn = new Quaternion();

/** Most ends are hidden in other parts: only those that show are `closed`. */
function tube(a: Point, b: Point, r: number, sides = SIDES, closed = false) {
  const [az, bz] = [a[2] ?? 0, b[2] ?? 0];
  way.set(b[0] - a[0], b[1] - a[1], bz - az);
  const long = way.length();
  turn.setFromUnitVectors(UP, way.divideScalar(long));
  return new CylinderGeometry(r, r, long, sides, 1, !closed)
    .applyQuaternion(turn)
    .translate((a[0] + b[0]) / 2, (a[1] + b[1]) / 2, (az + bz) / 2);
}

/** One geometry that has no texture coordinates. */
function joined(parts: BufferGeometry[]): BufferGeometry {
  const plain = parts.map((part) => {
    const own = part.index ? part.toNonIndexed() : part;
    for (const name of Object.keys(own.attributes))
      if (name !== 'position' && name !== 'normal') own.deleteAttribute(name);
    return own;
  });
  return mergeGeometries(plain);
}
