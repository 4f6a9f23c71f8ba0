// What one sees of a machine's stock: the pieces on its shelves, and the prices along its plinth.
import {
  InstancedMesh,
  type Material,
  Matrix4,
  type Mesh,
  type MeshStandardMaterial,
  type Object3D,
} from 'three';
import type { VendState } from '../../core/sections';
import type { FurnitureRecord } from '../../core/types';
import { DRINK_IDS, DRINKS, zl } from '../../player/goods/machines';
import type { Furniture } from '../../player/types';
import { capacityOf, countOf, defOf, lanesOf } from './lanes';

const FONT = 'system-ui, sans-serif';

/** What each model shows. */
const drawn = new WeakMap<Object3D, string>();

/** Draws a machine anew when its stock or a price has changed; what is still `coming` is not on the shelf yet. */
export function look(
  { obj, rec }: Furniture,
  priceOf: (id: string) => number,
  coming: (f: FurnitureRecord, lane: number) => number,
) {
  const lanes = lanesOf(rec).map(({ id, n }, lane) => ({ id, n: Math.max(0, n - coming(rec, lane)) }));
  const key = `${lanes.map(({ id, n }) => (n ? `${id}${n}` : '')).join()} ${DRINK_IDS.map(priceOf).join()}`;
  if (drawn.get(obj) === key) return;
  drawn.set(obj, key);
  const items = obj.getObjectByName('vitems');
  if (items) showPieces(items, rec, lanes);
  const strip = obj.getObjectByName('vprice') as Mesh<never, MeshStandardMaterial> | undefined;
  const g = (strip?.userData.cv as HTMLCanvasElement | undefined)?.getContext('2d');
  if (!strip || !g) return;
  writePrices(g, rec, priceOf);
  if (strip.material.map) strip.material.map.needsUpdate = true;
}

const matrix = new Matrix4();

function showPieces(items: Object3D, f: FurnitureRecord, shown: VendState['lanes']) {
  const { geo, mat, lanes } = defOf(f);
  const kinds = new Map<string, InstancedMesh>();
  for (const old of [...items.children] as InstancedMesh[]) {
    if (countOf(f, old.name)) {
      kinds.set(old.name, old);
      old.count = 0;
      continue;
    }
    old.removeFromParent();
    old.dispose();
  }
  shown.forEach(({ id, n }, lane) => {
    if (!id || !n) return;
    let pieces = kinds.get(id);
    if (!pieces) {
      pieces = makePieces(id, geo, mat(id), capacityOf(f));
      kinds.set(id, pieces);
      items.add(pieces);
    }
    const { p, d } = lanes[lane];
    for (let k = 0; k < n; k++) {
      // Nobody turns every can to the front.
      matrix.makeRotationY(((7 * lane + 3 * k) % 5) * 0.25 - 0.5);
      matrix.setPosition(p[0] + k * d[0], p[1] + k * d[1], p[2] + k * d[2]);
      pieces.setMatrixAt(pieces.count++, matrix);
    }
    pieces.instanceMatrix.needsUpdate = true;
    pieces.computeBoundingSphere();
  });
}

function makePieces(id: string, geo: InstancedMesh['geometry'], material: Material[], most: number) {
  const pieces = new InstancedMesh(geo, material, most);
  pieces.name = id;
  pieces.count = 0;
  pieces.receiveShadow = true;
  // The aim finds the machine around them.
  pieces.raycast = () => {};
  pieces.userData.noStyle = pieces.userData.noCollide = true;
  return pieces;
}

function writePrices(g: CanvasRenderingContext2D, f: FurnitureRecord, priceOf: (id: string) => number) {
  const { width, height } = g.canvas;
  g.fillStyle = '#15171a';
  g.fillRect(0, 0, width, height);
  g.textAlign = 'left';
  g.textBaseline = 'alphabetic';
  const column = width / DRINK_IDS.length;
  DRINK_IDS.forEach((id, i) => {
    const { col, short } = DRINKS[id];
    const there = countOf(f, id) > 0;
    const x = i * column;
    g.fillStyle = there ? col : '#4a4d52';
    g.fillRect(x + 6, 8, 10, 48);
    g.font = `bold 17px ${FONT}`;
    g.fillStyle = there ? '#f2efe6' : '#80848a';
    g.fillText(short, x + 22, 26, column - 26);
    g.font = `bold 22px ${FONT}`;
    g.fillStyle = there ? '#ffd34d' : '#5b5f65';
    g.fillText(there ? `${zl(priceOf(id))} zł` : 'brak', x + 22, 52, column - 26);
  });
}
