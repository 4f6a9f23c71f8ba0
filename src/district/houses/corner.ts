// The tenement at the street's corner by a canal bridge: a café below, four floors with balconies, a turret with a
// pointed helmet and a mansard roof. One mesh for each material.
import {
  BufferGeometry,
  ConeGeometry,
  Float32BufferAttribute,
  Group,
  Matrix4,
  Mesh,
  MeshStandardMaterial,
  type MeshStandardMaterialParameters,
  SphereGeometry,
  type Texture,
} from 'three';
import { parkMiller } from '../../core/rng';
import { ownTile } from '../../room/tiling';
import type { LitMaterial } from '../types';
import { buildFloors } from './corner-floors';
import { buildGround } from './corner-ground';
import { CORNER, KEYS, type Key, Pieces, SK, TOP, TURRET } from './corner-pieces';

export { CORNER };

export interface CornerOptions {
  world: Group;
  /** Where the street's front meets the canal's. */
  x0: number;
  z0: number;
  /** -1 for the mirror image across the street. */
  fz?: 1 | -1;
  wall?: string;
  trim?: string;
  plinth?: string;
  maps?: { plaster?: Texture; plasterN?: Texture; brick?: Texture; wood?: Texture };
  /** Receives the material of the windows that glow in the evening. */
  lit?: LitMaterial[];
}

const SHADOWLESS = new Set<Key>(['glass', 'lit', 'shopG', 'iron']);
const BOARD = 0.13;

/**
 * Pieces are laid out with the corner at the origin, the house reaching to +x and -z; the group's
 * position and scale then put it into the world. Apart from that scale, fz decides the seed, the
 * awning's colour and the boards' places.
 */
export function buildCorner(options: CornerOptions) {
  const { world, x0, z0, fz = 1, lit = [] } = options;
  const pieces = new Pieces();
  // Both fronts share this one generator, street first, so a draw added to the first changes what
  // the second gets. The mirror image has its own seed.
  const r = parkMiller(fz === 1 ? 11 : 29);
  const { W, D } = CORNER;
  // The core stops SK short of both fronts, from x = SK to W and from z = -SK to -D, and leaves
  // that depth to the fronts' own pieces.
  pieces.box('wall', W - SK, TOP, D - SK, (W + SK) / 2, TOP / 2, -(D + SK) / 2);
  for (const front of [pieces.street, pieces.canal]) {
    buildGround(pieces, front);
    buildFloors(pieces, front, r);
  }
  buildRoof(pieces);

  const root = new Group();
  root.name = 'kamienica-narozna';
  root.position.set(x0, 0, z0);
  root.scale.z = fz;
  const materials = makeMaterials(options);
  for (const key of KEYS) {
    const geometry = pieces.build(key);
    if (!geometry) continue;
    const mesh = new Mesh(geometry, materials[key]);
    mesh.castShadow = !SHADOWLESS.has(key);
    mesh.receiveShadow = true;
    root.add(mesh);
  }
  // Frozen once position and scale are set: whoever moves the house later must call updateMatrix
  // again.
  root.traverse((o) => {
    o.updateMatrix();
    o.matrixAutoUpdate = false;
  });
  world.add(root);
  // Each house makes its own material, so its windows can glow apart from the other's;
  // emissiveIntensity starts at 0, which is dark.
  lit.push(materials.lit);

  // With z0 = 5 the street's board hangs at z 5.13, or at 4.87 and turned by half a circle in the
  // mirror image. The canal's keeps its angle, because x is not mirrored.
  return {
    root,
    /** Where boards hang; outside the mirrored group, or their texts would be mirrored too. */
    signs: {
      street: { x: x0 + 7.35, y: 3.98, z: z0 + BOARD * fz, ry: fz === 1 ? 0 : Math.PI },
      canal: { x: x0 - BOARD, y: 3.98, z: z0 - 7.85 * fz, ry: -Math.PI / 2 },
    },
  };
}

