// The shapes of a jar, shared by all jars.
import {
  BufferAttribute,
  BufferGeometry,
  CylinderGeometry,
  Euler,
  IcosahedronGeometry,
  Matrix4,
  Quaternion,
  Vector3,
} from 'three';
import { mergeGeometries, mergeVertices } from 'three/addons/utils/BufferGeometryUtils.js';
import { mulberry, type Random } from '../../core/rng';
import { once } from '../../room/lazy';
import { band, lathe } from '../../room/models/shapes';
import { BUD, LABEL, LID, print } from './jar-print';

/** Height of the glass, and of the buds in a full jar. */
const JAR_H = 0.15;
const FILL_H = 0.125;
const RADIUS = 0.05;
const LID_R = 0.053;
const LID_H = 0.022;
const WALL = 0.0025;
const FLOOR = 0.004;
const SIDES = 28;

/** Buds of a full jar: about one for each gram. */
const BUDS = 48;
const LAYERS = 6;
/** The least filling that shows. */
const CRUMB = 0.004;

/** Outside, rim and inside in one go, so that the far wall shows as well. */
export const glassShape = once(() => {
  const inner = RADIUS - WALL;
  return lathe(
    [
      [0, 0.0005],
      [RADIUS - 0.004, 0],
      [RADIUS, 0.005],
      [RADIUS, JAR_H],
      [inner, JAR_H],
      [inner, FLOOR + 0.003],
      [inner - 0.004, FLOOR - 0.0005],
      [0.02, FLOOR + 0.001],
      [0, FLOOR + 0.003],
    ],
    SIDES,
  );
});

/** A can around jar and lid, for whoever needs no more than the room that it takes. */
export const jarOutline = once(() => {
  const height = JAR_H + LID_H;
  return new CylinderGeometry(LID_R, LID_R, height, 24, 1).translate(0, height / 2, 0);
});

/**
 * Lid, label and buds, in this order: every filling is the same shape, drawn up to a different point. `share` is the
 * part of a full jar.
 */
export function contentsShape(share: number): BufferGeometry {
  const buds = share > CRUMB ? Math.max(1, Math.round(share * BUDS)) : 0;
  const step = share > 0 ? buds + 1 : 0;
  let shape = fillings[step];
  if (!shape) {
    const { solid, lid, label, bud } = whole();
    shape = new BufferGeometry();
    shape.setIndex(solid.index);
    for (const [name, attribute] of Object.entries(solid.attributes)) shape.setAttribute(name, attribute);
    shape.userData.outline = jarOutline();
    shape.boundingBox = solid.boundingBox;
    shape.boundingSphere = solid.boundingSphere;
    shape.setDrawRange(0, step ? lid + label + buds * bud : lid);
    fillings[step] = shape;
  }
  return shape;
}
const fillings: BufferGeometry[] = [];

const whole = once(() => {
  const lid = print(lidShape(), LID);
  const label = print(band(RADIUS + 0.0005, 0.045, 0.9, 10).translate(0, 0.085, 0), LABEL);
  const buds = pile();
  const solid = mergeGeometries([lid, label, ...buds]);
  solid.computeBoundingBox();
  solid.computeBoundingSphere();
  const length = (g: BufferGeometry) => g.index?.count ?? 0;
  return { solid, lid: length(lid), label: length(label), bud: length(buds[0]) };
});

/** A screw lid with a rolled lower edge and a raised rim. */
function lidShape() {
  const r = LID_R;
  return lathe(
    [
      [RADIUS - 0.001, JAR_H],
      [r, JAR_H],
      [r, JAR_H + 0.003],
      [r - 0.001, JAR_H + 0.005],
      [r - 0.001, JAR_H + 0.02],
      [r - 0.003, JAR_H + LID_H],
      [r - 0.007, JAR_H + LID_H],
      [r - 0.009, JAR_H + 0.0205],
      [0, JAR_H + 0.0205],
    ],
    SIDES,
    0.0008,
  );
}

/** Buds from the bottom up, pressed against the glass. */
function pile(): BufferGeometry[] {
  const random = mulberry(420);
  const layer = FILL_H / LAYERS;
  const perLayer = BUDS / LAYERS;
  return Array.from({ length: BUDS }, (_, i) => {
    const k = i % perLayer;
    const level = Math.floor(i / perLayer);
    // One in the middle, the others around it; each layer is turned against the one below.
    const ring = k === 0 ? 0.004 : 0.0315;
    const angle = (2 * Math.PI * (k + 0.5 * (level % 2) + 0.3 * random())) / (perLayer - 1);
    const at = new Vector3(
      ring * Math.cos(angle),
      FLOOR + layer * (level + 0.45 + 0.2 * random()),
      ring * Math.sin(angle),
    );
    const turn = new Quaternion().setFromEuler(new Euler(6 * random(), 6 * random(), 6 * random()));
    const size = 0.0145 * (0.9 + 0.25 * random());
    return print(bud(random, at, turn, size), BUD);
  });
}

const ball = once(() =>
  mergeVertices(new IcosahedronGeometry(1, 1).deleteAttribute('uv').deleteAttribute('normal')),
);

function bud(random: Random, at: Vector3, turn: Quaternion, size: number) {
  const shape = ball().clone();
  const { position } = shape.attributes;
  const place = new Matrix4().compose(at, turn, new Vector3(size, 1.3 * size, size));
  const p = new Vector3();
  const uv: number[] = [];
  for (let i = 0; i < position.count; i++) {
    p.fromBufferAttribute(position, i);
    uv.push(Math.abs(Math.atan2(p.x, p.z)) / Math.PI, 0.5 + 0.5 * p.y);
    p.multiplyScalar((0.75 + 0.45 * random()) * (1 - 0.3 * p.y));
    p.applyMatrix4(place);
    const out = Math.hypot(p.x, p.z);
    const inner = RADIUS - WALL - 0.0008;
    if (out > inner) {
      p.x *= inner / out;
      p.z *= inner / out;
    }
    p.y = Math.min(JAR_H - 0.002, Math.max(FLOOR + 0.0005, p.y));
    position.setXYZ(i, p.x, p.y, p.z);
  }
  shape.setAttribute('uv', new BufferAttribute(new Float32Array(uv), 2));
  shape.computeVertexNormals();
  return shape;
}
