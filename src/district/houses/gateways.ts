// Two passages under the houses lead to the footbridge over the canal. They stay open: the houses beside them block
// walking, nothing here does but the door at the end of the far one. And a wall closes a gap between two rows.
import { BoxGeometry, Matrix4, Mesh, MeshBasicMaterial } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { type Batch, ON_WALL, SIDE } from '../facade/batch';
import type { FacadeMaterials } from '../facade/materials';
import { doorLeaf, windowAt } from '../facade/parts';
import { rng } from '../frame';
import { BRIDGES, PASSAGES } from '../layout';
import type { Site } from '../site';

const [Z0, Z1] = BRIDGES.foot;
const Z = (Z0 + Z1) / 2;
const WIDE = Z1 - Z0;
/** Height of the opening, and of the ceiling's underside. */
const OPEN = { height: 3.3, ceiling: 3.1 };
const STOREY = 3;

type Passage = (typeof PASSAGES)[number];

export function createGateways(site: Site, M: FacadeMaterials, batchAt: (x: number, z: number) => Batch) {
  const lamps: BoxGeometry[] = [];
  for (const passage of PASSAGES) {
    const { x0, x1 } = passage;
    build(batchAt(x0, Z), M, passage);
    for (let x = x0 + 2; x < x1 - 1; x += 4) {
      lamps.push(new BoxGeometry(0.5, 0.05, 0.16).translate(x, 3.075, Z));
    }
    if (!passage.open) {
      site.colliders.push({ x0: x1 - 0.3, x1, z0: Z - WIDE / 2, z1: Z + WIDE / 2 });
    }
  }
  closeGap(site, M, batchAt);
  const mesh = new Mesh(mergeGeometries(lamps), new MeshBasicMaterial());
  mesh.matrixAutoUpdate = false;
  // As in the tunnels
  mesh.userData.alwaysLit = true;
  site.streetBulbs.push(mesh);
  site.world.add(mesh);
}

const place = new Matrix4();

function build(B: Batch, M: FacadeMaterials, { x0, x1, paved, top, open }: Passage) {
  const long = x1 - x0;
  const middle = (x0 + x1) / 2;
  B.push();
  B.box(M.brick.brazowa, long, top - OPEN.height, WIDE, middle, OPEN.height, Z);
  B.box(M.roof, long, 0.2, WIDE, middle, top, Z);
  B.box(M.vault, long, 0.2, WIDE - 0.2, middle, OPEN.ceiling, Z, 0, SIDE.bottom);
  for (const side of [-1, 1]) {
    B.box(M.passage, long, OPEN.height, 0.2, middle, 0, Z + side * (WIDE / 2 - 0.1));
    B.box(M.stone, long, 0.55, 0.05, middle, 0, Z + side * (WIDE / 2 - 0.22));
  }
  // Ribs between the lamps
  for (let at = x0; at < x1 - 1; at += 4) {
    const x = Math.max(at, x0 + 0.15);
    for (const side of [-1, 1]) B.box(M.stone, 0.3, OPEN.ceiling, 0.08, x, 0, Z + side * (WIDE / 2 - 0.24));
    B.box(M.stone, 0.3, 0.12, WIDE - 0.4, x, OPEN.ceiling - 0.12, Z);
  }
  B.pop();
  sideDoor(B, M, x0 + 2);

  const r = rng(x0);
  const fronts = [[x0, -Math.PI / 2], [x1, Math.PI / 2]] as const; // biome-ignore format: a pair of ends
  for (const [x, ry] of fronts) {
    B.push(place.makeRotationY(ry).setPosition(x, 0, Z));
    // Its lintel hides the ceiling's end.
    B.box(M.stone, WIDE, 0.5, 0.08, 0, OPEN.ceiling, 0.03);
    for (let y = OPEN.height + 1.1; y + 2 < top; y += STOREY) {
      windowAt(B, M, r, 0, y, 1.1, 1.75, { cols: 2, rows: 1, transom: 0.5, tcols: 2 });
    }
    B.box(M.trim, WIDE, 0.22, 0.2, 0, top - 0.1, 0.05);
    B.pop();
  }
  if (open) return;
  // At the far end somebody's back door, a step below the pavement
  B.push();
  B.box(M.stone, x1 - paved, 0.02, WIDE, (paved + x1) / 2, 0, Z, 0, SIDE.top);
  B.pop();
  B.push(place.makeRotationY(-Math.PI / 2).setPosition(x1 - 0.2, 0, Z));
  B.box(M.passage, WIDE, OPEN.height, 0.2, 0, 0, -0.1, 0, ON_WALL);
  doorLeaf(B, M, M.paint.zielen, 0, 0.04, 1, 2.2);
  B.box(M.stone, 1.4, 0.06, 0.4, 0, 0, 0.2, 0, ON_WALL);
  B.pop();
}

/** To the stairs of the house over the passage. */
function sideDoor(B: Batch, M: FacadeMaterials, x: number) {
  B.push(place.makeTranslation(x, 0, Z - WIDE / 2 + 0.2));
  doorLeaf(B, M, M.paint.zielen, 0, 0.13, 0.9, 2.1);
  for (const side of [-0.5, 0.5]) B.box(M.trim, 0.1, 2.23, 0.1, side, 0, 0.05, 0, ON_WALL);
  B.box(M.trim, 1.1, 0.1, 0.1, 0, 2.23, 0.05, 0, ON_WALL);
  B.pop();
}

/** Beyond the corner of the far bank's two rows there is no city: a wall with a locked gate stands between them. */
const GAP = { x: 59, z: 9.5, wide: 3, high: 3.4 };

function closeGap({ colliders }: Site, M: FacadeMaterials, batchAt: (x: number, z: number) => Batch) {
  const { x, z, wide, high } = GAP;
  const B = batchAt(x, z);
  // Where the main street's far side meets the canal's houses, a hand's breadth is open, too.
  const slit = batchAt(28.1, 20);
  slit.push();
  slit.box(M.stone, 0.3, 12.4, 0.2, 28.1, 0, 20.12);
  slit.pop();

  B.push(place.makeRotationY(-Math.PI / 2).setPosition(x, 0, z));
  B.box(M.brick.brazowa, wide, high, 0.3, 0, 0, -0.15);
  B.box(M.stone, wide, 0.12, 0.42, 0, high, -0.15);
  B.box(M.stone, wide, 0.3, 0.06, 0, 0, 0.02, 0, ON_WALL);
  for (const side of [-1, 1]) {
    doorLeaf(B, M, M.paint.zielen, side * 0.5, 0.14, 0.98, 2.4);
    B.box(M.stone, 0.22, 2.7, 0.12, side * 1.12, 0, 0.04, 0, ON_WALL);
  }
  // A strip covers the gap between the leaves.
  B.box(M.paint.zielen, 0.06, 2.4, 0.04, 0, 0.14, 0.06, 0, ON_WALL);
  B.box(M.stone, 2.46, 0.24, 0.14, 0, 2.56, 0.05, 0, ON_WALL);
  B.pop();
  colliders.push({ x0: x, x1: x + 0.3, z0: z - wide / 2, z1: z + wide / 2 });
}
