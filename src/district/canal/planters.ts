// Wooden boxes with flowers along the canal.
import {
  BufferAttribute,
  BufferGeometry,
  type Group,
  IcosahedronGeometry,
  type Material,
  Matrix4,
  type MeshStandardMaterial,
  Vector3,
} from 'three';
import { lookalike } from '../../room/lookalike';
import { type PlainMesh, Solid } from '../../room/solid';
import { Works } from '../building/works';
import { CURB, rng } from '../frame';
import { many } from '../many';
import type { Site } from '../site';

const BOX = { w: 0.6, h: 0.5, l: 1.6 };
const WOOD = { color: '#8a7156', roughness: 0.85 };
const SOIL = { color: '#1f160f', roughness: 1 };
const LEAF = { color: '#47642f', roughness: 0.9 };
/**
 * Stays white: the flowers' colours are handed to `many` separately, one per matrix.
 */
const PETAL = { color: '#ffffff', roughness: 0.8 };
const SHADY = { color: '#26381c', roughness: 0.9 };
const HEART = { color: '#e0b23c', roughness: 0.9 };
const FLOWERS = ['#b8434e', '#d9c24a', '#e8e4dc', '#8a5ab0', '#d97a3a'];

/** By pairs, one on the west walk and one on the east walk: between the trees, lamps and bicycles there. */
const PAIRS = [[-46, -40], [-34.2, -29.5], [-7, -1], [22.8, 32], [39, 45], [52, 58]] as const; // biome-ignore format: pairs

export const PLANTERS: readonly (readonly [x: number, z: number])[] = PAIRS.flatMap(([west, east]) => [
  [38.85, west] as const,
  [48.65, east] as const,
]);

/**
 * First collects the matrices of all planters, then makes instances of one crate, one clump and
 * one flower from them, so another planter costs matrices and a collider but no new geometry.
 */
export function planters({ colliders, world }: Pick<Site, 'colliders' | 'world'>) {
  // A fixed seed, so the planting is the same each time. Every planter takes the same number of
  // draws; one more draw, or a pair put in between, changes all that come after it.
  const r = rng(77);
  const boxes: Matrix4[] = [];
  const clumps: Matrix4[] = [];
  const flowers: Matrix4[] = [];
  const colors: string[] = [];
  for (const [x, z] of PLANTERS) {
    boxes.push(new Matrix4().makeTranslation(x, CURB, z));
    for (let i = 0; i < 9; i++) {
      const size = 0.16 + 0.08 * r();
      // At most 0.15 off the middle across the box and 0.65 along it, within its half sizes of 0.3
      // and 0.8.
      const at = [x + (r() - 0.5) * 0.3, 0.68, z + (r() - 0.5) * 1.3] as const;
      // `setPosition` overwrites the translation alone, so the place is not scaled with the clump.
      clumps.push(
        new Matrix4()
          .makeRotationY(i)
          .scale(scale.setScalar(size))
          .setPosition(...at),
      );
    }
    for (let i = 0; i < 14; i++) {
      // Pushed in step with `flowers`: the colour at an index belongs to the matrix at the same
      // index.
      colors.push(FLOWERS[Math.floor(r() * FLOWERS.length)]);
      const at = [x + (r() - 0.5) * 0.35, 0.78 + 0.08 * r(), z + (r() - 0.5) * 1.35] as const;
      flowers.push(new Matrix4().makeRotationY(i).setPosition(...at));
    }
    // The collider ends at the rim; the flowers above it do not count.
    const y1 = CURB + BOX.h;
    colliders.push({ x0: x - BOX.w / 2, x1: x + BOX.w / 2, z0: z - BOX.l / 2, z1: z + BOX.l / 2, y1 });
  }
  for (const box of crate().children) world.add(many(apart(box as PlainMesh), boxes));
  world.add(many(apart(clump()), clumps), many(apart(flower()), flowers, colors));
}

/**
 * From a shared material to its copy for instances. It outlives a call, so a material met again
 * gets the copy it already has.
 */
const copies = new Map<Material, MeshStandardMaterial>();

/** Instances have a shader of their own: with a material that others wear, too, it would change to and fro all the time. */
function apart(mesh: PlainMesh): PlainMesh {
  const copy = copies.get(mesh.material) ?? lookalike(mesh.material);
  copies.set(mesh.material, copy);
  mesh.material = copy;
  return mesh;
}

const scale = new Vector3();

