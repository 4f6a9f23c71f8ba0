// What people and trees leave in the streets. Small, muted, never the same twice; all of one kind is one draw call.
import {
  BoxGeometry,
  BufferAttribute,
  type BufferGeometry,
  CircleGeometry,
  type Color,
  CylinderGeometry,
  DoubleSide,
  IcosahedronGeometry,
  type MeshStandardMaterialParameters,
  type Vector3Like,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import type { Random } from '../../core/rng';
import { lathe } from '../../room/models/shapes';
import { rng } from '../frame';
import { leafShape } from '../seasons/litter';
import type { TreeSlot } from '../types';
import { batch, dented, lookOf, lying, type Pose } from './batch';
import { type Pick, streetPlaces } from './places';

/**
 * A kind's `pick` finds the spot, then `place` and `color` are called once for each spot found.
 */
interface Kind {
  /** So many are thrown, for each `full` street and besides: some find no place. */
  count: number;
  more?: number;
  pick(): Pick;
  shape: BufferGeometry;
  look: MeshStandardMaterialParameters;
  place(o: Pose, at: Vector3Like): void;
  color?(c: Color): void;
  shadow?: boolean;
}

/** Flat things lie millimetres above the ground, and would flicker from afar. */
const FLAT = { polygonOffset: true, polygonOffsetFactor: -2, polygonOffsetUnits: -2 };
const CANS = ['#9d1f1f', '#c9ccce', '#2c5a37', '#1c3f78', '#c8a23a', '#d4d4d4'];

/** Meshes of all kinds that found a place. */
export function strewLitter(r: Random, trees: readonly TreeSlot[], lite: boolean) {
  // Halves `count` but not `more`, so that rare things do not vanish: of cans, 51 are thrown in
  // full and 29 in lite.
  const share = lite ? 0.5 : 1;
  return kinds(r, trees).flatMap(({ count, more = 0, pick, shape, look, place, color, shadow }) => {
    // All places of a kind are drawn before the first thing is laid, and those not found are
    // dropped. As everything draws from one generator, a change to one kind also moves the kinds
    // after it.
    const places = Array.from({ length: Math.ceil(count * share + more) }, pick).flatMap((at) => at ?? []);
    return places.length
      ? batch({ geometry: shape, material: lookOf(look), shadow }, places, place, color)
      : [];
  });
}

/**
 * The functions in the list share `r` with `streetPlaces`, so the order of their calls decides
 * what lies where.
 */
function kinds(r: Random, trees: readonly TreeSlot[]): Kind[] {
  const { walkPt, gutterPt, underTree } = streetPlaces(r, trees);
  /** On a pavement with this chance, else in a gutter. */
  const either = (walk: number, edgeBias: number) => () => (r() < walk ? walkPt(edgeBias) : gutterPt());
  const either2 = (chance: number, a: string, b: string) => (c: Color) => c.set(r() < chance ? a : b);
  // Evenly from `-range` to `range`.
  const tilt = (range: number) => range * (2 * r() - 1);

  return [
    {
      // Cigarette butts
      count: 700,
      pick: either(0.8, 0.75),
      shape: butt(),
      look: { vertexColors: true },
      // The shape is 1 long, so `scale.x` is the length in metres: 26 to 38 mm. It must be set
      // after `lying`, which resets the scale.
      place(o, at) {
        lying(r, o, at, 0.004);
        o.scale.set(0.026 + 0.012 * r(), 1.3, 1.3);
      },
    },
    {
      // Crumpled paper and tissues
      count: 170,
      pick: either(0.55, 0.85),
      shape: crumpled(),
      look: { flatShading: true },
      // Turned about all three axes, as a ball of paper has no underside. Its middle is less than
      // its radius above the ground, so that it seems to rest on a dent and not on a point.
      place(o, { x, y, z }) {
        const s = 0.028 + 0.03 * r();
        o.position.set(x, y + 0.6 * s, z);
        o.rotation.set(6.283 * r(), 6.283 * r(), 6.283 * r());
        o.scale.set(s, 0.75 * s, 1.1 * s);
      },
      // One in five is darker, as if dirty.
      color: (c) => c.setHSL(0.1, 0.1, r() < 0.2 ? 0.55 : 0.82 + 0.1 * r()),
      shadow: true,
    },
    {
      // Receipts, flyers, sheets
      count: 130,
      pick: either(0.6, 0.6),
      shape: new BoxGeometry(1, 0.0015, 1),
      look: FLAT,
      // The box is 1 by 1, so the scale gives the sides in metres, from 6 by 9 to 14 by 19 cm; the
      // thickness stays as it is.
      place(o, at) {
        lying(r, o, at, 0.002);
        o.rotation.x = tilt(0.04);
        o.scale.set(0.06 + 0.08 * r(), 1, 0.09 + 0.1 * r());
      },
      // Six in ten are nearly white, two in ten have any hue, the rest are a cool grey.
      color(c) {
        const k = r();
        if (k < 0.6) c.setHSL(0.12, 0.08, 0.86);
        else if (k < 0.8) c.setHSL(r(), 0.45, 0.6);
        else c.setHSL(0.6, 0.05, 0.7);
      },
    },
    {
      // Drink cans, some of them crushed
      count: 45,
      more: 6,
      pick: either(0.5, 0.9),
      shape: can(),
      look: { roughness: 0.35, metalness: 0.65 },
      // A crushed can is flattened to 0.55 of its height, and its middle must come down by as
      // much, from 33 to 18 mm, or it would float. The scale follows `lying`, which would
      // overwrite it.
      place(o, at) {
        const crushed = r() < 0.35;
        lying(r, o, at, 0.033 * (crushed ? 0.55 : 1));
        if (crushed) o.scale.set(0.8, 0.55, 1);
      },
      color: (c) => c.set(CANS[Math.floor(CANS.length * r())]),
      shadow: true,
    },
    {
      // Paper cups
      count: 28,
      more: 4,
      pick: () => walkPt(0.9),
      shape: new CylinderGeometry(0.042, 0.03, 0.11, 12, 1, true).rotateZ(Math.PI / 2),
      look: { side: DoubleSide },
      // Lies on its side: the shape was turned along x, and 36 mm is the mean of its two radii.
      place: (o, at) => lying(r, o, at, 0.036),
      color: either2(0.6, '#ece6da', '#7a5232'),
      shadow: true,
    },
    {
      // Plastic bottles
      count: 22,
      more: 4,
      pick: either(0.5, 0.9),
      shape: bottle(),
      look: { color: '#cfe0e6', transparent: true, opacity: 0.6, roughness: 0.15 },
      // The instance's colour is multiplied with the one in `look`, so the bottles come out darker
      // than the colours given here.
      place: (o, at) => lying(r, o, at, 0.03),
      color: either2(0.7, '#d6e6ea', '#7fae8a'),
    },
    {
      // Bags of take-away food
      count: 16,
      more: 3,
      pick: () => walkPt(0.9),
      shape: bag(),
      look: { flatShading: true },
      // The size varies but the height of the middle does not, so larger bags sink in a little
      // deeper.
      place(o, at) {
        lying(r, o, at, 0.035, 0.8 + 0.4 * r());
        o.rotation.z = tilt(0.3);
      },
      color: either2(0.7, '#a07a52', '#d8d2c4'),
      shadow: true,
    },
    {
      // Dried chewing gum
      count: 1100,
      pick: () => walkPt(0.2),
      shape: new CircleGeometry(1, 7).rotateX(-Math.PI / 2),
      look: FLAT,
      // Thickness does not matter on a flat disc; the two different scales make it oval.
      place(o, at) {
        lying(r, o, at, 0.002);
        const s = 0.008 + 0.012 * r();
        o.scale.set(s * (0.8 + 0.5 * r()), 1, s);
      },
      color: (c) => c.setHSL(0.08, 0.05, 0.16 + 0.12 * r()),
    },
    {
      // Dry leaves
      count: 900,
      // Without trees `underTree` finds nothing, and only the quarter meant for the gutters is
      // left.
      pick: () => (r() < 0.25 ? gutterPt() : underTree()),
      shape: leafShape(),
      look: { side: DoubleSide, ...FLAT },
      // Does without `lying`: the places for leaves are already a few millimetres above the
      // ground, and leaves also tilt about x and z.
      place(o, { x, y, z }) {
        o.position.set(x, y, z);
        o.rotation.set(tilt(0.2), 6.283 * r(), tilt(0.2));
        o.scale.setScalar(0.045 + 0.04 * r());
      },
      // Brown for 45 %, yellowish for 35 % and a dull green for the rest.
      color(c) {
        const k = r();
        if (k < 0.45) c.setHSL(0.07 + 0.03 * r(), 0.45, 0.28 + 0.1 * r());
        else if (k < 0.8) c.setHSL(0.1 + 0.03 * r(), 0.55, 0.4 + 0.1 * r());
        else c.setHSL(0.17, 0.35, 0.35);
      },
    },
  ];
}

// Shapes. Long things lie along x.

const ALONG = Math.PI / 2;

/** 1 long: a filter at +x, ash at the other end. */
function butt() {
  // Turned by a negative quarter, which brings the cylinder's top to +x.
  const shape = new CylinderGeometry(0.0042, 0.0042, 1, 6).rotateZ(-ALONG);
  const { position } = shape.attributes;
  const colors = new Float32Array(3 * position.count);
  // The cylinder has corners at its two ends only, so the sign of x tells which end a corner
  // belongs to, and the colours blend in between.
  for (let i = 0; i < position.count; i++)
    colors.set(position.getX(i) > 0 ? [0.78, 0.55, 0.3] : [0.93, 0.92, 0.88], 3 * i);
  shape.setAttribute('color', new BufferAttribute(colors, 3));
  return shape;
}

function crumpled() {
  const r = rng(9);
  // One factor for all three axes moves a corner straight in or out, to between 0.7 and 1.2 of the
  // radius. `dented` gives the same factor to all copies of a corner, so the faces do not come
  // apart.
  return dented(new IcosahedronGeometry(1, 1), () => {
    const k = 0.7 + 0.5 * r();
    return { x: k, y: k, z: k };
  });
}

/** 12.2 cm long, with the narrower ends of a can. */
const can = () =>
  lathe([[0, -0.055], [0.024, -0.061], [0.033, -0.051], [0.033, 0.047], [0.026, 0.061], [0, 0.057]], 12, 0.002) // biome-ignore format: points
    .rotateZ(ALONG);

/**
 * The body reaches from -0.1 to 0.1 and the neck from there to 0.16. Merged, they are one shape,
 * as a batch needs.
 */
const bottle = () =>
  mergeGeometries([
    new CylinderGeometry(0.032, 0.032, 0.2, 10),
    new CylinderGeometry(0.012, 0.03, 0.06, 10).translate(0, 0.13, 0),
  ]).rotateZ(ALONG);

/**
 * Two segments a side give corners in the middle of edges and faces, so the sides buckle too. The
 * factors multiply, so a coordinate of zero stays there: the middle of a face moves only in or
 * out.
 */
function bag() {
  const r = rng(31);
  const shape = new BoxGeometry(0.15, 0.09, 0.22, 2, 2, 2);
  return dented(shape, () => ({ x: 0.8 + 0.35 * r(), y: 0.6 + 0.6 * r(), z: 0.8 + 0.3 * r() }));
}
