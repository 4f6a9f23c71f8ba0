// People put together from a few facetted shapes: what walks the streets when no character could be loaded.
// One mesh for each of them: every part hangs from one joint and carries its colour in its vertices.
import {
  Bone,
  BoxGeometry,
  type BufferGeometry,
  Color,
  ConeGeometry,
  CylinderGeometry,
  Float32BufferAttribute,
  Group,
  IcosahedronGeometry,
  Matrix4,
  MeshStandardMaterial,
  Skeleton,
  SkinnedMesh,
  SphereGeometry,
  Uint8BufferAttribute,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { lazy, once } from '../../room/lazy';
import { R, rng } from '../frame';
import type { PedRecord } from '../types';

const SKIN = ['#f1c9a5', '#d9a47c', '#a86f4c', '#6e4630', '#f6d8bf', '#c68b62'];
const HAIR = ['#2b1d14', '#5a3a22', '#c9a35b', '#151515', '#8a3b22', '#b9b4ad', '#2d6b5f'];
const PANTS = ['#2e3a55', '#1f1f22', '#5b4a3a', '#6b6f4a', '#3c5d7a', '#7a2f2f', '#c8b28a'];
const SHIRTS =
  '#e85d4a #f2b134 #3fa7d6 #59c27a #a46cd6 #f07fb0 #f4efe6 #2fb3a0 #ff8a3d #4a6fe3 #c9e265 #e04f7a'.split(
    ' ',
  );

/** Limbs hang from their joint. */
const limb = (top: number, bottom: number, long: number, hang: number) =>
  new CylinderGeometry(top, bottom, long, 6, 2).translate(0, -hang, 0);

/**
 * The number before the seed is the full play of a corner: 0.025 moves it by at most 0.0125 either
 * way along each axis. Each facetted shape has its own seed, so that no two are dented by the same
 * draws.
 */
const PG = lazy({
  torso: () => facet(new CylinderGeometry(0.23, 0.17, 0.6, 7, 2).scale(1, 1, 0.62), 0.025, 1),
  hips: () => facet(new CylinderGeometry(0.18, 0.17, 0.2, 7, 2).scale(1, 1, 0.7), 0.02, 2),
  neck: () => flat(new CylinderGeometry(0.05, 0.06, 0.1, 5, 2)),
  // The cylinder is 0.44 long and moved down by half of that, so it reaches from the joint at 0 to
  // -0.44, just where `facetedFigure` sets the knee. Whoever changes a limb's length must move the
  // next joint too.
  thigh: () => facet(limb(0.085, 0.065, 0.44, 0.22), 0.015, 3),
  shin: () => facet(limb(0.065, 0.045, 0.42, 0.21), 0.012, 4),
  shoe: () => facet(new BoxGeometry(0.12, 0.08, 0.26, 2, 1, 2), 0.02, 5),
  upper: () => facet(limb(0.058, 0.048, 0.3, 0.15), 0.01, 6),
  fore: () => facet(limb(0.046, 0.035, 0.28, 0.14), 0.01, 7),
  hand: () => facet(new IcosahedronGeometry(0.05, 0), 0.01, 8),
  head: () => facet(new IcosahedronGeometry(0.125, 1).scale(0.85, 1.12, 0.95), 0.025, 9),
  // A cone points up; the quarter turn makes it point to +Z, the way the figure faces.
  nose: () => flat(new ConeGeometry(0.025, 0.06, 4).rotateX(Math.PI / 2)),
  // 1.6 is a little more than a quarter turn, so the hair reaches just below the middle of the
  // sphere.
  hair: () => facet(new SphereGeometry(0.122, 7, 5, 0, Math.PI * 2, 0, 1.6).scale(0.9, 1.05, 1), 0.02, 10),
  cap: () => facet(new CylinderGeometry(0.12, 0.12, 0.07, 7, 2), 0.01, 11),
  brim: () => flat(new BoxGeometry(0.2, 0.015, 0.12)),
  bag: () => facet(new BoxGeometry(0.28, 0.34, 0.12, 1, 2, 1), 0.02, 12),
});

const material = once(
  () => new MeshStandardMaterial({ vertexColors: true, roughness: 0.8, flatShading: true }),
);

/**
 * Without an index each triangle has its own three corners, so the normals come out one per face
 * and the edges stay hard.
 */
function flat(geometry: BufferGeometry): BufferGeometry {
  const loose = geometry.index ? geometry.toNonIndexed() : geometry;
  loose.computeVertexNormals();
  return loose;
}

/** Moves every corner by up to half the amount, its copies in all triangles alike, so that no gap opens. */
export function facet(geometry: BufferGeometry, amount: number, seed: number): BufferGeometry {
  const loose = geometry.index ? geometry.toNonIndexed() : geometry;
  const random = rng(seed);
  const at = loose.getAttribute('position');
  const shifts = new Map<string, number[]>();
  for (let i = 0; i < at.count; i++) {
    // Copies of a corner can differ by rounding, as where a cylinder closes: 0.12341 and 0.12339
    // both become 0.123 and find the same shift.
    const corner = [at.getX(i), at.getY(i), at.getZ(i)];
    // Adding 0 makes one number of 0 and -0.
    const key = corner.map((value) => (Math.round(value * 1000) + 0) / 1000).join();
    let shift = shifts.get(key);
    if (!shift) {
      shift = corner.map(() => (random() - 0.5) * amount);
      shifts.set(key, shift);
    }
    at.setXYZ(i, corner[0] + shift[0], corner[1] + shift[1], corner[2] + shift[2]);
  }
  // Must follow the moving, as the old normals no longer fit the faces.
  loose.computeVertexNormals();
  return loose;
}

type Figure = Pick<PedRecord, 'o' | 'body' | 'head'> & Required<Pick<PedRecord, 'L' | 'Rl' | 'AL' | 'AR'>>;

export function facetedFigure(i: number): Figure {
  // For `i` 4 this is 20 plus 0, 1 or 2, which modulo 12 shirts gives number 8, 9 or 10. Skin,
  // hair and trousers depend on `i` alone.
  const shirt = SHIRTS[(5 * i + Math.floor(3 * R())) % SHIRTS.length];
  const skin = SKIN[i % SKIN.length];
  const pants = PANTS[(3 * i) % PANTS.length];
  const shoes = R() < 0.4 ? '#f2f0ea' : '#26221f';
  const w = 0.9 + 0.3 * R();

  const puppet = new Puppet();
  // The trunk's joint stands at the origin, so the heights of what hangs from it are heights above
  // the figure's feet.
  const trunk = puppet.joint(null, 0, 0);
  puppet.put(trunk, PG.hips, pants, { y: 0.94, w });
  puppet.put(trunk, PG.torso, shirt, { y: 1.3, w });
  puppet.put(trunk, PG.neck, skin, { y: 1.63 });

  // The neck is 0.1 long around 1.63 and so ends at 1.68, where the head turns.
  const head = puppet.joint(trunk, 0, 1.68);
  puppet.put(head, PG.head, skin, { y: 0.1 });
  puppet.put(head, PG.nose, skin, { y: 0.09, z: 0.115 });
  puppet.put(head, PG.hair, HAIR[(5 * i) % HAIR.length], { y: 0.13, z: -0.015 });
  if (R() < 0.3) {
    puppet.put(head, PG.cap, SHIRTS[(7 * i) % SHIRTS.length], { y: 0.22 });
    puppet.put(head, PG.brim, '#222', { y: 0.195, z: 0.1 });
  }
  if (R() < 0.3) puppet.put(trunk, PG.bag, '#5a4632', { y: 1.3, z: -0.16 });

  // Side -1 comes first and goes to `L`. The knee is placed relative to the hip: 0.9 - 0.44 puts
  // it at 0.46.
  const [L, Rl] = [-1, 1].map((side) => {
    const hip = puppet.joint(trunk, 0.09 * side, 0.9);
    puppet.put(hip, PG.thigh, pants);
    const knee = puppet.joint(hip, 0, -0.44);
    puppet.put(knee, PG.shin, pants);
    puppet.put(knee, PG.shoe, shoes, { y: -0.44, z: 0.05 });
    return { hip, knee };
  });

  const sleeve = R() < 0.5 ? skin : shirt;
  const [AL, AR] = [-1, 1].map((side) => {
    // The torso's top has the radius 0.23 and is widened by `w`, so the shoulder stays at its edge
    // for every build. The tilt of about 0.08 radians spreads both arms slightly outwards.
    const sh = puppet.joint(trunk, 0.23 * w * side, 1.56, 0.35 * 0.23 * side);
    puppet.put(sh, PG.upper, shirt);
    const el = puppet.joint(sh, 0, -0.3);
    puppet.put(el, PG.fore, sleeve);
    puppet.put(el, PG.hand, skin, { y: -0.31 });
    return { sh, el };
  });

  const body = new Group();
  body.add(puppet.finish(trunk));
  const o = new Group();
  o.add(body);
  // Width lies between 0.9 and 1.08, and height varies by another 5 per cent either way, so from
  // about 0.855 to 1.134.
  const s = 0.9 + 0.18 * R();
  o.scale.set(s, s * (0.95 + 0.1 * R()), s);
  return { o, body, head, L, Rl, AL, AR };
}

interface Place {
  y?: number;
  z?: number;
  /** Widens the part. */
  w?: number;
}

/** Joints, and the parts that hang stiffly from them. */
class Puppet {
  /**
   * A joint's place in this array is the bone number written into the vertices, and the skeleton
   * is built from the same array; its order must not change in between.
   */
  private readonly joints: Bone[] = [];
  private readonly parts: BufferGeometry[] = [];

  joint(parent: Bone | null, x: number, y: number, tilt = 0): Bone {
    const joint = new Bone();
    joint.position.set(x, y, 0);
    joint.rotation.z = tilt;
    parent?.add(joint);
    // `put` reads the joint's world matrix straight away, long before anything is drawn, so it is
    // brought up to date here, parents included.
    joint.updateWorldMatrix(true, false);
    this.joints.push(joint);
    return joint;
  }

  put(joint: Bone, shape: BufferGeometry, colour: string, { y = 0, z = 0, w = 1 }: Place = {}) {
    // A copy, so that `shape` itself keeps its place and size for the other leg or the next
    // figure.
    const part = shape.clone();
    part.deleteAttribute('uv');
    // Widening and shifting come first, in the joint's own frame; the joint's matrix then carries
    // the part to where it belongs on the standing figure.
    part.applyMatrix4(at.makeScale(w, 1, 1).setPosition(0, y, z).premultiply(joint.matrixWorld));
    const { count } = part.getAttribute('position');
    const { r, g, b } = new Color(colour);
    const colours = Array.from({ length: count }, () => [r, g, b]).flat();
    const index = this.joints.indexOf(joint);
    const indices = Array.from({ length: count }, () => [index, 0, 0, 0]).flat();
    // All the weight is on one joint, so a part moves stiffly and never bends.
    const weights = Array.from({ length: count }, () => [1, 0, 0, 0]).flat();
    part.setAttribute('color', new Float32BufferAttribute(colours, 3));
    part.setAttribute('skinIndex', new Uint8BufferAttribute(indices, 4));
    part.setAttribute('skinWeight', new Float32BufferAttribute(weights, 4));
    this.parts.push(part);
  }

  finish(trunk: Bone): SkinnedMesh {
    // Merging needs parts that agree in their attributes and in having no index. `flat` and
    // `facet` take the index away, and `put` gives each part the same attributes.
    const mesh = new SkinnedMesh(mergeGeometries(this.parts), material());
    mesh.add(trunk);
    // Binding takes the joints' present pose as the one the vertices were made in, so it must come
    // before anything moves a joint.
    mesh.bind(new Skeleton(this.joints));
    mesh.castShadow = true;
    // The bounds of a skinned mesh do not follow its bones by themselves, and a moving figure
    // could vanish at the edge of the picture.
    mesh.frustumCulled = false;
    return mesh;
  }
}

/**
 * Scratch for `put`, which is done with it before it returns.
 */
const at = new Matrix4();
