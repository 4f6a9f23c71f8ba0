// Small printed cards: prices beside jars and goods. A shop has dozens, so those of one kind share meshes and pictures,
// sixteen to a draw call.
import {
  BufferAttribute,
  BufferGeometry,
  CanvasTexture,
  type Intersection,
  type Matrix4,
  Mesh,
  type MeshStandardMaterial,
  type Object3D,
  SRGBColorSpace,
  Vector3,
} from 'three';
import { inGrow, WALL } from '../core/layout';

const COLUMNS = 4;
const ROWS = 4;
const SHEET = COLUMNS * ROWS;

/** Behind the grow room's walls nothing is drawn by its place, so nothing may stand on both sides at once. */
const inRoom = (p: Vector3) => inGrow(p, WALL);

export interface CardKind {
  name: string;
  /** One card around its own origin; u and v run over its print. */
  shape: BufferGeometry;
  /** Pixels of a print. */
  width: number;
  height: number;
  /** A new material; its map will be the prints of its sheet. */
  material: (map: CanvasTexture) => MeshStandardMaterial;
}

export interface Card {
  id: number;
  place: Matrix4;
  /** All that the print depends on. */
  text: string;
  paint: (g: CanvasRenderingContext2D) => void;
}

export function createCards(kind: CardKind, parent: Object3D) {
  const sheets: Sheet[] = [];

  function sheetFor({ place }: Card): Sheet {
    const at = new Vector3().setFromMatrixPosition(place);
    const side = inRoom(at);
    let sheet = sheets.find(({ cards, mesh }) => cards.includes(null) && inRoom(mesh.position) === side);
    if (!sheet) {
      sheet = new Sheet(kind, at);
      sheets.push(sheet);
      parent.add(sheet.mesh);
      sheet.mesh.updateWorldMatrix(true, false);
    }
    return sheet;
  }

  return {
    /** Brings the cards in line: what is not in the list is taken away. */
    show(list: readonly Card[]) {
      const missing = new Map(list.map((card) => [card.id, card]));
      for (const sheet of sheets) {
        sheet.cards.forEach((old, k) => {
          if (!old) return;
          const card = missing.get(old.id);
          const stays =
            card && inRoom(point.setFromMatrixPosition(card.place)) === inRoom(sheet.mesh.position);
          sheet.put(k, stays ? card : null);
          if (stays) missing.delete(old.id);
        });
      }
      for (const card of missing.values()) {
        const sheet = sheetFor(card);
        sheet.put(sheet.cards.indexOf(null), card);
      }
      for (let i = sheets.length - 1; i >= 0; i--) if (!sheets[i].settle()) sheets.splice(i, 1);
    },
    /** What a ray can hit. */
    meshes: () => sheets.map(({ mesh }) => mesh),
    /** Whose card was hit. */
    hit({ object, faceIndex }: Intersection): number | undefined {
      return sheets.find(({ mesh }) => mesh === object)?.at(faceIndex ?? 0)?.id;
    },
  };
}

const point = new Vector3();

class Sheet {
  readonly mesh: Mesh<BufferGeometry, MeshStandardMaterial>;
  readonly cards: (Card | null)[] = Array(SHEET).fill(null);
  private readonly map: CanvasTexture;
  private readonly g: CanvasRenderingContext2D | null;
  private moved = false;

  /** `at` is where its mesh stands, whatever cards there are. */
  constructor(
    private readonly kind: CardKind,
    at: Vector3,
  ) {
    const canvas = document.createElement('canvas');
    canvas.width = COLUMNS * kind.width;
    canvas.height = ROWS * kind.height;
    this.g = canvas.getContext('2d');
    this.map = new CanvasTexture(canvas);
    this.map.colorSpace = SRGBColorSpace;
    this.map.anisotropy = 4;
    this.mesh = new Mesh(blank(kind.shape), kind.material(this.map));
    this.mesh.name = kind.name;
    this.mesh.position.copy(at);
    this.mesh.userData.noCollide = true;
    this.mesh.receiveShadow = true;
  }

  at(face: number) {
    return this.cards[Math.floor((3 * face) / (this.kind.shape.index?.count ?? 1))];
  }

  put(k: number, card: Card | null) {
    const old = this.cards[k];
    this.cards[k] = card;
    if (card && card.text !== old?.text) this.print(k, card);
    if (card && old?.place.equals(card.place)) return;
    if (card !== old) this.stand(k, card);
  }

  private print(k: number, { paint }: Card) {
    const { g, map, kind } = this;
    if (!g) return;
    g.save();
    g.translate((k % COLUMNS) * kind.width, Math.floor(k / COLUMNS) * kind.height);
    paint(g);
    g.restore();
    map.needsUpdate = true;
  }

  /** An empty place has no size; see `settle`. */
  private stand(k: number, card: Card | null) {
    const { mesh } = this;
    const { position, normal } = mesh.geometry.attributes;
    const { attributes } = this.kind.shape;
    const { count } = attributes.position;
    for (let i = 0; card && i < count; i++) {
      point.fromBufferAttribute(attributes.position, i).applyMatrix4(card.place).sub(mesh.position);
      position.setXYZ(k * count + i, point.x, point.y, point.z);
      point.fromBufferAttribute(attributes.normal, i).transformDirection(card.place);
      normal.setXYZ(k * count + i, point.x, point.y, point.z);
    }
    this.moved = true;
  }

  /** False when no card is left; then it is gone. */
  settle(): boolean {
    const { mesh, map, cards } = this;
    const first = cards.find(Boolean);
    if (!first) {
      mesh.removeFromParent();
      mesh.geometry.dispose();
      mesh.material.dispose();
      map.dispose();
      return false;
    }
    if (!this.moved) return true;
    this.moved = false;
    const { position, normal } = mesh.geometry.attributes;
    const { count } = this.kind.shape.attributes.position;
    // Places without a card shrink to a point within the others, so that they reach nowhere.
    point.setFromMatrixPosition(first.place).sub(mesh.position);
    cards.forEach((card, k) => {
      for (let i = 0; !card && i < count; i++) position.setXYZ(k * count + i, point.x, point.y, point.z);
    });
    position.needsUpdate = normal.needsUpdate = true;
    mesh.geometry.boundingBox = null;
    mesh.geometry.computeBoundingSphere();
    return true;
  }
}

/** So many cards without a place, each with its own part of the picture. */
function blank({ index, attributes }: BufferGeometry): BufferGeometry {
  const { count } = attributes.uv;
  const uv = new Float32Array(2 * SHEET * count);
  const corners: number[] = [];
  for (let k = 0; k < SHEET; k++) {
    const [column, row] = [k % COLUMNS, ROWS - 1 - Math.floor(k / COLUMNS)];
    for (let i = 0; i < count; i++) {
      uv[2 * (k * count + i)] = (column + attributes.uv.getX(i)) / COLUMNS;
      uv[2 * (k * count + i) + 1] = (row + attributes.uv.getY(i)) / ROWS;
    }
    for (const corner of index?.array ?? []) corners.push(k * count + corner);
  }
  const geometry = new BufferGeometry().setIndex(corners);
  for (const name of ['position', 'normal'])
    geometry.setAttribute(name, new BufferAttribute(new Float32Array(3 * SHEET * count), 3));
  return geometry.setAttribute('uv', new BufferAttribute(uv, 2));
}