function makeMaterials(options: CornerOptions): Record<Key, MeshStandardMaterial> {
  const { fz = 1, wall = '#d6ad7c', trim = '#f1e8d6', plinth = '#d9cdb5', maps = {} } = options;
  const make = (color: string, roughness = 0.85, metalness = 0, more: MeshStandardMaterialParameters = {}) =>
    new MeshStandardMaterial({ color, roughness, metalness, ...more });
  const map = ownTile(maps.plaster);
  return {
    wall: make(wall, 0.85, 0, { map, normalMap: ownTile(maps.plasterN) }),
    trim: make(trim, 0.75, 0, { map }),
    plinth: make(plinth, 0.9, 0, { map }),
    joint: make('#6f6556', 0.95),
    frame: make('#f6f3ec', 0.5),
    shopF: make('#1f3b33', 0.45, 0.2),
    glass: make('#24323d', 0.12, 0.55),
    lit: make('#2a3540', 0.15, 0.4, { emissive: '#ffd49a', emissiveIntensity: 0 }),
    shopG: make('#1c272b', 0.06, 0.6, { emissive: '#ffcf8a', emissiveIntensity: 0.03 }),
    iron: make('#23272a', 0.45, 0.6),
    roof: make('#4c5257', 0.55, 0.35),
    zinc: make('#6f8a86', 0.4, 0.5),
    brick: make('#8c4a36', 0.85, 0, { map: ownTile(maps.brick) }),
    wood: make('#5a3522', 0.6, 0, { map: ownTile(maps.wood) }),
    awn: make(fz === 1 ? '#2f6b4f' : '#8c2f2c', 0.9),
  };
}

function buildRoof(pieces: Pieces) {
  const { W, D } = CORNER;
  pieces.add('roof', frustum(W, D, 1.6, TOP + 0.22, TOP + 2.7));

  // The turret's middle lies equally far from both fronts, and its windows and their trim sit on
  // the two faces that look to street and canal.
  const [x, z] = [TURRET, -TURRET];
  pieces.box('wall', 3, 3.2, 3, x, TOP + 1.7, z);
  pieces.box('glass', 1, 1.6, 0.04, x, TOP + 1.8, z + 1.5);
  pieces.box('glass', 0.04, 1.6, 1, x - 1.5, TOP + 1.8, z);
  pieces.box('trim', 1.3, 0.12, 0.14, x, TOP + 2.65, z + 1.5);
  pieces.box('trim', 0.14, 0.12, 1.3, x - 1.5, TOP + 2.65, z);
  pieces.box('trim', 3.4, 0.2, 3.4, x, TOP + 3.35, z);
  const place = (y: number) => new Matrix4().makeTranslation(x, y, z);
  // A cone of four segments is a pyramid whose radius reaches its corners. Turned by an eighth of
  // a circle it lines up with the turret; its sides are 2.304 * √2 = 3.26 long, just inside the
  // slab of 3.4, and its foot at 5.55 - 2.1 = 3.45 meets the slab's top.
  pieces.add('zinc', new ConeGeometry(2.304, 4.2, 4).rotateY(Math.PI / 4), place(TOP + 5.55));
  pieces.box('iron', 0.06, 1.1, 0.06, x, TOP + 8, z);
  pieces.add('zinc', new SphereGeometry(0.14, 12, 8), place(TOP + 7.6));

  for (const [cx, cz] of [
    [W - 1.4, -D + 1.5],
    [0.55 * W, -D + 1.2],
    [W - 1.2, -4.5],
  ]) {
    // From 2.4 to 4.4 above TOP, so the foot is sunk 0.3 into the roof, which ends at 2.7.
    pieces.box('brick', 0.7, 2, 0.9, cx, TOP + 3.4, cz);
    pieces.box('trim', 0.82, 0.12, 1.02, cx, TOP + 4.45, cz);
  }
  // Behind the fronts' skin, whose stones and joints end flush with the neighbour.
  pieces.box('wall', SK, TOP + 1.2, D - SK, W - SK / 2, (TOP + 1.2) / 2, -(D + SK) / 2);
}

/** Its faces to the street and the canal lean back by `lean`; the others stand upright. */
function frustum(W: number, D: number, lean: number, y0: number, y1: number) {
  const low = [
    [0, y0, 0],
    [W, y0, 0],
    [W, y0, -D],
    [0, y0, -D],
  ];
  const high = [
    [lean, y1, -lean],
    [W, y1, -lean],
    [W, y1, -D],
    [lean, y1, -D],
  ];
  // Corners go counterclockwise as seen from outside, which makes the faces look outward; the
  // bottom is reversed for the same reason.
  const sides = [0, 1, 2, 3].map((i) => [low[i], low[(i + 1) % 4], high[(i + 1) % 4], high[i]]);
  const quads = [...sides, high, [...low].reverse()];
  const geometry = new BufferGeometry();
  geometry.setAttribute('position', new Float32BufferAttribute(quads.flat(2), 3));
  geometry.setAttribute('uv', new Float32BufferAttribute(new Float32Array(2 * 4 * quads.length), 2));
  // Each quad has four vertices of its own, so the normals computed below stay flat and the edges
  // sharp. Quad 1 gives 4, 5, 6 and 4, 6, 7.
  geometry.setIndex(quads.flatMap((_, i) => [0, 1, 2, 0, 2, 3].map((k) => 4 * i + k)));
  geometry.computeVertexNormals();
  return geometry;
}