/** Three boards high between corner posts, filled with soil, standing on its origin. */
function crate(): Group {
  const works = new Works();
  // (0.5 - 0.02) / 3 gives 0.16 per board. Each is 8 mm lower than that for the joint, and the
  // lowest starts 2 cm above the ground.
  const high = (BOX.h - 0.02) / 3;
  for (const side of [-1, 1]) {
    // One sign serves both axes: each turn builds one long wall at x and one short wall at z. The
    // posts take both ends of that x, which makes four corners after two turns.
    const [x, z] = [side * (BOX.w / 2 - 0.03), side * (BOX.l / 2 - 0.03)];
    for (let i = 0; i < 3; i++) {
      works.wood(0.03, high - 0.008, BOX.l - 0.06, x, 0.02 + i * high, 0, WOOD);
      works.wood(BOX.w - 0.1, high - 0.008, 0.03, 0, 0.02 + i * high, z, WOOD);
    }
    for (const end of [-1, 1]) works.wood(0.06, BOX.h, 0.06, x, 0, end * z, WOOD);
  }
  // The soil's top is at 0.46, 4 cm below the posts' tops. It goes in as wood, too, so the crate
  // stays a single mesh.
  works.wood(BOX.w - 0.1, 0.02, BOX.l - 0.1, 0, 0.44, 0, SOIL);
  return works.done(true);
}

function clump() {
  // A dark core behind the leaves, so that one sees shade between them rather than through the
  // clump.
  const core = new IcosahedronGeometry(0.8, 0).scale(1, 0.7, 1);
  return new Solid().add(core, SHADY).add(foliage(), LEAF).mesh();
}

function flower() {
  const heart = new IcosahedronGeometry(0.02, 0).translate(0, 0.01, 0);
  return new Solid().add(blossom(), PETAL).add(heart, HEART).mesh(undefined, false);
}

/** Leaves around a clump of radius 1, flattened like the clump. */
function foliage(): BufferGeometry {
  const leaves = new Leaves();
  const count = 34;
  for (let i = 0; i < count; i++) {
    // Runs from 0.98 down to about -0.23, a little below the middle. It has to stay within -1 and
    // 1, or the root below gives NaN.
    const up = 0.98 - (1.25 * i) / count;
    // 2.4 radians is close to the golden angle, so leaves that follow each other do not line up in
    // columns.
    const turn = 2.4 * i;
    const flat = Math.sqrt(1 - up * up);
    out.set(flat * Math.cos(turn), up, flat * Math.sin(turn));
    from.copy(out).multiplyScalar(0.7);
    // The same flattening as the core's, so that the leaves start near its surface.
    from.y *= 0.7;
    way.set(out.x, 0.35 * up + 0.12 * Math.sin(5 * i), out.z).normalize();
    leaves.add(from, way, out, 0.5 + 0.15 * Math.sin(3 * i), 0.15);
  }
  return leaves.geometry();
}

/** Six petals around the origin, open to the sky. */
function blossom(): BufferGeometry {
  const petals = new Leaves();
  // Needed, since `from` is shared and still holds the last leaf's base after `foliage`.
  from.set(0, 0, 0);
  for (let i = 0; i < 6; i++) {
    const a = (i * Math.PI) / 3;
    way.set(Math.cos(a), 0.35, Math.sin(a)).normalize();
    petals.add(from, way, UP, 0.06, 0.028);
  }
  return petals.geometry();
}

const UP = new Vector3(0, 1, 0);
/**
 * Scratch vectors, overwritten with each leaf. That works because `Leaves.add` stores plain
 * numbers and keeps no reference to them.
 */
const out = new Vector3();
const from = new Vector3();
const way = new Vector3();
const side = new Vector3();
const normal = new Vector3();

/** Pointed leaves, folded along their middle; lit as if they were part of a round shape. */
class Leaves {
  private readonly points: number[] = [];
  private readonly normals: number[] = [];

  /**
   * `along` must have length 1 and must not be vertical: its cross product with `UP` would be
   * zero, and the leaf would have no width.
   */
  add(base: Vector3, along: Vector3, facing: Vector3, long: number, half: number) {
    side.crossVectors(along, UP).normalize();
    normal.copy(facing).add(UP).normalize();
    // `s` runs from base to tip, `w` from -1 to 1 across. `side` is always level, so y needs no
    // share of the width.
    const at = (s: number, w: number, sink = 0) => [
      base.x + along.x * s * long + side.x * w * half,
      base.y + along.y * s * long - sink,
      base.z + along.z * s * long + side.z * w * half,
    ];
    // The tip sinks by a fifth of the length: a leaf 0.5 long ends 0.1 lower than its direction
    // says.
    const [start, left, right, tip] = [at(0, 0), at(0.5, -1), at(0.5, 1), at(1, 0, 0.2 * long)];
    // Two triangles that share the edge from start to tip, which is the fold. Their winding turns
    // the front upwards; another order of points would turn it down.
    for (const p of [start, tip, left, start, right, tip]) {
      this.points.push(...p);
      this.normals.push(normal.x, normal.y, normal.z);
    }
  }

  geometry() {
    const g = new BufferGeometry();
    g.setAttribute('position', new BufferAttribute(new Float32Array(this.points), 3));
    // Six vertices per leaf and no index, so both arrays must grow by three numbers per vertex.
    g.setAttribute('normal', new BufferAttribute(new Float32Array(this.normals), 3));
    return g;
  }
}
